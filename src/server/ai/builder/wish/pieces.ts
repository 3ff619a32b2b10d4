import { COLORS } from '../words/colors';
import { asWish, NOT_TOO } from '../words/complaints';
import { GRADE } from '../words/grades';
import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';
import { SAYINGS } from './sayings';

// A wish is cut into pieces, each of which asks for one thing in plain words.

const COLOR = `(?:${Object.keys(COLORS).join('|')})`;

/** Several words for one thing. */
const ONE_WORD: [RegExp, string][] = [
  [
    /\b(?:i|we) would (?:(?:really|also) )?(?:love|like) (?:to have\b|(?=(?:the|my|all|an?|some|more|him|her|it|them|everything)\b))/g,
    'i want ',
  ],
  [/\bmachine guns?\b/g, 'gun'],
  [
    /^(?:the )?(?!it |that |this |they |he |she )(\w+) makes? (?:me|us) (?:nervous|sad|mad|angry|crazy|cry|sick|dizzy|sleepy|scared)\b,?/,
    'the $1 is annoying, ',
  ],
  [/^(only (?:\d+ )?\w+) (?=no \w+$)/, '$1, '],
  [/\b(\d+ \w+) (?=\d+ \w+)/g, '$1, '],
  [/\bdarker,? but not (?:too dark|night|black)\b/, 'evening'],
  [
    /\b(faster|slower|bigger|smaller|higher|lower|harder|easier) (?=(?!\1)(?:faster|slower|bigger|smaller|higher|lower|harder|easier|better)\b)/g,
    '$1, ',
  ],
  [/\b(?:\d+|two|three) (?:pets|friends|animals),? (?=an? )/, ''],
  [/^(?:no|not) more than (\w+) (?=\w+$)/, 'only $1 '],
  [/\b(?:enemies|monsters|animals|friends|things|stuff) like (?=\w+s\b)/g, ''],
  [/,? (?:that |so )?even (?:(?:an?|my) .* can\b.*|(?:the|my) \w+)$/, ''],
  [
    /^(?!(?:it|he|she|they|i|we|you|that|this|there|who|what|(?:every|some|no)(?:one|body|thing)) )(\w+) (?=(?:gets|needs|wants|should|must) )/,
    'the $1 ',
  ],
  // "i dont like the colour of the grass, its too green" asks for it once.
  [new RegExp(`(?<=\\bcolou?r .*),? (?:it|that) is (?:(?:too|so|very) )*${COLOR}$`), ''],
  [
    new RegExp(`\\b(sky|grass|ground|floor) (${COLOR}) (?=(?:the )?\\w+ ${COLOR}\\b)`, 'g'),
    '$1 $2, ',
  ],
  [
    /^(?:(?:make|i want) )?(?:an? )?(maze|race|(?:shooting|jumping|racing) game) instead$/,
    'turn it into a $1',
  ],
  [/^(?:(\w+) )+(?=more \1\b)/, ''],
  [/,? (?:(?:that|it|they) (?:is|are) )?(?:my|his|her) fav(?:ou?rite)? .*$/, ''],
  [/\bno (\w+),? (?:only|just|but) (\w+s)$/, 'turn the $1 into $2'],
  [
    /^(?:the )?(\w+s?) (?:is |are )?too high,? (?:i )?cant (?:reach|get)(?: (?:it|them))?$/,
    'make me jump higher',
  ],
  // "ghosts? can they be bunnies"
  [/^(?:the )?(\w+s)\?+ (.*)\b(?:they|them)\b/, '$2the $1'],
  [/^(?:the )?\w+\?+ (?=\w)/, ''],
  [/^(?:the |my )?(\w+),? but in (an? .+)$/, 'give the $1 $2'],
  [/^(remove|delete|take away) the (?:first|second|third|fourth|fifth|last) (\w+)$/, '$1 1 $2'],
  [
    /^(?:i|my \w+) (?:have|has|got) (.+?),? (?:can you |please )?(?:add|put) (?:them|it|him|her)\b/,
    'add $1',
  ],
  [
    /^.*\bwrong (?:animal|hero|character|person)\b[, ]*(?:i (?:said|meant|wanted?|asked for) )?(?:an? |the )?(\w+)$/,
    'i want to be a $1',
  ],
  [
    /^why (?:is|are|am) (?:there |it |he |she |this |i )?(?:an? |the )?(\w+),? (?:and not|i (?:want(?:ed)?|said|asked for)) (an? \w+)$/,
    'turn the $1 into $2',
  ],
  [
    /\b(?:everyone|everybody|all|everything) (.+?) (?:except|but not|but)(?: for)? (?:me|us)\b/g,
    'the enemies $1',
  ],
  [
    /^why (?:is|are) there (?:an? |so many )?(\w+),? i (?:hate|dont (?:like|want)) (?:that|it|them)$/,
    'no $1',
  ],
  [/\b(harder|easier) to (?:get|find|reach|win|catch)(?: (?:the|my|all) \w+| it| them)?$/, '$1'],
  [new RegExp(`\\b((?:too|to|so) ${GRADE}) for (?:(?:my|little|small|the) )*\\w+$`), '$1'],
  [/\bwater ?slides?\b/g, 'slide'],
  [/\badd (?:my|the|an?) (\w+)(?: \w+){0,2} as (?:an?|the|my) enemy\b/g, 'add a mean $1'],
  [/\badd (?:my|the|an?) (\w+) as an? (\w+)/g, 'add a $2 $1'],
  [
    /\b(?:delete|remove) (?:all )?(?:the )?(\w+),? (?:except(?: for)?|(?:but|and) (?:keep|leave)) (?:just |only )?(one|two|three|\d+)(?: of them)?$/,
    'only $2 $1',
  ],
  [
    /^(?:the )?(?:jump(?:ing|s)|driving|running|steering|fighting|(?:finding|collecting|catching|getting) \w+) (?:is|are) (?=(?:(?:way|too|to|so|very) )*(?:hard|easy|difficult|impossible|slow|fast)\b)/,
    'it is ',
  ],
  [
    /\b(?:the size of|as (?:small|tiny|little) as) an? \b(?:mouse|ant|bug|fly|bean|flea|pea)\b/g,
    'tiny',
  ],
  [new RegExp(`\\bas (${GRADE}) as an? \\w+$`), '$1'],
  [new RegExp(`\\b(an? )(\\w+) (?:that|which|who) is (${GRADE})$`), '$1$3 $2'],
  [/\bdont want (?:that|so) many\b/g, 'want fewer'],
  // "the kart is blue but i want it pink"
  [
    new RegExp(
      `((?:the|my) \\w+) (?:is|are) ${COLOR},? (?:(?:but|and|so) )?(?:i want|make|can you make|can) (?:it|them|him|her) (?:(?:to )?be )?(?=${COLOR}\\b)`,
      'g',
    ),
    '$1 should be ',
  ],
  [/\bicecream cones?\b/g, 'icecream'],
  [/\bchocolate milk\b/g, 'chocolate'],
  [/^the (?:race|game|level) (?=(?:should be|is (?:too|so|to|very|way)) )/, 'it '],
  // "why is there only 2 laps make it 10"
  [/^.*\b\d+ (\w+),? (?:make it|(?:but )?i want) (\d+)$/, '$2 $1'],
  [/\b(?:i am|he is|she is) only \d+\b.*/g, ''],
  [/\b(?:super duper|super mega|mega super)\b/g, 'super'],
  // "i mean the hero blue, not the sky"
  [new RegExp(`\\b(${COLOR}),? (?:and )?not (?:the|my) \\w+$`), '$1'],
  [new RegExp(`,? not (?:an? |the )?${COLOR} ones?$`), ''],
  [/\bbouncy castles?\b/g, 'trampoline'],
  [/^make ((?:the|my) \w+|him|her|me) black and white$/, 'make $1 white, give $1 spots'],
  [new RegExp(`^why do i (?:have to )?(?:\\w+ )?(?:so|too) (${GRADE})$`), 'it is too $1'],
  [/(?<=\w) like in (?:an? |the |my )?(?:\w+ )?\w+$/, ''],
  [/\bmy (?:mum|mom|dad|sister|brother|friend|grandma|grandpa) as an? (\w+)/g, 'a $1 friend'],
  [/\b(\d+ \w+) not \d+\b/, '$1'],
  [/\b(?:out of|made of|from) (?=(?:pure )?(?:gold|silver)\b)/g, ''],
  [new RegExp(`^(?:turn|change) everything (?:in)?to (${COLOR})$`), 'make everything $1'],
  [/\bfull of\b/g, 'with many'],
  [/\bbe able to /g, ''],
  [/\btreasure chests?\b/g, 'treasure'],
  [/\b(be|am|is|are) the (?=\w+est\b)/g, '$1 '],
  [/\b(angry|mad|nice|friendly|kind|mean) (?:at|with|to) (?:me|us|him|her|(?:the|my) \w+)$/, '$1'],
  // "way more gems, like a hundred"
  [
    /\b(?:(?:way|much|even|many) )*more (\w+)(?: (?:in|on) the \w+)?,? (?:like|about|maybe) (?:an? )?(\d+|hundred|thousand|ten|twenty|fifty)\b/g,
    '$2 $1',
  ],
  [/^(?:why is it|it is) (snow|rain)ing,? ?(?:why\b.*)?$/, 'no $1'],
  // "the panda is cute but he should be smaller"
  [
    /^((?:the|my) \w+) (?:is|are|looks?) (?:(?:so|very|really|too) )*\w+,? (?:but|and|so) (?:he|she|it|they) (?=(?:should|must|needs?|wants?|can) )/,
    '$1 ',
  ],
  [/\b(make it|it should be) (?:look )?like (?:it is|we are|i am) /g, '$1 '],
  [/\bbest (?=friends?\b)/g, ''],
  [/\ba friend(?: for (?:me|(?:my|the) \w+))? (?:that|who) is an? (\w+)/g, 'a $1 friend'],
  [/\bbut with\b/g, 'with'],
  [/\bmore(?: and more)+\b/g, 'more'],
  // "race on the moon against aliens"
  [/(\b(?:in|on|at) (?:the |a )?\w+) against (?!my |the |me\b)/, '$1, add '],
  [/^why cant (?:i|we) /, 'i want to '],
  [/^why cant (?=(?:he|she|(?:the|my) \w+) )/, 'let '],
  [/\bblonde?\b/g, 'yellow'],
  [
    /(?<=\w)(?<!\b(?:dark|bright|light|so i|so we|that|who|which|they)\b.*)(?<!\b(?:it|be|is|sleep|only|me|walk|come|out|them|him|her)) at night$/,
    ', make it night',
  ],
  [/\b(?:without|no) (snow|rain) falling\b/g, 'no $1'],
  [/\b(?:infinite|unlimited|endless|infinity) (?=lives|hearts?|health)/g, '10 '],
  [/\b(?:infinite|unlimited|endless|infinity) time\b/g, 'no timer'],
  [/\b(\w+) (?:slices?|pieces?)\b/g, '$1'],
  [/\b(?:thunder and )?lightnings?\b/g, 'thunder'],
  // The night has its stars.
  [
    /\b(night|dark|black)(?:time)? with (?:(?:the|some|many|shiny|bright|a) )*(?:stars?|moon)(?: and (?:(?:the|some|many|a) )*(?:stars?|moon))?(?: in the sky)?\b/g,
    '$1',
  ],
  [/\bstarry (?:night|sky)\b/g, 'night'],
  // "the bad guys they are too fast"
  [
    /^((?:the|my|all) \w+|baddies?) (?:they|he|she) (?=(?:is|are|keeps?|always|kills?|\w+s?) )/,
    '$1 ',
  ],
  [
    /\b(be|is|make it|have|it) (?:always|forever|all the time) (?=(?:day|night|snow|rain|sunny|dark|summer|winter))/g,
    '$1 ',
  ],
  [
    new RegExp(
      `\\b(${COLOR}|${GRADE}(?= (?:like|as) (?:an?|the) )) (?:like|as) (?:an? |the |in )?\\w+(?: \\w+)?$`,
    ),
    '$1',
  ],
  [new RegExp(`\\b((?:too|to|so) ${GRADE}) ${GRADE}$`), '$1'],
  [/\btime limits?\b/g, 'timer'],
  // "less hearts its too easy": why it is wished for.
  [
    /(?<=^(?:less|more|fewer|make|add|remove|\d+|.* \d+) .*) it is (?:way )?(?:too|to|so) (?:easy|hard)\b/g,
    '',
  ],
  [/^make ((?:the )?\w+) and ((?:the )?\w+) (\w+)$/, 'make $1 $3, make $2 $3'],
  [/\b(\w+er) then (?=(?:me|us|i|him|her|the|my|it|now|before|that)\b)/g, '$1 than '],
  [/,? (?:and )?not (?:this|that) (?:thing|one|stuff)$/, ''],
  [/^((?:more|less|fewer) \w+) (?=(?:more|less|fewer) \w+$)/, '$1, '],
  [/(\w) more(?: more)+$/, '$1'],
  [/\bdouble[- ]jump(?:s|ing)?\b/g, 'double-jump'],
  [/\bmini ?-?map\b/g, 'mini-map'],
  [/\b(?:(?:a )?day (?:and|to) night(?: cycle)?|(?:night and day)(?: cycle)?)\b/g, 'day-night'],
  [/\b(?:jump|bounc\w+|spring) ?-?pads?\b/g, 'trampoline'],
  [/\bswimming pool\b/g, 'pool'],
  [/\b(?:speed ?boosts?|boost(?:er)?s?(?: pads?)?|power[- ]?ups?)\b/g, 'speed-boost'],
  [/\b(?:like|about|maybe|around|exactly) (?=\d)/g, ''],
  [new RegExp(`\\b(${GRADE})(?: (?:way|much|even|and|very))* \\1\\b(?: \\1\\b)*`, 'g'), 'much $1'],
  [
    /\b(?:\d+|two|three|ten|hundred) ?(?:x|times|percent) (?=more |(?:hard|eas|fast|slow|bigg|small|high)\w*)/g,
    'much ',
  ],
  // "i cant get up there it is too high" asks for one thing.
  [
    /(\bi cant (?:get|reach|jump) [^.,;!?\n]*?) (?:it|they|that) (?:is|are) (?:too|to|so) \w+/g,
    '$1',
  ],
  [/(\bno \w+) (?=(?:no|only) \w)/g, '$1, '],
  [/ my (?:eyes|ears|head|hands?|fingers?|thumbs?) hurts?\b/g, ''],
  [/ while (?:i|you|we) (?:play|walk|run|drive|jump)\w*/g, ''],
  [/\b(?:race|sports?|police) cars?\b/g, 'car'],
  [/\b([a-z]{3,})(?: \1)+\b/g, '$1'],
];
const NEXT =
  /[.,;:!?\n]+|\bso (?=(?:put|add|make|give|can|i want)\b)|\b(?:and|but(?! not (?:(?:the|an?|my) )?\w+$)|then|plus|while|or)\b/;
