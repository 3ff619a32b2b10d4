/*
 * Answers the playlist and song routes, and gives an account's playlists in a plain form through
 * `takeOut`. Requests pass `allowed` first, which needs a signed-in account that may play outside;
 * routes with an `:id` then pass `about`, which loads the playlist for that account. Storage is
 * left to `createPlaylists`, whose writing methods take a bare playlist id, so ownership has to be
 * settled by `about` before they are called. Titles of YouTube videos come from `songOf`, and
 * count limits are checked here, before the write.
 */
import { PLAYLIST_NAME_LENGTH, type Playlist } from '../../../common/social/music';
import { isYouTubeId, youTubeId } from '../../../common/social/youtube-link';
import type { Account, PlayerRoute } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { Area, SocialRoutes } from '../area';
import type { Social } from '../core';
import { createPlaylists } from './playlists';
import { findSongs, HOME, songOf } from './songs';

const MOST_PLAYLISTS = 50;
const MOST_ITEMS = 200;
/** At once, from the playlists that older versions kept on a device. */
const MOST_MOVED = 50;

const OFF = refuse(
  403,
  'Music and videos are off for you. Ask a parent to turn on Pictures and videos.',
);
const GONE = refuse(404, 'That playlist is not there any more.');
const NO_NAME = refuse(400, 'Give your playlist a name.');
const TOO_MANY = refuse(400, `You can have ${MOST_PLAYLISTS} playlists. Delete one first.`);
const FULL = refuse(400, `A playlist holds ${MOST_ITEMS} videos. Start another one.`);
const NO_LINK = refuse(400, 'That is not a link to a YouTube video.');
const NO_VIDEO = refuse(404, 'That video is not there any more.');
const TWICE = refuse(409, 'That is already in this playlist.', { code: 'duplicate' });

