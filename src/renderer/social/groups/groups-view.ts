/*
 * Draws the list of the viewer's groups from one request: buttons for creating a group and for
 * events, then search and link field where finding is allowed, then invites and own groups. A note
 * in the answer replaces all of that. The last search is kept in `panel.state.groupWords`, so that
 * drawing the screen anew, as after declining an invite, can repeat it. Search and link field are
 * both built by fieldRow and differ in what they do with the typed text.
 */
import type { GroupSummary } from '../../../common/social/groups';
import { button, h } from '../../elements';
import { errText, flash, note } from '../frame/notes';
import { nBadge } from '../frame/pieces';
import { isOld } from '../frame/poll';
import type { Panel, View } from '../panel';
import { groupDialog } from './group-dialog';
import { codeIn } from './group-link';
import { groupRow } from './group-row';
import { joinGroup } from './join';

const NAME_CHARS = 24;

/** The viewer's groups, who invites them, and the ways to more. */
export const groupsView: View = {
  draw: renderGroups,
  refresh: isOld,
  // With null here, findGroups shows no results until somebody searches.
  keep(state) {
    state.groupWords = null;
  },
};

async function renderGroups(panel: Panel): Promise<void> {
  const { body } = panel;
  const reply = await panel.call('/social/groups');
  // The viewer may have left during the request, and the body would then belong to another screen.
  if (!panel.shows('groups')) return;
  if (!reply.ok) {
    body.append(note(errText(reply), 'vs-err'));
    return;
  }
  const answer = reply.j;
  if (answer.note) {
    body.append(
      h(
        'section',
        { class: 'vs-card vs-gate' },
        h('h3', { text: '👪 Ask a grown-up' }),
        h('p', { text: answer.note }),
      ),
    );
    return;
  }

  // Lists that are missing from the answer count as empty, so the code below needs no further
  // checks.
  const { can_create, can_find, kid, invites = [], groups = [] } = answer;
  const create = button('➕ Create a group', () => groupDialog(panel, null, kid), 'vs-gold');
  const events = button('📅 Events', () => panel.show('events'));
  body.append(h('div', { class: 'vs-row vs-even' }, can_create && create, events));
  // findGroups may repeat the last search before it returns, so the invites and groups below wait
  // for that request.
  if (can_find) body.append(await findGroups(panel), linkField(panel));
  else if (kid) {
    body.append(note('Ask a friend to invite you to a group. Your groups are invite only.'));
  }
  body.append(
    ...section('Invites', invites, (group) =>
      groupRow(
        panel,
        group,
        group.by && h('small', { text: `from ${group.by}` }),
        button('Join', () => joinGroup(panel, group.id, 'accept'), 'vs-sm vs-gold'),
        button('No thanks', () => decline(panel, group), 'vs-sm'),
      ),
    ),
    ...section('My groups', groups, (group) =>
      groupRow(
        panel,
        group,
        group.role !== 'member' && h('small', { text: group.role === 'owner' ? 'Owner' : 'Mod' }),
        nBadge(group.unread),
      ),
    ),
  );
  // Counts both lists, so a single invite is enough to keep this card away.
  if (invites.length + groups.length === 0) {
    const text =
      'Groups are for making and playing games together. Create one and invite your friends!';
    body.append(
      h(
        'section',
        { class: 'vs-card vs-empty' },
        h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '👥' }),
        h('p', { text }),
      ),
    );
  }
}

/**
 * An empty list gives no elements at all, so the caller can spread the result without getting a
 * bare heading.
 */
function section<Each>(title: string, list: Each[], row: (each: Each) => HTMLElement) {
  if (list.length === 0) return [];
  return [
    h('h3', { text: `${title} (${list.length})` }),
    h('div', { class: 'vs-list' }, list.map(row)),
  ];
}

/**
 * The answer is not looked at: the list is fetched again either way, and the badges follow it.
 */
async function decline(panel: Panel, { id }: GroupSummary): Promise<void> {
  await panel.call(`/social/groups/${id}/decline`, { method: 'POST', body: {} });
  await panel.render();
  await panel.badges();
}

/** A field with its button, which Enter presses, too. */
function fieldRow(
  look: {
    type: 'search' | 'text';
    class?: string;
    maxlength: number;
    placeholder: string;
    label: string;
  },
  go: { text: string; label?: string },
  run: (typed: string) => unknown,
): HTMLElement {
  // `label` is no attribute of an input, so it is taken out and given as `aria-label`; the rest
  // goes to the element as it is.
  const { label, ...field } = look;
  const input = h('input', { ...field, 'aria-label': label });
  const press = button(go.text, () => run(input.value));
  if (go.label) press.ariaLabel = go.label;
  input.onkeydown = (event) => {
    // While an input method is composing, Enter picks a word and must not send the field.
    if (event.key !== 'Enter' || event.isComposing) return;
    event.preventDefault();
    // Going through the button keeps one path for mouse and Enter.
    press.click();
  };
  return h('div', { class: 'vs-fieldrow' }, input, press);
}

/** Groups that everybody of 13 or older may join. */
async function findGroups(panel: Panel): Promise<HTMLElement> {
  const results = h('div', { class: 'vs-slot', 'aria-live': 'polite' });
  const find = async (typed: string) => {
    // "Cat Club!" becomes "CatClub". What is left needs no encoding in the query below, so
    // widening the allowed characters would call for it.
    const words = typed.replace(/[^A-Za-z0-9_]/g, '').slice(0, NAME_CHARS);
    // An empty text is kept as well and differs from null: it stands for a search without words,
    // which is repeated when the screen is drawn anew, while null means that nobody has searched.
    panel.state.groupWords = words;
    const reply = await panel.call(
      words ? `/social/groups/find?q=${words}` : '/social/groups/find',
    );
    const groups = reply.j.groups ?? [];
    // The error has to be tested first, since a failed answer without groups would otherwise read
    // as "No open groups found."
    if (!reply.ok) results.replaceChildren(note(errText(reply), 'vs-err'));
    else if (groups.length === 0) results.replaceChildren(note('No open groups found.'));
    else {
      const rows = groups.map((group) =>
        groupRow(
          panel,
          group,
          group.joined
            ? h('small', { text: 'Joined' })
            : button('Join', () => joinGroup(panel, group.id, 'join'), 'vs-sm'),
        ),
      );
      results.replaceChildren(h('div', { class: 'vs-list' }, rows));
    }
  };
  // What was found stays when the screen is drawn anew.
  if (panel.state.groupWords !== null) await find(panel.state.groupWords);
  const label = 'Find open groups';
  return h(
    'div',
    { class: 'vs-slot' },
    fieldRow(
      { type: 'search', maxlength: NAME_CHARS, placeholder: label, label },
      { text: '🔍', label: 'Search' },
      find,
    ),
    results,
  );
}

function linkField(panel: Panel): HTMLElement {
  return fieldRow(
    {
      type: 'text',
      class: 'vs-long',
      maxlength: 200,
      placeholder: 'Have a group link? Paste it here',
      label: 'Group link',
    },
    { text: 'Open' },
    (pasted) => {
      // Only the code goes on to the 'glink' screen, never the pasted address. Text without a code
      // stays in the field, with a message.
      const code = codeIn(pasted);
      if (code) return panel.show('glink', code);
      flash(panel, 'That doesn’t look like a group link.', 'vs-err');
    },
  );
}
