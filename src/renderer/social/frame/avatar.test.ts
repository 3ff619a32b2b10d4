/*
 * Walks one photo cache through its life in a single test. The steps build on each other, since
 * the cache and the `asked` list carry over, so their order matters.
 */
import { expect, test } from 'vitest';
import { fetchPhotosWith, forgetPhoto, forgetPhotos, photoUrl } from './avatar';

test('a photo is asked for once, again when there was none, and the oldest make room', async () => {
  const asked: string[] = [];
  let data = 'AAAA';
  expect(await photoUrl('mia', 'avatar')).toBeNull();
  fetchPhotosWith(async (path) => {
    asked.push(path);
    return { ok: true, status: 200, j: { data } };
  });
  const [one, two] = await Promise.all([photoUrl('Mia', 'avatar'), photoUrl('mia', 'avatar')]);
  expect([one, two, asked]).toEqual([
    'data:image/jpeg;base64,AAAA',
    'data:image/jpeg;base64,AAAA',
    ['/social/photo/Mia/avatar'],
  ]);

  // Not base64, so the answer is null and is not kept: both rounds ask, and 1 + 2 makes 3.
  data = '"><script>';
  for (let i = 0; i < 2; i++) expect(await photoUrl('tom', 'cover')).toBeNull();
  expect(asked).toHaveLength(3);

  data = 'BBBB';
  // Mia plus 120 friends is 121, one over the limit, so Mia's photo goes first.
  for (let i = 0; i < 120; i++) await photoUrl(`friend${i}`, 'avatar');
  expect(await photoUrl('mia', 'avatar')).toBe('data:image/jpeg;base64,BBBB');

  asked.length = 0;
  await photoUrl('mia', 'avatar');
  forgetPhoto('MIA');
  await photoUrl('mia', 'avatar');
  expect(asked).toHaveLength(1);
  forgetPhotos();
  expect(await photoUrl('mia', 'avatar')).toBeNull();
});
