/**
 * The page's buttons are not on the phone, and what was typed there never stood in the page's box: so each
 * thing that an answer may ask for is called by what it is there.
 */
const ON_THE_PHONE: [onThePage: RegExp, onThePhone: string][] = [
  [/, then Build: your words stay in the box/g, ' on your computer, then send it again'],
  [/\bpress Build (?:again|to try again)/g, 'send it again'],
  [/\bPress Build (?:again|to try again)/g, 'Send it again'],
  [/“Undo last Build”|“🕘 Versions” in 📂 My games|Fix my game/gu, '$& on your computer'],
];

/** An answer for the page, as somebody at the phone has to read it. */
export function forPhone(text: string): string {
  return ON_THE_PHONE.reduce((said, [page, phone]) => said.replace(page, phone), text);
}
