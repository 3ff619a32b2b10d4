import { type Kind, MEANING, type Settings } from '../settings';
import type { Clause, Mention } from '../words/mentions';
import { amountAsked } from './groups';
import type { Rule, Told } from './index';

// How many hearts, how much time, how long.

type Amount = 'HEARTS' | 'SECONDS' | 'LENGTH';

const MOST = { HEARTS: 10, SECONDS: 900 };
const LONGEST = { jump: 60, collect: 90, race: 9, shoot: 9, maze: 14 };

/** "5 lives", "2 minutes", "another lap", "no time limit". */
export function amounts(clause: Clause, { settings, fresh }: Rule): Told[] {
  return clause.mentions.flatMap((mention) => {
    const name = amountOf(mention, settings.KIND);
    if (!name) return [];
    const unit = mention.parts.includes('minutes') ? 60 : 1;
    const asked = amountAsked(clause, mention, settings[name] / unit, fresh);
    if (asked === null) return [];
    set(settings, name, asked * unit);
    return [tell(settings, name)];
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

function amountOf({ parts, item, before, word, count }: Mention, kind: Kind): Amount | null {
  const collects = item && before.some((near) => /^(?:collect|find|catch|gather)/.test(near));
  if (parts.includes('hearts') && !collects) return 'HEARTS';
  if (parts.includes('seconds') || parts.includes('minutes')) return 'SECONDS';
  // "more levels" make a longer game; how long three levels are, only games with waves know.
  const isLevel = /^(?:level|stage)s?$/.test(word) && (count === undefined || kind === 'shoot');
  return isLevel || /^(?:platform|lap|round|wave)s?$/.test(word) ? 'LENGTH' : null;
}
