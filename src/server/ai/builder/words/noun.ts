import { COLORS, nearestName } from './colors';
import {
  creature,
  drawnAs,
  isWild,
  type Look,
  mixed,
  singularOf,
  unknownCreature,
} from './creatures';
import { isEnglish } from './english';
import { gradeOf } from './grades';
import { type Item, item } from './items';
import { isFirstName } from './no-slips';
import nouns from './nouns.json';
import { type Purpose, thereFor } from './there-for';
import { byWord, wordList } from './word-list';
import { DANGERS, WORLD_WORDS } from './worlds';

/** What every game has, or can have, and how one calls it. */
const PARTS = nouns.parts;
export type Part = keyof typeof PARTS;
const PART_OF = byWord(PARTS);

/** What `parts/looks.gd` can put on anybody, by the words for it. */
const CLOTHES = byWord(nouns.clothes);
/** One says most of them with an article only. */
const SAID = wordList(nouns.said);

export const NUMBERS = wordList(nouns.numbers);

export type Amount = 'more' | 'fewer' | 'only' | 'double' | 'half' | 'none';
const AMOUNTS = byWord<Amount>(nouns.amounts);

export type Mood = 'nice' | 'cross';
export const MOODS = byWord<Mood>(nouns.moods);

const AS_GUESTS_ARE = /^(?:hungry|cute|sweet|happy|baby)$/;

/** Words round a name that say nothing more. */
const EMPTY = new Set(
  'a an old young the some any my our your his her their its this these those that all of every each new cool awesome birthday last first final main pretty beautiful real really very super funny magic magical special nice own whole entire'.split(
    ' ',
  ),
);
/** What may follow a name and changes nothing of it. */
const WHEREVER =
  / (?:every ?where|at the (?:end|start|beginning|finish)|all over(?: the place| it)?|all around(?: me| it| us)?|around(?: me| us)?|(?:in|into|to|inside|for|of|on|next to|beside|near|along|around) (?:the |my |this |our )?(?:game|level|map|screen|it|here|there|ground|floor|world|maze|park|garden|race|track|road|street)|(?:on|along) (?:the|my) way|in here|in there|here|there|(?<!\b(?:(?:come|run|walk|fight|swim|jump|hop|dance)s?|go|goes|fly|flies) )(?:for (?:me|us)|with me)|(?:to|for me to) (?:play with|(?:race|play) (?:with|against))(?: them| it)?|to it)$/;
const AT_THE_END = /\bat the (?:very )?(?:end|finish)\b/;
const ON_THE_FLOOR = /\bon the (?:floor|ground|road|street|track)\b/;
const BEHIND = / (?:(?:that|who|which|and|so) )?(?:(?:it|he|she|they) )?(.*)$/;
/** "that chases me", "who wants to eat you" */
const HUNTS =
  /^(?:(?:is|are|will|can|always|wants?|tries|try|trying|to|should|must|has|have) )*(?:chas|attack|hunt|catch|eat|bit|hurt|kill|fight|shoot|scar|steal|sting|scratch|pinch|poke|push|bother|grab|(?:run|com|fl[iy]|jump|swim|walk)\w* (?:after|at|towards?)|get|look(?=\w* for)|search(?=\w* for))\w* (?:(?:after|at|for) )?(?:me|mine|you|us|him|her|everyone|people|(?:all )?(?:my|the) \w+)(?: away)?$|^(?:attack|hunt|fight|bite|sting)s?$/;
const HELPS =
  /^(?:(?:is|are|will|can|always|wants?|to|should) )*(?:follow|help|come|go|walk|play|protect|run|fl|love|fight(?=s? (?:with|for|beside)))\w* (?:along )?(?:with |for |around |beside |next to |behind )?(?:me|you|us|him|her|the \w+|along|around|behind)(?: along| around| everywhere)?$|^(?:swim|jump|hop|dance)s? (?:with|next to|beside|behind) (?:me|us|him|her)$|^(?:is|are) (?:my |a |her |his )?(?:nice|friendly|good|friends?|baby|kind)$|^(?:(?:can|could|should|must|will) )?helps?(?: (?:me|us|him|her) .*)?$/;
/** "a dragon that eats the zombies" is on the player's side. */
const SAVES =
  /^(?:(?:will|can|always|should) )*(?:attack|hunt|chas|catch|eat|bit|hurt|kill|fight|shoot|scar)\w* (?:them|(?:all )?the (?:enemies|monsters|zombies|bad guys|aliens|ghosts))(?: for me)?$/;
