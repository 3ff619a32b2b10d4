import { randomBytes } from 'node:crypto';
import { SWITCH_KEYS, type Switches, type SwitchKey } from '../../common/social/switches';
import type { Account } from '../accounts/accounts';
import { randomCode } from '../random-code';
import type { Store } from '../store';

/** "teen" is everybody from 13 on, grown-ups included. */
export type Age = 'unknown' | 'kid' | 'teen';
export type Family = ReturnType<typeof createFamily>;
type Who = Pick<Account, 'id'>;

const TABLES = [
  `create table ages (
    account integer primary key references accounts on delete cascade,
    age text not null
  );
  create table grown_ups (account integer primary key references accounts on delete cascade);
  create table parents (
    parent integer not null references accounts on delete cascade,
    kid integer not null references accounts on delete cascade,
    verified integer not null,
    primary key (parent, kid)
  );
  create table parent_codes (
    code text primary key,
    kid integer not null references accounts on delete cascade,
    until integer not null
  );
  -- What whoever runs the server is asked to confirm: that an account is a grown-up's, and with a kid
  -- that it is this kid's parent.
  create table confirmations (
    token text primary key,
    account integer not null references accounts on delete cascade,
    kid integer references accounts on delete cascade
  )`,
  `create table switches (
    account integer not null references accounts on delete cascade,
    key text not null,
    is_on integer not null,
    primary key (account, key)
  );
  -- Whether this parent is told when the filter stops something.
  alter table parents add column alerts integer not null default 1`,
  `-- Where whoever confirmed a grown-up has told how old they were then.
  alter table grown_ups add column age integer;
  alter table grown_ups add column aged_at integer`,
  `-- A child that deletes its account could come back as somebody older.
  create table gone_kids (
    parent integer not null references accounts on delete cascade,
    username text not null,
    at integer not null
  )`,
  `-- What somebody has switched off who is not confirmed: it lasts as long as their link.
  create table held_off (
    parent integer not null,
    kid integer not null,
    key text not null,
    primary key (parent, kid, key),
    foreign key (parent, kid) references parents on delete cascade
  ) without rowid;
  create index held_off_kid on held_off (kid)`,
];

const CODE_LENGTH = 10;
const CODE_MS = 30 * 60_000;
const GONE_MS = 30 * 24 * 3_600_000;
const YEAR_MS = 365.25 * 24 * 3_600_000;

/** A parent's link to a kid. Until whoever runs the server has confirmed it, it only switches off. */
export interface ParentLink {
  parent: Account;
  kid: Account;
  isVerified: boolean;
  /** Whether this parent wants safety alerts. */
  alerts: boolean;
}

interface Confirmation {
  username: string;
  kid: string | null;
}

export interface Confirmed {
  account: Account;
  /** Whose parent they are, if that was asked. */
  kid: Account | null;
}

interface Flags {
  verified: number;
  alerts: number;
}

