/** What the player looked for and at last, for when they come back. */
export interface SelfState {
  actKind: 'posts' | 'comments' | 'reactions';
  findQ: string;
}

export const selfState = (): SelfState => ({ actKind: 'posts', findQ: '' });
