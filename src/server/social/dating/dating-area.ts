/*
 * Lets grown-ups make a dating profile, swipe through others, and chat, befriend, part or report.
 * The routes written here under `/social/dating` pass `grownUp`, which turns away computers and
 * accounts without the right to date; those about one match also pass `ofMatch`, which looks the
 * match up afresh on each request. Profiles, swipes and messages go through the dating store and
 * pictures through the photos helper, while one-use links live in memory. Cards and matches carry
 * the id of a profile, not that of its account.
 */
import { randomBytes } from 'node:crypto';
import { portalLink } from '../../../common/sites';
import type { DatingMatch, DatingPerson, DatingProfile } from '../../../common/social/dating';
import type { Account } from '../../accounts/accounts';
import {
  type Answer,
  type ApiRequest,
  ok,
  portalPage,
  type Routes,
  refuse,
  text,
} from '../../http';
import type { Area, SocialRoutes } from '../area';
import { isFromComputer } from '../clients';
import type { Social } from '../core';
import type { Desk } from '../desk';
import { isBrandName, oneLine } from '../people/me-routes';
import { tellOfRequest } from '../people/tell-of-request';
import { avatarIn } from '../persons';
import { fileReport } from '../safety/report-routes';
import { createDatingPhotos, PHOTO_LIMITS } from './dating-photos';
import { createDatingStore, type MatchRow, type MessageRow, type ProfileRow } from './dating-store';

/**
 * `GET /social/dating/me` sends these to the page. Text lengths count UTF-16 units, so one emoji
 * takes two or more.
 */
const LIMITS = { interests: 8, area: 40, bio: 300, msg: 500 };
const LONGEST_NAME = 20;
/**
 * A profile is saved with these exact strings, emoji included, and the deck compares them as they
 * are. A reworded label would not match one that was saved before.
 */
const INTERESTS = [
  ...['🎮 Gaming', '🎬 Movies', '🎵 Music', '📚 Books', '🍳 Cooking', '🥾 Hiking', '🏃 Running'],
  ...[
    '🚴 Cycling',
    '⚽ Sports',
    '🧘 Yoga',
    '✈️ Travel',
    '📷 Photography',
    '🎨 Art',
    '🎲 Board games',
  ],
  ...['💃 Dancing', '🌱 Gardening', '🐶 Dogs', '🐱 Cats', '☕ Coffee', '🛠️ Making things'],
];
const DECK = 20;
/** More in an hour is nobody who looks at people. */
const MOST_SWIPES = 200;
const EVIDENCE = 50;
const LINK_MS = 5 * 60_000;

const GROWN_UPS = refuse(403, 'Dating is only for grown-ups whose age was checked.', {
  code: 'grown_up',
});
const PHONE_ONLY = refuse(403, 'Dating is only on your phone.', { code: 'phone_only' });
const NO_PROFILE = refuse(409, 'Make your dating profile first.');
const NOT_THERE = refuse(404, 'They aren’t here any more.');
const ENDED = refuse(404, 'This match has ended.');
const NO_PHOTO = refuse(404, 'There is no photo.');

