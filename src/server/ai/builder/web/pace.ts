import type { Edit } from '../code/edits';
import type { Ask } from '../wish/asks';
import { atStart, filled } from './add-ons';

const PACES = [0.25, 0.3, 0.4, 0.5, 0.65, 0.8, 1, 1.25, 1.5, 2, 2.5, 3, 4];
const OWN = PACES.indexOf(1);
const STEPS: Record<string, number> = { faster: 2, slower: -2, harder: 1, easier: -1 };

/** "it", "the game speed"; "normal speed" alone is heard as the player's. */
const WHOLE = /^(?:it|game|level|all)$|speed$/;

const PIECE =
  /(<!-- Added: how fast the game goes -->[\s\S]*?const pace = )([\d.]+)[\s\S]*?<\/script>\n?/;

/**
 * "make it slower", "it is too hard": the page gets a time of its own, by which all goes that moves in
 * it. No line of the game is touched.
 */
export function changePace(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  const there = PIECE.exec(page);
  if (ask.act === 'usual') {
    const isAsked = WHOLE.test(ask.what.part ?? '') || ask.what.word === 'me';
    return there && isAsked ? { edits: [paceEdit(page, there, OWN)], said: USUAL } : null;
  }
  const step = ask.act === 'grade' ? STEPS[ask.how] : undefined;
  if (ask.act !== 'grade' || !step) return null;
  if (ask.what && !WHOLE.test(ask.what.part ?? ask.what.word)) return null;

  const { how, strong, slight } = ask;
  // "a little slower"
  const steps = slight ? Math.sign(step) : step;
  const way = steps > 0 ? 'faster' : 'slower';
  if (!movesByItself(page)) return { edits: [], said: still(how) };
  const old = PACES.findLastIndex((pace) => pace <= Number(there?.[2] ?? 1));
  let next = Math.min(Math.max(old + (strong ? 2 * steps : steps), 0), PACES.length - 1);
  // What has become too fast is to be as it was, and not slow.
  if ((old - OWN) * (next - OWN) < 0) next = OWN;
  if (next === old) return { edits: [], said: `The game cannot go any ${way}.` };
  const said = how === way && !slight ? `goes ${way} now` : `goes a little ${way} now`;
  return { edits: [paceEdit(page, there, next)], said: next === OWN ? USUAL : `The game ${said}.` };
}

const USUAL = 'The game goes at its own speed again.';
const still = (how: string) => `Nothing in this game moves by itself, so I cannot make it ${how}.`;

function paceEdit(page: string, there: RegExpExecArray | null, step: number): Edit {
  const PACE = PACES[step];
  if (!there) return atStart(page, filled('pace.html', { PACE }));
  const { index, 0: all, 1: before, 2: old } = there;
  // It still gets faster while one plays.
  const isNeeded = page.includes('window.hurry?.(');
  if (step === OWN && !isNeeded) return { at: index, end: index + all.length, text: '' };
  const at = index + before!.length;
  return { at, end: at + old!.length, text: String(PACE) };
}

/** The piece with which a game can get faster while one plays; that of an earlier builder cannot. */
export function withPace(page: string): Edit[] {
  const there = PIECE.exec(page);
  if (there?.[0].includes('window.hurry =')) return [];
  const text = filled('pace.html', { PACE: there?.[2] ?? 1 });
  return there
    ? [{ at: there.index, end: there.index + there[0].length, text }]
    : [atStart(page, text)];
}

/** What this builder has added, but for things that float over the game: such as a clock. */
const ADDED = /<!-- Added: (?![^>]* float )[\s\S]*?<\/(?:script|style)>/g;
const SCRIPT = /<script\b[^>]*>([\s\S]*?)<\/script>/gi;
const LATER = /\b(?:setInterval|setTimeout|requestAnimationFrame)\(/g;
/** How it ends, and how long it waits. */
const BESIDES = /clearInterval\([^)]*\)|,[^,]*$/g;
/** It is done again and again, and nothing moves by it. */
const NO_MOVE = /time(?!out|r?id)|clock|count|second|colou?r/i;

/** Whether something goes on time and again without the player. */
export function movesByItself(page: string): boolean {
  const code = [...page.replace(ADDED, '').matchAll(SCRIPT)].map(([, text]) => text).join('\n');
  // A game tells it early; a hostile page would keep all players waiting.
  return [...code.matchAll(LATER)].slice(0, 200).some(({ index, 0: how }) => {
    const from = index + how.length;
    const text = code.slice(from, from + 2000);
    const action = text.slice(0, endOf(text, 0, '()'));
    if (how === 'setInterval(') return !NO_MOVE.test(action.replace(BESIDES, ''));
    // A function that asks to be called once more.
    const isNamed = how !== 'setTimeout(' || /^[\w.]+\s*,/.test(action);
    const names = new Set(action.match(isNamed ? /(?<![\w"'`])\w+/g : /\b\w+(?=\(\))/g));
    // One asks for the next picture, and another one for both.
    if (how === 'requestAnimationFrame(' && /^(?!.*resize)[\w.]+$/i.test(action)) return true;
    return [...names].slice(0, 20).some((name) =>
      [...code.slice(0, index).matchAll(functionOf(name))].some((head) => {
        const body = head.index + head[0].length;
        return endOf(code, body, '{}') > index && (isNamed || !isInBlock(code.slice(body, index)));
      }),
    );
  });
}

/** "if (computerIsNext) {": one pause, and then it waits for the player again. */
const isInBlock = (before: string) => before.split('{').length > before.split('}').length;

const functionOf = (name: string) =>
  new RegExp(
    `\\b${name}\\s*(?:[=:]\\s*(?:async\\s*)?(?:function\\s*\\w*\\s*)?)?\\([^(){}]*\\)\\s*(?:=>\\s*)?\\{`,
    'g',
  );

/** Where the bracket closes that opened just before. */
function endOf(code: string, from: number, [open, close]: string): number {
  let depth = 1;
  for (let at = from; at < code.length; at++) {
    if (code[at] === open) depth += 1;
    if (code[at] === close) depth -= 1;
    if (depth === 0) return at;
  }
  return code.length;
}
