import { MOODS } from '../words/noun';
import { SHOOTS } from '../words/weapons';
import { said, wholly } from '../words/wordings';

// The ways in which children ask for a change, once a piece of their wish is in plain words.

const MAY_I = '(can|could|may|should) [you |we |i |u ]';
const I_WANT = '(i|we) (want|need|wish|would like|would love|like|love)[ you] to ';
const COMES =
  'add[ in]|use|put[ in]|bring[ in| back| me]|insert|include|place|spawn|create|give[ me| us| it]|get[ me]|do(?= (an?|the|another|some|more) )|have|see|play|show(?! (my|our)\\b)[ me]';
const IS_MADE =
  '(?<!(let me|i want to|can i|i can) )(build|draw)|(build|make[ me| there be])(?= (an?|some|more|another|many|two|three|four|five|\\d+) )';
export const ADDS = said(
  `^[${MAY_I}|${I_WANT}|you (should|could|can) |try to |let me ](${COMES}|${IS_MADE}) `,
);
export const WANTS = said(
  '^(i|we) (want|need|wish (i had|there (was|were|is|are))|would like|would love) ',
  '^(want|need|with|(can|could|may) (i|we) (have|get)) ',
  '^((can|could) there be|let there be|there (is|are|was|were|(should|could|must|have to) be)) ',
  '^(the game (needs|should have)|it (needs|should have|have to have)|the (WORLD|city|town|village|island|sky|road) have to) ',
);

const NO_MORE =
  'no more|no|without|not|bye[ bye]|enough|too many|there should(nt be| be no)[ any]|(i|we) (hate|dislike)';
const I_DONT =
  'dont (have|add|want|need|like|make|put)|(i|we) (dont|didnt) (want|like|need|ask for|say)[ to have| to see| any[ more]]';
const TAKE_AWAY =
  'remove|delete|get rid of|take (away|out|off)|throw (away|out)|(turn|switch|shut) off|stop[ (adding|putting|making)]|end|lose';
export const REMOVES = said(
  `^[(can|could) [you |we ]|(i|we) want [you ]to ](${TAKE_AWAY}|${NO_MORE}|${I_DONT}) `,
);
/** "take the cat away", "turn the music off" */
export const REMOVES_APART = said(
  '^[can you ](take|turn|switch|throw|put|get|make|let|shut|kick|send|i want) {.+?} (away|off|out|go away|stop|disappear|leave|vanish|gone)$',
);
/** "the wolf should leave", "can the fox go away"; but of "a dog that chases the fox away" the dog comes. */
export const GOES = said(
  '^[(can|could|i want) (?=(the|my|all) .* (go away|disappear|leave|be gone)$)](?!an? |.* (that|which|who|take|steal|bring|carry|chase|scare) |my .* the ){.+?} [(should|must|have to|can|to) ](go away|go home|away|go|stop|disappear|leave|be gone|get lost|off)$',
);
export const DISLIKES = said(
  '^{.+?} (is|are|looks?|sounds?) (so |too |to |really |very |way too )*(annoying|bad|stupid|dumb|ugly|boring|horrible|terrible|awful|weird|gross|silly|wrong|scary|creepy|mean|evil|lame|loud|irritating|everywhere|scarier|frightening)$',
);

export const FIGHTS = said(
  `^{((WHO|it|make|let|can|could|wish|give|to|should|must|has|have|needs?|wants|be|able|not|never|stop|no|\\w+nt) )*}{(${SHOOTS} |punch|kick).*}$`,
);
export const LAYS = said(
  '^[make |let |can |could ](the|my|all) NAME [(to|should|must|can|could) ](lay|give|leave|drop|bring|make)s? [(me|you|us|him|her) ]{[(an?|some|more) ]NAME}$',
);

const A = '(an?|the|my|some) ';
const ME = '(me|myself|the player|my (player|character|guy|avatar))';
export const BECOMES = said(
  `^[(i|we) (want|would like) to |can i |could i |may i |let me |make me |i should |i wish i |i ]{be|am|drive|ride|fly|sail|play as|play|become|was|were|i am|turn into|(make|turn|change) ${ME}[ into| to| be]}[ in| on] {[${A}].+}$`,
);
export const SWAPS = [
  // "make a cat with a hat" swaps nothing.
  said(
    '^[can you ](?!make .* (with|for|by) )(change|swap|replace|switch|turn|transform|exchange|make) {.+?} (into|to|with|for|by|to be|be) {.+}$',
  ),
  // "make a cat that hunts the mouse"
  said(`^[can you ](?!make an? .* (that|who) )(make|turn) {.+?} {${A}.+}$`),
  said('^[can you ](make|turn) {them|him|her|me|(all |the |my |these |those )+NAME} {NAME}$'),
  said(`^{(the|my) .+?} (is|should be|be) {${A}.+}$`),
  said('^(?!there ){(the |my |all |these )*NAME} should be {NAME( NAME)*}$'),
  said('^{(the \\w+|baddie)s} are {\\w+(s|men|mice|people)}$'),
];
/** "yellow flowers not red" */
export const NOT_COLOR = said('^{.+?} not {NAME}$');
/** The new one stands first: "a dog instead of the cat", "apples not dots". */
export const SWAPS_BACK = [
  said('^{.+?} (instead of|not) {.+}$'),
  said('^(replace|swap) {.+} for {.+}$'),
];

