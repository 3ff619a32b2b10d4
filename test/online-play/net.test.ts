import { spawn } from 'node:child_process';
import { appendFileSync, cpSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { FileSandbox, GodotRunner } from '../../src/main/engines';
import { trustedNet } from '../../src/main/games';
import { installNet, NET_SCRIPT } from '../../src/main/games/online/net-addon';
import { newFolder } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';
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
      trusted: (game) => trustedNet(game, server.url()),
    });
    expect(await runner.precheck(root)).toBe(null);

    const ann = play(root);
    const [, code] = (await ann.fact(/^connected 1 (\w{5})$/))!;
    const tom = play(root, ` ${code!.toLowerCase()} `);
    await tom.fact(/^connected 2/);
    await ann.fact(/^joined 2 Tom$/);
    await tom.fact(/^message 1 \{"hello":"Tom","pos":\[1\.0,2\.5\]\}$/);
    await server.close();
    for (const game of [ann, tom]) {
      await game.fact(/^disconnected$/);
      expect(await game.ended).toBe(0);
    }

    appendFileSync(join(root, NET_SCRIPT), ' ');
    expect(await runner.precheck(root)).toContain(NET_SCRIPT);
  });
});

/** A game of its own player; what it tells can be waited for. */
function play(root: string, ...handed: string[]) {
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
  const fact = (wanted: RegExp) =>
    new Promise<RegExpMatchArray>((resolve, reject) => {
      const look = () => {
        const facts = output.match(/(?<=^FACT ).*/gm) ?? [];
        const found = facts.map((each) => each.match(wanted)).find(Boolean);
        if (found) resolve(found);
      };
      waiting.add(look);
      look();
      void ended.then(() => reject(new Error(`${wanted} never came:\n${output}`)));
    });
  return { fact, ended };
}
