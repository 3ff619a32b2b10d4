import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { newFolder } from './folder';

/** A red picture of 32 x 24, as the page sends it. */
export const JPEG =
  'data:image/jpeg;base64,/9j/4AAQSkZJRgABAgAAAQABAAD//gAQTGF2YzU5LjM3LjEwMAD/2wBDAAg+Pkk+SVVVVVVVVWRdZGhoaGRkZGRoaGhwcHCDg4NwcHBoaHBwfHyDg4+Tj4eHg4eTk5ubm7q6srLZ2eD/////xABNAAEBAAAAAAAAAAAAAAAAAAAABQEBAQEAAAAAAAAAAAAAAAAAAAUHEAEAAAAAAAAAAAAAAAAAAAAAEQEAAAAAAAAAAAAAAAAAAAAA/8AAEQgAGAAgAwEiAAIRAAMRAP/aAAwDAQACEQMRAD8AgAIrTAAAAAAH/9k=';

/** The same with a note in its file, such as where it was taken, or with a size that it only claims. */
export function jpegWith({ note = '', side }: { note?: string; side?: number }): string {
  const file = Buffer.from(JPEG.split(',')[1]!, 'base64');
  if (side) {
    const frame = file.indexOf(Buffer.from('ffc0', 'hex'));
    file.writeUInt16BE(side, frame + 5);
    file.writeUInt16BE(side, frame + 7);
  }
  const head = Buffer.from('ffe10000', 'hex');
  head.writeUInt16BE(note.length + 2, 2);
  const noted = note
    ? Buffer.concat([file.subarray(0, 2), head, Buffer.from(note), file.subarray(2)])
    : file;
  return `data:image/jpeg;base64,${noted.toString('base64')}`;
}

/** A real video, made by ffmpeg: its size in pixels, and its file's ending. */
export function makeClip(
  seconds: number,
  size = '320x240',
  ending: 'mp4' | 'mov' | 'webm' = 'mp4',
): Buffer {
  const file = join(newFolder(), `clip.${ending}`);
  const codec =
    ending === 'webm' ? ['libvpx', '-deadline', 'realtime'] : ['libx264', '-preset', 'ultrafast'];
  execFileSync('ffmpeg', [
    ...['-v', 'error', '-f', 'lavfi', '-i', `testsrc=s=${size}:r=10:d=${seconds}`],
    ...['-c:v', ...codec, '-pix_fmt', 'yuv420p', file],
  ]);
  return readFileSync(file);
}

/** The same film in a bigger file: what follows it is filled up. */
export function padClip(film: Buffer, size: number): Buffer {
  const rest = Buffer.alloc(size - film.length);
  rest.writeUInt32BE(rest.length);
  rest.write('free', 4);
  return Buffer.concat([film, rest]);
}

export const sha256 = (bytes: Uint8Array): string =>
  createHash('sha256').update(bytes).digest('hex');
