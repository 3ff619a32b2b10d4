import type { Group, Settings } from '../settings';
import type { Look } from '../words/creatures';
import type { Item } from '../words/items';
import { type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { said } from '../words/wordings';
import { areOrIs, type Crowd, crowdOf, groupsMeant, inThisGame, isHero } from './crowds';
import type { Told } from './index';
import { growsLeaves, isDanger } from './places';

// "everything purple, but not the stars": what a wish names only to leave it as it is.

const STAYS =
  '(should|must|can|has to|have to) (stay|remain)[ (COLOR|the same|normal|like (that|this|before|now)|(as|how|like) (it|they|he|she) (is|are|was|were))]';
const THAT = '((the|my|all the) NAME|me|him|her|them|us)';
const THOSE = `{${THAT}( (and|or) ${THAT})*}`;
const EXCEPT = said(
  `,? (but not|except[ for]|apart from|(?<=(?<!\\b(like|love)[s] )\\b(every(thing|one|body)|all[ [the ]\\w+s]) )but|(?<=everything COLOR,? )not|not(?= (me|him|her|them|us)$)|(?<=\\b(him|her|it|them) COMPARED,? )not) ${THOSE}[,? [(and|so|because) ](they|it|he|she|i) ${STAYS}](?= (and|COLOR|GRADE)\\b|,|\\.|!|;|$)`,
);
/** What can leave somebody out: "make it hard, so nobody wins except me" does not. */
const OF_MANY = said(
  '^(?!.*\\b(nobody|no one)\\b).*\\b(everything|everyone|everybody|all|remove|delete|no \\w+s|COLOR|GRADE)',
);
const STAYING = said(
  `(?<=\\w),? [(but|and) ]${THOSE} ${STAYS}$`,
  `(?<=\\w),? (but|and) (keep|leave) ${THOSE} (COLOR|alone|the same|normal|(as|how|like) (it|they|he|she) (is|are|was|were))$`,
);

/** The wish without what it leaves alone, and who or what that is. */
export function sparedIn(wish: string): { rest: string; spared: Noun[] } {
  const text = plain(wish).replace(/\W+$/, '');
  const except = EXCEPT.exec(text);
  // "he should have a hat, not me"
  const isPerson = except && /\bnot (?:me|him|her|them|us)$/.test(except[0]);
  const found =
    except && (isPerson || OF_MANY.test(text.slice(0, except.index))) ? except : STAYING.exec(text);
  const named = found?.slice(1).find(Boolean) ?? '';
  const spared = named.split(/ (?:and|or) /).flatMap((name) => nounIn(name) ?? []);
  return { rest: found ? text.replace(found[0], '') : wish, spared };
}

/** Puts back what the rest of the wish has changed of those, and tells it in place of their change. */
export function spare(settings: Settings, before: Settings, named: Noun[], told: Told[]): Told[] {
  return named.reduce((news, noun) => {
    const stays = spareOne(settings, before, noun);
    const who = stays?.text.replace(/ stays? .*/, ' ');
    // "the baby", of an alien baby
    const [group] = stays ? groupsOf(before, noun) : [];
    const isOfThem = ({ text }: Told) =>
      text.startsWith(who!) || (group && text.startsWith(`The ${group.name} `));
    return stays ? [...news.filter((each) => !isOfThem(each)), stays] : news;
  }, told);
}

function groupsOf(game: Settings, named: Noun): Group<Look | Item>[] {
  const noun = inThisGame(game, named);
  const crowd = crowdOf(game, noun);
  return crowd ? groupsMeant(game, crowd, noun) : [];
}

/** `null`: the game has nothing of the kind. */
function spareOne(settings: Settings, before: Settings, named: Noun): Told | null {
  const noun = inThisGame(before, named);
  const names = settingsOf(before, noun);
  const crowd = names.length > 0 ? null : crowdOf(before, noun);
  const { ride } = settings.HERO;
  for (const name of names) Object.assign(settings, { [name]: before[name] });
  // "her skateboard is purple, not her"
  if (ride && before.HERO.ride) settings.HERO = { ...settings.HERO, ride };
  if (crowd) putBack(settings, crowd, groupsMeant(before, crowd, noun));
  // All enemies have one pace.
  if (crowd === 'ENEMIES') settings.ENEMY_SPEED = before.ENEMY_SPEED;
  const about = names[0] ?? crowd;
  const word = isHero(before, noun) ? before.HERO.name : noun.word;
  const stays = areOrIs({ ...noun, word }) === 'is' ? 'stays as it is' : 'stay as they are';
  return about && { about, text: `The ${word} ${stays}.` };
}

/** What of the settings tells how it is; nothing for those that are one group of several. */
function settingsOf(game: Settings, noun: Noun): (keyof Settings)[] {
  if (isHero(game, noun)) return ['HERO', 'HERO_SIZE', 'HERO_SPEED', 'HERO_JUMP', 'WEARS'];
  if (noun.part === 'sky') return ['SKY'];
  if (noun.part === 'ground') return ['GROUND'];
  if (noun.part === 'paint') return ['PAINT'];
  if (growsLeaves(game, noun.word)) return ['LEAVES', 'TREES'];
  return isDanger(game, noun) ? ['DANGER'] : [];
}

function putBack(settings: Settings, crowd: Crowd, kept: Group<Look | Item>[]): void {
  const now: Group<Look | Item>[] = settings[crowd];
  const gone = kept.filter((old) => !now.some(({ name }) => name === old.name));
  const all = now.map((each) => kept.find(({ name }) => name === each.name) ?? each);
  Object.assign(settings, { [crowd]: [...all, ...gone] });
}
