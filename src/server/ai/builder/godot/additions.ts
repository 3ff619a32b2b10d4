import { an } from '../replies/talk';
import { template, templateNames } from '../templates';
import type { Ask } from '../wish/asks';
import { lookOf } from '../wish/looks';
import { THEM } from '../wish/patterns';
import { growsLeaves } from '../wish/places';
import { builtName } from '../words/built';
import { creature, type Look } from '../words/creatures';
import type { Item } from '../words/items';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { notThat, pieceName, READY_PIECES } from '../words/ready-pieces';
import { HAS_FOES, isMeant, piecesIn } from './pieces';

/** What a ready piece brings into a game. */
export interface Addition {
  said: string;
  /** The recipe to install. */
  recipe?: string;
  /** The script that is put to work, where it is not the recipe itself; without any only `lines` are added. */
  script?: string;
  /** Lines of GDScript; `it` is the new piece. */
  lines?: string[];
  /** A new one takes the place of the one before. */
  single?: boolean;
  /** Lines of the game that would undo it. */
  drops?: RegExp;
  /** How many come; one, when nothing is said. */
  count?: number;
  /** Where each of them looks for free ground; `parts/newcomers.gd` tells what the numbers mean. */
  places?: string[];
}

const weather = (kind: string, said: string): Addition => ({
  said,
  recipe: 'weather',
  single: true,
  lines: [`it.kind = "${kind}"`],
});
const hour = (start: string, said: string): Addition => ({
  said,
  recipe: 'day_night',
  single: true,
  lines: [`it.start_hour = ${start}`, 'it.day_length = 100000.0', 'it.night_darkness = 0.6'],
});

