import type { Turn } from '../conversation';
import { remarkOn } from '../replies/refusal';
import { ALREADY, leftOut, NOTHING_LEFT, OWN_GAME } from '../replies/talk';
import { asksForNewGame } from '../wish';
import { type Ask, heardIn } from '../wish/asks';
import { colorName } from '../words/colors';
import { type Noun, NUMBERS } from '../words/noun';
import { call, NothingChanged, type Work } from '../work';
import { ADDITIONS, type Addition, additionsFor, HEALTH } from './additions';
import { installCalls, isInstalled, renamed } from './project';
import { changeAndCheck } from './try-out';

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

/** The files that a game has whoever made it. */
export interface Texts {
  main: string;
  project: string;
}

/** Adds ready pieces to a game that is made of such pieces, changes them, or takes them out. */
export function* changeRecipeGame(turn: Turn, { main, project }: Texts, tools: Set<string>): Work {
  if (!turn.wish) throw new NothingChanged(NOTHING_LEFT);
  const remark = remarkOn(turn.wish);
  if (remark) throw new NothingChanged(remark);
  const { rest, calls: rename, said: named } = renamed(turn.wish, project);
  if (asksForNewGame(rest)) throw new NothingChanged(OWN_GAME);
  const change: Change = { main, said: named, left: [], strangers: [], recipes: [] };
  for (const heard of heardIn(rest)) {
    const isDone = heard.asks.some((ask) => follow(change, ask, heard.text));
    const stranger = heard.asks
      .map((ask) => ask.act === 'add' && ask.what.creature?.name)
      .find(Boolean);
    if (!isDone && stranger) change.strangers.push(stranger);
    else if (!isDone) change.left.push(heard.text);
  }
  if (change.said.length === 0) throw new NothingChanged(CANNOT);
  const install = installCalls(change.recipes);
  // A quick edit has no reply to spare for looking at what came.
  if (install.length > 0 && !turn.quick) {
    const told = yield { say: 'I have something ready for that.', calls: install };
    const missing = told.find((text) => !isInstalled(text));
    if (missing !== undefined) {
      throw new NothingChanged(`I could not bring it into your game: ${missing.slice(0, 200)}`);
    }
  }
  const strangers = change.strangers.map((name) => `I have no ${name} for this game, though.`);
  const said = [...new Set(change.said), ...strangers, ...leftOut(change.left)];
  const isOther = change.main !== main;
  if (!isOther && rename.length === 0) throw new NothingChanged([ALREADY, ...said].join(' '));
  const write = isOther ? [call('write_file', { path: 'main.gd', content: change.main })] : [];
  const calls = [...(turn.quick ? install : []), ...write, ...rename];
  return yield* changeAndCheck(calls, said, tools);
}

/** The main script on its way, and what to tell of it. */
interface Change {
  main: string;
  said: string[];
  left: string[];
  /** Who was asked for, and is not among the ready pieces. */
  strangers: string[];
  recipes: string[];
}

/** Does one thing that is asked; false when no ready piece can. */
function follow(change: Change, ask: Ask, text: string): boolean {
  if (ask.act === 'grade' || ask.act === 'paint') {
    if (restyle(change, ask)) return true;
  }
  const numbers = changeNumbers(change.main, text);
  if (numbers.said.length > 0) {
    change.main = numbers.main;
    change.said.push(...numbers.said);
    return true;
  }
  const gone =
    ask.act === 'remove' || ask.act === 'dislike' || ask.act === 'swap'
      ? takeOut(change, ask.what)
      : [];
  const wanted = additionsFor(ask);
  if (ask.act !== 'swap' || wanted.length > 0) change.said.push(...gone);
  if (wanted.length === 0) return gone.length > 0 && ask.act !== 'swap';
  const needsHealth =
    wanted.some(({ recipe }) => recipe === 'enemy_chase') &&
    !change.main.includes('res://health.gd');
  const all = needsHealth ? [HEALTH, ...wanted] : wanted;
  change.main = all.reduce(addPiece, change.main);
  change.recipes.push(...all.flatMap(({ recipe }) => recipe ?? []));
  change.said.push(...wanted.map(({ said }) => said));
  return true;
}

/** The pieces that this builder has put in and that a word names. */
function piecesOf(main: string, { word, part }: Noun) {
  return [...main.matchAll(ADDED)].flatMap(([block, , name, enemy]) => {
    const lines = block.split('\n');
    const piece = ADDITIONS.find(
      ({ asked, recipe, lines: own = [] }) =>
        recipe === name &&
        asked.test(`add ${word}`) &&
        own.every((line) => lines.some((there) => there.endsWith(line.replace(/^it\b/, '')))),
    );
    const isEnemy =
      enemy && (part === 'enemy' || new RegExp(`^(?:${enemy}|monster)s?$`, 'i').test(word));
    const gone = piece?.gone ?? (isEnemy && `No ${enemy.toLowerCase()} chases you any more.`);
    return gone ? [{ block, gone }] : [];
  });
}

/** Takes out what this builder has put in; the game itself stays what it is. */
function takeOut(change: Change, noun: Noun): string[] {
  const pieces = piecesOf(change.main, noun);
  for (const { block } of pieces) change.main = change.main.replace(block, '');
  return pieces.map(({ gone }) => gone);
}

/** "make the dragon bigger": the one that is there, and no second one. */
function restyle(change: Change, ask: Extract<Ask, { act: 'grade' | 'paint' }>): boolean {
  const pieces = ask.what ? piecesOf(change.main, ask.what) : [];
  const factor = ask.act === 'grade' ? { bigger: 1.5, smaller: 0.6 }[ask.how] : 1;
  if (pieces.length === 0 || !factor) return false;
  for (const { block } of pieces) {
    const it = /var (\w+)/.exec(block)![1]!;
    const name = ask.act === 'paint' ? 'color' : 'size';
    const old = new RegExp(`\\t${it}\\.${name} = (.*)\\n`).exec(block);
    const size = Math.min(4, Math.max(0.3, Number(old?.[1] ?? 1) * factor)).toFixed(2);
    const value = ask.act === 'paint' ? `Color("${ask.color}")` : size;
    const line = `\t${it}.${name} = ${value}\n`;
    const rest = old ? block.replace(old[0], '') : block;
    change.main = change.main.replace(block, () =>
      rest.replace(/^\t(?:level\.)?add_child/m, (end) => line + end),
    );
  }
  const how = ask.act === 'paint' ? colorName(ask.color) : ask.how;
  change.said.push(`The ${ask.what!.word} ${pieces.length > 1 ? 'are' : 'is'} ${how} now.`);
  return true;
}

function addPiece(main: string, addition: Addition): string {
  const { recipe, lines = [], single, hasPlace, places, drops } = addition;
  const isThere = ([block, , name]: RegExpMatchArray) =>
    name === recipe && lines.every((line) => block.includes(line.replace(/^it\b/, '')));
  // A second one would change nothing.
  if (single && [...main.matchAll(ADDED)].some(isThere)) return main;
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
