import type { Panel } from '../panel';
import { reportForm } from './report-form';

type ReportKind = 'post' | 'comment' | 'group' | 'group_message' | 'chat_message' | 'game';

/** Reports what somebody made or wrote. `what` ends the title: "this post", or a game's name in quotes. */
export function report2(
  panel: Panel,
  kind: ReportKind,
  id: string | number,
  what: string,
  username?: string | null,
): void {
  const extra = username ? `Also block @${username}` : 'Also block them';
  reportForm(panel, {
    title: `Report ${what}`,
    extra: kind === 'group' ? 'Also leave the group' : extra,
    send: (words) => panel.call('/social/report', { method: 'POST', body: { kind, id, ...words } }),
    after({ block }) {
      if (block) void moveAway(panel, kind);
    },
  });
}

/** Off the screen where the person still stands. */
function moveAway(panel: Panel, kind: ReportKind): Promise<void> {
  const { state } = panel;
  if (kind === 'chat_message') return panel.show('gchat', state.chat);
  if (kind === 'group') return panel.show('groups');
  return state.view === 'group' ? panel.show('group', state.group) : panel.show('feed');
}
