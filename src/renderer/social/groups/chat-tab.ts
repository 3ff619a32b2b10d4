/*
 * Loads a group's chat and hands it to the shared talk screen, together with the functions that
 * make it a group's: how a bubble looks, when the chat is empty and what news does to it. The
 * state must already hold a talk of kind "group" when groupChat is called, for its store and path
 * are used throughout. gbubble draws a single message with the buttons that the viewer may use on
 * it.
 */
import type { GroupReply } from '../../../common/social/groups';
import type { ChatMessage, TalkReply } from '../../../common/social/messages';
import { h } from '../../elements';
import { age } from '../frame/age';
import { errText, note } from '../frame/notes';
import { report2 } from '../frame/report';
import { bodyParts, mutedBubble } from '../messages/bubble-parts';
import { quoteEl } from '../messages/message-actions';
import { drawTalk } from '../messages/talk-screen';
import { threadBtn } from '../messages/thread';
import type { Panel } from '../panel';
import { isHere } from './act';

/** The one chat of everybody in a group. Its messages scroll below the group's head. */
export async function groupChat(
  panel: Panel,
  { group }: Pick<GroupReply, 'group'>,
  head: HTMLElement,
): Promise<void> {
  const { talk } = panel.state;
  if (talk?.kind !== 'group') return;
  // Opened before the request goes out; it takes the reply only after the checks below.
  const question = talk.store.askAll();
  const answer = await panel.call(talk.path);
  // The viewer may have left during the wait. Comparing the talk object itself also stops an old
  // answer when the same group has been given a new talk.
  if (panel.state.talk !== talk || !isHere(panel, group.id)) return;
  if (!answer.ok) {
    panel.body.append(note(errText(answer), 'vs-err'));
    return;
  }
  const reply = answer.j;
  question.take(reply);
  const { store } = talk;
  drawTalk(panel, talk, {
    head,
    bubble: (message) => gbubble(panel, group.id, message),
    hello:
      'Say hi to the group! Be kind, and never share where you live, your phone number or other apps.',
    // Looks into the store at each call, so it stays right as messages come and go.
    isEmpty: () => store.messages.length === 0,
    seen: () => null,
    name: group.name,
    label: 'Group message',
    canSend: reply.can_send,
    // Updates of a kind other than "removed" are passed over. The right to write is compared with
    // that in the first reply, the one this screen was drawn from.
    news({ can_send, updates = [] }: TalkReply, list) {
      for (const { id, kind } of updates) if (kind === 'removed') list.show(store.remove(id));
      // A mod has muted the viewer, or the time is up.
      return can_send === reply.can_send ? [] : null;
    },
  });
  // The chat counts as read now.
  void panel.badges();
}

function gbubble(panel: Panel, group: number, message: ChatMessage): HTMLElement {
  const { id, kind, mine, author, quote, can_delete } = message;
  // These two checks come before all else, so neither the author nor the words of such a message
  // reach the bubble.
  if (message.hidden || kind === 'hidden') return mutedBubble('Hidden (blocked)');
  if (kind === 'unsent') return mutedBubble('Message unsent', mine);
  const sign = (text: string, name: string, press: () => unknown) =>
    h('button', {
      type: 'button',
      class: 'vs-flag',
      title: name,
      'aria-label': name,
      text,
      on: { click: press },
    });
  const report = () => report2(panel, 'group_message', id, 'this message', author?.username);
  const remove = async () => {
    // Read before the wait, so the message leaves the talk it was pressed in, even if another one
    // is open by the time the answer comes.
    const { talk } = panel.state;
    const path = `/social/groups/${group}/messages/${id}/delete`;
    const { ok } = await panel.call(path, { method: 'POST', body: {} });
    if (ok && talk) talk.screen?.list.show(talk.store.remove(id));
  };
  // The name and the report button are for messages of others, while removal hangs on `can_delete`
  // alone. Somebody else's message can thus carry both buttons.
  return h(
    'div',
    { class: mine ? 'vs-msg vs-mine' : 'vs-msg' },
    !mine && author && h('b', { class: 'vs-from', text: author.display_name }),
    quote && quoteEl(panel, quote),
    bodyParts(panel, message),
    h(
      'div',
      { class: 'vs-under' },
      h(
        'small',
        { class: 'vs-time' },
        age(message.at),
        !mine && sign('⚑', 'Report this message', report),
        can_delete && sign('✕', 'Remove message', remove),
      ),
      h('div', { class: 'vs-acts' }, threadBtn(panel, 'group', message)),
    ),
  );
}
