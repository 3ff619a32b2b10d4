import { onAccountChange } from '../state';
import { startAttaching } from './attach-controls';
import { startMaking } from './make-picture';
import * as rules from './media-rules';
import { prepare } from './prepare';
import { refreshPictures } from './status';

export { setAttachment } from './attachment';
export { makePictureFor } from './make-picture';
export { refreshPictures } from './status';
export { stopReading, takePicture } from './take-picture';

/** The rules for what may be attached; other hosts of them find them on the page. */
export const BvlMedia = { ...rules, prepare };

/** What the player shows to the AI, and pictures made for the game. */
export function startPictures(addToPrompt: (note: string) => void): void {
  startMaking(addToPrompt);
  startAttaching();
  onAccountChange(refreshPictures);
}
