/** Signs for the digits 1 to 9 that have no plain form of their own, by the first of each row. */
const ROWS_OF_DIGITS = [0x24f5, 0x2776, 0x2780, 0x278a];
const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

function plainDigit(sign: string): string {
  const code = sign.codePointAt(0)!;
  const row = ROWS_OF_DIGITS.find((first) => code >= first && code < first + 9);
  if (row) return String(code - row + 1);
  // Every script has its ten digits in a row.
  let zero = code;
  while (isDigit(zero - 1)) zero--;
  return String((code - zero) % 10);
}

const SMALL_CAPITALS = 'ᴀʙᴄᴅᴇꜰɢʜɪᴊᴋʟᴍɴᴏᴘꞯʀꜱᴛᴜᴠᴡʏᴢ';
const THEIR_LETTERS = 'abcdefghijklmnopqrstuvwyz';
const SMALL_CAPITAL = new RegExp(`[${SMALL_CAPITALS}]`, 'g');

/** Letters and digits that have brackets or a stop of their own. */
const IN_BRACKETS = /[\u2474-\u24b5\u{1f100}-\u{1f12a}]/gu;

/** A text as people read it: without what nobody sees, and with plain letters, digits and stops. */
export function asRead(text: string): string {
  return text
    .replace(IN_BRACKETS, (sign) => sign.normalize('NFKC').replace(/\W/g, ''))
    .normalize('NFKC')
    .replace(/[\p{Cf}\p{M}\p{Default_Ignorable_Code_Point}]/gu, '')
    .replace(/(?!\d)\p{Nd}|[\u24f5-\u24fd\u2776-\u277e\u2780-\u2788\u278a-\u2792]/gu, plainDigit)
    .replace(SMALL_CAPITAL, (sign) => THEIR_LETTERS[SMALL_CAPITALS.indexOf(sign)]!)
    .replaceAll('。', '.')
    .replace(/[^\S\n]+/g, ' ');
}
