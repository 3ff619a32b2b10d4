import { isDeepStrictEqual } from 'node:util';
import type { ChatMessage } from '../completion';
import { inPlainWords, isQuestion, needsGame, tellsOther } from './changed-game';
import { currentTurn, isOtherPlace, isOwnGame, offerIn, type Turn } from './conversation';
import type { Engine } from './follows';
import { asksHow, howHere, isOnlyTold, madeOf } from './godot/how-to-play';
import { SCRIPT as MODELS_FILE } from './godot/kit-models';
import { readyGame } from './godot/ready-games';
import { FUNNY } from './ideas';
import { meantBy } from './meanings';
import {
  canTry,
  engineFrom,
  gameFrom,
  ideasFor,
  ideasForOthers,
  planSteps,
  worksInOpen,
} from './plan';
import { CAN_DO, IF_LIKED, likedIn, planGame, planIdea, planMore } from './planned';
import { answerIn, answers, WITH_OTHERS } from './replies/answers';
import { careInChat, isCare } from './replies/care';
import { thatWorks, worksIn } from './replies/examples';
import { introducedAs } from './replies/introduced';
import { keysOf } from './replies/keys';
import { answerAnywhere } from './replies/matters';
import { MANY, ofThatKind, tellKinds } from './replies/of-that-kind';
import { piecesLeft } from './replies/pieces-left';
import {
  ABSENT,
  answerAbout,
  cannotChange,
  remarkIn,
  remarkOn,
  remarkOnOther,
} from './replies/refusal';
import {
  BYE,
  FROM_ROBLOX,
  isSoAlready,
  leftOut,
  NOTHING_TO_UNDO,
  OTHER_IN_PLACE,
  TELL_ME,
  UNDO,
  UNKNOWN_MATTER,
  WHO,
} from './replies/talk';
import { gameIn } from './settings';
import { answerFor, ideasFor as ideasForPage, worksOn } from './web';
import { isEmpty } from './web/add-ons';
import { ASKS, answerOn } from './web/answers';
import { changedPage } from './web/changed-page';
import { tellsWhoPlays } from './web/own-game';
import { ASKS_WHAT, reasonFor } from './web/refusal';
import { asksForNewGame, changeGame, newGame, OWN_IDEA, THEN } from './wish';
import { toldAround } from './wish/told-around';
import { withThoseMeant } from './wish/whom-meant';
import { wantsAnyGame } from './words/any-game';
import { withoutLeadIn } from './words/lead-in';
import { plain } from './words/plain';

