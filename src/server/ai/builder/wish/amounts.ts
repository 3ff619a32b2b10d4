import { type Kind, MEANING, rulesOf, type Settings } from '../settings';
import type { Noun } from '../words/noun';
import { amountAsked } from './crowds';
import type { Told } from './index';

// How many hearts, how much time, how long.

export type Amount = 'HEARTS' | 'SECONDS' | 'LENGTH';

const BOUNDS = { HEARTS: [1, 10], SECONDS: [0, 900] } as const;
const USUAL_TIME = 90;

/** How short a game can be, as in less room nobody could win, how long, and the words for what it is long in. */
const LENGTHS: Record<Kind, [least: number, most: number, words: RegExp]> = {
  jump: [5, 60, /^(?:jump|platform|block|step|course|world|map|game)s?$/],
  collect: [28, 90, /^(?:world|map|garden|field|park|place|land|island|area|game)s?$/],
  race: [1, 9, /^(?:lap|round|race|game|course|road|track|street)s?$/],
  shoot: [1, 9, /^(?:wave|round|game)s?$/],
  maze: [4, 14, /^(?:maze|labyrinth|world|map|game|place)s?$/],
  ball: [1, 20, /^(?:goal|basket|strike|point|round|game|match)(?:e?s)?$/],
};

/** Which amount of the game is meant; "levels" come by themselves. */
export function amountOf({ part, word, count }: Noun, kind: Kind): Amount | null {
  if (part === 'hearts') return 'HEARTS';
  if (part === 'seconds' || part === 'minutes' || part === 'timer') return 'SECONDS';
  // "three islands" tell of no length.
  if (kind === 'collect' && count && word.endsWith('s')) return null;
  return LENGTHS[kind][2].test(word) ? 'LENGTH' : null;
}

/** "5 lives", "2 minutes", "another lap", "more time". */
export function askAmount(settings: Settings, name: Amount, noun: Noun, adds: boolean): Told[] {
  const unit = noun.part === 'minutes' ? 60 : 1;
  const old = settings[name] / unit;
  if (name === 'SECONDS' && !noun.count && old === 0) {
    // Nothing is more than all the time there is.
    if (noun.amount !== 'more') set(settings, name, USUAL_TIME);
    return [tell(settings, name)];
  }
  // A clock is there or not: two are no more than one.
  const isThere = noun.part === 'timer' && !noun.count;
  // One second more would help nobody.
  const isMore = name === 'SECONDS' && noun.amount === 'more' && !noun.count;
  const asked = isThere ? old : isMore ? old * 1.5 : amountAsked(noun, old, adds);
  if (asked === null) return [];
  set(settings, name, asked * unit);
  const { about, text } = tell(settings, name);
  const isMost = asked * unit > settings[name];
  return [{ about, text: isMost ? `${text} That is the most.` : text }];
}

export function set(settings: Settings, name: Amount, value: number): void {
  const [least, most] = name === 'LENGTH' ? LENGTHS[settings.KIND] : BOUNDS[name];
  settings[name] = Math.max(least, Math.min(most, Math.round(value)));
}

export function tell(settings: Settings, name: Amount): Told {
  const value = settings[name];
  const text = {
    HEARTS: `You have ${value === 1 ? 'one heart' : `${value} hearts`} now.`,
    SECONDS: value > 0 ? `You have ${value} seconds now.` : 'You have all the time you want.',
    LENGTH:
      rulesOf(settings) === 'hurdles'
        ? `There are ${value} ${settings.DANGER.name} now.`
        : MEANING[settings.KIND].tell(value),
  }[name];
  return { about: name, text };
}
