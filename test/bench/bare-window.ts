import { type ChildProcess, spawn } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'esbuild';
import { newFolder } from '../helpers/folder';

/** A program to start, with the variables that it needs. */
export interface Program {
  main: string;
  env: Record<string, string>;
}

export const application: Program = {
  main: join(process.env.BVL_BUILD!, 'main', 'index.js'),
  env: {},
};

/** The host with an empty page, to hold the application against. */
export async function bareWindow(): Promise<Program> {
  const page = join(newFolder(), 'empty.html');
  writeFileSync(page, '<!doctype html><title>Empty</title>');
  // Beside the application's own, so that both take the same preload script.
  const main = join(process.env.BVL_BUILD!, 'main', 'empty-window.js');
  await build({
    entryPoints: [join('test', 'bench', 'empty-window.ts')],
    outfile: main,
    bundle: true,
    platform: 'node',
    format: 'esm',
    packages: 'external',
    external: ['electron', './electron'],
  });
  return { main, env: { EMPTY_PAGE: page } };
}

export function startProgram(
  { main, env }: Program,
  userData: string,
  serverUrl = 'http://127.0.0.1:9',
): ChildProcess {
  return spawn(process.execPath, [main], {
    stdio: 'ignore',
    env: {
      ...process.env,
      HOME: userData,
      BVL_USER_DATA: userData,
      BVL_SERVER_URL: serverUrl,
      BVL_SITE_URL: serverUrl,
      BVL_HEADLESS: '1',
      BVL_DEBUG_PORT: '0',
      ...env,
    },
  });
}
