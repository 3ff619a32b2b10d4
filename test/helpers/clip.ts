import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { newFolder } from './folder';

/** A red picture of 32 x 24, as the page sends it. */
export const JPEG =
  'data:image/jpeg;base64,/9j/4AAQSkZJRgABAgAAAQABAAD//gAQTGF2YzU5LjM3LjEwMAD/2wBDAAg+Pkk+SVVVVVVVVWRdZGhoaGRkZGRoaGhwcHCDg4NwcHBoaHBwfHyDg4+Tj4eHg4eTk5ubm7q6srLZ2eD/////xABNAAEBAAAAAAAAAAAAAAAAAAAABQEBAQEAAAAAAAAAAAAAAAAAAAUHEAEAAAAAAAAAAAAAAAAAAAAAEQEAAAAAAAAAAAAAAAAAAAAA/8AAEQgAGAAgAwEiAAIRAAMRAP/aAAwDAQACEQMRAD8AgAIrTAAAAAAH/9k=';

/** A real video, made by ffmpeg: its size in pixels, and its file's ending. */
export function makeClip(
  seconds: number,
  size = '320x240',
  ending: 'mp4' | 'mov' | 'webm' = 'mp4',
): Buffer {
  const file = join(newFolder(), `clip.${ending}`);
  const codec = ending === 'webm' ? 'libvpx' : 'libx264';
  execFileSync('ffmpeg', [
    ...['-v', 'error', '-f', 'lavfi', '-i', `testsrc=s=${size}:r=10:d=${seconds}`],
    ...['-c:v', codec, '-pix_fmt', 'yuv420p', file],
  ]);
  return readFileSync(file);
}

export const sha256 = (bytes: Uint8Array): string =>
  createHash('sha256').update(bytes).digest('hex');
