import { MEANING, type Settings } from '../settings';
import type { Clause, Mention } from '../words/mentions';
import { isEnemy, isHero, isItem } from './cast';
import type { Rule } from './index';

// How many, how fast, how big.

type Amount = 'ITEMS' | 'ENEMIES' | 'HEARTS' | 'SECONDS' | 'LENGTH';

const MOST: Record<Amount, number> = {
  ITEMS: 60,
  ENEMIES: 12,
  HEARTS: 10,
  SECONDS: 900,
  LENGTH: 60,
};
const LONGEST = { jump: 60, collect: 90, race: 9, shoot: 9, maze: 14 };

/** "10 coins", "3 laps", "5 lives", "2 minutes". */
export function numbers({ mentions }: Clause, { settings, fresh }: Rule): string[] {
  return mentions.flatMap((mention) => {
    const name = amountOf(settings, mention);
    if (!mention.count || !name) return [];
    const wanted = mention.parts.includes('minutes') ? mention.count * 60 : mention.count;
    set(settings, name, wanted);
    return fresh ? [] : [tell(settings, name)];
  });
}

/** "more coins", "fewer ghosts", "no lava", "remove the ghosts". */
export function amounts({ words, mentions }: Clause, { settings, fresh }: Rule): string[] {
  return mentions.flatMap((mention) => {
    const name = amountOf(settings, mention);
    const near = words.slice(Math.max(0, mention.at - 3), mention.at);
    const has = (pattern: RegExp) => near.some((word) => pattern.test(word));
    if (!name || mention.count) return [];
    if (has(/^(?:no|remove|without|delete)$/) && name !== 'LENGTH') {
      settings[name] = 0;
      return [`The ${mention.word} are gone.`];
    }
    const factor = has(/^(?:fewer|less)$/) ? 0.5 : has(/^(?:more|extra|many|lots|add)$/) ? 1.5 : 1;
    if (factor === 1 || fresh) return [];
    set(settings, name, settings[name] * factor + (factor > 1 ? 1 : 0));
    return [tell(settings, name)];
  });
}

const STEPS: [RegExp, 'SPEED' | 'SIZE' | 'JUMP', number][] = [
  [/^(?:faster|quicker|fast|quick|speedy)$/, 'SPEED', 1.35],
  [/^(?:slower|slow)$/, 'SPEED', 0.7],
  [/^(?:bigger|larger|huge|giant|taller|big)$/, 'SIZE', 1.4],
  [/^(?:smaller|tiny|small)$/, 'SIZE', 0.7],
  [/^(?:higher|high)$/, 'JUMP', 1.25],
  [/^(?:lower|low)$/, 'JUMP', 0.8],
];

/** "make the cat faster", "slow ghosts", "jump higher", "a bigger maze". */
export function speeds({ text, words, mentions }: Clause, { settings, fresh }: Rule): string[] {
  // "make the door bigger" is no wish about the hero.
  const named = /\b(?:the|my)\s+(\w+)/.exec(text)?.[1];
  if (!fresh && named && !mentions.some(({ word }) => word === named)) return [];
  return words.flatMap((word, at) => {
    const step = STEPS.find(([pattern]) => pattern.test(word));
    if (!step) return [];
    const [, what, factor] = step;
    const about = mentions.toSorted((a, b) => Math.abs(a.at - at) - Math.abs(b.at - at))[0];
    const strong = /\b(?:much|way|super|really|lot|twice)\b/.test(text) ? factor : 1;
    const scaled = (value: number) =>
      Math.round(Math.min(3, Math.max(0.4, value * factor * strong)) * 100) / 100;

    if (what === 'SIZE' && about?.parts.includes('level')) {
      set(settings, 'LENGTH', settings.LENGTH * factor);
      return [tell(settings, 'LENGTH')];
    }
    if (about && isEnemy(settings, about) && !isHero(settings, about)) {
      if (what !== 'SPEED') return [];
      settings.ENEMY_SPEED = scaled(settings.ENEMY_SPEED);
      return [`The ${settings.ENEMY.plural} are ${word} now.`];
    }
    // "make the ghosts slower" is no wish about the cat.
    if (about?.creature && !isHero(settings, about) && !fresh) return [];
    settings[`HERO_${what}`] = scaled(settings[`HERO_${what}`]);
    return [
      what === 'JUMP' ? `You jump ${word} now.` : `The ${settings.HERO.name} is ${word} now.`,
    ];
  });
}

export function set(settings: Settings, name: Amount, value: number): void {
  const most = name === 'LENGTH' ? LONGEST[settings.KIND] : MOST[name];
  settings[name] = Math.max(1, Math.min(most, Math.round(value)));
}

export function tell(settings: Settings, name: Amount): string {
  const what = {
    ITEMS: settings.ITEM.plural,
    ENEMIES: settings.ENEMY.plural,
    HEARTS: 'hearts',
    SECONDS: 'seconds',
    LENGTH: MEANING[settings.KIND].length,
  }[name];
  return `There are ${settings[name]} ${what} now.`;
}

function amountOf(settings: Settings, mention: Mention): Amount | null {
  const { parts, item } = mention;
  if (parts.includes('hearts') && !(item && isItem(settings, mention))) return 'HEARTS';
  if (parts.includes('seconds') || parts.includes('minutes')) return 'SECONDS';
  if (isEnemy(settings, mention)) return 'ENEMIES';
  if (isItem(settings, mention)) return 'ITEMS';
  const counted = /^(?:platform|lap|round|wave)s?$/.test(mention.word);
  return counted ? 'LENGTH' : null;
}
