import { toEngine } from '../../common/settings';
import { CHALLENGES } from './challenges';
import { IDEAS, type Idea } from './idea-cards';

const DAY_MS = 86_400_000;

interface Challenge {
  day: number;
  text: string;
}

export function forEngine(engine: string): Idea[] {
  return IDEAS.filter(({ engines }) => engines.includes(toEngine(engine)));
}

/** Ideas in an order that the seed alone decides. */
export function pickIdeas(engine: string, n = 4, seed = 1): Idea[] {
  const ideas = forEngine(engine);
  let state = seed >>> 0 || 1;
  const draw = () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return state / 2 ** 32;
  };
  for (let i = ideas.length - 1; i > 0; i--) {
    const j = Math.floor(draw() * (i + 1));
    [ideas[i], ideas[j]] = [ideas[j]!, ideas[i]!];
  }
  return ideas.slice(0, n);
}

/** Any idea but the last one; `rand` is from 0 up to 1. */
export function surprise(engine: string, rand: number, notId = ''): Idea {
  const ideas = forEngine(engine).filter(({ id }) => id !== notId);
  return ideas[Math.floor(Math.min(Math.max(rand, 0), 0.999999) * ideas.length)]!;
}

/** The date on this computer, in days: a clock that is put forward in the night changes nothing. */
export function dayNumber(date: Date): number {
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS;
}

export function challengeFor(date: Date): Challenge {
  const day = dayNumber(date);
  const { length } = CHALLENGES;
  return { day, text: CHALLENGES[((day % length) + length) % length]! };
}

export function challengePrompt({ text }: Challenge): string {
  return `Today’s challenge: ${text} Keep it small and fun.`;
}
