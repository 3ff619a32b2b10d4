/*
 * Keeps one poll at most for each post and one vote at most for each account in it, and builds the
 * view of a poll for one viewer. Whether a poll is closed is worked out at every read, from the
 * end flag and the clock. Writing a vote or an end checks nothing, so callers must first look at
 * can_vote, can_end and the number of options that the view gives them.
 */
import type { NewPoll, Poll } from '../../../common/social/feed';
import type { Store } from '../../store';
import type { Who } from '../friends';

const HOUR_MS = 3_600_000;

interface PollRow {
  /**
   * A JSON array of texts. Votes store a position in it, so changing the order would move votes to
   * other options.
   */
  options: string;
  closes_at: number | null;
  is_ended: number;
}

/** Polls of posts. Who voted for what is never told. */
export function createPolls(store: Store, now: () => number) {
  store.tables('polls', [
    `create table polls (
      post integer primary key references posts on delete cascade,
      options text not null,
      closes_at integer,
      is_ended integer not null default 0
    );
    create table poll_votes (
      post integer not null references polls on delete cascade,
      account integer not null references accounts on delete cascade,
      choice integer not null,
      primary key (post, account)
    ) without rowid`,
  ]);

  return {
    // Ends is in hours: 24 closes the poll 86,400,000 ms from now, and 0 stores null, which means
    // no deadline.
    add: (post: number, { options, ends }: NewPoll): void =>
      void store.run(
        'insert into polls (post, options, closes_at) values (?, ?, ?)',
        post,
        JSON.stringify(options),
        ends ? now() + ends * HOUR_MS : null,
      ),

    /** As this viewer sees it. */
    of(viewer: Who, post: { id: number; account: number }, mayVote: boolean): Poll | undefined {
      const poll = store.get<PollRow>('select * from polls where post = ?', post.id);
      if (!poll) return undefined;
      // The max is 1 only in the row of the viewer's own choice. The viewer's id is bound first
      // because its placeholder comes first. Options without votes have no row here.
      const votes = store.all<{ choice: number; count: number; mine: number }>(
        `select choice, count(*) as count, max(account = ?) as mine from poll_votes
         where post = ? group by choice`,
        viewer.id,
        post.id,
      );
      // A poll is already closed at the very millisecond of closes_at.
      const closed = poll.is_ended === 1 || (poll.closes_at !== null && poll.closes_at <= now());
      // Say two votes are for option 0, one of them the viewer's, and one is for option 2 of
      // three: the counts are 2, 0 and 1, total is 3 and mine is 0. The ?? keeps that 0 apart from
      // null, which means no vote.
      return {
        options: (JSON.parse(poll.options) as string[]).map((text, at) => ({
          text,
          count: votes.find(({ choice }) => choice === at)?.count ?? 0,
        })),
        total: votes.reduce((sum, { count }) => sum + count, 0),
        mine: votes.find(({ mine }) => mine)?.choice ?? null,
        can_vote: mayVote && !closed,
        closed,
        closes_at: poll.closes_at,
        can_end: !closed && post.account === viewer.id,
      };
    },

    /** Without a choice the vote is taken back. */
    vote(post: number, { id }: Who, choice: number | null): void {
      // Voting again replaces the earlier row, since post and account together are the key.
      if (choice === null) {
        store.run('delete from poll_votes where post = ? and account = ?', post, id);
      } else store.run('insert or replace into poll_votes values (?, ?, ?)', post, id, choice);
    },
    // closes_at stays as it was; ending twice changes nothing more.
    end: (post: number): void =>
      void store.run('update polls set is_ended = 1 where post = ?', post),
  };
}
