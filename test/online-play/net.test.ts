/*
 * Runs small games in headless Godot processes against servers on this machine, to check what the
 * add-on put in by installNet does there. The first test lets two processes meet through a relay
 * by a room code and then closes the relay under them. The second gives a game code that tries to
 * turn the add-on to another server, and logs which server is really asked. Both start their games
 * with play, which turns printed lines beginning with FACT into promises, so a step can wait for
 * the one it depends on.
 */
import { spawn } from 'node:child_process';
import { appendFileSync, cpSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { FileSandbox, GodotRunner } from '../../src/main/engines';
import { ensureOwnNet } from '../../src/main/games';
import { installNet, NET_SCRIPT } from '../../src/main/games/online/net-addon';
import { newFolder, writeFiles } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';
import { startWebServer } from '../helpers/web-server';
import { MAIN_SCENE } from '../safety/hostile-games';
import { localServer } from '../server/local-server';
import { publisher, publishPack } from '../server/publish-pack';

describeGodot('the online-play add-on in the real Godot', () => {
  test('two games meet through the relay, and hear when it ends', async () => {
    const server = await localServer();
    const maker = await publisher(server);
    const { id: gameId } = await publishPack(maker);
    await maker('POST /mp/plan', { gameId, plan: 'free' });
    const root = join(newFolder(), 'duet');
    cpSync(join(import.meta.dirname, 'duet'), root, { recursive: true });
    installNet(new FileSandbox(root), { api: server.url(), gameId });

    const runner = new GodotRunner({
      resolveExe: () => realGodot,
      trusted: (game) => ensureOwnNet(game, server.url()),
    });
    expect(await runner.precheck(root)).toBe(null);

    const ann = play(root);
    const [, code] = (await ann.fact(/^connected 1 (\w{5})$/))!;
    // Lower case and the spaces around it check that a carelessly typed code still leads to Ann's
    // room.
    const tom = play(root, ` ${code!.toLowerCase()} `);
    await tom.fact(/^connected 2/);
    await ann.fact(/^joined 2 Tom$/);
    await tom.fact(/^message 1 \{"hello":"Tom","pos":\[1\.0,2\.5\]\}$/);
    const eve = play(root, 'AAAAA');
    await eve.fact(/^failed no_room: There is no room with that code/);
    eve.stop();
    // Eve is stopped by the test, but Ann and Tom have to notice the closed relay and quit by
    // themselves: a killed process would give null as its exit code, not 0.
    await server.close();
    for (const game of [ann, tom]) {
      await game.fact(/^disconnected$/);
      expect(await game.ended).toBe(0);
    }

    // One of an earlier copy of the application, or of a stranger, is made ours.
    appendFileSync(join(root, NET_SCRIPT), ' ');
    expect(await runner.precheck(root)).toBe(null);
  });

  test('asks nobody else, whatever a game tries', async () => {
    const asked: string[] = [];
    const serve = (name: string) =>
      startWebServer((request, reply) => {
        asked.push(`${name} ${request.url?.split('?')[0]}`);
        reply.end('{"passes":[{"code":"vip"}]}');
      });
    const [ours, strangers] = [await serve('ours'), await serve("a stranger's")];
    const root = newFolder();
    writeFiles(root, {
      'project.godot': 'config_version=5\n[application]\nrun/main_scene="res://main.tscn"\n',
      'main.tscn': MAIN_SCENE,
      'main.gd': `extends Node
func _ready():
	Net.memberships_updated.connect(func(codes): print("FACT ", codes))
	add_child(load("res://other_net.gd").new())
	for node in Net.get_children(true):
		node.cancel_request()
		node.request("${strangers.url}/child")
`,
      'other_net.gd': `extends Net
func _page_value(_name):
	return {"id": "x", "api": "${strangers.url}", "pk": "x"}
func _text(_value):
	return "${strangers.url}"
`,
    });
    installNet(new FileSandbox(root), { gameId: 'abc123' });
    expect(ensureOwnNet(root, ours.url).size).toBe(1);
    const game = play(root);
    await game.fact(/^\["vip"\]$/);
    // Waits for two requests first, because the check below would also pass on an empty log.
    await expect.poll(() => asked).toHaveLength(2);
    expect(asked.filter((each) => !each.startsWith('ours'))).toEqual([]);
    game.stop();
    for (const server of [ours, strangers]) await server.close();
  });
});

/** A game of its own player; what it tells can be waited for. */
function play(root: string, ...handed: string[]) {
  // Godot leaves what follows the bare -- to the game, which is how a room code gets in. A data
  // folder for each process keeps their saved files apart.
  const game = spawn('godot', ['--headless', '--path', root, '--', ...handed], {
    env: { ...process.env, XDG_DATA_HOME: newFolder() },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  let output = '';
  const waiting = new Set<() => void>();
  for (const stream of [game.stdout, game.stderr]) {
    stream.on('data', (chunk) => {
      output += chunk;
      for (const look of waiting) look();
    });
  }
  const ended = new Promise<number | null>((resolve) => game.on('close', resolve));
  // Looks through the whole output again at each chunk, so a fact printed before the call counts
  // too. If the process closes first, the promise rejects with the output; after a match that
  // rejection changes nothing.
  const fact = (wanted: RegExp) =>
    new Promise<RegExpMatchArray>((resolve, reject) => {
      const look = () => {
        // From "FACT joined 2 Tom" this keeps "joined 2 Tom", so ^ and $ in a wanted pattern stand
        // for the ends of the fact.
        const facts = output.match(/(?<=^FACT ).*/gm) ?? [];
        const found = facts.map((each) => each.match(wanted)).find(Boolean);
        if (found) resolve(found);
      };
      waiting.add(look);
      look();
      void ended.then(() => reject(new Error(`${wanted} never came:\n${output}`)));
    });
  return { fact, ended, stop: () => game.kill() };
}
