/**
 * Escape closes a box, and words that were typed into it would be lost. So the first press only leaves their
 * field. Answers whether it did.
 */
export function leaveWords(box: HTMLElement): boolean {
  const field = document.activeElement;
  const isField = field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement;
  if (!isField || !box.contains(field) || field.selectionStart === null) return false;
  if (!field.value.trim() || field.value === field.defaultValue) return false;
  box.focus();
  return true;
}
