/*
 * Builds the list of an account's chats and stores which of them it has pinned or archived.
 * `chatsOf` gathers the rooms, skips those with nothing to show or still waiting as requests,
 * sorts them and has `rowOf` describe each. Both GET routes only filter that one list, so they
 * agree on order and content.
 */
import type { InboxRow } from '../../../common/social/messages';
import type { Account } from '../../accounts/accounts';
import { ok } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY } from '../core';
import type { MessageRow } from './message-log';
import type { MessageServices } from './messages-area';
import type { Room } from './room';

const FACES = 3;

/** The list of a player's chats, and what it looks like to them alone. */
export function inboxRoutes({
  social,
  log,
  direct,
  groupChats,
  talks,
}: MessageServices): SocialRoutes {
  const { accounts, people, may } = social;

  function rowOf(account: Account, room: Room, last: MessageRow): InboxRow | undefined {
    // When `show` keeps nothing of the message, the row stays undefined and `chatsOf` leaves the
    // chat out.
    const [message] = talks.show(account, room, [last]);
    if (!message) return;
    const { kind, mine, text, at, author } = message;
    const { place } = room;
    const common = {
      unread: log.unread(room.key, account, place, room.hidden).length,
      pinned: Boolean(place.is_pinned),
      archived: last.id <= place.archived_id,
      last: {
        kind,
        mine,
        at,
        text: kind === 'hidden' ? 'Hidden message' : text,
        ...(author && !mine && { from: author.display_name }),
      },
    };
    if (room.kind === 'dm') {
      // Relies on the viewer standing first in `members`, so that the second is the other person.
      const other = people.summary(account, room.members[1]!);
      return other && { ...other, ...common };
    }
    const chat = groupChats.find(account, Number(room.scope))!;
    // Filtered before the cut to three, so that neither the viewer nor a hidden member uses up a
    // face.
    const others = room.members.filter(({ id }) => id !== account.id && !room.hidden.includes(id));
    const faces = people.list(account, others.slice(0, FACES)).map(({ avatar }) => avatar);
    const display_name = groupChats.title(chat, account, room.members);
    // What a row calls `group` is a room of kind `chat`; rooms of kind `group` are not gathered by
    // `chatsOf`.
    return { type: 'group', id: chat.id, display_name, faces, ...common };
  }

  /** Pinned ones first, then by their newest message. */
  function chatsOf(account: Account): InboxRow[] {
    return [...log.roomsOf(account, 'dm'), ...log.roomsOf(account, 'chat')]
      .flatMap(({ room: key }) => {
        const room = talks.roomOf(account, key);
        const last = room && talks.newest(account, room);
        return last && !direct.isAsked(account, room) ? { room, last } : [];
      })
      .sort((a, b) => b.room.place.is_pinned - a.room.place.is_pinned || b.last.id - a.last.id)
      .flatMap(({ room, last }) => rowOf(account, room, last) ?? []);
  }

  return {
    'GET /social/inbox': accounts.signedIn(({ query }, account) => {
      const chats = chatsOf(account);
      const archived = chats.filter((row) => row.archived);
      return ok({
        access: may.access(account),
        msg_requests: direct.waiting(account).length,
        archived: archived.length,
        chats: query.get('archived') ? archived : chats.filter((row) => !row.archived),
      });
    }),

    'GET /social/chats': accounts.signedIn((_request, account) =>
      ok({ chats: chatsOf(account).filter(({ type, archived }) => type !== 'group' && !archived) }),
    ),

    'POST /social/chat-pref': accounts.signedIn(({ body }, account) => {
      const room = talks.roomWith(account, body.username, body.chat);
      if (!room) return NOBODY;
      const { key } = room;
      // A boolean `pin` settles the request, and `archive` is not looked at then. Without it,
      // anything but `archive: true` brings the chat back.
      if (typeof body.pin === 'boolean') {
        log.setPlace(key, account, { is_pinned: Number(body.pin) });
        return ok({ text: body.pin ? 'Pinned to the top.' : 'Unpinned.' });
      }
      const isAway = body.archive === true;
      // An id is kept, not a flag: archived at 40, the chat counts as archived while its last
      // message is 40 or lower, and 41 brings it back. As ids start at 1, 0 archives nothing.
      log.setPlace(key, account, { archived_id: isAway ? log.newestId(key) : 0 });
      return ok({ text: isAway ? 'Archived.' : 'Back in Chats.' });
    }),
  };
}
