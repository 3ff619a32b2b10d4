/*
 * Takes a game from its project or its Roblox link to a page on the server, and writes down the id
 * and link it got so that the next publish can update the same page. Texts are checked before
 * anything is downloaded, packed or sent. A Godot game is then packed with the web template and
 * uploaded; a Roblox game is uploaded under its normalised link. Records are written only after
 * the upload has succeeded.
 */
import { rmSync } from 'node:fs';
import { BAD_ROBLOX_LINK, checkFields, robloxLink } from '../../../common/games/publishing';
import { writeWhole } from '../../whole-file';
import { type ExportOptions, exportGodot } from './export-godot';
import { PublishError } from './publish-error';
import { begunId, idIn, noteBegun, projectMetaFile, readMeta } from './publish-records';
import { ensureTemplate, type OnProgress } from './template';
import { type PublishMeta, type Uploaded, upload } from './upload';

interface PublishOptions {
  serverUrl: string;
  token: string;
  meta: PublishMeta;
  thumb: Buffer | null;
  onProgress: OnProgress;
}

interface GodotPublishOptions extends PublishOptions {
  runner: ExportOptions['runner'];
  root: string;
  templateDir: string;
  /** A folder of its own to pack the game in. It goes afterwards. */
  packs: string;
  /** Holds the ids of publishes that have not ended. */
  begunFile: string;
}

interface RobloxPublishOptions extends PublishOptions {
  storeFile: string;
  /** The key of the place that is open, so that each place finds its own listing again. */
  place: string | undefined;
}

const NOTE =
  'Vellumo keeps your published game link here, so Publish updates the same game. Delete this file to publish as a new game.';

/** Packs a Godot game for the browser and puts it online. */
export async function publishGodot(
  options: GodotPublishOptions,
): Promise<Uploaded & { bytes: number }> {
  const { runner, root, templateDir, packs, begunFile, meta, ...rest } = options;
  const { serverUrl, onProgress } = rest;
  refuseBadText(meta);
  const templateZip = await ensureTemplate({ baseDir: templateDir, serverUrl, onProgress });
  try {
    const pack = await exportGodot({ runner, root, templateZip, outDir: packs, onProgress });
    const known = idIn(readMeta(projectMetaFile(root)));
    // The project's own record goes first. Without one, the id of a publish that began here but
    // never ended is taken up, so that a second try does not make a second game.
    const id = known ?? begunId(begunFile, root) ?? undefined;
    const uploaded = await upload({
      ...rest,
      meta: { ...meta, engine: 'godot', id },
      // Noted while the upload is still under way, so the id outlives a failure; a project with a
      // record needs no such note.
      begun: (newId) => !known && noteBegun(begunFile, root, newId),
      pckFile: pack.file,
    });
    const record = {
      id: uploaded.id,
      url: uploaded.url,
      title: meta.title,
      description: meta.description || '',
      kind: meta.kind || 'single',
      publishedAt: new Date().toISOString(),
      note: NOTE,
    };
    // The record is written before the note goes. A stop between the two leaves both, and then the
    // record wins; the other way round the id could be lost.
    writeWhole(projectMetaFile(root), JSON.stringify(record, null, 2));
    noteBegun(begunFile, root, undefined);
    return { ...uploaded, bytes: pack.size };
  } finally {
    rmSync(packs, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** Gives a game that is on Roblox already a page that can be shared. */
export async function publishRoblox(options: RobloxPublishOptions): Promise<Uploaded> {
  const { storeFile, place, meta, ...rest } = options;
  refuseBadText(meta);
  const link = robloxLink(meta.robloxUrl);
  if (!link) throw new PublishError('bad_link', BAD_ROBLOX_LINK);
  // The normalised link is the key, so other spellings of the same link find the same id.
  const id = idIn(readMeta(storeFile)?.[link]) ?? undefined;
  const uploaded = await upload({
    ...rest,
    meta: { ...meta, engine: 'roblox', robloxUrl: link, id },
  });
  const { title, description } = meta;
  const listing = { id: uploaded.id, url: uploaded.url, title, description, place };
  const store = { ...readMeta(storeFile), [link]: listing, last: link };
  writeWhole(storeFile, JSON.stringify(store, null, 2));
  return uploaded;
}

function refuseBadText(meta: PublishMeta): void {
  const problem = checkFields(meta);
  if (problem) throw new PublishError('bad_text', problem);
}
