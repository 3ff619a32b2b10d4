import type { Engine } from '../follows';
import type { Group, Settings } from '../settings';
import { crowdOf, groupsMeant, inThisGame, isHero } from '../wish/crowds';
import { isDanger } from '../wish/places';
import { builtName } from '../words/built';
import { COLORS, colorIn, nearestName } from '../words/colors';
import type { Look } from '../words/creatures';
import type { Item } from '../words/items';
import { nounIn } from '../words/noun';
import { said } from '../words/wordings';
import { keysOf } from './keys';
import { an, counted, goalOf, taskOf, those, whatItIs, whoOneIs } from './talk';
import { dangersOf, lengthOf, NO_HEARTS, whatIsCounted, whereItEnds } from './this-game';

// Who and what is in the open game, how many they are, and where: for whoever asks.

type Groups = Group<Look | Item>[];

/** "You are a cat, and there are 15 stars and 2 ghosts." */
export function whoIsThere({ HERO, ITEMS, ENEMIES, FRIENDS }: Settings): string {
  const others: Groups = [...ITEMS, ...ENEMIES, ...FRIENDS];
  return `${whoOneIs(HERO)}${others.length > 0 ? `, and ${thereAre(others)}` : ''}.`;
}

/** "there are 15 stars and 2 ghosts" */
function thereAre(groups: Groups): string {
  const isOne = groups[0]!.count === 1;
  return `there ${isOne ? 'is' : 'are'} ${groups.map(counted).join(' and ')}`;
}

const sentence = (text: string) => `${text[0]!.toUpperCase()}${text.slice(1)}`;

/** "how many animals are there", where one heals dogs and cats */
const ANYBODY = /^(?:next )?(?:animal|patient|customer|guest)s?$/;

/** Those of the game that the player calls so. */
function calledSo(game: Settings, name: string): Groups {
  if (ANYBODY.test(name) && game.ITEMS.some(({ deed }) => deed)) return game.ITEMS;
  const noun = inThisGame(game, nounIn(name));
  const crowd = noun && crowdOf(game, noun);
  return crowd ? groupsMeant(game, crowd, noun) : [];
}

/** Those of whom a question speaks. Any thing may be meant by "the red thing". */
export const spokenOf = (game: Settings, text: string) =>
  text
    .replace(/\bthings?\b/, '')
    .split(' ')
    .flatMap((word) => calledSo(game, word));

export const isHeroCalled = (game: Settings, name: string) => {
  const noun = nounIn(name);
  // "where is the boat", with the hero in it
  const isAboard = name !== '' && whoOneIs(game.HERO).endsWith(` ${name}`);
  return isAboard || (noun !== null && isHero(game, noun));
};

/** "how many laps are there": what is counted in the length of a game. */
export const COUNTED = {
  jump: said('platforms?|jumps?|steps?|islands?|clouds?'),
  collect: said('metres?'),
  race: said('laps?|rounds?'),
  shoot: said('waves?|rounds?'),
  maze: said('cells?|rooms?|corners?'),
  ball: said('goals?|points?|baskets?|times|rounds?'),
};

const NEEDED: Partial<Record<Settings['KIND'], string>> = {
  collect: ' You need them all.',
  maze: ' You need them all, and then the golden gate opens.',
  jump: ' You can win without them, too.',
  shoot: ' You can win without them, too.',
  race: ' They make you faster for a moment.',
};

/** "There are 15 fish. You need them all." */
export function tellOf(game: Settings, groups: Groups): string {
  const areItems = game.ITEMS.some((each) => each === groups[0]);
  const needed = (areItems && NEEDED[game.KIND]) || '';
  const isOne = groups.length === 1 && groups[0]!.count === 1;
  return `${sentence(thereAre(groups))}.${isOne ? needed.replace(/them( all)?/, 'it').replace('They make', 'It makes') : needed}`;
}

