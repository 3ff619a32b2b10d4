/*
 * Shows the form that makes a group or edits one, and saves it. Before an edit is saved, toSave
 * fetches the group again and joins the viewer's changes with those made elsewhere; a clash keeps
 * the form open with a message, and a second press saves over it. The choices of icon, colour and
 * privacy live in local variables that the buttons change, while name and about are read from
 * their inputs on saving.
 */
import {
  GROUP_ABOUT_CHARS,
  GROUP_NAME_CHARS,
  type GroupDetail,
  type GroupPrivacy,
} from '../../../common/social/groups';
import { COLORS, GROUP_EMOJI } from '../../../common/social/people';
import { button, h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';
import { clashText, joinEdits } from './edits';

type Fields = Pick<GroupDetail, 'name' | 'about' | 'avatar' | 'privacy'>;
type Edited = Fields & Pick<GroupDetail, 'id'>;

/**
 * Worded to fit into the sentence of clashText, as in "somebody else changed the name and the
 * icon".
 */
const FIELD_NAMES: Record<keyof Fields, string> = {
  name: 'the name',
  about: 'what it is about',
  avatar: 'the icon',
  privacy: 'who can join',
};

/**
 * Brings a group into one fixed shape. joinEdits compares values by their JSON, where {c: 1, e: 2}
 * and {e: 2, c: 1} differ, so the order of `c` and `e` and the zeros for missing ones matter.
 */
const fieldsOf = ({ name, about, avatar: { c = 0, e = 0 }, privacy }: Fields): Fields => ({
  name,
  about,
  privacy,
  avatar: { c, e },
});

const PRIVACY: [GroupPrivacy, string][] = [
  ['open', 'Open: people 13+ can find and join it'],
  ['invite', 'Invite only'],
];

/** Makes a group, or changes one. A kid's is invite only. */
export function groupDialog(panel: Panel, group: Edited | null, kid: boolean): void {
  // A copy, so that picking an icon and then pressing Cancel leaves the group's own avatar as it
  // was.
  const avatar = { c: 0, e: 0, ...group?.avatar };
  // Comes before the group's own value: for a kid even an open group is saved as invite only, and
  // no radio buttons are shown that could change it.
  let privacy: GroupPrivacy = kid ? 'invite' : (group?.privacy ?? 'open');

  const name = h('input', {
    type: 'text',
    maxlength: GROUP_NAME_CHARS,
    value: group?.name ?? '',
    placeholder: 'Group name',
    'aria-label': 'Group name',
  });
  const about = h('textarea', {
    rows: 2,
    maxlength: GROUP_ABOUT_CHARS,
    placeholder: 'What is the group about?',
    'aria-label': 'About',
  });
  about.value = group?.about ?? '';

  // What is kept is the place in GROUP_EMOJI, not the emoji, so the order of that list matters.
  const icons = picks(
    GROUP_EMOJI.map((emoji) => ({ text: emoji, 'aria-label': `Icon ${emoji}` })),
    avatar.e,
    (e) => {
      avatar.e = e;
    },
  );
  const colours = picks(
    COLORS.map((bg, at) => ({ bg, 'aria-label': `Colour ${at + 1}` })),
    avatar.c,
    (c) => {
      avatar.c = c;
    },
  );
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });

  // What the viewer's changes are measured against; null for a new group, which then skips the
  // comparison.
  let shown = group && fieldsOf(group);
  /** The form's fields; null when they clash with what somebody else has saved since. */
  const toSave = async (): Promise<Fields | null> => {
    const edited = { name: name.value, about: about.value, avatar, privacy };
    const reply = group && (await panel.call(`/social/groups/${group.id}`));
    // Whatever is wrong there, saving tells it.
    if (!shown || !reply?.ok || !reply.j.group) return edited;
    const now = fieldsOf(reply.j.group);
    // If the viewer turns "Cats" into "Cool cats" while another changes the about text, both
    // changes are saved. If the other has made the name "Cat fans", the name clashes and nothing
    // is sent.
    const { joined, clashes, seen } = joinEdits(shown, fieldsOf(edited), now);
    if (clashes.length === 0) return joined;
    // From here on "Cat fans" counts as seen, so the next press saves "Cool cats", unless the name
    // has been changed yet again.
    shown = seen;
    problem.textContent = clashText(clashes.map((field) => FIELD_NAMES[field]));
    return null;
  };

  const save = async () => {
    problem.textContent = '';
    const body = await toSave();
    if (!body) return;
    const path = group ? (`/social/groups/${group.id}/update` as const) : '/social/groups';
    // The last function looks through a list of groups for the one this form has already made. The
    // name is compared trimmed, so " Cats " finds "Cats".
    const reply = await sendOnce(panel, path, body, '/social/groups', ({ groups }) => {
      // An older one of that name has others in it.
      const made = groups?.find(
        ({ role, members, name }) => role === 'owner' && members === 1 && name === body.name.trim(),
      );
      // An edit makes no group, so it has none to find.
      return !group && made ? { group: made } : null;
    });
    // The form stays open with all that was typed, ready for another press.
    if (!reply.ok) {
      problem.textContent = errText(reply);
      return;
    }
    closeLayer(panel);
    const made = reply.j.group;
    // An edit goes by the id it already has; only a new group needs the one in the reply.
    await panel.show('group', group?.id ?? made?.id ?? null);
  };

  dialog(
    panel,
    group ? 'Edit group' : 'Create a group',
    name,
    about,
    h('fieldset', { class: 'vs-groupicons' }, h('legend', { text: 'Icon' }), icons),
    h(
      'fieldset',
      { class: 'vs-groupicons vs-groupcolours' },
      h('legend', { text: 'Colour' }),
      colours,
    ),
    kid
      ? h('p', { class: 'vs-note', text: 'Your group is invite only: you choose who joins.' })
      : h(
          'div',
          { class: 'vs-choices', role: 'radiogroup', 'aria-label': 'Who can join' },
          PRIVACY.map(([key, text]) => {
            const choice = h('input', {
              type: 'radio',
              name: 'vs-groupprivacy',
              value: key,
              checked: key === privacy,
            });
            // Only notes the choice; toSave reads it when the form is saved.
            choice.onchange = () => {
              privacy = key;
            };
            return h('label', { class: 'vs-tick' }, choice, h('span', { text }));
          }),
        ),
    problem,
    h(
      'div',
      { class: 'vs-row vs-end' },
      button('Cancel', () => closeLayer(panel)),
      button(group ? 'Save' : 'Create', save, 'vs-gold'),
    ),
  );
}

/** One button for each look, of which one is chosen. */
function picks(
  looks: { text?: string; bg?: string; 'aria-label': string }[],
  chosen: number,
  choose: (at: number) => void,
): HTMLElement[] {
  const buttons = looks.map((look, at) => {
    const pick = h('button', { type: 'button', 'aria-pressed': String(at === chosen), ...look });
    pick.onclick = () => {
      // Goes over the whole row, so the button chosen before is released in the same step.
      for (const each of buttons) each.ariaPressed = String(each === pick);
      choose(at);
    };
    return pick;
  });
  return buttons;
}
