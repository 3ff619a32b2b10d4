/*
 * Serves the signed-in account's own profile and settings, and saves changes to them in two
 * separate routes: one for name, bio and avatar, the other for cover, about picks and pins. The
 * first refuses bad input with a reason; the second quietly falls back to what is valid and
 * answers with what it saved. `oneLine` and `isBrandName` belong together: a name is brought into
 * one form before it is measured, compared and stored.
 */
import { REACTS } from '../../../common/social/people';
import {
  BIO_MAX,
  COVERS,
  NAME_MAX,
  type OwnAvatar,
  type OwnProfile,
  PINS_MAX,
} from '../../../common/social/profile';
import type { Account } from '../../accounts/accounts';
import { ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { avatarIn } from '../persons';
import { ABOUT_SETS, aboutIn } from './about';

/** The name of the brand's own account, which nobody else may go by. */
const BRAND_NAME = 'vellumo picks';
/** Much longer than a name may be: what follows need not be read to say no. */
const LONGEST_TYPED = 1000;
/** Holds together the parts of an emoji, and is not drawn itself. */
const JOINER = '\u200d';

/** The signed-in account's own record, and how others see it. */
export function meRoutes(social: Social): SocialRoutes {
  const { accounts, may, people, texts, published, isOfficial, areas } = social;

  // `p` is there only while an avatar photo is stored, and names the account whose photo to fetch.
  const ownAvatar = (account: Account): OwnAvatar => ({
    ...people.profile(account).avatar,
    ...(people.photoVersion(account, 'avatar') !== undefined && { p: account.username }),
  });
  // Keeps the wanted order, drops repeats and games that are not among the account's published
  // ones, and cuts last, so a dropped id does not use up a place. It runs at reading as well as at
  // saving: a pin whose game is no longer published disappears from the answer though it is still
  // stored.
  const pinsOf = (account: Account, wanted: string[]) => {
    const own = published.ofAccount(account).map(({ id }) => id);
    return [...new Set(wanted)].filter((id) => own.includes(id)).slice(0, PINS_MAX);
  };

  return {
    'GET /social/me': accounts.signedIn((_request, account) => {
      const profile = people.profile(account);
      return ok({
        username: account.username,
        display_name: profile.display_name || account.username,
        bio: profile.bio,
        avatar: ownAvatar(account),
        access: may.access(account),
        views: profile.views,
        can_photo: may.useMedia(account),
        cover: profile.cover,
        cover_photo: people.photoVersion(account, 'cover') !== undefined,
        covers: COVERS,
        about_sets: ABOUT_SETS,
        about_picks: profile.about,
        pins: pinsOf(account, profile.pins),
      } satisfies OwnProfile);
    }),

    'GET /social/config': accounts.signedIn((_request, account) =>
      ok({
        media: may.useMedia(account),
        dating: false,
        reactions: REACTS.map(([kind]) => kind),
        ...Object.assign({}, ...areas.map((area) => area.config?.(account))),
      }),
    ),

    'PUT /social/profile': accounts.signedIn(({ body }, account) => {
      // Cleaned before the checks, because they must judge the very text that is saved. The length
      // in particular is measured afterwards, as normalizing can turn one sign into several.
      const name = oneLine(text(body.display_name));
      const bio = text(body.bio).trim();
      if (name.length > NAME_MAX) return refuse(400, `Use ${NAME_MAX} letters at most for a name.`);
      if (bio.length > BIO_MAX) return refuse(400, 'That is too long for “About me”.');
      if (isBrandName(name) && !isOfficial(account)) {
        return refuse(400, 'That name is taken. Try another one.');
      }
      // The name is checked first, and the bio only if the name has no problem, so the page gets
      // one reason at a time.
      const problem = texts.problem(account, name) ?? texts.problem(account, bio);
      if (problem) return refuse(400, problem, { code: 'filtered' });
      // An empty name is saved as empty, and the answers here show the user name in its place.
      people.saveProfile(account, { display_name: name, bio, avatar: avatarIn(body.avatar) });
      return ok({ display_name: name || account.username, bio, avatar: ownAvatar(account) });
    }),

    'PUT /social/profile2': accounts.signedIn(({ body }, account) => {
      // Covers run from 0 to COVERS - 1. Missing, negative, fractional or too high values all
      // become 0 below.
      const cover = Number(body.cover);
      const pins = Array.isArray(body.pins) ? body.pins.map(String) : [];
      const changes = {
        cover: Number.isInteger(cover) && cover >= 0 && cover < COVERS ? cover : 0,
        about: aboutIn(body.about),
        pins: pinsOf(account, pins),
      };
      people.saveProfile(account, changes);
      return ok({ cover: changes.cover, about_picks: changes.about, pins: changes.pins });
    }),
  };
}

/**
 * Expects a name that has been through `oneLine`, which leaves the joiner in for the sake of
 * emoji. A joiner hidden between the letters is not drawn, so it is taken out here before
 * comparing, and capitals do not count either.
 */
export function isBrandName(name: string): boolean {
  return name.replaceAll(JOINER, '').toLowerCase() === BRAND_NAME;
}

/** A name as it is drawn: letters that look like another, or like nothing, are no way to a taken one. */
export function oneLine(typed: string): string {
  // The order matters. Cutting first bounds the work of the later steps; NFKC turns look-alikes
  // such as full-width letters into plain ones; then invisible signs go, and spaces are joined
  // last, since removing a sign can bring two of them together. A full-width “Ann”, a zero-width
  // space, two blanks and “Lee” become “Ann Lee”.
  return typed
    .slice(0, LONGEST_TYPED)
    .normalize('NFKC')
    .replace(/[\p{Cc}\p{Cf}]/gu, (sign) => (sign === JOINER ? sign : ''))
    .replace(/\s+/g, ' ')
    .trim();
}
