/*
 * Turns a description into a model by running Blender in a folder of its own. The description is
 * validated and fingerprinted, and a known fingerprint answers the earlier result without a new
 * run. Otherwise the folder is filled, Blender runs, and its output is checked before anything
 * enters the build's state. A failed run thus leaves earlier models as they were, though its
 * folder remains and counts towards the limit.
 */
import { randomUUID } from 'node:crypto';
import { lstatSync, mkdirSync, readdirSync } from 'node:fs';
import { mkdtemp, readFile, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { isRecord, parseRecord } from '../../../common/record';
import { appFile } from '../../app-files';
import type { Kit, KitModelResult } from '../kit-build';
import { CallError, KitError } from '../kit-error';
import { budgetError, type GeometryCounts } from '../model/budget';
import { LIMITS } from '../model/limits';
import { validate } from '../model/validate';
import { sha256, stableJson } from '../stable-json';
import { isBlender, runBlender } from './blender-program';
import { type RenderRequest, requestFor } from './render-request';

const MAX_FOLDERS = 100;
/**
 * The 12-byte header of a GLB and the 8 bytes that open its first chunk.
 */
const SMALLEST_GLB = 20;

/** One job for the whole application: two would take the player's computer away from them. */
let isRunning = false;

/** Makes a model of a description, with the player's own Blender. */
export async function renderModel(description: unknown, kit: Kit): Promise<KitModelResult> {
  const spec = validate(description);
  // Taken after validation, so that two spellings of one description that validate alike share a
  // model.
  const fingerprint = sha256(stableJson(spec));
  const { models, renders, workflow } = kit.state;
  // An unknown fingerprint looks up the empty string, which is never an id, as ids are random
  // UUIDs.
  const made = models.get(renders.get(fingerprint) ?? '');
  // Comes before the checks below, so a model made earlier is answered even while another job
  // runs.
  if (made) return { ...made.result, reused: true };
  if (isRunning) throw new KitError('A Blender job is already running; try when it finishes.');
  if (!isBlender(kit.blenderExe)) throw new KitError('Blender is not configured for this PC.');

  // No await lies between the check of this flag and setting it, so two calls cannot both pass.
  isRunning = true;
  try {
    const request = requestFor(spec, kit.state.fetched);
    const folder = await modelFolder(kit.outputRoot, request);
    await makeIn(folder, kit.blenderExe);
    const { result, bytes } = await readResult(folder, request);
    // Import finds the bytes here by model_id, while renders leads from a fingerprint to that id.
    models.set(result.model_id, { result, bytes, spec });
    renders.set(fingerprint, result.model_id);
    const { model_id: id, sha256: digest, blend, geometry, quality_status } = result;
    workflow.proof.models.push({ id, sha256: digest, blend, geometry, quality_status });
    await writeFile(join(folder, 'provenance.json'), JSON.stringify(result, null, 2));
    await showPreview(kit, result);
    return result;
  } finally {
    // Runs after failures too; otherwise one failed render would block all later ones until a
    // restart.
    isRunning = false;
  }
}

/** A new folder with all that Blender needs for this model, and nothing else. */
async function modelFolder(root: string, { files, content }: RenderRequest): Promise<string> {
  mkdirSync(root, { recursive: true });
  // lstat looks at the link itself, where stat would follow it and report the folder behind it.
  if (lstatSync(root).isSymbolicLink()) throw new KitError('Unsafe Blender output folder');
  // They hold the player's own Blender files, so nothing ever deletes them.
  if (readdirSync(root).filter((name) => name.startsWith('model-')).length >= MAX_FOLDERS) {
    throw new KitError('Blender output limit reached. Review saved models before making more.');
  }
  const folder = await mkdtemp(join(root, 'model-'));
  // With wx a write fails if the name is taken, so no entry of files can be silently replaced by
  // the request or the script.
  const write = (name: string, data: string | Buffer) =>
    writeFile(join(folder, name), data, { flag: 'wx' });
  for (const [name, data] of files) await write(name, data);
  await write('request.json', JSON.stringify(content));
  // Copied, as Blender cannot read what lies in the application's packed archive.
  await write('runner.py', await readFile(appFile('resources', 'kit', 'render-model.py')));
  return folder;
}

async function makeIn(folder: string, blender: string): Promise<void> {
  try {
    await runBlender(blender, folder);
  } catch {
    // Blender may end without a report, for instance when it is killed at the timeout; the empty
    // text then leads to the general error below.
    const report = await readFile(join(folder, 'error.json'), 'utf8').catch(() => '');
    const { code, counts } = parseRecord(report);
    // Only this code with its counts becomes a budget error, which tells the AI what to make
    // smaller.
    if (code === 'model_geometry_budget' && isRecord(counts)) {
      throw budgetError(counts as unknown as GeometryCounts, 'evaluated mesh');
    }
    throw new CallError(
      'Blender failed or timed out; the previous model is preserved. No successful render is claimed.',
      { code: 'model_render_failed', stopBuild: true },
    );
  }
}

async function readResult(folder: string, { content }: RenderRequest) {
  const path = (name: string) => join(folder, name);
  const glb = path('model.glb');
  const { size } = await stat(glb);
  // The size is checked before reading, so an oversized file never enters memory. It becomes an
  // empty buffer and fails the next check: 0 is less than 20.
  const bytes = size <= LIMITS.outputBytes ? await readFile(glb) : Buffer.alloc(0);
  if (bytes.length < SMALLEST_GLB || bytes.toString('latin1', 0, 4) !== 'glTF') {
    throw new KitError('Invalid Blender model output');
  }
  for (const name of ['model.blend', 'preview.png']) {
    // A missing file makes stat reject, so this message is for one that exists but is empty.
    if ((await stat(path(name))).size === 0) throw new KitError('Missing Blender output');
  }
  const result: KitModelResult = {
    model_id: randomUUID(),
    blend: path('model.blend'),
    preview: path('preview.png'),
    glb,
    previews: { front: path('front.png'), back: path('back.png') },
    sha256: sha256(bytes),
    bytes: bytes.length,
    assets: content.provenance,
    geometry: JSON.parse(await readFile(path('geometry.json'), 'utf8')),
    quality_status: 'Draft: compare front/back with the reference; fidelity has not been verified.',
  };
  return { result, bytes };
}

/** Whoever cannot see the pictures still has the model. */
async function showPreview({ onPreview }: Kit, result: KitModelResult): Promise<void> {
  try {
    // Awaited inside the try, so that a rejected promise is caught as well as a direct throw.
    await onPreview?.(result);
  } catch {}
}
