import { byId, h } from '../elements';
import { openSettings } from '../settings';
import { state, watch } from '../state';
import { showSignIn } from './sign-in';
import { BADGE, walletPill } from './wallet-texts';

/** In the header: who is signed in and what is left, or the way to sign in. */
export function startAccountBar(): void {
  const pill = h('button', { id: 'wallet', type: 'button' });
  // Who looks at the money wants to know the prices.
  pill.onclick = () => void openSettings();
  const signIn = h('button', {
    id: 'signin',
    type: 'button',
    class: 'small gold',
    text: 'Sign in',
  });
  signIn.onclick = () => showSignIn('in');
  byId('accountBar').append(pill, signIn);
  watch(
    () => {
      const shown = walletPill(state);
      pill.hidden = !shown;
      signIn.hidden = state.signedIn || state.useOwnKey;
      if (!shown) return;
      pill.className = `chip ${shown.look}`;
      pill.title = shown.title;
      const parts = Object.entries(shown.parts).filter(([, text]) => text);
      pill.replaceChildren(
        ...parts.flatMap(([part, text], index) => [
          index > 0 ? h('i', { text: ' · ' }) : '',
          h('span', { class: part }, ...withBadge(text)),
        ]),
      );
    },
    'useOwnKey',
    'signedIn',
    'username',
    'balance',
    'costRate',
    'gameDev',
    'plan',
  );
}

/** The badge is an element of its own, since it gives way where the header has little room. */
function withBadge(text: string): (Node | string)[] {
  if (!text.endsWith(BADGE)) return [text];
  return [text.slice(0, -BADGE.length), h('span', { class: 'award', text: BADGE })];
}
