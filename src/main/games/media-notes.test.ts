import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { crc32 } from 'node:zlib';
import { expect, test } from 'vitest';
import { jpegWith } from '../../../test/helpers/clip';
import { newFolder } from '../../../test/helpers/folder';
import { measureWork } from '../../../test/helpers/processes';
import { describeWith } from '../../../test/helpers/programs';
import { emptyNotes } from './media-notes';

const NOTE = 'Exif\0\0II*\0 53 N 4 E';

/** A length or a sum, the first byte first or last. */
function number(value: number, isLittle = false): Buffer {
  const bytes = Buffer.alloc(4);
  if (isLittle) bytes.writeUInt32LE(value);
  else bytes.writeUInt32BE(value);
  return bytes;
}

test('wherever a photo lies in a game, it does not tell where it was taken', () => {
  const chunk = Buffer.from(`eXIf${NOTE}`);
  const game = Buffer.concat([
    Buffer.from(jpegWith({ note: NOTE }).split(',')[1]!, 'base64'),
    Buffer.concat([number(NOTE.length), chunk, number(crc32(chunk))]),
    Buffer.concat([Buffer.from('EXIF'), number(NOTE.length, true), Buffer.from(NOTE)]),
    Buffer.from('EXIF or Exif, tEXt or XMP text<br>'),
  ]);
  const before = Buffer.from(game);
  emptyNotes(game);
  expect(game.includes('53 N')).toBe(false);
  const png = game.indexOf('noTe');
  const end = png + chunk.length;
  expect(game.readUInt32BE(end)).toBe(crc32(game.subarray(png, end)));
  // All else is as it was.
  const changed = [...game.keys()].filter((at) => game[at] !== before[at]);
  expect(changed.length).toBeLessThanOrEqual(3 * NOTE.length + 8);
  expect(game.toString('latin1')).toMatch(/EXIF or Exif, tEXt or XMP text<br>$/);
});

test('notes within notes keep nobody waiting', () => {
  const worked = measureWork();
  for (const text of [
    'location',
    '\xff\xe1\xff\xffExif',
    'EXIF\xff\xff\xff\0Exif',
    '\0\x0f\xff\xfftEXt',
    `OggS${'\xff'.repeat(300)}location=+51.5007-000.1246/`,
  ]) {
    emptyNotes(Buffer.alloc(10_000_000, text, 'latin1'));
  }
  expect(worked()).toBeLessThan(5000);
});

describeWith(['ffmpeg'], 'sounds', () => {
  test('the sound of a phone’s video plays on without the place', () => {
    const file = join(newFolder(), 'sound.ogg');
    const sound = ['-f', 'lavfi', '-i', 'sine=d=1', '-metadata', 'location-eng=+51.5007-000.1246/'];
    execFileSync('ffmpeg', ['-v', 'error', ...sound, file]);
    const bytes = readFileSync(file);
    expect(bytes.includes('51.5007')).toBe(true);
    emptyNotes(bytes);
    expect(bytes.includes('51.5007')).toBe(false);
    // It refuses a file whose pages do not add up.
    execFileSync('ffmpeg', ['-v', 'error', '-i', '-', '-f', 'null', '-'], { input: bytes });
  });
});
