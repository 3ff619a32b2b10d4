import { pickFriends } from '../frame/pick-friends';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';

/** Else it is paused. */
export const KID_FRIENDS =
  'Is one of them a younger kid? Then everyone in the chat must be their friend.';

/** Starts a group chat with friends. */
export function newChat(panel: Panel): Promise<void> {
  return pickFriends(panel, {
    title: '✏️ New group chat',
    label: 'Start chat',
    hint: KID_FRIENDS,
    withName: true,
    async onPick(usernames, name) {
      const body = { name, usernames };
      const reply = await sendOnce(panel, '/social/chat', body, '/social/inbox', async (inbox) => {
        const id = Math.max(0, ...(inbox.chats ?? []).map((chat) => chat.id ?? 0));
        const { j: newest } = await panel.call(`/social/chat/${id}`);
        const others = newest.members?.filter(({ me }) => !me).map(({ username }) => username);
        // Another chat may have the same name, and words for these friends do not belong there.
        const isIt = newest.name === name && `${others?.sort()}` === `${[...usernames].sort()}`;
        return isIt ? { id } : null;
      });
      if (!reply.ok) return reply;
      await panel.show('gchat', reply.j.id);
      return undefined;
    },
  });
}
