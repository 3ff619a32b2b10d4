import { type ChatMessage, MESSAGE_CHARS, type TalkReply } from '../../../common/social/messages';
import { h } from '../../elements';
import { released } from '../frame/keep-place';
import { errText, note } from '../frame/notes';
import { writtenIn } from '../frame/send-once';
import type { Panel } from '../panel';
import { composeBox, typer, typingRow } from './compose';
import { type MessageList, messageList } from './message-list';
import { msgPing, othersNew } from './notices';
import { quoteBar } from './quote-bar';
import { isOpen, type Talk } from './talk';

const GONE = [403, 404];

interface TalkParts<Reply> {
  head: HTMLElement;
  bubble(message: ChatMessage, previous?: ChatMessage): HTMLElement;
  /** Stands in place of messages while there are none worth the name. */
  hello: string;
  isEmpty(): boolean;
  /** Who has seen the newest message; null for no line. */
  seen(): string | null;
  /** Who is written to, as they are called now. */
  name: string;
  canSend: boolean;
  /** Why nobody can write now. */
  closed?: string;
  typing?: readonly string[];
  /** Who is told that the viewer is typing; nobody when left out. */
  typingTo?: { username: string } | { chat: number };
  /** The text field's name for who cannot see it. */
  label?: string;
  /** The next message is a request to somebody who is no friend. */
  isRequest?: boolean;
  /** A line above the text field. */
  hint?: string | null;
  /** Takes the place of everything to write with. */
  instead?: HTMLElement | null;
  /** What a poll brought beside messages. Answers who is typing, or null to have all drawn anew. */
  news(reply: Reply, list: MessageList): readonly string[] | null;
}

/** Draws an opened conversation: its head, its messages, and what to write with. */
export function drawTalk<Reply extends TalkReply>(
  panel: Panel,
  talk: Talk,
  parts: TalkParts<Reply>,
): void {
  const { store, draft } = talk;
  const { name, canSend, closed = 'You can’t message right now' } = parts;
  const typingPlace = h('div', { class: 'vs-typingplace' }, typingRow(parts.typing ?? []));
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const field = h('textarea', {
    rows: 1,
    maxlength: MESSAGE_CHARS,
    placeholder: canSend ? `Message ${name}` : closed,
    disabled: !canSend,
    'aria-label': parts.label ?? 'Message',
  });
  draft.words ??= writtenIn(
    {
      get value() {
        return draft.text;
      },
      set value(text) {
        draft.text = text;
        draft.draw?.();
      },
    },
    () => pollTalk(panel),
  );
  // It may have arrived while another screen was open.
  if (draft.words.heard(store.messages)) draft.quote = null;
  field.value = draft.text;
  const send = h('button', { type: 'button', class: 'vs-gold', disabled: !canSend, text: 'Send' });
  const bar = quoteBar(field, draft, talk.kind === 'dm' ? name : undefined);

  const list = messageList({
    store,
    bubble: parts.bubble,
    foot() {
      const seen = parts.seen();
      return [
        canSend && parts.isEmpty() ? note(parts.hello) : null,
        seen === null ? null : h('div', { class: 'vs-seen', text: seen }),
      ];
    },
  });
  talk.screen = {
    list,
    quote: canSend && !parts.instead ? bar.set : undefined,
    sending(isOn, text = '') {
      problem.textContent = text;
      send.disabled = isOn || !canSend;
    },
    sent() {
      if (!isOpen(panel, talk)) return;
      // Unless they write elsewhere by now.
      if (document.activeElement === document.body) field.focus();
      // They get no second one before they answer.
      if (parts.isRequest) return panel.render();
    },
    news(reply) {
      const typing = parts.news(reply as Reply, list);
      if (canSend) field.placeholder = `Message ${parts.name}`;
      typingPlace.replaceChildren(...[typingRow(typing ?? [])].filter((row) => row !== null));
      return typing === null;
    },
  };
  draft.draw = () => {
    field.value = draft.text;
    bar.draw();
  };

  const ping = parts.typingTo && typer(panel, parts.typingTo);
  field.oninput = () => {
    draft.text = field.value;
    draft.words?.typed();
    if (field.value.trim()) ping?.();
  };
  const press = () => {
    if (!panel.state.busy && field.value.trim()) void sendMessage(panel, talk, bar.id());
  };
  send.onclick = press;
  field.onkeydown = (event) => {
    if (event.key !== 'Enter' || event.shiftKey || event.isComposing || panel.options.phone) return;
    event.preventDefault();
    press();
  };

  const below = parts.instead
    ? [parts.instead]
    : [
        typingPlace,
        problem,
        parts.hint ? note(parts.hint) : null,
        // Behind words that were begun it could not be read.
        !canSend && draft.text ? note(closed) : null,
        bar.element,
        composeBox(field, send),
      ];
  panel.body.append(h('div', { class: 'vs-talk' }, parts.head, list.element, below));
  // Last, for the buttons of a bubble ask what can be done in this conversation.
  list.draw();
}

/** One message at a time in the whole panel. Another conversation may be open when the answer comes. */
async function sendMessage(panel: Panel, talk: Talk, quote: number): Promise<void> {
  const { state } = panel;
  const { draft, store } = talk;
  state.busy = true;
  talk.screen?.sending(true);
  const reply = await draft.words?.send(
    (text) =>
      panel.call(talk.sendPath, {
        method: 'POST',
        body: { text, ...(quote && { quote_id: quote }) },
      }),
    store.messages.at(-1)?.id,
  );
  state.busy = false;
  talk.screen?.sending(false, reply && !reply.ok ? errText(reply) : '');
  if (!reply?.ok) return;
  if ((draft.quote?.id ?? 0) === quote) draft.quote = null;
  draft.draw?.();
  talk.screen?.list.show(store.add(reply.j.message));
  talk.screen?.list.toEnd();
  await talk.screen?.sent();
}

/** Asks for what is new in the conversation on screen. Answers whether there is something else to write with. */
export async function pollTalk(panel: Panel): Promise<boolean> {
  const { talk } = panel.state;
  if (!talk?.screen || !isOpen(panel, talk)) return false;
  const { screen, store } = talk;
  const wasEmpty = store.after === 0;
  const question = store.askNew();
  const { ok, j, status } = await panel.call(`${talk.path}${question.query}`);
  await released(panel.host);
  if (talk.screen !== screen || !isOpen(panel, talk)) return false;
  // Blocked or deleted: whoever looks at it reads that, and not that somebody is online.
  if (!ok) return GONE.includes(status);
  const reply: TalkReply = j;
  const change = question.take(reply);
  if (!change) return false;
  const heard = change.added.filter(({ hidden }) => !hidden);
  if (!wasEmpty && othersNew(heard)) msgPing(panel, true);
  screen.list.show(change);
  if (talk.draft.words?.heard(change.added)) {
    talk.draft.quote = null;
    talk.draft.draw?.();
    if (!panel.state.busy) screen.sending(false);
  }
  // An own message comes here too, and must not move what is being read.
  if (change.added.some(({ mine }) => !mine)) screen.list.hear();
  return screen.news(reply);
}