/** "guards the treasure", "takes the kittens", "steals them" */
const KEEPS =
  /^(?:(?:is|are|be|can|will|should|wants?|tries|to|always) )*(?:(?:guard|tak|captur|want)\w* (?:all )?(?:the|my|his|her|our|your) \w+|guard\w* them|(?:guard|chas|attack|hunt)\w* it|(?:steal|kidnap)\w*(?: (?:all )?(?:(?:the|my|his|her|our|your) )?\w+)?)$/;
/** "that isnt my friend" */
const NOT_NICE = /^(?:is|are)nt (?:my |a |so |very )?(?:nice|friendly|good|kind|friends?)$/;
const HARMLESS =
  /^(?!cant (?:get|catch|touch)\b)(?:should|do|does|ca|wo|is|are|would)?nt (?:\w+ )?(?:hurt|chas|attack|kill|eat|touch|get|catch|bit|follow|scar|bump)\w*(?: (?:into )?(?:me|you|us|him|her|anyone|anybody|people|it))?$/;

/** Somebody or something that the player named, with all that was said of it. */
export interface Noun {
  /** Its name, and the words before it that make it another thing: "apple tree". */
  word: string;
  /** As the player called it, with the article. */
  text: string;
  part: Part | null;
  creature: Look | null;
  item: Item | null;
  danger: string | null;
  world: string | null;
  cloth: [extra: string, said: string] | null;
  count?: number;
  amount?: Amount;
  color?: string;
  /** "bigger" or "smaller". */
  size?: string;
  /** "faster" or "slower", "higher". */
  how?: string;
  mood?: Mood;
  isOne: boolean;
  isThe: boolean;
  /** "my dog" */
  isMine: boolean;
  /** "the other tanks": whoever that is, the hero is not meant. */
  isOther?: true;
  /** "another pig": whoever has come is not the hero, though he may be called so. */
  isNew?: true;
  /** "at the end" */
  isLast: boolean;
  /** "on the floor" */
  isLying?: true;
  /** "hungry", "cute": neither hunts nor helps where one looks after them. */
  isGuest?: boolean;
  /** "a baby walrus" is small, on whosever side it is. */
  isBaby?: true;
  /** "my dog rex" */
  name?: string;
  /** Somebody said "it", and this was named before. */
  isIt?: true;
  /** "mice to catch", and what one does with them. */
  purpose?: Purpose;
  verb?: string;
}

/** One noun with what belongs to it; null when there are words that say something else besides. */
export function nounIn(text: string): Noun | null {
  const { name, ...told } = thereFor(withoutPlace(text.trim()));
  const words = withoutPlace(name).split(' ').filter(Boolean);
  const isThe = /^(?:the|my|this|that|these|those|all)$/.test(words[0] ?? '');
  const found = { ...told, isThe } as Noun;
  found.isMine = words[0] === 'my';
  found.isLast = AT_THE_END.test(text);
  if (ON_THE_FLOOR.test(text)) found.isLying = true;
  found.isOne = /^(?:an?|another|one)$/.test(words[0] ?? '');
  let at = 0;
  for (; at < words.length - 1; at++) {
    const word = words[at]!;
    const number = NUMBERS[word] ?? Number(word);
    const grade = gradeOf(word);
    if (number > 0) found.count = number;
    else if (AMOUNTS[word]) found.amount = AMOUNTS[word];
    else if (COLORS[word]) found.color = COLORS[word];
    else if (MOODS[word])
      Object.assign(found, {
        mood: MOODS[word],
        isGuest: AS_GUESTS_ARE.test(word),
        ...(word === 'baby' && { isBaby: true }),
      });
    else if (grade && /^(?:bigger|smaller)$/.test(grade)) found.size = grade;
    else if (grade && /^(?:faster|slower|higher|lower|longer|shorter)$/.test(grade))
      found.how = grade;
    else if (word === 'other') found.isOther = true;
    else if (!EMPTY.has(word)) break;
  }
  // "a hundred bees"
  if (found.count && found.count > 1) found.isOne = false;
  const noun = named(found, words.slice(at));
  // "more cheese" is not one piece more, and "cheese everywhere" is many.
  const isMuch = words.slice(0, at).includes('more') || / (?:every ?where|all over)\b/.test(text);
  if (noun && !noun.count && isMuch && !found.isOne) noun.isOne = false;
  // "hearts i can pick up" lie about, and are no lives.
  if (told.purpose === 'find' && noun?.item) return { ...noun, part: null };
  return noun && comingFor(noun, told.purpose);
}

