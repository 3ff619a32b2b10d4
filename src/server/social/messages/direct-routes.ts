/*
 * Serves chats of two over HTTP: reading and writing one, listing the requests that wait, and
 * accepting or deleting them. The routes about one other person go through withOther, which
 * settles who is meant before a handler runs. The handler then asks direct.standing what the two
 * may do at this moment, and leaves the messages themselves to talks. The standing is worked out
 * anew for each request, so an answered request or an ended friendship counts from the next call.
 */
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY } from '../core';
import type { MessageServices } from './messages-area';
import { NOT_NOW } from './room';

const NOT_ASKED = refuse(404, 'That request is not there any more.');

/** Chats of two, and the requests of those who are no friends. */
export function directRoutes({ social, log, direct, talks }: MessageServices): SocialRoutes {
  const { accounts, people, may } = social;

  /** A route about somebody else whom the viewer can know of. */
  const withOther = <Reply>(
    answer: (account: Account, other: Account, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      if (!may.useMessages(account)) return NOT_NOW;
      const other = people.find(account, request.params.user ?? request.body.username);
      return other && other.id !== account.id ? answer(account, other, request) : NOBODY;
    });

  const answerRequest = (state: 'accepted' | 'deleted') =>
    withOther<object>((account, other) => {
      // Without this check, a delete sent for an ordinary chat would move from_id to its newest
      // message and empty it for this account. It also makes a second answer to the same request a
      // 404.
      if (direct.standing(account, other).request !== 'incoming') return NOT_ASKED;
      direct.answer(account, other, state);
      return ok({});
    });

  return {
    'GET /social/messages/:user': withOther((account, other, request) => {
      const shown = people.summary(account, other);
      if (!shown) return NOBODY;
      const { canSend, request: asked, isOpen } = direct.standing(account, other);
      const room = direct.room(account, other);
      // Who has only asked, or is no friend any more, does not learn what the other one reads.
      const seenId = isOpen ? log.placeOf(room.key, other).read_id : 0;
      const list = talks.list(account, room, request, seenId);
      // Looking at a waiting request leaves read_id where it was. Otherwise the asker would learn,
      // once accepted, that it had been read before.
      if (asked !== 'incoming') talks.read(room, account);
      return ok({
        ...list,
        can_send: canSend,
        seen_id: seenId,
        can_call: may.call(account, other),
        with: shown,
        typing: isOpen && talks.typing(room, account).length > 0,
        ...(asked && { request: asked }),
      });
    }),

    'POST /social/messages/:user': withOther((account, other, request) => {
      const { canSend, request: asked } = direct.standing(account, other);
      const room = direct.room(account, other);
      // An opening message can't be a reply, which would start or continue a thread.
      if (!canSend || (asked && request.body.reply_to)) return NOT_NOW;
      const answer = talks.write(account, room, request);
      // The request begins only after its message was written, so a refused text uses up nothing.
      // From then on standing finds this account as the asker, and a second message gets NOT_NOW.
      if (asked === 'start' && 'status' in answer && answer.status === 200) {
        direct.begin(account, other);
      }
      return answer;
    }),

    'GET /social/msgrequests': accounts.signedIn((_request, account) => {
      const requests = people.list(account, direct.waiting(account), ({ text, at }) => ({
        text,
        at,
      }));
      return ok({ requests: requests.map(({ online: _, ...request }) => request) });
    }),

    'POST /social/msgrequests/accept': answerRequest('accepted'),
    'POST /social/msgrequests/delete': answerRequest('deleted'),
  };
}
