import { an } from '../replies/talk';
import { type Ask, isEquipment } from '../wish/asks';
import { amountAsked } from '../wish/crowds';
import { THEM } from '../wish/patterns';
import { item } from '../words/items';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { pieceName, READY_PIECES } from '../words/ready-pieces';
import { additionsFor, coins, MOST_COINS } from './additions';
import { add, type Change, FINDS, GOAL, isTuned, takeOut, withGoal } from './come-and-go';
import {
  disguise,
  dress,
  dressOthers,
  dressUp,
  makeOver,
  otherFinds,
  repaintFoes,
  resize,
  resizePack,
  undress,
} from './looks-here';
import { hasOption, isListed, MONEY, optionsOf, setOption, type Tuned } from './options';
import {
  FRIEND,
  HAS_FOES,
  isAdded,
  isMeant,
  linesFor,
  linesOf,
  optionIn,
  type Piece,
  piecesIn,
  theyAre,
  whoIs,
  withOption,
} from './pieces';

// Who and what comes into a game that is made of ready pieces, and goes again.

/** These may go, also where the game itself has brought them; without others it would be no game. */
const COMPANION = /^(?:pet|pet_pack|teammate)$/;
const HUNTER = /^(?:parts\/monster|enemy_chase)$/;

/** "more of them", "too many dinosaurs" and "slower dinosaurs", where the zombies look so since somebody wished for it */
function ofEnemies(main: string, ask: Ask): Ask {
  // "can they be chickens", where nobody was named
  if (ask.act === 'swap' && THEM.test(ask.what.word) && ask.into.creature)
    return { ...ask, what: nounIn('enemies')! };
  const isOfSome = ask.act === 'grade' || (ask.act === 'add' && ask.what.amount);
  if (!isOfSome || !ask.what) return ask;
  const { what } = ask;
  const disguised = piecesIn(main).find(
    (piece) => piece.script === 'parts/disguise' && isMeant(what, piece),
  );
  const group = disguised && optionIn(main, disguised, 'group');
  if (group === '""') return { ...ask, what: { ...nounIn('kids')!, amount: what.amount } };
  return group === '"enemy"' || (ask.act === 'add' && THEM.test(what.word) && HAS_FOES.test(main))
    ? { ...ask, what: { ...nounIn('enemies')!, amount: what.amount } }
    : ask;
}

/** Does one thing that is asked; false when no ready piece can. */
export function follow(change: Change, wanted: Ask): boolean {
  const asked = ofEnemies(change.main, wanted);
  const into = asked.act === 'turn' ? nounIn(asked.into) : null;
  // "can it be dinos instead": that is not the player.
  const isMany = into?.creature && !into.isOne;
  const ask: Ask = isMany ? { act: 'swap', what: nounIn('enemies')!, into } : asked;
  return (
    isTuned(change, resizePack(change.main, ask)) ||
    startRich(change, ask) ||
    isTuned(change, arm(change, ask)) ||
    isTuned(change, setOption(change.main, change.scripts, ask)) ||
    repaintFoes(change, ask) ||
    isTuned(change, calmDown(change, ask)) ||
    isTuned(change, resize(change.main, ask)) ||
    dressOthers(change, ask) ||
    isTuned(change, dress(change.main, ask)) ||
    isTuned(change, alongAlready(change.main, ask)) ||
    changeSides(change, ask) ||
    countFinds(change, ask) ||
    (ask.act === 'swap' ? swap(change, ask) : bring(change, ask)) ||
    takeOff(change, ask) ||
    makeOver(change, ask)
  );
}

/** "take off all the hats", but of "take my hat off" others keep theirs */
function takeOff(change: Change, ask: Ask): boolean {
  if (ask.act !== 'remove' || ask.what.isMine || !undress(change, ask)) return false;
  makeOver(change, ask);
  return true;
}

/** "the wolf is too mean": it need not go for that. */
function calmDown({ main, scripts }: Change, ask: Ask): Tuned | null {
  if (ask.act !== 'dislike' || ask.isUgly) return null;
  const isHunter = (piece: Piece) => HUNTER.test(piece.script) && isMeant(ask.what, piece);
  return piecesIn(main).some(isHunter)
    ? setOption(main, scripts, { act: 'grade', what: ask.what, how: 'slower', strong: false })
    : null;
}

