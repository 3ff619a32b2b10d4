import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import type { GamePlan } from '../../src/common/games/online-play';
import type { OnlinePlans } from '../../src/server/games/online-plans';
import { createRelay } from '../../src/server/games/relay';
import { type Listening, listen } from '../../src/server/http';

let server: Listening;
let relay: ReturnType<typeof createRelay>;
let plan: GamePlan | null;
let now = 0;
const used: number[] = [];

beforeEach(async () => {
  plan = { plan: 'paid', status: 'active', max_players: 3 };
  used.length = 0;
  const plans = {
    planOf: () => plan,
    hoursOf: () => 0,
    passesOf: (_game: string, key: string) => (key === 'rich' ? ['vip'] : []),
    addTime: (_game: string, ms: number) => used.push(ms),
  } as unknown as OnlinePlans;
  relay = createRelay({ plans, isPublished: (id) => id === 'lava', now: () => now });
  server = await listen({ routes: [], sockets: relay.sockets, port: 0, log: console.error });
});
afterEach(async () => {
  vi.useRealTimers();
  relay.close();
  await server.close();
});

type Said = Record<string, unknown> & { t: string };

/** A player's connection: what it is told is read one by one. */
function join(query: string, game = 'lava') {
  const socket = new WebSocket(`${server.url.replace('http', 'ws')}/mp/${game}/ws?${query}`);
  const told: Said[] = [];
  let wake = () => {};
  socket.on('message', (data) => {
    const text = String(data);
    told.push(text === 'pong' ? { t: 'pong' } : JSON.parse(text));
    wake();
  });
  const closed = new Promise((resolve) => socket.on('close', resolve));
  const next = async (): Promise<Said> => {
    while (told.length === 0) {
      await new Promise<void>((resolve) => {
        wake = resolve;
      });
    }
    return told.shift()!;
  };
  return {
    next,
    closed,
    /** Whether the server has not said goodbye yet. */
    isOpen: () =>
      new Promise((resolve) => {
        socket.on('pong', () => resolve(true)).on('close', () => resolve(false));
        socket.ping();
      }),
    leave: () => socket.close(),
    raw: (text: string) => socket.send(text),
    say: (d: unknown, to?: number) => socket.send(JSON.stringify({ t: 'msg', d, to })),
    lock: () => socket.send('{"t":"lock"}'),
  };
}

test('a room is not found by trying codes', async () => {
  const ann = join('mode=create&name=Ann&private=1');
  const { room } = await ann.next();
  const tell = async (code: unknown) => (await join(`mode=join&name=Tom&code=${code}`).next()).code;
  const tried = await Promise.all(Array.from({ length: 30 }, () => tell('AAAAA')));
  expect(new Set(tried)).toEqual(new Set(['no_room']));
  expect(await tell(room)).toBe('wait');
  now += 60_000;
  expect(await tell(room)).toBe(undefined);
});

test('the word filter reads only so much in a second, for all; what it knows passes all the same', async () => {
  const ann = join('mode=create&name=Ann');
  const { room } = await ann.next();
  const tom = join(`mode=join&name=Tom&code=${room}`);
  await tom.next();
  const heard = async (last: unknown) => {
    const got = [];
    for (let d: unknown; d !== last; got.push(String(d)[0])) d = (await tom.next()).d;
    return got;
  };
  const long = (letter: string) => `${letter} `.repeat(4000);
  for (const letter of 'abcdefg') ann.say(long(letter));
  ann.say('short');
  ann.say(long('a'));
  ann.say(7);
  expect(await heard(7)).toEqual([...'abcdefsa7']);
  // Coming back brings nothing new.
  ann.leave();
  const eve = join(`mode=join&name=Eve&code=${room}`);
  await eve.next();
  eve.say(long('h'));
  eve.say(8);
  expect((await heard(8)).at(-2)).not.toBe('h');
  now += 1000;
  // One sign of this kind reads as eighteen letters.
  for (const sign of ['ﷺ', 'ﷺﷺ']) eve.say(`${sign} `.repeat(2000 / sign.length));
  eve.say(9);
  expect(await heard(9)).toEqual(['ﷺ', '9']);
});

