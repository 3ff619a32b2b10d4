import type { ConnInfo } from '../connection';
import type { UndoInfo } from '../undo';

/** The first line of a new game's chat. */
export const WELCOME = 'What are we building today? Pick a template or describe your game.';

/** Why nothing is built in Roblox between New project and a blank place. */
export const NEW_PLACE_FIRST =
  'Finish New project first: save your previous Studio place, open a separate Baseplate, and press New project to check it.';

/** What the player is asked before New project. */
export const CONFIRM_ROBLOX =
  'Save your current game in Roblox Studio first. Choose File > New and open a separate Baseplate, then connect that new place to Vellumo. Click Check new place when ready. Vellumo will not clear the old place.';
export const CONFIRM_GODOT =
  'Create a separate project folder? Your current game and its editor stay open and unchanged. After building, use Open in Godot for the new project; the old editor window still belongs to the old game.';

export interface NewGameReply {
  ok: boolean;
  text: string;
  code?: 'not_connected' | 'no_tool' | 'error' | 'new_place_required';
  state?: ConnInfo;
  welcome?: string;
  undo?: UndoInfo;
}

export interface TestPartReply {
  ok: boolean;
  text: string;
  tool?: string;
  code?: 'new_place_required';
}
