import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';

export interface Screen {
  display: string;
  close(): void;
}

/** A screen of its own with a window manager, or null where the two programs are not installed. */
export async function openScreen(): Promise<Screen | null> {
  // Xvfb takes a free display and writes its number to file 3.
  const server = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1280x900x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  if (!(await started(server))) return null;
  const [number] = await once(server.stdio[3]!, 'data');
  const display = `:${String(number).trim()}`;
  const manager = spawn('openbox', [], {
    stdio: 'ignore',
    env: { ...process.env, DISPLAY: display },
  });
  const close = () => {
    manager.kill();
    server.kill();
  };
  if (await started(manager)) return { display, close };
  close();
  return null;
}

function started(child: ChildProcess): Promise<boolean> {
  return new Promise((resolve) => {
    child.once('spawn', () => resolve(true));
    child.once('error', () => resolve(false));
  });
}
