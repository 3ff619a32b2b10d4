import { MEANING, type Settings } from '../settings';
import type { Clause, Mention } from '../words/mentions';
import { amountAsked } from './groups';
import type { Rule, Told } from './index';
import { groupsMeant, isEnemy, isHero } from './meant';

// How many hearts, how much time, how long; how fast, how big, how high.

type Amount = 'HEARTS' | 'SECONDS' | 'LENGTH';

const MOST = { HEARTS: 10, SECONDS: 900 };
const LONGEST = { jump: 60, collect: 90, race: 9, shoot: 9, maze: 14 };

/** "5 lives", "2 minutes", "another lap", "no time limit". */
export function amounts(clause: Clause, { settings, fresh }: Rule): Told[] {
  return clause.mentions.flatMap((mention) => {
    const name = amountOf(mention);
    if (!name) return [];
    const unit = mention.parts.includes('minutes') ? 60 : 1;
    const asked = amountAsked(clause, mention, settings[name] / unit, fresh);
    if (asked === null) return [];
    set(settings, name, asked * unit);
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

/** Not what may end a wish: "faster please", "bigger than the ghosts". */
const NOUN =
  /^(?!now|please|than|and|for|when|so|too|pls|plz|because|if|with|in|on|as|or|by|to|again|more)[a-z]+$/;

/** "make the cat faster", "slow ghosts", "jump higher", "a bigger maze", "a giant spider". */
export function qualities({ text, words, mentions }: Clause, { settings, fresh }: Rule): Told[] {
  // "make the door bigger" is no wish about the hero.
  const named = /\b(?:the|my)\s+(\w+)/.exec(text)?.[1];
  if (!fresh && named && !mentions.some(({ word }) => word === named)) return [];
  return words.flatMap((word, at) => {
    const step = STEPS.find(([pattern]) => pattern.test(word));
    if (!step) return [];
    const [, what, factor] = step;
    // "a bigger boat" and "shoot faster" are about something that no game has.
    const isOther = !fresh && NOUN.test(words[at + 1] ?? '') && !mentions.some((m) => m.at > at);
    if (isOther || /^(?:shoot|zap|fire)/.test(words[at - 1] ?? '')) return [];
    const about = mentions.toSorted((a, b) => Math.abs(a.at - at) - Math.abs(b.at - at))[0];
    const strong = /\b(?:much|way|super|really|lot|twice)\b/.test(text) ? factor : 1;
    const scaled = (value: number) =>
      Math.round(Math.min(3, Math.max(0.4, value * factor * strong)) * 100) / 100;

    if (what === 'SIZE' && about?.parts.includes('level')) {
      set(settings, 'LENGTH', settings.LENGTH * factor);
      return [tell(settings, 'LENGTH')];
    }
    if (about && isEnemy(settings, about) && !isHero(settings, about)) {
      if (what === 'SPEED') {
        settings.ENEMY_SPEED = scaled(settings.ENEMY_SPEED);
        const [first, ...more] = settings.ENEMIES;
        const one = more.length === 0 && first!.count === 1;
        const who = one ? `${first!.name} is` : `${more.length ? 'enemies' : first!.plural} are`;
        return [{ about: 'ENEMY_SPEED', text: `The ${who} ${word} now.` }];
      }
    }
    for (const crowd of about && !isHero(settings, about) ? (['ENEMIES', 'ITEMS'] as const) : []) {
      const meant: object[] = groupsMeant(settings, crowd, about!);
      if (meant.length === 0) continue;
      if (what !== 'SIZE') return [];
      const next = settings[crowd].map((group) =>
        meant.includes(group) ? { ...group, size: scaled(group.size ?? 1) } : group,
      );
      Object.assign(settings, { [crowd]: next });
      return [{ about: crowd, text: `The ${about!.word} ${areOrIs(about!.word)} ${word} now.` }];
    }
    // "make the ghosts slower" is no wish about the cat.
    if (about?.creature && !isHero(settings, about) && !fresh) return [];
    const name = `HERO_${what}` as const;
    settings[name] = scaled(settings[name]);
    const who = what === 'JUMP' ? 'You jump' : `The ${settings.HERO.name} is`;
    return [{ about: name, text: `${who} ${word} now.` }];
  });
}

export function areOrIs(word: string): string {
  return /[^s]s$|men$/.test(word) ? 'are' : 'is';
}

export function set(settings: Settings, name: Amount, value: number): void {
  const most = name === 'LENGTH' ? LONGEST[settings.KIND] : MOST[name];
  const least = name === 'SECONDS' ? 0 : 1;
  settings[name] = Math.max(least, Math.min(most, Math.round(value)));
}

export function tell(settings: Settings, name: Amount): Told {
  const value = settings[name];
  const text = {
    HEARTS: `You have ${value === 1 ? 'one heart' : `${value} hearts`} now.`,
    SECONDS: value > 0 ? `You have ${value} seconds now.` : 'You have all the time you want.',
    LENGTH: MEANING[settings.KIND].tell(value),
  }[name];
  return { about: name, text };
}

function amountOf({ parts, item, before, word }: Mention): Amount | null {
  const collects = item && before.some((near) => /^(?:collect|find|catch|gather)/.test(near));
  if (parts.includes('hearts') && !collects) return 'HEARTS';
  if (parts.includes('seconds') || parts.includes('minutes')) return 'SECONDS';
  return /^(?:platform|lap|round|wave)s?$/.test(word) ? 'LENGTH' : null;
}
