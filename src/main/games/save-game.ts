/*
 * Saves a game to the player's account and notes here what was sent. A save first passes the
 * checks that need no network, then packs the game and compares its signature with the last one
 * saved. A game with a folder is next matched with what the account holds, which may change its id
 * or name or stop the save. Only then is it sent, and the list and the player's state are written
 * after the server has agreed, so a failed save is tried again the next time.
 */
import { BUSY } from '../../common/build';
import type { SaveReply } from '../../common/games/my-games';
import { messageOf } from '../../common/message-of';
import type { ServerReply } from '../../common/server-reply';
import {
  type CollectedFiles,
  cameFromRoblox,
  collectFiles,
  isPlayable,
  PUBLISH_RECORD,
} from '../engines';
import type { AccountMemory } from './account-copy';
import {
  type AccountServices,
  GAME_MS,
  gamesOfAccount,
  numberOf,
  type Player,
  summariesOf,
} from './account-services';
import { textsDigest } from './account-state';
import { cutName, engineOf, type GameToList } from './game-list';
import { meetAccount } from './meet-account';
import { digest } from './versions';

export interface SaveOptions {
  memory?: AccountMemory | null;
  /** The player asked for it: also what has not changed, and also with auto-save off. */
  force?: boolean;
}

const SAFE = 'Your game is safe on this PC.';

/** Sends a game to the account, if it has changed since. A file of the game never changes by it. */
export async function saveGame(
  services: AccountServices,
  game: GameToList,
  { memory = null, force = false }: SaveOptions,
): Promise<SaveReply> {
  const { games, states } = services;
  // Comes first, so that with auto-save off nobody is asked to sign in for a save they did not
  // request.
  if (!force && !games.load().auto) return { ok: false, code: 'off' };
  const player = services.player();
  if (!player) {
    const text = 'Sign in (top right) to save your games to My Games.';
    return { ok: false, code: 'signed_out', text };
  }
  // Without the list nobody knows which of the account's games this one is.
  if (!games.readable) {
    return { ok: false, code: 'error', text: `Could not read your list of games. ${SAFE}` };
  }
  // A Roblox game counts as one without a folder: it goes without files and is not compared with
  // the account's copy.
  const root = game.engine === 'roblox' ? null : (game.root ?? null);
  if (root && cameFromRoblox(root)) {
    const text =
      'Games imported from Roblox stay on this PC (they are too big for My Games online). Use Export to copy one.';
    return { ok: false, code: 'imported', text };
  }
  // Asked before the folder is read, as a Build could be halfway through its files.
  if (services.isBuilding()) return { ...BUSY, code: 'building' };

  const id = games.idForKey(game.key);
  const entry = games.entry(id);
  let packed: PackedGame;
  try {
    packed = pack(game, cutName(game.name || entry?.name), root, memory);
  } catch (error) {
    return { ok: false, code: 'assets_not_saved', text: messageOf(error) };
  }
  // The list and this player's own state must both have the signature. The state is kept by user
  // name, so a save by one player does not count for another who signs in on the same PC.
  const isSaved =
    entry?.saved &&
    entry.sig === packed.sig &&
    states.read(player.username, id)?.sig === packed.sig;
  if (!force && isSaved) return { ok: true, unchanged: true, id };
  if (!root) return send(services, player, id, game, packed);

  // What the account has got from elsewhere must not be written over unseen.
  const list = await gamesOfAccount(services, player);
  if (!list.ok) return saveFailure(list);
  // The game may turn out to have another id on the account. From here on `met.id` counts, not
  // `id`.
  const met = await meetAccount(services, player, { id, root, summaries: summariesOf(list) });
  if (!met.ok) {
    return met.reply ? saveFailure(met.reply) : { ok: false, code: 'error', text: met.text };
  }
  if (met.behind) {
    const text = `“${packed.body.name}” was changed somewhere else. Press 🔨 Continue Build on it to get that.`;
    return { ok: true, unchanged: true, id, text };
  }
  // A new project, or a folder that somebody has emptied: nothing that an account should hold.
  if (!isPlayable(packed.body.files)) {
    // An automatic save passes over an empty project silently; only a player who asked is told why
    // nothing was saved.
    if (!force) return { ok: true, unchanged: true, id: met.id };
    return { ok: false, code: 'empty', text: 'Build something first, then save it.' };
  }
  const name = games.entry(met.id)?.name || packed.body.name;
  // Renamed meanwhile, here or on another device, or published on that one.
  if (name !== (entry?.name || packed.body.name) || met.record) {
    // The name is in the body and in the signature, so both are made anew together.
    packed = pack(game, name, root, memory);
  }
  return send(services, player, met.id, game, packed);
}

