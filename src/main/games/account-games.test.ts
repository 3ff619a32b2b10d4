/*
 * Runs the games library of several pretended computers against one local server and checks what
 * ends up in folders, kept versions and the account. A computer is a temporary folder with its own
 * library, so two of them meet only through the server and through the `player` variable they
 * share. A typical test makes a game, saves it, changes it from another computer and then calls
 * `catchUp`, `list` or `fetch` on the first. The `intercept` variable may hold up or replace an
 * answer on the way, and `requests` records what was asked. Both are reset before each test, and a
 * new player starts with an empty account although the server keeps running.
 */
import { readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { newFolder, writeFiles } from '../../../test/helpers/folder';
import { type LocalServer, localServer } from '../../../test/server/local-server';
import type { ServerOptions } from '../../server';
import { createServerClient } from '../app';
import { folderGame } from '../build';
import { textsDigest } from './account-state';
import { finishWork } from './finish-work';
import { GameKeeper } from './game-keeper';
import type { GameToList } from './game-list';
import { openLibrary } from './library';
import { catchUpOpenGame, sendUnsent } from './open-my-game';

/**
 * A hook that gives undefined lets the request go on to the server; an object with `status` and
 * `json` is sent as the answer instead. It may be async, which is how tests delay an answer.
 */
type Intercept = NonNullable<ServerOptions['intercept']>;

let server: LocalServer;
let intercept: Intercept;
let requests: string[];
/** Who sits at the computers now. */
let player: { username: string; token: string };

beforeAll(async () => {
  server = await localServer({
    intercept: (request) => {
      requests.push(`${request.method} ${request.path}`);
      // The variable is read at the time of the request, so a test can swap its hook halfway, even
      // from inside the hook itself.
      return intercept(request);
    },
  });
});
afterAll(() => server.close());

/**
 * Not reset between tests: the server is shared by them all, and a user name must not be
 * registered twice.
 */
let players = 0;
beforeEach(async () => {
  // Needed before `newPlayer`, whose requests are already pushed to this array. The second reset
  // drops them again, so that a test sees its own requests alone.
  requests = [];
  intercept = () => undefined;
  player = await newPlayer();
  requests = [];
});

/**
 * Signs up and logs in, but leaves `player` as it is; a test that wants the new player at the
 * computers assigns it.
 */
async function newPlayer(): Promise<typeof player> {
  const username = `mia${++players}`;
  await server.register(username);
  return { username, token: (await server.login(username)).j.token };
}

/** A computer of the signed-in player, with a first game in the same folder as on every other one. */
function computer() {
  // Holds the library's data as well as the games made with `make`, so a second `computer()` knows
  // nothing of the first.
  const place = newFolder();
  const told: string[] = [];
  /** What would be left undone if the computer had been switched off while a copy came in. */
  let left: unknown = [];
  const api = createServerClient(server.url(), '1.0.0');
  const state = { building: false, signedIn: true };
  const library = openLibrary({
    userData: join(place, 'user-data'),
    call: async (path, options) => ({ ...(await api(path, options)), stale: false }),
    // Looked up on each call: assigning `player` changes who is signed in on all computers at
    // once, as when a brother or sister sits down.
    player: () => (state.signedIn ? player : null),
    isBuilding: () => state.building,
    tell: (text) => told.push(text),
    completeCopy: () => {
      // A fetch calls this when the files are written but the copy is not yet noted as finished,
      // so the list taken here still names that work.
      left = library.underWay.leftUndone();
    },
    log: () => {},
  });
  const { games, account, versions } = library;
  return {
    ...library,
    state,
    told,
    // Puts the list from the last incoming copy back on the disk, where `finishWork` finds it as
    // after a power cut.
    switchOff: () => writeFiles(place, { 'user-data/under-way.json': JSON.stringify(left) }),
    /** A new game; the folder's name on both computers is `key`. */
    make(files: Record<string, string>, key = 'godot:C:/Users/family/Desktop/MyWebGame') {
      // The folder differs from computer to computer while the key does not. Ids follow from keys,
      // so two computers that use the default key begin with the same id.
      const root = join(place, `game-${Math.random()}`);
      writeFiles(root, files);
      const game = { engine: 'godot', key, root, name: 'My game' };
      games.register(game);
      // A function, because the library may give the game another id later; a stored string would
      // then point to the wrong game.
      return { root, game, id: () => games.idForKey(key) };
    },
    // The new folder is made only if the game is not here yet; otherwise the answer is the folder
    // it already has.
    fetch: (id: string) => account.fetchToFolder(id, () => newFolder()),
    /** Brings a game here, changes it and saves it. Null takes a file away. */
    async change(id: string, files: Record<string, string | null>) {
      const copy = await account.fetchToFolder(id, () => newFolder());
      const root = copy.ok ? copy.root : '';
      for (const [path, text] of Object.entries(files)) {
        if (text === null) rmSync(join(root, path));
        else writeFiles(root, { [path]: text });
      }
      // This key names the folder that the fetch has just adopted, so the save goes to the same id
      // and does not start a second game.
      await account.save({ engine: 'godot', key: `godot:${root}`, root });
    },
    /** The texts of each version, newest first. */
    kept: (id: string) =>
      versions.versions(id).map(({ v, label }) => {
        // Read from the disk itself, so that the test sees the stored texts of the version and not
        // just its label.
        const file = join(place, 'user-data', 'my-games-versions', id, `${v}.json`);
        return { label, files: JSON.parse(readFileSync(file, 'utf8')).files };
      }),
  };
}

/**
 * Gives the files by their path inside the folder, subfolders included. Paths with `.bvl` in them
 * are left out, so the application's own notes and undo data do not disturb a comparison.
 */
function read(root: string): Record<string, string> {
  const files = readdirSync(root, { recursive: true, withFileTypes: true }).filter((entry) =>
    entry.isFile(),
  );
  return Object.fromEntries(
    files
      .map((entry) => join(entry.parentPath, entry.name))
      .filter((file) => !file.includes('.bvl'))
      .map((file) => [file.slice(root.length + 1), readFileSync(file, 'utf8')]),
  );
}

/**
 * Both games have a `project.godot`, but with different text, so a mix-up of the two shows in that
 * file too.
 */
const LAVA = { 'project.godot': 'lava', 'main.gd': 'jump' };
const RACE = { 'project.godot': 'race', 'car.gd': 'drive' };

test.each(['the list is opened', 'it is saved'])(
  'two computers whose first games have one id keep both, also when %s first',
  async (first) => {
    const one = computer();
    const other = computer();
    const lava = one.make(LAVA);
    await one.account.save(lava.game);
    const race = other.make(RACE);
    expect(race.id()).toBe(lava.id());
    // This version is stored under the shared id. It has to move along when the game gets another
    // one, which is checked further down.
    other.versions.snapshot(race.id(), race.root, 'Build');

    // Either way the id is parted: `list` compares games that have no note for this player with
    // the account, and a save finds the other game there as well.
    if (first === 'it is saved') await other.account.save(race.game);
    const { games } = await other.account.list();
    // The new id is random, so both sides are sorted before they are compared. The first game is
    // not here, because its id no longer belongs to the folder of the second.
    expect(games.map(({ id, here }) => [id, here]).sort()).toEqual(
      [
        [lava.id(), false],
        [race.id(), true],
      ].sort(),
    );
    expect(race.id()).toMatch(/^pc[0-9a-f]{14}$/);
    expect(other.kept(race.id()).map(({ files }) => files)).toEqual([RACE]);
    await other.account.save(race.game);
    for (const [id, files] of [
      [lava.id(), LAVA],
      [race.id(), RACE],
    ] as const) {
      // A fresh computer has no folder for these ids, so what is compared has truly come from the
      // account.
      const copy = await computer().fetch(id);
      expect(copy.ok && read(copy.root)).toEqual(files);
    }
  },
);

test('at one computer each child finds their own game, though both have one id', async () => {
  const one = computer();
  const [mia, tom] = [player, await newPlayer()];
  // Behind all others in the order of the ids.
  const first = 'godot:C:/Users/family/Game-248';
  const lava = one.make(LAVA, first);
  const id = lava.id();
  await one.account.save(lava.game);
  player = tom;
  const other = computer();
  await other.account.save(other.make(RACE, first).game);

  // Tom has no note for this id, while his account holds another game under it. So Mia's game gets
  // a different id, and the fetch below finds the old one free.
  await one.account.list();
  const race = await one.fetch(id);
  expect(race.ok && read(race.root)).toEqual(RACE);
  // Tom has his sister's game on his account, too.
  await one.account.save(lava.game);
  // Mia comes twice, to show that the exchange of ids can be undone and done again without losing
  // track.
  for (const [who, root] of [
    [mia, lava.root],
    [tom, race.ok && race.root],
    [mia, lava.root],
  ] as const) {
    player = who;
    await one.account.takeIdsBack();
    expect(one.games.folderOf(id)).toBe(root);
    // The exact answer matters: a `taken` in it would mean that one child's files had been written
    // over the other's.
    expect(await one.account.catchUp(id)).toEqual({ ok: true, id });
    // Two for both children, for different reasons: Tom's account holds both games, while Mia's
    // holds one and the other is listed because it lies on this computer.
    expect((await one.account.list()).games).toHaveLength(2);
  }

  // Somebody has deleted both folders, and one after the other brings theirs back.
  for (const root of [lava.root, race.ok ? race.root : '']) rmSync(root, { recursive: true });
  // With the folders gone there is nothing here to return, so each fetch must ask the account of
  // whoever is signed in.
  for (const [who, files] of [
    [tom, RACE],
    [mia, LAVA],
  ] as const) {
    player = who;
    await one.account.takeIdsBack();
    await one.account.list();
    const copy = await one.fetch(id);
    expect(copy.ok && read(copy.root)).toEqual(files);
  }
});

test.each([
  ['gets it back', 'jump'],
  ['comes from the account where more was built in it since', 'fly'],
])('a game whose id an earlier application gave to another one %s', async (_what, text) => {
  const one = computer();
  const lava = one.make(LAVA);
  const id = lava.id();
  await one.account.save(lava.game);
  one.versions.snapshot(id, lava.root, 'Build');
  // Rebuilds what the earlier application left: the first game has a new id, the second sits under
  // the old one, and the player's note still belongs to the old id.
  one.games.renew(id);
  const race = newFolder();
  writeFiles(race, RACE);
  one.games.adopt(id, race);
  writeFiles(lava.root, { 'main.gd': text });
  // The note's digest is that of “jump”. If the folder still says so, it is found at place 0 and
  // this game gets its id back. If the folder says “fly”, only the kept version matches, at place
  // 1; the other game makes room, and the fetch brings the account's state.
  await one.account.takeIdsBack();
  await one.account.list();
  const copy = await one.fetch(id);
  expect(copy.ok && read(copy.root)).toEqual(LAVA);
});

test('a game that came back after the list was lost stays one game', async () => {
  const before = computer();
  const lava = before.make(LAVA);
  await before.account.save(lava.game);
  const after = computer();
  const same = after.make(LAVA);
  // The second computer has no note of the game, but its texts are those on the account. That
  // makes it the same game, and it keeps its id.
  expect((await after.account.list()).games).toHaveLength(1);
  expect(same.id()).toBe(lava.id());
});

test('what was changed elsewhere comes into an untouched game, and the old state stays a version', async () => {
  const one = computer();
  const lava = one.make({ ...LAVA, 'old.gd': 'x' });
  // A file that does not travel: it is neither in the account's copy nor in the version, and no
  // step here may remove it.
  writeFiles(lava.root, { 'notes.bin': 'mine' });
  await one.account.save(lava.game);
  await computer().change(lava.id(), { 'main.gd': 'jump higher', 'old.gd': null });

  // To save it now would send the old state.
  expect(await one.account.save(lava.game, { force: true })).toMatchObject({ unchanged: true });
  expect((await one.account.catchUp(lava.id())).taken).toBeTruthy();
  // `old.gd` is gone because it was deleted elsewhere, whereas `notes.bin` stays because the
  // account never had it.
  expect(read(lava.root)).toEqual({ ...LAVA, 'main.gd': 'jump higher', 'notes.bin': 'mine' });
  expect(one.kept(lava.id())[0]!.files).toEqual({ ...LAVA, 'old.gd': 'x' });

  // Switched off in the middle of that, it takes back what had come and fetches it anew.
  writeFiles(lava.root, { 'main.gd': 'jump' });
  one.switchOff();
  // The next start works off the saved list: files that came are taken back and `old.gd`, which
  // the copy had removed, returns.
  expect(finishWork({ ...one, gamesFolder: '', rememberUndo() {} })).toEqual([
    expect.stringContaining('It comes again'),
  ]);
  expect(read(lava.root)).toEqual({ ...LAVA, 'old.gd': 'x', 'notes.bin': 'mine' });
});

test('changed here and elsewhere: this computer goes on, and the other state is a version', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  await computer().change(lava.id(), { 'main.gd': 'from the phone' });

  writeFiles(lava.root, { 'main.gd': 'built here' });
  expect(await one.account.save(lava.game)).toMatchObject({ ok: true, id: lava.id() });
  expect(read(lava.root)['main.gd']).toBe('built here');
  // The lengths must agree as well, so there is exactly one version: the state from elsewhere. The
  // state built here is still in the folder.
  expect(one.kept(lava.id())).toMatchObject([
    { label: 'From your account', files: { 'main.gd': 'from the phone' } },
  ]);
  expect(one.told.join()).toContain('press 🕘 Versions');
  // It is known now: the next look brings nothing.
  requests = [];
  await one.account.catchUp(lava.id());
  // The list alone is enough. Its time is the one already noted, so the game itself is not asked
  // for again.
  expect(requests).toEqual(['GET /sync/games']);
});

