import { COLORS } from '../words/colors';
import { asWish, NOT_TOO } from '../words/complaints';
import { GRADE, gradeOf } from '../words/grades';
import { MOODS, type Mood, type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { WORLD_WORDS } from '../words/worlds';

/** One thing that a wish asks of a game that is there. */
export type Ask =
  /** `adds`: to those that are there. */
  | { act: 'add'; what: Noun; adds: boolean }
  | { act: 'remove' | 'dislike' | 'be'; what: Noun }
  | { act: 'grade'; what: Noun | null; how: string; strong: boolean }
  | { act: 'paint'; what: Noun; color: string }
  | { act: 'swap'; what: Noun; into: Noun }
  | { act: 'wear'; who: Noun; what: Noun }
  | { act: 'mood'; what: Noun; mood: Mood }
  /** "make it a space race" */
  | { act: 'turn'; into: string };

/** A piece of a wish, and what it asks for; nothing when a word of it is not understood. */
export interface Heard {
  text: string;
  asks: Ask[];
  /** What it names. */
  about: Noun[];
}

const NEXT = /[.,;:!?\n]+|\b(?:and|but|then|plus|while|or)\b/;
const REASON =
  /\b(?:because|cause|cuz|coz|bc|since|so (?:that )?(?:i|we|you|it|they|he|she)\b)[^.,;!?\n]*/g;
/** What is bad about it needs no answer of its own: "no more ghosts they are annoying". */
const BECAUSE_BAD =
  /(?<=\w) (?:they|he|she|it|them) (?:is|are|keeps?|always|scares?|hurts?|kills?) (?:(?:so|too|to|very|really|way) )*(?:annoying|scary|scarier|bad|boring|mean|ugly|stupid|loud|weird|evil|(?:\w+ing )?me)\b/g;
/** "too dark and scary" */
const BOTH = new RegExp(`\\b(?:too|to|so) (${GRADE}) and (${GRADE})\\b`, 'g');
/** "i want it to be night", "it should be in space", "dont make it snow" */
const ABOUT_IT: [RegExp, string][] = [
  [
    /^(?:can you |please )?(?:dont|do not) (?:make|let) it (snow|rain|night|dark)(?:ing)?\b/,
    'no $1',
  ],
  [/^i (?:said|meant|mean|asked for|wanted) /, ''],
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
    /^(?:can you |make (?:the |it )?)?(?:zoom(?: the camera)? in|(?:the )?(?:camera|view) (?:closer|nearer|near|smaller)|closer|move the camera closer)(?: more| to .*)?$|^the camera is (?:too |so )?far(?: away)?$|^i cant see (?:the|my) (?!camera)\w+$/,
    'make the camera smaller',
  ],
  [/^(?:turn |put |switch )(?:the |some )?music (?:back )?(?:on|in)$/, 'add music'],
];

/** Where the next wish begins without any sign: "no coins i want fish". */
const RUNS_ON =
  /(?<=\w)(?<!(?:^|[^\w])(?:to|can|could|you|dont|not|i|want|would|should|that|when|if|where|so|let|lets|cant|didnt|will|who|which|no|please|we|must|and|but|it|them|have|is|are|did|does|the|a|my|with)) (?=(?:i (?:want|need|dont|hate|cant|would like)|make|add|remove|take|turn|change|put|stop|give me|it is|they are|he is|she is)\b)/g;

const A = '(?:an?|the|my|some) ';
const ADDS =
  /^(?:(?:can|could|may|should) (?:you |we |i |u )?|(?:i|we) (?:want|need|wish|would like|would love|like|love)(?: you)? to |you (?:should|could|can) |try to |let me )?(?:add(?: in)?|put(?: in)?|bring(?: in| back| me)?|insert|include|place|spawn|create|build|draw|give(?: me| us| it)?|get(?: me)?|have|see|play|show(?: me)?|make(?: me| there be)?(?= (?:an?|some|more|another|many|two|three|four|five|\d+) )) /;
