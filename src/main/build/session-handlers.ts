import type { Handlers } from '../../common/bridge';
import { BUSY, IMPORTING } from '../../common/build';
import { estimateBasis, shareText } from '../../common/build-list';
import { messageOf } from '../../common/message-of';
import type { BuildSession } from '../ai';
import { type ChatServices, chat } from './chat';
import { type BuildUndo, type GameContext, gameName } from './game-context';

interface SessionHandlerServices extends ChatServices {
  /** The conversation about the engine's game. */
  session: BuildSession;
  undo: BuildUndo;
  /** The import from Roblox is just writing the open game. */
  isImporting(): boolean;
  /** Saves a game to the account, if it has changed. */
  saveToAccount(game: GameContext): Promise<unknown>;
  siteUrl: string;
  copyText(text: string): void;
}

/** What the page asks about the conversation and the open game, besides a Build. */
export function sessionHandlers(services: SessionHandlerServices) {
  const { game, state, session, undo, settings } = services;

  const undoLast = async () => {
    // Afterwards the place may hold nothing that its memory names.
    const ctx = await game.engineCtx();
    const result = await undo.undoLast();
    const { label } = result;
    if (label !== undefined) {
      session.addNote(
        `The user pressed "Undo last Build": everything the Build "${label}" changed was undone, so the game is back to how it was before it. Do not assume those changes still exist. Build them again only when the user asks.`,
      );
      await game.rememberUndo(ctx, label);
      // The player's other computers would go on with what was undone. No game is saved while it is held.
      if (ctx) setImmediate(() => void services.saveToAccount(ctx));
    }
    return result;
  };

  return {
    chat: (message) => chat(services, String(message ?? '').trim()),

    'new-chat': () => {
      if (state.building) return false;
      session.reset();
      return true;
    },

    'undo-info': () => ({
      ok: true,
      engine: game.curEngine(),
      ...undo.undoInfo(),
      work: {
        running: state.building,
        buildBusy: state.request !== '',
        canContinue: game.conversation().hasRun,
      },
    }),

    'undo-last': async () => {
      if (services.isImporting()) return IMPORTING;
      const release = state.hold();
      if (!release) return BUSY;
      try {
        return { ...(await undoLast()), undo: undo.undoInfo() };
      } catch (error) {
        const text = `Could not undo: ${messageOf(error)}`;
        return { ok: false, text, undo: undo.undoInfo() };
      } finally {
        release();
      }
    },

    'build-estimate': () => {
      const { useOwnKey: ownKey, ownerFree, costRate } = settings.publicSettings();
      return {
        ...estimateBasis(settings.buildCosts()),
        ownerFree: ownerFree && !ownKey,
        costRate: costRate && !ownKey,
        ownKey,
      };
    },

    'share-copy': async () => {
      const ctx = await game.gameCtx();
      const text = shareText(ctx ? gameName(ctx) : '', services.siteUrl);
      services.copyText(text);
      return { ok: true, text };
    },
  } satisfies Partial<Handlers>;
}
