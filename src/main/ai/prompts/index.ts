import type { GameEngine } from '../../../common/settings';
import { CHAT_KIT_NOTE, CHAT_PROMPT } from './chat';
import { FAST_GODOT_PROMPT, FAST_ROBLOX_PROMPT } from './fast';
import { GODOT_PROMPT } from './godot';
import { ROBLOX_PROMPT } from './roblox';
import { SHARING } from './rules';
import { QUICK_FIX_NOTE } from './turns';
import { WEB_PROMPT } from './web';

export {
  CUT_OFF_NOTE,
  changeRequest,
  EMPTY_REPLY_TEXT,
  FAST_BROKE_OFF,
  FAST_OUT_OF_STEPS,
  GIVE_UP_TEXT,
  NEVER_BEGUN_NOTE,
  partlyBuiltNote,
  QUICK_FIX_START,
  roundsLeftNote,
  stagesAheadNote,
} from './turns';

interface EngineTexts {
  /** The system prompt of every Build. */
  system: string;
  /** The hidden user turn of Continue Build. */
  continuePrompt: string;
  /** Follows the Chat prompt. */
  chatNote: string;
  /** Stands before the typed text of a quick fix. */
  quickFixNote: string;
}

export const ENGINES: Record<GameEngine, EngineTexts> = {
  roblox: {
    system: ROBLOX_PROMPT,
    continuePrompt:
      'Continue building exactly where you left off (check the game tree as needed). Do not start over.',
    chatNote: 'The user is making a Roblox game in Roblox Studio.',
    quickFixNote: QUICK_FIX_NOTE.roblox,
  },
  godot: {
    system: GODOT_PROMPT,
    continuePrompt:
      'Continue building exactly where you left off (list_files / read_file what you need). Do not start over. Then run check_project and run_game until they are clean.',
    chatNote: `This is a Godot 4 game for the Web. ${SHARING}`,
    quickFixNote: QUICK_FIX_NOTE.godot,
  },
  web: {
    system: WEB_PROMPT,
    continuePrompt:
      'Continue building exactly where you left off (read index.html first). Do not start over. Then run check_page until it is clean.',
    chatNote:
      'The user is making a web game: one index.html with its page, styles and scripts that runs in the browser with no internet. It cannot be published yet.',
    quickFixNote: QUICK_FIX_NOTE.web,
  },
};

export function engineKey(engine: unknown): GameEngine {
  return engine === 'godot' || engine === 'web' ? engine : 'roblox';
}

export const engineOf = (engine: unknown): EngineTexts => ENGINES[engineKey(engine)];

const FAST_PROMPTS: Record<GameEngine, string> = {
  roblox: FAST_ROBLOX_PROMPT,
  godot: FAST_GODOT_PROMPT,
  web: WEB_PROMPT,
};

export const fastSystem = (engine: unknown): string => FAST_PROMPTS[engineKey(engine)];

/** `kitGuidance` is the model kit's text, when the open game's connection offers one. */
export function chatSystem(engine: unknown, kitGuidance?: string): string {
  const prompt = `${CHAT_PROMPT}\n${engineOf(engine).chatNote}`;
  return kitGuidance ? `${prompt}\n\n${kitGuidance}\n${CHAT_KIT_NOTE}` : prompt;
}
