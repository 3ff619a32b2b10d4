import { errText } from '../frame/notes';
import type { Panel } from '../panel';

/** Does something in a group. Then the screen is drawn anew, or only what was `settled` goes at once. */
export async function act(
  panel: Panel,
  id: number,
  what: string,
  body: object = {},
  settled?: HTMLElement,
): Promise<void> {
  const reply = await panel.call(`/social/groups/${id}/${what}`, { method: 'POST', body });
  if (!reply.ok || !settled) return panel.render(reply.ok ? null : errText(reply));
  settled.remove();
  await panel.renew();
}

/** Whether this group is (still) the one on screen; ask it after every wait. */
export const isHere = (panel: Panel, id: number): boolean =>
  panel.shows('group') && panel.state.group === id;
