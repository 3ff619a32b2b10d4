import type { Turn } from '../conversation';
import { call, NothingChanged, type Work } from '../work';

/** What a ready piece brings into a game, and how one asks for it. */
interface Addition {
  asked: RegExp;
  said: string;
  /** The recipe to install; without one only `lines` are added. */
  recipe?: string;
  /** Lines of GDScript; `it` is the new piece. */
  lines?: string[];
  /** A new one takes the place of the one before. */
  single?: boolean;
  /** It stands somewhere in the world. */
  hasPlace?: boolean;
}

const pet = (kind: string, asked: RegExp): Addition => ({
  asked,
  recipe: 'pet_pack',
  lines: [`it.kind = "${kind}"`],
  hasPlace: true,
  said: `A ${kind} comes along with you now.`,
});
const weather = (kind: string, asked: RegExp, said: string): Addition => ({
  ...{ asked, said, recipe: 'weather', single: true },
  lines: [`it.kind = "${kind}"`],
});
const player = (asked: RegExp, line: string, said: string): Addition => ({
  ...{ asked, said },
  lines: [`player.${line}`],
});

const ADDITIONS: Addition[] = [
  {
    asked: /\b(?:night(?: ?time)?|dark)\b/i,
    recipe: 'day_night',
    lines: ['it.start_hour = 23.0', 'it.day_length = 100000.0', 'it.night_darkness = 0.6'],
    single: true,
    said: 'It is night now.',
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
    lines: ['it.position = Vector3(6, 0.2, 3)'],
    hasPlace: true,
    said: 'A car stands beside the start now.',
  },
  player(
    /\b(?:me|i|player|hero|character|it)\b.*\b(?:faster|quicker)\b/i,
    'speed_multiplier *= 1.4',
    'You are faster now.',
  ),
  player(
    /\b(?:me|i|player|hero|character|it)\b.*\bslower\b/i,
    'speed_multiplier *= 0.7',
    'You are slower now.',
  ),
  player(
    /\bjumps?\b.*\bhigher\b|\bhigher jumps?\b/i,
    'jump_multiplier *= 1.3',
    'You jump higher now.',
  ),
];
/** These ask for something else than one more thing. */
const OTHER_WISH =
  /\b(?:no|not|remove|without|delete|instead|enem(?:y|ies)|boss|fight\w*|attacks?|chas\w+)\b/i;

const SPAWN = /^\tplayer\.set_spawn\(.*\)\n/m;
const OPTION = /^(\t+\w+\.(\w+) = )(\d+)$/gm;

const CANNOT =
  'I do not know how to do that, so I changed nothing. I am only the small builder of this computer. In this game, try something like “make it night time”, “add a dragon”, “make it snow”, “make me faster” or “add a car”.';

/** Whether a Baseplate's main script places ready pieces, so that a game is there. */
export function hasPieces(main: string): boolean {
  return SPAWN.test(main) && main.includes('preload("res://');
}

/** Adds a ready piece to a game that is made of such pieces, or changes a number of one. */
export function* changeRecipeGame({ wish }: Turn, main: string, tools: Set<string>): Work {
  const wanted = OTHER_WISH.test(wish) ? [] : ADDITIONS.filter(({ asked }) => asked.test(wish));
  const numbers = changeNumbers(main, wish);
  const said = [...wanted.map((addition) => addition.said), ...numbers.said];
  if (said.length === 0) throw new NothingChanged(CANNOT);

  const names = wanted.flatMap(({ recipe }) => recipe ?? []);
  if (names.length > 0) {
    const [told = ''] = yield {
      say: 'I have something ready for that.',
      calls: [call('get_recipe', { names: [...new Set(names)], install: true })],
    };
    if (!/res:\/\/[\w/]+\.gd/.test(told)) {
      throw new NothingChanged(`I could not bring it into your game: ${told.slice(0, 200)}`);
    }
  }
  const content = wanted.reduce(addPiece, numbers.main);
  const check = tools.has('check_project') ? [call('check_project')] : [];
  const results = yield {
    say: said[0]!,
    calls: [call('write_file', { path: 'main.gd', content }), ...check],
  };
  const clean = !results.at(-1)!.startsWith('check_project: problems');
  return `${said.join(' ')} ${clean ? 'Press Play to try it!' : 'But Godot finds a mistake now. Press Undo to take it back.'}`;
}

function addPiece(main: string, { recipe, lines = [], single, hasPlace }: Addition): string {
  const number = Math.max(0, ...[...main.matchAll(/\badded_(\d+)/g)].map(([, n]) => Number(n))) + 1;
  const it = `added_${number}`;
  const own = lines.map((line) => line.replace(/^it\b/, it));
  const piece = recipe
    ? [
        `var ${it} := preload("res://${recipe}.gd").new()`,
        ...own,
        `${hasPlace ? 'level.' : ''}add_child(${it})`,
      ]
    : own;
  const before = new RegExp(
    `\\tvar (added_\\d+) := preload\\("res://${recipe}\\.gd"\\)\\.new\\(\\)\\n(?:\\t\\1\\..*\\n)*\\tadd_child\\(\\1\\)\\n`,
  );
  const rest = single ? main.replace(before, '') : main;
  return rest.replace(SPAWN, (spawn) => spawn + piece.map((line) => `\t${line}\n`).join(''));
}

/** "more stages", "8 bots": options that the main script sets. */
function changeNumbers(main: string, wish: string): { main: string; said: string[] } {
  const words: string[] =
    wish
      .toLowerCase()
      .replace(/\btime\b/g, 'seconds')
      .match(/[a-z]+|\d+/g) ?? [];
  const exact = words.map(Number).find((number) => number > 0);
  const factor = words.some((word) => /^(?:more|longer|extra)$/.test(word))
    ? 1.5
    : words.some((word) => /^(?:fewer|less|shorter)$/.test(word))
      ? 0.67
      : null;
  const said: string[] = [];
  if (!exact && !factor) return { main, said };
  const changed = main.replace(OPTION, (line, start: string, option: string, old: string) => {
    const name = option.split('_').at(-1)!;
    if (!words.includes(name) || option.startsWith('goal')) return line;
    const next = exact ?? Math.max(1, Math.round(Number(old) * factor!));
    said.push(`There are ${next} ${name} now.`);
    return start + next;
  });
  return { main: changed, said };
}
