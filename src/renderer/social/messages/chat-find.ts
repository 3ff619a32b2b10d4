/*
 * Opens a dialog that searches one chat on the server and lists what it finds. Typing starts a
 * search after a short pause and Enter starts one at once; both run search(), which numbers its
 * runs so that a late reply cannot replace a newer one. Each result becomes a button whose text is
 * split around the match by hitLine and dated by dayText. A click closes the dialog and points at
 * the message in the open conversation, if it is loaded there.
 */
import type { ChatMessage } from '../../../common/social/messages';
import { h } from '../../elements';
import { ago } from '../frame/ago';
import { closeLayer, closeRow, dialog, onDialogEnd } from '../frame/dialogs';
import { errText, flash, note } from '../frame/notes';
import type { Panel } from '../panel';

const PAUSE_MS = 300;
const POINT_MS = 2500;
const DAY_MS = 86_400_000;
const BEFORE_CHARS = 40;
const LONGEST = 40;

/** Finds messages in one chat. */
export function chatFind(
  panel: Panel,
  where: { username: string } | { chat: number },
  title: string,
): void {
  const list = h('div', { class: 'vs-hits', 'aria-live': 'polite' });
  const field = h('input', {
    type: 'search',
    maxlength: LONGEST,
    placeholder: 'Search messages',
    'aria-label': `Search messages in ${title}`,
    autocomplete: 'off',
  });
  let pause: ReturnType<typeof setTimeout> | undefined;
  // The number of the latest search. Each run keeps its own copy and gives up after the request if
  // the two differ.
  let newest = 0;

  async function search(): Promise<void> {
    // Enter may come while a pause is still running; without this the same words would be searched
    // twice.
    clearTimeout(pause);
    const words = field.value.trim();
    // Counted before the length check, so that emptying the field also makes a request still under
    // way outdated.
    const turn = ++newest;
    list.replaceChildren();
    // An empty field just clears the list; a single letter gets the hint.
    if (words.length < 2) {
      if (words) list.append(note('Type at least 2 letters.'));
      return;
    }
    const query = new URLSearchParams({ q: words });
    if ('username' in where) query.set('with', where.username);
    else query.set('chat', String(where.chat));
    const reply = await panel.call(`/social/chat-search?${query}`);
    if (turn !== newest) return;
    if (!reply.ok) {
      list.append(note(errText(reply), 'vs-err'));
      return;
    }
    const { results, more, note: nothing } = reply.j;
    list.append(...results.map((message) => hitRow(panel, message, words)));
    if (results.length === 0) list.append(note(nothing || `No messages with “${words}”.`));
    if (more) {
      list.append(note(`Showing the newest ${results.length}. Add more words to narrow it down.`));
    }
  }

  field.oninput = () => {
    clearTimeout(pause);
    pause = setTimeout(search, PAUSE_MS);
  };
  // While an input method is composing, Enter confirms the characters and must not start a search.
  field.onkeydown = ({ key, isComposing }) => {
    if (key === 'Enter' && !isComposing) void search();
  };
  dialog(panel, '🔍 Search in this chat', field, list, closeRow(panel));
  onDialogEnd(panel, () => clearTimeout(pause));
  field.focus();
}

function hitRow(panel: Panel, message: ChatMessage, words: string): HTMLElement {
  const { mine, author, text, at } = message;
  const { before, match, after } = hitLine(text, words);
  return h(
    'button',
    { type: 'button', class: 'vs-hit', on: { click: () => jumpTo(panel, message) } },
    h('b', { text: mine ? 'You' : (author?.display_name ?? 'Someone') }),
    h('span', { class: 'vs-text' }, before, match && h('mark', { text: match }), after),
    h('small', { text: dayText(at) }),
  );
}

/** The found words with a little of what stands before them. */
export function hitLine(text: string, words: string) {
  // Lower case may be longer than what it comes from, and then no place in it is one in the text.
  const lower = text.toLowerCase();
  // “İ”, for example, becomes two code units in lower case and would shift every place after it.
  // The words are then looked for exactly as typed, which may find less but cuts at the right
  // place.
  const at =
    lower.length === text.length ? lower.indexOf(words.toLowerCase()) : text.indexOf(words);
  // The server decides what is a result, so the words may not be found here. The whole text is
  // then shown with nothing marked.
  if (at < 0) return { before: '', match: '', after: text };
  const start = Math.max(0, at - BEFORE_CHARS);
  // A match at 100 gives a start of 60: “…”, the 40 characters before it, then the match. A match
  // at 40 or earlier keeps the whole beginning without “…”. The cut may split an emoji in two, so
  // a leftover second half at the front is removed.
  return {
    before: (start > 0 ? '…' : '') + text.slice(start, at).replace(/^[\uDC00-\uDFFF]/, ''),
    match: text.slice(at, at + words.length),
    after: text.slice(at + words.length),
  };
}

/** When a message was written: its age, or the day. */
export function dayText(at: number, now = Date.now()): string {
  // Under 24 hours the age is shown, from then on the month and day in the reader's locale. The
  // year is added only when it is not the current one.
  if (now - at < DAY_MS) return ago(at, now);
  const sameYear = new Date(at).getFullYear() === new Date(now).getFullYear();
  return new Date(at).toLocaleDateString(undefined, {
    month: 'short',
    day: 'numeric',
    ...(!sameYear && { year: 'numeric' }),
  });
}

function jumpTo(panel: Panel, { id, at }: ChatMessage): void {
  closeLayer(panel);
  // Only messages in the drawn list can be pointed at. If there is no list or the message is not
  // in it, the hint below gives the day to scroll back to.
  if (panel.state.talk?.screen?.list.point(id, POINT_MS)) return;
  flash(panel, `That message is further back (${dayText(at)}). Scroll up to find it.`);
}
