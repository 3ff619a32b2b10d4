import { setTimeout as wait } from 'node:timers/promises';
import { cut } from '../../common/cut';
import {
  type AccountGameSummary,
  type DeleteReply,
  ID_RE,
  type MyGamesCard,
  type MyGamesList,
  type RemixCredit,
  type RenameReply,
  type SaveReply,
} from '../../common/games/my-games';
import { messageOf } from '../../common/message-of';
import { isRecord } from '../../common/record';
import type { ServerReply } from '../../common/server-reply';
import type { GameEngine } from '../../common/settings';
import { fillNewGame, folderTrouble, gameTexts, isGameFolder, isWebFolder } from '../engines';
import { type AccountCopy, type AccountMemory, accountCopy, writeCopy } from './account-copy';
import {
  type AccountServices,
  gameOfAccount,
  gamesOfAccount,
  LIST_MS,
  numberOf,
  type Player,
  summariesOf,
} from './account-services';
import { textsDigest } from './account-state';
import { cutName, folderIn, type GameToList, idFor, type MyGamesEntry, newId } from './game-list';
import { giveId, meetAccount } from './meet-account';
import { type SaveOptions, saveGame } from './save-game';

type FetchedGame =
  | { ok: true; root: string; name?: string; memory?: AccountMemory | null; engine?: GameEngine }
  | { ok: false; text: string };

interface CaughtUp {
  id: string;
  taken?: AccountCopy;
  lost?: true;
}

const RENAME_MS = 15_000;
const SOON_MS = 5000;
const SENT_NAME_MAX = 200;

/** The games of this computer together with those of the player's account. */
export class AccountGames {
  /** What is under way with each game: one thing at a time. */
  private readonly lines = new Map<string, Promise<unknown>>();
  /** What is on its way to the account, which was asked for news right before. */
  private readonly saving = new Set<string>();

  constructor(private readonly services: AccountServices) {}

  /** Never fails: without the account it has the games of this computer. */
  async list(): Promise<MyGamesList> {
    const { games } = this.services;
    const player = this.services.player();
    const reply = player && (await gamesOfAccount(this.services, player));
    const summaries = reply?.ok ? summariesOf(reply) : [];
    if (player) await this.partNamesakes(player, summaries);
    const remixes = player && reply?.ok ? await this.remixes(player) : null;

    const { auto, games: entries } = games.load();
    const onAccount = new Set(summaries.map(({ id }) => id));
    const cards = [
      ...summaries.map((summary) => accountCard(summary, entries[summary.id])),
      ...Object.values(entries)
        .filter((entry) => !onAccount.has(entry.id) && !entry.deleted && isHere(entry))
        .map(ownCard),
    ];
    return {
      ok: true,
      signedIn: player !== null,
      auto,
      note: listNote(reply),
      games: cards
        .map((card) => ({
          ...card,
          remix: remixes?.credits[card.id] ?? entries[card.id]?.remix ?? null,
          remixOff: remixes?.off.includes(card.id) ?? false,
          remixKnown: remixes !== null,
        }))
        .sort((a, b) => b.updated - a.updated),
    };
  }

  /** The server decides whether a name is fit for others to read. */
  async renameGame(id: string, name: string): Promise<RenameReply> {
    if (!ID_RE.test(id)) return { ok: false, text: 'That game was not found.' };
    const player = this.services.player();
    if (!player) {
      const text = 'Sign in (top right) to rename your game.';
      return { ok: false, code: 'signed_out', text };
    }
    // Behind a save that is under way, which would bring the old name back.
    return this.inLine(id, async () => {
      const wanted = cut(name, SENT_NAME_MAX);
      const { ok, j } = await this.services.call('/mygames/rename', {
        token: player.token,
        method: 'POST',
        body: { game_id: id, name: wanted },
        timeoutMs: RENAME_MS,
      });
      if (!ok) {
        const text = j.error || 'Could not rename it. Check your internet.';
        return { ok, ...(j.code && { code: j.code }), text };
      }
      const accepted = String(j.name || wanted);
      this.services.games.rename(id, accepted);
      return {
        ok,
        id,
        name: accepted,
        synced: numberOf(j.synced) ?? 0,
        links: numberOf(j.links) ?? 0,
        text: `Renamed to “${accepted}”.`,
      };
    });
  }

  /** Takes a game out of My games. Its files stay. */
  async remove(id: string): Promise<DeleteReply> {
    if (!ID_RE.test(id)) return { ok: false, text: 'That game is not there any more.' };
    // Behind a save that is under way, which would bring the game back.
    return this.inLine(id, async () => {
      const { games, states, call } = this.services;
      const player = this.services.player();
      const token = player?.token;
      const reply =
        token && (await call(`/sync/games/${id}`, { token, method: 'DELETE', timeoutMs: LIST_MS }));
      if (reply && !reply.ok && reply.status !== 404) {
        const text = reply.j.error || 'Could not delete it right now. Please try again.';
        return { ok: false, text };
      }
      games.edit(id, { deleted: true, sig: null, saved: null });
      if (player) states.noteUnsent(player.username, id, false);
      return { ok: true, folder: games.entry(id)?.root ?? null };
    });
  }

