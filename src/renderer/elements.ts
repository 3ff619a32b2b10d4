import type { Attributes } from './attributes';

type Child = Node | string | number | boolean | null | undefined;

/**
 * Makes an element: its attributes in their order, then its children. `true` sets an attribute without
 * a value; nothing and `false` leave an attribute or a child out. Texts become text, never markup.
 */
export function h<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  attributes?: Attributes<Tag> | null,
  ...children: (Child | readonly Child[])[]
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag);
  for (const [name, value] of Object.entries(attributes ?? {})) {
    if (!isNothing(value)) setAttribute(element, name, value);
  }
  for (const child of children.flat()) {
    if (!isNothing(child)) element.append(child instanceof Node ? child : String(child));
  }
  return element;
}

function isNothing(value: unknown): value is false | null | undefined {
  return value === false || value === null || value === undefined;
}

function setAttribute(element: HTMLElement, name: string, value: unknown): void {
  switch (name) {
    case 'class':
      element.className = String(value);
      break;
    case 'on':
      for (const [event, handler] of Object.entries(value as Record<string, EventListener>)) {
        element.addEventListener(event, handler);
      }
      break;
    case 'text':
      element.textContent = String(value);
      break;
    case 'bg':
      element.style.background = String(value);
      break;
    case 'w':
      element.style.width = String(value);
      break;
    default:
      element.setAttribute(name, value === true ? '' : String(value));
  }
}

/** Makes something when it is first asked for: no file makes elements while it loads. */
export function once<Made extends object>(make: () => Made): () => Made {
  let made: Made | undefined;
  return () => {
    made ??= make();
    return made;
  };
}

/** A line of small print. */
export function note(text: string): HTMLElement {
  return h('p', { class: 'note', text });
}

/** A press that takes longer shows that something is being asked. */
const QUICK_MS = 300;

/** Off while what its press has begun is under way, so that nothing is asked for twice. */
export function button(text: string, press: () => unknown, className = ''): HTMLButtonElement {
  const made = h('button', { type: 'button', class: className, text });
  made.onclick = async () => {
    made.disabled = true;
    const slow = setTimeout(() => {
      // Beside an icon there is no room for the mark.
      if (!made.matches('.icon')) made.ariaBusy = 'true';
    }, QUICK_MS);
    try {
      await press();
    } finally {
      clearTimeout(slow);
      made.ariaBusy = null;
      made.disabled = false;
      // A button that is off loses the focus, and with it a keyboard its place. What its press has brought
      // into view stays there.
      if (document.activeElement === document.body) made.focus({ preventScroll: true });
    }
  };
  return made;
}

/** An element of the page's own outline; `kind` gives its type, as in `byId('stop', HTMLButtonElement)`. */
export function byId<Kind extends HTMLElement = HTMLElement>(
  id: string,
  kind?: new () => Kind,
): Kind {
  const found = document.getElementById(id);
  if (!(found instanceof (kind ?? HTMLElement))) throw new Error(`The page has no "${id}".`);
  return found as Kind;
}
