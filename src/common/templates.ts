import type { BuildResult } from './build';
import type { ConnInfo } from './connection';
import type { GodotRunResult } from './godot-run';
import type { Engine } from './settings';

/** A card of the templates shelf. What the AI is asked never leaves the main process this way. */
export interface TemplateInfo {
  id: string;
  engine: Engine;
  label: string;
  emoji: string;
  description: string;
  /** Opened as it is, without the AI. */
  localStarter: boolean;
  stageTitles: string[];
}

export interface TemplateOptions {
  /** Open the Godot editor on a local starter. */
  openEditor?: boolean;
}

/** What happens while a template is built. `text` is the line to show. */
export type TemplateProgress =
  | { type: 'stage'; index: number; total: number; title: string; prompt: string; text: string }
  | { type: 'continue'; index: number; total: number; text: string }
  | { type: 'note'; index?: number; total?: number; text: string }
  | { type: 'done'; total: number; text: string };

export interface TemplateResult extends BuildResult {
  localStarter?: true;
  /** The folder of a local starter. */
  root?: string;
  /** The engine's state with that folder open. */
  state?: ConnInfo;
  /** Null when the editor was not asked for. */
  editor?: GodotRunResult | null;
  charged_usd?: 0;
}
