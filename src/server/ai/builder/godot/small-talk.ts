import { isQuestion } from '../changed-game';
import { meantOf } from '../meanings';
import { STORY } from '../replies/answers';
import { answerAnywhere } from '../replies/matters';
import { PLEASED } from '../replies/talk';
import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';

// What one says in a ready game without wanting anything: joy, and what has happened there or at home.

/** "i won, what now" */
export const HAS_WON =
  /(?<!\b(?:if|when) )\b(?:i|we) (?:have )?(?:won|finished|did it(?! wrong)|made it(?! (?:was|is)\b)|beat it|got to the end)\b/;
/** "i killed 20 of them", "i made a house with 2 floors" */
const HAS_DONE =
  /^(?:(?!can|could|may|should)\w+ )?(?:i|we) (?:have )?(?:put|killed|beat|did|made|built|found|caught|(?:un)?froze|freed|rescued|hatched|scored|saved|(?:so|soo+) (?:many|much)(?! (?:zombies|monsters|enemies|time)\b)) /;
/** Who laughs or likes it needs no answer about the game. */
export const IS_GLAD = /\b(?:lol|omg|(?:ha|he|hi){2,})\b|^i (?:like|love) /i;

/** Whoever says so wants something … */
const WANTS =
  /\b(?:want|wish|need|should|must|let|make|add|more|instead|please|give|put|turn|change|remove)\b|\b(?:so|too|very|really|super) (?:hard|difficult|fast|slow|easy|dark|bright|loud|scary|long|short|small|tiny|big|high|boring)\b|^and an? \w+$|(?<!\b(?:is|was) )\b(?:hard|easi|slow|fast|bigg|small)er(?: now)?$/;
/** … and so mostly, but "hahaha he got lost too" does not. */
const MAY_WANT = /\b(?:can|could|do|less|too|again)\b/;
const COMPLAINS =
  /\b(?:but|nothing|never|not|\w+nt|only|wrong|gone|lost|mistake|stuck|missing|away)\b/;

const IN_REAL_LIFE =
  /^(?:it|he|she|the|my|we|i)\b.*(?<!\blike )\bin real life\b|^my real \w+ (?:is|has|does|was|likes?)\b/;
/** "my cousin did it with his eyes closed", "my friend can do it without falling" */
const PAST =
  '(?:\\w+ed|got|did|made|beat|won|fell|found|was|were|had|went|came|ate|saw|ran|told|built|froze|dug|swam|drove|rode|flew|slept|hid|threw|took|sat|stood|gave|put|hit|broke|lost)';
/** "they nearly got me", "i never played this before", "the dog was faster than me" */
const NEARLY =
  /^(?:the \w+|my \w+|he|she|it|they) (?:was|were) \w+er than (?:me|us|i)$|^(?:they|he|she|it|the \w+|i|we) (?:nearly|almost) (?!always\b|never\b|all\b)\w+\b(?!.*\bevery\b)|^(?:i|we) (?:have )?never (?:played|saw|seen|did|had|built|made) .*\bbefore$/;
/** "we always play tag in the break" */
const AT_HOME =
  /^(?:we|i|my \w+) (?:(?:always|often|sometimes|also|even) )?(?:play|played|plays|do|did) .*\b(?:at (?:school|home)|in (?:the )?(?:break|garden|park|kindergarten)|outside|with my \w+)$/;
/** "i have 5 towers already" */
const HAS_NOW =
  /^(?:i|we) (?:already )?have (?:\d+|so many|all) (?!li[fv]es?\b|hearts?\b|health\b|seconds\b)\w+ (?:now|already)$/;
const OF_RELATIVE = new RegExp(
  `^(?:my|our) (?:\\w+ )?${RELATIVE} (?:(?:already|just|always|even|nearly|almost) )*(?!(?:call|nam|want|need)ed\\b)(?:${PAST}|can (?:do|beat|win|finish))\\b`,
);
/** "the last one was so big" */
const TELLS = new RegExp(`^(?:i|we|he|she|they|it|(?:(?:the|my) )?\\w+(?: \\w+)?) ${PAST}\\b`);

/** "now i can fly over everything", but not "i can jump not high enough" */
const CAN_NOW =
  /^i can (?:fly|jump|run|see|go|drive|climb|do|beat|win|hide|reach) (?!.*\b(?:not|no|nothing|never|only|too|enough|hardly|\w+nt)\b)/;

