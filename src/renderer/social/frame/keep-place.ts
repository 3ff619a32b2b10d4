/**
 * Whoever types, chooses or goes by keyboard does not notice that what they are in is drawn anew: their
 * words, the cursor and the keyboard's place go over to what has taken its place. The panel does so for
 * every screen, and `redraw` for a part of one.
 */
type Field = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;

/** A switch takes effect at once: what was saved counts, not what was pressed. */
const FIELDS = 'input:not([type="file"], .vs-switch), textarea, select';
const STOPS = `button, a[href], summary, [tabindex], ${FIELDS}, .vs-switch`;

const LATE_MS = 3000;

/** What a field held when the player came to it. */
const before = new WeakMap<Element, string>();
/** What the player last made of it. The screen itself may have emptied it since, such as once it was sent. */
const typed = new WeakMap<Element, string>();
/** Rows of buttons of which one is chosen, and counts only once it is saved. */
const PICKS = '[data-picks]';
const CHOSEN = '[aria-pressed="true"], [aria-checked="true"]';
const picked = new WeakSet<Element>();
/** Has the keyboard, or lost it only because it is off while it works, as a button does. */
let last: Element | null = null;

/** To be called once for each panel. */
export function followKeyboard(host: HTMLElement): void {
  host.addEventListener('focusin', ({ target }) => {
    if (!(target instanceof Element)) return;
    last = target;
    if (isField(target) && !before.has(target)) before.set(target, holds(target));
  });
  host.addEventListener('focusout', ({ target }) => {
    if (!(target instanceof Element && target.matches(':disabled'))) last = null;
  });
  host.addEventListener('click', ({ target }) => {
    const row = target instanceof Element && target.closest(PICKS);
    if (row) picked.add(row);
  });
  host.addEventListener('input', ({ target }) => {
    if (target instanceof Element && isField(target)) typed.set(target, holds(target));
  });
}

const isField = (element: Element): element is Field => element.matches(FIELDS);
const isTick = (field: Field): field is HTMLInputElement =>
  field.type === 'checkbox' || field.type === 'radio';
const holds = (field: Field): string => (isTick(field) ? String(field.checked) : field.value);

/** Looks at what the player is in the middle of, and gives it to what is drawn in its place. */
export function placeIn(old: HTMLElement): (fresh: HTMLElement) => void {
  const changed = [...old.querySelectorAll<Field>(FIELDS)]
    .filter((field) => typed.get(field) === holds(field))
    .map((field) => ({
      find: finder(field, old),
      value: holds(field),
      was: before.get(field),
      isShown: !field.closest('[hidden]'),
    }));
  const choices = [...old.querySelectorAll(PICKS)].flatMap((row) => {
    const chosen = picked.has(row) && row.querySelector(CHOSEN);
    return chosen ? finder(chosen, old) : [];
  });
  const active = document.activeElement === document.body ? last : document.activeElement;
  const held = active && old.contains(active) && active !== old ? active : null;
  const findHeld = held && finder(held, old);
  const cursor = held && isField(held) ? cursorOf(held) : null;

  return (fresh) => {
    const isMissing = ({ find, value, was, isShown }: (typeof changed)[number]): boolean => {
      const field = find(fresh);
      if (!field || !isField(field)) return true;
      fill(field, value, was);
      if (isShown) show(field, fresh);
      return false;
    };
    for (const find of choices) {
      const choice = find(fresh);
      if (choice instanceof HTMLElement && !choice.matches(CHOSEN)) choice.click();
    }
    let missing = changed.filter(isMissing);
    if (missing.length > 0) {
      // Some parts of a screen wait for an answer of their own.
      const grows = new MutationObserver(() => {
        missing = missing.filter(isMissing);
        if (missing.length === 0) grows.disconnect();
      });
      grows.observe(fresh, { childList: true, subtree: true });
      setTimeout(() => grows.disconnect(), LATE_MS);
    }

    const found = findHeld?.(fresh);
    // "Move up" is off for the first: its neighbour has the place.
    const target =
      found instanceof HTMLButtonElement && found.disabled
        ? found.parentElement?.querySelector('button:enabled')
        : found;
    if (!(target instanceof HTMLElement)) return;
    target.focus({ preventScroll: true });
    if (cursor && isField(target)) cursor(target);
  };
}

/** Puts other contents into an element, under the player's hands. */
export function redraw(place: HTMLElement, ...contents: (Node | string)[]): void {
  const giveBack = placeIn(place);
  place.replaceChildren(...contents);
  giveBack(place);
}

function fill(field: Field, value: string, was?: string): void {
  const now = holds(field);
  if (now === value) return;
  const isText = !isTick(field) && !(field instanceof HTMLSelectElement);
  // Words are never lost. A choice is made again in a moment, and may have been overtaken.
  if (!isText && now !== was) return;
  before.set(field, now);
  if (isTick(field)) field.checked = value === 'true';
  else field.value = value;
  // The screen searches, counts and unfolds as if it had been typed there.
  field.dispatchEvent(new Event('input', { bubbles: true }));
  if (!isText) field.dispatchEvent(new Event('change', { bubbles: true }));
}

/** Unfolds the form that a press had opened. */
function show(field: Element, around: HTMLElement): void {
  for (let box = field.closest<HTMLElement>('[hidden]'); box && around.contains(box); ) {
    box.hidden = false;
    box = box.closest<HTMLElement>('[hidden]');
  }
}

function cursorOf(field: Field): ((fresh: Field) => void) | null {
  if (field instanceof HTMLSelectElement || field.selectionStart === null) return null;
  const { selectionStart, selectionEnd, selectionDirection, scrollTop } = field;
  return (fresh) => {
    if (fresh instanceof HTMLSelectElement) return;
    fresh.setSelectionRange(selectionStart, selectionEnd, selectionDirection ?? 'none');
    fresh.scrollTop = scrollTop;
  };
}

/** Finds what does the same: for the same post or person, by the same name. */
function finder(element: Element, old: HTMLElement): (fresh: HTMLElement) => Element | undefined {
  const home = homeOf(element, old);
  const name = nameOf(element);
  const atHome = (around: HTMLElement) =>
    [...around.querySelectorAll(STOPS)].filter((each) => homeOf(each, around) === home);
  const named = (around: HTMLElement) => atHome(around).filter((each) => nameOf(each) === name);
  const place = named(old).indexOf(element);
  const placeAtHome = atHome(old).indexOf(element);
  return (fresh) => {
    const same = named(fresh)[place];
    // "Make mod" is "Remove mod" after its press, beside the same person.
    return same ?? (home && !isField(element) ? atHome(fresh)[placeAtHome] : undefined);
  };
}

/** Whose or what's part of the screen it stands in: its data attributes say so. */
function homeOf(element: Element, around: HTMLElement): string {
  const marks: string[] = [];
  for (let each = element.parentElement; each && each !== around; each = each.parentElement) {
    for (const [name, value] of Object.entries(each.dataset)) marks.push(`${name}=${value}`);
  }
  return marks.join(' ');
}

function nameOf(element: Element): string {
  const { tagName, ariaLabel, textContent } = element;
  const marks = Object.values((element as HTMLElement).dataset).join(' ');
  const words = isField(element)
    ? (element.labels?.[0]?.textContent ?? element.getAttribute('placeholder'))
    : textContent;
  return [tagName, marks || (ariaLabel ?? words)].join(' ');
}
