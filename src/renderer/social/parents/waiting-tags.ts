/*
 * Fills a box with the tags of a kid that are still hidden, and lets each one be approved or
 * removed. `showTags` fetches the list and builds a row per tag; a row posts its decision to the
 * same address and, once that is accepted, calls back, so that the row goes and `told` hears the
 * lower count.
 */
import type { WaitingTag } from '../../../common/social/parents';
import { h } from '../../elements';
import { counted } from '../frame/counted';
import { note } from '../frame/notes';
import type { Panel } from '../panel';
import type { KidPath } from './kid-card';
import { ago, errText } from './texts';

type Call = Panel['call'];

/** The tags of a kid that nobody sees yet. `told` hears how many there are. */
export async function showTags(
  call: Call,
  path: KidPath,
  box: HTMLElement,
  told: (count: number) => void,
): Promise<void> {
  const reply = await call(`${path}/tags`);
  // Emptied only once the answer is there, so the old rows stay in view meanwhile and a second
  // load does not double them.
  box.replaceChildren();
  if (!reply.ok) {
    box.append(note(errText(reply), 'vs-err'));
    return;
  }
  const { count = 0, waiting = false, tags = [] } = reply.j;
  let left = count;
  told(left);
  if (count === 0) {
    box.append(note('No tags waiting. 👍'));
    return;
  }
  if (waiting) {
    box.append(
      note(
        `${counted(count, 'tag')} waiting. Names and Approve open after the check; you can Remove now.`,
      ),
    );
  }
  for (const tag of tags) {
    const row = tagRow(call, path, tag, waiting, () => {
      row.remove();
      told(--left);
      // The count may be larger than the list that came with it. With a count of 12 and 10 rows,
      // `left` is 2 when the last row goes, and this load brings the rest; at 0 it brings the note
      // that none wait.
      if (!box.querySelector('.vs-tag')) void showTags(call, path, box, told);
    });
    box.append(row);
  }
}

function tagRow(
  call: Call,
  path: KidPath,
  { kind, id, by, at, text }: WaitingTag,
  waiting: boolean,
  onDone: () => void,
): HTMLElement {
  const problem = h('small', { class: 'vs-err', 'aria-live': 'polite' });
  const who = by ? `${by.display_name} (@${by.username})` : 'A friend';
  const action = (name: string, label: string) => {
    const made = h('button', {
      type: 'button',
      class: 'vs-sm',
      'data-act': `${name}Tag`,
      text: label,
    });
    made.onclick = async () => {
      made.disabled = true;
      const body = { kind, id, action: name };
      const reply = await call(`${path}/tags`, { method: 'POST', body });
      // Freed after a failure too, so that the same button can be pressed again.
      made.disabled = false;
      if (reply.ok) onDone();
      else problem.textContent = errText(reply);
    };
    return made;
  };
  return h(
    'div',
    { class: 'vs-tag', 'data-tag': id },
    h(
      'p',
      null,
      h('b', { text: who }),
      ` in a ${kind === 'comment' || kind === 'game' ? kind : 'post'} · ${ago(at)}`,
    ),
    text && h('p', { class: 'vs-tagtext', text }),
    h(
      'div',
      { class: 'vs-row' },
      !waiting && action('approve', '✔ Approve'),
      action('remove', '✖ Remove'),
    ),
    problem,
  );
}
