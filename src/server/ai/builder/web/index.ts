import { isQuestion } from '../changed-game';
import { editCalls } from '../code/edits';
import type { Turn } from '../conversation';
import { isOffered } from '../first-game';
import { IDEAS_FOR_OTHERS } from '../ideas';
import { meantBy } from '../meanings';
import { talkIn } from '../meanings/talk';
import { BROKEN, STORY } from '../replies/answers';
import { oneOf, type Works } from '../replies/examples';
import { answerAnywhere } from '../replies/matters';
import { cannotChange, remarkOnOther, whyNot } from '../replies/refusal';
import {
  CANNOT_REWRITE,
  cannotTell,
  leftOut,
  NOTHING_CHANGED,
  NOTHING_LEFT,
  ONE_PLAYER,
  OWN_GAME,
  UNDO,
} from '../replies/talk';
import type { Settings } from '../settings';
import { changeGame, playersIn } from '../wish';
import { plain } from '../words/plain';
import { call, NothingChanged, type Work } from '../work';
import { atEnd, isEmpty, TOUCH_BUTTONS } from './add-ons';
import { ASKS, allOf, answerOn } from './answers';
import { BACK_TO, withoutWords } from './around';
import { wishesFor } from './change-thing';
import { type ChangedPage, changedPage } from './changed-page';
import { countersIn } from './counters';
import { ofButton, saidWhole, toldOfChanges } from './goes-on';
import { keysIn, NO_KEYS } from './keys';
import { gameOver } from './own-game';
import { readScripts } from './read-scripts';
import {
  ALIKE,
  ASKS_WHAT,
  absentFrom,
  cannotChangePage,
  isNewRule,
  KINDS,
  OF_LEVEL,
  reasonFor,
  TAKES_PART,
  whatChanges,
} from './refusal';
import { reworded } from './reworded';
import { wordsIn } from './script-facts';
import { talkOn } from './small-talk';
import { changeWritten } from './written';

const PAGE = 'index.html';
/** "why do i die" asks for no easier game, "why does it cost more each time" for no higher price, and "how do i get coins" for none. */
const WHY_IT_ENDS =
  /^why (?:do|did|does|am) (?!.*\b(?:so|too|always)\b).*\b(?:die|dead|lose|over|end|costs?)\b/i;
/** "how do i start again", where the game itself may tell it */
const HOW_AGAIN =
  /^how (?:do|can) (?:i|we) (?:restart|(?:start|play|begin) (?:it |the game )?(?:again|over|anew))\b/i;
const HOW_TO_GET =
  /^how (?:do|can) (?:i|we) (?:get|earn|make) (?!more (?:lives|hearts|time|tries)\b)/i;
/** "i pressed the orange button and my coins are gone" wishes nothing that one could name. */
const TELLS_OF_PLAYING =
  /^(?:i|we|he|she|(?:my|our|the) \w+) (?:(?!need)\w+ed|hit|got|had|have|was|were|lost|fell|went|ate|caught|ran|always|never)\b(?!.*\b(?:wants?|should|make|can|could|please|needs?|add|more|less|too|to (?:be|have))\b)/i;
/** "i got squished" is only a story. */
const MISSES =
  /\b(?:but|gone|nothing|never|always|only|just|cant|wrong|no|not|how|why|again|lost|still)\b|nt\b/i;
/** "i dont understand what to do", in whatever words. */
const IS_LOST = /^\? (?:goal|keys)$/;
/** "so grandpa can read it" asks for nothing more. */
const IS_WHY =
  /^(?:so (?:that )?(?:(?:my |our )?\w+) (?:can|could) (?:\w+ )?(?:see|read|play|reach|catch|win|do|find|hit|get|use)\b|(?:because|cause|cuz|since) |(?:turn|take) (?:it|them|that) (?:off|away)$|like (?:(?:at|in|the|an?) )*\w+$)/i;
const CHECK = call('check_page');

