/*
 * Shows who may message, poke, tag or look up the player, and lets them change it. `draw` loads
 * the settings and lays out the page, and the birthday and tag sections then load into slots of
 * their own. Choices collect in a draft that goes to the server on Save. The player's age group
 * decides which choices appear, which are disabled and what is sent.
 */
import type { AccessRights } from '../../../common/social/people';
import type { ParentSwitch, Privacy } from '../../../common/social/self';
import { h } from '../../elements';
import { loadMe } from '../frame/account';
import { errText, note } from '../frame/notes';
import { soundBtn, subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { birthdaySec } from './birthday';
import { type Choice, choiceRow } from './choice-row';
import { tagReviewSec } from './tag-review';

/**
 * Shared by the rows below; `as const` keeps each value a literal type, which the typed choices
 * need.
 */
const FRIENDS = { value: 'friends', text: '👫 Friends' } as const;
const REQUESTS = { value: 'requests', text: '📨 Friends + requests' } as const;
const NOBODY = { value: 'nobody', text: '🚫 Nobody' } as const;

/** Who may reach the player, and see what. */
export const privacyView: View = {
  tab: 'me',
  async draw(panel) {
    const { body } = panel;
    body.append(subHead(panel, '🔒 Privacy'));
    const reply = await panel.call('/social/privacy');
    if (!panel.shows('privacy')) return;
    if (!reply.ok) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    const { privacy, access, parent } = reply.j;
    // Empty slots hold the places, so the order on the page doesn't depend on which request
    // answers first.
    const birthday = h('div', { class: 'vs-slot' });
    const tags = h('div', { class: 'vs-slot' });
    // The card gets a copy of the settings as its draft, so presses leave the reply's own object
    // unchanged.
    body.append(
      choicesCard(panel, { ...privacy }, access?.age),
      h('p', {
        class: 'vs-hint',
        text: 'Blocking still works on top of these. Grown-ups and mods can always see reports.',
      }),
      h(
        'div',
        { class: 'vs-row' },
        leads(panel, 'muted', '🔇 Muted in my feed'),
        leads(panel, 'theme', '🌓 Dark mode'),
        soundBtn(panel),
      ),
      birthday,
      tags,
    );
    // Needs both the kid age group and switches in the reply; it lands below the two slots.
    if (access?.age === 'kid' && parent) body.append(parentCard(panel, parent));
    // Not awaited, so the rest of the page is ready while these two are still loading.
    void birthdaySec(panel, birthday);
    void tagReviewSec(panel, tags);
  },
};

const leads = (panel: Panel, view: 'muted' | 'theme' | 'parent', text: string) =>
  h('button', { type: 'button', text, on: { click: () => panel.show(view) } });

/**
 * Builds the card around `draft`, which its handlers change in place. Without a known age it is
 * neither kid nor teen: no message requests are offered, and the choice of who sees details is
 * open.
 */
function choicesCard(panel: Panel, draft: Privacy, age: AccessRights['age'] | undefined) {
  const [isKid, isTeen] = [age === 'kid', age === 'teen'];
  // Ties one row to one field of the draft. The key's type limits the choices to values of that
  // field, so the poke row can't be given “requests”.
  const row = <Key extends 'msg' | 'poke' | 'tag' | 'see'>(
    key: Key,
    label: string,
    choices: Choice<Privacy[Key]>[],
  ) =>
    choiceRow<Privacy[Key]>(label, choices, draft[key], (value) => {
      draft[key] = value;
    }).el;
  const hint = (text: string) => h('p', { class: 'vs-hint', text });

  const hide = h('input', { type: 'checkbox', class: 'vs-switch', checked: draft.hide_online });
  hide.onchange = () => {
    draft.hide_online = hide.checked;
  };
  const status = h('span', { class: 'vs-hint', 'aria-live': 'polite' });
  const save = h('button', {
    type: 'button',
    class: 'vs-gold',
    'data-act': 'savePrivacy',
    text: 'Save',
  });
  save.onclick = async () => {
    // A kid's choice of who sees details is disabled, so `see` is left out of what is sent; for
    // others it is put back in.
    const { see, ...own } = draft;
    save.disabled = true;
    const reply = await panel.call('/social/privacy', {
      method: 'POST',
      body: isKid ? own : { ...own, see },
    });
    save.disabled = false;
    status.className = reply.ok ? 'vs-ok' : 'vs-err';
    status.textContent = reply.ok ? 'Saved!' : errText(reply);
    // The head shows the player's face, so their record is not missing meanwhile.
    if (reply.ok) await loadMe(panel);
  };
  return h(
    'div',
    { class: 'vs-card' },
    row('msg', 'Who can message me', isTeen ? [FRIENDS, REQUESTS, NOBODY] : [FRIENDS, NOBODY]),
    isTeen &&
      hint(
        'Requests: people 13+ who aren’t your friends can send you one message. It waits in Message requests until you Accept or Delete it.',
      ),
    row('poke', 'Who can poke me', [FRIENDS, NOBODY]),
    row('tag', 'Who can tag me', [FRIENDS, NOBODY]),
    row('see', 'Who can see my profile details', [
      { value: 'everyone', text: '🌍 Everyone', disabled: isKid },
      { value: 'friends', text: '👫 Friends only', disabled: isKid },
    ]),
    isKid && hint('🔒 Under 13, only friends can see your details.'),
    h('label', { class: 'vs-tick' }, hide, ' Hide when I’m online'),
    h('div', { class: 'vs-row' }, save, status),
  );
}

/**
 * Shows the parent's switches as plain words without controls; the button below leads to the view
 * for parent settings.
 */
function parentCard(panel: Panel, switches: ParentSwitch[]): HTMLElement {
  return h(
    'div',
    { class: 'vs-card' },
    h('h3', { text: '👪 Set by your parent' }),
    h(
      'div',
      { class: 'vs-list' },
      switches.map(({ label, on }) =>
        h(
          'div',
          { class: 'vs-item' },
          h('span', { class: 'vs-words', text: label }),
          h('span', { class: 'vs-pill', text: on ? '✔ On' : '✖ Off' }),
        ),
      ),
    ),
    h('p', { class: 'vs-hint', text: 'Only a parent can change these.' }),
    leads(panel, 'parent', '👪 Parent settings'),
  );
}
