import type { Settings } from '../settings';
import { RELATIVE } from '../words/relatives';
import { inKinds } from './in-kinds';
import { guesses } from './model';

// Joy and stories, of which a rule may take a word for a wish.

/** So sure it must be that nothing is asked for, before any rule looks for a wish … */
const SURE_OF_TALK = 0.6;
/** … so sure of "wow thats huge" … */
const SURE_OF_CRY = 0.4;
/** … and so sure where no rule has found one. */
const LIKELY_TALK = 0.3;
/** … or where there is not even a word of asking: "captain of the seas thats me". */
const MAYBE_TALK = 0.18;
const CRIES = /^(?:wow|omg|whoa|woah|(?:ha){2,}|lol|yay|yippee|aw+|oh)\b|\b(?:lol|(?:ha){2,})\W*$/i;
/** "haha a giant bunny" is to come, and "omg the shark ate me" is no joy. */
const ASKS =
  /^(?:\W*\w+\W+)?an? |\b(?:i|we)(?: woul|['’])d (?:like|love|prefer)\b|\b(?:ate|bit|got|caught|found|killed|stung|hit) me\b(?! an?\b)|\b(?:make|give|add|put|turn|change|do|have|can|could|let|want|need|should|prefer|more|less|fewer|no|dont|too|to|again|stop|remove|why|enough|has an?|game for|(?:fast|slow|bigg|small|high|low|hard|easi|long|short|dark|bright|nic|scari|strong|quick)er)\b/i;

/** "she is the best jumper in the world" */
const BOASTS = /\b\w+est\b.* in the (?:whole )?world\W*$/i;
/** "i live on a farm", "my hamster died last week", "vampires dont like garlic you know", "i have a bunny too" */
const OF_LIFE = new RegExp(
  [
    'did you know\\b',
    '(?:has|have|got) an? real \\w+\\W*$',
    'my real \\w+ |(?:i|we) heard an? |(?:i|we) (?:have )?never (?:had|saw|seen|ate|eaten) (?!a chance)',
    '(?:i|we) (?:have |had |once |never )*(?:been|went) (?:to|on|in) |\\w+ (?:days|weeks|months|sleeps) (?:till|until|to|before) \\w',
    'my (?:\\w+ )?\\w+ at (?:home|school) ',
    '^my real \\w+ is\\b',
    '(?<!\\S.*)(?:(?:i|we) (?:really )?live (?:in|on|near|at)|(?:yesterday|last \\w+) (?:i|we|my|our)) ',
    `(?<!\\S.*)my (?:\\w+ )?${RELATIVE} (?:(?:really|also|once) )*(?:(?:has|had|got|owns|drives|works|lives|plays|went|bought|reads|tells|sings|cooks|bakes|sleeps|made|once) |(?:is|was) .*\\breal )`,
    // "my friend Leo has a dragon game too but mine is better", "my sister won and she is only five"
    `(?<!\\S.*)my (?:\\w+ )?${RELATIVE} (?:\\w+ )?(?:has|have|had|got|made) an? (?:\\w+ ){0,2}game\\b`,
    `(?<!\\S.*)my (?:\\w+ )?${RELATIVE} (?:\\w+ )?(?:won|beat|finished)\\b.* (?:is|are|was) (?:only|just|already) \\w+\\W*$`,
    `(?:(?:i|we) (?:also )?have|my ${RELATIVE} (?:also )?has) an? (?:real )?\\w+ (?:too|also|at home)\\b`,
    "(?:is|are)(?:nt|n[’']t| not)? real(?: right)?\\W*$",
    `says (?:my )?(?:\\w+ )?${RELATIVE}\\W*$`,
    '(?:you know|in real life|(?<!\\b(?:best|fun|cool|great|good|love|awesome)\\b.*)(?:outside|today)|yesterday|last (?:week|month|year|night|summer|time)|years? ago|at (?:home|school|kindergarten))\\W*$',
  ]
    .map((way) => `\\b${way}`)
    .join('|'),
  'i',
);
const WANTS =
  /^(?:make|give)\b|\b(?:make (?:it|the|me)|give|add|put|turn (?:it|the|him|her|me|them|off|on|into)|change|can|could|let|want|need|should|remove|prefer|would (?:like|love|prefer)|(?:i|we)['’]d (?:like|love|prefer)|wish)\b/i;

/** "haha he fell in the water": "talk: story". `isLast`: a rule may have taken it for a wish, and has not. */
export function talkIn(
  game: Settings | null,
  sentence: string,
  isLast = false,
): string | undefined {
  // "i want to be a vet too when im big"
  if (
    /\bwhen i(?:['’]?m| am| get| grow)? (?:big|older|up|grown[ -]up)\W*$|\bto be an? .* later\W*$/i.test(
      sentence,
    )
  )
    return 'talk: story';
  if (!WANTS.test(sentence) && BOASTS.test(sentence)) return 'talk: joy';
  if (!WANTS.test(sentence) && OF_LIFE.test(sentence)) return 'talk: story';
  if ((isLast ? WANTS : ASKS).test(sentence)) return undefined;
  const talk = guesses(inKinds(sentence, game).words).filter(({ meaning }) =>
    (isLast ? /^talk: / : /^talk: (?:joy|story)$/).test(meaning),
  );
  const sure = talk.reduce((sum, each) => sum + each.sure, 0);
  const isPhrase = ASKS.test(sentence) || !/\w \w+ \w+ \w/.test(sentence);
  const likely = isPhrase ? LIKELY_TALK : MAYBE_TALK;
  const least = isLast ? likely : CRIES.test(sentence) ? SURE_OF_CRY : SURE_OF_TALK;
  if (sure < least) return undefined;
  const [first] = talk;
  const isBye = first!.meaning === 'talk: bye' && first!.sure > LIKELY_TALK;
  return isLast && !isBye ? 'talk: story' : first!.meaning;
}

/** How sure it is that a sentence without any word of asking only tells something. */
export function soundsTold(game: Settings, sentence: string): number {
  if (WANTS.test(sentence) || /^(?:more|less|fewer|no|not)\b/i.test(sentence)) return 0;
  return guesses(inKinds(sentence, game).words)
    .filter(({ meaning }) => meaning.startsWith('talk: '))
    .reduce((sum, { sure }) => sum + sure, 0);
}
