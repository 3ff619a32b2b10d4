/*
 * Builds the Accept and Delete buttons with an error line below. Both go through answer, which
 * posts the username and runs its follow-up only on success: opening the chat, or the caller's
 * deleted.
 */
import { h } from '../../elements';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';

/** The two answers to a message request, and the line that says what went wrong. */
export function answerRequest(
  panel: Panel,
  username: string,
  deleted: () => unknown,
  ...more: HTMLElement[]
): HTMLElement[] {
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const answer = (act: 'accept' | 'delete', then: () => unknown) => async () => {
    const reply = await panel.call(`/social/msgrequests/${act}`, {
      method: 'POST',
      body: { username },
    });
    // The error line doubles as a sign that these buttons are still on the page. If they are gone,
    // a late reply neither navigates nor writes anything.
    if (!problem.isConnected) return;
    if (reply.ok) then();
    else problem.textContent = errText(reply);
  };
  return [
    h(
      'div',
      { class: 'vs-row' },
      h('button', {
        type: 'button',
        class: 'vs-gold',
        text: '✔ Accept',
        on: { click: answer('accept', () => panel.show('chat', username)) },
      }),
      h('button', { type: 'button', text: '🗑 Delete', on: { click: answer('delete', deleted) } }),
      more,
    ),
    problem,
  ];
}
