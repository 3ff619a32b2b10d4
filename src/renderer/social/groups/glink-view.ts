/*
 * Shows the group behind an invitation link, with its rules and a button to join it. The code is
 * kept in the state, and drawing asks the server about it; a viewer who is already a member is
 * sent on to the group itself.
 */
import { button, h } from '../../elements';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { forgetLink } from './group-link';
import { membersText } from './group-row';
import { joinGroup, rulesBox } from './join';

/** The group that somebody has sent a link to. */
export const glinkView: View = {
  // Opening the screen without a code leaves the last one in place.
  keep(state, code) {
    if (code) state.glink = String(code);
  },
  draw: (panel) => renderGlink(panel, panel.state.glink ?? ''),
};

async function renderGlink(panel: Panel, code: string): Promise<void> {
  forgetLink();
  const { body, state } = panel;
  // Encoded so that the code stays one piece of the path: "a/b" becomes "a%2Fb". Joining uses the
  // same path with "/join" behind it.
  const path = `/social/group-link/${encodeURIComponent(code)}` as const;
  const reply = await panel.call(path);
  // A second link may have been opened during the wait; its own drawing fills the screen then.
  if (!panel.shows('glink') || state.glink !== code) return;
  const back = subHead(panel, '', 'groups');
  if (!reply.ok) {
    body.append(back, note(errText(reply), 'vs-err'));
    return;
  }
  const answer = reply.j;
  const { group, joined, can_join, member_approval, rules, questions } = answer;
  if (joined) {
    // This screen is still being painted, and the next one waits for that.
    void panel.show('group', group.id);
    return;
  }
  // The reply has these beside the group, while joinGroup takes them in one object.
  const record = { ...group, rules, questions, member_approval };
  const join = () => joinGroup(panel, group.id, 'join', record, `${path}/join`);
  body.append(
    h(
      'section',
      { class: 'vs-card vs-groupcard' },
      back,
      h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '👥' }),
      h('h3', { text: group.name }),
      group.about && h('p', { text: group.about }),
      h('small', {
        text: membersText(group.members) + (member_approval ? ' · mods approve new members' : ''),
      }),
      rulesBox(rules),
      can_join
        ? button(member_approval ? 'Ask to join' : 'Join group', join, 'vs-gold')
        : note('You can’t join this group.'),
    ),
  );
}
