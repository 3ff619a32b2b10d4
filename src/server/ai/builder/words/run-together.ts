import { COLORS } from './colors';
import { isEnglish } from './english';
import { isNamed } from './named';
import type { Near } from './nearest-word';
import { rarity } from './said-most';

/** Before or behind one of these a space was left out. Two others are one word: a "firedog", the "highscore". */
const LOOSE = new Set(
  `a an the my your me is are was isnt it im its in on at to of for with and so i we you he she they this that
  there more less some any all only every no not very really too also even enough ones make makes add put want need
  have has had get give take keep like go be can cant dont should could would do please pls now then instead
  again everywhere together bigger smaller faster slower higher lower longer shorter wider darker brighter
  taller harder easier tiny big different second`.split(/\s+/),
);
/** A letter begins many words by chance: "iland" is an island, and Amelie is a name. */
const BEHIND_I =
  /^(?:want|wanna|dont|can|cant|like|love|hate|need|have|am|think|wish|keep|see|die)$/;

const RARE = 0.3;

/** "makeit" and "addadog" with their spaces. */
export function parted(word: string, most = 3): Near | null {
  let nearest: Near | null = null;
  for (let at = 1; at < word.length - 1; at++) {
    const [one, rest] = [word.slice(0, at), word.slice(at)];
    const doubt = doubtOf(one);
    if (doubt === null || (one === 'i' && !BEHIND_I.test(rest))) continue;
    const isLoose = [one, rest].some((each) => LOOSE.has(each) || COLORS[each]);
    const behind = isLoose ? doubtOf(rest) : null;
    const isLetter = at === 1;
    const more =
      behind === null && most > 2 && !isLetter && LOOSE.has(one) ? parted(rest, most - 1) : null;
    if ((behind === null && !more) || (isLetter && behind === RARE)) continue;
    const far = 0.1 + doubt + (more?.far ?? 0.45 + behind!);
    if (far < (nearest?.far ?? Number.POSITIVE_INFINITY))
      nearest = { word: `${one} ${more?.word ?? rest}`, far };
  }
  return nearest;
}

/** Two or three letters may be any part of a word by chance. */
function doubtOf(word: string): number | null {
  if (LOOSE.has(word)) return 0.05;
  if (word.length < 3) return null;
  const rare = rarity(word);
  if (rare < 1) return rare * 0.2;
  if (isNamed(word)) return 0.15;
  return word.length > 3 && isEnglish(word) ? RARE : null;
}