/** What a message may be about, and the answer. The first that fits counts. */
const ANSWERS = answers({
  "(who|what) (are|r) (you|u)|what(s| is|’s|'s)? y?our? name|are you [an? ](ai|robot|human|real|person|chatgpt|gpt)|(which|what|what kind of) (ai|model)|who made you": `${WHO} Grown-ups can connect a real AI to this server; the README tells how.`,
  '(are|be) my [best |new ]friend$':
    'Gladly, though I am only a small builder! What shall we make together?',
  'what can (you|(i|we) do(?! (to make|next|else|better)\\b))|(what|which) [kind of |sort of ]games (can|do) (you|i|we)|how (do|can|to) [i |we |you ](make|start|create|build) [an? |my ][NAME ]game|^[(please|can you) ]help me|how does this work|what do (i|you) do(?! (in|there|with)\\b)|^help': `${WHO} In Build mode, type a game like “a fox that collects berries and runs from bears” and press Build. To change a game, say how: “make the fox faster”, “add 10 berries” or “make it night”.`,
  [`how (do|can|to) (?!\\w+ (get|have|add|make|find) (an?|some|more) ).*(\\b(share|friends?)\\b|${WITH_OTHERS})`]:
    'Press 🚀 Publish Game beside the chat. It tells you, step by step, what your game needs first.',
  'how (do|can|to) [i |we |you ](play|move|walk|jump|control|steer)\\w*|(what|which)\\b.* keys|^[the ]keys$|controls':
    keysOf,
  'undo|^[can (we|you|i) ]go back|take (it|that) back': UNDO,
  // "do they say thank you" thanks nobody.
  '^(?!(do|does|can|could|should|will|let|make) ).*(thanks|thank you|thx|love (it|you))|^(?!make\\b)[\\w+,? ][\\w+,? ][\\w+ ](cool|awesome|great)(!|\\.| )*$':
    'Thank you! What shall we add next?',
  '^[(ok|good|thanks) ]bye|bye$|good night|^see you': BYE,
  'joke|make me laugh':
    'Why did the ghost lose the race? It could not get a grip on the road! Shall we build that race?',
  // "the fork is stupid" speaks of nobody who listens.
  '^[\\w+ ](stupid|dumb)[ (thing|ai|bot|robot|computer|you)]$|you (are|r) [\\w+ ](stupid|dumb|bad(?! guy))|idiot|hate you|you suck':
    'I am small, but I try! Say it in other words, and I try again.',
  // "my ice creams cost only 1 coin" speaks of the game.
  'for free|is (it|this) free|(it|this|that|you|(build|answer|change)[s]) costs?|costs? (money|anything)|credits?|how much[ (is|for) (it|this|that)]$':
    'Each Build and each answer uses a little of the Build Credits that you see at the top. Playing your game is free.',
  'how long (does|will) (it|that|an? \\w+) (?!.*\\b(win|finish|play)\\b)':
    'A new game takes about half a minute, a change less.',
  '^[ok |yes |hey |but ]i (have|got|had) an? [NAME ](idea|question)(!|\\.)*$': `Tell me! ${TELL_ME}`,
  "what(s|'s|’s| is) godot": 'Godot is the free program that your games run in.',
});

/** The player has no wish yet. */
const WANTS_IDEA =
  /\bideas?\W*$|(?:\bno|n['’]?t have(?: an| any)?) ideas?\b|(?<!\b(?:have|had|got) )\b(?:an?|some) (?:\w+ )?ideas?\b(?!:)|\bsuggest|\bbored\b|\bwhat (?:now|next)\b|\bwhat else(?=\W*$| (?:can|could|should|do|would) (?:(?:i|we|you) (?:add|do|make|build|put|have|get|change|try|play|create)|(?:he|she|they|it) (?:do|have)|happen|come|be)\b| there\b)|\bnow what\b|\bwhat .*\b(?:next|else|better)\W*$|\bsomething else\W*$|\bwhat\b.*\b(?:should|could|can) (?:(?:i|we) (?:add|do|make|build|put|have|get|(?<!\bcan \w+ )change|try|play|create)|happen|come)\b|\b(?:don['’]?t|do not) know what\b|\bhow (?:can|do|could) (?:i|we|you) make (?:it|this|the game|my game) (?:even )?(?:better|cooler|nicer|more fun)\b/;

/** "my daughter loves horses, what can you make?": whoever tells that much asks for no help. */
const ASKS_FOR_GAME = /\bwhat (?:can|could) (?:you|we|i) (?:make|build|play)\b/;

/** Behind a plan, these want more of it, and no other one. */
const MORE_OF_IT = /\bwhat else (?:can|could|should) (?:\w+) (?:add|do|have|put)\b/;

