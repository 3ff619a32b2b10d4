import { addItem } from '../chat';
import { button, h } from '../elements';
import { openSettings } from '../settings';
import { state } from '../state';
import { buy } from './wallet';
import { money } from './wallet-texts';

const PACKS_SHOWN = 2;

/** The card in the chat that says how a grown-up can add Build Credits. */
export function addOutOfCredits(text: string): void {
  const packs = state.packs
    .slice(0, PACKS_SHOWN)
    .map(({ id, label }) => button(label, () => buy({ pack: id })));
  addItem(
    h(
      'div',
      { class: 'card' },
      h('p', { text: `⚠️ ${text}` }),
      h('p', { class: 'note', text: howToGoOn() }),
      h('div', { class: 'row' }, button('See plans', openSettings, 'gold'), ...packs),
    ),
  );
}

function howToGoOn(): string {
  const { plans, packs, costRate } = state;
  const offers = plans.map(
    ({ name, price_usd, credit_usd }) =>
      `${name} ${money(price_usd, costRate)} → ${money(credit_usd, costRate)}`,
  );
  const monthly = offers.length > 0 ? ` (${offers.join(', ')} of Credits each month)` : '';
  const once = packs.length > 0 ? ', or buy a one-time pack (not a subscription)' : '';
  return `A grown-up can pick a monthly plan${monthly}${once}.`;
}