test.each<[passes: boolean, said: unknown]>([
  [true, '[0,1,2,0,2,1]'],
  [true, '[5,3,7,1,2,6,0,4,6135550199]'],
  [true, '{"pos":[613,555,1999],"t":1767225600123,"say":"hi"}'],
  [true, '613.25, 555.5, 1999.75'],
  [true, 'x:613;y:555;hp:1999'],
  [true, '(-120, 64, 355)'],
  [true, '548 1728'],
  [true, '512 340 1024'],
  [true, { pos: '613 555 1999', name: 'Ann', texture: 'wood' }],
  [true, '719;228;1325'],
  [true, 'enemy_5665623'],
  [true, { seed: '3927024641', score: '4823771' }],
  [true, 'f4g4 f2e2'],
  [true, '#a55b0b'],
  [true, 'A55b00b5xFucK9+m2/Qp07shiT4kZ1=='],
  [true, '5d1cecda-9188-4890-bab4-39462abe3145'],
  [true, { scores: 'Ann 120, Tom 340, Mia 1280' }],
  [false, '{"pos":[1,2],"say":"call 613 555 0199"}'],
  [false, '["I live at 12 Oak Street"]'],
  [false, '[613-555-0199]'],
  [false, { chat: '613 555 0199' }],
  [false, { chat: '613 555 1999' }],
  [false, '{"t":"chat","v":"613 555 1999"}'],
  [false, { chat: '5551234' }],
  [false, { 'call 613 555 0199': 1 }],
  [false, 'n1gg3r'],
])('passes on: %s, %j', async (passes, said) => {
  const ann = join('mode=quick');
  await ann.next();
  const tom = join('mode=quick');
  await tom.next();
  ann.say(said);
  ann.say('end');
  expect((await tom.next()).d).toEqual(passes ? said : 'end');
});

test('friends meet by a code, talk, and the next one hosts when the host leaves', async () => {
  const ann = join('mode=create&name=Ann&pk=rich&private=1');
  const { room, ...welcome } = await ann.next();
  expect(welcome).toEqual({ t: 'welcome', id: 1, host: 1, max: 3, peers: [], passes: ['vip'] });
  // A private room is not for whoever comes along.
  const stranger = join('mode=quick&name=Zed');
  expect((await stranger.next()).room).not.toBe(room);

  const tom = join(`mode=join&name=Tom&code=${String(room).toLowerCase()}`);
  expect(await tom.next()).toMatchObject({ id: 2, host: 1, peers: [{ id: 1, passes: ['vip'] }] });
  expect(await ann.next()).toEqual({ t: 'join', peer: { id: 2, name: 'Tom', passes: [] } });
  const eve = join(`mode=join&name=${encodeURIComponent('shit head')}&code=${room}`);
  await eve.next();
  expect(await ann.next()).toMatchObject({ peer: { name: 'Player 3' } });
  await tom.next();
  expect(await join(`mode=join&code=${room}`).next()).toMatchObject({ t: 'error', code: 'full' });

  ann.say({ pos: [1, 2.5] });
  expect(await tom.next()).toEqual({ t: 'msg', from: 1, d: { pos: [1, 2.5] } });
  expect(await eve.next()).toMatchObject({ from: 1 });
  tom.say('only you', 3);
  expect(await eve.next()).toEqual({ t: 'msg', from: 2, d: 'only you' });

  tom.lock();
  ann.leave();
  expect(await tom.next()).toEqual({ t: 'leave', id: 1, host: 2 });
  tom.lock();
  expect(await tom.next()).toEqual({ t: 'locked', v: true });
  expect(await join(`mode=join&code=${room}`).next()).toMatchObject({ code: 'started' });
  now += 1000;
  relay.close();
  expect(used).toEqual([1000, 1000]);
});

/** Everything that a player has sent so far has been dealt with. */
async function settled(player: ReturnType<typeof join>) {
  player.raw('ping');
  while ((await player.next()).t !== 'pong');
}

test('what nobody should get does not arrive', async () => {
  const ann = join('mode=quick&name=Ann');
  await ann.next();
  const tom = join('mode=quick&name=Tom');
  await tom.next();
  ann.say({ chat: 'you are a shit head' });
  ann.say({ chat: ['me@mail.com'] });
  ann.say('x'.repeat(8200));
  ann.raw(`{"t":"msg","d":${'['.repeat(4000)}${']'.repeat(4000)}}`);
  ann.raw('no JSON');
  ann.raw('{"t":"msg","d":1,"to":{"valueOf":1,"toString":1}}');
  await settled(ann);
  now += 1001;
  for (let n = 0; n < 30; n++) ann.say(n);
  await settled(ann);
  now += 1001;
  ann.say('later');
  const got: unknown[] = [];
  while (got.at(-1) !== 'later') got.push((await tom.next()).d);
  expect(got).toEqual([...Array(20).keys(), 'later']);
});

test.each<[string, string, GamePlan | null]>([
  ['not_published', 'gone', null],
  ['no_plan', 'lava', null],
  ['no_plan', 'lava', { plan: 'paid', status: 'pending', max_players: 8 }],
])('the refusal "%s" has a text for the player, and time to read it', async (code, game, has) => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  plan = has;
  const ann = join('mode=quick', game);
  expect(await ann.next()).toMatchObject({
    t: 'error',
    code,
    message: expect.stringMatching(/\w/),
  });
  expect(await ann.isOpen()).toBe(true);
  vi.runAllTimers();
  await ann.closed;
});
