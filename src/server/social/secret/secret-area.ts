/*
 * Runs the secret chats: noting a phone, listing, starting, reading, sending, ending and
 * reporting. A phone has to note its sign-in first, because the other routes ask for that mark.
 * Before each of those answers, old messages are dropped and chats that the two may no longer have
 * are deleted; only then is a chat looked up, always for the account that asks. Names are fetched
 * anew for each answer, while the chats and messages live in the secret store.
 */
import { SECRET_CHARS, type SecretMessage } from '../../../common/social/secret';
import type { Account, PlayerRoute } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { Area, SocialRoutes } from '../area';
import { isFromPhone } from '../clients';
import { NOBODY, type Social } from '../core';
import type { Desk } from '../desk';
import { block } from '../people/block';
import { fileReport } from '../safety/report-routes';
import { type ChatRow, createSecretStore, isSecretTime, type MessageRow } from './secret-store';

const PHONE_ONLY = refuse(403, 'Secret chats are only on your phone.', { code: 'phone_only' });
const ENDED = refuse(404, 'This secret chat has ended.');
const OFF = 'Secret chats are off for your account.';

/** Chats between friends whose messages disappear, on phones only. */
export function secretArea(social: Social): Area & Desk['secret'] {
  const { accounts, people, may, texts, store, now } = social;
  const secrets = createSecretStore(store, now);

  /** Two who may not have a secret chat any more have none. */
  function endForbidden(account: Account): void {
    secrets.forgetOld();
    for (const chat of secrets.of(account)) {
      // Ending deletes the chat and its messages, so they do not come back if the two are allowed
      // again later.
      if (!may.haveSecrets({ id: chat.one }, { id: chat.two })) secrets.end(chat);
    }
  }

  const onPhone = <Reply>(answer: PlayerRoute<Reply>) =>
    accounts.signedIn<Reply>((request, account) => {
      // Both must hold: the request comes from a phone, and its sign-in was noted before.
      if (!isFromPhone(request) || !secrets.isPhone(accounts.signInOf(request))) return PHONE_ONLY;
      // Has to run before the answer looks up a chat, so that a forbidden one is already gone and
      // reads as ended.
      endForbidden(account);
      return answer(request, account);
    });

  // The chat is searched for together with the account, so the id of other people's chat gets the
  // same answer as an id that does not exist.
  const ofChat = <Reply>(
    answer: (
      account: Account,
      chat: ChatRow,
      other: Account,
      request: ApiRequest,
    ) => NoInfer<Answer<Reply>>,
  ) =>
    onPhone<Reply>((request, account) => {
      const chat = secrets.find(account, request.params.id!);
      const other = chat && otherOf(account, chat);
      return chat && other ? answer(account, chat, other, request) : ENDED;
    });

  const otherOf = ({ id }: Account, { one, two }: ChatRow) => people.byId(one === id ? two : one);
  // Passes on three fields of the summary and no more. Without a summary the chat is left out of
  // the list, and opening it answers ENDED.
  const shown = (account: Account, other: Account) => {
    const known = people.summary(account, other);
    if (!known) return;
    const { username, display_name, avatar } = known;
    return { username, display_name, avatar };
  };
  // Takes the viewer first and gives back a function for map. `mine` stands in for the author's
  // account id, which is not sent.
  const message =
    ({ id: viewer }: Account) =>
    ({ id, author, text, at, expires_at, seen_at }: MessageRow): SecretMessage => ({
      id,
      mine: author === viewer,
      text,
      at,
      expires_at,
      seen: seen_at !== null,
    });

  /** Why these two have none, without a word about the other one's age or parents. */
  const whyNot = (account: Account, other: Account): string | undefined => {
    if (!may.useSecrets(account)) return OFF;
    // Starting needs both permissions, but a running chat is ended only when haveSecrets fails. If
    // just may.message fails, the chat stays readable and sending is refused.
    if (may.haveSecrets(account, other) && may.message(account, other)) return;
    return `You can’t start a secret chat with ${people.nameFor(account, other)}.`;
  };

  return {
    routes: {
      'POST /social/secret/phone': accounts.signedIn((request) => {
        if (!isFromPhone(request)) return PHONE_ONLY;
        // This route cannot go through onPhone, which asks for the very mark that is made here.
        secrets.notePhone(accounts.signInOf(request));
        return ok({});
      }),

      'GET /social/secret': onPhone((_request, account) => {
        const allowed = may.useSecrets(account);
        const chats = secrets.of(account).flatMap((chat) => {
          const other = otherOf(account, chat);
          const known = other && shown(account, other);
          if (!known) return [];
          const messages = secrets.messages(chat);
          // Own messages do not count as unread, even while the other one has not seen them.
          const isNew = ({ author, seen_at }: MessageRow) => author === other.id && !seen_at;
          return {
            id: chat.id,
            with: known,
            ttl: chat.ttl,
            last_at: chat.last_at,
            messages: messages.length,
            unread: messages.filter(isNew).length,
          };
        });
        return ok({
          allowed,
          ...(!allowed && { text: OFF }),
          unread: chats.reduce((sum, { unread }) => sum + unread, 0),
          chats,
        });
      }),

      'GET /social/secret/can': onPhone(({ query }, account) => {
        const other = people.find(account, query.get('username'));
        if (!other || other.id === account.id) return NOBODY;
        const chat = secrets.between(account, other);
        // No reason against it means yes. A chat that already exists is named either way, so it
        // can be opened even when a new one could not be started.
        const text = whyNot(account, other);
        return ok({ ...(chat && { chat_id: chat.id }), can: !text, text });
      }),

      'POST /social/secret/start': onPhone(({ body }, account) => {
        const other = people.find(account, body.username);
        if (!other || other.id === account.id) return NOBODY;
        const problem = whyNot(account, other);
        if (problem) return refuse(403, problem);
        // The store looks up how long messages stay by this value, so only a known one may get in.
        if (!isSecretTime(body.ttl)) return refuse(400, 'Pick when the messages disappear.');
        // The friend may have begun at the same moment.
        const chat = secrets.between(account, other);
        // An existing chat is used as it is: if it runs on "24h" and "1h" is sent now, it stays at
        // "24h".
        return ok({ id: chat?.id ?? secrets.start(account, other, body.ttl) });
      }),

      'GET /social/secret/:id': ofChat((account, chat, other) => {
        const known = shown(account, other);
        if (!known) return ENDED;
        // Marked before the messages are read below, so the answer already has the shortened
        // times. In a "seen" chat, a message first opened at 12:00 comes back expiring at 12:01 at
        // the latest.
        secrets.see(chat, account);
        return ok({
          with: known,
          ttl: chat.ttl,
          now: now(),
          messages: secrets.messages(chat).map(message(account)),
        });
      }),

      'POST /social/secret/:id/send': ofChat((account, chat, other, { body }) => {
        const words = text(body.text).trim();
        if (!words) return refuse(400, 'Write something first.');
        if (words.length > SECRET_CHARS) return refuse(400, 'That message is too long.');
        if (!may.message(account, other)) return refuse(403, 'You can’t message right now.');
        const problem = texts.problem(account, words, { to: [other] });
        if (problem) return refuse(400, problem, { code: 'filtered' });
        secrets.add(chat, account, words);
        return ok({});
      }),

      'POST /social/secret/:id/end': ofChat((_account, chat) => {
        secrets.end(chat);
        return ok({});
      }),

      'POST /social/secret/:id/report': ofChat((account, chat, other, request) => {
        // Only what has not expired can be copied, and at most as many messages as the store
        // shows.
        const messages = secrets.messages(chat).map(({ author, text, at }) => ({
          author: people.byId(author)?.username,
          text,
          at,
        }));
        const evidence = { disappear: chat.ttl, messages };
        fileReport(social, request, account, 'secret_chat', { about: other, evidence });
        if (request.body.block === true) {
          block(social, account, other);
          // This deletes the messages, so the report must have its copy by now.
          secrets.end(chat);
        }
        return ok({ text: 'Thanks for telling us. A copy of the messages is saved.' });
      }),
    } satisfies SocialRoutes,

    // Computers ask for this all the time, and so nothing stays because no phone is in use.
    poll() {
      secrets.forgetOld();
      return {};
    },
    endForbidden,
  };
}
