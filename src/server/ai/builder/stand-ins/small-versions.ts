import { an } from '../replies/talk';
import { ideaIn, invent, isUnderstood, kindOf } from '../wish';
import type { Named } from '../wish/first/idea';
import { activityIn } from '../words/activities';
import { type Look, pluralOf } from '../words/creatures';
import { nounIn } from '../words/noun';
import { isMadeByOthers } from '../words/other-games';
import { themeIn } from '../words/themes';
import { offeredIdea } from './offered-ideas';

/** What children ask for again and again, and the game that comes nearest. */
const SMALL_VERSIONS: [asked: RegExp, game: string][] = [
  [
    /^(?:let me |i want to )?mak(?:e|ing) (?:an? |some |the |my |your |our )?(?:own )?(pizza|burger|hamburger|sandwich|cake|cupcake|cookie|ice cream|muffin|pancake|donut|sushi|salad|lemonade|juice|popcorn|soup)s?$/i,
    'a chef that collects 12 $1',
  ],
  [
    /^(?!.*\brac(?:e|ing)\b).*\bthrow(?:s|ing)? snow ?balls?\b/i,
    'a penguin that zaps snowmen in the snow',
  ],
  [/\bhide and seek\b/i, 'a boy that looks for 6 cats in a maze'],
  [/\bsnow ?(?:ball )?(?:fight|war|battle)/i, 'a penguin that zaps snowmen in the snow'],
  [
    /\b(?:(?:pillow|food|cake|pie|water) fights?|water (?:balloon|gun|pistol)s?|squirt guns?|nerf|paintball|laser tag)\b/i,
    'a girl that zaps clowns, blue zaps',
  ],
  [/\btrick or treat/i, 'a witch that collects 15 candies at night'],
  [
    /\b(?:prison|jail) (?:escape|break)|\bescape (?:from )?(?:the |a )?(?:prison|jail)/i,
    'a thief that looks for keys in a maze and runs away from police',
  ],
  [
    /\bescape (?:from )?(?:the |a |my )?school|\bschool escape/i,
    'a boy that looks for keys in a maze and runs away from a teacher',
  ],
  [
    /\bescape (?:room|the room|the house)|\bescape from (?:a|the) (?:house|room|castle)/i,
    'a girl that looks for 5 keys in a maze',
  ],
  [
    /^(?:a |the )?fire ?(?:truck|engine)s?(?: game)?$/i,
    'a firefighter kart race against 3 bears, a red kart',
  ],
  [
    /^(?:make |make me |i want )?(?:a |the |my |your )*(?:own )?farm(?: game| (?:with|and) (?:a |my )?(?:tractors?|animals?))*$/i,
    'a farmer with 2 cows and 2 chickens that collects carrots',
  ],
  [
    /\bcat and (?:one (?:is|plays) )?(?:an? |the )?mouse\b(?! (?:are|live|who|that)\b)/i,
    'a mouse that looks for cheese in a maze with a cat',
  ],
  [
    /\bmilk(?:s|ing)? (?:the |my |some |all )*cows?\b/i,
    'a farmer with 3 cows that collects 12 milk',
  ],
  [/^(?:a |the )?snakes?(?: game)?$/i, 'a snake that collects 20 apples'],
];

/** Water against flames. */
const FIRES = 'a firefighter that zaps 5 flames, blue zaps';

/** What drives on a road, or at least on the ground. */
const VEHICLES =
  /\b(?:ambulances?|diggers?|excavators?|tractors?|bus(?:es)?|(?:(?:monster|garbage|big|dump) )?trucks?|lorr(?:y|ies)|vans?|(?:race|racing|sports?|bumper|fast) ?cars?|drift\w*|go-?karts?|(?:motor ?|dirt )?bikes?|motor ?cycles?|scooters?|vehicles?|cars?)\b/i;

/**
 * What comes closest to a wish of which only the thing or the animal is known: "ice cream shop" is a chef
 * who collects ice creams. `{thing}` and `{animal}` stand for what the child named.
 */
