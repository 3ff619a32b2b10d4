import type { Account } from '../accounts/accounts';
import { asRead } from './as-read';
import { hasBadWordIn } from './bad-words';
import { COUNTED, hasPhoneNumber } from './phone-number';

/** Why others may not read what somebody wrote, if so; what is stopped from a kid is told to its parents. */
export type TextCheck = (author: Account, text: string) => string | null;

/** What a text has that other children may not read. */
export type Unfit = 'bad_word' | 'email' | 'link' | 'phone' | 'address' | 'other_app';

const said = (sign: string) => String.raw`[ ([]{1,2}${sign}[)\] ]{1,2}`;

/** Endings of sites with which nobody begins a sentence: many forget the blank before one. */
const SITE = String.raw`(?:com|net|org|info|biz|xyz|site|online|website|club|shop|store|app|dev|io|co|tv|ca|uk|de|nl|eu|ru|cn|cc)\b`;
const DOT = String.raw` ?[([{]? ?(?:\.|dot) ?[)\]}]? ?`;
const LINKS = [
  String.raw`\bhttps?://|\bwww\.|[\w-]\.${SITE}|[\w-]\.[a-z]{2,24}/\w`,
  String.raw`[\w-]${DOT}(?:com|org|xyz)\b`,
  // "That was so cool.fr" is no site: it was so for real.
  String.raw`\b(?:(?:at|to|from|visit|see|check|try) [\w-]+|[\w-]{8,30})\.fr\b`,
  // "A red dot" and "polka dot" name no site.
  String.raw`(?<!\b(?:an?|the|red|blue|green|yellow|black|white|big|little|small|polka))${said('dot')}(?:net|io|gg)\b`,
  // A server's address in numbers.
  String.raw`(?<![\d.])[1-9]\d{1,2}(?:\.\d{1,3}){3}(?![\d.])`,
];

const NUMBER = String.raw`[1-9]\d{0,4}[a-z]?,? `;
const STREET =
  'street|st|streat|steet|road|raod|rd|avenue|ave?|boulevard|blvd|lane|ln|crescent|terrace|grove|gardens|mews';
/** These also mean other things, so a name in capitals or a home must stand beside them. */
const WAY = 'drive|court|way|close|place|square|hill';
/** "On the road" and "a 2 lane road" name none, nor does "5 minutes drive". */
const NO_NAMES =
  'for|i|we|you|he|she|it|they|the|an?|this|that|my|our|your|his|her|their|its|same|of|on|in|at|to|and|or|is|are|go|against|by|down|up|over|from|with|more|lane|way|top|mid|bot|mph|kmh|sec|min|minutes?|hours?|km|meter|miles?|blocks?|stud|star|bit|fps|percent|level|player|am|pm|mrs?';
const inCapitals = (words: string) => words.replace(/\b./g, (letter) => letter.toUpperCase());
const names = (first: string, but: string) =>
  String.raw`(?:(?:(?!(?:${but})\b)${first}[\p{L}'’.-]{0,29}|\d{1,3}(?:st|nd|rd|th)) ){1,3}`;
const NAMES = names(String.raw`\p{L}`, NO_NAMES);
const CAPITALS = names(String.raw`\p{Lu}`, inCapitals(NO_NAMES));
const HOME = String.raw`\b(?:(?:i|we) live|(?:house|home|flat|street) ?(?:is|:)|add?ress(?: ?(?:is|:))?)(?: (?:in|on|at|near|called|number))? `;

/** Behind these a number says which one it is, or how many: "level 7 main street", "press 2", "the 7 …". */
const NUMBERED =
  'level|world|stage|zone|area|floor|island|planet|city|tower|obby|game|update|version|track|map|round|lap|part|top|chapter|episode|season|wave|mission|page|book|grade|year|player|team|group|question|option|press|vote|table|exit|gate|race|run|kart|mario|gta|sims|fifa|min|of|an?|the|my';
/** Hardly anybody lives in a street that is called so. */
const PLAYED =
  'rainbow|candy|ghost|zombie|dragon|lava|spooky|scary|haunted|dark|moon|rocket|monster|magic|crossy|sesame|jump|open|big|small|little|city|bus|bike|cherry grove';
