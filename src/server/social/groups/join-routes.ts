/*
 * Handles joining a group by its id, by an invitation or by a link, and lets moderators settle
 * requests. The ways in all end in `join`, which checks the right to join, the rules and the
 * answers, and then either adds the account or writes a request. A request stays in the store
 * until a moderator approves it through `settle`, which checks the right to join once more, or
 * declines it.
 */
import { ANSWER_CHARS, type GroupJoined, type JoinRequest } from '../../../common/social/groups';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';
import { type GroupRecords, isPublic, moderates } from './group-records';
import { GROUPS_OFF, inGroup, NO_GROUP } from './group-routes';
import type { Group } from './group-store';

/**
 * Given both when `canJoin` says no and when a moderator may not be asked again, so the answer
 * does not tell which it was.
 */
const CANNOT = refuse(403, 'You can’t join this group.');
const NOT_FOR_KIDS = refuse(
  403,
  'Groups that others can find are for people 13 and older. Ask your friend to make it invite only.',
);
const NO_LINK = refuse(404, 'That group link does not work any more.');

/** Every way into a group, and who asks to come. */
export function joinRoutes(social: Social, records: GroupRecords): SocialRoutes {
  const { accounts, groups, may, people, texts, alerts } = social;

  function join(
    account: Account,
    group: Group,
    { body }: ApiRequest,
    byLink = false,
  ): Answer<GroupJoined> {
    // Comes first, so that joining twice succeeds without asking for rules or answers again.
    if (records.roleIn(account, group)) return ok({ pending: false, text: 'You are in!' });
    if (!records.canJoin(account, group, byLink)) {
      // Only a kid at a public group is told the reason; anybody else gets the general answer.
      return may.isKid(account) && isPublic(group) ? NOT_FOR_KIDS : CANNOT;
    }
    const { rules, questions } = group;
    if (rules.length > 0 && body.agree_rules !== true) {
      return refuse(400, 'Say yes to the group rules first.', { code: 'rules_needed' });
    }
    const sent = Array.isArray(body.answers) ? body.answers : [];
    // Goes by the questions, not by what was sent: with two questions and three answers, the third
    // is dropped. Without questions the list is empty and passes the checks below.
    const answers = questions.map((_, at) => text(sent[at]).trim());
    if (answers.includes('')) {
      return refuse(400, 'Please answer each question.', { code: 'answers_needed' });
    }
    if (answers.some((answer) => answer.length > ANSWER_CHARS)) {
      return refuse(400, 'That answer is too long.');
    }
    const members = groups.members(group);
    // Used four times below: as readers for the text filter, to judge the invitation, to see
    // whether asking again is allowed, and for the alerts.
    const mods = members.filter(({ role }) => moderates(role));
    const problem = texts.problem(account, answers.join('\n'), { to: mods });
    if (problem) return refuse(400, problem, { code: 'filtered' });

    // A moderator who invites somebody has said yes already.
    const inviter = records.inviter(account, group);
    // An invitation from a plain member does not skip the approval. Without an inviter the id is
    // undefined and matches nobody.
    const isWanted = mods.some(({ id }) => id === inviter?.id);
    if (group.member_approval && !isWanted) {
      const refusedAt = groups.refusedAt(group, account);
      // One moderator who may not be asked again is enough to stop the request. `refusedAt` is
      // undefined for somebody who was never told no.
      if (mods.some((mod) => !may.askAgain(account, mod, refusedAt))) return CANNOT;
      // Read before `ask` writes the request. Sending it again replaces the answers but does not
      // alert the moderators twice.
      const isNew = !records.hasAsked(account, group);
      groups.ask(group, account, answers, byLink);
      for (const mod of isNew ? mods : []) {
        alerts.add(mod, {
          kind: 'group_request',
          icon: '🚪',
          actor: account,
          text: `${people.nameFor(mod, account)} asks to join “${group.name}”`,
          target: { kind: 'group', id: group.id },
        });
      }
      return ok({ pending: true, text: 'Request sent! A mod will look at it.' });
    }
    // Also clears the invitation and any request, so neither is left open after joining.
    groups.add(group, account);
    return ok({ pending: false, text: 'You are in!' });
  }

  const joinById = accounts.signedIn<GroupJoined>((request, account) => {
    const group = groups.find(request.params.id);
    if (!may.useGroups(account)) return refuse(403, GROUPS_OFF);
    // Somebody with an invitation gets through even when `maySee` says no; `join` still decides
    // whether they may come in.
    const isThere = group && (records.maySee(account, group) || groups.inviterOf(group, account));
    return isThere ? join(account, group, request) : NO_GROUP;
  });

  /** A group by its link, which only people of 13 and older can open. */
  const byLink = <Reply>(
    answer: (account: Account, group: Group, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      if (!may.findGroups(account)) {
        return refuse(403, 'Group links are for people 13 and older. Ask a friend to invite you.');
      }
      const group = groups.byLink(text(request.params.code));
      // The `true` says that the account came by the link, which `maySee` and `canJoin` take into
      // account.
      const isThere = group && records.maySee(account, group, true);
      return isThere ? answer(account, group, request) : NO_LINK;
    });

  const moderator = inGroup(social, records);

  /** Settles a request to join. */
  const settle = (accept: boolean) =>
    moderator<object>((account, group, { params }) => {
      // Searches the requests that this moderator gets from `records`, so one that is settled
      // already is not found a second time.
      const asked = records
        .requests(account, group)
        .find(({ username }) => username === params.username);
      if (!asked) return NOBODY;
      // They may have changed their mind, been banned, or the group been opened since they asked.
      if (accept && !records.canJoin(asked, group, asked.by_link === 1)) {
        return refuse(403, 'They can’t join this group any more.');
      }
      if (!accept) {
        // The refused request is kept, because `join` reads its time when the account asks again.
        // No alert is sent for a no.
        groups.refuse(group, asked);
        return ok({});
      }
      groups.add(group, asked);
      alerts.add(asked, {
        kind: 'group_joined',
        icon: '👥',
        text: `You are in “${group.name}” now!`,
        actor: account,
        target: { kind: 'group', id: group.id },
      });
      return ok({});
    }, moderates);

  return {
    'POST /social/groups/:id/join': joinById,
    'POST /social/groups/:id/accept': joinById,

    'POST /social/groups/:id/decline': accounts.signedIn(({ params }, account) => {
      const group = groups.find(params.id);
      // Read before the invitation is removed, since the alert to forget is found by who sent it.
      // Declining needs nothing but the invitation, so it also works while groups are off for the
      // account.
      const inviter = group && groups.inviterOf(group, account);
      if (!inviter) return NO_GROUP;
      groups.remove('invites', group, account);
      const target = { kind: 'group', id: group.id };
      alerts.forget(account, { kind: 'group_invite', actor: inviter, target });
      return ok({});
    }),

    'GET /social/group-link/:code': byLink((account, group) => {
      // Picks out what somebody needs in order to decide, and leaves out the list of members and
      // the games. `can_join` uses the same test as the join route, so the page can tell
      // beforehand.
      const { id, name, about, member_approval, rules, questions } = group;
      const { members } = records.summary(account, group);
      return ok({
        group: { id, name, about, members },
        joined: records.roleIn(account, group) !== undefined,
        member_approval,
        rules,
        questions,
        can_join: records.canJoin(account, group, true),
      });
    }),

    'POST /social/group-link/:code/join': byLink((account, group, request) =>
      join(account, group, request, true),
    ),

    'GET /social/groups/:id/requests': moderator(
      (account, group) =>
        ok({
          questions: group.questions,
          requests: people.list(
            account,
            records.requests(account, group),
            (asked): Pick<JoinRequest, 'answers' | 'via'> => ({
              answers: may.seeAnswers(account, asked) ? asked.answers : [],
              ...(asked.by_link && { via: 'link' }),
            }),
          ),
        }),
      moderates,
    ),
    'POST /social/groups/:id/requests/:username/approve': settle(true),
    'POST /social/groups/:id/requests/:username/decline': settle(false),
  };
}
