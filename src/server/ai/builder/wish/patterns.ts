import { COLORS } from '../words/colors';
import { GRADE } from '../words/grades';
import { MOODS } from '../words/noun';

// The ways in which children ask for a change, once a piece of their wish is in plain words.

const A = '(?:an?|the|my|some) ';
export const ADDS =
  /^(?:(?:can|could|may|should) (?:you |we |i |u )?|(?:i|we) (?:want|need|wish|would like|would love|like|love)(?: you)? to |you (?:should|could|can) |try to |let me )?(?:add(?: in)?|use|put(?: in)?|bring(?: in| back| me)?|insert|include|place|spawn|create|(?<!(?:let me|i want to|can i|i can) )(?:build|draw)|give(?: me| us| it)?|get(?: me)?|do(?= (?:an?|the) )|have|see|play|show(?: me)?|make(?: me| there be)?(?= (?:an?|some|more|another|many|two|three|four|five|\d+) )) /;
export const WANTS =
  /^(?:(?:i|we) (?:want|need|wish (?:i had|there (?:was|were|is|are))|would like|would love)|want|need|(?:can|could|may) (?:i|we) (?:have|get)|(?:can|could) there be|there (?:should|could|must|have to) be|there (?:is|are|was|were)|let there be|the game (?:needs|should have)|it (?:needs|should have|have to have)|with) /;
export const REMOVES =
  /^(?:(?:can|could) (?:you |we )?|(?:i|we) want (?:you )?to )?(?:remove|delete|get rid of|take (?:away|out|off)|throw (?:away|out)|(?:turn|switch|shut) off|stop(?: (?:adding|putting|making))?|end|lose|no more|no|without|not|bye(?: bye)?|dont (?:have|add|want|need|like|make|put)|(?:i|we) (?:dont|didnt) (?:want|like|need|ask for|say)(?: to have| to see| any(?: more)?)?|(?:i|we) (?:hate|dislike)|there should(?:nt be| be no)(?: any)?|enough|too many) /;
/** "take the cat away", "turn the music off" */
export const REMOVES_APART =
  /^(?:can you )?(?:take|turn|switch|throw|put|get|make|let|shut|kick) (.+?) (?:away|off|out|go away|stop|disappear|leave|vanish|gone)$/;
export const GOES =
  /^(.+?) (?:should |must |have to |can )?(?:go away|go home|away|go|stop|disappear|leave|get lost|off)$/;
export const DISLIKES =
  /^(.+?) (?:is|are|looks?|sounds?) (?:so |too |to |really |very |way too )*(?:annoying|bad|stupid|dumb|ugly|boring|horrible|terrible|awful|weird|gross|silly|wrong|scary|creepy|mean|evil|lame|loud|irritating|everywhere|scarier|frightening)$/;
export const BECOMES = new RegExp(
  `^(?:(?:i|we) (?:want|would like) to |can i |could i |may i |let me |i should |i wish i )?(?:be|am|play as|play|become|was|were|i am|turn into|(?:make|turn|change) (?:me|myself|the player|my (?:player|character|guy|avatar))(?: into| to| be)?) ${A}(.+)$`,
);
export const SWAPS = [
  /^(?:can you )?(?!make .* (?:with|for|by) )(?:change|swap|replace|switch|turn|transform|exchange|make) (.+?) (?:into|to|with|for|by|to be|be) (.+)$/,
  new RegExp(`^(?:can you )?(?:make|turn) (.+?) (${A}.+)$`),
  /^(?:can you )?(?:make|turn) (them|him|her|me) (\w+)$/,
  /^(?:can you )?(?:make|turn) ((?:all |the |my |these |those )+\w+) (\w+)$/,
  new RegExp(`^((?:the|my) .+?) (?:is|should be|be) (${A}.+)$`),
  /^(?!there )((?:(?:the|my|all|these) )*\w+) should be ([a-z ]+)$/,
];
/** "yellow flowers not red" */
export const NOT_COLOR = /^(.+?) not (\w+)$/;
/** The new one stands first: "a dog instead of the cat", "apples not dots". */
export const SWAPS_BACK = [
  /^(.+?) instead of (.+)$/,
  /^(.+?) not (.+)$/,
  /^(?:replace|swap) (.+) for (.+)$/,
];
export const GIVES = [
  /^(?:give|get|put on|buy) (him|her|me|it|them|everyone|everybody|(?:(?:the|my|all|every|each|both) )+\w+) (.+)$/,
  /^((?:the|my) \w+|he|she|it|i) (?:should|can|could|have to|wants? to|needs|wants|must)? ?(?:have|has|wear|wears|get|gets|with) (.+)$/,
];
export const PUTS_ON =
  /^(?:(?:put|add|make|give me|i want) )?(.+?) (?:on|for) ((?:(?:the|my|all|every|each) )+\w+|him|her|me|it|them|everyone)$/;
