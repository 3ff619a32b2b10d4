import type { DatingPerson } from '../../common/social/dating';
import { COLORS, FACES } from '../../common/social/people';
import { h } from '../elements';
import { type Dating, press } from './overlay';
import { badge, photoImg } from './person';
import { blockDlg, reportDlg, type ShownPerson } from './safety';

/** So far a card has to be drawn before its stamp shows, and to decide. */
const STAMP = 40;
const DECIDES = 90;

/** Somebody's card. `dropped` makes it the top one, which can be reported and blocked away. */
export function profCard(
  dating: Dating,
  { avatar, photos, name, age, area, bio, interests, id }: DatingPerson,
  dropped?: () => void,
): HTMLElement {
  const person: ShownPerson = { id, name, shown: photos[0] };
  const { c = 0, f = 0 } = avatar;
  const place = h('div', { class: 'vd-shown' });
  const dots = photos.map(() => h('i'));
  let at = 0;
  const step = (by: number) => {
    at = (at + by + photos.length) % photos.length;
    person.shown = photos[at];
    const text = `${name}, photo ${at + 1} of ${photos.length}`;
    place.replaceChildren(photoImg(dating, photos[at]!, 'vd-cover', text));
    for (const [index, dot] of dots.entries()) dot.className = index === at ? 'vd-on' : '';
  };
  if (photos.length > 0) step(0);
  const zone = (label: string, by: number, look: string) => {
    const click = (event: Event) => {
      event.stopPropagation();
      step(by);
    };
    return h('button', { type: 'button', class: look, 'aria-label': label, on: { click } });
  };
  return h(
    'article',
    { class: 'vd-person' },
    h(
      'div',
      { class: 'vd-picture', bg: COLORS[c % COLORS.length] },
      h('span', { 'aria-hidden': 'true', text: FACES[f % FACES.length] }),
      place,
      photos.length > 1 && [
        h('div', { class: 'vd-dots', 'aria-hidden': 'true' }, dots),
        zone('Previous photo', -1, 'vd-zone'),
        zone('Next photo', 1, 'vd-zone vd-right'),
      ],
      h('b', { class: 'vd-stamp vd-like', 'aria-hidden': 'true', text: 'LIKE' }),
      h('b', { class: 'vd-stamp vd-skip', 'aria-hidden': 'true', text: 'SKIP' }),
    ),
    h(
      'div',
      { class: 'vd-info' },
      h('div', { class: 'vd-row' }, h('h2', { text: `${name}, ${age}` }), badge()),
      area && h('p', { class: 'vd-hint', text: `📍 ${area}` }),
      bio && h('p', { class: 'vd-bio', text: bio }),
      interests.length > 0 &&
        h(
          'div',
          { class: 'vd-chips' },
          interests.map((text) => h('span', { text })),
        ),
      dropped &&
        h(
          'div',
          { class: 'vd-row vd-safety' },
          press('⚑ Report', () => reportDlg(dating, person, 'card', dropped)),
          press('🚫 Block', () => blockDlg(dating, person, dropped)),
        ),
    ),
  );
}

/** Shows which way a card is going; null for neither. */
function stamp(card: HTMLElement, likes: boolean | null): void {
  card.classList.toggle('vd-likes', likes === true);
  card.classList.toggle('vd-skips', likes === false);
}

export function flyOut(card: HTMLElement, likes: boolean): void {
  const way = likes ? 1 : -1;
  stamp(card, likes);
  card.style.transform = `translateX(${way * 130}%) rotate(${way * 18}deg)`;
  card.style.opacity = '0';
}

export function comeBack(card: HTMLElement): void {
  stamp(card, null);
  card.style.transform = '';
  card.style.opacity = '';
}

/** A card that is drawn aside far enough is decided about. */
export function dragify(card: HTMLElement, decide: (likes: boolean) => void): void {
  let from: number | null = null;
  let dx = 0;
  card.onpointerdown = (event) => {
    if (event.button !== 0 || (event.target as Element).closest('button')) return;
    from = event.clientX;
    dx = 0;
    card.classList.add('vd-held');
    card.setPointerCapture(event.pointerId);
  };
  card.onpointermove = (event) => {
    if (from === null) return;
    dx = event.clientX - from;
    card.style.transform = `translateX(${dx}px) rotate(${dx / 18}deg)`;
    stamp(card, Math.abs(dx) > STAMP ? dx > 0 : null);
  };
  const end = () => {
    if (from === null) return;
    from = null;
    card.classList.remove('vd-held');
    if (Math.abs(dx) > DECIDES) decide(dx > 0);
    else comeBack(card);
  };
  card.onpointerup = end;
  card.onpointercancel = end;
}
