import { change, state, watch } from '../state';
import { startAccountBar } from './account-bar';
import { useGatePanels } from './gate';
import { closeKeyPanel, showKeyPanel } from './own-key';
import { closeSignIn, showSignIn } from './sign-in';
import { startWallet } from './wallet';

export { accountSettings } from './account-settings';
export { gate } from './gate';
export { addOutOfCredits } from './out-of-credits';
export { ownKeySettings } from './own-key-settings';
export { showSignIn, signInFirst } from './sign-in';
export { signOut } from './sign-out';
export { refreshWallet, takePlanLine } from './wallet';

/** The account and its wallet in the header, and the panels to sign in. */
export function startAccount(): void {
  useGatePanels({
    open: (kind) => (kind === 'key' ? showKeyPanel() : showSignIn('in')),
    close() {
      closeSignIn();
      closeKeyPanel();
    },
  });
  startAccountBar();
  startWallet();
  forgetFormerAccount();
}

/** Plan, badge and money belong to one account and never show beside another name. */
function forgetFormerAccount(): void {
  let last = '';
  watch(
    () => {
      const who = state.signedIn ? state.username : '';
      if (who === last) return;
      last = who;
      change({ plan: null, gameDev: false, gameDevSince: null });
      if (!who) change({ balance: null });
    },
    'signedIn',
    'username',
  );
}
