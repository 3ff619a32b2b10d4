export interface ParentsState {
  /** The code of the link that brought a parent here; every other screen forgets it. */
  parentCode: string | null;
  /** How the links stood when the screen was drawn. */
  parentLinks: string;
}

export function parentsState(): ParentsState {
  return { parentCode: null, parentLinks: '' };
}
