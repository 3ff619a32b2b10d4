import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse } from '../helpers/browse';
import { type LocalServer, localServer } from './local-server';
import { befriend, grownUp, kid, openKid, type Person, teen } from './people';
import { publisher, publishPack } from './publish-pack';

/**
 * Past the page, straight to the routes: the page only draws what the server allows.
 * mia, leo and kim are kids whose parents allow everything, mia and leo friends; ann is a teen and mia's friend. tom is
 * a teen and eve a grown-up whom mia does not know. zoe is a kid without a parent, new has not said its age.
 */
let server: LocalServer;
const all: Record<string, Person> = {};
let kidsGame: string;
const SOON = Date.now() + 3_600_000;
/** ann's, with mia in it; and tom's open one, with ann. */
let club: number;
let crowd: number;

beforeAll(async () => {
  server = await localServer();
  for (const name of ['mia', 'leo', 'kim']) all[name] = await openKid(server, name);
  for (const name of ['ann', 'tom']) all[name] = await teen(server, name);
  all.eve = await grownUp(server, 'eve');
  all.zoe = await kid(server, 'zoe');
  all.new = await publisher(server, 'new');
  await befriend(all.mia!, all.ann!);
  await befriend(all.mia!, all.leo!);
  await befriend(all.ann!, all.tom!);
  kidsGame = (await publishPack(all.mia!)).id;
  await all.mia!('PUT /social/profile', { display_name: 'Dragon', bio: 'I like lava', avatar: {} });
  await all.ann!('PUT /social/profile', {
    display_name: 'Annie',
    bio: 'I like trains',
    avatar: {},
  });
  const { ann, mia, tom } = all as Record<'ann' | 'mia' | 'tom', Person>;
  club = (await ann('POST /social/groups', { name: 'Lava Club', privacy: 'invite' })).j.group.id;
  await ann(`POST /social/groups/${club}/invite`, { username: 'mia' });
  await mia(`POST /social/groups/${club}/accept`, {});
  crowd = (await tom('POST /social/groups', { name: 'All in', privacy: 'open' })).j.group.id;
  await ann(`POST /social/groups/${crowd}/join`, {});
  for (const who of Object.values(all)) await who('GET /social/poll');
});
afterAll(() => server.close());

const ask = async (who: string, request: string, body?: object) => {
  const asked = request
    .replace('GAME', kidsGame)
    .replace('CLUB', String(club))
    .replace('CROWD', String(crowd));
  const { status, j } = await all[who]!(asked, body);
  return { status, j };
};

