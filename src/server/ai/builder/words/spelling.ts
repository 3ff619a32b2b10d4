import { CREATURE_NAMES, creature } from './creatures';
import { gradeOf } from './grades';
import { ITEM_NAMES, item } from './items';
import { wordList } from './word-list';

/** Short words as young players write them, by their sound. None of these is a word of its own. */
const BY_SOUND = wordList({
  kat: 'cat',
  kats: 'cats',
  dawg: 'dog',
  gost: 'ghost',
  gosts: 'ghosts',
  dinasor: 'dinosaur',
  dinasors: 'dinosaurs',
  dragin: 'dragon',
  dragins: 'dragons',
  dragn: 'dragon',
  draggon: 'dragon',
  lama: 'llama',
  lamas: 'llamas',
  zombi: 'zombie',
  zombis: 'zombies',
  monky: 'monkey',
  munky: 'monkey',
  rabit: 'rabbit',
  spidr: 'spider',
  pirat: 'pirate',
  kar: 'car',
  kars: 'cars',
  coyn: 'coin',
  coyns: 'coins',
  koin: 'coin',
  koins: 'coins',
  nite: 'night',
  fite: 'fight',
  rase: 'race',
  rasing: 'racing',
  raceing: 'racing',
  shoting: 'shooting',
  jumpin: 'jumping',
  jumpy: 'jumping',
  fastr: 'faster',
  bigr: 'bigger',
  biger: 'bigger',
  slowr: 'slower',
  hardr: 'harder',
  eazy: 'easy',
  esier: 'easier',
  easyer: 'easier',
  anoying: 'annoying',
  anoing: 'annoying',
  wat: 'what',
  apocolypse: 'apocalypse',
  apocalipse: 'apocalypse',
  eatin: 'eaten',
  royal: 'royale',
  unicon: 'unicorn',
  tomatos: 'tomatoes',
  evry: 'every',
  scarry: 'scary',
  skary: 'scary',
  scry: 'scary',
  litle: 'little',
  becaus: 'because',
  becuz: 'because',
  funer: 'better',
  moar: 'more',
  sumthing: 'something',
  sum: 'some',
  ther: 'there',
  enemys: 'enemies',
  enimies: 'enemies',
  babys: 'babies',
  wif: 'with',
  mor: 'more',
  wont: 'want',
  wana: 'want',
  lodes: 'lots',
  mak: 'make',
  ad: 'add',
  gam: 'game',
  gaem: 'game',
  wer: 'where',
  sno: 'snow',
  lern: 'learn',
  puzzel: 'puzzle',
  elefant: 'elephant',
  elefants: 'elephants',
  begining: 'beginning',
  flys: 'flies',
  wich: 'witch',
  ponys: 'ponies',
  volcanos: 'volcanoes',
  grean: 'green',
  blu: 'blue',
  yelow: 'yellow',
  purpel: 'purple',
});

/** From this length on, a word that is nearly a name is a slip and no other word. */
const LONG = 7;
const LONG_NAMES = [...CREATURE_NAMES, ...ITEM_NAMES].filter((name) => name.length >= LONG);
const NAMING = /\b(?:called|named|call it|name it)\b/i;

/** The player's words as they were meant: "a unicon and a dinasor" are a unicorn and a dinosaur. */
export function spelled(text: string): string {
  // A game may be called whatever its maker likes.
  const end = text.search(NAMING);
  const wish = end < 0 ? text : text.slice(0, end);
  return wish.replace(/[a-z]{2,}/gi, meant) + text.slice(wish.length);
}

function meant(word: string): string {
  const plain = word.toLowerCase();
  if (BY_SOUND[plain]) return BY_SOUND[plain];
  // "fatter" is no feather.
  if (plain.length < LONG - 1 || creature(plain) || item(plain) || gradeOf(plain)) return word;
  const plural = /[^s]s$/.test(plain) ? 's' : '';
  const one = plural ? plain.slice(0, -1) : plain;
  const name = LONG_NAMES.find((name) => {
    // "explore" is what an explorer does.
    if (name === `${one}r`) return false;
    if (Math.abs(name.length - one.length) > 1 || sound(name)[0] !== sound(one)[0]) return false;
    const slips = distance(name, one);
    const isLetterOff = slips === 1 && name.length !== one.length;
    return isLetterOff || (slips <= 2 && sound(name) === sound(one));
  });
  return name ? name + plural : word;
}

/** The consonants of a word, by their sound. */
function sound(word: string): string {
  const plain = word
    .replace(/ph/g, 'f')
    .replace(/c(?=[eiy])|z/g, 's')
    .replace(/ck|c|q/g, 'k');
  return (
    plain[0] +
    plain
      .slice(1)
      .replace(/[aeiouyh]/g, '')
      .replace(/(.)\1+/g, '$1')
  );
}

/** How many letters must be changed, added or left out. */
function distance(one: string, other: string): number {
  let row = Array.from({ length: other.length + 1 }, (_, i) => i);
  for (const [i, letter] of [...one].entries()) {
    const next = [i + 1];
    for (const [j, there] of [...other].entries()) {
      next.push(Math.min(row[j]! + Number(letter !== there), row[j + 1]! + 1, next[j]! + 1));
    }
    row = next;
  }
  return row.at(-1)!;
}
