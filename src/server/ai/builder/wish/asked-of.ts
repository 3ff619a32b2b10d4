import { heardIn } from './asks';
import { isEquipment } from './ways-of-asking';

/** "what do they do", behind "add monkeys": a question with the name of those whom it means. */
export function withNames(question: string, earlier: string): string {
  if (!MEANT.test(question)) return question;
  const wishes = earlier.split('. ');
  const last = wishes
    .flatMap((wish, i) => heardIn(wish, wishes.slice(0, i).join('. ')))
    .flatMap(({ about }) => about)
    // "where is she", behind "i want the kitten to sit on the fence"
    .findLast((noun) => !IS_SOMEBODY.test(question) || !(noun.item || isEquipment(noun)));
  if (!last || last.part) return question;
  return question.replace(MEANT, (word: string) =>
    /^the/i.test(word) === last.isOne ? word : `the ${last.name ?? last.word}`,
  );
}
const IS_SOMEBODY = /\b(?:he|she|his|her)\b/i;
const MEANT =
  /\b(?:they|them|their|he|she|his|(?<!\bfor )her|(?<=\b(?:does|use|with|find|see) )(?:it|that|this)(?! (?:get (?:hard|fast|slow|easi)er|end|count|work|rain|snow|save|say|show|mean|have (?:any )?(?:sound|music|level)s?)\b))\b/i;

/** "add a cat", and then "call it Muffin": that is not the game's name. */
export function withNamed(wish: string, earlier: string): string {
  if (PUTS_BACK.test(wish)) return withGone(wish, earlier);
  const before = earlier.split('. ').findLast((each) => !SWITCHES_IT.test(each));
  const last = heardIn(before ?? '')
    .at(-1)
    ?.about.at(-1);
  if (last?.part === 'music' || /\bloud\b/i.test(before ?? '') || LOUDNESS.test(wish))
    return wish.replace(SWITCHES_IT, '$1the music');
  // "another owl" is not the owl that one plays.
  const other = last?.isNew ? 'other ' : '';
  return last?.creature && last.isOne ? wish.replace(CALLS_IT, `$1the ${other}${last.word}`) : wish;
}
/** "take the sharks out", and then "its boring, put them back" */
const PUTS_BACK =
  /\b((?:put|bring|get|i want|give me|can i have) )(them|him|her|it)(?= back(?: in| please| again)*(?:\W*$|, ))/i;

export const withGone = (wish: string, earlier: string) =>
  PUTS_BACK.test(wish) ? wish.replace(PUTS_BACK, `$1${goneIn(earlier) ?? '$2'}`) : wish;

/** Whoever was taken out last. */
function goneIn(earlier: string): string | undefined {
  const wishes = earlier.split('. ');
  const gone = wishes
    .flatMap((wish, i) => heardIn(wish, wishes.slice(0, i).join('. ')))
    .flatMap(({ asks }) => asks)
    .findLast((ask) => ask.act === 'remove');
  return gone?.act === 'remove' && (gone.what.creature ?? gone.what.item)
    ? `the ${gone.what.word}`
    : undefined;
}

/** "no music", and then "put it back on" */
const SWITCHES_IT =
  /\b((?:turn|switch|put|bring|play|make|have) )(?:it|that)\b(?=.*\b(?:on|off|up|down|back|again|loud|louder|quiet|quieter)\b)/i;
const LOUDNESS =
  /^(?:(?:can|could) you |please )?(?:make it (?:\w+ )*quiet(?:er)?\b|turn it (?:up|down)\b)/i;
const CALLS_IT =
  /^((?:(?:can|could) (?:i|we|you) |i want to )?(?:call|name) )it(?= \w+\W*$)(?!.*(?:land|world|game|quest|adventure|race|run|hunt)s?\W*$)/i;
