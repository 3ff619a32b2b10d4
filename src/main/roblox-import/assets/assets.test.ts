import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { type PlaceItem, writePlace } from '../../../server/roblox/write-place';
import type { PlaceTree } from '../place';
import {
  type AssetMap,
  type AssetMeta,
  convertAsset,
  findAssetIds,
  numId,
  resolvePlaceholder,
  resolveRefs,
  setPlaceholderResolver,
  split,
} from '.';

function placeWith(...nodes: Record<string, string | number>[]): PlaceTree {
  const tree = nodes.map((props, i) => ({ k: i + 1, c: 'Script', n: `N${i}`, p: 0, props }));
  return { tree, totals: { nodes: tree.length, parts: 0, scripts: 0 } };
}

test.each<[string, string, { scripts?: string[]; bare?: string[] }]>([
  ['a module', 'require(1234567)', { scripts: ['1234567'] }],
  ['a loaded asset', 'InsertService:LoadAsset ( 1234567 )', { scripts: ['1234567'] }],
  ['a link', 'x = "RBXASSETID://777"', { scripts: ['777'] }],
  [
    'an address',
    '"https://www.roblox.com/asset/?version=1&id=555" "https://assetdelivery.roblox.com/v1/asset?id=4444"',
    { scripts: ['4444', '555'] },
  ],
  ['a long number', 'local id = 123456789', { bare: ['123456789'] }],
  [
    'a number that is also linked',
    '1234567890 rbxassetid://1234567890',
    { scripts: ['1234567890'] },
  ],
  ['a fraction', 'x = 0.123456789', {}],
  ['a word', 'abc123456789 123456789_a', {}],
  ['a short number and a call with more', 'require(12345) require(1234567, 1)', {}],
])('in a script, %s', (_, source, found) => {
  const scan = findAssetIds(placeWith({ Source: source }));
  expect(scan).toMatchObject({ scripts: [], bare: [], props: {}, ...found });
});

test('in properties, links anywhere and numbers only under the names of assets', () => {
  const scan = findAssetIds(
    placeWith(
      { SoundId: '5555', Text: '5555', Anything: 'rbxassetid://777', TextureCount: 12 },
      ...Array.from({ length: 6 }, () => ({ MeshId: 'rbxassetid://1000' })),
    ),
  );
  expect(scan.props).toEqual({ SoundId: ['5555'], Anything: ['777'], MeshId: ['1000'] });
  expect(scan.all).toEqual(['1000', '5555', '777']);
  expect(scan.where['1000']).toHaveLength(5);
  expect(scan.where['777']).toEqual(['N0.Anything (Script)']);
});

test('only what the player or a shared group made is theirs', () => {
  const madeBy = (creator?: object) => ({ assetType: 'Mesh', creationContext: { creator } });
  const { owned, placeholders } = split(
    new Map<string, AssetMeta>([
      ['1', madeBy({ userId: 42 })],
      ['2', madeBy({ groupId: '7' })],
      ['3', madeBy({ groupId: '8' })],
      ['4', madeBy()],
      ['5', { error: 'http 404' }],
    ]),
    { userId: '42', groupIds: ['7'] },
    { 5: ['A.MeshId (Part)'] },
  );
  expect(owned.map((asset) => asset.id)).toEqual(['1', '2']);
  const reason = 'not yours (catalog / other creator): never downloaded';
  expect(placeholders).toEqual([
    { id: '3', type: 'Mesh', reason, where: [] },
    { id: '4', type: 'Mesh', reason, where: [] },
    { id: '5', reason: 'not readable (http 404)', where: ['A.MeshId (Part)'] },
  ]);
});

function convert(id: string, bytes: string | Buffer, name = '') {
  const dir = newFolder();
  const file = join(dir, 'rbxassets', 'raw', id);
  mkdirSync(join(file, '..'), { recursive: true });
  writeFileSync(file, bytes);
  return convertAsset({ kind: 'model', id, file, dir, name });
}

const piece = (name: string, mesh: string, picture = ''): PlaceItem => ({
  cls: 'MeshPart',
  props: {
    Name: ['string', name],
    MeshId: ['string', mesh && `rbxassetid://${mesh}`],
    TextureID: ['string', picture && `rbxassetid://${picture}`],
    size: ['vector', [2, 3, 4]],
  },
});
const model = (...children: PlaceItem[]) =>
  writePlace([{ cls: 'Model', props: { Name: ['string', 'Rocks'] }, children }]);

