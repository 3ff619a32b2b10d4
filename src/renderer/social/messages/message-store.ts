import type { ChatMessage, MessageUpdate, TalkReply } from '../../../common/social/messages';

/** What a list on screen has to do: put in the added ones where they belong, draw the others anew. */
export interface Change<Message = ChatMessage> {
  added: Message[];
  changed: Message[];
  gone: number[];
}

type Query = '' | `?${string}`;

/** One question for a conversation's messages; `take` gives the store what the server answered. */
export interface Question<Message = ChatMessage> {
  /** "", or from "?" on: only what is newer than the last answer. */
  query: Query;
  /** Null for an answer that comes too late to count. */
  take(reply: Pick<TalkReply, 'now' | 'updates'> & { messages: Message[] }): Change<Message> | null;
}

export type MessageStore<Message extends { id: number } = ChatMessage> = ReturnType<
  typeof messageStore<Message>
>;

/**
 * The messages of one opened conversation, in their order. Every conversation that is opened gets a
 * store of its own, so that a late answer never lands in another one.
 *
 * Only what the server lists moves `after`. An own message that was just sent does not, or the one that
 * somebody else wrote a moment before it would never be asked for.
 */
export function messageStore<Message extends { id: number } = ChatMessage>() {
  let messages: Message[] = [];
  let after = 0;
  let since = 0;
  let asked = 0;
  let answered = 0;
  const takenAway = new Set<number>();

  /** False when it is there already, or was taken away. */
  function insert(message: Message): boolean {
    if (takenAway.has(message.id)) return false;
    let at = messages.length;
    while (at > 0 && messages[at - 1]!.id > message.id) at--;
    if (messages[at - 1]?.id === message.id) return false;
    messages.splice(at, 0, message);
    return true;
  }

  /** False when it is held as it is, or not at all. */
  function replace(message: Message): boolean {
    const at = messages.findIndex(({ id }) => id === message.id);
    if (at < 0 || JSON.stringify(messages[at]) === JSON.stringify(message)) return false;
    messages[at] = message;
    return true;
  }

  function question(query: Query, begin: (listed: Message[]) => void): Question<Message> {
    const turn = ++asked;
    return {
      query,
      take(reply) {
        if (turn < answered) return null;
        answered = turn;
        begin(reply.messages);
        const changed = (reply.updates ?? []).flatMap((update) => {
          const message = find(update.id);
          return message && applyUpdate(message as Partial<ChatMessage>, update) ? [message] : [];
        });
        const added: Message[] = [];
        for (const message of reply.messages) {
          if (insert(message)) added.push(message);
          // An own message, which somebody may have answered with a reaction since it was sent.
          else if (replace(message)) changed.push(message);
        }
        for (const { id } of reply.messages) after = Math.max(after, id);
        since = reply.now ?? since;
        return { added, changed, gone: [] };
      },
    };
  }

  const find = (id: number) => messages.find((message) => message.id === id);

  return {
    get messages(): readonly Message[] {
      return messages;
    },
    /** The newest message that the server has listed; 0 when there was none. */
    get after() {
      return after;
    },
    find,

    /** For the whole conversation, which takes the place of what is held. */
    askAll: () =>
      question('', (listed) => {
        after = listed.at(-1)?.id ?? 0;
        // An own one may have been sent while this answer was on its way.
        messages = messages.filter(({ id }) => id > after);
      }),

    askNew: () => question(`?after=${after}${since ? `&since=${since}` : ''}`, () => {}),

    /** An own message, as the reply to its sending brought it. */
    add: (message: Message): Change<Message> => ({
      added: insert(message) ? [message] : [],
      changed: [],
      gone: [],
    }),

    /** Takes a message out for good: no answer that is still on its way brings it back. */
    remove(id: number): Change<Message> {
      takenAway.add(id);
      const held = find(id);
      messages = messages.filter((message) => message !== held);
      return { added: [], changed: [], gone: held ? [id] : [] };
    },
  };
}

const TAKEN_BACK = ['unsent', 'removed', 'hidden'];

/** Answers whether anything is other than before: a poll may tell the same twice. */
export function applyUpdate(message: Partial<ChatMessage>, update: MessageUpdate): boolean {
  const before = JSON.stringify(message);
  const { kind, text, reactions, edited_at, thread } = update;
  if (TAKEN_BACK.includes(kind)) {
    // Its words must not stay readable in an open chat.
    message.kind = kind;
    message.text = text ?? '';
    for (const part of ['reactions', 'quote', 'card', 'game'] as const) delete message[part];
  } else {
    if (reactions) message.reactions = reactions.length > 0 ? reactions : undefined;
    if (thread) message.thread = thread.count > 0 ? thread : undefined;
    if (edited_at && typeof text === 'string') Object.assign(message, { text, edited_at });
  }
  return JSON.stringify(message) !== before;
}
