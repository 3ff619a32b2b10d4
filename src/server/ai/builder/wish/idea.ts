import { COLORS } from '../words/colors';
import { creature } from '../words/creatures';
import { gradeOf } from '../words/grades';
import { item } from '../words/items';
import { isFoe, MOODS, type Noun, NUMBERS, nounIn } from '../words/noun';
import { DOING, FLIES, plain } from '../words/plain';
import { WORLD_WORDS } from '../words/worlds';
import { isUnknown } from './asks';

/** What the words before somebody say of them. */
export type Relation =
  'hero' | 'find' | 'flee' | 'fight' | 'over' | 'in' | 'with' | 'to' | 'hunts' | null;

export interface Named extends Noun {
  relation: Relation;
  /** "a dragon that chases me" */
  hunts: boolean;
  /** "a bunny hops" */
  acts: boolean;
  /** "a cupcake that runs away" */
  isTold: boolean;
  /** "a zombie game" has more than one. */
  isGame: boolean;
  /** "a pet dragon" is nobody's foe, and not who one plays. */
  isPet: boolean;
  /** "my cat", "her dog" */
  of: 'me' | 'them' | null;
}

/** What a wish for a new game says, piece by piece. */
export interface Idea {
  /** The player's words as they were read. */
  text: string;
  named: Named[];
  /** Things that no list knows, in a list of what else there is: the game can do without them. */
  extra: string[];
  /** Words that say something which the builder did not understand. */
  missed: string[];
  /** Somebody flies. */
  flies: boolean;
}

const HUNTER =
  '(?:(?:that|who|which|and|is|are|will|can|always|keeps?|wants?|tries|try|to|trying) )*(?:chas|attack|hunt|catch|eat|bit|hurt|kill|scar|follow|steal|run(?:s|ning)? after|step(?:s|ping)? on|stomp|squash|squish|crush|grab|trap|sting|haunt|swallow|get|com(?:e|es|ing) (?:after|for|to get))\\w*';
const VICTIM = '(?:me|you|us|him|her|them|everyone|(?:the|a|my) (?:player|hero))\\b';