/** A reason ends where the next wish begins: "i cant see because it is so dark make it light". */
const NEXT_WISH =
  '(?<!\\b(?:to|i|you|we|they|can|will|that|it|he|she)) (?:make|add|remove|put|change|give|turn) (?:it|the|an?|my|me|him|her|more|some)\\b';
const REASON = new RegExp(
  `\\b(?:because|cause|cuz|coz|bc|since|(?<!\\b(?:make|do|have|change) it )so (?:that )?(?:i|we|you|it|they|he|she|(?:no|some|every|any)(?:body|one)|my \\w+)\\b)(?:(?!${NEXT_WISH})[^.,;!?\\n])*`,
  'g',
);
/** What is bad about it needs no answer of its own: "no more ghosts they are annoying". */
const BECAUSE_BAD =
  /(?<=\w) (?:they|he|she|it|them|that|this) (?:is|are|keeps?|always|scares?|hurts?|kills?|push(?:es)?|bumps?(?: into)?) (?:(?:so|too|to|very|really|way) )*(?:annoying|scary|scarier|bad|boring|mean|ugly|stupid|loud|weird|evil|(?:\w+ing )?me(?: out)?)\b/g;
/** "no timer it stresses me" */
const IT_BOTHERS =
  /(?<=\w) (?:they|he|she|it) (?:(?:is |are )?(?:stress|distract|annoy|bother|block|confus)\w* (?:me|us|the way|everything)(?: out)?|gives? (?:me|us) nightmares|(?:makes?|made) (?:me|us|him|her|my \w+) \w+)\b/g;