test.each([
  // Once a kid, always a kid.
  ['mia', 'POST /social/age', { over13: true }, 403],
  // Behind the gate nobody reaches out, or is reached.
  ['new', 'POST /social/friends/request', { username: 'tom' }, 403],
  ['zoe', 'POST /social/friends/request', { username: 'tom' }, 403],
  ['tom', 'POST /social/friends/request', { username: 'new' }, 403],
  ['tom', 'POST /social/friends/request', { username: 'zoe' }, 403],
  ['new', 'GET /social/games/GAME/page', undefined, 404],
  // Nobody older asks a kid to be friends; other kids do, and the kid itself asks anybody.
  ['tom', 'POST /social/friends/request', { username: 'mia' }, 403],
  ['eve', 'POST /social/friends/request', { username: 'leo' }, 403],
  ['leo', 'POST /social/friends/request', { username: 'kim' }, 200],
  ['kim', 'POST /social/friends/request', { username: 'tom' }, 200],
  ['tom', 'POST /social/friends/accept', { username: 'kim' }, 200],
  // A kid has to do with friends alone, in both directions.
  ['tom', 'POST /social/poke', { username: 'mia' }, 403],
  ['mia', 'POST /social/poke', { username: 'tom' }, 403],
  ['ann', 'POST /social/poke', { username: 'mia' }, 200],
  ['tom', 'POST /social/calls/start', { username: 'mia' }, 403],
  ['mia', 'POST /social/calls/start', { username: 'tom' }, 403],
  ['ann', 'POST /social/calls/start', { username: 'mia' }, 200],
  ['mia', 'POST /social/follow', { kind: 'user', username: 'tom', on: true }, 403],
  ['tom', 'POST /social/follow', { kind: 'user', username: 'mia', on: true }, 403],
  ['mia', 'POST /social/follow', { kind: 'user', username: 'ann', on: true }, 200],
  ['mia', 'POST /social/games/GAME/cocreators', { username: 'tom' }, 403],
  ['mia', 'POST /social/games/GAME/cocreators', { username: 'leo' }, 200],
  ['mia', 'POST /social/close-friends', { username: 'tom', on: true }, 404],
  ['tom', 'POST /social/messages/mia', { text: 'Hi' }, 403],
  ['mia', 'POST /social/messages/tom', { text: 'Hi' }, 403],
  ['ann', 'POST /social/messages/mia', { text: 'Hi' }, 200],
  ['tom', 'POST /social/typing', { username: 'mia' }, 403],
  ['tom', 'POST /social/chat', { usernames: ['ann', 'mia'] }, 403],
  ['zoe', 'POST /social/messages/ann', { text: 'Hi' }, 403],
  ['ann', 'POST /social/messages/zoe', { text: 'Hi' }, 403],
  // A grown-up asks nobody who may be a child.
  ['eve', 'POST /social/messages/tom', { text: 'Hi' }, 403],
  // A kid joins groups that nobody finds, by a friend's invite, and keeps them that way.
  ['mia', 'POST /social/groups', { name: 'Dragons', privacy: 'open' }, 403],
  ['mia', 'GET /social/groups/find', undefined, 403],
  ['mia', 'GET /social/groups/CROWD', undefined, 404],
  ['mia', 'POST /social/groups/CROWD/join', {}, 404],
  ['ann', 'POST /social/groups/CROWD/invite', { username: 'mia' }, 403],
  ['ann', 'POST /social/groups/CLUB/update', { name: 'Lava Club', privacy: 'open' }, 403],
  ['ann', 'POST /social/groups/CLUB/link', {}, 403],
  ['mia', 'GET /social/groups/CLUB/messages', undefined, 200],
  ['zoe', 'POST /social/groups', { name: 'Dragons', privacy: 'invite' }, 403],
  // Who is not in a group gets nothing of it.
  ['tom', 'GET /social/groups/CLUB', undefined, 404],
  ['tom', 'POST /social/groups/CLUB/join', {}, 404],
  ['tom', 'POST /social/groups/CLUB/accept', {}, 404],
  ['tom', 'GET /social/groups/CLUB/messages', undefined, 404],
  ['tom', 'POST /social/groups/CLUB/messages', { text: 'Hi' }, 404],
  ['tom', 'GET /social/feed?group=CLUB', undefined, 404],
  ['tom', 'POST /social/posts', { text: 'Hi', group_id: 1 }, 403],
  // Plans are made with friends, so they wait for Friends.
  ['zoe', 'POST /social/events', { title: 'Races', starts_at: SOON, ends_at: SOON + 1 }, 403],
  ['mia', 'POST /social/events', { title: 'Races', starts_at: SOON, ends_at: SOON + 1 }, 200],
  ['zoe', 'POST /social/save', { kind: 'game', id: 'any', on: true }, 403],
  // Pictures are the parent's to allow.
  [
    'zoe',
    'POST /social/profile/photo',
    { slot: 'avatar', image: 'data:image/jpeg;base64,/9j/' },
    403,
  ],
  ['zoe', 'POST /social/media', { kind: 'picture', image: 'data:image/jpeg;base64,/9j/' }, 403],
  ['zoe', 'POST /social/albums', { name: 'Cats' }, 403],
  ['tom', 'GET /social/albums/mia/1', undefined, 404],
  // Only a grown-up is a parent.
  ['zoe', 'POST /parent/link', { code: 'abcdefghjk', adult: true }, 403],
  ['tom', 'POST /parent/link', { code: 'abcdefghjk', adult: false }, 403],
  ['tom', 'POST /parent/kids/mia/switches', { friends_ok: false }, 404],
  ['tom', 'GET /parent/kids/mia/activity', undefined, 404],
  // What others read is filtered, and the brand's name is the brand's.
  ['mia', 'PUT /social/profile', { display_name: 'call 555 123 4567' }, 400],
  ['mia', 'PUT /social/profile', { bio: 'add me on snapchat' }, 400],
  ['tom', 'PUT /social/profile', { display_name: ' VELLUMO  picks ' }, 400],
] as const)('%s: %s %j is answered with %i', async (who, request, body, status) => {
  expect((await ask(who, request, body)).status).toBe(status);
});