/** Behind an idea, these want the next one. */
const ANOTHER =
  /^(?:(?:no|nah|(?:it|that|this)(?: i|['’]?)s \w+|i (?:don['’]?t|do not) like (?:it|that|this))\W+)?(?:(?:do|make|give me|tell me|show me|i want) )?(?:an?other|(?:an?other|the other|(?:an? )?(?:different|funny|funnier|better|cooler)|next) (?:one|idea|game)|an?other|something (?:else|funny|cool|better|fun))\W*$|^i (?:don['’]?t|do not) like (?:it|that|this)(?: one| idea| game)?\W*$|^(?:no\W+)?(?:it|that|this)(?: i|['’]?)s not (?:so |very |really )?(?:fun|good|nice|cool)\W*$|^(?:no\W+)?(?:it|that|this)(?: i|['’]?)s (?:so |too )?(?:boring|dumb|stupid|silly|lame|bad|(?:only )?for (?:babies|girls|boys))(?: too)?\W*$/i;

const NOT_HERE =
  'That is an idea for a game of its own! Press ✨ New project first, and tell me there. This game stays as it is.';
const AGREED = 'Great! Press “Build this”, and then Build.';

/**
 * One plain answer; nothing in the game changes. The page offers to build the longest text between double
 * marks, so only an answer with a prompt of its own has any.
 */
export function chatAnswer(messages: ChatMessage[]): string {
  const told = answerTo(messages);
  // What was offered stays in reach, also behind a question; an idea of the builder's own nobody has asked for.
  const last = messages.at(-2);
  const offered = isOwnIdea(last) ? undefined : offerIn(last);
  // "can the cat get hungry" wants no blue one, which was offered before.
  const isRefused = told.includes('changed nothing') && currentTurn(messages).page !== '';
  const stays =
    offered && !isRefused && !isCare(told) && !offerIn({ role: 'assistant', content: told });
  const answer = stays ? `${told}\nBuild prompt: ${offered}` : told;
  return answer.includes('Build prompt:')
    ? answer
    : answer.replaceAll('“', '‘').replaceAll('”', '’');
}

/** Only on a page everybody walks in another way. */
const withUsualKeys = (engine: Engine) => (engine === 'page' ? null : newGame('', engine));

function answerTo(messages: ChatMessage[]): string {
  const turn = currentTurn(messages);
  const { openGame, asksForPlan, page } = turn;
  const last = messages.at(-2);
  const offered = offerIn(last);
  if (turn.wish === offered) return `${AGREED}\nBuild prompt: ${offered}`;
  const isClosed = isOtherPlace(openGame);
  const steps = asksForPlan && !isClosed ? planSteps(turn.wish, openGame) : [];
  if (steps.length > 0) return steps.map((step, i) => `${i + 1}. ${step}`).join('\n');
  const works = page ? worksOn(page) : openGame ? worksInOpen(openGame) : () => false;
  const engine = engineFrom(openGame);
  // A new Roblox place is told like a game.
  const isOwn = !openGame || isOwnGame(openGame);
  const isOthers = !isOwn && engine !== 'roblox';
  const game = isOwn ? gameFrom(openGame) : null;
  const { wish, earlier } = game && gameIn(openGame) ? withThoseMeant(game, turn) : turn;
  const care = careInChat(wish, game);
  if (care) return care;
  if (!openGame && !offered && introducedAs(wish))
    return 'Hello! What do you want to play? Tell me an animal that you like, and I think of a game.';
  // "how much is an egg", "can my friend come": there a ready game has its own answer.
  const made = isOthers ? madeOf(filesIn(openGame)) : '';
  if (asksHow(wish) || isOnlyTold(wish, made)) {
    const how = howHere(wish, made);
    if (how) return how;
  }
  // Before there is a game, "they learn the abc" tells of one.
  const remark =
    game && openGame
      ? (remarkIn(game, engine, wish) ??
        // "my little brother is 3, can he play it?"
        remarkIn(game, engine, toldAround(wish)?.wish ?? wish))
      : (isOthers ? remarkOnOther : remarkOn)(wish, works);
  const isDeclined = offered !== undefined && (remark === UNDO || ANOTHER.test(wish));
  const text = isDeclined ? 'another idea' : wish.toLowerCase();
  // A Build would tell it of this very page.
  const isOfPage = page !== '' && isOthers;
  // "hello" and "thank you" are left out of every wish.
  if (remark && !isDeclined && !isOfPage && (openGame || /\w/.test(plain(wish))))
    return remark === UNDO && game && openGame && turn.isUnchanged ? NOTHING_TO_UNDO : remark;
  const asksOfGame = gameIn(openGame) && isQuestion(wish);
  // "free the princess" asks for no price.
  const isWish = openGame !== '' && !asksOfGame && works(wish);
  if (isOfPage && ASKS_WHAT.test(wish)) return aboutPage(turn, '', false, 0);
  const kinds = game ? ofThatKind(plain(wish), game, works) : [];
  if (kinds.length > 0) return `${tellKinds(kinds)} ${IF_LIKED}\nBuild prompt: ${kinds[0]}`;
  const asksForGame = !openGame && ASKS_FOR_GAME.test(text) && likedIn(wish) !== '';
  const said =
    (game && asksOfGame && answerAbout(wish, game, engine)) ||
    // Without a game they tell how one is made and changed.
    (!isWish &&
      !asksForGame &&
      thatWorks(
        answerIn(ANSWERS, withoutLeadIn(text), game ?? withUsualKeys(engine), engine),
        openGame ? works : () => true,
      ));
  if (said) return said;
  if (/^(?:hi|hello|hey|hallo)\b.{0,12}$/.test(text)) {
    return `Hello! ${WHO} What do you want to play?`;
  }

  const wantsIdeas =
    asksForGame || WANTS_IDEA.test(withoutLeadIn(text)) || (!openGame && wantsAnyGame(wish));
  // Who wants another idea has read those before.
  const time = 1 + messages.filter(offerIn).length;
  // What was offered just now goes on, unless it was the builder's own idea.
  const isIdea = isOwnIdea(last);
  const begun = (!wantsIdeas && !isIdea && offered) || '';
  if (openGame && game) {
    if (!wantsIdeas && (asksForNewGame(wish) || (!isQuestion(wish) && tellsOther(wish, game))))
      return NOT_HERE;
    return aboutOpenGame(wish, openGame, wantsIdeas, time, { earlier, begun });
  }
  // On an empty page a game is planned as without any.
  const isPlan =
    isOfPage &&
    isEmpty(page) &&
    (asksForNewGame(wish) ||
      tellsWhoPlays(wish) ||
      (begun !== '' && !needsGame(begun)) ||
      wantsIdeas ||
      answerFor(page, turn) !== null);
  if (isPlan) return wantsIdeas ? planIdea(wish, time) : planGame(wish, time, messages);
  if (isOfPage) return aboutPage(turn, begun, wantsIdeas, time);
  // Into a Godot game a Build looks, and answers more.
  const isAbout = engine === 'roblox' ? isAboutGame : (wish: string) => ABOUT_GAME.test(wish);
  const about = !wantsIdeas && isAbout(wish) && aboutOther(openGame);
  if (about) return about;
  if (isClosed) return engine === 'roblox' ? OTHER_IN_PLACE : FROM_ROBLOX;
  if (isOthers) return aboutOthers(wish, openGame, wantsIdeas, time);
  const more = offered && MORE_OF_IT.test(text) && planMore(offered, time);
  if (more) return more;
  const isFirst = messages.every(({ role }) => role !== 'assistant');
  const answer = wantsIdeas
    ? planIdea(isDeclined ? '' : wish, time)
    : planGame(wish, time, messages, turn.refused);
  return isFirst && offerIn({ role: 'assistant', content: answer })
    ? `${answer}\n\n${WHO}`
    : answer;
}

const IDEA = 'Here is an idea for your game.';
const isOwnIdea = (answer: ChatMessage | undefined) =>
  [IDEA, MANY].some((start) => answer?.content?.startsWith(start));

function aboutOpenGame(
  wish: string,
  openGame: string,
  wantsIdeas: boolean,
  turn: number,
  { earlier, begun }: { earlier: string; begun: string },
): string {
  const engine = engineFrom(openGame);
  const told = gameFrom(openGame);
  const game = begun ? changeGame(told, begun, engine, earlier).settings : told;
  const funny = /\b(?:funny|silly|crazy)\b/i.test(wish) ? FUNNY.filter(worksIn(game, engine)) : [];
  const ideas = funny.length > 0 ? funny : ideasFor(game, engine);
  const idea = ideas[turn % ideas.length];
  const change = (wantsIdeas && idea) || withWhatIsMeant(wish.replace(/\?+$/, ''), earlier);
  const isAsked = !wantsIdeas && isQuestion(wish);
  const asRead = isAsked
    ? { settings: game, said: [], missed: [] }
    : changeGame(game, change, engine, earlier);
  const isRead = isAsked || asRead.said.length > 0;
  const meant = isRead ? undefined : inPlainWords(game, change, asRead.missed, engine);
  const { settings, said, missed } = meant ? changeGame(game, meant, engine) : asRead;
  // "my sister thinks its boring": what comes then is told beforehand.
  if (said[0]?.startsWith(OWN_IDEA))
    return aboutOpenGame(wish, openGame, true, turn, { earlier, begun });
  // "how do i get food" is a question, though there could be more of it.
  const isKnown = missed.length > 0 && answerAbout(wish, game, engine) !== undefined;
  if (said.length === 0 || isKnown) {
    if (gameIn(openGame)) {
      const refusal = cannotChange(wish, missed, game, engine);
      return openGame.includes(MODELS_FILE) && ABSENT.test(refusal) ? unknownMatter() : refusal;
    }
    const about = isAboutGame(wish) && aboutOther(openGame);
    return about || unknownMatter(idea);
  }
  if (isDeepStrictEqual(settings, game))
    return (/^why\b/i.test(wish) && answerAbout(wish, game, engine)) || isSoAlready(said, wish);
  const offers = wantsIdeas ? IDEA : COMPLAINS.test(wish) ? canHelp(said) : CAN_DO;
  const start = [offers, ...leftOut(piecesLeft(wish, missed))].join(' ');
  // "i died again this is so annoying" asks for that.
  const [, easier] = /^It is (easier|harder) now\.$/.exec(said.join(' ')) ?? [];
  const asked = meant ?? (easier ? `make it ${easier}` : change.replace(/\s+/g, ' '));
  // What the application says of a picture stands on a line of its own.
  const all = [begun, asked].filter(Boolean).join(THEN);
  return `${start} ${IF_LIKED}\nBuild prompt: ${all}`;
}

/** "i died again", "the wolf scares me": whoever only tells it has no idea that could be good. */
const COMPLAINS =
  /^why\b|^(?!\[)\W*(?:(?:oh|no|ugh|argh|ow|ouch|but|and|wow|omg)\b\W*)*(?:i|we|he|she|it|they|this|that|there|(?:the|my) (?:\w+ )?\w+)(?:['’]?(?:m|s|re|ve))? (?!.*\b(?:wants?|should|could|can|make|add|give|put|turn|change|remove|needs?|would|wish|let|please|must|have to|lets)\b)/i;
const canHelp = (said: string[]) =>
  `I can help with that, like this: ${said.join(' ').replace(/ now(?=[.,])/g, '')}`;

const ONLY_MORE =
  /^(?:(?:ok|but|and|then) )*(?:(?:i|we) (?:need|want) |give me |can (?:i|we) have |add )?(more|less|fewer)\W*$/i;

/** "how many lives do i have", and then "i need more": what is offered may be built much later, and says it all. */
function withWhatIsMeant(wish: string, earlier: string): string {
  const [, what] = /(?:^|\. )the (\w+)$/.exec(earlier) ?? [];
  return what ? wish.replace(ONLY_MORE, `$1 ${what}`) : wish;
}

/** Without an `idea` nothing is known of the game. */
const unknownMatter = (idea?: string) =>
  `${UNKNOWN_MATTER} But ${idea ? `I can change your game. Try “${idea}”.` : LOOKS_IN_BUILD}`;
const LOOKS_IN_BUILD =
  'tell me what is to be faster, bigger or of another colour, and press Build: I look for it in your game. If it has no such thing, it costs nothing.';

/** Of a game that somebody else made the application tells Chat little: what is asked about it, a Build answers. */
const ASK_IN_BUILD =
  'To answer that I have to look into your game, and only a Build does. Press “Build this”: an answer costs nothing.';

const CAN_TRY = 'I can try that. If your game has no such thing, it costs nothing.';

/** Whoever has the page before him answers as a Build would, and offers what it can do. */
function aboutPage(turn: Turn, begun: string, wantsIdeas: boolean, time: number): string {
  const { page, wish } = turn;
  const ideas = wantsIdeas ? ideasForPage(page) : [];
  const idea = ideas[time % ideas.length];
  if (idea) return `${IDEA} ${IF_LIKED}\nBuild prompt: ${idea}`;
  // "and blue", behind an offer to make the basket bigger; but "my mom is nice" changes nothing more.
  const both = begun + THEN + wish;
  const become = (wish: string) => changedPage(page, { wish, earlier: '' }).page;
  const isMore =
    begun && !isQuestion(wish) && worksOn(page)(both) && become(both) !== become(begun);
  const answer =
    (/^why\b/i.test(wish) && answerOn(page, wish)) || (isMore ? null : answerFor(page, turn));
  return answer ?? `${CAN_DO} ${IF_LIKED}\nBuild prompt: ${isMore ? both : wish}`;
}

function aboutOthers(wish: string, openGame: string, wantsIdeas: boolean, turn: number): string {
  const ideas = ideasForOthers(openGame);
  const idea = ideas[turn % ideas.length];
  if (wantsIdeas && idea) return `${IDEA} ${IF_LIKED}\nBuild prompt: ${idea}`;
  const change = wish.replace(/\?+$/, '');
  const isOfPage = engineFrom(openGame) === 'page' && !wantsIdeas;
  if (isOfPage && (isQuestion(wish) || ASKS.test(wish)))
    return `${ASK_IN_BUILD}\nBuild prompt: ${wish}`;
  if (wantsIdeas || isQuestion(wish) || !canTry(change, openGame)) {
    const why = isOfPage && reasonFor(wish);
    if (why) return why;
    // "i never get a dragon"
    const how = wantsIdeas ? null : howHere(wish, madeOf(filesIn(openGame)));
    if (how || wantsIdeas || !/^\dd$/.test(engineFrom(openGame))) return how ?? unknownMatter(idea);
    if (isQuestion(wish)) {
      const about = /^(?:how|where|what)\b/i.test(wish) ? aboutOther(openGame) : '';
      return `${about} ${ASK_IN_BUILD}\nBuild prompt: ${wish}`.trim();
    }
    // "my cat is called Minka"
    const works = worksInOpen(openGame);
    const talk = answerAnywhere(meantBy(wish, null, works).matter, works);
    return talk ?? `${CAN_TRY} ${IF_LIKED}\nBuild prompt: ${wish}`;
  }
  const start = worksInOpen(openGame)(change) ? CAN_DO : CAN_TRY;
  return `${start} ${IF_LIKED}\nBuild prompt: ${change}`;
}

const ABOUT_GAME = /\b(?:win|goal|what do i do|who am i|(?:this|the|my) game)\b/i;
const isAboutGame = (wish: string) => ABOUT_GAME.test(wish) || isQuestion(wish);

const filesIn = (openGame: string) => /^Files \(\d+\): (.+)$/m.exec(openGame)?.[1] ?? '';

/** What is known of a game that somebody else made. */
function aboutOther(openGame: string): string {
  // What lies in every new project says nothing of this game, nor does a wish for a change of it.
  const about = /^What it is: (?!Made with Vellumo|A game started from: )(.+)$/m.exec(
    openGame,
  )?.[1];
  const ready = readyGame(about?.split(', made from the recipe')[0], null);
  return ready?.about ?? (about ? `All that I know of this game: ${about}` : '');
}