/** "too dark and scary" */
const BOTH = new RegExp(`\\b(?:too|to|so) (${GRADE}) and (${GRADE})\\b`, 'g');
/** "it is too fast when i jump": when it is so changes nothing of it. */
const AT_TIMES = new RegExp(
  `(\\b(?:too|to|so) (?:\\w+ )?${GRADE}|\\b(?:die|lose(?: (?:an? |my |any )?(?:hearts?|life|lives))?)) (?:when|if|every time|all the time|always|at|in|on|with|near)\\b[^.,;!?\\n]*`,
  'g',
);
const SOMEBODY = '(?:i|you|he|she|it|they|we|the|my|an?|all|some\\w*|every\\w+|there)';
const RULE = new RegExp(
  `(?:^|\\b(?:but )?(?:only )?)(?:when(?:ever)?|if|every time(?! i (?:hate|dont))|each time|as soon as|until|unless|after) (?:it is )?${SOMEBODY} `,
);

/** "add a boss and when i beat him i win": he can come without the rule. */
const BEFORE_RULE =
  /(?<!\b(?:when|if|until|unless|after|every time|each time)\b.*)[, ]+(?:and|but) (?=(?:when(?:ever)?|if|every time|each time) )/;

/** "knights instead, and they only run when they see you": the knights need no rule. */
const NEXT_CLAUSE =
  /(?:, *(?:(?:and|but|so) )?| (?:and|but|so) )(?=(?:i|you|he|she|it|they|we|the|there) \w)/;
