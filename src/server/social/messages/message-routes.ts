/*
 * Carries out what an account does with messages in a room of whatever kind: typing, reacting,
 * editing, unsending, opening threads, searching and sharing. A route mostly asks `talks` for the
 * room or message as this account finds it, and answers with a refusal where there is none.
 * Writing needs a room that is not closed, except for unsending and for taking a reaction back.
 */
import { EDIT_MS, MREACTS } from '../../../common/social/messages';
import { ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY } from '../core';
import { NO_MESSAGE } from './conversations';
import type { MessageServices } from './messages-area';
import { NOT_NOW } from './room';
import { isLive, isSeen } from './shown-messages';

const MOST_FOUND = 30;
const NO_POST = refuse(404, 'That post is not there any more.');
const NO_GAME = refuse(404, 'That game is not there any more.');

/** What can be done with a message in whatever conversation it stands. */
export function messageRoutes({ social, log, talks }: MessageServices): SocialRoutes {
  const { accounts, games, desk, may, now } = social;

  return {
    'POST /social/typing': accounts.signedIn(({ body }, account) => {
      const room = talks.roomWith(account, body.username, body.chat);
      if (!room) return NOBODY;
      if (room.closed) return room.closed;
      talks.noteTyping(room, account);
      return ok({});
    }),

    'POST /social/msg/react': accounts.signedIn(({ body }, account) => {
      const found = talks.find(account, body.kind, body.id);
      const emoji = text(body.emoji);
      if (!found || !isLive(found.row)) return NO_MESSAGE;
      const { room, row } = found;
      // An empty emoji takes the reaction back, which a closed room still allows. Only giving one
      // needs an open room and an emoji from the list.
      if (emoji && room.closed) return room.closed;
      if (emoji && !(MREACTS as readonly string[]).includes(emoji)) {
        return refuse(400, 'Please pick one of the reactions.');
      }
      log.react(row.id, account, emoji);
      // Counted again after the write. A message without reactions is missing from the map, hence
      // the empty list.
      return ok({ reactions: talks.reactionsOf(account, room, [row.id]).get(row.id) ?? [] });
    }),

    'POST /social/msg/edit': accounts.signedIn(({ body }, account) => {
      const found = talks.find(account, body.kind, body.id);
      if (!found || found.row.author !== account.id) return NO_MESSAGE;
      const { room, row } = found;
      if (room.closed) return room.closed;
      // Only plain text without a card can be edited. The time runs from when it was written, not
      // from the last edit, and is over at exactly `EDIT_MS`.
      if (row.kind !== 'text' || row.card || now() - row.at >= EDIT_MS) {
        return refuse(403, 'That message can’t be changed any more.');
      }
      const words = text(body.text).trim();
      const problem = talks.problem(account, room, words);
      // The edit is stored only when `problem` is null or undefined, for `??` leaves its right
      // side alone otherwise.
      return problem ?? ok({ text: words, edited_at: log.edit(row.id, words) });
    }),

    // Own words can be taken back at any time, also where their author does not read any more.
    'POST /social/msg/unsend': accounts.signedIn(({ body }, account) => {
      const row = log.find(Number(body.id));
      // Being the author is all that is asked, as the row comes straight from the log. A second
      // try is refused, since the first left the row no longer live.
      if (row?.author !== account.id || !isLive(row)) return NO_MESSAGE;
      log.takeAway(row.id, 'unsent');
      return ok({ text: 'You unsent a message' });
    }),

    'GET /social/thread/:kind/:id': accounts.signedIn(({ params }, account) => {
      if (!may.useMessages(account)) return NOT_NOW;
      const found = talks.find(account, params.kind, params.id);
      if (!found) return NO_MESSAGE;
      const { room, row } = found;
      if (row.root) {
        // A reply has no thread of its own, so the refusal names the root whose thread can be
        // opened instead.
        return refuse(409, 'That message is a reply.', { code: 'not_root', root_id: row.root });
      }
      // The log gives every reply; those up to `from_id` are from before this member came, or were
      // deleted by them for themselves.
      const replies = log.replies(row.id).filter((reply) => reply.id > room.place.from_id);
      const [root, ...shown] = talks.show(account, room, [row, ...replies]);
      return root ? ok({ root, replies: shown, can_send: !room.closed }) : NO_MESSAGE;
    }),

    'GET /social/chat-search': accounts.signedIn(({ query }, account) => {
      if (!may.useMessages(account)) return NOT_NOW;
      const words = text(query.get('q')).trim().toLowerCase();
      const room = talks.roomWith(account, query.get('with'), query.get('chat'));
      if (!room) return NOBODY;
      if (words.length < 2) return refuse(400, 'Type at least 2 letters.');
      // Hidden authors are left out before matching, since even a blank hit would tell that they
      // had used those words.
      const rows = log
        .texts(room.key, room.place.from_id)
        .filter((row) => isSeen(room, row) && row.text.toLowerCase().includes(words));
      return ok({
        results: talks.show(account, room, rows.slice(0, MOST_FOUND)),
        more: rows.length > MOST_FOUND,
      });
    }),

    'POST /social/share-chat': accounts.signedIn(({ body }, account) => {
      // `u:name` sets `username` and `c:12` sets `chat`; anything else leaves both undefined.
      const [, username, chat] = text(body.to).match(/^(?:u:(\w+)|c:(\w+))$/) ?? [];
      const room = talks.roomWith(account, username, chat);
      if (!room) return NOBODY;
      if (room.closed) return room.closed;

      const id = String(body.id ?? '');
      const isPost = body.kind === 'post';
      if (isPost && !desk.feed.postCard(account, id)) return NO_POST;
      const shown = isPost ? { title: 'a post' } : games.toShow(account, id, NO_GAME);
      // A `status` means that `toShow` answered with a refusal, which is passed on as it is.
      if ('status' in shown) return shown;
      const words = text(body.text).trim();
      // Empty words skip the check, because a default text takes their place below.
      const problem = words ? talks.problem(account, room, words) : null;
      if (problem) return problem;
      talks.add(account, room, {
        // The page shows the card alone when the words begin like this.
        text: words || `Shared ${shown.title}`,
        card_kind: isPost ? 'post' : 'game',
        card: id,
      });
      return ok({});
    }),
  };
}
