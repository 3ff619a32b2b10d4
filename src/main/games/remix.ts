import { readFileSync } from 'node:fs';
import { cut } from '../../common/cut';
import {
  creditLine,
  ID_RE,
  type OpenGameReply,
  type RemixCredit,
  type RemixOffReply,
  type RemixReply,
} from '../../common/games/my-games';
import { messageOf } from '../../common/message-of';
import { isRecord } from '../../common/record';
import type { ServerReply } from '../../common/server-reply';
import type { GameEngine } from '../../common/settings';
import { folderGame, type GameContext, rememberCopy } from '../build';
import { withNewUserFolder } from '../content';
import {
  cameFromRoblox,
  createWebGame,
  FileSandbox,
  fillNewGame,
  gameTexts,
  isPlayable,
  KIT_ASSET,
  kitFiles,
  type ListingEntry,
  MEDIA,
  PROJECT_LIMITS,
  PUBLISH_RECORD,
} from '../engines';
import { type AccountCopy, assetsOf, textsOf, writeCopy } from './account-copy';
import { type AccountServices, GAME_MS } from './account-services';
import type { GameKeeper } from './game-keeper';
import type { GameLibrary } from './library';
import { emptyNotes } from './media-notes';

type Services = Pick<AccountServices, 'call' | 'player'>;

interface RemixServices {
  library: GameLibrary;
  keeper: Pick<GameKeeper, 'keepVersion' | 'saveToAccount'>;
  newFolder(): string;
  openMyGame(id: string): Promise<OpenGameReply>;
}

interface Copy {
  id: string;
  name: string;
  engine: 'web' | 'godot';
  files: Record<string, string>;
  assets: AccountCopy['assets'];
  credit: RemixCredit | null;
}

const PUB_RE = /^[a-z0-9]{6,12}$/;

const CHECKS_MAX = 40;
const SHORT_MS = 15_000;
const NAME_MAX = 60;
/** Of all of them together; on the way they take a third more. */
const MEDIA_BYTES = 4_500_000;

/** Which published games this player may build on. */
export async function checkRemixes({ call, player }: Services, ids: unknown): Promise<ServerReply> {
  const wanted = [...new Set((Array.isArray(ids) ? ids : []).map(String))]
    .filter((id) => PUB_RE.test(id))
    .slice(0, CHECKS_MAX);
  const token = player()?.token;
  if (!token) return { ok: false, status: 401, j: { games: {} } };
  if (wanted.length === 0) return { ok: true, status: 200, j: { games: {} } };
  return call(`/remix/check?ids=${wanted.join(',')}`, { token, timeoutMs: SHORT_MS });
}

/** Lets others build on a game of this player, or no longer. */
export async function switchRemix(
  { call, player }: Services,
  id: string,
  off: boolean,
): Promise<RemixOffReply> {
  const token = player()?.token;
  if (!token) return { ok: false, code: 'signed_out', text: 'Sign in (top right) first.' };
  if (!ID_RE.test(id)) return gone();
  const { ok, j } = await call('/remix/off', {
    token,
    method: 'POST',
    body: { game_id: id, off },
    timeoutMs: SHORT_MS,
  });
  if (ok) return { ok, off: j.off === true, text: String(j.text ?? '') };
  return { ok, code: 'error', text: j.error || 'Could not change it. Check your internet.' };
}

/**
 * Sends what a published game is made of, so that others can build on it under the name they know. Of a
 * game from Roblox nobody gets that: it is the whole place, and does not run without the add-on.
 */
export async function sendRemixSource(
  { call, player, games, log }: GameLibrary,
  published: string,
  game: GameContext,
  title: string,
): Promise<void> {
  const token = player()?.token;
  if (!token || !game.root || !PUB_RE.test(published) || cameFromRoblox(game.root)) return;
  const { files } = gameTexts(game.root);
  const media = mediaOf(game.root, files);
  const { ok, j } = await call(`/remix/src/${published}`, {
    token,
    method: 'POST',
    body: {
      game_id: games.idForKey(game.key),
      name: title,
      engine: game.engine,
      files,
      ...(Object.keys(media).length > 0 && { binary_assets: media }),
    },
    timeoutMs: GAME_MS,
  });
  if (!ok) log(`remix source: ${j.error || 'not sent'}`);
}

