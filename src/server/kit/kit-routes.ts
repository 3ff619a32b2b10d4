/*
 * Answers signed-in users who search the catalog, ask about one entry or fetch its contents. All
 * three routes build their list through `models()`, which joins the furniture library with the
 * built-in set, and then add the references. A search hands out the IDs that the other two look up
 * again. Only the asset route calls an entry's `load`, so searching stays cheap. The built-in set
 * and the library are kept between requests in two variables of `kitRoutes`.
 */
import { createHash } from 'node:crypto';
import type { Accounts } from '../accounts/accounts';
import { ok, type Routes, refuse } from '../http';
import { type Found, pageOf, search } from './catalog';
import type { Entry } from './entry';
import { readFurniture } from './furniture';
import { ownModels } from './own-models';
import { REFERENCES } from './references';

const VERSION = '1';
const MOST_OTHERS = 20;
const GONE = refuse(404, 'The catalog has nothing under that ID.');

/** The catalog of models, materials and short texts that games are made from. */
export function kitRoutes(accounts: Accounts, furniture: string | undefined): Routes {
  // Filled at the first request and then kept: `ownModels` builds every one of its models to
  // measure it, which should not happen per search.
  let own: Entry[] | undefined;
  // The promise is kept, not its result, so requests that come while the zip is being read wait
  // for the same reading.
  let library: Promise<Entry[]> | undefined;

  /** The library with what it lacks of our own few models; those alone as long as it is not there. */
  async function models(): Promise<{ models: Entry[]; notice: string }> {
    own ??= ownModels();
    library ??= furniture ? readFurniture(furniture) : Promise.resolve([]);
    const all = await library;
    // An empty list may mean no path, an unreadable file or nothing usable in it. It is forgotten,
    // so the next request tries again; a list with entries is kept and the file is not looked at
    // anew for it.
    if (all.length === 0) {
      // It may still be on its way to this computer.
      library = undefined;
      return { models: own, notice: 'This computer has only the small built-in set of models.' };
    }
    // Compared by title, since the IDs mostly differ: the built-in "Linen cloth" gives way when
    // the library has a material of that title.
    const isNew = ({ title }: Entry) => !all.some((entry) => entry.title === title);
    return { models: [...all, ...own.filter(isNew)], notice: '' };
  }
  // The first entry with the ID wins, so models come before references.
  const find = async (id: string | null) =>
    [...(await models()).models, ...REFERENCES].find((entry) => entry.id === id);

  return {
    'GET /kit/search': accounts.signedIn(async ({ query }) => {
      const { models: ready, notice } = await models();
      const all = [...ready, ...REFERENCES];
      const words = query.get('q') ?? '';
      // `||` and not `??`: an empty `kind` also means all kinds.
      const kind = query.get('kind') || 'all';
      const found = search(all, words, kind);
      // A missing or unreadable offset becomes 0, and so does a negative one.
      const { page, next } = pageOf(found, Math.max(0, Number(query.get('offset')) || 0));
      // `matching` counts all that was found, not just this page. When nothing was, the notice
      // gives way to hints, and a second search over all kinds counts what fits elsewhere. If the
      // kind was already `all`, that search is empty too and adds nothing.
      return ok({
        assets: page.map(shownFound),
        catalog_version: VERSION,
        catalog_entries: all.length,
        archive_members_indexed: 0,
        matching: found.length,
        search: {
          notice:
            found.length > 0
              ? notice
              : othersOf(all, kind) + elsewhere(search(all, words, 'all').length),
        },
        next_offset: next,
      });
    }),

    'GET /kit/info': accounts.signedIn(async ({ query }) => {
      const entry = await find(query.get('id'));
      return entry ? ok({ ...shown(entry), ...evidence(entry) }) : GONE;
    }),

    'GET /kit/asset': accounts.signedIn(async ({ query }) => {
      const entry = await find(query.get('id'));
      return entry ? ok(await asset(entry)) : GONE;
    }),
  };
}

/** Who has guessed a word that nothing has need not guess again. */
function othersOf(entries: Entry[], kind: string): string {
  const others = entries.filter(({ kinds }) => kind === 'all' || kinds.includes(kind));
  if (others.length === 0) return 'There is nothing of this kind.';
  // With 25 entries, 20 titles are named and "and others" follows; with 20 or fewer the list is
  // whole.
  const names = others.slice(0, MOST_OTHERS).map(({ title }) => title);
  return `Nothing matches. Of this kind there are ${others.length}: ${names.join(', ')}${others.length > names.length ? ' and others' : ''}.`;
}

/** The catalog dialog opens on texts: whoever looks for a model there has to choose another kind first. */
function elsewhere(fits: number): string {
  // Called only when the chosen kind had no hit, so whatever fits is of another kind. The text
  // below starts with a space because it is joined to the sentence of `othersOf`.
  if (fits === 0) return '';
  return ` ${fits} of other kinds ${fits === 1 ? 'fits' : 'fit'}: choose “all” and search again.`;
}

/**
 * The last kind is the narrowest: a material has the kind `image` and the category `material`,
 * while a model has `model` for both. For library models `bytes` is an estimate.
 */
function shown({ id, title, kinds, format, bytes, license, status }: Entry) {
  return {
    id,
    title,
    format,
    bytes,
    license,
    status,
    kind: kinds.at(-1),
    category: kinds[0],
    retrievable: true,
    stored: true,
    indexed: true,
    import_tested: 'unchecked',
  };
}

function shownFound({ entry, missing }: Found) {
  return {
    ...shown(entry),
    match: { mode: missing.length > 0 ? 'partial' : 'exact', missing_terms: missing },
    client: { retrievable: true, reason: '' },
  };
}

function evidence({ usage, source }: Entry) {
  return {
    usage,
    source,
    index_level: 'title, category and keywords',
    integrity: 'SHA-256 of what is handed out',
    dependencies: 'none: all pictures are in the file',
    runnable: false,
    license_status: 'free for games, no credit needed',
    compatibility: 'Godot 4',
    marketplace: 'not approved',
  };
}

/**
 * The hash is taken of the raw bytes, so a receiver has to undo the base64 before comparing. It
 * also makes the file's name, which gives equal contents equal names. `bytes` is the true length
 * here, unlike the estimate in a search.
 */
async function asset(entry: Entry) {
  const bytes = await entry.load();
  const sha256 = createHash('sha256').update(bytes).digest('hex');
  const { id, kinds, format, license, source } = entry;
  const known = { id, license, source, sha256, kind: kinds.at(-1), verified: true };
  // Texts go out readable, without a file name or base64.
  if (format === 'md') return { ...known, text: Buffer.from(bytes).toString(), partial: false };
  return {
    ...known,
    filename: `${sha256}.${format}`,
    encoded: Buffer.from(bytes).toString('base64'),
    bytes: bytes.length,
    material_supported: format !== 'glb',
  };
}
