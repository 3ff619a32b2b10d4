/*
 * Takes in new posts, lets authors change, delete or share them, and serves the public page behind
 * a shared link. Words are brought into one form for video links, measured and checked before
 * anything is written. A new post, its poll and its tags are then stored in one transaction.
 * Sharing keeps one random code for each post, and the public page looks up that code and checks
 * again whether the post may be seen outside.
 */
import { randomBytes } from 'node:crypto';
import { isRecord } from '../../../common/record';
import { portalLink } from '../../../common/sites';
import {
  CAPTION_MAX,
  FLAIRS,
  GENRES8,
  isPoll,
  type NewPoll,
  POLL_CHOICE_MAX,
  POLL_ENDS,
  POLL_PROBLEM,
  POST_MAX,
  TAG,
} from '../../../common/social/feed';
import {
  hasShortLink,
  plainVideoLinks,
  textNoVids,
  vidParse,
} from '../../../common/social/outside-video';
import type { Account } from '../../accounts/accounts';
import {
  type Answer,
  type ApiRequest,
  escaped,
  ok,
  portalPage,
  type Refusal,
  type Routes,
  refuse,
  text,
} from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { MUTED } from './comment-routes';
import type { Feed } from './feed-records';
import { NO_POST } from './feed-routes';
import type { PostRow } from './posts';

const NOT_NOW = refuse(403, 'Posts open when Friends are on.');
const NO_GAME = refuse(404, 'Publish that game first.');
const NOT_YOURS = refuse(403, 'That is not your post.');
/** Only the sites know what these lead to, and this server asks nobody. */
const SHORT_LINK = refuse(400, 'Open that video first, then copy its long link from the browser.');
const EMPTY = refuse(400, 'Write a question or message before posting.');
const TOO_LONG = refuse(400, 'That is too long.');

/** Writing posts, and everything that their author changes later. */
export function postRoutes(social: Social, feed: Feed): SocialRoutes {
  const { accounts, store, may, texts, games } = social;
  store.tables('post_links', [
    `create table post_links (
      post integer primary key references posts on delete cascade,
      code text not null
    )`,
  ]);

  /** What is wrong with the words of a post, for their author; links to videos that play in it stay. */
  const problemIn = (account: Account, words: string): Refusal | null => {
    // Short links come first so that they get their own message.
    if (hasShortLink(words)) return SHORT_LINK;
    // A link is spared by the filter only if this account may play outside videos and the link is
    // one that vidParse understands.
    const keeps = (link: string) => may.playOutside(account) && vidParse(link) !== null;
    const problem = texts.problem(account, words, { keeps });
    return problem ? refuse(400, problem, { code: 'filtered' }) : null;
  };

  /** A route about the account's own post. */
  const own = <Reply>(
    answer: (account: Account, post: PostRow, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      // A post that cannot be found answers 404; one that is found but belongs to somebody else
      // answers 403.
      const post = feed.findPost(account, request.params.id);
      if (!post) return NO_POST;
      return post.account === account.id ? answer(account, post, request) : NOT_YOURS;
    });

  return {
    'POST /social/posts': accounts.signedIn(({ body }, account) => {
      if (!may.isOpen(account)) return NOT_NOW;
      const group = feed.groupFor(account, Number(body.group_id) || null);
      // An id that was sent but led to no group is refused too, so a post meant for a group never
      // lands in the friends' feed.
      if (body.group_id && !group?.canPost) return refuse(403, 'You can’t post in that group.');
      // Spread into game and text posts alike, so both wait when the group's posts wait.
      const where = { group: group?.id, isPending: Boolean(group?.waits) };
      const answer = (id: number) =>
        ok({
          post: { id },
          pending: where.isPending,
          ...(where.isPending && { text: 'Sent! A mod looks at it first.' }),
        });

      // With a game id, any text, poll or tags in the body are ignored.
      if (body.game_id) {
        const game = games.toShow(account, String(body.game_id), NO_GAME);
        // toShow gives either the game or a refusal; only the refusal is taken to have a status.
        if ('status' in game) return game;
        return answer(feed.posts.add(account, { kind: 'game', game: game.id, ...where }));
      }

      const words = plainVideoLinks(text(body.text).trim());
      // Tested with the links still in, so a post of nothing but a video link is not empty, while
      // the length below leaves such links out.
      if (!words) return EMPTY;
      if (textNoVids(words).length > POST_MAX) return TOO_LONG;
      const poll = pollIn(body.poll);
      if (poll === 'wrong') return refuse(400, POLL_PROBLEM);
      // The poll's options are checked together with the text, one on each line, so they cannot
      // carry what the text may not.
      const problem = problemIn(account, [words, ...(poll?.options ?? [])].join('\n'));
      if (problem) return problem;
      // All or nothing: a failure while adding the poll or the tags leaves no half-made post
      // behind. The post goes first because the others need its id.
      const id = store.transaction(() => {
        const made = feed.posts.add(account, {
          kind: 'text',
          text: words,
          ...where,
          ...tagsIn(body),
          privacy: !group && body.privacy === 'me' ? 'me' : 'friends',
        });
        if (poll) feed.polls.add(made, poll);
        // Nobody reads it, so nobody is called.
        if (body.privacy !== 'me') feed.setTags(account, 'post', made, words);
        return made;
      });
      return answer(id);
    }),

    'POST /social/posts/:id/privacy': own((account, post, { body }) => {
      if (post.grp !== null) return refuse(400, 'Everybody in the group sees its posts.');
      const isForMe = body.privacy === 'me';
      feed.posts.setPrivacy(post.id, isForMe ? 'me' : 'friends');
      // The row was read before the update, so it still has the old privacy. Tags are set only on
      // the step from private to friends; sending "friends" again does not repeat them.
      if (!isForMe && post.privacy === 'me') feed.setTags(account, 'post', post.id, post.text);
      return ok({ text: isForMe ? 'Only you can see it now.' : 'Your friends can see it now.' });
    }),

    'POST /social/posts/:id/edit': own((account, post, { body }) => {
      if (!feed.mayWriteBelow(account, post)) return MUTED;
      const words = plainVideoLinks(text(body.text).trim());
      // Only text posts need words; a game or media post may have its text emptied.
      if (!words && post.kind === 'text') return EMPTY;
      const longest = post.kind === 'media' ? CAPTION_MAX : POST_MAX;
      if (textNoVids(words).length > longest) return TOO_LONG;
      const problem = problemIn(account, words);
      if (problem) return problem;
      feed.posts.setText(post.id, words);
      // Else anything could stand where a moderator said yes to something else.
      if (feed.groupFor(account, post.grp)?.waits) feed.posts.setPending(post.id, true);
      // The row still holds the text from before the edit, so setTags gets both the new and the
      // old words.
      if (post.privacy !== 'me') feed.setTags(account, 'post', post.id, words, post.text);
      return ok({});
    }),

    'POST /social/posts/:id/flair': own((_account, post, { body }) => {
      // Both values are written each time, so leaving one out clears it.
      const { flair, genre } = tagsIn(body);
      feed.posts.setFlair(post.id, flair, genre);
      return ok({});
    }),

    'POST /social/posts/:id/delete': accounts.signedIn(({ params }, account) => {
      // Own posts need no further check. For other people's posts, can_delete as seen by this
      // account decides.
      if (!feed.isOwnPost(account, params.id)) {
        const post = feed.findPost(account, params.id);
        if (!post) return NO_POST;
        if (!feed.post(account, post)?.can_delete) return NOT_YOURS;
      }
      feed.removePost(Number(params.id));
      return ok({});
    }),

    'POST /social/posts/:id/share': own((account, post) => {
      // A normal answer with a note, not a refusal; no code is made.
      if (!may.shareOutside(account)) {
        const note = 'Sharing outside Vellumo is off for your account. Ask a parent to turn it on.';
        return ok({ note });
      }
      if (post.grp !== null || post.privacy === 'me') {
        return refuse(403, 'Only posts that all your friends see can be shared outside.');
      }
      const code = randomBytes(8).toString('hex');
      // A post shared before keeps its first code and the new one is dropped. That is why the code
      // is read back: sharing twice gives the same link.
      store.run('insert or ignore into post_links values (?, ?)', post.id, code);
      const kept = store.get<{ code: string }>(
        'select code from post_links where post = ?',
        post.id,
      )!;
      const url = portalLink(`/s/${post.id}-${kept.code}`);
      return ok({ url, text: 'Look at this on Vellumo!' });
    }),
  };
}

