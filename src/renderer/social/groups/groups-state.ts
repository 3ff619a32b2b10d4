export type GroupTab = 'chat' | 'posts' | 'games' | 'members' | 'manage' | 'events';

export interface GroupsState {
  /** What shows of the open group. */
  gview: GroupTab;
  /** The code of the group link that is being looked at. */
  glink: string | null;
  /** What open groups were looked for by; null when none were. */
  groupWords: string | null;
}

export function groupsState(): GroupsState {
  return { gview: 'chat', glink: null, groupWords: null };
}
