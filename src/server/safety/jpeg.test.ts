import { expect, test } from 'vitest';
import { JPEG, jpegWith } from '../../../test/helpers/clip';
import { pictureFrom } from './jpeg';

const bytesOf = (address: string) => Buffer.from(address.split(',')[1]!, 'base64');

test('no picture hides an enormous one from the check', () => {
  const [small, large] = [bytesOf(JPEG), bytesOf(jpegWith({ side: 23_000 })).subarray(2)];
  // Browsers pass over the second ff and find an empty note; read as a marker, it spans the large picture.
  const start = Buffer.from('ffd8ffffe10002', 'hex');
  const hidden = Buffer.concat([start, large, Buffer.alloc(0xe100 - 3 - large.length)]);
  expect(pictureFrom(Buffer.concat([hidden, small.subarray(2)]))).toBeNull();
  expect(pictureFrom(small)).toMatchObject({ w: 32, h: 24 });
});
