import { COLORS } from '../words/colors';
import { asWish, NOT_TOO } from '../words/complaints';
import { GRADE } from '../words/grades';
import { plain } from '../words/plain';
import { WORLD_WORDS } from '../words/worlds';

// A wish is cut into pieces, each of which asks for one thing in plain words.

/** Several words for one thing. */
const ONE_WORD: [RegExp, string][] = [
  [/\btime limits?\b/g, 'timer'],
  // "less hearts its too easy": why it is wished for.
  [
    /(?<=^(?:less|more|fewer|make|add|remove) .*) it is (?:way )?(?:too|to|so) (?:easy|hard)\b/g,
    '',
  ],
  [/^make ((?:the )?\w+) and ((?:the )?\w+) (\w+)$/, 'make $1 $3, make $2 $3'],
  [/\b(\w+er) then (?=(?:me|us|i|him|her|the|my|it|now|before|that)\b)/g, '$1 than '],
  [/\b([a-z]{3,}s) \1\b/g, '$1'],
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
  [/(\bno \w+) (?=no \w)/g, '$1, '],
  [/ my (?:eyes|ears|head|hands?|fingers?) hurts?\b/g, ''],
  [/ while (?:i|you|we) (?:play|walk|run|drive|jump)\w*/g, ''],
  [/\b(?:race|sports?|police) cars?\b/g, 'car'],
];
const NEXT =
  /[.,;:!?\n]+|\bso (?=(?:put|add|make|give|can|i want)\b)|\b(?:and|but(?! not (?:(?:the|an?|my) )?\w+$)|then|plus|while|or)\b/;
const REASON =
  /\b(?:because|cause|cuz|coz|bc|since|so (?:that )?(?:i|we|you|it|they|he|she)\b)[^.,;!?\n]*/g;
/** What is bad about it needs no answer of its own: "no more ghosts they are annoying". */
const BECAUSE_BAD =
  /(?<=\w) (?:they|he|she|it|them) (?:is|are|keeps?|always|scares?|hurts?|kills?) (?:(?:so|too|to|very|really|way) )*(?:annoying|scary|scarier|bad|boring|mean|ugly|stupid|loud|weird|evil|(?:\w+ing )?me)\b/g;
/** "no timer it stresses me" */
const IT_BOTHERS =
  /(?<=\w) (?:they|he|she|it) (?:(?:stress|distract|annoy|bother|block|confus)\w* (?:me|us)|gives? (?:me|us) nightmares)\b/g;
/** "too dark and scary" */
const BOTH = new RegExp(`\\b(?:too|to|so) (${GRADE}) and (${GRADE})\\b`, 'g');
/** "it is too fast when i jump": when it is so changes nothing of it. */
const AT_TIMES = new RegExp(
  `(\\b(?:too|to|so) (?:\\w+ )?${GRADE}|\\b(?:die|lose)) (?:when|if|every time|all the time|always|at|in|on|with|near)\\b[^.,;!?\\n]*`,
  'g',
);
const SOMEBODY = '(?:i|you|he|she|it|they|we|the|my|an?|all|some\\w*|every\\w+|there)';
const RULE = new RegExp(
  `(?:^|\\b(?:but )?(?:only )?)(?:when(?:ever)?|if|every time|each time|as soon as|until|unless|after) (?:it is )?${SOMEBODY} `,
);

/** "when i win i want a crown" is a rule; a part of it, done at once, would be another wish. */
export function isRule(text: string): boolean {
  // "a parrot that screams when i am close": that tells of the parrot.
  return RULE.test(text.replace(/(?<=\w) (?:that|which|who) .*$/, ''));
}

/** What stands before a wish and says nothing of it. */
const BEFORE: RegExp[] = [
  /^(?:cool|nice|great|good|wow|yay|awesome|perfect|well|next|first|but|and|also|so|yes|yeah|dear \w+) (?=(?:add|make|can|could|put|give|i|we|the|but|and|remove|change|it|there)\b)/,
  /^(?:i think |i feel like )?(?:it|that|this)(?: game)? (?:would|will|could) be (?:(?:so|very|really|even|much|way|more) )*\w+ (?:if|when|that|to have) /,
  /^(?:what if|how about|what about|is it possible (?:to|that)|is there a way to|i think|i wish(?= the)|you forgot(?: to add)?|you should|i changed my mind|try to) /,
  /^(?:how )?(?:can|do) i (?=(?:make|put|add|change)\b)/,
  /^(?:can|could|would|will) (?:you (?=\w)|we (?=(?:make|put|add|change)\b))/,
  /^(?:(?:can|could) (?:you|we) |i want (?:you )?(?:to )?)?(?:make|do|have|change) (?:it )?(?:so |that |so that )+(?=\w)/,
  /^i (?:want|would like|wish) that /,
];
/** … and behind it. */
const BEHIND =
  / (?:(?:and )?fix(?: it| that| this| them)?|peaceful|if (?:you can|possible|you want|that is ok)|instead|or something|and stuff|by the way|asap|k)$/;

