/*
 * Answers signed-in players who sync, rename or delete their saved games, or who share games for
 * others to build on. Each route reads its fields one by one from the body, because they can hold
 * anything, and hands checked values to the library or to the remixes. A rename goes to both of
 * them. Whatever is not found or not allowed comes back as a refusal, before anything is written.
 */
import type { Accounts } from '../accounts/accounts';
import { type ApiRequest, ok, type Routes, refuse, text } from '../http';
import type { TextCheck } from '../safety/words';
import type { Library } from './library';
import type { Remixes } from './remixes';

interface GameServices {
  accounts: Accounts;
  library: Library;
  remixes: Remixes;
  problemIn: TextCheck;
}

/**
 * Four to 80 letters, digits, underscores or hyphens, so an id holds no dot, slash or space.
 */
const GAME_ID = /^[\w-]{4,80}$/;
const PUBLISHED_ID = /^[a-z0-9]{6,12}$/;
/** Counted as a child does: an emoji is one. */
const NAME_MAX = 30;
/** All of one game, as it is sent. */
const GAME_BYTES = 12 * 1024 * 1024;
/**
 * Ids after the fortieth are dropped without an error; the answer has no entry for them.
 */
const CHECKS_MAX = 40;

const GONE = refuse(404, 'That game is not there any more.');

/** My games: what players keep on their accounts, what it is called, and who builds on it. */
export function gameRoutes({ accounts, library, remixes, problemIn }: GameServices): Routes {
  return {
    'GET /sync/games': accounts.signedIn((_request, account) =>
      // No phone talks to this server, so nobody has asked for a Roblox version there.
      ok({ games: library.list(account).map((game) => ({ ...game, roblox_asked_at: null })) }),
    ),

    'GET /sync/games/:id': accounts.signedIn(({ params }, account) => {
      const game = library.find(account, params.id!);
      if (!game) return GONE;
      // The library says binaryAssets and updatedAt where the client reads snake case. The other
      // fields have the same name on both sides and pass through.
      const { binaryAssets, updatedAt, ...rest } = game;
      return ok({ ...rest, binary_assets: binaryAssets, updated_at: updatedAt });
    }),

    'PUT /sync/games/:id': accounts.signedIn(({ params, bytes, body }, account) => {
      if (!GAME_ID.test(params.id!)) return refuse(400, 'That game cannot be saved.');
      // This measures the body as sent, with pictures in Base64, which adds a third: about 9 MiB
      // of pictures alone would fill the 12 MiB.
      if (bytes.length > GAME_BYTES) return refuse(413, 'This game is too big to save online.');
      const updatedAt = library.save(account, params.id!, {
        engine: text(body.engine) || 'godot',
        name: text(body.name).slice(0, 80) || 'My game',
        summary: text(body.summary),
        files: textsOf(body.files),
        binaryAssets: textsOf(body.binary_assets),
        memory: body.memory,
      });
      return ok({ updated_at: updatedAt });
    }),

    'DELETE /sync/games/:id': accounts.signedIn(({ params }, account) =>
      library.remove(account, params.id!) ? ok({}) : GONE,
    ),

    'POST /mygames/rename': accounts.signedIn(({ body }, account) => {
      const id = text(body.game_id);
      // "  My \n game " becomes "My game", and a name of nothing but spaces becomes empty, which
      // the next check refuses.
      const name = text(body.name).replace(/\s+/g, ' ').trim();
      if (!name) return refuse(400, 'Type a name for your game.');
      // Spreading splits by code point: a rocket emoji counts 1 here, where length would say 2.
      if ([...name].length > NAME_MAX) {
        return refuse(400, `That name is too long. Use up to ${NAME_MAX} letters.`);
      }
      const problem = problemIn(account, name);
      if (problem) return refuse(400, problem, { code: 'bad_text' });
      // The number of saved rows renamed. It is 0 for a game that was never synced, which is no
      // error: its published links are still renamed.
      const synced = library.rename(account, id, name);
      return ok({ name, synced, links: remixes.rename(account, id, name) });
    }),

    'GET /remix/mine': accounts.signedIn((_request, account) => ok(remixes.mine(account))),

    'GET /remix/check': accounts.signedIn(({ query }, account) => {
      const ids = (query.get('ids') ?? '').split(',').slice(0, CHECKS_MAX);
      const games = ids.map((id) => [id, { ok: remixes.mayBuildOn(account, id) }]);
      return ok({ games: Object.fromEntries(games) });
    }),

    'POST /remix/off': accounts.signedIn(({ body }, account) => {
      const id = text(body.game_id);
      if (!GAME_ID.test(id)) return GONE;
      // Only a literal true switches it off; a missing value or the text "true" switches it on.
      const off = body.off === true;
      remixes.switchOff(account, id, off);
      return ok({
        off,
        text: off
          ? 'Remix is off: nobody can build on this game.'
          : 'Remix is on: your friends can build on this game, and you get the credit.',
      });
    }),

    'POST /remix/src/:published': accounts.signedIn(({ params, body }, account) => {
      const source = {
        name: text(body.name).slice(0, 80),
        engine: body.engine === 'web' ? 'web' : 'godot',
        files: textsOf(body.files),
        binary_assets: textsOf(body.binary_assets),
      };
      const gameId = text(body.game_id);
      return remixes.keepSource(account, params.published!, gameId, source) ? ok({}) : GONE;
    }),

    'POST /remix/game/:published': accounts.signedIn((request, account) => {
      const { published } = request.params;
      // The id's form is tested first, so copy never sees a malformed one. Both failures get the
      // same refusal below.
      const copy =
        PUBLISHED_ID.test(published!) && remixes.copy(account, published!, newIdIn(request));
      return copy ? ok(copy) : refuse(403, 'You cannot build on this game.', { code: 'off' });
    }),
  };
}

/**
 * Takes the client's id if it fits GAME_ID, or else makes one from the clock: 1700000000000 gives
 * "pcrloyw3v28", which fits the pattern too.
 */
function newIdIn({ body }: ApiRequest): string {
  const id = text(body.new_id);
  return GAME_ID.test(id) ? id : `pcr${Date.now().toString(36)}`;
}

/**
 * Keeps only the entries whose value is a string: { a: "x", b: 3 } becomes { a: "x" }. Null needs
 * the truth test, since its typeof is "object" too; anything that is no object gives an empty
 * record.
 */
function textsOf(value: unknown): Record<string, string> {
  const entries = Object.entries(value && typeof value === 'object' ? value : {});
  return Object.fromEntries(entries.filter(([, each]) => typeof each === 'string'));
}
