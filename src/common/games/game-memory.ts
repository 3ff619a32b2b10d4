import type { GameEngine } from '../settings';

/** The memory goes to the AI as a block that begins so; a packed conversation finds it again by that. */
export const MEMORY_HEADER = '[Game memory, saved by the app';

/** The fields of the game memory that a player may edit; lists stand one item a line. */
export interface MemoryFields {
  summary: string;
  style: string;
  decisions: string;
  objects: string;
  scripts: string;
  recipes: string;
  history: string;
}

export interface MemoryView extends MemoryFields {
  name: string;
  engine: GameEngine;
  /** Length of the text that the AI reads. */
  chars: number;
  /** Milliseconds. */
  updated: number;
  empty: boolean;
}

/** Only the fields that changed, for the game that the panel showed. */
export interface MemoryEdit extends Partial<MemoryFields> {
  key: string;
}

export type MemoryReply =
  | {
      ok: true;
      /** Names the game; goes back with a save, so that it never lands in another one. */
      key: string;
      name: string;
      engine: GameEngine;
      where: string;
      view: MemoryView;
      text?: string;
    }
  | { ok: false; text: string };
