import { errText } from '../frame/notes';
import type { Panel } from '../panel';

/** Does something in a group, and draws the screen anew with what the server says. */
export async function act(panel: Panel, id: number, what: string, body: object = {}) {
  const reply = await panel.call(`/social/groups/${id}/${what}`, { method: 'POST', body });
  await panel.render(reply.ok ? null : errText(reply));
}

/** Whether this group is (still) the one on screen; ask it after every wait. */
export const isHere = (panel: Panel, id: number): boolean =>
  panel.shows('group') && panel.state.group === id;
