/** Who speaks of the game, plays it or is to be in it: "my little brother wants a pony". */
export const RELATIVE =
  '(?:mum|mom|mummy|mommy|dad|daddy|sister|sis|brother|bro|son|daughter|cousin|friend|bestie|grandma|grandpa|granny|uncle|aunt|kid|child|teacher)';
