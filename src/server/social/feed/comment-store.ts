/*
 * Stores comments and reads them back with their writer's username. It checks no rights and cleans
 * up nothing outside its table, so deleting normally goes through removeComment in the feed
 * records, which also forgets reactions and tags. Ids grow with each new comment and serve as the
 * order of time and as the cursor for paging.
 */
import type { Store } from '../../store';
import type { Who } from '../friends';

export interface CommentRow {
  id: number;
  post: number;
  /** The comment that it answers. */
  parent: number | null;
  account: number;
  username: string;
  text: string;
  at: number;
  /**
   * Null until the text is first changed; setText fills it in.
   */
  edited_at: number | null;
}

const SELECT =
  'select comments.*, username from comments join accounts on accounts.id = comments.account';

export function createComments(store: Store, now: () => number) {
  store.tables('comments', [
    `create table comments (
      id integer primary key autoincrement,
      post integer not null references posts on delete cascade,
      parent integer references comments on delete cascade,
      account integer not null references accounts on delete cascade,
      text text not null,
      at integer not null,
      edited_at integer
    );
    create index comments_post on comments (post, id);
    create index comments_parent on comments (parent);
    create index comments_account on comments (account, id)`,
  ]);

  return {
    find: (id: number): CommentRow | undefined =>
      store.get<CommentRow>(`${SELECT} where comments.id = ?`, id),
    /** Oldest first. */
    of: (post: number): CommentRow[] =>
      store.all<CommentRow>(`${SELECT} where post = ? order by comments.id`, post),
    // Gives back the new id, which the caller needs for tags and for its reply.
    add: ({ id }: Who, post: number, parent: number | null, text: string): number =>
      store.run(
        'insert into comments (post, parent, account, text, at) values (?, ?, ?, ?, ?)',
        post,
        parent,
        id,
        text,
        now(),
      ).id,
    setText: (id: number, text: string): void =>
      void store.run('update comments set text = ?, edited_at = ? where id = ?', text, now(), id),
    /** With its answers. */
    remove: (id: number): void => void store.run('delete from comments where id = ?', id),
    // Newest first, and `before` itself is left out: with 40 and a limit of 21 come at most 21
    // comments with ids below 40.
    by: ({ id }: Who, before: number, limit: number): CommentRow[] =>
      store.all<CommentRow>(
        `${SELECT} where comments.account = ? and comments.id < ? order by comments.id desc limit ?`,
        id,
        before,
        limit,
      ),
    // Counts answers as well as comments directly below a post.
    count: ({ id }: Who): number =>
      store.get<{ count: number }>('select count(*) as count from comments where account = ?', id)!
        .count,
  };
}
