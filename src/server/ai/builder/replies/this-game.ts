import type { Engine } from '../follows';
import { type Kind, MEANING, type Settings } from '../settings';
import { ideaIn } from '../wish';
import { areOrIs, crowdOf, isHero } from '../wish/crowds';
import { an, CANNOT_LOSE, goalOf, isSoAlready, notForTwo, taskOf, those } from './talk';

// What is true of the open game: how it goes and ends, and what takes a heart.

export const howToWin = (game: Settings, engine: Engine): string => {
  // Over a page all are simply touched.
  if (engine === 'page') return goalOf(game);
  const deed = game.ITEMS.find((each) => each.deed)?.deed;
  const fetched = deed?.way === 'brings' ? ', with what they want from the stand' : '';
  const how = deed ? ` Stand beside them for a moment${fetched}.` : '';
  return `${goalOf(game)}${how} Press ▶ Play: a card at the start tells it, too.`;
};

/** "how do i heal them", where one does that */
export function howToDo(game: Settings, engine: Engine, text: string): string {
  const isThem = /\b(?:them|him|her)\b/.test(text);
  const isAsked = game.ITEMS.some(
    ({ deed }) => deed && (isThem || text.includes(deed.does.split(' ')[0]!)),
  );
  return isAsked ? howToWin(game, engine) : '';
}

/** Where one has to get to, if there is such a place. */
export function whereItEnds(game: Settings, engine: Engine, text = ''): string {
  if (engine === 'page') return goalOf(game);
  const { KIND, DANGER, CLIMB, ITEMS, ENEMIES, TARGET } = game;
  switch (KIND) {
    case 'jump':
      return DANGER.shape
        ? 'The finish is the golden gate at the end of the way.'
        : `${text.includes('flag') ? 'Every fifth platform has a flag. ' : ''}The golden island is the finish: it lies ${CLIMB ? `at the top of the ${CLIMB}` : DANGER.name === 'traffic' ? 'behind the road' : 'behind the last platform'}.`;
    case 'race':
      return `The finish is where you have started. ${lengthOf(game)}`;
    case 'maze':
      return `The golden gate is the way out, at the far end of the maze. ${taskOf(ITEMS, 'find')}, and it opens.`;
    case 'collect':
      return `There is no place to get to. ${taskOf(ITEMS, 'collect')}, and you win.`;
    case 'shoot':
      return `There is no place to get to. Beat ${those(ENEMIES)}, and you win. ${lengthOf(game)}`;
    case 'ball':
      return `${TARGET === 'keeper' ? 'Your goal is right behind you' : `The ${TARGET} ${TARGET === 'pins' ? 'are' : 'is'} straight ahead of you`}. ${lengthOf(game)}`;
  }
}

/** "The race has 2 laps." */
export const lengthOf = ({ KIND, LENGTH, DANGER }: Settings) =>
  KIND === 'jump' && DANGER.shape
    ? `There are ${LENGTH} ${DANGER.name} to jump over.`
    : MEANING[KIND].tell(LENGTH).replace(' now', '');

/** What comes when all is done. */
export function whenAllIsDone(game: Settings, engine: Engine, text: string): string {
  const crowds = ideaIn(text).named.flatMap((noun) => crowdOf(game, noun) ?? []);
  // "what happens when i have all the kittens", who go along
  const isOfOthers =
    crowds.length > 0 && !crowds.includes(game.KIND === 'shoot' ? 'ENEMIES' : 'ITEMS');
  if (isOfOthers) return `That alone does not win. This is how one wins here: ${goalOf(game)}`;
  if (/\bwin\b/.test(text))
    return 'When you win there is confetti, and “Next level” brings a harder one.';
  const { KIND, ENEMIES } = game;
  const isLast = /^(?:jump|collect|maze)$/.test(KIND) && ENEMIES.some(({ last }) => last);
  const then = isLast
    ? `Then comes the big fight against ${those(ENEMIES.filter(({ last }) => last))}.`
    : KIND === 'maze'
      ? 'Then the golden gate opens: run there, and you win.'
      : KIND === 'jump' || KIND === 'race'
        ? `${whereItEnds(game, engine)} Get there, and you win!`
        : 'Then you win!';
  return `${then} There is confetti, and “Next level” brings a harder one.`;
}

/** "do the snails bite", where one jumps over them */
export const aboutDanger = (game: Settings) =>
  game.DANGER.shape
    ? `Jump over the ${game.DANGER.name}: whoever runs into them stumbles, and tries once more.`
    : dangersOf(game);

