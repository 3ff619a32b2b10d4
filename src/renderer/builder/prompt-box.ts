import { byId } from '../elements';

/** Where the player types. It is never switched off: what is typed during a Build waits in it. */
export const promptBox = byId('prompt', HTMLTextAreaElement);

export function typedText(): string {
  return promptBox.value.trim();
}

/** Takes what was typed out of the box, to send it. */
export function emptyPrompt(): void {
  setText('');
}

/** Puts a text back for another try; never over something that the player has typed since. */
export function giveBack(text: string): void {
  if (text && !promptBox.value) setText(text);
}

/** Gives a refused text back and marks it, so that the next words typed here take its place. */
export function giveBackMarked(text: string): void {
  if (promptBox.value) return;
  setText(text);
  // Not by `select()`, which would take the keyboard from whoever writes elsewhere meanwhile.
  promptBox.setSelectionRange(0, promptBox.value.length);
}

/** Adds something below what stands there. */
export function addText(more: string): void {
  const typed = typedText();
  setText(typed ? `${typed}\n\n${more}` : more);
}

/** Runs at every change of the text, typed or not. */
export function onPromptChange(draw: () => void): void {
  promptBox.addEventListener('input', draw);
}

export function setText(text: string): void {
  promptBox.value = text;
  promptBox.dispatchEvent(new Event('input'));
}