const NIGHT = hour('23.0', 'It is night now.');
const DAY: Addition = {
  ...hour('12.0', 'It is day now.'),
  // Some games begin in the moonlight.
  drops: /^\t(?:# Moonlight.*|\$Sun\..*|var night: Environment.*|night\..*)\n/gm,
};
/** What the sky can be, by the part of a game that a word for it means. */
const SKIES: Record<string, Addition> = {
  night: NIGHT,
  day: DAY,
  sunset: hour('17.6', 'The sun goes down now.'),
  snow: weather('snow', 'It snows now.'),
  rain: weather('rain', 'It rains now.'),
  storm: weather('storm', 'There is a storm now.'),
};
const WINGS: Addition = {
  said: 'You have wings now: hold Space to fly.',
  script: 'parts/wings',
  single: true,
};
/** What the game as a whole can be, and the player in it. */
const GRADES: Record<string, Addition> = {
  darker: NIGHT,
  brighter: DAY,
  nicer: DAY,
  scarier: NIGHT,
  faster: { said: 'You are faster now.', lines: ['player.speed_multiplier *= 1.4'] },
  slower: { said: 'You are slower now.', lines: ['player.speed_multiplier *= 0.7'] },
  higher: { said: 'You jump higher now.', lines: ['player.jump_multiplier *= 1.3'] },
  lower: { said: 'You do not jump so high now.', lines: ['player.jump_multiplier *= 0.77'] },
  easier: {
    said: 'It is easier now: you run faster and jump higher.',
    lines: ['player.speed_multiplier *= 1.15', 'player.jump_multiplier *= 1.15'],
  },
};

/** Where ready pieces stand that are no part of the player or the sky. */
const PLACES: Record<string, string> = {
  sports_car: '6.0, 105.0, 2.0',
  boost_pad: '6.0, 45.0, 2.0',
};
/** It lies right ahead, where in a race the road is. */
const JUMP_PAD: Addition = {
  said: 'A pad ahead of the start throws you up now, also in a car.',
  recipe: 'boost_pad',
  lines: ['it.name = "Ramp"', 'it.kind = "jump"'],
  places: ['16.0, 0.0, 2.0'],
};

/** The sky, or a sword, a car, a second jump: what games of this builder's own have, too. */
function readyPiece({ word, part, color }: Noun): Addition | null {
  const sky = /^storm/.test(word) ? 'storm' : word === 'winter' ? 'snow' : part;
  if (sky && SKIES[sky]) return SKIES[sky];
  if (/^(?:jump|ramp|jump ?(?:pad|ramp))s?$/.test(word)) return JUMP_PAD;
  const piece = READY_PIECES[pieceName(word) ?? ''];
  if (!piece) return null;
  const { said } = piece;
  const script = piece.script.replace('.gd', '');
  const options = {
    ...piece.options,
    ...(/^(?:taxi|jeep)$/.test(word) && { style: word }),
  };
  const isOwn = script.startsWith('parts/');
  // A map or a shop asks for what only the rules of this builder's own games know.
  if (isOwn && template('godot', '3d', piece.script).includes('get_parent()')) return null;
  return {
    said: `${notThat(word)}${said}`,
    ...(isOwn ? { script } : { recipe: script }),
    lines: [
      ...Object.entries(options).map(([name, value]) => `it.${name} = ${JSON.stringify(value)}`),
      ...(color && script === 'sports_car' ? [`it.color = Color("${color}")`] : []),
    ],
    ...(PLACES[script] ? { places: [PLACES[script]] } : { single: true }),
  };
}

export function sign(text: string): Addition {
  return {
    script: 'parts/sign',
    lines: [`it.text = ${JSON.stringify(text)}`],
    places: ['9.0, 30.0, 1.0, 0.0'],
    said: `A sign near the start says “${text}” now.`,
  };
}

export const MOST_COINS = 24;

/** For whoever asked for more of them. */
const whole = (wanted: number, most: number) => (wanted > most ? ' More do not fit in.' : '');

/** Coins, or what lies there in their place: `look` is the lines that say how that looks. */
export function coins(wanted: number, word = 'coins', look: string[] = [], more = ''): Addition {
  const count = Math.min(wanted, MOST_COINS);
  const places = Array.from({ length: count }, (_, i) => 75 + Math.round((i * 360) / count));
  const one = word.replace(/s$/, '');
  return {
    recipe: 'coin',
    lines: look,
    places: places.map((turn) => `8.0, ${turn}.0, 0.5, 1.0`),
    said:
      count === 1
        ? `One${more} ${one} lies at the start now.`
        : `${count}${more} ${word} lie round the start now.${whole(wanted, MOST_COINS)}`,
  };
}

/** With it, a touch of an enemy costs some health in place of the way back to the start. */
export const HEALTH: Addition = { said: '', recipe: 'health' };
/** Shows the health, and nothing that the game has already. */
export const HEALTH_BAR: Addition = {
  said: '',
  recipe: 'ui_kit',
  lines: ['it.show_coins = false', 'it.show_pause = false'],
};

export const COUNTER: Addition = { said: '', recipe: 'score_hud' };

/** Finds a place for the others. */
export const NEWCOMERS: Addition = { said: '', script: 'parts/newcomers' };

const MOST_ENEMIES = 6;
const MOST_FRIENDS = 5;

/** What a piece of a wish brings into a game; nothing for what no ready piece can do. */
export function additionsFor(ask: Ask, main = ''): Addition[] {
  switch (ask.act) {
    case 'add':
      return newcomers(ask.what, main);
    case 'swap':
      return newcomers(ask.into, main);
    case 'turn': {
      const into = nounIn(ask.into);
      const ready = into && readyPiece(into);
      return ready ? [ready] : [];
    }
    case 'remove':
    case 'dislike':
      // Without the night it is day.
      return ask.what.part === 'night' ? [DAY] : ask.what.part === 'day' ? [NIGHT] : [];
    case 'grade':
      return graded(ask, main);
    case 'mood':
      // "i want a cat pet", "the chickens should follow me", where none are yet
      return (ask.what.isOne && !ask.what.isThe) || (ask.comes && !isHere(ask.what, main))
        ? newcomers({ ...ask.what, mood: ask.mood }, main)
        : [];
    case 'wear':
      return ask.what.cloth?.[0] === 'wings' && ask.who.part === 'hero' ? [WINGS] : [];
    default:
      return [];
  }
}

const isHere = (noun: Noun, main: string) => piecesIn(main).some((piece) => isMeant(noun, piece));

function graded({ what, how }: Extract<Ask, { act: 'grade' }>, main: string): Addition[] {
  if (how === 'harder') return [enemies(creature('monster')!, 1)];
  // "a big dragon", "a big castle"
  const stands = builtName(what?.word ?? '') ?? growsLeaves({ WORLD: 'meadow' }, what?.word ?? '');
  if ((what?.creature || stands) && what?.isOne && !what.isThe) {
    const size = /^(?:bigger|smaller)$/.exec(how)?.[0];
    return newcomers({ ...what, ...(size && { size }) }, main);
  }
  // "a spooky kitchen", "make the room darker"
  const isPlace = /^(?:place|room|kitchen|farm|forest|plaza|street)$/.test(what?.word ?? '');
  const isWhole =
    isPlace || !what || (/^(?:hero|it|game)$/.test(what.part ?? '') && !THEM.test(what.word));
  const more = how === 'scarier' ? [weather('fog', 'There is fog now.')] : [];
  return isWhole && GRADES[how] ? [GRADES[how], ...more] : [];
}

const ANIMALS = ['bunny', 'fox', 'pig'];

function newcomers(noun: Noun, main: string): Addition[] {
  const { amount, part, word, purpose, creature: who } = noun;
  // Nobody is there to be caught in it, or only to look on.
  const hasNoPlace = purpose === 'watch' || (purpose === 'find' && who && !noun.item);
  // "3 lives" are nothing that lies about.
  if (amount === 'fewer' || hasNoPlace || part === 'hearts') return [];
  const ready = readyPiece(noun);
  if (ready) return [ready];
  if (word === 'animals') return ANIMALS.map((name) => friends(creature(name)!, 1));
  const usual = part === 'enemy' ? 'monster' : /^pets?$/.test(word) ? 'dog' : '';
  const look = noun.creature ? lookOf(noun) : creature(usual);
  const count = noun.count ?? (noun.isOne ? 1 : 3);
  // "i want a tiger", where all animals are pets
  const isPet = !noun.mood && main.includes('res://pet_sim.gd');
  if (look) {
    const comers = isHunter(noun) && !isPet ? enemies(look, count) : friends(look, count);
    const isMore = amount === 'more';
    return [isMore ? { ...comers, said: comers.said.replace(/^\d+/, '$& more') } : comers];
  }
  if (part === 'friend') return teammates(noun.count ?? 1, main);
  const built = builtName(word);
  if (built) return [buildings(built, word, count, noun.color)];
  const isMoney = /^(?:coin|money|gold)s?$/.test(word);
  const many = noun.count ?? (word === 'coin' || (noun.isOne && !isMoney) ? 1 : 8);
  // "palm trees"
  if (growsLeaves({ WORLD: 'meadow' }, word.split(' ').at(-1)!)) return [trees(many, noun.color)];
  if (isMoney) return [coins(many)];
  // Where nothing is yet, a wish for things to find is one for a whole game.
  return noun.item && piecesIn(main).length > 0
    ? [finds(noun.item, noun.color ?? noun.item.color, many)]
    : [];
}

/** Things of any other kind lie there as coins do, and count as such. */
function finds({ name, plural, shape }: Item, color: string, wanted: number): Addition {
  const look = [`it.thing = "${name}"`, `it.shape = "${shape}"`, `it.color = Color("${color}")`];
  const found = coins(wanted, wanted === 1 ? name : plural, look);
  return { ...found, script: 'parts/find' };
}

const MOST_TREES = 12;

/** Beside the start and behind it, as ahead there may be a road. */
function trees(wanted: number, color = ''): Addition {
  const count = Math.min(wanted, MOST_TREES);
  const place = (_: unknown, i: number) =>
    `${12 + (i % 3) * 5}.0, ${60 + ((i * 53) % 210)}.0, 1.5, 0.0`;
  return {
    script: 'parts/tree',
    lines: color ? [`it.color = Color("${color}")`] : [],
    places: Array.from({ length: count }, place),
    said:
      count === 1
        ? 'There is a tree near the start now.'
        : `${count} trees stand near the start now.`,
  };
}

/** A dragon comes along, unless the player wants it to hunt. */
function isHunter(noun: Noun): boolean {
  const isPet = !noun.mood && /^(?:dragon|slime)$/.test(noun.creature?.name ?? '');
  return isFoe(noun) && !isPet;
}

const named = ({ name }: Look) => name[0]!.toUpperCase() + name.slice(1);

function enemies(look: Look, wanted: number): Addition {
  const count = Math.min(wanted, MOST_ENEMIES);
  const [who, whom] =
    count === 1
      ? [`${an(look.name)} chases`, 'its head to beat it']
      : [`${count} ${look.plural} chase`, 'their heads to beat them'];
  return {
    recipe: 'enemy_chase',
    script: 'parts/monster',
    lines: [
      `it.enemy_name = "${named(look)}"`,
      `it.look = ${JSON.stringify({ ...look, mood: 'cross' })}`,
      // It comes from afar, and whoever runs gets away.
      'it.detect_range = 24.0',
      'it.speed = 3.0',
      // What it would drop counts where one has to find all coins.
      'it.drop_coin = false',
      ...(look.size && look.size > 1 ? [`it.size = ${Math.min(look.size, 2)}`] : []),
    ],
    places: Array.from({ length: count }, () => '16.0, 40.0'),
    said: `${who[0]!.toUpperCase()}${who.slice(1)} you now. Jump on ${whom}!${whole(wanted, MOST_ENEMIES)}`,
  };
}

function friends(look: Look, wanted: number): Addition {
  const count = Math.min(wanted, MOST_FRIENDS);
  const { mood: _, ...friendly } = look;
  const who = count === 1 ? `${an(look.name)} comes` : `${count} ${look.plural} come`;
  return {
    recipe: 'pet',
    script: 'parts/friend',
    count,
    lines: [
      `it.name = "${named(look)}"`,
      `it.look = ${JSON.stringify(friendly)}`,
      ...(look.size ? [`it.size = ${(0.6 * look.size).toFixed(2)}`] : []),
    ],
    said: `${who[0]!.toUpperCase()}${who.slice(1)} along with you now.${whole(wanted, MOST_FRIENDS)}`,
  };
}

/** Their names, and how far they run beside the player. */
const MATES: Record<string, number> = { Alex: 1.4, Kim: -2.8, Lea: 2.8, Tom: -4.2 };

function teammates(count: number, main: string): Addition[] {
  return Object.entries(MATES)
    .filter(([name]) => !main.includes(`"${name}"`))
    .slice(0, count)
    .map(([name, side]) => ({
      recipe: 'teammate',
      lines: [`it.mate_name = "${name}"`, `it.side = ${side}`],
      said: `${name} comes along with you now${HAS_FOES.test(main) ? ', and helps you against monsters' : ''}.`,
    }));
}

const MOST_BUILDINGS = 4;

function buildings(name: string, word: string, wanted: number, color = ''): Addition {
  const count = name === 'clouds' ? 1 : Math.min(wanted, MOST_BUILDINGS);
  const what =
    name === 'clouds' ? `are ${name}` : count === 1 ? `is ${an(word)}` : `are ${count} ${word}`;
  return {
    script: 'parts/built',
    lines: [...(color ? [`it.color = Color("${color}")`] : []), `it.build("${name}")`],
    places: Array.from({ length: count }, () => '10.0, 75.0, 3.0, 0.0'),
    said: `There ${what} near the start now.`,
  };
}

/** Where this builder's own scripts lie among the templates. */
const FOLDERS = [['newcomers'], ['3d', 'parts'], ['shared']];
const PART = /preload\("res:\/\/(parts\/\w+(?:\.gdshader)?)(?:\.gd)?"\)/g;

/** The files of this builder's own that such scripts need in a game. */
export function partsOf(scripts: string[]): Record<string, string> {
  const files: Record<string, string> = {};
  const needed = scripts.filter((script) => script.startsWith('parts/'));
  for (const script of needed) {
    const path = script.includes('.') ? script : `${script}.gd`;
    const name = path.replace('parts/', '');
    const folder = FOLDERS.find((each) => templateNames('godot', ...each).includes(name));
    if (files[path] || !folder) continue;
    files[path] = template('godot', ...folder, name);
    needed.push(...[...files[path].matchAll(PART)].map(([, part]) => part!));
  }
  return files;
}
