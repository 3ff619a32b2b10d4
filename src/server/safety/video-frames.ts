import { execFile } from 'node:child_process';
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const SECONDS_APART = 2;
const LONGEST_WORK_MS = 60_000;
const SIDE = 480;
const SELECT = `select=isnan(prev_selected_t)+gte(t-prev_selected_t\\,${SECONDS_APART})`;
const SCALE = `scale=${SIDE}:${SIDE}:force_original_aspect_ratio=decrease`;

/** `missing`: there is no program on this computer that reads videos. */
type VideoFrames = { frames: Buffer[] } | 'missing' | 'unreadable' | 'too long';

/**
 * What an uploaded video really shows, every two seconds from its start: the sender's own frames could be
 * of another one.
 */
export async function videoFrames(
  file: string,
  mime: string,
  longestSeconds: number,
  program = 'ffmpeg',
): Promise<VideoFrames> {
  const folder = await mkdtemp(join(tmpdir(), 'vellumo-frames-'));
  const most = Math.floor(longestSeconds / SECONDS_APART) + 1;
  try {
    const problem = await run(program, [
      ...['-v', 'error', '-nostdin'],
      // A file can name others to be read in its place.
      ...['-protocol_whitelist', 'file', '-f', mime === 'video/webm' ? 'matroska' : 'mov'],
      ...['-i', file, '-map', '0:v:0', '-vf', `${SELECT},${SCALE}`, '-vsync', 'vfr'],
      ...['-frames:v', String(most + 1), '-q:v', '5', '-f', 'image2', join(folder, '%03d.jpg')],
    ]);
    if (problem) return problem;
    const names = (await readdir(folder)).sort();
    if (names.length === 0) return 'unreadable';
    if (names.length > most) return 'too long';
    return { frames: await Promise.all(names.map((name) => readFile(join(folder, name)))) };
  } finally {
    await rm(folder, { recursive: true, force: true });
  }
}

function run(program: string, args: string[]): Promise<'missing' | 'unreadable' | null> {
  return new Promise((resolve) => {
    execFile(program, args, { timeout: LONGEST_WORK_MS, killSignal: 'SIGKILL' }, (error) => {
      if (!error) resolve(null);
      else resolve(error.code === 'ENOENT' ? 'missing' : 'unreadable');
    });
  });
}
