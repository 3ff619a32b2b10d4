/** Holidays, seasons and places that have people and things of their own. */
export interface Theme {
  said: RegExp;
  /** Who is met there; the first one is who plays when nothing else is said. */
  who: string;
  /** What lies about. */
  thing: string;
  foe: string;
  /** Where and when, in words that the builder knows. */
  where?: string;
  /** One fights there, and does not only run away. */
  isFight?: true;
}

const THEMES: Theme[] = [
  {
    said: /\b(?:christmas|xmas|x-mas|advent)\b/i,
    who: 'santa elf reindeer',
    thing: 'present',
    foe: 'yeti',
    where: 'in the snow',
  },
  {
    said: /\b(?:halloween|helloween)\b/i,
    who: 'witch',
    thing: 'candy',
    foe: 'ghost',
    where: 'at night',
  },
  { said: /\beaster\b/i, who: 'bunny chick', thing: 'egg', foe: 'fox' },
  { said: /\bvalentines?\b/i, who: 'princess', thing: 'heart', foe: 'thief' },
  { said: /\bthanksgiving\b/i, who: 'turkey', thing: 'pumpkin', foe: 'fox' },
  { said: /\bbirthdays?\b/i, who: 'girl boy', thing: 'cake', foe: 'mouse' },
  { said: /\b(?:carnival|circus)\b/i, who: 'clown', thing: 'balloon', foe: 'lion' },
  { said: /\bautumn\b/i, who: 'squirrel hedgehog', thing: 'leaf', foe: 'fox', where: 'in autumn' },
  { said: /\bspring ?time\b/i, who: 'bee butterfly', thing: 'flower', foe: 'spider' },
  { said: /\bwinter\b/i, who: 'penguin', thing: 'snowflake', foe: 'yeti', where: 'in the snow' },
  {
    said: /\b(?:beach|seaside|summer|holidays?|vacation)\b/i,
    who: 'girl boy',
    thing: 'shell',
    foe: 'crab',
    where: 'at the beach',
  },
  { said: /\bschools?\b/i, who: 'girl boy', thing: 'book', foe: 'ghost' },
  { said: /\bhospitals?\b/i, who: 'doctor', thing: 'heart', foe: 'slime' },
  { said: /\b(?:castles?|kingdoms?)\b/i, who: 'knight', thing: 'gem', foe: 'dragon' },
  {
    said: /\b(?:swords?|shields?|medieval|catapults?)\b/i,
    who: 'knight',
    thing: 'coin',
    foe: 'skeleton',
    isFight: true,
  },
  { said: /\bfarms?\b/i, who: 'farmer', thing: 'carrot', foe: 'fox' },
  { said: /\b(?:jungle|rain ?forest)\b/i, who: 'monkey parrot', thing: 'banana', foe: 'snake' },
  { said: /\b(?:egypt|pyramids?)\b/i, who: 'explorer', thing: 'gem', foe: 'mummy' },
];

/** The first of them that a text speaks of. */
export function themeIn(text: string): Theme | undefined {
  return THEMES.find(({ said }) => said.test(text));
}
