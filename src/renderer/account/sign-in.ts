import type { AccountReply, CreateAccountReply } from '../../common/account';
import { PRODUCT_SITE } from '../../common/sites';
import { bvl } from '../bridge';
import { add, showChat } from '../chat';
import { createDialog } from '../dialogs';
import { button, h, once } from '../elements';
import { change } from '../state';
import { showSocial, socialPanel } from '../tabs';
import { announce } from '../toast';
import { gate } from './gate';
import { refreshWallet } from './wallet';
import { money } from './wallet-texts';

type SignMode = 'in' | 'new';

const TEXTS = {
  in: {
    title: 'Sign in to Vellumo Social',
    note: 'Use your Corvanta account. No API key needed!',
    go: 'Sign in',
    other: 'New here? Create a free account',
  },
  new: {
    title: 'Create a free account',
    note: `One free Corvanta account works here and on ${PRODUCT_SITE}. Pick a username (3-20 letters, numbers or _) and a password of at least 8 characters. Don’t use your real name. Kids: ask a parent first.`,
    go: 'Create account',
    other: 'Already have an account? Sign in',
  },
};

const NO_ANSWER: AccountReply = { ok: false, message: 'Sign-in failed. Try again.' };

const panel = once(createSignIn);

/** Opens the sign-in panel, or with "new" the one to create an account. */
export const showSignIn = (wanted?: SignMode) => panel().showSignIn(wanted);

/** Asks for a sign-in with a reason; `then` runs once after it, or never when the player gives up. */
export const signInFirst = (reason: string, then: () => void) => panel().signInFirst(reason, then);

export const closeSignIn = () => panel().closeSignIn();

function createSignIn() {
  let mode: SignMode = 'in';
  /** What goes on after a sign-in and asks no AI: that waits in the gate. */
  let afterSignIn: (() => void) | null = null;

  const title = h('h2');
  const note = h('p', { class: 'note' });
  const username = field('text', 'Username', 20);
  username.autocomplete = 'username';
  const password = field('password', 'Password', 200);
  const again = field('password', 'Type the password again', 200);
  again.autocomplete = 'new-password';
  const invite = field('text', 'Friend’s invite link (optional)', 200);
  const agree = h('input', { type: 'checkbox', id: 'signAgree' });
  const privacy = h('button', { type: 'button', class: 'link', text: 'privacy policy' });
  const agreement = h('label', { class: 'tick' }, agree, h('span', {}, 'I agree to the ', privacy));
  const message = h('p', { id: 'signMsg', class: 'message', role: 'alert' });
  const other = h('button', { type: 'button', class: 'link' });
  const go = button('', submit, 'gold');

  const dialog = createDialog(
    'signPanel',
    title,
    [
      note,
      h('div', { class: 'fields' }, username, password, again, invite, agreement),
      message,
      h(
        'div',
        { class: 'ending' },
        button('Later', () => gate.cancel()),
        go,
      ),
      other,
    ],
    { keys: { Escape: () => gate.cancel() } },
  );

  privacy.onclick = () => void bvl.openPrivacy();
  other.onclick = () => {
    setMode(mode === 'in' ? 'new' : 'in');
    username.focus();
  };
  password.onkeydown = ({ key }) => {
    if (key === 'Enter' && mode === 'in') go.click();
  };
  for (const last of [again, invite, agree]) {
    last.onkeydown = ({ key }) => {
      if (key === 'Enter') go.click();
    };
  }

  function showSignIn(wanted: SignMode = 'in'): void {
    setMode(wanted);
    emptyPasswords();
    dialog.open(username);
  }

  function signInFirst(reason: string, then: () => void): void {
    showSignIn('in');
    message.textContent = reason;
    message.className = 'message note';
    afterSignIn = then;
  }

  function closeSignIn(): void {
    afterSignIn = null;
    emptyPasswords();
    dialog.close();
  }

  function setMode(wanted: SignMode): void {
    mode = wanted;
    const texts = TEXTS[mode];
    title.textContent = texts.title;
    note.textContent = texts.note;
    go.textContent = texts.go;
    other.textContent = texts.other;
    password.autocomplete = mode === 'in' ? 'current-password' : 'new-password';
    again.hidden = mode === 'in';
    invite.hidden = mode === 'in';
    agreement.hidden = mode === 'in';
    say('');
  }

  async function submit(): Promise<void> {
    const name = username.value.trim();
    const problem = firstProblem(name);
    if (problem) {
      say(problem);
      return;
    }
    const creating = mode === 'new';
    say('');
    const request: Promise<AccountReply | CreateAccountReply> = creating
      ? bvl.createAccount(name, password.value, again.value, true)
      : bvl.signIn(name, password.value);
    const reply = await request.catch(() => NO_ANSWER);
    emptyPasswords();

    if (reply.ok) {
      welcome(reply, creating);
      return;
    }
    const created = 'created' in reply;
    if (created) setMode('in');
    say(reply.message, created);
    password.focus();
  }

  /** The main process and the portal site check a new account again. */
  function firstProblem(name: string): string | null {
    if (!name || !password.value) return 'Type your username and password.';
    if (mode === 'in') return null;
    if (!/^\w{3,20}$/.test(name)) return 'Pick a username of 3 to 20 letters, numbers or _.';
    if (password.value.length < 8) return 'Please use a password of at least 8 characters.';
    if (password.value !== again.value) return "The two passwords don't match.";
    return agree.checked ? null : 'Please tick the box to agree to the privacy policy.';
  }

  function welcome(reply: Extract<AccountReply, { ok: true }>, created: boolean): void {
    const { username: name, balance, starterUsd, settings } = reply;
    const { useOwnKey, ownKeySetting, hasKey } = settings;
    change({ signedIn: true, username: name, balance, useOwnKey, ownKeySetting, hasKey });
    if (created) {
      add(
        `🎉 Your account is ready! Your username is ${name} (use it on ${PRODUCT_SITE} too).`,
        'bot',
      );
    }
    announce(`Signed in as ${name}. Credits: ${money(balance)}`, 'st');
    if (starterUsd > 0) {
      announce(`🎁 Welcome! You have ${money(starterUsd)} free to try your first build.`, 'st');
    }
    showChat();
    void refreshWallet();
    const code = created ? inviteCode(invite.value) : null;
    invite.value = '';
    const then = afterSignIn;
    const isBusy = Boolean(gate.pending || then);
    gate.saved();
    if (code) {
      // Who was in the middle of something goes on with that, and has a new friend all the same.
      if (!isBusy) showSocial();
      void socialPanel().acceptInvite(code);
    }
    then?.();
  }

  function say(text: string, good = false): void {
    message.textContent = text;
    message.className = good ? 'message good' : 'message bad';
  }

  function emptyPasswords(): void {
    password.value = '';
    again.value = '';
  }

  return { showSignIn, signInFirst, closeSignIn };
}

/** The code in a link such as `…/i/abc123` or `…?ref=abc123`. */
function inviteCode(link: string): string | null {
  return /(?:[?&]ref=|\/i\/)([a-z0-9]{6,16})\b/.exec(link.trim())?.[1] ?? null;
}

function field(type: string, placeholder: string, maxLength: number): HTMLInputElement {
  const made = h('input', { type, placeholder, maxlength: maxLength, spellcheck: 'false' });
  made.ariaLabel = placeholder;
  made.autocapitalize = 'off';
  return made;
}
