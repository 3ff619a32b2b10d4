import { piecesLeft } from '../changed-game';
import { type Edit, editCalls } from '../code/edits';
import { tune } from '../code/tune';
import type { Turn } from '../conversation';
import { IDEAS_FOR_OTHERS } from '../ideas';
import type { Works } from '../replies/examples';
import { remarkOnOther } from '../replies/refusal';
import { cannot, leftOut, NOT_FAST } from '../replies/talk';
import { gameNameIn } from '../wish';
import { heardIn } from '../wish/asks';
import { commandOf } from '../wish/command';
import { call, NothingChanged, type Work } from '../work';
import { renamed } from './project';
import type { Texts } from './recipe-game';
import { changeAndCheck } from './try-out';

const SCRIPTS_READ = 8;
/** The built-in player, and what others have written for many games. */
const NOT_THE_GAME = /^(?:player|touch_controls|player_2d|touch_controls_2d)\.gd|^addons\//;

/**
 * A game that somebody else made: its numbers can be changed where their names say what they are. A quick
 * edit has no reply to read more than `main`, its main script.
 */
export function* tuneOtherGame(
  { wish, quick }: Turn,
  files: string,
  { main, project }: Texts,
  tools: Set<string>,
): Work {
  const { rest, calls: rename, said: named } = renamed(wish, project);
  if (named.length > 0 && !rest) return yield* changeAndCheck(rename, named, tools);
  const scripts = [...files.matchAll(/^(\S+\.gd) /gm)]
    .map(([, path]) => path!)
    .filter((path) => (quick ? path === 'main.gd' : !NOT_THE_GAME.test(path)))
    .slice(0, SCRIPTS_READ);
  const calls = scripts.map((path) => call('read_file', { path }));
  const read = { say: 'I read how your game works.', calls };
  const texts = calls.length === 0 ? [] : quick ? [main] : yield read;
  const works: Works = (idea) =>
    gameNameIn(idea)?.rest === '' || tuned(texts, idea).said.length > 0;
  const remark = remarkOnOther(wish, works);
  if (remark) throw new NothingChanged(remark);
  const { edits, said, missed } = tuned(texts, rest);
  if (said.length === 0 && named.length === 0)
    throw new NothingChanged(quick ? NOT_FAST : cannot(IDEAS_FOR_OTHERS.filter(works)));
  const changes = scripts.flatMap((path, i) => editCalls(path, texts[i]!, edits[i]!));
  const told = [...said, ...named, ...leftOut(piecesLeft(rest, missed))];
  return yield* changeAndCheck([...changes, ...rename], told, tools);
}

/** Each piece of the wish may be about another script. */
function tuned(texts: string[], wish: string) {
  const edits = texts.map((): Edit[] => []);
  const said: string[] = [];
  const missed = heardIn(wish).filter(({ asks }) => {
    const found = texts.map((text) => tune(text, asks.map(commandOf).join(', ')));
    const first = found.findIndex((each) => each.edits.length > 0);
    if (first < 0) return true;
    said.push(...found[first]!.said);
    for (const [i, own] of edits.entries()) {
      if (i !== first && !found[first]!.isAll) continue;
      own.push(...found[i]!.edits.filter(({ at }) => own.every((edit) => edit.at !== at)));
    }
    return false;
  });
  return { edits, said, missed };
}
