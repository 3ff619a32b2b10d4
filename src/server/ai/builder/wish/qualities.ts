import type { Settings } from '../settings';
import type { Clause, Mention } from '../words/mentions';
import { areOrIs, set, tell } from './amounts';
import type { Rule, Told } from './index';
import { changeMeant, isEnemy, isHero } from './meant';

// How fast, how big, how high.

type Quality = 'SPEED' | 'SIZE' | 'JUMP';

const STEPS: [word: RegExp, what: Quality, factor: number][] = [
  [/^(?:faster|quicker|fast|quick|speedy)$/, 'SPEED', 1.35],
  [/^(?:slower|slow)$/, 'SPEED', 0.7],
  [/^(?:bigger|larger|huge|giant|taller|big)$/, 'SIZE', 1.4],
  [/^(?:smaller|tiny|small)$/, 'SIZE', 0.7],
  [/^(?:higher|high)$/, 'JUMP', 1.25],
  [/^(?:lower|low)$/, 'JUMP', 0.8],
];
const STRONG = /\b(?:much|way|super|really|lot|twice)\b/;
/** Not what may end a wish: "faster please", "bigger than the ghosts". */
const NOUN =
  /^(?!now|please|than|and|for|when|so|too|pls|plz|because|if|with|in|on|as|or|by|to|again|more)[a-z]+$/;

/** "make the cat faster", "slow ghosts", "jump higher", "a bigger maze", "a giant spider". */
export function qualities(clause: Clause, { settings, fresh }: Rule): Told[] {
  const { text, words, mentions } = clause;
  return words.flatMap((word, at) => {
    const [, what, factor] = STEPS.find(([pattern]) => pattern.test(word)) ?? [];
    if (!what || !factor || (!fresh && isAboutOther(clause, at))) return [];
    const about = mentions.toSorted((a, b) => Math.abs(a.at - at) - Math.abs(b.at - at))[0];
    const times = STRONG.test(text) ? factor * factor : factor;
    const change = (value: number) =>
      Math.round(Math.min(3, Math.max(0.4, value * times)) * 100) / 100;

    if (what === 'SIZE' && about?.parts.includes('level')) {
      set(settings, 'LENGTH', settings.LENGTH * factor);
      return [tell(settings, 'LENGTH')];
    }
    if (!about || isHero(settings, about)) return changeHero(settings, what, word, change);
    if (what === 'SPEED' && isEnemy(settings, about)) return changePace(settings, word, change);
    if (what === 'SIZE') {
      const told = changeSize(settings, about, word, change);
      if (told) return told;
    }
    // "make the ghosts slower" is no wish about the cat, nor are "the enemies" where there are none.
    const isOther = about.creature !== null || about.parts.includes('enemy');
    return isOther && !fresh ? [] : changeHero(settings, what, word, change);
  });
}

/** "make the door bigger", "a bigger boat", "shoot faster": about something that no game has. */
function isAboutOther({ text, words, mentions }: Clause, at: number): boolean {
  const named = /\b(?:the|my)\s+(\w+)/.exec(text)?.[1];
  const isUnknown = named !== undefined && !mentions.some(({ word }) => word === named);
  const isNext = NOUN.test(words[at + 1] ?? '') && !mentions.some((mention) => mention.at > at);
  return isUnknown || isNext || /^(?:shoot|zap|fire)/.test(words[at - 1] ?? '');
}

type Change = (value: number) => number;

function changeHero(settings: Settings, what: Quality, word: string, change: Change): Told[] {
  const about = `HERO_${what}` as const;
  settings[about] = change(settings[about]);
  const who = what === 'JUMP' ? 'You jump' : `The ${settings.HERO.name} is`;
  return [{ about, text: `${who} ${word} now.` }];
}

/** All enemies have one pace. */
function changePace(settings: Settings, word: string, change: Change): Told[] {
  settings.ENEMY_SPEED = change(settings.ENEMY_SPEED);
  const [first, ...more] = settings.ENEMIES;
  const one = more.length === 0 && first!.count === 1;
  const who = one ? `${first!.name} is` : `${more.length ? 'enemies' : first!.plural} are`;
  return [{ about: 'ENEMY_SPEED', text: `The ${who} ${word} now.` }];
}

function changeSize(settings: Settings, about: Mention, word: string, change: Change) {
  const crowd = changeMeant(settings, about, ({ size = 1 }) => ({ size: change(size) }));
  const text = `The ${about.word} ${areOrIs(about.word)} ${word} now.`;
  return crowd && [{ about: crowd, text }];
}
