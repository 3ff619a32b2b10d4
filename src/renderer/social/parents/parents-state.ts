export interface ParentsState {
  /** The code of the link that brought a parent here; every other screen forgets it. */
  parentCode: string | null;
}

export function parentsState(): ParentsState {
  return { parentCode: null };
}
