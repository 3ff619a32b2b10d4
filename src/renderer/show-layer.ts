/** Whoever types needs so long to see that something has opened over it. */
const UNSEEN_MS = 700;

/** Opens a layer over the whole page. An alarm that rings stays above: nothing but its card silences it. */
export function showLayer(layer: HTMLDialogElement): void {
  layer.showModal();
  const card = document.querySelector<HTMLDialogElement>('.vs-ringcard[open]');
  card?.close();
  card?.showModal();
}

/** Another layer lies over it, such as a call: nobody sees what goes on there. */
export function isCovered(element: Element): boolean {
  const middle = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
  const top = middle?.closest('dialog');
  return top ? !top.contains(element) : false;
}

/**
 * In a layer that opened by itself, a key that was meant for what stood here before may press nothing. Who
 * types a letter has not seen it yet, so their next space finds no button either.
 */
export function isForOther({ key, repeat }: KeyboardEvent, layer: HTMLElement, openedAt: number) {
  const isOnButton = document.activeElement instanceof HTMLButtonElement;
  if (isOnButton && /^\S$/u.test(key)) layer.focus();
  return performance.now() - openedAt < UNSEEN_MS || (repeat && isOnButton);
}
