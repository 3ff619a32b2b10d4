/*
 * Builds the parent's half of the page: notes about deleted accounts, the form that links a kid,
 * and the list of cards. The form does not know the list; it hands each newly linked kid to `add`,
 * which puts a card on top without drawing the page again. From then on a card looks after itself.
 */
import { cleanCode, isWholeCode, showCode } from '../../../common/social/parent-code';
import type { LinkedKid, ParentMe } from '../../../common/social/parents';
import { h } from '../../elements';
import { note } from '../frame/notes';
import { kidCard } from './kid-card';
import type { ParentOptions } from './parent-page';
import { ago, errText } from './texts';

/** What a grown-up sees: a field to link a kid, and a card for each that is. */
export function parentSide(
  { kids = [], gone = [] }: ParentMe,
  options: ParentOptions,
): HTMLElement[] {
  const { call } = options;
  const list = h(
    'div',
    { class: 'vs-kids' },
    kids.length > 0
      ? kids.map((kid) => kidCard(call, kid))
      : note('No kids linked yet.', 'vs-empty'),
  );
  const add = (kid: LinkedKid) => {
    // The note stands in the list only while there are no kids, so the first card has to replace
    // it.
    list.querySelector(':scope > .vs-empty')?.remove();
    // A kid that was linked before shows once.
    for (const card of list.querySelectorAll<HTMLElement>(':scope > [data-kid]')) {
      // Names are compared in code and not put into the selector, where special characters would
      // need escaping.
      if (card.dataset.kid === kid.username) card.remove();
    }
    list.prepend(kidCard(call, kid));
  };
  const deleted = gone.map(({ username, at }) =>
    note(
      `⚠️ @${username} deleted their account ${ago(at)}. A new one has none of your settings: link it, too.`,
      'vs-err',
    ),
  );
  return [...deleted, linkCard(options, add), list];
}

function linkCard(
  { call, code, onLinked }: ParentOptions,
  add: (kid: LinkedKid) => void,
): HTMLElement {
  // A code that came with the link fills the field in its readable form, but only if it is whole;
  // part of one is not offered.
  const given = cleanCode(code);
  const field = h('input', {
    'data-act': 'parentCode',
    // Room for the whole link, which carries the code too.
    maxlength: 300,
    placeholder: 'abcde-fghjk',
    'aria-label': 'Code from your kid’s account',
    autocomplete: 'off',
    autocapitalize: 'off',
    spellcheck: 'false',
    value: isWholeCode(given) && showCode(given),
  });
  const adult = h('input', { type: 'checkbox', 'data-act': 'parentAdult' });
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const link = h('button', {
    type: 'submit',
    class: 'vs-gold',
    'data-act': 'linkKid',
    text: 'Link',
  });

  const send = async (event: Event) => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    const typed = cleanCode(field.value);
    link.disabled = true;
    const reply = await call('/parent/link', {
      method: 'POST',
      body: { code: isWholeCode(typed) ? typed : field.value, adult: adult.checked },
    });
    link.disabled = false;
    result.className = `vs-note ${reply.ok ? 'vs-ok' : 'vs-err'}`;
    result.textContent = reply.ok ? reply.j.text : errText(reply);
    // After a refusal the field and the tick stay, so the parent can correct the code without
    // starting over.
    if (!reply.ok) return;
    field.value = '';
    adult.checked = false;
    // The host hears of the link before the card is added, and can drop the code it had kept.
    onLinked?.();
    add(reply.j.kid);
  };

  return h(
    'form',
    { class: 'vs-card', on: { submit: send } },
    h('h3', { text: '👪 Parent' }),
    h('p', {
      text: 'Link your kid’s account to this one. On your kid’s account: Social → Me → 👪 Parent → “Make a code for my parent”. Then type the code here.',
    }),
    field,
    h(
      'label',
      { class: 'vs-tick' },
      adult,
      h('span', { text: 'I’m this kid’s parent or guardian, and 18 or older.' }),
    ),
    link,
    result,
  );
}
