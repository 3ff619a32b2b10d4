/*
 * Answers a wish for a game that speeds up by writing a small timer into the page's own script.
 * The wording is matched first, and only then are the scripts read to find a point counter that
 * the timer can see. The inserted block looks at that counter every 200 ms and passes a pace to
 * `window.hurry`. A rise waits 20 ticks, about four seconds, and adds at most 0.15 up to 2.5,
 * while a drop, as when points go back to 0, applies at once.
 */
import type { Edit } from '../code/edits';
import { NUMBERS } from '../words/noun';
import { countersIn } from './counters';
import { numberIn, numbersCalled } from './numbers';
import { movesByItself, withPace } from './pace';
import { readScripts } from './read-scripts';
import { isSame } from './script-facts';

/**
 * Groups here and in `AFTER` stay non-capturing, because `changeGrowth` reads the number from
 * group 1.
 */
const MORE =
  '(?:faster|harder|quicker|more difficult|speeds? up|(?:new|next|another) level|level up)';
const AFTER =
  '(?:every|each|after(?: every)?|(?:when(?:ever)?|if|(?:every|each) time) (?:i|you|we) (?:have|get|got|reach))';
/** "10", "ten" */
export const MANY = `(?:\\d+|${Object.keys(NUMBERS).join('|')})`;
/** "every 10 points it should get faster", "a new level after twenty points" */
const EVERY = [
  new RegExp(`\\b${AFTER} (${MANY}) (?!seconds|minutes)\\w+\\b.*\\b${MORE}\\b`),
  new RegExp(`\\b${MORE}\\b.*\\b${AFTER} (${MANY}) (?!seconds|minutes)\\w+$`),
];
/**
 * These name no number, so the step size comes from the counter instead. The lookbehind keeps "too
 * slow at the start" from matching as a wish for growth.
 */
const ON_AND_ON = [
  /\b(faster|harder) and \1\b/,
  /\b(?:faster|harder|quicker|speeds? up) (?:over time|with time|(?:each|every) time|the (?:longer|more))\b/,
  /\b(?:gets?|getting|goes?) (?:faster|harder|quicker) (?:when|if|while|as|each|every)\b/,
  /(?<!\b(?:too|to|so) )\bslow(?:er|ly)? (?:in the (?:beginning|start)|at (?:the (?:beginning|start)|first))$/,
  /\bstarts? (?:off )?slow\w* .*\bfast(?:er)?\b/,
  // "slower at the start and faster later"
  /\bfaster (?:later|after that|afterwards|in the end|at the end)$/,
  // "when the worm eats it should get faster"
  /^(?:when(?:ever)?|if|every time|each time) .*\b(?:eats?|catch(?:es)?|collects?|gets?)\b.* (?:faster|harder|quicker)$|\b(?:faster|harder|quicker) (?:when|whenever|every time|each time) .*\b(?:eats?|catch(?:es)?|collects?)\b/,
  /\bthe (?:longer|more) .* the (?:faster|harder|quicker)\b/,
  // "make it faster when i have more points"
  /\b(?:faster|harder|quicker) (?:when|if|as) .*\bmore points$|\b(?:when|if|as) .*\bmore points\b.*\b(?:faster|harder|quicker)\b/,
];

/** With each few points the game goes faster, and begins anew at its own pace. */
export function changeGrowth(page: string, text: string): { edits: Edit[]; said: string } | null {
  const told = EVERY.map((way) => way.exec(text)?.[1]).find(Boolean);
  const scripts = told || ON_AND_ON.some((way) => way.test(text)) ? readScripts(page) : null;
  const [counter] = scripts && movesByItself(page) ? countersIn(scripts, ['point']) : [];
  // A local counter is passed over, since the inserted block reads it by name from outside any
  // function.
  const own = scripts?.declared.find(
    ({ name, isLocal }) => counter && !isLocal && isSame(name, counter.name),
  );
  if (!own) return null;
  // The inserted block contains this very call, so asking twice adds no second timer.
  if (page.includes('window.hurry?.('))
    return { edits: [], said: 'The game gets faster with your points already.' };
  const by = counter!.by;
  const once = by
    ? (numberIn(by.node) ?? numbersCalled(scripts!, (name) => isSame(name, by.from))[0])?.value
    : 1;
  // A told "0" falls through to the default, which keeps the division in `growing` from dividing
  // by zero. With 10 points a time and no number told, a step comes every 50.
  const many = NUMBERS[told ?? ''] || Number(told) || 5 * Math.max(1, once ?? 1);
  // Rarer steps are bigger: 5 points give 0.08, 10 give 0.13, and from 12 on it stays 0.15.
  const more = told ? Math.min(0.15, 0.03 + many * 0.01) : 0.08;
  return {
    edits: [
      ...withPace(page),
      { at: own.end, end: own.end, text: `\n${growing(own.word, many, more)}` },
    ],
    said: `Every ${many} points the game gets a little faster now.`,
  };
}

/** Some count points with each picture: so it takes its time between two steps. */
const growing = (counter: string, many: number, more: number) => `{
  let [pace, waited] = [1, 0];
  setInterval(() => {
    const next = Math.min(2.5, 1 + ${more} * Math.floor(${counter} / ${many}));
    waited += 1;
    if (next === pace || (next > pace && waited < 20)) return;
    [pace, waited] = [Math.min(next, pace + 0.15), 0];
    window.hurry?.(pace);
  }, 200);
}`;
