import { ideaIn } from '../wish';
import { creature } from '../words/creatures';
import { an } from './talk';

const DIED =
  /\bmy ((?:[a-z]+,? ){1,4}?)(?:died|passed away|(?:is|are) dead(?! tired)|(?:is|are|went to|lives?) (?:in |to )?heaven)\b/i;

/** "my old dog died": whom the child misses. */
function missed(wish: string): string | undefined {
  const words = DIED.exec(wish)?.[1]
    ?.toLowerCase()
    .match(/guinea pig|[a-z]+/g);
  return words?.find((word) => creature(word));
}

/** Whoever died plays in a happy place, with what the child remembers, and nobody is after them. */
export function happyPlace(wish: string): string | undefined {
  const name = missed(wish);
  if (!name) return undefined;
  const thing = ideaIn(wish).named.find(({ item, creature: who }) => item && !who)?.item;
  const remembered = thing?.plural ?? (/\bfishing\b/i.test(wish) ? 'fish' : 'flowers');
  return `a calm game where ${an(name)} collects ${remembered} with a rainbow`;
}

/** What is said before anything else to a child who misses somebody. */
export function condolence(wish: string): string {
  const name = missed(wish);
  return name ? `I am sorry about your ${name}. Here is a happy place to play in.` : '';
}
