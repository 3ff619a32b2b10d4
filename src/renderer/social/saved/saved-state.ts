import type { SavedFolder, SavedKind } from '../../../common/social/saved';

/** Where the player was in their Saved things. */
export interface SavedState {
  savedKind: SavedKind;
  /** The chosen folder; null shows all. */
  savedFolder: number | null;
  /** Null makes whoever needs them load them again. */
  folders: SavedFolder[] | null;
}

export const savedState = (): SavedState => ({
  savedKind: 'post',
  savedFolder: null,
  folders: null,
});
