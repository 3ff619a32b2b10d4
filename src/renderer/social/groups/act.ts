import { errText } from '../frame/notes';
import type { Panel } from '../panel';

const send = (panel: Panel, id: number, what: string, body: object) =>
  panel.call(`/social/groups/${id}/${what}`, { method: 'POST', body });

/** Does something in a group, and draws the screen anew with what the server says. */
export async function act(panel: Panel, id: number, what: string, body = {}): Promise<void> {
  const reply = await send(panel, id, what, body);
  await panel.render(reply.ok ? null : errText(reply));
}

/** Says yes or no to somebody or something that waits in a list. Only its row goes at once. */
export async function settle(
  panel: Panel,
  id: number,
  what: string,
  row: HTMLElement,
): Promise<void> {
  const reply = await send(panel, id, what, {});
  if (!reply.ok) return panel.render(errText(reply));
  row.remove();
  await panel.renew();
}

/** Whether this group is (still) the one on screen; ask it after every wait. */
export const isHere = (panel: Panel, id: number): boolean =>
  panel.shows('group') && panel.state.group === id;