const WANTS =
  /^(?:(?:i|we) (?:want|need|wish (?:i had|there (?:was|were|is|are))|would like|would love)|want|need|(?:can|could|may) (?:i|we) (?:have|get)|(?:can|could) there be|there (?:should|could|must|have to) be|there (?:is|are)|let there be|the game (?:needs|should have)|it (?:needs|should have|have to have)|with) /;
const REMOVES =
  /^(?:(?:can|could) (?:you |we )?|(?:i|we) want (?:you )?to )?(?:remove|delete|get rid of|take (?:away|out|off)|throw (?:away|out)|(?:turn|switch|shut) off|stop(?: (?:adding|putting|making))?|end|lose|no more|no|without|not|dont (?:have|add|want|need|like|make|put)|(?:i|we) (?:dont|didnt) (?:want|like|need|ask for|say)(?: to have| to see| any(?: more)?)?|(?:i|we) (?:hate|dislike)|there should(?:nt be| be no)(?: any)?|enough|too many) /;
/** "take the cat away", "turn the music off" */
const REMOVES_APART =
  /^(?:can you )?(?:take|turn|switch|throw|put|get|make|let|shut|kick) (.+?) (?:away|off|out|go away|stop|disappear|leave|vanish|gone)$/;
const GOES =
  /^(.+?) (?:should |must |have to |can )?(?:go away|go|stop|disappear|leave|get lost|off)$/;
const DISLIKES =
  /^(.+?) (?:is|are|looks?|sounds?) (?:so |too |to |really |very |way too )*(?:annoying|bad|stupid|dumb|ugly|boring|horrible|terrible|awful|weird|gross|silly|wrong|scary|creepy|mean|evil|lame|loud|irritating|everywhere|scarier)$/;
const BECOMES = new RegExp(
  `^(?:(?:i|we) (?:want|would like) to |can i |could i |may i |let me |i should |i wish i )?(?:be|am|play as|play|become|was|were|i am|turn into|(?:make|turn|change) (?:me|myself|the player|my (?:player|character|guy|avatar))(?: into| to| be)?) ${A}(.+)$`,
);
const SWAPS = [
  /^(?:can you )?(?:change|swap|replace|switch|turn|transform|exchange|make) (.+?) (?:into|to|with|for|by|to be|be) (.+)$/,
  new RegExp(`^(?:can you )?(?:make|turn) (.+?) (${A}.+)$`),
  /^(?:can you )?(?:make|turn) ((?:all |the |my |these |those )+\w+) (\w+)$/,
  new RegExp(`^((?:the|my) .+?) (?:is|should be|be) (${A}.+)$`),
];
/** "yellow flowers not red" */
const NOT_COLOR = /^(.+?) not (\w+)$/;
/** The new one stands first: "a dog instead of the cat", "apples not dots". */
const SWAPS_BACK = [
  /^(.+?) instead of (.+)$/,
  /^(.+?) not (.+)$/,
  /^(?:replace|swap) (.+) for (.+)$/,
];
const GIVES = [
  /^(?:give|get|put on|buy) (him|her|me|it|them|(?:the|my) \w+) (.+)$/,
  /^((?:the|my) \w+|he|she|it|i) (?:should|can|could|have to|wants? to|needs|wants|must)? ?(?:have|has|wear|wears|get|gets|with) (.+)$/,
];
const PUTS_ON = /^put (.+?) on ((?:the|my) \w+|him|her|me|it)$/;
const MAKES =
  '(?:(?:can|could|would|should) (?:you |we |i )?|(?:i|we) (?:want|wish|would like) (?:to )?)?(?:make|let|get|turn|have|set|paint|colou?r|change)?';
const DOES =
  '(?:be|is|are|go|goes|run|runs|move|moves|walk|walks|jump|jumps|drive|drives|get|gets|look|looks|swim|hop|should|must|to|can|could|have to|a bit|a little|way|much|super|very|really|even|so|colou?r(?:ed)?|all|bright|dark)';
