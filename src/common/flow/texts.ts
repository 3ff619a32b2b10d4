import type { BuildResult } from '../build';

/** The big card after a Build that the AI really finished, by engine. */
export const FINISH = {
  godot:
    'All done! 🎉 Press ▶ Play (or F5 in Godot) to launch it and see it! If Godot asks to reload, click Reload.',
  roblox: 'All done! 🎉 Press F5 in Roblox Studio (or the Play button) to try your game!',
} as const;

/** A web game plays in the application itself, whatever engine waits behind it. */
const FINISH_WEB = 'All done! 🎉 Press ▶ Play to try your game!';

export const ENGINE_LABELS = { roblox: 'Roblox Studio', godot: 'Godot 4 Web' } as const;

/** Null also when mistakes are left, or when Stop came before the game was checked. */
export function finishText(
  engine: string,
  result: Partial<BuildResult> | null | undefined,
): string | null {
  if (!result?.ok || !result.done || result.stopped || result.check?.left) return null;
  if (result.web) return FINISH_WEB;
  return engine === 'godot' ? FINISH.godot : FINISH.roblox;
}

export function continueText(text?: string): string {
  return (text ?? '').trim();
}

const CONTINUE =
  /^(?:please\s+)?(?:continue(?: building| (?:the )?build(?:ing)?)?|keep (?:going|building)|(?:go|carry) on|resume)(?:\s+please)?[\s.!]*$/i;

/** The player asks in words for what Continue Build does. */
export function isContinueWord(text?: string): boolean {
  return CONTINUE.test((text ?? '').trim());
}