/** The page of a post for whoever gets its link. It names nobody. */
export function sharedPostPage({ store, may, published }: Social, feed: Feed): Routes {
  return {
    'GET /s/:link': ({ params }) => {
      // The code is written in hex and has no dash, so the split gives exactly the id and the code
      // of a link made by the share route.
      const [id, code] = text(params.link).split('-');
      const link = store.get<{ post: number }>(
        'select post from post_links where post = ? and code = ?',
        Number(id) || 0,
        code ?? '',
      );
      const post = link && feed.posts.find(link.post);
      // Checked at every visit, so making a post private, or sharing being turned off for its
      // author, closes links already given out. The row in post_links stays, so they work again
      // once the post may be shared.
      const isShared =
        post && post.privacy !== 'me' && may.shareOutside(feed.authorOf(post)) && !post.is_pending;
      // Every reason gives the same page, which does not tell whether the post exists.
      if (!isShared) {
        const gone = '<h1>This post is not here any more</h1>';
        return portalPage('No post here', gone, 404);
      }
      const game = post.game && published.find(post.game);
      const play =
        game && `<p><a class="go" href="/play/${game.id}">▶ ${escaped(game.title)}</a></p>`;
      // escaped comes last, so everything the player wrote passes through it before it stands in
      // the HTML.
      const words = escaped(post.text.replace(TAG, 'a friend'));
      // Without a game, play is null or undefined, which the template would print as a word.
      return portalPage('Vellumo', `<h1>Shared from Vellumo</h1><p>${words}</p>${play || ''}`);
    },
  };
}

function tagsIn({ flair, genre }: Record<string, unknown>) {
  // A genre is a position in GENRES8 and 0 is a valid one, hence the test against undefined. A
  // number sent as a string becomes null.
  const isGenre = Number.isInteger(genre) && GENRES8[Number(genre)] !== undefined;
  return {
    flair: FLAIRS.find(([key]) => key === flair)?.[0] ?? null,
    genre: isGenre ? Number(genre) : null,
  };
}

/**
 * Three outcomes: undefined when no poll was sent, a poll that fits, or 'wrong', which the caller
 * must refuse.
 */
function pollIn(sent: unknown): NewPoll | undefined | 'wrong' {
  if (!isRecord(sent)) return undefined;
  const options = Array.isArray(sent.options) ? sent.options.map((each) => text(each).trim()) : [];
  const isFit = isPoll(options) && options.every((each) => each.length <= POLL_CHOICE_MAX);
  // Only a length listed in POLL_ENDS is accepted. The test below is against undefined, so that a
  // listed 0 would not count as missing.
  const ends = POLL_ENDS.find(([hours]) => hours === sent.ends)?.[0];
  return isFit && ends !== undefined ? { options, ends } : 'wrong';
}
