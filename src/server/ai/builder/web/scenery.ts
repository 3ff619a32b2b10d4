import type { Edit } from '../code/edits';
import { an } from '../replies/talk';
import { COLORS } from '../words/colors';
import { nounIn } from '../words/noun';
import { wordList } from '../words/word-list';
import { ADDED, atStart, changeAddOn, filled, isEmpty } from './add-ons';
import { picturesOf } from './emojis';
import { readScripts } from './read-scripts';
import { PUT_IN } from './reworded';
import { thingIn } from './things';

/** What lies behind a game, as far as nobody plays with it. */
const FAR = wordList<string>({
  planet: '🪐',
  sun: '☀️',
  moon: '🌙',
  rainbow: '🌈',
  mountain: '⛰️',
  galaxy: '🌌',
  earth: '🌍',
  castle: '🏰',
  grass: '🌱',
  cloud: '☁️',
  tree: '🌳',
  house: '🏠',
  volcano: '🌋',
  island: '🏝️',
  school: '🏫',
});

export const isFar = (word: string) => FAR[word] !== undefined;

const BACK = '(?:the |my )?(?:background|sky|back)';
/** "a picture of a bear" has no part in a game, nor has "a page about my hamster" any. */
const PICTURE_OF =
  /^.*\b(?:picture|photo|drawing|page|website)s? (?:of|with|about|for) ([\p{L} ]+?)(?: (?:on|in|to) (?:the|my|this) (?:page|screen|game))?$/u;
/** "put a planet in the background", "a nice sky with clouds" */
const BEHIND = [
  PICTURE_OF,
  /^(?:and |i want |can there be |there should be |add |put |make |draw )([\w ]+?)(?: in the \w+)? behind(?: (?:it|me|us|him|her|them|everything|(?:the|my) \w+))?$/,
  new RegExp(
    `^(?:(?:can|could|please|i|we|you|there|want|to) )*(?:(?:add|put|have|see|be|make|draw|want) )?([\\w ]+?) (?:in|into|on|to|at) (?:${BACK}|the (?:grass|ground|field|garden|water))$`,
  ),
  new RegExp(
    `^[\\w ]*?\\b${BACK} (?:with|(?:should |must |can )?(?:have|has)|full of) ([\\w ]+?)(?: (?:in|on) it)?$`,
  ),
];
/** "the background should be grass", where it is no place with a colour of its own. */
const IS = new RegExp(
  `^(?:(?:make |can |could )?${BACK} (?:(?:should |must |can )?(?:be|look like)|(?:look )?like)|make ${BACK}) (?:an? )?([\\w ]+)$`,
);
/** "add clouds" can mean no others. */
const COMES =
  /^(?:(?:can|could|please|i|we|you|want|to) )*(?:add|put|have|want|make|can there be|there should be|with|and) ((?:an? |some |lots of |many |\d+ )?(?:(?!more|less|fewer)\w+ )?\w+)(?: (?:(?:every|some)where|there|[io]n it))?$/;
const [ONE, MANY] = [
  { AMOUNT: 1, SIZE: 90 },
  { AMOUNT: 12, SIZE: 32 },
];

const PLACES: [said: RegExp, left: number | null, top: number | null][] = [
  [/^corner$/, 0.99, 0],
  [/\bmiddle|cent(?:er|re)\b/, 0.5, 0.5],
  [/\bleft\b/, 0, null],
  [/\bright\b/, 0.99, null],
  [/\btop\b/, null, 0],
  [/\bbottom\b/, null, 0.99],
];
/** A word for a place, as numbers from 0 to 1; what it leaves open stays. */
const placed = (place: string, [left = '', top = '']: string[]) => {
  const asked = PLACES.filter(([said]) => said.test(place));
  return [
    asked.find((each) => each[1] !== null)?.[1] ?? left,
    asked.find((each) => each[2] !== null)?.[2] ?? top,
  ];
};
const PLACE = '(?:top|bottom|left|right|middle|cent(?:er|re)|corner)(?: left| right)?(?: corner)?';
const IN_PLACE = new RegExp(` (?:in|at|on) the (${PLACE})$`);
/** "a heart next to it", where nobody plays */
const STANDS_BY = new RegExp(
  ` (?:next to|beside|over|above|under|below|around|near) (?:\\w+ ?){1,3}$| at the end$|${IN_PLACE.source}`,
);
const STANDS =
  /^(?:(?:can|could|you|please|i|want|to|now|no|and) )*(?:(?:put|move|place|bring|have|make|let) )?(?:(?:the|my|an?) )?(\w+) (?:(?:should |to )?(?:be|go|stand|sit) )?(?:in|into|at|on|to) the ((?:top|bottom|left|right|middle|cent(?:er|re)|corner)(?: left| right)?)\b(?! of the (?!page|screen))/;

