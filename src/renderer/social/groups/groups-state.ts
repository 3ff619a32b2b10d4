export type GroupTab = 'chat' | 'posts' | 'games' | 'members' | 'manage' | 'events';

export interface GroupsState {
  /** What shows of the open group. */
  gview: GroupTab;
  /** The code of the group link that is being looked at. */
  glink: string | null;
  /** Who was invited since the start, as "<group> <user name>": what became of it is theirs to tell. */
  invited: Set<string>;
}

export function groupsState(): GroupsState {
  return { gview: 'chat', glink: null, invited: new Set() };
}
