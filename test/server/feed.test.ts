/*
 * Checks the social feed from the outside: what is written by one person is read back as another,
 * and the difference in what they get is what most tests compare. Friendships, blocks, groups and
 * age decide that view, so they are set up before the first post and changed in the middle of a
 * test to see the same post from both sides of a rule. The helpers at the top turn requests into
 * ids, texts or bare statuses to keep those comparisons short. Server and clock are shared, and
 * the clock moves only where a test sets it.
 */
import { expect, test } from 'vitest';
import type { Comment, Post } from '../../src/common/social/feed';
import { JPEG } from '../helpers/clip';
import { befriend, grownUp, kid, openKid, type Person, teen } from './people';
import { publishPack } from './publish-pack';
import { useServer } from './use-server';

const HOUR = 3_600_000;

const { server, clock } = useServer();

/**
 * Throws the server's own message when a post is refused, so that a test fails at its set-up and
 * not later on a missing id. Refusals that are expected are therefore sent directly, without this
 * helper.
 */
const write = async (who: Person, text: string, more = {}): Promise<number> => {
  const reply = await who('POST /social/posts', { text, privacy: 'friends', ...more });
  if (reply.status !== 200) throw new Error(reply.j.error);
  return reply.j.post.id;
};
const feedOf = async (who: Person, query = ''): Promise<Post[]> =>
  (await who(`GET /social/feed${query}`)).j.posts;
const texts = async (who: Person, query = '') => (await feedOf(who, query)).map(({ text }) => text);
/**
 * Gives undefined when the post may not be read, so tests that expect a refusal check the status
 * instead.
 */
const pageOf = async (who: Person, id: number) => (await who(`GET /social/posts/${id}`)).j.post;
/**
 * Takes the request still pending, which lets several be started together and collected with
 * Promise.all.
 */
const statusOf = async (reply: Promise<{ status: number }>) => (await reply).status;

test('a child shows a game, a friend plays, likes and answers, and after a restart all is there', async () => {
  const [mia, tom] = [await openKid(server, 'mia'), await openKid(server, 'tom')];
  await befriend(mia, tom);
  const { id: game } = await publishPack(mia);
  const { id: post } = (await mia('POST /social/posts', { game_id: game })).j.post;

  const [seen] = await feedOf(tom);
  expect(seen).toMatchObject({ kind: 'game', author: { username: 'mia' }, mine: false });
  expect(seen?.game?.badges[0]?.url).toMatch(new RegExp(`/play/${game}$`));
  // Views are told to the author only: the friend's copy lacks the field, while the author's page
  // further down has it.
  expect(seen).not.toHaveProperty('views');

  const love = { target: 'post', id: post, kind: 'love' };
  expect((await tom('POST /social/react', love)).j).toEqual({
    reactions: { love: 1 },
    my_reaction: 'love',
  });
  // A second reaction replaces the first, so after the restart wow stands alone at 1 and love is
  // gone.
  await tom('POST /social/react', { ...love, kind: 'wow' });
  // The same post twice and an id that does not exist: the view is counted once and the unknown id
  // does no harm to the rest.
  await tom('POST /social/posts/seen', { ids: [post, post, 999] });
  await tom(`POST /social/posts/${post}/comments`, { text: 'So cool @[mia]!' });
  // Two reactions were sent, but the author is told of one, because the second only changed the
  // first.
  expect((await mia('GET /social/poll')).j).toMatchObject({ reactions: 1 });

  // From here on all must come from what the server has stored, including mentions and the view
  // count.
  await server.restart();
  expect(await pageOf(mia, post)).toMatchObject({
    reactions: { wow: 1 },
    my_reaction: '',
    views: 1,
    comment_count: 1,
    comments: [
      {
        text: 'So cool @[mia]!',
        mentions: { mia: { username: 'mia', link: true } },
        tagged_me: true,
      },
    ],
  });
  await mia(`POST /social/posts/${post}/delete`, {});
  expect(await feedOf(tom)).toEqual([]);
});

test('the game of somebody else is shown to friends, too', async () => {
  // Promise.all keeps the order of the names, whichever account is finished first, so each
  // variable holds the right person.
  const [ann, tom, bob] = await Promise.all(
    ['ann', 'tom', 'bob'].map((name) => teen(server, name)),
  );
  // Only ann and bob are friends. Bob sees tom's game solely because ann has posted it.
  await befriend(ann!, bob!);
  const { id: game } = await publishPack(tom!);
  expect((await ann!('POST /social/posts', { game_id: game })).status).toBe(200);
  expect(await feedOf(bob!)).toMatchObject([{ author: { username: 'ann' }, game: { id: game } }]);
});

