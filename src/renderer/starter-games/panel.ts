import type { StarterCard, StarterInfo } from '../../common/games/starter-games';
import { h, note } from '../elements';

export interface PanelOptions {
  /** Where the panel is drawn. */
  box: HTMLElement;
  /** Null where the application has no such games. */
  info(): Promise<StarterInfo | null>;
  start(id: string, button: HTMLButtonElement): unknown;
  /** Under this name the page keeps that the player has pressed the one-click start. */
  brandNewKey: string;
}

/**
 * Offers the ready-to-play games, if they can be played now. Without `force` only to whoever has no
 * game open. Answers whether they show.
 */
export async function show(opts: PanelOptions, force = false): Promise<boolean> {
  const info = await opts.info().catch(() => null);
  const offers = info?.engine === 'godot' && info.cards.length > 0 && (force || info.empty);
  if (offers) render(opts.box, info, opts);
  else hide(opts.box);
  return offers;
}

export function hide(box: HTMLElement): void {
  box.hidden = true;
}

export function render(box: HTMLElement, info: StarterInfo, opts: PanelOptions): void {
  const close = h('button', {
    type: 'button',
    class: 'icon',
    text: '✕',
    title: 'Hide ready-to-play games',
    'aria-label': 'Hide ready-to-play games',
  });
  close.onclick = () => hide(box);
  const head = h('div', { class: 'sgHead' }, h('h3', { text: '🎮 Ready-to-play games' }), close);
  const price = note(
    'Free, no Build Credits. Play one, then type what to change and press Build. It’s yours.',
  );
  const isNew = info.games === 0 && localStorage.getItem(opts.brandNewKey) === null;
  const row = h('div', { id: 'sgRow' }, ...info.cards.map((card) => cardButton(card, opts)));
  box.replaceChildren(head, price, ...(isNew ? [firstGameButton(info.first, opts)] : []), row);
  box.hidden = false;
}

function firstGameButton(id: string, opts: PanelOptions): HTMLButtonElement {
  const button = h(
    'button',
    { id: 'firstGameBtn', type: 'button', class: 'gold' },
    h('span', { text: '✨ Build my first game' }),
    ' ',
    h('small', { text: 'One click. Free. Play it, then make it yours.' }),
  );
  button.onclick = () => {
    localStorage.setItem(opts.brandNewKey, '1');
    opts.start(id, button);
  };
  return button;
}

function cardButton({ id, emoji, label, blurb, thumb }: StarterCard, opts: PanelOptions) {
  const picture = h('img', { src: thumb, alt: '', width: 160, height: 90, loading: 'lazy' });
  const button = h(
    'button',
    {
      type: 'button',
      class: 'sgCard',
      'aria-label': `Play ${label} and make it yours`,
      'data-id': id,
    },
    picture,
    h('strong', { text: `${emoji} ${label}` }),
    h('span', { class: 'blurb', text: blurb }),
    h('span', { class: 'go', text: '▶ Play · make it yours' }),
  );
  // The words are enough.
  picture.onerror = () => picture.remove();
  button.onclick = () => opts.start(id, button);
  return button;
}