  /** Never fails: what is against it is the answer. */
  save(game: GameToList, options: SaveOptions = {}): Promise<SaveReply> {
    const { games, states } = this.services;
    const id = games.idForKey(game.key);
    return this.inLine(id, async () => {
      const player = this.services.player();
      this.saving.add(id);
      const reply: SaveReply = await saveGame(this.services, game, options).catch((error) => {
        return { ok: false, code: 'error', text: messageOf(error) };
      });
      this.saving.delete(id);
      // What cannot be saved at all, such as a game that is too big, is not sent again and again.
      const goesLater = !reply.ok && isForNow(reply);
      if (player) states.noteUnsent(player.username, games.idForKey(game.key), goesLater);
      return reply;
    });
  }

  /** The player has built on a game of this computer: a power cut or a dead line may keep that from the account. */
  noteWork(key: string): void {
    const { games, states, player } = this.services;
    const username = player()?.username;
    if (username !== undefined) states.noteUnsent(username, games.idForKey(key), true);
  }

  /** The games whose last Build the player's account may lack. */
  unsent(): string[] {
    const { games, states } = this.services;
    const player = this.services.player()?.username;
    if (player === undefined) return [];
    return states.ids(player).filter((id) => {
      if (!states.read(player, id)?.unsent) return false;
      const entry = games.entry(id);
      const root = folderIn(entry);
      // What was deleted, or undone to nothing, does not come back by itself.
      return root && !entry!.deleted && isGameFolder(root);
    });
  }

  /** Brings a game of the account to this computer, into the folder that `makeFolder` makes. */
  async fetchToFolder(id: string, makeFolder: () => string): Promise<FetchedGame> {
    const here = this.services.games.folderOf(id);
    // A second press waits for the first one's folder.
    return here ? { ok: true, root: here } : this.inLine(id, () => this.fetch(id, makeFolder));
  }

  private async fetch(id: string, makeFolder: () => string): Promise<FetchedGame> {
    const { games, states, completeCopy } = this.services;
    const here = games.folderOf(id);
    if (here) return { ok: true, root: here };
    const player = this.services.player();
    if (!player) return { ok: false, text: 'Sign in (top right) first.' };
    const reply = await gameOfAccount(this.services, player, id);
    if (reply.status === 404) return { ok: false, text: 'That game is not in My Games any more.' };
    if (!reply.ok) return { ok: false, text: 'Could not open that game right now.' };

    try {
      const copy = accountCopy(reply.j);
      const { engine, name, memory } = copy;
      if (engine === 'roblox') {
        return { ok: false, text: 'That is a Roblox game. Open it in Roblox Studio.' };
      }
      const root = makeFolder();
      // All of it is still on the account.
      fillNewGame(root, () => {
        writeCopy(root, copy);
        completeCopy?.(root);
      });
      // A website from the phone is a web game here. Of more than its page, a save would lose the rest.
      const isPage = isWebFolder(root) && Object.keys(copy.files).length === 1;
      states.leaveTo(player.username, id);
      games.adopt(id, root, name, isPage ? 'web' : engine);
      this.noteCopy(player, id, root, copy, numberOf(reply.j.updated_at));
      return { ok: true, root, name, memory, engine };
    } catch (error) {
      return { ok: false, text: `Could not bring that game here: ${folderTrouble(error)}` };
    }
  }

  /**
   * Before a game of this computer is opened or built on: brings what was changed on the phone or on
   * another computer since. Without the internet the game stays as it is; where somebody `waits` for it,
   * soon.
   */
  async catchUp(
    id: string,
    { waits = false, isBuilding = this.services.isBuilding } = {},
  ): Promise<CaughtUp> {
    const player = this.services.player();
    const root = this.services.games.folderOf(id);
    if (!player || !root || (waits && this.saving.has(id))) return { id };
    let isAnswered = false;
    let isLate = false;
    const work = this.inLine(id, async (): Promise<CaughtUp> => {
      const list = await gamesOfAccount(this.services, player);
      if (!list.ok || isLate) return { id };
      isAnswered = true;
      const meeting = { id, root, summaries: summariesOf(list), mayTake: true };
      const met = await meetAccount({ ...this.services, isBuilding }, player, meeting);
      if (met.ok) return met;
      this.services.log(`my games: ${met.text}`);
      return { id };
    });
    if (!waits) return work;
    const end = wait(SOON_MS, undefined, { ref: false }).then(() => {
      isLate = !isAnswered;
      return isLate ? { id } : work;
    });
    return Promise.race([work, end]);
  }