test('where a game is published, every computer of the player knows', async () => {
  const one = computer();
  const other = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  const copy = await other.fetch(lava.id());
  const there = copy.ok ? copy.root : '';
  // The publish record travels beside the game's own files; `accountCopy` takes it out of them,
  // and a computer gets it when it has none.
  const published = { '.brimvale.json': '{"id": "abcdef"}' };
  writeFiles(lava.root, published);
  await one.account.save(lava.game);

  // Also where something was built meanwhile: the save would take the record off the account.
  writeFiles(there, { 'main.gd': 'fly' });
  // Before this computer sends its own change, it has to take in the record. The third computer
  // shows that both reached the account.
  await other.account.save({ engine: 'godot', key: `godot:${there}`, root: there });
  expect(read(there)).toEqual({ ...LAVA, ...published, 'main.gd': 'fly' });
  const third = await computer().fetch(lava.id());
  expect(third.ok && read(third.root)).toEqual(read(there));
});

test('a save that arrived, though its answer did not, is no change from elsewhere', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  writeFiles(lava.root, { 'main.gd': 'fly' });
  intercept = async ({ method, path, headers, body }) => {
    if (method !== 'PUT') return undefined;
    // Must come before the request below, which passes through the same hook; otherwise it would
    // be caught again and again.
    intercept = () => undefined;
    await fetch(server.url() + path, {
      method,
      headers: { authorization: headers.authorization! },
      body: JSON.stringify(body),
    });
    // The server has stored the game by now, but the computer is told that it failed, as when a
    // line breaks after the sending.
    return answer(503);
  };
  expect(await one.account.save(lava.game)).toMatchObject({ ok: false });
  // As an earlier version brings it back.
  writeFiles(lava.root, LAVA);
  // The account says “fly” and the folder “jump”, yet nothing is taken: the computer knows “fly”
  // as its own earlier save, not as news.
  expect(await one.account.catchUp(lava.id())).toEqual({ ok: true, id: lava.id() });
  expect(read(lava.root)).toEqual(LAVA);
  expect(await one.account.save(lava.game)).toMatchObject({ text: 'Saved to My Games.' });
  expect(one.kept(lava.id())).toEqual([]);
});

