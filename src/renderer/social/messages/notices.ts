import type { ChatMessage } from '../../../common/social/messages';
import type { PollReply } from '../../../common/social/poll';
import { playSound } from '../frame/sounds';
import type { Panel } from '../panel';

const SILENT = ['system', 'unsent', 'removed'];

/** Whether somebody else has written something. */
export const othersNew = (messages: readonly Pick<ChatMessage, 'mine' | 'kind'>[]): boolean =>
  messages.some(({ mine, kind }) => !mine && !SILENT.includes(kind));

/** Sounds for a new message, unless the player is looking at it. True when it was heard. */
export function msgPing({ state, options }: Panel, inOpenChat: boolean): boolean {
  const inBackground = document.hidden || !document.hasFocus();
  if (inOpenChat && state.visible && !inBackground) return false;
  if (inBackground) safely(() => options.onAttention?.());
  return playSound('msg');
}

/** Tells of the newest message that somebody else has sent. What was there at the start is not news. */
export function notify(panel: Panel, { newest }: Pick<PollReply, 'newest'>): void {
  const { state, options } = panel;
  const isFirst = state.lastNote === undefined;
  // Nothing new at the start is an answer too: then the first message that comes is news.
  if (isFirst) state.lastNote = newest?.key ?? '';
  if (isFirst || !newest?.key || newest.key === state.lastNote) return;
  state.lastNote = newest.key;
  const { chat, chat_name, from, username } = newest;
  const isShown = chat
    ? state.view === 'gchat' && state.chat === chat
    : state.view === 'chat' && state.with === username;
  const inOpenChat = state.visible && isShown;
  msgPing(panel, inOpenChat);
  if (inOpenChat || !options.onNotify) return;
  const text = chat ? `${from} in ${chat_name}` : `New message from ${from}`;
  const open = () => void (chat ? panel.show('gchat', chat) : panel.show('chat', username ?? null));
  safely(() => options.onNotify?.(text, open, '💬'));
}

/** What the host does with a notice must not end the poll. */
function safely(tell: () => void): void {
  try {
    tell();
  } catch {
    // It is the host's.
  }
}
