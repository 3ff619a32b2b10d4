import { execFile } from 'node:child_process';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { getStarter } from '../../src/main/content';
import { gameFiles, sceneCalls } from '../../src/server/builder/godot/project';
import { newGame } from '../../src/server/builder/wish';
import { describeGodot, temporaryFolder } from '../godot/real-godot';

const run = promisify(execFile);
const BOT = readFileSync(join(import.meta.dirname, 'bots', 'bot.gd'), 'utf8');

let folder: ReturnType<typeof temporaryFolder>;
beforeAll(() => {
  folder = temporaryFolder();
});
afterAll(() => folder.remove());

/** Writes the game of a wish on its starter, with a bot that plays it in fast motion. */
async function botPlays(name: string, wish: string): Promise<string> {
  const root = join(folder.path, name);
  const starter = getStarter('godot-baseplate')!;
  const scene = sceneCalls(starter['main.tscn']!).reduce(
    (text, { args }) => text.replace(String(args.find), () => String(args.replace)),
    starter['main.tscn']!,
  );
  const project = `${starter['project.godot']}\n[autoload]\n\nBot="*res://bot.gd"\n`;
  const files = {
    ...starter,
    ...gameFiles(newGame(wish)),
    'main.tscn': scene,
    'project.godot': project,
    'bot.gd': BOT,
  };
  for (const [path, text] of Object.entries(files)) {
    mkdirSync(dirname(join(root, path)), { recursive: true });
    writeFileSync(join(root, path), text);
  }
  await run('godot', ['--headless', '--path', root, '--import']);
  const minutes = ['--fixed-fps', '60', '--quit-after', String(60 * 180)];
  const { stdout, stderr } = await run('godot', ['--headless', '--path', root, ...minutes]);
  expect(stderr).not.toMatch(/SCRIPT ERROR/);
  return /BOT .*/.exec(stdout)?.[0] ?? stdout;
}

describeGodot('every kind of game, played by a bot with the player’s own keys', () => {
  test.for([
    ['jump', 'a frog hops over the river to collect flies, with 2 snakes'],
    ['collect', 'a girl rescues 12 kittens from robots'],
    ['race', 'a pirate kart race against 4 penguins in the snow'],
    ['shoot', 'a knight fights skeletons at night'],
    ['maze', 'a mouse looks for 6 cheeses in a maze with a cat'],
  ])('%s can be won', { timeout: 90_000 }, async ([name, wish]) => {
    expect(await botPlays(name!, wish!)).toMatch(/^BOT won/);
  });

  test('and lost', { timeout: 90_000 }, async () => {
    expect(await botPlays('late', 'find 60 coins in 5 seconds')).toMatch(/^BOT lost/);
  });
});
