import { piecesLeft } from '../changed-game';
import type { Turn } from '../conversation';
import { remarkOn } from '../replies/refusal';
import { ALREADY, an, leftOut, NOTHING_LEFT, OWN_GAME } from '../replies/talk';
import { asksForNewGame } from '../wish';
import { type Ask, type Heard, heardIn } from '../wish/asks';
import { amountAsked, areOrIs } from '../wish/crowds';
import { WANTS } from '../wish/patterns';
import type { Noun } from '../words/noun';
import { pieceName, READY_PIECES } from '../words/ready-pieces';
import { call, NothingChanged, type Step, type Work } from '../work';
import {
  type Addition,
  additionsFor,
  COUNTER,
  coins,
  HEALTH,
  HEALTH_BAR,
  NEWCOMERS,
  partsOf,
} from './additions';
import {
  asksForOption,
  callBy,
  choose,
  parentOf,
  type Scripts,
  setOption,
  type Tuned,
} from './options';
import {
  isAbout,
  isAdded,
  linesOf,
  optionIn,
  type Piece,
  piecesIn,
  whoIs,
  withOption,
} from './pieces';
import { installCalls, isInstalled, renamed, writeCalls } from './project';
import { changeAndCheck } from './try-out';

const SPAWN = /^\tplayer\.set_spawn\(.*\)\n/m;
/** What is added stands behind these lines. */
const START = /^\tplayer\.set_spawn\(.*\)\n(?:\tvar newcomers := .*\n.*\(newcomers\)\n)?/m;
/** These may go, also where the game itself has brought them; without others it would be no game. */
const COMPANION = /^(?:pet|pet_pack|teammate)$/;
const COUNTS_COINS = /res:\/\/(?:score_hud|cash|tycoon_game|pet_sim)\.gd/;
const HUNTER = /^(?:parts\/monster|enemy_chase)$/;

const CANNOT =
  'I do not know how to do that, so I changed nothing. I am only the small builder of this computer. In this game, try something like “make it night time”, “add a dragon”, “make it snow”, “add coins” or “add a car”. For another game, press ✨ New project first.';

/** What ready games are made of and has options: a quick edit looks for them before it knows the game. */
export const WITH_OPTIONS =
  'biome_farm biome_kitchen block_world coin enemy_chase health obby_game pet pet_sim race_laps sound_kit sports_car tag_game teammate tower_defense tycoon_game vehicle win_lose zombie_spawner parts/friend parts/monster'
    .split(' ')
    .map((name) => `${name}.gd`);

/** Whether a main script is that of a Baseplate, where ready pieces can come in. */
export const isPlain = (main: string) => SPAWN.test(main);

/** Whether it places some already, so that a game is there. */
export function hasPieces(main: string): boolean {
  return isPlain(main) && main.includes('preload("res://');
}

/** Whether a wish changes the plain that somebody begins with, and tells of no game to put in its place. */
export function asksForPieces(wish: string): boolean {
  const isChange = (ask: Ask, text: string) =>
    /^(?:paint|grade|remove|dislike)$/.test(ask.act) ||
    ((ask.act !== 'add' || ask.adds || WANTS.test(text)) && additionsFor(ask).length > 0);
  const heard = heardIn(wish);
  return (
    heard.length > 0 && heard.every(({ asks, text }) => asks.some((ask) => isChange(ask, text)))
  );
}

/** The files that a game has whoever made it. */
export interface Texts {
  main: string;
  project: string;
}

/**
 * Adds ready pieces to a game that is made of such pieces, changes them, or takes them out. A quick edit
 * has no reply to read `scripts`, those pieces: it brings them along.
 */
