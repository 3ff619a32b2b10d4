import { isQuestion } from '../changed-game';
import { IDEAS_FOR_OTHERS } from '../ideas';
import { meantBy } from '../meanings';
import { STORY } from '../replies/answers';
import { nearWhere } from '../replies/comes-near';
import { oneOf, type Works } from '../replies/examples';
import { answerAnywhere, whyNotInReady } from '../replies/matters';
import {
  doNotKnowWhy,
  NOTHING_HEARD,
  noAnswerTo,
  notDone,
  onlyKnown,
  strangerIn,
  whatWasHeard,
} from '../replies/refusal';
import { cannotTell, ONE_PLAYER, OWN_GAME, UNDO } from '../replies/talk';
import type { Ask, Heard } from '../wish/asks';
import { areOrIs } from '../wish/crowds';
import { ideaIn } from '../wish/first/idea';
import { COLORS, colorName } from '../words/colors';
import type { Noun } from '../words/noun';
import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';
import { topicIn } from '../words/topics';
import { howHere, howToPlay, isOnlyTold, overview } from './how-to-play';
import { IS_NIGHT, optionIdeas, type Scripts } from './options';
import { companionIn, HAS_FOES, isMeant, piecesIn, whoIs } from './pieces';
import { HAS_WON, IS_GLAD, maybeTalk, talkIn, tellsOfPast } from './small-talk';
import { AGAIN, askedIn, FROM_THE_START, keysOf, tellAbout, tellOf } from './tell';

const ASKS = /^(?:how|what|where|who|when|which|why|is|are|am|does|did|do (?:i|we|you|they))\b/;
/** "i have 500 gold, what should i buy" */
const ASKS_BEHIND = /\bwhat (?:should|can|do|must) (?:i|we) \w+$/;
/** "what can i add next" */
const ASKS_FOR_IDEAS = /^what .*\b(?:add|change|make|else)\b/;
/** Whoever says so knows how it goes, and wants it otherwise. */
const CHANGES =
  /\b(?:dont want|make|turn|change|call|name|add|put|give|set|build|remove|delete|more|less|fewer|should|let there|instead|different|another)\b/;
const OF_PLAYER = /\b(?:clothes|outfits?|skins?|avatar|character|hair|dress up)\b/;
const FOR_PLAYER = ['give me a crown', 'i want to be a cat', 'give me pink hair', 'make me blue'];
const OF_OTHERS = /^(?:can|could|let|make|i want) (?:the|my|all|they|them|he|him|she|her) /;
/** Who speaks of the game is not in it: "my brother is faster than me". */
const IS_RELATIVE = new RegExp(`^${RELATIVE}$`);
const HARDER = ['make it harder', 'more waves', 'add a monster'];
const MOST_IDEAS = 4;
/** "is my sister allowed to play too" */
const HOW_MANY_PLAY = new RegExp(
  `^how many (?:people|players|kids) can play|^my (?:\\w+ )?${RELATIVE} wants to play\\b|^(?:can|is|may) my (?:\\w+ )?${RELATIVE} .*\\bplay\\b|^can we (?:both )?play (?:it |this )?together$`,
);

/** Without one: "can i name my dog", "she needs a name" */
const ASKS_FOR_NAME =
  /\b(?:give|gets?|have|has|needs?|choose|pick|change) .*\bnames?$|^(?:can|could|may|how (?:do|can)|i want to) (?:i )?(?:re)?name (?:him|her|it|(?:the|my) \w+)$/;