const ASKS =
  /^(?:please |(?:can|could) (?:you |we |i |it |there )?)?(?:add|give|put|make|turn|change|paint|remove|i (?:want|need|would)|there should|let)\b/;

/** A sentence with a rule: what was asked for before the rule, and the rest of it in one piece. */
function beforeRule(sentence: string): string[] {
  const [first = '', ...others] = sentence.split(BEFORE_RULE);
  const cut = isRule(first) ? NEXT_CLAUSE.exec(first) : null;
  const start = cut ? first.slice(0, cut.index) : '';
  if (!cut || !ASKS.test(start) || isRule(start)) return [first, ...others];
  return [start, first.slice(cut.index + cut[0].length), ...others];
}

/** "when i win i want a crown" is a rule; a part of it, done at once, would be another wish. */
export function isRule(text: string): boolean {
  // "a parrot that screams when i am close": that tells of the parrot.
  return RULE.test(text.replace(/(?<=\w) (?:that|which|who) .*$/, ''));
}

/** What stands before a wish and says nothing of it. */
const BEFORE: RegExp[] = [
  /^(?:cool|nice|great|good|wow|yay|awesome|perfect|well|next|first|but|and|also|so|yes|yeah|no|dear \w+) (?=(?:add|make|can|could|put|give|i|we|the|but|and|remove|change|it|there)\b)/,
  /^(?:i think |i feel like )?(?:it|that|this)(?: game)? (?:would|will|could) (?:be|look) (?:(?:so|very|really|even|much|way|more) )*\w+ (?:if|when|that|to have|with) /,
  /^(?:what if|how about|what about|is it possible (?:to|that)|is there a way to|i think|i wish(?= the)|you forgot(?: to add)?|you should|i changed my mind|try to) /,
  /^(?:how )?(?:can|do) i (?=(?:make|put|add|change)\b)/,
  /^(?:can|could|would|will) (?:you (?=\w)|we (?=(?:make|put|add|change)\b))/,
  /^(?:(?:can|could) (?:you|we) |i want (?:you )?(?:to )?)?(?:make|do|have|change) (?:it )?(?:so |that |where )+(?=\w)/,
  /^i (?:want|would like|wish) that /,
];
/** … and behind it. */
const BEHIND =
  / (?:(?:and )?fix(?: it| that| this| them)?|peaceful|if (?:you can|possible|you want|that is ok)|instead|or something|and stuff|by the way|asap|k)$/;

