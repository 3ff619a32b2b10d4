import { bringUp } from '../frame/in-sight';
import type { Panel } from '../panel';

/** Where a post's page has them: below the post, and with a tall picture out of sight. */
export const COMMENTS = '.vs-commentsec';

/** Opens a post's page, at what the player came for. */
export async function openPost(panel: Panel, id: number, part?: string | false): Promise<void> {
  await panel.show('post', id);
  if (part && panel.shows('post', String(id))) bringUp(panel, part);
}
