import type { Panel } from '../panel';

/** What other areas bring into the composer. A piece that stands is imported here; null leaves it out. */
interface ComposerParts {
  /** Chooses pictures or a video to post, into a group when one is given. */
  mediaDlg: ((panel: Panel, group?: number | null) => unknown) | null;
  /** What becomes of the video links in a text; empty when it has none. */
  videoHint: ((text: string) => string) | null;
}

export const composerParts: ComposerParts = {
  mediaDlg: null,
  videoHint: null,
};
