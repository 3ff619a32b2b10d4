/*
 * Adds a card for the weekly thread to the panel's body, loads the group's setting into it, and
 * posts to the same path to save a change. Who may not edit it sees the same fields disabled, with
 * a note in place of the Save button.
 */
import { button, h } from '../../elements';
import { errText, note } from '../frame/notes';
import type { Panel } from '../panel';

/** Where the owner of a group has a thread posted there every week; its mods see how it is set. */
export async function weeklyBox(panel: Panel, group: { id: number }): Promise<void> {
  const path = `/social/groups/${group.id}/weekly` as const;
  const box = h('section', { class: 'vs-card' }, h('h4', { text: '📌 Weekly thread' }));
  // In place before the call, so that an error has somewhere to go.
  panel.body.append(box);
  const reply = await panel.call(path);
  if (!reply.ok) {
    box.append(note(errText(reply), 'vs-err'));
    return;
  }
  const { on, day, topic, days, topics, can_edit } = reply.j;
  const disabled = !can_edit;
  const isOn = h('input', { type: 'checkbox', class: 'vs-switch', disabled, checked: on });
  // Each option's value is its place in `texts`, and `chosen` is such a place too: 0 picks the
  // first.
  const list = (label: string, texts: string[], chosen: number) => {
    const made = h(
      'select',
      { 'aria-label': label, disabled },
      texts.map((text, at) => h('option', { value: at, text })),
    );
    // A select takes only a value that one of its options has, so this waits until they are in it.
    made.value = String(chosen);
    return made;
  };
  const everyDay = days.map((name) => `Every ${name}`);
  const [dayList, topicList] = [list('Day', everyDay, day), list('Topic', topics, topic)];
  const said = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  // A select gives its value as a string, so “3” is turned back into 3 before it is sent. The
  // fields stay as they are, whether or not the save succeeds.
  const save = async () => {
    const saved = await panel.call(path, {
      method: 'POST',
      body: { on: isOn.checked, day: Number(dayList.value), topic: Number(topicList.value) },
    });
    said.className = `vs-note ${saved.ok ? 'vs-ok' : 'vs-err'}`;
    said.textContent = saved.ok ? saved.j.text : errText(saved);
  };
  box.append(
    h('p', {
      class: 'vs-hint',
      text: 'A new thread is posted in the group every week, like “Show your build Monday”. Members reply with what they made.',
    }),
    h('label', { class: 'vs-tick' }, isOn, 'Post a weekly thread'),
    h('div', { class: 'vs-row vs-even' }, dayList, topicList),
    said,
    can_edit
      ? h('div', { class: 'vs-row vs-end' }, button('Save', save, 'vs-gold'))
      : note('Only the group owner can change this.'),
  );
}