/** "i want it to be night", "it should be in space", "dont make it snow" */
const ABOUT_IT: [RegExp, string][] = [
  [
    new RegExp(
      `^my (?:\\w+ )?${RELATIVE} (?:also |really )?(?:wants?|would like|would love|needs) (?=an? |more |some |the )`,
    ),
    'i want ',
  ],
  [
    /^(?:can you |please )?(?:(?:dont|do not) (?:make|let) it|(?:can|make|let) it not(?: be)?) (snow|rain|night|dark)(?:ing)?\b/,
    'no $1',
  ],
  [/^i (?:want|need|would like) it (?=\w+$)/, 'make it '],
  [/^i want ((?:all )?(?:the|my) \w+|him|her|them) to (?=(?:have|be|wear|get)\b)/, '$1 should '],
  [/^((?:the|my) \w+) could be /, '$1 should be '],
  [/^i (?:said|meant|mean|asked for|wanted) /, ''],
  [
    /^(?:can|could|would) ((?:the|my|all) \w+|he|she|they|\w+s) (?=(?:be|have|get|wear)\b)/,
    '$1 should ',
  ],
  [
    /^(?:if )?((?:the|my|all) \w+|he|she|they|\w+s) (?:were|was|had to be|would be|wants? to be|want to become|have to be|must be) (?=\w)/,
    '$1 should be ',
  ],
  [/^(?:can you )?make it (?:not|stop) (snow|rain)(?:ing)?\b/, 'no $1'],
  [
    /^(?:i want|i need|i wish|can|could|i would like)? ?(?:it|the game|this|the whole game) (?:to be|be|should be|could be|was|were|have to be) /,
    'make it ',
  ],
  [/^(?:can|could|let|i want)? ?it (?:to |should )?(snow|rain)$/, 'make it $1'],
  [/^(?:can you )?(?:make|let) ((?:the|my) \w+|him|her|me) (?:wear|have) /, 'give $1 '],
];

