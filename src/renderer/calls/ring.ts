import { BvlSocial, playTone } from '../social';

const EACH_MS = 2200;
const BUZZ = [300, 150, 300];

/** Rings until the answer is called. A device that can buzz does so with the sound off, too. */
export function startRing(): () => void {
  const tone = BvlSocial.sounds.on('ring') ? playTone('call', true) : null;
  const buzz = (pattern: number[] | number) => {
    // Browsers complain about a page that nobody has touched.
    if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(pattern);
  };
  buzz(BUZZ);
  const again = setInterval(() => buzz(BUZZ), EACH_MS);
  return () => {
    clearInterval(again);
    tone?.stop();
    buzz(0);
  };
}
