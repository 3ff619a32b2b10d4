import type {
  MembershipPass,
  MultiplayerInfo,
  OnlineGame,
  PlanChoice,
} from '../../../common/games/online-play';
import { bvl } from '../../bridge';
import { h } from '../../elements';
import { orFailure } from '../../jobs';
import { type Around, accepted, choice, money } from './around';

/** A published game: what its online play runs on, and what it sells. */
export function gameCard(game: OnlineGame, around: Around): HTMLElement {
  const { data, button } = around;
  const { plan } = game;
  const isOn = (which: string) => plan?.plan === which && plan.status === 'active';
  const choose = (which: PlanChoice) => () => choosePlan(game, which, around);
  const link = h('button', { type: 'button', class: 'link', text: game.url });
  link.onclick = () => void bvl.socialOpen(game.url).catch(() => {});
  const refresh = async () => {
    accepted(await orFailure(bvl.mpRefresh(game.id)), around);
    await around.reload();
  };

  return h(
    'article',
    { class: 'myCard', 'data-id': game.id },
    h('strong', { text: game.title }),
    h('div', {}, link),
    h('p', { class: 'planLine', text: planText(game, data) }),
    h(
      'div',
      { class: 'row' },
      !isOn('paid') && button(`Multiplayer Server ${price(data)}`, choose('paid'), 'gold small'),
      !isOn('free') && button('Free Server', choose('free'), 'small'),
      plan?.status === 'pending' && button('I paid, check again', refresh, 'small'),
      plan && plan.status !== 'canceled' && button('Turn off online play', choose('off'), 'small'),
    ),
    plan?.status === 'active' && memberships(game, around),
  );
}

function price({ plan_price_usd }: MultiplayerInfo): string {
  return `$${plan_price_usd}/month`;
}

export function planText({ plan, usage }: OnlineGame, data: MultiplayerInfo): string {
  if (!plan || plan.status === 'canceled') return 'Online play: off';
  if (plan.status !== 'active') return 'Online play: waiting for payment…';
  const name = plan.plan === 'paid' ? `Multiplayer Server (${price(data)})` : 'Free Server';
  const hours = `${usage.room_hours} of ${data.caps[plan.plan].room_hours} room-hours`;
  return `Online play: ${name} · up to ${plan.max_players} players · this month ${hours}`;
}

async function choosePlan(game: OnlineGame, which: PlanChoice, around: Around): Promise<void> {
  const reply = await orFailure(
    bvl.mpPlan({ gameId: game.id, plan: which, maxPlayers: game.plan?.max_players ?? 4 }),
  );
  if (accepted(reply, around)) {
    const { test_mode } = around.data;
    const card = test_mode ? ' TEST MODE: card 4242 4242 4242 4242.' : '';
    const done = which === 'off' ? 'Online play turned off.' : 'Online play is on (Free Server).';
    around.say(
      reply.checkout ? `Finish paying in your browser, then press Refresh.${card}` : done,
      'good',
    );
  }
  await around.reload();
}

function memberships(game: OnlineGame, around: Around): HTMLElement {
  const { count, your_share_usd: share } = game.sales;
  return h(
    'div',
    { class: 'passes' },
    h('p', {
      class: 'note',
      text: `Memberships (optional extras, the game stays free) · sold ${count} · your 50% share ${money(share)}`,
    }),
    game.passes.map((pass) => passLine(pass, around)),
    around.data.payout && passForm(game, around),
  );
}

function passLine({ id, name, price_usd, kind, code, active }: MembershipPass, around: Around) {
  const often = kind === 'monthly' ? '/month' : ' once';
  const onSale = active ? '' : ' (not on sale)';
  const toggle = async () => {
    accepted(await orFailure(bvl.mpPassActive({ id, active: !active })), around);
    await around.reload();
  };
  return h(
    'div',
    { class: 'row line' },
    h('span', { text: `${name} · ${money(price_usd)}${often} · code "${code}"${onSale}` }),
    around.button(active ? 'Stop selling' : 'Sell again', toggle, 'small'),
  );
}

function passForm(game: OnlineGame, around: Around): HTMLElement {
  const field = (placeholder: string, maxlength: number) =>
    h('input', { placeholder, maxlength, 'aria-label': placeholder });
  const name = field('Name (e.g. Gold Hat)', 40);
  const perks = field('What you get (e.g. a shiny hat)', 200);
  const { min, max } = around.data.pass_price;
  const cost = h('input', {
    type: 'number',
    min,
    max,
    step: 0.01,
    value: 1.99,
    'aria-label': 'Price in US dollars',
  });
  const kind = choice('How often it is paid', [
    ['once', 'one time'],
    ['monthly', 'per month'],
  ]);
  const add = async () => {
    const reply = await orFailure(
      bvl.mpPassCreate({
        gameId: game.id,
        name: name.value,
        perks: perks.value,
        price_usd: Number(cost.value),
        kind: kind.value === 'monthly' ? 'monthly' : 'once',
      }),
    );
    // After a refusal, what was typed stays.
    if (!accepted(reply, around)) return;
    const code = reply.pass.code;
    around.say(
      `Membership added. In your game, check it with Net.has_membership("${code}").`,
      'good',
    );
    await around.reload();
  };
  return h(
    'div',
    { class: 'row passForm' },
    name,
    perks,
    cost,
    kind,
    around.button('Add membership', add, 'small'),
  );
}