/** "how long did i take" */
export function howLongItTook({ KIND, SECONDS, DANGER }: Settings, engine: Engine): string {
  const isTold = KIND === 'race' || (KIND === 'jump' && DANGER.shape);
  if (isTold && /^[23]d$/.test(engine)) return 'When you win, the card at the end tells your time.';
  return SECONDS > 0
    ? `The clock in the corner tells what is left of your ${SECONDS} seconds.`
    : 'Nobody measures your time here. Try “add a timer”.';
}

/** "what happens when the time is over" */
export const whenTimeIsOver = ({ SECONDS }: Settings) =>
  SECONDS > 0
    ? `You have ${SECONDS} seconds. When they are over, the round is, too, and you can try again at once. Try “more time” or “no timer”.`
    : 'There is no clock: play as long as you like.';

/** "can we both win" */
export function whoCanWin({ FRIENDS }: Settings, engine: Engine): string {
  const second = FRIENDS.find(({ player }) => player);
  if (!second)
    return notForTwo(engine) ?? 'Only one plays here. Try “two players”: then you win together.';
  return second.against
    ? 'You play against each other, so only one can win.'
    : 'Yes! You play together, and win together.';
}

/** "do i start at the beginning when i fall" */
export function whereOneGoesOn({ KIND, DANGER }: Settings): string {
  if (KIND === 'jump' && !DANGER.shape)
    return 'Every fifth platform has a flag. Touch it, and you start there again.';
  const how = KIND === 'jump' ? 'whoever stumbles tries once more' : 'you go on where you are';
  return `You need not go back to the start: ${how}.`;
}

export const NO_HEARTS =
  'There are no hearts to lose in a race: you drive on whatever happens. Try “make me faster”.';

