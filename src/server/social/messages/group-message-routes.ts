/*
 * Answers requests to list, write and delete the messages of one group. Each goes through
 * `inGroup`, which signs the account in and looks up its room under the group's key, so a route
 * body runs only once there is a room. Reading and writing are left to `talks`, while a deletion
 * goes to `log`.
 */
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import { keyOfGroup, NO_MESSAGE } from './conversations';
import type { MessageServices } from './messages-area';
import { NOT_NOW, type Room } from './room';

const NO_GROUP = refuse(404, 'That group is not there any more.');

/** The chat of a group. Who is in it, and may write there, the groups' own area says by its `groupRoom`. */
export function groupMessageRoutes({ social, log, talks }: MessageServices): SocialRoutes {
  const inGroup = <Reply>(
    answer: (account: Account, room: Room, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    social.accounts.signedIn<Reply>((request, account) => {
      if (!social.may.useGroupChats(account)) return NOT_NOW;
      const room = talks.roomOf(account, keyOfGroup(Number(request.params.id)));
      return room ? answer(account, room, request) : NO_GROUP;
    });

  return {
    'GET /social/groups/:id/messages': inGroup((account, room, request) => {
      const list = talks.list(account, room, request);
      talks.read(room, account);
      const messages = list.messages.filter(({ kind }) => kind !== 'removed');
      return ok({ ...list, messages });
    }),

    'POST /social/groups/:id/messages': inGroup(
      (account, room, request) => room.closed ?? talks.write(account, room, request),
    ),

    'POST /social/groups/:id/messages/:message/delete': inGroup((account, room, { params }) => {
      const found = talks.find(account, 'group', params.message);
      // The message must stand in the group of the address, or `moderates` of one group would
      // decide over a message of another. A message that was not found fails the same test.
      if (found?.room.key !== room.key) return NO_MESSAGE;
      if (found.row.author !== account.id && !room.moderates) {
        return refuse(403, 'Only mods can remove what others wrote.');
      }
      // Authors end up with `removed` here as well, not `unsent`, so the message drops out of the
      // list above.
      log.takeAway(found.row.id, 'removed');
      return ok({});
    }),
  };
}
