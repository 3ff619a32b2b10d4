import { isEnglish } from './english';
import { type Item, item, unknownItem } from './items';

/** What somebody who waits in a game needs, and what one does about it. */
export interface Deed {
  /** "feed", "deliver pizzas to" */
  does: string;
  /** "fed", "delivered to" */
  done: string;
  /** What is seen above those who wait; each shows one of these. */
  signs: Item[];
  /** The hero fetches it from a stand first, it is small before, lies flat afterwards, or burns before. */
  way?: 'brings' | 'grows' | 'falls' | 'burns';
  /** What those wear who have had it, each one of these. */
  wears?: string[];
  /** How often each of them needs it. */
  times?: number;
}

/**
 * What one does for whoever is there, and what was done then, as the screen counts it; the same in other words; how
 * they are who need it; what the bubble above them shows; who waits and who does it where nobody is named; the `way`
 * of a deed, or "once" if nobody needs it twice. `%` is what is brought. A new verb is a new line, or one more word.
 */
const DEEDS = `
feed; fed; ; hungry|starving; apple; animal; ; brings
serve % to; served; serve|cook for|bake for; ; burger pizza juice; customer; chef; brings
sell % to; sold to; sell; ; toy; customer; ; brings
deliver % to; delivered to; deliver|delivery; ; package; house; mailman; brings
heal; healed; cure|treat|bandage|vaccinate|operate on|examine|help(?:s|ing)? sick; sick|ill|hurt|injured|wounded; medicine; animal; doctor
wash; washed; bathe|bath|shower|scrub|rinse; dirty|muddy|smelly|stinky; water; dog
clean; cleaned; tidy|polish|dust|vacuum|mop|sweep|wipe; ; water; house
brush; brushed; comb|groom; ; brush; pony
cut the hair of; cut the hair of; shave|shear|style; ; brush; person
dress up; dressed up; dress; ; heart; princess
plant; planted; grow|sow; ; water; flower; farmer; grows
water; watered; rain on; thirsty; water; flower; farmer; grows
build; built; ; ; hammer; house; ; grows
repair; repaired; fix|mend|restore; broken; hammer; car
paint; painted; ; ; brush; house
decorate; decorated; ; ; star; cake
wrap; wrapped; pack; ; present; toy
milk; milked; ; ; milk; cow
look after; looked after; help(?= ([A ][NAME ]CREATURE~people)END)|taking_care|care for|raise|adopt|baby ?sit|play with; ; apple water heart ball; animal
cuddle; cuddled; hug|stroke|kiss|tickle|cheer up|pet(?= A); sad|lonely|crying; heart; animal
walk; walked; ; ; heart; dog
teach; taught; train|educate; ; book; kid; teacher
wake; woke; wake up; sleeping|asleep; moon; bear
free; freed; ; ; key; animal; ; once
rescue; rescued; save; ; heart; animal; ; once
photograph; photographed; film|tak(?:e|es|ing) (?:photos?|pictures?) of; ; star; animal
put out; put out; extinguish; ; water; fire; firefighter; burns
sing for; sang for; perform for|dance for; ; song; fan; dancer
smash; smashed; crush|stomp on|stomp|step on|trample|destroy|break|burn down|burn|wreck|demolish|knock down|knock over|knock off|knock|blow down|crash into|crash|ram|headbutt|squash; ; hammer; house; ; falls
chop; chopped; chop down|cut down|cut|slice; ; hammer; tree; ; falls
scare; scared; annoy|prank|tease|bother|spit on|spit at|fart on|fart at|poop on|poo on|pee on|sneeze on|yell at|shout at|scream at|bark at|growl at|splash; ; boo; person`;

const WEARS: Record<string, string[]> = {
  cut: ['hair=f07ab8', 'hair=5a8ff0', 'longhair=f5b942', 'hair=8ccf5a'],
  dress: ['dress crown', 'shirt=5a8ff0 glasses', 'cape ribbon', 'scarf wizard', 'dress=a56ae8'],
};

export interface Row {
  /** By this a sentence names it, and a test finds it: the first word. */
  name: string;
  does: string;
  done: string;
  /** Patterns: what asks for it, who does it, and how they are who need it. */
  said: string;
  doers: string;
  state: string;
  shown: string;
  who: string;
  by: string;
  way: string;
}

function rowOf(line: string): Row {
  const [does = '', done = '', also = '', state = '', shown = '', who = '', by = '', way = ''] =
    line.split(';').map((part) => part.trim());
  const verbs = [does, ...also.split('|')].filter((verb) => verb && !verb.includes('%'));
  const doers = verbs
    .filter((verb) => /^\w+$/.test(verb))
    .map((verb) => verb.replace(/e?$/, 'ers?'));
  const said = [...verbs.map(formsOf), done].join('|').replace('~', '|');
  return {
    name: does.split(' ')[0]!,
    does,
    done,
    said: `(?:${said})`,
    doers: `(?:${doers.join('|') || 'nobody'})`,
    state: `(?:${state || 'nothing'})`,
    shown,
    who,
    by,
    way,
  };
}

