/*
 * Stores posts and who has viewed them, and reads them back with the username of their author.
 * Reads of whole rows share one select, and the feed is one query whose unused filters are bound
 * as null and fall away. Only that feed query applies privacy and waiting for a given viewer. The
 * other reads return rows whoever asks, so their callers must decide who may see them.
 */
import type { Post, Privacy } from '../../../common/social/feed';
import type { Store } from '../../store';
import type { Who } from '../friends';

/** A post as it is kept. */
export interface PostRow {
  id: number;
  account: number;
  /**
   * Comes from the join with accounts; the posts table has no such column.
   */
  username: string;
  kind: Post['kind'];
  text: string;
  game: string | null;
  /** The ids of its pictures or its video, as JSON. */
  media: string;
  /**
   * Null for a post outside of groups.
   */
  grp: number | null;
  privacy: Privacy;
  flair: string | null;
  genre: number | null;
  is_weekly: number;
  is_pinned: number;
  is_pending: number;
  at: number;
  /**
   * Null until the text is changed; other changes leave it alone.
   */
  edited_at: number | null;
}

/**
 * What is left out gets its default in add.
 */
interface NewPost {
  kind: Post['kind'];
  text?: string;
  game?: string;
  media?: number[];
  group?: number;
  privacy?: Privacy;
  flair?: string | null;
  genre?: number | null;
  isWeekly?: boolean;
  isPending?: boolean;
}

/** Which posts, for whom. Whose they may be is for `may` to say, so the authors come as a list. */
export interface Wanted {
  viewer: Who;
  /**
   * Left out, it means anybody; an empty list matches no post at all.
   */
  authors?: number[];
  /**
   * Left out, it means only posts outside of groups, not posts from everywhere.
   */
  group?: number;
  flair?: string;
  /**
   * A post id, not a time; that post itself is not included.
   */
  before?: number;
  words?: string;
  /**
   * Included, while until is not, so ranges that touch do not share a post.
   */
  from?: number;
  until?: number;
  limit: number;
  skip?: number;
  /** Best first, and none older than this; else newest first. */
  bestSince?: number;
}

export type Posts = ReturnType<typeof createPosts>;

/**
 * Ids only grow and are not used again, so ordering by id is ordering by creation. grp has no
 * foreign key, so deleting a group does not delete its posts by itself. The key of post_views
 * allows one view for each account and post.
 */
const TABLES = [
  `create table posts (
    id integer primary key autoincrement,
    account integer not null references accounts on delete cascade,
    kind text not null,
    text text not null,
    game text references published_games on delete cascade,
    media text not null,
    grp integer,
    privacy text not null,
    flair text,
    genre integer,
    is_weekly integer not null default 0,
    is_pinned integer not null default 0,
    is_pending integer not null default 0,
    at integer not null,
    edited_at integer
  );
  create index posts_account on posts (account, id);
  create index posts_group on posts (grp, id);
  create index posts_game on posts (game);
  create table post_views (
    post integer not null references posts on delete cascade,
    account integer not null references accounts on delete cascade,
    primary key (post, account)
  ) without rowid`,
];

/**
 * Both tables have an id, so conditions added to this must write posts.id.
 */
const SELECT = `select posts.*, username from posts join accounts on accounts.id = posts.account`;

/**
 * "grp is" also matches null with null, which "=" would not; that keeps group posts out of the
 * home feed. Authors still get their own private and waiting posts. The flair 'weekly' also finds
 * posts marked is_weekly under another flair.
 */
const WANTED = `
  (:authors is null or posts.account in (select value from json_each(:authors)))
  and grp is :grp
  and (privacy = 'friends' or posts.account = :viewer)
  and (not is_pending or posts.account = :viewer)
  and (:flair is null or flair = :flair or (:flair = 'weekly' and is_weekly))
  and (:before is null or posts.id < :before)
  and (:words is null or instr(lower(text), :words))
  and (:from is null or at >= :from) and (:until is null or at < :until)`;

/** What others think of a post counts more than what is new, for a month. */
const BEST = `
  (select count(*) from reactions
     where target = 'post' and reactions.id = cast(posts.id as text) and reactions.at > :since)
  + (select count(*) from game_plays where game = posts.game and day > :since / 86400000)`;

