import { cut } from '../../common/cut';
import { messageOf } from '../../common/message-of';

const SIGN_IN_AGAIN = 'Your Roblox sign-in ended. Sign in again.';

/** The first that fits tells the player what went wrong. */
const TEXTS: [fits: RegExp, text: string | null][] = [
  [/sign-in timed out/, 'The Roblox sign-in took too long. Press Import from Roblox to try again.'],
  [/access_denied/, 'Roblox sign-in was cancelled.'],
  [/not owner/, 'That game belongs to another account, so it was not imported.'],
  [
    /EOF|end of file|outside the bounds|lz4|zstd|middle of a value/,
    'The place did not arrive whole. Import it again.',
  ],
  // Roblox says 401 once the player has taken the sign-in back on its website.
  [/oauth 4\d\d|invalid_grant|not signed in|http 401/, SIGN_IN_AGAIN],
  [/fetch failed|^network:/, 'Roblox cannot be reached. Check your internet.'],
  [/^stopped$/, 'Stopped.'],
  // Written for the player already.
  [/port|sign-in/, null],
];
const LONGEST = 160;

export function friendly(error: unknown): string {
  const message = messageOf(error);
  const found = TEXTS.find(([fits]) => fits.test(message));
  return found ? (found[1] ?? message) : `Something went wrong: ${cut(message, LONGEST)}`;
}