/** Changes a page that somebody else wrote: what is there stays, and what is asked comes to it. */
export function* webWork(given: Turn): Work {
  const turn = { ...given, wish: ofButton(withoutWords(given.wish), given.earlier) };
  const { wish, mistakes } = turn;
  if (/\banew\b|\bwithout \S+\.js\b/i.test(wish)) throw new NothingChanged(CANNOT_REWRITE);
  if (isOffered(wish)) throw new NothingChanged(OWN_GAME);
  const read = { say: 'I read your game first.', calls: [call('read_file', { path: PAGE })] };
  const [page = ''] = yield read;
  const wanted = mistakes.length === 0 && wish !== '';
  const scripts = HOW_TO_GET.test(wish) ? readScripts(page) : null;
  const isToTell =
    WHY_IT_ENDS.test(wish) ||
    (HOW_AGAIN.test(wish) && !isEmpty(page)) ||
    (scripts && countersIn(scripts, wordsIn(wish.replaceAll(' ', '_'))).length > 0);
  const answer = toldOfChanges(turn) ?? (isToTell && !gameOver(page) && answerOn(page, wish));
  if (answer) throw new NothingChanged(answer);
  // What is told to a page that somebody writes, such as a card, shall stand there.
  const isWritten = isEmpty(page) && changeWritten(page, wish) !== null;
  // "confetti when i have 100 coins" is more than confetti.
  const isRule = isNewRule(plain(wish), page);
  // Those that come in our own games when one wins.
  const isFeast = /\b(?:fireworks?|confetti)\b/i.test(wish) && !gameOver(page);
  const remark =
    wanted &&
    !isWritten &&
    (talkOn(page, wish) ??
      (isRule || isFeast || NO_KEYS.test(plain(wish)) ? null : remarkOnOther(wish, worksOn(page))));
  // "i crashed and everything was gone, thats unfair" is no fault of the game.
  const isBeside =
    remark === BROKEN
      ? worksOn(page)(wish)
      : // "mom dad me and my brother", on a page that nobody plays
        remark === ONE_PLAYER && isEmpty(page) && !gameOver(page);
  // "my sister wants to play so give her 10 lives" wants more than to hear that only one can.
  const besides =
    remark === ONE_PLAYER && /\b(?:give|make)\b.*\b(?:\d+|\w+er)\b/i.test(wish)
      ? playersIn(wish).rest
      : '';
  // "its boring there are not enough bubbles" says what is missing.
  // "go back to the green snake" tells what shall be different, and not only that something shall.
  const isToldBack = /\bback to\b/i.test(wish) && saidWhole(page, turn) !== null;
  const isIdea = remark && (/^Try /.test(remark) || besides !== '' || isToldBack);
  if (remark && !isIdea && !isBeside) throw new NothingChanged(remark);
  const changed = wanted
    ? understood(page, besides ? { ...turn, wish: besides } : turn)
    : { page, calls: [], said: [], left: [] };
  if (isIdea && changed.calls.length === 0) {
    // "please change the basket its boring"
    const asked = isEmpty(page) ? '' : refusalFor(page, turn);
    throw new NothingChanged(/^How should/.test(asked) ? asked : remark);
  }
  // "can i be messi" says nothing of a blue shirt.
  const isSaid = (piece: string) =>
    piece
      .split(/\W+/)
      .some(
        (word) =>
          /^(?!you|can|the|and|for)\w{3}/.test(word) && given.wish.toLowerCase().includes(word),
      );
  const left = changed.left
    .map((piece) => piece.replace(/^background (?=with )/, ''))
    .filter((piece) => !IS_WHY.test(piece) && isSaid(piece));
  // "my mum doesnt like cats make it a fish"
  const news = changed.said.filter(
    (each) => changed.calls.length === 0 || !each.startsWith('This game knows only one'),
  );
  const said = [...news, ...(besides ? [ONE_PLAYER] : leftOut(left))];
  if (wanted && changed.calls.length === 0) {
    if (BACK_TO.test(given.wish) || /^make (?:it|the \w+) normal\b/i.test(wish))
      throw new NothingChanged(UNDO);
    const why = changed.said.length > 0 && [...new Set(changed.said), NOTHING_CHANGED].join(' ');
    // "its too easy", where nothing is there: neither a game, nor what was added before.
    const isBlank = isEmpty(page) && !page.includes('<!-- Added: ');
    throw new NothingChanged((isBlank ? '' : why) || refusalFor(page, turn));
  }

  const first = { say: said[0] ?? 'I look for mistakes.', calls: [...changed.calls, CHECK] };
  let report = (yield first).at(-1) ?? '';
  if (report.includes('no touch controls')) {
    const buttons = atEnd(changed.page, TOUCH_BUTTONS);
    const calls = [...editCalls(PAGE, changed.page, [buttons]), CHECK];
    report = (yield { say: 'I add buttons for phones and tablets.', calls }).at(-1) ?? '';
    said.push('On phones and tablets there are buttons to play with.');
  }
  const wrong = /^- (.+)$/m.exec(report)?.[1];
  if (wrong) return `${said.join(' ')} One thing is still not right: ${wrong}`.trim();
  return said.length > 0 ? `${said.join(' ')} Press Play to try it!` : NOTHING_LEFT;
}

/** What a Build of the wish would say to it; null where it would change the page. */
export function answerFor(page: string, turn: Turn): string | null {
  const work = webWork(turn);
  try {
    work.next();
    work.next([page]);
    return null;
  } catch (error) {
    if (error instanceof NothingChanged) return error.message;
    throw error;
  }
}

