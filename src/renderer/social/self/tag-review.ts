/*
 * Fills a slot with the card on which tags of the player wait for an answer. One path serves it
 * all: a plain call reads the setting and the waiting tags, and a POST either sets the switch or
 * answers one tag. Setting the switch draws the whole card again, while an answered tag only takes
 * its own row away. Switch and rows share one status line for errors.
 */
import type { WaitingTag } from '../../../common/social/parents';
import { h } from '../../elements';
import { ago } from '../frame/ago';
import { errText, note } from '../frame/notes';
import type { Panel } from '../panel';

const PATH = '/social/tags/review';

/** Lets the player look at tags of them before anybody else does. */
export async function tagReviewSec(panel: Panel, slot: HTMLElement): Promise<void> {
  const reply = await panel.call(PATH);
  // After a failed read the slot stays as it was.
  if (!reply.ok) return;
  const { reviewer, self_on, tags = [] } = reply.j;
  const heading = h('h3', { text: '🏷️ Review tags' });
  // With a parent as reviewer the player gets neither the switch nor the waiting tags.
  if (reviewer === 'parent') {
    const byParent = note('🔒 Your parent checks tags of you before they show.');
    slot.replaceChildren(h('div', { class: 'vs-card' }, heading, byParent));
    return;
  }
  const status = h('p', { class: 'vs-err', 'aria-live': 'polite' });
  const box = h('input', { type: 'checkbox', class: 'vs-switch', checked: Boolean(self_on) });
  box.onchange = async () => {
    // Locked until the answer is there, so that a second change cannot overtake the first.
    box.disabled = true;
    const set = await panel.call(PATH, { method: 'POST', body: { on: box.checked } });
    box.disabled = false;
    if (set.ok) return tagReviewSec(panel, slot);
    // The browser has already flipped the box, so a failure flips it back. Setting `checked` from
    // code fires no `change` event, so this does not call the handler again.
    box.checked = !box.checked;
    status.textContent = errText(set);
  };
  slot.replaceChildren(
    h(
      'div',
      { class: 'vs-card' },
      heading,
      h('label', { class: 'vs-tick' }, box, ' Review tags before they show'),
      h('p', {
        class: 'vs-hint',
        text: 'When a friend tags you, it waits here until you approve it. Until then it shows as plain text.',
      }),
      tags.map((tag) => tagRow(panel, tag, status)),
      status,
    ),
  );
}

function tagRow(panel: Panel, { kind, id, by, at, text }: WaitingTag, status: HTMLElement) {
  const answer = (action: 'approve' | 'remove', label: string) => {
    const press = async () => {
      const reply = await panel.call(PATH, { method: 'POST', body: { kind, id, action } });
      // `row` is declared further down, which works because this runs on a click, after `tagRow`
      // has built it.
      if (reply.ok) row.remove();
      else status.textContent = errText(reply);
    };
    const act = `${action}Tag`;
    return h('button', {
      type: 'button',
      class: 'vs-sm',
      'data-act': act,
      text: label,
      on: { click: press },
    });
  };
  const row = h(
    'div',
    { class: 'vs-tag', 'data-tag': id },
    h(
      'p',
      null,
      h('b', { text: by?.display_name ?? 'A friend' }),
      ` tagged you in a ${kind === 'comment' || kind === 'game' ? kind : 'post'} · ${ago(at)}`,
    ),
    text && h('p', { class: 'vs-tagtext', text }),
    h('div', { class: 'vs-row' }, answer('approve', '✔ Approve'), answer('remove', '✖ Remove')),
  );
  return row;
}
