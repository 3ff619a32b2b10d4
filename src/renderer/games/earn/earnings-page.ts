import type { EarnMonth, EarnSummary, Waiver } from '../../../common/games/earnings';
import { h, note } from '../../elements';
import { addForm } from './add-form';
import { buyPage } from './buy-page';
import {
  answerLine,
  drawPage,
  type EarnOptions,
  money,
  monthName,
  press,
  priceText,
  section,
  send,
  sendAndOpen,
  testBanner,
} from './parts';

/** The road of a section's press to the server, and the way to draw the page again. */
interface Around {
  options: EarnOptions;
  again(): void;
}

type Part = (summary: EarnSummary, around: Around, body: HTMLElement) => Node | null;

/** What somebody's games sell and who is paid for it; a parent also answers there what their child asked for. */
export function earningsPage(body: HTMLElement, options: EarnOptions): Promise<void> {
  const place = { path: '/earn/summary', mark: 'earn', title: '💰 Earnings' };
  const around = { options, again: () => void earningsPage(body, options) };
  return drawPage<EarnSummary>(body, options, place, (summary) =>
    summary.enabled
      ? PARTS.map((part) => part(summary, around, body))
      : [h('p', { text: 'Selling in your games is coming soon.' })],
  );
}

const requests: Part = ({ requests: asked, test_mode }, { options, again }) => {
  if (asked.length === 0) return null;
  const rows = asked.map(({ id, kid, item }) => {
    const answer = answerLine();
    const path = `/earn/requests/${id}`;
    const pay = () =>
      sendAndOpen(options, answer, { path: `${path}/pay`, opening: 'Opening the payment page…' });
    const decline = async () => {
      if (await send(options, answer, `${path}/decline`)) again();
    };
    const what = `@${kid} asked for ${item.name} in ${item.game}: ${priceText(item)}`;
    return h(
      'div',
      { class: 'stack', 'data-id': id },
      h('p', { text: what }),
      item.perks && note(item.perks),
      h(
        'div',
        { class: 'row' },
        press('earnReqPay', test_mode === false ? 'Pay' : 'Pay (test card)', pay, 'gold'),
        press('earnReqNo', 'No thanks', decline),
      ),
      answer.element,
    );
  });
  return section('earnRequests', '🙋 Your kid asked', ...rows);
};

const payouts: Part = (summary, { options }) => {
  const answer = answerLine();
  const { payout, payout_parent: parent, adult_ok, has_parent } = summary;
  const opening = 'Opening Stripe…';
  const content = (): (Node | string)[] => {
    if (payout?.via === 'parent') {
      const state = payout.ready
        ? '✅ Your sales are paid out to your parent'
        : '⏳ Your parent is still finishing payout setup';
      return [h('p', { text: `${state}${parent ? ` (@${parent})` : ''}.` })];
    }
    if (!adult_ok) {
      const text = has_parent
        ? 'Payouts only go to grown-ups. Ask your parent to open 💰 Earnings in their Vellumo and pay your sales into their account.'
        : 'Payouts only go to grown-ups (18+) who passed the Vellumo age check. Under 18? A parent links with you first (👪 Parent), then sets up payouts for you.';
      return [h('p', { text })];
    }
    if (payout?.ready) {
      const open = () => sendAndOpen(options, answer, { path: '/payouts/dashboard', opening });
      return [
        h('p', { text: '✅ Payouts are ready. Stripe sends your half to your bank.' }),
        h('div', { class: 'row' }, press('earnDash', 'Open my Stripe page', open)),
      ];
    }
    const country = h(
      'select',
      { 'data-act': 'earnCountry' },
      h('option', { value: 'CA', text: 'Canada' }),
      h('option', { value: 'US', text: 'United States' }),
    );
    const begin = () =>
      sendAndOpen(options, answer, {
        path: '/payouts/onboard',
        body: { country: country.value },
        opening,
      });
    const text = payout
      ? 'Payout setup isn’t finished yet.'
      : 'To get paid, set up payouts with Stripe (our payment company). Stripe asks for your bank and checks who you are.';
    return [
      h('p', { text }),
      ...(payout ? [] : [h('label', { class: 'field' }, 'Where you live', country)]),
      h(
        'div',
        { class: 'row' },
        press('earnOnboard', payout ? 'Finish payout setup' : 'Set up payouts', begin, 'gold'),
      ),
    ];
  };
  return section('earnPayout', '🏦 Payouts', ...content(), answer.element);
};

