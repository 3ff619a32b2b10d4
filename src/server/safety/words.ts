import type { Account } from '../accounts/accounts';
import { asRead } from './as-read';
import { hasBadWordIn } from './bad-words';
import { hasPhoneNumber } from './phone-number';

/** Whether others may read what somebody wrote; what is stopped from a kid is told to its parents. */
export type TextCheck = (author: Account, text: string) => boolean;

/** What a text has that other children may not read. */
export type Unfit = 'bad_word' | 'email' | 'link' | 'phone' | 'address' | 'other_app';

/** Endings of sites with which nobody begins a sentence: many forget the blank before one. */
const SITE = String.raw`(?:com|net|org|info|biz|xyz|site|online|website|club|shop|store|app|dev|io|co|tv|ca|uk|de|fr|nl|eu|ru|cn)\b`;
const DOT = String.raw`(?: ?\. ?| ?[([{]? ?dot ?[)\]}]? ?)`;
const LINKS = [
  String.raw`\bhttps?://|\bwww\.|[\w-]\.${SITE}|[\w-]\.[a-z]{2,24}/\w`,
  String.raw`[\w-]${DOT}(?:com|org|xyz)\b`,
  // A server's address in numbers.
  String.raw`(?<![\d.])[1-9]\d{1,2}(?:\.\d{1,3}){3}(?![\d.])`,
];

const NUMBER = String.raw`\d{1,5}[a-z]?,? `;
const STREET = 'street|st|road|rd|avenue|ave|boulevard|blvd';
/** The last ones also mean other things, so a name or a home must stand beside them. */
const LANE = `${STREET}|drive|lane|court|crescent|terrace`;
const inCapitals = (words: string) => words.replace(/\b./g, (letter) => letter.toUpperCase());
/** "On the road" and "a 2 lane road" name none. */
const NAMES = String.raw`(?:(?!(?:for|i|we|you|he|she|it|they|the|an?|this|that|my|our|your|his|her|their|its|same|of|on|in|at|to|and|or|more|lane|way)\b)[\p{L}'’.-]{2,30} ){1,3}`;
/** "Level 7 Rainbow Road" is no house. */
const PLAYED = 'level|world|stage|track|map|round|lap|part|top';
const ADDRESSES = [
  // A house number, and a street with a name: in capitals, or behind "at" or "is". "1 long road" is a road.
  new RegExp(
    String.raw`(?<!\b(?:${PLAYED}|${inCapitals(PLAYED)}) )\b${NUMBER}(?:\p{Lu}[\p{L}'’.-]{1,30} ){1,3}(?:${inCapitals(LANE)})\b`,
    'u',
  ),
  new RegExp(
    String.raw`(?:^|\b(?:at|to|is|in|on|near|no|house|home|address) )(?!1 )${NUMBER}${NAMES}(?:${STREET})\b`,
    'iu',
  ),
  // Who says where they live needs no number.
  new RegExp(
    String.raw`\b(?:(?:i|we) live|(?:house|home|address) is)(?: (?:in|on|at|near))? (?:${NUMBER})?${NAMES}(?:${LANE})\b`,
    'iu',
  ),
  /\p{L}str(?:a(?:ß|ss)e|\.) ?\d/iu,
];

/** What tells strangers who or where a child is, or leads it away from here. */
const PERSONAL: [Unfit, RegExp][] = [
  [
    'email',
    /\S@\S{1,99}\.\w{2,}|\b(?:g|hot)mail\b.{0,3}(?:\.|dot).{0,3}com|\w \(?at\)? \w{1,30} \(?dot\)? (?:com|net|org|ca|uk|de|fr|io)\b/i,
  ],
  ['link', new RegExp(LINKS.join('|'), 'i')],
  ...ADDRESSES.map((pattern): [Unfit, RegExp] => ['address', pattern]),
  [
    'other_app',
    /\b(?:my|ur|your) (?:snap(?:chat)?|insta(?:gram)?|discord|whats ?app|telegram|kik|skype)\b|\b(?:snap|insta|discord|whats ?app|telegram|kik|skype) me\b|\b(?:add|dm|text|message|find|follow|call) (?:me|us) (?:on|in|at) (?:snap|insta|discord|whats ?app|telegram|kik|skype|tik ?tok|face(?:book|time))/i,
  ],
];

/** The first thing that other children may not read, if there is any. */
export function unfitIn(text: string): Unfit | null {
  const read = asRead(text);
  if (hasBadWordIn(read)) return 'bad_word';
  if (hasPhoneNumber(read)) return 'phone';
  return PERSONAL.find(([, pattern]) => pattern.test(read))?.[0] ?? null;
}

/** Whether other children may read a text. */
export function isFitToRead(text: string): boolean {
  return unfitIn(text) === null;
}
