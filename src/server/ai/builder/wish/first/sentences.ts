import { COLORS } from '../../words/colors';
import { ALL_CREATURES, creature, isMonster, type Look, pluralOf } from '../../words/creatures';
import { ALL_DEEDS, STANDING_WORDS, verbIn } from '../../words/deeds';
import { ITEM_NAMES } from '../../words/items';
import { DOING } from '../../words/plain';
import { anywhere } from '../../words/wordings';
import { EMPTY } from './no-names';

// What a whole sentence tells, in signs that `idea.ts` reads word by word: "@FIND stars @FLEE wolves". "~" stands
// before what a game lacks, "^" before what nobody can leave out.

const both = (names: string[]) =>
  `(?:${names.flatMap((name) => [pluralOf(name), name]).join('|')})`;
const creatures = (is: (look: Look) => boolean) =>
  both(ALL_CREATURES.filter((name) => is(creature(name)!)));

const A = '(?:an?|the|my|your|our|his|her|their|its|some|all|every|these|\\d+)';
const CREATURE = creatures(() => true);

/** Words that mean one thing wherever they stand. */
const KINDS: Record<string, string> = {
  COLOR: Object.keys(COLORS).join('|'),
  A,
  I: '(?:i|you|we)',
  ME: '(?:me|you|us|him|her|them|everyone|everybody|(?:the|my) (?:player|hero))',
  NAME: '[a-z]+',
  MANY: '[a-z]+s',
  PLURAL: '[a-z]*[^s]s',
  CREATURE,
  /** "a big bad wolf" */
  WHO: `(?:${A} (?:(?!(?:and|is|are|who|that)\\b)[a-z]+ ){0,2}?)?${CREATURE}`,
  STANDING: STANDING_WORDS,
  PERSON: creatures(({ coat }) => coat !== undefined),
  MONSTER: creatures(isMonster),
  BEAST: creatures((look) => !look.coat && !look.ride && !isMonster(look)),
  VEHICLE: creatures(({ ride }) => ride !== undefined),
  THING: `(?:${both(ITEM_NAMES)}|crown|hat|cape|mask|wand|lunch)`,
  /** Whoever does that is who it is about. */
  THEFT: '(?:steal|eat)(?:s|ing)? (?:it|them)\\b',
  FOOD: '(?:pizza|(?:ham)?burger|sandwich|(?:cup)?cake|cookie|icecream|muffin|pancake|donut|sushi|taco|noodle|hotdog|salad|lemonade|juice|popcorn|soup|pie|bread)(?:e?s)?',
  MUST: '(?:(?:is|are|has|have|needs?|wants?|tries|try|trying|going|can|could|must|will|should|always|only|keeps?|comes?|then)(?: to)? )*',
  SEEK: '(?:(?:look|search)(?:s|es|ing)? for|(?:collect|gather|find|search|catch|eat|grab|rescu|sav|pick|hunt|steal|stole|want|need|get|deliver|bring|tak|buy|pop)(?:e|es|s|ing|ches)?)',
  HARM: '(?:chas|attack|hunt|catch|caught|eat|bit|hurt|kill|scar|follow|steal|stole|step(?:ping)? on|run(?:s|ning)? after|com(?:e|es|ing) after|sting|haunt|swallow|get|grab|crush|squash|trap|want)(?:e|es|s|ed|ing|ches)?',
  GUARD: '(?:guard|protect|watch|defend)(?:e?s|ing)?',
  GONE: '(?:lost|missing|gone|stolen|taken|captured|kidnapped|caught|trapped|stuck(?: (?:in|on|under) (?:an?|the) [a-z]+)?|escaped?s?|disappeared|vanished|(?:fall|rain)(?:s|ing)?(?: down| from (?:the sky|trees?|above))?(?=,? and)|(?:runs?|ran|rolls?|got|flew|fl(?:y|ies)|gets?) (?:away|off|out|loose|lost))',
  EVIL: '(?:evil|bad|mean|angry|naughty|mad|crazy|dangerous|scary|monsters?|vampires?|zombies?|witch(?:es)?)',
  NICE: '(?:nice|friendly|kind|good|not (?:evil|bad|mean|scary))',
  VERY: '(?:(?:really|very|so|secretly|actually|an?|the|all) )*',
  END: '(?=\\s*(?:$|[.,!?]|(?:and|but|so|in|when|while|because)\\b))',
  PLACE:
    '(?:space ?ship|ship|island|castle|cave|prison|school|museum|zoo|lab|factory|mansion|hotel|dungeon|cage|basement|pyramid|temple|hospital|shop|store)',
  LAND: '(?:city|town|world|village|planet|earth|kingdom|castle|forest|universe|farm|school|house|zoo|island|ocean|sea|park|garden|arctic|beach|moon|street|river|treehouse)',
  LIQUID: '(?:lava|water|sea|river|lake|swamp|stream|pond)',
};