/** "can Sam have a bigger sword": whatever he fights with hits harder. */
function arm({ main, scripts }: Change, ask: Ask): Tuned | null {
  const who = ask.act === 'add' && isEquipment(ask.what) ? ask.to : undefined;
  const option =
    who &&
    optionsOf(main, scripts).find(({ piece, name }) => name === 'damage' && isMeant(who, piece));
  return option
    ? {
        main: withOption(main, option.piece, 'damage', `${Math.round(Number(option.value) * 1.5)}`),
        said: `${theyAre(main, who)} stronger now.`,
      }
    : null;
}

/** "give me 1000 coins", where one saves up for things: the game takes the purse that is there. */
function startRich(change: Change, ask: Ask): boolean {
  if (ask.act !== 'add' || !MONEY.test(ask.what.word)) return false;
  const { count = 0 } = ask.what;
  const saved = optionsOf(change.main, change.scripts).find(
    ({ piece, name }) => SAVES_UP.test(piece.script) && name === 'save_key',
  );
  if (!saved || !count || (ask.adds && count <= MOST_COINS)) return false;
  const lines = [
    'var purse := preload("res://cash.gd").new()',
    `purse.save_key = ${saved.value}`,
    'add_child(purse)',
    `purse.set_coins(maxi(purse.coins, ${count}))`,
  ];
  change.main = PURSE.test(change.main)
    ? change.main.replace(PURSE, (_, start: string) => start + count)
    : linesFor(change.main, saved.piece, lines);
  change.added.push({ recipe: 'cash', said: '' });
  change.said.push(`You begin with ${count} coins now.`);
  return true;
}
export const PURSE = /(purse\.set_coins\(maxi\(purse\.coins, )\d+/;
const SAVES_UP = /^(?:tycoon_game|pet_sim)$/;

/** "she should follow me", behind "i want a kitten" */
function alongAlready(main: string, ask: Ask): Tuned | null {
  const mood = ask.act === 'mood' ? ask.mood : ask.act === 'add' ? ask.what.mood : undefined;
  if (mood !== 'nice' || !('what' in ask) || !ask.what?.isThe) return null;
  const { what } = ask;
  const isAlong = piecesIn(main).some((piece) => FRIEND.test(piece.script) && isMeant(what, piece));
  return isAlong
    ? { main, said: `${whoIs(main, what.word)} ${what.isOne ? 'runs' : 'run'} along beside you.` }
    : null;
}

/** "the cat should chase me", "make the wolf nice" */
function changeSides(change: Change, ask: Ask): boolean {
  if (ask.act !== 'mood' || !ask.what.isThe) return false;
  const pieces = piecesMeant(change.main, ask.what).filter(isAdded);
  if (pieces.length === 0) return false;
  const who = { ...ask.what, mood: ask.mood, isThe: false, count: pieces.length };
  takeOut(change, pieces);
  return bring(change, { act: 'add', what: who, adds: true });
}

const NAMED_BY: Record<string, string> = {
  pet: 'pet_name',
  teammate: 'mate_name',
  'parts/friend': 'pet_name',
  'parts/monster': 'enemy_name',
};

const IS_CALLED =
  /^(?:(?:(?:that|who|it|he|she) is )?(?:called|named)|(?:call|name) (?:it|him|her)|(?:it is|his|her) name is) (\p{L}{1,20})$/u;

/** "a dog called Rex", "… and call it Rex": what follows on who has just come. */
export function isName(change: Change, text: string): boolean {
  const name = IS_CALLED.exec(text)?.[1];
  return name !== undefined && change.added.length > 0 && callNewest(change, name);
}

function callNewest(change: Change, name: string): boolean {
  const called = name[0]!.toUpperCase() + name.slice(1);
  const isNamed = nameNewest(change, `"${called}"`);
  // "add my friends Mia and Ben": two that are told alike
  const isSecond = change.said.indexOf(change.said.at(-1)!) < change.said.length - 1;
  if (isNamed && isSecond) change.said.splice(-1, 1, `${called} comes as well.`);
  else if (isNamed) change.said.push(`The name is ${called}.`);
  return isNamed;
}

function nameNewest(change: Change, name: string): boolean {
  const newest = piecesIn(change.main).find(isAdded);
  const option = newest && NAMED_BY[newest.script];
  if (option) change.main = withOption(change.main, newest, option, name);
  return option !== undefined;
}

function bring(change: Change, ask: Ask): boolean {
  // "make the zombies nice": those of the game hunt as they do, and another one would be no help.
  if (ask.act === 'mood' && ask.what.isThe && isFoe(ask.what) && HAS_FOES.test(change.main))
    return false;
  // "one is enough", where there are three
  if (ask.act === 'add' && !ask.adds && ask.what.count && ask.what.amount !== 'more') {
    const there = piecesMeant(change.main, ask.what).length;
    const tooMany = there - ask.what.count;
    // "only 2", where there are two
    if (tooMany === 0 && ask.what.amount === 'only') {
      change.said.push(`There ${there === 1 ? 'is' : 'are'} ${there} ${ask.what.word} now.`);
      return true;
    }
    if (tooMany > 0) return bring(change, { act: 'remove', what: { ...ask.what, count: tooMany } });
  }
  const isFewer = ask.act === 'add' && ask.what.amount === 'fewer';
  // "the mouse is scary", though it only comes along
  const isScary = ask.act === 'grade' && ask.how === 'nicer' && ask.what?.creature;
  const goes =
    // "my pet is stupid" sends nobody away.
    ask.act === 'remove' || (ask.act === 'dislike' && !ask.isUgly) || isFewer || isScary
      ? ask.what
      : null;
  const all = goes ? piecesMeant(change.main, goes) : [];
  const pieces = all.slice(0, goes?.count ?? (isFewer ? Math.ceil(all.length / 2) : all.length));
  if (goes && pieces.length > 0) {
    const isSome = pieces.length < all.length;
    const isDressed = pieces.every(({ script }) => script === 'parts/disguise');
    change.said.push(
      isDressed
        ? 'They look as they did at first.'
        : isSome
          ? `${pieces.length} of ${all.length} ${goes.creature?.plural ?? goes.word} went away.`
          : `${theyAre(change.main, goes)} gone.`,
    );
    takeOut(change, pieces);
  }
  // What somebody else shall fight with is none of the player's.
  const isOfOther = ask.act === 'add' && ask.to && ask.to.part !== 'hero' && isEquipment(ask.what);
  const wanted = isOfOther || speaksOfThose(change, ask) ? [] : additionsFor(ask, change.main);
  add(change, wanted);
  change.said.push(...wanted.map(({ said }) => said));
  if (ask.act === 'add' && ask.what.name && wanted.length > 0) callNewest(change, ask.what.name);
  return pieces.length > 0 || wanted.length > 0;
}

/** "blue zombies" are those of the game, and no others beside them. */
function speaksOfThose({ main, scripts }: Change, ask: Ask): boolean {
  // "i want a smaller car" wants no other one.
  if (ask.act === 'grade' && ask.what?.creature)
    return ownPieces(main).some((piece) => isMeant(ask.what!, piece));
  if (ask.act !== 'add') return false;
  // "the boxes are in the way"
  if (ask.what.isThe && ask.what.purpose === 'flee') return true;
  // "more friends" come as newcomers do.
  if (/^friends?$/.test(ask.what.word)) return false;
  // "i want my car to be a police car", "can the dog fight him"; but "add my dog" is about one that comes.
  const isOwn = ask.what.creature?.ride || !ask.what.isMine;
  const isHere =
    ask.what.isThe &&
    ownPieces(main).some(
      (piece) => (isOwn || (!ask.adds && FRIEND.test(piece.script))) && isMeant(ask.what, piece),
    );
  // "the monsters should come from both sides"
  const isFoes = ask.what.isThe && hasOption(main, scripts, ask.what);
  if (isHere || isFoes || isListed(main, scripts, ask.what)) return true;
  const { amount, color, count, isOne } = ask.what;
  if (count || (ask.adds && !amount)) return false;
  const isThere = ownPieces(main).some((piece) => isMeant(ask.what, piece));
  // "more enemies" and "more towers", where those of the game come as they like
  if (amount) return hasOption(main, scripts, ask.what) || (isThere && !ask.what.creature);
  return isThere && (Boolean(color) || !isOne);
}

const ownPieces = (main: string) => piecesIn(main).filter((piece) => !isAdded(piece));

/** "20 cookies", "fewer eggs": as many more lie there, or one has to find fewer. */
function countFinds(change: Change, ask: Ask): boolean {
  if (ask.act !== 'add' && !(ask.act === 'remove' && ask.what.count)) return false;
  // "put the cookies on the ceiling" wants no others.
  if (ask.act === 'add' && ask.what.isThe && !ask.what.count && !ask.what.amount) return false;
  const noun: Noun = ask.act === 'add' ? ask.what : { ...ask.what, amount: 'fewer' };
  const alike = ownPieces(change.main).find(
    (piece) => FINDS.test(piece.script) && isMeant(noun, piece),
  );
  // "give me 100 coins", where one finds eggs
  const isMoney = MONEY.test(noun.word) && noun.amount !== 'more';
  if (alike && isMoney && optionIn(change.main, alike, 'look')) return false;
  const old = Number(GOAL.exec(change.main)?.[2]);
  const asked = alike && amountAsked(noun, old, ask.act === 'add' && ask.adds);
  if (!asked) return false;
  const more = Math.round(asked) - old;
  const one = optionIn(change.main, alike, 'look') ?? optionIn(change.main, alike, 'thing');
  const name = one?.replaceAll('"', '') ?? 'coin';
  const things = item(name)?.plural ?? `${name}s`;
  if (more > 0) {
    const look = ['look', 'color', 'thing', 'shape'].flatMap((option) => {
      const value = optionIn(change.main, alike, option);
      return value ? [`it.${option} = ${value}`] : [];
    });
    const { script } = alike;
    const found = { ...coins(more, things, look, ' more'), script };
    add(change, [found]);
    change.said.push(found.said);
  } else {
    change.main = withGoal(change.main, more);
    change.said.push(`You win with ${old + more} ${old + more === 1 ? name : things} now.`);
  }
  return true;
}

/** "make the dog a cat": the one goes, and as many of the others come, on the same side. */
function swap(change: Change, ask: Extract<Ask, { act: 'swap' }>): boolean {
  const { what, into } = ask;
  const pieces = piecesMeant(change.main, what).slice(0, what.count);
  const [first] = pieces;
  if (!first) {
    return (
      otherFinds(change, what, into) ||
      disguise(change, what, into) ||
      // "i want a cat, not a dog", where there is none
      (what.creature !== null &&
        !what.isThe &&
        !isFoe(what) &&
        !piecesIn(change.main).some((piece) => isMeant(what, piece)) &&
        bring(change, { act: 'add', what: into, adds: true }))
    );
  }
  // Whoever fights beside the player goes on with it, and so do zombies that look like ducks already.
  const isDressed = first.script === 'parts/disguise';
  const group = isDressed ? optionIn(change.main, first, 'group')?.slice(1, -1) : first.script;
  if (/^(?:teammate|enemy|)$/.test(group ?? '-') && pieces.length === 1 && into.creature) {
    const { name, plural } = into.creature;
    const who = theyAre(change.main, what);
    dressUp(change, group!, into.creature);
    change.said.push(`${who} ${group === 'teammate' ? an(name) : plural} now.`);
    return true;
  }
  const mood = HUNTER.test(first.script) ? 'cross' : 'nice';
  const wanted = additionsFor({ ...ask, into: { ...into, mood, count: pieces.length } });
  if (wanted.length === 0) return false;
  const name = mood === 'nice' && optionIn(change.main, first, NAMED_BY[first.script] ?? '');
  const who = theyAre(change.main, what);
  takeOut(change, pieces);
  add(change, wanted);
  if (name) nameNewest(change, name);
  const { creature } = into;
  const whom = creature && (pieces.length > 1 ? creature.plural : an(creature.name));
  change.said.push(...(whom ? [`${who} ${whom} now.`] : wanted.map(({ said }) => said)));
  return true;
}

/** The pieces that may be taken out and that a word names. */
function piecesMeant(main: string, noun: Noun): Piece[] {
  const ready = READY_PIECES[pieceName(noun.word) ?? '']?.script;
  return piecesIn(main).filter(
    (piece) =>
      (isAdded(piece) || COMPANION.test(piece.script)) &&
      linesOf(main, piece) !== '' &&
      (ready === `${piece.script}.gd` || isMeant(noun, piece)),
  );
}