const NEAR: [asked: RegExp, game: string, isIt?: 'as asked'][] = [
  [
    /\b(?:^(?:an? |the |my )?ice cream (?:truck|van)|shop|store|stand|market|cafe|restaurant|bakery|factory|food truck|cook(?:s|ing)?|bak(?:e|es|ing)|sell(?:s|ing)?|serv(?:e|es|ing))\b/i,
    'a chef that collects 12 {thing}',
  ],
  [
    /\b(?:grow(?:s|ing)?(?= [a-z])|plant(?:s|ing)?(?= [a-z])|(?<!\b(?:the|in|under|of|over|is) )water(?:s|ing)?(?= (?:the |my |your |some )*\w+s\b)|farm(?:s|ing)?)\b/i,
    'a farmer that collects 15 {thing}',
  ],
  [/\b(?:pack(?:s|ing)?|deliver(?:s|y|ing)?)\b/i, 'a fox that collects 15 {thing}'],
  [/\b(?:shop|store|cafe|shelter|sanctuary|zoo|vet|hospital)\b/i, 'a girl that catches 5 {animal}'],
  [
    /\b(?:feed(?:s|ing)?|(?:tak(?:e|es|ing) )?care(?: of)?|pets?|wash(?:es|ing)?|brush(?:es|ing)?|comb(?:s|ing)?|walk(?:ing)?(?= (?:the|my|an?|some|your) )|training|train(?= (?:the|my|an?|some|your) ))\b/i,
    'a girl with her pet {animal} that collects 12 treats, calm',
  ],
  [/\bfishing\b/i, 'a bear that catches 12 fish', 'as asked'],
  [/\bgardening\b/i, 'a gardener that collects 12 flowers, calm', 'as asked'],
  [/\bshopping\b/i, 'a girl that collects 12 toys, calm'],
  [
    /\b(?:floating|flying|sky) (?:islands?|castles?|city|world)\b|\bislands? in the sky\b/i,
    'a girl that jumps over clouds',
    'as asked',
  ],
  [
    /\b(?:swim\w*|div(?:e|ing)) with\b/i,
    'a diver with 3 {animal} that collects 12 pearls underwater',
    'as asked',
  ],
  [VEHICLES, 'a fox kart race against 3 bears'],
  [/\bzoo\b/i, 'a girl that catches 5 lions and 5 elephants'],
  [/\bwhack/i, 'a farmer that zaps {animal}', 'as asked'],
  [
    /\b(?:put\w* out (?:the )?fires?|fire ?(?:fight\w*|m[ae]n|trucks?|engines?))\b/i,
    FIRES,
    'as asked',
  ],
  [
    /\b(?:volcano(?:e?s)?|erupt\w*|explo\w+)\b/i,
    'a boy that jumps over lava on a volcano',
    'as asked',
  ],
  [/\b(?:flood|tsunami)\b/i, 'a boy that jumps over water', 'as asked'],
  [/\b(?:aquarium|fish tank)\b/i, 'a fish that collects 12 pearls underwater', 'as asked'],
  [/\b(?:swim\w*|pool|div(?:e|ing))\b/i, 'an otter that collects 12 balls underwater', 'as asked'],
  [
    /\btrampolin(?:e|es|ing)\b/i,
    'a frog that jumps over water with a trampoline and jumps higher',
    'as asked',
  ],
  [/\bjet ?packs?\b/i, 'an astronaut that jumps over clouds and jumps higher'],
  [
    /(?<!\brac(?:e|ing)\b.*)\b(?:rockets?|space ?ships?)\b(?!.*\brac(?:e|ing)\b)/i,
    'an astronaut that jumps over clouds in space and collects moons',
  ],
  [
    /\b(?:scar(?:y|iest)|spook(?:y|iest)|creep(?:y|iest)|horror|haunted)\b/i,
    'a boy that looks for candies in a maze with ghosts at night',
    'as asked',
  ],
];

/** Who steers what no game has: a rocket that dodges asteroids is an astronaut who does. */
const STEERED: [what: RegExp, by: string][] = [
  [
    /(?<!\b(?:from|in|into|inside|on|of|with|against|build|make) (?:an? |the |my )?)\b(?:(?:an?|the|my) )?(?:space )?(?:rockets?|spaceships?)(?: ship)?\b/i,
    'an astronaut',
  ],
  [
    /(?<!\b(?:from|in|into|inside|on|of|with|against|build|make) (?:an? |the |my )?)\b(?:(?:an?|the|my) )?submarines?\b/i,
    'a diver',
  ],
  [/\b(?:(?:an?|the|my) )?(?:rescue )?helicopters?\b(?= [a-z]+ [a-z])/i, 'a superhero'],
];

/** Words round a subject that ask for nothing more. */
const ASIDE =
  /\b(?:an?|the|my|i|you|we|me|want|wanna|make|play|game|games|simulator|drivers?|drives?|driving|rides?|riding|crazy|epic|extreme|ultimate|mega|turbo|cute|little|race|racing|run|with|and|in|on|to|at|of|where|that|is|are|can|please|cool|fun|big|fast|good|food|birthday|go|goes|going|moon|space|down|fly|flying|like|about|some|something|for|but|not|too|so|very|really|super|house|mansion|castle|forest|hotel|one|around|build|own|your|world|day|he|she|likes?|loves?|ever|most|calm|peaceful|relaxing|quiet|cozy)\b/gi;

