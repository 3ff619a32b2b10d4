import type { Plan, PlanOffer } from '../../common/wallet';
import { bvl } from '../bridge';
import { button, h, note } from '../elements';
import { change, state, watch } from '../state';
import { buy, changePlan, refreshWallet, tell } from './wallet';
import { activePlan, money, resetDate } from './wallet-texts';

/** The monthly plans, one-time packs and codes, for a grown-up. */
export function plansBox(): HTMLElement {
  const offered = h('div', { class: 'stack' });
  const ultra = h('p', {
    id: 'ultraState',
    text: '★ Ultra perks are on: priority when the server is busy, gold badge, more saved templates.',
  });
  const box = h('div', { id: 'plansBox', class: 'stack' }, offered, codeRow(), ultra);
  watch(
    () => {
      const { plan } = state;
      const mine = plan?.payment_failed ? plan : activePlan(plan);
      box.hidden = !state.signedIn;
      ultra.hidden = mine?.id !== 'ultra' || Boolean(mine.payment_failed);
      const parts = [statusLine(mine), offers(mine), cancelRow(mine), packRow()];
      offered.replaceChildren(...parts.filter((part) => part !== null));
    },
    'signedIn',
    'plan',
    'plans',
    'packs',
    'firstReset',
    'costRate',
  );
  return box;
}

const usd = (amount: number) => money(amount, state.costRate);

function statusLine(mine: Plan | null): HTMLElement {
  return h('p', { id: 'planStatus', text: planStatus(mine) });
}

function planStatus(mine: Plan | null): string {
  if (!mine) {
    return 'Monthly plans: you get Credits every month on your billing day. Unused monthly credits don’t roll over. Builds use monthly credits first, then your other Build Credits.';
  }
  if (mine.payment_failed) {
    return `Your ${mine.name} plan payment didn’t go through, so monthly credits are paused. A grown-up can fix the card from the Stripe receipt email.`;
  }
  const date = resetDate(mine);
  const left = `${usd(mine.left_usd)} of ${usd(mine.monthly_credits_usd)}`;
  const line = `Your plan: ${mine.name} · ${left} of Credits left · resets on ${date}`;
  if (mine.cancel_at_period_end) return `${line} · ends then (no more charges)`;
  return mine.next_plan_name ? `${line} · switches to ${mine.next_plan_name} on ${date}` : line;
}

function offers(mine: Plan | null): HTMLElement | null {
  if (state.plans.length === 0) return null;
  return h('ul', { class: 'plans' }, ...state.plans.map((offer) => offerCard(offer, mine)));
}

function offerCard(offer: PlanOffer, mine: Plan | null): HTMLElement {
  const isMine = offer.id === mine?.id;
  const ultra = offer.id === 'ultra';
  const first = !mine && state.firstReset ? ` (first reset ${state.firstReset})` : '';
  return h(
    'li',
    { class: isMine ? 'card mine' : 'card' },
    h('strong', { text: `${ultra ? '★ ' : ''}${offer.name}` }),
    h('p', { class: 'price', text: `${usd(offer.price_usd)} / month` }),
    h(
      'p',
      {},
      `${usd(offer.credit_usd)} of Credits`,
      offer.bonus_pct > 0 && h('span', { class: 'badge', text: `+${offer.bonus_pct}% bonus` }),
    ),
    note(isMine && mine ? `resets on ${resetDate(mine)}` : `resets monthly${first}`),
    ultra && note(`Priority when busy · gold badge · ${savedTemplates(offer)} saved`),
    offerButton(offer, mine),
  );
}

function savedTemplates({ perks }: PlanOffer): string {
  const perk = perks?.find((each) => each.includes('templates'));
  return perk?.replace(/^Save up to /, '') ?? 'more saved templates';
}

function offerButton(offer: PlanOffer, mine: Plan | null): HTMLButtonElement {
  const { id, name } = offer;
  if (!mine) {
    return button(`Choose ${name}`, () => buy({ plan: id }), id === 'mid' ? 'gold' : '');
  }
  const change = button('', () => changePlan(id));
  if (id === mine.id) {
    change.textContent = mine.cancel_at_period_end ? 'Keep my plan' : 'Your plan';
    change.disabled = !mine.cancel_at_period_end || Boolean(mine.payment_failed);
  } else {
    const coming = id === mine.next_plan;
    change.textContent = `${coming ? 'Switching' : 'Switch'} on ${resetDate(mine)}`;
    change.disabled = coming || Boolean(mine.payment_failed);
    change.title = 'Starts at your next reset. Nothing is charged today.';
  }
  return change;
}

/** Two presses end a plan: the first only says what will happen. */
function cancelRow(mine: Plan | null): HTMLElement | null {
  if (!mine || mine.cancel_at_period_end || mine.payment_failed) return null;
  let armed = false;
  const cancel = button(
    'Cancel plan',
    () => {
      if (armed) return changePlan(undefined, true);
      armed = true;
      cancel.textContent = `Yes, cancel: keep this month’s credits until ${resetDate(mine)}, then stop. No more charges.`;
    },
    'link',
  );
  return h(
    'p',
    { class: 'note' },
    'Plan changes start at your next reset (nothing is charged today). ',
    cancel,
  );
}

function packRow(): HTMLElement | null {
  if (state.packs.length === 0) return null;
  return h(
    'div',
    { class: 'row' },
    h('span', { text: 'One-time packs (not a subscription, never expire):' }),
    ...state.packs.map(({ id, label }) => button(label, () => buy({ pack: id }))),
  );
}

function codeRow(): HTMLElement {
  const field = h('input', {
    id: 'promoCode',
    maxlength: 24,
    placeholder: 'Type your code',
    autocomplete: 'off',
    spellcheck: 'false',
  });
  const redeem = button('Redeem', async () => {
    if (!field.value.trim()) {
      field.focus();
      return;
    }
    const reply = await bvl.redeemCode(field.value).catch(() => null);
    if (!reply?.ok) {
      tell(reply?.message ?? 'Could not use that code.', 'err');
      return;
    }
    tell(reply.message ?? 'Code added!', 'st');
    field.value = '';
    if (reply.balance !== null) change({ balance: reply.balance });
    await refreshWallet();
  });
  field.onkeydown = (event) => {
    if (event.key === 'Enter') redeem.click();
  };
  return h(
    'div',
    { class: 'code row' },
    h('label', { for: field.id, text: 'Have a code?' }),
    field,
    redeem,
  );
}