test('who is no friend gets nothing of a child’s posts, and cannot answer past the page', async () => {
  const [mia, eve] = [await openKid(server, 'mia'), await grownUp(server, 'eve')];
  const post = await write(mia, 'My dog is sick', {
    poll: { options: ['Oh no', 'Poor dog'], ends: 24 },
  });
  // Sends one request for each way of reaching the post and returns the statuses in this order:
  // read, comment, react, vote, edit, delete. They run at the same time, which works because edit
  // and delete are never expected to succeed here.
  const tries = (who: Person) =>
    Promise.all([
      statusOf(who(`GET /social/posts/${post}`)),
      statusOf(who(`POST /social/posts/${post}/comments`, { text: 'Hi' })),
      statusOf(who('POST /social/react', { target: 'post', id: post, kind: 'like' })),
      statusOf(who(`POST /social/polls/${post}/vote`, { choice: 0 })),
      statusOf(who(`POST /social/posts/${post}/edit`, { text: 'Hi' })),
      statusOf(who(`POST /social/posts/${post}/delete`, {})),
    ]);
  // A stranger gets 404 throughout, so the answer does not even tell that the post exists. A
  // friend gets 403 for edit and delete, since a friend may know of the post.
  expect(await tries(eve)).toEqual([404, 404, 404, 404, 404, 404]);
  expect(await feedOf(eve)).toEqual([]);

  // A friend may answer, and from the moment of the block has the rights of a stranger.
  const ann = await teen(server, 'ann');
  await befriend(mia, ann);
  expect(await tries(ann)).toEqual([200, 200, 200, 200, 403, 403]);
  await mia('POST /social/friends/block', { username: 'ann' });
  expect(await tries(ann)).toEqual([404, 404, 404, 404, 404, 404]);
  // The block also takes away the comment that ann wrote while she was still a friend.
  expect((await pageOf(mia, post)).comments).toEqual([]);
  expect(await statusOf((await kid(server, 'kim'))('POST /social/posts', { text: 'Hi' }))).toBe(
    403,
  );
});

test('below a post of a common friend, a child and a stranger neither read nor name each other', async () => {
  const mia = await openKid(server, 'mia');
  const [ann, eve, bob] = [
    await teen(server, 'ann'),
    await grownUp(server, 'eve'),
    await teen(server, 'bob'),
  ];
  // Ann is the only link: mia, eve and bob are friends of hers but not of one another.
  for (const friend of [mia, eve, bob]) await befriend(ann, friend);
  const post = await write(ann, 'Building with @[mia] and @[bob] and @[nobody]');
  for (const who of [mia, eve, bob]) {
    await who(`POST /social/posts/${post}/comments`, { text: `I am ${who.username}` });
  }
  // Collects what one reader gets: the text without its first 14 characters, which are "Building
  // with ", then the authors of the comments, their count and whether some are held back.
  const seen = async (who: Person) => {
    const page = await pageOf(who, post);
    const comments = page.comments.map(({ author }: Comment) => author.username);
    return [page.text.slice(14), comments.join(), page.comment_count, page.comments_hidden];
  };
  // Ann, who knows all three, gets the full picture; the next two lines show the same post with
  // parts removed. @[nobody] stays as typed for everyone, as no account has that name.
  expect(await seen(ann)).toEqual(['@[mia] and @[bob] and @[nobody]', 'mia,eve,bob', 3, false]);
  // The count follows what the reader can see, 1 for mia and 2 for eve, and comments_hidden tells
  // that there are more. Eve and bob see each other although they are no friends; it is the child
  // who is kept apart.
  expect(await seen(mia)).toEqual(['@[mia] and a friend and @[nobody]', 'mia', 1, true]);
  expect(await seen(eve)).toEqual(['a friend and @[bob] and @[nobody]', 'eve,bob', 2, true]);
  // Nor does the rest of the answer give the name away, or a search for it.
  expect(JSON.stringify(await pageOf(eve, post))).not.toContain('mia');
  // Finding the post by a hidden name would confirm that the name is in it, so the search has to
  // work on what eve may read.
  expect((await eve('POST /social/find', { q: 'mia' })).j.posts).toEqual([]);
  // A story tells no more than a post, nor does the list of what somebody has done.
  const story = { kind: 'picture', story: true, image: JPEG, caption: 'Party with @[mia], @[bob]' };
  await ann('POST /social/media', story);
  const [{ items }] = (await eve('GET /social/stories')).j.people;
  expect(items).toMatchObject([{ caption: 'Party with a friend, @bob' }]);
  // Her comment already fills the first of the two lists; this reaction puts the post into the
  // second as well.
  await eve('POST /social/react', { target: 'post', id: post, kind: 'like' });
  for (const kind of ['comments', 'reactions']) {
    const done = JSON.stringify((await eve(`GET /social/activity?kind=${kind}`)).j);
    expect(done).toContain('Building with a friend and @bob');
  }
  // Taken from ann's page, because eve's own page does not show mia's comment. Knowing its id must
  // not be enough to answer it or react to it.
  const [first] = (await pageOf(ann, post)).comments;
  const answer = { text: 'Hello little one', parent_id: first.id };
  expect(await statusOf(eve(`POST /social/posts/${post}/comments`, answer))).toBe(404);
  expect(
    await statusOf(eve('POST /social/react', { target: 'comment', id: first.id, kind: 'like' })),
  ).toBe(404);
});