const EACH = '((the|my|all|every|each|both) )+NAME';
export const GIVES = [
  said(`^(give|get|put on|buy) {him|her|me|it|them|everyone|everybody|${EACH}} {.+}$`),
  said(
    '^{(the|my) NAME|he|she|it|i|they|him|her|them} [(should|can|could|have to|wants? to|needs|wants|must) ](have|has|wears?|gets?|with) {.+}$',
  ),
];
export const PUTS_ON = said(
  `^[(put|add|make|give me|i want) ]{.+?} (on|for) {${EACH}|him|her|me|it|them|everyone}$`,
);

const MAKES =
  '[(can|could|would|should) [you |we |i ]|(i|we) (want|wish|would like) [to ]][make|let|get|turn|have|set|paint|colou?r|change]';
const DOES =
  '(be|is|are|goe?s?|runs?|moves?|walks?|jumps?|drives?|gets?|looks?|swims?|comes?|hop|gallops?|flys?|flies|zooms?|falls?|should|must|to|can|could|have to|a bit|a little|way|much|super|very|really|even|so|colou?r[ed]|all|(bright|dark|light|deep|pale)[er]|shiny|neon|pretty|nicer?|glowing)';
/** "make the cat jump much higher than me": the cat, "jump much", and "higher". */
export const GRADES = said(
  `^${MAKES} ?{.*?} ?{(\\b${DOES} )*}\\b{GRADE}[ than .*| for (me|us|him|her|my [NAME ]NAME)]$`,
);
export const GRADE_FIRST = said(
  `^${MAKES} ?((give me|add|an?|the|my|some|way|much|super) )*{GRADE} {(?!(that|who|which|with|in|on|at|for|to|from|than|of) )NAME[ NAME]}$`,
);
export const PAINTS = said(
  `^${MAKES} ?{(?!(add |give (me|us) )?more ).*?} {(${DOES} )*}[more (?<=^(make|turn|paint|colou?r) .*|\\bbe more )](?<!\\b(an?|my|our|the|not) ){COLOR}[ colou?r[ed]][ not NAME]$`,
);
/** "the platforms should be made of candy", but not "the robot runs out of battery" */
export const MADE_OF = said(
  `^(?=.* of )${MAKES} ?{.+?} (${DOES} )*(made|(?<!\\b(runs?|ran|running) )out|made out) of {NAME}$`,
);
/** "make the presents all different colours" */
export const RAINBOW = said(
  `^(?=.*(rainbow|colou?r))${MAKES} ?{.+?} (${DOES} |in |of |more |a )*(rainbow[-colours]|multicolou?r|colou?rful|different|(many|all|lots of)[ (the|different)])[ colou?r[s|ed]]$`,
);
export const MOODS_OF = said(`^${MAKES} ?{.*?} (${DOES} )*[a ]{${Object.keys(MOODS).join('|')}}$`);
export const TURNS = said(
  '^[can you ](make|turn|change|set|let) (it|this|the game|everything|the whole game)[ into| to| be| like] {.+}$',
);
export const STRONG = said('much|way|super|really|very|far|extremely|mega|twice');
export const NAMES = said('called|named|name it|call it|name to|title');

/** "make it red with flames": these are painted on it. */
export const PAINTED_ON = said(
  '^with [NAME ](flames?|dots)[ on (it|him|her)]$|^with an? [NAME ]NAME on (it|him|her|top|the side)$',
  // "a white star on his head"
  '^with an? [NAME ](star|heart|number|letter|moon|spot|stripe) on (his|her|its|the|my) NAME$',
);

/** Who looks so is to be somebody else, not slower. */
export const PLAIN_UGLY = said(' (ugly|boring|stupid|dumb|lame|silly|weird|gross|horrible)$');
export const THEM = said('^(them|they|these|those)$');

/** "make the sky normal", "normal speed" */
export const USUAL = [
  said(
    '^((make|put|turn|change|i want|can|let) )*{.+?} ((back|to|be|is|should|look|go|like) )*(normal|regular|usual)[ size| speed| colou?r]$',
  ),
  said('^((make|give me|i want|have|use|put|the|an?) )*(normal|regular|usual) {NAME}$'),
];

/** What tells more of somebody who was named before. */
export const SAYS_MORE = said('^(he|she|they) (is|are|has|have|should) ');

/** "it is raining, turn it off": what is so, and what "it" is. */
export const STATES = said(
  '^(it is|there is|there are) {NAME}$',
  '^{[the |my ]NAME} (is|are|looks?|tastes?|smells?|sounds?) (so |too |very |really )*NAME$',
  '^{(the|my) NAME} ([is |should be ](called|named) NAME$|(killed|hit|got|ate) me\\b)',
);

/** "a different background", "change the colour of the sky" */
export const OTHER = said(
  '^((change|switch|give me|make|use|have|get|pick|choose|go to|take me to|i want|i need|be|put me in|spawn me) )*((to|in|it|into|be|have|the|my) )*(another|a new|a different|different|other|new|some other|change[ the| my]) ?{NAME}[ (of|for) [the |my ]{NAME}]$',
);
export const OTHERS = wholly({
  '(place|world|map|land|area|background|scene|somewhere)': 'world',
  sky: 'sky',
  '(ground|floor|grass)': 'ground',
  '(hero|animal|character|player|skin|avatar|guy|person|costume)': 'hero',
  '(enemies|monsters|baddies|animals)': 'enemies',
});