test('models name the meshes and pictures that they need', async () => {
  expect(await convert('1', model(piece('Big Rock', '101', '202'), piece('None', '')))).toEqual({
    entry: {
      kind: 'mesh',
      key: 'Big_Rock.Rocks',
      ref: '101',
      tex: '202',
      size: [2, 3, 4],
      centre: [0, 0, 0],
    },
    more: ['101', '202'],
  });
  const two = await convert('1', model(piece('A', '101', '202'), piece('B', '303')));
  expect(two).toMatchObject({
    entry: { kind: 'model', key: 'Rocks', pieces: [{ mesh: '101' }, { mesh: '303', tex: null }] },
    more: ['101', '202', '303'],
  });
});

test.each([
  ['\x89PNG\r\n\x1a\n...', 'image', 'img/9.png'],
  ['\xff\xd8\xff\xe0', 'image', 'img/9.jpg'],
  ['RIFF....WEBPVP8', 'image', 'img/9.webp'],
  ['RIFF....WAVEfmt', 'audio', 'audio/9.wav'],
  ['\xff\xfb\x90', 'audio', 'audio/9.mp3'],
  ['OggS', 'audio', 'audio/9.ogg'],
])('%j is kept as it is', async (start, kind, path) => {
  const bytes = Buffer.from(start, 'latin1');
  const { entry } = await convert('9', bytes, 'Mine');
  expect(entry).toMatchObject({ kind, key: 'Mine' });
  expect(entry?.file?.replaceAll('\\', '/')).toMatch(new RegExp(`/rbxassets/${path}$`));
  expect(readFileSync(entry!.file!)).toEqual(bytes);
});

test('a decal stands for its picture', async () => {
  const xml = (url: string) =>
    `<roblox version="4"><Item class="Decal"><Properties><Content name="Texture">
      <url>${url}</url></Content></Properties></Item></roblox>`;
  expect(await convert('1', xml('http://www.roblox.com/asset/?id=321'))).toEqual({
    entry: { kind: 'image', key: '1', ref: '321' },
    more: ['321'],
  });
  expect(await convert('1', xml(''))).toEqual({
    error: 'XML model files are not read yet: save the model as binary (.rbxm)',
  });
});

test('what cannot be converted says why', async () => {
  const none = 'model without MeshParts (not used by LoadAsset yet)';
  expect(await convert('1', model())).toEqual({ error: none });
  expect(await convert('1', 'GIF89a')).toEqual({ error: 'model file type not recognised' });
  await expect(convert('1', 'version 1.00\n')).rejects.toThrow('mesh version 1.00');
});

test('an entry takes the file of what it stands for, or goes', () => {
  const place = { size: [1, 1, 1], cf: [], tex: null };
  const assets: AssetMap = {
    1: { kind: 'mesh', key: 'a', file: '1.obj', size: [1, 2, 3] },
    2: { kind: 'image', key: 'decal', ref: '99' },
    3: { kind: 'mesh', key: 'b', ref: '1' },
    4: {
      kind: 'model',
      key: 'c',
      pieces: [
        { name: 'one', mesh: '1', ...place },
        { name: 'two', mesh: '98', ...place },
      ],
    },
  };
  resolveRefs(assets);
  expect(Object.keys(assets)).toEqual(['1', '3', '4']);
  expect(assets['3']).toEqual({ kind: 'mesh', key: 'b', file: '1.obj', size: [1, 2, 3] });
  expect(assets['4']?.pieces?.map((each) => each.name)).toEqual(['one']);
});

test.each([
  ['rbxassetid://123', '123'],
  ['http://x/asset/?id=4567&v=', '4567'],
  ['rbxassetid://12', null],
  ['123 9', null],
  ['none', null],
])('the number of %j', (text, id) => {
  expect(numId(text)).toBe(id);
});

test('a resolver that fails names nothing', () => {
  const item = { id: '1', reason: '', where: [] };
  expect(resolvePlaceholder(item)).toBeNull();
  setPlaceholderResolver(() => {
    throw new Error('no');
  });
  expect(resolvePlaceholder(item)).toBeNull();
  setPlaceholderResolver(() => null);
});
