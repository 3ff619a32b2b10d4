/*
 * Lists the player's notifications and opens what each one is about. Drawing fetches the list,
 * takes over the access rights and unread count that come with it, and then builds the heading and
 * rows. A click on a row first marks it as read and then goes through the possible targets in a
 * fixed order. Marking as read also refreshes the badges, so the counts elsewhere keep up.
 */
import type { ReplyOf } from '../../../common/server-reply';
import type { AlertItem } from '../../../common/social/alerts';
import { h } from '../../elements';
import { pushAsk } from '../alarms/push';
import { COMMENTS, openPost } from '../feed/open-post';
import { age } from '../frame/age';
import { avatar } from '../frame/avatar';
import { bringUp } from '../frame/in-sight';
import { errText, note } from '../frame/notes';
import { isOld } from '../frame/poll';
import type { Panel, View } from '../panel';
import { openNotifTarget } from './notification-target';
import { pokeBtn } from './pokes';

/** Takes these as read, or all. */
export async function readNotifs(panel: Panel, ids?: number[]): Promise<ReplyOf> {
  // Without ids the body is empty, which stands for all of them. An empty list of ids is still
  // sent as a list and does not mean all. A failed call leaves the badges as they are.
  const reply = await panel.call('/social/notifications/read', {
    method: 'POST',
    body: ids ? { ids } : {},
  });
  if (reply.ok) await panel.badges();
  return reply;
}

export const notificationsView: View = {
  async draw(panel) {
    const reply = await panel.call('/social/notifications');
    // The player may have left during the call; the reply must then touch neither the state nor
    // the body.
    if (!panel.shows('notifs')) return;
    if (!reply.ok) {
      panel.body.append(note(errText(reply), 'vs-err'));
      return;
    }
    const { access, unread, note: instead, items = [] } = reply.j;
    if (access) panel.state.access = access;
    // Checked by type, so that 0 is taken over too and clears the count, while a missing number
    // keeps the old one.
    if (typeof unread === 'number') panel.state.nunread = unread;
    panel.drawHead();
    const ask = h('div', { class: 'vs-slot' });
    // Not awaited: the slot takes its place above the list now and may be filled later.
    void pushAsk(panel, ask);
    panel.body.append(head(panel, Boolean(unread)), ask);
    if (instead) panel.body.append(note(instead));
    else if (items.length === 0) {
      panel.body.append(
        note(
          'Nothing here yet. Pokes, friend requests, comments, reactions and group invites show up here.',
          'vs-empty',
        ),
      );
    } else {
      panel.body.append(
        h(
          'div',
          { class: 'vs-list' },
          items.map((item) => row(panel, item)),
        ),
      );
    }
  },
  refresh: isOld,
};

/**
 * The button for marking all is there just while something is unread, and the one for phone
 * settings just where the app has push.
 */
function head(panel: Panel, unread: boolean): HTMLElement {
  const readAll = h('button', {
    type: 'button',
    class: 'vs-sm',
    'data-act': 'readAll',
    text: '✔ Mark all read',
  });
  readAll.onclick = async () => {
    // Blocks a second press while the call runs. The view is drawn anew afterwards, whether the
    // call worked or not.
    readAll.disabled = true;
    await readNotifs(panel);
    await panel.render();
  };
  return h(
    'div',
    { class: 'vs-viewhead' },
    h('h2', { text: '🔔 Notifications' }),
    unread && readAll,
    panel.options.push &&
      h('button', {
        type: 'button',
        class: 'vs-sm',
        'data-act': 'openPush',
        title: 'Phone notifications',
        'aria-label': 'Phone notification settings',
        text: '⚙️',
        on: { click: () => panel.show('pushset') },
      }),
  );
}

/**
 * Shows the actor's face, or the icon where nobody is behind it. Poking back needs four things
 * together: a poke, leave to answer it, a known actor and pokes being allowed for this account.
 */
function row(panel: Panel, item: AlertItem): HTMLElement {
  const { id, kind, text, icon = '🔔', at, unread, actor, can_poke_back } = item;
  return h(
    'div',
    {
      class: `vs-item vs-notif ${unread ? 'vs-newalert' : ''}`.trim(),
      'data-notif': id,
      'data-kind': kind,
    },
    actor
      ? avatar(actor.avatar)
      : h('span', { class: 'vs-av vs-sign', 'aria-hidden': 'true', text: icon }),
    h(
      'button',
      {
        type: 'button',
        class: 'vs-words',
        'data-act': 'openNotif',
        on: { click: () => open(panel, item) },
      },
      h('b', { text }),
      h('small', null, `${icon} `, age(at), unread ? ' · new' : ''),
    ),
    kind === 'poke' &&
      can_poke_back &&
      actor &&
      panel.state.access?.pokes &&
      pokeBtn(panel, actor.username, true, 'Poke back'),
    unread && h('i', { class: 'vs-new', role: 'img', title: 'Unread', 'aria-label': 'Unread' }),
  );
}

/** Opens what it is about; the first that fits. */
async function open(panel: Panel, item: AlertItem): Promise<void> {
  const { id, kind, unread, actor, target } = item;
  // Done before going anywhere, so the count is already right on the next screen. A failure here
  // does not stop the opening.
  if (unread) await readNotifs(panel, [id]);
  if (await openNotifTarget(panel, item)) return;
  if (kind === 'friend_request') return panel.show('friends');
  if (kind === 'parent_alert' || kind === 'parent') {
    await panel.show('parent');
    // Checked again after the wait, since the player may have left the parent screen before the
    // tags could be brought into view.
    if (target?.kind === 'tags' && panel.shows('parent')) bringUp(panel, '.vs-tags:has(.vs-tag)');
    return;
  }
  // Has no screen of its own to open; drawing again shows the row as read.
  if (kind === 'held') return panel.render();
  if (kind === 'report_q') {
    window.open('/admin#reports', '_blank', 'noopener');
    return panel.render();
  }
  if (target?.kind === 'post') {
    // Chooses where in the post to go: to the named comment if there is one, else to the comments
    // as a whole for a comment notification, else to no special place.
    const said = target.comment && `[data-comment="${target.comment}"]`;
    return openPost(panel, Number(target.id), said || (kind === 'comment' && COMMENTS));
  }
  if (target?.kind === 'group') return panel.show('group', target.id, 'chat');
  if (target?.kind === 'game') {
    // An invitation to a shared game leads to the profile of the one who acted. For other news
    // about a game it is the player's own profile.
    const whose = kind === 'cocreator' && actor ? actor.username : panel.state.me?.username;
    return panel.show('profile', whose);
  }
  // The last resort. Without an actor the click does no more than mark the row as read.
  if (actor) return panel.show('profile', actor.username);
}