const MAKES =
  '(?:(?:can|could|would|should) (?:you |we |i )?|(?:i|we) (?:want|wish|would like) (?:to )?)?(?:make|let|get|turn|have|set|paint|colou?r|change)?';
const DOES =
  '(?:be|is|are|go|goes|run|runs|move|moves|walk|walks|jump|jumps|drive|drives|get|gets|look|looks|swim|swims|come|comes|hop|should|must|to|can|could|have to|a bit|a little|way|much|super|very|really|even|so|colou?r(?:ed)?|all|bright|dark)';
export const GRADES = new RegExp(
  `^${MAKES} ?(.*?) ?((?:\\b${DOES} )*)\\b(${GRADE})(?: than .*| for (?:me|us|him|her|my (?:\\w+ )?\\w+))?$`,
);
export const GRADE_FIRST = new RegExp(
  `^${MAKES} ?(?:(?:give me|add|an?|the|my|some|way|much|super) )*(${GRADE}) (\\w+)$`,
);
export const PAINTS = new RegExp(
  `^${MAKES} ?(.*?) ((?:${DOES} )*)(${Object.keys(COLORS).join('|')})(?: colou?r(?:ed)?)?(?: not \\w+)?$`,
);
export const MOODS_OF = new RegExp(
  `^${MAKES} ?(.*?) (?:${DOES} )*(?:a )?(${Object.keys(MOODS).join('|')})$`,
);
export const TURNS =
  /^(?:can you )?(?:make|turn|change|set|let) (?:it|this|the game|everything|the whole game)(?: into| to| be| like)? (.+)$/;
export const STRONG = /\b(?:much|way|super|really|very|far|extremely|mega|twice)\b/;
export const NAMES = /\b(?:called|named|name it|call it|name to|title)\b/;

/** Who looks so is to be somebody else, not slower. */
export const PLAIN_UGLY = / (?:ugly|boring|stupid|dumb|lame|silly|weird|gross|horrible)$/;
export const THEM = /^(?:them|they|these|those)$/;

/** "make the sky normal", "normal speed" */
export const USUAL = [
  /^(?:(?:make|put|turn|change|i want|can|let) )*(.+?) (?:(?:back|to|be|is|should|look|go|like) )*(?:normal|regular|usual)(?: size| speed| colou?r)?$/,
  /^(?:(?:make|give me|i want|have|use|put|the|an?) )*(?:normal|regular|usual) (\w+)$/,
];

/** What tells more of somebody who was named before. */
export const SAYS_MORE = /^(?:he|she|they) (?:is|are|has|have|should) /;

/** "it is raining, turn it off": what is so, and what "it" is. */
export const STATES =
  /^(?:it is|there is|there are) (\w+)$|^((?:the |my )?\w+) (?:is|are|looks?|tastes?|smells?|sounds?) (?:so |very |really )*\w+$|^((?:the|my) \w+) (?:(?:is |should be )?(?:called|named) \w+$|(?:killed|hit|got|ate) me\b)/;

/** "a different background", "change the colour of the sky" */
export const OTHER =
  /^(?:(?:change|switch|give me|make|use|have|get|pick|choose|go to|take me to|i want|i need|be|put me in|spawn me) )*(?:(?:to|in|it|into|be|have|the|my) )*(?:another|a new|a different|different|other|new|some other|change (?:the|my)?) ?(\w+)(?: of (?:the |my )?(\w+))?$/;
export const OTHERS: [said: RegExp, what: string][] = [
  [/^(?:place|world|map|land|area|background|scene|somewhere)$/, 'world'],
  [/^sky$/, 'sky'],
  [/^(?:ground|floor|grass)$/, 'ground'],
  [/^(?:hero|animal|character|player|skin|avatar|guy|person|costume)$/, 'hero'],
];
