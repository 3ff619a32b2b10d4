import type { IceServer } from '../../common/social/calls';
import type { Account, Accounts } from '../accounts/accounts';
import type { Doings } from '../family/doings';
import type { Family } from '../family/family';
import type { Library } from '../games/library';
import type { Published } from '../games/published';
import { refuse } from '../http';
import type { PictureCheck } from '../safety/pictures';
import type { Store } from '../store';
import { createAlerts } from './alerts';
import type { Area } from './area';
import type { Desk } from './desk';
import { createFollows } from './follows';
import { createFriends } from './friends';
import { createGames } from './games';
import { createGroups } from './groups/group-store';
import { createMay } from './may';
import { createInvites } from './people/invites';
import { createMutes } from './people/mutes';
import { createPeople } from './persons';
import { createPrivacyChoices } from './privacy';
import { createReports } from './reports';
import { createTags } from './tags';
import { createTexts } from './texts';

/** What the social part needs of the rest of the server. */
export interface ServerParts {
  store: Store;
  accounts: Accounts;
  family: Family;
  doings: Doings;
  library: Library;
  published: Published;
  /** What money has to say before an account is deleted. */
  money: {
    /** Why it cannot be deleted now, in words for its player. */
    keepsAccount(account: Account): string[];
    /** Keeps what the law wants kept. */
    keepRecords(account: Account): void;
  };
  /** For pictures and videos, which lie beside the store as files. */
  folder: string;
  /** What is wrong with uploaded pictures, before anybody else sees them. */
  checkPictures: PictureCheck;
  /** For calls. */
  ice: IceServer[];
  log(line: string): void;
  now(): number;
}

/**
 * What every area of the social part is given, and asks: `may` for the rules, `people` for names and
 * avatars, `alerts`, `texts` (the filter), `tags`, `reports`. The head of each file says how.
 */
export type Social = ReturnType<typeof createCore>;

export const NOBODY = refuse(404, 'No one has that username.');

/** Of what somebody makes for others to read: lists without end would keep everybody waiting. */
const MOST_MADE = 200;
export const ENOUGH = refuse(400, `You have made ${MOST_MADE} of these, the most there can be.`);
export const isEnough = (made: unknown[]): boolean => made.length >= MOST_MADE;

export function createCore(parts: ServerParts) {
  const { store, accounts, family, published, now } = parts;
  const areas: Area[] = [];
  const desk = {} as Desk;
  const friends = createFriends(store, now);
  const privacy = createPrivacyChoices(store);
  const isOfficial = accounts.isOwner;
  const may = createMay({ family, friends, privacy, isOfficial });
  const alerts = createAlerts({ store, may, now });
  const people = createPeople({ store, may, friends, now });
  const tags = createTags({ store, may, people, family, alerts, now });
  return {
    ...parts,
    /** All areas, for what is asked of each. This and the desk are filled once all are made. */
    areas,
    desk,
    friends,
    privacy,
    may,
    alerts,
    isOfficial,
    people,
    tags,
    games: createGames({ store, published, people, may, tags, desk, now }),
    texts: createTexts({ store, family, alerts, now }),
    mutes: createMutes(store, now),
    follows: createFollows(store),
    groups: createGroups(store, now),
    reports: createReports(store, now),
    invites: createInvites(store),
  };
}
