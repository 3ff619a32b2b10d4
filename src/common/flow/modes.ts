/** Talking never builds: a Build needs its own mode and a press of its button. */
export type Mode = 'chat' | 'build';

export const MODES = {
  chat: {
    label: 'Send',
    placeholder: 'Ask or plan your game… (Enter sends)',
    hint: 'Chat mode: talk and plan. Nothing gets built.',
  },
  build: {
    label: 'Build',
    placeholder: 'Describe what to build, then press Build',
    hint: 'Build mode: press Build to build your game. Enter does not build.',
  },
} as const;

export function modeInfo(mode: string): (typeof MODES)[Mode] {
  return mode === 'build' ? MODES.build : MODES.chat;
}

/** What a key does in the prompt box. */
export function enterAction(
  mode: string,
  key: string,
  shift: boolean,
): 'send' | 'newline' | 'none' | 'newline-or-type' {
  if (key !== 'Enter') return 'newline-or-type';
  if (shift) return 'newline';
  return mode === 'build' ? 'none' : 'send';
}

/** What the main button does: in Build mode an empty box goes on with the last Build. */
export function primaryAction(mode: string, text?: string): 'chat' | 'build' | 'continue' {
  if (mode !== 'build') return 'chat';
  return text?.trim() ? 'build' : 'continue';
}

export function primaryEnabled(
  mode: string,
  { connected, running }: { connected: boolean; running: boolean },
): boolean {
  return !running && (mode !== 'build' || connected);
}

export function busyPlaceholder(mode: string): string {
  return mode === 'build'
    ? 'Building… you can type your next change now and press Continue Build when it finishes (Stop to change it now).'
    : 'Thinking… you can type your next message now.';
}
