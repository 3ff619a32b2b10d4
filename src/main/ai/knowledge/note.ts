export interface Note {
  id: string;
  engine: 'roblox' | 'godot';
  title: string;
  /** Lifts ready-made kits above general advice that matches as well. */
  boost?: number;
  keys: RegExp;
  text: string;
}
