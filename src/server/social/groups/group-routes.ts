/*
 * Answers requests to list, search for, make, change and leave groups, and to invite people or add
 * games to them. A handler works out who is asking, loads the group by its id, asks `records` or
 * `may` what that account may do, and only then writes through `groups` or `records`. The routes
 * for members share `inGroup`, which does the lookup and the role check before the handler runs.
 * Refusals are returned as values, not thrown, and nothing is remembered here between requests.
 */
import { isRecord } from '../../../common/record';
import { GROUP_ABOUT_CHARS, GROUP_NAME_CHARS, type GroupRole } from '../../../common/social/groups';
import { COLORS, GROUP_EMOJI } from '../../../common/social/people';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, type Refusal, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { ENOUGH, isEnough, NOBODY, type Social } from '../core';
import { type GroupRecords, isPublic, moderates } from './group-records';
import type { Group } from './group-store';

/**
 * Stands both for an id without a group and for a group the account has no part in, so the answer
 * does not tell the two apart.
 */
export const NO_GROUP = refuse(404, 'That group is not there any more.');
export const GROUPS_OFF = 'Groups are off for your account. Ask a parent to turn them on.';
const KIDS_INVITE =
  'They are under 13 and can only join groups that are invite only and have no link.';
const MOST_FOUND = 30;
/** How the page writes what somebody searches for. */
const plain = (name: string): string => name.replace(/\W/g, '').toLowerCase();

/** A route for the members of a group, or for those of them whose role is enough. */
export const inGroup =
  ({ accounts, groups }: Social, records: GroupRecords) =>
  <Reply>(
    answer: (
      account: Account,
      group: Group,
      request: ApiRequest,
      role: GroupRole,
    ) => NoInfer<Answer<Reply>>,
    isEnough: (role: GroupRole) => boolean = () => true,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      // The id comes from the address as text; `find` turns it into a number and gives undefined
      // when that fails.
      const group = groups.find(request.params.id);
      const role = group && records.roleIn(account, group);
      if (!role) return NO_GROUP;
      // Only members get this far, so the 403 tells an outsider nothing. `isEnough` is the role
      // test passed in here; it hides the imported function of that name, which judges a list of
      // owned groups.
      if (!isEnough(role)) return refuse(403, 'Only the group’s owner or mods can do that.');
      return answer(account, group, request, role);
    });

const isOwner = (role: GroupRole): boolean => role === 'owner';