test('“Only me” is for nobody else, and what others read is filtered, edits and polls too', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  await befriend(ann, bob);
  // The tag would normally alert bob. It is held back while the post is private and is sent once
  // the privacy changes, so his unread count goes from 0 to 1.
  const post = await write(ann, 'Dear diary @[bob]', { privacy: 'me' });
  expect([await texts(ann), await texts(bob)]).toEqual([['Dear diary @[bob]'], []]);
  expect((await bob('GET /social/poll')).j.notif_unread).toBe(0);
  await ann(`POST /social/posts/${post}/privacy`, { privacy: 'friends' });
  expect(await texts(bob)).toEqual(['Dear diary @[bob]']);
  expect((await bob('GET /social/poll')).j.notif_unread).toBe(1);

  const bad = 'Call me: 613 555 0199 22';
  const poll = { options: ['Yes', bad], ends: 0 };
  expect(await statusOf(ann('POST /social/posts', { text: bad }))).toBe(400);
  // The question is fine and only the second option is bad, so this fails only if the options are
  // checked too.
  expect(await statusOf(ann('POST /social/posts', { text: 'Call?', poll }))).toBe(400);
  expect(await statusOf(ann(`POST /social/posts/${post}/edit`, { text: bad }))).toBe(400);
  expect(await statusOf(bob(`POST /social/posts/${post}/comments`, { text: bad }))).toBe(400);
  // The refused edit has left the old text in place.
  expect(await texts(bob)).toEqual(['Dear diary @[bob]']);
});

test('a poll counts each vote once, lets it be taken back, and ends', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  await befriend(ann, bob);
  const ask = (options: string[]) =>
    ann('POST /social/posts', { text: 'Which?', poll: { options, ends: 24 } });
  // Options that differ only in upper and lower case count as the same one.
  expect(await statusOf(ask(['Red', 'red']))).toBe(400);
  const { id } = (await ask(['Red', 'Blue'])).j.post;
  const vote = async (choice: unknown) => bob(`POST /social/polls/${id}/vote`, { choice });
  // The first vote is moved, not added to: after voting for Red and then Blue the total is 1, with
  // Red back at 0.
  await vote(0);
  expect((await vote(1)).j.poll).toMatchObject({
    total: 1,
    mine: 1,
    can_vote: true,
    closed: false,
    can_end: false,
    closes_at: clock.time + 24 * HOUR,
    options: [
      { text: 'Red', count: 0 },
      { text: 'Blue', count: 1 },
    ],
  });
  // A choice of null takes the vote back. Choices count from 0, so with two options 2 is already
  // out of range.
  expect((await vote(null)).j.poll).toMatchObject({ total: 0, mine: null });
  expect((await vote(2)).status).toBe(400);
  expect(await statusOf(bob(`POST /social/polls/${id}/end`, {}))).toBe(403);
  // Lands exactly on closes_at, which already counts as closed. The refusal still carries the
  // poll, so the page can show the final result.
  clock.time += 24 * HOUR;
  const late = await vote(0);
  expect([late.status, late.j.poll.closed, late.j.poll.total]).toEqual([403, true, 0]);
});

