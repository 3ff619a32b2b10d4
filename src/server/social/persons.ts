import { normalizeLook } from '../../common/character-look';
import { isRecord } from '../../common/record';
import { TAG } from '../../common/social/feed';
import { textNoVids } from '../../common/social/outside-video';
import type { Avatar, PersonSummary } from '../../common/social/people';
import type { Account } from '../accounts/accounts';
import type { Store } from '../store';
import type { Friends, Who } from './friends';
import type { May } from './may';

/**
 * People as others see them.
 *
 *   const other = people.find(body.username);  // by user name, null when nobody (else) can know of them
 *   people.summary(account, other)             // the PersonSummary that this viewer gets, if any
 *   people.list(account, others, more)         // the same of many, with what `more` says of each
 *   people.relation(account, other)            // `friend`, `can_add` and why not, to stand beside it
 *
 *   people.words(account, post)                // the text that somebody wrote, for this reader
 *   people.plainWords(account, comment)        // the same where nobody is tagged: "@mia"
 *
 * Never send a name, avatar or online state past `summary`: it leaves out what this viewer may not see.
 * Of somebody behind a block there is none: leave out the whole record that is theirs.
 */
export type People = ReturnType<typeof createPeople>;

const THEY_ASK = 'They can add you, or send you their invite link.';

/** What players say of themselves. */
export interface Profile {
  display_name: string;
  bio: string;
  avatar: OwnAvatar;
  /** One of the drawn covers. */
  cover: number;
  /** From the key of an About question to the index of the chosen answer. */
  about: Record<string, number>;
  /** Published games, at most three. */
  pins: string[];
  views: number;
}

export interface OwnAvatar extends Pick<Avatar, 'c' | 'f'> {
  /** Colours of the character in the player's games. */
  body3d?: unknown;
}

export type PhotoSlot = 'avatar' | 'cover';

/** The page asks every minute at least while it is open. */
const ONLINE_MS = 75_000;

const TABLES = [
  `create table profiles (
    account integer primary key references accounts on delete cascade,
    profile text not null
  );
  create table profile_views (
    account integer primary key references accounts on delete cascade,
    views integer not null
  );
  -- The pictures themselves are files. A number counts up, so that a new picture is a new file.
  create table profile_photos (
    account integer not null references accounts on delete cascade,
    slot text not null,
    version integer not null,
    primary key (account, slot)
  )`,
];

interface Written {
  /** Whose words they are. */
  account: number;
  text: string;
}

interface Services {
  store: Store;
  may: May;
  friends: Friends;
  now(): number;
}