export function* changeRecipeGame(
  turn: Turn,
  { main, project }: Texts,
  tools: Set<string>,
  scripts: Scripts,
): Work {
  if (!turn.wish) throw new NothingChanged(NOTHING_LEFT);
  const remark = remarkOn(turn.wish);
  if (remark) throw new NothingChanged(remark);
  const { rest, calls: rename, said: named } = renamed(turn.wish, project);
  if (asksForNewGame(rest)) throw new NothingChanged(OWN_GAME);
  const wishes = heardIn(rest, spokenOf(main, turn.earlier));
  const change: Change = {
    main,
    scripts: turn.quick || !asksForOptions(rest) ? scripts : yield* readScripts(main),
    said: named,
    added: [],
  };
  // These are words of a game's own, which are lost in plain ones.
  const isChosen =
    wishes.length === 1 &&
    (isTuned(change, choose(main, change.scripts, rest)) ||
      isTuned(change, callBy(main, change.scripts, rest)));
  const isOpen = ({ asks, text }: Heard) =>
    !isChosen && !asks.some((ask) => follow(change, ask)) && !nameNewcomer(change, text);
  if (isChosen) wishes[0]!.asks.filter(isColored).some((ask) => follow(change, ask));
  const left = piecesLeft(rest, wishes.filter(isOpen));
  if (change.said.length === 0) throw new NothingChanged(CANNOT);
  const install = installCalls(change.added.flatMap(({ recipe }) => recipe ?? []));
  // A quick edit has no reply to spare for looking at what came.
  if (install.length > 0 && !turn.quick) {
    const told = yield { say: 'I have something ready for that.', calls: install };
    const missing = told.find((text) => !isInstalled(text));
    if (missing !== undefined) {
      throw new NothingChanged(`I could not bring it into your game: ${missing.slice(0, 200)}`);
    }
  }
  const said = [...new Set(change.said), ...leftOut(left)];
  const isOther = change.main !== main;
  if (!isOther && rename.length === 0) throw new NothingChanged([ALREADY, ...said].join(' '));
  const files = {
    ...partsOf(change.added.flatMap(({ script }) => script ?? [])),
    ...(isOther && { 'main.gd': change.main }),
  };
  const calls = [...(turn.quick ? install : []), ...writeCalls(files), ...rename];
  return yield* changeAndCheck(calls, said, tools);
}

const isColored = (ask: Ask) => ask.act === 'add' && ask.what.color !== undefined;

/** The wish before, for whoever says "it". Where that one said so, too, the newcomer is meant. */
function spokenOf(main: string, earlier: string): string {
  const newest = piecesIn(main).find(isAdded)?.words.at(-1);
  return newest && /\b(?:it|him|her|called|named)\b/i.test(earlier) ? `add a ${newest}` : earlier;
}

/** Whether an option of a piece may be what is meant: only then is it worth reading what there are. */
export function asksForOptions(wish: string): boolean {
  return heardIn(wish).some(({ asks }) => asks.length === 0 || asks.some(asksForOption));
}

/** The ready scripts of a game, with those that they extend. */
function* readScripts(main: string): Generator<Step, Scripts, string[]> {
  const scripts = new Map<string, string>();
  let names = piecesIn(main).map(({ script }) => script);
  while (names.length > 0) {
    const calls = [...new Set(names)].map((name) => call('read_file', { path: `${name}.gd` }));
    const texts = yield { say: 'I look what can be changed.', calls };
    for (const [i, { args }] of calls.entries()) {
      scripts.set(String(args.path).replace(/\.gd$/, ''), texts[i] ?? '');
    }
    names = texts.flatMap((text) => parentOf(text) ?? []).filter((name) => !scripts.has(name));
  }
  return scripts;
}

/** The main script on its way, and what to tell of it. */
interface Change {
  main: string;
  readonly scripts: Scripts;
  said: string[];
  added: Addition[];
}

/** Does one thing that is asked; false when no ready piece can. */
function follow(change: Change, ask: Ask): boolean {
  return (
    isTuned(change, setOption(change.main, change.scripts, ask)) ||
    countFinds(change, ask) ||
    (ask.act === 'swap' ? swap(change, ask) : bring(change, ask))
  );
}

