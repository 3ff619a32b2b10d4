import type { AccessRights } from '../../common/social/people';
import type { Feature, SwitchKey, Works } from '../../common/social/switches';
import type { Family } from '../family/family';
import type { Friends, Who } from './friends';
import type { PrivacyChoices } from './privacy';

/**
 * Who may do what to whom. Only this file says so; a route asks it and has no rule of its own:
 *
 *   if (!may.message(account, other)) return refuse(403, 'You can only write to friends.');
 *
 * - Ask anew at each request, also in a chat that is open already: friends, blocks, parents' switches and
 *   ages change at any time, and `may` always answers for this moment.
 * - The first person is the one who asks or acts, the second the one it happens to.
 * - `may.areFriends`, not `friends.areFriends`: it is false while one of the two is behind the gate.
 * - A kid has to do with friends alone, in both directions. Everything below follows from that.
 * - A rule is missing? Add a small function here, named as a question.
 */
export type May = ReturnType<typeof createMay>;

interface Services {
  family: Family;
  friends: Friends;
  privacy: PrivacyChoices;
  /** Whether this is the brand's own account, which everybody may follow. */
  isOfficial(who: Who): boolean;
}

/** What works without Friends. */
const ALONE: readonly Feature[] = ['friends', 'share'];

export function createMay({ family, friends, privacy, isOfficial }: Services) {
  /** What works for an account: nothing before the age question, then what its parents allow. */
  function works(who: Who): Works {
    const isKnown = family.ageOf(who) !== 'unknown';
    const set = family.switchesOf(who);
    return Object.fromEntries(
      Object.entries(set).map(([key, isOn]) => {
        const feature = key.replace(/_ok$/, '') as Feature;
        return [feature, isKnown && isOn && (ALONE.includes(feature) || set.friends_ok)];
      }),
    ) as Works;
  }

  const can = (who: Who, feature: Feature): boolean => works(who)[feature];
  const isKid = (who: Who): boolean => family.ageOf(who) === 'kid';
  const isSame = (a: Who, b: Who): boolean => a.id === b.id;

  /** Past the gate: the age is known and Friends are on. Nobody behind it is reached, or reaches others. */
  const isOpen = (who: Who): boolean => can(who, 'friends');
  const areOpen = (a: Who, b: Who): boolean => isOpen(a) && isOpen(b);
  const areTeens = (a: Who, b: Who): boolean => !isKid(a) && !isKid(b) && areOpen(a, b);

  /** One of the two has blocked the other. Then neither is there for the other, and nobody is told. */
  const isBlocked = (a: Who, b: Who): boolean =>
    friends.hasBlocked(a, b) || friends.hasBlocked(b, a);

  const areFriends = (a: Who, b: Who): boolean =>
    friends.areFriends(a, b) && areOpen(a, b) && !isBlocked(a, b);
  const areFriendsWith = (feature: Feature, a: Who, b: Who): boolean =>
    areFriends(a, b) && can(a, feature) && can(b, feature);

  /** Nothing stands between the two, once both want it. */
  const beFriends = (a: Who, b: Who): boolean => !isSame(a, b) && areOpen(a, b) && !isBlocked(a, b);

  /** Two who are no friends may still meet: both 13 or older, and no block between them. */
  const mayMeet = (a: Who, b: Who): boolean => areTeens(a, b) && !isBlocked(a, b);

  const useSecrets = (who: Who): boolean =>
    can(who, 'messages') && !isKid(who) && family.allowsSecrets(who);

  const useDating = (who: Who): boolean => isOpen(who) && family.isGrownUp(who);

  const seeMaker = (viewer: Who, maker: Who): boolean =>
    areFriends(viewer, maker) ||
    mayMeet(viewer, maker) ||
    (isOfficial(maker) && isOpen(viewer) && !isBlocked(viewer, maker));

  /** Confirmed by whoever runs the server. */
  const isParentOf = (parent: Who, kid: Who): boolean =>
    family.kidsOf(parent).some(({ id }) => id === kid.id);

  /** What somebody writes as they like, where names and answers stand: a kid reads it of friends alone. */
  const seeOwnWords = (viewer: Who, other: Who): boolean =>
    isSame(viewer, other) ||
    (!isBlocked(viewer, other) &&
      (!isKid(viewer) || areFriends(viewer, other) || isOfficial(other)));

  /** Posts for friends. */
  const seePosts = (viewer: Who, author: Who): boolean =>
    isSame(viewer, author)
      ? isOpen(viewer)
      : areFriends(viewer, author) ||
        (isOfficial(author) && isOpen(viewer) && !isBlocked(viewer, author));

  return {
    works,
    isKid,
    isOpen,
    isBlocked,
    /** Only for what `who` is told: nobody learns who has blocked them. */
    hasBlocked: friends.hasBlocked,
    areFriends,

    /** The rights that the page draws by. */
    access(who: Who): AccessRights {
      const { friends: open, messages, pokes, groups, remix } = works(who);
      return { age: family.ageOf(who), friends: open, messages, pokes, groups, remix };
    },

    // ---- Alone ----

    /** Invite links and links to games, for use outside. */
    shareOutside: (who: Who): boolean => can(who, 'share'),
    /** Pictures, videos and stories; for a kid also those from outside. */
    useMedia: (who: Who): boolean => can(who, 'media'),
    /** Music and videos from other sites. */
    playOutside: (who: Who): boolean => isOpen(who) && (!isKid(who) || can(who, 'media')),
    useGroups: (who: Who): boolean => can(who, 'groups'),
    /** Of every kind. Without this there are no conversations; all of them come back with it. */
    useMessages: (who: Who): boolean => can(who, 'messages'),
    useGroupChats: (who: Who): boolean => can(who, 'messages') && can(who, 'groups'),
    /** Groups that anybody may join, and links to groups. A kid joins by a friend's invite alone. */
    findGroups: (who: Who): boolean => can(who, 'groups') && !isKid(who),

    // ---- See and find ----

    /** Their name and drawn character. Everything else has a question of its own. */
    seePerson: (viewer: Who, other: Who): boolean => !isBlocked(viewer, other),

    /**
     * The name that they chose for themselves, which changes whenever they like. A kid and whoever is neither
     * its friend nor its parent read the fixed user name of each other.
     */
    seeChosenName: (viewer: Who, other: Who): boolean =>
      (seeOwnWords(viewer, other) && seeOwnWords(other, viewer)) || isParentOf(viewer, other),
    /** What somebody answers who asks to join a group, for those who decide. */
    seeAnswers: seeOwnWords,

    /** Their bio, games, pins, counts and About answers. */
    seeDetails: (viewer: Who, other: Who): boolean =>
      isSame(viewer, other) ||
      areFriends(viewer, other) ||
      (mayMeet(viewer, other) && privacy.of(other).see === 'everyone'),

    /** Their uploaded pictures of themselves. */
    seePhoto: (viewer: Who, other: Who): boolean =>
      isSame(viewer, other) ||
      (can(other, 'media') && (areFriends(viewer, other) || mayMeet(viewer, other))),

    seeOnline: (viewer: Who, other: Who): boolean =>
      areFriends(viewer, other) && !privacy.of(other).hide_online,

    seePlaying: (viewer: Who, other: Who): boolean =>
      areFriends(viewer, other) && can(other, 'playing') && !privacy.of(other).hide_online,

    seePosts,
    /** Their pictures and videos: in posts, stories, reels and albums. */
    seeMedia: (viewer: Who, author: Who): boolean =>
      can(viewer, 'media') && can(author, 'media') && seePosts(viewer, author),

    /** Named as the maker of a game that anybody may play. */
    seeMaker: (viewer: Who, maker: Who): boolean =>
      isSame(viewer, maker) || seeMaker(viewer, maker),

    /** Play nights and game jams that somebody plans for their friends. */
    seePlans: (viewer: Who, maker: Who): boolean =>
      isSame(viewer, maker) ? isOpen(viewer) : areFriends(viewer, maker),

    /** What somebody says below a post of another's. */
    seeComment: (viewer: Who, writer: Who): boolean =>
      isSame(viewer, writer) || areFriends(viewer, writer) || mayMeet(viewer, writer),

    /** Comment on a post, react to it and vote in its poll; `open`: in a group, or the brand's. */
    answerPosts: (who: Who, author: Who, open = false): boolean =>
      isSame(who, author)
        ? isOpen(who)
        : areFriends(who, author) || ((open || isOfficial(author)) && mayMeet(who, author)),

    /** The page of a published game, by its link. */
    seeGame: (viewer: Who, maker: Who): boolean =>
      isSame(viewer, maker) || (isOpen(viewer) && !isBlocked(viewer, maker)),
    /** A published game by a search. A kid's games are found by its friends alone. */
    findGame: (viewer: Who, maker: Who): boolean =>
      isSame(viewer, maker) ||
      seeMaker(viewer, maker) ||
      (isOpen(viewer) && !isBlocked(viewer, maker) && !isKid(maker)),
    /** Show a published game to one's own friends, or a group. A kid's games only the kid itself does. */
    postGame: (who: Who, maker: Who): boolean =>
      isSame(who, maker) || (isOpen(who) && !isBlocked(who, maker) && !isKid(maker)),

    /** What somebody wrote in a group or group chat where both are members. */
    seeInGroup: (viewer: Who, author: Who): boolean => !isBlocked(viewer, author),

    /** By a search. A kid is found, and finds others, by the exact user name only. */
    find: (viewer: Who, other: { id: number; username: string }, typed: string): boolean =>
      !isSame(viewer, other) &&
      areOpen(viewer, other) &&
      !isBlocked(viewer, other) &&
      (areFriends(viewer, other) ||
        mayMeet(viewer, other) ||
        other.username.toLowerCase() === typed.toLowerCase()),

    /** "People you may know". */
    suggest: (viewer: Who, other: Who): boolean =>
      !isSame(viewer, other) && mayMeet(viewer, other) && !friends.areFriends(viewer, other),

    // ---- Reach ----

    beFriends,
    /**
     * By a friend request, which the other one answers. A kid gets them from other kids and from its
     * parents; everybody else waits for the kid to ask, or comes by the kid's own invite link.
     */
    askToBeFriends: (who: Who, other: Who): boolean =>
      beFriends(who, other) &&
      (!isKid(other) || isKid(who) || friends.hasAsked(other, who) || isParentOf(who, other)),

    /** In a one-to-one chat, a reply, a typing sign or something shared there. */
    message: (who: Who, other: Who): boolean =>
      areFriendsWith('messages', who, other) && privacy.of(other).msg !== 'nobody',

    /**
     * Somebody who is no friend, with the one message that waits for an answer. Grown-ups cannot do that
     * to anybody who may be a child.
     */
    requestMessage: (who: Who, other: Who): boolean =>
      mayMeet(who, other) &&
      !friends.areFriends(who, other) &&
      can(who, 'messages') &&
      can(other, 'messages') &&
      privacy.of(other).msg === 'requests' &&
      (!family.isGrownUp(who) || family.isGrownUp(other)),

    /** No friends, in a chat that one of them was asked for and accepted. */
    goOnWriting: (who: Who, other: Who, otherAsked: boolean): boolean =>
      mayMeet(who, other) &&
      can(who, 'messages') &&
      can(other, 'messages') &&
      (otherAsked ? privacy.of(other).msg !== 'nobody' : privacy.of(other).msg === 'requests') &&
      (!family.isGrownUp(who) || family.isGrownUp(other)),

    /** Chats whose messages disappear, on phones. */
    useSecrets,
    /**
     * Together; when this ends, so does the chat. Nothing a grown-up writes to somebody who may be a child
     * disappears.
     */
    haveSecrets: (who: Who, other: Who): boolean =>
      areFriendsWith('messages', who, other) &&
      useSecrets(who) &&
      useSecrets(other) &&
      family.isGrownUp(who) === family.isGrownUp(other),

    /** Only grown-ups whose age was confirmed, whatever anybody says of themselves. */
    useDating,
    /** Find, like and write to each other there. */
    date: (who: Who, other: Who): boolean =>
      !isSame(who, other) && useDating(who) && useDating(other) && !isBlocked(who, other),

    poke: (who: Who, other: Who): boolean =>
      areFriendsWith('pokes', who, other) && privacy.of(other).poke === 'friends',

    /** In a post, picture or comment, or as a helper of a game. */
    tag: (who: Who, other: Who): boolean =>
      areFriends(who, other) && privacy.of(other).tag === 'friends',

    /** By voice or video. Ask at the start, at accept, at every signal and poll: false ends the call. */
    call: (who: Who, other: Who): boolean => areFriendsWith('voice', who, other),

    inviteToGroup: (who: Who, other: Who): boolean => areFriendsWith('groups', who, other),
    /** Into a group chat. A kid in it reads the name of whoever comes, also while the chat is paused. */
    inviteToChat: (who: Who, other: Who, members: Who[]): boolean =>
      areFriendsWith('groups', who, other) &&
      areFriendsWith('messages', who, other) &&
      members.every((one) => !isKid(one) || areFriends(one, other)),

    /**
     * `isPublic`: strangers can find it, or come by its link. Ask it for members, too: such a group is no
     * place for a kid.
     */
    beInGroup: (who: Who, isPublic: boolean): boolean =>
      can(who, 'groups') && !(isPublic && isKid(who)),
    /** By the invite of a member, or because `isOpenTo` everybody of 13 or older. */
    joinGroup: (
      who: Who,
      group: { owner: Who; isPublic: boolean; isOpenTo: boolean; inviter?: Who },
    ): boolean => {
      const { owner, isPublic, isOpenTo, inviter } = group;
      if (!can(who, 'groups') || isBlocked(who, owner)) return false;
      const isAsked = inviter !== undefined && areFriends(who, inviter);
      return isKid(who) ? isAsked && !isPublic : isAsked || isOpenTo;
    },

    /** A group chat goes on: a kid in it is everybody's friend. Else it pauses ("kid_friends"). */
    chatTogether: (members: Who[]): boolean =>
      members
        .filter(isKid)
        .every((kid) => members.every((other) => isSame(kid, other) || areFriends(kid, other))),

    /** Their new games. A kid follows friends and the brand. */
    follow: (who: Who, maker: Who): boolean => !isSame(who, maker) && seeMaker(who, maker),

    /** Make a copy of their game to change. */
    buildOn: (who: Who, maker: Who): boolean =>
      isSame(who, maker) || areFriendsWith('remix', who, maker),

    /**
     * Ask to be let into something of a kid's: to be its friend by its invite link, or into its group. Its no
     * holds until it asks them itself, or is their friend again. `refusedAt`: when somebody said no to just
     * that.
     */
    askAgain(who: Who, other: Who, refusedAt?: number): boolean {
      if (!isKid(other) || friends.hasAsked(other, who)) return true;
      const isRefused = refusedAt !== undefined && (friends.since(who, other) ?? 0) <= refusedAt;
      return !isRefused && !friends.hasTurnedAway(other, who);
    },

    /** Keep the other one's invite links when sent away. With a kid's they could come back by another name. */
    keepInvites: (who: Who, other: Who): boolean => isKid(who) || !isKid(other),

    // ---- Parents ----

    /** An unconfirmed parent only switches off, which is always safe. */
    setSwitch: (parent: Who, kid: Who, key: SwitchKey | 'review_tags', isOn: boolean): boolean => {
      const link = family.linksOfParent(parent).find((each) => each.kid.id === kid.id);
      // Reviewing tags is the careful side of that switch.
      return Boolean(link && (link.isVerified || isOn === (key === 'review_tags')));
    },

    /** Names of friends and groups, and what alerts say, in place of counts. */
    seeNamesOfKid: isParentOf,
  };
}