test('what found no line is sent later, but never over what was built elsewhere since', async () => {
  const one = computer();
  const keeper = { saveToAccount: (sent: GameToList) => one.account.save(sent) };
  const root = newFolder();
  const game = folderGame('godot', root);
  one.games.register(game);
  const id = () => one.games.idForKey(game.key);
  const buildOffline = async (text: string) => {
    writeFiles(root, { ...LAVA, 'main.gd': text });
    // Noted before the save, as after a Build. The 503 counts as trouble that passes, so the
    // failed save leaves the note in place.
    one.account.noteWork(game.key);
    intercept = () => answer(503);
    expect(await one.account.save(game)).toMatchObject({ ok: false });
    intercept = () => undefined;
  };
  const onAccount = async () => {
    const copy = await computer().fetch(id());
    return copy.ok && read(copy.root)['main.gd'];
  };
  // The first time it is not there at all.
  for (const text of ['fly', 'fly higher']) {
    // In the first round the account does not have the game yet; in the second it has an older
    // state that is replaced.
    await buildOffline(text);
    await sendUnsent({ library: one, keeper });
    expect(await onAccount()).toBe(text);
  }
  await buildOffline('fly home');
  await computer().change(id(), { 'main.gd': 'from the phone' });
  // Both sides have changed now. The phone's state stays on the account, is kept here as a
  // version, and the game no longer waits to be sent.
  await sendUnsent({ library: one, keeper });
  expect(await onAccount()).toBe('from the phone');
  expect(one.kept(id())[0]!.label).toBe('From your account');
  expect(one.account.unsent()).toEqual([]);
  // Undone to nothing: whoever wants it back opens it.
  await buildOffline('fly away');
  // `unsent` passes over a folder that holds no game, so nothing is sent and nothing is brought
  // back either.
  for (const name of readdirSync(root)) rmSync(join(root, name));
  await sendUnsent({ library: one, keeper });
  expect(read(root)).toEqual({});
});

