import { bvl } from '../bridge';
import { add } from '../builder/chat';
import { button, el } from '../elements';
import { orFailure } from '../jobs';
import { refreshSettings } from '../settings';
import { state, watch } from '../state';
import { plansBox } from './plans-box';
import { showSignIn } from './sign-in';
import { tell } from './wallet';

/** The account in the Settings dialog; `close` closes that dialog. */
export function accountSection(close: () => void): HTMLElement {
  const text = el('p', { id: 'acctText' });
  const badge = el('p', { id: 'acctBadge' });
  const signIn = button(
    'Sign in',
    () => {
      close();
      showSignIn('in');
    },
    'gold',
  );
  const signOut = button('Sign out', async () => {
    const reply = await orFailure(bvl.signOut());
    await refreshSettings().catch(() => {});
    if ('text' in reply) tell(reply.text, 'err');
    else add('Signed out.', 'st');
  });
  watch(
    () => {
      const { signedIn, gameDev, gameDevSince } = state;
      text.textContent = accountText();
      badge.hidden = !signedIn || !gameDev;
      badge.replaceChildren(
        el('span', { className: 'badge', textContent: '🎮 Game Developer' }),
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
  return el(
    'section',
    { className: 'stack' },
    el('h3', { textContent: 'Account' }),
    el('div', { className: 'setting' }, el('div', {}, text, badge), signIn, signOut),
    plansBox(),
  );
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
