import type { Edit } from '../code/edits';
import type { Ask } from '../wish/asks';
import { nounIn } from '../words/noun';
import { atEnd, isEmpty } from './add-ons';
import { markupOf, shownOn } from './page-parts';
import { readScripts } from './read-scripts';
import type { Scripts } from './script-facts';
import { styledIn } from './styles';
import { thingIn } from './things';

interface Change {
  edits: Edit[];
  said: string;
}

/** What a game says at such a moment, and how a child speaks of it. */
const MOMENTS: [spokenOf: RegExp, says: RegExp, none: string][] = [
  [
    /\b(?:right|correct)\b/i,
    /correct!?|great (?:job|work)|that(?:'s| is) right|good job|yummy/gi,
    'This game has no words for a right answer.',
  ],
  [
    /\b(?:win|won|wins|winner|finish)\b/i,
    /you (?:win|won|did it)\b|well done|congrat\w+|victory|winner/gi,
    'This game has no words for when one has won.',
  ],
  [
    /\b(?:game ?over|(?:is |its )over|lose|lost|loose|die|died|dead|at the end|try again)\b/i,
    /game over|you (?:lose|lost|died)\b|time(?: is|'s) up/gi,
    'This game has no words for when it is over.',
  ],
];

/** "the button should say GO", "when i lose write oops" */
const SAYS = /^(.*)\b(?:say|write|read)s?\b:? +["'“”]*(.+?)["'“”.]*$/i;
/** "my mum says it is too loud" asks for no words. */
const ASKS =
  /^(?:(?:ok|then|so|just|now|and) ?)*$|\b(?:should|must|needs?|has to|make|can|could|let|want|would like|have|please|change|when|if|instead)\b/i;
/** "write Space Ben on top", "it should say Boo"; "the cat should say meow" is no wish for letters. */
const ON_IT =
  /^(?:(?:please|ok|then|so|just|can|could|you|and|also|now|i|want|would like|make|let|it|the|game|page|sign|to|should|must|needs?|has|there) ?)*$/i;
const HEADING = /\b(?:heading|headline|title)\b/i;
const PLACE =
  / (?:on|at|in) (?:the )?(?:top|bottom|middle|page|screen|game|it)(?: of .*)?$| (?:under|below|above|over|next to|beside) (?:the|it|that|my)\b.*$/i;
const INSTEAD = / (?:instead of|and not|not) /i;
const WHEN = / (?=(?:when|if|after|at) (?:im?|you|it|its|the|we)\b)/i;

export function changeText(page: string, wish: string): Change | null {
  const [, head = '', told = ''] = SAYS.exec(wish.trim()) ?? [];
  if (
    !told ||
    !ASKS.test(head.trim()) ||
    /^(?:down )?(?:an?|my|his|her|the|your|some) (?!.* (?:is|are|was|were|has|have|had|will|wins?|can|comes?) )|^(?:it|this|that) (?:\w+er$|to\b)|^(?:it|this|that|them)(?= (?:at|on|in|under|there|again)\b|$)|^(?:what|how|why|something|about)\b/i.test(
      told,
    )
  )
    return null;
  const scripts = readScripts(page);
  if (!scripts) return null;
  const [rest = '', old] = told.replace(PLACE, '').split(INSTEAD);
  const [text = '', when = ''] = rest.replace(/ (?:at|in) the end$/i, '').split(WHEN);
  if (old) return replaced(page, scripts, wordsOf(old), text);
  // "make a button that says hello" asks for a new one.
  if (/\b(?:an?|another|new) (?:\w+ )?button\b/i.test(head)) return null;
  if (/\bbuttons?\b/i.test(head)) {
    const button = buttonIn(page, head);
    return button ? replaced(page, scripts, wordsOf(button), text) : null;
  }
  const about = [`${head} ${when}`, text];
  for (const each of about) {
    const [, says, none] = MOMENTS.find(([spokenOf]) => spokenOf.test(each)) ?? [];
    if (says) return replaced(page, scripts, says, text, true) ?? { edits: [], said: none! };
  }
  // "could the heading read Class 2b?"
  const isAsked = /^(?:can|could|may|would)\b/i.test(head);
  // "the score should say apples"
  const label = /\bthe (score|points|coins|lives|time)\b/i.exec(head)?.[1];
  if (label && !when) return replaced(page, scripts, wordsOf(label), text);
  const written = text.replace(/[<>&]/g, '').replace(isAsked ? /\?$/ : /$^/, '');
  if (when || !written) return null;
  return HEADING.test(head)
    ? headed(page, written)
    : ON_IT.test(head.trim())
      ? signed(page, written)
      : null;
}

const H1 = /(?<=<h1\b[^<>]*>)[^<>]+(?=<\/h1>)/i;

function headed(page: string, text: string): Change {
  const old = H1.exec(markupOf(page));
  if (!old) return signed(page, text);
  const { index, 0: before } = old;
  return {
    edits: [{ at: index, end: index + before.length, text }],
    said: `It says “${text}” now, and no longer “${before.trim()}”.`,
  };
}

const OVER_IT =
  'position:fixed;z-index:60;bottom:0;left:50%;transform:translateX(-50%);margin:6px;padding:2px 14px;border-radius:18px;background:#fffd;color:#223;text-align:center;pointer-events:none';

/** Below the heading, or over the game: there it pushes nothing aside, and a dark game does not swallow it. */
function signed(page: string, told: string): Change {
  const text = told[0]!.toUpperCase() + told.slice(1);
  const said = `It says “${text}” now.`;
  const end = markupOf(page).toLowerCase().indexOf('</h1>') + '</h1>'.length;
  if (end >= '</h1>'.length) return { edits: [{ at: end, end, text: `\n<h2>${text}</h2>` }], said };
  const another = page.indexOf(OVER_IT);
  const under = another < 0 ? -1 : page.indexOf('</h2>', another);
  if (under >= 0) return { edits: [{ at: under, end: under, text: `<br>${text}` }], said };
  return { edits: [atEnd(page, `<h2 style="${OVER_IT}">${text}</h2>\n`)], said };
}

/** "change the duck to a goose", where they are only words: answers of a quiz, or what a shop sells. */
export function changeWord(page: string, ask: Ask): Change | null {
  if (ask.act !== 'swap' || ask.what.part) return null;
  const scripts = readScripts(page);
  // A “Flappy Frog” that is still a bird would help nobody.
  const isName = /<title>(.*)<\/title>/i.exec(page)?.[1]?.toLowerCase().includes(ask.what.word);
  if (!scripts || isName || thingIn(scripts, ask.what)) return null;
  const change = replaced(page, scripts, wordsOf(ask.what.word), ask.into.word, false, 3);
  // A page that says it more often is a dictionary.
  return change && change.edits.length <= 4 ? change : null;
}

const RENAMES =
  /^(?:(?:can|could) you |please )*(?:(?:change|rename|turn|replace) (?:the )?(?:words? )?(.+?) (?:to|into|with)|(?:the )?(.+?) should be called) (?:an? |the )?(.+?)\W*$/i;

/** "change upgrade to super power": whatever the page says, in the same words. */
export function changeWords(page: string, text: string): Change | null {
  const [, changed, called, next] = RENAMES.exec(text) ?? [];
  const old = changed ?? called;
  const scripts = old && next ? readScripts(page) : null;
  const who = nounIn(old ?? '');
  if (!scripts || (who?.creature && thingIn(scripts, who))) return null;
  // Balloons that are still balloons would only be called hearts.
  if (who?.item && !isEmpty(page) && styledIn(page, who)) return null;
  const change = replaced(page, scripts, wordsOf(old!), next!);
  return change && change.edits.length <= 4 ? change : null;
}

const wordsOf = (text: string) =>
  new RegExp(`(?<![\\w-])${text.trim().replace(/[^\w ]/g, '.')}(?![\\w-])`, 'gi');

/** Without its number: "Upgrade (10 coins)" is "Upgrade". */
function buttonIn(page: string, head: string): string | undefined {
  const all = [...page.matchAll(/<button\b([^<>]*)>\s*([^<>]*\p{L}[^<>]*)<\/button/giu)].map(
    ([, about = '', text = '']) => ({ about, text: text.replace(/\s*[(\d].*/s, '') }),
  );
  const named = all.filter(({ about, text }) =>
    head
      .toLowerCase()
      .split(/\W+/)
      .some(
        (word) =>
          word.length > 2 && word !== 'button' && `${about} ${text}`.toLowerCase().includes(word),
      ),
  );
  const [one, ...others] = named.length > 0 ? named : all;
  return others.length === 0 ? one?.text : undefined;
}

/** In all that the player reads, and in no name that the scripts go by. */
function replaced(
  page: string,
  scripts: Scripts,
  old: RegExp,
  text: string,
  isMoment = false,
  /** How long the texts may be that say it. */
  longest = 99,
): Change | null {
  const shown = shownOn(page, scripts).replace(/<[^<>]*>/g, (tag) => ' '.repeat(tag.length));
  const found = [...shown.matchAll(old)].filter(({ index }) => {
    const own = scripts.texts.find(({ start, end }) => start <= index && index < end);
    const said = own ? page.slice(own.start + 1, own.end - 1) : '';
    return !own || (/[A-Z ]/.test(said) && said.split(' ').length <= longest);
  });
  const isSoAlready = found[0]?.[0].toLowerCase() === text.toLowerCase();
  if (found.length === 0 || isSoAlready) return null;
  const plain = text
    .replace(/[<>&\\`$]/g, '')
    .replace(/['"]/g, '’')
    .trim();
  const said = found[0]![0];
  const next = (before: string) =>
    /^\p{Lu}/u.test(before) ? plain[0]!.toUpperCase() + plain.slice(1) : plain;
  const edits = found.map(({ index, 0: before }) => {
    const own = scripts.texts.find(({ start, end }) => start <= index && index < end);
    const start = own ? own.start + (own.type === 'Literal' ? 1 : 0) : index;
    // "Unfortunately you lost." as a whole; behind "Game over!" it may go on.
    const isInside = isMoment && /\p{L}/u.test(page.slice(start, index));
    const end = isInside && own?.type === 'Literal' ? own.end - 1 : index + before.length;
    return { at: isInside ? start : index, end, text: next(before) };
  });
  return { edits, said: `It says “${next(said)}” now, and no longer “${said}”.` };
}