/** How old players are, and whose parents they are. No tick of a player's own makes them a grown-up. */
export function createFamily(store: Store, now: () => number) {
  store.tables('family', TABLES);

  /** A confirmed grown-up need not answer the question. */
  const ageOf = ({ id }: Who): Age =>
    store.get<{ age: Age | null }>(
      `select coalesce((select age from ages where account = :id),
         (select 'teen' from grown_ups where account = :id)) as age`,
      { id },
    )?.age ?? 'unknown';

  const links = (side: 'parent' | 'kid', id: number): ParentLink[] =>
    store
      .all<{ parent: number; parentName: string; kid: number; kidName: string } & Flags>(
        `select parent, p.username as parentName, kid, k.username as kidName, verified, alerts
         from parents join accounts p on p.id = parent join accounts k on k.id = kid
         where case :side when 'parent' then parent else kid end = :id order by parents.rowid`,
        { side, id },
      )
      .map(({ parent, parentName, kid, kidName, verified, alerts }) => ({
        parent: { id: parent, username: parentName },
        kid: { id: kid, username: kidName },
        isVerified: Boolean(verified),
        alerts: Boolean(alerts),
      }));

  /** What somebody says who is not confirmed can only be "off". */
  function keepSwitch({ parent, kid, isVerified }: ParentLink, key: string, isOn: boolean): void {
    if (!isVerified) {
      store.run('insert or ignore into held_off values (?, ?, ?)', parent.id, kid.id, key);
      return;
    }
    store.run('delete from held_off where kid = ? and key = ?', kid.id, key);
    store.run('insert or replace into switches values (?, ?, ?)', kid.id, key, isOn);
  }

  /** What parents have said, where they did. "Off" comes last and so holds, whoever said it. */
  function saidOf({ id }: Who): Map<string, boolean> {
    const said = store.all<{ key: string; is_on: number }>(
      `select key, is_on from switches where account = :id
       union all select key, 0 from held_off where kid = :id order by is_on desc`,
      { id },
    );
    return new Map(said.map(({ key, is_on }) => [key, is_on === 1]));
  }

  const openConfirmation = (token: string) =>
    store.get<Confirmation & { account: number; kidId: number | null }>(
      `select a.username, k.username as kid, a.id as account, k.id as kidId
       from confirmations join accounts a on a.id = account left join accounts k on k.id = kid
       where token = ?`,
      token,
    );

  return {
    ageOf,

    /**
     * Who was under 13 once stays it. Nor does a confirmed grown-up become a kid, whom other kids could take
     * for one of theirs.
     */
    setAge(account: Account, over13: boolean): void {
      const age = ageOf(account);
      if (age === 'kid' || this.isGrownUp(account)) return;
      store.transaction(() => {
        store.run('insert or replace into ages values (?, ?)', account.id, over13 ? 'teen' : 'kid');
        // No answer switches on what a confirmed parent has seen off.
        if (age !== 'unknown' || this.parentsOf(account).length === 0) return;
        for (const key of [...SWITCH_KEYS, 'secret']) {
          store.run('insert or ignore into switches values (?, ?, 0)', account.id, key);
        }
      });
    },

    isGrownUp: (account: Who): boolean =>
      ageOf(account) !== 'kid' &&
      store.get('select 1 from grown_ups where account = ?', account.id) !== undefined,

    /** In years; nothing where the check only found a grown-up. */
    yearsOf({ id }: Who): number | undefined {
      const found = store.get<{ age: number | null; aged_at: number }>(
        'select age, aged_at from grown_ups where account = ?',
        id,
      );
      return found?.age ? found.age + Math.floor((now() - found.aged_at) / YEAR_MS) : undefined;
    },

    /** A code by which a parent's account finds this one. It works once. */
    newCode({ id }: Account): string {
      const code = randomCode(CODE_LENGTH);
      store.run('delete from parent_codes where kid = ? or until < ?', id, now());
      store.run('insert into parent_codes values (?, ?, ?)', code, id, now() + CODE_MS);
      return code;
    },

    /** The kid whose code this was; the link counts once it is confirmed. */
    link(parent: Account, code: string): Account | null {
      const kid = store.get<Account>(
        `select id, username from parent_codes join accounts on id = kid
         where code = ? and until >= ?`,
        code,
        now(),
      );
      if (!kid || kid.id === parent.id) return null;
      store.run('delete from parent_codes where code = ?', code);
      store.run(
        'insert or ignore into parents (parent, kid, verified) values (?, ?, 0)',
        parent.id,
        kid.id,
      );
      return kid;
    },

    /** All links, waiting ones too. */
    linksOfParent: ({ id }: Who) => links('parent', id),
    linksOfKid: ({ id }: Who) => links('kid', id),

    unlink: (parent: Who, kid: Who): void => {
      store.run('delete from parents where parent = ? and kid = ?', parent.id, kid.id);
      store.run('delete from confirmations where account = ? and kid = ?', parent.id, kid.id);
    },

    /** For the confirmed parents of a kid whose account is being deleted. */
    noteGone: (kid: Account): void =>
      void store.run(
        'insert into gone_kids select parent, ?, ? from parents where kid = ? and verified',
        kid.username,
        now(),
        kid.id,
      ),
    /** Newest first. */
    goneKids: ({ id }: Who) =>
      store.all<{ username: string; at: number }>(
        'select username, at from gone_kids where parent = ? and at > ? order by at desc',
        id,
        now() - GONE_MS,
      ),

    wantAlerts: (parent: Who, kid: Who, alerts: boolean): void =>
      void store.run(
        'update parents set alerts = ? where parent = ? and kid = ?',
        alerts,
        parent.id,
        kid.id,
      ),

    /** As parents set them. A kid's start off, everybody else's on. */
    switchesOf(account: Who): Switches {
      const said = saidOf(account);
      const start = ageOf(account) === 'teen';
      return Object.fromEntries(
        SWITCH_KEYS.map((key) => [key, said.get(key) ?? start]),
      ) as Switches;
    },

    setSwitch: (link: ParentLink, key: SwitchKey, isOn: boolean): void =>
      keepSwitch(link, key, isOn),

    /** Secret chats, which only players from 13 on may have. */
    allowsSecrets: (account: Who): boolean => saidOf(account).get('secret') ?? true,
    allowSecrets: (link: ParentLink, isOn: boolean): void => keepSwitch(link, 'secret', isOn),

    /** Whether a parent looks at tags of this account before they show. */
    reviewsTags: (kid: Who): boolean =>
      saidOf(kid).get('tags') === false && links('kid', kid.id).length > 0,
    /** To review is the careful side of that switch. */
    reviewTags: (link: ParentLink, isOn: boolean): void => keepSwitch(link, 'tags', !isOn),

    /** The confirmed ones. */
    parentsOf: ({ id }: Who) =>
      store.all<Account>(
        `select id, username from parents join accounts on id = parent
         where kid = ? and verified order by username`,
        id,
      ),
    kidsOf: ({ id }: Who) =>
      store.all<Account>(
        `select id, username from parents join accounts on id = kid
         where parent = ? and verified order by username`,
        id,
      ),

    /** Answers the path of the page where this is confirmed; asked again, the same. */
    askToConfirm({ id }: Account, kid?: Account): string {
      const asked = store.get<{ token: string }>(
        'select token from confirmations where account = ? and kid is ?',
        id,
        kid?.id ?? null,
      );
      const token = asked?.token ?? randomBytes(16).toString('hex');
      if (!asked) {
        store.run('insert into confirmations values (?, ?, ?)', token, id, kid?.id ?? null);
      }
      return `/confirm/${token}`;
    },

    toConfirm: (token: string): Confirmation | undefined => openConfirmation(token),

    /** `age`: in years, if that was told. Answers who it was; nothing when that was confirmed before. */
    confirm(token: string, age?: number): Confirmed | undefined {
      const asked = openConfirmation(token);
      if (!asked) return undefined;
      const { account, kidId } = asked;
      store.transaction(() => {
        store.run('delete from confirmations where token = ?', token);
        store.run('insert or ignore into grown_ups (account) values (?)', account);
        if (age) {
          store.run(
            'update grown_ups set age = ?, aged_at = ? where account = ?',
            age,
            now(),
            account,
          );
        }
        if (kidId) {
          store.run('update parents set verified = 1 where parent = ? and kid = ?', account, kidId);
          // From now on their word stays.
          store.run(
            `insert or replace into switches
             select kid, key, 0 from held_off where parent = ? and kid = ?`,
            account,
            kidId,
          );
          store.run('delete from held_off where parent = ? and kid = ?', account, kidId);
        }
      });
      return {
        account: { id: account, username: asked.username },
        kid: kidId ? { id: kidId, username: asked.kid! } : null,
      };
    },
  };
}