/** What the player reads where nobody knows why nothing changes. */
function refusalFor(page: string, turn: Turn): string {
  const { wish } = turn;
  const own = gameOver(page);
  if (own) return cannotChange(wish, missedIn(own, turn), own, 'page');
  const works = worksOn(page);
  if (ASKS_WHAT.test(wish) && !isEmpty(page)) return whatChanges(ideasFor(page), works);
  const { matter } = meantBy(wish, null, works);
  const asks = isQuestion(wish) || ASKS.test(wish) || /\bhow (?:do i|to)\b|\brestart/i.test(wish);
  const known = isEmpty(page) ? '' : allOf(page);
  const isLost = IS_LOST.test(matter ?? '') && /^(?:i|we)\b/i.test(wish);
  if ((asks || isLost) && !isEmpty(page))
    return (
      (asks && answerOn(page, wish)) ||
      (isLost && answerOn(page, 'how do i play')) ||
      answerAnywhere(matter, works) ||
      (known &&
        `I do not know that, as somebody else wrote this game. This is what I know: ${known}`) ||
      cannotTell([], keysIn(page))
    );
  // "a memory game", on a page that has none: there is no other one to keep.
  const isFirst = matter === 'new game' && isEmpty(page);
  // "can you make it save my coins": the points are not saved by itself.
  const isKnown = isFirst || reasonFor(wish) !== undefined;
  const isTold = known !== '' && TELLS_OF_PLAYING.test(wish);
  // "i bumped into myself" is no fault of the game.
  const answer =
    isKnown || (isTold && matter === 'broken') ? undefined : answerAnywhere(matter, works);
  if (answer) return answer;
  // "my friend laughed"
  if (isTold && !(/^(?:i|we)\b/i.test(wish) && MISSES.test(wish))) return STORY;
  if (isTold) {
    const ideas = ['make it slower', 'make it easier', 'make the background pink'].filter(works);
    return `I changed nothing. This is how the game goes: ${known} Shall something be different? Try ${oneOf(ideas)}.`;
  }
  // "i got 3 out of 5", "the green is nice"
  const isAsked =
    isNewRule(plain(wish), page) ||
    reasonFor(wish) !== undefined ||
    /^and (?:at|an?|the)\b|\b\w+er\b|\bfor (?:the|an?)\b/i.test(wish);
  const talk = isAsked ? undefined : talkIn(null, wish, true);
  return answerAnywhere(talk, works) ?? cannotChangePage(page, turn, ideasFor(page), works);
}

const missedIn = (game: Settings, { wish, earlier }: Turn) =>
  changeGame(game, wish, 'page', earlier).missed;

/** "i want it to be a dragon that spits fire": a dragon it can be. */
const DOES_MORE =
  /^(.*\b(?:(?<!there )be|into|make (?:it|me|him|her|the \w+)) an? \w+) ((?:that|who|which) .+)$/i;

/** "make different fruits", where one thing falls. */
const MIXED = { wish: 'also bananas and strawberries', earlier: '' };
/** "can i be a panda that catches bamboo": the one it is already. */
const CATCHES = /^(?:(?:that|who|which|and) )?(catch|eat|collect|dodge|click)(?:e?s|ing)? (\w+)$/i;
/** "i only have 3 lives" asks for another number. */
const LIVES_ASKED = /(?<!\b(?:only|just|have|had|got) )\b\d+ (?:lives|hearts)\b/i;
/** "the apples are all the same i want some pears too": why one asks, and for what. */
const WHY_AND_WISH =
  /^(?!(?:when|if|after|every|each|once|until|while)\b)(?!.*\b(?:should|must)\b).{6,}?(?<!\b(?:they|it|he|she|that|which|who|to))[,.!]? (?=(?:i (?:want|need|would like)|please|can (?:you|it|we|i|the|my)|could (?:you|it|the)|make|give|put|add|let) )/i;