/** What else may be said of a drive: streets with cars and houses are there. */
export const ROAD =
  /\b(?:cars?|city|town|streets?|roads?|traffic|hospital|school|kids?|children|people|passengers?|pick|up|night|neon|lights?|sirens?|houses?|rea?ll?y|fast|quick\w*|must|away|through|other|have|move|out|way|from|were|open|mud(?:dy)?|dirt|sand|world|simulator|drift\w*|as|be|takes?|taking|bring\w*|on (?:the|a|my) farm|field|mountains?|hills?)\b/gi;

/** Whether a wish is about this subject and nothing besides. */
export function isOnlyAbout(asked: RegExp, wish: string, aside = ASIDE): boolean {
  const rest = wish
    .replace(new RegExp(asked.source, 'gi'), ' ')
    .replace(ASIDE, ' ')
    .replace(aside, ' ');
  return !/\p{L}/u.test(rest);
}

/** A longer wish says more than one thing or animal. */
const LONGEST_NEAR = 120;
const LONGEST_FILLED = 80;

export interface Near {
  game: string;
  /** What of the wish is not in it, in the child's own words; empty when it is what was asked for. */
  instead: string;
}

/** With more words that are not known, a wish tells a story of which this is only a part. */
const MOST_MISSED = 4;

/** A game with the thing or the animal of a wish that is not understood as a whole. */
export function nearVersion(wish: string): Near | undefined {
  if (wish.length > LONGEST_NEAR || isUnderstood(wish) || invent(wish).isUnclear) return undefined;
  // Collecting footballs is no football.
  if (activityIn(wish.replace(/\bsimulator\b/i, ''))) return undefined;
  const { named, missed } = ideaIn(wish);
  if (missed.length > MOST_MISSED) return undefined;
  for (const [asked, near, isIt] of NEAR) {
    const found = asked.exec(wish);
    if (!found || isDoneByOthers(wish, found, named, near)) continue;
    const others = missed.filter((word) => !found[0].toLowerCase().includes(word));
    const isLong =
      wish.length > LONGEST_FILLED || others.length > (near.includes('{thing}') ? 1 : 0);
    if (near.includes('{') && isLong) continue;
    const game = near.includes('{')
      ? filledIn(near, wish, found, named)
      : withHero(near, wish, asked, named);
    // Nobody collects trees.
    if (game && (!near.includes('{') || isUnderstood(game)))
      return { game, instead: isIt || game.includes(`${found[0]} `) ? '' : found[0] };
  }
  return steered(wish);
}

/** Only where one hears what there is to do. */
function steered(wish: string): Near | undefined {
  for (const [what, by] of STEERED) {
    const found = what.exec(wish)?.[0];
    const game = wish.replace(what, by);
    const { relation } = ideaIn(game).named.find(({ relation }) => DEED.test(relation ?? '')) ?? {};
    if (found && (relation || kindOf(game)) && isUnderstood(game))
      return { game, instead: found.replace(/^(?:an?|the|my) /i, '') };
  }
  return undefined;
}

const DEED = /^(?:find|flee|fight)$/;

/** "the pig washes the dishes": nobody takes care of the pig. "grandma bakes, and I steal the cookies": I am not her. */
function isDoneByOthers(
  wish: string,
  { 0: verb, index }: RegExpExecArray,
  named: Named[],
  near: string,
): boolean {
  const before = wish.slice(0, index).toLowerCase();
  const isTheirs =
    /s$/i.test(verb) && named.some((each) => each.creature && before.includes(each.word));
  const isMine = /\b(?:i|you|we)\b/i.test(wish.slice(index));
  return isTheirs && (isMine || !near.includes('{thing}'));
}

