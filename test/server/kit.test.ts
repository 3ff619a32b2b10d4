import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
import { afterEach, expect, test } from 'vitest';
import { furnitureFile } from '../helpers/furniture';
import { type LocalServer, localServer } from './local-server';

let server: LocalServer;
afterEach(() => server.close());

const titles = ({ j }: { j: { assets: { title: string }[] } }) =>
  j.assets.map(({ title }) => title);

test('the small catalog hands out whole files, page by page, to players alone', async () => {
  server = await localServer();
  expect((await server.call('GET', '/kit/search?q=chair')).status).toBe(401);
  const mia = await server.player();
  const ids: string[] = [];
  for (let offset: number | null = 0; offset !== null; ) {
    const { j } = await mia.get(`/kit/search?q=&kind=all&offset=${offset}`);
    ids.push(...j.assets.map(({ id }: { id: string }) => id));
    offset = j.next_offset;
  }
  expect(new Set(ids).size).toBe(ids.length);
  for (const id of ids) {
    const { j } = await mia.get(`/kit/asset?id=${id}`);
    const bytes = Buffer.from(j.encoded ?? j.text, j.encoded ? 'base64' : 'utf8');
    expect(createHash('sha256').update(bytes).digest('hex'), id).toBe(j.sha256);
    if (j.encoded) expect(j).toMatchObject({ id, bytes: bytes.length });
  }
  expect((await mia.get('/kit/asset?id=nothing')).status).toBe(404);
});

test('a search says which words it found nothing for, and keeps to its kind', async () => {
  server = await localServer();
  const mia = await server.player();
  expect(titles(await mia.get('/kit/search?q=Treasure+chests&kind=model'))).toEqual([
    'Treasure chest',
  ]);
  const none = await mia.get('/kit/search?q=treasure&kind=material');
  expect(titles(none)).toEqual([]);
  expect(none.j.search.notice).toMatch(
    /^Nothing matches\. .*Wood planks.* 1 of other kinds fits: choose “all”/,
  );
  const empty = await mia.get('/kit/search?q=treasure&kind=audio');
  expect(empty.j.search.notice).toMatch(/^There is nothing of this kind\. 1 of other kinds fits/);
  expect(titles(await mia.get('/kit/search?q=own-bed'))).toEqual(['Bed']);
  const { j } = await mia.get('/kit/search?q=flying+barrel');
  expect(j.assets[0]).toMatchObject({
    title: 'Barrel',
    match: { mode: 'partial', missing_terms: ['flying'] },
  });
});

test.skipIf(!existsSync(furnitureFile))(
  'the library has the armchair that the application asks for, in metres and with its name',
  async () => {
    server = await localServer({ furniture: furnitureFile });
    const mia = await server.player();
    const { j: found } = await mia.get('/kit/search?q=ArmChair+01&kind=model');
    expect(found.assets).toHaveLength(1);
    const { j: biplane } = await mia.get('/kit/search?q=plane&kind=model');
    const { j } = await mia.get(`/kit/asset?id=${biplane.assets[0].id}`);
    const file = Buffer.from(j.encoded, 'base64');
    const model = JSON.parse(file.toString('utf8', 20, 20 + file.readUInt32LE(12)));
    const tops = model.meshes.flatMap(
      ({ primitives }: { primitives: { attributes: { POSITION: number } }[] }) =>
        primitives.map(({ attributes }) => model.accessors[attributes.POSITION].max[1]),
    );
    expect(biplane.assets[0].status).toContain(`× ${Math.max(...tops).toFixed(2)} ×`);
  },
);