test('the feed comes in pages, by time, by tag or with the best first', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  await befriend(ann, bob);
  // n % 10 is 0 only for 10 and 20, so these two get the tag. With 21 posts the first page of 20
  // leaves exactly one over.
  for (let n = 1; n <= 21; n++) await write(ann, `Post ${n}`, n % 10 ? {} : { flair: 'help' });
  const first = await bob('GET /social/feed');
  expect([first.j.posts.length, first.j.more]).toEqual([20, true]);
  // The page runs from Post 21 down to Post 2, so asking for what came before its last id gives
  // Post 1 alone.
  const last = first.j.posts.at(-1).id;
  expect(await texts(bob, `?before=${last}`)).toEqual(['Post 1']);
  expect(await texts(bob, '?flair=help')).toEqual(['Post 20', 'Post 10']);
  // Newest first, index 0 is Post 21 and index 17 is Post 4. One reaction lifts it to the top, and
  // the others keep their order by time behind it.
  const { id } = (await feedOf(bob))[17]!;
  await bob('POST /social/react', { target: 'post', id, kind: 'fire' });
  expect((await texts(bob, '?sort=best')).slice(0, 2)).toEqual(['Post 4', 'Post 21']);
  // Pages count from 0, so page 1 is the second one.
  expect(await texts(bob, '?sort=best&page=1')).toEqual(['Post 1']);
});

test('posts that somebody may not see do not end the feed for them', async () => {
  const [ann, bob, cyd] = await Promise.all(
    ['ann', 'bob', 'cyd'].map((name) => teen(server, name)),
  );
  for (const other of [bob!, cyd!]) await befriend(ann!, other);
  const { id } = (await ann!('POST /social/groups', { name: 'Castles', privacy: 'open' })).j.group;
  for (const other of [bob!, cyd!]) await other(`POST /social/groups/${id}/join`, {});
  for (let n = 1; n <= 22; n++) await write(ann!, `Post ${n}`, { group_id: id, flair: 'help' });
  // Written after ann's posts, so sixty posts that bob may not see lie in front of those he may.
  // That is three full pages, and a feed that filtered only the newest twenty would come back
  // empty.
  for (let n = 1; n <= 60; n++) await write(cyd!, `Secret ${n}`, { group_id: id, flair: 'help' });
  await bob!('POST /social/friends/block', { username: 'cyd' });
  for (const query of ['', '&flair=help', '&sort=best']) {
    const { posts, more } = (await bob!(`GET /social/feed?group=${id}${query}`)).j;
    // Of the 22 visible posts the first page holds Post 22 to Post 3 and still reports more. The
    // query is part of the comparison so that a failure names it.
    expect([query, posts.length, posts[0].text, more]).toEqual([query, 20, 'Post 22', true]);
    // Sorting by best goes on by page number, the other two orders by the id of the last post
    // shown.
    const next = query.includes('best') ? '&page=1' : `&before=${posts.at(-1).id}`;
    expect(await texts(bob!, `?group=${id}${query}${next}`)).toEqual(['Post 2', 'Post 1']);
  }
});

test('what somebody wrote stays theirs to delete, also where they may not read any more', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  await befriend(ann, bob);
  const { id } = (await ann('POST /social/groups', { name: 'Castles', privacy: 'open' })).j.group;
  await bob(`POST /social/groups/${id}/join`, {});
  const [bobs, anns] = [await write(bob, 'My castle', { group_id: id }), await write(ann, 'Mine')];
  const { comment } = (await bob(`POST /social/posts/${anns}/comments`, { text: 'So small' })).j;
  // Both ways to read are closed, the group and the friendship, so what bob can still do rests on
  // being the author alone.
  await bob(`POST /social/groups/${id}/leave`);
  await bob('POST /social/friends/remove', { username: 'ann' });
  // The counterpart to the two deletions below: a post of ann's is simply not found for him.
  expect(await statusOf(bob(`POST /social/posts/${anns}/delete`))).toBe(404);
  expect(await statusOf(bob(`POST /social/posts/${bobs}/delete`))).toBe(200);
  expect(await statusOf(bob(`POST /social/comments/${comment.id}/delete`))).toBe(200);
  expect(await texts(ann, `?group=${id}`)).toEqual([]);
  expect((await pageOf(ann, anns)).comments).toEqual([]);
});

test('an alert leads to what it is about: a tag in a comment to its post', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  await befriend(ann, bob);
  const post = await write(ann, 'Look');
  const said = await bob(`POST /social/posts/${post}/comments`, { text: 'Cool @[ann]' });
  const { items } = (await ann('GET /social/notifications')).j;
  // Picked by its kind, since the same comment may have caused other alerts as well. The target
  // names the post to open and the comment within it.
  const tag = items.find(({ kind }: { kind: string }) => kind === 'tag');
  expect(tag.target).toEqual({ kind: 'post', id: post, comment: said.j.comment.id });
});