/** "You lose a heart when you touch the ghosts." Empty where nobody can lose. */
export function dangersOf(game: Settings): string {
  const { KIND, ENEMIES, DANGER, SECONDS, TARGET } = game;
  if (KIND === 'race') return 'You lose a race when somebody else is first.';
  const touched = [
    ...(KIND !== 'ball' && ENEMIES.length > 0 ? [those(ENEMIES)] : []),
    ...(DANGER.falls ? [`the ${DANGER.name}`] : []),
  ];
  const dangers = [
    ...(touched.length > 0 ? [`touch ${touched.join(' or ')}`] : []),
    ...(KIND === 'jump' && !DANGER.shape ? [`fall into the ${DANGER.name}`] : []),
    ...(KIND === 'ball' && TARGET === 'pins' ? ['hit no pin'] : []),
  ];
  const theirGoal = KIND === 'ball' && /^(?:goal|keeper)$/.test(TARGET) && ENEMIES.length > 0;
  return [
    theirGoal && 'You lose a heart when they score.',
    dangers.length > 0 && `You lose a heart when you ${dangers.join(' or ')}.`,
    SECONDS > 0 && `The game ends when the ${SECONDS} seconds are over.`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** What takes a heart, and what helps. */
export function whyOneLoses(game: Settings): string {
  const { KIND, LEARN } = game;
  const dangers = dangersOf(game);
  if (!dangers) return CANNOT_LOSE;
  if (KIND === 'race') return `${dangers} Try “make me faster”.`;
  if (KIND === 'ball') return `${dangers} Try “make them slower”.`;
  const lesson =
    LEARN.about && ' A wrong answer costs no heart: you see the right one, and try again later.';
  return `${dangers}${lesson} Try “make it easier” or “more hearts”.`;
}

/** "what happens when i have zero lives" */
export function whenHeartsAreGone(game: Settings): string {
  const { KIND, HEARTS } = game;
  if (KIND === 'race') return NO_HEARTS;
  return HEARTS > 0 && dangersOf(game)
    ? 'When your last heart is gone, the round is over, and you can try again at once. Try “more hearts”.'
    : CANNOT_LOSE;
}

/** By which words a rule for winning tells what is so already. */
const WINS_BY: Record<Kind, RegExp> = {
  jump: /\b(?:top|end|finish|goal|island|other side|gate|reach|arrive|there|across|over)\b/,
  collect: /\b(?:all|every\w*|last|gone|left|no more)\b/,
  maze: /\b(?:all|every\w*|last|gone|left|no more|end|exit|gate|out|finish|goal)\b/,
  race: /\b(?:first|finish|end|fastest|faster|laps?)\b/,
  shoot: /\b(?:all|every\w*|last|gone|dead|left|beat\w*|kill\w*|shoot|shot|defeat\w*|hit)\b/,
  ball: /\b(?:goals?|scores?|points?|baskets?|pins?)\b/,
};

/** "when i have all the berries i win": either it is so already, or how one wins stays as it is. */
export function ruleForWinning(game: Settings, _: Engine, text: string): string {
  // "when all the wolves are gone", where one only runs away from them
  const isOfFoes =
    /^(?:jump|collect|maze)$/.test(game.KIND) &&
    game.ENEMIES.some(({ name, plural }) => text.includes(name) || text.includes(plural));
  // "when i find the princess"
  const isOnly =
    game.ITEMS.length === 1 && game.ITEMS[0]!.count === 1 && text.includes(game.ITEMS[0]!.name);
  const isSo = (WINS_BY[game.KIND].test(text) || isOnly) && !isOfFoes && !/\d/.test(text);
  // "do i win when all dogs are safe"
  if (isSo && /^(?:do|does|will|can|is) /.test(text)) return `Yes! ${goalOf(game)}`;
  return isSo ? isSoAlready([goalOf(game)]) : noNewRule(game);
}

export const noNewRule = (game: Settings) =>
  `A rule of its own is too hard for me, so I changed nothing. This is how it goes here: ${goalOf(game)}`;

/** "when i drive over the stars i get faster" */
export function isSoHere({ KIND, ITEMS }: Settings, _: Engine, text: string): string {
  const thing = ITEMS.find(({ name, plural }) => text.includes(name) || text.includes(plural));
  return KIND === 'race' && thing
    ? isSoAlready([`The ${thing.plural} on the road make you faster for a moment.`])
    : '';
}

/** "when the bear touches me i lose a heart" asks for what is so already. */
export function ruleForLosing(game: Settings, _: Engine, text: string): string {
  if (game.KIND === 'race') return NO_HEARTS;
  // "what takes my hearts away"
  if (/^(?:what|who|why)\b/.test(text)) return whyOneLoses(game);
  const { KIND, ENEMIES, DANGER, SECONDS } = game;
  const names = [...ENEMIES.flatMap(({ name, plural }) => [name, plural]), DANGER.name];
  const isSo =
    names.some((name) => text.includes(name)) ||
    (ENEMIES.length > 0 &&
      /\b(?:they|them|enem\w+|baddies?|monsters?|hearts|lives)\b/.test(text)) ||
    (KIND === 'jump' && /\bfall/.test(text)) ||
    (SECONDS > 0 && /\b(?:time (?:is|runs|ends)|clock|timer)\b/.test(text));
  // "she should not die when she touches them"
  if (isSo && /\b(?:not|never|(?!want)\w+nt)\b/.test(text)) return whyOneLoses(game);
  // "the fox should take 2 hearts"
  if (isSo && /\b[2-9] (?:hearts|lives)\b/.test(text)) return noNewRule(game);
  // "when i jump on the snake i die" may be a complaint.
  const isTold = /^(?:when|if|every time) (?:i|we)\b(?!.*\b(?:should|must|can|could)\b)/.test(text);
  if (isSo && isTold) return `That is how it goes here. ${whyOneLoses(game)}`;
  if (isSo) return isSoAlready([dangersOf(game)]);
  // "when i jump on the ruby i die"
  const thing = game.ITEMS.find(({ name, plural }) => text.includes(name) || text.includes(plural));
  if (thing && isTold) return `The ${thing.plural} hurt nobody. ${whyOneLoses(game)}`;
  const comer = ideaIn(text).named.find(
    (noun) => noun.creature && !isHero(game, noun) && !crowdOf(game, noun),
  );
  return comer
    ? `There ${areOrIs(comer)} no ${comer.word} here yet, so I changed nothing. Try “add ${comer.isOne ? an(comer.word) : comer.word} who chase${comer.isOne ? 's' : ''} me”: to be touched costs a heart.`
    : /\b(?:cost|take|steal)s? /.test(text)
      ? noNewRule(game)
      : '';
}

/** "what if i get it wrong", where there is something to learn */
export const howOneLearns = (game: Settings) =>
  game.LEARN.about &&
  `${goalOf(game)} A wrong answer costs no heart: you see the right one, and try again later.`;

export const howLong = (game: Settings) =>
  game.SECONDS > 0
    ? `You have ${game.SECONDS} seconds. Try “more time” or “no timer”.`
    : `There is no clock: play as long as you like. ${goalOf(game)}`;

/** What the screen tells while one plays. */
export const whatIsCounted = ({ KIND }: Settings) =>
  `The corner at the top left ${KIND === 'race' ? 'tells your place in the race' : 'counts what you have done'}.`;
