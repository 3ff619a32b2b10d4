import { isOnFoot, type Settings } from '../settings';
import { COLORS } from '../words/colors';
import { isRule } from './pieces';

const LETTER = `(?:[^"”'.,!?\\n]|(?<=[\\p{L}\\d])['’](?=[\\p{L}\\d]))`;
/** Behind these words the wish goes on. */
const END = `(?=\\s(?:with|where|that|who|which|in which|because|cause|cuz|and|but|he|she|you|they|is|has|wants|needs|finds|goes|gets|looks|must|can|please|pls|instead)(?:['’](?:s|re)\\b|[\\s.!]|$)|["”.,!?\\n]|(?<![\\p{L}\\d])'|'(?![\\p{L}\\d])|$)`;
const GAME = '(?:it|this|(?:(?:the|this|my|our) )?game)';
const ITS_NAME = `(?:(?:change|set) )?(?:(?:the|its|my|our) )?(?:game(?:['’]?s)? )?(?:name|title)(?: of ${GAME})?`;
/** "make the title Star Hunt", but not "make the title bigger" or "make the title pink". */
const MADE = `make (?:the|its|my) (?:game )?(?:name|title)(?! (?:${Object.keys(COLORS).join('|')}|(?:bigg|small|larg|tall|bold|bright|dark|light|nic|cool|long|short|prett|fanc|funn)i?er|more|less|much|a|look|go|move|in|on|at|not|big|huge|small|tiny|bold|rainbow|colou?rful|dark|light|pretty|nice|cool)\\b)`;
const NAMED = new RegExp(
  `\\b(?:called|named|(?:call|(?<!\\b(?:my|his|her) )name|rename) ${GAME}(?: to)?|give ${GAME} (?:the|a) (?:name|title)|${MADE}(?: (?:be|to|say))?|${ITS_NAME}(?: (?:to be|to|into|as|is|should be|should say|says?)|(?=\\s+["“])))\\s+(?:["“']((?:${LETTER}|[.,!?]){2,40})["”']?|(${LETTER}{2,40}?${END}|${LETTER}{40}))`,
  'iu',
);
/** "Amelie and the Lost Flowers": with capitals, what follows belongs to the name. */
const NAME_GOES_ON =
  /^ (?:and|with)(?: (?:the|an?|his|her|my))?(?: (?!I\b)\p{Lu}[\p{L}'’-]*)+(?=\s*$|[.,!?]|\s(?:and|but|with)\s)/u;

function nameIn(text: string): { title: string; before: string; after: string } | null {
  const found = NAMED.exec(text);
  if (!found) return null;
  const { 0: all, 1: quoted, 2: plain = '', index } = found;
  const after = text.slice(index + all.length);
  const more = (/^\p{Lu}/u.test(plain) && NAME_GOES_ON.exec(after)?.[0]) || '';
  return {
    title: (quoted ?? plain + more).trim(),
    before: text.slice(0, index),
    after: after.slice(more.length),
  };
}

/** What is left of a wish without the name that it gives: a name says nothing of the game. */
export function withoutTitle(text: string): string {
  const name = nameIn(text);
  return name ? `${name.before} ${name.after}` : text;
}

/** The name that the player gives the game. */
export function titleIn(text: string): string | null {
  const title = nameIn(text)?.title;
  if (!title) return null;
  // Many write without capitals; a title looks better with them.
  return /\p{Lu}/u.test(title) ? title : capitals(title);
}

/** Whose name a wish tells: "the bunny is called Flopsy" gives the game no title. */
const NAMES_GAME =
  /\b(?:game|title)\b|\b(?:call|name|rename) (?:it|this)\b|\b(?:it|this) (?:is |should be |to be )?(?:called|named)\b|^(?:called|named)\b|\bmy name\b.+\bmy name is\b|\b(?:change|set|want) the name to\b/i;
const NAMES_SOMEBODY =
  /\b(?:the|my|his|her) (?!game\b|name\b|title\b)\w+ (?:is|should be|to be)? ?(?:called|named)\b|\b(?:his|her|their|whose|\w+s) name (?:is|should|to)\b|\b(?:has|have|had|got|add|wants?|needs?|there is|theres) an? (?!(?:\w+ )?(?:game|race)\b)\w+\b.*\b(?:(?:it|he|she)(?: is|['’]?s) (?:called|named)|(?:call|name) (?:it|him|her))\b|\bgive (?!(?:it|(?:the|this|my) game)\b)\w+ .*\bname\b/i;
/** What stands around a name, or what one learns, and asks for nothing else. */
export const ASKS_NOTHING =
  /^(?:\W|\b(?:please|pls|can|could|would|you|we|i|want|would|like|to|be|lets?|make|put|write|show|name|on|at|top|the|this|my|our|it|its|game|is|should|now|instead|and|a|thank|thanks|only|just|add|also|too|about|some|no|not|dont|without|remove|do|up|in|into|change|turn|me|him|her|them|his|with|for|use|more|have|games?)\b)*$/i;

/** The name that a wish gives the open game, and what it asks for besides. */
export function gameNameIn(wish: string): { title: string; rest: string } | null {
  if (
    !NAMES_GAME.test(wish) ||
    /^why\b/i.test(wish) ||
    NAMES_SOMEBODY.test(wish) ||
    isRule(wish.toLowerCase())
  )
    return null;
  const title = titleIn(wish);
  const rest = withoutTitle(wish).trim();
  return title ? { title, rest: ASKS_NOTHING.test(rest) ? '' : rest } : null;
}

export function titleFor(settings: Settings): string {
  const { KIND, HERO, ENEMIES, ITEMS, DANGER, WORLD, CLIMB, LEARN } = settings;
  const hero = capitals(HERO.name);
  // Among all their games, a parent looks for the one with the times tables.
  if (LEARN.about) return capitals(`${HERO.name} learns ${LEARN.about.replace(/ up to \d+$/, '')}`);
  const [things] = ITEMS;
  const [foes] = ENEMIES;
  return {
    jump:
      (CLIMB && `${hero} Climbs the ${capitals(CLIMB)}`) ||
      `${hero} ${DANGER.name === 'traffic' ? 'in the' : 'Jumps over'} ${capitals(DANGER.name)}`,
    collect: `${hero} and the ${capitals((things?.count === 1 ? things.name : things?.plural) ?? 'garden')}`,
    race: `${capitals(HERO.name.endsWith(HERO.ride?.name ?? '') ? HERO.name : HERO.ride!.name!)} ${HERO.ride || isOnFoot(settings) ? '' : 'Kart '}Race`,
    shoot: `${hero} against the ${capitals(foes?.count === 1 ? foes.name : (foes?.plural ?? 'rest'))}`,
    maze: `${hero} in the ${WORLD === 'meadow' ? 'Big' : capitals(WORLD)} Maze`,
    ball: `${hero} and the ${capitals(things?.name ?? 'ball')}`,
  }[KIND];
}

/** Any other title is a name that the player gave, to the game or its hero. */
export const IS_TITLE_FOR =
  / (?:(?:jumps over|climbs the|and the|against the|in the|learns) .+|kart race)$/i;

const SMALL = /^(?:a|an|the|of|and|in|on|to|for)$/;

export function capitals(name: string): string {
  return name
    .split(' ')
    .map((word, i) =>
      i > 0 && SMALL.test(word)
        ? word
        : word.replace(/(^|-)\p{L}/gu, (letter) => letter.toUpperCase()),
    )
    .join(' ');
}