function isTuned(change: Change, tuned: Tuned | null): boolean {
  if (!tuned) return false;
  change.main = tuned.main;
  change.said.push(tuned.said);
  return true;
}

const NAMED_BY: Record<string, string> = {
  teammate: 'mate_name',
  'parts/friend': 'pet_name',
  'parts/monster': 'enemy_name',
};

/** "a dog called Rex": what follows on who has just come. */
function nameNewcomer(change: Change, text: string): boolean {
  const name = /^(?:called|named) (\p{L}{1,20})$/u.exec(text)?.[1];
  const [last] = piecesIn(change.main).filter(isAdded);
  const option = last && NAMED_BY[last.script];
  if (!name || !option || change.added.length === 0) return false;
  const called = name[0]!.toUpperCase() + name.slice(1);
  change.main = withOption(change.main, last, option, `"${called}"`);
  change.said.push(`The name is ${called}.`);
  return true;
}

function bring(change: Change, ask: Ask): boolean {
  const goes = ask.act === 'remove' || ask.act === 'dislike' ? ask.what : null;
  const pieces = goes ? piecesMeant(change.main, goes).slice(0, goes.count) : [];
  if (goes && pieces.length > 0) {
    change.said.push(`${whoIs(change.main, goes.word)} ${areOrIs(goes)} gone.`);
    takeOut(change, pieces);
  }
  const wanted = speaksOfThose(change.main, ask) ? [] : additionsFor(ask, change.main);
  add(change, wanted);
  change.said.push(...wanted.map(({ said }) => said));
  return pieces.length > 0 || wanted.length > 0;
}

/** "blue zombies" are those of the game, and no others beside them. */
function speaksOfThose(main: string, ask: Ask): boolean {
  if (ask.act !== 'add' || ask.adds || ask.what.count || ask.what.amount) return false;
  const { color, isOne } = ask.what;
  const words = ownPieces(main).flatMap((piece) => piece.words);
  return (Boolean(color) || !isOne) && isAbout(ask.what, words.join(' '));
}

const ownPieces = (main: string) => piecesIn(main).filter((piece) => !isAdded(piece));

const GOAL = /(\.goal_coins = )(\d+)/;

/** "20 cookies", "fewer eggs": as many more lie there, or one has to find fewer. */
function countFinds(change: Change, ask: Ask): boolean {
  if (ask.act !== 'add' && !(ask.act === 'remove' && ask.what.count)) return false;
  const noun: Noun = ask.act === 'add' ? ask.what : { ...ask.what, amount: 'fewer' };
  const alike = ownPieces(change.main).find(
    ({ script, words }) => script === 'coin' && isAbout(noun, words.join(' ')),
  );
  const old = Number(GOAL.exec(change.main)?.[2]);
  const asked = alike && amountAsked(noun, old, ask.act === 'add' && ask.adds);
  if (!asked) return false;
  const more = Math.round(asked) - old;
  if (more > 0) {
    const found = coins(more, noun.word, optionIn(change.main, alike, 'color'));
    add(change, [found]);
    change.said.push(found.said);
  } else {
    change.main = withGoal(change.main, more);
    change.said.push(`You win with ${old + more} ${noun.word} now.`);
  }
  return true;
}

/** Where one has to find them all, those that come and go count, too. */
function withGoal(main: string, more: number): string {
  return main.replace(
    GOAL,
    (_, start: string, goal: string) => start + Math.max(1, Number(goal) + more),
  );
}

/** "make the dog a cat": the one goes, and as many of the others come, on the same side. */
function swap(change: Change, ask: Extract<Ask, { act: 'swap' }>): boolean {
  const { what, into } = ask;
  const pieces = piecesMeant(change.main, what);
  const [first] = pieces;
  if (!first) return false;
  const mood = HUNTER.test(first.script) ? 'cross' : 'nice';
  const wanted = additionsFor({ ...ask, into: { ...into, mood, count: pieces.length } });
  if (wanted.length === 0) return false;
  const name = optionIn(change.main, first, 'pet_name');
  const who = whoIs(change.main, what.word);
  takeOut(change, pieces);
  add(
    change,
    wanted.map((addition) =>
      name && addition.script === 'parts/friend'
        ? { ...addition, lines: [...addition.lines!, `it.pet_name = ${name}`] }
        : addition,
    ),
  );
  const { creature } = into;
  const whom = creature && (pieces.length > 1 ? creature.plural : an(creature.name));
  change.said.push(
    ...(whom ? [`${who} ${areOrIs(what)} ${whom} now.`] : wanted.map(({ said }) => said)),
  );
  return true;
}

