type TextField = HTMLInputElement | HTMLTextAreaElement;

/** What the player last made of a text. The program may have changed it since, such as once it was sent. */
const typed = new WeakMap<EventTarget, string>();

function note({ target }: Event): void {
  if (isField(target)) typed.set(target, target.value);
}

const isField = (target: unknown): target is TextField =>
  target instanceof HTMLTextAreaElement || target instanceof HTMLInputElement;

/** To be called by whoever asks the two below, before anybody types there. */
export function followWords(): void {
  // Added again, it stays one.
  document.addEventListener('input', note, true);
}

/** Whether what stands in a field is the player's own. */
export function isTyped(field: TextField): boolean {
  return typed.get(field) === field.value;
}

/**
 * For Escape in a box that it closes: words that were typed into it would go, too, so the first press only
 * leaves their field. Answers whether it did.
 */
export function leaveWords(box: HTMLElement): boolean {
  const field = document.activeElement;
  // A slider or a date has no place for a cursor.
  if (!isField(field) || !box.contains(field) || field.selectionStart === null) return false;
  if (!field.value.trim() || !isTyped(field)) return false;
  box.focus();
  return true;
}

/** A field that has come by itself takes the keyboard only from who writes nowhere else, nor plays in a frame. */
export function offerKeyboard(field: HTMLElement | null | undefined): void {
  if (!document.activeElement?.matches('input, textarea, select, iframe')) field?.focus();
}
