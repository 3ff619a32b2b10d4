import type { Engine } from '../follows';
import { rulesOf, type Settings } from '../settings';
import { isHero, isRide } from '../wish/crowds';
import { nounIn } from '../words/noun';
import { askedAbout } from './about-somebody';
import { answerIn, answers, GOES_WRONG } from './answers';
import { CANNOT_LOSE, goalOf, those } from './talk';
import { dangersOf } from './this-game';

// What went wrong while one played, and how one feels, told without a wish: whoever tells it reads that he was
// heard, and what helps.

const BREAK = 'Then take a little break! Your game waits for you here.';

/** What helps whoever fell, bumped into something or came too late. */
function helpIn(game: Settings, text: string): string {
  const { KIND } = game;
  if (KIND === 'race')
    return 'Steer with short presses and stay on the road. Try “make me slower” or “make it easier”.';
  if (game.DANGER.name === 'traffic')
    return 'Wait until there is room, and then cross the road. Try “make it easier”.';
  if (rulesOf(game) === 'hurdles')
    return `Jump just before you reach the ${game.DANGER.name}. Try “make me slower” or “make it easier”.`;
  if (KIND === 'jump')
    return 'Every fifth platform has a flag: touch it, and you start there again. Try “make the platforms bigger” or “make me jump higher”.';
  // "fell in the water", but not "bumped into a tree and lost"
  return /\b(?:(?:game|is|was) over|lost|lose|dead|died|die)\b/.test(text)
    ? `${dangersOf(game) || CANNOT_LOSE} Try “make it easier” or “make me faster”.`
    : 'But that costs no heart here. Try “make it easier” or “make me faster”.';
}

/** Whoever one is, or rides. */
function isPlayed(game: Settings, name: string): boolean {
  const noun = nounIn(name);
  return noun !== null && (isHero(game, noun) || isRide(game, noun));
}

