const LOOK_AGAIN_MS = 250;

/** Tells whether the window has the focus: now, and at every change. */
export function watchFocus(tell: (focused: boolean) => void): void {
  let told: boolean | null = null;
  let again: ReturnType<typeof setTimeout>;

  const look = () => {
    clearTimeout(again);
    const focused = document.hasFocus();
    if (focused !== told) tell(focused);
    told = focused;
    // While a frame inside the page has the focus, the page hears nothing of the window losing it.
    if (document.activeElement instanceof HTMLIFrameElement) {
      again = setTimeout(look, LOOK_AGAIN_MS);
    }
  };

  window.addEventListener('focus', look);
  // The frame that takes the focus becomes the active element only after this event.
  window.addEventListener('blur', () => setTimeout(look));
  look();
}
