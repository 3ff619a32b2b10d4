type Child = Node | string | false | null | undefined;

/** Makes an element with its properties set. Texts become text, never markup. */
export function el<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: Child[]
): HTMLElementTagNameMap[Tag] {
  const element = Object.assign(document.createElement(tag), properties);
  element.append(...children.filter((child) => child !== false && child != null));
  return element;
}

/** A press that takes longer shows that something is being asked. */
const QUICK_MS = 300;

/** Off while what its press has begun is under way, so that nothing is asked for twice. */
export function button(
  textContent: string,
  press: () => unknown,
  className = '',
): HTMLButtonElement {
  const made = el('button', { type: 'button', className, textContent });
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
      // A button that is off loses the focus, and with it a keyboard its place.
      if (document.activeElement === document.body) made.focus();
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
