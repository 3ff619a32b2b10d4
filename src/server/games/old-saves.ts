import { randomBytes } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { isRecord, parseRecord } from '../../common/record';
import { escaped, ok, portalPage, type Routes, refuse, text } from '../http';
import type { OnlinePlans } from './online-plans';
import type { Published, PublishedGame } from './published';

interface Left {
  game: string;
  /** The key by which the player owned what they bought, and the files, as they were sent. */
  body: string;
  at: number;
}

export type OldSaves = ReturnType<typeof createOldSaves>;

/** The two pages follow each other at once. */
const KEPT_MS = 60_000;
/** Anybody may leave something here, so the oldest makes room. */
const MOST_WAITING = 30;
const GONE = refuse(404, 'Nothing waits here.');

/** Where Godot keeps a game's files in the browser, and how it stores them. */
const SAVES = '/userfs/godot/app_userdata/';
export const SAVES_SCRIPT = `
  const openSaves = (mode) => new Promise((done, fail) => {
    const asked = indexedDB.open('/userfs', 21);
    asked.onupgradeneeded = () => asked.result.createObjectStore('FILE_DATA')
      .createIndex('timestamp', 'timestamp', { unique: false });
    asked.onsuccess = () =>
      done(asked.result.transaction('FILE_DATA', mode).objectStore('FILE_DATA'));
    asked.onerror = fail;
  });
  const answerOf = (request) => new Promise((done, fail) => {
    request.onsuccess = () => done(request.result);
    request.onerror = fail;
  });`;

const SCRIPT = `${SAVES_SCRIPT}
  const { id, saves, to } = document.querySelector('a').dataset;
  const isOurs = (path) => saves.startsWith(path + '/') || (path + '/').startsWith(saves);
  const base64 = (bytes) => btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
  const bring = async () => {
    const pk = localStorage.getItem('bvl_player_key');
    if (!pk || localStorage.getItem('bvl_moved_' + id)) return '';
    const store = await openSaves('readonly');
    const [paths, entries] = await Promise.all(
      [store.getAllKeys(), store.getAll()].map(answerOf));
    const files = paths.map((path, at) => ({ path, ...entries[at] }))
      // The engine makes its cache anew.
      .filter(({ path }) => isOurs(path) && !path.includes('/shader_cache'))
      .map(({ contents, ...file }) => ({ ...file, ...(contents && { data: base64(contents) }) }));
    const reply = await fetch('/play/' + id + '/before', {
      method: 'POST', body: JSON.stringify({ pk, files }) });
    if (!reply.ok) return '';
    localStorage.setItem('bvl_moved_' + id, '1');
    return '#before=' + (await reply.json()).ticket;
  };
  bring().catch(() => '').then((before) => location.replace(to + before));`;

/**
 * Games were once played under the server's plain name, all in one place of the browser. What a player
 * saved and bought there follows each game to its own name: the page that leads there leaves it here, and
 * the game's own page fetches it.
 */
export function createOldSaves(published: Published, plans: OnlinePlans, now: () => number) {
  const waiting = new Map<string, Left>();
  /** By pack: these are large, and the page is opened again and again. */
  const folders = new Map<string, Promise<string>>();

  return {
    /** The page that leads to a game's own address. */
    async pageTo(game: PublishedGame, address: string) {
      const pack = published.packFile(game);
      const folder = folders.get(pack) ?? readFile(pack).then(folderOf, () => '');
      folders.set(pack, folder);
      const saves = `${SAVES}${await folder}/`;
      return portalPage(
        game.title,
        `<p><a class="go" href="${address}" data-to="${address}" data-id="${game.id}"
          data-saves="${escaped(saves)}">▶ ${escaped(game.title)}</a></p><script>${SCRIPT}</script>`,
      );
    },

    routes: {
      'POST /play/:id/before': ({ params, bytes }) => {
        for (const [ticket, { at }] of waiting) {
          if (at + KEPT_MS < now() || waiting.size >= MOST_WAITING) waiting.delete(ticket);
        }
        const game = published.find(params.id!);
        if (!game) return GONE;
        const ticket = randomBytes(16).toString('hex');
        waiting.set(ticket, { game: game.id, body: Buffer.from(bytes).toString(), at: now() });
        return ok({ ticket });
      },

      'GET /play/:id/before/:ticket': ({ params, query }) => {
        const found = waiting.get(params.ticket!);
        waiting.delete(params.ticket!);
        if (!found || found.game !== params.id) return GONE;
        const { pk, files } = parseRecord(found.body);
        plans.passOn(found.game, text(pk), text(query.get('pk')));
        return ok({ files: Array.isArray(files) ? files.filter(isRecord) : [] });
      },
    } satisfies Routes,
  };
}

const NAME = Buffer.from('application/config/name');

/** A game's folder has the name of its project, which stands in its pack behind three numbers. */
function folderOf(pack: Buffer): string {
  const at = pack.indexOf(NAME) + NAME.length + 8;
  if (at < NAME.length + 8 || at + 4 > pack.length) return '';
  const name = pack.toString('utf8', at + 4, at + 4 + pack.readUInt32LE(at));
  return name.replace(/[:*?"<>|/\\]/g, '-').trim();
}
