import type { Turn } from '../conversation';
import { robloxWork } from '../roblox';
import { template } from '../templates';
import { type Call, call, NothingChanged, type Work } from '../work';
import { ROBLOX_GAMES } from './roblox-games';
import { BEYOND, type Stage } from './stage';

const LOOK = 'return #workspace:GetDescendants() .. " things in Workspace"';

/** Makes what it can of a stage, and says what it leaves out. */
export function* robloxStage(
  { line, number }: Stage,
  turn: Turn,
  run: (code: string) => Call,
): Work {
  const game = Object.keys(ROBLOX_GAMES).find((name) => line.includes(name)) ?? '';
  const stage = ROBLOX_GAMES[game]?.[number - 1];
  if (!stage) throw new NothingChanged(BEYOND);
  const { say, recipes = [], luau, wish } = stage;
  if (wish) return yield* robloxWork({ ...turn, wish }, run);

  const calls = [
    ...recipes.map((config) =>
      call('get_recipe', { names: Object.keys(config), install: true, config }),
    ),
    ...(luau ? [run(template('roblox', 'stages', `${luau}.luau`))] : []),
  ];
  // Words beside a tool call are shown to the player; the last ones of a stage are not.
  const results = yield { say, calls: calls.length > 0 ? calls : [run(LOOK)] };
  const failed = results.find((text) =>
    /^ERROR|install FAILED|could not install|Not found:/.test(text),
  );
  if (failed) throw new NothingChanged(`Roblox Studio did not take it: ${failed.slice(0, 200)}`);
  return say;
}
