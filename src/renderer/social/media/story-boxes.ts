/*
 * Two boxes that lie over a playing story: one for its owner, one for everybody else. Neither
 * knows how the story is played; they give control back through callbacks. Closing a box calls
 * `resume`, while a successful deletion calls `onGone` instead, as there is no story left to
 * resume. The owner's box can be used while the list of viewers is still loading, and the report
 * box closes by itself after the thanks.
 */
import type { StoryItem, StoryViewer } from '../../../common/social/media';
import { h } from '../../elements';
import { ago } from '../frame/ago';
import { avatar } from '../frame/avatar';
import { errText, note } from '../frame/notes';
import { reasonChoice } from '../frame/report-form';
import type { Panel } from '../panel';
import { overBox } from './full-screen';

const READ_MS = 1200;
const NOTE_MAX = 300;

/** Who saw one's own story, and the way to delete it. `resume` shows the story again. */
export function storyMenu(
  panel: Panel,
  over: HTMLElement,
  { id }: StoryItem,
  resume: () => void,
  onGone: () => void,
): void {
  const list = h('div', { class: 'vs-viewers' }, note('Loading…'));
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const remove = h('button', { type: 'button', text: '🗑️ Delete this story' });
  const close = h('button', { type: 'button', text: 'Close' });
  const row = h('div', { class: 'vs-row vs-end' }, close);
  const box = overBox(
    over,
    'Story options',
    h('h3', { text: '⋯ Your story' }),
    h('h4', { text: '👀 Who saw this' }),
    list,
    problem,
    remove,
    row,
  );
  const back = () => {
    box.remove();
    resume();
  };
  close.onclick = back;
  // The first click only swaps the button for a question; the request goes out from the second.
  // "Keep it" leaves the whole box and does not return to the list.
  remove.onclick = () => {
    const keep = h('button', { type: 'button', text: 'Keep it' });
    const sure = h('button', { type: 'button', class: 'vs-red', text: '🗑️ Delete' });
    keep.onclick = back;
    sure.onclick = async () => {
      sure.disabled = true;
      // Emptied before each try, so that the same problem, when it comes again, is a change that
      // screen readers announce.
      problem.textContent = '';
      const reply = await panel.call(`/social/stories/${id}/delete`, { method: 'POST' });
      sure.disabled = false;
      if (!reply.ok) problem.textContent = errText(reply);
      else {
        box.remove();
        onGone();
      }
    };
    remove.replaceWith(
      h('p', { text: 'Delete this story for everyone? This can’t be undone.' }),
      h('div', { class: 'vs-row vs-end' }, keep, sure),
    );
    // The button that had the focus has just left the page, so the focus moves on, and to the
    // choice that deletes nothing.
    keep.focus();
  };
  // A failed reply is told apart before the count of viewers is looked at; otherwise its empty
  // default would read as "No one yet".
  void panel.call(`/social/stories/${id}/viewers`).then((reply) => {
    const { viewers = [], count = 0 } = reply.j;
    if (!reply.ok) list.replaceChildren(note(errText(reply), 'vs-err'));
    else if (viewers.length === 0) {
      list.replaceChildren(note('No one yet. Your friends will show here when they look.'));
    } else list.replaceChildren(hint(count), ...viewers.map(viewerRow));
  });
}

function hint(count: number): HTMLElement {
  return h('p', {
    class: 'vs-hint',
    text: `${count} ${count === 1 ? 'friend' : 'friends'} saw it`,
  });
}

function viewerRow({ user, at }: StoryViewer): HTMLElement {
  return h(
    'div',
    { class: 'vs-item' },
    avatar(user.avatar, 'sm'),
    h('b', { class: 'vs-words', text: user.display_name || user.username }),
    h('small', { text: ago(at) }),
  );
}

/** Tells a grown-up about a story. `resume` shows it again. */
export function storyReport(
  panel: Panel,
  over: HTMLElement,
  { id }: StoryItem,
  resume: () => void,
): void {
  const reasons = reasonChoice();
  const words = h('textarea', {
    rows: 2,
    maxlength: NOTE_MAX,
    placeholder: 'What happened? (optional)',
    'aria-label': 'What happened? (optional)',
  });
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const cancel = h('button', { type: 'button', text: 'Cancel' });
  const send = h('button', { type: 'button', class: 'vs-red', text: 'Send report' });
  const box = overBox(
    over,
    'Report story',
    h('h3', { text: '⚑ Report this story' }),
    reasons.element,
    words,
    result,
    h('div', { class: 'vs-row vs-end' }, cancel, send),
  );
  // Shared by the Cancel button and the timer after a sent report. Whichever comes second finds
  // the box gone, so the story is not resumed twice.
  const back = () => {
    // The viewer may have gone on by itself.
    if (!box.isConnected) return;
    box.remove();
    resume();
  };
  cancel.onclick = back;
  send.onclick = async () => {
    send.disabled = true;
    const reply = await panel.call(`/social/stories/${id}/report`, {
      method: 'POST',
      body: { reason: reasons.picked(), note: words.value },
    });
    // After a success the button stays off, so one box sends one report; after a failure it comes
    // back for another try.
    send.disabled = reply.ok;
    result.className = `vs-note ${reply.ok ? 'vs-ok' : 'vs-err'}`;
    result.textContent = reply.ok ? reply.j.text : errText(reply);
    if (reply.ok) setTimeout(back, READ_MS);
  };
}
