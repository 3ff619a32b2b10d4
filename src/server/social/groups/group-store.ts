/*
 * Keeps groups in SQL tables and hands out small functions that read and write them. Rows become
 * `Group` objects through `groupOf`, and `save` turns the lists back into JSON text. Steps that
 * belong together, such as making a group with its owner or passing it on when the owner goes, run
 * in one transaction. Nothing here checks permission, so callers must do that first. Times come
 * from the `now` that is passed in.
 */
import type { GroupPrivacy, GroupRole } from '../../../common/social/groups';
import type { Account } from '../../accounts/accounts';
import { randomCode } from '../../random-code';
import type { Store } from '../../store';
import type { Who } from '../friends';

/**
 * Groups as they are written down: who is in them, asks, was invited, muted or banned. Whether somebody
 * may do something there is for `may.ts` and `group-records.ts` to say.
 *
 *   social.groups.of(account)            // the account's own groups, each with its `role`
 *   social.groups.roleIn(group, account) // 'owner', 'mod', 'member', or undefined
 *   social.groups.members(group)         // accounts with their `role`, the owner first
 */
export type Groups = ReturnType<typeof createGroups>;

/**
 * A group as the rest of the server sees it: real booleans and lists, where the table holds 0 or 1
 * and JSON text.
 */
export interface Group {
  id: number;
  name: string;
  about: string;
  /**
   * A place in the list of colours, as `emoji` is in the list of emoji; the routes bring both into
   * range before they are stored.
   */
  color: number;
  emoji: number;
  privacy: GroupPrivacy;
  rules: string[];
  questions: string[];
  /**
   * When set, joining makes a request for the moderators, unless one of them sent the invitation.
   */
  member_approval: boolean;
  /**
   * When set, posts wait unless their writer moderates the group.
   */
  post_approval: boolean;
  /** The code of its invite link. */
  link: string | null;
}

/**
 * The account's id and username with its role in one group; the same account has another role
 * elsewhere.
 */
export type Member = Account & { role: GroupRole };

/**
 * A game in a group, as `games` reads it; the time it was added only serves for sorting.
 */
interface GroupGameRow {
  game: string;
  /** Who added it. */
  account: number;
}

const CODE_LENGTH = 12;

/**
 * The order matters: the second entry alters a table that the first one makes. The paired primary
 * keys allow one row for each account in a group, or for each game, and the `insert or ignore` and
 * `insert or replace` statements below rely on that. Many groups can be without a link, since
 * SQLite lets a unique column hold null more than once.
 */
const TABLES = [
  `create table social_groups (
    id integer primary key autoincrement,
    name text not null,
    about text not null,
    color integer not null,
    emoji integer not null,
    privacy text not null,
    rules text not null default '[]',
    questions text not null default '[]',
    member_approval integer not null default 0,
    post_approval integer not null default 0,
    link text unique
  );
  create table group_members (
    grp integer not null references social_groups on delete cascade,
    account integer not null references accounts on delete cascade,
    role text not null,
    since integer not null,
    primary key (grp, account)
  ) without rowid;
  create index group_members_account on group_members (account);
  create table group_invites (
    grp integer not null references social_groups on delete cascade,
    account integer not null references accounts on delete cascade,
    inviter integer not null references accounts on delete cascade,
    at integer not null,
    primary key (grp, account)
  ) without rowid;
  create index group_invites_account on group_invites (account);
  create table group_requests (
    grp integer not null references social_groups on delete cascade,
    account integer not null references accounts on delete cascade,
    answers text not null,
    by_link integer not null,
    at integer not null,
    primary key (grp, account)
  ) without rowid;
  -- These outlive a membership: nobody gets rid of them by leaving and coming back.
  create table group_mutes (
    grp integer not null references social_groups on delete cascade,
    account integer not null references accounts on delete cascade,
    until integer not null,
    primary key (grp, account)
  ) without rowid;
  create table group_bans (
    grp integer not null references social_groups on delete cascade,
    account integer not null references accounts on delete cascade,
    primary key (grp, account)
  ) without rowid;
  create table group_games (
    grp integer not null references social_groups on delete cascade,
    game text not null references published_games on delete cascade,
    account integer not null references accounts on delete cascade,
    at integer not null,
    primary key (grp, game)
  ) without rowid`,
  `-- Who was told no is kept, so that they do not ask a kid again.
  alter table group_requests add column is_refused integer not null default 0`,
];