test('what the account has lost again is no news: the game stays, and goes there once more', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  const builds = ['fly', 'fly higher'];
  for (const text of builds) {
    // It is answered, and then the power goes.
    intercept = ({ method }) =>
      method === 'PUT' ? answer(200, { updated_at: Date.now() + 99 }) : undefined;
    writeFiles(lava.root, { 'main.gd': text });
    expect(await one.account.save(lava.game)).toMatchObject({ text: 'Saved to My Games.' });
  }
  intercept = () => undefined;
  // Asked twice because the first look must not use up the finding: until a save succeeds, the
  // game still counts as lost there.
  for (const _start of ['first', 'second']) {
    expect(await one.account.catchUp(lava.id())).toMatchObject({ id: lava.id(), lost: true });
  }
  expect(read(lava.root)['main.gd']).toBe('fly higher');
  expect([one.told, one.kept(lava.id())]).toEqual([[], []]);

  // Nothing has changed here since the last save, but this one must be sent all the same, which
  // the other computer proves.
  await one.account.save(lava.game);
  const other = await computer().fetch(lava.id());
  expect(other.ok && read(other.root)).toEqual(read(lava.root));
  expect(await one.account.catchUp(lava.id())).toEqual({ ok: true, id: lava.id() });
});

test('a folder that somebody emptied never empties the account, and fills only when it is opened', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  const id = lava.id();
  const copy = await one.fetch(id);
  const root = copy.ok ? copy.root : '';
  for (const name of readdirSync(root)) rmSync(join(root, name));
  // Even `force` must not send an empty folder; the fetch at the end could not restore the game
  // otherwise.
  await one.account.save(lava.game, { force: true });
  one.games.adopt(id, root, 'Lava', 'godot');
  // The look at the game that happens to be open leaves the empty folder alone. Filling it takes
  // the direct `catchUp` below, as when the player opens the game.
  await catchUpOpenGame({
    library: one,
    keeper: { saveToAccount: async () => ({ ok: true }) },
    engines: { engine: 'godot', godotRoot: () => root },
    web: { cur: null, rename() {} },
    noteForAi() {},
    send() {},
  });
  expect(read(root)).toEqual({});
  await one.account.catchUp(id);
  expect(read(root)).toEqual(LAVA);
});

