/*
 * Turns a link to a post or a game into a small preview for the signed-in viewer. The end of the
 * link decides which of the two lookups runs, and each lookup asks what this viewer may see. A
 * thing that is missing and one that is hidden from the viewer get the same `gone` answer, so the
 * preview doesn't tell which it was.
 */
import { portalLink } from '../../../common/sites';
import { TAG } from '../../../common/social/feed';
import type { LinkPreview } from '../../../common/social/previews';
import type { Account } from '../../accounts/accounts';
import { ok, text } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import type { Feed } from './feed-records';

/**
 * Anchored at the end, so a link with a query after the code doesn't match. Twelve digits at most
 * keep `Number(post)` exact.
 */
const POST = /\/s\/(\d{1,12})-([0-9a-f]{16})$/;
const GAME = /\/g\/([a-z2-9]{7})$/;
const SNIPPET = 140;

/** What a link to a post or a game shows in its place, as far as this viewer may see it. */
export function previewRoutes(social: Social, feed: Feed): SocialRoutes {
  const { accounts, store, may, people, games } = social;

  function ofPost(viewer: Account, id: number, code: string): LinkPreview {
    // The id alone isn't enough: the code must belong to that very post, or the answer is `gone`.
    const isLink = store.get('select 1 from post_links where post = ? and code = ?', id, code);
    const row = isLink ? feed.findPost(viewer, id) : undefined;
    const post = row && feed.post(viewer, row);
    if (!post) return { kind: 'post', gone: true, text: 'This post isn’t here anymore.' };
    const { game } = post;
    return {
      kind: 'post',
      id: post.id,
      author: post.author,
      text: post.text.replace(TAG, '$1').slice(0, SNIPPET),
      ...(game && { game: { title: game.title, thumb: game.thumb, play: playOf(game.id) } }),
    };
  }

  function ofGame(viewer: Account, id: string): LinkPreview {
    const game = games.find(viewer, id);
    if (!game) return { kind: 'game', gone: true, text: 'This game isn’t shared anymore.' };
    const { title, thumb } = games.summary(game);
    const maker = people.byId(game.account);
    // An empty name when this viewer may not see the maker; the game itself still shows.
    const by = maker && may.seeMaker(viewer, maker) ? people.displayName(maker) : '';
    return { kind: 'game', title, by, thumb, play: playOf(id) };
  }

  return {
    'POST /social/preview': accounts.signedIn(({ body }, account) => {
      const link = text(body.u);
      const [, post, code] = POST.exec(link) ?? [];
      const game = GAME.exec(link)?.[1];
      if (!may.isOpen(account) || (!post && !game)) return ok({});
      // `code` comes from the same match as `post`, and without a post the check above has made
      // sure of `game`.
      return ok({ preview: post ? ofPost(account, Number(post), code!) : ofGame(account, game!) });
    }),
  };
}

const playOf = (id: string) => portalLink(`/play/${id}`);
