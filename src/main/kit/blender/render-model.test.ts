/*
 * Tests rendering through the kit's tool connection, from a fetched picture to the files on disk.
 * Two tests need a real Blender; the last uses a program that is sure to fail.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { describeBlender, realBlender } from '../../../../test/helpers/blender';
import { newFolder } from '../../../../test/helpers/folder';
import { makePng } from '../../../../test/helpers/png';
import { resultText, type ToolConnection } from '../../engines';
import { createKitConnection } from '../kit-connection';
import { validate } from '../model/validate';

/**
 * Twelve bytes of pixel data: 2 × 2 pixels with three bytes each.
 */
const wood = makePng(2, 2, Buffer.from('brown wood..'));
/**
 * Shorter than the 180 seconds that runBlender allows, so a Blender that hangs fails the test
 * first.
 */
const wait = { timeout: 120_000 };

const ball = { name: 'ball', primitive: 'sphere', material: 0 };
const described = (...objects: object[]) => ({
  name: 'toy',
  materials: [{ name: 'wood', asset_id: 'wood', color: [0.8, 0, 0.2, 1] }],
  objects,
});

/**
 * The folder does not exist yet; the first render that gets as far as its files creates it.
 */
let models: string;
beforeEach(() => {
  models = join(newFolder(), 'models');
});

/** The kit's tools outside of any game, for an AI that has fetched one picture. */
async function connect(blenderExe: string) {
  const sha256 = createHash('sha256').update(wood).digest('hex');
  const asset = {
    id: 'wood',
    kind: 'image',
    verified: true,
    material_supported: true,
    sha256,
    filename: `${sha256}.png`,
    bytes: wood.length,
    encoded: wood.toString('base64'),
  };
  const conn = createKitConnection({ connected: true, tools: [] } as unknown as ToolConnection, {
    api: async () => ({ ok: true, status: 200, j: { ...asset } }),
    token: 'token',
    sandbox: null,
    blenderExe,
    outputRoot: models,
  });
  // The materials name this picture by its asset_id, so it is fetched before a model can use it.
  await conn.callTool('fetch_kit_asset', { asset_id: 'wood' });
  return async (model: object) => {
    const { stopBuild, ...result } = await conn.callTool('render_kit_model', { ...model });
    // A failed call answers its JSON behind "ERROR: "; without the prefix both outcomes parse
    // alike.
    return { ...JSON.parse(resultText(result).replace(/^ERROR: /, '')), stopBuild };
  };
}

describeBlender('with a real Blender', () => {
  test('a model comes out as described, once, and one at a time', wait, async () => {
    const render = await connect(realBlender());
    const toy = described({ ...ball, scale: [2, 2, 2], instances: [{ position: [5, 0, 0] }] });
    // Both start together, so the second call finds the first one still at work.
    const [made, other] = await Promise.all([render(toy), render(described(ball))]);
    expect(other.error).toBe('A Blender job is already running; try when it finishes.');
    // The whole path would name the player's account to the AI's provider.
    expect(JSON.stringify(made)).not.toContain(JSON.stringify(models).slice(1, -1));
    const file = readFileSync(join(models, made.glb));
    // A GLB has a 12-byte header and then 8 bytes for its first chunk, so the JSON begins at byte
    // 20 and its length stands at byte 12.
    const gltf = JSON.parse(file.toString('utf8', 20, 20 + file.readUInt32LE(12)));
    // The copy asks for no scale, so 0.5 undoes the ball's own: 2 × 0.5 = 1.
    expect(gltf.nodes).toMatchObject([
      { name: 'ball' },
      { name: 'ball copy 1', scale: [0.5, 0.5, 0.5], translation: [5, 0, 0] },
    ]);
    const { baseColorFactor: light, baseColorTexture } = gltf.materials[0].pbrMetallicRoughness;
    expect(baseColorTexture).toBeDefined();
    // Godot shows it as the colour that was asked for.
    const shown = light.map((part: number) => part ** (1 / 2.2));
    // The file holds linear light: a factor near 0.61 shows as 0.8. One digit of precision allows
    // a difference below 0.05.
    for (const [i, part] of [0.8, 0, 0.2, 1].entries()) expect(shown[i]).toBeCloseTo(part, 1);
    // Both balls count, with 738 vertices and 1472 triangles each.
    expect(made.geometry.evaluated).toMatchObject({ objects: 2, vertices: 1476, triangles: 2944 });
    for (const picture of Object.values<string>(made.previews)) {
      expect(existsSync(join(models, picture))).toBe(true);
    }

    // A description that was validated before must give the same fingerprint as the raw one.
    const again = await render(validate(toy));
    expect(again).toMatchObject({ model_id: made.model_id, reused: true });
    expect(readdirSync(models)).toHaveLength(1);
  });

  test('what only its modifiers make too large pauses the Build', wait, async () => {
    const render = await connect(realBlender());
    // The ball and its two copies make the three objects of the message.
    const smooth = { ...ball, segments: 64, rings: 48, subdivision: 2, instances: [{}, {}] };
    expect(await render(described(smooth))).toMatchObject({
      error: expect.stringMatching(/^Model geometry budget exceeded \(evaluated mesh\): 3 objects/),
      code: 'model_geometry_budget',
      stopBuild: true,
    });
  });
});

test('a Blender that fails claims nothing, and with a hundred models none is started', async () => {
  // It does not know Blender's arguments.
  const render = await connect(process.execPath);
  expect(await render(described(ball))).toMatchObject({
    error: expect.stringContaining('No successful render is claimed.'),
    code: 'model_render_failed',
    stopBuild: true,
  });
  // The failed render left its folder behind, so these 99 make a hundred.
  for (let i = 1; i < 100; i++) mkdirSync(join(models, `model-${i}`));
  expect(await render(described({ ...ball, name: 'other' }))).toMatchObject({
    error: 'Blender output limit reached. Review saved models before making more.',
    stopBuild: false,
  });
});
