import type { Ask } from '../wish/asks';
import { creature, type Look } from '../words/creatures';
import { isFoe } from '../words/noun';

/** What a ready piece brings into a game, and the command that asks for it. */
export interface Addition {
  asked: RegExp;
  said: string;
  /** What is said when it is taken out again. */
  gone?: string;
  /** The recipe to install; without one only `lines` are added. */
  recipe?: string;
  /** Lines of GDScript; `it` is the new piece. */
  lines?: string[];
  /** A new one takes the place of the one before. */
  single?: boolean;
  /** It stands somewhere in the world. */
  hasPlace?: boolean;
  /** Lines of the game that would undo it. */
  drops?: RegExp;
  /** One stands at each of these. */
  places?: string[];
}

const pet = (kind: string, asked: RegExp): Addition => ({
  asked,
  recipe: 'pet_pack',
  lines: [`it.kind = "${kind}"`],
  hasPlace: true,
  said: `A ${kind} comes along with you now.`,
  gone: `The ${kind} is gone.`,
});
const weather = (kind: string, asked: RegExp, said: string): Addition => ({
  asked,
  said,
  recipe: 'weather',
  single: true,
  gone: 'The weather is fine again.',
  lines: [`it.kind = "${kind}"`],
});
const hour = (start: string, asked: RegExp, said: string): Addition => ({
  asked,
  said,
  recipe: 'day_night',
  single: true,
  gone: 'The sky is as it was before.',
  lines: [`it.start_hour = ${start}`, 'it.day_length = 100000.0', 'it.night_darkness = 0.6'],
});
const player = (asked: RegExp, said: string, ...lines: string[]): Addition => ({
  asked,
  said,
  lines: lines.map((line) => `player.${line}`),
});
/** Round the start, where no course and no plot begins. */
const ring = (count: number, height: number) =>
  Array.from({ length: count }, (_, i) => {
    const angle = (Math.PI * (i + 0.5)) / count;
    const [x, z] = [Math.cos(angle) * 8, Math.sin(angle) * 8];
    return `Vector3(${x.toFixed(1)}, ${height}, ${z.toFixed(1)})`;
  });

const MOST_COINS = 24;

function coins(wanted: number): Addition {
  const count = Math.min(wanted, MOST_COINS);
  return {
    asked: /^add coins?$/,
    recipe: 'coin',
    places: ring(count, 1),
    hasPlace: true,
    said: count === 1 ? 'A coin lies at the start now.' : `${count} coins lie round the start now.`,
    gone: 'Those coins are gone.',
  };
}

