/*
 * Lets a parent change a linked kid's switches, secret chats, links and waiting tags, and look at
 * its activity. The routes go through `ofKid`, which finds the parent's link to the kid named in
 * the path and hands it on. A parent who is not confirmed can still turn things off, but
 * permissions that need the check end in `notConfirmed`, and names and details are held back.
 * Changes to the switches and links are stored through `family`, then `changed` reads the link
 * again and answers with the kid's fresh card.
 */
import { SWITCH_KEYS } from '../../../common/social/switches';
import type { Account } from '../../accounts/accounts';
import { confirmLine } from '../../family/confirm-routes';
import type { ParentLink } from '../../family/family';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { settleInvites } from '../people/accept-invite';
import { linkedKid } from './linked-kid';
import { endLink } from './parent-links';

const NOT_LINKED = refuse(404, 'You are not linked with that account.');
const NOT_CONFIRMED = refuse(
  403,
  'Whoever runs this server has to confirm you first, at the address in its terminal. Until then you can turn things off.',
  { code: 'not_confirmed' },
);
const NO_TAG = refuse(404, 'That tag is not there any more.');
const COUNTS_ONLY = 'Names and details show after the check.';

/** What a parent decides for a kid, and sees of it. */
export function kidRoutes(social: Social): SocialRoutes {
  const { accounts, family, may, people, tags, texts, friends, groups } = social;
  const { doings, library, areas, desk, log } = social;

  /** A route of one linked kid. */
  const ofKid = <Reply>(
    answer: (request: ApiRequest, parent: Account, link: ParentLink) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, parent) => {
      // Both sides are lowered, so the case of the name in the path does not matter. The search
      // covers only this parent's links, so an unlinked kid and a name that does not exist get the
      // same answer.
      const name = request.params.kid!.toLowerCase();
      const link = family
        .linksOfParent(parent)
        .find(({ kid }) => kid.username.toLowerCase() === name);
      return link ? answer(request, parent, link) : NOT_LINKED;
    });

  /** The terminal may have been opened anew since that address was last written there. */
  const notConfirmed = (request: ApiRequest, parent: Account, kid: Account) => {
    // Writes the line with the address once more on each refusal, so whoever runs the server has
    // it at hand when the parent asks.
    log(confirmLine(family, request, parent, kid));
    return NOT_CONFIRMED;
  };

  /** The kid as it is now. */
  const changed = (parent: Account, { kid }: ParentLink) => {
    // Runs after the change is stored, so secret chats are judged by the new settings.
    desk.secret.endForbidden(kid);
    // The link passed in was read before the change, so it is looked up anew. The `!` rests on
    // this parent's own link still being there: callers may end another parent's link before this,
    // but not this one.
    const link = family.linksOfParent(parent).find((each) => each.kid.id === kid.id)!;
    return ok({ kid: linkedKid(social, link) });
  };

  return {
    'POST /parent/kids/:kid/switches': ofKid((request, parent, link) => {
      const { body } = request;
      const { kid } = link;
      // One request changes one switch: the first in this list that has a boolean in the body.
      // With both `alerts` and `review_tags` sent, only `review_tags` is changed.
      const key = [...SWITCH_KEYS, 'review_tags' as const, 'alerts' as const].find(
        (each) => typeof body[each] === 'boolean',
      );
      if (!key) return refuse(400, 'There is no such switch.');
      const isOn = body[key] === true;
      // Alerts concern the parent and not what the kid may do, so they skip the permission check
      // and work before confirmation, too.
      if (key === 'alerts') {
        family.wantAlerts(parent, kid, isOn);
      } else if (!may.setSwitch(parent, kid, key, isOn)) {
        // Returns before the branches below, so a refused switch is not stored through `family`.
        return notConfirmed(request, parent, kid);
      } else if (key === 'review_tags') {
        family.reviewTags(link, isOn);
        if (!isOn) tags.endCall(kid);
      } else {
        family.setSwitch(link, key, isOn);
        // `endLinks` is optional, and areas without it are passed over.
        if (key === 'share_ok' && !isOn) for (const area of areas) area.endLinks?.(kid);
        // Has to follow `setSwitch`, as the new value may open the kid's gate and let waiting
        // invites through. While the gate is shut it does nothing.
        settleInvites(social, kid);
      }
      return changed(parent, link);
    }),

    'POST /parent/kids/:kid/secret': ofKid((request, parent, link) => {
      const { body } = request;
      const { kid, isVerified } = link;
      // An age that is still unknown is refused here as well, since only `teen` passes.
      if (family.ageOf(kid) !== 'teen') return refuse(403, 'Secret chats are always off under 13.');
      // Only turning on needs a confirmed parent. A value other than `true` counts as off and is
      // stored without that check.
      if (body.secret_ok === true && !isVerified) return notConfirmed(request, parent, kid);
      family.allowSecrets(link, body.secret_ok === true);
      return changed(parent, link);
    }),

    // `parent` names somebody else who has typed the kid's code. Whoever is confirmed stays.
    'POST /parent/kids/:kid/unlink': ofKid((request, parent, link) => {
      const { body } = request;
      const { kid } = link;
      // Without a name the parent ends its own link, for which no confirmation is needed.
      if (body.parent === undefined) {
        endLink(social, parent, kid);
        return ok({});
      }
      if (!link.isVerified) return notConfirmed(request, parent, kid);
      const other = family.linksOfKid(kid).find((each) => each.parent.username === body.parent);
      // Only an unconfirmed link can be ended by somebody else. A confirmed parent who sends its
      // own name gets `NOT_LINKED` too, because its own link is verified.
      if (!other || other.isVerified) return NOT_LINKED;
      endLink(social, other.parent, kid);
      return changed(parent, link);
    }),

    'GET /parent/kids/:kid/tags': ofKid((_request, parent, { kid }) => {
      // Without the right to see names the number, kind and time of the tags still go out, while
      // `by` is null and `text` empty.
      const seesNames = may.seeNamesOfKid(parent, kid);
      const waiting = tags.waiting(kid).map(({ kind, id, at, by, text }) => ({
        kind,
        id,
        at,
        by: seesNames ? people.names(parent, by) : null,
        text: seesNames ? text : '',
      }));
      return ok({ count: waiting.length, waiting: !seesNames, tags: waiting });
    }),

    'POST /parent/kids/:kid/tags': ofKid((request, parent, { kid }) => {
      const { body } = request;
      // Only approving needs that right, so an unconfirmed parent can still send another answer.
      if (body.action === 'approve' && !may.seeNamesOfKid(parent, kid)) {
        return notConfirmed(request, parent, kid);
      }
      return tags.answer(kid, text(body.kind), String(body.id), body.action) ? ok({}) : NO_TAG;
    }),

    'GET /parent/kids/:kid/activity': ofKid((_request, parent, { kid }) => {
      const seesNames = may.seeNamesOfKid(parent, kid);
      const today = doings.today(kid);
      const week = doings.lastWeek(kid);
      const calls = desk.calls.callsOf(kid);
      // The count is always there; the entries join it only when names may be seen. Two friends
      // give `{ count: 2 }` before the check.
      const list = <Item>(items: Item[]) => ({
        count: items.length,
        ...(seesNames && { list: items }),
      });
      const friendList = friends.of(kid).map((friend) => people.names(parent, friend));
      return ok({
        activity: {
          games: {
            builds_today: today.builds,
            builds_week: week.builds,
            total: library.list(kid).length,
          },
          play: { today_s: today.seconds, week_s: week.seconds },
          friends: list(friendList),
          groups: list(groups.of(kid).map(({ name }) => ({ name }))),
          ...(seesNames && {
            calls: { ...list(calls), secs: calls.reduce((sum, { secs }) => sum + secs, 0) },
          }),
          alerts: list(texts.safetyAlerts(kid)),
          ...(!seesNames && { waiting: true, note: COUNTS_ONLY }),
        },
      });
    }),
  };
}
