import { byId, el } from '../elements';
import { openSettings } from '../settings';
import { state, watch } from '../state';
import { showSignIn } from './sign-in';
import { BADGE, walletPill } from './wallet-texts';

/** In the header: who is signed in and what is left, or the way to sign in. */
export function startAccountBar(): void {
  const pill = el('button', { id: 'wallet', type: 'button' });
  // Who looks at the money wants to know the prices.
  pill.onclick = () => void openSettings();
  const signIn = el('button', {
    id: 'signin',
    type: 'button',
    className: 'small gold',
    textContent: 'Sign in',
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
        ...parts.flatMap(([className, textContent], index) => [
          index > 0 ? el('i', { textContent: ' · ' }) : '',
          el('span', { className }, ...withBadge(textContent)),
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
  return [text.slice(0, -BADGE.length), el('span', { className: 'award', textContent: BADGE })];
}
