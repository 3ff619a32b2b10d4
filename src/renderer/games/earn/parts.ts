import type { MembershipPass } from '../../../common/games/online-play';
import { MONTHS } from '../../../common/months';
import type { ServerRecord, ServerReply } from '../../../common/server-reply';
import type { SocialOptions } from '../../../common/social-call';
import { button, h } from '../../elements';

export interface EarnOptions {
  call(path: string, options?: SocialOptions): Promise<ServerReply>;
  /** Opens a page outside. */
  open(url: string): unknown;
  onBack?(): void;
  /** To the page where a child links a parent. */
  openParent?(): void;
}

export function money(usd: number): string {
  return `US$${usd.toFixed(2)}`;
}

export function priceText({ kind, price_usd }: Pick<MembershipPass, 'kind' | 'price_usd'>): string {
  const price = money(price_usd);
  if (kind === 'monthly') return `${price} every month (stop any time)`;
  return kind === 'game' ? `${price} once, the whole game` : `${price} once`;
}

/** "2026-03" as "March 2026", wherever the reader lives. */
export function monthName(month: string): string {
  const [, year, number] = /^(\d{4})-(\d\d)$/.exec(month) ?? [];
  const name = MONTHS[Number(number) - 1];
  return name ? `${name} ${year}` : month;
}

export function errorText({ status, j }: ServerReply): string {
  if (j?.error) return j.error;
  return status === 0 ? 'No connection. Try again.' : 'Something went wrong. Try again.';
}

/** A part of the page; tests and other hosts find it by its mark. */
export function section(mark: string, title: string, ...content: (Node | string | false | null)[]) {
  return h('section', { class: 'card', 'data-act': mark }, h('h3', { text: title }), content);
}

export function press(mark: string, text: string, action: () => unknown, className = '') {
  const made = button(text, action, className);
  made.dataset.act = mark;
  return made;
}

export interface Answer {
  element: HTMLElement;
  tell(text: string, kind?: 'good' | 'bad'): void;
}

/** The line that says what came of a press. */
export function answerLine(): Answer {
  const element = h('p', { class: 'answer', role: 'status' });
  return {
    element,
    tell(text, kind = 'good') {
      element.textContent = text;
      element.className = `answer ${kind}`;
    },
  };
}

/** Sends what a press asks for. After a refusal, which `answer` shows, the reply is null. */
export async function send(
  { call }: EarnOptions,
  answer: Answer,
  path: string,
  body: object = {},
): Promise<ServerRecord | null> {
  answer.tell('');
  const reply = await call(path, { method: 'POST', body });
  if (reply.ok) return reply.j ?? {};
  answer.tell(errorText(reply), 'bad');
  return null;
}

/** Sends it, and opens the page that the reply names. */
export async function sendAndOpen(
  options: EarnOptions,
  answer: Answer,
  { path, body, opening }: { path: string; body?: object; opening: string },
): Promise<void> {
  const reply = await send(options, answer, path, body);
  if (!reply) return;
  answer.tell(opening);
  if (typeof reply.url === 'string') options.open(reply.url);
}

export function testBanner(record: { test_mode?: boolean }): HTMLElement | null {
  if (record.test_mode === false) return null;
  return h(
    'p',
    { class: 'testMode' },
    h('strong', { text: '🧪 TEST MODE' }),
    ' No real money moves. Pay with a Stripe test card (4242 4242 4242 4242, any future date, any CVC).',
  );
}

const draws = new WeakMap<HTMLElement, symbol>();

/**
 * Asks for the record that a page shows, and fills the page with what `draw` makes of it. A page that was
 * left meanwhile for another one in the same place draws nothing.
 */
export async function drawPage<Record>(
  body: HTMLElement,
  options: EarnOptions,
  place: { path: string; mark: string; title?: string },
  draw: (record: Record) => (Node | null)[],
): Promise<void> {
  const { path, mark, title } = place;
  const mine = Symbol(path);
  draws.set(body, mine);
  const { onBack } = options;
  const head = [
    onBack && press('earnBack', '← Back', onBack, 'small'),
    title && h('h2', { text: title }),
  ];
  const fill = (...content: (Node | null)[]) =>
    body.replaceChildren(h('div', { class: 'earn', 'data-act': mark }, head, content));
  if (body.childElementCount === 0) fill(h('p', { class: 'note', text: 'Loading…' }));
  const reply = await options.call(path);
  if (draws.get(body) !== mine) return;
  if (reply.ok) fill(...draw(reply.j as Record));
  else fill(h('p', { class: 'bad', role: 'alert', text: errorText(reply) }));

  // Whoever comes back from a page outside may have paid there.
  window.addEventListener('focus', async function look() {
    const isHere = () => draws.get(body) === mine && body.checkVisibility();
    if (!isHere()) return window.removeEventListener('focus', look);
    const now = await options.call(path);
    const isNew = now.ok && JSON.stringify(now.j) !== JSON.stringify(reply.j);
    // A form that is open keeps its words.
    if (isNew && isHere() && !body.querySelector('[open]'))
      void drawPage(body, options, place, draw);
  });
}
