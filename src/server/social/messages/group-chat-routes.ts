/*
 * Serves group chats over HTTP: making one, reading, writing, renaming, and adding or removing
 * people. Apart from making one, the routes go through inChat, which hands them the chat and a
 * room built for the viewer. Membership and names are kept by groupChats, messages by talks.
 * Changes to a group also leave a system line in the conversation, and whether that line is
 * written before or after the change decides who gets to see it.
 */
import { CHAT_NAME_CHARS, type ChatMember } from '../../../common/social/messages';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, type Refusal, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { ENOUGH, isEnough, NOBODY } from '../core';
import type { GroupChat } from './group-chats';
import type { MessageServices } from './messages-area';
import { NOT_NOW, type Room } from './room';

const GONE = refuse(404, 'That chat is not there any more.');
const MOST_MEMBERS = 50;

/** Group chats between friends. */
export function groupChatRoutes({ social, log, groupChats, talks }: MessageServices): SocialRoutes {
  const { accounts, people, may, texts } = social;

  // Runs a handler for members only. A chat that does not exist and one that the account is not in
  // get the same GONE, so the answer does not tell them apart. The room is built before the
  // handler runs, and its members stay as they were then, even after an add or a remove.
  const inChat = <Reply>(
    answer: (
      account: Account,
      chat: GroupChat,
      request: ApiRequest,
      room: Room,
    ) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      if (!may.useGroupChats(account)) return NOT_NOW;
      const chat = groupChats.find(account, Number(request.params.id));
      return chat ? answer(account, chat, request, groupChats.room(account, chat)) : GONE;
    });

  /** Each member reads the name that they know somebody by. */
  const named = ({ username }: Account) => `@[${username}]`;

  /** A line that the service itself writes about what somebody did. */
  const write = (account: Account, room: Room, did: string) =>
    talks.add(account, room, { kind: 'system', text: `${named(account)} ${did}` });

  /** A chat that is paused for a kid has none: names in it would be a way to write to the kid. */
  const note = (account: Account, chat: GroupChat, did: string) => {
    // Built anew, because the handler's room may be older than the change: after an add it lacks
    // the newcomer, who has to count in chatTogether and has to get the line.
    const room = groupChats.room(account, chat);
    if (may.chatTogether(room.members)) write(account, room, did);
  };

  function nameProblem(account: Account, name: string, to: Account[]): Refusal | null {
    if (name.length > CHAT_NAME_CHARS) return refuse(400, 'That name is too long.');
    const problem = texts.problem(account, name, { to });
    return problem ? refuse(400, problem, { code: 'filtered' }) : null;
  }

  const notWith = (account: Account, other: Account) =>
    refuse(403, `${people.nameFor(account, other)} can’t be in a group chat with you right now.`);

  return {
    'POST /social/chat': accounts.signedIn(({ body }, account) => {
      if (!may.useGroupChats(account)) return NOT_NOW;
      const sent = Array.isArray(body.usernames) ? body.usernames.slice(0, MOST_MEMBERS) : [];
      const found = sent.map((username) => people.find(account, username));
      // Keyed by id, so somebody named twice is added once: for ann, ann and bob this leaves two
      // others. A single name that can't be found refuses the whole group, as does an empty list
      // or a body without an array.
      const others = [...new Map(found.flatMap((one) => (one ? [[one.id, one]] : []))).values()];
      if (others.length === 0 || found.includes(undefined)) return NOBODY;
      const stranger = others.find((other) => !may.inviteToChat(account, other, [account]));
      if (stranger) return notWith(account, stranger);
      const name = text(body.name).trim();
      const problem = nameProblem(account, name, others);
      if (problem) return problem;
      if (isEnough(groupChats.madeBy(account))) return ENOUGH;
      const chat = groupChats.make(account, name, others);
      // Without a line it would be in nobody's list. Everybody in it is a friend of this one.
      write(account, groupChats.room(account, chat), 'started the group.');
      return ok({ id: chat.id });
    }),

    'GET /social/chat/:id': inChat((account, chat, request, room) => {
      const list = talks.list(account, room, request);
      talks.read(room, account);
      // Reading goes on in a closed chat; the problem is only reported to the page. It is the
      // room's closed field that stops messages and renaming.
      const problem = groupChats.problem(account, room.members);
      const isPaused = problem === 'kid_friends';
      const members = people.list(
        account,
        room.members,
        (member): Pick<ChatMember, 'me' | 'role' | 'read_id'> => ({
          ...(member.id === account.id && { me: true }),
          ...(member.id === chat.owner && { role: 'owner' }),
          // Nor does it tell strangers when a kid was here.
          read_id: isPaused ? 0 : log.placeOf(room.key, member).read_id,
        }),
      );
      return ok({
        ...list,
        members,
        i_own: chat.owner === account.id,
        name: groupChats.nameFor(chat, account),
        title: groupChats.title(chat, account, room.members),
        ...(problem && { problem }),
        typing: talks.typing(room, account).map((one) => people.nameFor(account, one)),
      });
    }),

    'POST /social/chat/:id/messages': inChat(
      (account, _chat, request, room) => room.closed ?? talks.write(account, room, request),
    ),

    'POST /social/chat/:id/rename': inChat((account, chat, { body }, room) => {
      if (room.closed) return room.closed;
      const name = text(body.name).trim();
      const problem = nameProblem(account, name, room.members);
      if (problem) return problem;
      // Runs even when the name is the same, since it also makes this account the namer, on whom
      // it depends who gets to see the name. Only a changed name is worth a line. An empty one is
      // allowed and takes the name away.
      groupChats.rename(chat.id, name, account);
      if (name !== chat.name) {
        note(account, chat, name ? `named the group “${name}”.` : 'took the group’s name away.');
      }
      return ok({});
    }),

    'POST /social/chat/:id/add': inChat((account, chat, { body }, room) => {
      const other = people.find(account, body.username);
      if (!other) return NOBODY;
      // The page asks for the first friends again after a later one could not be added.
      if (room.members.some(({ id }) => id === other.id)) return ok({});
      // Asks for 'blocked' alone and not for room.closed, so a chat paused as 'kid_friends' gets
      // past here and inviteToChat decides.
      if (groupChats.problem(account, room.members) === 'blocked') return NOT_NOW;
      if (!may.inviteToChat(account, other, room.members)) return notWith(account, other);
      if (room.members.length >= MOST_MEMBERS) return refuse(400, 'This group is full.');
      // Adding comes before the line. It sets the newcomer's from_id to the newest message, so
      // with 40 messages' ids behind them they start at the next one, which is the line about
      // their own coming.
      groupChats.add(chat.id, other);
      note(account, chat, `added ${named(other)}.`);
      return ok({});
    }),

    'POST /social/chat/:id/remove': inChat((account, chat, { body }, room) => {
      const other = room.members.find(({ username }) => username === body.username);
      // Comes before the check for a missing member, so that others than the owner get the same
      // refusal whatever name they send. The owner can't be removed here and has to leave instead.
      // Once the owner's account is gone, owner is null and nobody passes.
      if (chat.owner !== account.id || other?.id === account.id) {
        return refuse(403, 'Only who made the group can remove people.');
      }
      if (!other) return ok({});
      // Written while the other one is still a member, so the line goes to them as well. The owner
      // stays behind, so this never empties the chat.
      note(account, chat, `removed ${named(other)}.`);
      groupChats.remove(chat.id, other);
      return ok({});
    }),

    'POST /social/chat/:id/leave': inChat((account, chat, _request, room) => {
      // The last one to leave takes the chat and its messages along, so a line would have no
      // reader. With others there it has to be written first, while this account is still in the
      // room.
      if (room.members.length > 1) note(account, chat, 'left.');
      groupChats.remove(chat.id, account);
      return ok({});
    }),
  };
}
