export interface PeopleState {
  /** The newest poke that the player was told of; not known before the first poll. */
  lastPoke: string | null | undefined;
}

export function peopleState(): PeopleState {
  return { lastPoke: undefined };
}
