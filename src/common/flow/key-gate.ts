import { type AiState, NEEDS_KEY, ready } from './access';

/** Stands before every action that asks the AI, and remembers the last one until access is ready. */
interface KeyGate {
  /** Runs the action now, or answers "panel" and runs it after `saved()`. */
  request<T>(action: string, run: () => T): T | 'panel';
  /** A sign-in or a key has come: the waiting action runs, once. */
  saved(): unknown;
  /** The player gave up: the waiting action is forgotten. */
  cancel(): void;
  openSettings<T>(open: () => T): T;
  readonly pending: (() => unknown) | null;
}

export function createKeyGate(
  state: () => AiState,
  openPanel: (action: string, kind: 'key' | 'signin') => void,
  closePanel: () => void,
): KeyGate {
  let pending: (() => unknown) | null = null;
  return {
    request(action, run) {
      const now = state();
      if (!NEEDS_KEY.includes(action) || ready(now)) {
        pending = null;
        return run();
      }
      pending = run;
      openPanel(action, now.useOwnKey ? 'key' : 'signin');
      return 'panel';
    },
    saved() {
      closePanel();
      const run = pending;
      pending = null;
      return run && ready(state()) ? run() : undefined;
    },
    cancel() {
      pending = null;
      closePanel();
    },
    openSettings: (open) => open(),
    get pending() {
      return pending;
    },
  };
}