/** Whom one flees or fights is nobody's friend. */
export function comingFor(noun: Noun, purpose?: Purpose): Noun {
  const isFoe = noun.creature && /^(?:flee|fight)$/.test(purpose ?? '');
  return { ...noun, ...(purpose && { purpose }), ...(isFoe && { mood: 'cross' as const }) };
}

function withoutPlace(text: string): string {
  return WHEREVER.test(text) ? withoutPlace(text.replace(WHEREVER, '')) : text;
}

/** Reads the name itself, and a clause behind it: "dog that chases me". */
function named(found: Noun, words: string[]): Noun | null {
  const { isMine } = found;
  const animals = words.length === 2 ? ofAnimal(words[0]!, words[1]!) : null;
  if (animals)
    return { ...found, ...NOTHING, word: words[1]!, text: words.join(' '), cloth: animals };
  // "a pirate hat", "a ninja mask"
  const cloth = words.length === 2 && !/[^s]s$/.test(words[0]!) && clothOf(words[1]!);
  if (cloth) {
    // All hats have one shape, but that of Santa is as red as his coat.
    const coat = cloth[0] === 'wizard' && creature(words[0]!)?.coat;
    if (coat) found.color ??= COLORS[nearestName(coat)];
    words = words.slice(1);
  }
  for (const length of [2, 1]) {
    const known = length <= words.length ? identify(words.slice(0, length)) : null;
    if (!known) continue;
    const behind = words.slice(length).join(' ');
    // "my dog rex", but not "my dads car"
    const isOne = isSingular({ ...found, ...known });
    const isCalled =
      isMine && known.creature && isOne && /^(?!\w+(?:s|snt|ed|ing)$)[a-z]+$/.test(behind);
    // "my friend lina" is no dog.
    if (isMine && known.part === 'friend' && isOwnName(behind)) {
      const kid = { mood: 'nice', isOne: true, isThe: false, isMine: false, name: behind } as const;
      return named({ ...found, ...kid }, ['kid']);
    }
    // "a robot helper who shoots the aliens" is a friend.
    const own = 'mood' in known ? (known.mood as Mood) : undefined;
    const told = own ?? (behind && !isCalled ? moodBehind(` ${behind}`) : found.mood);
    const mood = told === 'nice' && isAfterMe(known.creature, behind) ? 'cross' : told;
    if (behind && !isCalled && !mood) continue;
    // "a treasure hunt" is no treasure that hunts.
    const isTold = !known.item || known.creature || / /.test(behind);
    const noun = {
      ...found,
      ...known,
      ...(mood && isTold && { mood }),
      // "my dragon should come"
      ...(isCalled ? isOwnName(behind) && { name: behind } : behind && { isGuest: false }),
    };
    noun.text = `the ${noun.word}`;
    noun.isOne ||= isSingular(noun);
    return noun;
  }
  const isName =
    words.length > 0 &&
    words.length <= 2 &&
    words.every((word) => NAME.test(word)) &&
    !/^(?:it|hero|all)$/.test(PART_OF[words[0]!] ?? '');
  if (!isName) return null;
  const word = words.join(' ');
  const isOne = found.isOne || !word.endsWith('s');
  return { ...found, ...NOTHING, word, text: `the ${word}`, isOne };
}

const NOTHING = { part: null, creature: null, item: null, danger: null, world: null, cloth: null };

/** Words that are no name of a thing, whatever stands before them. */
const NAME =
  /^(?!(?:that|which|to|in|on|at|by|of|off|up|out|over|under|with|without|from|for|into|onto|when|after|before|until|if|or|as|than|so|not|is|are|be|was|has|have|had|do|does|did|can|cant|will|should|would|could|must|go|goes|get|gets|make|makes|add|say|says|i|you|we|he|she|and|but|how|what|why|where|who|like|way|back|stuff|someone|something|anything|nothing|(?:do|wo|are|were|have|\w*[sdt])nt|\w+ing|(?!(?:lily|lilly|emily|billy|holly|kelly|milly|molly|polly|sally)$)\w+ly)$)[a-z][a-z-]+$/;

const isOwnName = (word: string) =>
  /^[a-z]+$/.test(word) && (isFirstName(word) || !isEnglish(word));

/** "a monster that follows you" comes along as nobody's friend. */
const isAfterMe = (look: Look | null, behind: string) =>
  /\bfollow/.test(behind) &&
  (look?.mood === 'cross' || /^(?:police|thief|witch)$/.test(drawnAs(look?.name ?? '')));

