import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createAccounts } from '../../src/server/accounts/accounts';
import { gameRoutes } from '../../src/server/games/game-routes';
import { createLibrary } from '../../src/server/games/library';
import { createRemixes } from '../../src/server/games/remixes';
import { type Listening, listen } from '../../src/server/http';
import { isFitToRead } from '../../src/server/safety/words';
import { openStore, type Store } from '../../src/server/store';
import { newFolder } from '../helpers/folder';

let store: Store;
let server: Listening;
let remixes: ReturnType<typeof createRemixes>;
/** Who may play whose games; the rule itself stands elsewhere. */
const friends = new Set(['ann', 'tom']);

beforeAll(async () => {
  store = openStore(join(newFolder(), 'store.db'));
  const accounts = createAccounts(store, Date.now);
  remixes = createRemixes(store, (player, creator) =>
    [player, creator].every(({ username }) => friends.has(username)),
  );
  const library = createLibrary(store, () => 5);
  const routes = [
    gameRoutes({
      accounts,
      library,
      remixes,
      problemIn: (_author, text) => (isFitToRead(text) ? null : 'No.'),
    }),
  ];
  server = await listen({ routes, port: 0, log: console.error });

  for (const name of ['ann', 'tom', 'stranger']) {
    await accounts.register(name, 'a long secret');
    const { account, token } = (await accounts.signIn(name, 'a long secret'))!;
    players[name] = { account, token };
  }
});
afterAll(async () => {
  await server.close();
  store.close();
});

const players: Record<string, { account: { id: number; username: string }; token: string }> = {};

async function ask(name: string, request: string, body?: object) {
  const [method, path] = request.split(' ');
  const reply = await fetch(server.url + path, {
    method: method!,
    headers: { authorization: `Bearer ${players[name]?.token}` },
    ...(body && { body: JSON.stringify(body) }),
  });
  return { status: reply.status, j: await reply.json() };
}

const GAME = {
  engine: 'godot',
  name: 'Lava',
  summary: 'Hot',
  files: { 'project.godot': 'x' },
  binary_assets: { 'assets/generated/a.png': 'AA==', 'assets/kit/x.glb': 'AA==' },
  memory: { summary: 'Hot' },
};

test('a game is for its own account alone, and each of its states has a time of its own', async () => {
  expect(await ask('ann', 'PUT /sync/games/pc0001', GAME)).toMatchObject({ j: { updated_at: 5 } });
  expect(await ask('tom', 'GET /sync/games/pc0001')).toMatchObject({ status: 404 });
  expect(await ask('nobody', 'GET /sync/games')).toMatchObject({ status: 401 });
  const changed = { ...GAME, binary_assets: {} };
  expect(await ask('ann', 'PUT /sync/games/pc0001', changed)).toMatchObject({
    j: { updated_at: 6 },
  });
  // The phone's picture stays, although no computer sends it again.
  expect((await ask('ann', 'GET /sync/games/pc0001')).j).toEqual({
    ...GAME,
    binary_assets: { 'assets/generated/a.png': 'AA==' },
    updated_at: 6,
  });
  expect((await ask('ann', 'GET /sync/games')).j.games).toMatchObject([
    { id: 'pc0001', name: 'Lava', updated_at: 6 },
  ]);
});

test.each([
  ['🐱'.repeat(30), 200],
  ['🐱'.repeat(31), 400],
  ['  ', 400],
  ['Cockpit Racer 3000', 200],
  ['shit game', 400],
  ['call 555 123 4567', 400],
  ['me@mail.com', 400],
  ['12 Long Hill Road', 400],
  ['win at free-coins.com', 400],
])('the name "%s" answers %i', async (name, status) => {
  expect(await ask('ann', 'POST /mygames/rename', { game_id: 'pc0001', name })).toMatchObject({
    status,
  });
});

test('friends build on a published game until its creator says no', async () => {
  const { files } = GAME;
  const binary_assets = { 'assets/kit/a.glb': 'YQ==' };
  const source = { game_id: 'pc0001', name: 'Lava', engine: 'godot', files, binary_assets };
  remixes.publish(players.ann!.account, 'abcdef', '', 'Lava Run');
  expect(await ask('tom', 'POST /remix/src/abcdef', source)).toMatchObject({ status: 404 });
  expect(await ask('ann', 'POST /remix/src/abcdef', source)).toMatchObject({ status: 200 });

  const may = async (name: string) =>
    (await ask(name, 'GET /remix/check?ids=abcdef')).j.games.abcdef.ok;
  expect([await may('tom'), await may('stranger')]).toEqual([true, false]);
  const credit = { username: 'ann', title: 'Lava Run' };
  const copy = () => ask('tom', 'POST /remix/game/abcdef', { new_id: 'pcr001' });
  expect(await copy()).toMatchObject({ j: { id: 'pcr001', files, binary_assets, credit } });
  expect((await copy()).j.id).not.toBe('pcr001');
  expect((await ask('tom', 'GET /remix/mine')).j.credits.pcr001).toEqual(credit);
  expect(await ask('stranger', 'POST /remix/game/abcdef', {})).toMatchObject({ status: 403 });

  await ask('ann', 'POST /remix/off', { game_id: 'pc0001', off: true });
  expect((await ask('ann', 'GET /remix/mine')).j.off).toEqual(['pc0001']);
  expect([await may('tom'), (await copy()).status]).toEqual([false, 403]);
});
