/*
 * Checks the saved list and its folders against one local server that both tests share, so the
 * accounts, posts and friendship made earlier are still there in the second. Ann makes things, tom
 * saves them, and the lists are read back through `list`. A `Person` is called with a method and
 * path, and a body where one is needed, and answers the `status` and the parsed body as `j`.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type LocalServer, localServer } from './local-server';
import { befriend, type Person, teen } from './people';
import { publishPack } from './publish-pack';

let server: LocalServer;
let ann: Person;
let tom: Person;

beforeAll(async () => {
  server = await localServer();
  [ann, tom] = await Promise.all([teen(server, 'ann'), teen(server, 'tom')]);
  await befriend(ann, tom);
});
afterAll(() => server.close());

const list = async (who: Person, query: string) => (await who(`GET /social/saved?${query}`)).j;

test('what is saved shows as long as its maker lets the viewer see it', async () => {
  const { id } = (await ann('POST /social/posts', { text: 'My dragon' })).j.post;
  const game = (await publishPack(ann)).id;
  // Answers the whole reply, so that a caller can look at the status or the body. With `on` false
  // the thing is taken out of the list again.
  const save = (kind: string, what: unknown, on = true) =>
    tom('POST /social/save', { kind, id: what, on });
  expect((await save('post', id)).j.saved).toBe(true);
  expect((await save('game', game)).j.saved).toBe(true);
  expect((await save('game', 'nothing1')).status).toBe(404);
  expect((await tom(`GET /social/posts/${id}`)).j.post.saved).toBe(true);
  expect((await tom(`GET /social/games/${game}/page`)).j.game.saved).toBe(true);
  expect((await ann(`GET /social/posts/${id}`)).j.post.saved).toBe(false);

  // Tom does not save the post again after this. It leaves his list while it is private and is
  // back once friends may see it, so hiding must not delete the save.
  await ann(`POST /social/posts/${id}/privacy`, { privacy: 'me' });
  expect((await list(tom, 'kind=post')).posts).toEqual([]);
  await ann(`POST /social/posts/${id}/privacy`, { privacy: 'friends' });
  expect((await list(tom, 'kind=post')).posts).toMatchObject([{ id, saved: true }]);
  await save('game', game, false);
  expect((await list(tom, 'kind=game')).games).toEqual([]);
});

test('folders are private, and what was in one outlives it', async () => {
  const { id } = (await ann('POST /social/posts', { text: 'Tips' })).j.post;
  await tom('POST /social/save', { kind: 'post', id, on: true });
  // The name is trimmed before it is judged: two blanks leave nothing and are refused, while '
  // Ideas ' is kept as 'Ideas'.
  expect((await tom('POST /social/saved/folders', { name: '  ' })).status).toBe(400);
  const { folder } = (await tom('POST /social/saved/folders', { name: ' Ideas ' })).j;
  expect(folder).toMatchObject({ name: 'Ideas', posts: 0, games: 0 });

  const move = (who: Person, to: number | null) =>
    who('POST /social/save/move', { kind: 'post', id: String(id), folder: to });
  // Ann saves the post as well, so that the 404 for her move is about tom's folder and not about a
  // save she does not have.
  await ann('POST /social/save', { kind: 'post', id, on: true });
  expect((await move(ann, folder.id)).status).toBe(404);
  expect((await ann(`POST /social/saved/folders/${folder.id}`, { name: 'Mine' })).status).toBe(404);
  expect((await ann(`DELETE /social/saved/folders/${folder.id}`)).status).toBe(404);

  expect((await move(tom, folder.id)).status).toBe(200);
  expect(await list(tom, `kind=post&folder=${folder.id}`)).toMatchObject({
    folders: [{ name: 'Ideas', posts: 1, games: 0 }],
    posts: [{ id, folder_id: folder.id }],
  });
  // The folder goes but the save stays: asking for the folder is a 404 from now on, and the post
  // is listed with `folder_id` null.
  await tom(`DELETE /social/saved/folders/${folder.id}`);
  expect((await tom(`GET /social/saved?kind=post&folder=${folder.id}`)).status).toBe(404);
  expect((await list(tom, 'kind=post')).posts[0]).toMatchObject({ id, folder_id: null });
});
