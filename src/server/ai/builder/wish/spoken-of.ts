import { nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';
import { said } from '../words/wordings';
import { isEquipment, isUnknown } from './ways-of-asking';

/** "the dragon guards the gold" */
const NO_VERB = '(?!\\w+s (the|my|an?|me|him|her)\\b)';
const HAVE = 'how much|(do|have|did) (i|we) (have|got)[ an?| any]|i have[ only] \\d+';
/** "is there a boss", "my tail gets in the way", "balloons should go up" */
const NAMES = new RegExp(
  said(
    `(?<!\\b(all|he|she|it|they) .*)(the|my|his|her|(is|are) there[ an?| any| enough| some| (only|just)[ one]]|${HAVE}) (?!game\\b){NAME( ${NO_VERB}NAME)?}`,
    // "a fox wants them"
    '^an? {NAME( NAME)?} (?=\\w+s\\b)',
    '^{(?!(it|this)\\b)\\w+s} (?=(should|are|can|must)\\b)',
    '^there (is|are) [an? |some ]{NAME} (?=(behind|after|near|next|chas\\w+|in) )',
  ),
  'g',
);
/** "my brother" plays, and is not in the game. */
const IS_RELATIVE = said(`^my [NAME ]${RELATIVE}s?`);

/** Of whom or what a question or a complaint speaks, as the next wish may go on about it: "the boss". */
export function spokenOfIn(wish: string): string | undefined {
  // "can i name her Snowy" speaks of no snow.
  if (/\b(?:call|name) (?:him|her|it|them) \w+$/i.test(wish)) return undefined;
  const text = plain(wish).replace(/\bhow long (?:do|have|can) (?:i|we)\b/, 'how much time');
  if (/\bhow (?:many|often)\b.*\b(?:hit|die|tries)\b/.test(text)) return 'the hearts';
  // No list knows the goals of a match, or screws.
  const [, counted] =
    /\b(?:how many (?=\w)|where are (?:all )?(?:the|my) (?=\w+s\b)|there are (?:so many |\w+ )??(?=\w+s\b))(\w+)/.exec(
      text,
    ) ?? [];
  if (counted) return `${isKnown(counted) ? 'the' : 'more'} ${counted}`;
  if (/\b(?:loud|noisy)\b/.test(text)) return 'the music';
  if (/\bhow (?:long|big|high) is it\b/.test(text)) return 'the game';
  if (/\bthing to (?:find|collect|catch|eat|pick|get)\b/.test(text)) return 'the items';
  if (/\bhow \w+ (?:am|do|can) i\b/.test(text)) return 'the hero';
  if (
    /^who .*\b(?:rac|chas|follow|hunt|fight|attack|against|after)|^what .* (?:behind|after) me$/.test(
      text,
    )
  )
    return 'the enemies';
  if (/^some(?:thing|body|one) is (?:chas|follow|after|behind|hunt|attack)/.test(text))
    return 'the enemy';
  const names = [...text.matchAll(NAMES)]
    .filter(([all]) => !IS_RELATIVE.test(all))
    .map((found) => found.slice(1).find(Boolean)!)
    // "is there a pirate ship"; but of "the security guard" either word may be the one that is known.
    .flatMap((name) => (isWhole(name) ? name : name.split(' ')));
  // "the other guy"
  if (names[0] === 'other' && /^(?:guy|one|player|kid|team)s?$/.test(names[1] ?? ''))
    return 'the enemy';
  // "the farmer is looking for her": that is somebody else.
  if (/ (?:for|after|at|to|with|behind|from) (?:him|her)$/.test(text)) return undefined;
  const isWorn = (name: string) => Boolean(nounIn(name)?.cloth);
  const worn = /\b(?:do|does) .*\bhave an? (\w+)/.exec(text)?.[1];
  if (worn && (isWorn(worn) || isKnown(worn))) return `the ${worn}`;
  const name = names.find(isKnown);
  // Who has trouble with his tail speaks of himself.
  return name ? `the ${name}` : names.some(isWorn) ? 'the hero' : undefined;
}

function isWhole(name: string): boolean {
  const noun = nounIn(name);
  return Boolean((noun?.creature || noun?.item) && noun.word === name);
}

/** In a pasted page one may be one of these. */
const CATCHES_WITH = /^(?:basket|bucket|paddle|net)$/;

function isKnown(name: string): boolean {
  const noun = nounIn(name);
  if (!noun || /^(?:it|item)$/.test(noun.part ?? '') || /^(?:me|him|her|he|she)$/.test(name))
    return false;
  return !noun.cloth && (isEquipment(noun) || !isUnknown(noun) || CATCHES_WITH.test(name));
}
