import type { Send } from '../../common/bridge';
import { BUSY } from '../../common/build';
import type { SaveReply } from '../../common/games/my-games';
import { messageOf } from '../../common/message-of';
import { type GameContext, gameName, memoryOf, type OpenGame } from '../build';
import { folderTrouble, hasLooseFiles, isGameFolder, isUndone } from '../engines';
import type { GameLibrary } from './library';

interface KeeperServices {
  library: GameLibrary;
  game: Pick<OpenGame, 'gameCtx' | 'gameEngine'>;
  isBuilding(): boolean;
  send: Send;
  log(line: string): void;
}

/** A game as My games lists it, with the name that its player gave it. */
function listed(game: GameContext) {
  const memory = memoryOf(game);
  return { ...game, name: gameName(game, memory), memory };
}

/** Nothing is left that a Build could change. */
function hasLostGame(root: string): boolean {
  return !isGameFolder(root) && !hasLooseFiles(root) && !isUndone(root);
}

/** Keeps the open game in My games: on the list, as versions, and on the account. */
export class GameKeeper {
  /** Why no version can be kept, as the player has read it. */
  private toldTrouble = '';

  constructor(private readonly services: KeeperServices) {}

  /** Puts the open game, which has just begun, on the list; null when none is open. */
  async registerOpenGame(): Promise<GameContext | null> {
    const { library, game } = this.services;
    const open = await game.gameCtx();
    if (!open) return null;
    library.games.begin(open);
    this.register(open);
    return open;
  }

  /**
   * The same for whoever is about to show the list: no event tells of it, or the list would be loaded
   * for ever. The folder in which nobody has begun a game yet is none.
   */
  async listOpenGame(): Promise<GameContext | null> {
    const { library, game } = this.services;
    const open = await game.gameCtx();
    if (!open) return null;
    const isBegun =
      !open.root || isGameFolder(open.root) || library.games.nameOf(open.key) !== undefined;
    if (!isBegun) return null;
    library.games.register(listed(open));
    return open;
  }

  /** A new game that is still empty is on the list, too: it is what the player has just begun. */
  async keepNewGame(): Promise<void> {
    const game = await this.registerOpenGame();
    if (game && !this.services.isBuilding()) await this.saveToAccount(game);
  }

  async keepImportedPage(): Promise<void> {
    const game = await this.registerOpenGame();
    if (!game) return;
    this.keepVersion(game, 'Imported');
    await this.saveToAccount(game);
  }

  async saveOpenGame(): Promise<SaveReply> {
    if (this.services.isBuilding()) return { ...BUSY, code: 'building' };
    const game = await this.services.game.gameCtx();
    return game
      ? this.saveToAccount(game, true)
      : { ok: false, text: 'Open or start a game first.' };
  }

  /** `force`: the player asked for it. Never fails. */
  async saveToAccount(game: GameContext, force = false): Promise<SaveReply> {
    const { library, send, log } = this.services;
    try {
      this.register(game);
      const { memory, ...kept } = listed(game);
      const reply = await library.account.save(kept, { memory, force });
      if (reply.ok && reply.id && !reply.unchanged) {
        send('mygames-changed', { id: reply.id, saved: true });
      }
      if (reply.ok) return reply;
      // A save brings a game back that was taken out of My games; whoever has none builds on it as well.
      if (reply.code === 'off' || reply.code === 'signed_out') {
        library.games.undelete(library.games.idForKey(game.key));
      } else log(`my games save: ${reply.text ?? reply.code}`);
      return reply;
    } catch (error) {
      return { ok: false, text: messageOf(error) };
    }
  }

  /**
   * Keeps the open game as it is now. A Roblox place keeps its history in Roblox Studio. `isBuilt`: a Build has
   * ended well. What one has left half done takes no other state's place on the account by itself.
   */
  async versionSnap(label: string, isBuilt = false): Promise<string | null> {
    const { library, game } = this.services;
    if (game.gameEngine() === 'roblox') return null;
    const open = await game.gameCtx();
    if (!open) return null;
    if (open.root && hasLostGame(open.root)) library.games.begin(open);
    if (isBuilt) library.account.noteWork(open.key);
    return this.keepVersion(open, label);
  }

  keepVersion(game: GameContext, label: string): string | null {
    const { library, send, log } = this.services;
    try {
      const id = library.games.idForKey(game.key);
      const v = game.root && library.versions.snapshot(id, game.root, label);
      this.toldTrouble = '';
      return v;
    } catch (error) {
      log(`versions: ${messageOf(error)}`);
      const trouble = folderTrouble(error);
      // Each Build keeps two.
      if (trouble !== this.toldTrouble) {
        send(
          'status',
          `⚠️ Your game is all there, but 🕘 Versions could not keep how it is now: ${trouble}`,
        );
      }
      this.toldTrouble = trouble;
      return null;
    }
  }

  private register(game: GameContext): void {
    const { library, send } = this.services;
    send('mygames-changed', { id: library.games.register(listed(game)) });
  }
}
