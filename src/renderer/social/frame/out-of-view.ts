/** Their boxes stay: whatever plays goes on. */
const PLAYS = 'iframe, video';

/**
 * The browser lays out the posts of a long feed, and the messages of a long talk, only near the view
 * (`content-visibility`), but from then on keeps every box it made, which is more than the posts take
 * themselves. What has gone far out of view gives them back, and gets new ones when it comes near again.
 */
export function forgetLayouts(host: HTMLElement): void {
  const laidOut = new WeakSet<Element>();
  host.addEventListener('contentvisibilityautostatechange', (event) => {
    const { target, skipped } = event as ContentVisibilityAutoStateChangeEvent;
    if (!(target instanceof Element)) return;
    if (!skipped) laidOut.add(target);
    else if (laidOut.delete(target) && !target.querySelector(PLAYS)) forgetLayout(target);
  });
}

/** Its own box stays as tall as it was, so that nothing moves. */
function forgetLayout(skipped: Element): void {
  const [inner] = skipped.children;
  if (!inner) return;
  skipped.classList.add('vs-boxless');
  // Boxes go as soon as somebody asks for the styles.
  void getComputedStyle(inner).display;
  skipped.classList.remove('vs-boxless');
}
