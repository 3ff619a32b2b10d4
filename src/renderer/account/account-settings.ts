import { button, h } from '../elements';
import { closeSettings, type SettingsSection, section } from '../settings';
import { state, watch } from '../state';
import { plansBox } from './plans-box';
import { showSignIn } from './sign-in';
import { signOut } from './sign-out';
import { refreshWallet } from './wallet';

/** Who is signed in, and the plans and credits of that account. */
export function accountSettings(): SettingsSection {
  const text = h('p', { id: 'acctText' });
  const badge = h('p', { id: 'acctBadge' });
  const signIn = button(
    'Sign in',
    () => {
      closeSettings();
      showSignIn('in');
    },
    'gold',
  );
  const leave = button('Sign out', signOut);
  watch(
    () => {
      const { signedIn, gameDev, gameDevSince } = state;
      text.textContent = accountText();
      badge.hidden = !signedIn || !gameDev;
      badge.replaceChildren(
        h('span', { class: 'badge', text: '🎮 Game Developer' }),
        gameDevSince ? ` since ${dateOf(gameDevSince)}` : '',
      );
      signIn.hidden = signedIn;
      leave.hidden = !signedIn;
    },
    'signedIn',
    'username',
    'costRate',
    'gameDev',
    'gameDevSince',
  );
  return {
    element: section(
      'Account',
      h('div', { class: 'setting' }, h('div', {}, text, badge), signIn, leave),
      plansBox(),
    ),
    fill: () => void refreshWallet(),
  };
}

function accountText(): string {
  const { signedIn, username, costRate } = state;
  if (!signedIn) {
    return 'Not signed in. Sign in with your Corvanta account to use Build Credits.';
  }
  const text = `Signed in as ${username} (your username). Builds use your monthly plan credits first, then your other Build Credits.`;
  return costRate
    ? `${text} AI usage is billed at provider cost with no markup; server costs are tracked separately.`
    : text;
}

function dateOf(time: number): string {
  return new Date(time).toLocaleDateString(undefined, {
    month: 'short',
    day: 'numeric',
    year: 'numeric',
  });
}
