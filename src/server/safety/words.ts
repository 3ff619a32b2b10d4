import type { Account } from '../accounts/accounts';
import { hasAddress } from './address';
import { asRead } from './as-read';
import { hasBadWordIn } from './bad-words';
import { hasPhoneNumber } from './phone-number';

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
  String.raw`[\w-]${DOT}(?:com|org|xyz)\b|\bdiscord(?:${DOT}| )gg\b`,
  // "That was so cool.fr" is no site: it was so for real.
  String.raw`\b(?:(?:at|to|from|visit|see|check|try) [\w-]+|[\w-]{8,30})\.fr\b`,
  // "A red dot" names no site.
  String.raw`[\w-]{4}${said('dot')}(?:net|io|gg)\b`,
  // A server's address in numbers.
  String.raw`(?<![\d.])[1-9]\d{1,2}(?:\.\d{1,3}){3}(?![\d.])`,
];

const MAIL = 'gmail|hotmail|outlook|yahoo|icloud|gmx';
/** An "insta-kill" is a hit. */
const APP = String.raw`(?:snap(?:chat)?|insta(?:gram)?(?!.?kill)|discord|whats ?app|telegram|kik|skype)\b`;
/** There people also watch and play, so these need a name beside them. */
const SHOWS = String.raw`(?:${APP}|(?:tik ?tok|face(?:book|time))\b)`;
/** These also mean other things, or sell games. */
const ALSO = String.raw`(?:${SHOWS}|(?:e?-?mail|gmail|steam|ig|tt|sc|dc|disc)\b)`;
const OTHER_APPS = [
  String.raw`\b(?:my|ur|your) ${APP}|\b${APP} me\b`,
  String.raw`\b(?:add|dm|text|message|find|follow|call) (?:me|us) (?:on|in|at) ${ALSO}`,
  // "insta: mia.b", "insta mia_b" and "mia_b on snap".
  String.raw`\b${ALSO}(?:(?: is|:) ?(?!\d+\b|(?<!: ?|\bmy (?:ig|tt|sc|dc) is )\d+[a-z]{1,4}(?![.#]?\w))\S{0,30}[\d_.#]\w|(?: is|:)? (?:@|(?!\d+[a-z]*\b)[\w.-]{2,30}[\d_#]\w))`,
  String.raw`(?:@|\b[a-z]\w{0,30}[\d_])\S{0,30} on ${SHOWS}`,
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
  ['other_app', new RegExp(OTHER_APPS.join('|'), 'i')],
];

/** The first thing that other children may not read, if there is any. */
export function unfitIn(text: string): Unfit | null {
  const read = asRead(text);
  if (hasBadWordIn(read)) return 'bad_word';
  if (hasPhoneNumber(read)) return 'phone';
  if (hasAddress(read)) return 'address';
  return PERSONAL.find(([, pattern]) => pattern.test(read))?.[0] ?? null;
}

/** Whether other children may read a text. */
export function isFitToRead(text: string): boolean {
  return unfitIn(text) === null;
}
