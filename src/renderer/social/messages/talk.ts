import type { ChatKind, ChatMessage, TalkReply } from '../../../common/social/messages';
import type { writtenIn } from '../frame/send-once';
import type { Panel } from '../panel';
import type { PanelState } from '../state';
import type { MessageList } from './message-list';
import { type MessageStore, messageStore } from './message-store';

/** What was typed into a conversation and not sent yet. */
export interface Draft {
  text: string;
  /** The message that it answers. */
  quote: ChatMessage | null;
  /** Sends it, since the conversation was first opened. */
  words?: ReturnType<typeof writtenIn>;
  /** Shows it in the text field that was drawn last. */
  draw?(): void;
}

/** What of a conversation stands on screen since it was last painted. */
interface TalkScreen {
  list: MessageList;
  /** Hands a message to the reply bar; only there while the viewer may write. */
  quote?: (message: ChatMessage) => void;
  /** A message is on its way; or it has come back, with what went wrong or with nothing. */
  sending(isOn: boolean, problem?: string): void;
  /** Once a message has been sent. */
  sent(): unknown;
  /** Takes what a poll brought beside messages; true when all has to be drawn anew for it. */
  news(reply: TalkReply): boolean;
}

/**
 * A conversation that was opened. It is made anew each time, so that an answer to an earlier one, which
 * may come late, never lands in another chat.
 */
export type Talk = { [Kind in ChatKind]: TalkOf<Kind> }[ChatKind];

/** Where each kind of conversation is read and asked for news. */
interface Paths {
  dm: `/social/messages/${string}`;
  chat: `/social/chat/${string}`;
  group: `/social/groups/${string}/messages`;
}

interface TalkOf<Kind extends ChatKind> {
  readonly kind: Kind;
  readonly path: Paths[Kind];
  /** Where its messages and replies in threads are sent. */
  readonly sendPath: Paths['dm' | 'group'] | `${Paths['chat']}/messages`;
  /** The other one of a chat of two. */
  readonly username?: string;
  readonly store: MessageStore;
  readonly draft: Draft;
  screen: TalkScreen | null;
}

export function openTalk(state: PanelState, kind: ChatKind, target: string | number): Talk {
  const key = `${kind} ${target}`.toLowerCase();
  const draft = state.drafts.get(key) ?? { text: '', quote: null };
  state.drafts.set(key, draft);
  const id = encodeURIComponent(target);
  const common = { draft, store: messageStore(), screen: null };
  switch (kind) {
    case 'dm': {
      const path = `/social/messages/${id}` as const;
      state.talk = { ...common, kind, path, sendPath: path, username: String(target) };
      break;
    }
    case 'chat': {
      const path = `/social/chat/${id}` as const;
      state.talk = { ...common, kind, path, sendPath: `${path}/messages` };
      break;
    }
    case 'group': {
      const path = `/social/groups/${id}/messages` as const;
      state.talk = { ...common, kind, path, sendPath: path };
      break;
    }
  }
  return state.talk;
}

/** Whether this conversation is still the one in front of the player. */
export const isOpen = (panel: Panel, talk: Talk): boolean =>
  panel.state.talk === talk && Boolean(talk.screen?.list.element.isConnected);
