import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { copyFileSync, existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { newFolder } from '../helpers/folder';
import type { View } from './picture';

interface Drawing {
  view: View;
  /** Where the picture goes, a PNG. */
  file: string;
}

const ROOT = join(import.meta.dirname, '..', '..');

/** Has the real Godot draw views of Roblox places, all in one start. It needs a screen: `openDisplay()`. */
export async function drawViews(
  drawings: Drawing[],
  env: NodeJS.ProcessEnv,
  root = ROOT,
): Promise<void> {
  const project = newFolder();
  writeFileSync(join(project, 'project.godot'), 'config_version=5\n');
  for (const script of ['parts.gd', 'sky.gd']) {
    copyFileSync(join(root, 'quarnel', 'addon', script), join(project, script));
  }
  copyFileSync(join(root, 'test', 'studio', 'drawing', 'studio.gd'), join(project, 'studio.gd'));
  const views = drawings.map(({ view, file }) => {
    mkdirSync(dirname(resolve(file)), { recursive: true });
    return { width: 1280, height: 720, ...view, file: resolve(file) };
  });
  writeFileSync(join(project, 'views.json'), JSON.stringify(views));
  const quiet = ['--audio-driver', 'Dummy', '--rendering-driver', 'opengl3'];
  const args = [...quiet, '--path', project, '--script', 'res://studio.gd'];
  const godot = spawn('godot', args, { env, stdio: ['ignore', 'ignore', 'pipe'] });
  let errors = '';
  godot.stderr.setEncoding('utf8').on('data', (text) => {
    errors += text;
  });
  const [code, signal] = await once(godot, 'close');
  const lines = errors.split('\n').filter((line) => /SCRIPT ERROR|Parse Error|^ERROR/.test(line));
  if (lines.length > 0) throw new Error(`Godot could not draw the place: ${lines.join('\n')}`);
  if (!views.every(({ file }) => existsSync(file))) {
    throw new Error(`Godot ended without a picture (${signal ?? code}): ${errors}`);
  }
}
