import { createHash } from 'node:crypto';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join, relative } from 'node:path';
import type { ImportStep, RobloxGame } from '../../common/games/roblox-import';
import { messageOf } from '../../common/message-of';
import { folderTrouble } from '../engines';
import { writeWhole } from '../whole-file';
import {
  type AssetMap,
  type AssetMeta,
  convertAsset,
  findAssetIds,
  isOwned,
  type OwnedAsset,
  type PlaceholderItem,
  type RobloxOwner,
  resolvePlaceholder,
  resolveRefs,
  split,
} from './assets';
import type { OpenCloudClient } from './cloud';
import { buildProject, type Kit, projectFile, withSlashes } from './godot-project';
import { type PlaceTree, readPlaceGently } from './place';
import { writePlaceFile } from './place-file';
import { slug } from './slug';

/** The steps of an import that can be replaced. */
export const DEFAULT_STEPS = { dump: readPlaceGently, convertAsset, buildProject };

export interface ImportOptions {
  client: OpenCloudClient;
  owner: RobloxOwner | null;
  game: RobloxGame;
  /** Every import gets a folder of its own in there. */
  gamesDir: string;
  steps?: Partial<typeof DEFAULT_STEPS>;
  kit?: Kit;
  onProgress?: (event: ImportStep) => void;
  shouldStop?: () => boolean;
  /** The folder holds a game already, and is about to change. */
  beforeChange?: (dir: string) => void;
}

export type ImportResult =
  | { ok: true; dir: string; owned: number; placeholders: number; failed: number }
  | {
      ok: false;
      dir: string | null;
      reason: string;
      /** What kept the place's owner from being known. */
      error?: string;
    };

interface FailedAsset {
  id: string;
  type?: string;
  error: string;
}

const KINDS: Record<string, string> = {
  Mesh: 'mesh',
  MeshPart: 'mesh',
  Image: 'image',
  Decal: 'image',
  Audio: 'audio',
  Model: 'model',
  Animation: 'animation',
  Video: 'video',
  Place: 'place',
};
const NOT_SIGNED_IN = 'http 401';
const MOST_ROUNDS = 3;
const META_NOTE = 50;
const ASSET_NOTE = 25;

export function importFolder({ universeId, name }: RobloxGame): string {
  return `roblox-${universeId}-${slug(name)}`;
}

/**
 * Makes a Godot game of one Roblox game: the place, and those of its assets that the player owns. What
 * it wrote stays when it stops, and a later import goes on with it.
 */
export async function importGame(options: ImportOptions): Promise<ImportResult> {
  return new ImportJob(options).run();
}

/** Ends the job from within, with the reason that the player is told. */
class Ended extends Error {}

class ImportJob {
  private readonly dir: string;
  private readonly steps: typeof DEFAULT_STEPS;
  private readonly started = new Date().toISOString();
  private readonly events: Record<string, unknown>[] = [];
  private readonly assets: AssetMap = {};
  private readonly placeholders: PlaceholderItem[] = [];
  private readonly failed: FailedAsset[] = [];
  private owned = 0;
  private converted = 0;

  constructor(private readonly options: ImportOptions) {
    this.dir = join(options.gamesDir, importFolder(options.game));
    this.steps = { ...DEFAULT_STEPS, ...options.steps };
  }

  async run(): Promise<ImportResult> {
    const { client, owner, game } = this.options;
    this.note('check');
    const meta = await client.assetMeta(game.rootPlaceId);
    if (meta.error !== undefined || !isOwned(meta, owner)) {
      this.note('refused', { reason: 'this place is not owned by the signed-in account' });
      const error = meta.error === undefined ? {} : { error: meta.error };
      return { ok: false, dir: null, reason: 'not owner', ...error };
    }
    try {
      await this.bringOver();
    } catch (error) {
      if (!(error instanceof Ended)) throw error;
      return { ok: false, dir: this.dir, reason: error.message };
    }
    const counts = { placeholders: this.placeholders.length, failed: this.failed.length };
    return { ok: true, dir: this.dir, owned: Object.keys(this.assets).length, ...counts };
  }

