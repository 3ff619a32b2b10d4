import type { Ask } from '../wish/asks';
import { piece as clothes } from '../wish/clothes';
import { areOrIs } from '../wish/crowds';
import { THEM } from '../wish/patterns';
import { colorName } from '../words/colors';
import { creature as knownAs, type Look } from '../words/creatures';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { sign } from './additions';
import { add, type Change, FINDS, takeOut } from './come-and-go';
import { makeover } from './makeover';
import { hasOption, type Tuned } from './options';
import {
  isAdded,
  isMeant,
  linesFor,
  optionIn,
  type Piece,
  piecesIn,
  theyAre,
  whoIs,
  withOption,
} from './pieces';

// How those look who are in a ready game, where no option of its own says it.

const WRITES =
  /\b(?:write(?! (?:to|with|her|his)\b)|(?:sign|banner|poster)\b.{0,20}?\b(?:says?|saying|with|reads?)|put (?:up )?the words?) (?:the words? |my name )?["“]?([^"“”]{1,60}?)["”]?(?: on (?:it|the .*|a .*))?[.!]*$/i;

/** "write welcome to my plaza", "a sign that says hello" */
export function putSign(change: Change, wish: string): boolean {
  const [, text] = WRITES.exec(wish) ?? [];
  if (!text) return false;
  const wanted = sign(text);
  add(change, [wanted]);
  change.said.push(wanted.said);
  return true;
}

/** Who the player is, and the colours of sky and ground. */
export function makeOver(change: Change, ask: Ask): boolean {
  const isGame = piecesIn(change.main).length > 0;
  // "i want a farm with cows", where all of it is one
  if (ask.act === 'add' && change.main.includes(`res://biome_${ask.what.word}.gd`)) return false;
  const wanted = isGame ? makeover(change.main, ask) : null;
  if (!wanted) return false;
  add(change, [wanted]);
  change.said.push(wanted.said);
  return true;
}

const SIZES: Record<string, number> = { bigger: 1.5, smaller: 0.67 };

/** "make the castle bigger": whatever was put in can be of another size. */
export function resize(main: string, ask: Ask): Tuned | null {
  if (ask.act !== 'grade' || !ask.what?.isThe) return null;
  const { what, how } = ask;
  const times = SIZES[how];
  const pieces = piecesIn(main).filter((each) => isAdded(each) && isMeant(what, each));
  if (!times || pieces.length === 0) return null;
  const next = (text: string, piece: Piece) => {
    const old = Number(/[\d.]+$/.exec(optionIn(text, piece, 'scale') ?? '')?.[0] ?? 1);
    return withOption(text, piece, 'scale', `Vector3.ONE * ${(old * times).toFixed(2)}`);
  };
  return { main: pieces.reduce(next, main), said: `${theyAre(main, what)} ${how} now.` };
}

const PACK = /("pets", "scale", Vector3\.ONE \* )([\d.]+)/;

/** "make the pets bigger", where they hatch from eggs: each has a size of its own. */
export function resizePack(main: string, ask: Ask): Tuned | null {
  const times = ask.act === 'grade' && /^pets?$/.test(ask.what?.word ?? '') && SIZES[ask.how];
  const game = piecesIn(main).find(({ script }) => script === 'pet_sim');
  if (!times || !game) return null;
  const sized = (old: string) => (Number(old) * times).toFixed(2);
  const line = `${game.it}.pets_changed.connect(get_tree().set_group.bind("pets", "scale", Vector3.ONE * ${times}))`;
  return {
    main: PACK.test(main)
      ? main.replace(PACK, (_, start: string, old: string) => start + sized(old))
      : linesFor(main, game, [line]),
    said: `Your pets are ${ask.how} now.`,
  };
}

/** "give the dog a hat" */
export function dress(main: string, ask: Ask): Tuned | null {
  if (ask.act !== 'wear' || !ask.what.cloth) return null;
  const { who, what } = ask;
  const pieces = piecesIn(main).filter(
    (each) =>
      optionIn(main, each, 'look')?.startsWith('{') &&
      (EVERYBODY.test(who.word) || isMeant(who, each)),
  );
  const worn = clothes(what);
  const next = (text: string, each: Piece) => {
    const look = JSON.parse(optionIn(text, each, 'look')!);
    const extra = `${look.extra ?? ''} ${worn.extra}`.trim();
    return withOption(text, each, 'look', JSON.stringify({ ...look, extra }));
  };
  const has = pieces.length > 1 || areOrIs(who) === 'are' ? 'have' : 'has';
  return pieces.length > 0
    ? { main: pieces.reduce(next, main), said: `${whoIs(main, who.word)} ${has} ${worn.said} now.` }
    : null;
}

/** "take the dogs hat off", "no hats", where others wear them */
export function undress(change: Change, ask: Ask): boolean {
  if (ask.act !== 'remove' || !ask.what.cloth) return false;
  const { cloth, word } = ask.what;
  const isIt = (worn: string) => worn.split('=')[0] === cloth[0];
  const rest = (all = '') => all.split(' ').filter((worn) => !isIt(worn));
  const isWorn = (all = '') => all.split(' ').some(isIt);
  const pieces = piecesIn(change.main);
  const given = pieces.filter(
    (each) =>
      each.script === 'parts/clothes' && isWorn(optionIn(change.main, each, 'wears')?.slice(1, -1)),
  );
  const dressed = pieces.filter((each) => isWorn(lookOf(change.main, each)?.extra));
  if (given.length + dressed.length === 0) return false;
  takeOut(change, given);
  for (const each of dressed) {
    const look = lookOf(change.main, each)!;
    const bare = { ...look, extra: rest(look.extra).join(' ') };
    change.main = withOption(change.main, each, 'look', JSON.stringify(bare));
  }
  change.said.push(`The ${word} ${areOrIs(ask.what)} gone.`);
  return true;
}

function lookOf(main: string, piece: Piece): Look | undefined {
  const look = optionIn(main, piece, 'look');
  return look?.startsWith('{') ? JSON.parse(look) : undefined;
}

/** "donuts instead of cookies": what one finds here is something else. */
export function otherFinds(change: Change, what: Noun, { item }: Noun): boolean {
  const piece = piecesIn(change.main).find(
    (each) =>
      !isAdded(each) &&
      FINDS.test(each.script) &&
      // "can they be donuts"
      (what.part === 'item' || THEM.test(what.word) || isMeant(what, each)),
  );
  if (!piece || !item) return false;
  const find = { ...piece, script: 'parts/find' };
  const looks = { thing: item.name, shape: item.shape };
  const main = change.main
    .replace(
      `var ${piece.it} := preload("res://${piece.script}.gd")`,
      `var ${piece.it} := preload("res://${find.script}.gd")`,
    )
    .replace(new RegExp(`^\\t+${piece.it}\\.look = .*\\n`, 'm'), '')
    .replace(
      /(\.label_prefix = )".*"/,
      `$1"${item.plural[0]!.toUpperCase()}${item.plural.slice(1)}"`,
    );
  change.main = Object.entries(looks).reduce(
    (text, [name, value]) => withOption(text, find, name, `"${value}"`),
    withOption(main, find, 'color', `Color("${item.color}")`),
  );
  change.added.push({ script: find.script, said: '' });
  const those = THEM.test(what.word) ? 'They' : `The ${what.word}`;
  change.said.push(`${those} are ${item.plural} now.`);
  return true;
}

const EVERYBODY = /^every(?:body|one)$/;
const OTHERS = /^(?:others|them|they|kids|people|friends)$/;
/** Who comes with a game itself, by what parts/clothes.gd calls them. */
const GROUPS: Record<string, string> = {
  pet: 'pets',
  pet_sim: 'pack',
  tag_game: '',
  teammate: 'teammate',
  zombie_spawner: 'enemy',
};

/** "give Sam a hat", "everybody should wear hats" */
export function dressOthers(change: Change, ask: Ask): boolean {
  if (ask.act !== 'wear' || !ask.what.cloth) return false;
  const { who, what } = ask;
  const isAll = EVERYBODY.test(who.word);
  const isOthers = isAll || OTHERS.test(who.word);
  const there = piecesIn(change.main).filter(({ script }) => script in GROUPS);
  const meant = there.filter((piece) => isOthers || isMeant(who, piece));
  if (!isAll && meant.length === 0) return false;
  const worn = clothes(what);
  if (isAll) {
    makeOver(change, { ...ask, who: nounIn('me')! });
    change.main = dress(change.main, ask)?.main ?? change.main;
    change.said = [];
  }
  const group = isOthers ? 'all' : GROUPS[meant[0]!.script];
  const lines = [`it.wears = ${JSON.stringify(worn.extra)}`, `it.group = "${group}"`];
  if (meant.length > 0) add(change, [{ script: 'parts/clothes', lines, said: '' }]);
  const whose = isAll ? 'Everybody' : THEM.test(who.word) ? 'They' : whoIs(change.main, who.word);
  // "Molly" is one, too.
  const isOne = who.isOne || !/(?:s|people|them|they)$/.test(who.word);
  change.said.push(`${whose} ${isOne ? 'has' : 'have'} ${worn.said} now.`);
  return true;
}

export function dressUp(change: Change, group: string, look: Look): void {
  const isOld = (piece: Piece) => optionIn(change.main, piece, 'group') === `"${group}"`;
  takeOut(change, piecesIn(change.main).filter(isOld));
  const lines = [
    `it.name = "${look.plural}"`,
    `it.group = "${group}"`,
    `it.look = ${JSON.stringify(look)}`,
  ];
  add(change, [{ script: 'parts/disguise', lines, said: '' }]);
}

/** "make the monsters orange", "tiny", where the game has no option for that: as slimes they can be so. */
export function repaintFoes(change: Change, ask: Ask): boolean {
  const size = ask.act === 'grade' ? SIZES[ask.how] : undefined;
  // "purple enemies"
  const color =
    ask.act === 'paint' ? ask.color : ask.act === 'add' && !ask.what.count && ask.what.color;
  if ((!color && !size) || !('what' in ask) || !ask.what) return false;
  const isBlobs = change.main.includes('res://tower_defense.gd') && isFoe(ask.what);
  if (!isBlobs || ask.what.isOne) return false;
  const slime = knownAs('slime')!;
  dressUp(change, 'enemy', color ? { ...slime, color } : slime);
  const [worn] = piecesIn(change.main).filter(({ script }) => script === 'parts/disguise');
  if (size && worn) change.main = withOption(change.main, worn, 'size', `${size}`);
  const how = color ? colorName(color) : (ask as { how: string }).how;
  change.said.push(`${theyAre(change.main, ask.what)} ${how} now.`);
  return true;
}

/** Games in which others play along, who are built like the player, and what they are called there. */
const WITH_KIDS = /res:\/\/(?:tag_game|hide_seek)\.gd/;
const KIDS =
  /^(?:others|them|they|kids|children|people|friends|players|bots|enemies|(?:tagg|catch|chas)ers?)$/;

/** "make the zombies chickens", where the game itself sends one after the other. */
export function disguise(change: Change, what: Noun, into: Noun): boolean {
  const { main, scripts } = change;
  // "can everybody be animals"
  const creature = into.word === 'animals' ? knownAs('bunny') : into.creature;
  if (creature && WITH_KIDS.test(main) && KIDS.test(what.word)) {
    dressUp(change, '', creature);
    change.said.push(`All others look like ${creature.plural} now.`);
    return true;
  }
  if (!creature || !isFoe(what) || what.isOne || !hasOption(main, scripts, what)) return false;
  dressUp(change, 'enemy', creature);
  change.said.push(`The ${what.word} look like ${creature.plural} now.`);
  return true;
}
