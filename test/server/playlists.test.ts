/*
 * Tries playlists from their making to their deletion, the import of older lists, and who may see
 * videos from other sites. Requests go through people whose age and switches the helpers have set.
 * What is added is named by its source and id, but afterwards an item has an id of its own, which
 * ordering and removing use.
 */
import { expect, test } from 'vitest';
import { kid, openKid, teen } from './people';
import { useServer } from './use-server';

const { server } = useServer();

const FILM = 'aqz-KE-bpKQ';
const OTHER = 'abcdefghijk';

test('a playlist is filled, put in order, survives a restart, and is nobody else’s', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  // A name of blanks alone counts as none. Blanks around a name are cut off, so ` Films ` is
  // listed as `Films` at the end.
  expect((await ann('POST /playlists', { name: '  ' })).status).toBe(400);
  const { playlist } = (await ann('POST /playlists', { name: ' Films ' })).j;
  const at = `/playlists/${playlist.id}`;
  await ann(`POST ${at}/items`, { source: 'youtube', id: FILM });
  const url = `https://youtu.be/${OTHER}`;
  const { items } = (await ann(`POST ${at}/items`, { source: 'youtube', url })).j;
  // Both ways of adding end in a bare video id. A video whose title is not known gets a general
  // one.
  expect(items).toMatchObject([
    { source_id: FILM, title: 'Big Buck Bunny' },
    { source_id: OTHER, title: 'YouTube video' },
  ]);
  expect(await ann(`POST ${at}/items`, { source: 'youtube', id: FILM })).toMatchObject({
    status: 409,
    j: { code: 'duplicate' },
  });
  // The id in it has the right form, so it is the host that must lead to the refusal.
  const bad = { source: 'youtube', url: 'https://elsewhere.example/watch?v=abcdefghijk' };
  expect((await ann(`POST ${at}/items`, bad)).status).toBe(400);
  expect((await ann(`POST ${at}/items`, { source: 'vellumo', media_id: 7 })).status).toBe(404);

  const [first, second] = items.map(({ id }: { id: number }) => id);
  // The order is given in item ids, not video ids, and is read after the restart to show that it
  // was stored.
  await ann(`POST ${at}/reorder`, { order: [second, first] });
  await server.restart();
  const order = (await ann(`GET ${at}`)).j.items.map(({ id }: { id: number }) => id);
  expect(order).toEqual([second, first]);
  // Bob gets 404 and not 403, as if the list did not exist. The body is left out for GET, since
  // `fetch` throws when a GET has one.
  for (const request of [`GET ${at}`, `POST ${at}/delete`, `POST ${at}/items/${first}/remove`]) {
    const body = request.startsWith('POST') ? {} : undefined;
    expect((await bob(request, body)).status).toBe(404);
  }
  await ann(`POST ${at}/items/${first}/remove`, {});
  expect((await ann('GET /playlists')).j.playlists).toMatchObject([{ name: 'Films', count: 1 }]);
  await ann(`POST ${at}/delete`, {});
  expect((await ann('GET /playlists')).j.playlists).toEqual([]);
});

test('lists of an older version move over once, also when they are sent again', async () => {
  const ann = await teen(server, 'ann');
  const list = { name: 'My Videos', ids: [FILM, OTHER, 'no id'] };
  // The second answer equals the first, so `added` counts what the list holds and not what is new.
  // That nothing was doubled shows only in the count of 2 below.
  for (const _again of [1, 2]) {
    expect((await ann('POST /playlists/import', list)).j).toEqual({ added: 2, skipped: 1 });
  }
  expect((await ann('GET /playlists')).j.playlists).toMatchObject([
    { name: 'My Videos', count: 2 },
  ]);
});

test('videos from other sites reach a kid only while a parent has pictures and videos on', async () => {
  const mia = await kid(server, 'mia');
  // Tom has a parent and may have friends, yet gets 403 like mia: only `media_ok` opens these
  // pages.
  const tom = await openKid(server, 'tom', ['friends_ok']);
  const zoe = await openKid(server, 'zoe', ['friends_ok', 'media_ok']);
  for (const request of ['GET /playlists', 'GET /music/home', 'GET /music/search?q=spring']) {
    const answers = await Promise.all([mia, tom, zoe].map((who) => who(request)));
    expect(answers.map(({ status }) => status)).toEqual([403, 403, 200]);
  }
  const found = (await zoe('GET /music/search?q=SPRING')).j;
  // Upper and lower case make no difference to what is found, but `q` comes back as it was typed.
  expect(found).toMatchObject({ q: 'SPRING', items: [{ id: 'WhWc3b3KhnY', title: 'Spring' }] });
});