/** A scene does not even open without its pictures, sounds, fonts and models. Raises that they are too big. */
function mediaOf(root: string, texts: Record<string, string>): Record<string, string> {
  const sandbox = new FileSandbox(root);
  const entries: ListingEntry[] = [];
  sandbox.walk(sandbox.ensureRoot(), entries, PROJECT_LIMITS.maxFiles);
  const others = new Set([...Object.keys(texts), ...kitFiles(root, texts).triedOut]);
  const media = entries.filter(
    ({ type, path }) => type === 'file' && MEDIA.test(path) && !others.has(path),
  );
  if (media.reduce((sum, { size = 0 }) => sum + size, 0) > MEDIA_BYTES) {
    throw new Error('remix source: its pictures, sounds and models are too big');
  }
  return Object.fromEntries(
    media.map(({ path }) => {
      const bytes = readFileSync(sandbox.resolve(path));
      // Files of the kit are known by their digest.
      if (!KIT_ASSET.test(path)) emptyNotes(bytes);
      return [path, bytes.toString('base64')];
    }),
  );
}

/** Makes the player's own copy of a published game and opens it. The creator's never changes. */
export async function remix(services: RemixServices, published: string): Promise<RemixReply> {
  const { library, keeper } = services;
  const copy = await fetchRemix(library, published);
  if (!copy.ok) return copy;
  const { id, name, engine, credit } = copy;
  const by = creditLine(credit).replace(/^\S+ /, '');

  const root = services.newFolder();
  fillNewGame(root, () => {
    if (engine === 'web') {
      const made = createWebGame(root, copy.files['index.html']);
      if (!made.ok) throw new Error(made.text);
      return;
    }
    const project = withNewUserFolder(copy.files['project.godot']!);
    writeCopy(root, { ...copy, files: { ...copy.files, 'project.godot': project } });
    library.completeCopy?.(root);
  });
  library.games.adopt(id, root, name, engine);
  library.games.setRemix(id, credit);
  const player = library.player();
  // The server may have put the copy on the account already.
  if (player) library.account.noteCopy(player, id, root, copy, null);

  const game = folderGame(engine, root, name);
  try {
    rememberCopy(game, { summary: by && `${by} “${credit?.title || name}”.` });
  } catch (error) {
    library.log(`game memory: ${messageOf(error)}`);
  }
  const made = `Your own copy of “${name}” is in My games`;
  const opened = await services.openMyGame(id);
  // A Build may have begun meanwhile.
  if (!opened.ok) return { ...opened, text: `${made}. ${opened.text}` };
  setImmediate(() => {
    keeper.keepVersion(game, 'Remixed');
    void keeper.saveToAccount(game, true);
  });
  const text = `${made}${by && ` (${by})`}. Press ▶ Play, or type what to change and press Build.`;
  return { ...opened, id, credit, text };
}

async function fetchRemix(
  { call, player }: Services,
  published: string,
): Promise<({ ok: true } & Copy) | { ok: false; code: string; text: string }> {
  const token = player()?.token;
  if (!token) {
    const text = 'Sign in (top right) to build on games from your friends.';
    return { ok: false, code: 'signed_out', text };
  }
  if (!PUB_RE.test(published)) return gone();
  const newId = newRemixId();
  const { ok, j } = await call(`/remix/game/${published}`, {
    token,
    method: 'POST',
    body: { new_id: newId },
    timeoutMs: GAME_MS,
  });
  if (!ok) {
    const text = j.error || 'Could not copy that game. Check your internet.';
    return { ok, code: j.code || 'error', text };
  }
  const engine: Exclude<GameEngine, 'roblox'> = j.engine === 'web' ? 'web' : 'godot';
  // With the creator's publish record, the copy would be published in place of the creator's game.
  const { [PUBLISH_RECORD]: _record, ...files } = textsOf(j.files);
  const main = engine === 'web' ? 'index.html' : 'project.godot';
  let assets: Copy['assets'] | null = null;
  try {
    assets = assetsOf(j.binary_assets, MEDIA);
  } catch {
    // Without one of them, the game would not start.
  }
  if (!isPlayable(files) || files[main] === undefined || !assets) {
    return { ok: false, code: 'error', text: 'That game could not be copied.' };
  }
  return {
    ok: true,
    id: typeof j.id === 'string' && ID_RE.test(j.id) ? j.id : newId,
    name: cut(String(j.name || 'My game'), NAME_MAX),
    engine,
    files,
    assets,
    credit: isRecord(j.credit) ? j.credit : null,
  };
}

function newRemixId(): string {
  return `pcr${Date.now().toString(36)}${Math.random().toString(36).slice(2, 6).padEnd(4, '0')}`;
}

function gone() {
  return { ok: false, code: 'error', text: 'That game is not there any more.' } as const;
}