/** "i want it to be night", "it should be in space", "dont make it snow" */
const ABOUT_IT: [RegExp, string][] = [
  [
    /^(?:can you |please )?(?:dont|do not) (?:make|let) it (snow|rain|night|dark)(?:ing)?\b/,
    'no $1',
  ],
  [/^i (?:want|need|would like) it (?=\w+$)/, 'make it '],
  [/^i want ((?:the|my) \w+|him|her) to (?=(?:have|be|wear|get)\b)/, '$1 should '],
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
  [/^(?:can|could|let|i want) it (?:to )?(snow|rain)\b/, 'make it $1'],
  [/^(?:can you )?(?:make|let) ((?:the|my) \w+|him|her|me) (?:wear|have) /, 'give $1 '],
];

/** What is said in other words than those for what the game has. */
const SAYINGS: [RegExp, string][] = [
  [/^(?:add |i want )?(?:an? )?timer of (\d+ \w+)$/, '$1'],
  [/^(?:let me |i want to |i should )?start with (\d+ \w+)$/, '$1'],
  [/^can (an? \w+) (?:help|join|come|play)\b.*$/, 'add $1'],
  [/^dont let (the \w+|them) win$/, '$1 slower'],
  [/^the (sky|ground|floor|grass) is (?:so |too )?(?:ugly|boring|weird)$/, 'change colour of $1'],
  [
    new RegExp(
      `^((?:the |my )?\\w+) (?:come|go|run|move|walk|fly|shoot|follow)(?:s|es)? .*(?:too|to|so) (${GRADE})$`,
    ),
    '$1 is too $2',
  ],
  [
    new RegExp(
      `^(?:put|make|play|i want) (?:it|the (?:game|race)) (?:to be )?(?:at|in|on) (?:the |a )?(${[...WORLD_WORDS.keys()].join('|')}) at night$`,
    ),
    'make it $1, make it night',
  ],
  [
    new RegExp(
      `^i want (?:it|the (?:game|race)) (?:to be )?(?:at|in|on) (?:the |a )?(${[...WORLD_WORDS.keys()].join('|')})$`,
    ),
    'make it $1',
  ],
  [
    new RegExp(
      `^(?:the |my )?(\\w+) (?:is|are) (?:too|so|to) (?:${Object.keys(COLORS).join('|')})$`,
    ),
    'change colour of $1',
  ],
  [/^(?:the |my )?jumps? (?:isnt|arent) (?:high|big|long) enough$/, 'make me jump higher'],
  [/^i cant (?:reach|get) (?:them|it|the \w+)$/, 'make me jump higher'],
  [/^(?:\d+ )?(\w+) (?:isnt|arent) enough$/, 'more $1'],
  [/^i want (?:the \w+|him|her) to have (?=an? |some )/, 'i want '],
  [new RegExp(`^(${GRADE}) (?:mode|level)$`), 'make it $1'],
  [
    /^(?:the )?(?!it |this |that )(\w+) (?:is|are) (?:way )?(?:too|to|so) (?:many|much)$/,
    'fewer $1',
  ],
  [/^(.*\ban? )(.+?) (?:to ride|(?:that )?i can ride|for riding)(?: on)?$/, '$1nice $2 to ride'],
  // Friends would follow, too.
  [/^(.+?) (?:shouldnt|dont|not) follow (me|us)$/, '$1 behind $2 no more'],
  [/^(?:make |move |put )?the (?:finish|goal|end|island) (?:closer|nearer)$/, 'make it shorter'],
  [
    /^(?:make |move |put )?the (?:finish|goal|end|island) (?:farther|further)(?: away)?$/,
    'make it longer',
  ],
  [
    /^(?:it|the (?:game|race)) (?:is (?:over|finished)|ends?) (?:too |to |so )?(?:quick\w*|fast|soon)$/,
    'make it longer',
  ],
  [/^(.*\ban? )(.+) as (?:an?|my) (?:pet|friend|buddy)$/, '$1nice $2'],
  [/^(?:make )?(?:me )?(?:bigger|higher|longer|more) jumps?$/, 'make me jump higher'],
  [/^(the \w+ (?:is|are)) (?:too|to|so) good$/, '$1 too fast'],
  [
    /^(?:(?:put|add|give me|i want|i need|turn on|with) )?(?:more |some |the )?lights?$/,
    'make it brighter',
  ],
  [/^(.+?) (?:is|are) (?:too |so |very )?(?:hard|difficult) to (?:see|find)$/, 'make $1 bigger'],
  [
    /^((?:the )?\w+) (?:cheats?|(?:is|are) (?:always )?(?:cheating|(?:(?:so|too|to|very) )*(?:smart|strong|unfair)))$/,
    '$1 slower',
  ],
  [/^make (?:it|the game|this) (?:to be )?about (\w+)$/, 'i want to be a $1'],
  [
    new RegExp(`^dont (?:let|make) (.+?) (?:(?:be|get|go|run|move|so|too|that) )*(${GRADE})$`),
    '$1 is too $2',
  ],
  [/^(?:put|add|bring) (.+) in$/, 'add $1'],
  [/^(?:i want to|can i|let me) (?:drive|use|wear|hold|carry) (?=an? )/, 'i want '],
  [/^(?:make (?:it|the \w+) )?(\d+ \w+) (?:long|big|wide)$/, '$1'],
  [/^(?:i )?(?:always |keep )?get(?:ting)? lost$|^show me (?:the way|where)\b.*/, 'add mini-map'],
  [
    /^(?:i want to |let me |can i )?(?:see|look at) (?:it|everything|the \w+) from (?:above|the top|far(?:ther|ther)? ?(?:away)?)$/,
    'make the camera bigger',
  ],
  [
    /^(?:i (?:cant|never) (?:reach|get (?:up|on|to|over)|jump (?:over|on|onto|to|up))\b.*|(?:the )?(?:jumps?|platforms?|gaps?|blocks?) (?:is|are) (?:too |to |so )?far(?: apart| away)?|more jumping)$/,
    'make me jump higher',
  ],
  [/^(?:the |my )?jump(?:s|ing)? (?:is|are) (?:too|to|so) high$/, 'make me jump lower'],
  [
    /^(?:the |my )?jump(?:s|ing)? (?:is|are) (?:too|to|so) (?:low|small|short)$/,
    'make me jump higher',
  ],
  [/^(?:make )?(.+?) easier to (?:see|find)$/, 'make $1 bigger'],
  [
    /^(?:make )?(?:everything|it|the (?:whole )?(?:world|game)) (?:should be |is |to be )?(?:made )?(?:out )?of (?:candy|sweets)$/,
    'make it candyland',
  ],
  [
    /^(?:he|she|the \w+) (?:needs?|wants|should (?:have|get)|must have) (?=an? |some |\d)/,
    'i want ',
  ],
  [/^(?:kill|fight|attack|hit|beat) .+ with (an? \w+)$/, 'i want $1'],
  [/^make (?=\w+s (?:that|who|which) )/, 'add '],
  [
    /^(?:the )?(\w+) (?:wants?|should|can) (?:to )?(?:play|be friends)(?: with (?:me|us))?$/,
    'make $1 nice',
  ],
  [/^i (?:dont want to be|am not) (?:an? |the )?\w+(?: any ?more)?$/, 'another hero'],
  [/^(?:spawn|put|take|bring) me (?:to )?somewhere else$/, 'another place'],
  [
    /^(?:i (?:dont|do not) like|i hate|change) the colou?r of (?:the |my )?(\w+)$|^(?:make |give |change )?(?:the |my )?(\w+) (?:should have |to )?(?:an?other|a different|a new) colou?r$/,
    'change colour of $1$2',
  ],
  [
    /^(?:(?:i want to|let me|can i|make (?:me|him|her)|i should|he should|he can) )?(?:double-jump|jump (?:twice|two times|again in the air|in the air))(?:ing)?$/,
    'add double-jump',
  ],
  [
    /^(?:i want to|let me|can i|i want) (?:fight|hit|kill|attack|beat|defeat)(?: (?:the |my )?\w+)?$|^(?:kill|fight|attack|hit) the \w+$/,
    'add sword',
  ],
  [
    /^(?:add |i want |can i have |put )?(?:a |the )?(?:little |small |mini )?(?:mini-map|map)(?: (?:in|on) (?:the |a )?(?:corner|screen|top|side))?$/,
    'add mini-map',
  ],
  [/^the sun (?:should |can )?(?:go(?:es)? (?:down|up)|moves?|sets?|rises?)\b.*$/, 'add day-night'],
  [
    /^(?:make |can |could )?((?:the |all the )?\w+) (?:should |are |is |were |to |can |could )?(?:be )?(?:my|our) (?:friends?|pets?|budd(?:y|ies))$/,
    'make $1 nice',
  ],
  [
    /^(?:the |my )?(\w+) (?:scares?|frightens?) (?:me|us|him|her|my \w+(?: \w+)?)$/,
    'the $1 is frightening',
  ],
  [/^(?:make (?:it|the game) )?(?:just )?(?:peaceful|calm|relaxing)$/, 'no enemies'],
  [/^nerf ((?:the |my )?\w+)$/, '$1 slower'],
  [/^(an? .+?) (?:comes?|appears?|shows? up|arrives?)(?: along| by| in)?$/, 'add $1'],
  [
    new RegExp(
      `^(?:can you )?(?:make it look like|(?:put|set|move) (?:it|me|us|the game|everything) (?:in|on|to|into|at)|(?:change|turn|make|set) (?:the )?(?:background|world|place|scene|map) (?:to|into|to be)) (?:an? |the )?(${[...WORLD_WORDS.keys()].join('|')})$`,
    ),
    'make it $1',
  ],
  [/^((?:add|give me|i want|can i have) a friend) for .*$/, '$1'],
  [/^(?:the |my )?(\w+) with (an? \w+)$/, 'give the $1 $2'],
  [/^(?:make )?(?:the )?(?:floor|ground)(?: is| to be| into)? lava$/, 'make it lava'],
  [/^(?:be )?quiet$/, 'no music'],
  [/^(sunny|night|day|snowy) not \w+$/, 'make it $1'],
  [/^(?:the )?time (?:runs? out|is up|ends) (?:too |to |so )?(?:fast|quick\w*|soon)$/, 'more time'],
  [
    /^(?:i (?:want to|can|could|should)|let me|can (?:i|we)|could i|make me|i wish i could|may i|i would like to) fly(?: (?:away|around|high|up|in the (?:sky|air)))?$|^(?:(?:add|i want|give me|can i have|i need) )?a jet ?pack$/,
    'give me wings, make me jump higher',
  ],
  [
    /^(?:make |let |can )?(?:the |my )?(?!i |me |we |you )(\w+) (?:can |should |could |to )?fly$/,
    'give the $1 wings',
  ],
  [
    /^(?:can you |make (?:the |it )?)?(?:zoom(?: the camera)? out|(?:the )?(?:camera|view) (?:further|farther|bigger|away|back)(?: away)?|move the camera (?:back|away))(?: more)?$|^(?:i want to|let me|i cant) see (?:more|the whole (?:map|level|world|game))$/,
    'make the camera bigger',
  ],
  [
    /^(?:can you |make (?:the |it )?)?(?:zoom(?: the camera)? in|(?:the )?(?:camera|view) (?:closer|nearer|near|smaller)|move the camera closer)(?: more| to .*)?$|^the camera is (?:too |so )?far(?: away)?$|^i cant see (?:the|my) (?!camera)\w+$/,
    'make the camera smaller',
  ],
  [/^(?:turn |put |switch )(?:the |some )?music (?:back )?(?:on|in)$/, 'add music'],
];

