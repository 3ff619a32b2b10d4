import { isTyped } from '../../typed-words';
import { shownBefore } from '../frame/drawing';
import { forgetSent } from '../frame/send-once';
import type { Panel } from '../panel';

const WEEK_MS = 604_800_000;
const PAUSE_MS = 300;

/** What a composer holds beside its words. */
interface DraftExtras {
  /** Nothing when all is as it was at first. */
  read(): unknown;
  restore(kept: unknown): void;
}

export interface Draft {
  /** To be called when something beside the words has changed. */
  keep(): void;
  /** Forgets it: the words were sent, and go from their box in every panel. */
  clear(): void;
}

interface KeptDraft {
  text: string;
  at: number;
  more?: unknown;
}

const ASIDE = '.aside';
const keyOf = ({ me }: Panel['state'], context: string): string =>
  `bvl.draft.${me?.username ?? ''}.${context}`;

/** The key of each text box, and what stores all that its composer holds. */
const boxes = new WeakMap<Element, { key: string; store(): void }>();
/** Where storage is full or off, a draft is kept as long as the page. */
const unstored = new Map<string, string>();
/** What was typed a moment ago and is not stored yet, by key. */
const waiting = new Map<string, { timer: ReturnType<typeof setTimeout>; store(): void }>();

/**
 * Keeps the words of one text box on this device, and brings them back. `context` is "feed",
 * "group.<id>" or "comment.<post>". `given` words come first; what was begun before comes after them.
 */
export function keepDraft(
  panel: Panel,
  box: HTMLTextAreaElement,
  context: string,
  hint: HTMLElement,
  extras?: DraftExtras,
  given?: string | null,
): Draft {
  // The account of now: whoever signs in before the pause is over must not get these words.
  const key = keyOf(panel.state, context);
  const [kind, id] = context.split('.');
  const isComment = kind === 'comment';
  waiting.get(key)?.store();
  // Typed words go over to the new box, and who may read them goes with them, whatever another panel has stored.
  for (const old of boxesOf(key, shownBefore(panel))) {
    if (old.value && isTyped(old)) boxes.get(old)!.store();
  }

  if (given && readDraft(key)?.text !== given) {
    setAside(key);
    write(key, { text: given, at: Date.now() });
  } else if (!readDraft(key)) bringBack(key);
  const kept = readDraft(key);
  if (kept?.text) {
    box.value = kept.text;
    hint.textContent = `📝 Your unfinished ${isComment ? 'comment' : 'post'} is back.`;
    // On a screen that is only drawn anew it was never away.
    hint.hidden = kept.text === given || shownBefore(panel) !== null;
  }
  if (kept?.more) extras?.restore(kept.more);

  const forget = () => {
    clearTimeout(waiting.get(key)?.timer);
    waiting.delete(key);
  };
  const store = () => {
    forget();
    const more = extras?.read() ?? undefined;
    const isEmpty = !box.value.trim() && more === undefined;
    write(key, isEmpty ? null : { text: box.value, at: Date.now(), more });
  };
  boxes.set(box, { key, store });
  const keep = () => {
    forget();
    waiting.set(key, { timer: setTimeout(store, PAUSE_MS), store });
  };
  box.addEventListener('input', () => {
    if (!box.value) forgetSent(panel, isComment ? `/social/posts/${id}/comments` : '/social/posts');
    keep();
  });
  return {
    keep,
    clear() {
      const sent = box.value;
      waiting.get(key)?.store();
      // Others may have been written since, in a box that has taken the place of this one.
      if (readDraft(key)?.text === sent) bringBack(key);
      for (const each of [box, ...boxesOf(key, document)]) if (each.value === sent) each.value = '';
    },
  };
}

const boxesOf = (key: string, place: ParentNode | null): HTMLTextAreaElement[] =>
  [...(place?.querySelectorAll('textarea') ?? [])].filter((box) => boxes.get(box)?.key === key);

/** Makes room for other words. */
function setAside(key: string): void {
  const kept = readDraft(key);
  if (!kept) return;
  setAside(key + ASIDE);
  write(key + ASIDE, kept);
}

/** The words that were set aside last, or none. */
function bringBack(key: string): void {
  const kept = readDraft(key + ASIDE);
  write(key, kept);
  if (kept) bringBack(key + ASIDE);
}

function readDraft(key: string): KeptDraft | null {
  try {
    const text = unstored.get(key) ?? localStorage.getItem(key) ?? 'null';
    const kept = JSON.parse(text) as KeptDraft | null;
    if (typeof kept?.text !== 'string') return null;
    if (Date.now() - kept.at <= WEEK_MS) return kept;
    localStorage.removeItem(key);
  } catch {
    // Without storage there is nothing from before.
  }
  return null;
}

function write(key: string, draft: KeptDraft | null): void {
  unstored.delete(key);
  try {
    if (draft) localStorage.setItem(key, JSON.stringify(draft));
    else localStorage.removeItem(key);
  } catch {
    if (draft) unstored.set(key, JSON.stringify(draft));
  }
}