test.each([
  ['was deleted', {}],
  ['was emptied', { '.bvl-undo/u1/manifest.json': '{"id": "u1", "files": {}}' }],
])('a game whose folder %s stays on the account when another begins there', async (_how, left) => {
  const one = computer();
  const root = newFolder();
  const game = folderGame('godot', root);
  const keeper = new GameKeeper({
    library: one,
    game: { gameCtx: async () => game, gameEngine: () => 'godot' },
    isBuilding: () => false,
    send() {},
    log() {},
  });
  const isUnsent = () => one.states.read(player.username, one.games.idForKey(game.key))?.unsent;
  // Empties the folder and builds in it again under the same key. The “Before” snapshot sees the
  // folder while it holds no game, which is the moment to tell a new game from the old one.
  const buildAnew = async (files: Record<string, string>, hidden = {}) => {
    for (const name of readdirSync(root)) rmSync(join(root, name), { recursive: true });
    writeFiles(root, hidden);
    await keeper.versionSnap('Before');
    writeFiles(root, files);
    // Cut off here, it would not be sent: it may be half done.
    expect(isUnsent()).toBeFalsy();
    await keeper.versionSnap('Build', true);
    expect(isUnsent()).toBe(true);
    await one.account.save(game);
    return one.games.idForKey(game.key);
  };
  const lava = await buildAnew(LAVA);
  const race = await buildAnew(RACE, left);
  const copy = await one.fetch(lava);
  expect(copy.ok && read(copy.root)).toEqual(LAVA);
  // What Undo has emptied is still the same game.
  expect(await buildAnew(LAVA, { '.bvl-undo/README.txt': '' })).toBe(race);
});

