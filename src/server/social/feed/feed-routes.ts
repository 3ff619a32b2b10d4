/*
 * Answers signed-in requests that read the feed, count views, react to things and vote in polls. A
 * route first looks up its target on behalf of the asking account, then checks what that account
 * may do with it, and only then writes. After a write the state is read again, so the answer
 * already holds the caller's own change. Refusals are made once as constants, and two of them are
 * exported for routes elsewhere.
 */
import type { ReactionKind } from '../../../common/social/feed';
import { REACTS } from '../../../common/social/people';
import type { Account } from '../../accounts/accounts';
import { ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import type { Feed } from './feed-records';
import type { Target } from './reactions';

const PAGE = 20;
const MONTH_MS = 30 * 24 * 3_600_000;
/**
 * Ids beyond this many in one call are dropped without an error.
 */
const MOST_SEEN = 30;

export const NO_POST = refuse(404, 'That post is not there any more.');
const NO_GROUP = refuse(404, 'That group is not there any more.');
export const WAITS = refuse(403, 'A mod looks at this post first.');
const NOT_YOURS = refuse(403, 'You can only react to what your friends share.');

/** Reading the feed, and what is done with one tap there. */
export function feedRoutes(social: Social, feed: Feed): SocialRoutes {
  const { accounts, may, friends, mutes, games, alerts, now } = social;

  /** Whose posts come to the home feed: the account's own, friends' and the brand's. */
  function authors(viewer: Account): number[] {
    // The owner goes through the same filter as friends, so a muted owner drops out. The viewer's
    // own id is added after the filter and so is never lost. The Set matters when the owner is
    // also a friend, or is the viewer.
    const owner = accounts.owner();
    const others = [...friends.of(viewer), ...(owner ? [owner] : [])].filter(
      (other) => may.seePosts(viewer, other) && !mutes.isMuted(viewer, other),
    );
    return [...new Set([viewer.id, ...others.map(({ id }) => id)])];
  }

  function react(account: Account, target: Target, id: string, kind: ReactionKind | '') {
    feed.reactions.set(account, target, id, kind);
    return ok(feed.reactions.of(account, target, id));
  }

  return {
    'GET /social/feed': accounts.signedIn(({ query }, account) => {
      // A closed feed is a normal answer with a note, not a refusal.
      if (!may.isOpen(account)) {
        return ok({ posts: [], more: false, note: 'Your feed opens when Friends are on.' });
      }
      // A missing, zero or unreadable id becomes null and means the home feed; a readable id
      // without a group for this account is refused below.
      const groupId = Number(query.get('group')) || null;
      const group = feed.groupFor(account, groupId);
      if (groupId && !group) return NO_GROUP;
      const before = Number(query.get('before')) || undefined;
      // Whole pages from 0: "2.7" gives 2, "-3" and "x" give 0.
      const page = Math.max(0, Math.trunc(Number(query.get('page')) || 0));
      const [flair, sort] = [query.get('flair') ?? undefined, query.get('sort')];
      // Either a group or a list of authors is passed, so a group feed is not narrowed to friends.
      // Page 2 skips 40 rows and asks for 21.
      const rows = feed.list(account, {
        ...(group ? { group: group.id } : { authors: authors(account) }),
        flair,
        before,
        skip: page * PAGE,
        bestSince: sort === 'best' ? now() - MONTH_MS : undefined,
        // One more than shows tells whether there are more.
        limit: PAGE + 1,
      });
      // Pinned posts come only with the first, unfiltered page of a group, newest first. Their
      // query knows no viewer, which is why each row goes through maySee.
      const isFirst = !before && page === 0 && !flair && sort !== 'best';
      // With 21 rows, 20 are shown and more is true; with exactly 20, more is false.
      return ok({
        posts: feed.shown(account, rows.slice(0, PAGE)),
        more: rows.length > PAGE,
        media: may.useMedia(account),
        ...(group &&
          isFirst && {
            pinned: feed.shown(
              account,
              feed.posts.pinned(group.id).filter((row) => feed.maySee(account, row)),
            ),
          }),
      });
    }),

    'GET /social/posts/:id': accounts.signedIn(({ params }, account) => {
      const found = feed.findPost(account, params.id);
      const post = found && feed.page(account, found);
      return post ? ok({ post }) : NO_POST;
    }),

    'POST /social/posts/seen': accounts.signedIn(({ body }, account) => {
      // Anything but an array counts as an empty list.
      const ids = Array.isArray(body.ids) ? body.ids.slice(0, MOST_SEEN) : [];
      for (const id of ids) {
        const post = feed.findPost(account, id);
        // Authors do not add to their own views, and waiting posts have none. Sending an id twice
        // is harmless, because countView keeps one row for each account and post.
        if (post && post.account !== account.id && !post.is_pending) {
          feed.posts.countView(post.id, account);
        }
      }
      return ok({});
    }),

    'POST /social/react': accounts.signedIn(({ body }, account) => {
      const { target, id } = body;
      // Only a key listed in REACTS gets through; an unknown or missing kind becomes the empty
      // one.
      const kind = REACTS.find(([key]) => key === body.kind)?.[0] ?? '';
      if (target === 'game') {
        const game = games.find(account, String(id));
        if (!game) return refuse(404, 'That game is not there any more.');
        const maker = { id: game.account, username: game.username };
        return may.seeMaker(account, maker) ? react(account, 'game', game.id, kind) : NOT_YOURS;
      }
      if (target === 'comment') {
        const found = feed.findComment(account, id);
        if (!found) return refuse(404, 'That comment is not there any more.');
        const { row, on } = found;
        // The comment is built for this viewer just to read can_react; no result at all refuses
        // too.
        if (!feed.comment(account, row, on)?.can_react) return NOT_YOURS;
        return react(account, 'comment', String(row.id), kind);
      }
      // An unknown target makes this false, so it ends in NO_POST like a post that is not found.
      const post = target === 'post' && feed.findPost(account, id);
      if (!post) return NO_POST;
      if (post.is_pending) return WAITS;
      if (!feed.mayAnswer(account, post)) return NOT_YOURS;
      // The reaction is stored before the counts are read below, so the alert includes it.
      const answer = react(account, 'post', String(post.id), kind);
      const author = feed.authorOf(post);
      if (author.id !== account.id) {
        // How many, never who: so it has no actor, and takes the place of the one before.
        const alert = { kind: 'reaction', target: { kind: 'post', id: post.id } };
        // This must come before the add, or it could take away the new alert as well.
        alerts.forget(author, alert);
        // Counts of 3 and 1 for two kinds become one line with both signs, each followed by its
        // number.
        const counts = Object.entries(feed.reactions.of(author, 'post', post.id).reactions);
        const signs = counts.map(
          ([key, count]) => `${REACTS.find(([each]) => each === key)?.[1]} ${count}`,
        );
        const text = `People like your post: ${signs.join(' ')}`;
        // When the last reaction was taken back there is nothing to tell, so the old alert goes
        // and none follows.
        if (signs.length > 0) alerts.add(author, { ...alert, icon: '👍', text });
      }
      return answer;
    }),

    'POST /social/polls/:post/vote': accounts.signedIn(({ params, body }, account) => {
      const post = feed.findPost(account, params.post);
      // A function, because it runs twice: before the vote for the checks and after it for the new
      // counts.
      const pollNow = () => post && feed.polls.of(account, post, feed.mayAnswer(account, post));
      const poll = pollNow();
      if (!post || !poll) return NO_POST;
      // can_vote is false for two reasons, and closed tells which one to name.
      if (!poll.can_vote) {
        const why = poll.closed ? 'This poll has ended.' : 'You can vote on your friends’ polls.';
        return refuse(403, why, { poll });
      }
      const { choice } = body;
      // With three options, 0 to 2 pass, while 3, -1, 1.5, the string "1" and a missing choice are
      // refused. Only an explicit null takes a vote back.
      const isChoice = Number.isInteger(choice) && Number(choice) >= 0;
      if (choice !== null && !(isChoice && Number(choice) < poll.options.length)) {
        return refuse(400, 'There is no such choice.', { poll });
      }
      feed.polls.vote(post.id, account, choice === null ? null : Number(choice));
      return ok({ poll: pollNow() });
    }),

    'POST /social/polls/:post/end': accounts.signedIn(({ params }, account) => {
      const post = feed.findPost(account, params.post);
      const poll = post && feed.polls.of(account, post, true);
      if (!poll) return NO_POST;
      if (!poll.can_end) return refuse(403, 'Only who made the poll can end it.', { poll });
      feed.polls.end(post.id);
      // Read again after ending, so closed is true and both can_vote and can_end are false.
      return ok({ poll: feed.polls.of(account, post, true) });
    }),
  };
}
