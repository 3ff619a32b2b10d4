/*
 * Answers a request for one person's profile page, cut down to what this viewer may see. The route
 * finds the person by name, turns away a viewer whom that person has blocked, counts the look and
 * builds the answer. The answer grows in two stages: a bare view with empty lists, and the details
 * laid over it when the viewer may see them. The sentence on why a follow is refused is exported,
 * because the game page shows it too.
 */
import type { FollowInfo, ProfileView } from '../../../common/social/profile';
import type { Account } from '../../accounts/accounts';
import { ok } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';
import { aboutTexts } from './about';
import { levelOf } from './levels';

/** Who looks again soon after is not counted twice. */
const VIEW_MS = 10 * 60_000;

export function profileRoutes(social: Social): SocialRoutes {
  const { accounts, people, friends, may, now } = social;
  const looked = new Map<string, number>();

  function countView(viewer: Account, other: Account): void {
    const key = `${viewer.id} ${other.id}`;
    // One's own looks never count. A pair not met before reads as 0, which lies far enough back to
    // count. After a counted look at 12:00, one at 12:09 is dropped without moving the stored
    // time, so one at 12:11 counts again.
    if (viewer.id === other.id || (looked.get(key) ?? 0) > now() - VIEW_MS) return;
    looked.set(key, now());
    people.countView(other);
  }

  return {
    'GET /social/profile/:user': accounts.signedIn(({ params }, account) => {
      const other = people.byName(params.user);
      // Who has blocked somebody can open the page to unblock them, and sees no more than the name.
      if (!other || friends.hasBlocked(other, account)) return NOBODY;
      // Runs before the answer is built, so the number of views sent back already includes this
      // look.
      if (may.seePerson(account, other)) countView(account, other);
      return ok(profileView(social, account, other));
    }),
  };
}

function profileView(social: Social, viewer: Account, other: Account): ProfileView {
  const { people, friends, may, games, published, tags, desk } = social;
  const seesDetails = may.seeDetails(viewer, other);
  const profile = people.profile(other);
  const canMessage = may.message(viewer, other);
  // Built on `evenBlocked`, because `summary` can give nothing and the page must still open for
  // whoever wants to unblock. What needs the right to details stays empty here, as this object may
  // go out as it is.
  const view: ProfileView = {
    ...people.evenBlocked(viewer, other),
    ...people.relation(viewer, other),
    bio: '',
    blocked: friends.hasBlocked(viewer, other),
    can_message: canMessage,
    can_request: !canMessage && may.requestMessage(viewer, other),
    can_call: may.call(viewer, other),
    cover: profile.cover,
    cover_photo: people.photoVersion(other, 'cover') !== undefined && may.seePhoto(viewer, other),
    views: profile.views,
    about: [],
    details_hidden: !seesDetails,
    pins: [],
    games: [],
    cocreated: [],
    posts: [],
  };
  if (!seesDetails) return view;

  const own = published.ofAccount(other);
  const playing = games.playingOf(viewer, other);
  return {
    ...view,
    bio: profile.bio,
    friend_count: friends.of(other).length,
    about: aboutTexts(profile.about),
    follow: followInfo(social, viewer, other),
    ...(playing && { playing }),
    stats: levelOf(social, other),
    pins: profile.pins.flatMap((id) => {
      // Pins are stored as ids and looked up among the games published now, so a pin whose game is
      // gone drops out of the list.
      const game = own.find((each) => each.id === id);
      return game ? games.card(viewer, game) : [];
    }),
    games: own.map((game) => games.card(viewer, game)),
    cocreated: tags.of(other, 'game').flatMap((id) => {
      const game = published.find(id);
      const maker = game && people.byId(game.account);
      return maker && may.findGame(viewer, maker) ? games.card(viewer, game) : [];
    }),
    posts: desk.feed.postsOf(viewer, other),
  };
}

function followInfo(
  { may, follows, isOfficial }: Social,
  viewer: Account,
  other: Account,
): FollowInfo {
  const canFollow = may.follow(viewer, other);
  // The sum of followed makers and games goes to the account itself only: 3 makers and 4 games
  // give 7. On one's own page no reason is sent for not being able to follow.
  const isSelf = viewer.id === other.id;
  return {
    official: isOfficial(other),
    followers: follows.followers(other),
    following: follows.follows(viewer, other),
    can_follow: canFollow,
    ...(isSelf && {
      following_count: follows.makers(viewer).length + follows.games(viewer).length,
    }),
    ...(!isSelf && !canFollow && { why: whyNot(may.isKid(viewer)) }),
  };
}

/** Why somebody cannot be followed. */
export function whyNot(isKid: boolean): string {
  return isKid
    ? 'Under 13, you can follow your friends and official pages.'
    : 'You can’t follow this one.';
}
