import { anywhere } from '../words/wordings';

/** Up to five words. */
const SOME = '[\\w+ ][\\w+ ][\\w+ ][\\w+ ][\\w+ ]';

/** What takes several words, or a roundabout way, in the few that the ways of asking know; one after the other. */
export const IN_SHORT = anywhere([
  // How one asks
  [
    '',
    '^no,? (?=(not (so|too|that) |COMPARED$))',
    '^[no,? ](not|i (dont|didnt) (want|mean|say)) (that|this|it)[ one],? (?=i (said|want|meant?) )',
  ],
  [
    'i want',
    '(i|we) would [really |also ](love|like)( to have|(?= (the|my|all|an?|some|more|him|her|it|them|everything)\\b))',
  ],
  ['i want to', '^why cant (i|we)'],
  ['', ' any ?more', 'be able to ', 'best (?=friends?\\b)'],
  ['super', '(super duper|super mega|mega super)'],
  ['everything ', '^all (?=(should|must|have to) be )'],
  // "bananas should be red": those that are there
  [
    'the $1 ',
    '^{(?!(it|he|she|they|i|we|you|that|this|there|who|what|(every|some|no)(one|body|thing)) )NAME} (?=(gets|needs|wants|should|must) )',
  ],
  [
    'i want to be a $1',
    '^.*\\bwrong (animal|hero|character|person),? [i (said|meant|wanted?) ][an? |the ]{NAME}$',
  ],
  ['make $1 $3, make $2 $3', '^make {[the ]NAME} and {[the ]NAME} {NAME}$'],
  ['make everything $1', '^(turn|change) everything [in]to {COLOR}$'],
  // "the bad guys they are too fast"
  ['$1 ', '^{(the|my|all) NAME|baddies?} (they|he|she) (?=(is|are|keeps?|always|kills?|\\w+s?) )'],

  // Who it is that comes
  ['a $2 $1', 'an? {NAME},? but [an? ]{nice|good|friendly|bad|evil|mean|tiny|big}[ one]$'],
  ['$1 boss', '{an? NAME} (as|for|that is|who is) (the|an?|my) [NAME ]boss'],
  [
    '$1, ',
    '{an? (friend|pet|buddy|companion|helper)},? (like|such as|[and ](it|he|she) (is|should be)) (?=an? )',
  ],

  // "a friend called Bella" is no dog, as other friends are.
  ['$1 nice kid', '{an?|my|another}[ (new|best|little)] friend(?= (called|named) NAME)'],
  ['$1 companion', '{an?|my|another}[ (new|little)] pet(?= (called|named) NAME)'],

  // Two wishes without any sign between them
  [
    '$1, ',
    '{\\d+ NAME} (?=\\d+ NAME)',
    '{no NAME} (?=(no|only) \\w)',
    '{COMPARED} (?=(?!\\1)(COMPARED|better)\\b)',
  ],
  ['$1, turn the enemies into ', '^{(make|turn) it .+} against (?!(my|the|me)\\b)'],
  // "race on the moon against aliens"
  ['$1, add ', '{(in|on|at) [the |a ]NAME} against (?!(my|the|me)\\b)'],

  // How many
  ['only $1 $2', '^(no|not) more than {NAME} {NAME}$', '^{NUMBER} {NAME} only$'],
  ['only ', '^(leave|keep|i) only [want |need ]'],
  [
    'only $2 $1',
    '(delete|remove) [all ][the ]{NAME},? (except[ for]|(but|and) (keep|leave)) [just |only ]{NUMBER}[ of them]',
  ],
  ['$1 1 $2', '^{remove|delete|take away} the (first|second|third|last) {NAME}$'],
  [
    '$2 $1',
    '[way |much |even |many ]more {NAME}[ (in|on) the NAME],? (like|about|maybe) [an? ]{\\d+|hundred|thousand|ten|twenty|fifty}',
  ],
  ['$1', '{\\d+ NAME} not \\d+', '{NAME} (slices?|pieces?)'],
  ['', '(like|about|maybe|around|exactly) (?=\\d)'],
  ['99 ', '(infinite|unlimited|endless|infinity) (?=lives|hearts?|health)'],
  ['no timer', '(infinite|unlimited|endless|infinity) time'],
  ['$2 $1', '^.*\\b\\d+ {NAME},? (make it|[but ]i want) {\\d+}$'],
  ['with many', 'full of'],

  // How it is
  [
    'much ',
    '(NUMBER|ten|hundred) ?(x|times|percent) (?=more |(hard|eas|fast|slow|bigg|small|high))',
  ],
  ['much $1', '{GRADE}([ way| much| even| and| very] \\1)+'],
  [
    '$1',
    'as {GRADE} as an? NAME$',
    '{COLOR|GRADE(?= (like|as) (an?|the) )} (like|as) [an? |the |in ]NAME[ NAME]$',
  ],
  ['$1$3 $2', '{an? }{NAME} (that|which|who) is {GRADE}$'],
  [
    '$1 ',
    '{be|am|is|are} the (?=\\w+est\\b)',
    '{be|is|make it|have|it} (always|forever|all the time) (?=(day|night|snow|rain|sunny|dark|summer|winter))',
  ],
  ['$1 than ', '{\\w+er} then (?=(me|us|i|him|her|the|my|it|now|before|that)\\b)'],
  [
    '$1 should be ',
    '{(the|my) NAME} (is|are) COLOR,? [but |and |so ](i want|make|can you make|can) (it|them|him|her) [[to ]be ](?=COLOR\\b)',
  ],
  ['', '(?<=\\bcolou?r .*),? (it|that) is [TOO ]COLOR$'],
  // "i mean the hero blue, not the sky"
  ['$1', '{COLOR},? [and ]not (the|my) NAME$'],
  ['', '(out of|made of|from) (?=[pure ](gold|silver)\\b)'],
  ['yellow', 'blonde?'],

  // Of whom one speaks, why, and when
  // "ghosts? can they be bunnies", "ghosts? i am scared of ghosts"
  ['$2the $1', '^[the ]{\\w+s}\\?+ {.*}\\b(they|them)\\b'],
  ['', '^[the ]NAME\\?+ (?=\\w)'],
  [
    '',
    '(i am|he is|she is) only \\d+\\b.*',
    ' while (i|you|we) (play|walk|run|drive|jump)\\w*',
    '(?<=\\w) like in [an? |the |my ][NAME ]NAME$',
  ],
  ['', '(?<=^(less|more|fewer|make|add|remove|\\d+|.* \\d+) .*) it is TOO (easy|hard)'],
  // "i cant get up there it is too high" asks for one thing.
  ['$1', '{i cant (get|reach|jump)( NAME)*?} (it|they|that) (is|are) TOO NAME'],

  ['call me $1', '[add |put |write ]my name,? it is {NAME}'],

  // What it is called
  ['enemy', '(?<!(to be|me|i am|play as) [the |an? ])(goalie|goal ?keeper|(?<=the )keeper)'],
  [
    'enemies',
    '(goalies|goal ?keepers|keepers|(?<=the )[other ]players|(other|opposing) (team|players)|opponents|rivals)',
  ],
  ['gun', 'machine guns?'],
  ['bow', 'bows? and arrows?'],
  ['shirt', '(t-?|tee )shirts?'],
  ['treasure', 'treasure chests?'],
  ['slide', 'water ?slides?'],
  ['pool', 'swimming pool'],
  ['trampoline', 'bouncy castles?', '(jump|bounc\\w+|spring) ?-?pads?'],
  ['speed-boost', '(speed ?boosts?|boost[er]s?[ pads?]|power(-| |)ups?)'],
  ['double-jump', 'double.jump[s|ing]', '(another|second|2nd|extra) jump'],
  ['mini-map', 'mini ?-?map'],
  ['car', '(race|sports?|police) cars?'],
  ['timer', 'time limits?'],
  ['thunder', '[thunder and ]lightnings?'],
  ['day-night', '[a ]day (and|to) night[ cycle]', 'night and day[ cycle]'],
  [
    'add day-night',
    `${SOME}(night|dark),?[ and] (then|later) ${SOME}(morning|day|light|bright)(?! \\w)`,
    `${SOME}(day|sunny|light|morning),?[ and] (then|later) ${SOME}(night|dark)(?! \\w)`,
  ],
  ['$1', '{dark|light|bright|day|night} slowly'],
  [
    'make it $1, make it $2',
    '^[(make|turn) it [into ]]an? {foggy|misty|rainy|snowy|stormy|sunny|dark} {morning|day|evening|night|WORLD}$',
  ],
  // The night has its stars.
  ['make it night', 'the sun (go|goes|should go|is) down,? and [it ]is (night|dark)'],
  [
    '$1',
    '{night|dark|black}[time] with [the |some |many |shiny |bright |a ](stars?|moon)[ and [the |some |many |a ](stars?|moon)][ in the sky]',
  ],
  [
    ', make it night',
    '(?<=\\w)(?<!\\b(dark|bright|light|so i|so we|that|who|which|they)\\b.*)(?<!\\b(it|be|is|sleep|only|me|walk|come|out|them|him|her)) at night$',
  ],
  ['$1', '{\\w\\w\\w+}( \\1)+'],
]);
