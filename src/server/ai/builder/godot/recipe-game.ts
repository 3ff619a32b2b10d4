import type { Turn } from '../conversation';
import { comesIn } from '../wish/roles';
import { asWish } from '../words/complaints';
import { clausesOf, NUMBERS } from '../words/mentions';
import { call, NothingChanged, type Work } from '../work';
import { ADDITIONS, type Addition, enemiesIn, HEALTH, isCalm } from './additions';

/** These ask for something else than one more thing. */
const OTHER_WISH = /\b(?:no|not|without|instead)\b|n['’]t\b/i;
const TAKES_OUT = /\b(?:remove|delete|take (?:away|out)|get rid of|stop|no more)\b/i;

const SPAWN = /^\tplayer\.set_spawn\(.*\)\n/m;
/** A piece that was added, with its recipe and, of an enemy, its name. */
const ADDED =
  /\tvar (?<it>added_\d+) := preload\("res:\/\/(\w+)\.gd"\)\.new\(\)\n(?:\t\k<it>\.enemy_name = "(\w+)"\n)?(?:\t\k<it>\..*\n)*\t(?:level\.)?add_child\(\k<it>\)\n/g;
const OPTION = /^(\t+\w+\.(\w+) = )(\d+)$/gm;

const CANNOT =
  'I do not know how to do that, so I changed nothing. I am only the small builder of this computer. In this game, try something like “make it night time”, “add a dragon”, “make it snow”, “add coins” or “add a car”. For another game, press ✨ New project first.';

/** Whether a Baseplate's main script places ready pieces, so that a game is there. */
export function hasPieces(main: string): boolean {
  return SPAWN.test(main) && main.includes('preload("res://');
}

/** Adds a ready piece to a game that is made of such pieces, or changes a number of one. */
export function* changeRecipeGame(turn: Turn, main: string, tools: Set<string>): Work {
  // "it's too dark" asks for a day.
  const wish = asWish(turn.wish.toLowerCase());
  if (TAKES_OUT.test(wish)) return yield* takeOut(wish, main, tools);
  const wanted = OTHER_WISH.test(wish) ? [] : additionsFor(wish, main);
  const numbers = changeNumbers(main, wish);
  const said = [...wanted.map((addition) => addition.said), ...numbers.said].filter(Boolean);
  if (said.length === 0) throw new NothingChanged(CANNOT);
  said.push(...strangersIn(wish, wanted).map((name) => `I have no ${name} for this game, though.`));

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
  return yield* writeMain(wanted.reduce(addPiece, numbers.main), said, tools);
}

function additionsFor(wish: string, main: string): Addition[] {
  const enemies = enemiesIn(wish);
  const others = ADDITIONS.filter(
    ({ asked, recipe }) => asked.test(wish) && (recipe !== 'pet_pack' || isCalm(wish)),
  );
  const needsHealth = enemies.length > 0 && !main.includes('res://health.gd');
  return [...others, ...(needsHealth ? [HEALTH] : []), ...enemies];
}

/** Who was asked for as well, and is not among the ready pieces. */
function strangersIn(wish: string, wanted: Addition[]): string[] {
  const names = clausesOf(wish).flatMap((clause) =>
    clause.mentions.flatMap((mention) => {
      const isThere = wanted.some(({ asked }) => asked.test(mention.word));
      return mention.creature && !isThere && comesIn(clause, mention) ? mention.creature.name : [];
    }),
  );
  return [...new Set(names)];
}

/** Takes out what this builder has put in; the game itself stays what it is. */
function* takeOut(wish: string, main: string, tools: Set<string>): Work {
  const said: string[] = [];
  let content = main;
  for (const [block, , name, enemy] of main.matchAll(ADDED)) {
    const lines = block.split('\n');
    const piece = ADDITIONS.find(
      ({ asked, recipe, lines: own = [] }) =>
        recipe === name &&
        asked.test(`add ${wish}`) &&
        own.every((line) => lines.some((there) => there.endsWith(line.replace(/^it\b/, '')))),
    );
    const isEnemy =
      enemy && new RegExp(`\\b(?:${enemy}|monster|enem(?:y|ie))s?\\b`, 'i').test(wish);
    if (!piece && !isEnemy) continue;
    content = content.replace(block, '');
    said.push(piece?.gone ?? `No ${enemy!.toLowerCase()} chases you any more.`);
  }
  if (said.length === 0) throw new NothingChanged(CANNOT);
  return yield* writeMain(content, [...new Set(said)], tools);
}

function* writeMain(content: string, said: string[], tools: Set<string>): Work {
  const check = tools.has('check_project') ? [call('check_project')] : [];
  const results = yield {
    say: said[0]!,
    calls: [call('write_file', { path: 'main.gd', content }), ...check],
  };
  const clean = !results.at(-1)!.startsWith('check_project: problems');
  return `${said.join(' ')} ${clean ? 'Press Play to try it!' : 'But Godot finds a mistake now. Press Undo to take it back.'}`;
}

function addPiece(main: string, addition: Addition): string {
  const { recipe, lines = [], single, hasPlace, places, drops } = addition;
  const last = Math.max(0, ...[...main.matchAll(/\badded_(\d+)/g)].map(([, n]) => Number(n)));
  const pieces = (places ?? ['']).flatMap((place, i) => {
    const it = `added_${last + 1 + i}`;
    const own = [...lines, ...(place ? [`it.position = ${place}`] : [])];
    if (!recipe) return own;
    return [
      `var ${it} := preload("res://${recipe}.gd").new()`,
      ...own.map((line) => line.replace(/^it\b/, it)),
      `${hasPlace ? 'level.' : ''}add_child(${it})`,
    ];
  });
  const rest = single
    ? main.replace(ADDED, (block, _it, name: string) => (name === recipe ? '' : block))
    : main;
  const kept = drops ? rest.replace(drops, '') : rest;
  return kept.replace(SPAWN, (spawn) => spawn + pieces.map((line) => `\t${line}\n`).join(''));
}

/** "more stages", "8 bots": options that the main script sets. */
function changeNumbers(main: string, wish: string): { main: string; said: string[] } {
  const words: string[] =
    wish
      .toLowerCase()
      .replace(/\btime\b/g, 'seconds')
      .match(/[a-z]+|\d+/g) ?? [];
  const numbers = words.map((word) => NUMBERS[word] ?? Number(word));
  const at = numbers.findIndex((number) => number > 0);
  const exact = numbers[at];
  // "10 more stages" come to those that are there.
  const isMore = /^(?:more|extra)$/.test(words[at + 1] ?? '');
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
    const next = exact
      ? exact + (isMore ? Number(old) : 0)
      : Math.max(1, Math.round(Number(old) * factor!));
    said.push(`There are ${next} ${name} now.`);
    return start + next;
  });
  return { main: changed, said };
}