/** "the writing is too small grandma cant read it" */
const WISH_AND_WHY =
  /(?<=^.{8,})[,.]?(?: (?:because|cause|cuz|so|as|and|that))* (?:my )?\w+ (?:(?:really|still|just) )?(?:cant|can['’]t|cannot|can (?:see|read|hardly)|covers?|hides?|hurts?|keeps?|wont) .*$/i;

/** "make it bigger so its easy to click" */
const SO_THAT =
  /(?<=^.{6,})[,.]? (?:so|because|cause|cuz|coz|since|as) (?:that )?(?:it['’]?s?|i['’]?m?|we|he|she|they|you|my|the|there) .*$/i;

const withoutReason = (wish: string) =>
  [WHY_AND_WISH, WISH_AND_WHY, SO_THAT]
    .map((way) => wish.replace(way, ''))
    .filter((each) => each !== wish);

/** Where nobody knows whom the game calls so, the whole game goes otherwise. */
const OF_ALL: Record<string, string> = {
  'make FOES slower': 'make it slower',
  'make me slower': 'make it slower',
  'make FOES faster': 'make it faster',
  'make me faster': 'make it faster',
  'fewer FOES': 'make it easier',
  'more FOES': 'make it harder',
};

/** What no rule understands may mean the same as what others have said. */
function understood(page: string, turn: Turn): ChangedPage {
  const own = gameOver(page);
  const whole = own ? null : saidWhole(page, turn);
  const next = whole ? changedPage(page, { wish: whole, earlier: '' }) : null;
  if (next && next.calls.length > 0 && next.left.length === 0) return next;
  const changed = changedPage(page, turn);
  const [, does, what] = own ? [] : (CATCHES.exec(changed.left.join()) ?? []);
  const caught =
    what && changedPage(changed.page, { wish: `i want to ${does} ${what}`, earlier: '' });
  if (caught && caught.calls.length > 0 && caught.left.length === 0)
    return {
      ...caught,
      calls: [...changed.calls, ...caught.calls],
      said: [...changed.said, ...caught.said],
    };
  if (changed.calls.length > 0 || changed.said.length > 0 || isQuestion(turn.wish)) return changed;
  const [, become = '', more = ''] = DOES_MORE.exec(turn.wish) ?? [];
  const at = become && !own ? changedPage(page, { ...turn, wish: become }) : changed;
  if (at.calls.length > 0) return { ...at, left: [...at.left, more] };
  const found = (own ? [] : withoutReason(turn.wish))
    .map((wish) => changedPage(page, { ...turn, wish }))
    .find(({ calls, left }) => calls.length > 0 && left.length === 0);
  if (found) return found;
  const others =
    KINDS.test(plain(turn.wish)) && !ALIKE.test(plain(turn.wish)) ? changedPage(page, MIXED) : null;
  if (others?.said.every((each) => each.endsWith('among them now.')) && others.calls.length > 0)
    return others;
  const isKnown = own ? whyNot(turn.wish, missedIn(own, turn), own, 'page') : undefined;
  if (isKnown || isNewRule(plain(turn.wish), page)) return changed;
  // "the bombs are too many", where there are none: nothing else is meant.
  if (
    /\btoo (?:many|much|often)\b/i.test(turn.wish) &&
    absentFrom(page, reworded(page, turn.wish, []))
  )
    return changed;
  const { wish: meant, matter } = meantBy(turn.wish, own, worksOn(page));
  // "make them go up not so quickly", where no name tells who they are
  const isOfAll = !own && !/^(?:make|turn|can|could) (?:the|my)\b/i.test(turn.wish);
  const wish = meant ?? (isOfAll ? OF_ALL[matter ?? ''] : undefined);
  // "give me 9 lives like a cat": the number is not to be lost.
  const [many] = /more (?:hearts|lives)/.test(wish ?? '')
    ? (LIVES_ASKED.exec(turn.wish) ?? [])
    : [];
  const counted = many ? changedPage(page, { wish: `give me ${many}`, earlier: '' }) : null;
  if (counted?.calls.length) return counted;
  // "add level 2" makes nobody longer, and "add a dog that barks" is no wish for any dog.
  const isSame = /^turn the (\w+) into \1$/.test(wish ?? '');
  // Where the rocks are scary, a brighter sky helps nobody.
  const isOfThem = /\b(?:the|my) \w+ (?:is|are|looks?) .*\bscary\b/i.test(turn.wish);
  const isColor = /rainbow|colou?r/;
  const isOther =
    isSame ||
    // "make them sparkle"
    (isColor.test(wish ?? '') && !isColor.test(turn.wish)) ||
    (isOfThem && /bright|day|night/.test(wish ?? '')) ||
    OF_LEVEL.test(wish ?? '') ||
    (/^add /.test(wish ?? '') && TAKES_PART.test(plain(turn.wish)));
  return wish && !isOther ? changedPage(page, { wish, earlier: '' }) : changed;
}

/** What works here does on any page with a game. */
export const ANY_PAGE = '<script></script>';

export const worksOn =
  (page: string): Works =>
  (wish) => {
    try {
      const { calls, left } = changedPage(page, { wish, earlier: '' });
      return calls.length > 0 && left.length === 0;
    } catch (error) {
      // "turn it into a maze" asks for a game, and tells of none.
      if (error instanceof NothingChanged) return false;
      throw error;
    }
  };

/** The game's own things come first. */
export function ideasFor(page: string): string[] {
  const works = worksOn(page);
  const own = wishesFor(page).filter(works).slice(0, 3);
  return [...own, ...IDEAS_FOR_OTHERS.filter(works)];
}
