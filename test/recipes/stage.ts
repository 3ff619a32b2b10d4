import { spawn } from 'node:child_process';
import { cpSync, mkdirSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { createLibrary, ensureKitOnDisk, seedProject } from '../../src/main/content';
import { FileSandbox } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';

export interface ViewOptions {
  /** Takes pictures into this folder; Godot then needs a screen. */
  pictures?: string;
  env?: NodeJS.ProcessEnv;
}

/** A Baseplate game with every recipe in its folder. `folder` is this one, also from a bundle. */
export function openStage(folder = import.meta.dirname) {
  const root = newFolder();
  const sandbox = new FileSandbox(root);
  seedProject(sandbox, 'godot-baseplate');
  ensureKitOnDisk(sandbox, '3d');
  const list = createLibrary().list('godot');
  for (const { file, id, code } of list) {
    sandbox.write_file({ path: file ?? `${id}.gd`, content: code });
  }
  cpSync(join(folder, 'stage'), root, { recursive: true });
  cpSync(join(folder, 'plays'), join(root, 'plays'), { recursive: true });
  const plays = readdirSync(join(folder, 'plays')).map((file) => file.replace(/\.gd$/, ''));
  return { root, sandbox, recipes: list, plays };
}

/**
 * Runs jobs in one start of Godot, with an empty `user://`. Answers what went wrong in each, and in
 * "the end" what they left behind; a job that never began has no entry.
 */
export async function perform(
  root: string,
  jobs: string[],
  { pictures, env = process.env }: ViewOptions = {},
): Promise<Map<string, string>> {
  if (pictures) mkdirSync(pictures, { recursive: true });
  const view = pictures ? ['--rendering-driver', 'opengl3'] : ['--headless'];
  const args = [...view, '--path', root, '--fixed-fps', '60', '--script', 'res://stage.gd', '--'];
  const userFolder = newFolder();
  if (pictures) args.push(`pictures=${pictures}`);
  const godot = spawn('godot', [...args, ...jobs], {
    stdio: ['ignore', 'ignore', 'pipe'],
    env: { ...env, XDG_DATA_HOME: userFolder, APPDATA: userFolder },
  });
  let errors = '';
  godot.stderr.setEncoding('utf8').on('data', (text) => {
    errors += text;
  });
  await new Promise((resolve) => godot.once('close', resolve));
  const parts = errors.split(/^JOB (.*)\n/m);
  const found = new Map<string, string>();
  for (let at = 1; at < parts.length; at += 2) found.set(parts[at]!, onceEach(parts[at + 1]!));
  return found;
}

/** An error in every frame is told once, and the first few errors say enough. */
function onceEach(errors: string): string {
  const each = errors.split(/^(?=FAILED|WARNING|(?:[A-Z]+ )?ERROR)/m).map((error) => error.trim());
  return [...new Set(each)].slice(0, 6).join('\n');
}