/** Finding, making and leaving groups, and what their members do there. */
export function groupRoutes(social: Social, records: GroupRecords): SocialRoutes {
  const { accounts, groups, may, people, texts, alerts, published } = social;
  const member = inGroup(social, records);

  // The fields a request may set. An update keeps the rest, such as rules, questions and link,
  // from the stored group.
  type Made = Pick<Group, 'name' | 'about' | 'color' | 'emoji' | 'privacy'>;

  /** What a request says of a group, or what is wrong with it. */
  function madeOf(account: Account, { body }: ApiRequest): Made | Refusal {
    // Trimmed before the checks, so a name of spaces counts as missing and spaces at the ends do
    // not count towards the length.
    const [name, about] = [text(body.name).trim(), text(body.about).trim()];
    if (!name) return refuse(400, 'Give your group a name.');
    if (name.length > GROUP_NAME_CHARS || about.length > GROUP_ABOUT_CHARS) {
      return refuse(400, 'That is too long.');
    }
    const problem = texts.problem(account, `${name}\n${about}`);
    if (problem) return refuse(400, problem, { code: 'filtered' });
    // Without a usable avatar both values are undefined, which `index` turns into 0.
    const { c, e } = isRecord(body.avatar) ? body.avatar : {};
    // Anything but exactly 'open' means invite only, so a missing or misspelt value never opens a
    // group.
    const privacy = body.privacy === 'open' ? 'open' : 'invite';
    if (privacy === 'open' && may.isKid(account)) {
      return refuse(403, 'Your group is invite only: you choose who joins.');
    }
    return {
      name,
      about,
      privacy,
      color: index(c, COLORS.length),
      emoji: index(e, GROUP_EMOJI.length),
    };
  }

  return {
    'GET /social/groups': accounts.signedIn((_request, account) => {
      const isOn = may.useGroups(account);
      // The store's rows alone do not decide: a membership for which `records.roleIn` gives no
      // role is left out.
      const mine = groups.of(account).filter((group) => records.roleIn(account, group));
      return ok({
        ...(!isOn && { note: GROUPS_OFF }),
        can_create: isOn,
        can_find: may.findGroups(account),
        kid: may.isKid(account),
        invites: groups
          .invitesOf(account)
          .filter((group) => records.canJoin(account, group))
          .map((group) => {
            const by = records.inviter(account, group);
            return {
              ...records.summary(account, group),
              by: by ? people.nameFor(account, by) : '',
            };
          }),
        groups: mine.map((group) => records.own(account, group, group.role)),
      });
    }),

    'GET /social/groups/find': accounts.signedIn(({ query }, account) => {
      if (!may.findGroups(account)) return refuse(403, 'Ask a friend to invite you to a group.');
      // “Pixel Pals!” becomes “pixelpals”, so “pixel-p” finds it. An empty search matches each
      // name and so gives the biggest open groups.
      const typed = plain(text(query.get('q')));
      const found: { group: Group; joined: boolean }[] = [];
      // These come with the most members first, so stopping at the limit keeps the biggest
      // matches.
      for (const group of groups.open()) {
        if (!plain(group.name).includes(typed)) continue;
        // Groups the account is in are listed too, marked as joined, even when `canJoin` says no.
        const joined = records.roleIn(account, group) !== undefined;
        if (joined || records.canJoin(account, group)) found.push({ group, joined });
        if (found.length === MOST_FOUND) break;
      }
      return ok({
        groups: found.map(({ group, joined }) => ({
          ...records.summary(account, group),
          joined,
        })),
      });
    }),

    'GET /social/groups/:id': accounts.signedIn(({ params }, account) => {
      if (!may.useGroups(account)) return refuse(403, GROUPS_OFF);
      const group = groups.find(params.id);
      if (!group || !records.maySee(account, group)) return NO_GROUP;
      // Without a role, somebody who may see the group gets its details but empty lists of games,
      // members and bans.
      const role = records.roleIn(account, group);
      return ok({
        group: records.detail(account, group),
        games: role ? records.games(account, group) : [],
        members: role ? records.members(account, group) : [],
        bans: moderates(role) ? groups.bans(group).map((one) => people.names(account, one)) : [],
        kid: may.isKid(account),
      });
    }),

    'POST /social/groups': accounts.signedIn((request, account) => {
      if (!may.useGroups(account)) return refuse(403, GROUPS_OFF);
      const made = madeOf(account, request);
      // A refusal has a `status` and a `Made` has none; that is how the two are told apart.
      if ('status' in made) return made;
      // Groups where the account is a mod or plain member do not count towards the limit.
      const own = groups.of(account).filter(({ role }) => isOwner(role));
      if (isEnough(own)) return ENOUGH;
      // A kid chooses who joins, also when it is a friend's friend whom somebody else has invited.
      const group = groups.make(account, { ...made, member_approval: may.isKid(account) });
      return ok({ group: records.summary(account, group, 'owner') });
    }),

    'POST /social/groups/:id/update': member((account, group, request) => {
      const made = madeOf(account, request);
      if ('status' in made) return made;
      // Asked only when the group is to be open; going back to invite only needs no reason.
      const why = made.privacy === 'open' ? records.whyClosed(group) : null;
      if (why) return refuse(403, why);
      records.change(account, group, { ...group, ...made });
      return ok({});
    }, isOwner),

    'POST /social/groups/:id/invite': member((account, group, { body }) => {
      const friend = people.find(account, body.username);
      if (!friend) return NOBODY;
      if (!may.inviteToGroup(account, friend)) {
        return refuse(403, 'You can’t invite them to groups right now.');
      }
      if (groups.roleIn(group, friend)) return ok({ status: 'member' });
      if (!may.beInGroup(friend, isPublic(group))) return refuse(403, KIDS_INVITE);
      // Read before the invitation is written, because afterwards there is always one. Inviting
      // the same friend again renews the invitation without a second alert.
      const isNews = !records.inviter(friend, group);
      groups.invite(group, friend, account);
      // Who may not join is not told of it, nor is the one who invites.
      if (isNews && records.canJoin(friend, group)) {
        alerts.add(friend, {
          kind: 'group_invite',
          icon: '👥',
          actor: account,
          text: `${people.displayName(account)} invited you to “${group.name}”`,
          target: { kind: 'group', id: group.id },
        });
      }
      return ok({ status: 'invited' });
    }),

    'POST /social/groups/:id/leave': member((account, group) => {
      records.leave(account, group);
      return ok({});
    }),

    'POST /social/groups/:id/delete': member((_account, group) => {
      records.end(group);
      return ok({});
    }, isOwner),

    'POST /social/groups/:id/games/add': member((account, group, { body }) => {
      const game = published.find(text(body.game_id));
      // Covers an unknown game as well: its account is undefined and so never equals the id.
      if (game?.account !== account.id) return refuse(404, 'Publish that game first.');
      if (records.mutedUntil(account, group)) {
        return refuse(403, 'A mod muted you in this group for now.');
      }
      // Adding a game that is already there changes nothing: whoever added it first stays noted.
      groups.addGame(group, account, game.id);
      return ok({});
    }),

    'POST /social/groups/:id/games/remove': member((account, group, { body }) => {
      const game = groups.games(group).find((each) => each.game === body.game_id);
      if (!game) return refuse(404, 'That game is not in the group any more.');
      if (game.account !== account.id && !moderates(records.roleIn(account, group))) {
        return refuse(403, 'Only who added it, or a mod, can take it out.');
      }
      groups.removeGame(group, game.game);
      return ok({});
    }),
  };
}

/**
 * Brings any whole number into 0 to count - 1, and anything else to 0. With a count of 8, 11 gives
 * 3, and -3 gives 5: the remainder is -3, plus 8 is 5. Adding the count is needed because `%`
 * keeps the minus sign.
 */
const index = (value: unknown, count: number): number =>
  Number.isInteger(value) ? (((value as number) % count) + count) % count : 0;