/** Kinds of sentences, one after the other: what each means, and how it is said. */
const SENTENCES = anywhere(
  [
    // What is told besides: how it ends, for whom it is, and what is not in it
    [
      ' ',
      '[and |but ](if|when) (I|he|she) (falls?|dies?|loses?|misses|miss|(get|hit)s? NAME)\\b.*',
      '(?<!look(s|ing)? )for [my ][little |small |baby ](brother|sister|bro|sis|cousin|kids?|friends?|me)(?! and (me|i|my)\\b)[ (he|she) is( NAME)?]',
      '[and |but |with ](no|without|not) [any ](fight(s|ing)?|shoot(ing)?|violence|killing|blood|weapons?|guns?)[ (or|and) NAME]',
      '[and |but ]not [for |like |an? ](baby|babies)[ (hard|easy|stuff|games?)]',
      '(?<!but )(not|without|except|(doesnt|dont|didnt) (need|want|like|have)|instead of) (an?|the|any|my) NAME(?! to\\b)',
      '[(like|in|on|for) ]roblox[ games?]',
      '(?<=fight|battle|combat|war) (arena|field|ground|club|ring)',
      'to (buy|pay for|fix|repair|open|unlock) [A ][NAME ]NAME$|so I (can|dont|wont|will|get)\\b.*|because (I|people|he|she|they|it|someone|somebody|everyone|nobody) .*',
      '^my [NAME ]NAME wants? (?=(an?|this|some) )|(he|she) wants (them|it|him|her)(?= to\\b)|(and|with) nothing scary',
      '[slid(e|es|ing) ]on (his|her|its|their|my) (tummy|belly|back|bottom|bum|feet|toes|hands|head|nose|tail)',
      '[the ]worlds (?=(NAME)st )|once upon a time|(until|till) (he|she|it|they) NAME[ NAME]|before (it|they) (?!HARM)NAME$|to save [the |our ]LAND',
      '(?<=(my|his|her|our) )best (?=friends?\\b)',
    ],
    [' @FLEE ', 'but not (?=(the|my|by)\\b(?! [NAME ]ones?\\b))'],
    // "sheep that you have to catch", "a dragon i can ride"
    [
      ' $2 $1 ',
      '{A [NAME ](?!(games?|one|place|world|way|time|where|when|and|but|so|if)\\b)NAME|MANY|CREATURE} [that |which |who ]{I MUST(?!(are|be|go|run|jump|die|win)\\b)NAME[ (from|at|after|on|to|for|against|over)]}(END|(?= with A CREATURE))',
    ],
    // "a chicken lays eggs and you catch them"
    [
      ' you @FIND $2 @WITH $1 ',
      '{[A ]CREATURE} [that |who ](lay|drop|throw|hid|leav|los)(s|es|ing)? {[NAME ]MANY},? (and|so|but) I MUST(SEEK) them',
    ],
    [' @FIGHT ', '(?<=CREATURE [(that|who) ])throw(s|ing)? [A ][NAME ]NAME(END)'],
    ['@HERO $2 ', '{CREATURE}[ games?] but the \\1 is {an? [NAME ]NAME}END'],
    ['the $1 ', '^the PERSON is an? {CREATURE}(?= and I MUST(?!(run|escape|hide|survive)\\b))'],
    [
      ' @FIND_sell $1 ',
      '(people|customers|kids|animals) [can |come |go ][there ][and |to ]buy(s|ing)? {[A ]NAME}[ (from ME|there)]',
    ],
    [' ^afraid ', '(are|is) [so |very ](afraid|scared|frightened) of (me|you|us)'],

    // What no game has, though its words are everyday ones
    [' ~first_person ', 'first-person[ view]'],
    [' ~moving_walls ', 'walls? [that |which ][can |always ](move|change|turn|shift)s?'],
    [' ~$1_$2 ', '{(mov|disappear|spinn|fall|float)ing} {walls?|platforms?|blocks?}'],
    [
      ' ~special_jumps ',
      '(double|triple|wall) ?jumps?[,][ and][ (double|triple|wall) ?jump][,][ and][ dash]',
    ],
    [
      '$1 ~growing ',
      '{eat(s|ing)? .*?}(and|then|to)? [it |he |she |you ](gets?|grows?|becomes?) (bigger|longer|fatter|taller)(?! until)',
    ],
    [' ^$1 ', '(gets?|getting|grows?|becomes?) {(bigg|small|strong|strang|tall|long)er}'],
    [
      ' ^getting_out ',
      '(they|he|she|it) [all ](escapes?|escaped|breaks? out|broke out|gets? out|got out)(?! (from|of) )',
    ],
    ['$1', '{tower|castle|cave|maze|temple} of (doom|death|terror)'],
    ['stars', 'shooting stars?'],
    ['treasure', 'treasure (chest|box)(es)?'],
    ['school', 'academy|kindergarten|preschool'],
    ['$1 ', '(pots?|bags?|bottles?|pieces?|slices?|bars?|chests?|plates?|jars?) of {NAME}'],
    ['$1 friends', '{his|her|its|my|the} (family|parents|siblings)'],
    ['taking_care', 'tak(e|es|ing) care of'],
    [
      ' @HERO a chef @FIND_serve $1 ',
      '[I ][(work|run|own)(s|ing)? ][(in|at) ][A ]{FOOD} (place|shop|stand|truck|van|restaurant|cafe)',
    ],
    [' @FIND_serve $1s ', '{(?!PLURAL\\b)FOOD} (maker|making|baker|seller)s?'],
    [' @FIND_serve $1 @TO ', '^{[A ]FOOD} for (?=(MANY|people|CREATURE)\\b)'],
    [' @FIND_serve ', '(cook|bak|prepar|mak)(e|es|s|ing)? (?=[A ][own ]FOOD\\b)(?!.* THEFT)'],
    [' soccer ', 'kick(s|ing)? [A ][NAME ]ball'],
    ['$1 that eats vegetables', '(vegetarian|vegan) {CREATURE}'],
    [
      ' in candyland with candies ',
      '[but |and |where ][but |and |where ]everything is [made [out ]of ](candy|candies|sweets|sugar|cake)',
    ],
    ['$1 ', '{\\d+} (hidden|missing|lost|secret|escaped|stolen)'],

    // How somebody goes there
    ['$1 race against ', '{VEHICLE} [that |who ]MUST(chas(e|es|ing)) (?=NAME)'],
    ['$1 @FIND people ', '{VEHICLE} rescu(e|es|ing)(?! A)'],
    ['$1 @FIGHT other $1s ', '{[NAME ]VEHICLE} (battle|war|fight)s?'],
    [
      ' @IN the sea ',
      '[(can|to) ](swims?|swimming)(?= (and|around|to|with|in|that|games?|rac(e|es|ing))\\b|$)',
    ],
    [
      ' and @FLEE a giant $1 ',
      '[but |and |where ]one of (the|them|my) {MANY} [(is|are) ](VERY)(giant|huge|enormous|gigantic|very big|really big)',
    ],
    [
      ' @FIND the thief ',
      '(find|finds|finding|catch|catches|search(es)? for)[ out] who (stole|took|ate|has) [A ][NAME ]NAME',
    ],
    [
      ' @FLEE $1 ',
      '(but|and|while) {[A ]CREATURE} (is|are) [always ](chas|hunt|follow|attack)ing (it|him|her|them)',
      '^{A NAME},? and I MUST(run|drive|escape|get|hide|flee)[ away] from (it|him|them)',
    ],
    [' @HERO a $1 ', '[A ]{NAME} (that is|thats|who is) alive'],
    [' @FIGHT ', 'whack(s|ing)?', '(?<=CREATURE (that|who) )boxes(END)'],

    // What one drives or rides: whoever is named before sits in it
    [
      '$2 $1',
      '{[ice |figure |roller ](ski|snow ?board|surf|skat|skateboard|sledd|cycl|bik)ing} {CREATURE}',
    ],
    [' @RIDE a $1 in the snow ', '{ski|snowboard|sled|toboggan}(s|ing|ding|er)?'],
    [' @RIDE a $1board ', '(?<!(ice|figure|roller) ?){skate|surf}(s|ing|er|boards|boarding)?'],
    [' @RIDE a skate in the snow ', '(ice|figure) ?skat(e|es|ing|er)'],
    [' @RIDE a $1 ', '{raft|canoe|kayak}ing'],
    [' @RIDE a skate ', 'roller ?(skat(e|es|ing|er)|blad)(e?s|ing)?'],
    [' @RIDE a bike ', 'cycl(es|ing|ist)|biking|biker|moto ?cross'],
    [
      ' @RIDE a car ',
      '(?<!NAME )driv(e|ing)(?= (on|along|through|down|around|in|away|from|fast)\\b)',
    ],
    [' @RIDE a plane ', '(?<!VEHICLE )[i want to be A]pilots?(?! A\\b)'],
    [
      ' @RIDE a $1$2 ',
      '{VEHICLE} (driver|driving|pilot|ride)|{BEAST} (riding|riders?|ride)(?! A\\b)',
    ],
    [' flying ', '[up |high ]through the (sky|air|clouds)', '[with |wearing |has ][A ]jet ?packs?'],
    [
      ' @RIDE ',
      '(driv|steer|pilot|sail|control|land|pull)(e|es|s|ing)?[ (in|on|with|around in|around on)] (?=[A ][NAME ][NAME ]VEHICLE\\b)',
      'rid(e|es|ing)[ on] (?=[A ][NAME ][NAME ](CREATURE)\\b)',
      '(in|inside|into|on|onto|with|has|have) (?=[A ][(?!and )NAME ]VEHICLE\\b)',
      'on (?=an? [flying |white |big ](horse|pony|unicorn|dragon|elephant|camel|donkey|reindeer|llama|ostrich|dinosaur)\\b)',
    ],

    // Over what one jumps, and where one gets out
    [
      ' jump over traffic ',
      '(cross|runs? across|get across|get over|over)(es|ing)? [the |a |an ][busy |big ](road|street|highway|freeway|motorway)s?[ @RIDE [A ][NAME ](?!ski|skat)(?=PLURAL\\b)VEHICLE][ to (get|go|come|find|reach) .*]',
      '(?<!(VEHICLE|driv(e|ing)|@RIDE)\\b.*)(dodg|avoid|jump over|jumping over)(e|es|ing)? [the |all |other |fast |driving ]cars[ on A NAME]',
    ],
    [
      ' jump over $2 @FLEE $1 ',
      '^{[A ]NAME} in [A ]{LIQUID},? and I MUST(cross|get across|get over)[ it]',
    ],
    [
      ' jump over $1 ',
      '(floor|ground) is [made of ]{lava|water|slime|jelly|goo|mud|acid|chocolate|quicksand}',
      '{LIQUID} [is |slowly |always |keeps ](ris(es?|ing)|(com|go)(es?|ing) up|gets? higher)',
    ],
    [' jump @IN ', '(cross|get over|get across)(es|ing)? (?=A [NAME ]NAME)'],
    [' with $1 ', '(and|but|where) {[the |some ]NAME} (are|is|swims?|lives?) in (it|there)END'],
    [
      ' jump over lava, ',
      '[the |a ]volcano(es|s)? [is |are |starts? to ](explod|erupt)(e|es|s|ing)?',
    ],
    [' maze in the $1 ', '(escap(e|es|ing)|(get|break)s? out)[ (from|of)] [A ][NAME ]{PLACE}END'],
    [
      ' maze ',
      '(SEEK) [A ][new |old |own |lost ][way ](home|house|way)[ (home|out|back)]',
      'MUST(get|go|come|find) [back ]home',
      '(get|find|go|swim)(s|ing)? [(his|her|its|the) way ]back to (?=[A ]NAME(END))',
    ],
    [' ', '(?<=(bring|take|carry|get|deliver)s? .*)[back ][to (the|my) ](home|hive|nest)END'],

    ['$1 $2', '{invaders|shooter|battle|fight|war}[ games?] but with {MANY}'],

    // Whom one plays
    ['$1 @FIGHT ', '(fight|battle|war)s? with {[A ]MANY} (against|vs)'],
    [
      ' @HERO ',
      'but with (?=[A ][NAME ](?!MONSTER\\b)CREATURE)',
      'but (its|it is|I am|the NAME is) (?=an? NAME(END))',
    ],
    ['$1 @HERO ', '{course|maze|obby|race|track|parkour} for (?=(my|an?) [NAME ]BEAST\\b)'],
    [' @HERO $1 @FIGHT ', '[and |but ]only {(an?|the|my) [NAME ]NAME} can (stop|defeat|beat|save)'],
    ['$2 vs $1', '^{[A ]MONSTER[ NAME]} (vs|versus|against|attack) {[A ](PERSON|BEAST)}$'],
    [
      '$2 vs $1',
      '{CREATURE} (vs|versus|against) [A ][NAME ]{CREATURE},? (but|and) (the \\2|you|i) (are|am) [the ](NICE|\\2)[ ones]',
    ],
    [
      '$2 @FLEE $1',
      '^[an? |the ]{CREATURE} MUST(HARM) [an? |the ]{CREATURE},? (and|but) I (are|am) [an? |the ]\\2$',
    ],
    [
      ' @HERO a $2 $1 ',
      '^(the|my) [(little|big|best|baby|older) ]{CREATURE} is an? [NICE ]{CREATURE}(?=$| and (?!(i|you|we|the|my)\\b))',
    ],
    [
      ' you with a pet $2 $1 and ',
      'my {CREATURE} (turn|chang)(s|ed|es)? [in]to an? {CREATURE} and (?=I\\b)',
    ],
    [' must ', 'learn(s|ing)? [how ]to'],
    ['$2 $1', '{CREATURE} [that |who ][can ](turn|chang)(s|ed|es)? [in]to an? {CREATURE}'],
    [' you are a baddie ', '[where ]the (baddie|villain)s? [always ](wins?|is the hero)'],
    [
      '$1 with $2 and ',
      '^{(you are|i am) .*} help(s|ing)? {.*?} (?=(find|get|collect|catch|look)\\b)',
    ],
    [
      ' @HERO ',
      `help(s|ing)? (?!me\\b)(?=NAME [NAME ][NAME ][(to|and) ](find|get|catch|collect|reach|escape|run|jump|climb|save|eat|look|bring|deliver|win|go|maze|build|clean|make|${ALL_DEEDS.map(({ name }) => name).join('|')})\\b)`,
      '[the ](player|hero|my character) is (?=an?\\b)',
      '^[A ](game|story) (about|where|with) there is (?=an?\\b)|^there (is|was|lives|lived) (?=(an?|this|one) (?!.*\\b(i|you|we|me)\\b))',
    ],

    [' ^being_$1 ', 'wants to (be|become) [an? |the ]{NAME}'],

    // Who comes along
    [
      ' you with a pet $1 ',
      '(you|i|me) and an? (?!friend\\b){NAME}',
      '[an? |the |my |your |some ]{CREATURE} [can |will |must |always |that |who ]helps? (me|you|us)[ to](?! (with|in|on|at)\\b)',
    ],
    ['$1 @WITH 3 little $1s', '{CREATURE}[ (and|with) (his|her|their)] family'],
    [
      ' with friendly $1 ',
      '(but|and) the {CREATURE} (is|are) (VERY)(NICE)END',
      '[but |and |where ][all ](the|my|your) (customers|guests|visitors|patients|passengers) are [all ]{MANY}',
    ],
    [
      ' $2 with friendly $1s ',
      '{(?!PLURAL\\b)BEAST} {hospital|clinic|zoo|shelter|sanctuary|salon|spa|stable|daycare|dentist|doctor}',
    ],
    [
      '$1 with friendly ',
      '{hospital|clinic|hotel|spa|salon|shelter|zoo|cafe|dentist|doctor|nurse|vet|teacher|hairdresser|barber|chef|cook|baker|waiter|restaurant} for [the ](?=MANY\\b)',
    ],
    [' together ', '(are|become) [NAME ]friends'],
    [
      ' @WITH ',
      'meet(s|ing)?|(is|are|be|become) [NAME ]friends with|(it|there) (should|must|can|could|will) be',
    ],
    [' @FOLLOWS ', '[that |who |which ]follow(s|ing)? (me|you|us)[ (around|everywhere)]'],

    // What is gone, or somebody has it, and one wants it back
    [
      '$2 @FIND $1',
      '^{(the|my) NAME} (is|are|was|were|has|have|went|got) (GONE),? (and|so|but) {(an?|the|my) [NAME ]NAME} MUST(SEEK) (it|them|him|her)[ back]',
    ],
    [
      ' $3 @FIND $1 @FLEE $2 ',
      '^{WHO} (is|was|gets?|got) (GONE) by {WHO},? [and |so |but ]{WHO} MUST(sav|rescu|fre|help)(e|es|s) (him|her|it|them)',
    ],
    [
      '$3 @FIND $2 @FLEE $1 ',
      '^{WHO} [that |who ](steals?|stole|took|takes?|has|have) {[all ][A ][NAME ]NAME} (and|but|so) {(an?|the|my) [NAME ]NAME} MUST(SEEK) (them|it|him|her)[ back]',
    ],
    [
      '$2 @FIGHT $1 ',
      '^{WHO} MUST(HARM) [all ][A ][NAME ]NAME[ in the world],? (and|but) {(an?|the|my) [NAME ]NAME} (stops?|fights?|must stop) them',
    ],
    [
      ' @FLEE $1 you @FIND $2 ',
      '^{WHO} (HARM) [all ]{A [NAME ]NAME},? (and|but|so) I MUST(SEEK) (it|them)[ back]',
    ],
    [
      ' @FLEE $1 @FIND my ',
      '{(an?|the|my|some) [NAME ]NAME|^MANY|MANY} [has |have ](steals?|stole|stolen|wants?|have|has|caught|eats?|eaten|ate|took|taken|takes?|swallow(s|ed)) [all [of ]](my|our|your)',
    ],
    [
      ' you @FIND $1 ',
      '[there are ]{[A ]MANY},? and I MUST(SEEK) (them|everyone)[ (back|home|again)]',
      '(?<!because .*){[A ]NAME}[ (that|who|which|always|keeps?|often|all|have|has)][ always| all] [(are|is) ](GONE)(,| and|, and|) (I MUST|help me )?(SEEK) (them|it|him|her)[ (back|all|home|again)]',
      '(has|have|with) {[A ]NAME} (and|but|who|that) [(they|he|she|it) ](are|is|got|get|were) [all ]lost',
    ],
    [' maze @IN ', 'lost in'],
    [' @FIND ', '[make ]it [is ]rain(s|ing)? (?=MANY)'],
    [
      ' @FIND $1 ',
      '{(my|the|his|her|an?|one) NAME} (is|got|went|has|was) (GONE)END',
      '{A} lost (?=NAME[ games?]$)',
    ],
    [
      ' @FLEE $1 and you @FIND his ',
      '{[the |an? ][NAME ]NAME},? (and|but) I MUST(take|steal|grab) (his|her|their)',
    ],
    [' @WITH $1 @FIGHT ', '(GUARD|keep) {A [NAME ]NAME}[ safe] (from|against)'],
    [' @FIND $2 @FLEE the $1 ', '(steal|stole|take)(s|ing)? (the|my) {CREATURE}s? {THING}$'],
    // "a dragon burns castles": one is the dragon, unless somebody does something about it.
    ...ALL_DEEDS.filter(({ way }) => way === 'falls').map(({ name, said }): [string, string] => [
      ` @FIND_${name} `,
      `(?<!\\b(dont|never|not|from|of|A|MANY|MANY that) )${said}(?! (my|our|his|her)\\b)(?= ([A ][NAME ](STANDING|THING)\\b|(the|all) NAME[ NAME]$))(?!.*\\b(so|and|but|before) I\\b)`,
    ]),
    // Who is after whom
    [
      ' @FLEE $1 ',
      '^{WHO} (eats?|bites?|hates?|kills?|hunts?|catch(es)?|steals?) (NAME|A NAME)(,| so| and)+ [I ]MUST(run|hide|escape|watch out|survive)[ away]END',
      'before {(the|my|his|her|an?) NAME} (wakes? up|wakes?|comes? (back|home)|notices?|(sees?|finds?|catch(es)?|gets?) ME)',
      '(?<=NAME .*)(?<!(i|you) ){(the|my|all|an?) NAME} (is|are) (VERY)(EVIL|robots?|aliens?|ghosts?)',
      '{NAME} chase(END)',
    ],
    [' @FLEE a $1 boss ', '[the ](boss|baddie) is [an? |the ][NAME ]{NAME}END'],
    [' @FIGHT $1 boss ', 'boss (fight|battle)s? (with|against|vs) {an? [NAME ]NAME}'],
    [
      ' @HUNTS ',
      '(?<!I MUST)[that |who |which ]MUST(HARM) ME(?! back\\b)[ (away|all the time|everywhere)]',
      '(throw|shoot|drop|spit)(s|ing)? [NAME ][NAME ](at|on) (me|you|us)',
      '(?<=(and|but) [the |some ]NAME )(sting|bite|scratch|chase|hunt)s?END',
      '(?<!(an?|the) )(attack|invad|destroy|tak(e|es|ing) over|took over|burn)(e?s?|ed|ing) (it|my NAME|our NAME|[the |a ]LAND)',
      '(MUST(catch|get|eat|bite|steal)|(is |are )?(chas|hunt|follow)(e?s?|ing)) it|wants? (it|them)(?! (to|back)\\b)',
      '(is|are) (attacking|coming|invading)END',
      '[is |are |comes? ][right ](behind|after) ME|(?<=NAME )behind(END)',
      '[and ]I MUST(survive|escape|run|run away|hide|get away)END',
    ],
    [' @FIGHT $1 ', '(chas|scar|shoo|driv)(e|es|ing|s)? {[the |all ]MANY} away[ from A NAME]'],
    [
      ' @FIGHT $1 them ',
      '(chas|scar|shoo|driv)(e|es|ing|s)? (them|him|it|the (?=NAME away)) ?{(NAME)?} ?(away|off|out)',
    ],
    [
      ' @FIGHT $1 ',
      '{MONSTER} (fight|battle|war|fighter|shooter|shooting|defen(c|s)e|defender|killer|blaster|smasher|slayer|hunter|hunting|hunt)s?(?=( games?| arena| with| in)?\\b)',
      '{[CREATURE ]CREATURE} (slayer|hunter|hunting|war|battle|fight)s?(?= games?|END)',
    ],
    ['$1 @HORDE ', '{NAME} (survival|(attacks?|invasion|apocalypse|takeover|wars?|army)END)'],

    // What is sought, where and for whom
    [' @FIND $1 ', '{THING} (pick|eat|collect|catch)ing'],
    [
      ' @FIND trash in the $1 ',
      'sav(e|es|ing) [the |our |my ]{LAND} from [A ][NAME ](trash|plastic|garbage|rubbish|litter|pollution)',
    ],
    [' @FIND trash @IN ', 'clean(s|ing)?[ up] (the|an?|my|our) (?=LAND\\b)'],
    [
      ' @FIND $1 ',
      '{treasure|egg|gem|gold|star|coin|bug} (hunter|hunt)s?',
      '{BEAST} (rescue|adoption)[ NAME]',
    ],
    [' @FIND ', '(hid|bury|buri|stor|stash)(e|es|ing)? (?=[A ][NAME ]THING)'],
    [' ~digging @FIND ', 'dig(s|ging)? (for|up|out)'],
    [
      '$1 ',
      '{fight(s|ing)?|battles?|duels?|wars?|shoot(s|ing)?|defend(s|ing)?} with [A ](?![NAME ]CREATURE\\b)[NAME ]NAME(?=$| (and|in|against|vs)\\b)',
    ],
    [
      ' @FIGHT ',
      'sav(e|es|ing) [the |our |my ]LAND from (?![the ]fire)',
      '(shoot|zap|throw|fir(?=(e|ing)))(e?s?|ing) NAME[ NAME] at',
      '(against|vs|versus|invad\\w+|waves? of|invasion of)',
      'stops? (?=(him|her|it|them|the NAME)\\b)',
    ],
    [' ^guarding ', 'sav(e|es|ing) (?=[the ]LAND[ from [the ]fire]$)'],
    [' @FLEE the flames ', '(from|out of|escape) [an? |the ][NAME ](fire|flames|burning NAME)'],

    [' @FIND ', 'fight(s|ing)? (over|about|for)'],

    // The signs of single words
    [
      ' @FLEE ',
      '[dont |never |not |cant |mustnt |without ][to ][(is|are|be|being|gets?|getting) ](chased|attacked|hunted|followed|eaten|caught|guarded|watched|protected|stolen|kidnapped|(?<=(dont|not|never|cant|without|gets?|getting|be|is|are|being) )hit|killed|seen)[ by]',
      '(cant|dont|not|never|shouldnt|mustnt|without) [to ](touch|wak|bump|step|lett?)(e|ing)?[ up| into| on]',
      '(NAME away|runs?|running|walks?|gets?|getting|stays?|hid(e|es|ing)|escap(e|es|ing)|flees?|fleeing) from',
      '(avoid|dodg|escap|outrun|surviv)(e|es|ing|s)?|(watch|look) ?out for|beware of|be careful of|before',
      '(get|sneak|go|run|walk)(s|ing)? past',
      '[is |are ](scared|afraid|frightened) of',
    ],
    // What one does for somebody who is there
    ...ALL_DEEDS.filter(({ way }) => way !== 'falls').flatMap(
      ({ name, said, state, doers }): [string, ...string[]][] => [
        [
          ` @FIND_${name} `,
          `(?<!\\b(dont|never|cant|not|without|A|of|with|in|under|on|into|deep) )${said}(?= (STANDING|[(to|for|with) ]A|them|him|her|it|people|everyone|${state}|[NAME ](CREATURE|THING|MANY))\\b)(?!.* THEFT)(?! of\\b)${name === 'plant' ? '(?! [A ][NAME ](CREATURE|wings|hair)\\b)' : ''}`,
        ],
        [
          ` @FIND_${name} $1s `,
          `{(?!PLURAL\\b)(CREATURE|STANDING|THING)} (?!VEHICLE\\b)${said}(END|(?= (on|with|at|by|games?|simulator)\\b))`,
          `{(?!PLURAL\\b)(CREATURE|THING|car)} ${doers}END`,
        ],
        [
          ` @FIND_${name} $1 `,
          `{A CREATURE} is ${state}$`,
          `{A [NAME ]CREATURE} [that |who ](needs?|wants?|takes?|gets?) (to be|a) ${said}END`,
        ],
      ],
    ),
    // "heal the sick animals"
    [' ', `(?<=@FIND_(NAME) +(A )?)(${ALL_DEEDS.map(({ state }) => state).join('|')})`],
    [' @FIND_walk $1 ', 'tak(e|es|ing) {A CREATURE} (for|on) [a ]walks?'],
    // "give the dog a bone"
    [
      ' @FIND_deliver $2 @TO $1 ',
      '(bring|giv)(e|es|s|ing)? {[A ][NICE ]CREATURE} {(A|some) [NAME ]NAME}END',
    ],
    [
      ' @FIND_deliver $1 @TO ',
      '(bring|carry|carri|giv|transport|tak)(e|es|s|ing)? {[A ][NAME ]NAME[ and NAME]} to (?!me\\b)(?=[A ][NAME ](CREATURE|STANDING|MANY|people|everyone|friend)\\b)',
    ],
    [
      '$1 @TO ',
      '{@FIND_(deliver|sell|serve|feed) [A ][NAME ]NAME[ and NAME]} (to|for|at)(?! me\\b)',
    ],
    [
      ' @OVER ',
      '[(dont|never|not|without|cant|mustnt) [to ]]fall(s|ing)? (in|into|off|down)',
      'over|across|above|[that |which ][is |are ]full of',
    ],
    [
      ' @FIND ',
      'mak(es?|ing) [NAME ](?=friends)',
      '(free (?=A )|carry|carries|carrying)',
      '(cant|couldnt|doesnt|didnt|never) finds? (?=A )',
      '(has|have) no (?=(THING|food|water|friends?))',
    ],
    [
      ' @FIGHT ',
      '(shoot|zap|blast|fight|battle|defeat|kill|slay|destroy|attack|defend|beat|smash|hit|sting|punch|slap|scratch)(s|es|ing|ed|er)?[ (against|from|at|with|off)]',
    ],
    [
      ' @FIND ',
      '(collect|gather|find|chas|follow|catch|eat|grab|rescu|sav|pick|search|hunt|steal|stole|want|need|get|deliver|bring|giv|tak|look)(e|es|s|ing|ch|ches)?[ (for|up|back|out)](?! (to|who|where) )',
      '(lost|loses?|losing|pops?|popping|buys?|buying|cleans? up|harvests?)(?= NAME|$)',
    ],
    [
      ' @ABOUT ',
      '(likes?|loves?) (?!(\\d|to|it|this|when|(NAME)ing)\\b)|my favou?rite MANY? (is|are)|about',
    ],
    [' @TO ', '(?<!game )for (?=((the|my|his|her)\\b|mom|mum|dad|papa|mama|gran|nana|santa))'],
    [' ^$1 ', '{protect|help}(s|ing)?(?! (me|us|you|of|from|and|with)\\b)(?= NAME)'],
    [
      ' zapper ',
      '(?<!@FIND +(NAME )*)[A ][big |better ](guns?|pistols?|rifles?|swords?|weapons?|blasters?|bow[ and arrows?]|bazookas?|cannons?|lasers? guns?)',
    ],
    [
      ' @IN ',
      'in|on|at|inside|through|around|under|into|onto|near|down|up|past|behind|between|beside|to (?=((the|an?|my|his|her|our|your|their|school|bed|work|sleep)\\b|(NAME)land))|(?<!game )for (?=an?\\b)',
    ],
    [' @FROM ', 'from'],
    [' must ', '(has|have) to'],
    ['$1 @WITH ', '{has|have}'],
    [' @WITH ', 'with|plus|having|featuring|there (is|are|be)'],
    [
      ' @HERO ',
      '(you|we) are|i am|(you|i) play[ as]|play as|(you|i) can be|i want to be|(you|i) be|starring|be|as',
    ],
  ],
  KINDS,
);

