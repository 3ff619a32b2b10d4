/*
 * Times the making of a 3D model twice: through the kit's tool, and with Blender alone on the
 * folder which that tool call left behind. The gap between the two figures is what the application
 * adds. The asset comes from a fake `api` that gives the same picture for every call, so no
 * network is involved.
 */
import { createHash } from 'node:crypto';
import { dirname, join } from 'node:path';
import { resultText, type ToolConnection } from '../../src/main/engines';
import { createKitConnection } from '../../src/main/kit';
import { runBlender } from '../../src/main/kit/blender/blender-program';
import { newFolder } from '../helpers/folder';
import { makePng } from '../helpers/png';
import { findProgram } from '../helpers/programs';
import { median, type Report } from './report';

const TIMES = 3;

/** What the application adds to Blender's own work on one model. */
export default async function blender(report: Report): Promise<void> {
  const blenderExe = findProgram('blender');
  // On a machine without Blender nothing is reported, and that is no failure.
  if (!blenderExe) return;
  const picture = makePng(512, 512, Buffer.alloc(512 * 512 * 3, 150));
  // The hash is taken from the very bytes that `encoded` carries, so the asset agrees with itself.
  const sha256 = createHash('sha256').update(picture).digest('hex');
  const asset = {
    id: 'wood',
    verified: true,
    material_supported: true,
    sha256,
    filename: `${sha256}.png`,
    bytes: picture.length,
    encoded: picture.toString('base64'),
  };
  const outputRoot = newFolder();
  const conn = createKitConnection({ connected: true, tools: [] } as unknown as ToolConnection, {
    api: async () => ({ ok: true, status: 200, j: { ...asset } }),
    token: 'token',
    sandbox: null,
    blenderExe,
    outputRoot,
  });
  // Fetched before the clock starts, so that getting the asset is in neither figure.
  await conn.callTool('fetch_kit_asset', { asset_id: 'wood' });

  const whole: number[] = [];
  const alone: number[] = [];
  const timed = async <T>(times: number[], run: () => Promise<T>): Promise<T> => {
    const start = performance.now();
    const result = await run();
    // In seconds. A run that throws adds no time.
    times.push((performance.now() - start) / 1000);
    return result;
  };
  for (let i = 0; i < TIMES; i++) {
    const made = await timed(whole, () =>
      conn.callTool('render_kit_model', {
        name: `ball ${i}`,
        materials: [{ name: 'wood', asset_id: 'wood' }],
        objects: [{ name: 'ball', primitive: 'sphere', material: 0 }],
      }),
    );
    const { glb } = JSON.parse(resultText(made));
    // `glb` is relative to `outputRoot`; its folder holds the files that the call before has just
    // used.
    await timed(alone, () => runBlender(blenderExe, dirname(join(outputRoot, glb))));
  }
  report('3D model, made by Blender', median(whole), 's');
  report('3D model, Blender alone on the same files', median(alone), 's');
}
