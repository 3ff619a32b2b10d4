import { isLost } from '../../../common/server-reply';
import { type ChatMessage, MESSAGE_CHARS, type TalkReply } from '../../../common/social/messages';
import { h } from '../../elements';
import { released } from '../frame/keep-place';
import { errText, note } from '../frame/notes';
import type { Panel } from '../panel';
import { composeBox, typer, typingRow } from './compose';
import { type MessageList, messageList } from './message-list';
import { msgPing, othersNew } from './notices';
import { quoteBar } from './quote-bar';
import { type Draft, isOpen, type Talk } from './talk';

const GONE = [403, 404];

interface TalkParts<Reply> {
  head: HTMLElement;
  bubble(message: ChatMessage, previous?: ChatMessage): HTMLElement;
  /** Stands in place of messages while there are none worth the name. */
  hello: string;
  isEmpty(): boolean;
  /** Who has seen the newest message; null for no line. */
  seen(): string | null;
  /** Who is written to. */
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
  field.value = draft.text;
  const send = h('button', { type: 'button', class: 'vs-gold', disabled: !canSend, text: 'Send' });
  const bar = quoteBar(field, draft, talk.kind === 'dm' ? name : undefined);

  const list = messageList({
    store,
    bubble: parts.bubble,
    foot() {
      const seen = parts.seen();
      return [
        parts.isEmpty() ? note(parts.hello) : null,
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
  const { text: typed, unsure: wasUnsure } = draft;
  const text = typed.trim();
  state.busy = true;
  talk.screen?.sending(true);
  // It may have arrived without an answer. Then it goes from the field.
  if (draft.unsure === typed) await pollTalk(panel);
  if (draft.unsure !== wasUnsure) {
    state.busy = false;
    return;
  }
  const reply = await panel.call(talk.sendPath, {
    method: 'POST',
    body: { text, ...(quote && { quote_id: quote }) },
  });
  state.busy = false;
  draft.unsure = isLost(reply) ? typed : undefined;
  if (!reply.ok) {
    talk.screen?.sending(false, errText(reply));
    return;
  }
  talk.screen?.sending(false);
  if ((draft.quote?.id ?? 0) === quote) draft.quote = null;
  hasArrived(draft, typed);
  talk.screen?.list.show(store.add(reply.j.message));
  talk.screen?.list.toEnd();
  await talk.screen?.sent();
}

/** What was typed since then has not been sent. The conversation may have been opened anew meanwhile. */
function hasArrived(draft: Draft, typed: string): void {
  if (draft.text.startsWith(typed)) draft.text = draft.text.slice(typed.length);
  draft.draw?.();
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
  const { unsure } = talk.draft;
  if (unsure && change.added.some(({ mine, text }) => mine && text === unsure.trim())) {
    // Left in the field, it would be sent a second time.
    talk.draft.unsure = undefined;
    talk.draft.quote = null;
    hasArrived(talk.draft, unsure);
    screen.sending(false);
  }
  // An own message comes here too, and must not move what is being read.
  if (change.added.some(({ mine }) => !mine)) screen.list.hear();
  return screen.news(reply);
}