type PackedGame = ReturnType<typeof pack>;

/** What the account gets, and what tells whether that has changed. Raises what is wrong with a model. */
function pack(game: GameToList, name: string, root: string | null, memory: AccountMemory | null) {
  const collected: CollectedFiles = root ? collectFiles(root) : { files: {}, bytes: 0, big: false };
  const { files, binaryAssets = {}, big } = collected;
  const body = {
    engine: engineOf(game.engine),
    name,
    summary: memory?.summary ?? '',
    files,
    binary_assets: binaryAssets,
    memory: memory && {
      summary: memory.summary ?? '',
      style: memory.style ?? [],
      decisions: memory.decisions ?? [],
    },
  };
  // Covers all that makes a game differ, so a new name alone is a change. `rev` is left out: it is
  // new with each sending, and with it no two signatures would be equal.
  const sig = digest(JSON.stringify([body.engine, name, files, binaryAssets, body.memory]));
  return { body, sig, big };
}

/**
 * Sends the packed game and, once the server has taken it, writes down the state that later saves
 * compare with.
 */
async function send(
  { call, games, states, now }: AccountServices,
  player: Player,
  id: string,
  game: GameToList,
  { body, sig, big }: PackedGame,
): Promise<SaveReply> {
  // The publish record still goes to the account within the body, but it does not count among the
  // texts, so publishing alone does not make them look changed.
  const { [PUBLISH_RECORD]: _record, ...texts } = body.files;
  const same = textsDigest(texts);
  // Noted before the call, so that it is on record even if no reply comes.
  states.noteSent(player.username, id, same);
  // Taken once, so that the account and the state below have the same number.
  const rev = now();
  const reply = await call(`/sync/games/${id}`, {
    token: player.token,
    method: 'PUT',
    body: { ...body, rev },
    timeoutMs: GAME_MS,
  });
  if (!reply.ok) return saveFailure(reply);

  // Right after a save both sides hold the same texts, hence one digest for `there` and `here`.
  states.write(player.username, id, {
    updated: numberOf(reply.j.updated_at),
    name: body.name,
    rev,
    there: same,
    here: same,
    paths: Object.keys(texts),
    all: true,
    sig,
  });
  // A game that comes without its folder keeps the one that the list knows. The signature here is
  // the other half of what saveGame checks.
  games.noteSaved({
    id,
    engine: body.engine,
    key: game.key,
    root: game.root ?? games.entry(id)?.root ?? null,
    name: body.name,
    deleted: false,
    sig,
    saved: now(),
    updated: now(),
  });
  const text = big
    ? 'Saved to My Games (some very big files stay on this PC only).'
    : 'Saved to My Games.';
  return { ok: true, id, big, text };
}

/**
 * For 401 and 404 the text is fixed, whatever the server says; otherwise the server's own words go
 * before the general ones.
 */
function saveFailure({ status, j }: ServerReply): SaveReply {
  const text =
    status === 401
      ? 'Sign in again (top right) to save to My Games.'
      : status === 404
        ? `My Games saving is turned off right now. ${SAFE}`
        : j.error || `Could not save to My Games right now. ${SAFE}`;
  return { ok: false, code: j.code || 'error', status, text };
}