const GRADES = new RegExp(
  `^${MAKES} ?(.*?) ?((?:\\b${DOES} )*)(${GRADE})(?: than .*| for (?:me|us|him|her|my (?:\\w+ )?\\w+))?$`,
);
const GRADE_FIRST = new RegExp(
  `^${MAKES} ?(?:(?:give me|add|an?|the|my|some|way|much|super) )*(${GRADE}) (\\w+)$`,
);
const PAINTS = new RegExp(
  `^${MAKES} ?(.*?) ((?:${DOES} )*)(${Object.keys(COLORS).join('|')})(?: colou?r(?:ed)?)?(?: not \\w+)?$`,
);
const MOODS_OF = new RegExp(
  `^${MAKES} ?(.*?) (?:${DOES} )*(?:a )?(${Object.keys(MOODS).join('|')})$`,
);
const TURNS =
  /^(?:can you )?(?:make|turn|change|set|let) (?:it|this|the game|everything|the whole game)(?: into| to| be| like)? (.+)$/;
const STRONG = /\b(?:much|way|super|really|very|far|extremely|mega|twice)\b/;
const NAMES = /\b(?:called|named|name it|call it|name to|title)\b/;

/** "it is raining, turn it off": what is so, and what "it" is. */
const STATES = /^(?:it is|there is|there are) (\w+)$/;

/** What a wish asks of the open game, piece by piece. "it" may be who was spoken of in the wish before. */
export function heardIn(wish: string, earlier = ''): Heard[] {
  const text = plain(wish)
    .replace(NOT_TOO, '')
    .replace(REASON, ' ')
    .replace(BECAUSE_BAD, '')
    .replace(BOTH, 'too $1 and it is too $2');
  const pieces = text
    .replace(RUNS_ON, ', ')
    .split(NEXT)
    .flatMap((piece) => inOtherWords(piece.trim()).split(', '))
    .map((piece) =>
      ABOUT_IT.reduce(
        (said, [way, meaning]) => said.replace(way, meaning),
        piece.trim().replace(/\s+/g, ' '),
      ),
    )
    .map(asWish)
    .filter((piece) => piece && !/^(?:no|yes|yeah|it|i|so|not that|stop)$/.test(piece));
  const heard: Heard[] = [];
  let it = earlier ? spokenOf(heardIn(earlier)) : undefined;
  for (const piece of pieces) {
    const state = nounIn(STATES.exec(piece)?.[1] ?? '');
    const told = NAMES.test(piece) ? [] : (askIn(piece) ?? goingOn(piece, heard.at(-1)));
    const asks = (it ? told.map((ask) => about(ask, it!)) : told).filter(
      (ask) => !isSaid(ask, heard),
    );
    // Said once more, it asks for nothing new.
    if (told.length > 0 && asks.length === 0) continue;
    heard.push({
      text: piece,
      asks,
      about: [...asks.flatMap(aboutOf), ...(state?.part ? [state] : [])],
    });
    it = spokenOf(heard) ?? it;
  }
  joinSwaps(heard);
  // What only says how it is has done its part when "it" is in what follows.
  return heard.filter(
    ({ asks, about }, i) => asks.length > 0 || about.length === 0 || !heard[i + 1]?.asks.length,
  );
}

function inOtherWords(piece: string): string {
  const saying = SAYINGS.find(([said]) => said.test(piece));
  return saying ? piece.replace(...saying) : piece;
}

/** "no cat, i want a horse": the one takes the place of the other. */
function joinSwaps(heard: Heard[]): void {
  for (const [i, { text, asks }] of heard.entries()) {
    const [old, next] = [asks[0], heard[i + 1]?.asks[0]];
    const isInstead =
      /^(?:no|not|i dont want) /.test(text) &&
      /^(?:i want|make it|i said) /.test(heard[i + 1]?.text ?? '');
    if (!isInstead || old?.act !== 'remove' || next?.act !== 'add' || next.what.count) continue;
    heard.splice(i, 2, { ...heard[i]!, asks: [{ act: 'swap', what: old.what, into: next.what }] });
  }
}