/** "i like the yellow blocks", "the arrows on the street are cool" */
const PRAISES =
  /^i (?:like|love) (?:the|this|my|it|him|her|them)\b(?!.*\b(?:can|could)\b)|\b(?:is|are|looks?) (?:(?:so|really|very) )*(?:pretty|cute|nice|cool|funny|great|awesome|beautiful|amazing)$/;

/** So sure it must be that somebody only talks, … */
const SURE = 0.45;
/** … so sure where he may want something, … */
const VERY_SURE = 0.75;
/** … and so sure where no wish was heard: "tadaaa". */
const LIKELY = 0.2;

/** "thanks this was fun goodbye", "bye i have to go eat now", but "bye bye fox" sends one away. */
const GOES =
  /\b(?:bye+|goodbye|good night|cya|see (?:you|ya))(?: (?:bye|now|later|soon|tomorrow|then|game|builder|every(?:one|body)))*$|^(?:ok )?(?:bye+|goodbye|good night) (?:i|we|it|my|the \w+ is|dinner|time)\b|^the end$/;
export const saysBye = (wish: string) => {
  const text = wish
    .toLowerCase()
    .replace(/[^a-z']+/g, ' ')
    .trim();
  return GOES.test(text) && !WANTS.test(text);
};

const WELL_DONE = 'Well done! What shall we add next?';

/** "put the time back", "back to normal", "make it normal" */
const BACK =
  /\b(?:put|bring|change|turn|set|take) (?:it|that|this|everything|all|them|the \w+) back\b|\b(?:back to|make (?:it|that|them|everything|the \w+)|(?:be|is) all) normal\b|^(?:too? \w+ )?normal(?: \w+)?$|^no,? not \w+$/;
const SURE_OF_UNDO = 0.6;

/** Whether somebody wants back what was there before; `isPartly`: a part of it was understood otherwise. */
export function takesBack(wish: string, isPartly: boolean): boolean {
  const meant = meantOf('undo', wish);
  return (meant !== null && meant.sure >= SURE_OF_UNDO) || (!isPartly && BACK.test(plain(wish)));
}

/** The answer to joy and stories; null where somebody asks for something. */
export function talkIn(wish: string): string | null {
  const text = plain(wish);
  if ([IN_REAL_LIFE, OF_RELATIVE, AT_HOME, CAN_NOW, NEARLY].some((way) => way.test(text)))
    return STORY;
  if (HAS_NOW.test(text)) return WELL_DONE;
  const rest = text.replace(HAS_WON, '').replace(HAS_DONE, '');
  if (isQuestion(wish) || WANTS.test(rest)) return null;
  const isDone = rest !== text && !MAY_WANT.test(rest);
  if (isDone && (HAS_WON.test(text) || !COMPLAINS.test(text))) return WELL_DONE;
  if (PRAISES.test(text)) return PLEASED;
  return answerFor(wish, MAY_WANT.test(text) ? VERY_SURE : SURE);
}

/** Whoever tells what was knows how it goes: "that cookie was hard to find", "biscuit found me an egg". */
export const tellsOfPast = (wish: string) => {
  const text = plain(wish).replace(
    /\b(was|were|took(?: me)?) (?:so|very|really|super) (?!boring\b)\w+/g,
    '$1',
  );
  const isWanting = [COMPLAINS, IS_WRONG, WANTS].some((way) => way.test(text));
  return TELLS.test(text) && !isWanting && !isQuestion(wish);
};
const IS_WRONG = /\b(?:broke|stopped|stole|took my|missed|boring)\b/;

/** "aww", "vroom vroom": no word of these is left in a wish. */
export const callIn = (wish: string) =>
  /\w/.test(plain(wish)) || /^\W*(?:hi+|hey+|hello+|ok\w*|yes|yeah|no+)\b/i.test(wish)
    ? null
    : maybeTalk(wish);

/** The same where nothing else was heard. */
export function maybeTalk(wish: string): string | null {
  const text = plain(wish);
  if (isQuestion(wish) || WANTS.test(text) || MAY_WANT.test(text)) return null;
  return TELLS.test(text) && !COMPLAINS.test(text) ? STORY : answerFor(wish, LIKELY);
}

function answerFor(wish: string, least: number): string | null {
  const talk = meantOf('talk: ', wish);
  return talk && talk.sure >= least ? (answerAnywhere(talk.meaning, () => true) ?? null) : null;
}