test('an older application saves fewer kinds of files: none is lost by that, and no earlier one comes back', async () => {
  const one = computer();
  const lava = one.make({ ...LAVA, 'hero.svg': 'red' });
  await one.account.save(lava.game);
  // The missing picture could mean a deletion or an application that does not send such files. It
  // is treated as the second: the file stays, and `lost` makes the next save send it again.
  await computer().change(lava.id(), { 'hero.svg': null });
  expect(await one.account.catchUp(lava.id())).toMatchObject({ lost: true });
  expect(read(lava.root)).toEqual({ ...LAVA, 'hero.svg': 'red' });
  // Though nothing has changed here.
  expect(await one.account.save(lava.game)).toMatchObject({ text: 'Saved to My Games.' });
  await computer().change(lava.id(), { 'hero.svg': 'blue' });

  // One that was here before has noted the newest state, without that file.
  const { j } = await server.call('GET', `/sync/games/${lava.id()}`, undefined, {
    authorization: `Bearer ${player.token}`,
  });
  // For an older note, `there` matches the account's newest state, yet `here` was reckoned without
  // the picture. It also lacks the `all` that `noteCopy` sets, so the folder cannot be taken as up
  // to date.
  const old = { updated: j.updated_at, there: textsDigest(j.files), here: textsDigest(LAVA) };
  one.states.write(player.username, lava.id(), { ...old, paths: Object.keys(j.files) });
  await one.account.catchUp(lava.id());
  expect(read(lava.root)).toEqual({ ...LAVA, 'hero.svg': 'blue' });
});

test('a script that moved out of “build” on one computer is not there twice on the other', async () => {
  const one = computer();
  const lava = one.make({ ...LAVA, 'hero.svg': 'red', 'build/wall.gd': 'class_name Wall' });
  await one.account.save(lava.game);
  // Here a missing file does mean that it is gone. Kept beside the moved one, it would declare
  // `Wall` twice, which Godot refuses.
  const moved = { 'build/wall.gd': null, 'wall.gd': 'class_name Wall' };
  await computer().change(lava.id(), moved);
  await one.account.catchUp(lava.id());
  expect(Object.keys(read(lava.root)).sort()).toEqual([
    'hero.svg',
    'main.gd',
    'project.godot',
    'wall.gd',
  ]);
});

