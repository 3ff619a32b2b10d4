import type { SocialConfig } from '../../../common/social/config';
import type { AccessRights, GameBadge, PersonSummary } from '../../../common/social/people';
import type { OwnProfile } from '../../../common/social/profile';
import type { ViewName } from '../panel';
import type { Rights } from './gate';

/** The card that greets a player who came by an invite. */
export interface InviteWelcome {
  text?: string;
  inviter?: PersonSummary;
  game?: { id: string; title: string; badges?: GameBadge[] };
  friend?: string;
  /** The server could not be asked. */
  lost?: boolean;
  /** The parents' page, when a parent has to switch Friends on first. */
  parent?: string;
}

export interface FrameState {
  visible: boolean;
  /** The panel has just come into view and is to be painted. */
  visPaint: boolean;
  /** Null makes the next paint load it again. */
  me: OwnProfile | null;
  /** Whose record was loaded last. */
  meId: string | null;
  access: AccessRights | null;
  cfg: SocialConfig | null;

  /** Counters of the last poll. */
  unread: number;
  cunread: number;
  requests: number;
  gunread: number;
  ginv: number;
  nunread: number;
  pokes: number;
  react: number;
  /** The server's time at the last poll, and how far it is ahead of this computer's. */
  srvNow: number;
  skew: number;
  /** Alerts and requests at the last poll; null before the first. */
  notifSum: number | null;
  /** Who of the friends was online at the last look, and when that was. */
  onlineSet: Set<string> | null;
  onlineAt: number;
  onlineBusy: boolean;

  stopped: boolean;
  /** What the account might do when the screen was drawn. */
  shownRights: Rights;
  /** When the player last pressed, typed or scrolled in the panel. */
  touchedAt: number;
  /** The form in which they have chosen something, and pressed no button since. */
  chosenIn: Element | null;
  /** What was sent without an answer, from where, and between which times, by the server's clock. */
  unsure: Map<string, { from: number; to: number; view: ViewName }>;
  /** A message is on its way. */
  busy: boolean;
  welcome: InviteWelcome | null;
  /** An invite code that waits for the age answer or a parent. */
  invite: string | null;

  /** The person of a chat or profile, the post of a post page, the owner of an album. */
  with: string | null;
  /** The open group chat, and the open group. */
  chat: number | null;
  group: number | null;
  /** The id of a game page or an event. */
  p2arg: string | null;
  /** Where the search leads back to. */
  findBack: ViewName;
  /** A text that the feed's composer begins with. */
  draft: string | null;
}

export function frameState(visible: boolean): FrameState {
  return {
    visible,
    visPaint: false,
    me: null,
    meId: null,
    access: null,
    cfg: null,
    unread: 0,
    cunread: 0,
    requests: 0,
    gunread: 0,
    ginv: 0,
    nunread: 0,
    pokes: 0,
    react: 0,
    srvNow: 0,
    skew: 0,
    notifSum: null,
    onlineSet: null,
    onlineAt: 0,
    onlineBusy: false,
    stopped: false,
    shownRights: [],
    touchedAt: Number.NEGATIVE_INFINITY,
    chosenIn: null,
    unsure: new Map(),
    busy: false,
    welcome: null,
    invite: null,
    with: null,
    chat: null,
    group: null,
    p2arg: null,
    findBack: 'feed',
    draft: null,
  };
}
