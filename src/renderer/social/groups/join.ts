/*
 * Takes somebody into a group, directly or by way of a dialog with the group's rules and
 * questions. joinGroup opens the dialog at once when it is given terms, and otherwise tries a
 * plain join and opens it if the server answers that terms are needed. Both ways post to the same
 * path, and both tell a finished join from a request that is still pending.
 */
import { ANSWER_CHARS, type JoinTerms } from '../../../common/social/groups';
import { button, h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';

export type Joined = JoinTerms & { id: number; name: string };

type JoinPath =
  `/social/groups/${number}/${'join' | 'accept'}` | `/social/group-link/${string}/join`;

/**
 * The answer codes that lead to the dialog instead of an error.
 */
const TERMS = ['rules_needed', 'answers_needed'];

/** The rules of a group; closed at first when `small`. Nothing where there are none. */
export function rulesBox(rules: readonly string[] | undefined, small = false): HTMLElement | null {
  if (!rules?.length) return null;
  return h(
    'details',
    { class: 'vs-rules', open: !small },
    h('summary', { text: `📜 Group rules (${rules.length})` }),
    h(
      'ol',
      null,
      rules.map((text) => h('li', { text })),
    ),
  );
}

/** Joins a group. What it wants to know, or to be promised, is asked first. */
export async function joinGroup(
  panel: Panel,
  id: number,
  how: 'join' | 'accept',
  group?: Joined | null,
  path: JoinPath = `/social/groups/${id}/${how}`,
): Promise<void> {
  // A caller without the group's details passes none, and the terms then come to light through the
  // refused request below.
  if (group && (group.rules?.length || group.questions?.length)) {
    joinDialog(panel, group, path);
    return;
  }
  const reply = await panel.call(path, { method: 'POST', body: {} });
  if (reply.ok && !reply.j.pending) {
    await panel.show('group', id);
    return;
  }
  // The request is pending, so the screen stays where it is and is drawn anew before the message
  // appears.
  if (reply.ok) {
    await panel.render();
    flash(panel, reply.j.text);
    return;
  }
  if (TERMS.includes(reply.j.code ?? '')) {
    // The refusal is used only for its code; the rules and questions themselves come from the
    // group. If they can't be fetched, the first error is shown.
    const asked = await panel.call(`/social/groups/${id}`);
    if (asked.ok) {
      joinDialog(panel, asked.j.group, path);
      return;
    }
  }
  await panel.render(errText(reply));
}

export function joinDialog(panel: Panel, group: Joined, url: JoinPath): void {
  const { id, name, rules = [], questions = [] } = group;
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const clear = () => {
    problem.textContent = '';
  };
  const agree = h('input', { type: 'checkbox' });
  agree.onchange = clear;
  // The fields stand in the order of the questions; the dialog below pairs them by index.
  const answers = questions.map((question) => {
    const field = h('textarea', { rows: 2, maxlength: ANSWER_CHARS, 'aria-label': question });
    field.oninput = clear;
    return field;
  });

  const send = async () => {
    // Blank answers are sent, too. Leaving them out would move the later answers to the wrong
    // questions: with only the second of two filled in, the list is an empty text and then that
    // answer.
    const reply = await panel.call(url, {
      method: 'POST',
      body: { agree_rules: agree.checked, answers: answers.map(({ value }) => value.trim()) },
    });
    // The dialog stays open with everything typed, and the next change clears the message.
    if (!reply.ok) {
      problem.textContent = errText(reply);
      return;
    }
    closeLayer(panel);
    // Somebody who waits and is on a group's page already gets it drawn anew; everyone else is
    // taken to the group. The message comes last, after the drawing.
    if (reply.j.pending && panel.shows('group')) await panel.render();
    else await panel.show('group', id);
    if (reply.j.pending) flash(panel, reply.j.text);
  };

  dialog(
    panel,
    `Join ${name}`,
    rulesBox(rules),
    rules.length > 0 &&
      h('label', { class: 'vs-tick' }, agree, h('span', { text: 'I’ll follow the group rules' })),
    ...questions.map((text, at) =>
      h('label', { class: 'vs-question' }, h('span', { text }), answers[at]),
    ),
    questions.length > 0 &&
      h('p', {
        class: 'vs-hint',
        text: 'Only the group’s mods see your answers. Never share where you live or your phone number.',
      }),
    problem,
    h(
      'div',
      { class: 'vs-row vs-end' },
      button('Cancel', () => closeLayer(panel)),
      button(group.member_approval ? 'Send request' : 'Join', send, 'vs-gold'),
    ),
  );
}