test('two saves at once send one game; after a change of nothing else, none', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  intercept = async ({ method }) => {
    // Holds the first save long enough for the second to be asked for meanwhile. That one waits in
    // line for the same id and then finds nothing left to send.
    if (method === 'PUT') await new Promise((resolve) => setTimeout(resolve, 50));
    return undefined;
  };
  const [first, second] = await Promise.all([
    one.account.save(lava.game),
    one.account.save(lava.game),
  ]);
  expect(first).toMatchObject({ ok: true, text: 'Saved to My Games.' });
  expect(second).toEqual({ ok: true, unchanged: true, id: lava.id() });
  expect(requests.filter((each) => each.startsWith('PUT'))).toHaveLength(1);
});

test('brothers and sisters on one computer each get the game on their own account', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  player = await newPlayer();
  // Notes are kept for each player, so what the first child saved does not count as saved for the
  // second.
  expect((await one.account.list()).games).toMatchObject([{ id: lava.id(), saved: false }]);
  expect(await one.account.save(lava.game)).toMatchObject({ text: 'Saved to My Games.' });
  expect((await one.account.list()).games).toMatchObject([{ id: lava.id(), saved: true }]);
});

test('a Build that begins while the server is asked keeps the folder to itself', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  await computer().change(lava.id(), { 'main.gd': 'elsewhere' });
  intercept = () => {
    // The look begins while no Build runs, and the Build starts with its first request. Therefore
    // `isBuilding` has to be asked again before any file is written.
    one.state.building = true;
    return undefined;
  };
  await one.account.catchUp(lava.id());
  expect(read(lava.root)).toEqual(LAVA);
});

test('on a dead line a game that lies here soon opens as it is, and stays so', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  await computer().change(lava.id(), { 'main.gd': 'elsewhere' });
  let answerNow = () => {};
  intercept = () =>
    new Promise((resolve) => {
      answerNow = () => resolve(undefined);
    });
  // The answer never comes, so after `SOON_MS`, five seconds, the race gives the bare id without
  // `ok`.
  expect(await one.account.catchUp(lava.id(), { waits: true })).toEqual({ id: lava.id() });
  // Returns at once because the folder is here; a fetch that stood in line would hang behind the
  // open request.
  expect(await one.fetch(lava.id())).toEqual({ ok: true, root: lava.root });
  // The late answer arrives with news, but the game may be in use by now, so the look ends without
  // taking anything.
  answerNow();
  // It waits for all that is under way.
  await one.account.takeIdsBack();
  expect(read(lava.root)).toEqual(LAVA);
});

test('a website from the phone stays one game when it is changed here', async () => {
  const site = { engine: 'site', name: 'Frogs', files: { 'index.html': '<p>Frogs</p>' } };
  const authorization = `Bearer ${player.token}`;
  await server.call('PUT', '/sync/games/phone123', site, { authorization });
  const one = computer();
  // The copy consists of its page alone, so it is adopted as a `web` game. That is the kind under
  // which the save below looks for its id.
  const copy = await one.fetch('phone123');
  const root = copy.ok ? copy.root : '';
  writeFiles(root, { 'index.html': '<p>Toads</p>' });
  await one.account.save(folderGame('web', root));
  expect((await one.account.list()).games.map(({ id }) => id)).toEqual(['phone123']);
});

/**
 * Used by tests further up as well, which is possible because their bodies run after the whole
 * module has been loaded.
 */
const answer = (status: number, json: object = {}) => ({ status, json });

// A 404 leaves no note, as it only means that the account has no games to show.
test.each([
  [401, 'Sign in again (top right) to see the games on your account.'],
  [404, ''],
  [500, 'Could not reach your account. Showing the games on this PC.'],
])('the account answers %i: the games of this computer still show', async (status, note) => {
  const one = computer();
  one.make(LAVA);
  intercept = () => answer(status);
  expect(await one.account.list()).toMatchObject({
    signedIn: true,
    note,
    games: [{ name: 'My game', saved: false, here: true, remixKnown: false }],
  });
});