/** Dating, for confirmed grown-ups alone. It is apart from everything else: nobody learns a user name. */
export function datingArea(social: Social): Area & Desk['dating'] {
  const { accounts, alerts, family, may, people, texts, friends, store, now } = social;
  const dating = createDatingStore(store, now);
  const photos = createDatingPhotos(social);
  /** The portal's page opens once for each of them. */
  const links = new Map<string, { account: Account; until: number }>();
  // Without a known age the text '18+' stands in its place, so a reader of `age` must expect a
  // number or that text.
  const ageOf = (who: Pick<Account, 'id'>) => family.yearsOf(who) ?? '18+';

  /** Every route of the dating part is made by this. */
  const grownUp = <Reply>(
    answer: (
      request: ApiRequest,
      account: Account,
    ) => NoInfer<Answer<Reply> | Promise<Answer<Reply>>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      // Comes before the question of age, so a computer gets the same answer whoever is signed in.
      if (isFromComputer(request)) return PHONE_ONLY;
      // Asked on each request: whoever loses the right to date is shut out from their next request
      // on.
      return may.useDating(account) ? answer(request, account) : GROWN_UPS;
    });

  /** The two have not parted, and both may still be here. */
  const meet = (account: Account, other: { id: number }): boolean =>
    may.date(account, other) && !dating.areApart(account, other);

  // What others see. The `id` is the profile's, and `account` serves only to look up age and
  // photos.
  const person = (profile: ProfileRow): DatingPerson => {
    const { id, account, name, area, bio, interests, c, f } = profile;
    return {
      id,
      name,
      age: ageOf({ id: account }),
      area,
      bio,
      interests,
      avatar: { c, f },
      photos: photos.shown({ id: account }),
    };
  };

  function ownProfile(account: Account): DatingProfile | null {
    const profile = dating.of(account);
    if (!profile) return null;
    // The owner gets no profile id. `photos` stands after the spread on purpose: the ids of the
    // owner's own list replace the photos that others are shown.
    const { id: _, ...own } = person(profile);
    const status = profile.is_paused ? 'paused' : 'active';
    return { ...own, status, photos: photos.list(account).map(({ id }) => id) };
  }

  // Takes the viewer first, so that the result fits into `map`. The author's account id becomes
  // `mine` and does not go out.
  const message =
    ({ id: viewer }: Account) =>
    ({ id, author, text, at }: MessageRow) => ({ id, mine: author === viewer, text, at });

  /** A match as one of its two finds it now. */
  function matchFor(account: Account, row: MatchRow | undefined) {
    // `one` and `two` hold the pair in either role, so the other is whichever of them is not this
    // account.
    const other = row && people.byId(row.one === account.id ? row.two : row.one);
    const profile = other && dating.of(other);
    // A row alone is not enough: the match is gone for this account too when the other's account
    // or profile is missing, or when the two have parted.
    return profile && meet(account, other) ? { row, other, profile } : undefined;
  }
  type Match = NonNullable<ReturnType<typeof matchFor>>;

  const ofMatch = <Reply>(
    answer: (account: Account, match: Match, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    grownUp<Reply>((request, account) => {
      const match = matchFor(account, dating.match(account, request.params.id!));
      return match ? answer(account, match, request) : ENDED;
    });

  /** The person whom a request names by their dating profile. */
  const named = ({ body }: ApiRequest, account: Account) => {
    // An unknown id, a deleted account and one's own profile all give undefined, so the routes
    // need a single check.
    const profile = dating.byId(text(body.id));
    const other = profile && people.byId(profile.account);
    return other && other.id !== account.id ? { profile, other } : undefined;
  };

  /** For good, and with it the friend request that one may have sent the other by their match. */
  function part(account: Account, other: Account): void {
    dating.part(account, other);
    // The alerts are touched only when a request by match was really taken back. Either of the two
    // may have sent it, so both sides are cleared below. `alerts.forget` compares the target as
    // well, so this finds just those alerts that have none.
    if (!friends.forgetMatch(account, other)) return;
    alerts.forget(account, { kind: 'friend_request', actor: other });
    alerts.forget(other, { kind: 'friend_request', actor: account });
  }

  const photoList = (account: Account) => ({ photos: photos.list(account) });

  const pages: Routes = {
    'GET /dating/:code': ({ params }) => {
      // Nobody signs in here: the code alone says whose page it is. It is taken out before it is
      // judged, so that a second visit finds nothing, whether the first one succeeded or not.
      const link = links.get(params.code!);
      links.delete(params.code!);
      // The right to date is asked again, as it may have changed in the five minutes since the
      // link was made.
      const isGood = link && link.until > now() && may.useDating(link.account);
      if (!isGood) return portalPage('Dating', '<h1>That link was used already</h1>', 404);
      // Matches that have ended since are not counted. The page tells a number and no names.
      const matches = dating.matches(link.account).filter((each) => matchFor(link.account, each));
      return portalPage(
        'Dating',
        `<h1>Dating is in the phone app</h1><p>Matches that wait for you there: ${matches.length}</p>`,
      );
    },
  };

  const routes: SocialRoutes = {
    'POST /social/dating/link': grownUp((_request, account) => {
      const code = randomBytes(16).toString('hex');
      links.set(code, { account, until: now() + LINK_MS });
      return ok({ url: portalLink(`/dating/${code}`) });
    }),

    'GET /social/dating/me': grownUp((_request, account) =>
      ok({
        profile: ownProfile(account),
        interests: INTERESTS,
        limits: { ...LIMITS, age_locked: true, age: ageOf(account) },
      }),
    ),

    'PUT /social/dating/profile': grownUp(({ body }, account) => {
      const name = oneLine(text(body.name));
      const area = oneLine(text(body.area));
      const bio = text(body.bio).trim();
      const picked = Array.isArray(body.interests) ? body.interests : [];
      // Filtering the fixed list drops unknown and repeated picks, but loses the player's order,
      // which the sort below restores. Picks of Coffee, 'x', Gaming, Coffee give Gaming, Coffee
      // here; their first places are 2 and 0, so Coffee, Gaming is saved.
      const interests = INTERESTS.filter((each) => picked.includes(each));
      // Only the name is required; area and bio may be empty.
      if (!name) return refuse(400, 'What should people call you?');
      if (isBrandName(name)) return refuse(400, 'That name is taken. Try another one.');
      if (name.length > LONGEST_NAME || area.length > LIMITS.area || bio.length > LIMITS.bio) {
        return refuse(400, 'That is too long. Try a shorter text.');
      }
      if (interests.length > LIMITS.interests) {
        return refuse(400, `Pick up to ${LIMITS.interests}.`);
      }
      // Each text goes through the filter by itself, and the first problem ends the request before
      // anything is saved.
      for (const words of [name, area, bio]) {
        const problem = texts.problem(account, words);
        if (problem) return refuse(400, problem, { code: 'filtered' });
      }
      const { c = 0, f = 0 } = avatarIn(body.avatar);
      const order = (each: string) => picked.indexOf(each);
      interests.sort((a, b) => order(a) - order(b));
      const isPaused = body.paused === true;
      // Replaces the profile as a whole: an area, bio or list of interests that the request leaves
      // out is saved as empty, and without `paused: true` the profile is active again.
      dating.save(account, { name, area, bio, interests, c, f, isPaused });
      return ok({ profile: ownProfile(account) });
    }),

    'GET /social/dating/photos': grownUp((_request, account) =>
      ok({ ...PHOTO_LIMITS, ...photoList(account) }),
    ),
    'POST /social/dating/photos': grownUp(async (request, account) => {
      if (!dating.of(account)) return NO_PROFILE;
      const id = await photos.add(request, account);
      // `add` gives the new id as a string, or else a finished refusal that goes out as it is.
      if (typeof id !== 'string') return id;
      const said = 'Got it! Others see it once our team has checked it.';
      return ok({ photo: { id }, ...photoList(account), text: said });
    }),
    'POST /social/dating/photos/:id/main': grownUp(({ params }, account) => {
      // The id comes from the request, so it must be in the account's own list before `setMain`
      // gets it.
      if (!photos.list(account).some(({ id }) => id === params.id)) return NO_PHOTO;
      photos.setMain(account, params.id!);
      return ok({ ...photoList(account), text: 'That’s your main photo now.' });
    }),
    'DELETE /social/dating/photos/:id': grownUp(({ params }, account) =>
      photos.remove(account, params.id!)
        ? ok({ ...photoList(account), text: 'Photo deleted.' })
        : NO_PHOTO,
    ),
    'GET /social/dating/photos/:id': grownUp(async ({ params }, account) => {
      const photo = await photos.read(params.id!);
      const isOwn = photo?.owner === account.id;
      // Owners see their photo in any state. Others need it to be shown and the two able to meet;
      // no match is needed, since cards of the deck have photos too. Missing and forbidden look
      // the same from outside.
      if (!photo || !(isOwn || (photo.isShown && meet(account, { id: photo.owner })))) {
        return NO_PHOTO;
      }
      return ok({ data: photo.data });
    }),

    'GET /social/dating/deck': grownUp((_request, account) => {
      const own = dating.of(account);
      if (!own) return NO_PROFILE;
      const shared = ({ interests }: ProfileRow) =>
        interests.filter((each) => own.interests.includes(each)).length;
      // Whoever may not be dated is dropped before the cut, so they take no place among the 20.
      // The sort is stable: people with equally many shared interests keep the order of `unseen`.
      const cards = dating
        .unseen(account)
        .filter((other) => may.date(account, { id: other.account }))
        .sort((a, b) => shared(b) - shared(a))
        .slice(0, DECK);
      return ok({ cards: cards.map(person), paused: own.is_paused === 1 });
    }),

    'POST /social/dating/swipe': grownUp((request, account) => {
      if (!dating.of(account)) return NO_PROFILE;
      const found = named(request, account);
      if (!found || !meet(account, found.other)) return NOT_THERE;
      // Counted before this swipe is added: with 199 behind them the 200th still goes through, and
      // the next is refused.
      if (dating.swipesLately(account) >= MOST_SWIPES) {
        return refuse(
          429,
          'That’s a lot of people for one hour. Take a break and come back later.',
        );
      }
      // Anything but a literal `true` counts as no like. A match comes back only when this swipe
      // makes one; otherwise the reply is empty.
      const match = dating.swipe(account, found.other, request.body.like === true);
      return ok(match ? { match: { id: match.id, other: person(found.profile) } } : {});
    }),

    'GET /social/dating/matches': grownUp((_request, account) => {
      const matches = dating.matches(account).flatMap((each): DatingMatch[] => {
        const match = matchFor(account, each);
        if (!match) return [];
        const last = dating.messages(each, 0, 1).map(message(account))[0] ?? null;
        return [{ id: each.id, at: each.at, other: person(match.profile), last }];
      });
      // A match without messages is placed by its own time: one made at 10:20 stands below an
      // older one whose last message came at 10:30.
      const newest = ({ last, at }: DatingMatch) => last?.at ?? at;
      return ok({ matches: matches.sort((a, b) => newest(b) - newest(a)) });
    }),

    'GET /social/dating/matches/:id/messages': ofMatch((account, { row }, { query }) => {
      // A missing or unreadable `after` becomes 0, which asks from the beginning.
      const after = Number(query.get('after')) || 0;
      return ok({ messages: dating.messages(row, after).map(message(account)) });
    }),
    'POST /social/dating/matches/:id/messages': ofMatch((account, { row, other }, { body }) => {
      const words = text(body.text).trim();
      if (!words) return refuse(400, 'Write something first.');
      if (words.length > LIMITS.msg) return refuse(400, 'That message is too long.');
      const problem = texts.problem(account, words, { to: [other] });
      if (problem) return refuse(400, problem, { code: 'filtered' });
      return ok({ message: message(account)(dating.add(row, account, words)) });
    }),

    'POST /social/dating/matches/:id/friend': ofMatch((account, { other, profile }) => {
      // Stands before `askToBeFriends`, so that friends get a friendly answer and not a refusal.
      if (may.areFriends(account, other)) {
        return ok({ text: `You and ${profile.name} are friends already.` });
      }
      if (!may.askToBeFriends(account, other)) {
        return refuse(403, 'You can’t be friends with them right now.');
      }
      // The result tells whether the two are friends at once or the request still waits, and both
      // the alert and the reply depend on it.
      const friend = friends.ask(account, other, true);
      tellOfRequest(social, account, other, friend);
      return ok({
        text: friend === 'friends' ? 'You’re friends now!' : 'Friend request sent.',
      });
    }),

    'POST /social/dating/matches/:id/unmatch': ofMatch((account, { other, profile }) => {
      part(account, other);
      return ok({ text: `You and ${profile.name} aren’t matched any more.` });
    }),

    'POST /social/dating/block': grownUp((request, account) => {
      const found = named(request, account);
      if (!found) return NOT_THERE;
      // Does the same as unmatching, but starts from a profile, so it also works on a card of the
      // deck without any match.
      part(account, found.other);
      return ok({ text: `${found.profile.name} is blocked.` });
    }),

    'POST /social/dating/report': grownUp(async (request, account) => {
      // `meet` is not asked here: somebody whom the reporter can no longer date can still be
      // reported while their profile exists.
      const found = named(request, account);
      if (!found) return NOT_THERE;
      const { other, profile } = found;
      const { body } = request;
      const match = dating.matchOf(account, other);
      // The photo id is the reporter's word. The picture joins the evidence below only if it
      // belongs to the person reported.
      const photo = body.photo ? await photos.read(text(body.photo)) : null;
      const chat = match ? dating.messages(match, 0, EVIDENCE) : [];
      const { name, area, bio } = profile;
      const evidence = {
        where: text(body.where).slice(0, 10),
        profile: { name, area, bio },
        messages: chat.map(({ author, text, at }) => ({
          author: author === account.id ? account.username : other.username,
          text,
          at,
        })),
        ...(photo?.owner === other.id && { jpeg: photo.data }),
      };
      // The chat is read and the report filed before `part` runs, so the evidence does not depend
      // on what parting leaves behind.
      fileReport(social, request, account, 'dating profile', { about: other, evidence });
      if (body.block === true) part(account, other);
      return ok({ text: 'Thanks for telling us. Our safety team will look at it.' });
    }),
  };

  return {
    routes: { ...photos.routes, ...pages, ...routes },

    config: (account) => ({ dating: may.useDating(account) }),

    // Lets calls ask whether a match still stands: undefined means that the two may not talk.
    // `other` is the account for the server's own use, `shown` is what the page may see.
    date(account, id) {
      const match = matchFor(account, dating.match(account, id));
      if (!match) return;
      const { id: profile, name, c, f } = match.profile;
      return { other: match.other, shown: { id: profile, name, avatar: { c, f } } };
    },

    // A child's data does not speak of dating at all.
    takeOut(account): Record<string, unknown[]> {
      const profile = ownProfile(account);
      return profile
        ? { dating_profile: [profile], dating_messages: dating.writtenBy(account) }
        : {};
    },
    removeAccount: photos.removeAll,
  };
}
