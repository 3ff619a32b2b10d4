import { type ChangedGame, changedGame, refuseChange } from '../changed-game';
import type { Turn } from '../conversation';
import { firstGame } from '../first-game';
import { remarkOn } from '../replies/refusal';
import {
  aboutGame,
  memoryLine,
  NOTHING_LEFT,
  OLD_GAME_BACK,
  OTHER_IN_PLACE,
  UPLOAD_FIRST,
} from '../replies/talk';
import { gameIn, rulesOf, type Settings } from '../settings';
import { template } from '../templates';
import { isNotUploaded } from '../wish/made-picture';
import { type Call, NothingChanged, type Work } from '../work';
import { robloxVersion } from './version';

/**
 * Builds a game in the open Roblox place, or builds its own game there anew with what is asked. Somebody
 * else's stays as it is.
 */
export function* robloxWork(turn: Turn, run: (code: string) => Call): Work {
  const { wish, mistakes } = turn;
  const [found = ''] = yield {
    say: 'I look at your place first.',
    calls: [run(template('roblox', 'look.luau'))],
  };
  const before = gameIn(found);
  if (!wish) return NOTHING_LEFT;
  if (!before && found.includes('Another game'))
    throw new NothingChanged(remarkOn(wish, () => false) || OTHER_IN_PLACE);
  if (!before && found.includes('Only things')) refuseChange(wish);

  const made = robloxVersion(wish) ?? (before ? null : firstGame(wish, 'roblox'));
  const { settings, said }: ChangedGame =
    made || mistakes.length > 0
      ? { settings: (made?.settings ?? before)!, said: [] }
      : changedGame(before!, turn, 'roblox');

  const say = said[0] ?? `I build “${settings.TITLE}” now.`;
  const [built = ''] = yield { say, calls: [run(gameCode(settings))] };
  if (built.startsWith('ERROR')) {
    throw new NothingChanged(`Roblox Studio did not take it: ${built.slice(0, 200)}`);
  }
  const text = made
    ? [made.lacks, aboutGame(settings), before && OLD_GAME_BACK].filter(Boolean).join(' ')
    : `${said.join(' ')} Press Play in Studio to try it!`;
  const picture = isNotUploaded(wish) ? ` ${UPLOAD_FIRST}` : '';
  return `${text}${picture}\n${memoryLine(settings)}`;
}

/** Everything in one script: the settings, what all games share, this kind of game, and its rules. */
export function gameCode(settings: Settings): string {
  const part = (name: string) => template('roblox', `${name}.luau`);
  const looks = part('figures') + part('rides');
  const lesson = settings.LEARN.about && part('lesson');
  const ownRules = settings.KIND === 'ball' ? part('ball_rules') : lesson;
  return [
    `local SETTINGS = [==[${JSON.stringify(settings)}]==]`,
    `local RULES = [==[${looks}${part('feast')}${part('rules')}${ownRules}]==]`,
    `local VIEW = [==[${part('view')}]==]`,
    'local S = game:GetService("HttpService"):JSONDecode(SETTINGS)',
    looks,
    part('start'),
    part('things'),
    settings.ITEMS.some(({ deed }) => deed) ? part('waiting') : '',
    part(rulesOf(settings)),
    part('land'),
    part('finish'),
  ].join('\n');
}