test('delete keeps the files; only the next save brings the game back to the list', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  const names = async () => (await one.account.list()).games.map(({ name }) => name);
  await one.account.save(lava.game);
  // Refuses the deletion alone; the game must then stay in the list, since `remove` marks it as
  // deleted only after the server agrees or says 404.
  intercept = ({ method }) => (method === 'DELETE' ? answer(500, { error: 'No.' }) : undefined);
  expect(await one.account.remove(lava.id())).toEqual({ ok: false, text: 'No.' });
  expect(await names()).toEqual(['My game']);

  intercept = () => undefined;
  expect(await one.account.remove(lava.id())).toEqual({ ok: true, folder: lava.root });
  // Opening the folder registers the game again, and that alone must not bring it back to the
  // list.
  one.games.register(lava.game);
  expect(await names()).toEqual([]);
  expect(read(lava.root)).toEqual(LAVA);
  await one.account.save(lava.game);
  expect(await names()).toEqual(['My game']);
});

test('what an account sends is written into the game only, and never as a program', async () => {
  const files = {
    'project.godot': 'x',
    '../out.gd': 'x',
    'run.bat': 'x',
    '.godot/a.cfg': 'x',
    '.BVL/memory.json': 'x',
    '/tmp/a.gd': 'x',
    'scenes/a.gd': 'x',
  };
  intercept = () => answer(200, { engine: 'godot', name: 'Game', files });
  const copy = await computer().fetch('abcd');
  // Paths that lead out of the folder, hidden folders and programs are left out one by one; the
  // rest of the game still comes.
  expect(copy.ok && read(copy.root)).toEqual({ 'project.godot': 'x', 'scenes/a.gd': 'x' });

  // This picture path or model path is a different matter from a text: a name that is neither the
  // kit's nor a generated picture's refuses the whole copy, before a folder is made.
  intercept = () => answer(200, { files, binary_assets: { 'assets/kit/a.glb': 'AAAA' } });
  const folder = join(newFolder(), 'new');
  const { account } = computer();
  const failed = await account.fetchToFolder('abcd', () => folder);
  expect(failed).toEqual({
    ok: false,
    text: 'Could not bring that game here: Invalid account asset.',
  });
});

test('a new name that is given during a save stays, and no Build waits for that save', async () => {
  const one = computer();
  const lava = one.make(LAVA);
  let renamed: Promise<unknown> | undefined;
  intercept = async ({ method }) => {
    if (method !== 'PUT') return undefined;
    const id = lava.id();
    // The save is under way and holds the line, so a Build that waits gets the bare id at once;
    // the zero wait would win otherwise.
    expect(await Promise.race([one.account.catchUp(id, { waits: true }), wait(0)])).toEqual({ id });
    renamed ??= one.account.renameGame(id, 'Lava Cats');
    // Were it not to wait for the save, it would be done first.
    await Promise.race([renamed, wait(300)]);
    return undefined;
  };
  await one.account.save(lava.game);
  await renamed;
  expect((await one.account.list()).games).toMatchObject([{ name: 'Lava Cats' }]);
  expect(one.games.entry(lava.id())!.name).toBe('Lava Cats');
});

test('a new name from another computer is not taken back by the next save', async () => {
  const one = computer();
  const other = computer();
  const lava = one.make(LAVA);
  await one.account.save(lava.game);
  const copy = await other.fetch(lava.id());
  await one.account.renameGame(lava.id(), 'Lava Cats');

  const root = copy.ok ? copy.root : '';
  writeFiles(root, { 'main.gd': 'fly' });
  // Passes the old name on purpose. This computer has not renamed anything itself, so the
  // account's newer name wins and is also taken over here.
  await other.account.save({ engine: 'godot', key: `godot:${root}`, root, name: 'My game' });
  const { games } = await one.account.list();
  expect(games.map(({ name }) => name)).toEqual(['Lava Cats']);
  expect(other.games.entry(lava.id())).toMatchObject({ name: 'Lava Cats' });
});
