/*
 * Joins the parts of the groups feature and answers what the rest of the server asks about groups.
 * It makes one set of records and one of weekly threads, and merges their routes with the others
 * into one table. Questions about a single group load it first and then ask `records` for a role
 * or for the right to see it; no group and no right give the same empty answer. The methods near
 * the end undo memberships and links when something about an account changes.
 */
import type { Account } from '../../accounts/accounts';
import type { Area } from '../area';
import type { Social } from '../core';
import type { Desk } from '../desk';
import { NOT_NOW } from '../messages/room';
import { createGroupRecords, isPublic, moderates } from './group-records';
import { groupRoutes } from './group-routes';
import type { Group } from './group-store';
import { joinRoutes } from './join-routes';
import { manageRoutes } from './manage-routes';
import { createWeeklyThreads } from './weekly-threads';

/** Small communities for making and playing games together. */
export function groupsArea(social: Social): Area & Desk['groups'] & { postThreads(): void } {
  const { friends, groups, may } = social;
  const records = createGroupRecords(social);

  const own = (account: Account) =>
    groups.of(account).filter((group) => records.roleIn(account, group));

  const weekly = createWeeklyThreads(social);

  return {
    routes: {
      ...groupRoutes(social, records),
      ...joinRoutes(social, records),
      ...manageRoutes(social, records),
      ...weekly.routes,
    },

    // Counts with the same test as the list of invitations in `GET /social/groups`, so the number
    // and the list agree.
    poll: (account) => ({
      group_invites: groups.invitesOf(account).filter((group) => records.canJoin(account, group))
        .length,
    }),

    // Undefined for anybody without a role. A muted member still gets the group, with `canPost`
    // false; `waits` is true only for those who do not moderate.
    groupFor(viewer, id) {
      const group = groups.find(id);
      const role = group && records.roleIn(viewer, group);
      if (!role) return;
      return {
        id,
        name: group.name,
        moderates: moderates(role),
        canPost: records.mutedUntil(viewer, group) === undefined,
        waits: group.post_approval && !moderates(role),
      };
    },

    /** Posts the weekly threads that are due. */
    postThreads: weekly.post,

    groupRoom(viewer, id) {
      const group = groups.find(id);
      const role = group && records.roleIn(viewer, group);
      if (!role) return;
      return {
        members: groups.members(group),
        closed: records.mutedUntil(viewer, group) ? NOT_NOW : null,
        hidden: friends.apartFrom(viewer),
        moderates: moderates(role),
      };
    },

    finds: {
      // Being allowed to see the group is enough here; a role is not asked for.
      group(viewer, id) {
        const group = groups.find(id);
        return group !== undefined && records.maySee(viewer, group);
      },
    },

    reportable: {
      group(reporter, id) {
        const group = groups.find(id);
        if (!group || !records.maySee(reporter, group)) return;
        // `members` puts the owner first, so the report is about them.
        const [owner] = groups.members(group);
        const { name, about, rules, questions } = group;
        return {
          about: owner,
          evidence: { name, about, rules, questions },
          // A function, so the reporter leaves only when the caller runs it. The evidence is
          // gathered before that, since leaving can end the group.
          also: () => records.leave(reporter, group),
        };
      },
    },

    findGroups(viewer, words) {
      // Ignores case but keeps spaces and signs, unlike the search in `group-routes.ts`:
      // “pixelpals” does not find “Pixel Pals” here.
      const found = (group: Group) => group.name.toLowerCase().includes(words.toLowerCase());
      const mine = own(viewer).filter(found);
      const others = may.findGroups(viewer)
        ? groups.open().filter((group) => found(group) && records.canJoin(viewer, group))
        : [];
      return [
        ...mine.map((group) => ({ ...records.summary(viewer, group), member: true })),
        ...others.map((group) => ({ ...records.summary(viewer, group), member: false })),
      ];
    },

    leavePublic(kid) {
      // The list is complete before the loop starts, so leaving groups on the way does not upset
      // it. `role` is taken off because `save` writes a plain group.
      for (const { role: _, ...group } of groups.of(kid).filter(isPublic)) {
        // One where nobody else is stays.
        if (groups.members(group).length > 1) records.leave(kid, group);
        else groups.save({ ...group, privacy: 'invite', link: null });
      }
    },

    takeOut: (account) => ({
      groups: groups.of(account).map(({ name, role }) => ({ name, role })),
    }),

    // Nobody notes which of its moderators made a group's link.
    endLinks(account) {
      // Who turned out to be a kid is kept out of such a group by its link, and away from who came by it.
      if (may.isKid(account)) return;
      // `role` is needed for the test but must not go into `save`.
      for (const { role, ...group } of groups.of(account)) {
        if (group.link && moderates(role)) groups.save({ ...group, link: null });
      }
    },

    // Whoever deletes their account was told so.
    removeAccount(account) {
      // A group ends for all its members when its owner deletes their account, whereas an owner
      // who merely leaves passes it on.
      for (const group of groups.of(account)) {
        if (group.role === 'owner') records.end(group);
        else records.leave(account, group);
      }
    },
  };
}
