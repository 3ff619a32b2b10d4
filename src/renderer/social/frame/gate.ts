import type { SocialConfig } from '../../../common/social/config';
import { PARENTS_URL } from '../../../common/social/outside';
import type { AccessRights } from '../../../common/social/people';
import { h } from '../../elements';
import type { Panel } from '../panel';
import type { PanelState } from '../state';
import { acceptInvite } from './invite';
import { errText } from './notes';
import { openPage } from './open-page';

/** What stands between the account and other people: its age is not known, or a parent has to say yes. */
export function gateOf({ access }: PanelState): 'age' | 'friends' | null {
  if (!access) return null;
  if (access.age === 'unknown') return 'age';
  return access.friends ? null : 'friends';
}

export type Rights = (string | boolean | undefined)[];

/** What an account may do, to tell whether a parent has changed it. */
export function rightsOf({
  access,
  cfg,
}: {
  access: Partial<AccessRights> | null;
  cfg?: SocialConfig | null;
}): Rights {
  const { age, friends, messages, pokes, groups } = access ?? {};
  return [age, friends, messages, pokes, groups, cfg?.media];
}

/** Stands in the place of a screen that is held back; null when none is. */
export function gateCard(panel: Panel): HTMLElement | null {
  const gate = gateOf(panel.state);
  if (!gate) return null;
  return gate === 'age' ? ageCard(panel) : grownUpCard(panel);
}

/** Asks how old the player is. `answered` runs after the answer. */
export function ageCard(panel: Panel, answered?: () => unknown): HTMLElement {
  const answer = (text: string, act: string, over13: boolean, kind = '') =>
    h('button', {
      type: 'button',
      class: kind,
      'data-act': act,
      text,
      on: {
        async click() {
          await setAge(panel, over13);
          await answered?.();
        },
      },
    });
  return h(
    'section',
    { class: 'vs-card vs-gate' },
    h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '🎂' }),
    h('h3', { text: 'Before you add friends' }),
    h('p', { text: 'How old are you? (This keeps chat safe for younger kids.)' }),
    h(
      'div',
      { class: 'vs-row vs-even' },
      answer("I'm 13 or older", 'age13', true, 'vs-gold'),
      answer("I'm under 13", 'ageKid', false),
    ),
  );
}

function grownUpCard(panel: Panel): HTMLElement {
  return h(
    'section',
    { class: 'vs-card vs-gate' },
    h('button', {
      type: 'button',
      class: 'vs-sm',
      'data-act': 'openParent',
      text: '👪 Parent settings',
      on: { click: () => panel.show('parent') },
    }),
    h('h3', { text: '👪 Ask a grown-up' }),
    h('p', {
      text: 'Friends and messages are off for your account until a parent turns them on. You can still make games and share them with a parent’s help.',
    }),
    h('button', {
      type: 'button',
      'data-act': 'parentLink',
      text: 'For parents: how to turn on Friends',
      on: { click: () => openPage(panel, PARENTS_URL) },
    }),
  );
}

/** Answers the age question. */
async function setAge(panel: Panel, over13: boolean): Promise<void> {
  const reply = await panel.call('/social/age', { method: 'POST', body: { over13 } });
  if (reply.ok) {
    panel.state.access = reply.j.access;
    // A choice there keeps the screen below from being drawn, and this dialog waits for that.
    panel.state.chosenIn = null;
  }
  if (reply.ok && panel.state.invite) await acceptInvite(panel, panel.state.invite);
  else await panel.render(reply.ok ? null : errText(reply));
}