  private async bringOver(): Promise<void> {
    const { game, kit } = this.options;
    const settings = join(this.dir, 'project.godot');
    const begun = projectFile(game.name);
    // Until it is a game itself, its files would pass for those of the game around it.
    if (!existsSync(settings)) writeWhole(settings, begun);
    // An import that stopped half-way has left no more than this.
    const isGame =
      existsSync(join(this.dir, 'main.tscn')) || readFileSync(settings, 'utf8') !== begun;
    if (isGame) this.options.beforeChange?.(this.dir);

    const place = await this.downloadPlace();
    this.stopPoint();
    const dump = await this.step('dump', async () => {
      const tree = await this.readPlace(place);
      await writePlaceFile(join(this.dir, 'place.json'), tree);
      return tree;
    });
    const { nodes = dump.tree.length, scripts = 0 } = dump.totals ?? {};
    this.note('dump', { nodes, scripts });

    await this.bringAssets(findAssetIds(dump));
    resolveRefs(this.assets);
    this.writeJson('placeholders.json', {
      about: 'pieces this place uses that the signed-in account does not own; never downloaded',
      items: this.placeholders,
    });
    const about = "asset id -> the owner's own assets";
    this.writeJson('srcmap.json', { version: 1, about, assets: this.assets });
    const counts = { failed: this.failed.length, placeholders: this.placeholders.length };
    this.note('assets', { done: this.converted, of: this.owned, ...counts });

    const project = { dir: this.dir, dump, srcmap: this.assets, title: game.name };
    await this.step('project', () => this.steps.buildProject({ ...project, ...(kit && { kit }) }));
    this.note('project');
    this.finish(place);
  }

  private get placeFile(): string {
    return join(this.dir, 'original', `${this.options.game.rootPlaceId}.rbxl`);
  }

  private async downloadPlace(): Promise<Uint8Array> {
    const { client, game } = this.options;
    const file = this.placeFile;
    if (!existsSync(file)) {
      const download = await client.download(game.rootPlaceId);
      if (download.error !== undefined) {
        this.note('place', { error: download.error });
        throw new Ended(download.error);
      }
      writeWhole(file, download.bytes);
    }
    const bytes = readFileSync(file);
    this.note('place', { bytes: bytes.length });
    return bytes;
  }

  private async readPlace(place: Uint8Array): Promise<PlaceTree> {
    try {
      return await this.steps.dump(place);
    } catch (error) {
      // Kept, a damaged download would fail every later import too.
      rmSync(this.placeFile, { force: true });
      throw error;
    }
  }

  /** Models and decals name further assets, which come in the next round. */
  private async bringAssets({ all, bare, where }: ReturnType<typeof findAssetIds>): Promise<void> {
    this.note('scan', { ids: all.length });
    const handled = new Set<string>();
    const candidates = new Set(bare);
    let next: Iterable<string> = all;
    for (let round = 1; round <= MOST_ROUNDS; round++) {
      const ids = [...new Set(next)].filter((id) => !handled.has(id));
      if (ids.length === 0) return;
      for (const id of ids) handled.add(id);

      const metaById = await this.readMetas(ids, round);
      this.stopPoint();
      await this.expectSignedIn(metaById.values());
      const { owned, placeholders } = split(metaById, this.options.owner, where);
      for (const item of placeholders) {
        // A long number in a script need not be an asset.
        if (candidates.has(item.id) && metaById.get(item.id)?.error !== undefined) continue;
        const lookalike = resolvePlaceholder(item);
        this.placeholders.push(lookalike ? { ...item, lookalike } : item);
      }
      this.owned += owned.length;
      this.note('owner-check', {
        owned: this.owned,
        placeholders: this.placeholders.length,
        round,
      });

      const isStopped = this.options.shouldStop?.() ?? false;
      const more = isStopped ? [] : await Promise.all(owned.map((asset) => this.bring(asset)));
      this.stopPoint();
      next = more.flat();
    }
  }

