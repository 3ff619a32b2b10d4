import type { Account, Accounts } from '../accounts/accounts';

/** What is wrong with pictures, in words for whoever sent them; null when others may see them. */
export type PictureCheck = (sender: Account, pictures: string[]) => Promise<string | null>;

/** An AI model that sees. */
interface Eyes {
  /** Null when it could not look. */
  isFitForChildren(pictures: string[]): Promise<boolean | null>;
}

const REFUSED = 'Our safety check said no to that picture. Try a different one.';
const GONE = 'Your account is not there any more.';

/**
 * Looks at pictures (data addresses, or frames of one video) before anybody else sees them. Only a
 * provider whose model sees can do that: without one they pass, and the log says that nobody looked.
 */
export function createPictureCheck(
  accounts: Accounts,
  provider: Eyes | undefined,
  log: (line: string) => void,
): PictureCheck {
  return async (sender, pictures) => {
    const isFit = (await provider?.isFitForChildren(pictures)) ?? null;
    if (isFit === null) {
      log('Safety: nobody looked at an uploaded picture, since no AI model that sees is set.');
    }
    // Looking takes a while, and who has deleted their account meanwhile was told that all of it is gone.
    if (!accounts.isThere(sender)) return GONE;
    return isFit === false ? REFUSED : null;
  };
}
