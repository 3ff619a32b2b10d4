/*
 * Lets the player choose who sees a new post, and opens a dialog for picking one of their groups.
 * The picker holds a single Audience, and show is the one place that replaces it and repaints the
 * chips. A tap goes through set, which also calls changed, while reset and restore go straight to
 * show and so do not report a change. The composer gets the choice in two forms: body for the
 * request and read for keeping it.
 */
import type { Privacy } from '../../../common/social/feed';
import { h } from '../../elements';
import { cancelRow, closeLayer, dialog } from '../frame/dialogs';
import { errText, note } from '../frame/notes';
import type { Panel } from '../panel';

/** Who sees a post: its sign and name. */
export const PRIV = {
  friends: ['👫', 'Friends'],
  group: ['👥', 'Group'],
  me: ['🔒', 'Only me'],
} as const;

interface GroupChoice {
  id: number;
  name: string;
}

/**
 * When a group is set it wins over privacy, both for the lit chip and in what is sent.
 */
export interface Audience {
  privacy: Privacy;
  group?: GroupChoice;
}

interface PrivacyPicker {
  el: HTMLElement;
  body(): { group_id: number } | { privacy: Privacy };
  reset(): void;
  read(): Audience;
  restore(audience: Audience): void;
}

/** Chooses who sees a new post. The lit chip is always what will be sent. */
export function privacyPicker(panel: Panel, changed?: () => void): PrivacyPicker {
  // These players get no group chip, and restore turns a kept group into 'me' for them.
  const isKid = panel.state.access?.age === 'kid';
  let audience: Audience = { privacy: 'friends' };

  const chips = (Object.keys(PRIV) as (keyof typeof PRIV)[])
    .filter((key) => key !== 'group' || !isKid)
    .map((key) => {
      // Tapping the group chip changes nothing yet. The audience is set only once a group is
      // picked, so leaving the dialog keeps the earlier choice.
      const choose = () =>
        key === 'group'
          ? pickGroup(panel, (group) => set({ privacy: 'friends', group }))
          : set({ privacy: key });
      const chip = h('button', {
        type: 'button',
        class: 'vs-chip',
        role: 'radio',
        on: { click: choose },
      });
      return { key, chip };
    });
  const el = h(
    'div',
    { class: 'vs-priv', role: 'radiogroup', 'aria-label': 'Who sees it' },
    h('span', { class: 'vs-hint vs-all', text: 'Who sees it:' }),
    chips.map(({ chip }) => chip),
    isKid && h('span', { class: 'vs-hint', text: 'Under 13: Friends or Only me.' }),
  );

  function show(next: Audience): void {
    audience = next;
    const lit = next.group ? 'group' : next.privacy;
    for (const { key, chip } of chips) {
      const [icon, name] = PRIV[key];
      // The group chip bears the name of the picked group. Without one, or when its name is empty,
      // it falls back to "Group".
      chip.textContent = `${icon} ${(key === 'group' && next.group?.name) || name}`;
      chip.setAttribute('aria-checked', key === lit ? 'true' : 'false');
    }
  }
  function set(next: Audience): void {
    show(next);
    changed?.();
  }
  // The chips are made without text or checked state; this first call gives them both.
  show(audience);
  return {
    el,
    // With a group, only its id goes out. The 'friends' stored beside it is never sent.
    body: () => (audience.group ? { group_id: audience.group.id } : { privacy: audience.privacy }),
    reset: () => show({ privacy: 'friends' }),
    read: () => audience,
    // Whoever may post to no group any more has not written it for all friends.
    restore: (kept) => show(isKid && kept.group ? { privacy: 'me' } : kept),
  };
}

async function pickGroup(panel: Panel, choose: (group: GroupChoice) => void): Promise<void> {
  const loading = note('Loading your groups…');
  const cancel = cancelRow(panel);
  // The dialog opens before the request, so there is something to see and to cancel while it runs.
  // The loading note is later replaced by the choices or by a reason.
  dialog(panel, '👥 Post to which group?', loading, cancel);
  const reply = await panel.call('/social/groups');
  if (!reply.ok || reply.j.note) {
    loading.replaceWith(reply.ok ? note(String(reply.j.note)) : note(errText(reply), 'vs-err'));
    return;
  }
  // A missing status counts as member and a missing can_post as allowed; only another status or an
  // explicit false takes a group out.
  const groups = (reply.j.groups ?? []).filter(
    ({ status, can_post }) => (status ?? 'member') === 'member' && can_post !== false,
  );
  if (groups.length === 0) {
    loading.replaceWith(note('Join or make a group first.'));
    return;
  }
  loading.replaceWith(
    h(
      'div',
      { class: 'vs-postmenu' },
      groups.map(({ id, name }) => {
        // The dialog closes first, so the chips are repainted and changed runs with the picker
        // already gone.
        const pick = () => {
          closeLayer(panel);
          choose({ id, name });
        };
        return h('button', {
          type: 'button',
          class: 'vs-choice',
          text: `👥 ${name}`,
          on: { click: pick },
        });
      }),
    ),
  );
}
