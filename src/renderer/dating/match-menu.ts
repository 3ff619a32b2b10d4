/*
 * Offers the actions on a match beyond writing: befriend, report, unmatch and block. The menu is
 * itself a question of the overlay, and an entry closes it before opening the next one.
 * Befriending and unmatching follow the same course from there: confirm, ask the server, close the
 * question, flash the outcome.
 */
import { h } from '../elements';
import { type Dating, errText, type OpenMatch, press } from './overlay';
import { blockDlg, reportDlg } from './safety';

/** What else there is to do with a match. */
export function chatMenu(dating: Dating, match: OpenMatch): void {
  const { other } = match;
  const toMatches = () => dating.show('matches');
  // 'Cancel' passes an empty act, since the closing is already done here.
  const line = (text: string, act: () => void, look = '') =>
    press(
      text,
      () => {
        dating.closeDlg();
        act();
      },
      look,
    );
  dating.dlg(
    '',
    [
      line('👋 Add friend on Vellumo', () => friendDlg(dating, match)),
      line(`⚑ Report ${other.name}`, () => reportDlg(dating, other, 'chat', toMatches)),
      line('💔 Unmatch', () => unmatchDlg(dating, match)),
      line('🚫 Block', () => blockDlg(dating, other, toMatches), 'vd-warn'),
      line('Cancel', () => {}),
    ],
    'vd-menu',
  );
}

export function friendDlg(dating: Dating, { id, other }: OpenMatch): void {
  dating.confirm(
    'Add friend on Vellumo',
    [
      h('p', { text: `Add ${other.name} as a friend on Vellumo?` }),
      h('p', {
        class: 'vd-hint',
        text: 'They get a normal Vellumo friend request from your account, so they’ll see your Vellumo name and profile. If they accept, you’re friends there too. You can remove a friend any time.',
      }),
    ],
    ['Send request', 'vd-gold'],
    async () => {
      // A failed request needs no catch, because `ask` answers it as a reply that is not ok. The
      // question therefore closes either way and the notice tells which it was.
      const reply = await dating.ask(`matches/${encodeURIComponent(id)}/friend`, 'POST');
      dating.closeDlg();
      dating.flash(reply.ok ? reply.j.text : errText(reply));
    },
  );
}

function unmatchDlg(dating: Dating, { id, other }: OpenMatch): void {
  const text =
    'Your chat is deleted for both of you and you won’t see each other in Dating again. This can’t be undone.';
  dating.confirm(`Unmatch ${other.name}?`, [h('p', { text })], ['Unmatch', 'vd-red'], async () => {
    const reply = await dating.ask(`matches/${encodeURIComponent(id)}/unmatch`, 'POST');
    dating.closeDlg();
    // Has to come before the notice. Drawing a view replaces everything in the box, so a notice
    // flashed first would vanish with the chat. On failure the chat stays open and the notice
    // carries the error.
    if (reply.ok) dating.show('matches');
    dating.flash(reply.ok ? reply.j.text : errText(reply));
  });
}
