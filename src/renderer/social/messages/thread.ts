/*
 * Puts a thread button under a message and opens the dialog behind it, where the replies to that
 * message are read and written. Opening reads the thread from the server, draws the root and its
 * replies, and then wires up the text field. Replies that were sent and replies found by reading
 * again go through one function, which keeps the array, the count and the drawn list in step. The
 * count is also written back to the message in the conversation behind the dialog, so its button
 * shows the same number.
 */
import { type ChatKind, type ChatMessage, MESSAGE_CHARS } from '../../../common/social/messages';
import { h } from '../../elements';
import { age } from '../frame/age';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, note } from '../frame/notes';
import { writtenIn } from '../frame/send-once';
import type { Panel } from '../panel';
import { stayAtEnd } from './stay-at-end';

const OVER = ['system', 'hidden', 'removed', 'unsent'];

/** Something can still be done with it: it is somebody's, and there. */
export const isActionable = ({ id, kind, hidden }: ChatMessage): boolean =>
  Boolean(id) && !hidden && !OVER.includes(kind);

const repliesText = (count: number): string => (count === 1 ? '1 reply' : `${count} replies`);

export function threadBtn(panel: Panel, kind: ChatKind, message: ChatMessage): HTMLElement | null {
  if (!isActionable(message)) return null;
  const count = message.thread?.count ?? 0;
  return h('button', {
    type: 'button',
    class: count ? 'vs-threadbtn vs-on' : 'vs-threadbtn',
    title: count ? 'Open the thread' : 'Reply in a thread',
    text: count ? `🧵 ${repliesText(count)}` : '↩ Reply',
    on: { click: () => openThread(panel, kind, message.id) },
  });
}

/** Shows the answers to one message, of the conversation that is open. */
export async function openThread(panel: Panel, kind: ChatKind, id: number): Promise<void> {
  // Held from before the first wait, so that replies still go to this conversation if another one
  // is opened meanwhile.
  const { talk } = panel.state;
  const loading = note('Loading…');
  const box = dialog(panel, '🧵 Thread', loading);
  box.classList.add('vs-thread');
  const close = h('button', {
    type: 'button',
    text: 'Close',
    on: { click: () => closeLayer(panel) },
  });
  const closeLine = h('div', { class: 'vs-row vs-end' }, close);

  // Typed as a `string`, it is the part of the path that changes, and the reply has its type.
  const where: string = kind;
  const read = (root: number) => panel.call(`/social/thread/${where}/${root}`);
  let reply = await read(id);
  // The thread of a reply is the one that it stands in.
  if (!reply.ok && reply.j?.code === 'not_root' && reply.j.root_id && reply.j.root_id !== id) {
    // Tried once only. From here on root.id is what counts, not the id that was clicked, so
    // replies are sent to the root as well.
    reply = await read(reply.j.root_id);
  }
  loading.remove();
  if (!reply.ok) {
    // The dialog stays open with the error and a way to close it, but without a text field.
    box.append(note(errText(reply), 'vs-err'), closeLine);
    return;
  }

  const { root, replies, can_send } = reply.j;
  const counted = h('p', { class: 'vs-service' });
  const count = (n: number) => {
    counted.textContent = n ? repliesText(n) : 'No replies yet';
    // The conversation behind it tells the same.
    const held = talk?.store.find(root.id);
    // Nothing is redrawn when the message is not in the store or has the right number already. A
    // message without a thread counts as 0, so opening an empty thread changes nothing.
    if (!held || (held.thread?.count ?? 0) === n) return;
    held.thread = { count: n };
    talk?.screen?.list.redraw(held);
  };
  count(replies.length);
  const list = h(
    'div',
    { class: 'vs-msglist' },
    threadBubble(root),
    counted,
    replies.map(threadBubble),
  );
  const scroller = h('div', { class: 'vs-msgs' }, list);
  const { toEnd } = stayAtEnd(scroller, list);
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const field = h('textarea', {
    rows: 1,
    maxlength: MESSAGE_CHARS,
    placeholder: can_send ? 'Reply in the thread' : 'You can’t reply right now',
    disabled: !can_send,
    'aria-label': 'Reply',
  });
  const send = h('button', {
    type: 'button',
    class: 'vs-gold',
    disabled: !can_send,
    text: 'Send',
  });
  const add = (fresh: ChatMessage[]) => {
    if (fresh.length === 0) return;
    // This array is also what later reads are compared with; a reply drawn but not pushed here
    // would be drawn again by the next read.
    replies.push(...fresh);
    count(replies.length);
    list.append(...fresh.map(threadBubble));
    toEnd();
  };
  const words = writtenIn(field, async () => {
    const { ok, j } = await read(root.id);
    if (!ok) return;
    // Collected after the answer has come, so that a reply added during the wait is known too and
    // not shown twice.
    const known = new Set(replies.map((each) => each.id));
    const fresh = j.replies.filter((each) => !known.has(each.id));
    add(fresh);
    words.heard(fresh);
  });
  field.oninput = words.typed;
  send.onclick = async () => {
    // Without an open conversation there is no path to send to.
    if (!field.value.trim() || !talk) return;
    send.disabled = true;
    problem.textContent = '';
    const sent = await words.send((text) =>
      panel.call(talk.sendPath, { method: 'POST', body: { text, reply_to: root.id } }),
    );
    send.disabled = false;
    if (sent?.ok) add([sent.j.message]);
    else if (sent) problem.textContent = errText(sent);
  };
  field.onkeydown = (event) => {
    // Enter sends, except with Shift for a new line, while an input method is still composing a
    // word, or on a phone, where it stays a line break.
    if (event.key !== 'Enter' || event.shiftKey || event.isComposing || panel.options.phone) return;
    event.preventDefault();
    // Disabled covers both cases: no right to reply, and a reply that is still on its way.
    if (!send.disabled) send.click();
  };
  box.append(scroller, problem, h('div', { class: 'vs-write' }, field, send), closeLine);
  // Has to follow the append, for until then the scroller has no layout to scroll in.
  toEnd();
}

/**
 * Kinds drawn as one fixed line, without name, text or time. Any other kind finds no entry here
 * and is drawn in full.
 */
const MUTED: Partial<Record<ChatMessage['kind'], string>> = {
  hidden: 'Hidden message',
  removed: 'Message removed',
};

function threadBubble(message: ChatMessage): HTMLElement {
  const { kind, mine, author, text, at } = message;
  const side = mine ? 'vs-msg vs-mine' : 'vs-msg';
  const muted = MUTED[kind];
  if (muted) return h('div', { class: `${side} vs-muted`, text: muted });
  return h(
    'div',
    { class: side },
    !mine && author && h('b', { class: 'vs-from', text: author.display_name }),
    h('div', { class: 'vs-text', text }),
    h('small', { class: 'vs-time' }, age(at)),
  );
}
