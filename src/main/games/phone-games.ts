/*
 * Fetches the games that the signed-in account has saved, and turns one of them into a prompt for
 * a Roblox version. Both functions stop before any request when nobody is signed in, then ask
 * through the account services. A reply that failed becomes `ok: false` with a text to show, so
 * callers look at `ok` first.
 */
import { ID_RE, type PhoneGamesReply, type RobloxPromptReply } from '../../common/games/my-games';
import { accountCopy } from './account-copy';
import {
  type AccountServices,
  gameOfAccount,
  gamesOfAccount,
  summariesOf,
} from './account-services';
import { robloxPrompt } from './roblox-prompt';

type Services = Pick<AccountServices, 'call' | 'player'>;

/** The games of the account, first those of which the player wants a Roblox version. */
export async function listPhoneGames(services: Services): Promise<PhoneGamesReply> {
  const player = services.player();
  if (!player) {
    const text = 'Sign in (top right) to see the games you saved from your phone.';
    return { ok: false, code: 'signed_out', text };
  }
  const reply = await gamesOfAccount(services, player);
  if (reply.status === 401) {
    const text = 'Sign in again (top right) to see your phone games.';
    return { ok: false, code: 'signed_out', text };
  }
  if (!reply.ok) {
    const text =
      reply.status === 404
        ? 'Phone games are turned off right now. Please try again later.'
        : `Could not load your phone games. ${reply.j.error ?? ''}`;
    return { ok: false, text };
  }
  // Games with a later request for a Roblox version come first. One never asked for counts as 0,
  // and at a tie `||` goes on to the later update: two unasked games updated at 5 and 9 give the 9
  // first.
  const games = summariesOf(reply).sort(
    (a, b) =>
      (b.roblox_asked_at ?? 0) - (a.roblox_asked_at ?? 0) ||
      (b.updated_at ?? 0) - (a.updated_at ?? 0),
  );
  return { ok: true, games };
}

export async function phoneRobloxPrompt(
  services: Services,
  id: string,
): Promise<RobloxPromptReply> {
  const player = services.player();
  if (!player) return { ok: false, code: 'signed_out', text: 'Sign in (top right) first.' };
  if (!ID_RE.test(id)) return { ok: false, text: 'That game is not there any more.' };
  const reply = await gameOfAccount(services, player, id);
  if (!reply.ok) {
    const text =
      reply.status === 404
        ? 'That game is not saved to your account any more.'
        : `Could not open that phone game. ${reply.j.error ?? ''}`;
    return { ok: false, text };
  }
  // The empty `binary_assets` stands after the spread, so it replaces whatever the reply held
  // there.
  const game = accountCopy({ ...reply.j, binary_assets: {} });
  return { ok: true, name: game.name, prompt: robloxPrompt(game) };
}