/** Many words for one relation become one sign. The first that fits counts. */
const SIGNS: [words: RegExp, sign: string][] = [
  [/\bclean(?:s|ing)?(?: up)? the (?=beach|park|ocean|sea|forest|garden)/g, ' @FIND trash @IN '],
  [/\b(?:shoot|zap)(?:s|ing)? (?:a |an )?\w+ at\b/g, ' @FIGHT '],
  [/\b(that|who) boxes\b/g, '$1 boxing'],
  [/\bmak(?:es?|ing) (?:(?:new|some|many|lots of) )*friends\b/g, ' @FIND friends '],
  // "the sheep run away and i bring them back"
  [
    /\b(\w+) (?:runs?|ran|got|gets?|escaped?s?|are|is|flew|fly) (?:away|out|lost|loose) and (?:i|we|you) (?:(?:have|must|want) to )?(?:bring|catch|find|get|collect|rescue|save|take) (?:them|it|him|her)(?: (?:back|all|home))*\b/g,
    ' @FIND $1 ',
  ],
  [
    /\b(?:finds?|finding|looks? for|looking for|gets?) (?:his|her|my|the|their|your|a) way (?:back )?(?:home|out|back)\b/g,
    ' maze ',
  ],
  [/\b(?:free|carry|carries) (?=(?:the|my|an?|all)\b)/g, ' @FIND '],
  [/\brace between\b/g, ' race @HERO '],
  [/\bwhere (?:is|are|did)\b(?= (?:the|my|all)\b)/g, ' @FIND '],
  [/\b(?:is|are|be|become) (?:\w+ )?friends with\b/g, ' @WITH '],
  [/\b(?:are|become) (?:\w+ )?friends\b/g, ' '],
  // "get the honey but not the bees"
  [/\bbut not (?=(?:the|my|by)\b)/g, ' @FLEE '],
  // One cannot pick up a forest.
  [
    new RegExp(
      `\\bsav(?:e|es|ing) (?=(?:the )?(?:${[...WORLD_WORDS.keys()].join('|')})(?: from (?:the )?fire)?$)`,
      'g',
    ),
    ' guarding ',
  ],
  // "help santa find his reindeer": it is santa who finds it.
  [
    /\bhelp(?:s|ing)? (?=(?:[a-z]+ ){1,3}?(?:to |and )?(?:find|get|catch|collect|reach|escape|run|jump|climb|cross|save|eat|look|bring|deliver|win|go|build|clean|make)\b)/g,
    ' @HERO ',
  ],
  // "my brother is a monster"
  [/^(?:the|my) ([a-z]+) is an? ([a-z]+)$/g, ' @HERO a $2 $1 '],
  // "there is a boy and he …"
  [/\bthere (?:is|was|lives) an? /g, ' @HERO a '],
  [
    /\b(?:(?:that|who|which) )?follow(?:s|ing)? (?:me|you|us)(?: (?:around|everywhere))?\b/g,
    ' @FOLLOWS ',
  ],
  [new RegExp(`\\b${HUNTER} ${VICTIM}(?: (?:away|all the time|everywhere))?`, 'g'), ' @HUNTS '],
  [
    /\b(?:attacks?|invasion|apocalypse|takeover|wars?|army)\b(?=\s*(?:$|[.,;!?]|and\b|in\b|game\b))/g,
    ' @HORDE ',
  ],
  [
    /(?<!\b(?:looks?|looking|search\w*) )\bfor (?:my )?(?:little |small |baby )?(?:brother|sister|bro|sis|cousin|kids?|friends?|me)\b(?! and)(?: (?:he|she|who) is(?: \w+)?)?/g,
    ' ',
  ],
  [
    /\b(?:is |are |being |gets? )?(?:chased|attacked|hunted|followed|eaten|caught) by\b/g,
    ' @FLEE ',
  ],
  [
    /\b(?:dont|not|without|never) (?:to )?(?:get(?:ting)?|be(?:ing)?) (?:caught|eaten|eatin|hit|killed|chased|seen)(?: by)?\b/g,
    ' @FLEE ',
  ],
  [
    /\b(?:run|runs|running|walk|walks|get|gets|getting|stay|stays|hide|hides|hiding|escape|escapes|escaping|flee|flees|fleeing)(?: away)? from\b/g,
    ' @FLEE ',
  ],
  [
    /\b(?:avoid|dodg|escap|outrun|surviv)(?:e|es|ing|s)?\b|\b(?:watch out for|beware of|be careful of|before)\b/g,
    ' @FLEE ',
  ],
  [/\b(?:fall|falls|falling) (?:in|into|off|down)\b/g, ' @OVER '],
  [/\brac(?:e|es|ing) (?:against|with)\b/g, ' race @FLEE '],
  [
    /\b(?:shoot|zap|blast|fight|battle|defeat|kill|destroy|attack|defend|beat|smash|hit)(?:s|es|ing|ed|er)?(?: (?:against|from|at|with|off))?\b/g,
    ' @FIGHT ',
  ],
  [/\b(?:against|vs|versus|invad\w+|waves? of|invasion of)\b/g, ' @FIGHT '],
  [
    /\b(?:collect|gather|find|chas|follow|catch|eat|grab|rescu|sav|pick|search|hunt|steal|want|need|get|deliver|bring|giv|tak|look)(?:e|es|s|ing|ch|ches)?(?: (?:for|up|back|out))?\b(?! (?:to|who|where) )/g,
    ' @FIND ',
  ],
  // "give flowers to my mom", "a present for the bear": these get it.
  [/(?<!game )\bfor (?=(?:the|my|his|her)\b)/g, ' @TO '],
  [
    /@FIND +((?:[a-z]+ ){1,3}?)to (?=(?:the|my|his|her|grand\w+|mom|mum|dad|santa)\b)/g,
    '@FIND $1 @TO ',
  ],
  [
    /\b(?:is |are )?(?:scared|afraid|frightened) of (?!(?:the )?(?:sun|dark|night|light|day|water)\b)/g,
    ' @FLEE ',
  ],
  [
    /\b(?:lost|loses|looses|losing|pops?|popping|helps?|helping|buys?|buying|cleans? up|harvests?) (?=\w)|\b(?:pops?|popping)$/g,
    ' @FIND ',
  ],
  [/\b(jumps?|hops?|jumping|hopping) on (?=[a-z]+s\b)/g, '$1 @OVER '],
  [/\b(?:over|across|above)\b/g, ' @OVER '],
  [/\b(?:in|on|at|inside|through|around|under|into|onto|near|to|down|up)\b/g, ' @IN '],
  [/\bfrom\b/g, ' @FLEE '],
  [/\b(?:with|plus|has|have|having|featuring|there is|there are|there be)\b/g, ' @WITH '],
  [
    /\b(?:you are|you play(?: as)?|i am|i play(?: as)?|play as|you can be|i can be|i want to be|you be|i be|about|starring|be|as)\b/g,
    ' @HERO ',
  ],
];