/** "it is too easy, make it harder" asks for it once. */
function isSaid(ask: Ask, heard: Heard[]): boolean {
  const isOfGame = (other: Ask) =>
    other.act === 'grade' && /^(?:harder|easier|darker|brighter)$/.test(other.how);
  return (
    isOfGame(ask) &&
    heard.some(({ asks }) =>
      asks.some((old) => isOfGame(old) && 'how' in old && 'how' in ask && old.how === ask.how),
    )
  );
}

/** The one of whom the last piece speaks. */
function spokenOf(heard: Heard[]): Noun | undefined {
  const nouns = heard.at(-1)?.about ?? [];
  return nouns.findLast(
    ({ part, creature, isOne }) =>
      isOne && (creature || /^(?:snow|rain|music|night)$/.test(part ?? '')),
  );
}

function about(ask: Ask, it: Noun): Ask {
  return 'what' in ask && ask.what?.part === 'it' ? { ...ask, what: it } : ask;
}

/** "… and blue", "… and 5 coins": the piece before says what happens, or with whom. */
function goingOn(piece: string, before: Heard | undefined): Ask[] {
  const last = before?.asks.at(-1);
  if (!last) return [];
  const who = aboutOf(last)[0];
  const how = gradeOf(piece.replace(/^(?:much|way|very|super|really) /, ''));
  if (how && who) return [{ act: 'grade', what: who, how, strong: STRONG.test(piece) }];
  if (COLORS[piece] && who) return [{ act: 'paint', what: who, color: COLORS[piece] }];
  const what = nounIn(piece);
  if (!what) return [];
  if (last.act === 'wear') return [{ ...last, what }];
  return last.act === 'add' || last.act === 'remove' ? [{ ...last, what }] : [];
}

function aboutOf(ask: Ask): Noun[] {
  if (ask.act === 'wear') return [ask.who, ask.what];
  if (ask.act === 'swap') return [ask.what, ask.into];
  return ask.act !== 'turn' && ask.what ? [ask.what] : [];
}

/** The first way of asking that fits a piece from its first word to its last; null when none does. */
function askIn(piece: string): Ask[] | null {
  for (const way of WAYS) {
    const ask = way(piece);
    if (ask) return [ask];
  }
  return null;
}

type Way = (piece: string) => Ask | null;

