import { TWO_AT_MOST, whoElsePlays } from '../replies/talk';
import type { Settings } from '../settings';
import { saysNothing } from '../words/any-game';
import { COLORS } from '../words/colors';
import type { Look } from '../words/creatures';
import { plain } from '../words/plain';
import { anywhere, reword, said } from '../words/wordings';
import type { Told } from './index';
import { painted } from './looks';

// Two at one keyboard: the second player is a friend of the hero who has keys, too.

const WHO = 'my [NAME ]RELATIVE';
const WE = `(me and ${WHO}|${WHO} and (me|i))`;
const MORE = '(2|two|3|three|4|four|5|five|6|six|more)';
const PEOPLE = '(people|persons?|kids|children|friends)';
const SECOND = '[the |my |an? ](player[ |-](2|two)|(second|2nd|other|another) player)';
const VERSUS = '(against|vs|versus)';
/** "so that … can", "i want … to" */
const MAY = '((and|so|that|if|where|which|let|i|want|how|can|could|to|wants|should|we|us|both) )*';
const TOO = '( (too|also|with|against|me|us|together|it|this|that|at the same time))*';

const SECOND_IS = `[(and|but) ]${SECOND} ${MAY}(be|is|becomes?|plays?)[ as] an? [(COLOR|GRADE) ]NAME`;

/** What only says that more than one play, and what is left of it. */
const TOGETHER = anywhere({
  [SECOND_IS]: '',
  'player (1|one) (is|should be|plays)[ as] (?=an? )': 'i am ',
  [`[(with|for) ](${MORE}|multi)[ |-]players?[ mode]|multi-?player|(?<!chicken )co-?op|split[ |-]?screen|pvp`]:
    '',
  '[(on|at|with) ](one|the same|1|a single) (keyboard|computer)|(1|one) ?v(s )?(1|one)': '',
  [`(for|where|that) (${MORE} ${PEOPLE}|(the|my) [whole ]family|${WE})[ can play]${TOO}`]: '',
  [`${WE}$|[(add|let) ]${WHO} [be |as ]${SECOND}|${SECOND}$`]: '',
  [WE]: 'we',
  [`${MAY}(${WHO} ${MAY}(play|join)|play[ it| this] (with|${VERSUS}) ${WHO}|play together)${TOO}`]:
    '',
  [`[me ]${VERSUS} ${WHO}|${WHO} ${VERSUS} me|(?<=\\bgame )with ${WHO}(?= where we\\b|$)`]: '',
}).map(([way, meaning]): [RegExp, string] => [new RegExp(way, 'gi'), meaning]);

const ALONE = said(
  `[only |just |for ](one|1|single|solo)[ |-]player|(remove|delete|no|without) ${SECOND}|only me`,
);
const MANY = said(`(3|three|4|four|5|five|6|six) (players?|${PEOPLE})|family`);

/** How many are to play, if a wish says so, and what it says besides. */
export function playersIn(wish: string): { rest: string; count: number } {
  const text = plain(wish);
  if (ALONE.test(text)) return { rest: sense(text.replace(ALONE, ' ')), count: 1 };
  const rest = reword(wish, TOGETHER);
  if (rest === wish || /\bonline\b/.test(text)) return { rest: wish, count: 0 };
  return { rest: sense(rest), count: MANY.test(text) ? 4 : 2 };
}

/** What a wish for a new game says of the second player. */
export const aboutSecond = (wish: string) => said(SECOND_IS).exec(plain(wish))?.[0];

/** "make it a" and "game but" are what is left of "make it a 2 player game" and … */
function sense(text: string): string {
  const rest = text.replace(/\s+/g, ' ').replace(/^[ ,]+|[ ,]+(?:but|and|so|with|for)? *$/g, '');
  return saysNothing(rest) ? '' : rest;
}

/** What is said of the second player, in the words in which one speaks of oneself; else nothing. */
export function saidOfSecond(wish: string, game: Settings): string | null {
  const who = secondOf(game) ? `(${SECOND}|${WHO})` : SECOND;
  const text = plain(wish);
  const told = reword(
    text,
    anywhere({
      [`${MAY}(${SECOND}|${WHO}) (${MAY}(be|is|become|plays?)[ as] )+(?=(an?|the) )`]:
        'i want to be ',
      [`make (${SECOND}|${WHO}) (?=an? )`]: 'make me ',
      [`{make|give|turn|let} ${who}`]: '$1 me',
      [`${who} HAS`]: 'i want',
    }),
  );
  return told === text ? null : told;
}

export const secondOf = ({ FRIENDS }: Settings) => FRIENDS.find(({ player }) => player);

/** Lets so many play; nothing changes for 0. */
export function letPlay(settings: Settings, count: number): Told[] {
  if (count === 1) settings.FRIENDS = settings.FRIENDS.filter(({ player }) => !player);
  else if (count > 1) Object.assign(settings, withSecond(settings));
  const text =
    count === 1
      ? 'You play alone now.'
      : `${count > 2 ? TWO_AT_MOST : 'Two can play now.'} ${whoElsePlays(settings)}`;
  return count > 0 ? [{ about: 'FRIENDS', text: text.trim() }] : [];
}

/** Whoever goes along gets keys; where nobody does, one like the hero comes. */
export function withSecond(settings: Settings): Settings {
  if (secondOf(settings)) return settings;
  const { HERO, FRIENDS } = settings;
  const [{ count, ...look } = { ...HERO, count: 1 }, ...others] = FRIENDS;
  const rest = count > 1 ? [{ ...look, count: count - 1 }] : [];
  const second = look.name === HERO.name ? { ...look, ...painted(look, unlike(HERO)) } : look;
  return { ...settings, FRIENDS: [{ ...second, player: 2, count: 1 }, ...rest, ...others] };
}

/** Blue, but not beside somebody blue. */
function unlike({ coat, color }: Look): string {
  const [red, , blue] = (coat ?? color).match(/../g)!.map((part) => Number.parseInt(part, 16));
  return blue! > red! + 40 ? COLORS.orange! : COLORS.blue!;
}
