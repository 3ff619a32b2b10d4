/*
 * Builds the routes by which a group is run: roles, removals, bans, mutes, settings and its link.
 * Each handler goes through `member`, together with a test on the role of the one who asks. Kick,
 * ban and mute add a second step, `onMember`, which finds the target among the members and
 * compares both roles. Changes are written through `groups` or `records`.
 */
import {
  GROUP_LIMITS,
  type GroupRole,
  MUTES,
  QUESTION_CHARS,
  RULES_CHARS,
} from '../../../common/social/groups';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';
import { type GroupRecords, moderates } from './group-records';
import { inGroup } from './group-routes';
import type { Group, Member } from './group-store';

/** The owner acts on everybody else, a mod on plain members. */
const mayActOn = (role: GroupRole, other: GroupRole): boolean =>
  other !== 'owner' && (role === 'owner' || (role === 'mod' && other === 'member'));

/** What a group's owner and mods decide. */
export function manageRoutes(social: Social, records: GroupRecords): SocialRoutes {
  const { groups, people, texts, may, now } = social;
  const member = inGroup(social, records);

  /** About a member on whom the one who asks may act. */
  const onMember = (act: (group: Group, other: Member, request: ApiRequest) => Answer<object>) =>
    member<object>((account, group, request, role) => {
      const other = groups
        .members(group)
        .find(({ username }) => username === request.body.username);
      if (!other) return NOBODY;
      // A mod gets 403 for another mod: `mayActOn('mod', 'mod')` is false, since the target is no
      // plain member. Nobody gets past this for the owner.
      if (other.id === account.id || !mayActOn(role, other.role)) {
        return refuse(403, 'You can’t do that to them here.');
      }
      return act(group, other, request);
    }, moderates);

  function linesIn(sent: unknown, most: number): string[] | null {
    // Anything but an array counts as an empty list. Blank lines count towards `most` and are
    // dropped afterwards, so null means too many lines, while an empty list is a valid answer.
    const lines = (Array.isArray(sent) ? sent : []).map((line) => text(line).trim());
    return lines.length > most ? null : lines.filter(Boolean);
  }

  function setLink(account: Account, group: Group, { body }: ApiRequest) {
    // Comes before the checks below, so a link can be taken back even when the group or the
    // account may not have one.
    if (body.on === false) {
      groups.save({ ...group, link: null });
      return ok({});
    }
    const why = records.whyClosed(group);
    if (why) return refuse(403, why);
    if (!may.shareOutside(account)) return refuse(403, 'Sharing outside is off for your account.');
    // A link that exists stays as it is, so asking twice does not break one already handed out;
    // only `new: true` replaces it.
    if (!group.link || body.new === true) groups.save({ ...group, link: groups.newLink() });
    return ok({});
  }

  return {
    'POST /social/groups/:id/role': member(
      (_account, group, { body }) => {
        const other = groups.members(group).find(({ username }) => username === body.username);
        if (!other) return NOBODY;
        if (other.role === 'owner') return refuse(403, 'The owner stays the owner.');
        // Every value other than 'mod' makes a plain member.
        groups.setRole(group, other, body.role === 'mod' ? 'mod' : 'member');
        return ok({});
      },
      (role) => role === 'owner',
    ),

    'POST /social/groups/:id/kick': onMember((group, other) => {
      records.leave(other, group);
      return ok({});
    }),

    'POST /social/groups/:id/ban': onMember((group, other) => {
      groups.ban(group, other);
      records.leave(other, group);
      return ok({});
    }),

    'POST /social/groups/:id/unban': member((_account, group, { body }) => {
      // Looked up among all people, because a ban also takes its target out of the group's
      // members.
      const other = people.byName(body.username);
      if (!other || !groups.remove('bans', group, other)) return NOBODY;
      return ok({});
    }, moderates),

    'POST /social/groups/:id/mute': onMember((group, other, { body }) => {
      // An unknown key gives undefined and falls through to 'off' or the refusal.
      const ms = MUTES.find(([key]) => key === body.for)?.[2];
      if (ms) groups.mute(group, other, now() + ms);
      else if (body.for === 'off') groups.remove('mutes', group, other);
      else return refuse(400, 'For how long?');
      return ok({});
    }),

    'GET /social/groups/:id/settings': member((_account, group) => {
      const { rules, questions, member_approval, post_approval } = group;
      return ok({ rules, questions, member_approval, post_approval, limits: GROUP_LIMITS });
    }, moderates),

    'POST /social/groups/:id/settings': member((account, group, { body }) => {
      const { maxRules, maxQuestions } = GROUP_LIMITS;
      const rules = linesIn(body.rules, maxRules);
      if (!rules) return refuse(400, `At most ${maxRules} rules, please.`);
      const questions = linesIn(body.questions, maxQuestions);
      if (!questions) return refuse(400, `At most ${maxQuestions} questions, please.`);
      // Rules are measured together with their line breaks, so two of 10 characters count as 21;
      // questions are measured one by one.
      const isTooLong =
        rules.join('\n').length > RULES_CHARS ||
        questions.some((question) => question.length > QUESTION_CHARS);
      if (isTooLong) return refuse(400, 'That is too long.');
      const problem = texts.problem(account, [...rules, ...questions].join('\n'));
      if (problem) return refuse(400, problem, { code: 'filtered' });
      // Replaces all four settings at once: an approval that is not sent as true is switched off.
      records.change(account, group, {
        ...group,
        rules,
        questions,
        member_approval: body.member_approval === true,
        post_approval: body.post_approval === true,
      });
      return ok({});
    }, moderates),

    'POST /social/groups/:id/link': member(setLink, moderates),
  };
}
