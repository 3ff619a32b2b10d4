/** Who speaks of the game, plays it or is to be in it: "my little brother wants a pony". */
export const RELATIVE =
  '(?:mum|mom|mummy|mommy|mama|mother|dad|daddy|papa|father|sister|sis|brother|bro|son|daughter|cousin|(?:girl|boy)?friend|wife|husband|bestie|grandma|grandpa|grandad|granddad|granny|grandmother|grandfather|gran|nana?|grandson|granddaughter|grandchild|niece|nephew|uncle|aunt|kid|child|toddler|teacher)';

/** Each with all that children call them. */
const FAMILY = [
  /^(?:mother|mom|mum|mama|mommy|mummy)$/,
  /^(?:father|dad|papa|daddy)$/,
  /^sister$/,
  /^brother$/,
  /^cousin$/,
  /^uncle$/,
  /^(?:aunt|auntie)$/,
  /^(?:husband|wife)$/,
  /^baby$/,
];
const inFamily = (name: string) => FAMILY.findIndex((words) => words.test(name));
export const isFamily = (name: string) => inFamily(name) >= 0;

/** A mom and a sister look alike, and are two. */
export const areTwo = (one: string, other: string) =>
  isFamily(one) && isFamily(other) && inFamily(one) !== inFamily(other);

/** Of whom nobody says "he", or "she". */
export const WOMAN =
  /^(?:girl|princess|queen|witch|mermaid|fairy|mom|mum|mommy|mummy|sister|grandma|aunt)$/;
export const MAN = /^(?:boy|prince|king|knight|wizard|dad|daddy|brother|grandpa|uncle)$/;
