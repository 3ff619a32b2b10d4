/**
 * Whoever types, chooses, plays or reads is left in peace, whoever has done something sees it at once, and a
 * resting screen shows what a new panel would show.
 *
 * In the middle of something is who presses a button, has a dialog open, plays, watches or reads further down:
 * until that ends. Who has begun words, a choice or a video, and left it: for a minute. Who may be reading what
 * came of a press: for ten seconds.
 *
 * A new drawing gets the words that were typed over what stood there (a field's `defaultValue`), in the same
 * field for the same person or thing, with the cursor and the keyboard's place, and all that was scrolled or
 * unfolded. Whatever else has to stay, such as who is replied to, its screen keeps in the panel's state or with
 * its draft.
 */
import { followWords, isTyped } from '../../typed-words';
import type { Panel } from '../panel';
import { ANSWERS } from './in-sight';

type TextField = HTMLInputElement | HTMLTextAreaElement;

const FIELDS = 'input, textarea, select';
const TEXTS = 'textarea, input:not([type="file"], [type="checkbox"], [type="radio"])';
const STOPS = `button, a[href], summary, [tabindex], ${FIELDS}`;
/** What is chosen here counts only once it is saved or sent. A switch takes effect at once. */
const CHIPS = '[role="radio"], .vs-onelook';
const CHOICES = `select, [type="checkbox"]:not(.vs-switch), [type="radio"], ${CHIPS}`;
const FORMS = 'form, .vs-card';
/** A choice that is open, and a video that was stopped before its end. */
const BEGUN = '.vs-commentpick, [data-rests="paused"]';
/** They scroll sideways. */
const ROWS = '[role="list"], .vs-tiles, .vs-musicstrip';

/** Between two presses. */
const QUIET_MS = 1000;
/** Long enough to read what came of one. */
const READ_MS = 10_000;
/** So long words wait for the next letter, a choice for the next one, and a paused video for its end. */
const LEFT_MS = 60_000;
/** Scrolled by less, a feed is read from its top. */
export const TOP = 40;

/** Has the keyboard, or lost it only because it is off while it works, as a button does. */
let last: Element | null = null;

/** To be called once for each panel. */
export function followHands({ host, state }: Panel): void {
  host.addEventListener('focusin', ({ target }) => {
    if (target instanceof Element) last = target;
  });
  host.addEventListener('focusout', ({ target }) => {
    if (!(target instanceof Element && target.matches(':disabled'))) last = null;
  });
  followWords();
  for (const choice of ['click', 'change']) {
    host.addEventListener(choice, ({ target }) => {
      if (!(target instanceof Element)) return;
      if (target.closest(CHOICES)) state.chosenIn = target.closest(FORMS);
      // "Save", "Link", "Post".
      else if (state.chosenIn?.contains(target.closest('button'))) state.chosenIn = null;
    });
  }
  // "Saved!" says nothing of what is chosen or typed after it. Heard first, before a choice has its own answer.
  for (const change of ['click', 'input']) {
    const forget = ({ target }: Event) => {
      if (!(target instanceof Element) || (change === 'click' && !target.closest(CHIPS))) return;
      const said = target.closest(FORMS)?.querySelectorAll('.vs-ok[aria-live]') ?? [];
      for (const line of said) line.textContent = '';
    };
    host.addEventListener(change, forget, true);
  }
  for (const touch of ['pointerdown', 'pointerup', 'keydown', 'input', 'wheel', 'pause']) {
    const note = () => {
      state.touchedAt = performance.now();
    };
    host.addEventListener(touch, note, { capture: true, passive: true });
  }
}

const isText = (element: Element): element is TextField => element.matches(TEXTS);

/** The player is in the middle of something. */
export function isBusy({ host, layer, body, state }: Panel): boolean {
  const rest = performance.now() - state.touchedAt;
  const active = document.activeElement;
  const held = body.contains(active) ? active : null;
  const videos = [...body.querySelectorAll('video')].filter(({ ended }) => !ended);
  const hasBegun =
    body.contains(state.chosenIn) ||
    (held && isText(held) && held.value !== '') ||
    videos.some(({ currentTime }) => currentTime) ||
    body.querySelector(BEGUN);
  const isTold = [...body.querySelectorAll(ANSWERS)].some((line) => line.textContent);
  return (
    host.matches(':active') ||
    rest < (hasBegun ? LEFT_MS : isTold ? READ_MS : QUIET_MS) ||
    !layer.hidden ||
    held?.matches('iframe:not([data-rests])') ||
    videos.some(({ paused }) => !paused) ||
    // Another site's video comes with a press on it.
    body.querySelector('iframe[allow*="autoplay"]:not([data-rests])') !== null ||
    // Below a single post people talk, and wait for each other.
    (body.scrollTop >= TOP && body.querySelector('.vs-post ~ .vs-post') !== null)
  );
}

/** Settles once nobody presses anything there: it has to be there still when they let go. */
export async function released(place: HTMLElement): Promise<void> {
  while (place.matches(':active')) await new Promise((look) => setTimeout(look, 50));
}

