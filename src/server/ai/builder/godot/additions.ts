import { comesIn } from '../wish/roles';
import { creature, type Look } from '../words/creatures';
import { clausesOf } from '../words/mentions';

/** What a ready piece brings into a game, and how one asks for it. */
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
  ...{ asked, said, recipe: 'weather', single: true, gone: 'The weather is fine again.' },
  lines: [`it.kind = "${kind}"`],
});
const hour = (start: string, asked: RegExp, said: string): Addition => ({
  ...{ asked, said, recipe: 'day_night', single: true, gone: 'The sky is as it was before.' },
  lines: [`it.start_hour = ${start}`, 'it.day_length = 100000.0', 'it.night_darkness = 0.6'],
});
const player = (asked: RegExp, said: string, ...lines: string[]): Addition => ({
  ...{ asked, said },
  lines: lines.map((line) => `player.${line}`),
});
/** Round the start, where no course and no plot begins. */
const ring = (count: number, height: number) =>
  Array.from({ length: count }, (_, i) => {
    const angle = (Math.PI * (i + 0.5)) / count;
    const [x, z] = [Math.cos(angle) * 8, Math.sin(angle) * 8];
    return `Vector3(${x.toFixed(1)}, ${height}, ${z.toFixed(1)})`;
  });

/** "make the cars faster" is about somebody else. */
const OF_PLAYER =
  '^(?!.*\\b(?:the|all|my) (?!player|hero|character|guy|man|girl|boy|person|game)\\w+ )';

export const ADDITIONS: Addition[] = [
  hour('23.0', /\b(?:night(?: ?time)?|dark|darker|moon)\b/i, 'It is night now.'),
  {
    ...hour('12.0', /\b(?:day(?: ?time|light)?|sunny|sunshine|brighter)\b/i, 'It is day now.'),
    // Some games begin in the moonlight.
    drops: /^\t(?:# Moonlight.*|\$Sun\..*|var night: Environment.*|night\..*)\n/gm,
  },
  weather('snow', /\bsnow(?:s|y|ing)?\b/i, 'It snows now.'),
  weather('rain', /\brain(?:s|y|ing)?\b/i, 'It rains now.'),
  weather('storm', /\b(?:storm\w*|thunder|lightning)\b/i, 'There is a storm now.'),
  weather('fog', /\bfog(?:gy)?\b/i, 'There is fog now.'),
  pet('dragon', /\bdragons?\b/i),
  pet('dog', /\b(?:dogs?|pupp(?:y|ies))\b/i),
  pet('cat', /\b(?:cats?|kittens?|kitty)\b/i),
  pet('bunny', /\b(?:bunn(?:y|ies)|rabbits?)\b/i),
  pet('chick', /\b(?:chicks?|chickens?)\b/i),
  pet('slime', /\bslimes?\b/i),
  {
    asked: /\bcars?\b/i,
    recipe: 'sports_car',
    places: ['Vector3(6, 0.2, 3)'],
    hasPlace: true,
    said: 'A car stands beside the start now.',
    gone: 'The car is gone.',
  },
  {
    asked: /\btrampolines?\b/i,
    recipe: 'platform_pack',
    lines: ['it.kind = "bounce"'],
    places: ['Vector3(-6, 0.3, 3)'],
    hasPlace: true,
    said: 'A trampoline stands beside the start now.',
    gone: 'The trampoline is gone.',
  },
  {
    asked:
      /^(?!.*\b(?:\d+|more|fewer|less) coins?\b).*\b(?:add|put|want|with|place)\b.*\bcoins?\b/i,
    recipe: 'coin',
    places: ring(8, 1),
    hasPlace: true,
    said: 'Eight coins lie behind the start now.',
    gone: 'Those coins are gone.',
  },
  {
    asked: /\bswords?\b/i,
    recipe: 'player_attack',
    single: true,
    said: 'You have a sword now.',
    gone: 'The sword is gone.',
  },
  player(
    new RegExp(`${OF_PLAYER}.*\\b(?:faster|quicker|fast|speedy|speed)\\b`, 'i'),
    'You are faster now.',
    'speed_multiplier *= 1.4',
  ),
  player(
    new RegExp(`${OF_PLAYER}.*\\bslower\\b`, 'i'),
    'You are slower now.',
    'speed_multiplier *= 0.7',
  ),
  player(
    /\bjump\w*\b.*\bhigh(?:er)?\b|\bhigher jumps?\b/i,
    'You jump higher now.',
    'jump_multiplier *= 1.3',
  ),
  player(
    /\beasier\b/i,
    'It is easier now: you run faster and jump higher.',
    'speed_multiplier *= 1.15',
    'jump_multiplier *= 1.15',
  ),
];

const HOSTILE =
  /\b(?:enem(?:y|ies)|boss|fight\w*|attack\w*|chas\w+|evil|bad|angry|scary|hunt\w*|(?:after|catch\w*|eats?|kills?) me)\b/i;
const MOST_ENEMIES = 6;

/** Whoever comes to chase the player: "3 ghosts", "a dragon that chases me", "make it harder". */
export function enemiesIn(wish: string): Addition[] {
  if (/\bharder\b/i.test(wish)) return [enemy(creature('monster')!, 1)];
  const isHostile = HOSTILE.test(wish);
  return clausesOf(wish).flatMap((clause) =>
    clause.mentions.flatMap((mention) => {
      const look = mention.creature ?? (mention.parts.includes('enemy') && creature('monster'));
      const isFoe = look && (isHostile || (look.mood === 'cross' && look.name !== 'slime'));
      if (!isFoe || !comesIn(clause, mention)) return [];
      const some = mention.word === look.plural ? 3 : 1;
      return [enemy(look, Math.min(mention.count ?? some, MOST_ENEMIES))];
    }),
  );
}

/** With it, a touch of an enemy costs some health in place of the way back to the start. */
export const HEALTH: Addition = { asked: /(?!)/, said: '', recipe: 'health' };

/** Pets come along only with those who want no enemy. */
export function isCalm(wish: string): boolean {
  return !HOSTILE.test(wish);
}

function enemy({ name, plural, color, size }: Look, count: number): Addition {
  const who = count === 1 ? `A ${name} chases` : `${count} ${plural} chase`;
  const tag = name[0]!.toUpperCase() + name.slice(1);
  return {
    asked: new RegExp(`\\b(?:${name}|${plural})\\b`, 'i'),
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
