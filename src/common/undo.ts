import type { Engine } from './settings';

/** The open game's undo steps in short. */
export interface UndoInfo {
  count: number;
  /** Of the newest step; empty when there is none. */
  label: string;
  max: number;
}

export interface UndoResult {
  ok: boolean;
  /** The sentence for the player. */
  text: string;
  /** Of the step that is gone now. Absent while nothing was undone, or a part of it is still to do. */
  label?: string;
  restored?: number;
  removed?: number;
  /** Steps that can still be undone. */
  left?: number;
  /** Godot: paths that could not be changed. */
  problems?: string[];
  /** Roblox: Studio no longer has the step. */
  missing?: boolean;
}

/** What the main process is doing, for a page that was loaded anew meanwhile. */
interface WorkUnderWay {
  running: boolean;
  /** It is a Build, so Chat may go on beside it. */
  buildBusy: boolean;
  canContinue: boolean;
}

/** `engine` is the one whose game the steps belong to. */
export type UndoState = UndoInfo & { ok: true; engine: Engine; work?: WorkUnderWay };

export type UndoReply = UndoResult & { undo?: UndoInfo };
