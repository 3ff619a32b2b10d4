import { execFileSync } from 'node:child_process';
import { readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { json } from 'node:stream/consumers';
import { expect, test } from 'vitest';
import type { StoryPerson } from '../../src/common/social/media';
import { JPEG, makeClip, padClip } from '../helpers/clip';
import { describeWith } from '../helpers/programs';
import { startWebServer } from '../helpers/web-server';
import { localServer } from './local-server';
import { befriend, grownUp, openKid, type Person, teen } from './people';
import { sendVideo } from './send-video';
import { useServer } from './use-server';

const HOUR = 3_600_000;

const { server, clock } = useServer();

const hold = async (who: Person): Promise<number> =>
  (await who('POST /social/media', { kind: 'picture', hold: true, image: JPEG })).j.id;
const files = () => readdirSync(join(server.stateFolder, 'social', 'media'));
const feedOf = async (who: Person) => (await who('GET /social/feed')).j.posts;

test('pictures of a kid are for friends alone, and gone for everyone when they are deleted', async () => {
  const [mia, tom, eve] = [
    await openKid(server, 'mia'),
    await openKid(server, 'tom'),
    await teen(server, 'eve'),
  ];
  await befriend(mia, tom);
  const ids = [await hold(mia), await hold(mia)];
  const see = async (who: Person, id = ids[0]) =>
    (await who(`GET /social/media/${id}/part/0`)).status;
  expect([await see(mia), await see(tom)]).toEqual([200, 404]);
  expect((await tom('POST /social/photos/post', { ids, caption: 'Mine!' })).status).toBe(400);
  // The first answer may get lost.
  for (const _ of [1, 2]) {
    const shared = await mia('POST /social/photos/post', { ids, caption: 'Two dragons' });
    expect(shared.j).toMatchObject({ status: 'approved' });
  }
  expect(await feedOf(mia)).toHaveLength(1);
  expect((await mia('POST /social/photos/post', { ids, caption: 'Again' })).status).toBe(400);

  const [post] = await feedOf(tom);
  expect(post).toMatchObject({
    kind: 'media',
    text: 'Two dragons',
    photos: [{ w: 32, h: 24 }, {}],
  });
  expect([await see(tom), await see(eve)]).toEqual([200, 404]);
  expect((await eve(`POST /social/media/${ids[0]}/report`, { reason: 'mean' })).status).toBe(404);
  expect((await tom(`POST /social/media/${ids[0]}/delete`, {})).status).toBe(404);

  // The evidence stays when the picture does not.
  await tom(`POST /social/media/${ids[0]}/report`, { reason: 'unsafe' });
  await mia(`POST /social/media/${ids[0]}/delete`, {});
  expect((await feedOf(tom))[0]).toMatchObject({ photos: [], media: { id: ids[1] } });
  const report = server.logged.join().match(/\/report\/\w+/)![0];
  expect(await (await fetch(server.url() + report)).text()).toContain('<img src="data:image/jpeg');

  const parent = await server.login('tom_parent');
  const off = { Authorization: `Bearer ${parent.j.token}` };
  await server.call('POST', '/parent/kids/tom/switches', { media_ok: false }, off);
  expect([await see(tom, ids[1]), (await feedOf(tom)).length]).toEqual([404, 0]);
  expect((await tom('POST /social/media', { kind: 'picture', image: JPEG })).status).toBe(403);

  await mia(`POST /social/media/${ids[1]}/delete`, {});
  expect([await feedOf(mia), files()]).toEqual([[], []]);
});

test('a story shows for a day, to close friends alone when it is theirs', async () => {
  const [mia, tom, ann] = [
    await teen(server, 'mia'),
    await teen(server, 'tom'),
    await teen(server, 'ann'),
  ];
  await befriend(mia, tom);
  await befriend(mia, ann);
  await mia('POST /social/close-friends', { username: 'tom', on: true });
  const tell = (more: object) =>
    mia('POST /social/media', { kind: 'picture', story: true, image: JPEG, ...more });
  await tell({ caption: 'For all' });
  await tell({ caption: 'For tom', close: true });
  const stories = async (who: Person): Promise<StoryPerson[]> =>
    (await who('GET /social/stories')).j.people;
  const captions = async (who: Person) =>
    (await stories(who)).flatMap(({ items }) => items.map(({ caption }) => caption));
  expect([await captions(tom), await captions(ann)]).toEqual([['For all', 'For tom'], ['For all']]);

  const [first, second] = (await stories(tom))[0]!.items;
  expect((await ann(`GET /social/media/${second!.id}/part/0`)).status).toBe(404);
  await ann(`POST /social/stories/${second!.id}/seen`);
  await tom(`POST /social/stories/${second!.id}/seen`);
  expect((await mia(`GET /social/stories/${second!.id}/viewers`)).j).toMatchObject({
    count: 1,
    viewers: [{ user: { username: 'tom' } }],
  });
  expect((await tom(`GET /social/stories/${second!.id}/viewers`)).status).toBe(404);
  expect((await stories(tom))[0]).toMatchObject({ unseen: true, items: [{ seen: false }, {}] });

  clock.time += 24 * HOUR;
  expect((await tom(`GET /social/media/${first!.id}/part/0`)).status).toBe(404);
  expect([await stories(mia), files()]).toEqual([[], []]);
});

test('an album is for friends, and takes its pictures along', async () => {
  const [mia, tom, eve] = [
    await teen(server, 'mia'),
    await teen(server, 'tom'),
    await teen(server, 'eve'),
  ];
  await befriend(mia, tom);
  expect((await mia('POST /social/albums', { name: 'call 555 123 4567' })).status).toBe(400);
  const { album } = (await mia('POST /social/albums', { name: 'My  cats' })).j;
  const ids = [await hold(mia), await hold(mia)];
  expect((await tom(`POST /social/albums/${album.id}/add`, { ids })).status).toBe(404);
  for (const _ of [1, 2]) {
    expect((await mia(`POST /social/albums/${album.id}/add`, { ids })).status).toBe(200);
  }
  expect((await tom('GET /social/albums/mia')).j).toMatchObject({
    hidden: false,
    can_add: false,
    albums: [{ name: 'My cats', count: 2 }],
  });
  expect((await tom(`GET /social/albums/mia/${album.id}`)).j.photos).toHaveLength(2);
  expect((await eve('GET /social/albums/mia')).j).toMatchObject({ hidden: true, albums: [] });
  expect((await eve(`GET /social/albums/mia/${album.id}`)).status).toBe(404);
  expect((await eve(`GET /social/media/${ids[0]}/part/0`)).status).toBe(404);
  await mia(`POST /social/albums/${album.id}/delete`, {});
  expect(files()).toEqual([]);
});

describeWith(['ffmpeg'], 'videos', () => {
  test('of an account that is deleted while its pictures are looked at, none stays', async () => {
    let leave = async () => {};
    const provider = await startWebServer(async (_request, response) => {
      await leave();
      response.end(JSON.stringify({ choices: [{ message: { content: 'fit' } }] }));
    });
    const slow = await localServer({ provider: { url: provider.url, key: 'k', model: 'm' } });
    const profile = { name: 'Eve', area: 'Vancouver', bio: '', interests: [], avatar: {} };
    // A video is looked at twice: the frames that the page sends, then the film itself.
    for (const [name, looks, send] of [
      ['photo', 1, (who) => who('POST /social/profile/photo', { slot: 'avatar', image: JPEG })],
      ['dating', 1, (who) => who('POST /social/dating/photos', { image: JPEG })],
      ['picture', 1, (who) => who('POST /social/media', { kind: 'picture', image: JPEG })],
      ['video', 2, (who) => sendVideo(who, makeClip(3, '64x48'))],
    ] as [string, number, (who: Person) => Promise<{ status: number }>][]) {
      const eve = await grownUp(slow, name);
      await eve('PUT /social/dating/profile', profile);
      let left = looks;
      leave = async () => {
        left -= 1;
        const gone = { password: 'a long secret', confirm: 'DELETE' };
        if (left === 0) expect((await eve('POST /social/account/delete', gone)).status).toBe(200);
      };
      expect((await send(eve)).status, name).toBe(422);
    }
    const kept = readdirSync(join(slow.stateFolder, 'social'), {
      recursive: true,
      withFileTypes: true,
    });
    expect(kept.filter((each) => each.isFile()).map(({ name }) => name)).toEqual([]);
    await slow.close();
    await provider.close();
  });

  test('a video is looked at itself, not only the frames that came with it', async () => {
    // Whoever looks knows the red picture alone, and finds everything else unfit.
    const provider = await startWebServer(async (request, response) => {
      const { messages } = (await json(request)) as {
        messages: { content: { image_url: { url: string } }[] }[];
      };
      const pictures = messages[0]!.content.slice(1);
      const isFit = pictures.every(({ image_url }) => image_url.url === JPEG);
      const message = { content: isFit ? 'fit' : 'unfit' };
      response.end(JSON.stringify({ choices: [{ message }] }));
    });
    const strict = await localServer({ provider: { url: provider.url, key: 'k', model: 'm' } });
    const mia = await teen(strict, 'mia');
    expect(await sendVideo(mia, makeClip(3))).toMatchObject({
      status: 422,
      j: { error: expect.stringContaining('safety check said no') },
    });
    expect(await feedOf(mia)).toEqual([]);
    await strict.close();
    await provider.close();
  });

  test('a video that was exchanged, is broken or too long leaves nothing', async () => {
    const mia = await teen(server, 'mia');
    const clip = makeClip(3);
    const other = Buffer.from(clip).fill(1, 500, 600);
    expect((await sendVideo(mia, clip, other)).status).toBe(400);
    expect((await sendVideo(mia, Buffer.alloc(5000, 'x'))).status).toBe(400);
    expect((await sendVideo(mia, makeClip(40, '64x48'))).j.error).toBe(
      'Videos can be up to 30 seconds long.',
    );
    expect(files()).toEqual([]);
  });

  test('a whole video becomes a reel, which does not tell where it was filmed', async () => {
    const mia = await teen(server, 'mia');
    const clip = padClip(makeClip(3), 1_200_000);
    const place = '+51.5007-000.1246+010.5/';
    clip.write(place, clip.length - 50);
    const done = await sendVideo(mia, clip, clip, { reel: true, caption: 'My obby' });
    expect(done.j).toEqual({ status: 'approved', story: false });

    const newest = async () => {
      const [{ media, post_id: post }] = (await mia('GET /social/reels')).j.reels;
      const parts = await Promise.all(
        Array.from({ length: media.parts }, async (_, n) =>
          Buffer.from((await mia(`GET /social/media/${media.id}/part/${n}`)).j.data, 'base64'),
        ),
      );
      return { media, post, bytes: Buffer.concat(parts) };
    };
    const { media, post, bytes } = await newest();
    expect(media).toMatchObject({ kind: 'video', reel: true, caption: 'My obby', seconds: 3 });
    expect([bytes.includes(place), framesOf(bytes)]).toEqual([false, framesOf(clip)]);
    // As a video lies there that came before such things were taken out.
    writeFileSync(join(server.stateFolder, 'social', 'media', `${media.id}-bytes`), clip);
    await server.restart();
    expect((await newest()).bytes.equals(bytes)).toBe(true);
    await mia(`POST /social/posts/${post}/delete`, {});
    expect([(await mia('GET /social/reels')).j.reels, files()]).toEqual([[], []]);
  });
});

/** A sum for each frame of a video. */
const framesOf = (input: Buffer): string =>
  execFileSync('ffmpeg', ['-v', 'error', '-i', '-', '-f', 'framemd5', '-'], {
    input,
    encoding: 'utf8',
  });