  /**
   * The ids of two accounts may be the same for different games. Whoever is signed in has theirs: those of
   * a brother or sister get others meanwhile.
   */
  async takeIdsBack(): Promise<void> {
    // What is under way notes its end under the id that it began with.
    while (this.lines.size > 0) await Promise.allSettled(this.lines.values());
    const { games, versions, states } = this.services;
    const player = this.services.player()?.username;
    if (player === undefined) return;
    for (const { id, key = '', root } of Object.values(games.load().games)) {
      const before = idFor(key);
      const note = states.read(player, before);
      if (id === before || !root || !note) continue;
      // Earlier applications left the note to the game that got the id.
      const texts = [gameTexts(root).files, ...versions.texts(id)];
      const found = texts.findIndex((files) => textsDigest(files) === note.here);
      if (found < 0) continue;
      // Where more was built since, nobody knows by whom: the player's own state is on the account.
      const isSame = found === 0 && !states.read(player, id);
      states.moveNote(player, before, isSame ? id : newId());
    }
    const ids = states.ids(player);
    for (const id of ids) {
      const as = states.read(player, id)?.as;
      if (!as || !games.folderOf(id)) continue;
      const other = states.read(player, as);
      // Brought here from the account once more.
      if (other?.there && !other.as) continue;
      // What makes room for it may have an id to take back, too.
      if (games.entry(as)) ids.push(giveId(this.services, as));
      giveId(this.services, id, as);
    }
  }

  /** Remembers a game that was just written as the one that the account holds. */
  noteCopy(
    player: Player,
    id: string,
    root: string,
    { name, files }: Pick<AccountCopy, 'name' | 'files'>,
    updated: number | null,
  ): void {
    this.services.states.write(player.username, id, {
      updated,
      name,
      there: textsDigest(files),
      // Not the same, where a file may not be written here.
      here: textsDigest(gameTexts(root).files),
      paths: Object.keys(files),
      all: true,
    });
  }

  /**
   * Computers whose users have the same name give their first games one id. A game that this account
   * does not know gets another one when the account has a different game under it.
   */
  private async partNamesakes(player: Player, summaries: AccountGameSummary[]): Promise<void> {
    const { games, states } = this.services;
    for (const { id } of summaries) {
      const root = games.folderOf(id);
      if (!root || states.read(player.username, id)?.there) continue;
      await this.inLine(id, () => meetAccount(this.services, player, { id, root, summaries }));
    }
  }

  private async remixes({ token }: Player) {
    const { ok, j } = await this.services.call('/remix/mine', { token, timeoutMs: LIST_MS });
    if (!ok) return null;
    return {
      credits: (isRecord(j.credits) ? j.credits : {}) as Record<string, RemixCredit | undefined>,
      off: Array.isArray(j.off) ? j.off : [],
    };
  }

  private inLine<Result>(id: string, work: () => Promise<Result>): Promise<Result> {
    const before = this.lines.get(id) ?? Promise.resolve();
    const mine = before.then(work, work);
    this.lines.set(id, mine);
    const leave = () => {
      if (this.lines.get(id) === mine) this.lines.delete(id);
    };
    mine.then(leave, leave);
    return mine;
  }
}

/** No line, a server in trouble, a sign-in that has ended, or a Build that has only just begun. */
function isForNow({ code, status = 400 }: Extract<SaveReply, { ok: false }>): boolean {
  return code === 'building' || status === 0 || status === 401 || status >= 500;
}

type Card = Omit<MyGamesCard, 'remix' | 'remixOff' | 'remixKnown'>;

function accountCard(summary: AccountGameSummary, entry: MyGamesEntry | undefined): Card {
  const { id, name, engine, updated_at, roblox_asked_at } = summary;
  return {
    id,
    name: name || cutName(entry?.name),
    engine: engine || 'godot',
    from: id.startsWith('pc') ? 'pc' : 'phone',
    updated: Math.max(updated_at || 0, entry?.updated ?? 0),
    saved: true,
    here: entry?.engine === 'roblox' || folderIn(entry) !== null,
    robloxAsked: Boolean(roblox_asked_at),
  };
}

function ownCard({ id, name, engine = 'godot', updated = 0 }: MyGamesEntry): Card {
  return {
    id,
    name: cutName(name),
    engine,
    from: 'pc',
    updated,
    saved: false,
    here: true,
    robloxAsked: false,
  };
}

/** It can be shown although no account holds it. */
function isHere(entry: MyGamesEntry): boolean {
  return entry.engine === 'roblox' || !entry.root || folderIn(entry) !== null;
}

function listNote(reply: ServerReply | null): string {
  if (!reply) {
    return 'Sign in (top right) to see your phone games here too and keep your games safe.';
  }
  if (reply.ok || reply.status === 404) return '';
  return reply.status === 401
    ? 'Sign in again (top right) to see the games on your account.'
    : 'Could not reach your account. Showing the games on this PC.';
}