/** Where the next wish begins without any sign: "no coins i want fish". */
const RUNS_ON =
  /(?<=\w)(?<!(?:^|[^\w])(?:to|can|could|you|dont|not|i|want|would|should|that|when|if|where|so|let|lets|cant|didnt|will|who|which|no|please|we|must|and|but|it|them|have|is|are|did|does|the|a|my|with)) (?=(?:i (?:want|need|dont|hate|cant|would like|die|keep|always|never|said|get lost)|can (?:you|i|it|we|he|she|they|the)|my (?:\w+ )?(?:brother|sister|cousin|friend|mom|mum|dad) (?:is|says|wants|likes|cant|thinks)|(?:he|she|they|it) (?:thinks?|go(?:es)?|says?|keeps?|always|has (?:way )?too|have (?:way )?too)|give (?:him|her|it|the)|make|add|remove|take|turn|change|put|stop|give me|it is|they are|he is|she is)\b)/g;

export function piecesOf(wish: string): string[] {
  const text = ONE_WORD.reduce((said, [way, word]) => said.replace(way, word), plain(wish))
    .replace(NOT_TOO, '')
    .replace(REASON, ' ')
    .replace(BECAUSE_BAD, '')
    .replace(IT_BOTHERS, '')
    .replace(AT_TIMES, '$1')
    .replace(BOTH, 'too $1 and it is too $2');
  return text
    .split(/[.;!?\n]+/)
    .map((sentence) => withoutLead(sentence.trim()))
    .flatMap((sentence) => (isRule(sentence) ? [sentence] : piecesOfSentence(sentence)))
    .filter((piece) => piece && !/^(?:no|yes|yeah|it|i|so|not that|stop)$/.test(piece));
}

function piecesOfSentence(sentence: string): string[] {
  return sentence
    .replace(/^((?:make|can|let|turn) it .+?) with (?=\w)/, '$1, with ')
    .replace(RUNS_ON, ', ')
    .split(NEXT)
    .flatMap((piece) => inOtherWords(withoutLead(piece.trim())).split(', '))
    .map((piece) =>
      ABOUT_IT.reduce(
        (said, [way, meaning]) => said.replace(way, meaning),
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
