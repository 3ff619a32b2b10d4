import { portalLink } from '../../../common/sites';
import type {
  GroupDetail,
  GroupGame,
  GroupLink,
  GroupMember,
  GroupRole,
  GroupSummary,
  OwnGroup,
} from '../../../common/social/groups';
import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';
import type { Group, Member } from './group-store';

export type GroupRecords = ReturnType<typeof createGroupRecords>;

const KID_INSIDE =
  'Somebody under 13 is in this group, so it stays invite only. Invite friends instead.';

export const moderates = (role: GroupRole | undefined): boolean =>
  role === 'owner' || role === 'mod';

/** Strangers can find it, or come by its link. */
export const isPublic = ({ privacy, link }: Group): boolean => privacy === 'open' || link !== null;

/** What players read of a group before they are in it. */
const wordsOf = ({ name, about, rules, questions }: Group): string[] => [
  name,
  about,
  ...rules,
  ...questions,
];

/** Groups as each viewer sees them, and who may do what there. */
export function createGroupRecords(social: Social) {
  const { groups, may, people, games, areas, desk } = social;

  /** The viewer's role; nothing for who is no member, or may not be there now. */
  const roleIn = (viewer: Account, group: Group): GroupRole | undefined =>
    may.beInGroup(viewer, isPublic(group)) ? groups.roleIn(group, viewer) : undefined;

  const isBanned = (viewer: Account, group: Group): boolean =>
    groups.bans(group).some(({ id }) => id === viewer.id);

  /** The member whose friend's invite the viewer holds. */
  function inviter(viewer: Account, group: Group): Account | undefined {
    const found = groups.inviterOf(group, viewer);
    const isMember = found && groups.roleIn(group, found) !== undefined;
    return isMember && may.areFriends(viewer, found) ? found : undefined;
  }

  /** `byLink`: the viewer holds its link. */
  function canJoin(viewer: Account, group: Group, byLink = false): boolean {
    const [owner] = groups.members(group);
    if (!owner || groups.roleIn(group, viewer) || isBanned(viewer, group)) return false;
    return may.joinGroup(viewer, {
      owner,
      isPublic: isPublic(group),
      inviter: inviter(viewer, group),
      isOpenTo: byLink || group.privacy === 'open',
    });
  }

  /** Who waits for this moderator's yes. */
  const requests = (viewer: Account, group: Group) =>
    groups.requests(group).filter((asked) => may.seeInGroup(viewer, asked));

  const hasAsked = (viewer: Account, group: Group): boolean =>
    groups.requests(group).some(({ id }) => id === viewer.id);

  const mutedUntil = (viewer: Account, group: Group): number | undefined =>
    groups.mutes(group).get(viewer.id);

  const hasKid = (group: Group): boolean => groups.members(group).some(may.isKid);

  /** A moderator sees also who has blocked them, or nobody could send those away. */
  const membersFor = (viewer: Account, group: Group): Member[] => {
    const isModerator = moderates(roleIn(viewer, group));
    return groups.members(group).filter((one) => isModerator || may.seeInGroup(viewer, one));
  };

  function summary(viewer: Account, group: Group, role?: GroupRole): GroupSummary {
    const { id, name, color, emoji, privacy } = group;
    const avatar = { c: color, e: emoji };
    // As many as the viewer can count: one more would tell of a block.
    const members = membersFor(viewer, group).length;
    return { id, name, avatar, members, privacy, ...(role && { role }) };
  }

  function linkOf(viewer: Account, group: Group): GroupLink {
    const { link: code } = group;
    if (code) return { code, url: portalLink(`/Vellumo?glink=${code}`), can_make: true };
    if (hasKid(group)) return { can_make: false, note: KID_INSIDE };
    return { can_make: may.shareOutside(viewer) };
  }

  function forModerators(viewer: Account, group: Group): Partial<GroupDetail> {
    const mutes = groups.mutes(group);
    return {
      requests: requests(viewer, group).length,
      pending_posts: desk.feed.pendingPosts(viewer, group.id),
      mutes: Object.fromEntries(
        groups
          .members(group)
          .flatMap(({ id, username }) => (mutes.has(id) ? [[username, mutes.get(id)!]] : [])),
      ),
      link: linkOf(viewer, group),
    };
  }

  function end(group: Pick<Group, 'id'>): void {
    groups.end(group);
    for (const area of areas) area.endGroup?.(group.id);
  }

  return {
    end,

    /**
     * Saves a group. A kid was invited to, or asks for, what its friend saw, not what a stranger writes there
     * now.
     */
    change(account: Account, from: Group, to: Group): void {
      groups.save(to);
      const known = ['', ...wordsOf(from)];
      if (wordsOf(to).every((words) => known.includes(words))) return;
      for (const list of ['invites', 'requests'] as const) {
        for (const kid of groups[list](to).filter(may.isKid)) {
          if (!may.areFriends(account, kid)) groups.remove(list, to, kid);
        }
      }
    },

    /** When the last one goes, the group ends. */
    leave(account: Account, group: Pick<Group, 'id'>): void {
      if (groups.leave(group, account)) end(group);
    },

    roleIn,
    canJoin,
    requests,
    hasAsked,
    inviter,
    mutedUntil,
    summary,

    /** Why the group cannot be found by strangers, if there is a reason. */
    whyClosed: (group: Group): string | null => (hasKid(group) ? KID_INSIDE : null),

    /** Who is no member sees it when they may join, or have asked to, and no block hides its owner. */
    maySee(viewer: Account, group: Group, byLink = false): boolean {
      if (roleIn(viewer, group) !== undefined || canJoin(viewer, group)) return true;
      const isFound = may.findGroups(viewer) && (byLink || group.privacy === 'open');
      const [owner] = groups.members(group);
      return (
        owner !== undefined &&
        may.seePerson(viewer, owner) &&
        (isFound || (may.useGroups(viewer) && hasAsked(viewer, group)))
      );
    },

    own(viewer: Account, group: Group, role: GroupRole): OwnGroup {
      const unread = desk.messages.groupUnread(viewer, group.id);
      const can_post = mutedUntil(viewer, group) === undefined;
      return { ...summary(viewer, group), role, unread, can_post };
    },

    detail(viewer: Account, group: Group): GroupDetail {
      const role = roleIn(viewer, group);
      const { about, rules, questions, member_approval, post_approval } = group;
      const until = role && mutedUntil(viewer, group);
      return {
        ...summary(viewer, group, role),
        about,
        rules,
        questions,
        member_approval,
        post_approval,
        requested: !role && hasAsked(viewer, group),
        can_join: canJoin(viewer, group),
        invited: !role && inviter(viewer, group) !== undefined,
        ...(until && { muted_until: until }),
        ...(moderates(role) && forModerators(viewer, group)),
      };
    },

    members: (viewer: Account, group: Group): GroupMember[] =>
      membersFor(viewer, group).map((one) => ({
        ...people.evenBlocked(viewer, one),
        role: one.role,
        me: one.id === viewer.id,
        friend: may.areFriends(viewer, one),
      })),

    games(viewer: Account, group: Group): GroupGame[] {
      const isModerator = moderates(roleIn(viewer, group));
      return groups.games(group).flatMap(({ game: id, account }) => {
        const game = games.find(viewer, id);
        const by = people.byId(account);
        if (!game || !by) return [];
        const { title, badges, reactions, my_reaction } = games.card(viewer, game);
        return {
          id,
          title,
          badges,
          reactions,
          my_reaction,
          added_by: people.nameFor(viewer, by),
          can_remove: isModerator || account === viewer.id,
        };
      });
    },
  };
}
