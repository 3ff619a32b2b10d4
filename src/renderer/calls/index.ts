import { bvl } from '../bridge';
import { onAccountChange } from '../state';
import { announce } from '../toast';
import { createCalls } from './service';

/** The page's one telephone, outside every screen. */
export const BvlCall = createCalls();

/** Called once, with the page. Whoever waits for the builder does not wait for this. */
export function startCalls(): void {
  Object.assign(window, { BvlCall });
  const begin = () =>
    BvlCall.init({
      call: (path, options = {}) => bvl.social(path, options),
      toast: (text) => announce(text, 'st'),
    });
  requestIdleCallback(begin, { timeout: 1000 });
  // A call belongs to the account that began it, and the next one's friends may ring at once.
  onAccountChange(() => {
    if (!BvlCall.ready()) return;
    BvlCall.stop();
    begin();
  });
}
