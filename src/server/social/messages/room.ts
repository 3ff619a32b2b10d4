import type { ChatKind } from '../../../common/social/messages';
import type { Account } from '../../accounts/accounts';
import { type Refusal, refuse } from '../../http';
import type { Place } from './message-log';

/** A conversation as one of its members finds it now. */
export interface Room {
  kind: ChatKind;
  /** Its name in the message log. */
  key: string;
  /** Everybody in it, the viewer included. */
  members: Account[];
  place: Place;
  /** Why the viewer may not write, react or change anything now; null when all is well. */
  closed: Refusal | null;
  /** Whose words the viewer is not shown: whoever is on the other side of a block. */
  hidden: number[];
  /** The viewer may take away what others wrote. */
  moderates?: boolean;
  /** What stands behind the ":" of an alert about one of its threads. */
  scope: string | number;
}

export const NOT_NOW = refuse(403, 'You can’t message right now.');
