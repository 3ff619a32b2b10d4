import { actBtn } from '../frame/act-button';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';

export type FriendAnswer = 'request' | 'accept' | 'decline' | 'remove' | 'unblock';

/** Says something about a friendship, and draws the screen anew. */
export function answerBtn(
  panel: Panel,
  answer: FriendAnswer,
  label: string,
  { username }: { username: string },
  kind = '',
): HTMLElement {
  const press = async () => {
    const path = `/social/friends/${answer}`;
    const reply = await panel.call(path, { method: 'POST', body: { username } });
    await panel.render(reply.ok ? null : errText(reply));
    if (reply.ok) await panel.badges();
  };
  return actBtn(answer === 'accept' ? 'accept' : null, label, press, `vs-sm ${kind}`.trim());
}
