import { createShelves, shelfLabel } from '../../common/flow';
import { byId, h } from '../elements';

const shelves = createShelves();

/** A collapsible list of the page's side. It has no height while it is closed. */
export interface Shelf {
  readonly isOpen: boolean;
  set(open: boolean): void;
  /** Draws its heading, with how many things lie on it. */
  draw(count: number): void;
}

/** Puts a shelf under those before it; `redraw` runs when the player opens or closes it. */
export function addShelf(
  id: 'templates' | 'props',
  name: string,
  about: string,
  body: HTMLElement,
  redraw: () => void,
): Shelf {
  const label = h('span', { class: 'lbl' });
  const head = h(
    'button',
    { type: 'button', class: 'shelfHead', 'aria-controls': body.id },
    label,
    about && h('small', { class: 'note', text: about }),
  );
  head.id = id === 'templates' ? 'tplHead' : 'propsHead';
  head.onclick = () => {
    shelves.toggle(id);
    redraw();
  };
  byId('shelves').append(head, body);
  return {
    get isOpen() {
      return shelves.isOpen(id);
    },
    set(open) {
      shelves.set(id, open);
      redraw();
    },
    draw(count) {
      const open = shelves.isOpen(id);
      label.textContent = shelfLabel(name, count, open);
      head.ariaExpanded = String(open);
      body.hidden = !open;
    },
  };
}
