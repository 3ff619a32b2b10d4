/** What came of a check, a test run, a picture, Play or the Godot editor. */
export interface GodotRunResult {
  ok: boolean;
  /** A report for the AI, or words for the player. */
  text: string;
  /** Distinct errors and warnings in the game. */
  errors?: number;
  warnings?: number;
  /** There is no Godot program yet. */
  notInstalled?: true;
  /** The picture that was taken. */
  file?: string;
  /** A new editor window opened. */
  editor?: true;
  /** The project that the editor has open. */
  root?: string;
}

/** A service of the application that a played game may ask for. */
export type GameAction = 'music' | 'avatar' | 'pool' | 'chess';
