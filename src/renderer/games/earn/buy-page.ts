import type { BuyRecord } from '../../../common/games/earnings';
import { h, note } from '../../elements';
import {
  answerLine,
  drawPage,
  type EarnOptions,
  money,
  press,
  priceText,
  send,
  sendAndOpen,
  testBanner,
} from './parts';

/** The page of one item: a grown-up pays there, and a child asks its parent. */
export function buyPage(body: HTMLElement, options: EarnOptions & { id: string }): Promise<void> {
  const path = `/earn/buy/${options.id}`;
  return drawPage<BuyRecord>(body, options, { path, mark: 'earnBuy' }, (record) => {
    const { item, owned } = record;
    const { game, creator, name, perks } = item;
    const card = h(
      'section',
      { class: 'card item' },
      h('p', { class: 'note', text: creator ? `${game} · made by @${creator}` : game }),
      h('h2', { text: name }),
      perks && h('p', { text: perks }),
      h('strong', { text: priceText(item) }),
    );
    const rest = owned
      ? [h('p', { text: '✅ This player already has it.' })]
      : item.active
        ? choice(record, path, options)
        : [h('p', { text: 'This is not for sale right now.' })];
    return [testBanner(record), card, ...rest];
  });
}

function choice(record: BuyRecord, path: string, options: EarnOptions): Node[] {
  if (record.can_pay) return pay(record, path, options);
  if (record.can_ask) return ask(record, path, options);
  const { openParent } = options;
  return [
    h('p', {
      text: 'Only a grown-up who passed the Vellumo age check can pay. Under 18? Ask a parent to link with you first (👪 Parent), then you can ask them.',
    }),
    ...(openParent ? [press('earnOpenParent', '👪 Parent', openParent)] : []),
  ];
}

function pay({ item, test_mode }: BuyRecord, path: string, options: EarnOptions): Node[] {
  const answer = answerLine();
  const label = `Pay ${money(item.price_usd)}${test_mode === false ? '' : ' (test card)'}`;
  const opening = 'Opening the payment page…';
  const buy = () => sendAndOpen(options, answer, { path: `${path}/pay`, opening });
  const regret =
    item.kind === 'monthly'
      ? 'You can stop the monthly payment any time from the receipt email.'
      : 'Bought by mistake? Ask for a refund within 14 days.';
  return [
    press('earnPay', label, buy, 'gold'),
    answer.element,
    note(`Half of what is left after the card fee goes to the game’s creator. ${regret}`),
  ];
}

function ask({ asked }: BuyRecord, path: string, options: EarnOptions): Node[] {
  const answer = answerLine();
  const waits = asked === 'asked' || asked === 'paying';
  const button = h('button', {
    type: 'button',
    class: 'gold',
    'data-act': 'earnAsk',
    text: '🙋 Ask my parent',
  });
  // Once asked there is nothing more to press.
  button.onclick = async () => {
    button.disabled = true;
    const reply = await send(options, answer, `${path}/ask`);
    button.disabled = reply !== null;
    if (reply) answer.tell('Asked! Your parent will see it on their 💰 Earnings page.');
  };
  return [
    h('p', {
      text: 'Grown-ups pay for things in games. You can ask your parent: they see your ask in Vellumo and decide.',
    }),
    ...(asked === 'declined' ? [h('p', { text: 'Your parent said no to this one.' })] : []),
    ...(asked === 'paid' ? [h('p', { text: '✅ Your parent got it for you.' })] : []),
    ...(waits ? [h('p', { text: '⏳ You asked your parent. They’ll see it in Vellumo.' })] : []),
    ...(waits || asked === 'paid' ? [] : [button]),
    answer.element,
  ];
}