/** "put the dinosaur in the middle", where it is a picture that was added. */
export function placeScenery(page: string, text: string): { edits: Edit[]; said: string } | null {
  const [, word = '', place = ''] = STANDS.exec(text) ?? [];
  const noun = nounIn(word);
  const name = (noun?.item ?? noun?.creature)?.plural ?? word;
  const piece = [...page.matchAll(ADDED)].findLast(
    ([, about = '']) =>
      about.endsWith(' in the background') &&
      (noun?.part === 'it' || /^(?:him|her)$/.test(word) || about.startsWith(`${name} `)),
  );
  const found = piece && /(?<=const \[left, top\] = \[)([\d.]+), ([\d.]+)/.exec(piece[0]);
  if (!place || !found) return null;
  const at = piece.index + found.index;
  return {
    edits: [{ at, end: at + found[0].length, text: placed(place, found.slice(1)).join(', ') }],
    said: `The ${/^(?:it|him|her)$/.test(word) ? 'picture' : word} is ${place.startsWith('m') || place.startsWith('c') ? 'in' : 'at'} the ${place} now.`,
  };
}

/** What one only looks at lies behind the game, and takes no part in it. */
export function changeScenery(page: string, asked: string): { edits: Edit[]; said: string } | null {
  // "a heart next to it", where nobody plays
  const isBlank = isEmpty(page);
  const place = IN_PLACE.exec(asked)?.[1] ?? '';
  const text = isBlank || place || PICTURE_OF.test(asked) ? asked.replace(STANDS_BY, '') : asked;
  const into = PUT_IN.exec(text)?.[1] ?? '';
  const is = IS.exec(text)?.[1] ?? (FAR[into] && into);
  // "make the sky orange" wants no fruit.
  const told =
    (is && !COLORS[is] && !nounIn(is)?.world && is) ||
    BEHIND.map((way) => way.exec(text)?.[1]).find(Boolean);
  const noun = nounIn(told ?? COMES.exec(text)?.[1] ?? (place && text));
  // "red letters"
  if (/^(?:letters|words|numbers)$/.test(noun?.word ?? '')) return null;
  if (!noun || noun.part === 'snow' || noun.part === 'rain') return null;
  // "a christmas tree"
  const name = noun.word.split(' ').at(-1)!;
  const far = FAR[name] ?? FAR[name.replace(/s$/, '')];
  const PICTURE = far ?? picturesOf(noun)[0];
  const scripts = readScripts(page);
  // "i want the moon, too"
  const isThere =
    (!told || noun.amount === 'more') &&
    ((noun.isThe && !far) || (scripts && thingIn(scripts, noun)));
  if (!PICTURE || isThere || (!told && !far && !isEmpty(page))) return null;
  const THINGS = (noun.item ?? noun.creature)?.plural ?? noun.word;
  const about = `${THINGS} in the background`;
  if ([...page.matchAll(ADDED)].some(([, each]) => each === about))
    // "put a big dinosaur on it"
    return (
      (noun.size &&
        changeAddOn(page, { act: 'grade', what: noun, how: noun.size, strong: false })) ||
      // "two unicorns"
      (noun.count && changeAddOn(page, { act: 'add', what: noun, adds: false })) || {
        edits: [],
        said: 'That is there already.',
      }
    );
  const { word, count } = noun;
  const isOne = noun.isOne && word !== 'grass';
  const [LEFT, TOP] = placed(place, ['0.78', '0.3']);
  const how = { ...(isOne ? ONE : MANY), ...(count && { AMOUNT: Math.min(count, 40) }), LEFT, TOP };
  const those = isOne ? `is ${an(word)}` : word === 'grass' ? 'is grass' : `are ${word}`;
  return {
    edits: [atStart(page, filled('scenery.html', { THINGS, PICTURE, ...how }))],
    said: `There ${those} in the background now.`,
  };
}