/** Where the next wish begins without any sign: "no coins i want fish". */
const RUNS_ON = new RegExp(
  `(?<=\\w)(?<!(?:^|[^\\w])(?:to|can|could|you|dont|not|i|want|would|should|that|when|if|where|so|make|let|lets|cant|didnt|will|who|which|no|please|we|must|and|but|it|them|have|is|are|did|does|the|a|my|with)) (?=(?:i (?:want(?:ed)?|need|dont|hate|cant|would like|die|keep|always|never|said|get|have an?)|can (?:you|i|it|we|he|she|they|the|an?)|(?:he|she) [a-z]+s\\b|dont let|my [a-z]+ is\\b|i am (?:an? |\\w+ing|home|sick|scared|afraid)|my (?:\\w+ )?${RELATIVE} (?:cant|had|was|cried|\\w+s\\b)|(?:his|her) name is|(?:he|she|they|it) (?:thinks?|go(?:es)?|says?|keeps?|always|should|must|has (?:way )?too|have (?:way )?too)|give (?:him|her|it|the)|make|add|remove|take|turn|change|put|stop|give me|it isnt|it is|they are|he is|she is)\\b)`,
  'g',
);

export function piecesOf(wish: string): string[] {
  const text = ONE_WORD.reduce((said, [way, word]) => said.replace(way, word), plain(wish))
    .replace(NOT_TOO, '')
    .replace(REASON, ' ')
    .replace(/ +/g, ' ')
    .replace(BECAUSE_BAD, '')
    .replace(IT_BOTHERS, '')
    .replace(AT_TIMES, '$1')
    .replace(BOTH, 'too $1 and it is too $2');
  return text
    .split(/[.;!?\n]+/)
    .map((sentence) => withoutLead(sentence.trim()))
    .flatMap(beforeRule)
    .flatMap((sentence) => (isRule(sentence) ? [sentence] : piecesOfSentence(sentence)))
    .filter((piece) => piece && !/^(?:no|yes|yeah|it|i|so|not that|stop)$/.test(piece));
}

function piecesOfSentence(sentence: string): string[] {
  return sentence
    .replace(
      /^((?:(?:make|can|let|turn|change|i (?:want|would like)) it|it should be) .+?) with (?=\w)/,
      '$1, with ',
    )
    .replace(RUNS_ON, ', ')
    .split(NEXT)
    .flatMap(reworded);
}

/** A piece in the words that the ways of asking know; some say two things at once. */
export function reworded(said: string): string[] {
  return inOtherWords(withoutLead(said.trim()))
    .split(', ')
    .map((piece) =>
      ABOUT_IT.reduce(
        (text, [way, meaning]) => text.replace(way, meaning),
        piece.trim().replace(/\s+/g, ' '),
      ),
    )
    .map((piece) => asWish(piece).replace(/^i (?=\w+er$)/, 'me '));
}

function withoutLead(piece: string): string {
  return BEFORE.reduce((rest, lead) => rest.replace(lead, ''), piece).replace(BEHIND, '');
}

function inOtherWords(piece: string): string {
  const saying = SAYINGS.find(([said]) => said.test(piece));
  return saying ? piece.replace(...saying) : piece;
}