/** What says nothing of the game, or only what kind it is. */
const EMPTY = new Set(
  `a an the and or but then so of for it its this that these those there here is are was be being am do does did will would should can could must have has had to
  i you we he she they him his her their them me my your our us himself herself one who which where were when while what how like if not
  game games gam gaem gaming play plays playing player make makes making made want wanna wants try tries trying start go goes going went walk walks walking run runs running move moves moving
  cool fun funny nice good great awesome best better ever super really very much more most some any all many lots every other another new big little small cute happy kind kinda sort simple small
  around away back off out up down along together alone about just only as with win wins winning lose finish end goal points point score way world land place day adventure adventures mission story
  race races racing racer kart karts car cars drive drives driving driver track tracks lap laps round rounds wave waves
  maze mazes labyrinth dungeon corridors corridor exit jump jumps jumping jumper jumped bounce bounces bouncing obby parkour platformer platform platforms hop hops hopping climb climbs climbing leap leaps leaping obstacle obstacles
  level levels stage stages life lives heart hearts second seconds minute minutes time timer laser lasers zapper blaster shooter shooting
  something somewhere hero whole picture easter isnt hard harder easy easier fast faster quick slow scary spooky creepy haunted dark night halloween calm peaceful relaxing quiet called named 2d 3d flat pixel treasure hunt attack apocalypse invasion vs jumpy course tower pack herd
  falling burning sick hurt tired poor longer taller stronger war wars army battles brave sad lonely sleepy lazy old young strong clever smart magic magical famous silly lost little`
    .split(/\s+/)
    .filter(Boolean),
);
/** What stands round: a game without it is still that game. */
const SCENERY =
  /^(?:city|town|village|island|school|house|houses|castle|street|road|trees?|hills?|fences?|hoops?|rings?|bridges?|rainbows?|clouds?|playground|zoo|museum|cafe|cafeteria|pyramid|ponds?|party|parties|stairs|barrels?|tents?|roofs?|broom|wand|wall|walls|hole|holes|cannons?|swords?|kitchen|room|bedroom|backyard|cave|mansion|hospital|farmhouse|barn|flowers?|rivers?|lake|pool|buildings?|rooftops?)$/;
/** Somebody can do without these, but a wish that begins with one is about it. */
const RIDES = /^(?:ships?|boats?|sledges?|sleds?|skateboards?|scooters?|bikes?|brooms?)$/;
/** What lies to be collected may be anything. */
const NO_NAME =
  /^(?:baths?|naps?|showers?|submarines?|trains?|(?:air)?planes?|jets?|helicopters?|rockets?|boats?|ships?|bus|buses|taxis?|tanks?|tractors?|ambulances?|bikes?|\w+ing|\w+ly|way|home|out|friends?|school|prison|jail|house|castle|room|city|stuff|everything|something|someone|people|each|other|food|rich|bigger|smaller|power|better|care|over|under|nights?|days?|hours?|island|road|street|tower|towers)$/;
const ACTS =
  /^(?:(?:that|who|which|can|must|and) )*(?:@FIND|@FIGHT|@FLEE|@OVER|jump|hop|climb|leap|race|racing)/;

/** What only asks for it. */
const ASKS =
  /^(?:(?:can|could) you )?(?:(?:i|we) (?:want|need|would like)(?: to (?:play|make|have))?|make|(?:build|create)(?=.*\b(?:games?|maze|obby|race|parkour|course|labyrinth)\b)|give(?! (?:[a-z]+ ){1,3}to (?:the|my)\b)|do)(?: me| us)? (?!to\b)/;

