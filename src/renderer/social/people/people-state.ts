import type { FoundPerson } from '../../../common/social/friends';
import type { Place } from '../panel';

export interface PeopleState {
  /** The newest poke that the player was told of; not known before the first poll. */
  lastPoke: string | null | undefined;
  /** Whom the last search found, so that a list that is drawn anew under the player's hands has them at once. */
  found: { text: string; people: FoundPerson[] } | null;
  /** Where the back arrow of a game's page leads. */
  gameBack: Place | null;
  /** Whether the account may sell in its games; not asked before the first look at the Me page. */
  earnOn: 'asking' | boolean | null;
  /** What the page for buying shows. */
  buyId: string | null;
}

export function peopleState(): PeopleState {
  return {
    lastPoke: undefined,
    found: null,
    gameBack: null,
    earnOn: null,
    buyId: null,
  };
}