const kids: Part = (summary, { options, again }) => {
  if (summary.kids.length === 0) return null;
  const answer = answerLine();
  const rows = summary.kids.map(({ id, username, payouts_linked: linked }) => {
    const change = async () => {
      const path = linked ? '/payouts/unlink-kid' : '/payouts/link-kid';
      if (await send(options, answer, path, { kid: id })) again();
    };
    return h(
      'div',
      { class: 'row line', 'data-id': id },
      h('strong', { text: `@${username}` }),
      linked
        ? press('earnUnlinkKid', 'Stop paying into my account', change)
        : press('earnLinkKid', 'Pay into my account', change, 'gold'),
    );
  });
  const about =
    'Your kid’s half of their game sales can be paid into your Stripe account. You can stop this any time.';
  return section('earnKids', '👪 Your kids’ sales', note(about), ...rows, answer.element);
};

const thisMonth: Part = ({ month, this_month, hosting_plans, waive_min_usd, fee_rule }) => {
  const { gross_usd, qualified, need_usd } = this_month;
  const enough = money(waive_min_usd);
  const hosting = () => {
    if (!hosting_plans) {
      return `If your games sell ${enough} or more in a month (with payouts set up), that month’s game hosting is free.`;
    }
    return qualified
      ? `✅ This month’s game hosting is free: your games sold ${enough} or more.`
      : `${money(need_usd)} more in sales this month makes this month’s game hosting free.`;
  };
  return section(
    'earnMonth',
    `📅 ${monthName(month)}`,
    h('p', {}, 'Sales so far: ', h('strong', { text: money(gross_usd) })),
    h('p', { text: hosting() }),
    note(fee_rule),
  );
};

const allMonths: Part = ({ months }) => {
  const told = months.filter(({ sales, waivers }) => sales > 0 || waivers.length > 0);
  if (told.length === 0) return null;
  return section('earnMonths', '📊 Month by month', ...told.flatMap(monthTable));
};

function monthTable(month: EarnMonth): HTMLElement[] {
  const { sales, gross_usd, stripe_fee_usd, vellumo_usd, you_usd, waivers } = month;
  const row = (label: string, usd: number, className = '') =>
    h('tr', { class: className }, h('th', { scope: 'row', text: label }), h('td', {}, money(usd)));
  const caption = `${monthName(month.month)} · ${sales} ${sales === 1 ? 'sale' : 'sales'}`;
  return [
    h(
      'table',
      {},
      h('caption', { text: caption }),
      row('Sales', gross_usd),
      row('Card fee (Stripe)', stripe_fee_usd),
      row('Vellumo half', vellumo_usd),
      row('Your half', you_usd, 'yours'),
    ),
    ...waivers.map((waiver) => note(waiverText(waiver))),
  ];
}

function waiverText({ status, title, amount_usd, note: text }: Waiver): string {
  if (status === 'applied') {
    return `✅ Hosting${title ? ` for ${title}` : ''} waived: ${money(amount_usd)}. ${text}`;
  }
  return status === 'waiting' ? `⏳ ${text}` : text;
}

const selling: Part = ({ passes, payout }, { options, again }, body) => {
  const rows = passes.map((pass) => {
    const { id, name, game, active } = pass;
    const answer = answerLine();
    const tryIt = async () => {
      const reply = await send(options, answer, '/earn/test-buy', { passId: id });
      if (!reply) return;
      const { call, open } = options;
      void buyPage(body, { call, open, id: String(reply.buy), onBack: again });
    };
    const toggle = async () => {
      if (await send(options, answer, `/mp/passes/${id}`, { active: !active })) again();
    };
    return h(
      'div',
      { class: 'stack item', 'data-id': id },
      h(
        'p',
        {},
        h('strong', { text: name }),
        ` ${game} · ${priceText(pass)}${active ? '' : ' · not for sale'}`,
      ),
      h(
        'div',
        { class: 'row' },
        press('earnTry', 'Try buying it', tryIt, 'small'),
        press('earnToggle', active ? 'Stop selling' : 'Sell again', toggle, 'small'),
      ),
      answer.element,
    );
  });
  return section(
    'earnSell',
    '🏷️ What you sell',
    ...(rows.length > 0 ? rows : [h('p', { text: 'Nothing for sale yet.' })]),
    payout ? addForm(options, again) : note('Set up payouts first, then you can sell.'),
  );
};

const banner: Part = (summary) => testBanner(summary);

const notReady: Part = ({ key_ready, test_mode }) => {
  if (key_ready) return null;
  const what = test_mode === false ? 'payments' : 'test payments';
  return h('p', {
    class: 'bad',
    text: `Vellumo is still setting up ${what}. Check back soon.`,
  });
};

const closing: Part = ({ test_mode }) =>
  test_mode === false
    ? null
    : note('Questions? Selling is new and still in test. Nothing you do here costs real money.');

/** Top to bottom. */
const PARTS: Part[] = [
  banner,
  notReady,
  requests,
  payouts,
  kids,
  thisMonth,
  allMonths,
  selling,
  closing,
];