test.each([
  // [who looks, at whom, sees the bio, may write, may ask with one message, sees them online]
  ['ann', 'mia', true, true, false, true],
  ['mia', 'ann', true, true, false, true],
  ['tom', 'mia', false, false, false, false],
  ['mia', 'tom', false, false, false, false],
  ['new', 'ann', false, false, false, false],
  ['zoe', 'ann', false, false, false, false],
  ['eve', 'ann', true, false, false, false],
  ['tom', 'eve', true, false, true, false],
])('%s looks at the profile of %s', async (viewer, other, details, write, request, online) => {
  await ask('ann', 'POST /social/privacy', { msg: 'requests' });
  await ask('eve', 'POST /social/privacy', { msg: 'requests' });
  const { j } = await ask(viewer, `GET /social/profile/${other}`);
  expect(j).toMatchObject({
    details_hidden: !details,
    can_message: write,
    can_request: request,
    online,
  });
  if (!details) expect(j).toMatchObject({ bio: '', games: [], pins: [], posts: [], about: [] });
});

test.each([
  ['mia', 'mia', 'Dragon'],
  ['ann', 'mia', 'Dragon'],
  ['tom', 'mia', 'mia'],
  ['kim', 'mia', 'mia'],
  ['kim', 'ann', 'ann'],
  ['tom', 'ann', 'Annie'],
  ['eve', 'ann', 'Annie'],
])('%s knows %s as %s', async (viewer, other, name) => {
  expect((await ask(viewer, `GET /social/profile/${other}`)).j.display_name).toBe(name);
});

test.each([
  // [who looks, at whom, may ask them, reads why not, may call them]
  ['tom', 'mia', false, true, false],
  ['mia', 'tom', true, false, false],
  ['new', 'ann', false, false, false],
  ['ann', 'mia', false, false, true],
])('the profile that %s opens of %s tells whether to ask and to call', async (...row) => {
  const [viewer, other, add, why, call] = row;
  const { j } = await ask(viewer, `GET /social/profile/${other}`);
  expect([j.can_add, 'note' in j, j.can_call]).toEqual([add, why, call]);
});

test.each([
  ['tom', 'mi', []],
  ['tom', 'dragon', []],
  ['tom', 'MIA', ['mia']],
  ['tom', 'anni', ['ann']],
  ['mia', 'to', []],
  ['mia', 'tom', ['tom']],
  ['mia', 'an', ['ann']],
  ['new', 'ann', []],
  ['tom', 'zoe', []],
])('%s searches for %s and finds %j', async (who, typed, found) => {
  const { j } = await ask(who, `GET /social/search?q=${typed}`);
  const names = j.results.map(({ username }: { username: string }) => username);
  // Their parents are found like anybody else.
  expect(names.filter((name: string) => all[name])).toEqual(found);
});

