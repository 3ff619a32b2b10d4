import { isFollowed } from '../follows';
import { colorIn } from '../words/colors';
import { lifeOf, whatOneFightsWith } from './about-somebody';
import { type Answer, BROKEN, STORY } from './answers';
import { nearTo } from './comes-near';
import { oneOf, thatWorks, type Works, worksIn } from './examples';
import { BUILDINGS, NAMED, PLACES } from './instead';
import { keysOf } from './keys';
import { deedOf } from './said-back';
import { BYE, goalOf, notForTwo, OWN_GAME, PLEASED, SHARE, UNDO, WHO } from './talk';
import {
  howLong,
  howToWin,
  NO_HEARTS,
  noNewRule,
  whatIsCounted,
  whereOneGoesOn,
  whyOneLoses,
} from './this-game';
import { howMany, whereIs, whoIs, whoIsThere } from './who-is-there';

// What the builder says where it has learned what a sentence is about, and nothing is to change for it.

const CANNOT = 'That I cannot make yet, so I changed nothing.';

const hearts: Answer = (game, engine, text) =>
  game.HEARTS > 0 && game.KIND !== 'race'
    ? `You have ${game.HEARTS} hearts. ${said(whyOneLoses, game, engine, text)}`
    : NO_HEARTS;

const said = (answer: Answer, ...about: Parameters<Exclude<Answer, string>>) =>
  typeof answer === 'string' ? answer : answer(...about);

/** Why it cannot be done, and what has to do with it, or else what usually comes close. */
const cannot =
  (why: string, ...usual: string[]): Exclude<Answer, string> =>
  (game, engine, text) => {
    const near = nearTo(text, game, worksIn(game, engine)).slice(0, 2);
    return `${CANNOT} ${why} Try ${oneOf(near.length > 0 ? near : usual)}.`;
  };

const noTraps = cannot(
  'I have no traps, ramps, ladders or secret ways.',
  'add a bridge',
  'add a slide',
  'make it harder',
);
const noPowers = cannot(
  'I have no shields and no magic powers.',
  'give me wings',
  'more hearts',
  'make me faster',
);

