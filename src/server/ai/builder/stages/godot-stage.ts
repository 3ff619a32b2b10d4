import type { Turn } from '../conversation';
import { godotWork } from '../godot';
import { emptyStarter, sceneCalls, writeCalls } from '../godot/project';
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
  const [scene = ''] = yield {
    say: 'I am the small builder of this computer. I make an arena with waves of robots.',
    calls: [call('read_file', { path: 'main.tscn' })],
  };
  if (emptyStarter(scene) !== '3d') throw new NothingChanged(NOT_EMPTY);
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
  const place = placeCalls(script, scene, main);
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
  const flat = emptyStarter(scene) !== '3d';
  const [run = ''] = yield {
    say: 'No mistakes! Now I play it for a moment.',
    calls: [call('run_game', { seconds: 2, hold: [flat ? 'move_right' : 'move_up'] })],
  };
  const end = isBroken(run) ? 'But something went wrong while I played it.' : 'Press Play!';
  return `Your game is ready: ${made}. ${end}\nMemory: ${made} | style: - | decided: -`;
}

/** Puts the script into the starter that the template began with. */
function placeCalls(script: string, scene: string, main: string): Call[] {
  const text = template('godot', 'stages', `${script}.gd`);
  const starter = emptyStarter(scene);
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
