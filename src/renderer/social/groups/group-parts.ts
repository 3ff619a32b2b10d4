import type { GroupDetail } from '../../../common/social/groups';
import type { Panel } from '../panel';

/** What other areas show on a group's page. A piece that stands is imported here; null leaves it out. */
interface GroupParts {
  /** The group's events, below their heading. Without it the head has no way to them. */
  events: ((panel: Panel, group: GroupDetail) => HTMLElement | Promise<HTMLElement>) | null;
  /** The last card of the Manage tab: whether a thread is posted each week, on which day, and about what. */
  weekly: ((panel: Panel, group: GroupDetail) => HTMLElement | Promise<HTMLElement>) | null;
}

export const groupParts: GroupParts = { events: null, weekly: null };