/** "the dragons gold": who has it is not to be found, too. */
function withOwners(text: string): string {
  const from = /\b(?:steal|stole|take)/.test(text) ? '@FLEE' : '@WITH';
  return text.replace(/\b(?:the|my) ([a-z]+) ([a-z]+)$/, (said, who: string, what: string) => {
    const owner = creature(who);
    return owner && item(what) && !creature(what) ? `${what} ${from} the ${owner.name}` : said;
  });
}

export function ideaIn(wish: string): Idea {
  const told = SIGNS.reduce(
    (text, [words, sign]) => text.replace(words, sign),
    withOwners(
      plain(wish.replace(/\b(?:called|named|call it|name it)\b.*/i, '')).replace(ASKS, ''),
    ),
  );
  const idea: Idea = {
    text: told.replace(/\s+/g, ' ').trim(),
    named: [],
    extra: [],
    missed: [],
    flies: false,
  };
  for (const clause of idea.text.split(/[.,;:!?"\n]+/))
    readClause(clause.split(' ').filter(Boolean), idea);
  return idea;
}

function readClause(words: string[], idea: Idea): void {
  let relation: Relation = null;
  let how: string[] = [];
  for (let at = 0; at < words.length; at++) {
    const word = words[at]!;
    if (word.startsWith('@')) {
      const hunter = idea.named.at(-1);
      if (hunter && word === '@HORDE') hunter.isGame = true;
      // Ducklings do it because they like you, ghosts do not.
      const isLiked = hunter && word === '@FOLLOWS' && !isFoe(hunter);
      if (isLiked) hunter.isPet = true;
      else if (hunter && (word === '@FOLLOWS' || word === '@HUNTS' || word === '@HORDE'))
        hunter.hunts = true;
      else relation = word.slice(1).toLowerCase() as Relation;
      how = [];
      continue;
    }
    // "my cat who is orange"
    if (/^(?:where|when|while|who|but|then|he|she|they|you|i|we|it)$/.test(word)) relation = null;
    // "fight a bear for honey"
    if (word === 'for' && relation === 'fight') relation = 'find';
    const last = idea.named.at(-1);
    const isBefore = isName(words[at + 1] ?? '') || nounIsKnown(words[at + 1] ?? '');
    if (COLORS[word] && last && !isBefore && relation !== 'find') {
      last.color = COLORS[word];
      continue;
    }
    if (isHow(word) && (isBefore || !COLORS[word])) {
      how.push(word);
      continue;
    }
    // "a boy made of snow"
    if (word === 'made' && words[at + 1] === 'of' && last?.creature && words[at + 2]) {
      idea.extra.push(`made of ${words[at + 2]}`);
      at += 2;
      continue;
    }
    const found = nameAt(words, at, how, relation);
    // Cars are driven; none lies there to be caught.
    const isCar = found?.part === 'paint' && relation === 'find';
    if (found && !isCar) {
      const { length, ...named } = found;
      at += length - 1;
      idea.named.push(named);
    } else if (FLIES.test(word) && idea.named.some(({ creature }) => creature)) {
      idea.flies = true;
    } else if (isPetName(words, at, idea)) {
      // "my dog bruno": its name says nothing of the game.
    } else if (
      !EMPTY.has(word) ||
      (/^(?:car|truck)s?$/.test(word) && /^(?:find|fight)$/.test(relation ?? ''))
    ) {
      const next = words[at + 1] ?? '';
      const isExtra =
        (relation === 'find' && isAdjective(word, next) && !nounIn(next)?.world) ||
        (SCENERY.test(word) && relation !== 'find' && relation !== 'fight') ||
        ((DOING.test(word) || RIDES.test(word)) && idea.named.some(({ creature }) => creature)) ||
        ((relation === 'with' || relation === 'in' || relation === 'over') && !/ing$/.test(word));
      const list = isExtra ? idea.extra : idea.missed;
      if (!list.includes(word)) list.push(word);
    }
    // "and" goes on with what was said: "collects stars and 3 gems".
    if (word !== 'and') how = [];
  }
  // "puppy rescue", "ghost hunting"
  const sought = idea.named.at(-1);
  if (words.at(-1) === '@FIND' && sought && words.at(-2) === sought.word) sought.relation = 'find';
}

function isPetName(words: string[], at: number, idea: Idea): boolean {
  const last = idea.named.at(-1);
  return (
    last?.of === 'me' && last.creature !== null && words[at - 1] === last.word.split(' ').at(-1)
  );
}

/** An article, a number, a colour: it belongs to what follows. */
function isHow(word: string): boolean {
  return (
    /^(?:an?|the|my|his|her|their|some|many|no|\d+)$/.test(word) ||
    word in NUMBERS ||
    word in COLORS ||
    word in MOODS ||
    gradeOf(word) === 'bigger' ||
    gradeOf(word) === 'smaller'
  );
}

function nameAt(
  words: string[],
  at: number,
  how: string[],
  relation: Relation,
): (Named & { length: number }) | null {
  // "a unicorn that flies" speaks of no insect.
  if (/^fl(?:y|ys|ies)$/.test(words[at]!) && relation !== 'find' && how.length === 0) return null;
  const own = (length: number) => [...how, ...words.slice(at, at + length)].join(' ');
  const rest = (length: number) => words.slice(at + length).join(' ');
  const named = (noun: Noun, length: number) => ({
    ...noun,
    ...{
      relation,
      length,
      hunts: false,
      acts: ACTS.test(rest(length)),
      isTold: /^(?:that|who|which) (?!is\b|are\b|i\b|you\b|we\b)/.test(rest(length)),
      isGame: /^games?\b/.test(rest(length)),
      isPet: how.includes('pet'),
    },
    of: how.includes('my')
      ? ('me' as const)
      : how.some((word) => /^(?:his|her|their)$/.test(word))
        ? ('them' as const)
        : null,
  });
  // "moon rocks" are no moons.
  const next = words[at + 1] ?? '';
  const isCompound =
    relation === 'find' &&
    !/[^s]s$/.test(words[at]!) &&
    isName(next) &&
    !nounIsKnown(next) &&
    nounIsKnown(words[at]!);
  const both = isCompound ? nounIn(own(2)) : null;
  if (both) return named(both, 2);
  // "dinosaur bones" are bones, and no dinosaurs.
  const thing = relation === 'find' && !/[^s]s$/.test(words[at]!) ? item(next) : null;
  const of = thing && !creature(next) ? nounIn(words[at]!) : null;
  if (thing && (of?.creature || of?.item)) {
    const name = `${of.word} ${thing.name}`;
    const plural = `${of.word} ${/ /.test(thing.plural) ? thing.name : thing.plural}`;
    return named({ ...nounIn([...how, next].join(' '))!, item: { ...thing, name, plural } }, 2);
  }
  for (const length of [2, 1]) {
    const noun = at + length <= words.length ? nounIn(own(length)) : null;
    const isKnown =
      noun &&
      !isUnknown(noun) &&
      noun.word.split(' ').length === (length === 2 ? 2 : noun.word.split(' ').length);
    if (
      isKnown &&
      (noun.creature ||
        noun.item ||
        noun.danger ||
        noun.world ||
        !EMPTY.has(words[at]!) ||
        noun.count ||
        noun.color ||
        noun.part === 'enemy')
    ) {
      return named(noun, length);
    }
  }
  // No list knows the broccoli that somebody collects, or that jumps.
  const word = words[at]!;
  const isAimedAt = words[at - how.length - 1]?.startsWith('@');
  const isMeant =
    (isAimedAt && /^(?:find|fight|flee)$/.test(relation ?? '')) ||
    (how.length > 0 && ACTS.test(rest(1)) && !idle(rest(1)));
  if (!isMeant || !isName(word) || isAdjective(word, next)) return null;
  const noun = nounIn(own(1));
  return noun && named(noun, 1);
}

/** "a secret garden" is no secret, "shiny gems" are gems. */
function isAdjective(word: string, next: string): boolean {
  return !/s$/.test(word) && isName(next) && nounIsKnown(next);
}

function isName(word: string): boolean {
  return (
    /^[a-z]{3,}$/.test(word) &&
    ![EMPTY.has(word), NO_NAME.test(word), SCENERY.test(word)].some(Boolean)
  );
}

function nounIsKnown(word: string): boolean {
  const noun = nounIn(word);
  return noun !== null && !isUnknown(noun);
}

function idle(rest: string): boolean {
  return /^(?:that|who|which)?$/.test(rest);
}
