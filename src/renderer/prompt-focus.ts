import { bvl } from './bridge';
import { byId } from './elements';

/** A frame may have a game in it. */
const TYPING = 'input, textarea, select, iframe';

/**
 * Puts the typing cursor back into the prompt box, unless a dialog is open or the player types or plays
 * elsewhere. The main process gives the page the keyboard only while the window is the active one,
 * so this never takes it from another program; `fromMain`: it has just done so.
 */
export function refocusPrompt(fromMain = false): void {
  const dialogs = document.querySelectorAll('.overlay:not([hidden]), .vs-layer:not([hidden])');
  // The social panel may have been put away with a dialog of its own still open.
  if ([...dialogs].some((dialog) => dialog.checkVisibility())) return;
  const prompt = byId('prompt');
  const active = document.activeElement;
  if (active !== prompt && active?.matches(TYPING)) return;
  if (!fromMain) void bvl.refocus();
  prompt.focus();
}

/** As above, on the next turn: after a click or a key has done its own work. */
export function refocusPromptSoon(fromMain = false): void {
  setTimeout(() => refocusPrompt(fromMain));
}

/** The player is in the middle of a text, so the next key is not meant for what opens now. */
export function isTyping(): boolean {
  const active = document.activeElement;
  // An empty prompt box shows its placeholder.
  return active?.matches(TYPING) === true && !active.matches(':placeholder-shown');
}

/** Waits until the player has typed nothing for two seconds, and plays in no frame. */
export async function pauseInTyping(): Promise<void> {
  while (isTyping() && ((await typesOn()) || document.activeElement?.matches('iframe')));
}

/** Answers whether a key comes within two seconds. */
function typesOn(): Promise<boolean> {
  return new Promise((answer) => {
    const end = (isKey: boolean) => {
      clearTimeout(wait);
      removeEventListener('keydown', hear, true);
      answer(isKey);
    };
    const hear = () => end(true);
    const wait = setTimeout(end, 2000, false);
    addEventListener('keydown', hear, true);
  });
}
