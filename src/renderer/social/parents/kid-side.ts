/*
 * Builds the kid's half of the parents' page from one `ParentMe`: its switches to read, the
 * parents linked, and, if the server allows it, a card that makes a code. Nothing here changes a
 * setting. Only the code card talks to the server, and it does so on a press, replacing what the
 * press before had shown.
 */
import type { ParentMe } from '../../../common/social/parents';
import { type Feature, SWITCHES } from '../../../common/social/switches';
import { button, h } from '../../elements';
import { note } from '../frame/notes';
import type { ParentOptions } from './parent-page';
import { errText } from './texts';

/** What a kid sees: what is on, who its parents are, and how to link one. */
export function kidSide(
  { works = {}, parents = [], can_link }: ParentMe,
  options: ParentOptions,
): HTMLElement[] {
  const rows = SWITCHES.map(([key, label]) => {
    // Shows what works and not what was set. The ending is cut to find the entry, `friends_ok`
    // becoming `friends`, and a missing one counts as off.
    const on = works[key.replace('_ok', '') as Feature] === true;
    return h(
      'li',
      { 'data-key': key },
      h('span', { text: label }),
      h('b', { class: on ? 'vs-on' : 'vs-off', text: on ? '✅ On' : '⛔ Off' }),
    );
  });
  // A parent is listed even before the check, with a remark, so the kid sees who has asked for the
  // link.
  const linked = parents.map(({ display_name, username, verified }) =>
    h(
      'p',
      null,
      h('b', { text: display_name }),
      ` @${username}${verified ? '' : ' · waiting for a check'}`,
    ),
  );
  return [
    h(
      'section',
      { class: 'vs-card' },
      h('h3', { text: '👪 My parent settings' }),
      h('p', {
        text: 'A parent or guardian sets these for your account. You can see them here, but only a parent can change them.',
      }),
      h('ul', { class: 'vs-setlist' }, rows),
    ),
    h(
      'section',
      { class: 'vs-card' },
      h('h3', { text: 'Parents linked' }),
      linked.length > 0 ? linked : note('No parent linked yet.'),
    ),
    ...(can_link ? [codeCard(options)] : []),
  ];
}

function codeCard({ call, copy }: ParentOptions): HTMLElement {
  const output = h('div', { class: 'vs-codebox', 'aria-live': 'polite' });
  const make = button(
    'Make a code for my parent',
    async () => {
      const reply = await call('/parent/code', { method: 'POST', body: {} });
      // Old code or old error goes first, so only the outcome of the latest press is on show.
      output.replaceChildren();
      if (!reply.ok) {
        output.append(note(errText(reply), 'vs-err'));
        return;
      }
      const { code, show, link } = reply.j;
      // The readable form is what the kid sees and reads out; the plain code is kept in
      // `data-code`.
      output.append(
        h('strong', { class: 'vs-code', 'data-code': code, text: show }),
        h('p', {
          text: 'Your parent signs in to their OWN account, opens Social → Me → 👪 Parent, and types this code. It works once, for 30 minutes.',
        }),
      );
      // Only a host that can copy gets the button, as `copy` is optional.
      if (copy) output.append(copyButton(copy, link));
      output.scrollIntoView({ block: 'nearest' });
    },
    'vs-gold',
  );
  make.dataset.act = 'makeCode';
  return h(
    'section',
    { class: 'vs-card' },
    h('h3', { text: 'Link a parent' }),
    h('p', {
      text: 'Only give this code to your parent or guardian, in person. Never post it.',
    }),
    make,
    output,
  );
}

function copyButton(copy: NonNullable<ParentOptions['copy']>, link: string): HTMLElement {
  const made = h('button', { type: 'button', text: '🔗 Copy the link' });
  made.onclick = async () => {
    // The host may answer at once or with a promise, and `await` takes both. The button's own text
    // reports the outcome, and it can be pressed again.
    made.textContent = (await copy(link)) ? '✔ Link copied' : 'Could not copy';
  };
  return made;
}
