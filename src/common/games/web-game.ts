/** The open web game, if there is one. */
export type WebGameState = { on: true; name: string; root: string } | { on: false };

export type WebImportReply =
  | {
      ok: true;
      name: string;
      root: string;
      removed: string[];
      /** Taken out with them, though the game was written for them: "p5.js". */
      libraries?: string[];
      /** The page asks for files that did not come along: "hero.png and jump.mp3". */
      missing?: string;
      state: WebGameState;
    }
  | { ok: false; text: string };

export interface WebPlayReply {
  ok: boolean;
  text: string;
}

export type WebCloseReply = { ok: true } | { ok: false; text: string };
