import { COLORS } from '../words/colors';
import { type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';
import { isEmpty } from './add-ons';
import { picturesOf } from './emojis';
import { rhythmOf } from './how-often';
import { onlyThingIn } from './pictures';
import { readScripts } from './read-scripts';
import { isSame, type Name, type Scripts } from './script-facts';
import { styledIn } from './styles';
import { thingIn } from './things';

/** What is gone again too soon. */
export const GONE =
  /\b(?:the \w+|they|it) (?:(?:should|must|have to) )?(?:stays? (?:\w+ )?longer|(?:(?:go|turn|flip|hide|close|shut|disappear|vanish|leave|are gone|is gone)(?:e?s)? )(?:\w+ )?(?:too|to|so) (?:fast|quick|quickly|soon))\b/;

const COLOR = Object.keys(COLORS).join('|');
const LOOKS_BAD =
  '(?:ugly|boring|bad|horrible|awful|yucky|stupid|weird|(?:too|so) \\w+|for (?:babies|girls|boys|kids))';
const MOVES = '(?:come|fall|move|go|run|fly|drop|drive)(?: down| up| around)?';

/** What children say of a game that is there, and the words in which a change is understood. */
const MEANINGS: [said: RegExp, meaning: string][] = [
  // "i want unicorns falling down"
  [
    /^(?:i want|can there be|there should be|can we have) (?:some )?(\w+s) (?:falling|coming|raining|to fall|to come)(?: down)?$/,
    'also $1',
  ],
  // "the space should be purple", "make it space purple", "can space be blue not black"
  [
    new RegExp(
      `^(?:make |can |could )?(?:it )?(?:the )?(?:outer )?(?:space|universe|galaxy) (?:should |to )?(?:be )?(${COLOR})\\b.*$`,
    ),
    'make the background $1',
  ],
  // "can i get another try"
  [
    /^(?:(?:can i|i want(?: to)?|give me|i need|let me) )?(?:get |have )?(?:another|one more|a second|more) (?:try|chance|tries|chances)$/,
    'more lives',
  ],
  [
    /^(?:it|the (?:coins|points|score|money|number)) (?:go|goes|comes?) up (?:way |much )?(?:too|so) slow(?:ly)?$/,
    'more money',
  ],
  [
    /^(?:make |can |could )?the background (?:should )?(?:be )?(?:in |like )?(?:the )?water$/,
    'the background should be ocean',
  ],
  // "darker blue"
  [new RegExp(`\\b(dark|light)er (?=(?:${COLOR})$)`), '$1 '],
  // "make the black green like grass"
  [new RegExp(`^make the (${COLOR}) (${COLOR})(?: like .*)?$`), 'make the $1 thing $2'],
  // "it takes forever"
  [/^it takes (?:forever|ages|hours|(?:so|too|very) long)$/, 'make it faster'],
  [/^(?:let me |i want to |can i )see (?:the \w+|them|it) longer$/, 'it should stay longer'],
  // "the aliens shoot too much"
  [
    /^(?:the|my) \w+ (?:shoot|fire|throw|spit|attack)s? (?:\w+ )?(?:too|so) (?:much|many|often|fast)\b.*$/,
    'make it easier',
  ],
  // "it is too dark to see anything"
  [/(?<=\btoo (?:dark|bright|small|tiny|fast|slow|hard|high|far)) to \w+\b.*$/, ''],
  // "no more apples only cherries"
  [/^no (?:more )?(\w+),? (?:and |but )?(?:only|just) (\w+)$/, 'turn the $1 into $2'],
  // "make the player a dog and the balls cats"
  [/(?<=^(?:make|turn) .*) and (?=the \w+ (?:an? )?\w+$)/, ' and make '],
  [/\bthe whole (?=(?:page|game|screen|background|field)\b)/, 'the '],
  // "the words on the button are too small"
  [/\bthe (?:words?|text|letters|writing) (?:on|in|of|at) the \w+(?= (?:is|are) too )/, 'the text'],
  // "he should get really long"
  [
    /^(?:he|she|it) should (?:get|be|become) (?:really |very |super |so )?(long|small|fast|slow)$/,
    'make it $1er',
  ],
  [/^make the (?:game over|you win) (?=(?:bigg|small)er$)/, 'make the text '],
  // "can i catch stars instead"
  [/(?<=^(?:can|i want|let) .*(?:catch|eat|collect|find) \w+) instead$/, ''],
  // "more fish in the water"
  [/(?<=^(?:i want |put |add )?more \w+) (?:in|on|at) the \w+$/, ''],
  // "the squares are too tiny i cant see"
  [
    /(?<=\btoo (?:small|tiny|little)),? (?:(?:and|so|because) )?(?:i|we|he|she|my \w+) (?:cant|can hardly|dont) (?:\w+ )?(?:see|read)\b.*$/,
    '',
  ],
  // "its boring there are not enough bubbles", "its boring when it goes so slow"
  [
    /^(?:it is|its|this is) (?:so |too |really )?boring,? (?:(?:when|that|because|how) |(?=there|i |the ))/,
    '',
  ],
  // "he would like the apples to be dinosaurs"
  [
    /^(?:he|she|they|my \w+) (?:would like|wants?) ((?:the|my) \w+) to be (?=an? |\w+s$)/,
    '$1 should be ',
  ],
  [
    /^(?:(?:and )?with|i want it (?:in|with)) (?=.* ?(?:letters|writing|text|words|background)$)/,
    'i want ',
  ],
  [/^why cant (?:i|we) /, 'i want to '],
  // "give my brother 7 lives": there is only one who plays.
  [
    new RegExp(
      `^give (?:(?:my|our) (?:\\w+ )?${RELATIVE}|her|him|them|us) (?=(?:\\w+ )?(?:more )?(?:lives|hearts|time|seconds|minutes|points|coins)\\b)`,
    ),
    'give me ',
  ],
  [
    new RegExp(
      `^(?:(?:my|our) (?:\\w+ )?${RELATIVE}|he|she|we|they) (?:needs?|wants?) (?=(?:\\w+er|(?:\\w+ )?(?:more )?(?:lives|hearts|time|seconds|minutes|points|coins))\\b)`,
    ),
    'i want ',
  ],
  [/^(i want \d+ \w+) only$/, '$1'],
  [/(?<=\b(?:too|so) \w+) for (?:me|him|her|us|them|(?:my |an? )?(?:\w+ )?\w+)$/, ''],
  [/^(?:the |my )?(\w+) (?:are|is|come|fall) (?:too|so) close(?: together)?$/, 'fewer $1'],
  [
    /\b(be|are|into) (?:plastic|real|cute|fluffy|funny|old|pretty|cool|yummy|juicy) (?=\w+$)/,
    '$1 ',
  ],
  [new RegExp(`^.*\\b(?:in|with) (${COLOR}) (?:letters|writing|text)$`), 'make the text $1'],
  [new RegExp(`^i (?:want|would like) (?:it|this) (?:in|to be) (${COLOR})$`), 'make it $1'],
  [
    /^(?:the|my) (\w+) (?:is|are) (?:invisible|hard to find)(?: (?:on|in) .*)?$/,
    'make the $1 bigger',
  ],
  [new RegExp(`^(make .+|.+ be) in (?=(?:${COLOR})$)`), '$1 '],
  // "they should come more"
  [/\b(come|fall|appear|spawn)s? (more|less)$/, '$1 $2 often'],
  [/^(?:the |my )?(\w+) (?:are|is) missing$/, 'add $1'],
  [
    /^the (?:screen|background|page|game|picture) is (?:too |so |all )?(?:black|dark)\b.*/,
    'make the background brighter',
  ],
  [/^(?:make it|it should be) (?:look |feel )?(?:like )?an? party\b.*/, 'add balloons'],
  [/^(?:(?:and|add|i want|with|put|make) )*an? (\w+) background$/, 'the background should be $1'],
  // "change the brown to purple"
  [
    new RegExp(`^(?:change|turn|make) (?:all )?(?:the )?(${COLOR}) (?:in)?to (${COLOR})$`),
    'make the $1 thing $2',
  ],
  // "make a dragon clicker"
  [
    /^(?:make|turn|i want|can|could)(?: it| this)?(?: be| into)? an? (\w+) clicker$/,
    'make it a $1',
  ],
  // "make the apples bigger they are tiny"
  [/(?<=^make .*er) (?:they|it|he|she) (?:is|are) (?:so |really |very )?\w+$/, ''],
  // "can it have a smaller cat"
  [
    /^(?:can (?:it|i|we) have|(?:i|we) (?:want|need|would like)|there should be|give me|can you make) an? ((?:bigg|small|fast|slow|long|short)er) (\w+)$/,
    'make the $2 $1',
  ],
  [/^(it|the game|he|she|they) (?:starts?|begins?) (?:off )?(?:way )?(?:too|to|so) /, '$1 is too '],
  [/^(?:turn|put|bring) (?:down the speed|the speed down)$/, 'make it slower'],
  [/^(?:turn|put|bring) (?:up the speed|the speed up)$/, 'make it faster'],
  [/^(?:the game|this) needs /, 'it needs '],
  [new RegExp(`^(?:actually|rather|maybe|hmm) (${COLOR})\\b.*`), '$1'],
  [/^.*\b(?:unfair|not fair|isnt fair|thats mean|that is mean)$/, 'make it easier'],
  [/^(?:i want to )?(?:start|begin) with a (?:long|longer) (\w+)$/, 'make the $1 longer'],
  [/^(?:that|thats|it|its) (?:is )?too (\w+) now$/, 'it is too $1'],
  [/(?<=^(?:\w+ and )?\w+s?) falling(?: down)?$/, ''],
  // "no longer not bigger"
  [/^(?:no |i meant )*(\w+er) (?:and )?not \w+er$/, 'make it $1'],
  // "make the apples red ones and green ones"
  [
    new RegExp(`^make the (\\w+) (${COLOR}) (?:thing |ones )?and (?:${COLOR})(?: thing| ones)?$`),
    'make the $1 $2',
  ],
  [/^the background should be (?:the )?sky$/, 'make the background blue'],
  [/^sing\b.*/, 'add music'],
  [
    /^the (score|text|points|title|letters|writing|words|numbers|lives) (?:is|are) in (?:the|my) way\b.*/,
    'make the $1 smaller',
  ],
  [/^(?:can you )?write (?:it|this|that) (\w+er)$/, 'make the text $1'],
  [/^.*\b(?:forever|long|ages) to get (?:rich|coins|money|points)\b.*$/, 'more money'],
  [/^(?:jingle bells|a song|music)$/, 'add music'],
  [/^(?:and )?(?:make )?the (lives|hearts) (?:should be )?(\d+)$/, 'i want $2 $1'],
  [/^too many (\w+) (?:at once|at the same time)$/, 'fewer $1'],
  [/^make it easier to read\b.*/, 'make the text bigger'],
  [/^make it (?:day|daytime|morning|light)(?: again)?$/, 'make the background brighter'],
  [
    /^(?:an? |the )?(\w+) would be (?:better|nicer|cooler|cuter) than (?:an? |the )?(\w+)$/,
    'turn the $2 into $1',
  ],
  // "the apple is boring put a strawberry"
  [
    new RegExp(
      `^(?:the|my) (?!${COLOR})(\\w+) (?:is|are) (?:boring|ugly|stupid|yucky) (?:put|add|i want|use) (?:an? |some )?(?!${COLOR})(\\w+)(?: instead)?$`,
    ),
    'turn the $1 into $2',
  ],
  // "can the apples be smaller and come more often"
  [
    /^(?:can |could |make )?the (\w+) (?:should )?(?:be )?(\w+er) and (?:come|fall) (more|less) often$/,
    'make the $1 $2 and $3 $1',
  ],
  [/^(?:the )?(\w+) (?:isnt|arent|dont|doesnt) (?:falling|coming|fall|come)\b.*$/, 'more $1'],
  // "the shark should eat fish not apples"
  [
    /^(?:the|my) \w+ (?:should|can|wants to|must) (?:eat|catch|collect) (\w+) (?:and )?(?:not|instead of) (?:the )?(\w+)$/,
    'turn the $2 into $1',
  ],
  [/^make everything (dark|bright)er$/, 'make the background $1er'],
  [
    new RegExp(`^(?:and )?(?:in|with) big(?:ger)? (${COLOR}) (?:letters|writing)$`),
    'make the text bigger and make the text $1',
  ],
  [/^(?:and )?the (\w+) (?:in)?to (?:an? )?(\w+)$/, 'turn the $1 into $2'],
  // "my sister is 4 she never gets any"
  [
    /^.*\b(?:he|she|they|i) never (?:gets?|catch(?:es)?|hits?) (?:any|one|it|them)\b.*$/,
    'make it easier',
  ],
  [/^(?:it is|its) (?:so |too |very )?hard to (?!see|read|find)\w+\b.*$/, 'make it easier'],
  // "jingle bells music"
  [
    /^(?:(?:and|with|some|play|put|i want|can you play|can it be|can there be|can i have) )*(?:(?!no|the|less|without|stop|other|loud)\w+ ){1,2}music$/,
    'add music',
  ],
  // "the rocks are too fast not me"
  [/(?<=\b(?:too|to|so) \w+) (?:and )?not (?:me|him|her|it|them|the \w+|my \w+)$/, ''],
  // "the pink is ugly i want green"
  [
    new RegExp(
      `^(?:i (?:dont like|hate) )?(?:the|this|that) (${COLOR}) (?:(?:background|one|colou?r) )?(?:(?:is|looks?) ${LOOKS_BAD})?\\W*(?:but )?(?:i want|i would like|make it|can it be|it should be|can you make it|rather|better|please) (?:it )?(${COLOR})$`,
    ),
    'make the $1 thing $2',
  ],
  // "i want to sell cookies not cupcakes"
  [
    /^(?:i|we) (?:want to|wanna|would like to) (?:sell|catch|click|eat|collect|find) (\w+)\W+(?:and )?(?:not|instead of|no) (?:the )?(\w+)$/,
    'turn the $2 into $1',
  ],
  // "put the coins in big gold letters"
  [
    new RegExp(
      `^(?:put|write|make|show) (?:the |my )?\\w+ (?:in|with) big(?:ger)? (${COLOR}) (?:letters|numbers|writing)$`,
    ),
    'make the text bigger and make the text $1',
  ],
  // "the balloons are hiding the words"
  [
    /^(?:the |my )?(\w+) (?:is |are |keeps? )?(?:hid(?:es?|ing)|(?:cover|block)(?:s|ing)?|in front of|on top of|over|on(?= the (?:words?|text|letters|writing|score)\b)) (?:the|my|all|everything)\b.*/,
    'make the $1 smaller',
  ],
  [/^it would be (?:\w+ )?(?:with|to have|if there (?:was|were)) /, 'i want '],
  // "there should be fish falling not apples"
  [
    /^(?:there should be|i want|can there be|its|it is|it should be) (?:an? )?(\w+) (?:\w+ing )?(?:and )?(?:not|instead of|no) (?:an? |the )?(\w+)$/,
    'turn the $2 into $1',
  ],
  // "can you make it for 2 year olds"
  [
    /^(?!.*\b(?:is|are) for\b).*\bfor (?:(?:\d|two|three|four|five) years? olds?|babies|toddlers|little kids)$/,
    'make it easier',
  ],
  // "my daughter keeps hitting the edges"
  [
    /^(?!.*\b(?:can|want|make|give)\b)(?:i|he|she|we|they|my \w+) (?:always|keeps?(?: on)?) (?:hit|bump|crash|die|dying|los|run|fall|get)\w*\b.*$/,
    'make it easier',
  ],
  [/\bthe (?:thing|box|block|bar|one) (?:at|on|in) the bottom\b/, 'the player'],
  [/\b(too|to|so) (?:thin|narrow)\b/, '$1 small'],
  [/^it would be (?:\w+ )*if (it|the \w+) (?:was|were|is|had been) /, '$1 should be '],
  [
    /^(.+) (?:would|will) be (?:(?:so|much|way|really) )*(?:better|nicer?|cool|good|great|fun)$/,
    'i want $1',
  ],
  [
    /^(?:no )?(?:that|there|it|those) (?:is|are|was|were) (?:too (?:much|many)|fewer) (?=\w+$)/,
    'fewer ',
  ],
  [
    /^(?:that|it|there) (?:is|are) (?:still )?(?:a lot|so many)$|^(?:\w+ )?too much(?: now)?$/,
    'too many',
  ],
  // "oops now i cant read them"
  [
    /^(?:\w+ ){0,2}(?:i|he|she|my \w+) (?:really )?(?:dont|cant|cannot) (?:even )?(?:see|read) (it|them)(?: now| any ?more)?$/,
    'make $1 bigger',
  ],
  // "the upgrade button is too small"
  [/\bthe \w+ button(?= (?:is too|should be (?:bigg|small)er)\b)/, 'the button'],
  // "a page about space"
  [/^.*\b(?:page|website) about (?:the )?(\w+)$/, 'the background should be $1'],
  [
    /^(?:the )?(\w+) (?:come|fall)s? (?:too|so) (?:quick(?:ly)?|fast) (?:one )?after (?:an|each |the )other\b.*/,
    'fewer $1',
  ],
  // "turn the rocks into bananas", and then "now me a monkey"
  [/^(?:and )?(?=me an? \w+$)/, 'make '],
  // "the game over text"
  [/\bthe (?!score )(?:\w+ ){1,2}(?=(?:text|letters|writing)\b)/, 'the '],
  [/^make it (?:\w+ )*(easier|harder) to .*/, 'make it $1'],
  // "make the bunny smaller so it fits"
  [/(?<=^make (?:the|my) .*) so (?:that )?(?:i|you|we|he|she|it|they) .*/, ''],
  [
    /^slow (?:(?:it|everything|the game|them) )?down(?: (?:a (?:bit|little)|for \w+))*$/,
    'make it slower',
  ],
  [/^speed (?:it )?up(?: a (?:bit|little))?$/, 'make it faster'],
  // "the lives thing"
  [/\b(score|lives|points|coins|time) (?:thing|numbers?|counter|text|sign)\b/, '$1'],
  // How many there are is another matter.
  [/^make the (?:lives|hearts|time|clock) (?=(?:bigg|small)er\b)/, 'make the text '],
  [/(?<=\b(?:numbers?|score|letters|text)\b.*) at the (?:top|bottom)$/, ''],
  [/\b(too|to|so) quick(?:ly)?\b/, '$1 fast'],
  [/\b(too|to|so) slowly\b/, '$1 slow'],
  [/ (?:that|who|which) comes? (?:out|up|down)$/, ''],
  [/ (?:at|from) the (?:start|beginning)$/, ''],
  [/^(?:there should be|can there be|i want) (an? \w+) (?:too|also|as well)$/, 'add $1'],
  [/^(?:make|let) (an? \w+) (?:appear|come|show up)(?: too| also| as well)?$/, 'add $1'],
  [/\bmy (?:thing|guy|square|box|one)\b/, 'the player'],
  [/\b(?:the|my) writing\b/, 'the text'],
  [
    /^(?:and )?(?:make |use |put |have )?(?:an? |the )?(\w+) instead of (?:an? |the )?(\w+)$/,
    'turn the $2 into $1',
  ],
  [/^(?:make|let) more (\w+) (?:fall|come|appear|fly|go)\b.*$/, 'more $1'],
  // "can you make bananas fall", where apples do
  [
    /^(?:(?:can|could) (?:you )?)?(?:(?:make|let) )?(?!the |my |they |it )(\w+s) (?:fall|come)(?: down)?$/,
    'also $1',
  ],
  // "green like slime"
  [new RegExp(`\\b(${COLOR}),? like \\w.*`), '$1'],
  [
    /^((?:the |my )?\w+) (?:turn|go|run|walk|fly|fli|move|fall|drive|come|roll)(?:e?s)? (?:down |up |around )?(?:way |much )?(?:too|to|so) (slow|fast)\b.*/,
    '$1 is too $2',
  ],
  [/^(?:i want|make|let) (him|her|it|me|the \w+) (?:to )?(?:start|be) (\w+er)$/, 'make $1 $2'],
  [/^((?:i want |how (?:do|can) i get )?more \w+) (?:faster|quicker|quickly|fast)$/, '$1'],
  [
    /^(?:i|we) (?:want to|wanna) (?:get|be|become) (?:an? )?(?:very |super )?(?:rich(?:er)?|\w+illionaire)\b.*/,
    'more money',
  ],
  [/^(?:how (?:can|do) (?:i|we) )(?=get more\b)/, ''],
  [
    /^((?:the|my) \w+) is (?:very |really )?(tiny|small|little|huge|big|slow|fast)$/,
    '$1 is too $2',
  ],
  [
    /^(?:i|he|she|we|my \w+) (?:dont|cant|cannot|can hardly) (?:really |even )?(?:see|read|find) ((?:the|my) (?:\w+ (?=thing\b))?\w+)\b.*/,
    'make $1 bigger',
  ],
  [/^write ((?:the|my) \w+) (\w+er)$/, 'make $1 $2'],
  [/^(?:the |my )?([\w ]+?) (?:is|are) hard to (?:read|see)\b.*/, 'make the $1 bigger'],
  [/^(?:make |let )?(?:it|the game) (?:should )?(?:last|go on|take) longer$/, 'more time'],
  [/^.*\brain (?!and\b|on\b|in\b)(\w+)$/, 'add $1'],
  [
    /^(?:make |turn )?the (?:background|page) (?:be |look )?like (?:an? |the )?(\w+)$/,
    'the background should be $1',
  ],
  [/^i want (?:to see )?((?:the|my) \w+) (\w+er)\b.*$/, 'make $1 $2'],
  [new RegExp(`^(?:i|we) (?:want|would like) to be (${COLOR})$`), 'make me $1'],
  // "the worm is green i want blue"
  [
    new RegExp(
      `^((?:the|my) \\w+) (?:is|are) (?:${COLOR}),? (?:but )?i want (?:(?:it|them|him|her) )?(${COLOR})$`,
    ),
    'make $1 $2',
  ],
  // "red no blue"
  [new RegExp(`\\b(?:${COLOR})[.,!]* (?:no|wait|oh)(?: \\w+)?,? (${COLOR})\\b`), '$1'],
  // "the green stuff", "the red one"
  [new RegExp(`\\b(${COLOR}) (?:stuff|ones?|bits?|parts?)\\b`), '$1 thing'],
  [/^(?:i|we) want to (?:start|begin) (\w+er)$/, 'make me $1'],
  [/^(?:i|we) want to (?:run|go|move|walk|drive|fly) (?:much )?(faster|slower)\b.*/, 'make me $1'],
  [/^(?:can i |let me |i want to )(?:start|begin) with (\d+ \w+)$/, 'i want $1'],
  // "the snake starts longer"
  [
    /^(?:let |make )?(?:the |my )?(\w+) (?:should )?(?:start|begin)s? (?:longer|with \d+ (?:parts|pieces|blocks|squares))$/,
    'make the $1 longer',
  ],
  [
    /^(?=.*\b(?:make|can|could|should|to)\b)(?:make |can |could )?(?:the |my )?(\w+) (?:should |to )?look like (?:(?:an?|the|real) )*(\w+)(?:(?= with )| (?:and )?not .*|$)/,
    'turn the $1 into $2',
  ],
  [/\bthe (it|him|her|them|me)\b/, '$1'],
  [/ (into|be|like) (?:meteor|asteroid)s$/, ' $1 comets'],
  [new RegExp(`^make ((?:the |my )?\\w+) ${MOVES} (slower|faster)$`), 'make $1 $2'],
  [/^make ((?:the |my )?\w+) not \w+ (?:down |up )?(?:so|too) (\w+)$/, '$1 is too $2'],
  [/^.*\b(?:no|not enough|out of|little) time(?: left)?\b.*/, 'more time'],
  [/^.*\b(?:take|last|have|be) (\d+ (?:seconds|minutes))$/, 'i want $1'],
  [GONE, 'make it slower'],
];

const OFTEN =
  /\b(?:make )?(?:the |my )?(\w+) (?:(?:should|must|have to|are|is) )*(?:(?:come|appear|spawn|fall|pop up|show up)s? )?(?:(?:much|way|a lot) )?(?:(more|less|too) often|(further|farther|closer|nearer) (?:apart|together))\b/;
const BETWEEN = /\b(more|less) (?:space|room|distance) between (?:the )?(\w+)\b/;
const OVER =
  /^(?:(?:i|we) want to |can (?:i|we) |let me |(?:the |my )\w+ should )?(?:jump over|dodge|avoid|run from|escape) (?:the )?(\w+)$/;
const EATS =
  /^(?:(?:.* )?(?:(?:i|we) want to|can (?:i|we))|(?:i|he|she|it|they|the \w+|my \w+) (?:should|can|wants to|could)|i want (?:him|her|it|them|the \w+|my \w+) to) (?:eat|catch|collect|find|get|sell|pick up) (?:an? |the )?(ice cream|\w+)$|^use (?:an? |the )?(\w+)$/;
const SHOOTS =
  /^(?:(?:i|we) want to |can (?:i|we) |let me |it should )?(?:shoot|throw|fire) (?:with )?(\w+s)$/;
/** What one may eat or collect in a game. */
const EATEN = ['food', 'fruit', 'apple', 'coin', 'gem', 'star'];
/** Where one can jump, this is another wish. */
const CANNOT_REACH =
  /^.*\bi (?:cant|can never) (?:get|reach|catch) (?:it|them|to it|there|one|any|anything|a single one)\b.*$/;
const FIELD =
  /\bthe (field|screen|board|area|arena|court|page|room|place|world|map|ground|floor|grass|ice|water|sea|snow|road)\b/;
/** "now play it in the grass" */
export const PUT_IN =
  /^(?:(?:now|i want to|i want|can we|can it|it should) )*(?:put|play|be|have) (?:(?:it|me|this|(?:the|my) \w+) )?(?:in|on|into|at) (?:an? |the )?(\w+)$/;

const COMPLAINS =
  /^(?:(?:but|no|and|ok) )*(?:the|my|this) (\w+) (?:is|are|looks?|hurts?) [^,.]*?[,.]? ?((?:please )?(?:make|turn|change|can|could) )(?:it|them|him|her)\b/i;

/** "the rocks are boring make them look like planets": what is asked for them. Of a colour it is what lies behind all. */
export function withoutComplaint(page: string, wish: string): string {
  return wish.replace(COMPLAINS, (all, word: string, asks: string) => {
    const noun = nounIn(`the ${word}`);
    if (COLORS[word.toLowerCase()] || /^(?:background|sky|page)$/i.test(word))
      return `${asks}the background`;
    return noun && isIn(page, noun) ? `${asks}the ${word}` : all;
  });
}

/** Whether the game has such a thing of its own. */
export function isIn(page: string, noun: Noun): boolean {
  const scripts = readScripts(page);
  return Boolean((scripts && thingIn(scripts, noun)) || styledIn(page, noun));
}

/** The wish in the words that are understood: "they should come more often" is "more rocks". */
export function reworded(page: string, wish: string, named: Noun[]): string {
  const said = plain(wish).replace(/[.!?]+$/, '');
  const text = MEANINGS.reduce((told, [way, meaning]) => told.replace(way, meaning), said);
  const scripts = readScripts(page);
  if (!scripts) return text;
  const isThere = (noun: Noun | null) =>
    Boolean(noun && noun.part !== 'it' && thingIn(scripts, noun));
  const comers = comersIn(scripts);
  return (
    text
      .replace(/^make it an? (\w+) game$/, (all, place: string) =>
        nounIn(place)?.world ? `make it ${place}` : all,
      )
      .replace(CANNOT_REACH, (all) => (/jump/i.test(page) ? all : 'make it easier'))
      // "make it the sea"
      .replace(/^make it the (\w+)$/, (all, place: string) =>
        nounIn(place)?.world ? `the background should be ${place}` : all,
      )
      // "put the beach in the back"
      .replace(
        /^put (?:an? |the )?(\w+) (?:in|into) the (?:back|background)$/,
        (all, place: string) => (nounIn(place)?.world ? `the background should be ${place}` : all),
      )
      // "i want it to look like a garden"
      .replace(
        /^(?:i want it to|it should|can it|make it|make this) look like (?:an? |the )?(\w+)$/,
        (all, place: string) => (nounIn(place)?.world ? `the background should be ${place}` : all),
      )
      // "the bird is too heavy"
      .replace(/^(?:the |my )?\w+ (?:is|are) (?:too|so) heavy$/, (all) =>
        /gravity/i.test(page) ? 'less gravity' : all,
      )
      // "the game is too short"
      .replace(
        /^(?:it|this|the game|the time|the) (?:(?:is|was) (?:way |much )?(?:too|so|very) short|(?:ends|stops|is over|over comes|over is|end comes) (?:way |much )?(?:too|so|very) (?:soon|early|fast|quick)\w*|(?:should |can )?be longer)$|^can the game be longer$|^make the game longer$/,
        /lives/i.test(page) && !/time ?left|timer|countdown|seconds/i.test(page)
          ? 'more lives'
          : 'more time',
      )
      .replace(/^.*\bmore time (?:before|between|until) .*$/, (all) =>
        comers[0] ? `fewer ${comers[0]}` : all,
      )
      .replace(/^too short$/, (all) => (/\b(?:clock|seconds)\b/.test(page) ? 'more time' : all))
      // "pumpkins should fall"
      .replace(
        /^(?!they\b|it\b)(\w+s) (?:should|must|can) (?:fall|come)(?: down)?$/,
        (all, word: string) =>
          comers.length === 1 && isShown(word) ? `turn the ${comers[0]} into ${word}` : all,
      )
      // "make the rocks ninja stars", "turn the worm into a fire snake"
      .replace(
        /(?<=\b(?:should be|into|make the \w+) (?:an? )?)(\w+) (?=(\w+)$)/,
        (all, which: string, what: string) =>
          isShown(which) && isShown(what) && !isShown(`${which} ${what}`) ? '' : all,
      )
      // "write best friends", and then "in purple"
      .replace(
        new RegExp(`^(?:and )?in (${COLOR})\\b.*$`),
        `${isEmpty(page) ? 'make the text ' : ''}$1`,
      )
      // "i want to be a turtle in the sea"
      .replace(/^(i want to be an? \w+) in (?:the )?(\w+)$/, (all, who: string, place: string) =>
        nounIn(place)?.world ? `${who} and the background should be ${place}` : all,
      )
      // "pink pipes"
      .replace(
        new RegExp(`^(?:i want |can there be |and )?(${COLOR}) (\\w+)$`),
        (all, color: string, what: string) =>
          isIn(page, nounIn(`the ${what}`)!) ? `make the ${what} ${color}` : all,
      )
      // "can i have a golden button"
      .replace(
        new RegExp(`^(?:can i have|i want|can you make|make) an? (${COLOR}) (\\w+)$`),
        (all, color: string, what: string) =>
          isIn(page, nounIn(`the ${what}`)!) ? `make the ${what} ${color}` : all,
      )
      // "a beach"
      .replace(/^(?:and |now )?an? (\w+)$/, (all, place: string) => {
        const noun = nounIn(place);
        return noun?.world && !noun.creature && !noun.item
          ? `the background should be ${place}`
          : all;
      })
      // "a street not space"
      .replace(
        /^(?:and |i want |it should be |make it |can it be )*(?:an? |the )?(\w+) (?:and )?(?:not|instead of) (?:an? |the )?(\w+)$/,
        (all, place: string, old: string) =>
          nounIn(place)?.world && nounIn(old)?.world ? `the background should be ${place}` : all,
      )
      .replace(PUT_IN, (all, place: string) =>
        nounIn(place)?.world ? `the background should be ${place}` : all,
      )
      .replace(FIELD, (all, word: string) => {
        const noun = nounIn(word);
        // "take away the snow"
        const isToGo = /^(?:take|remove|delete|stop|no)\b/.test(text);
        return !isToGo && noun && !isThere(noun) && !styledIn(page, noun) ? 'the background' : all;
      })
      .replace(/^i want to (?:catch|find|get|collect|see) more$/, (all) =>
        comers[0] ? `more ${comers[0]}` : all,
      )
      // "she cant reach the apples at the sides"
      .replace(/^(?:i|he|she|we|they|my \w+) (?:cant|never) (?:reach|get to) the .*$/, (all) =>
        /jump/i.test(page) ? all : 'make me faster',
      )
      // "and the apple a mouse"
      .replace(/^(?:and |now )?the (\w+) an? (\w+)$/, (all, who: string, into: string) =>
        isThere(nounIn(`the ${who}`)) && isShown(into) ? `make the ${who} a ${into}` : all,
      )
      // "and the rocks sharks"
      .replace(/^(?:and |now )?the (\w+) (\w+s)$/, (all, who: string, into: string) => {
        const noun = nounIn(into);
        const isSwap = (noun?.creature || noun?.item) && isThere(nounIn(`the ${who}`));
        return isSwap ? `make the ${who} ${into}` : all;
      })
      .replace(OVER, (all, word: string) =>
        comers.length === 1 ? `turn the ${comers[0]} into ${word}` : all,
      )
      // "i want ice cream for the worm"
      .replace(
        /^(?:i want|add|give|can there be) (?:an? |some )?(\w+) for (?:the|my) (\w+)$/,
        (all, what: string, who: string) => {
          const [eater, hero] = [`the ${who}`, 'me'].map((each) => thingIn(scripts, nounIn(each)!));
          return eater && hero && isSame(eater, hero) ? `i want to eat ${what}` : all;
        },
      )
      .replace(EATS, (all, eaten: string, used: string) => {
        const word = eaten ?? used;
        const only = onlyThingIn(page);
        // Coins that are only counted, beside a cake that one clicks.
        const what = EATEN.find(
          (each) => isThere(nounIn(`the ${each}`)) && !(only && each === 'coin'),
        );
        if (isThere(nounIn(word)) || word === onlyThingIn(page)) return all;
        if (!what && !isShown(word)) return all;
        if (!what) return only ? `turn the ${only} into ${word}` : `add ${word}`;
        // "can i catch strawberries too"
        return /\b(?:too|also)\b/i.test(wish) ? `also ${word}` : `turn the ${what} into ${word}`;
      })
      .replace(SHOOTS, (all, word: string) => {
        // "shoot the aliens" asks for no other bullets.
        const hasShots = scripts.sets.some(({ name }) => name.includes('bullet'));
        return hasShots && !comers.includes(word) ? `turn the bullets into ${word}` : all;
      })
      .replace(BETWEEN, (_, much: string, word: string) => {
        const hasGap = scripts.sets.some(({ name }) => name.includes('gap'));
        if (hasGap) return `make the gap ${much === 'more' ? 'bigger' : 'smaller'}`;
        return `${much === 'more' ? 'fewer' : 'more'} ${word}`;
      })
      .replace(OFTEN, (all, word: string, often?: string, apart?: string) => {
        const isThem = /^(?:they|them|it|things?)$/.test(word);
        const who = isThem ? (named.findLast(isThere)?.word ?? comers[0]) : word;
        const isMore = often === 'more' || /^(?:closer|nearer)$/.test(apart ?? '');
        return who ? `${isMore ? 'more' : 'fewer'} ${who}` : all;
      })
  );
}

const isShown = (word: string) => {
  const noun = nounIn(word);
  return Boolean(noun?.creature || noun?.item) && picturesOf(noun!).length > 0;
};

/** Whom the game brings again and again. */
export function comersIn(scripts: Scripts | null): string[] {
  if (!scripts) return [];
  const all = scripts.comes.filter(({ who }) => who.length === 1 && rhythmOf(scripts, who));
  const called = (who: Name) => scripts.declared.find(({ name }) => isSame(name, who))?.word;
  return [...new Set(all.map(({ who }) => called(who) ?? `${who[0]}s`))].filter(
    (word) => word !== 'bullets',
  );
}
