import type { Turn } from '../conversation';
import { godotWork } from '../godot';
import { type Depth, freeStarter, sceneCalls, writeCalls } from '../godot/project';
import { hasPieces } from '../godot/recipe-game';
import { isBroken } from '../godot/try-out';
import { template } from '../templates';
import { type Call, call, NothingChanged, type Work } from '../work';
import { ARENA, ARENA_LATER, ARENA_WISH, GODOT_GAMES, type StagedGodotGame } from './godot-games';
import { BEYOND, type Stage } from './stage';

const NOT_EMPTY =
  'There is a game in this project already. Press ✨ New project first, then the template once more.';

/** Builds a template's whole game in its first stage; the others say what of them is there. */
export function* godotStage(stage: Stage, turn: Turn, tools: Set<string>): Work {
  const { line, number } = stage;
  if (ARENA.test(line)) {
    return number === 1 ? yield* buildArena(turn, tools) : yield* tell(ARENA_LATER);
  }
  const game = Object.entries(GODOT_GAMES).find(([name]) => new RegExp(name).test(line))?.[1];
  if (!game) throw new NothingChanged(BEYOND);
  return number === 1 ? yield* build(game) : yield* tell(game.later[number - 2] ?? BEYOND);
}

/** Words beside a tool call are shown to the player; the last ones of a stage are not. */
function* tell(text: string): Work {
  const [report = ''] = yield { say: text, calls: [call('check_project')] };
  return isBroken(report) ? 'But Godot finds a mistake in it.' : text;
}

function* buildArena(turn: Turn, tools: Set<string>): Work {
  const [scene = '', main = ''] = yield {
    say: 'I am the small builder of this computer. I make an arena with waves of robots.',
    calls: [call('read_file', { path: 'main.tscn' }), call('read_file', { path: 'main.gd' })],
  };
  if (starterIn(scene, main) !== '3d') throw new NothingChanged(NOT_EMPTY);
  return yield* godotWork({ ...turn, wish: ARENA_WISH }, tools, '');
}

function* build({ recipes, script, made }: StagedGodotGame): Work {
  const [, scene = '', main = ''] = yield {
    say: `I am the small builder of this computer. I make the whole game at once: ${made}.`,
    calls: [
      call('list_files', { path: '' }),
      call('read_file', { path: 'main.tscn' }),
      call('read_file', { path: 'main.gd' }),
    ],
  };
  const starter = starterIn(scene, main);
  const place = placeCalls(script, starter, scene, main);
  if (recipes.length > 0) {
    const [told = ''] = yield {
      say: 'First I bring the tested parts into your project.',
      calls: [call('get_recipe', { names: recipes, install: true })],
    };
    if (/Not found:|could not/.test(told)) throw new NothingChanged(told.slice(0, 200));
  }
  const report = (yield {
    say: 'Now I put them together and let Godot check it.',
    calls: [...place, call('check_project')],
  }).at(-1)!;
  if (isBroken(report)) throw new NothingChanged(`Godot finds a mistake: ${report.slice(0, 200)}`);
  const [run = ''] = yield {
    say: 'No mistakes! Now I play it for a moment.',
    calls: [call('run_game', { seconds: 2, hold: [starter === '3d' ? 'move_up' : 'move_right'] })],
  };
  const end = isBroken(run) ? 'But something went wrong while I played it.' : 'Press Play!';
  return `Your game is ready: ${made}. ${end}\nMemory: ${made} | style: - | decided: -`;
}

/** A ready-to-play game has the starter's scene, too: its main script places what it is made of. */
function starterIn(scene: string, main: string): Depth | null {
  return hasPieces(main) ? null : freeStarter(scene, main);
}

/** Puts the script into the starter that the template began with. */
function placeCalls(script: string, starter: Depth | null, scene: string, main: string): Call[] {
  const text = template('godot', 'stages', `${script}.gd`);
  if (starter === '3d') return [...writeCalls({ 'game.gd': text }), ...sceneCalls(scene, '3d')];
  if (starter === '2d') {
    return writeCalls({ 'main.gd': text, 'main.tscn': template('godot', 'stages', 'flat.tscn') });
  }
  const player = '\tadd_child(player)\n';
  if (!main.includes('# Jump Course.') || main.includes('course.gd'))
    throw new NothingChanged(NOT_EMPTY);
  return [
    ...writeCalls({ 'course.gd': text }),
    call('edit_file', {
      path: 'main.gd',
      find: player,
      replace: `${player}\tadd_child(preload("res://course.gd").new())\n`,
    }),
  ];
}
