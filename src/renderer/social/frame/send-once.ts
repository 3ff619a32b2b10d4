import { isLost, type ReplyOf } from '../../../common/server-reply';
import type { ReplyTo } from '../../../common/social/replies';
import type { Panel } from '../panel';

/** Nobody posts the next thing sooner than this, and the server's clock is known less exactly. */
const SLACK_MS = 1000;

/**
 * Posts something so that it arrives once. Without an answer it may have arrived all the same, so before it is
 * sent again `find` looks for it in what the server has at `place`. Only what `isNew` counts, and not what the
 * player has said in the same words, or shared without any, before or after it.
 */
export async function sendOnce<Path extends string, Place extends string>(
  { call, state }: Panel,
  path: Path,
  body: object,
  place: Place,
  find: (
    there: Partial<ReplyTo<'GET', Place>>,
    isNew: (thing: { at: number }) => boolean,
  ) => MaybeLater<ReplyTo<'POST', Path> | null | undefined>,
): Promise<ReplyOf<ReplyTo<'POST', Path>>> {
  const { unsure, view } = state;
  const sent = `${path} ${JSON.stringify(body)}`;
  const now = () => Date.now() + state.skew;
  const tried = unsure.get(sent);
  if (tried) {
    const reply = await call(place);
    if (isLost(reply)) return { ok: false, status: reply.status, j: {} };
    const found = await find(reply.j, ({ at }) => at >= tried.from && at <= tried.to);
    if (found) {
      unsure.delete(sent);
      return { ok: true, status: reply.status, j: found };
    }
  }
  const from = now();
  const reply = await call(path, { method: 'POST', body });
  if (isLost(reply)) unsure.set(sent, { from, to: now() + SLACK_MS, view });
  else unsure.delete(sent);
  return reply;
}

/** For a field that the player has emptied: whatever is typed there now is new, though it may read the same. */
export function forgetSent({ state }: Panel, path: string): void {
  for (const [sent, { view }] of state.unsure) {
    if (view === state.view && sent.startsWith(`${path} `)) state.unsure.delete(sent);
  }
}

type MaybeLater<Value> = Value | Promise<Value>;

/**
 * The same for a conversation, which goes on meanwhile: the words go from their field as soon as they are known
 * to have arrived. `look` asks for what is new there.
 */
export function writtenIn(field: { value: string }, look: () => Promise<unknown>) {
  /** On their way, or sent without an answer. */
  let unsure: string | null = null;
  /** The newest message before them. */
  let after = 0;
  let isOnItsWay = false;
  /** The server has answered what is new. */
  let isTold = false;
  function arrived(): void {
    // What was typed since then has not been sent.
    if (unsure !== null && field.value.startsWith(unsure)) {
      field.value = field.value.slice(unsure.length);
    }
    unsure = null;
  }

  return {
    /** For the field's `oninput`. After an empty field the same words are other ones. */
    typed(): void {
      if (!field.value && !isOnItsWay) unsure = null;
    },
    /** To be told at each answer what is new, if anything. Answers whether it was the one in doubt. */
    heard(messages: readonly { id: number; mine: boolean; text: string }[]): boolean {
      isTold = true;
      const words = unsure?.trim();
      const isThere = messages.some(
        ({ id, mine, text }) => words && mine && id > after && text === words,
      );
      if (isThere) arrived();
      return isThere;
    },
    /** `newest`: the last message that is known there. Null: they had arrived before. */
    async send<Reply>(
      post: (text: string) => Promise<ReplyOf<Reply>>,
      newest = 0,
    ): Promise<ReplyOf<Reply> | null> {
      const typed = field.value;
      if (unsure === typed) {
        isTold = false;
        await look();
        if (unsure === null) return null;
        if (!isTold) return { ok: false, status: 0, j: {} };
      } else after = newest;
      unsure = typed;
      isOnItsWay = true;
      const reply = await post(typed.trim());
      isOnItsWay = false;
      if (reply.ok) arrived();
      else if (!isLost(reply)) unsure = null;
      else if (unsure === null) return null;
      return reply;
    },
  };
}
