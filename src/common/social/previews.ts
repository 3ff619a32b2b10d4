import type { PersonSummary } from './people';

/** What a link to a game or post shows in its place. */
export type LinkPreview =
  | {
      kind: 'game';
      gone?: false;
      title: string;
      by?: string;
      thumb?: string;
      play: string;
    }
  | {
      kind: 'post';
      gone?: false;
      id: number;
      author: PersonSummary;
      text: string;
      game?: { title: string; thumb?: string; play?: string };
    }
  /** Not there any more, or not for this viewer; `text` says so. */
  | { kind: 'game' | 'post'; gone: true; text: string };
