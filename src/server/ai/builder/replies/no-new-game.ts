import { ideaIn } from '../wish';
import { activityIn } from '../words/activities';
import { builtName } from '../words/built';
import { onlyEnglish } from '../words/languages';
import { nounIn } from '../words/noun';
import { asWritten, plain } from '../words/plain';
import { nearestGame } from './nearest-game';
import { WHO_I_AM } from './talk';

/** Words that say nothing by themselves, or that no child would call unknown. */
const NO_SUBJECT =
  /^(?:him|her|them|it|\w+nt|after|never|ever|until|because|instead|behind|full|keep|keeps|last|first|next|other|others|come|comes|see|sees|ends?|year|years|time|sides?|always|whole|same|own|way|together|changes?|says?|said|maybe|lik|likes?)$/;
/** A wish with more words than this that are not known tells a story. */
const MOST_NAMED = 3;

/** "how do i make a game" */
const QUESTION = /^(?:how (?:do|can)|what (?:can|should|do)) (?:i|you|we)\b/i;

/** Why no game was made: what was heard, and a game of it that the builder can make. */
export function cannotInvent(wish: string): string {
  const foreign = onlyEnglish(wish);
  if (foreign) return foreign;
  return `${whyNot(wish)} ${WHO_I_AM} I can make jump, collect, race, shoot and maze games: try “${nearestGame(wish)}”.`;
}

function whyNot(wish: string): string {
  const isSaid = (word: string) => plain(wish).includes(word);
  if (QUESTION.test(wish)) return 'Tell me who plays and what happens there, and I build it.';
  const activity = activityIn(wish);
  if (activity) return `I heard “${activity.said}”, but I do not know how to make such a game yet.`;
  const { named, missed, extra } = ideaIn(wish);
  const heard = named.flatMap(({ creature, item, word }) =>
    (creature || item) && isSaid(word) ? [`“${asWritten(word)}”`] : [],
  );
  const built = [...missed, ...extra].filter((word) => builtName(word)).map((word) => `“${word}”`);
  const known = [...new Set([...heard, ...built])].slice(0, 2).join(' and ');
  const unknown = [...new Set([...missed, ...extra])]
    .filter(
      (word) =>
        (nounIn(word) || /ing$/.test(word)) &&
        !NO_SUBJECT.test(word) &&
        !builtName(word) &&
        isSaid(word),
    )
    .map((word) => `“${asWritten(word)}”`);
  if (unknown.length > MOST_NAMED) {
    return known
      ? `That is a big idea! I heard ${known}, but I do not know how to make the rest.`
      : 'That is a big idea, and I do not know how to make it.';
  }
  const rest =
    unknown.length > 0 ? unknown.slice(0, 2).join(' and ') : known ? 'the rest' : 'that one';
  return known ? `I heard ${known}, but I do not know ${rest}.` : `I do not know ${rest}.`;
}
