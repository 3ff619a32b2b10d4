import { creature } from '../../words/creatures';
import { isEnglish, oneOf } from '../../words/english';
import { isNamed } from '../../words/named';
import { isFirstName, isNoSlip } from '../../words/no-slips';
import { kindOf } from '../kind';
import { capitals } from '../title';
import { EMPTY } from './no-names';

/** Whose name it is, and how it is told of somebody. */
const GIVEN =
  /\b((?:my|our|his|her) (?:(?:little|big|best|baby|old|cute) )*)?([a-z]+),? (?!(?:is|has|from|with|at|for|over|into|like|but|not|before|against|vs|on|in)\b)([a-z]+)(?=,? (?:(?:is|has|who|that|and|to|can|must|in|on|wants?|needs?|gets?|goes|the|where|about)\b|[a-z]+s\b)|\s*(?:$|[.,!?]))/gi;

/** "Leo is a superhero", "Mia and Leo are pirates" */
const IS_SOMEBODY =
  /(?<!\b(?:my|his|her|our|the|their) (?:[a-z]+ )?)\b([a-z]+)(?:(?:,| and) [a-z]+)* (is|are) ((?:an? )?(?:[a-z]+ )??[a-z]+)(?=\s*(?:$|[.,!?]| (?:and|who|that|but|with|in|on|[a-z]+ing)\b))/i;

/** "coco the monkey" */
const WITH_NAME = /\b([a-z]+) the ([a-z]+)\b/i;

/**
 * "my cat Muffin", "Captain Banana": such a name says nothing of the game, and in its words nobody looks for
 * muffins. `hero` names who is called so.
 */
export function withoutNames(wish: string): {
  nameless: string;
  called?: string;
  hero?: string;
} {
  let found: { called: string; hero: string } | undefined;
  const told = wish.replace(IS_SOMEBODY, (said, name: string, be: string, who: string) => {
    const word = oneOf(who.split(' ').at(-1)!.toLowerCase());
    if (!isFirstName(name.toLowerCase()) || !creature(word)) return said;
    found = { hero: word, called: `${capitals(name.toLowerCase())} the ${capitals(word)}` };
    return `you ${be} ${who}`;
  });
  const called = told.replace(WITH_NAME, (said, name: string, who: string) => {
    const isName = isFirstName(name.toLowerCase()) || !isEnglish(name.toLowerCase());
    if (!isName || !creature(who.toLowerCase())) return said;
    found ??= { hero: who.toLowerCase(), called: capitals(said.toLowerCase()) };
    return `a ${who}`;
  });
  const nameless = called.replace(
    GIVEN,
    (said, my: string | undefined, who: string, name: string) => {
      const look = creature(who.toLowerCase());
      const word = name.toLowerCase();
      const isFriend = my !== undefined && who.toLowerCase() === 'friend';
      if (
        !(look || isFriend) ||
        EMPTY.has(word) ||
        creature(word) ||
        kindOf(word) ||
        /(?:ing|ed)$/.test(word)
      )
        return said;
      const isWritten = /^[A-Z][a-z]/.test(name) && wish !== wish.toUpperCase();
      const isMine = my !== undefined && (isFirstName(word) || !/s$/.test(word));
      const isTitle = look?.coat && (isWritten ? !isNamed(word) : isNoSlip(word));
      if (!isMine && !isTitle && !(isWritten && look?.coat)) return said;
      if (!look || /^h/i.test(my ?? '')) return `${my}${who}`;
      const called = capitals(word);
      found ??= {
        hero: look.name,
        called: my ? `${called} the ${capitals(look.name)}` : `${capitals(who)} ${called}`,
      };
      return `${my ?? ''}${who}`;
    },
  );
  return { nameless, ...found };
}