/** The owner, then the mods, then who has been there longest. */
const BY_RANK = `order by role = 'owner' desc, role = 'mod' desc, since, account`;

/**
 * Whole statements, because a table name cannot be passed as a parameter. `remove` takes only
 * these keys, so no text from outside ends up in the SQL.
 */
const REMOVE_FROM = {
  members: 'delete from group_members where grp = ? and account = ?',
  invites: 'delete from group_invites where grp = ? and account = ?',
  requests: 'delete from group_requests where grp = ? and account = ?',
  mutes: 'delete from group_mutes where grp = ? and account = ?',
  bans: 'delete from group_bans where grp = ? and account = ?',
};

export function createGroups(store: Store, now: () => number) {
  store.tables('groups', TABLES);

  // Takes any value: '12' finds group 12, while 'abc' or undefined becomes 0, an id that automatic
  // numbering never gives out.
  const find = (id: unknown): Group | undefined =>
    groupOf(store.get<Row>('select * from social_groups where id = ?', Number(id) || 0));

  // The order is part of the promise: `leave` picks the next owner from the front, and reports
  // take the first one as the owner. Equal times are settled by the account's id.
  const members = (group: Pick<Group, 'id'>): Member[] =>
    store.all<Member>(
      `select id, username, role from group_members join accounts on id = account
       where grp = ? ${BY_RANK}`,
      group.id,
    );

  // True when there was a row to remove, false when there was nothing to do.
  const remove = (from: keyof typeof REMOVE_FROM, { id }: Pick<Group, 'id'>, who: Who): boolean =>
    store.run(REMOVE_FROM[from], id, who.id).changes > 0;

  // Deletes just the group's own row; members, invitations, requests, mutes, bans and games go by
  // the cascades in the tables.
  const end = ({ id }: Pick<Group, 'id'>) =>
    void store.run('delete from social_groups where id = ?', id);

  return {
    find,
    members,
    remove,
    end,

    // Gives one group at most, since links are unique; a group whose link is null matches no code.
    byLink: (code: string): Group | undefined =>
      groupOf(store.get<Row>('select * from social_groups where link = ?', code)),

    /** The open ones, those with most members first. */
    open: (): Group[] =>
      store
        .all<Row>(
          `select social_groups.* from social_groups join group_members on grp = id
           where privacy = 'open' group by id order by count(*) desc, id desc`,
        )
        .map((row) => groupOf(row)),

    /** In the order in which the account came to them. */
    of: ({ id }: Who): (Group & { role: GroupRole })[] =>
      store
        .all<Row & { role: GroupRole }>(
          `select social_groups.*, role from group_members join social_groups on id = grp
           where account = ? order by since, id`,
          id,
        )
        .map((row) => ({ ...groupOf(row), role: row.role })),

    // The bare row, without the further judgement that `records.roleIn` may add. Mind the order:
    // here the group comes first, there the account.
    roleIn: (group: Pick<Group, 'id'>, { id }: Who): GroupRole | undefined =>
      store.get<{ role: GroupRole }>(
        'select role from group_members where grp = ? and account = ?',
        group.id,
        id,
      )?.role,

    // One transaction, so that no group is left without an owner if the second insert fails.
    make: (
      owner: Who,
      group: Pick<Group, 'name' | 'about' | 'color' | 'emoji' | 'privacy' | 'member_approval'>,
    ): Group =>
      store.transaction(() => {
        // Columns not named take their defaults: no rules or questions, no approval of posts, and
        // no link.
        const { id } = store.run(
          `insert into social_groups (name, about, color, emoji, privacy, member_approval)
           values (:name, :about, :color, :emoji, :privacy, :member_approval)`,
          group,
        );
        store.run('insert into group_members values (?, ?, ?, ?)', id, owner.id, 'owner', now());
        // Read back so that the caller gets those defaults too. The row was written just above, so
        // it is there.
        return find(id)!;
      }),

    // Writes all the fields at once, so a caller spreads the current group and changes what it
    // needs. A group that comes from `of` also carries `role`, which is no column here; callers
    // take it off first.
    save(group: Group): void {
      const { rules, questions } = group;
      store.run(
        `update social_groups set name = :name, about = :about, color = :color, emoji = :emoji,
           privacy = :privacy, rules = :rules, questions = :questions, link = :link,
           member_approval = :member_approval, post_approval = :post_approval
         where id = :id`,
        { ...group, rules: JSON.stringify(rules), questions: JSON.stringify(questions) },
      );
    },

    // Only makes a code. It works as a link once `save` has stored it with the group.
    newLink: (): string => randomCode(CODE_LENGTH),

    /** Into the group; what was asked or offered before is settled. */
    add(group: Group, who: Who): void {
      // Somebody who is in the group already keeps their role and their date, because the insert
      // is then ignored. Removing the request also removes the note that they were refused.
      store.transaction(() => {
        remove('invites', group, who);
        remove('requests', group, who);
        store.run(
          `insert or ignore into group_members values (?, ?, 'member', ?)`,
          group.id,
          who.id,
          now(),
        );
      });
    },

    /**
     * Out of the group. After its owner a mod, else who has been there longest, owns it; true when
     * nobody is left and the group has ended.
     */
    leave: (group: Pick<Group, 'id'>, who: Who): boolean =>
      store.transaction(() => {
        // Removed first, so that `members` below lists only those who stay.
        remove('members', group, who);
        // If the owner goes and leaves a mod who came at 300 and a member who came at 100, the mod
        // is first and becomes the owner. With two members who came at 100 and 200, it is the one
        // from 100.
        const [first] = members(group);
        // When the first one is still the owner, somebody else has left and no role changes.
        if (!first) end(group);
        else if (first.role !== 'owner') {
          store.run(
            `update group_members set role = 'owner' where grp = ? and account = ?`,
            group.id,
            first.id,
          );
        }
        return !first;
      }),

    // Changes one row and looks at no other, so a caller that names a new owner must see to the
    // old one. Does nothing for somebody who is not in the group.
    setRole: (group: Group, who: Who, role: GroupRole): void =>
      void store.run(
        'update group_members set role = ? where grp = ? and account = ?',
        role,
        group.id,
        who.id,
      ),

    // A later invitation replaces the earlier one, so the last inviter is the one that counts when
    // the account joins.
    invite: (group: Group, who: Who, inviter: Who): void =>
      void store.run(
        'insert or replace into group_invites values (?, ?, ?, ?)',
        group.id,
        who.id,
        inviter.id,
        now(),
      ),
    // `account` is who was invited and `inviter` who did it; the names come from joining on the
    // latter.
    inviterOf: (group: Group, { id }: Who): Account | undefined =>
      store.get<Account>(
        `select id, username from group_invites join accounts on id = inviter
         where grp = ? and account = ?`,
        group.id,
        id,
      ),
    /** Who was invited and has not joined. */
    invites: ({ id }: Pick<Group, 'id'>): Account[] =>
      store.all<Account>(
        'select id, username from group_invites join accounts on id = account where grp = ?',
        id,
      ),
    /** Newest first. */
    invitesOf: ({ id }: Who): Group[] =>
      store
        .all<Row>(
          `select social_groups.* from group_invites join social_groups on id = grp
           where account = ? order by at desc`,
          id,
        )
        .map((row) => groupOf(row)),

    // Replacing the row sets `is_refused` back to 0 and the time to now, so asking again wipes an
    // earlier no and goes to the end of the queue. The columns are named because `is_refused` was
    // added later and is left to its default.
    ask: (group: Group, who: Who, answers: string[], byLink: boolean): void =>
      void store.run(
        `insert or replace into group_requests (grp, account, answers, by_link, at)
         values (?, ?, ?, ?, ?)`,
        group.id,
        who.id,
        JSON.stringify(answers),
        byLink,
        now(),
      ),
    // Keeps the row but empties the answers, and `at` now says when they were refused. It needs a
    // request that is already there.
    refuse: (group: Group, who: Who): void =>
      void store.run(
        `update group_requests set is_refused = 1, answers = '[]', at = ?
         where grp = ? and account = ?`,
        now(),
        group.id,
        who.id,
      ),
    /** When they were told no, if they were. */
    refusedAt: (group: Group, who: Who): number | undefined =>
      store.get<{ at: number }>(
        'select at from group_requests where grp = ? and account = ? and is_refused',
        group.id,
        who.id,
      )?.at,
    /** Who has waited longest comes first. */
    requests: ({ id }: Pick<Group, 'id'>) =>
      store
        .all<Account & { answers: string; by_link: number }>(
          `select id, username, answers, by_link from group_requests join accounts on id = account
           where grp = ? and not is_refused order by at`,
          id,
        )
        .map((row) => ({ ...row, answers: JSON.parse(row.answers) as string[] })),

    // The newest mute counts, even when it ends sooner than the one before. Those that have run
    // out stay in the table, but `mutes` leaves them out.
    mute: (group: Group, who: Who, until: number): void =>
      void store.run(
        'insert or replace into group_mutes values (?, ?, ?)',
        group.id,
        who.id,
        until,
      ),
    /** Until when each one is muted there, by the account's id. */
    mutes: ({ id }: Pick<Group, 'id'>): Map<number, number> =>
      new Map(
        store
          .all<{ account: number; until: number }>(
            'select account, until from group_mutes where grp = ? and until > ?',
            id,
            now(),
          )
          .map(({ account, until }) => [account, until]),
      ),

    // Only notes the ban; it does not take the account out of the group.
    ban: (group: Group, who: Who): void =>
      void store.run('insert or ignore into group_bans values (?, ?)', group.id, who.id),
    bans: ({ id }: Pick<Group, 'id'>): Account[] =>
      store.all<Account>(
        `select id, username from group_bans join accounts on id = account
         where grp = ? order by username`,
        id,
      ),

    addGame: (group: Group, who: Who, game: string): void =>
      void store.run(
        'insert or ignore into group_games values (?, ?, ?, ?)',
        group.id,
        game,
        who.id,
        now(),
      ),
    removeGame: (group: Group, game: string): void =>
      void store.run('delete from group_games where grp = ? and game = ?', group.id, game),
    /** Newest first. */
    games: ({ id }: Pick<Group, 'id'>): GroupGameRow[] =>
      store.all<GroupGameRow>(
        'select game, account from group_games where grp = ? order by at desc',
        id,
      ),
  };
}

/**
 * A row as SQLite gives it: flags are numbers, and the lists are still text.
 */
type Row = Record<'id' | 'color' | 'emoji' | 'member_approval' | 'post_approval', number> &
  Record<'name' | 'about' | 'rules' | 'questions', string> & {
    privacy: GroupPrivacy;
    link: string | null;
  };

/**
 * Overloads, so that a list of rows maps to groups without a check, while a single lookup may
 * still give undefined.
 */
function groupOf(row: Row): Group;
function groupOf(row: Row | undefined): Group | undefined;
function groupOf(row: Row | undefined): Group | undefined {
  if (!row) return undefined;
  const { id, name, about, color, emoji, privacy, link } = row;
  // Built field by field, so further columns of a query do not slip in; `of` puts its `role` back
  // itself.
  return {
    id,
    name,
    about,
    color,
    emoji,
    privacy,
    link,
    rules: JSON.parse(row.rules),
    questions: JSON.parse(row.questions),
    member_approval: row.member_approval === 1,
    post_approval: row.post_approval === 1,
  };
}