const WAYS: Way[] = [
  // "less of it", "a bigger maze"
  (piece) => {
    const [, how, name] = GRADE_FIRST.exec(piece) ?? [];
    const grade = how && gradeOf(how);
    const what = name ? nounIn(name) : null;
    // "a big dog" brings one, "a bigger dog" speaks of the one that is there.
    const isWish = how === grade || !/^(?:add|give|put)/.test(piece);
    return grade && what && isWish && !/^(?:more|fewer)$/.test(grade)
      ? { act: 'grade', what, how: grade, strong: STRONG.test(piece) }
      : null;
  },
  (piece) => {
    const [, who = '', does = '', how] = GRADES.exec(piece) ?? [];
    const grade = how && gradeOf(how);
    const what = who ? nounIn(who) : null;
    if (!grade || (who && !what) || /^(?:more|fewer)$/.test(grade)) return null;
    // "jump faster" is no higher jump.
    const jumps = /\bjumps?\b/.test(does) || what?.word === 'jump';
    const isHigh = /^(?:higher|lower)$/.test(grade);
    if (jumps !== isHigh && (jumps || !what)) return null;
    return { act: 'grade', what, how: grade, strong: STRONG.test(piece) };
  },
  (piece) => {
    const [, who = '', , color] = PAINTS.exec(piece) ?? [];
    const what = who ? nounIn(who) : null;
    return color && what ? { act: 'paint', what, color: COLORS[color]! } : null;
  },
  (piece) => {
    const [, who = '', mood] = MOODS_OF.exec(piece) ?? [];
    const what = who ? nounIn(who) : null;
    return mood && what && !/\b(?:is|are)\b/.test(piece)
      ? { act: 'mood', what, mood: MOODS[mood]! }
      : null;
  },
  (piece) => {
    // "the dragon shouldnt hurt me"
    const what =
      /^(?:the|my|make) /.test(piece) || / \w+nt /.test(piece)
        ? nounIn(piece.replace(/^make /, ''))
        : null;
    const isTold =
      what?.mood &&
      what.word !== piece &&
      / (?:\w+nt|chase|attack|follow|hunt)\w* /.test(`${piece} `);
    return isTold && !ADDS.test(piece) ? { act: 'mood', what, mood: what.mood! } : null;
  },
  ...GIVES.map(
    (pattern): Way =>
      (piece) => {
        const [, who, what] = pattern.exec(piece) ?? [];
        return worn(who, what);
      },
  ),
  // "give the cat a friend"
  (piece) => {
    const what = nounIn(GIVES[0]!.exec(piece)?.[2] ?? '');
    return what && !isUnknown(what) ? { act: 'add', what, adds: true } : null;
  },
  (piece) => {
    const [, what, who] = PUTS_ON.exec(piece) ?? [];
    return worn(who, what);
  },
  (piece) => {
    const what = BECOMES.exec(piece)?.[1];
    const noun = what ? nounIn(what.replace(/ instead(?: of .*)?$/, '')) : null;
    return noun ? { act: 'be', what: noun } : null;
  },
  (piece) => {
    const into = TURNS.exec(piece)?.[1];
    return into && !/^(?:off|away|out|stop)$/.test(into) ? { act: 'turn', into } : null;
  },
  ...SWAPS.map(
    (pattern): Way =>
      (piece) => {
        const [, old, next] = pattern.exec(piece) ?? [];
        return swapped(old, next);
      },
  ),
  (piece) => {
    const [, what = '', color = ''] = NOT_COLOR.exec(piece) ?? [];
    const noun = COLORS[color] ? nounIn(what) : null;
    return noun?.color ? { act: 'paint', what: noun, color: noun.color } : null;
  },
  ...SWAPS_BACK.map(
    (pattern): Way =>
      (piece) => {
        const [, next, old] = pattern.exec(piece) ?? [];
        return swapped(old, next?.replace(ADDS, '').replace(WANTS, ''));
      },
  ),
  (piece) => {
    const what = REMOVES_APART.exec(piece)?.[1] ?? GOES.exec(piece)?.[1] ?? rest(piece, REMOVES);
    const noun = what ? nounIn(what) : null;
    return noun ? { act: 'remove', what: noun } : null;
  },
  (piece) => {
    const what = DISLIKES.exec(piece)?.[1];
    const noun = what ? nounIn(what) : null;
    return noun ? { act: 'dislike', what: noun } : null;
  },
  (piece) => {
    const what = rest(piece, ADDS) ?? rest(piece, WANTS) ?? piece;
    const noun = nounIn(what);
    // A bare word that nobody knows asks for nothing.
    const isKnown =
      noun && (what !== piece || !isUnknown(noun) || noun.amount || noun.count || noun.color);
    // "the owl scares me" speaks of one that is there, and brings no other.
    if (!isKnown || (what === piece && noun.isThe && noun.mood)) return null;
    if (noun.amount === 'none') return { act: 'remove', what: noun };
    return { act: 'add', what: noun, adds: ADDS.test(piece) && !/^make /.test(piece) };
  },
];

function worn(who: string | undefined, what: string | undefined): Ask | null {
  const [wearer, noun] = [who, what].map((text) => (text ? nounIn(text) : null));
  return wearer && noun?.cloth ? { act: 'wear', who: wearer, what: noun } : null;
}

function swapped(old: string | undefined, next: string | undefined): Ask | null {
  const [what, into] = [old, next].map((text) => (text ? nounIn(text) : null));
  if (!what || !into || what.part === 'it') return null;
  return isUnknown(into) ? null : { act: 'swap', what, into };
}

function rest(piece: string, pattern: RegExp): string | null {
  return pattern.test(piece) ? piece.replace(pattern, '') : null;
}

/** Something that no list knows. */
export function isUnknown(noun: Noun): boolean {
  const { part, creature, item, danger, world, cloth } = noun;
  return !(part || creature || item || danger || world || cloth);
}
