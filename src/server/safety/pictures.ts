import type { PictureProvider } from '../pictures/provider';

/** What is wrong with pictures, in words for whoever sent them; null when others may see them. */
export type PictureCheck = (pictures: string[]) => Promise<string | null>;

const REFUSED = 'Our safety check said no to that picture. Try a different one.';

/**
 * Looks at pictures (data addresses, or frames of one video) before anybody else sees them. Only a
 * provider whose model sees can do that: without one they pass, and the log says that nobody looked.
 */
export function createPictureCheck(
  provider: PictureProvider | undefined,
  log: (line: string) => void,
): PictureCheck {
  return async (pictures) => {
    const isFit = (await provider?.isFitForChildren(pictures)) ?? null;
    if (isFit === null) {
      log('Safety: nobody looked at an uploaded picture, since no AI model that sees is set.');
    }
    return isFit === false ? REFUSED : null;
  };
}
