import { isUnknown } from '../wish/asks';
import { areOrIs } from '../wish/crowds';
import { builtName } from '../words/built';
import { isSameCreature, type Look } from '../words/creatures';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { pieceName } from '../words/ready-pieces';

/** A ready script at work in a game that is put together in its main script. */
export interface Piece {
  /** What the main script calls it; a piece without a name gets that of its script. */
  it: string;
  script: string;
  isNamed: boolean;
  /** Every word that tells which one it is: those of its names, and of texts that are set in it. */
  words: string[];
}

const MADE =
  /^\t+(?:var (\w+) := |(?:\w+\.)?add_child\()preload\("res:\/\/([\w/]+)\.gd"\)\.new\(\)/gm;
/** Names that this builder gives. */
const OWN_NAME = /^added_\d+$/;

export function piecesIn(main: string): Piece[] {
  return [...main.matchAll(MADE)].map(([, name, script = '']) => {
    const it = name ?? script.split('/').at(-1)!;
    const texts = [
      ...main.matchAll(new RegExp(`^\\t+${it}\\.(?!.*Color).*"(\\w[\\w ]*)"\\)?$`, 'gm')),
    ];
    const names = [
      OWN_NAME.test(it) ? '' : it,
      script.replace('parts/', ''),
      ...texts.map(([, text]) => text!),
    ];
    const words = names
      .join(' ')
      .toLowerCase()
      .split(/[^a-z]+/)
      .filter(Boolean);
    return { it, script, isNamed: name !== undefined, words };
  });
}

/** Whether this builder has put it in. */
export function isAdded({ it }: Piece): boolean {
  return OWN_NAME.test(it);
}

/** In such a game there is somebody whom a sword can hit. */
export const HAS_FOES =
  /res:\/\/(?:enemy_\w+|boss|zombie_spawner|tower_defense|parts\/monster)\.gd/;

/** The value that an option has in the main script. */
export function optionIn(main: string, { it }: Piece, option: string): string | undefined {
  return new RegExp(`^\\t+${it}\\.${option} = (.*)$`, 'm').exec(main)?.[1];
}

/** Sets an option of a piece, where it is set already or else where the piece is made. */
export function withOption(main: string, piece: Piece, option: string, value: string): string {
  const { it, script, isNamed } = piece;
  if (optionIn(main, piece, option) !== undefined) {
    const line = new RegExp(`^(\\t+${it}\\.${option} = ).*$`, 'm');
    return main.replace(line, (_, start: string) => start + value);
  }
  const made = `preload("res://${script}.gd").new()`;
  if (!isNamed) {
    const line = new RegExp(
      `^(\\t+)((?:\\w+\\.)?add_child\\()preload\\("res://${script}\\.gd"\\).*$`,
      'm',
    );
    return main.replace(line, (_, tabs: string, add: string) =>
      [`var ${it} := ${made}`, `${it}.${option} = ${value}`, `${add}${it})`]
        .map((each) => tabs + each)
        .join('\n'),
    );
  }
  return main.replace(
    new RegExp(`^(\\t+)var ${it} := .*$`, 'm'),
    (line, tabs: string) => `${line}\n${tabs}${it}.${option} = ${value}`,
  );
}

/** With more lines right behind the one that makes a piece. */
export function linesFor(main: string, piece: Piece, lines: string[]): string {
  // One without a name has none of its own yet.
  const named = piece.isNamed ? main : withOption(main, piece, 'name', `"${piece.it}"`);
  return named.replace(new RegExp(`^(\\t+)var ${piece.it} := .*\n`, 'm'), (made, tabs: string) =>
    [made, ...lines.map((line) => `${tabs}${line}\n`)].join(''),
  );
}

/** The player says "i": "he" is somebody else, and where nobody was named whoever comes along or hunts. */
export const IS_COMPANION = /^(?:he|him|his|she|her|one|one of them)$/;
export const SOMEBODY = /^(?:pet|teammate|parts\/(?:friend|monster))$/;

/** Who the player has become since somebody wished for it. */
export function heroIn(main: string): Look | undefined {
  const piece = piecesIn(main).find(({ script }) => script === 'parts/makeover');
  const look = piece && optionIn(main, piece, 'look');
  return look && JSON.parse(look);
}

/** By what that one is called. */
export function companionIn(main: string): string | undefined {
  return piecesIn(main)
    .find(({ script }) => SOMEBODY.test(script))
    ?.words.at(-1);
}

/** "Sam", where somebody is called so, or "The dog". */
export function whoIs(main: string, word: string): string {
  const names = [...main.matchAll(/\.(?:pet|mate)_name = "(.+)"/g)].map(([, name]) => name!);
  return names.find((name) => name.toLowerCase() === word) ?? `The ${word}`;
}

/** "Sam is", "The dogs are" */
export function theyAre(main: string, noun: Noun): string {
  const who = whoIs(main, noun.word);
  // "make one of them a witch"
  if (noun.count === 1 && areOrIs(noun) === 'are') return 'One of them is';
  return `${who} ${who.startsWith('The ') ? areOrIs(noun) : 'is'}`;
}

/** The lines that make a piece, set it up and put it into the game, where they stand together. */
export function linesOf(main: string, { it }: Piece): string {
  const lines = new RegExp(
    `^\\t+var ${it} := .*\\n(?:\\t+${it}\\..*\\n)*\\t+(?:\\w+\\.)?(?:add_child|put)\\(${it}\\b.*\\n`,
    'm',
  );
  return lines.exec(main)?.[0] ?? '';
}

/** Whether one of these words names what the player speaks of. */
export function isAbout(noun: Noun, text: string): boolean {
  return text
    .toLowerCase()
    .split(/[^a-z]+/)
    .some((word) => word.length > 2 && isSame(noun, word));
}

/** Those who help the player, whatever they look like. */
export const FRIEND = /^(?:pet|teammate|parts\/friend)$/;

/** Whether the player speaks of this piece: a pet dragon is none of "the enemies". */
export function isMeant(noun: Noun, { script, words }: Piece): boolean {
  // "remove the animals"
  if (/^animals?$/.test(noun.word) && SOMEBODY.test(script))
    return words.some((word) => isAnimal(nounIn(word)));
  // "the police car"
  const whole = noun.creature?.name ?? noun.word;
  // "the pond", which is built as a pool
  const isBuilt = script === 'parts/built' && words.includes(builtName(noun.word) ?? '-');
  const isWhole = isBuilt || (whole.includes(' ') && words.join(' ').includes(whole));
  return (isWhole || isAbout(noun, words.join(' '))) && !(isAnyFoe(noun) && FRIEND.test(script));
}

/** People have clothes of their own. */
const isAnimal = (noun: Noun | null) => noun?.creature && !noun.creature.coat && !isFoe(noun);

/** What stands for many things, or for none that a piece could be. */
const ANYTHING = /^(?:it|all|game|hero|item|paint)$/;
/** A second road is no second lap. */
const ROAD = /^(?:track|course)s?$/;
const isAnyFoe = ({ part, creature }: Noun) => part === 'enemy' || creature?.name === 'monster';
const one = (word: string) => word.replace(/s$/, '');

function isSame(noun: Noun, word: string): boolean {
  const ready = pieceName(noun.word);
  // "coin piles", of which no list knows
  if (isUnknown(noun) && !noun.isOne && one(noun.word.split(' ').at(-1)!) === one(word))
    return true;
  if (one(noun.word) === one(word) || (ready && ready === pieceName(word))) return true;
  const other = nounIn(word);
  if (!other) return false;
  if (isAnyFoe(noun) || isAnyFoe(other)) return isFoe(noun) && isFoe(other);
  if (noun.creature && other.creature) {
    return isSameCreature(noun.creature.name, other.creature.name);
  }
  if (noun.item && noun.item.name === other.item?.name) return true;
  return (
    noun.part !== null &&
    noun.part === other.part &&
    !ANYTHING.test(noun.part) &&
    !ROAD.test(noun.word)
  );
}