/** Playlists, and the songs to fill them with. */
export function musicArea(social: Social): Area {
  const { accounts, may, store, desk } = social;
  const playlists = createPlaylists(store, desk);

  // The permission is asked on each request and not when the routes are built, so a parent's
  // change counts from the next request on.
  const allowed = <Reply>(answer: PlayerRoute<Reply>) =>
    accounts.signedIn<Reply>((request, account) =>
      may.playOutside(account) ? answer(request, account) : OFF,
    );
  /** A route about one of the account's playlists. */
  const about = <Reply>(
    answer: (playlist: Playlist, request: ApiRequest, account: Account) => NoInfer<Answer<Reply>>,
  ) =>
    allowed<Reply>((request, account) => {
      // The lookup is limited to the account, so somebody else's playlist gets the same answer as
      // a deleted one.
      const playlist = playlists.find(account, Number(request.params.id));
      return playlist ? answer(playlist, request, account) : GONE;
    });
  // Has the shape that `about` expects, so it is a route by itself and also the last step of
  // routes that change the items.
  const whole = (playlist: Playlist, _request: ApiRequest, account: Account) =>
    ok(playlists.whole(account, playlist));

  const routes: SocialRoutes = {
    'GET /playlists': allowed((_request, account) => ok({ playlists: playlists.of(account) })),

    'POST /playlists': allowed(({ body }, account) => {
      const name = nameOf(body.name);
      if (!name) return NO_NAME;
      if (playlists.of(account).length >= MOST_PLAYLISTS) return TOO_MANY;
      return ok({ playlist: playlists.create(account, name) });
    }),

    // After a failure half-way every list is sent once more: it goes into the one that it has made.
    'POST /playlists/import': allowed(({ body }, account) => {
      const name = nameOf(body.name);
      if (!name) return NO_NAME;
      // Ids past the first 50 are dropped before counting. If 60 are sent and 3 of the first 50
      // are malformed, the answer is 47 added and 3 skipped.
      const ids = (Array.isArray(body.ids) ? body.ids : []).slice(0, MOST_MOVED);
      const good = ids.filter(isYouTubeId);
      const mine = playlists.of(account);
      // Stored names went through `nameOf` too, so a long name that is sent again is cut the same
      // way and still matches.
      const known = mine.find((each) => each.name === name);
      // A list that exists already may be filled at the limit, as no new one is made for it.
      if (!known && mine.length >= MOST_PLAYLISTS) return TOO_MANY;
      // Without one usable id no playlist is created, so a list of bad ids leaves no empty one
      // behind.
      if (good.length > 0) {
        const { id } = known ?? playlists.create(account, name);
        for (const video of good) playlists.add(id, 'youtube', video, songOf(video).title);
      }
      // `added` counts well-formed ids, also those that were in the list already, so a repeated
      // import reports the same numbers.
      return ok({ added: good.length, skipped: ids.length - good.length });
    }),

    'GET /playlists/videos': allowed((_request, account) =>
      ok({ videos: desk.media.ownVideos(account) }),
    ),
    'GET /playlists/:id': about(whole),

    'POST /playlists/:id/items': about((playlist, request, account) => {
      const { body } = request;
      const { items } = playlists.whole(account, playlist);
      // Comes before the check for duplicates: with 200 items even a video that is in the list
      // already gets `FULL`.
      if (items.length >= MOST_ITEMS) return FULL;
      if (body.source === 'vellumo') {
        // Looked up among the account's own videos, so an id of somebody else's video ends in
        // `NO_VIDEO`.
        const video = desk.media.ownVideos(account).find(({ id }) => id === Number(body.media_id));
        if (!video) return NO_VIDEO;
        const isNew = playlists.add(playlist.id, 'vellumo', String(video.id), video.title);
        return isNew ? whole(playlist, request, account) : TWICE;
      }
      // A valid `id` wins over `url`, which is read only when the id does not pass.
      const id = isYouTubeId(body.id) ? body.id : youTubeId(text(body.url));
      if (!id) return NO_LINK;
      const isNew = playlists.add(playlist.id, 'youtube', id, songOf(id).title);
      return isNew ? whole(playlist, request, account) : TWICE;
    }),

    'POST /playlists/:id/items/:item/remove': about((playlist, request, account) => {
      // An item id that is not in this playlist removes nothing, and the unchanged list is the
      // answer.
      playlists.take(playlist.id, Number(request.params.item));
      return whole(playlist, request, account);
    }),

    'POST /playlists/:id/reorder': about((playlist, request, account) => {
      const { order } = request.body;
      // Anything but an array counts as an empty order, which keeps the items as they are.
      playlists.reorder(playlist.id, Array.isArray(order) ? order : []);
      return whole(playlist, request, account);
    }),

    'POST /playlists/:id/rename': about(({ id }, { body }) => {
      const name = nameOf(body.name);
      if (!name) return NO_NAME;
      playlists.rename(id, name);
      return ok({ name });
    }),

    'POST /playlists/:id/delete': about(({ id }) => {
      playlists.remove(id);
      return ok({});
    }),

    'GET /music/search': allowed(({ query }) => {
      // A missing `q` becomes an empty string. `findSongs` then has no word to test and returns
      // all its films.
      const q = (query.get('q') ?? '').trim();
      return ok({ q, items: findSongs(q) });
    }),
    'GET /music/home': allowed(() => ok({ rows: HOME })),
  };

  return {
    routes,
    // Own videos are given by title only; a spread of `false` adds no `url`.
    takeOut: (account) => ({
      playlists: playlists.of(account).map(({ id, name }) => ({
        name,
        videos: playlists.whole(account, { id, name }).items.map((item) => ({
          title: item.title,
          ...(item.source === 'youtube' && { url: `https://youtu.be/${item.source_id}` }),
        })),
      })),
    }),
  };
}

/**
 * Trims before cutting, so spaces in front do not use up the length. A name of spaces alone ends
 * up empty, which the callers refuse.
 */
function nameOf(value: unknown): string {
  return text(value).trim().slice(0, PLAYLIST_NAME_LENGTH);
}
