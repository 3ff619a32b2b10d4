import { WORLD_WORDS } from '../../words/worlds';
import { DEEDS } from './deeds';
import { PHRASES } from './phrases';
import { retold } from './retold';

const HUNTER =
  '(?:(?:that|who|which|and|is|are|will|can|always|keeps?|wants?|tries|try|to|trying) )*(?:chas|attack|hunt|catch|eat|bit|hurt|kill|scar|follow|steal|run(?:s|ning)? after|step(?:s|ping)? on|stomp|squash|squish|crush|grab|trap|sting|haunt|swallow|get|com(?:e|es|ing) (?:after|for|to get))\\w*';
const VICTIM = '(?:me|you|us|him|her|them|everyone|(?:the|a|my) (?:player|hero))\\b';

/** Many words for one relation become one sign. The first that fits counts. */
const SIGNS: [words: RegExp, sign: string][] = [
  // "the fish steals my lunch": it is me who wants it back.
  [
    /(\b(?:an?|the|my|some) (?:[a-z]+ )?[a-z]+|^(?!(?:i|we|you|he|she|it|they) )[a-z]+(?: [a-z]+s)?|\b[a-z]+s)(?<! and) (?:(?:has|have) )?(?:steals?|stole|stolen|wants?|have|has|caught|eats?|eaten|ate|took|taken|takes?) (?:all (?:of )?)?(my|our|your) (?=[a-z]+)/g,
    ' @FLEE $1 @FIND $2 ',
  ],
  [/\bstop(?:s|ping)? (?=(?:him|her|it|them|the [a-z]+)\b)/g, ' @FIGHT '],
  // "horses horses horses"
  [/\b([a-z]+)(?: \1)+\b/g, '$1'],
  // "she likes pigs", "i love dinosaurs": about these it is.
  [
    /(?<!\b(?:that|who|which) (?:really )?)\b(?:likes?|loves?) (?!\d|to\b|it\b|this\b|when\b|\w+ing\b)/g,
    ' @ABOUT ',
  ],
  [/\b(?:that|who|which) (?:really )?(?:likes?|loves?) (?!to\b)/g, ' @FIND '],
  // "a robot cleans the ocean"
  [
    /\bclean(?:s|ing)?(?: up)? (?:the|an?|my|our) (?=beach|park|ocean|sea|forest|garden|moon|city|street|river|planet|school|island|world)/g,
    ' @FIND trash @IN ',
  ],
  // "monkeys throw coconuts at me"
  [/\b(?:throw|shoot|drop|spit)(?:s|ing)? (?:[a-z]+ ){0,2}(?:at|on) (?:me|you|us)\b/g, ' @HUNTS '],
  // "throws stars at robots"
  [/\b(?:shoot|zap|throw|fir(?=e|ing))(?:e?s?|ing) (?:[a-z]+ ){1,2}at\b/g, ' @FIGHT '],
  // "bees building a hive" are no building.
  [/\bbuilding (?=an?\b|the\b|his\b|her\b|their\b|my\b)/g, 'builds '],
  [/\bmak(?:es?|ing) (?:(?:new|some|many|lots of) )*friends\b/g, ' @FIND friends '],
  // "the sheep run away and i bring them back"
  [
    /\b(\w+)(?: (?:that|who|which|always|keeps?|often|all|have|has))* (?:escaped?s?|(?:runs?|running|ran|got|gets?|escaped?s?|are|is|fl(?:y|ies|ew)|rolls?|floats?|hops?) (?:away|out|lost|loose|up))(?:,| and|, and) (?:(?:i|we|you) (?:(?:have|must|want) to )?)?(?:bring|catch|find|get|collect|rescue|save|take|pop) (?:them|it|him|her)(?: (?:back|all|home))*\b/g,
    ' you @FIND $1 ',
  ],
  // "finds his way home"
  [
    /\b(?:finds?|finding|looks? for|looking for|gets?) (?:his|her|my|the|their|your|a) way (?:back )?(?:home|out|back)\b/g,
    ' maze ',
  ],
  // "look for a new home"
  [
    /\b(?:looks?|looking|search\w*) for (?:an?|the|their|his|her|my) (?:new |old |own |lost )*(?:home|house)\b/g,
    ' maze ',
  ],
  [/\b(?:comes?|gets?|is|are) (?:back )?(?:home|back)\b/g, ' '],
  // "free the dragons"
  [/\b(?:free (?=(?:the|my|an?|all)\b)|carr(?:y|ies|ying) (?=\w))/g, ' @FIND '],
  // "where are my kittens"
  [/\bwhere (?:is|are|did)\b(?= (?:the|my|all)\b)/g, ' @FIND '],
  [/\b(?:is|are|be|become) (?:\w+ )?friends with\b/g, ' @WITH '],
  // "the mouse and the lion are friends"
  [/\b(?:are|become) (?:\w+ )?friends\b/g, ' together '],
  // "find my lost dog"
  [/\b(my|the|his|her) (?:lost|missing)\b/g, ' @FIND $1 '],
  // A dragon that guards its eggs is no guard.
  [/\bguards? (?=(?:the|his|her|an?|my)\b)/g, ' watching '],
  // "my dog is lost"
  [
    /\b((?:my|the|his|her|an?|one) [a-z]+) (?:(?:is|got|went|has gone) (?:lost|missing|gone)|(?:has |is )?(?:escaped|disappeared|vanished|ran away))\b(?! (?:from|with|and (?:he|she|it|they) (?!is|are)|(?:in (?:[a-z]+ )+)?and (?:looks?|must|has|wants?|needs?|tries|searches)\b))/g,
    ' @FIND $1 ',
  ],
  // "get the honey but not the bees"
  [/\bbut not (?=(?:the|my|by)\b)/g, ' @FLEE '],
  [/\b(?:it|there) (?:should|must|can|could|will) be\b/g, ' @WITH '],
  // Who or what is not there is no part of the game.
  [
    /\b(?:(?:not|without|except|(?:doesnt|dont|didnt) (?:need|want|like|have)) (?:an?|the|any|my)|instead of(?: an?| the)?) [a-z]+\b(?! to\b)/g,
    ' ',
  ],
  // "do not wake the dragon"
  [
    /\b(?:cant|dont|not|never|shouldnt|mustnt|without) (?:to )?(?:touch(?:ing)?|wak(?:e|ing)(?: up)?|bump(?:ing)? into|step(?:ping)? on|let(?:ting)?)\b/g,
    ' @FLEE ',
  ],
  // "police chase", "egg hunt": it is you who gets away, or looks for them.
  [/\b(treasure|egg|gem|gold|star|coin|bug) (?:hunter|hunt)s?\b/g, ' @FIND $1 '],
  [/\b([a-z]+) chase(?= games?\b|\s*(?:$|[.,!?]))/g, ' @FLEE $1 '],
  // "zombie survival"
  [/\b([a-z]+) survival\b/g, '$1 @HORDE '],
  // "chase the rabbits away"
  [
    /\b(?:chas|scar|shoo|driv)(?:e|es|ing|s)? (?:them|him|it|the (?=[a-z]+ away)) ?([a-z]*) ?(?:away|off|out)\b/g,
    ' @FIGHT $1 them ',
  ],
  // "save the city from robots"
  [
    /\bsav(?:e|es|ing) (?:(?:the|our|her|his|my) )?(?:city|town|world|village|planet|earth|kingdom|castle|forest|universe|farm|school|house|zoo|island|ocean|sea|park|garden) from (?!(?:the )?fire)/g,
    ' @FIGHT ',
  ],
  // "dinosaurs everywhere and you have to survive"
  [
    /\b(?:and )?(?:you|i|we) (?:(?:have to|must|need to|try to|can) )?(?:survive|escape|run|run away|hide|get away)(?=\s*(?:$|[.,!?]))/g,
    ' @HUNTS ',
  ],
  // One cannot pick up a forest.
  [
    new RegExp(
      `\\bsav(?:e|es|ing) (?=(?:the )?(?:earth|world|city|town|day|universe|${[...WORLD_WORDS.keys()].join('|')})(?: from (?:the )?fire)?$)`,
      'g',
    ),
    ' guarding ',
  ],
  // "animals from a forest fire": these can be saved, a burning forest cannot.
  [
    /(?<=\b(?!the )[a-z]+ (?:[a-z]+s|people|sheep|mice|children|fish) )(?:from|out of) (?:an? |the )?(?:[a-z]+ )?(?:fire|flames)\b/g,
    ' @FLEE the flames ',
  ],
  // "flowers that she can collect"
  [
    /\bwith ((?:(?!where\b)[a-z]+ ){1,6}?)(?:that |which )?(?<!and )(?:she|he|you|i|they|we|one) (?:can |have to |must |should )*(?:collect|find|catch|get|eat|pick up|grab)\b/g,
    ' @FIND $1 ',
  ],
  // "bring honey home"
  [
    /\b(bring|take|carry|get|deliver)(s|ing)? ((?:[a-z]+ ){1,3}?)(?:back )?(?:to (?:the|my|his|her) )?(?:home|hive|nest)\b/g,
    '$1$2 $3',
  ],
  // "help santa find his reindeer": it is santa who finds it.
  [
    /\bhelp(?:s|ing)? (?=(?:[a-z]+ ){1,3}?(?:to |and )?(?:find|get|catch|collect|reach|escape|run|jump|climb|cross|save|eat|look|bring|deliver|win|go|build|clean|make)\b)/g,
    ' @HERO ',
  ],
  // "the boss is a crocodile", "the teacher is a monster", "the dolls are evil": from these one runs.
  [
    /\b(?:the )?(?:boss|baddie) is (?:an? |the )?(?:\w+ )??([a-z]+)(?=$|[.,!?]| and\b)/g,
    ' @FLEE a $1 boss ',
  ],
  [
    /(?<=\w.*)(?<!\b(?:i|you) .{0,3})\b(?:the|my|all|an?) (?:[a-z]+s )?([a-z]+) (?:is|are) (?:really |secretly |very |so |an? |the )*(?:naughty|monsters?|vampires?|ghosts?|zombies?|witch(?:es)?|werewol(?:f|ves)|robots?|aliens?|evil|bad|mean|angry|baddies?|mad|crazy)\b/g,
    ' @FLEE the $1 ',
  ],
  // "a monster that is actually nice"
  [
    /\b([a-z]+)((?: [a-z]+){0,3}) (?:that|who) is (?:actually |really |very |so )*(?:nice|friendly|kind|good|not scary)\b/g,
    'friendly $1$2',
  ],
  // Who fears the dark does not run away from it.
  [
    /\b(?:(?:who|that|and|but|he|she) )*(?:is|are) (?:very |so |really )?(?:scared|afraid|frightened) of (?:the )?(?:sun|dark|night|light|day|everything|water|heights?)\b/g,
    ' ',
  ],
  // "my teacher turned into a frog"
  [
    /\b(teacher|mom|mum|dad|brother|sister|friend|boy|girl|prince|princess|king|queen|man|woman|kid|grandma|grandpa|cousin|uncle|aunt)s? (?:turn|chang)(?:s|ed|es)? (?:in)?to an? ([a-z]+)\b/g,
    '$2 $1',
  ],
  // "my brother is a monster"
  [
    /^(?:the|my) ([a-z]+) is an? (?:good |nice |friendly |kind )?([a-z]+)(?=$| and (?!i\b|you\b|we\b|the\b|my\b))/g,
    ' @HERO a $2 $1 ',
  ],
  // "there is a boy and he …", but in "a maze and there is a minotaur" one is somebody else
  [
    /^((?:(?:an?|the|game|story|where|about|with|and|one day) )*)there (?:is|was|lives|lived) an? (?!.*\b(?:you|i|we|me)\b)/g,
    '$1 @HERO a ',
  ],
  // "ducklings follow me"
  [
    /\b(?:(?:that|who|which) )?follow(?:s|ing)? (?:me|you|us)(?: (?:around|everywhere))?\b/g,
    ' @FOLLOWS ',
  ],
  // "the police is behind me"
  [
    /\b([a-z]+) (?:is |are |comes? )*(?:right )?(?:behind|after)(?= (?:me|you|us)\b|\s*(?:$|[.,!?]))(?: (?:me|you|us))?/g,
    '$1 @HUNTS ',
  ],
  // "sneak past the guard"
  [/\b(?:get|sneak|go|run|walk)(?:s|ing)? past\b/g, ' @FLEE '],
  // "the animals ran away, and you get them back"
  [
    /\b(?:i|you|we) (?:(?:have to|must|can|need to|want to|try to) )*(?:get|catch|find|bring|save|rescue|collect|take) (them|him|her)\b(?: (?:back|all|home|out))*/g,
    ' you @FIND $1 ',
  ],
  // "a dragon that chases me"
  [new RegExp(`\\b${HUNTER} ${VICTIM}(?: (?:away|all the time|everywhere))?`, 'g'), ' @HUNTS '],
  // "zombie apocalypse"
  [
    /\b(?:attacks?|invasion|apocalypse|takeover|wars?|army)\b(?=\s*(?:$|[.,;!?]|and\b|in\b|game\b))/g,
    ' @HORDE ',
  ],
  // "a game for my little brother"
  [
    /(?<!\b(?:looks?|looking|search\w*) )\bfor (?:my )?(?:little |small |baby )?(?:brother|sister|bro|sis|cousin|kids?|friends?|me)\b(?! and (?:me|i|my)\b)(?: (?:he|she|who) is(?: \w+)?)?/g,
    ' ',
  ],
  // "chased by wolves"
  [
    /\b(?:(?:dont|never|not|cant|mustnt|without) )?(?:is |are |being |be |gets? |getting )?(?:chased|attacked|hunted|followed|eaten|caught|guarded|watched|protected|stolen|kidnapped) by\b/g,
    ' @FLEE ',
  ],
  // "without getting caught"
  [
    /\b(?:dont|not|without|never) (?:to )?(?:get(?:ting)?|be(?:ing)?) (?:caught|eaten|eatin|hit|killed|chased|seen)(?: by)?\b/g,
    ' @FLEE ',
  ],
  // "runs away from a fox"
  [
    /\b[a-z]+ away from\b|\b(?:run|runs|running|walk|walks|get|gets|getting|stay|stays|hide|hides|hiding|escape|escapes|escaping|flee|flees|fleeing)(?: away)? from\b/g,
    ' @FLEE ',
  ],
  // "dodge the rocks"
  [
    /\b(?:avoid|dodg|escap|outrun|surviv)(?:e|es|ing|s)?\b|\b(?:(?:watch|look) ?out for|beware of|be careful of|before)\b/g,
    ' @FLEE ',
  ],
  // "dont fall into the lava"
  [
    /\b(?:(?:dont|never|not|without|cant|mustnt) (?:to )?)?(?:fall|falls|falling) (?:in|into|off|down)\b/g,
    ' @OVER ',
  ],
  [/\brac(?:e|es|ing) against\b/g, ' race @FLEE '],
  // "two cats fight over a fish"
  [/\bfight(?:s|ing)? (?:over|about|for)\b/g, ' @FIND '],
  [
    /\b(?:shoot|zap|blast|fight|battle|defeat|kill|destroy|attack|defend|beat|smash|hit|sting|punch|slap|scratch)(?:s|es|ing|ed|er)?(?: (?:against|from|at|with|off))?\b/g,
    ' @FIGHT ',
  ],
  [/\b(?:against|vs|versus|invad\w+|waves? of|invasion of)\b/g, ' @FIGHT '],
  [
    /\b(?:collect|gather|find|chas|follow|catch|eat|grab|rescu|sav|pick|search|hunt|steal|stole|want|need|get|deliver|bring|giv|tak|look)(?:e|es|s|ing|ch|ches)?(?: (?:for|up|back|out))?\b(?! (?:to|who|where) )/g,
    ' @FIND ',
  ],
  // "give flowers to my mom", "a present for the bear": these get it.
  [
    /(?<!game )\bfor (?=(?:the|my|his|her|mom|mum|mommy|mummy|dad|daddy|papa|mama|grandma|grandpa|granny|nana|santa)\b)/g,
    ' @TO ',
  ],
  // "shells for a necklace"
  [/(?<!game )\bfor (?=an?\b)/g, ' @IN '],
  // "gives flowers to his mom"
  [
    /@FIND +((?:[a-z]+ ){1,3}?)to (?:poor |sick |hungry |little |old )?(?=(?:an?|the|my|his|her|grand\w+|mom|mum|dad|santa|children|kids|people|everyone|animals|friends)\b)/g,
    '@FIND $1 @TO ',
  ],
  // "a monster who is afraid of kids"
  [
    /\b(?:is |are )?(?:scared|afraid|frightened) of (?!(?:the )?(?:sun|dark|night|light|day|water)\b)/g,
    ' @FLEE ',
  ],
  // "pop the balloons"
  [
    /\b(?:lost|loses|looses|losing|pops?|popping|buys?|buying|cleans? up|harvests?) (?=\w)|\b(?:pops?|popping)$/g,
    ' @FIND ',
  ],
  // Who is helped or protected, and with what?
  [/\bprotect(?:s|ing)?\b/g, ' ^protect '],
  [/\bhelp(?:s|ing)? (?!(?:me|us|you|of|from|and|with)\b)(?=[a-z])/g, ' ^help '],
  // With these one zaps; they do not lie there unless somebody looks for them.
  [
    /(?<!@FIND +(?:[a-z]+ )*)\b(?:an? |the |my |your |his |her |some |big |better )*(?:guns?|pistols?|rifles?|swords?|weapons?|blasters?|bow(?: and arrows?)?|bazookas?|cannons?|lasers? guns?)\b/g,
    ' zapper ',
  ],
  [/\b(jumps?|hops?|jumping|hopping) on (?=[a-z]+s\b)/g, '$1 @OVER '],
  [/\b(?:over|across|above)\b/g, ' @OVER '],
  [
    /\b(?:in|on|at|inside|through|around|under|into|onto|near|down|up|past|behind|between|beside)\b/g,
    ' @IN ',
  ],
  // "to the beach" says where, "to teach" what.
  [/\bto (?=(?:the|an?|my|his|her|our|your|their|school|bed|work|sleep|\w+land)\b)/g, ' @IN '],
  // "steals fish from the table": only somebody minds.
  [/\bfrom\b/g, ' @FROM '],
  [/\b(?:has|have) to\b/g, ' must '],
  // Who has something is told of, and stands with nobody.
  [/\b(has|have)\b/g, ' $1 @WITH '],
  [/\b(?:with|plus|having|featuring|there is|there are|there be)\b/g, ' @WITH '],
  [
    /\b(?:you are|we are|you play(?: as)?|i am|i play(?: as)?|play as|you can be|i can be|i want to be|you be|i be|starring|be|as)\b/g,
    ' @HERO ',
  ],
  [/\babout\b/g, ' @ABOUT '],
];

/** The player's words with a sign for each relation: "@FIND stars @FLEE wolves". */
export function signed(text: string): string {
  return [...PHRASES, ...DEEDS, ...SIGNS].reduce(
    (all, [words, sign]) => all.replace(words, sign),
    retold(text),
  );
}