/** "you squeeze lemons": what no row knows can be done to all of them, too. */
const ITEM = both(ITEM_NAMES);
const OTHER_DEED = new RegExp(
  `(?<=\\b(?:i|you|we|must|can|that|who|where) |${CREATURE} |^(?=[a-z]+ (?:the|all) |[a-z]+ing ${ITEM}))([a-z]+)( (?:on|at|up|off|over))?(?= (?:the|all|my) [a-z]+(?: @| and|$)| (?:${A} )*(?:[a-z]+ )?(?:${CREATURE}|${STANDING_WORDS}|${ITEM})\\b)`,
  'g',
);
const NO_DEED =
  /^(?:becom|turn|chang|grow|us|know|liv|lov|lik|think|dream|control|collaps|own|pretend|wish|put|look|tak|captur|breath|leav)(?:e|es|s|ing|ed)?$|[^u]nt$/;

/** The player's words with a sign for each relation: "@FIND stars @FLEE wolves". */
export function signed(text: string): string {
  const told = SENTENCES.reduce(
    (all, [said, meaning]) => all.replace(said, meaning).replace(/ {2,}/g, ' '),
    text.trim(),
  );
  return told
    .replace(OTHER_DEED, (words, said: string, on = '') => {
      const verb =
        EMPTY.has(said) || DOING.test(said) || NO_DEED.test(said) ? undefined : verbIn(said);
      return verb ? `@FIND_${verb}${on.replace(' ', '-')}` : words;
    })
    .trim();
}
