import { pickFriends } from '../frame/pick-friends';
import type { Panel } from '../panel';

/** Starts a group chat with friends. */
export function newChat(panel: Panel): Promise<void> {
  return pickFriends(panel, {
    title: '✏️ New group chat',
    label: 'Start chat',
    withName: true,
    async onPick(usernames, name) {
      const reply = await panel.call('/social/chat', { method: 'POST', body: { name, usernames } });
      if (!reply.ok) return reply;
      await panel.show('gchat', Number(reply.j.id));
      return undefined;
    },
  });
}