/** "5 keys …", but not "12 kings cross road". */
const THINGS = String.raw`(?!kings|queens|woods|james|thomas|charles)${COUNTED} (?!(?:${STREET})\b)`;
/** "2 player street race", "3 new street lights". */
const GOES_ON = String.raw`(?:rac(?:e|er|ing)|trip|fight|fighter|hockey|soccer|football|art|dance|safety|bernard|patrick)\b|${COUNTED}`;
/** A house number stands anywhere. Where no "at" tells that it is one, it must not look like another number. */
const HOUSE = [
  String.raw`\b(?:at|to|near|house|home) ${NUMBER}`,
  String.raw`(?:^|(?<!\b(?:${NUMBERED}) |\d[:.])\b(?!(?<=\bin )[12]\d{3} |\d+ (?:(?:${PLAYED})\b|\p{L}+ gardens)))(?!1 )${NUMBER}(?!${THINGS}|${NAMES}(?:${STREET}) (?:${GOES_ON}))`,
].join('|');

const ADDRESSES = [
  new RegExp(
    String.raw`(?:${HOUSE})(?:(?<=\b(?:house|nr|number) \d\d+ )on )?${NAMES}(?:${STREET})\b`,
    'iu',
  ),
  // "1 long road" is a road, and "Zombie Escape 2 Haunted Hill" the second of its name.
  new RegExp(
    String.raw`(?<!\b(?:${NUMBERED}|${inCapitals(NUMBERED)}) )\b(?:(?=\d\d)|(?<!\b(?!(?:At|To|Is|In|On|Near|House|Live|Lives)\b)\p{Lu}\p{L}* ))(?:${NUMBER}${CAPITALS}(?:${inCapitals(WAY)})|1 ${CAPITALS}(?:${inCapitals(STREET)}))\b(?! (?:${inCapitals(NO_NAMES)})\b)`,
    'u',
  ),
  // Who says where they live needs no number.
  new RegExp(`${HOME}(?:${NUMBER}${NAMES}(?:${WAY})|(?:${NUMBER})?${NAMES}(?:${STREET}))\\b`, 'iu'),
  new RegExp(
    `\\b${NUMBER}${NAMES}(?:${STREET}|${WAY}) is (?:my|our) (?:house|home|add?ress)`,
    'iu',
  ),
  /\p{L}(?:str(?:a(?:ß|ss)e|aat|\.)|weg|allee|gatan) ?\d|\d,? rue \p{L}|\bcalle (?:\p{L}+ ){1,4}\d/iu,
  /\b(?:post ?code|zip(?: ?code)?)(?: is|:)? [a-z]{0,2}\d/iu,
];

const MAIL = 'gmail|hotmail|outlook|yahoo|icloud|gmx';
/** An "insta-kill" is a hit. */
const APP = String.raw`(?:snap(?:chat)?|insta(?:gram)?(?!.?kill)|discord|whats ?app|telegram|kik|skype)\b`;
/** There people also watch and play, so these need a name beside them. */
const SHOWS = String.raw`(?:${APP}|(?:tik ?tok|face(?:book|time))\b)`;
const OTHER_APPS = [
  String.raw`\b(?:my|ur|your) ${APP}|\b${APP} me\b`,
  String.raw`\b(?:add|dm|text|message|find|follow|call) (?:me|us) (?:on|in|at) ${SHOWS}`,
  // "insta: mia.b" and "mia_b on snap".
  String.raw`\b${SHOWS}(?: is|:) ?(?:@|(?!\d+\b)\S{0,30}[\d_.#]\w)|(?:@|\b[a-z]\w{0,30}[\d_])\S{0,30} on ${SHOWS}`,
];

/** What tells strangers who or where a child is, or leads it away from here. */
const PERSONAL: [Unfit, RegExp][] = [
  [
    'email',
    new RegExp(
      String.raw`\S@\S{1,99}\.\w{2,}|\w(?: ?@ ?|${said('at')})(?:(?:${MAIL})\b|\w{1,30}${said('dot')}(?:com|net|org|ca|uk|de|fr|io|me)\b)`,
      'i',
    ),
  ],
  ['link', new RegExp(LINKS.join('|'), 'i')],
  ...ADDRESSES.map((pattern): [Unfit, RegExp] => ['address', pattern]),
  ['other_app', new RegExp(OTHER_APPS.join('|'), 'i')],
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
