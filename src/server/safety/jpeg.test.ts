/*
 * Feeds `pictureFrom` files spliced together byte by byte and checks what comes back: null, or the
 * kept bytes with their size.
 */
import { expect, test } from 'vitest';
import { JPEG, jpegWith } from '../../../test/helpers/clip';
import { pictureFrom } from './jpeg';

const bytesOf = (address: string) => Buffer.from(address.split(',')[1]!, 'base64');

test('no picture hides an enormous one from the check', () => {
  const [small, large] = [bytesOf(JPEG), bytesOf(jpegWith({ side: 23_000 })).subarray(2)];
  // Browsers pass over the second ff and find an empty note; read as a marker, it spans the large picture.
  const start = Buffer.from('ffd8ffffe10002', 'hex');
  // Read as a marker, the second ff takes e100 for its length, so its part ends at 2 + 2 + 0xe100.
  // The 7 bytes of `start`, the large picture and these zeros add up to just that, so the small
  // picture begins where such a reader goes on.
  const hidden = Buffer.concat([start, large, Buffer.alloc(0xe100 - 3 - large.length)]);
  expect(pictureFrom(Buffer.concat([hidden, small.subarray(2)]))).toBeNull();
  expect(pictureFrom(small)).toMatchObject({ w: 32, h: 24 });
});

test('all that a file tells besides the picture goes, and half a picture is none', () => {
  // Drawn in five scans, which restart on their way.
  const photo = Buffer.from(
    '/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDACgcHiMeGSgjISMtKygwPGRBPDc3PHtYXUlkkYCZlo+AjIqgtObDoKrarYqMyP/L2u71////m8H////6/+b9//j/wgALCAAQABgBAREA/8QAFQABAQAAAAAAAAAAAAAAAAAAAQL/3QAEAAL/2gAIAQEAAAABD//Qmv/RD//EABkQAAMAAwAAAAAAAAAAAAAAAAACMQFBQv/aAAgBAQABBQJZz//QEn//0dZP/8QAGBABAQADAAAAAAAAAAAAAAAAAAEQcYH/2gAIAQEABj8C5j//0Imn/9Go/8QAIBAAAgIBAwUAAAAAAAAAAAAAAREAMUEhUWGRscHw8f/aAAgBAQABPyHFp8Q3eek//9AihrmMWHsn/9H2owWQCT28T//aAAgBAQAAABB//9C//9F//8QAIhABAAICAQIHAAAAAAAAAAAAAREhADFRQZFhcbHB0fDx/9oACAEBAAE/EBUUZseo32xAtDSDa9Hz7Z//0GYkSZFUw2xr7xkgRCAswp69/DfBn//RZd5a2mh3z+4EuDQpMPm6Z//Z',
    'base64',
  );
  const [first, second] = [photo.indexOf('ffdb', 'hex'), photo.lastIndexOf('ffc4', 'hex')];
  const note = Buffer.from('ffe0000c4a465858001048657265', 'hex');
  // One note stands between two scans, to be cut out while the tables around it stay. The second
  // photo and the note behind the end marker have to go whole.
  const noted = [photo.subarray(0, second), note, photo.subarray(second), photo, note];
  const plain = Buffer.concat([photo.subarray(0, 2), photo.subarray(first)]);
  expect(pictureFrom(Buffer.concat(noted))).toEqual({ bytes: plain, w: 24, h: 16 });
  // Cut before the first table, between two scans, and in the middle of the end marker.
  for (const length of [first, second, photo.length - 1]) {
    expect(pictureFrom(photo.subarray(0, length)), `${length}`).toBeNull();
  }
});
