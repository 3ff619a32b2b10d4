import type { ConnInfo } from '../connection';
import type { Engine } from '../settings';

/** A ready-to-play game as its card shows it. */
export interface StarterCard {
  id: string;
  label: string;
  emoji: string;
  blurb: string;
  /** Its picture, seen from the page. */
  thumb: string;
}

export interface StarterInfo {
  engine: Engine;
  /** Nobody has begun a game in the open Godot folder. */
  empty: boolean;
  /** How many games are on this computer's list, those taken off it too. */
  games: number;
  /** The game of the one-click start. */
  first: string;
  cards: StarterCard[];
}

export type StarterReply =
  | { ok: true; root: string; name: string; state: ConnInfo; id: string; text: string }
  | { ok: false; text: string };