  private async readMetas(ids: string[], round: number): Promise<Map<string, AssetMeta>> {
    const { client, shouldStop } = this.options;
    if (shouldStop?.()) return new Map();
    let done = 0;
    const metas = ids.map(async (id): Promise<[string, AssetMeta]> => {
      const meta = await client.assetMeta(id);
      done++;
      if (done % META_NOTE === 0) this.note('owner-check', { done, of: ids.length, round });
      return [id, meta];
    });
    return new Map(await Promise.all(metas));
  }

  /** A sign-in can end while its token lasts: then Roblox does not tell of the player's own place either. */
  private async expectSignedIn(metas: Iterable<AssetMeta>): Promise<void> {
    const { client, game } = this.options;
    if (![...metas].some(({ error }) => error === NOT_SIGNED_IN)) return;
    const { error } = await client.assetMeta(game.rootPlaceId);
    if (error === NOT_SIGNED_IN) throw new Ended(error);
  }

  /** Answers the assets that this one needs. */
  private async bring({ id, type, name }: OwnedAsset): Promise<string[]> {
    const file = join(this.dir, 'rbxassets', 'raw', id);
    try {
      if (!existsSync(file)) {
        const download = await this.options.client.download(id);
        if (download.error !== undefined) {
          this.failed.push({ id, error: download.error });
          return [];
        }
        writeWhole(file, download.bytes);
      }
    } catch (error) {
      // Without room on the disk no other asset can be written either; a damaged one costs only itself.
      if (isDiskError(error)) throw error;
      this.failed.push({ id, error: messageOf(error) });
      return [];
    }
    const kind = KINDS[type] ?? 'other';
    const result = await this.steps
      .convertAsset({ kind, id, file, dir: this.dir, name })
      .catch((error: unknown) => ({ error: messageOf(error), entry: undefined }));
    if (!result.entry) {
      this.failed.push({ id, type, error: result.error || 'not converted' });
      return [];
    }
    const { entry, more = [] } = result;
    this.assets[id] = entry.file
      ? { ...entry, file: withSlashes(relative(this.dir, entry.file)) }
      : entry;
    this.converted++;
    if (this.converted % ASSET_NOTE === 0) {
      this.note('assets', { done: this.converted, of: this.owned });
    }
    return more;
  }

  private finish(place: Uint8Array): void {
    const { game, owner } = this.options;
    const assets = Object.keys(this.assets).length;
    const placeholders = this.placeholders.length;
    this.writeJson('game.json', {
      name: game.name,
      source: 'roblox-import',
      universeId: game.universeId,
      placeId: game.rootPlaceId,
      ownerUserId: owner?.userId ?? '',
      placeSha256: createHash('sha256').update(place).digest('hex'),
      imported: new Date().toISOString(),
      assets,
      placeholders,
    });
    const { started, events: steps, failed } = this;
    const finished = new Date().toISOString();
    this.writeJson('import-log.json', { started, game, steps, finished, failed });
    this.note('done', { assets, placeholders, failed: failed.length });
  }

  private async step<T>(name: string, work: () => Promise<T>): Promise<T> {
    try {
      return await work();
    } catch (error) {
      const reason = folderTrouble(error);
      this.note(name, { error: reason });
      throw new Ended(reason);
    }
  }

  private stopPoint(): void {
    const { client, shouldStop } = this.options;
    // What could not be asked any more would pass for other people's.
    if (client.ended !== null) throw new Ended(client.ended);
    if (!shouldStop?.()) return;
    this.note('stopped');
    throw new Ended('stopped');
  }

  private note(step: string, fields: Record<string, unknown> = {}): void {
    this.events.push({ name: step, ...fields });
    this.options.onProgress?.({ game: this.options.game.universeId, step, ...fields });
  }

  private writeJson(name: string, value: unknown): void {
    writeWhole(join(this.dir, name), `${JSON.stringify(value, null, 1)}\n`);
  }
}

function isDiskError(error: unknown): boolean {
  return typeof (error as NodeJS.ErrnoException | null)?.syscall === 'string';
}