/** Looks at what the player is writing, and gives it to what is drawn in its place. */
export function placeIn(old: HTMLElement): (fresh: HTMLElement) => void {
  const texts = [...old.querySelectorAll<TextField>(TEXTS)]
    .filter((field) => isTyped(field) && field.value !== field.defaultValue)
    .map((field) => ({ field, find: finder(field, old), isShown: !field.closest('[hidden]') }));
  const active = document.activeElement === document.body ? last : document.activeElement;
  const held = active && old.contains(active) && active !== old ? active : null;
  const findHeld = held && finder(held, old);
  const cursor = held && isText(held) ? cursorOf(held) : null;

  return (fresh) => {
    for (const { field, find, isShown } of texts) {
      const place = find(fresh);
      if (!place || !isText(place)) continue;
      // Typed over what stood there then, and not over what somebody else has put there since.
      place.defaultValue = field.defaultValue;
      if (place.value !== field.value) {
        place.value = field.value;
        // The screen searches, counts and unfolds as if it had been typed there.
        place.dispatchEvent(new Event('input', { bubbles: true }));
      }
      if (isShown) show(place, fresh);
    }
    const found = findHeld?.(fresh);
    const target = found instanceof HTMLButtonElement && found.disabled ? besides(found) : found;
    if (!(target instanceof HTMLElement)) return;
    target.focus({ preventScroll: true });
    if (cursor && isText(target)) cursor(target);
  };
}

/**
 * Whoever has scrolled down goes on seeing what they pressed or read, whatever has come above it. A row of
 * pictures stays at the one that was looked at, and what was unfolded stays open.
 */
export function sightIn(old: HTMLElement): (fresh: HTMLElement) => void {
  const { scrollTop } = old;
  const { top, bottom } = old.getBoundingClientRect();
  const stops = [...old.querySelectorAll(STOPS)];
  const rows = [...old.querySelectorAll(ROWS)]
    .map((row) => ({ row, left: row.scrollLeft }))
    .filter(({ left }) => left > 0);
  const active = document.activeElement;
  const seen = (active && old.contains(active) ? [active, ...stops] : stops)
    .map((element) => ({ element, y: element.getBoundingClientRect().top }))
    .filter(({ element, y }) => y >= top && y < bottom && element.checkVisibility());

  return (fresh) => {
    const sameAs = (element: Element | null) => element && finder(element, old)(fresh);
    fresh.scrollTop = scrollTop;
    for (const { row, left } of rows)
      sameAs(row.querySelector(STOPS))?.closest(ROWS)?.scrollTo({ left, behavior: 'instant' });
    for (const fold of old.querySelectorAll('details'))
      sameAs(fold.firstElementChild)?.closest('details')?.toggleAttribute('open', fold.open);
    if (scrollTop < TOP) return;
    for (const { element, y } of seen) {
      const same = sameAs(element);
      if (!same?.checkVisibility()) continue;
      fresh.scrollTop += same.getBoundingClientRect().top - y;
      return;
    }
  };
}

/** "Move up" is off for the first: "Move down" has its place, or else whatever can be pressed there. */
function besides(off: HTMLButtonElement): HTMLButtonElement | undefined {
  const verb = ({ ariaLabel, textContent }: Element) => (ariaLabel ?? textContent).split(' ')[0];
  const others = [
    ...(off.parentElement?.querySelectorAll<HTMLButtonElement>('button:enabled') ?? []),
  ];
  return others.find((each) => verb(each) === verb(off)) ?? others[0];
}

/** A game in a frame, which would begin anew, goes on where the new drawing has it. */
export function moveGame(old: HTMLElement, fresh: HTMLElement): void {
  const [game, place] = [old, fresh].map((each) => each.querySelector(':scope > .vs-flagship'));
  if (!game || !place || !('moveBefore' in fresh)) return;
  fresh.moveBefore(game, place);
  place.remove();
}

/** Puts other contents into an element, under the player's hands. */
export function redraw(place: HTMLElement, ...contents: (Node | string)[]): void {
  const giveBack = placeIn(place);
  place.replaceChildren(...contents);
  giveBack(place);
}

/** Unfolds the form that a press had opened. */
function show(field: Element, around: HTMLElement): void {
  for (let box = field.closest<HTMLElement>('[hidden]'); box && around.contains(box); ) {
    box.hidden = false;
    box = box.closest<HTMLElement>('[hidden]');
  }
}

function cursorOf(field: TextField): ((fresh: TextField) => void) | null {
  if (field.selectionStart === null) return null;
  const { selectionStart, selectionEnd, selectionDirection, scrollTop } = field;
  return (fresh) => {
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
    return same ?? (home && !element.matches(FIELDS) ? atHome(fresh)[placeAtHome] : undefined);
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
  const words = element.matches(FIELDS)
    ? ((element as TextField).labels?.[0]?.textContent ?? element.getAttribute('placeholder'))
    : textContent;
  return [tagName, marks || (ariaLabel ?? words)].join(' ');
}
