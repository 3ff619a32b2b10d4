import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';
import { said } from '../words/wordings';

// "Hi, I am her dad. Could the sharks be slower? She gets upset": who speaks, what happened and how one feels is
// told around a wish. It says of whom the wish speaks, and asks for nothing itself.

/** A new clause begins behind a mark, and where somebody begins to ask: "i like it make it blue". */
const CLAUSES =
  /(?<=[.!?,;]) +|(?<!\b(?:to|i|you|we|they|can|could|will|should|that|and|or|not|don['’]?t|please|who|which|then|now|actually|so)) +(?=(?:(?:please|now|so|actually) )?(?:make|give|take|remove|put|turn|change) (?:it|him|her|them|me|the|my)\b)|(?<!\b(?:so|that|when|if|and|what|how|where|why|who)) +(?=(?:can|could) (?:you|we|i|it|he|she|they|everything|everybody|the \w+) )/i;

const ORDER = said(
  '^[(and|but|so|now|then|also|or) ](can|could|would|will|make|add|put|give|take|remove|delete|get rid|turn|change|stop|let|bring|i (want|need|would like)|we (want|need|would like)|there should|more|less|fewer|no more)\\b.*',
);

const QUESTION = said(
  '^[(and|but|so) ](how|where|what|who|why|is there|are there|do|does|did) \\w+ \\w+.*',
);

const SOMEBODY = '(i|we|he|she|they|it|the NAME|my [NAME ]NAME)';
const OFTEN = '[(always|just|only|really|already|keeps?|still|also) ]';
/** "Hi, mum here": that is no wish for one, whatever follows. */
const SPEAKS = said(
  `^[(i am|this is|it is|here is) ](her|his|their|the|[NAME ]NAME) [NAME ]${RELATIVE}[ (here|speaking)]$|^(i am|this is) (her|his|their|an?|the) ${RELATIVE} and .*|^${RELATIVE} here$`,
);
const TOLD = said(
  `^[(he|she|they|my [NAME ]NAME) (is|are) ${OFTEN}NUMBER ][(and|but|so) ](gets?|is|cant|loves?|likes) [NAME ][NAME ]NAME$`,
  `^(i|he|she|they|my [NAME ]NAME) (am|is|are) ${OFTEN}NUMBER[ years old]$`,
  // What happened
  `^${SOMEBODY} ${OFTEN}(won|lost|lose|loses|died?|dies|dying|losing|fell|falls?|cried|cries)(?! (too|so)\\b)[ .*]$`,
  `^(i|we|he|she|it|they) ${OFTEN}(missed|forgot|found|got|had|saw|went|came|made|did|ran|met|tried|played|finished|beat|hit)\\b(?! (it|that) (COLOR|GRADE))[ .*]$`,
  '^(that|this|it) (was|is) [(so|really|very|super) ](fun|cool|great|awesome|nice|good)$',
  '^(it|the game|there) (says?|said|shows?|showed) .*',
  `^(he|she|it|they|(the|an?) NAME) ${OFTEN}(ate|eats?|bit|bites?|got|gets?|catch|catches|caught|kills?|killed|hits?|hurts?|scares?|scared|chases?|chased) (me|us|him|her)[ .*]$`,
  // How one feels
  `^(i|we|he|she|they|my [NAME ]NAME) ${OFTEN}(love|like|enjoy)s? (?!.*\\b(better|more|when|if|to|(it|him|her|them) \\w+)\\b).*$`,
  `^(i|he|she|they|my [NAME ]NAME) (am|is|are|gets?) ${OFTEN}(frustrated|sad|angry|upset|scared|afraid|frightened)[ .*]$`,
);
/** What is hated shall go, unless it is told what shall become of it. */
const HATED = said(
  '^(i|we|he|she|they|my [NAME ]NAME) (hate|dislike|dont like|doesnt like|cant stand)s? (him|her|them|it|the NAME)[ (so much|at all|a lot)]$',
);
const PRONOUN = /\b(?:him|her|it|them|they|he|she)\b/;

/** "there are no aliens in it! put aliens in" */
function isMissed(text: string, asks: string): boolean {
  const [, name] = /^there (?:is|are) no (\w+)/.exec(text) ?? [];
  return name !== undefined && asks.includes(name);
}

/** Who tells that much describes a game. */
const LONGEST = 300;

/** "i got to the end what now", and not "i got all the eggs but nothing happens" */
export const HAS_WON =
  /^\W*(?:i|we)(?:['’]?(?:ve|m|re)| have| am| are)? (?:just |now )?(?:won|finished|did it|made it|at the (?:end|top|finish)|got (?:to the \w+|them all|all)|reached the \w+|(?:found|got|caught) (?:them all|all|every\w+|the last (?:one|\w+)))\b[^,.!]*[,.!]* *(?:and |so )*(?:what|now)(?: (?:now|next|do i do|should i do))*\W*$/i;

/** The wish, and what is told around it; null where there is not both. */
export function toldAround(words: string): { wish: string; told: string } | null {
  const clauses = words.length > LONGEST || HAS_WON.test(words) ? [] : words.split(CLAUSES);
  if (clauses.length < 2) return null;
  const texts = clauses.map((clause) => plain(clause).replace(/[\s.,;:!?]+$/, ''));
  const isAsked = (text: string) => ORDER.test(text) || QUESTION.test(text);
  const asks = texts.filter(isAsked).join(' ');
  const isTold = texts.map(
    (text) =>
      // "add a friend" is no friend who speaks.
      (SPEAKS.test(text) && !ORDER.test(text)) ||
      (asks !== '' &&
        !isAsked(text) &&
        (TOLD.test(text) || (HATED.test(text) && PRONOUN.test(asks)) || isMissed(text, asks))),
  );
  if (!isTold.includes(true) || !isTold.includes(false)) return null;
  return {
    wish: clauses.filter((_, i) => !isTold[i]).join(' '),
    // Who is only named is not taken out yet, and "him" names nobody.
    told: texts
      .filter((_, i) => isTold[i])
      .map((text) =>
        HATED.test(text) ? text.replace(/^.*?\b(?=the\b|him$|her$|them$|it$)/, '') : text,
      )
      .filter((text) => text.includes(' '))
      .join('. '),
  };
}