/** The answer to a question in a ready game, or why nothing came of a wish and what does work instead. */
export function whyNot(
  main: string,
  scripts: Scripts,
  wish: string,
  missed: Heard[],
  works: Works,
  /** As the child said it. */
  own = wish,
): string {
  const text = plain(wish);
  const asked = askedIn(wish);
  const isAsked = isQuestion(wish) || ASKS.test(text) || ASKS_BEHIND.test(text) || asked !== null;
  const how = howToPlay(wish, main);
  const meant = meantBy(wish, null, works);
  const matter = meant.matter ?? meant.maybe;
  const way = howHere(wish, main) ?? undefined;
  // "when i have beaten 10 zombies i get a prize": how one beats them is no answer.
  const isOther = !isAsked && way && (wantsOther(text, way) || meant.matter === 'cannot: rules');
  const here = isOther ? undefined : way;
  // "how do i get behind them"
  const withoutKeys = (answer: string) =>
    answer === keysOf(main) ? `${noAnswerTo(own)} ${answer}` : answer;
  const told = isAsked ? tellOf(main, scripts, wish, here) : null;
  if (told && told === here && !isOnlyTold(wish, main) && !isTold(text, told))
    return onlyKnown(own, told);
  if (told) return KEYS.test(text) ? told : withoutKeys(told);
  if (HAS_WON.test(text)) return `Well done! Try ${oneOf(HARDER.filter(works))}.`;
  // "can i give my kitten a name"
  const who = companionIn(main);
  const naming = who && `call ${whoIs(main, who).replace(/^The/, 'the')} Luna`;
  if (naming && ASKS_FOR_NAME.test(text) && works(naming)) return `Yes! Try “${naming}”.`;
  const talk = talkIn(wish);
  // "my pet is hungry" wants to know more than "i burned the soup lol".
  if (how && isOnlyTold(wish, main) && !(talk && IS_GLAD.test(wish))) return how;
  if (HOW_MANY_PLAY.test(text)) return ONE_PLAYER;
  if (talk) return talk;
  const heard = `${heardOf(main, scripts, wish, missed, own)}, so I changed nothing.`;
  const reason = whyNotInReady(matter, works);
  const learned = isAsked
    ? undefined
    : (answerAnywhere(matter, works) ?? (reason && `${heard} ${reason}`));
  const isDisliked = missed.some(({ asks }) => asks.some(({ act }) => act === 'dislike'));
  // "i want my zombies to dance" is no question of how one beats them.
  if (learned && OF_OTHERS.test(text)) return [learned, here].filter(Boolean).join(' ');
  if (!isAsked && !learned && tellsOfPast(wish)) return STORY;
  // "i want her to sit on the fence" asks for nothing that one does oneself.
  if (how && here && !CHANGES.test(text) && !OF_OTHERS.test(text) && !isDisliked) return how;
  // "now its my brothers turn, start again"
  if (AGAIN.test(wish.toLowerCase())) return FROM_THE_START;
  // "turn off the monsters", "i dont like the fox take it away", "no fog"
  const gone = missed
    .flatMap(({ asks }) => asks)
    .flatMap((ask) => (ask.act === 'remove' ? ask.what : []));
  const isNamed = (name: string) =>
    [main, ...scripts.values()].some((each) => each.toLowerCase().includes(name));
  const [animal] = gone
    .flatMap(({ creature }) => creature ?? [])
    .filter(({ name }) => !isNamed(name));
  if (animal) return `There are no ${animal.plural} here, so I changed nothing.`;
  const weather = gone.find(({ word }) => /^(?:fog|rain|snow)$/.test(word));
  if (weather) return `There is no ${weather.word} here, so I changed nothing.`;
  if (/\btake (?:it|that|them) away$/.test(text)) return UNDO;
  if (learned && !isDisliked) return learned;
  if (!isAsked && topicIn(wish)?.ready && TO_ANOTHER.test(text)) return OWN_GAME;
  const near = meant.ideas.filter((idea) => !/\bwho\b/.test(idea));
  if (isAsked && ASKS_FOR_IDEAS.test(text)) {
    const ideas = [...optionIdeas(main, scripts, []).slice(0, 1), ...IDEAS_FOR_OTHERS];
    return `Try ${oneOf(ideas.filter(works).slice(0, MOST_IDEAS))}.`;
  }
  // "how do i fly"
  const [, doing] = /^how (?:do|can) i (.+)$/.exec(text) ?? [];
  if (doing && works(`i want to ${doing}`)) return `Try “i want to ${doing}”.`;
  // "how do i take the hat off"
  if (doing && /^(?:take|turn|stop) /.test(doing) && works(doing)) return `Try “${doing}”.`;
  const answer = asked && (answerAnywhere(asked, works) ?? tellAbout(main, scripts, asked));
  // "what do they eat" is taken for a question of what there is to do.
  const isForOthers = answer === overview(main) && !OF_PLAYER_OR_GAME.test(text);
  if (answer && !isForOthers) return KEYS.test(text) ? answer : withoutKeys(answer);
  if (/^why\b.*\bno (?:music|sounds?)\b/.test(text) && /\.music = "\w/.test(main))
    return 'There is music in this game. Is your computer loud enough?';
  if (/^why\b.*\b(?:dark|night)/.test(text))
    return IS_NIGHT.test(main)
      ? 'It is night here. For daylight try “make it day”.'
      : 'It stays day here, as long as nobody wishes for the night.';
  if (/^why\b/.test(text)) return doNotKnowWhy(text, near.filter(works));
  const anyhow = overview(main, 1) ?? keysOf(main);
  if (isAsked)
    return anyhow
      ? `${noAnswerTo(own)} ${HOW_IT_GOES} ${anyhow}`
      : cannotTell(IDEAS_FOR_OTHERS.filter(works));
  const story = maybeTalk(wish);
  if (story) return story;
  // "no more cookies": fewer is what comes near.
  const isLess = gone.length > 0;
  const less = gone.map(({ word }) => `fewer ${word}`);
  const ideas = [...new Set([...less, ...ideasFor(main, scripts, text, missed, near, works)])]
    .filter((idea) => !(isLess && /^(?:more|add) /.test(idea)))
    .filter((idea) => (!here || isAbout(idea, text)) && works(idea))
    .slice(0, MOST_IDEAS);
  // What has nothing to do with the wish would look as if it had not been heard.
  const others = here ? '' : `Here I can change ${whatChanges(main, scripts)}.`;
  const ideasTold = ideas.length > 0 ? `Try ${oneOf(ideas)}.` : others;
  return [heard, here, !here?.includes('Try “') && ideasTold].filter(Boolean).join(' ');
}

/** "you, the sky, the corn, the barn and who comes along" */
function whatChanges(main: string, scripts: Scripts): string {
  const own = optionIdeas(main, scripts, []).flatMap(
    (idea) => /^make (the \w+|[A-Z]\w+)/.exec(idea)?.[1] ?? [],
  );
  return ['you', 'the sky', ...new Set(own.slice(0, 3)), 'the weather and who comes along'].join(
    ', ',
  );
}

/** "when im rich i want a rocket", "can zombies drop candy": how one gets rich or wins is no answer. */
const wantsOther = (text: string, how: string) =>
  /\b(?:i want|can|could|should|make)\b/.test(text) &&
  ideaIn(text).named.some(
    ({ creature, item, word, isThe }) =>
      (creature || item) && !isThe && !how.toLowerCase().includes(word.replace(/s$/, '')),
  );

/** "add a dog", where the dog was spoken of */
const isAbout = (idea: string, text: string) =>
  [...idea.matchAll(/\b(?!add|make|more|the)\w{3,}/g)].some(([word]) =>
    text.includes(word.replace(/s$/, '')),
  );

/** "can we make it hide and seek", but not "make it so that i get a pet" */
const TO_ANOTHER = /\b(?:play|game)\b|\bmake (?:it|this) (?!so\b)\w+(?: \w+){0,2}$/;

const OF_PLAYER_OR_GAME = /\b(?:i|we|you|me|it|this|that|game|goal|point)\b/;
const KEYS = /\b(?:keys?|buttons?|controls?|press)\b/;

/** "do the zombies sleep": what is told of the zombies may say nothing of that. */
const ASKS_ONE_THING = /^(?:(?:why )?(?:do|does|did|will)|what do (?:they|the))\b/;
const isTold = (text: string, told: string) =>
  !ASKS_ONE_THING.test(text) ||
  [
    ...text.matchAll(
      /\b(?!there|here|they|them|that|this|does|have|some|with|your|when|what|which|mean|thing|called|happens)\w{4,}/g,
    ),
  ].every(([word]) => told.toLowerCase().includes(word.slice(0, 4)));

const HOW_IT_GOES = 'This is how it goes here:';

function heardOf(
  main: string,
  scripts: Scripts,
  wish: string,
  missed: Heard[],
  own: string,
): string {
  const text = plain(wish);
  const sized = missed.flatMap(({ asks }) => asks).find(isOfPlace);
  if (sized) return 'How big it all is stays as it is';
  // "chase the fox away"
  const absent = ideaIn(text).named.find(
    ({ creature, word }) =>
      creature &&
      text.includes(`the ${word}`) &&
      !IS_RELATIVE.test(word) &&
      !(creature.name === 'monster' && HAS_FOES.test(main)) &&
      scripts.size > 0 &&
      ![main, ...scripts.values()].some((each) => each.toLowerCase().includes(creature.name)),
  );
  if (absent) return `There ${areOrIs(absent)} no ${absent.word} here`;
  const stranger = strangerIn(missed);
  // "a bigger plot": the game has one, and its scripts name it.
  const named = new RegExp(`(?:\\b(?:var|func) \\w*|")${stranger?.replace(/s$/, '')}`);
  const isHere = [main, ...scripts.values()].some((script) => named.test(script));
  const heard = whatWasHeard(missed, isHere ? undefined : stranger, text);
  const said = notDone(own);
  return said === NOTHING_HEARD || (stranger && heard.endsWith(`no ${stranger} yet`))
    ? heard
    : said;
}

const isOfColor = (idea: string) => COLORS[idea.split(' ').at(-1)!] !== undefined;

/** "the farm should be bigger", "more room" */
const isOfPlace = (ask: Ask) =>
  (ask.act === 'add' && ask.what.amount === 'more' && /^(?:room|space)$/.test(ask.what.word)) ||
  (ask.act === 'grade' &&
    /^(?:bigg|small|long|short)er$/.test(ask.how) &&
    (Boolean(ask.what?.world) ||
      /^(?:world|map|place|room|kitchen|plaza|island|factory|plot|shop|arena)$/.test(
        ask.what?.word ?? '',
      )));

/** What comes near it first: more of the player, somebody who was named, an option of this game. */
function ideasFor(
  main: string,
  scripts: Scripts,
  text: string,
  missed: Heard[],
  likely: string[],
  works: Works,
): string[] {
  if (OF_PLAYER.test(text)) return FOR_PLAYER;
  // "everything is so grey, can it be colorful"
  if (/\b(?:colou?r(?:s|ful)?|rainbow)\b/.test(text))
    return ['make the sky pink', ...optionIdeas(main, scripts, []).filter(isOfColor)];
  const asks = missed.flatMap((heard) => heard.asks);
  // "make the cat blue", where none is: a blue one can come.
  const painted = asks.flatMap((ask) =>
    ask.act === 'paint' && ask.what.creature && ask.what.isOne
      ? `add a ${colorName(ask.color)} ${ask.what.word}`
      : [],
  );
  if (painted.some(works)) return painted;
  const named = missed.flatMap((heard) => [...heard.about, ...ideaIn(heard.text).named]);
  if (missed.some(({ asks }) => asks.some(isOfPlace))) return [];
  const isHere = (noun: Noun) =>
    IS_RELATIVE.test(noun.word) || piecesIn(main).some((piece) => isMeant(noun, piece));
  return [
    // Whoever names something means that, and not what others say in such words.
    ...(named.length === 0 ? likely : []),
    ...optionIdeas(main, scripts, named, true),
    ...nearWhere(text, isHere, works).slice(0, 2),
  ];
}
