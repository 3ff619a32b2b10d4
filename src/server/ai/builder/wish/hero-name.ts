import type { Settings } from '../settings';
import { isEnglish } from '../words/english';
import { isNamed } from '../words/named';
import { nounIn } from '../words/noun';
import { inThisGame, isHero } from './crowds';
import type { Told } from './index';
import { capitals } from './title';

const WHO = '((?:the|my) (?!game\\b|name\\b)\\w+|him|her|he|she|me)';
const NAME = '([a-z][a-z-]+(?: [a-z][a-z-]+)?)';
const WAYS = [
  new RegExp(
    `^(?:(?:can|could) (?:we|you|i) |i want to )?(?:call|name|rename) ${WHO} (?:to )?${NAME}$`,
  ),
  new RegExp(`^${WHO} (?:is|should be|to be) (?:called|named) ${NAME}$`),
  new RegExp(`^give ${WHO} the name ${NAME}$`),
  new RegExp(
    `^(?:(?:change|make|can|could|let) )?(his|her|my|(?:the|my) (?!game\\b)\\w+) name (?:is|to|(?:should )?be|into) ${NAME}$`,
  ),
];
/** Behind these words stands a new name. */
const IS_CALLED = /\b(?:call|name|rename|title)/i;

/** "more pots of honey", as the screen calls them, is more honey; and the hero has a name, too. */
export function inShortNames(settings: Settings, wish: string): string {
  const counted = settings.ITEMS.filter(({ plural }) => plural.includes(' of '));
  return counted.reduce(
    (text, { name, plural }) => text.replaceAll(plural, name),
    heroByName(settings, wish),
  );
}

/** "make Amelie bigger", in "Amelie and the Lost Flowers": the name in the title is the hero's. */
function heroByName(settings: Settings, wish: string): string {
  const { TITLE, HERO, ITEMS, ENEMIES, FRIENDS } = settings;
  const others = [...ITEMS, ...ENEMIES, ...FRIENDS].flatMap(({ name, plural }) => [name, plural]);
  // "Captain Banana"
  const isWhole = /^\p{L}+ \p{L}+$/u.test(TITLE) && TITLE.includes(capitals(HERO.name));
  const found = TITLE.match(/(?<![\p{L}'’-])\p{Lu}\p{Ll}{2,}(?![\p{L}'’-])/gu)?.find((each) => {
    const word = each.toLowerCase();
    // "Hop the Bunny"
    if (TITLE === `${each} the ${capitals(HERO.name)}`) return true;
    return !(isEnglish(word) || isNamed(word) || others.includes(word));
  });
  const name = found ?? (isWhole ? TITLE : null);
  if (!name || IS_CALLED.test(wish)) return wish;
  // "an Amelie" would be somebody new.
  const alone = new RegExp(
    `(?<!\\b(?:the|my|an?|some|more|add|it|is|be) )\\b${name}\\b(?!['’]s)`,
    'gi',
  );
  return wish.replace(alone, 'the hero');
}

const NO_NAME = /^(?:back|over|again|here|another|something|a|an|the|different|new|changed)\b/;

/** "call him bob": the hero's name stands in the title, since nowhere else is one written. */
export function callHero(settings: Settings, piece: string, isFirst: boolean): Told[] | null {
  const [, who = '', name = ''] = WAYS.map((way) => way.exec(piece)).find(Boolean) ?? [];
  const noun = nounIn(who.replace(/^his$/, 'him').replace(/^my$/, 'me'));
  // "my friend should be in it, her name is Ada": that is not the hero.
  const isOther = !isFirst && /^(?:his|him|her|he|she)$/.test(who);
  if (!noun || isOther || NO_NAME.test(name) || !isHero(settings, inThisGame(settings, noun)))
    return null;
  const called = capitals(name);
  settings.TITLE = `${called} the ${capitals(settings.HERO.name)}`;
  const text = `The ${settings.HERO.name} is called ${called} now, and the game “${settings.TITLE}”.`;
  return [{ about: 'TITLE', text }];
}