/** "how many fish are left" */
export function howMany(game: Settings, _: Engine, text: string): string {
  const { KIND, HEARTS, ITEMS, DANGER } = game;
  if (/\b(?:hearts?|li[fv]es?|health|tries)\b/.test(text))
    return KIND === 'race' ? NO_HEARTS : `You have ${HEARTS} hearts.`;
  if (/\b(?:seconds?|minutes?|times? can)\b/.test(text)) return '';
  const [, name = ''] = /\bhow (?:many|much) (?:more |of the |of )?(\w+)/.exec(text) ?? [];
  const named = calledSo(game, name);
  const isFriend = game.FRIENDS.some((each) => each === named[0]);
  if (!isFriend && /\b(?:do i have|have i|did i|i have)\b(?! to)/.test(text))
    // "how many arrows do i have"
    return ` ${game.WEAPON.does} `.includes(` ${name} `)
      ? `You never run out of ${name}.`
      : whatIsCounted(game);
  if (game.TARGET === 'pins' && name === 'pins') return 'There are 10 pins.';
  if (COUNTED[KIND].test(text) || (DANGER.shape && text.includes(DANGER.name)))
    return lengthOf(game);
  if (named.length > 0) return tellOf(game, named);
  if (/^how (?:far|big|high)\b/.test(text)) return lengthOf(game);
  // "how many laps is it", where nobody races
  if (/^(?:laps|waves|goals|platforms)$/.test(name))
    return `There are no ${name} here. ${goalOf(game)}`;
  if (nounIn(name)?.creature || !/\b(?:need|have to|win|left|missing|still|more)\b/.test(text))
    return '';
  return NEEDED[KIND] && KIND !== 'shoot' ? tellOf(game, ITEMS) : lengthOf(game);
}

/** Where those are who are to be found, and those who are in the way. */
const PLACES: Record<Settings['KIND'], Record<'ITEMS' | 'ENEMIES', string>> = {
  jump: { ITEMS: ' on the platforms', ENEMIES: ' on the big platforms' },
  collect: { ITEMS: '', ENEMIES: '' },
  race: { ITEMS: ' on the road', ENEMIES: ' on the road with you' },
  shoot: { ITEMS: '', ENEMIES: ' at first, and they come from all sides' },
  maze: { ITEMS: ' in the maze', ENEMIES: ' in the maze' },
  ball: { ITEMS: ' before you', ENEMIES: ' on the other side' },
};

/** To whom an arrow leads. */
const SHOWN: Partial<Record<Settings['KIND'], 'ITEMS' | 'ENEMIES'>> = {
  collect: 'ITEMS',
  shoot: 'ENEMIES',
};

/** "where are the last two fish hiding": the fish. */
function askedFor(text: string): string {
  return text
    .replace(
      /^.*?\b(?:where|(?:cant|dont) (?:find|see))\b|^.*?\b(?:is|are) (?=there\b)|^when\b/,
      '',
    )
    .replace(
      /^(?: ?\b(?:is|are|did|do|does|will|can|could|would|should|might|look|has|have|there|i|we|you|find|get|see|really|still|also|already|even|an?|any|some|all|the|my|his|her|our|your|their|this|that|these|those|more|enough|last|rest|of)\b)+/,
      '',
    )
    .replace(
      / ?\b(?:is|are|that|who|which|in|under|behind|near|to|for|here|there|now|at|on|from|must|should|have|live|stay|start|go|gone|com\w+|hid\w+|i|you|he|she|it|they|we|when|if|so|and|or|because|did|do|after|yet|still|left|too|somewhere|anywhere)\b.*/,
      '',
    )
    .trim();
}

export const END = said('end|finish|goal|exit|way out|gate|door');

/** "which one is me" */
export const whereOneIs = ({ HERO }: Settings) =>
  `${whoOneIs(HERO)}, in the middle of the picture.`;

