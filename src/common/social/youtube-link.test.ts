import { expect, test } from 'vitest';
import { youTubeId } from './youtube-link';

const ID = 'aqz-KE-bpKQ';

test.each([
  [`https://www.youtube.com/watch?v=${ID}&t=10s`, ID],
  [`http://m.youtube.com/watch?list=x&v=${ID}`, ID],
  [`  https://youtu.be/${ID}?si=share `, ID],
  [`https://music.youtube.com/watch?v=${ID}`, ID],
  [`https://www.youtube.com/shorts/${ID}/`, ID],
  [`https://www.youtube-nocookie.com/embed/${ID}`, ID],
  [`https://www.youtube.com/watch/?v=${ID}`, null],
  [`https://youtu.be/${ID}x`, null],
  [`https://youtube.com.elsewhere.example/watch?v=${ID}`, null],
  [`javascript:alert(1)//youtu.be/${ID}`, null],
  [ID, null],
  ['', null],
])('%s', (link, id) => {
  expect(youTubeId(link)).toBe(id);
});
