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
  const start = () => {
    begin();
    // A call belongs to the account that began it, and the next one's friends may ring at once.
    onAccountChange(() => {
      BvlCall.stop();
      begin();
    });
  };
  requestIdleCallback(start, { timeout: 1000 });
}