export function moodBehind(text: string): Mood | undefined {
  // "my dog rex he follows me": the pet may have a name.
  for (const clause of [text, text.replace(/^ (?!that|who|which|and|is|are)\w+/, '')]) {
    const said = BEHIND.exec(clause)?.[1] ?? '';
    if ([HARMLESS, HELPS, SAVES].some((way) => way.test(said))) return 'nice';
    if ([HUNTS, KEEPS, NOT_NICE].some((way) => way.test(said))) return 'cross';
    const how =
      /^(?:is|are|looks?) (?:(?:very|really|so|super|an?|the|my) )*(\w+)(?: (?:to|at) (?:me|us|you|him|her))?$/.exec(
        said,
      )?.[1] ?? '';
    if (MOODS[how]) return MOODS[how];
  }
  return undefined;
}

function identify(words: string[]) {
  const word = words.join(' ');
  if (words.length === 2) {
    // "a banana boss" is somebody, too.
    const [first, second] = words.map(
      (one) => creature(one) ?? (words[1] === 'boss' && item(one) ? unknownCreature(one) : null),
    );
    // "a fairy friend", "dog friends"
    if (first && /^(?:friend|pet|buddy|companion|helper)s?$/.test(words[1]!)) {
      const name = words[1]!.endsWith('s') ? first.plural : words[0]!;
      return { ...NOTHING, word: name, creature: first, mood: 'nice' as const };
    }
    // "a fairy enemy", "a villain penguin"
    const foe = [first, second].find((_, i) => PART_OF[words[1 - i]!] === 'enemy');
    if (foe) return { ...NOTHING, word: foe.name, creature: foe, mood: 'cross' as const };
    // "monkeys lions" are two.
    if (!first || !second || (first.name !== words[0] && first.plural === words[0])) return null;
    // "a dragon boss" is a big dragon that nobody likes to meet, "a robot dog" both.
    const at = [first.name, second.name].indexOf('boss');
    if (at >= 0) {
      const { size, last } = [first, second][at]!;
      const boss = { ...[second, first][at]!, size, last };
      return { ...NOTHING, word: words[1 - at]!, creature: boss, mood: 'cross' as const };
    }
    return { ...NOTHING, word, creature: mixed(first, second) };
  }
  const plain = word.replace(/^icecream/, 'ice cream');
  const below = singularOf(plain, (one) => one in DANGERS);
  const found = {
    word: plain,
    part: PART_OF[word] ?? null,
    creature: creature(plain) ?? giant(plain),
    item: item(plain),
    danger: DANGERS[below] ? below : null,
    world: WORLD_WORDS[plain] ?? null,
    cloth: clothOf(plain) ?? null,
  };
  const { part, danger, world, cloth } = found;
  return part || found.creature || found.item || danger || world || cloth ? found : null;
}

/** "a giant" is somebody, though "a giant dog" is a dog. */
function giant(word: string): Look | null {
  return /^giants?$/.test(word)
    ? { ...creature('ogre')!, name: 'giant', plural: 'giants', size: 1.8 }
    : null;
}

/** "bunny ears", "a fox tail": everybody can have those of an animal. */
function ofAnimal(whose: string, what: string): [extra: string, said: string] | null {
  const part = /^(?:ears|tail)$/.test(what) ? (what as 'ears' | 'tail') : null;
  const kind = part && creature(whose)?.[part];
  return kind ? [`${part}:${kind}`, `${part === 'tail' ? 'a ' : ''}${whose} ${what}`] : null;
}

/** "hats" for several heads are a hat for each. */
function clothOf(word: string): [extra: string, said: string] | undefined {
  const name = CLOTHES[word] ? word : word.replace(/(?<=[^s])s$/, '');
  const isMany = /^armou?r$|[^s]s$/.test(name);
  return CLOTHES[name] && [CLOTHES[name], SAID[name] ?? (isMany ? name : `a ${name}`)];
}

function isSingular({ word, creature, item }: Noun): boolean {
  const name = creature ?? item;
  // A "trex" is called t-rex.
  const isSame = name?.name.replace('-', '') === word.replace('-', '');
  return name ? isSame && name.plural !== word : !/(?:[^s]s|men)$/.test(word);
}

/** Whether one runs away from it: a monster, or whatever the player calls evil. */
export function isFoe({ part, creature, mood }: Noun): boolean {
  return part === 'enemy' || (creature !== null && (mood ? mood === 'cross' : isWild(creature)));
}