/** What players have posted. */
export function createPosts(store: Store, now: () => number) {
  store.tables('posts', TABLES);

  return {
    find: (id: number): PostRow | undefined =>
      store.get<PostRow>(`${SELECT} where posts.id = ?`, id),

    list({ viewer, limit, bestSince, skip = 0, ...wanted }: Wanted): PostRow[] {
      // Every name in the query needs a value, so a missing filter is null rather than undefined.
      const values = {
        viewer: viewer.id,
        limit,
        skip,
        grp: wanted.group ?? null,
        authors: wanted.authors ? JSON.stringify(wanted.authors) : null,
        flair: wanted.flair ?? null,
        before: wanted.before ?? null,
        words: wanted.words?.toLowerCase() ?? null,
        from: wanted.from ?? null,
        until: wanted.until ?? null,
      };
      // The best order adds recent reactions to recent plays of the post's game: 4 and 3 make 7,
      // and equal scores put the newer post first. Scores are counted anew for each query, so a
      // post can move between pages.
      return bestSince === undefined
        ? store.all<PostRow>(
            `${SELECT} where ${WANTED} order by posts.id desc limit :limit offset :skip`,
            values,
          )
        : store.all<PostRow>(
            `${SELECT} where ${WANTED} and at > :since
             order by ${BEST} desc, posts.id desc limit :limit offset :skip`,
            { ...values, since: bestSince },
          );
    },

    // A pinned post that has to wait again after an edit disappears from here but keeps its pin,
    // and returns once approved.
    pinned: (group: number): PostRow[] =>
      store.all<PostRow>(
        `${SELECT} where grp = ? and is_pinned and not is_pending order by posts.id desc`,
        group,
      ),

    /** Those that wait for a moderator, the oldest first. */
    pending: (group: number): PostRow[] =>
      store.all<PostRow>(`${SELECT} where grp = ? and is_pending order by posts.id`, group),

    // Includes waiting posts.
    inGroup: (group: number): number[] =>
      store.all<{ id: number }>('select id from posts where grp = ?', group).map(({ id }) => id),

    /** Everything of one account, also from groups; newest first. */
    own: ({ id }: Who, before: number, limit: number): PostRow[] =>
      store.all<PostRow>(
        `${SELECT} where posts.account = ? and posts.id < ? order by posts.id desc limit ?`,
        id,
        before,
        limit,
      ),

    // Returns the id of the new post. Without a privacy it is for friends, and without media an
    // empty JSON list is stored, as that column may not be null.
    add({ id }: Who, post: NewPost): number {
      return store.run(
        `insert into posts
           (account, kind, text, game, media, grp, privacy, flair, genre, is_weekly, is_pending, at)
         values (:id, :kind, :text, :game, :media, :grp, :privacy, :flair, :genre, :isWeekly,
           :isPending, :now)`,
        {
          id,
          kind: post.kind,
          text: post.text ?? '',
          game: post.game ?? null,
          media: JSON.stringify(post.media ?? []),
          grp: post.group ?? null,
          privacy: post.privacy ?? 'friends',
          flair: post.flair ?? null,
          genre: post.genre ?? null,
          isWeekly: post.isWeekly ?? false,
          isPending: post.isPending ?? false,
          now: now(),
        },
      ).id;
    },

    // The only setter that also marks the post as edited.
    setText: (id: number, text: string): void =>
      void store.run('update posts set text = ?, edited_at = ? where id = ?', text, now(), id),
    setMedia: (id: number, media: number[]): void =>
      void store.run('update posts set media = ? where id = ?', JSON.stringify(media), id),
    setPrivacy: (id: number, privacy: Privacy): void =>
      void store.run('update posts set privacy = ? where id = ?', privacy, id),
    setFlair: (id: number, flair: string | null, genre: number | null): void =>
      void store.run('update posts set flair = ?, genre = ? where id = ?', flair, genre, id),
    setPinned: (id: number, on: boolean): void =>
      void store.run('update posts set is_pinned = ? where id = ?', on, id),
    setPending: (id: number, on: boolean): void =>
      void store.run('update posts set is_pending = ? where id = ?', on, id),
    remove: (id: number): void => void store.run('delete from posts where id = ?', id),

    // A repeated view hits the primary key and is ignored, so views counts accounts, not visits.
    countView: (id: number, viewer: Who): void =>
      void store.run('insert or ignore into post_views values (?, ?)', id, viewer.id),
    // A count gives one row even when nothing matches, so the result is there and is 0.
    views: (id: number): number =>
      store.get<{ count: number }>('select count(*) as count from post_views where post = ?', id)!
        .count,
    // Counts all posts of the account, with private, waiting and group posts among them.
    count: ({ id }: Who): number =>
      store.get<{ count: number }>('select count(*) as count from posts where account = ?', id)!
        .count,
  };
}
