import athletes from '../words/athletes.json';
import heroes from '../words/known-heroes.json';
import { wholly } from '../words/wordings';
import all from './sayings.json';

/** What a piece of a wish means, and the other words in which children say it. The first that fits counts. */
export const SAYINGS = wholly(Object.assign({}, beKnown(), ...Object.values(all)));

/** "can i be messi": nobody is copied, but somebody like that is here. */
function beKnown(): Record<string, string> {
  const be =
    '[(i am|i want to|(can|could) (i|he|she|it)|(let|make) (me|him|her|it)|(i|he|she|it) should|i want) ][(be|play as|look like) ]';
  return Object.fromEntries(
    Object.entries({ ...athletes, ...heroes }).map(([name, who]) => [
      `${be}${name}`,
      `i want to be ${who.replace(' in ', ', give me ')}`,
    ]),
  );
}