export const ALL_DEEDS: Row[] = DEEDS.trim().split('\n').map(rowOf);

const IRREGULAR: Record<string, string> = { bite: 'bit', sting: 'stung', drink: 'drank' };
const pastOf = (verb: string) =>
  IRREGULAR[verb] ?? [`${verb}ed`, `${verb}d`, `${verb}${verb.at(-1)}ed`].find(isEnglish);

/** The verb of "squeezes" or "squeezing", if there is one. */
export function verbIn(word: string): string | undefined {
  const stem = word.replace(/(?:ing|e?s)$/, '');
  return [word, word.replace(/s$/, ''), stem, `${stem}e`, stem.slice(0, -1)].find(
    (verb) => isEnglish(verb) && pastOf(verb),
  );
}

/** What there is to see in a bubble besides the things that lie about in games. */
const SIGNS: Record<string, [shape: string, color: string]> = {
  water: ['drop', '3fa8f5'],
  medicine: ['plus', '2fb86a'],
  brush: ['brush', 'f07ab8'],
  hammer: ['tool', '8a93a6'],
  boo: ['mark', 'f0455a'],
  song: ['note', '5a6ff0'],
};

/** What stands there and needs something, and lies in no game to be found: its shape and colour. */
const STANDING = `
house fbe6c2 house|home|city|town|everything|building|school|window|room|barn|cabin|kitchen|bedroom|village|shop|station
castle b8bdcc castle
house f0d8b0 fire|wildfire|flame
car f0503c car|truck|bus|van|taxi|tractor|jeep|train|plane|boat|bike|motorbike|rocket|spaceship|ambulance|engine
tree 4cb352 tree
plant ff7ab8 plant|flower|seed|garden|rose|sunflower|tulip|lawn|crop|vegetable|bush
long ff8a2a carrot
fruit f0502a tomato|pumpkin
coin e8f0f8 dish|plate
box b87a47 table|bed|fence|wall|door|bridge|road|street|bench|chair|sofa|playground`
  .trim()
  .split('\n')
  .map((line) => line.split(' ') as [shape: string, color: string, words: string]);

/** Whatever can stand there, in the words of a pattern. */
export const STANDING_WORDS = `(?:${STANDING.map(([, , words]) => words).join('|')})(?:e?s)?`;

export function standing(word: string): Item | null {
  for (const [shape, color, words] of STANDING) {
    const name = new RegExp(`^(${words})(?:e?s)?$`).exec(word)?.[1];
    if (name) return { ...unknownItem(name), shape, color };
  }
  return null;
}

/** "wash" as one says it: washes, washing, washed. */
function formsOf(verb: string): string {
  const [first = '', ...rest] = verb.split(/(?=[ (])/);
  const stem = first.replace(/e$/, '');
  const last = stem.at(-1);
  const forms = /[^aeiou]y$/.test(first)
    ? `${first.slice(0, -1)}(?:y|ies|ied|ying)`
    : /[^\w]/.test(first)
      ? first
      : `${stem}(?:e|es|ed|ing|s|${last}ing|${last}ed)?`;
  return forms + rest.join('');
}

/** What one does with all that lies about; where nothing is said, one collects it. */
const TAKING =
  'eat|swallow|devour|munch|gobble|catch|chase|hunt|pick up|pick|harvest|find|gather|steal|pop|lift';

/** "eats all the small fish": the child's own verb for these. */
export function verbFor({ name, plural }: Item, wish: string): string | undefined {
  const what = `(?:\\w+ ){0,3}(?:${name}|${plural}|everything)\\b`;
  return TAKING.split('|').find((verb) => new RegExp(`\\b${formsOf(verb)} ${what}`).test(wish));
}

/** The row of a deed by its name, or by what one does. */
export function deedNamed(does: string): Row {
  const [verb = '', ...on] = does.split(/[ -]/);
  const own = () =>
    rowOf(`${[verb, ...on].join(' ')}; ${[pastOf(verb), ...on].join(' ')}; ; ; star; house`);
  return ALL_DEEDS.find(({ name }) => name === verb) ?? own();
}

export function deedWith({ name, does, done, shown, way }: Row, things: Item[]): Deed {
  const signs = things.length > 0 ? things : shown.split(' ').map(signOf);
  const names = signs.map(({ plural }) => plural).join(', ');
  return {
    does: does.replace('%', names.replace(/, ([^,]*)$/, ' and $1')),
    done,
    signs,
    ...(way && way !== 'once' && { way: way as Deed['way'] & string }),
    ...(WEARS[name] && { wears: WEARS[name] }),
  };
}

function signOf(word: string): Item {
  const [shape, color] = SIGNS[word] ?? [];
  return shape ? { name: word, plural: word, shape, color: color! } : item(word)!;
}
