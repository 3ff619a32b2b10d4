import { bvl } from '../bridge';
import { button, h } from '../elements';
import { orFailure } from '../jobs';
import { closeSettings, refreshSettings, type SettingsSection, section } from '../settings';
import { state, watch } from '../state';
import { announce } from '../toast';
import { plansBox } from './plans-box';
import { showSignIn } from './sign-in';
import { refreshWallet, tell } from './wallet';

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
  const signOut = button('Sign out', async () => {
    const reply = await orFailure(bvl.signOut());
    await refreshSettings().catch(() => {});
    if ('text' in reply) tell(reply.text, 'err');
    else announce('Signed out.', 'st');
  });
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
      signOut.hidden = !signedIn;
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
      h('div', { class: 'setting' }, h('div', {}, text, badge), signIn, signOut),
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
