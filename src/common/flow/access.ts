import type { Engine } from '../settings';

/** What decides whether the AI may be asked, and who pays for it. */
export interface AiState {
  connected: boolean;
  signedIn: boolean;
  /** The owner's own AI key is switched on. */
  useOwnKey: boolean;
  /** An own key is saved. */
  hasKey: boolean;
  engine: Engine;
}

interface ChecklistItem {
  id: 'folder' | 'studio' | 'key' | 'account';
  label: string;
  done: boolean;
}

/** The actions that ask the AI. */
export const NEEDS_KEY: readonly string[] = ['chat', 'build', 'continue', 'template'];

export function ready({ useOwnKey, hasKey, signedIn }: AiState): boolean {
  return useOwnKey ? hasKey : signedIn;
}

/** The two things to do before the first Build. */
export function checklist(state: AiState): [ChecklistItem, ChecklistItem] {
  return [
    state.engine === 'godot'
      ? { id: 'folder', label: 'Project folder ready', done: state.connected }
      : { id: 'studio', label: 'Studio connected', done: state.connected },
    state.useOwnKey
      ? { id: 'key', label: 'AI key added', done: state.hasKey }
      : { id: 'account', label: 'Signed in', done: state.signedIn },
  ];
}
