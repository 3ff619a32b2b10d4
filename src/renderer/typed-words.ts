/** What the player last made of a text, and not the program. */
const typed = new WeakMap<EventTarget, string>();

function note({ target }: Event): void {
  if (isText(target)) typed.set(target, target.value);
}

const isText = (target: unknown): target is HTMLInputElement | HTMLTextAreaElement =>
  target instanceof HTMLTextAreaElement ||
  (target instanceof HTMLInputElement && target.selectionStart !== null);

/** To be called by whoever asks `leaveWords`, before anybody types there. */
export function followWords(): void {
  // Added again, it stays one.
  document.addEventListener('input', note, true);
}

/**
 * For Escape in a box that it closes: words that were typed into it would go, too, so the first press only
 * leaves their field. Answers whether it did.
 */
export function leaveWords(box: HTMLElement): boolean {
  const field = document.activeElement;
  if (!isText(field) || !box.contains(field)) return false;
  if (!field.value.trim() || typed.get(field) !== field.value) return false;
  box.focus();
  return true;
}
