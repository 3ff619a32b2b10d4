import { expect, test } from 'vitest';
import { POST_MAX } from '../../src/common/social/feed';
import { befriend, openKid, teen } from './people';
import { publishPack } from './publish-pack';
import { useServer } from './use-server';

const { server } = useServer();

test('a link to a post or a game shows what the reader may see of it', async () => {
  const [ann, tom, eve] = [
    await teen(server, 'ann'),
    await teen(server, 'tom'),
    await teen(server, 'eve'),
  ];
  await befriend(ann, tom);
  const { post } = (await ann('POST /social/posts', { text: 'My castle is done' })).j;
  const { url } = (await ann(`POST /social/posts/${post.id}/share`, {})).j;
  const preview = async (who: typeof ann, u: string) =>
    (await who('POST /social/preview', { u })).j.preview;
  expect(await preview(tom, url)).toMatchObject({ kind: 'post', text: 'My castle is done' });
  expect(await preview(eve, url)).toMatchObject({ kind: 'post', gone: true });
  expect(
    await preview(
      tom,
      url.replace(/.$/, (end: string) => (end === '0' ? '1' : '0')),
    ),
  ).toMatchObject({
    gone: true,
  });

  const game = await publishPack(ann, undefined, { title: 'Castle' });
  const link = `https://vellumo.example/g/${game.id}`;
  expect(await preview(tom, link)).toMatchObject({ kind: 'game', title: 'Castle', by: 'ann' });
});

test('videos of other sites play in posts, and reach a kid only where a parent allows them', async () => {
  const ann = await teen(server, 'ann');
  const mia = await openKid(server, 'mia', ['friends_ok']);
  const zoe = await openKid(server, 'zoe');
  for (const friend of [mia, zoe]) await befriend(ann, friend);
  const video = 'youtu.be/dQw4w9WgXcQ?si=tracked';
  expect((await ann('POST /social/posts', { text: `Watch https://${video}` })).status).toBe(200);
  const words = async (who: typeof ann) => (await who('GET /social/feed')).j.posts[0].text;
  expect(await words(zoe)).toBe('Watch https://www.youtube.com/watch?v=dQw4w9WgXcQ');
  expect(await words(mia)).toBe('Watch');
  await ann('POST /social/posts', { text: `https://${video}` });
  expect(await words(zoe)).toBe('https://www.youtube.com/watch?v=dQw4w9WgXcQ');
  expect(await words(mia), 'no empty post').toBe('Watch');
  const full = `${'a'.repeat(POST_MAX - 30)} https://youtu.be/dQw4w9WgXcQ`;
  expect((await ann('POST /social/posts', { text: full })).status).toBe(200);
  for (const [who, text] of [
    [mia, `https://${video}`],
    [ann, 'https://vm.tiktok.com/ZMabc/'],
    [ann, 'https://youtu.be.evil.example/dQw4w9WgXcQ'],
  ] as const) {
    expect((await who('POST /social/posts', { text })).status, text).toBe(400);
  }
});
