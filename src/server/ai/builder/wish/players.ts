import { inColor, whoElsePlays } from '../replies/talk';
import type { Settings } from '../settings';
import { saysNothing } from '../words/any-game';
import { COLORS } from '../words/colors';
import type { Look } from '../words/creatures';
import { isFirstName } from '../words/no-slips';
import { nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';
import { spelled, spelledOut } from '../words/word-list';
import { anywhere, reword, said } from '../words/wordings';
import type { Told } from './index';
import { painted } from './looks';
import SAID from './players.json';

// Two at one keyboard: the second player is a friend of the hero who has keys, too.

const spell = (way: string) => spelled(way, SAID.words);
const rows = (meant: Record<string, string>) =>
  anywhere(spelledOut({ words: SAID.words, meant }), undefined, 'gi');
const WHO = said(spell('WHO'));
const SECOND_IS = said(spell(SAID.is));
const ALONE = said(spell(SAID.alone));
const MANY = said(spell(SAID.many));
const AGAINST = said(spell(SAID.against));
/** What only says that more than one play, and what is left of it. */
const TOGETHER = rows({ [SAID.is]: '', ...SAID.together });
/** What is said of the second player, in the words in which one speaks of oneself. */
const OF_SECOND = rows(SAID.second);

export interface Players {
  /** How many are to play; 0 where a wish does not speak of it. */
  count: number;
  isAgainst?: boolean;
}

/** Nobody speaks so in a page that was pasted. */
const LONGEST = 400;

/** "my dad is a mailman" tells of home; "my dad is a cat" wants to play. */
const TELLS_JOB = said(
  spell(
    '^WHO is an? (doctor|nurse|dentist|vet|farmer|mailman|teacher|fireman|firefighter|police NAME|cop|chef|cook|baker|pilot|builder|driver|soldier|scientist|lifeguard)$',
  ),
);

/** "my cousin Emma" */
const OF_NAME = new RegExp(`\\b(my ${RELATIVE}) ([a-z]+)\\b`, 'gi');

/** How many are to play, and what a wish says besides. */
export function playersIn(said: string): Players & { rest: string } {
  if (said.length > LONGEST) return { rest: said, count: 0 };
  const wish = said.replace(OF_NAME, (all, who: string, name: string) =>
    isFirstName(name.toLowerCase()) ? who : all,
  );
  const text = plain(wish);
  if (ALONE.test(text)) return { rest: sense(text.replace(ALONE, ' ')), count: 1 };
  const rest = reword(wish, TOGETHER);
  if (rest === wish || /\bonline\b/.test(text) || TELLS_JOB.test(text))
    return { rest: said, count: 0 };
  return { rest: sense(rest), count: MANY.test(text) ? 4 : 2, isAgainst: AGAINST.test(text) };
}

/** "make it a" and "game but" are what is left of "make it a 2 player game" and … */
function sense(text: string): string {
  const rest = text
    .replace(/\s+/g, ' ')
    .replace(/^ ?(?:make it|i want)?,? (?:and|but) |^[ ,]+|[ ,]+(?:but|and|so|with|for)? *$/g, '');
  return saysNothing(rest) ? '' : rest;
}

/** What a wish for a new game says of the second player. */
export const aboutSecond = (wish: string) => SECOND_IS.exec(plain(wish))?.[0];

/** "my sister" and "the blue cat" are the second player, where there is one. */
export function withSecondNamed(wish: string, game: Settings, earlier: string): string {
  const second = secondOf(game);
  return second && !IS_MEANT.test(wish)
    ? withoutPronoun(wish, earlier)
        .replace(WHO, 'player 2')
        .replace(`the ${inColor(second)}`, 'player 2')
    : wish;
}

/** Behind "he is too fast", "no, my brother" sends nobody away. */
const IS_MEANT = new RegExp(`^no\\W+(?:i meant? )?my ${RELATIVE}\\W*$`, 'i');
const PRONOUN = /\b(?:he|she|him|his|hers?)\b/i;

/** "i play against my dad", and then "his car is black" or "make him faster" */
function withoutPronoun(wish: string, earlier: string): string {
  const last = earlier.split('. ').findLast((each) => !PRONOUN.test(each)) ?? '';
  if (playersIn(last).count < 2) return wish;
  return wish
    .replace(/^(?:his|her) (\w+) (?:is|should be) (\w+)$/i, (_, what: string, how: string) =>
      nounIn(what)?.cloth ? `give player 2 a ${how} ${what}` : `make player 2 ${how}`,
    )
    .replace(PRONOUN, 'player 2');
}

/** A change of the second player, as if he spoke of himself; nothing when it is about others. */
export function saidOfSecond(wish: string): string | null {
  const text = plain(wish);
  const told = reword(text, OF_SECOND);
  return told === text || TELLS_JOB.test(text) ? null : told;
}

export const secondOf = ({ FRIENDS }: Settings) => FRIENDS.find(({ player }) => player);

/** Lets so many play; nothing changes for 0. */
export function letPlay(settings: Settings, players: Players): Told[] {
  if (players.count === 0) return [];
  const isAlone = players.count === 1;
  if (isAlone) settings.FRIENDS = settings.FRIENDS.filter(({ player }) => !player);
  else Object.assign(settings, withSecond(settings, players));
  const text = isAlone ? 'You play alone now.' : `Two can play now. ${whoElsePlays(settings)}`;
  return [{ about: 'FRIENDS', text: `${notSo(settings, players)} ${text}`.trim() }];
}

/** What of it is another way here. */
export function notSo(settings: Settings, { count, isAgainst }: Players): string {
  if (count > 2) return 'One keyboard has keys for two players.';
  const isRace = settings.KIND === 'race' || secondOf(settings)?.against;
  return isAgainst && !isRace ? 'Here you two play together.' : '';
}

/** Whoever goes along gets keys; where nobody does, one like the hero comes. */
export function withSecond(settings: Settings, { isAgainst }: Players): Settings {
  const { KIND, TARGET, HERO, HEARTS, FRIENDS } = settings;
  const [{ count, ...look } = { ...HERO, count: 1 }, ...others] = FRIENDS;
  const rest = count > 1 ? [{ ...look, count: count - 1 }] : [];
  const isTwin = look.name === HERO.name && !look.player;
  const second = isTwin ? { ...look, ...painted(look, unlike(HERO)) } : look;
  const against = isAgainst && KIND === 'ball' && /^(?:goal|hoop)$/.test(TARGET);
  return {
    ...settings,
    // Two lose them faster than one.
    ...(HEARTS === 5 && { HEARTS: 8 }),
    ...(against && { ENEMIES: [] }),
    FRIENDS: [{ ...second, player: 2, ...(against && { against }), count: 1 }, ...rest, ...others],
  };
}

/** Blue, but not beside somebody blue. */
function unlike({ coat, color }: Look): string {
  const [red, , blue] = (coat ?? color).match(/../g)!.map((part) => Number.parseInt(part, 16));
  return blue! > red! + 40 ? COLORS.orange! : COLORS.blue!;
}
