/*
 * Keeps reactions to posts, games and comments in one table, and reads them back as counts for a
 * viewer, as news for the one who made the things, and as a list of what an account reacted to.
 * The unique key of target, id and account makes a second reaction replace the first. Ids are
 * stored as text because games have string ids and posts numeric ones, so numbers go through
 * `String` before they reach a query.
 */
import type { ReactionKind, Reactions } from '../../../common/social/feed';
import type { Store } from '../../store';
import type { Who } from '../friends';

export type Target = 'post' | 'game' | 'comment';

/** What the page draws a reaction bar from. */
interface Reacted {
  /**
   * Kinds that nobody chose are absent, not zero.
   */
  reactions: Reactions;
  my_reaction: ReactionKind | '';
}

interface ReactionRow {
  /**
   * Grows with each new reaction, so `by` sorts on it and takes the last one seen as `before` for
   * the next page.
   */
  rowid: number;
  target: Target;
  id: string;
  kind: ReactionKind;
  at: number;
}

/** One reaction of each player to each thing. Who it was is never told. */
export function createReactions(store: Store, now: () => number) {
  // `id` points into a different table for each target, so no foreign key clears it: `forget` has
  // to be called when the thing goes. Reactions of a deleted account go by the cascade.
  store.tables('reactions', [
    `create table reactions (
      rowid integer primary key autoincrement,
      target text not null,
      id text not null,
      account integer not null references accounts on delete cascade,
      kind text not null,
      at integer not null,
      unique (target, id, account)
    );
    create index reactions_account on reactions (account)`,
  ]);

  return {
    of(viewer: Who, target: Target, id: string | number): Reacted {
      // `mine` is 1 only for the kind whose group holds the viewer's row. With two others on one
      // kind and the viewer alone on another, the counts are 2 and 1, and `mine` is 0 and 1.
      const rows = store.all<{ kind: ReactionKind; count: number; mine: number }>(
        `select kind, count(*) as count, max(account = :viewer) as mine from reactions
         where target = :target and id = :id group by kind`,
        { target, id: String(id), viewer: viewer.id },
      );
      return {
        reactions: Object.fromEntries(rows.map(({ kind, count }) => [kind, count])),
        my_reaction: rows.find(({ mine }) => mine)?.kind ?? '',
      };
    },

    /** Without a kind it is taken back. */
    set({ id: account }: Who, target: Target, id: string | number, kind: ReactionKind | ''): void {
      if (!kind) {
        store.run(
          'delete from reactions where target = ? and id = ? and account = ?',
          target,
          String(id),
          account,
        );
        return;
      }
      // A change of kind keeps `rowid` and `at`, so it neither moves up in `by` nor counts as new
      // in `received`.
      store.run(
        `insert into reactions (target, id, account, kind, at) values (:target, :id, :account, :kind, :now)
         on conflict do update set kind = :kind`,
        { target, id: String(id), account, kind, now: now() },
      );
    },

    forget: (target: Target, id: string | number): void =>
      void store.run('delete from reactions where target = ? and id = ?', target, String(id)),

    /** By others, to the posts, comments and games of an account, since a time. */
    received: ({ id }: Who, since: number): number =>
      store.get<{ count: number }>(
        `select count(*) as count from reactions where account <> :id and at > :since and (
           (target = 'post' and id in (select cast(id as text) from posts where account = :id))
           or (target = 'comment' and id in (select cast(id as text) from comments where account = :id))
           or (target = 'game' and id in (select id from published_games where account = :id)))`,
        { id, since },
      )!.count,

    /** What an account has reacted to, newest first. */
    by: ({ id }: Who, before: number, limit: number): ReactionRow[] =>
      store.all<ReactionRow>(
        'select * from reactions where account = ? and rowid < ? order by rowid desc limit ?',
        id,
        before,
        limit,
      ),
  };
}