/** The named animals, or the thing, in a game that is about them. */
function filledIn(
  near: string,
  wish: string,
  { 0: verb, index }: RegExpExecArray,
  named: Named[],
): string | undefined {
  const fled = named.find(({ creature, relation }) => creature && relation === 'flee');
  const animals = named.flatMap((each) =>
    each.creature && !each.creature.coat && each !== fled ? [each.creature] : [],
  );
  if (near.includes('{animal}')) {
    // "train your monster and fight others" is more than that.
    if (named.some(({ relation }) => relation === 'fight')) return undefined;
    const all = animals.slice(0, 2).map(({ plural }) => plural);
    const [pet] = animals;
    const isPet = pet && isCaredFor(pet, wish.slice(0, index), wish.slice(index + verb.length));
    const name = near.includes('pet {animal}') ? isPet && pet.name : all.join(' and 5 ');
    const food = named.find(({ item, creature: who, word }) => item && !who && word !== name)?.item;
    const game = food ? near.replace('treats', food.name) : near;
    const carer = heroOf(named)?.creature;
    const played = carer?.coat ? game.replace(/^a girl/, an(carer.name)) : game;
    const away = fled && !near.includes('calm') ? ` and runs away from ${fled.word}` : '';
    return name ? played.replace('{animal}', name) + away : undefined;
  }
  // Customers come to a shop, but its cook is who one plays.
  const who = heroOf(named)?.creature;
  const thing = thingOf(wish.slice(index + verb.length), named);
  if (!thing || thing === who?.name) return undefined;
  const cook = FOOD.test(thing) ? near : near.replace('a chef', 'a girl');
  const game = (who ? near.replace(/^a \w+/, an(who.name)) : cook).replace('{thing}', thing);
  const foes = named.find(({ hunts }) => hunts);
  if (foes) return `${game} and runs away from ${foes.word}`;
  const guests = named.find(({ creature, isOne }) => creature && !creature.coat && !isOne);
  const nice = guests?.mood === 'nice' ? 'friendly ' : '';
  return guests ? `${game}, with 3 ${nice}${guests.word}` : game;
}

const FOOD =
  /food|cream|cake|cook|candy|pizza|burger|sandwich|donut|muffin|juice|lemonade|milk|coffee|popcorn|cheese|honey|soup|bread|fruit|egg|vegetable|sushi|pancake|salad|taco|noodle/;

/** "ride the waves and dodge sharks": the sharks are no pets. */
function isCaredFor({ name }: Look, before: string, behind: string): boolean {
  const isNext = new RegExp(`^(?: [a-z]+){0,3}? ${name}`, 'i').test(behind);
  return isNext || before.toLowerCase().includes(name);
}

/** "fishing with grandpa": a wish about that and nothing besides, but for who does it. */
function withHero(near: string, wish: string, asked: RegExp, named: Named[]): string | undefined {
  const hero = heroOf(named) ?? named.find(({ creature, relation }) => creature && !relation);
  const rest = hero ? wish.replace(new RegExp(`\\b${hero.word}s?\\b`, 'gi'), ' ') : wish;
  const isAll = near === FIRES || isOnlyAbout(asked, rest, asked === VEHICLES ? ROAD : undefined);
  if (!isAll) return undefined;
  return hero?.creature && near !== FIRES ? near.replace(/^an? \w+/, an(hero.creature.name)) : near;
}

function heroOf(named: Named[]): Named | undefined {
  return named.find(({ creature, isOne, relation }) => creature && isOne && relation !== 'to');
}

/** "grow potatoes on the moon": what is grown stands behind the word. Else it is the first thing named. */
function thingOf(behind: string, named: Named[]): string {
  const next =
    /^(?: (?:the|my|your|some|a|an|lots|of|many|big|little|fresh|yummy|\w+ing))* ([a-z]+)/i.exec(
      behind,
    )?.[1];
  const noun = next ? nounIn(next.toLowerCase()) : null;
  if (noun?.item) return noun.item.name;
  const isUnknownThing =
    noun && !noun.part && !noun.creature && !noun.world && /[^s]s$/.test(noun.word);
  if (isUnknownThing) return noun.word;
  return named.find(({ item, relation }) => item && relation !== 'in')?.item?.name ?? '';
}

/** What this builder makes of an idea of the application, or of what many children ask for. */
export function smallVersion(wish: string): string | undefined {
  const offered = offeredIdea(wish);
  if (offered) return offered;
  for (const [asked, game] of SMALL_VERSIONS) {
    const found = asked.exec(wish);
    if (found) return game.replace('$1', found[1] ?? '');
  }
  return themeGame(wish);
}

/** "can it be about christmas": a wish that names a holiday or a place, and nothing besides. */
function themeGame(wish: string): string | undefined {
  const theme = themeIn(wish);
  const rest = wish
    .replace(theme?.said ?? '', ' ')
    .replace(/\b(?:party|time|adventure|first)\b/gi, ' ');
  if (!theme || kindOf(rest) || activityIn(wish) || isMadeByOthers(wish)) return undefined;
  const { named, missed, extra, late } = ideaIn(rest);
  const isMore = named.some(
    ({ part, world }) => !world && !/^(?:day|game|world)$/.test(part ?? ''),
  );
  if (isMore || missed.length + extra.length + late.length > 0) return undefined;
  const { who, thing, foe, where = '', isFight } = theme;
  const [hero = ''] = who.split(' ');
  if (isFight) return `${an(hero)} that zaps ${pluralOf(foe)}`;
  return `${an(hero)} that collects 12 ${pluralOf(thing)} and runs away from ${pluralOf(foe)} ${where}`.trim();
}
