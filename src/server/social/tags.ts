import type { Account } from '../accounts/accounts';
import type { Family } from '../family/family';
import type { Store } from '../store';
import type { Alerts } from './alerts';
import type { Who } from './friends';
import type { May } from './may';
import type { People } from './persons';

/**
 * Friends who are tagged in a post or comment, or as helpers of a game.
 *
 *   tags.add(account, friend, { kind: 'post', id: post.id, text: post.text, alert });
 *   tags.shown('post', post.id)      // who shows as tagged; everybody else stays plain text
 *   tags.forget('post', post.id)     // with the post
 *
 * Where the friend or a parent reviews tags first, it waits, and the friend's alert comes with the yes.
 */
export type Tags = ReturnType<typeof createTags>;
type TagKind = 'post' | 'comment' | 'game';

interface NewTag {
  kind: TagKind;
  id: string | number;
  /** What the friend reads who reviews it, or their parent. */
  text: string;
  /** What the friend is told once the tag shows. */
  alert: string;
}

export interface WaitingTag {
  kind: TagKind;
  id: string;
  by: Account;
  at: number;
  text: string;
}

interface Row {
  kind: TagKind;
  id: string;
  by: number;
  username: string;
  at: number;
  text: string;
  alert: string;
}

interface Services {
  store: Store;
  may: May;
  people: People;
  family: Family;
  alerts: Alerts;
  now(): number;
}

export function createTags({ store, may, people, family, alerts, now }: Services) {
  store.tables('tags', [
    `create table tags (
      kind text not null,
      id text not null,
      account integer not null references accounts on delete cascade,
      by integer not null references accounts on delete cascade,
      text text not null,
      alert text not null,
      at integer not null,
      is_waiting integer not null,
      primary key (kind, id, account)
    );
    create index tags_account on tags (account, at);
    create table tag_reviews (
      account integer not null references accounts on delete cascade,
      -- "self" or "parent".
      reviewer text not null,
      primary key (account, reviewer)
    )`,
    `-- A parent's word stands with all their others.
    insert or replace into switches
      select account, 'tags', 0 from tag_reviews where reviewer = 'parent';
    delete from tag_reviews where reviewer = 'parent'`,
  ]);

  /** The player looks at tags of themselves first. */
  const reviews = ({ id }: Who): boolean =>
    store.get('select 1 from tag_reviews where account = ?', id) !== undefined;

  const tell = (who: Who, { kind, id, by, username, alert }: Omit<Row, 'at' | 'text'>) =>
    alerts.add(who, {
      kind: kind === 'game' ? 'cocreator' : 'tag',
      icon: kind === 'game' ? '🤝' : '🏷️',
      text: alert,
      actor: { id: by, username },
      target: { kind, id },
    });

  /** Only friends tag each other, so a tag ends with the friendship. */
  const tagged = (kind: TagKind, id: string | number, mostWaiting: 0 | 1): Account[] =>
    store
      .all<Account & { by: number }>(
        `select accounts.id, username, by from tags join accounts on accounts.id = account
         where kind = ? and tags.id = ? and is_waiting <= ? order by at, tags.rowid`,
        kind,
        String(id),
        mostWaiting,
      )
      .filter(({ id, by }) => may.areFriends({ id }, { id: by }))
      .map(({ id, username }) => ({ id, username }));

  const aboutWaiting = ({ id }: Who) => ({
    kind: 'parent_alert',
    target: { kind: 'tags', id },
  });

  function endCall(who: Who): void {
    for (const parent of family.parentsOf(who)) alerts.forget(parent, aboutWaiting(who));
  }

  /** Parents who review have one alert about all tags that wait. */
  function callParents(who: Account): void {
    endCall(who);
    const text = `A tag of @${who.username} waits for your yes`;
    for (const parent of family.parentsOf(who)) {
      alerts.add(parent, { ...aboutWaiting(who), icon: '🏷️', text });
    }
  }

  const remove = (kind: string, id: string | number, who: Who): boolean =>
    store.run(
      'delete from tags where kind = ? and id = ? and account = ?',
      kind,
      String(id),
      who.id,
    ).changes > 0;

  const waiting = (who: Who): Row[] =>
    store
      .all<Row>(
        `select kind, tags.id, by, username, at, text, alert
         from tags join accounts on accounts.id = by
         where account = ? and is_waiting order by at`,
        who.id,
      )
      .filter(({ by }) => may.areFriends(who, { id: by }));

  return {
    /** False when this friend may not be tagged. */
    add(by: Account, who: Account, { kind, id, text, alert }: NewTag): boolean {
      if (!may.tag(by, who)) return false;
      const isWaiting = reviews(who) || family.reviewsTags(who);
      const { changes } = store.run(
        `insert or ignore into tags values (:kind, :id, :account, :by, :text, :alert, :now, :isWaiting)`,
        {
          kind,
          id: String(id),
          account: who.id,
          by: by.id,
          text,
          alert,
          isWaiting,
          now: now(),
        },
      );
      if (changes && !isWaiting) {
        tell(who, { kind, id: String(id), alert, by: by.id, username: by.username });
      }
      if (changes && family.reviewsTags(who)) callParents(who);
      return true;
    },

    /** Whoever shows as tagged there now, first tagged first. */
    shown: (kind: TagKind, id: string | number): Account[] => tagged(kind, id, 0),
    /** For whoever tagged them: with those that wait. */
    all: (kind: TagKind, id: string | number): Account[] => tagged(kind, id, 1),

    /** What of one kind shows somebody as tagged, newest first. */
    of: (who: Who, kind: TagKind): string[] =>
      store
        .all<{ id: string; by: number }>(
          'select id, by from tags where account = ? and kind = ? and not is_waiting order by at desc',
          who.id,
          kind,
        )
        .filter(({ by }) => may.areFriends(who, { id: by }))
        .map(({ id }) => id),

    /** Takes one person off. */
    remove,
    /** Takes all off, with the thing itself. */
    forget: (kind: TagKind, id: string | number): void =>
      void store.run('delete from tags where kind = ? and id = ?', kind, String(id)),

    waiting: (who: Who): WaitingTag[] =>
      waiting(who).map(({ kind, id, at, by, username, text }) => ({
        kind,
        id,
        at,
        text: people.plainWords(who, { account: by, text }),
        by: { id: by, username },
      })),

    /** Answers one that waits; false when it is not there any more. */
    answer(who: Who, kind: string, id: string, action: unknown): boolean {
      const tag = waiting(who).find((each) => each.kind === kind && each.id === id);
      if (!tag) return false;
      if (action === 'approve') {
        store.run(
          'update tags set is_waiting = 0 where kind = ? and id = ? and account = ?',
          kind,
          id,
          who.id,
        );
        tell(who, tag);
      } else {
        remove(kind, id, who);
      }
      return true;
    },

    /** Until the next tag, when a parent no longer reviews them. */
    endCall,

    reviews,
    review: ({ id }: Who, on: boolean): void =>
      void store.run(
        on
          ? "insert or ignore into tag_reviews values (?, 'self')"
          : 'delete from tag_reviews where account = ?',
        id,
      ),
  };
}