/** "where is the farmer": there is none, or one is told where to look. */
export function whereIs(game: Settings, engine: Engine, text: string): string {
  const name = askedFor(text);
  if (END.test(text)) return whereItEnds(game, engine);
  const whole = calledSo(game, name);
  const groups = whole.length > 0 ? whole : spokenOf(game, name);
  if (/\bam i\b/.test(text) || (groups.length === 0 && isHeroCalled(game, name)))
    return whereOneIs(game);
  if (groups.length === 0) return name ? isThere(game, engine, text) : '';
  const [first] = groups;
  const isOneOf = (all: Groups) => all.some((each) => each === first);
  if (isOneOf(game.FRIENDS)) return `${sentence(thereAre(groups))} right behind you.`;
  const isOnStreet = game.DANGER.name === 'traffic' && isOneOf(game.ENEMIES);
  const place = isOnStreet
    ? ' on the road, and they come from both sides'
    : PLACES[game.KIND][isOneOf(game.ITEMS) ? 'ITEMS' : 'ENEMIES'];
  const waits = game.ITEMS.some((each) => each === first && each.deed);
  const isShown = engine === '3d' && isOneOf(game[SHOWN[game.KIND] ?? 'FRIENDS']);
  const how = waits
    ? 'Whoever still waits for you has a white bubble above.'
    : isShown
      ? 'An arrow shows the way when you find nothing for a while.'
      : 'Look around!';
  return `${sentence(thereAre(groups))}${place}. ${how} Try “add a map”.`;
}

const SAYS_NOTHING =
  /^(?:(?:some|any|every)\w+\b.*|beginning|way\b.*|time\b.*|clock|reason|race|more|than\b.*)$/;
/** What may stand there to be looked at. */
const SCENERY =
  /^(?:tree|bush|flower|plant|cloud|star|hill|mountain|rock|stone|fence|wall|road|flag|shadow|light|cactus|palm)(?:s|es)?$/;

/** "evil sharks", "blue birds", "sea horses": those who are there. */
function isSaidOf(how: string, { ENEMIES, FRIENDS }: Settings, groups: Groups): boolean {
  const color = colorIn(how);
  return groups.some((each) => {
    const own = 'coat' in each && each.coat ? each.coat : each.color;
    return (
      `${each.name} ${each.plural}`.includes(how) ||
      (color && COLORS[nearestName(own)] === COLORS[color]) ||
      (ENEMIES.some((foe) => foe === each) &&
        /^(?:bad|evil|mean|dangerous|scary|angry)$/.test(how)) ||
      (FRIENDS.some((friend) => friend === each) && /^(?:good|nice|friendly|kind)$/.test(how))
    );
  });
}

/** "is there a boss" */
export function isThere(game: Settings, engine: Engine, text: string): string {
  // "is there something to collect"
  if (/\b(?:some|any)thing\b/.test(text))
    return END.test(text) ? whereItEnds(game, engine) : whoIsThere(game);
  const name = askedFor(text).replace(/^other /, '');
  const noun = nounIn(name);
  // "where does this lady want to go"
  if (!name || SAYS_NOTHING.test(name) || / \w+ /.test(name)) return '';
  if (END.test(name)) return whereItEnds(game, engine);
  if (name === 'boss' && game.KIND === 'shoot' && /^[23]d$/.test(engine))
    return 'Yes, it comes with the last wave.';
  if (name === 'map')
    return game.PIECES.some((piece) => piece.name === 'map')
      ? 'Yes, in the corner of the screen.'
      : 'There is no map yet. Try “add a map”.';
  if (game.WEAPON.held === name) return `Yes, you have ${an(name)}.`;
  const groups = calledSo(game, name);
  const built = builtName(name);
  const [, how, rest] = /^(\w+) (\w+)$/.exec(name) ?? [];
  // "are there golden apples", where they are red
  if (groups.length > 0 && how && !isSaidOf(how, game, groups))
    return `There ${/[^su]s$|^people$/.test(rest!) ? 'are' : 'is'} no ${name} here, but ${thereAre(groups)}.`;
  // "are there coins", where one collects flowers
  const isOther = /^coins?$/.test(name) && groups.every((each) => !each.plural.includes('coin'));
  if (groups.length > 0 && isOther) return `There are no coins here, but ${thereAre(groups)}.`;
  if (groups.length > 0) return `Yes, ${thereAre(groups)}.`;
  if (built && game.BUILT.includes(built))
    return `Yes, there ${/[^su]s$/.test(name) ? `are ${name}` : `is ${an(name)}`}: look around!`;
  const isFeared = dangersOf(game).includes(` ${game.DANGER.name}`) || game.DANGER.shape;
  if (isFeared && noun && (noun.danger === game.DANGER.name || isDanger(game, noun)))
    return `Yes, watch out for the ${game.DANGER.name}!`;
  if (noun?.part === 'enemy') return 'Nobody is after you here. Try “add 2 enemies”.';
  if (isHeroCalled(game, name)) return whoIsThere(game);
  const { does, held } = game.WEAPON;
  if (does && new RegExp(`\\b${name}\\b`).test(`${does} ${held}`))
    return keysOf(game, engine, 'shoot');
  // "where is the moon", to which one would fly
  if (name === 'moon') return `Nobody gets to the moon here. ${goalOf(game)}`;
  // Of the sky, the weather and clothes nobody can say that they are not there.
  if (noun?.part || noun?.world || noun?.cloth || SCENERY.test(name)) return '';
  const { way } =
    game.ITEMS.find(({ deed }) => deed?.does.replaceAll(' ', '').includes(name.replaceAll(' ', '')))
      ?.deed ?? {};
  if (way === 'brings')
    return `You get ${name.replace('icecream', 'ice cream')} at the stand: walk up to it.`;
  // "where are the worms", that the birds want
  if (/^where/.test(text) && game.ITEMS.some(({ deed }) => deed?.way === 'brings'))
    return `There is no ${name} here, but all that they want lies on the stand: walk up to it.`.replace(
      /is no (\w*[^su]s )/,
      'are no $1',
    );
  const isMany = /[^su]s$/.test(name);
  // "is there water"
  const one = text.includes(`there ${name}`) ? name : an(name);
  return `There ${isMany ? 'are' : 'is'} no ${name} in this game. Try “add ${isMany ? name : one}”.`;
}

