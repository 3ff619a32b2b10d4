import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { newFolder } from './folder';

/** A screen that nobody sees, for programs that open windows. */
export interface Display {
  env: NodeJS.ProcessEnv;
  /** How much of what it shows, from 0 to 1, has a colour of this kind (each part from 0 to 255). */
  share(isOfKind: (red: number, green: number, blue: number) => boolean): number;
  close(): void;
}

/** Needs Xvfb; with a window manager, which alone gives windows the focus, also openbox. */
export async function openDisplay({ windowManager = false } = {}): Promise<Display> {
  const folder = newFolder();
  // Xvfb finds a free number by itself and tells it on the fourth stream.
  const screen = ['-screen', '0', '1280x800x24', '-nolisten', 'tcp', '-fbdir', folder];
  const xvfb = spawn('Xvfb', ['-displayfd', '3', ...screen], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  const env = { ...process.env, DISPLAY: `:${await firstLine(xvfb)}`, WAYLAND_DISPLAY: '' };
  const manager = windowManager ? spawn('openbox', { env, stdio: 'ignore' }) : null;
  if (manager) await once(manager, 'spawn');
  return {
    env,
    share(isOfKind) {
      const pixels = readPixels(join(folder, 'Xvfb_screen0'));
      let found = 0;
      for (let at = 0; at < pixels.length; at += 4) {
        if (isOfKind(pixels[at + 2]!, pixels[at + 1]!, pixels[at]!)) found += 1;
      }
      return found / (pixels.length / 4);
    },
    close() {
      manager?.kill();
      xvfb.kill();
    },
  };
}

/** Xvfb keeps its screen in a file of the "xwd" form: a header, a colour table, and four bytes a pixel. */
function readPixels(file: string): Buffer {
  const picture = readFileSync(file);
  const header = (field: number) => picture.readUInt32BE(4 * field);
  const [headerBytes, height, lineBytes, colours] = [0, 5, 12, 19].map(header) as number[];
  const start = headerBytes! + 12 * colours!;
  return picture.subarray(start, start + height! * lineBytes!);
}

function firstLine(process: ChildProcess): Promise<string> {
  return new Promise((resolve, reject) => {
    process.once('exit', () => reject(new Error('The virtual display did not start.')));
    process.stdio[3]!.once('data', (text: Buffer) => resolve(text.toString().trim()));
  });
}