test("a kid's game is found by its friends, and others who have its link see no maker", async () => {
  const titles = async (who: string) =>
    (await ask(who, 'POST /social/find', { q: 'lava' })).j.games.length;
  expect([await titles('ann'), await titles('tom')]).toEqual([1, 0]);
  expect((await ask('ann', 'GET /social/games/GAME/page')).j.by.username).toBe('mia');
  const { j } = await ask('tom', 'GET /social/games/GAME/page');
  expect(j).toMatchObject({ can_follow: false, game: { title: 'Lava Run' } });
  expect(j).not.toHaveProperty('by');
  const played = await browse(`${server.url()}/play/${kidsGame}`);
  expect(played).toContain('Lava Run');
  // The address of a game may hold these letters by chance.
  expect(played).not.toMatch(/\bmia\b/);
  // Nobody else shows it around, nor does the page of somebody who helped lead to it.
  expect((await ask('ann', 'POST /social/posts', { game_id: kidsGame })).status).toBe(403);
  await ask('mia', 'POST /social/games/GAME/cocreators', { username: 'ann' });
  const helped = async (who: string) => (await ask(who, 'GET /social/profile/ann')).j.cocreated;
  expect([await helped('mia'), await helped('tom')]).toMatchObject([[{ title: 'Lava Run' }], []]);
  // ann knows both: nobody is suggested to a kid, and no kid to anybody.
  for (const who of ['mia', 'tom']) {
    expect((await ask(who, 'GET /social/suggestions')).j.suggestions).toEqual([]);
  }
});

test('in a group a kid and somebody who is no friend do not answer each other', async () => {
  await ask('ann', 'POST /social/groups/CLUB/invite', { username: 'tom' });
  await ask('tom', 'POST /social/groups/CLUB/accept', {});
  const post = async (who: string) =>
    (await ask(who, 'POST /social/posts', { text: 'Hi', group_id: club })).j.post.id;
  const posts = { tom: await post('tom'), mia: await post('mia') };
  for (const [who, author, status] of [
    ['mia', 'tom', 403],
    ['tom', 'mia', 403],
    ['ann', 'tom', 200],
    ['ann', 'mia', 200],
  ] as const) {
    const path = `POST /social/posts/${posts[author]}/comments`;
    expect([who, author, (await ask(who, path, { text: 'Hi' })).status]).toEqual([
      who,
      author,
      status,
    ]);
  }
});

test('friends see what a kid plays for as long as its parent allows it', async () => {
  const parent = await publisher(server, 'mia_parent');
  await ask('mia', 'POST /social/playing', { game_id: kidsGame });
  const seen = async () => 'playing' in (await ask('ann', 'GET /social/profile/mia')).j;
  expect(await seen()).toBe(true);
  await parent('POST /parent/kids/mia/switches', { playing_ok: false });
  expect(await seen()).toBe(false);
});

test('a parent reads the user names of the children that their own knows', async () => {
  const parent = await publisher(server, 'leo_parent');
  const { friends } = (await parent('GET /parent/kids/leo/activity')).j.activity;
  expect(friends.list).toContainEqual({ username: 'mia', display_name: 'mia' });
});

test('what is stopped from a kid is told to its parent, without the words', async () => {
  const parent = await publisher(server, 'mia_parent');
  await ask('mia', 'PUT /social/profile', { display_name: 'mia@home.example' });
  const { items } = (await parent('GET /social/notifications')).j;
  expect(items[0]).toMatchObject({ kind: 'parent_alert', unread: true });
  const { activity } = (await parent('GET /parent/kids/mia/activity')).j;
  expect(activity.alerts.list[0]).toMatchObject({ dir: 'from' });
  expect(JSON.stringify([items, activity])).not.toContain('home.example');
  expect(activity.alerts.list[0].text).toContain('an e-mail address');
});

test('a parent of two has one alert for one line that was stopped between them', async () => {
  const [max, lea] = [await openKid(server, 'max'), await kid(server, 'lea')];
  const parent = await publisher(server, 'max_parent');
  const { code } = (await lea('POST /parent/code', {})).j;
  await parent('POST /parent/link', { code, adult: true });
  const address = server.logged.flatMap((line) => line.match(/http:\S+\/confirm\/\w+/)?.[0] ?? []);
  await fetch(address.at(-1)!, { method: 'POST' });
  for (const key of ['friends_ok', 'messages_ok']) {
    await parent('POST /parent/kids/lea/switches', { [key]: true });
  }
  await befriend(max, lea);
  await max('POST /social/messages/lea', { text: 'You are a shit' });
  const { items } = (await parent('GET /social/notifications')).j;
  const stopped = items.filter(({ text }: { text: string }) => text.startsWith('We stopped'));
  expect(stopped).toMatchObject([{ text: 'We stopped a bad word that @max wrote to @lea.' }]);
});