const HUNTS =
  /\b(?:chas|hunt|fight|follow|attack|catch|kill|eats|goalie|goalkeeper|(?:after|behind|next to|near|beside) me|bad|evil|mean|enem|against|other)/;
const HELPS = /\b(?:help|friend|team|with me|goes along|comes along)/;

/** "who is the blue one", "who chases me": those who are meant, and what they are to the hero. */
export function whoIs(game: Settings, engine: Engine, text: string): string {
  const { HERO, ENEMIES, FRIENDS, ITEMS, KIND } = game;
  const color = colorIn(text);
  const isMeant = ({ name, plural, coat, color: own }: Look | Item) =>
    color
      ? COLORS[nearestName(coat ?? own)] === COLORS[color]
      : [name, plural].some((each) => ` ${text} `.includes(` ${each} `));
  const foes = HUNTS.test(text) ? ENEMIES : ENEMIES.filter(isMeant);
  const friends = FRIENDS.filter(isMeant);
  const items = ITEMS.filter(isMeant);
  const told = [
    isMeant(HERO) && `${whoOneIs(HERO)}.`,
    foes.length > 0 &&
      (/^(?:race|ball)$/.test(KIND)
        ? `You play against ${those(foes)}.`
        : `Watch out for ${those(foes)}!`),
    friends.length > 0 && `You have friends with you: ${those(friends)}.`,
    items.length > 0 && `${taskOf(items, 'collect')}!`,
  ].filter(Boolean);
  if (told.length > 0) return told.join(' ');
  // "who is the thief", where there is none
  const [, absent = ''] = /^who is (?:the|my) (\w+)$/.exec(text) ?? [];
  if (nounIn(absent)?.creature || absent === 'boss')
    return isThere(game, engine, `is there a ${absent}`);
  // "what does the red thing do"
  if (color === 'red' && KIND !== 'race' && game.HEARTS > 0)
    return `The red hearts at the top are your lives: you have ${game.HEARTS}.`;
  if (color) return `Nobody is ${color} here. ${whoIsThere(game)}`;
  if (HELPS.test(text))
    return FRIENDS.length > 0
      ? `You have friends with you: ${those(FRIENDS)}.`
      : 'Nobody yet. Try “add a friend”.';
  if (HUNTS.test(text)) return `Nobody! ${whoIsThere(game)}`;
  return /\bi\b/.test(text) ? whoAndWhat(game) : whoIsThere(game);
}

/** What the game is, and whose name it has. */
export const whoAndWhat = (game: Settings) =>
  `This game is called ${game.TITLE}. ${whatItIs(game)}`;
