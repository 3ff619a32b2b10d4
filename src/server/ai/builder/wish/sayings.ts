import athletes from '../words/athletes.json';
import { wholly } from '../words/wordings';
import all from './sayings.json';

/** What a piece of a wish means, and the other words in which children say it. The first that fits counts. */
export const SAYINGS = wholly(Object.assign({}, beAthletes(), ...Object.values(all)));

/** "can i be messi" */
function beAthletes(): Record<string, string> {
  const be = '[(i want to|can i|could i|let me|make me|i should|i want) ][(be|play as|look like) ]';
  return Object.fromEntries(
    Object.entries(athletes).map(([name, who]) => [
      `${be}${name}`,
      `i want to be ${who.replace(' in ', ', give me ')}`,
    ]),
  );
}
