/*
 * Runs the kit's tools in a fixed order against one known model and writes down what worked.
 * Search, fetch and inspection go through the same connection that a tool call would use, in a
 * fresh project folder. Loading in Godot and refining in Blender follow only where a path to the
 * program was given. The first failure throws and ends the check, so a report exists only for a
 * run that got through.
 */
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { KitCheckReport } from '../../../common/kit';
import { isRecord } from '../../../common/record';
import { FileSandbox, resultText, type ToolArgs } from '../../engines';
import type { KitModelResult, KitOptions } from '../kit-build';
import { createKitConnection } from '../kit-connection';
import { loadInGodot } from './load-in-godot';

/** A small model that every catalog has. */
const MODEL = 'ph-models-ArmChair_01-ArmChair_01_1k.gltf';

interface CheckOptions extends Pick<KitOptions, 'api' | 'token' | 'blenderExe'> {
  /** Each check makes a folder of its own in it. */
  outputRoot: string;
  /**
   * Null skips the loading step, and the report then says false for the Godot import.
   */
  godotExe: string | null;
  /** The application's. */
  version: string;
}

interface Fetched {
  project_path: string;
  sha256: string;
  bytes: number;
}

/**
 * Tries the way that every model takes: out of the catalog, into a game and through Blender. It does so
 * without an AI, and in a project that is thrown away.
 */
export async function checkLibrary(options: CheckOptions): Promise<KitCheckReport> {
  const { api, token, outputRoot, godotExe, blenderExe, version } = options;
  if (!token) throw new Error('Sign in to check KIT.');
  mkdirSync(outputRoot, { recursive: true });
  // mkdtempSync needs the parent folder to exist and adds random characters to the prefix, so two
  // checks do not share a project.
  const project = mkdtempSync(join(outputRoot, 'check-'));
  const sandbox = new FileSandbox(project);
  const models = join(project, 'models');
  const conn = createKitConnection(sandbox, {
    api,
    token,
    blenderExe,
    sandbox,
    outputRoot: models,
  });
  conn.kitBegin?.('Check the KIT model connection', [], { continuation: false });
  // A tool reports failure in its result; this turns it into an exception so that the steps below
  // can simply follow one another. T is a promise to the compiler alone: the parsed JSON is not
  // checked against it.
  const call = async <T>(name: string, args: ToolArgs): Promise<T> => {
    const { isError, ...result } = await conn.callTool(name, args);
    const text = resultText(result);
    if (isError) throw new Error(text);
    return JSON.parse(text);
  };

  const found = await call<Record<string, unknown>>('find_kit_asset', {
    query: 'ArmChair 01',
    kind: 'model',
  });
  const isThere = (entry: unknown) =>
    isRecord(entry) && entry.id === MODEL && entry.retrievable === true;
  if (!Array.isArray(found.assets) || !found.assets.some(isThere)) {
    throw new Error('The catalog did not return the small connection-check model.');
  }
  const asset = await call<Fetched>('fetch_kit_asset', { asset_id: MODEL });
  // Has to follow the fetch: before it, this tool answers with the catalog's record and not with
  // the nodes of the file.
  const { nodes } = await call<{ nodes: { name?: string }[] }>('inspect_kit_asset', {
    asset_id: MODEL,
  });
  if (godotExe) await loadInGodot(godotExe, project, asset.project_path);

  // Null means that Blender was not tried. Spreading it into the report adds no fields, so
  // previews and refined geometry are then absent.
  const refined = blenderExe ? await refine(nodes[0]?.name) : null;
  const report: KitCheckReport = {
    client_version: version,
    catalog_version: found.catalog_version,
    indexed_objects: found.catalog_entries,
    asset_id: MODEL,
    asset_sha256: asset.sha256,
    asset_bytes: asset.bytes,
    binary_import: true,
    godot_runtime_import: godotExe !== null,
    blender_refinement: refined !== null,
    project,
    owner_project_changed: false,
    paid_ai_calls: 0,
    ...refined,
  };
  writeFileSync(join(project, 'report.json'), JSON.stringify(report, null, 2));
  return report;

  async function refine(mesh: string | undefined) {
    if (!mesh) throw new Error('No named mesh returned for Blender refinement.');
    // The edit is tiny on purpose of the check: a scale of 1.02 on the first axis stretches a
    // width of 100 to 102. The returned draft ID is what the render call needs.
    const { draft_id } = await call<{ draft_id: string }>('stage_kit_model', {
      name: 'Catalog connection check',
      base_asset_id: MODEL,
      materials: [],
      objects: [],
      mesh_edits: [{ name: mesh, scale: [1.02, 1, 1] }],
    });
    const { previews, geometry } = await call<KitModelResult>('render_kit_draft', { draft_id });
    const { objects, vertices, triangles } = geometry.evaluated;
    return {
      previews: { front: join(models, previews.front), back: join(models, previews.back) },
      refined_geometry: { objects, vertices, triangles },
    };
  }
}
