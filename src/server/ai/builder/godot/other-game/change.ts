import type { Ask } from '../../wish/asks';
import type { Noun } from '../../words/noun';
import { amount } from './amounts';
import { background } from './background';
import { paced } from './pace';
import { type Change, type Game, placesInScenes, replaced, type Setting } from './sources';
import { JUMP, ofEnemies, ofPlayer, ofThing, SPEED } from './who';

const STEPS: Record<string, number> = { faster: 1.5, slower: 0.65, higher: 1.25, lower: 0.8 };
const PACES: Record<string, [times: number, said: string]> = {
  faster: [1.3, 'Everything goes faster now.'],
  slower: [1 / 1.3, 'Everything goes slower now.'],
  harder: [1.15, 'Everything goes a little faster now, so it is harder.'],
  easier: [1 / 1.15, 'Everything goes a little slower now, so it is easier.'],
};

/** Null for all that the names in the game do not say for sure. `text` is the piece of the wish. */
export function changeFor(game: Game, ask: Ask, text: string): Change | null {
  if (ask.act === 'paint' && ask.what.part === 'sky') return background(game, ask.color);
  if (ask.act === 'add') return amount(game, ask.what);
  if (ask.act === 'usual' && /^(?:it|game|hero)$/.test(ask.what.part ?? ''))
    return paced(game, 0, 'Everything goes as fast as at first.');
  if (ask.act !== 'grade') return null;
  const { what, how } = ask;
  if (/^(?:high|low)er$/.test(how)) {
    const isHigh = (how === 'higher') !== (what?.word === 'gravity');
    const isOfPlayer =
      !what || /^(?:hero|it)$/.test(what.part ?? '') || /^(?:jumps?|gravity)$/.test(what.word);
    if (!isOfPlayer) return null;
    const step = isHigh ? 'higher' : 'lower';
    return graded(game, ofPlayer(game, JUMP), STEPS[step]!, `You jump ${step} now.`);
  }
  const [times, said] = PACES[how] ?? [];
  if (!times || !said) return null;
  const isMe = what ? what.part === 'hero' : /\b(?:i|me|my)\b/.test(text);
  // "run faster" is said of the player, where there is one who runs.
  const isRun = !isMe && !what && /^(?:run|walk|move) /.test(text);
  const own = isRun ? changeFor(game, ask, `i ${text}`) : null;
  if (own) return own;
  const isGame = !isMe && (!what || /^(?:it|game|all|level|world)$/.test(what.part ?? ''));
  if (isGame) return otherLives(game, how) ?? paced(game, times, said) ?? slowerFoes(game, how);
  const step = STEPS[how];
  if (!step) return null;
  const who = !what || /^(?:me|myself|i)$/.test(what.word) ? 'You are' : whoIs(what);
  const whose = isMe
    ? ofPlayer(game, SPEED)
    : what!.part === 'enemy'
      ? ofEnemies(game, SPEED)
      : ofThing(game, what!.word, SPEED);
  return graded(game, whose, step, `${who} ${how} now.`);
}

function whoIs({ word, isOne }: Noun): string {
  if (/^(?:he|him|she|her)$/.test(word)) return 'The player is';
  return `The ${word} ${isOne ? 'is' : 'are'}`;
}

/** Where nobody runs, as among towers, a slower game is no easier. */
function otherLives(game: Game, how: string): Change | null {
  const many = ({ easier: 'more', harder: 'fewer' } as const)[how];
  if (!many || ofPlayer(game, SPEED).length > 0) return null;
  const change = amount(game, { word: 'lives', part: 'hearts', amount: many });
  return change?.edits.length ? change : null;
}

/** Where the game sets its pace itself. */
function slowerFoes(game: Game, how: string): Change | null {
  const said = `The enemies are ${how === 'easier' ? 'slower' : 'faster'} now, so it is ${how}.`;
  const times = { easier: 0.8, harder: 1.25 }[how];
  return times ? graded(game, ofEnemies(game, SPEED), times, said) : null;
}

function graded(game: Game, settings: Setting[], times: number, said: string): Change | null {
  const places = settings.flatMap((each) =>
    [...each.places, ...placesInScenes(game, each)].map((place) => ({ ...place, of: each.script })),
  );
  // Of two players only one would change, or it would be set to something else at once.
  const isUnsure = settings.some(
    ({ script, isOpen }) => isOpen || places.every(({ of }) => of !== script),
  );
  if (isUnsure) return null;
  const edits = places.flatMap((place) => {
    const next = scaled(place.number, times);
    return next === place.number ? [] : [replaced(place, next)];
  });
  return edits.length > 0 ? { edits, calls: [], said } : null;
}

/** A whole number stays one, as its name may take no others, and never becomes nothing. */
function scaled(number: string, times: number): string {
  const old = Number(number);
  const next = old * times;
  if (number.includes('.')) return String(Number(next.toPrecision(3))).replace(/^-?\d+$/, '$&.0');
  if (Math.abs(old) < 2) return number;
  const whole = Math.round(next);
  return String(whole === old ? old + Math.sign(next - old) : whole);
}