const MISHAPS = answers({
  // "the ghosts go through the walls"
  '^(?!(can|let|make)\\b)(he|she|it|they|(the|an?) NAME) [(can|just|always) ](go|walk|run|come|came|went|swim|fly|drive)(s|es|ing)? (through|out of) (the |an? )?(wall|tree|rock|bush|house|block|stone|fence|plant)s?\\b.*':
    (game, _, text) => {
      const { who, crowd } = askedAbout(game, text);
      // "the mouse goes through the walls", where one is the mouse
      if (isPlayed(game, /^the (\w+)/.exec(text)?.[1] ?? '')) return GOES_WRONG;
      const foes = crowd === 'ENEMIES' ? who : those(game.ENEMIES);
      if (game.KIND === 'maze') return 'In the maze nobody goes through walls.';
      return game.ENEMIES.length > 0 && game.KIND !== 'race'
        ? `Oh! Nothing here stops ${foes}. Try “make ${foes} slower” or “remove ${foes}”.`
        : '';
    },
  // "a zombie sits right in front of the gate"
  '^(he|she|it|they|there (is|are) (an?|\\w+) NAME|(the|an?) NAME) .*\\b(in front of (the|my)|in (the|my) way|block(s|ing|ed)?|guard(s|ing)?|before the (gate|door))\\b.*':
    (game, _, text) => {
      const { who, crowd } = askedAbout(game, text);
      if (crowd !== 'ENEMIES') return '';
      const waits = game.KIND === 'maze' ? 'Wait a moment until the way is free. ' : '';
      return `Oh no! ${waits}Try “make ${who} slower” or “remove ${who}”.`;
    },
  // "one of the seeds is in a corner where i cant get to"
  '^(one|some|(the|an?) NAME|(one|some) (of the|) NAME|it|they) (is|are) .*\\b(where|and) (i|we) cant (get|reach|go|jump|come)[ (to|there|it|them|in|up)]$':
    ({ KIND }) =>
      /^(?:maze|collect)$/.test(KIND)
        ? 'There is a way to each of them: go around whatever is before it. Try “add a map”.'
        : '',
  // "i went the wrong way", "round and round and found nothing"
  '^(i|we|he|she) .*\\b(wrong way|dead end|round and round|(in|around in) circles|lost (the|my) way|got lost|(the )?same (place|corner|spot|way))\\b.*|^(it|everything) (is|looks) all the same[ here]$':
    ({ KIND }) =>
      KIND === 'race'
        ? 'Oh no! Follow the road: the others show you the way.'
        : 'Oh no! Try “add a map” or “make the world smaller”.',
  // "my ship is broken"
  '^[oh no ](the|my|his|her) NAME ((is|are|was) [(now|already|all) ]broken|broke|fell apart)$':
    'Oh no! Press ▶ Play once more: then all is whole again.',
  // "the fish is always gone when i get there"
  '^(?!(i|we)\\b)[(the|one|an?|my) ]NAME ((is|are|was|were) [(always|already) ]gone[ (when|before|again)\\b.*]|(got|gets|get) away[ because .*]|escape[s|d])$|^(i|we) (came|come|was|were|am|got there) [(always|just|a bit) ]TOO late\\b.*':
    'Oh no! Try “make me faster” or “make it easier”.',
  // "i only needed one more", "i was second, so close"
  '^(?!.*\\bthat was\\b)[(WHO|we) .*]\\b(so close|(almost|nearly) (won|had|got|made|did|there|done|finished|all|first)|only (needed|missed) (one|NUMBER)|(was|were|came|got) second|(had|got|have) NUMBER (of|out of) NUMBER)\\b.*':
    'So close! Next time you do it. Try “make it easier”.',
  // "a car nearly hit me"
  '^(he|she|it|they|(the|an?) [NAME ]NAME) (nearly|almost) \\w+ (me|us)\\b.*':
    'Phew, that was close! Try “make it easier”.',
  // "i found 3 but then the shark came"
  '^(i|we) .*\\b(but|and) [then ](the|an?) [NAME ]NAME (came|appeared)\\b.*': (game) =>
    `Oh no! ${dangersOf(game) || CANNOT_LOSE} Try “make it easier”.`,
  // "im hitting him but he doesnt fall over"
  '^(i|we) .*\\b(hit|shoot|shot|attack|fight|swing)\\w*\\b.*\\b(doesnt|dont|wont|isnt|never|still)\\b.*':
    ({ WEAPON }) =>
      WEAPON.does
        ? 'Go on: whoever is big needs more hits. Try “make the weapon bigger”, then it is stronger.'
        : '',
  '^(i|he|she) (cant|never) aim\\b.*': ({ KIND, WEAPON }) =>
    WEAPON.does && KIND !== 'ball'
      ? `You need not aim: ${WEAPON.reach ? 'you hit all who are close to you' : 'it flies to whoever is nearest'}. Try “make the weapon bigger”.`
      : '',
  // "my hand hurts from clicking so much"
  '^(my|his|her) (hand|finger|thumb|arm|eye|head|leg|back|neck|tummy)s? (hurts?|aches?|is tired|are tired)\\b.*':
    ({ WEAPON }) =>
      `Oh no! ${BREAK}${WEAPON.does ? ' You need not press so often: just hold the button.' : ''}`,
  '^(i|he|she) (am|is|feels?|gets?) [(so|very|really|a little|too) ](tired|sleepy|hungry|thirsty|cold|exhausted|dizzy)$|^(it|this|that) (makes|made) me [NAME ](tired|sleepy|dizzy|sick)$':
    BREAK,
  '^(he|she|they|i|my [NAME ]NAME) (cant|dont|doesnt) [know how to ]read\\b.*': (game) =>
    `Nobody has to read here! ${goalOf(game)}`,
  '^(i|we|he|she) (am|are|is|feels?) [(so|very|really) ](happy|proud|excited|glad)\\b.*':
    'That is lovely! What shall we add next?',
  // "i slipped off", "bumped into a tree", "i keep landing in the lava", "missed the last jump"
  '^(?!.*\\b((found|caught|collected) |(asleep|in love|ill|home|missed (you|my))\\b))[(and|but|then|so) ][(i|we|he|she|it|(the|my) NAME) ][(just|always|keep|keeps|almost|then) ](fell|falls?|slipped|tripped|stumbled|tumbled|tipped|flipped|spun|had an? [NAME ](crash|accident)|slid|sank|drowned|bumped|crashed|landed|landing|missed|hit (an?|the|every|all|another)|(ran|run|runs|running|walks|walking|bumps|bumping|walked|flew|drove|swam|went|jumped) (into|against|off|over the edge)|jumped TOO \\w+)\\b.*':
    (game, _, text) =>
      // "the ghost fell in the water" is only funny, and "my brother fell" is no game.
      /^(?:the|my) /.test(text) && !isPlayed(game, text.split(' ')[1]!)
        ? ''
        : `Oh no! ${helpIn(game, text)}`,
});

/** "i want to fall down there", "we crashed our car last year" */
const IS_ELSE =
  /\b(?:yesterday|last (?:year|week|month|summer|winter|night)|once|our|at (?:home|school)|funny|fun|can|could|should|want|make|add|give|put|please|let|need|why|how|what)\b/;

export const mishapIn = (game: Settings, engine: Engine, text: string): string =>
  (!IS_ELSE.test(text) && answerIn(MISHAPS, text, game, engine)) || '';