export function createPeople({ store, may, friends, now }: Services) {
  store.tables('people', TABLES);
  /** When each account last asked for news. After a restart everybody asks again soon. */
  const lastSeen = new Map<number, number>();

  function profile({ id }: Who): Profile {
    const found = store.get<{ profile: string }>(
      'select profile from profiles where account = ?',
      id,
    );
    const seen = store.get<{ views: number }>(
      'select views from profile_views where account = ?',
      id,
    );
    const kept: Partial<Profile> = found ? JSON.parse(found.profile) : {};
    return {
      display_name: '',
      bio: '',
      cover: 0,
      about: {},
      pins: [],
      // So that two new players do not look the same.
      avatar: { c: id % 8, f: id % 16 },
      ...kept,
      views: seen?.views ?? 0,
    };
  }

  const photoVersion = (who: Who, slot: PhotoSlot): number | undefined =>
    store.get<{ version: number }>(
      'select version from profile_photos where account = ? and slot = ?',
      who.id,
      slot,
    )?.version;

  const displayName = (account: Account): string =>
    profile(account).display_name || account.username;

  const nameFor = (viewer: Who, other: Account): string =>
    may.seeChosenName(viewer, other) ? displayName(other) : other.username;

  const names = (viewer: Who, other: Account) => ({
    username: other.username,
    display_name: nameFor(viewer, other),
  });

  const isOnline = (who: Who): boolean => (lastSeen.get(who.id) ?? 0) > now() - ONLINE_MS;

  /** For where people are unblocked, and where a group's moderators send them away. */
  function evenBlocked(viewer: Who, other: Account): PersonSummary {
    const { c, f } = profile(other).avatar;
    const hasPhoto = photoVersion(other, 'avatar') !== undefined && may.seePhoto(viewer, other);
    return {
      ...names(viewer, other),
      avatar: { c, f, ...(hasPhoto && { p: other.username }) },
      online: viewer.id !== other.id && isOnline(other) && may.seeOnline(viewer, other),
    };
  }

  const summary = (viewer: Who, other: Account): PersonSummary | undefined =>
    may.seePerson(viewer, other) ? evenBlocked(viewer, other) : undefined;

  /**
   * A name that the viewer must not come by, such as that of a friend's little sister, is left out. Their own
   * words stay as they are: else these would tell of a block, and be lost when they change them.
   */
  const words = (viewer: Who, { account, text }: Written): string =>
    (may.playOutside(viewer) ? text : textNoVids(text)).replace(TAG, (tag, name: string) => {
      const tagged = account === viewer.id ? undefined : byName(name);
      return tagged && !may.seeMaker(viewer, tagged) ? 'a friend' : tag;
    });

  const byName = (username: unknown): Account | undefined =>
    typeof username === 'string'
      ? store.get<Account>('select id, username from accounts where username = ?', username)
      : undefined;

  return {
    profile,
    /** For the one whose name it is, and for what everybody may read. Else `nameFor`. */
    displayName,
    /** How this viewer reads of somebody, also in an alert. */
    nameFor,
    names,
    summary,
    evenBlocked,
    words,
    plainWords: (viewer: Who, text: Written): string => words(viewer, text).replace(TAG, '@$1'),
    isOnline,
    byName,
    photoVersion,

    byId: (id: number): Account | undefined =>
      store.get<Account>('select id, username from accounts where id = ?', id),

    /**
     * Whom a request names, for everything but unblocking: whoever is blocked by, or has blocked, the one
     * who asks is not there. Answer `NOBODY` to nothing.
     */
    find(viewer: Who, username: unknown): Account | undefined {
      const found = byName(username);
      return found && may.seePerson(viewer, found) ? found : undefined;
    },

    list: <One extends Account, More extends object>(
      viewer: Who,
      all: One[],
      more?: (one: One) => More,
    ): (PersonSummary & More)[] =>
      all.flatMap((one) => {
        const shown = summary(viewer, one);
        return shown ? { ...shown, ...(more?.(one) as More) } : [];
      }),

    /** For where the viewer may add people. */
    relation(viewer: Who, other: Account) {
      const friend = friends.relation(viewer, other);
      const isOpen = friend === 'none' || friend === 'incoming';
      const canAdd = isOpen && may.askToBeFriends(viewer, other);
      const mustWait = isOpen && !canAdd && may.beFriends(viewer, other);
      return { friend, can_add: canAdd, ...(mustWait && { note: THEY_ASK }) };
    },

    saveProfile(who: Who, changes: Partial<Omit<Profile, 'views'>>): void {
      const { views: _, ...kept } = { ...profile(who), ...changes };
      store.run('insert or replace into profiles values (?, ?)', who.id, JSON.stringify(kept));
    },

    countView: ({ id }: Who): void =>
      void store.run(
        `insert into profile_views values (?, 1)
         on conflict do update set views = views + 1`,
        id,
      ),

    /** Answers the number of the new picture; without one it is gone. */
    setPhoto(who: Who, slot: PhotoSlot, version: number | null): void {
      if (version === null) {
        store.run('delete from profile_photos where account = ? and slot = ?', who.id, slot);
      } else {
        store.run('insert or replace into profile_photos values (?, ?, ?)', who.id, slot, version);
      }
    },

    /** Whoever asks for news is online. */
    noteOnline: ({ id }: Who): void => void lastSeen.set(id, now()),
  };
}

/** The drawn character that a request sends. The uploaded picture is not chosen here. */
export function avatarIn(sent: unknown): OwnAvatar {
  const { c, f, body3d } = isRecord(sent) ? sent : {};
  const index = (value: unknown, count: number) =>
    Number.isInteger(value) ? (((value as number) % count) + count) % count : 0;
  return {
    c: index(c, 8),
    f: index(f, 16),
    ...(isRecord(body3d) && { body3d: normalizeLook(body3d) }),
  };
}
