import { isDeepStrictEqual } from 'node:util';
import { type Engine, isFollowed } from '../follows';
import { IDEAS_FOR_OTHERS, WANTS_IDEA } from '../ideas';
import { meantIn } from '../meanings';
import { talkIn } from '../meanings/talk';
import type { Settings } from '../settings';
import { changeGame, ideaIn, playersIn } from '../wish';
import type { Ask, Heard } from '../wish/asks';
import { areOrIs, crowdOf, inThisGame, isHero, isRide } from '../wish/crowds';
import { isWeapon } from '../wish/fights';
import { isOffered } from '../wish/guests';
import { inShortNames } from '../wish/hero-name';
import { isNotUploaded } from '../wish/made-picture';
import { partHere } from '../wish/parts';
import { ADDS, WANTS } from '../wish/patterns';
import { inShort } from '../wish/pieces';
import { isDanger, isPaint } from '../wish/places';
import { capitals } from '../wish/title';
import { HAS_WON } from '../wish/told-around';
import { isEquipment, isUnknown } from '../wish/ways-of-asking';
import { builtName } from '../words/built';
import { asWish } from '../words/complaints';
import { onlyEnglish } from '../words/languages';
import { isNamed } from '../words/named';
import { type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { isPraise } from '../words/praise';
import { pieceName } from '../words/ready-pieces';
import { RELATIVE } from '../words/relatives';
import { weaponIn } from '../words/weapons';
import { said } from '../words/wordings';
import { askedAbout, lifeOf } from './about-somebody';
import {
  ASKS_OTHER,
  answerIn,
  BROKEN,
  LISTENS,
  OH,
  ONLINE,
  QUESTIONS,
  REMARKS,
  STORY,
  TALK,
  TOPICS,
} from './answers';
import { asItIs } from './as-it-is';
import { bringing, nearTo } from './comes-near';
import { oneOf, thatWorks, type Works, worksIn } from './examples';
import { FIRST_MINUTES } from './first-minutes';
import { INSTEAD } from './instead';
import { introducedAs } from './introduced';
import { answerTo } from './matters';
import { mishapIn } from './mishaps';
import { noPart } from './no-part';
import { changesOf, otherwise } from './otherwise';
import { deedOf } from './said-back';
import {
  an,
  goalOf,
  isSoAlready,
  ONE_PLAYER,
  PLEASED,
  those,
  UPLOAD_FIRST,
  WHO_I_AM,
  whatItIs,
} from './talk';
import { howItGoes, noWish, whatHappens } from './what-happens';
import { whoIsThere } from './who-is-there';
import { cannotSayWhy } from './why';

// A wish that is not understood costs nothing, and the child reads what of it was heard.

/** "again" is left out of every wish, too, and greets nobody. */
const SAYS_HELLO = /\b(?:h(?:i+|ey+|ello+)|yo)\b|^\W*$/i;

/** "the fish are scared haha" tells what is funny … */
const LAUGHS =
  /^(?=.*(?:\b(?:(?:ha){2,}h?|(?:he|hi){2,}|lol)\b|😂|🤣))\W*(?:(?:(?:ha){2,}h?|(?:he|hi){2,}|lol|omg|no|oh|look|and|but),? )*(?:im|its|hes|shes|theyre|i|we|he|she|it|they|the|my|[a-z]+ (?:is|are|was|looks?|fell|went|goe?s?|says?))\b/i;
/** … and "the dog is too small lol" what shall be otherwise. */
const WANTS_MORE =
  /\b(?:too|so|very|more|less|want|need|make|add|give|put|turn|can|could|should|please|must|why|how|cant|dont|doesnt|isnt|not|never|always|(?:bigg|small|fast|slow|hard|easi|high|low|long|short|scari|nic|loud|dark|bright|strong)er)\b|[?'’]/i;

const HAHA = 'Haha! What shall we change next?';
const LAUGHED = /\b(?:(?:ha){2,}h?|(?:he|hi){2,}|lol)\b|😂|🤣|(?<!\w)[:=x]-?D\b/i;

/** "eww worms" */
const IS_DISGUSTED = /^\W*(?:e+w+|yuck|ih+)\b\W*(?:an? |the )?[a-z]*\W*$/i;
/** "vrooooom" */
const CALLS_OUT = /([a-z])\1\1/i;

/** "my hamster died last week", "i had a hamster but he died", "i miss my dad", "i feel so sad": in a game somebody may die, too, but not long ago. */
const GRIEVES =
  /^\W*(?:my (?:[a-z]+ ){1,3}(?:died|passed away) (?:today|yesterday|last \w+|this \w+|in real life|(?:\w+ ){1,2}ago)|my (?:[a-z]+ )?(?:grand(?:ma|pa|mother|father)|granny|nana) (?:died|passed away)|(?:i|we) (?:used to have|had) an? (?!.*\bgame\b)(?:[a-z]+ ){1,3}(?:but|and) (?:he|she|it) (?:died|passed away)|i (?:(?:really|still) )*miss (?:him|her|my [a-z]+)|my (?:[a-z]+ )?friend moved away|i(?:['’]?m| am| feel) (?:(?:so|very|really) )*sad)\W*$/i;

/** The answer to what is no wish at all: praise, "undo", a mistake in the game, another language. */
export function remarkOn(wish: string, works: Works): string | null {
  if (GRIEVES.test(wish)) return 'I am so sorry! It helps to tell somebody at home how you feel.';
  if (isPraise(wish)) return PLEASED;
  if (LAUGHS.test(wish) && !WANTS_MORE.test(wish)) return HAHA;
  const words = wordsOf(wish);
  if (IS_DISGUSTED.test(wish)) return 'Eww! Tell me if something shall be different.';
  if (!/\w/.test(words) && CALLS_OUT.test(wish)) return 'Wheee! What shall we add next?';
  const remark = answerIn(REMARKS, words, null, '3d')?.replace(
    SAYS_HELLO.test(wish) ? '' : 'Hello! ',
    '',
  );
  return onlyEnglish(wish) ?? thatWorks(remark, works) ?? null;
}

/** "again" is left out of every wish. */
const BEGINS_AGAIN =
  /(?:\b(?:how|where) (?:do|can|should)|^\W*can) (?:i|we) (?:re)?(?:start|play|begin|try|race|fight|go)(?: (?:it|this|the game))? (?:again|over|once more)\W*$/i;
/** "i fell in the water and now im ded what do i do" */
const IS_OUT =
  /\b(?:i(?: a|['’]?)m (?:dead|ded)|i died|game over)\b.*\b(?:what|how)\b(?: now|(?: do| can| should)? (?:i|we)\b)/i;
const PLAY_AGAIN = 'When a round is over, a button on the card lets you play again.';

const GREETS = /^\W*(?:hi+|hey+|hello+) (?:(?:my|little|there) )*\w+\W*$/i;

/** The same in the open game: "the truck flips over" is answered by how one steers there. */
export function remarkIn(game: Settings, engine: Engine, wish: string): string | null {
  const works = worksIn(game, engine);
  const text = wordsOf(wish);
  if (tellsAgain(game, wish)) return isSoAlready([whatItIs(game)]);
  if (BEGINS_AGAIN.test(wish)) return PLAY_AGAIN;
  if (HAS_WON.test(wish)) return answerTo('? next', game, engine, text)!;
  if (IS_OUT.test(wish))
    return thatWorks(`${PLAY_AGAIN} Try “make it easier” or “more hearts”.`, works)!;
  // "my name is Emilia and I am 6" tells who plays, and no game gets another name for it.
  const child = capitals(introducedAs(wish) ?? '');
  if (/^[A-Z]/.test(child))
    return `Hello ${child}! If the ${game.HERO.name} shall be called like you, try “call me ${child}”.`;
  // "vroom vroom" is left out of every wish, and a car can say it.
  // "hi pony"
  const isGreeted = GREETS.test(wish) && isInGame(game, nounIn(text) ?? nounIn('it')!);
  if (isGreeted) return remarkOn('hello', works);
  const isCall = !/\w/.test(text) && !SAYS_HELLO.test(wish) && works(wish);
  const remark = isCall ? null : remarkOn(wish, works);
  const why =
    noWish(game, engine, text) ||
    (remark === BROKEN &&
      (whatHappens(game, engine, text) ||
        // "what happens when my ship is broken"
        (/^(?:what|who|where)\b/.test(text) && answerIn(TOPICS, text, game, engine))));
  const known = (why && thatWorks(why, works)) || remark;
  if (known) return known;
  // "i got to the treasure!! my heart was beating so fast"
  const [cry = '', ...more] = wish.split(/(?<=!)\s+/);
  if (
    CHEERS.test(cry) &&
    cry.endsWith('!') &&
    !WANTS_MORE.test(more.join(' ').replace(/\bso\b/g, ''))
  ) {
    const about = answerAbout(wish, game, engine);
    return about?.startsWith('Well done') ? about : GLAD;
  }
  // "i like honey too", where one collects it
  const [, own = ''] = /^(?:i|we) (?:really )?(?:like|love) (?:the )?(\w+)$/.exec(text) ?? [];
  const dear = nounIn(own);
  if (dear && (dear.creature || dear.item) && isInGame(game, dear)) return PLEASED;
  if (LIKES_IT_SO.test(text)) return PLEASED;
  const [, liked] = LIKES.exec(text) ?? FAVOURITE.exec(text) ?? [];
  const forWhom =
    liked && [`add ${/s$/.test(liked) ? liked : an(liked)}`, `make the sky ${liked}`].find(works);
  if (forWhom) return `${LISTENS} Try “${forWhom}”.`;
  // "they come from everywhere" is a complaint, for all that one knows of talk.
  const isComplaint = !LAUGHED.test(wish) && /^(?:make it )?easier$/.test(asWish(inShort(wish)));
  const talk = isComplaint ? undefined : talkIn(game, wish);
  const mishap = talk && !LAUGHED.test(wish) && mishapIn(game, engine, text);
  if (mishap) return thatWorks(mishap, works)!;
  // "i won!!!"
  const answer =
    talk &&
    (answerAbout(wish, game, engine) ??
      (LAUGHED.test(wish) ? HAHA : undefined) ??
      (talk === 'talk: story' ? answerIn(TALK, text, game, engine) : undefined) ??
      answerTo(talk, game, engine, text));
  return answer ? gladly(answer, wish) : null;
}

/** "yes!!! first point", "i kicked it and it went in!!" */
const CHEERS =
  /^\W*(?:(?:yes+|yay+|yeah|hoo?ray|hurray|woohoo)\b(?!.*\b(?:please|make|add|do|it|the|an?|more|some|can|want)\b).*|(?:i|we) (?:just |really |finally |already )?(?:got|made|did|won|found|caught|beat|came|went|flew|hit|ate|saw|built|had|(?!want|need|miss|fail|crash|bump|tri|lik)\w+ed) (?!.*(?:n['’]t|\b(?:not|lost|lose|fell|died|only|but|cant|didnt|dont|never|nothing|away|stuck|sad|scared|hurts?|too|wrong|(?:caught|got) me|got (?:caught|hit|killed|eaten|bitten|stung)|mistake|idea)\b)).*!)\W*$/i;

const GLAD = 'Well done! What shall we add next?';

/** Whoever cheers is glad with somebody who is glad, too. */
const gladly = (answer: string, wish: string) =>
  [STORY, OH].includes(answer) && CHEERS.test(wish) ? GLAD : answer;

/** "i like the music", "the sky is beautiful" */
const LIKES_IT_SO =
  /^(?:(?:i|we|he|she|my \w+) (?:(?:really|also) )?(?:like|love)s? (?:the|this) (?:music|song|sounds?|sky|sea|water|snow|rain)|(?:the|this) (?:music|song|sky|sea) (?:is|sounds|looks) (?:(?:so|really|very) )?(?:good|nice|great|lovely|pretty|beautiful))$/;

/** "my sister likes unicorns", "she likes pink". */
const LIKES =
  /^(?:he|she|they|my (?:\w+ )?\w+) (?:(?:really|also) )?(?:likes?|loves?) (?!(?:it|this|that|the|my|your?|h[ie][mr]|them|to)\b)(\w+(?: \w+)?)$/;

/** "her favourite animal is a seahorse" */
const FAVOURITE =
  /^(?:his|her|their|my (?:\w+ )?\w+) favou?rite (?:\w+ )?(?:is|are) (?:an? |the )?(?!(?:it|this|that|you)\b)(\w+(?: \w+)?)$/;

/** "a bee that flies to flowers", "just a bee", where one is a bee and collects them. */
function tellsAgain(game: Settings, wish: string): boolean {
  const { named } = ideaIn(wish);
  const [who, ...others] = named;
  const isSame = who?.creature && isHero(game, { ...who, isThe: false });
  if (!isSame) return false;
  return others.length === 0
    ? /\b(?:just|only) an? [a-z]+(?: then)?\W*$/i.test(wish)
    : /^an? [a-z]+ (?:that|who) (?!.*\b(?:me|my|us)\b)/.test(plain(wish)) &&
        others.every((noun) => crowdOf(game, noun) === 'ITEMS');
}

/** The same in a game that somebody else made, which has keys for one. */
export function remarkOnOther(wish: string, works: Works): string | null {
  // "its boring" is no complaint of whoever was named before.
  const wantsIdea = WANTS_IDEA.test(plain(wish)) && !works(wish);
  const ideas = wantsIdea ? IDEAS_FOR_OTHERS.filter(works).slice(0, 3) : [];
  return (
    remarkOn(wish, works) ??
    (/\b(?:make|turn)\b.*\bonline\b/i.test(wish) ? ONLINE : null) ??
    (playersIn(wish).count > 1 ? ONE_PLAYER : null) ??
    (ideas.length > 0 ? `Try ${oneOf(ideas)}.` : null)
  );
}

function wordsOf(wish: string): string {
  return (
    plain(wish)
      .replace(/[.,;:!?"]+/g, ' ')
      .replace(/\s+/g, ' ')
      .trim()
      // "but who chases me then"
      .replace(/^(?:but|and|so|oh) (?=(?:who|where|when|how|which|is|are|do|does|did)\b)/, '')
  );
}

/** The answer to a question about the open game, if there is one. */
export function answerAbout(wish: string, game: Settings, engine: Engine): string | undefined {
  const text = inShortNames(game, wordsOf(wish));
  const answer =
    answerIn(FIRST_MINUTES, text, game, engine) ||
    whatHappens(game, engine, text) ||
    answerIn(TOPICS, text, game, engine);
  return thatWorks(answer, worksIn(game, engine));
}

/** How a refusal begins that knows only the game itself, and not the 3D models that stand in it. */
export const ABSENT = /^There (?:is|are) no (.+) in this game, so /;

/**
 * Why a change was not made: what was heard, and what one could say instead. `named` is the wish with the name of
 * whom it means: "he should go away after a while" speaks of the stork.
 */
export function cannotChange(
  wish: string,
  missed: Heard[],
  game: Settings,
  engine: Engine,
  named = wish,
): string {
  const mishap = !LAUGHED.test(wish) && mishapIn(game, engine, wordsOf(wish));
  if (mishap) return thatWorks(mishap, worksIn(game, engine))!;
  const why = whyNot(wish, missed, game, engine);
  if (why) return why;
  // "im hungry in the game, where is the food"
  const [, asked] = ASKED_BEHIND.exec(wish) ?? [];
  const about = asked && answerAbout(asked, game, engine);
  if (about) return about;
  const answer = instead(wish, missed, game, engine);
  // "its too hot hihi"
  if (LAUGHED.test(wish) && /^I heard /.test(answer) && !deedOf(wish)) return HAHA;
  return HELPS_NOT.test(answer)
    ? `${answer} ${otherwise(game, engine, wordsOf(named))}`
    : gladly(answer, wish);
}

const ASKED_BEHIND =
  /[,.!;] *(?:(?:and|but|so) )?((?:where|what|how|who|which) (?:is|are|do|does|can)\b[^,.!;]+)$/i;

const ASKS_OF_STORY =
  /^(?:did|does|do|is|are|was|were|will|has|have) (?:he|she|it|they|(?:the|my|his|her) \w+)\b/;

/** "does she need a space suit", "does the baby dragon snore" */
function isOfHero(game: Settings, text: string): boolean {
  const names = /^\w+ (?:he|she|(?:the|my) (\w+)(?: (\w+))?)\b/.exec(text)?.slice(1) ?? [];
  return names.some((name) => {
    const noun = inThisGame(game, nounIn(`the ${name ?? 'hero'}`));
    return noun !== null && isHero(game, noun);
  });
}

/** A refusal behind which nothing is suggested. */
const HELPS_NOT = /so I changed nothing\.(?!.*“)/;

/** What is known for sure of such a wish in the open game. */
export function whyNot(
  wish: string,
  missed: Heard[],
  game: Settings,
  engine: Engine,
): string | undefined {
  if (isNotUploaded(wish)) return `I changed nothing. ${UPLOAD_FIRST}`;
  const text = wordsOf(wish);
  const works = worksIn(game, engine);
  const remark = remarkIn(game, engine, wish);
  if (remark) return remark;
  const so = asItIs(game, engine, text);
  if (so) return isSoAlready([so]);
  const story = text.split(' ').length > LONGEST_WISH ? newcomersIn(text, game, engine) : [];
  if (story.length > 1) {
    return `That is too much for me at once, so I changed nothing. ${WHO_I_AM} Tell me one thing after the other: try ${oneOf(story)}.`;
  }
  // "make it bigger", behind "give me a hat"
  const worn = missed.flatMap(({ asks: [ask] }) =>
    ask?.act === 'grade' && ask.what?.cloth && !ask.what.creature ? ask.what.word : [],
  )[0];
  if (worn) {
    const start = `I cannot change how big the ${worn} ${/s$/.test(worn) ? 'are' : 'is'}, so I changed nothing.`;
    return `${start} ${thatWorks(`Try “make the ${worn} blue”.`, works) || ''}`.trim();
  }
  // "make it red", behind "add a school", is no question of what to paint.
  const why = whyNotWith(missed, game, engine);
  const answer = answerAbout(wish, game, engine);
  if (answer && !why) return answer;
  if (isTask(text, game)) return isSoAlready([goalOf(game)]);
  const near = thatWorks(answerIn(INSTEAD, text, game, engine), works);
  if (why) {
    const [name] = missed.flatMap(({ about }) =>
      about.flatMap(({ word }) => builtName(word) ?? []),
    );
    const more = [`add another ${name}`, 'more trees'].find(works);
    return `${why}, so I changed nothing. ${near || (more ? `Try “${more}”.` : otherwise(game, engine, text))}`;
  }
  const isNice = missed.some(({ asks }) =>
    asks.some((ask) => ask.act === 'mood' && ask.mood === 'nice'),
  );
  if (isNice && game.KIND === 'shoot')
    return `You win here by beating ${those(game.ENEMIES)}, so they cannot be your friends. ${thatWorks(OTHER_FRIENDS, works)}`;
  const absent = absentFrom(game, missed);
  const isLook = missed.some(({ asks }) => asks.some(({ act }) => /^(?:grade|paint)$/.test(act)));
  // "the moon should be red" asks for no red ground.
  if (!absent && near && isLook && /\b(?:moon|sun)\b/.test(text))
    return `${notDone(wish)}, so I changed nothing. ${near}`;
  if (!absent) return undefined;
  const goes = missed.some(({ asks }) =>
    asks.some((ask) => /^(?:remove|dislike)$/.test(ask.act) || isLess(ask)),
  );
  const comes = !goes && thatWorks(`Try “${bringing(absent)}”.`, works);
  // "my dog is sick"
  if (absent.isMine && TELLS_OF_HIS.test(text)) {
    const [, called] = IS_CALLED.exec(wish) ?? [];
    if (IS_RELATIVE.test(absent.word) && !called) return STORY;
    if (called)
      return `There is no ${absent.word} in this game yet. ${thatWorks(`Try “add ${an(absent.word)} called ${called}”.`, works)}`;
    const remark = /\b(?:died|dead|heaven)\b/.test(text)
      ? `I am sorry about your ${absent.word}.`
      : LISTENS;
    return `${remark} ${comes || ''}`.trim();
  }
  return `There ${areOrIs(absent)} no ${absent.word} in this game, so I changed nothing. ${whoIsThere(game)} ${comes || ''}`.trim();
}

const OTHER_FRIENDS = 'Try “add a friend” or “turn it into a maze game”.';

/** "my parrot is called Coco" */
const IS_CALLED = /\bis (?:called|named) (\p{L}+(?: \p{L}+)?)\W*$/iu;

const TELLS_OF_HIS = /^(?!.*\btoo\b)my \w+ (?:is|are|was|were|has|had|got|likes?|loves?|\w+ed)\b/;

/** What comes near, by what others have said, and by single words. */
function instead(wish: string, missed: Heard[], game: Settings, engine: Engine): string {
  const text = wordsOf(wish);
  const works = worksIn(game, engine);
  if (IS_FACT.test(text)) return STORY;
  const near = thatWorks(answerIn(INSTEAD, text, game, engine), works);
  const { matter, maybe, ideas } = meantIn(game, wish, engine);
  const stranger = strangerIn(missed);
  // "hockey": this game can be another sport. "how do i add a toilet": there is none.
  const isElse =
    // "add a river": a pool comes near. "can i hide somewhere": it helps to be quicker.
    (near && /^(?:a game of its own|cannot: (?:scenery|moves))$/.test(matter ?? '')) ||
    (stranger !== undefined && matter === '? change') ||
    // "what else do bakers make" does not ask what can be changed.
    (matter === '? change' && /^(?:what|which|who) (?!.*\b(?:i|we|you)\b)/.test(text)) ||
    // "how do i get rich": by what there is to do.
    (matter === 'cannot: money' && text.startsWith('how '));
  // "how do i stop the music"
  const [, deed] =
    /^how (?:do|can) i ((?:stop|turn|make|change|switch|get rid) .+)/.exec(text) ?? [];
  if (deed && works(deed)) return `Try “${deed}”.`;
  // "make the pipes purple": what is said of them helps more than what is true of all that stands about.
  const isScenery = [matter, maybe].includes('cannot: scenery');
  const isFewer = missed.some(({ asks }) => asks.some(isLess));
  const part = (isScenery || isFewer) && !near && noPart(missed, game, works);
  if (part) return part;
  const told = (about?: string | false) =>
    about && thatWorks(answerTo(about, game, engine, text), works);
  const goes = thatWorks(howItGoes(game, engine, text), works);
  // "i took the cheese but it didnt count"
  if (matter === 'broken' && goes) return goes;
  // "why is the water not moving", "what was i before": nobody is to press anything.
  const isWhy = /^why\b/.test(text);
  const isAsked =
    (isWhy || ASKS_OTHER.test(text)) && /^(?:broken|undo|cannot: inside)$/.test(matter ?? '');
  const isOfStory =
    ASKS_OF_STORY.test(text) && (askedAbout(game, text).group || isOfHero(game, text));
  // "did the witch see me"
  if (isOfStory && text.startsWith('did ')) return lifeOf(game, engine, text);
  // "does the crab walk sideways" wants it to learn nothing.
  const isTold = isOfStory && matter?.startsWith('cannot: ');
  const isWish = matter?.startsWith('talk: ') && ASKS.test(text);
  const learned = told(!isElse && !isAsked && !isTold && !isWish && matter);
  if (learned) return learned;
  // "i thought it would be darker", where it is night
  const so = matter && !/[A-Z]{3}|:/.test(matter) ? changeGame(game, matter, engine) : null;
  if (so && so.said.length > 0 && isDeepStrictEqual(so.settings, game)) return isSoAlready(so.said);
  if (isWhy) return doNotKnowWhy(wish, ideas);
  const answer = thatWorks(answerIn(QUESTIONS, text, game, engine), works);
  if (answer) return answer;
  if (isOfStory) return lifeOf(game, engine, text);
  if (ASKS_OTHER.test(text)) return `${noAnswerTo(wish)} ${otherwise(game, engine, text)}`;
  const story =
    !near && !IS_SO.test(text) && !TELLS_HOW.test(text) && told(talkIn(game, wish, true));
  // "i didnt even see him coming" complains of something.
  if (story) return (story === STORY && !text.startsWith('my ') && goes) || story;
  // "my dad says there is no air on the moon"
  if (TELLS_OF_OTHERS.test(text)) return STORY;
  const likely = !near && !stranger && told(maybe);
  if (likely) return likely;
  const isTalk = !near && whatWasHeard(missed, stranger) === NOTHING_HEARD;
  const talk =
    isTalk && !ASKS.test(text) && !TELLS_HOW.test(text) && answerIn(TALK, text, game, engine);
  // "the unicorn falls when i fly" wants no new rule.
  const isElsewhere =
    near?.includes('“') || stranger || ideas.length > 0 || nearTo(text, game, works).length > 0;
  return (!isElsewhere && goes) || talk || refused(wish, missed, game, { engine, near, ideas });
}

/** `near`: what comes near, and `ideas`: what may have been meant. */
function refused(
  wish: string,
  missed: Heard[],
  game: Settings,
  { engine, near, ideas }: { engine: Engine; near?: string; ideas: string[] },
): string {
  const text = wordsOf(wish);
  const works = worksIn(game, engine);
  const part = near ? undefined : noPart(missed, game, works);
  if (part) return part;
  const noun = namedIn(missed);
  const isHere = noun !== undefined && isInGame(game, noun);
  const those = noun ? (isHere ? changesOf(game, noun) : [bringing(noun)]).filter(works) : [];
  // "the fox is hungry" asks for nothing.
  if (those.length > 0 && !near && IS_SO.test(text)) return OH;
  // "make the ball faster": it can be bigger.
  const isChange = missed.some(({ asks }) => asks.some(({ act }) => /^(?:grade|paint)$/.test(act)));
  const tries = [...new Set([...ideas.slice(0, 2), ...(isChange || !isHere ? those : [])])];
  if (IS_TALE.test(text) && !ASKS.test(text) && !near && ideas.length === 0) return STORY;
  const stranger = strangerIn(missed);
  const heard = whatWasHeard(missed, stranger);
  // "can i shoot the others" speaks of no shooter.
  const isNamed = stranger && heard.includes(stranger) && text.includes(stranger);
  const help =
    near ||
    (isNamed && nearTo(text, game, works).length === 0 && thatWorks(WHAT_THERE_IS, works)) ||
    (tries.length > 0 && `Try ${oneOf(tries.slice(0, 3))}.`);
  return `${isNamed ? heard : notDone(wish)}, so I changed nothing. ${help || ''}`.trim();
}

export const noAnswerTo = (wish: string) => `I have no answer to ${quoted(wish) || 'that'}.`;

/** What is near to a question, and may not answer it. */
export const onlyKnown = (wish: string, told: string) =>
  quoted(wish) ? `About ${quoted(wish)} I know only this: ${told}` : told;

export function doNotKnowWhy(wish: string, ideas: string[]): string {
  const text = wordsOf(wish);
  // "why are the others always faster" asks for no faster ones, and "why is it raining" for no rain.
  const [, how = 'why'] = /^why \w+ (?:\w+ ){1,3}(\w+?)(?:er|ing)?$/.exec(text) ?? [];
  const other = ideas.find((idea) => !new RegExp(`\\b${how}(?:er)?$`).test(idea));
  const said = cannotSayWhy(text) || noAnswerTo(wish);
  return `${said} ${other ? `Try “${other}”.` : 'Tell me how it should be, and I try to change it.'}`;
}

const TELLS_OF_OTHERS = new RegExp(
  `^(?:my|our) (?:\\w+ )?${RELATIVE} (?:says?|said|thinks?|thought)\\b`,
);

const WHAT_THERE_IS =
  'I have many other things, animals and people: try “add 5 balloons” or “add a parrot”.';

/** Longer ones nobody wants to read again. */
const LONGEST_QUOTE = 80;

/** Whoever reads his own words knows that he was heard. */
export function notDone(wish: string): string {
  const said = quoted(wish);
  if (!said) return NOTHING_HEARD;
  const deed = deedOf(wish);
  return deed
    ? `I do not know how to ${deed}`
    : `I heard ${said}, but I do not know how to do that`;
}

function quoted(wish: string): string {
  const said = wish.trim().replace(/[.!?\s]+$/, '');
  return said.length > LONGEST_QUOTE ? '' : `“${said}”`;
}

/** "put out the fires", where one does just that. */
function isTask(text: string, game: Settings): boolean {
  // "feed them"
  if (/^\w+ them$/.test(text))
    return goalOf(game).toLowerCase().startsWith(text.replace('them', ''));
  const { text: told, named } = ideaIn(text);
  const [, does] = TELLS_TASK.exec(told) ?? [];
  // "the shark should eat the fish", where one is the shark
  const [what, ...others] = named.filter((noun) => !isHero(game, noun));
  // "stars fall from the sky", "hide the coins" and "burn more castles" ask for something else.
  const isElse =
    !what ||
    /^(?:an?|hide)\b|\bmore\b/.test(text) ||
    text.replace(/^the /, '').startsWith(what.word);
  const [crowd, kinds] = TASKS[does ?? ''] ?? [];
  return (
    !isElse && others.length === 0 && !!kinds?.test(game.KIND) && crowdOf(game, what!) === crowd
  );
}

/** "she wants to eat apples" */
const TELLS_TASK =
  /^(?:(?:i|we|he|she|it|the \w+) (?:(?:wants?|have|has) to|must|should|can) )?@(FIND|FIGHT|FLEE)/;

/** With whom one has to do in it, and in which games. */
const TASKS: Record<string, [crowd: string, kinds: RegExp]> = {
  FIND: ['ITEMS', /^/],
  FIGHT: ['ENEMIES', /shoot/],
  FLEE: ['ENEMIES', /collect|maze|shoot/],
};

const WITHOUT_ARTICLE = /^(?:fog|clouds|day and night)$/;

/** What is true of a thing that can be put up or used, though not so, or not in this game. */
function whyNotWith(missed: Heard[], game: Settings, engine: Engine): string | null {
  for (const { text, asks } of missed) {
    const [ask] = asks;
    const noun = ask?.act === 'turn' ? nounIn(ask.into) : ask && 'what' in ask ? ask.what : null;
    if (!ask || !noun || !isEquipment(noun)) continue;
    const name = builtName(noun.word) ?? pieceName(noun.word);
    if (!name) continue;
    if (/^(?:paint|grade)$/.test(ask.act) && game.BUILT.includes(name)) {
      return `The ${noun.word} ${areOrIs(noun) === 'is' ? 'keeps its' : 'keep their'} own colours and size`;
    }
    if (!/^(?:add|turn)$/.test(ask.act)) continue;
    const it = WITHOUT_ARTICLE.test(name) ? name : an(name);
    if (engine !== '3d' && worksIn(game, '3d')(text)) {
      return `${it[0]!.toUpperCase()}${it.slice(1)} work${name === 'clouds' ? '' : 's'} only in 3D games${engine === 'roblox' ? ' of Godot' : ''} so far`;
    }
    // A castle tower is a model of its own, which stands anywhere.
    if (builtName(noun.word) && name !== 'castle' && !isFollowed(engine, game.KIND, 'BUILT'))
      return `There is no room for ${it} in this game`;
  }
  return null;
}

/** "more", parts of a body, a road and a field are nothing that could come. */
const SAYS_NOTHING =
  /^(?:he|she|him|her|hide|everything|anything|somewhere|lots|often|some|more|less|fewer|many|ones?|neck|head|face|nose|mouth|eyes?|arms?|legs?|foot|feet|hands?|belly|turns|curves?|corners?|bends?|items?|pins?|hoops?|goals?|points?|scores?|players?|enem(?:y|ies)|me)$/;

/** "giraffes have long necks", "aliens dont eat pizza" */
const IS_FACT =
  /^(?!(?:enemies|friends|items|things|guys|baddies) )[a-z]+s (?:have|eat|live|like|love|sleep|hate|cant|dont|never) (?!.*\b(?:me|here|too|so|enough|anymore|should|move|attack|chase|work|come)\b)\w/;

/** "she keeps walking off the edge, can you stop that": whoever asks is no teller of stories. */
const ASKS = /\b(?:should(?:nt)?|must|(?:can|could) (?:you|we|i|it|he|she|they))\b/;

/** "it picks up people at stations", "the basket is a mouth": that is how it shall be in the game. */
const IS_SO_HERE = '(he|she|it|(the|her|his) [NAME ]NAME) (?!(was|has|wants)\\b)\\w+s ';
const TELLS_HOW = said(`^[(and|but|so) ]${IS_SO_HERE}.*`);
/** "i swim in the air", "they ran around and had fun": that needs no refusal. */
const IS_TALE = said(
  `^(?!${IS_SO_HERE})[(and|but|so|look|now) ](i|we|he|she|it|they|(the|my|her|his) (?!same)NAME) (?!.*\\b(is|are|was|were|to|should|wants?|needs?|can|could|cant|must|shall|make|makes|add|let|wish|have to|has to|please|put|give|more|less|too|like|isnt|arent|dont|doesnt|only|without|instead|no)\\b)\\w+ \\w+ \\w.*`,
  // "my grandma used to catch them too", "dogs are nicer than cats"
  '^(i|we|he|she|it|they|(the|my|her|his|an?) [NAME ]NAME) (?!.*\\b(should|wants?|needs?|can|could|cant|must|make|add|let|wish|please|put|give|instead|didnt|couldnt|too (?!$))\\b).*\\b(was|were|had|used to|went|took|made|said)\\b .*|^\\w+s are [much ]\\w+er than \\w+s?$',
  // "im allergic to bees"
  '^i am (?!.*\\b(too|so|not|no|stuck|lost|never|only|always|\\w+er)\\b)\\w+ .*',
);

const IS_SO = /^(?:the|my) \w+ (?:is|are) (?:so |very |really )?\w+$/;

/** Where nothing of it can be said back. */
export const NOTHING_HEARD = 'I do not know how to do that';

/** What was heard of a wish that nothing came of; only words that stand in `said`, if that is given. */
export function whatWasHeard(missed: Heard[], stranger: string | undefined, said = ''): string {
  const heard = missed
    .flatMap(({ about, text }) => (about.length > 0 ? about : namesIn(text)))
    .filter((noun) => noun.part !== 'it' && !SAYS_NOTHING.test(noun.word))
    .map(({ word }) => word)
    .filter((name, i, all) => all.indexOf(name) === i)
    .filter((name) => name !== stranger && !IS_RELATIVE.test(name))
    .filter((name) => !said || said.includes(name))
    .slice(0, 2)
    .map((name) => `“${name}”`);
  const isSwap = missed.some(({ text }) => INTO.test(text));
  if (stranger && (isSwap || heard.length === 0)) return `I have no ${stranger} yet`;
  return heard.length > 0
    ? `I heard ${heard.join(' and ')}, but I do not know how to do that`
    : NOTHING_HEARD;
}

/** Of whom or what a wish speaks. */
const namedIn = (missed: Heard[]): Noun | undefined =>
  missed
    .flatMap(({ about, text }) => [...about, ...namesIn(text)])
    .find(({ word, creature, item }) => (creature || item) && !IS_RELATIVE.test(word));

const isInGame = (game: Settings, noun: Noun) =>
  isHero(game, noun) || crowdOf(game, inThisGame(game, noun)) !== null;

/** Longer ones tell a story. */
const LONGEST_WISH = 18;

/** Whom and what a long story names and this game could have. */
function newcomersIn(text: string, game: Settings, engine: Engine): string[] {
  return ideaIn(text)
    .named.filter(
      (noun) =>
        (noun.creature || noun.item) &&
        !IS_RELATIVE.test(noun.word) &&
        !isHero(game, noun) &&
        !crowdOf(game, noun),
    )
    .map(bringing)
    .filter((example, i, all) => all.indexOf(example) === i && worksIn(game, engine)(example))
    .slice(0, 3);
}

/** "turn the ghosts into toilets" */
const INTO = /^(?:turn|change|make|swap|replace) .+ (?:into|to|with|be) (?=\w+(?: \w+)?$)/;

/** "give him a wheelbarrow" */
const GIVES = /^(?:give|get|buy) (?:me|us|him|her|them) /;

/** "a mirror", "can i have a robot arm": a thing that no list knows. */
export function strangerIn(missed: Heard[]): string | undefined {
  return missed
    .flatMap(({ text }) => {
      const named = text.replace(INTO, '').replace(GIVES, '').replace(ADDS, '').replace(WANTS, '');
      // "add blorgo", "put gas stations"
      const isThing =
        /^(?:an?|some|more|many) |^\w+s$/.test(named) ||
        (ADDS.test(text) && /^\w+(?: \w+s)?$/.test(named));
      return isThing ? (nounIn(named) ?? []) : [];
    })
    .find(
      (noun) =>
        isUnknown(noun) &&
        !isNamed(noun.word) &&
        !/colou?r/.test(noun.word) &&
        !SAYS_NOTHING.test(noun.word.split(' ').at(-1)!),
    )?.word;
}

/** What stands on the screen, though one could collect such, too. */
const WRITTEN = /^(?:letters?|numbers?|words?)$/;

/** "less enemies" brings nobody. */
const isLess = (ask: Ask) => ask.act === 'add' && ask.what.amount === 'fewer';

/** "the snake is too slow", where there is none. */
function absentFrom(game: Settings, missed: Heard[]): Noun | null {
  const spokenOf = missed.flatMap(({ asks, text }) =>
    asks.length === 0
      ? namesIn(text).filter(({ word }) => isSubject(word, text))
      : asks.flatMap((ask) => {
          // "give the robot a sword"
          if (ask.act === 'add' && !isLess(ask) && ask.what.amount !== 'only') return ask.to ?? [];
          if (ask.act === 'be' || ask.act === 'turn') return [];
          return [partHere(game, ask.act === 'wear' ? ask.who : ask.what)];
        }),
  );
  return (
    spokenOf.find(
      (noun) =>
        noun &&
        !WRITTEN.test(noun.word) &&
        // They may stand in the sky.
        !/^(?:clouds?|moon|sun)$/.test(noun.word) &&
        inThisGame(game, noun) === noun &&
        !isDanger(game, noun) &&
        noun.word !== game.CLIMB &&
        (noun.creature ||
          (noun.item && !noun.part) ||
          (noun.danger && !isPaint(game, noun.word)) ||
          (/^platforms?$/.test(noun.word) && game.KIND !== 'jump') ||
          noun.part === 'enemy' ||
          // "i dont want a sword", but not "i cant kick the ball"
          (weaponIn(noun.word) && !/ at$/.test(noun.word) && !isWeapon(game, noun, true)) ||
          (builtName(noun.word) && !game.BUILT.includes(builtName(noun.word)!))) &&
        !isHero(game, noun) &&
        !isRide(game, noun) &&
        !isOffered(game, noun) &&
        !crowdOf(game, noun),
    ) ?? null
  );
}

/** Who speaks of the game is not in it: "my mum says no guns". */
const IS_RELATIVE = new RegExp(`^${RELATIVE}s?$`);

/** "can the snake go through the wall" is about the snake, and not about "the coins" of a shop. */
function isSubject(word: string, text: string): boolean {
  return (
    !IS_RELATIVE.test(word) &&
    new RegExp(`^(?:(?:can|could|should|make|let|if|when) )*(?:the|my) ${word}\\b`).test(text)
  );
}

/** Names of a piece that says something unknown of them. */
function namesIn(piece: string) {
  return ideaIn(piece).named.filter(
    ({ creature, item, part }) => creature || item || (part && !/^(?:it|hero|game)$/.test(part)),
  );
}