/** The pieces that may be taken out and that a word names. */
function piecesMeant(main: string, noun: Noun): Piece[] {
  const ready = READY_PIECES[pieceName(noun.word) ?? '']?.script;
  return piecesIn(main).filter(
    (piece) =>
      (isAdded(piece) || COMPANION.test(piece.script)) &&
      linesOf(main, piece) !== '' &&
      (ready === `${piece.script}.gd` || isAbout(noun, piece.words.join(' '))),
  );
}

function takeOut(change: Change, pieces: Piece[]): void {
  for (const piece of pieces) {
    change.main = change.main.replace(linesOf(change.main, piece), '');
    if (piece.script === 'coin') change.main = withGoal(change.main, -1);
  }
}

function add(change: Change, wanted: Addition[]): void {
  const all = [...wanted];
  if (wanted.some(({ recipe }) => recipe === 'enemy_chase')) {
    // Whoever can be hurt sees how much is left.
    change.main = change.main.replace(/(\.show_health = )false/, '$1true');
    if (!change.main.includes('res://ui_kit.gd')) all.unshift(HEALTH_BAR);
    if (!change.main.includes('res://health.gd')) all.unshift(HEALTH);
  }
  if (wanted.some(({ recipe }) => recipe === 'coin') && !COUNTS_COINS.test(change.main)) {
    all.unshift(COUNTER);
  }
  const isFirst = !change.main.includes(`res://${NEWCOMERS.script}.gd`);
  if (isFirst && wanted.some(({ places }) => places)) {
    change.main = change.main.replace(
      SPAWN,
      (spawn) =>
        `${spawn}\tvar newcomers := preload("res://${NEWCOMERS.script}.gd").new()\n\tlevel.add_child(newcomers)\n`,
    );
    change.added.push(NEWCOMERS);
  }
  const found = wanted.filter(({ recipe }) => recipe === 'coin').flatMap(({ places }) => places!);
  change.main = withGoal(all.reduce(addPiece, change.main), found.length);
  change.added.push(...all);
}

function addPiece(main: string, addition: Addition): string {
  const { recipe, script = recipe, lines = [], single, isInLevel, drops, places } = addition;
  const before = piecesIn(main).filter((piece) => isAdded(piece) && piece.script === script);
  const isThere = (piece: Piece) =>
    lines.every((line) => linesOf(main, piece).includes(line.replace(/^it\b/, '')));
  // A second one would change nothing.
  if (single && before.some(isThere)) return main;
  const last = Math.max(0, ...[...main.matchAll(/\badded_(\d+)/g)].map(([, n]) => Number(n)));
  const pieces = Array.from({ length: places?.length ?? addition.count ?? 1 }, (_, i) => {
    const it = `added_${last + 1 + i}`;
    if (!script) return lines;
    const place = places?.[i];
    return [
      `var ${it} := preload("res://${script}.gd").new()`,
      ...lines.map((line) => line.replace(/^it\b/, it)),
      place ? `newcomers.put(${it}, ${place})` : `${isInLevel ? 'level.' : ''}add_child(${it})`,
    ];
  });
  const rest = single
    ? before.reduce((text, piece) => text.replace(linesOf(text, piece), ''), main)
    : main;
  const kept = drops ? rest.replace(drops, '') : rest;
  const added = pieces.flat().map((line) => `\t${line}\n`);
  return kept.replace(START, (start) => start + added.join(''));
}
