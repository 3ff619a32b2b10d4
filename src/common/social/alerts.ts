import type { AccessRights, PersonSummary } from './people';

/** Something that was addressed to the player. */
export interface AlertItem {
  id: number;
  kind: string;
  text: string;
  icon?: string;
  at: number;
  unread: boolean;
  actor?: PersonSummary | null;
  /** `comment` is the one of a post that it is about. */
  target?: { kind: string; id: string | number; comment?: number } | null;
  can_poke_back?: boolean;
}

export interface AlertsReply {
  access?: AccessRights;
  unread?: boolean | number;
  /** Takes the list's place. */
  note?: string;
  items?: AlertItem[];
}
