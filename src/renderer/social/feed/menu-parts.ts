import { sendToChat } from '../messages/send-to-chat';
import type { Panel } from '../panel';

/** Dialogs of other areas that a post's menu opens. One that stands is imported here; null leaves it out. */
interface MenuParts {
  /** Chooses a chat to send a post or game to; `what` names it. */
  sendToChat: ((panel: Panel, kind: 'post' | 'game', id: number, what: string) => unknown) | null;
}

export const menuParts: MenuParts = {
  sendToChat: (panel, kind, id, name) => sendToChat(panel, { kind, id, name }),
};