const MATTERS: Record<string, Answer> = {
  '? goal': howToWin,
  '? keys': keysOf,
  '? time': howLong,
  '? hearts': hearts,
  '? count': (...about) => howMany(...about) || whoIsThere(about[0]),
  // "is the dragon good or bad"
  '? who': (game, engine, text) =>
    (/^(?:is|are|does|do|has)\b/.test(text) && !colorIn(text) ? lifeOf : whoIs)(game, engine, text),
  '? where': (game, engine, text) =>
    whereIs(game, engine, text) || `${whoIsThere(game)} Look around, or try “add a map”.`,
  '? next':
    'Well done! Press “Next level” for a harder one, or tell me what to change. For another game press ✨ New project.',
  '? score': (game) => `${whatIsCounted(game)} The best score is not kept yet.`,
  '? possible': (game, engine) => `Yes, you can win it! ${howToWin(game, engine)}`,
  '? added': (game) => `This is what there is: ${whoIsThere(game)}`,
  '? you': WHO,
  '? share': SHARE,
  '? save': 'Your game is saved by itself after every Build.',
  '? change': ({ HERO }) =>
    `Tell me what to change! For example “make the ${HERO.name} faster”, “make the sky pink”, “add a dragon” or “make it easier”.`,
  '? checkpoints': whereOneGoesOn,
  'talk: joy': PLEASED,
  'talk: story': STORY,
  'talk: bye': BYE,
  rude: 'I am small, but I try! Say it in other words, and I try again.',
  broken: BROKEN,
  undo: UNDO,
  'a game of its own': OWN_GAME,
  'new game':
    'For another game press ✨ New project, and tell me what you want to play. This game stays as it is.',
  'add a building': ({ KIND }, engine) =>
    isFollowed(engine, KIND, 'BUILT')
      ? BUILDINGS
      : 'There is hardly room for buildings in this game, so I changed nothing.',
  'play in PLACE': PLACES,
  'call the HERO by a name': NAMED,
  // "first to 5 wins", where it is so
  'win with NUMBER': (game) => `This is how one wins here: ${goalOf(game)}`,
  // Wishes for what there is not.
  'more hearts': ({ KIND, HEARTS }) =>
    KIND === 'race' ? NO_HEARTS : `You have ${HEARTS} hearts, and more do not fit in.`,
  'more time': howLong,
  'less time': howLong,
  'no timer': howLong,
  'add a timer': howLong,
  'no music': 'The music is off already.',
  'add music': 'There are music and sounds in your game. Is your computer loud enough?',
  'music of another kind': 'The music is fixed, but I can turn it off: try “no music”.',
  'cannot: points': `${CANNOT} Everything counts one here, and nothing costs points.`,
  'cannot: sounds': `${CANNOT} The sounds are fixed. But somebody can say something: try “make me say hello”.`,
  'cannot: rules': noNewRule,
  'cannot: physics': ({ ENEMIES }, _, text) =>
    `${CANNOT} How things move, fall and break is fixed.${ENEMIES.some(({ plural }) => text.includes(plural)) ? ' Try “give me a sword” or “turn it into a shooting game”.' : ''}`,
  'cannot: traps': (...about) =>
    about[0].KIND === 'race' ? `${CANNOT} The road stays as it is.` : noTraps(...about),
  'cannot: inside': cannot(
    'Houses here have no rooms and no furniture.',
    'add a house',
    'add a castle',
  ),
  'cannot: moves': `${CANNOT} Nobody here can learn new tricks.`,
  'cannot: text': `${CANNOT} ${NAMED}`,
  'cannot: places': `${CANNOT} Where everything stands, the game decides by itself.`,
  // "i want to do spells"
  'cannot: powers': (...about) =>
    /\b(?:spells?|magic)\b/.test(about[2]) ? whatOneFightsWith(...about) : noPowers(...about),
  'cannot: money': (game, engine) => {
    if (game.PIECES.some(({ name }) => name === 'hat shop'))
      return 'In the hat shop every 4 things that you find buy you a hat. There is nothing else to buy here.';
    // Where one sells ice cream, there is a shop.
    return game.ITEMS.some(({ deed }) => deed)
      ? `${CANNOT} ${howToWin(game, engine)}`
      : 'There is nothing to buy and no money to earn here. Try “add a shop”: it has hats.';
  },
  'cannot: build': cannot('You build by telling me.', 'add a castle', 'more trees'),
  'cannot: story': `${CANNOT} A game tells only at the start what there is to do, and there is confetti when you win.`,
  'cannot: scenery': cannot(
    'How the hills, the water, trees and walls look is fixed.',
    'make the ground pink',
    'make the sky green',
    'make the world bigger',
  ),
  'cannot: parts': ({ HERO }) =>
    `${CANNOT} I can only change all of somebody: try “make the ${HERO.name} bigger”, “make the ${HERO.name} green” or “give me a hat”.`,
  'cannot: online': (_, engine) =>
    notForTwo(engine) ?? `${CANNOT} But two can play at one keyboard: try “two players”.`,
  'cannot: copy': `${CANNOT} My games are small and all our own. Tell me what you miss, and I try to bring it in.`,
};

/** The answer to what is no wish, or none that could be fulfilled. */
export function answerTo(
  matter: string,
  ...about: Parameters<Exclude<Answer, string>>
): string | undefined {
  const answer = MATTERS[matter];
  const deed = deedOf(about[2]);
  const text = answer && said(answer, ...about);
  return deed ? text?.replace(CANNOT, `I cannot ${deed} yet, so I changed nothing.`) : text;
}

/** What holds in any game, whoever made it: one of money may well have some. */
const ANYWHERE = /^(?:talk: |rude$|broken$|undo$|new game$|\? (?:you|share|save)$)/;

/** The same in a game that somebody else made. */
export function answerAnywhere(matter: string | undefined, works: Works): string | undefined {
  const answer = matter && ANYWHERE.test(matter) && MATTERS[matter];
  return typeof answer === 'string' ? thatWorks(answer, works) : undefined;
}

/** Why no ready-to-play game can do it either. */
const NOT_IN_READY: Record<string, string> = {
  'cannot: build': 'What stands here stays as it is.',
  'cannot: copy': 'Tell me what you miss, and I try to bring it in.',
  'cannot: inside': 'Houses that I add have no rooms and no doors.',
  'cannot: moves': 'Nobody here can learn new tricks.',
  'cannot: parts': 'I can only change all of somebody or something.',
  'cannot: physics': 'How things move, fall and break is fixed.',
  'cannot: places': 'Where everything stands, the game decides by itself.',
  'cannot: powers': 'There are no special powers here. Try “make me faster” or “give me wings”.',
  'cannot: rules': 'The rules of this game stay as they are.',
  'cannot: sounds': 'The sounds are fixed.',
  'cannot: story': 'This game tells no story.',
  'cannot: traps': 'I can build no traps, doors or secret ways.',
};

export const whyNotInReady = (matter: string | undefined, works: Works) =>
  matter && thatWorks(NOT_IN_READY[matter], works);
