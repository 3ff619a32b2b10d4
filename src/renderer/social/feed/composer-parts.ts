import { mediaDialog } from '../media/media-dialog';
import { videoHint } from '../media/outside-card';
import type { Panel } from '../panel';

/** What other areas bring into the composer. A piece that stands is imported here; null leaves it out. */
interface ComposerParts {
  /** Chooses pictures or a video for the friends' feeds. */
  mediaDlg: ((panel: Panel) => unknown) | null;
  /** What becomes of the video links in a text; empty when it has none. */
  videoHint: ((text: string) => string) | null;
}

export const composerParts: ComposerParts = {
  mediaDlg: (panel) => mediaDialog(panel),
  videoHint,
};
