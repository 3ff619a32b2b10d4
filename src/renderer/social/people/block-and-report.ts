import { h } from '../../elements';
import { cancelRow, closeLayer, dialog } from '../frame/dialogs';
import { errText } from '../frame/notes';
import { reportForm } from '../frame/report-form';
import type { Panel } from '../panel';

/** Asks before a person is blocked. */
export function block(panel: Panel, username: string): void {
  const press = async () => {
    const reply = await panel.call('/social/friends/block', { method: 'POST', body: { username } });
    // The player may have closed this and opened something else meanwhile.
    if (box.isConnected) closeLayer(panel);
    // What they wrote does not wait to be read any more.
    if (reply.ok) void panel.badges();
    await (reply.ok ? panel.show('friends') : panel.render(errText(reply)));
  };
  const box = dialog(
    panel,
    `Block @${username}?`,
    h('p', {
      text: 'They can’t see your profile, send you messages or friend requests. You won’t see theirs either. You can unblock later in Friends.',
    }),
    cancelRow(
      panel,
      h('button', {
        type: 'button',
        class: 'vs-red',
        'data-act': 'doBlock',
        text: 'Block',
        on: { click: press },
      }),
    ),
  );
}

/** Reports a person from a chat or a profile, or one message of a one-to-one chat. */
export function report(
  panel: Panel,
  username: string,
  kind: 'user' | 'profile' | 'message',
  messageId?: number,
): void {
  reportForm(panel, {
    title: kind === 'message' ? 'Report this message' : `Report @${username}`,
    extra: 'Also block them',
    send: (words) =>
      panel.call('/social/report', {
        method: 'POST',
        body: { username, kind, message_id: messageId, ...words },
      }),
    after({ block }) {
      if (block) void panel.show('friends');
    },
  });
}
