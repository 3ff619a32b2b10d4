/*
 * Measures what a Build costs apart from the AI, by running real Builds against a local web server
 * that answers at once. The parts that need a window or a desktop are stubs, while settings,
 * account, engines and library are the application's own. The server notes when it was asked and
 * when it answered. The time before the first moment and the time after the second are ours, and
 * each gets its own median.
 */
import { join } from 'node:path';
import { BuildSession, DEFAULT_MODEL } from '../../src/main/ai';
import { Account, createServerClient, Settings } from '../../src/main/app';
import { makeBuilds } from '../../src/main/build-services';
import { seedProject } from '../../src/main/content';
import type { Desktop } from '../../src/main/desktop';
import { makeEngines } from '../../src/main/engine-services';
import { FileSandbox } from '../../src/main/engines';
import type { Frame } from '../../src/main/frame';
import { openLibrary } from '../../src/main/games';
import { newFolder } from '../helpers/folder';
import { completion } from '../helpers/scripted-ai';
import { startWebServer } from '../helpers/web-server';
import { median, type Report } from './report';

const BUILDS = 11;
const FILES = 200;

/** Our own time around the AI, in Builds of a big Godot game with pictures and check off. */
export default async function buildRoad(report: Report): Promise<void> {
  const userData = newFolder();
  const root = join(userData, 'Game-1');
  fillGame(new FileSandbox(root));
  const ai = await timedAi();
  const settings = new Settings({
    file: join(userData, 'settings.json'),
    secrets: { available: () => false, encrypt: Buffer.from, decrypt: String },
    gamesFolder: root,
    log: () => {},
  });
  settings.setAccount('token', 'mia');
  settings.update({ engine: 'godot', autoCheck: false, buildShots: false });

  const shared = {
    desktop: { folders: { userData } } as Desktop,
    frame: { send() {}, log() {} } as unknown as Frame,
    settings,
    session: new BuildSession('godot'),
  };
  const api = createServerClient(ai.url, '1.0.0');
  const account = new Account({ settings, api, siteUrl: ai.url });
  const engines = makeEngines({ ...shared, serverUrl: ai.url, isBuilding: () => false });
  const { buildStep } = makeBuilds({
    ...shared,
    engines,
    account,
    serverUrl: ai.url,
    model: () => DEFAULT_MODEL,
    version: '1.0.0',
    library: openLibrary({
      userData,
      call: (path, options) => account.call(path, options),
      player: () => null,
      isBuilding: () => false,
      tell() {},
      log() {},
    }),
    isImportingTo: () => false,
  });
  // Started before the first press, so that the start of the engines is in no Build's time.
  await engines.manager.start();

  const before: number[] = [];
  const after: number[] = [];
  for (let i = 0; i < BUILDS; i++) {
    const pressed = performance.now();
    const result = await buildStep(`a bridge over river ${i}`);
    // A Build that gave up early would look quick, so it ends the benchmark instead.
    if (!result.done) throw new Error(result.text);
    before.push(ai.times.asked - pressed);
    after.push(performance.now() - ai.times.answered);
  }
  ai.close();
  await engines.close();

  report('Build, from the press to the first AI request', median(before), 'ms');
  report('Build, from the last AI reply to the answer', median(after), 'ms');
  // The sum of two medians, which need not come from the same Build.
  report('Build, both together', median(before) + median(after), 'ms', 'under 100');
}

function fillGame(game: FileSandbox): void {
  const written = seedProject(game, 'godot-baseplate')!;
  // Counts on from what the seed wrote: after 12 seeded files, `i` runs from 12 to 199 and adds
  // 188, which makes 200.
  for (let i = written.length; i < FILES; i++) {
    const content = `extends Node3D\n\nfunc open_${i}() -> void:\n${'\tprint("open")\n'.repeat(100)}`;
    game.write_file({ path: `level/door_${i}.gd`, content });
  }
}

/** An AI that is done at once, and knows when it was asked and when it answered. */
async function timedAi() {
  // Each request overwrites both times, so they must be read before the next Build begins.
  const times = { asked: 0, answered: 0 };
  const server = await startWebServer((request, response) => {
    times.asked = performance.now();
    // The body has to be drained, or `end` would not come and the request would stay unanswered.
    request.resume().on('end', () => {
      times.answered = performance.now();
      response.end(completion({ text: 'There is a bridge.' }));
    });
  });
  return { ...server, times };
}
