import { CONFIRM_GODOT, CONFIRM_ROBLOX } from '../games/new-game';

const IN_A_NEW_ONE =
  /^in\s+(?:a\s+)?(?:brand[ -]new|new|separate)\s+(?:[\w.-]+\s+){0,7}(?:game|project)\b/i;
const LEAD_IN = "(?:please|can you|could you|i want to|i want you to|let['’]s)";
const MAKE = '(?:make|create|build|start|generate)';
const ANOTHER = '(?:brand[ -]new|new|another|different)';
const MAKE_A_NEW_ONE = new RegExp(
  `^(?:${LEAD_IN}\\s+)?(?:${MAKE}\\s+(?:me\\s+)?(?:an?\\s+)?${ANOTHER}\\s+(?:\\w+\\s+){0,4}|new\\s+)(?:game|project)\\b`,
  'i',
);

/** The request asks for another game, not for a change of the open one. */
export function startsNewProject(text?: string): boolean {
  const request = (text ?? '').trim();
  return IN_A_NEW_ONE.test(request) || MAKE_A_NEW_ONE.test(request);
}

export function newGameConfirm(engine: string): string {
  return engine === 'godot' ? CONFIRM_GODOT : CONFIRM_ROBLOX;
}