export const ADDITIONS: Addition[] = [
  hour(
    '23.0',
    /^(?:add (?:night|nighttime|dark|darkness|midnight)|you darker)$/,
    'It is night now.',
  ),
  {
    ...hour(
      '12.0',
      /^(?:add (?:day|daytime|daylight|sunny|sunshine|sun|morning)|you brighter)$/,
      'It is day now.',
    ),
    // Some games begin in the moonlight.
    drops: /^\t(?:# Moonlight.*|\$Sun\..*|var night: Environment.*|night\..*)\n/gm,
  },
  weather('snow', /^add snow(?:y|ing)?$/, 'It snows now.'),
  weather('rain', /^add rain(?:y|ing)?$/, 'It rains now.'),
  weather('storm', /^add (?:storm\w*|thunder\w*|lightning)$/, 'There is a storm now.'),
  weather('fog', /^add fog(?:gy)?$/, 'There is fog now.'),
  pet('dragon', /^add dragons?$/),
  pet('dog', /^add (?:dogs?|pupp(?:y|ies))$/),
  pet('cat', /^add (?:cats?|kittens?|kitty)$/),
  pet('bunny', /^add (?:bunn(?:y|ies)|rabbits?)$/),
  pet('chick', /^add (?:chicks?|chickens?|hens?)$/),
  pet('slime', /^add slimes?$/),
  {
    asked: /^add cars?$/,
    recipe: 'sports_car',
    places: ['Vector3(6, 0.2, 3)'],
    hasPlace: true,
    said: 'A car stands beside the start now.',
    gone: 'The car is gone.',
  },
  {
    asked: /^add trampolines?$/,
    recipe: 'platform_pack',
    lines: ['it.kind = "bounce"'],
    places: ['Vector3(-6, 0.3, 3)'],
    hasPlace: true,
    said: 'A trampoline stands beside the start now.',
    gone: 'The trampoline is gone.',
  },
  coins(8),
  {
    asked: /^add swords?$/,
    recipe: 'player_attack',
    single: true,
    said: 'You have a sword now.',
    gone: 'The sword is gone.',
  },
  player(/^you faster$/, 'You are faster now.', 'speed_multiplier *= 1.4'),
  player(/^you slower$/, 'You are slower now.', 'speed_multiplier *= 0.7'),
  player(/^you higher$/, 'You jump higher now.', 'jump_multiplier *= 1.3'),
  player(
    /^you easier$/,
    'It is easier now: you run faster and jump higher.',
    'speed_multiplier *= 1.15',
    'jump_multiplier *= 1.15',
  ),
];

const MOST_ENEMIES = 6;

/** With it, a touch of an enemy costs some health in place of the way back to the start. */
export const HEALTH: Addition = { asked: /(?!)/, said: '', recipe: 'health' };

/** What a piece of a wish brings in; nothing for what no ready piece can do. */
export function additionsFor(ask: Ask): Addition[] {
  if (ask.act === 'grade' && ask.how === 'harder') return [enemy(creature('monster')!, 1)];
  const noun = ask.act === 'add' ? ask.what : ask.act === 'swap' ? ask.into : null;
  const look = noun?.creature ?? (noun?.part === 'enemy' && creature('monster'));
  const isPet = look && !noun?.mood && /^(?:dragon|slime)$/.test(look.name);
  if (noun && look && isFoe(noun) && !isPet) {
    const count = noun.count ?? (noun.isOne ? 1 : 3);
    return [enemy(look, Math.min(count, MOST_ENEMIES))];
  }
  if (ask.act === 'add' && ask.what.item?.name === 'coin' && ask.what.count) {
    return [coins(ask.what.count)];
  }
  const command = wantedPiece(ask);
  return command ? ADDITIONS.filter(({ asked }) => asked.test(command)) : [];
}

/** "add dog", "add night", "you faster": what the pieces above go by. */
function wantedPiece(ask: Ask): string | null {
  switch (ask.act) {
    case 'add':
      return ask.what.amount === 'fewer'
        ? null
        : `add ${ask.what.part === 'timer' ? '' : ask.what.word}`;
    case 'turn':
      return `add ${ask.into}`;
    case 'swap':
      return `add ${ask.into.word}`;
    case 'grade':
      return !ask.what || /^(?:hero|it|game)$/.test(ask.what.part ?? '') ? `you ${ask.how}` : null;
    case 'remove':
    case 'dislike':
      // Without the night it is day.
      return ask.what.part === 'night' ? 'add day' : ask.what.part === 'day' ? 'add night' : null;
    default:
      return null;
  }
}

function enemy({ name, plural, color, size }: Look, count: number): Addition {
  const who = count === 1 ? `A ${name} chases` : `${count} ${plural} chase`;
  const tag = name[0]!.toUpperCase() + name.slice(1);
  return {
    asked: new RegExp(`^add (?:${name}|${plural})$`),
    recipe: 'enemy_chase',
    lines: [
      `it.enemy_name = "${tag}"`,
      `it.color = Color("${color}")`,
      // It comes from afar, and whoever runs gets away.
      'it.detect_range = 24.0',
      'it.speed = 3.0',
      ...(size && size > 1 ? [`it.size = ${Math.min(size, 2)}`] : []),
    ],
    places: Array.from({ length: count }, (_, i) => `Vector3(${4 * i - 2 * (count - 1)}, 0.2, 18)`),
    hasPlace: true,
    said: `${who} you now. Jump on ${count === 1 ? 'its head' : 'their heads'} to win!`,
  };
}
