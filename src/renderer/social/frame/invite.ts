/*
 * Redeems a friend's invite code and draws the card that greets whoever came by it. Both ways in,
 * a fresh code and a retry of a waiting one, go through `settle`, which asks the server and
 * records the outcome in the panel's state. There `invite` holds a code that still has to take
 * effect, and `welcome` holds what the card shows. Drawing comes last, once the state is settled
 * and the account loaded.
 */
import { isLost, type ReplyOf } from '../../../common/server-reply';
import { PARENTS_URL } from '../../../common/social/outside';
import { h } from '../../elements';
import type { Panel } from '../panel';
import { loadMe } from './account';
import { avatar } from './avatar';
import { playUrl } from './games';
import { errText } from './notes';
import { openPage } from './open-page';

/**
 * Anchored at both ends and lower case only: "abc123" passes, while "ABC123", "abc12" and "abc123
 * " do not.
 */
const CODE = /^[a-z0-9]{6,16}$/;

/** Takes a friend's invite. Answers nothing for what is no code. */
export async function acceptInvite(panel: Panel, given: unknown): Promise<ReplyOf | undefined> {
  // Null and undefined become an empty string, which fails the pattern, so the state stays
  // untouched and no call is made.
  const code = String(given ?? '');
  if (!CODE.test(code)) return undefined;
  // Kept before the call, so the code is still there to be tried again if the answer is lost or
  // the invite has to wait.
  panel.state.invite = code;
  panel.state.view = 'feed';
  const reply = await settle(panel, code);
  await panel.render();
  return reply;
}

/** The server is back, or a parent has switched Friends on: an invite that waited for it takes effect. */
export function inviteNews(panel: Panel): void {
  const { access, invite, welcome } = panel.state;
  // An invite that waits for the age answer has no `parent` in its welcome, so it is passed over
  // here; answering the age question sends it through `acceptInvite` instead.
  if (invite && (welcome?.lost || (welcome?.parent && access?.friends))) {
    void settle(panel, invite).then(panel.renew);
  }
}

/**
 * Three outcomes: a lost answer and a pending invite keep `state.invite` for a later try, while a
 * final yes or no clears it.
 */
async function settle(panel: Panel, code: string): Promise<ReplyOf> {
  const { state, options } = panel;
  const reply = await panel.call('/social/invite/accept', { method: 'POST', body: { code } });
  const { pending, text, inviter, game, friend, ...more } = reply.j;
  // Checked before the rest, because a lost answer decides nothing about the code. `lost` is what
  // lets `inviteNews` ask again.
  if (isLost(reply)) state.welcome = { text: errText(reply), lost: true };
  else if (reply.ok && pending) {
    // Set for `parent_needed` alone. It makes the card show the request to a parent, and tells
    // `inviteNews` to wait for `access.friends`.
    const parent = more.code === 'parent_needed' ? (more.parent_url ?? PARENTS_URL) : undefined;
    state.welcome = { text, inviter, game, parent };
  } else {
    // The server has decided, for or against, so the code must not be sent again.
    state.invite = null;
    // An error thrown by the host here would otherwise keep the welcome from being set and the
    // account from being loaded.
    try {
      options.onInvite?.();
    } catch {
      // The host's own affair.
    }
    state.welcome = reply.ok ? { text, inviter, game, friend } : { text: errText(reply) };
  }
  await loadMe(panel);
  return reply;
}

/** Greets on top of the feed who came by an invite, or is new here. */
export function welcomeCard(panel: Panel): HTMLElement {
  const { state, options } = panel;
  // With no welcome stored each of these is undefined, and the card falls back to its general
  // greeting, without a parent's part or a game to play.
  const { text, inviter, game, friend, parent } = state.welcome ?? {};
  const name = inviter?.display_name;
  const close = () => {
    state.welcome = null;
    void panel.render();
  };
  const play = game && playUrl(game);
  return h(
    'section',
    { class: 'vs-card vs-welcome', 'data-act': 'welcome' },
    h(
      'div',
      { class: 'vs-welcomehead' },
      inviter
        ? avatar(inviter.avatar)
        : h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '🎉' }),
      h(
        'div',
        { class: 'vs-words' },
        h('h3', { text: heading(name, friend) }),
        h('p', { text: text || 'Find friends, see their games, and make your own.' }),
      ),
      h('button', {
        type: 'button',
        class: 'vs-icon vs-ghost',
        'aria-label': 'Close',
        text: '✕',
        on: { click: close },
      }),
    ),
    parent && askParent(panel, parent, name),
    h(
      'div',
      { class: 'vs-row' },
      options.onMakeGame &&
        h('button', {
          type: 'button',
          class: 'vs-gold',
          'data-act': 'makeGame',
          text: '🎮 Make your own game',
          on: { click: () => options.onMakeGame?.() },
        }),
      play &&
        h('button', {
          type: 'button',
          'data-act': 'playInvite',
          text: `▶ Play “${game.title}”`,
          on: { click: () => openPage(panel, play) },
        }),
      h('button', {
        type: 'button',
        'data-act': 'findFriends',
        text: '👫 Find friends',
        on: { click: () => panel.show('friends') },
      }),
    ),
  );
}

/**
 * For an inviter called Mia, `friend` as "friends" gives "You and Mia are friends!", and any other
 * value "Mia invited you". A pending invite stores no `friend`, so it reads the second way. Errors
 * store no inviter and get the general heading above their text.
 */
function heading(name: string | undefined, friend: string | undefined): string {
  if (!name) return 'Welcome to Vellumo!';
  return friend === 'friends' ? `You and ${name} are friends!` : `${name} invited you`;
}

function askParent(panel: Panel, address: string, name: string | undefined): HTMLElement {
  const whose = name ? `${name}’s invite` : 'the invite';
  return h(
    'div',
    { class: 'vs-askparent', 'data-act': 'askParent' },
    h('b', { text: '👪 Ask your parent to turn on Friends' }),
    h('p', {
      text: `Show them this page. We’ll keep ${whose}, and you’ll be friends the moment they say yes.`,
    }),
    h('button', {
      type: 'button',
      class: 'vs-gold',
      'data-act': 'parentLink',
      text: 'For parents: how to turn on Friends',
      on: { click: () => openPage(panel, address) },
    }),
  );
}
