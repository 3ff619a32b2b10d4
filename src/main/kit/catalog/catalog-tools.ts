/*
 * Declares the catalog tools offered to the AI as a table that pairs a descriptor and its input
 * schema with the function that answers the call. Searches and entry lookups go to the server
 * through request, help comes from local constants, and project inspection reads a file of the
 * game. Fetching leaves the asset in the kit's state, where inspect_kit_asset looks for it, so
 * node names can be had only after a fetch. A successful search is noted in the workflow's proof.
 */
import { cut } from '../../../common/cut';
import type { ToolArgs } from '../../engines';
import { input, type Kit, type KitTool } from '../kit-build';
import { fetchAsset } from './fetch-asset';
import { CATEGORIES, get, HELP_TOPICS } from './help';
import { inspectAsset, inspectProjectModel } from './inspect';
import { request } from './request';

const QUERY_MAX = 120;

/**
 * Shared by the fetch and inspect tools, so a change here alters both. fetchAsset also refuses
 * extra arguments by itself and does not lean on this schema for that.
 */
const assetInput = input({ asset_id: { type: 'string' } }, ['asset_id']);

export const CATALOG_TOOLS: KitTool[] = [
  {
    descriptor: {
      name: 'find_kit_asset',
      description:
        'Search the audited KIT dictionary by purpose and category: models, images, materials, references, archives or software. Returns only 12 relevant entries with exact IDs, compatibility, licenses and limitations. Stored packages are not automatically usable tools.',
      inputSchema: input(
        {
          query: { type: 'string', maxLength: QUERY_MAX },
          kind: { type: 'string', enum: CATEGORIES },
          offset: { type: 'integer', minimum: 0, maximum: 100_000 },
        },
        ['query'],
      ),
    },
    status: 'Searching your R2 KIT catalog…',
    call: findAsset,
  },
  {
    descriptor: {
      name: 'fetch_kit_asset',
      description:
        'Retrieve and verify an exact catalog ID. Images and fully bundled GLB models are imported as binary assets into this game. Text references are returned as untrusted reference data. Unsupported records return their reason. A fetched GLB can be refined using stage_kit_model base_asset_id; never write binary bytes through text tools.',
      inputSchema: assetInput,
    },
    status: 'Retrieving and verifying a KIT asset…',
    call: fetchAsset,
  },
  {
    descriptor: {
      name: 'inspect_kit_asset',
      description:
        'Inspect an asset’s compatibility and availability. After fetching a GLB, returns its actual node/mesh names for targeted Blender editing.',
      inputSchema: assetInput,
    },
    call: inspectAsset,
  },
  {
    descriptor: {
      name: 'kit_library_help',
      description:
        'Get concise KIT usage instructions and worked examples for a task. No AI request, download, generation or execution. Read only the relevant topic.',
      inputSchema: input({ topic: { type: 'string', enum: HELP_TOPICS } }),
    },
    // Without a topic, undefined reaches get, whose default parameter then picks the overview.
    call: ({ topic }) => get(topic),
  },
  {
    descriptor: {
      name: 'inspect_kit_entry',
      description:
        'Read detailed catalog evidence for an exact ID: stored/indexed, dependency status, integrity, import tests, runnable status, archive coverage and usage. Does not download or execute the asset.',
      inputSchema: input({ asset_id: { type: 'string', maxLength: 240 } }, ['asset_id']),
    },
    // Asks the server even for an asset that was fetched already, whereas inspect_kit_asset
    // answers from the kit's state in that case. A missing ID is sent as an empty string.
    call: ({ asset_id: id }, kit) => request(kit, 'info', { id: String(id ?? '') }),
  },
  {
    descriptor: {
      name: 'inspect_project_model',
      description:
        'Inspect an existing GLB in this game without downloading, rendering or replacing it. Returns real mesh names and geometry counts. Use this for preview cameras or count-only changes to an existing model.',
      inputSchema: input(
        {
          path: {
            type: 'string',
            description: 'Existing res:// path ending in .glb in the selected project',
          },
        },
        ['path'],
      ),
    },
    needs: ['project'],
    call: inspectProjectModel,
  },
];

async function findAsset({ query, kind, offset }: ToolArgs, kit: Kit): Promise<unknown> {
  // Arguments are coerced here whatever the schema promised: without a kind the search covers
  // "all", and an offset that is no number is sent as "0".
  const found = await request(kit, 'search', {
    q: cut(String(query ?? ''), QUERY_MAX),
    kind: String(kind ?? 'all'),
    offset: String(Number(offset) || 0),
  });
  // Set after the await, so a refused or failed search throws first and leaves the proof as it
  // was. A search that finds nothing still counts.
  kit.state.workflow.proof.searched = true;
  return found;
}
