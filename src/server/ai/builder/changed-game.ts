import { isDeepStrictEqual } from 'node:util';
import type { Turn } from './conversation';
import { firstGame, isOffered } from './first-game';
import type { Engine } from './follows';
import { meantIn } from './meanings';
import { piecesLeft } from './replies/pieces-left';
import { answerAbout, cannotChange, remarkIn, strangerIn, whyNot } from './replies/refusal';
import {
  isSoAlready,
  leftOut,
  NO_GAME_YET,
  NOTHING_TO_UNDO,
  notDrawn,
  notForTwo,
  OLD_GAME_BACK,
  OWN_GAME,
  PLEASED,
  STAYS,
  UNDO,
} from './replies/talk';
import { secondThought, withEachMeant } from './second-thoughts';
import type { Settings } from './settings';
import {
  asksForNewGame,
  type Changed,
  changeGame,
  gameNameIn,
  ideaIn,
  plainOrder,
  playersIn,
} from './wish';
import { amountTold } from './wish/amount-told';
import { withNames } from './wish/asked-of';
import type { Heard } from './wish/asks';
import { coreOf } from './wish/core';
import { crowdOf, isHero } from './wish/crowds';
import { isRule } from './wish/pieces';
import { toldAround } from './wish/told-around';
import { withThoseMeant } from './wish/whom-meant';
import { wantsAnyGame } from './words/any-game';
import { COLORS } from './words/colors';
import { gradeOf } from './words/grades';
import { nounIn } from './words/noun';
import { plain } from './words/plain';
import { topicIn } from './words/topics';
import { said } from './words/wordings';
import { WORLD_WORDS } from './words/worlds';
import { NothingChanged } from './work';

/** Longer than any change that a child types. */
const LONGEST_CHANGE = 200;

/** "i dont like this one" before "make a game with a pirate" says nothing of that game. */
const BORED =
  /^[^,.]{0,20}?\b(?:don['’]?t (?:like|want)|hate|boring|bad|stupid|dumb|lame)\b(?: (?:this|it|that|the))?(?: (?:one|game))?(?: any ?more)?[,.! ]+(?:(?:and|so|but) )?(?=(?:(?:can (?:you|we|i)|please|i want you to) )*(?:make|build|create|do)\b.* game\b)/i;

/** "everything is so tiny on grandmas tablet" asks for no tablet. */
const ON_SCREEN =
  /(?<=\b(?:big|small|tiny|fast|slow|dark|bright|see|read|hard|little)\w*\b.*) on (?:(?:the|my|our|his|her|this|[a-z]+['’]?s) )+(?:\w+ )?(?:tablet|phone|i-?pad|laptop|computer|screen|tv|monitor)\b/i;

/** "not red, i want him blue like before" says how it was. */
const BEFORE = new RegExp(
  `(?<=\\b(?:${Object.keys(COLORS).join('|')}) )(?:again )?(?:like|as) (?:it was )?before\\b`,
  'i',
);

const withToldBefore = (earlier: string, wish: string, behind: string) =>
  [earlier, wish.slice(0, wish.indexOf(behind)).trim()].filter(Boolean).join('. ');

/** What is asked for behind something else: "it is stuck, make me faster", but not "it broke when i add a dog". */
const BEHIND =
  /(?<!\b(?:when|if|can|could|to|i|you|we|it|they|he|she|d(?:o|id|oes)n['’]?t|not) )\b(?:(?:i want|i(?: woul|['’])d (?:like|love|prefer)|(?:can|could) (?:you(?! beat\b)|i|we)|make|add|put|give|turn|remove|change|(?:call|name)(?= (?:it|him|her|me|the|my)\b)) (?!(?:it|that|this|them)(?: back| work)?$)).+/i;
const wishBehind = (wish: string) => {
  const [behind = ''] = BEHIND.exec(wish.replace(/[.!?\s]+$/, '')) ?? [];
  return behind === wish ? '' : behind;
};

/** "make the dust bigger because i cant see it on mums laptop": why it is asked for is no question of laptops. */
const REASON =
  /^((?:(?:please|can you|could you|can we|i want you to) )*(?:make|add|put|give|turn|change|remove|call|he is called|she is called) .{4,}?)[,.]? (?:because|cause|cuz|coz|bc|since|so that|as|and (?:he|she|it) is) .+/i;
const withoutReason = (wish: string) => REASON.exec(wish)?.[1];

const FORBIDS =
  /^(?:(?:please|no|and|but|ok|i said|you should),? )*(?:don['’]?t|do not|not|never|i (?:never said|didn['’]?t say)(?: to)?) ((?:(?:make|turn|paint|change|give) (?!(?:any )?\w+s$)|let (?!me |us |my )|put \w+ (?:on|in) |(?:add|put) (?:(?:any )?more|an?|another) )[^,.;]+?)(?: please)?[.!]*$/i;
/** "i dont want more mice", "we dont need the fox to be faster", "it doesnt have to be harder" */
const COMPARED = '(?:fast|slow|bigg|small|hard|easi|long|short|high|low|dark|bright|scari)er';
const UNWANTED = new RegExp(
  `^(?:(?:please|no|and|but|ok),? )*(?:(?:i|we) (?:don['’]?t|do not|didn['’]?t) (?:want|need)|(it) (?:doesn['’]?t|does not) (?:need|have)|no(?= ${COMPARED} )) (?:any )?((?:more (?!than\\b)|(?:an? )?${COMPARED} )[^,.;]+|(?:(?:the|my) \\w+ |it )?(?:to (?:be|go|run|get) )?${COMPARED}|(?:the|my) \\w+ to (?:have|wear) [^,.;]+)$`,
  'i',
);
const NOW_SO = /\b(?:so|too|that|very|such|but|instead|win|i want)\b|\bmake\b.*\bmake\b/i;

/** What shall not be done: "dont make the fox blue". But "dont make it so hard" and "dont make it hard" want it easier. */
function forbiddenIn(wish: string): string | undefined {
  const [, it = '', unwanted] = UNWANTED.exec(wish) ?? [];
  if (unwanted && !NOW_SO.test(unwanted)) return `i want ${it && 'it '}${unwanted}`;
  const deed = FORBIDS.exec(wish)?.[1];
  const last = deed?.split(' ').at(-1) ?? '';
  return !deed || NOW_SO.test(deed) || (gradeOf(last) && !/er$|^dark$/.test(last))
    ? undefined
    : deed;
}

/** Whoever reads this has told what he did, and wants nothing. */
const PRAISES = /^(?:Well done|How exciting)!/;

/** "my teacher told me" brings no teacher, and "the dog is small" wants him bigger. */
const isMoreThanNamed = (before: Settings, after: Settings) =>
  (Object.keys(after) as (keyof Settings)[]).some(
    (name) =>
      !/^(?:FRIENDS|ENEMIES|ITEMS|BUILT|TITLE)$/.test(name) &&
      !isDeepStrictEqual(before[name], after[name]),
  );

const REMOVES_IT = /^(?:delete|remove) (?:that|it|this)$/;
/** "make it night", and then "take it away" or "stop it": nobody is to go. */
const TAKES_IT_BACK =
  /^(?:(?:no|ok|and|please|actually|just|but|can you) )*(?:(?:take|get|remove|delete|turn|switch) (?:it|that|this)(?: (?:away|out|off))?|stop (?:it|that|this))(?: again| please| now)*$/;
/** Behind a change that is praise, and no wish for a better or an easier game. */
const BETTER =
  /^(?:(?:ok|ah+|yes|oh|mh?m|now),? )*(?:better|that['’]?s (?:much |a lot |way )?(?:easier|faster|slower|bigger|smaller|nicer|brighter|darker))\W*$/i;
/** "undo the ants", "put it back to day": that is no Undo of whatever was built last. */
const TAKES_BACK_ONE = /^(?:no )?undo (?:the|my) \w+$|\bback to (?:the |an? )?\w+$/;

export interface ChangedGame {
  settings: Settings;
  said: string[];
}

/**
 * The open game after a wish. Whatever is not understood, or changes nothing, is refused: it costs
 * nothing, and the child reads what was heard.
 */
export function changedGame(
  before: Settings,
  asked: Pick<Turn, 'wish' | 'earlier'> & Partial<Pick<Turn, 'begun' | 'isUnchanged'>>,
  engine: Engine,
): ChangedGame {
  const turn = withThoseMeant(before, asked);
  const wish = plainOrder(
    before,
    turn.wish.replace(BORED, '').replace(ON_SCREEN, '').replace(BEFORE, ''),
    turn.earlier,
  );
  // "she keeps asking me to make it rain": the rain.
  const core =
    !isQuestion(wish) &&
    coreOf(
      wish,
      (text) => isMoreThanNamed(before, changeGame(before, text, engine, turn.earlier).settings),
      (text) => {
        const { said, missed } = changeGame(before, text, engine, turn.earlier);
        return said.length > 0 && piecesLeft(text, missed).length === 0;
      },
    );
  if (core) return changedGame(before, { ...asked, wish: core.wish }, engine);
  const forbidden = forbiddenIn(wish);
  const done = forbidden && changeGame(before, forbidden, engine, turn.earlier);
  if (done && !isDeepStrictEqual(done.settings, before)) throw new NothingChanged(STAYS);
  // "no dont make it blue", behind "make it blue"
  const isDone = done && done.said.length > 0 && turn.earlier !== '' && !asked.isUnchanged;
  if (isDone && changeGame(before, wish, engine, turn.earlier).said.length === 0)
    throw new NothingChanged(UNDO);
  const around = toldAround(wish);
  if (around) {
    const earlier = [turn.earlier, around.told].filter(Boolean).join('. ');
    try {
      return changedGame(before, { ...asked, wish: around.wish, earlier }, engine);
    } catch (refusal) {
      // "i always die, i want a magic shield": it can be easier.
      if (changeGame(before, wish, engine, turn.earlier).said.length === 0) throw refusal;
    }
  }
  if (turn.earlier !== '' && !asked.isUnchanged && BETTER.test(wish))
    throw new NothingChanged(PLEASED);
  const isForMore = playersIn(wish).count > 1;
  // "remove it" is Undo only where nobody was spoken of.
  const isToGo =
    (turn.earlier !== '' && REMOVES_IT.test(plain(wish))) || TAKES_BACK_ONE.test(plain(wish));
  const remark = (isForMore && notForTwo(engine)) || (!isToGo && remarkIn(before, engine, wish));
  const behind = remark && wishBehind(wish);
  // "dont take the apples away, make them red" speaks of the apples.
  const earlier = behind ? withToldBefore(turn.earlier, wish, behind) : turn.earlier;
  // "undo that i want him purple": the wish says what is to be instead.
  if (behind && changeGame(before, behind, engine, earlier).said.length > 0)
    return changedGame(before, { wish: behind, earlier }, engine);
  const main = remark && !behind && withoutReason(wish);
  if (main && !remarkIn(before, engine, main))
    return changedGame(before, { wish: main, earlier }, engine);
  // A name may sound like a whole game: "call it Zombie Tag".
  const change = gameNameIn(wish)?.rest ?? wish;
  // "does grandpa catch fish too"
  const isAsked = isQuestion(change) && !/\bgame\b/i.test(change);
  const isIdea = !remark && !isAsked && isIdeaOfItsOwn(change, before);
  // "why do they growl at me, they should like me", "a princess needs a crown"
  const isPraised = PRAISES.test(remark || '');
  if (!isPraised && (remark || isIdea || (!isForMore && isQuestion(change)))) {
    const { wish: meant, isCertain } = meantIn(before, wish, engine);
    const changed = isCertain && changeGame(before, meant!, engine);
    if (changed && !isDeepStrictEqual(changed.settings, before)) return changed;
  }
  if (remark)
    throw new NothingChanged(remark === UNDO && asked.isUnchanged ? NOTHING_TO_UNDO : remark);
  if (isIdea) throw new NothingChanged(OWN_GAME);
  if (asksForNewGame(change)) {
    const { settings, lacks } = firstGame(wish, engine);
    const said = [lacks, `This is a new game: ${settings.TITLE}.`, OLD_GAME_BACK];
    return { settings, said: said.filter(Boolean) };
  }
  if (!isForMore && isQuestion(change))
    throw new NothingChanged(cannotChange(wish, [], before, engine));
  const { isUnchanged } = asked;
  const { settings, said, missed } = understood(before, wish, engine, {
    earlier: turn.earlier,
    isUnchanged,
  });
  const left = piecesLeft(wish, missed);
  if (isDeepStrictEqual(settings, before)) {
    // "the ufos never shoot back" complains that they do not.
    const { wish: meant, sure } = meantIn(before, wish, engine);
    const isMeant = IS_NOT_SO.test(wish) && meant && sure > BEYOND_DOUBT;
    const other = isMeant ? changeGame(before, meant, engine) : null;
    if (other && !isDeepStrictEqual(other.settings, before)) return other;
    // "why cant i get the puck" wants no other one.
    const about = /^(?:why|how|what|where|who)\b/i.test(wish) && answerAbout(wish, before, engine);
    // "the dragons should not take the ball from me": that there are dragons is no answer.
    const isDenied = IS_DENIED.test(wish) && said.every((text) => /^There (?:is|are) /.test(text));
    if (isDenied && !about) throw new NothingChanged(cannotChange(wish, missed, before, engine));
    throw new NothingChanged(about || isSoAlready(said, wish, left));
  }
  const looks = notDrawn(settings, before);
  return {
    settings,
    said: [...said, ...(looks ? [looks] : []), ...leftOut(left)],
  };
}

/** So sure must be what was learned to do something where the rules find that it is so already. */
const BEYOND_DOUBT = 0.9;
const IS_NOT_SO =
  /^(?!.*\b(?:make|give|add|want|need|should)\b).*\b(?:never|nobody|(?:do|does|is|are|ca|wo)n['’]?t)\b/i;

/** What a refusal suggests: “give me a crown”, “add bowls”, and how a siren sounds. */
const EXAMPLE = /“((?:give me|add) (?:an? |\d+ )?(\w+)|it needs to go nee naw)”/g;
/** "make the unicorn a big", behind which "hat" may stand */
const ORDERS_IT =
  /^(?:(?:can|could) (?:you|i|we|it) |please |i (?:want|need) |there should be )*(?:(?:make|give|add|put|get|have) )?(?:(?:me|him|her|it|us|the (\w+)) )?(?:(?:an?|some) )?(?:\w+ )?$/;

/** "make me a crown" is refused with “give me a crown”: then that is the wish. */
function ownExample(game: Settings, wish: string, refusal: string): string | null {
  // "there should be a siren when i drive"
  const text = plain(wish).replace(/ when i \w+$/, '');
  const [example, ...others] = refusal.matchAll(EXAMPLE);
  if (!example || others.length > 0) return null;
  const [, said = '', name = 'siren'] = example;
  const start = text.endsWith(name) ? text.slice(0, -name.length) : null;
  const [isOrder, who] = (start !== null && ORDERS_IT.exec(start)) || [];
  const noun = who ? nounIn(`the ${who}`) : null;
  return isOrder && (!who || (noun && isHero(game, noun))) ? said : null;
}

const IS_DENIED = /\b(?:should|must)(?:n['’]?t| not| never)\b|\bshould .* and not \w/i;

function understood(
  before: Settings,
  wish: string,
  engine: Engine,
  { earlier, isUnchanged = false }: { earlier: string; isUnchanged?: boolean },
): Changed {
  const changed = changeGame(before, wish, engine, earlier);
  const all = withEachMeant(before, wish, changed, engine);
  if (changed.said.length > 0) {
    const other = all === changed && secondThought(before, wish, earlier, changed, engine);
    if (other === null) throw new NothingChanged(cannotChange(wish, [], before, engine));
    return other || all;
  }
  const meant = inPlainWords(before, wish, changed.missed, engine);
  if (!meant && all.said.length > 0) return all;
  // "he laughs so creepy, right? make him say muahaha"
  const behind = meant || changed.missed.some(({ text }) => isRule(text)) ? '' : wishBehind(wish);
  // "the house is gray i want it red" speaks of the house, whoever was spoken of before.
  const last = behind && changeGame(before, behind, engine, withToldBefore(earlier, wish, behind));
  if (last && last.said.length > 0) return last;
  if (!meant) {
    const why =
      earlier !== '' && TAKES_IT_BACK.test(plain(wish))
        ? UNDO
        : cannotChange(wish, changed.missed, before, engine, withNames(wish, earlier));
    const own = ownExample(before, wish, why);
    if (own) return changeGame(before, own, engine);
    throw new NothingChanged(why === UNDO && isUnchanged ? NOTHING_TO_UNDO : why);
  }
  return changeGame(before, meant, engine);
}

/** "the cheese in another place", "put him somewhere else" */
const OF_SOMEBODY = /\b(?:the|my) \w+ .*\bplace|\b(?:him|her|them)\b/;
const BEGINS_RULE = /^(?:if|when|every|each|for|after) .* (?:want|get|should|have)\b/;

/** What no rule understands may mean the same as what others have said. */
export function inPlainWords(
  game: Settings,
  wish: string,
  missed: Heard[],
  engine: Engine,
): string | undefined {
  const amount = amountTold(wish, game, engine);
  if (amount) return amount;
  // "make the ball faster" is understood, and nobody else is to be.
  const isRead = missed.some(({ asks }) =>
    asks.some((ask) => ask.act === 'grade' && ask.what && crowdOf(game, ask.what)),
  );
  // "add a street lamp": somebody else may have one.
  const { wish: meant, isCertain } = meantIn(game, wish, engine);
  const isKnown = isRead || strangerIn(missed) || whyNot(wish, missed, game, engine);
  // "the cheese should be in a different place every time", "the robots should have more health"
  const isOfThem = missed.some(({ asks }) =>
    asks.some((ask) => ask.act === 'add' && ask.to?.creature && !isHero(game, ask.to)),
  );
  if (meant === 'more hearts' && isOfThem) return undefined;
  if (meant === 'another place' && OF_SOMEBODY.test(plain(wish))) return undefined;
  // "mushrooms that are poisonous": others are no help.
  const isToAvoid = missed.some(({ asks }) =>
    asks.some((ask) => ask.act === 'add' && ask.what.purpose === 'flee' && !ask.what.creature),
  );
  if (isToAvoid && /^add /.test(meant ?? '')) return undefined;
  // "not so many spikes", where there are none: that is said, and nothing made easier.
  const areTooMany = missed.some(({ asks }) =>
    asks.some(
      (ask) => ask.act === 'add' && ask.what.amount === 'fewer' && /[^s]s$/.test(ask.what.word),
    ),
  );
  if (areTooMany && meant === 'make it easier') return undefined;
  // "i want a lasso": a sword is none.
  if (strangerIn(missed) && meant === 'give me a sword') return undefined;
  // "if i win i want a gold car": it is not to be gold now.
  const isOfRule = missed.some(({ text }) => BEGINS_RULE.test(text) && isRule(text));
  return isCertain || !(isKnown || isOfRule) ? meant : undefined;
}

/** Nothing is to change for these; "how about a dog?" and "why is it so dark?" are wishes. */
const ASKS = said(
  '^where (do|can) (i|we) (get|find) (?!an?\\b)',
  '^(how|where|what|who|which|am|is|are|did|does|do(?! (it|that|the same|NUMBER|something|anything|more|another|some|an?|(the|my|all) NAME (COLOR|COMPARED))\\b)|will (?!you\\b)|why|when (does|do|is|are|will))\\b(?! (about|if|it possible|there a way|(?<!^(what|why) )(can|do) i (make|add|give(?! (him|her|it|them|the NAME) (the|food|water)\\b)|paint|change|put(?! the\\b)|get(?! (more (?!lives|hearts|health|time)|over|past|out|through|across|away|up|down|there)))\\b))',
  '^player NAME (can|cant|does|doesnt|dont|isnt)',
  '^what if (i|we|he|she) (lose|die|fall|win|miss|hit|touch|crash|bump|run out|have no|has no)(e?s)?\\b',
  '^can (i|we|he|she|it|they|(the|my) NAME) [both |all |also |even |ever ]((win|lose|die|drown|go back|get (caught|hurt|hit|eaten))[ too]$|run out of|(eat|hurt|kill|bite|sting|get|catch|attack|see|hear|find|reach|smell) (me|us)\\b)',
  // "can a bird eat me", of a worm
  '^can [an? ]NAME (eat|hurt|kill|bite|sting) (me|us)$',
);
/** "why is it blue, i want it pink", "why does he always fall down" */
const WISHES = said(
  '^why .*\\b(always|never|keeps?|all the time|every time)\\b',
  '^why (isnt|arent) (it|he|she|they|(the|my) NAME) (COLOR|an? NAME|night|dark|(snow|rain)ing)$',
  '^why (dont|doesnt) (i|he|she|they|(the|my) NAME) have (an? NAME|wings)$|^why is there no (snow|rain)$',
  '^why (cant (?!(i|we) [even ](see|find) (the|my|any))|am i GRADE$|(?!can\\b).*\\b(so (?!(rain|snow|fogg|wind|storm|cloud|sunn)y)|too|to|i hate|i dont|\\w+er (than|then) (me|us|i)))',
  'i (want[ed]|dont want|hate)|make it|change it|can you|should|there (have to|must) be',
);
export const isQuestion = (wish: string) => ASKS.test(plain(wish)) && !WISHES.test(plain(wish));

const ABOUT_THIS_GAME = said(
  '^[please ][(can|could) (we|you|i) ](add|give|put|remove|change|build an? (?!\\w* ?game)|no|more|less|(make|turn) (the|my|him|her|me|it (?!an?\\b|into\\b)\\w+))',
);
/** Where no game is there yet, these do not tell of one either. */
const NEEDS_GAME = said(
  // "there are zombies and I shoot them" does.
  '^(?!.*\\b(that|who|where|and (i|you|we|he|she|they)))[please |can you ](add|put(?! an? \\w+ in an? )|remove|more|less|undo|(speed|slow) it|there (is|are|should)|(its?|he|she|they)(?! (is )?an? )|make (it(?! (an?|about|in) )|the|my|them|him|her)|let me \\w+ (harder|more)|can (he|she|it|they|the|my)|when|if|i fall)',
);

export const needsGame = (wish: string) =>
  NEEDS_GAME.test(wish.toLowerCase()) && !asksForNewGame(wish);

/** "how many leaves till i am a butterfly" */
const ASKS_OF_GAME =
  /^(?:how (?:many|much|do|can|long|far|fast|high)|where (?:is|are|do|can)|why (?:is|are|do|does|can|cant|can['’]t))\b(?!.*\bgames?\b)/i;

/** Of which game, where none is there? */
export const speaksOfGame = (wish: string) => needsGame(wish) || ASKS_OF_GAME.test(wish);

/** Neither a change nor a question makes a new game. */
export function refuseChange(wish: string): void {
  if (speaksOfGame(wish)) throw new NothingChanged(NO_GAME_YET);
}

/** How nobody begins to tell of a whole game. */
const WISH_FOR_IT = said(
  // "camels walking across the street", "a mouse stealing pancakes"
  '^(?!.*\\bgames?\\b)[(some|an?) ][NAME ]NAME \\w+ing \\w+',
  '^(nerf|there (is|are|should)|i want to|let|can|could|when|if|the|my|an? [NAME ]NAME (comes?|blocks?|guards?|stands?|lives?|hides?|waits?|appears?|needs? help))',
);

/** In the signs of an idea: who does something. "a wolf that eats sheep" only says who is to come. */
const DOES =
  /^(?:(?:an?|two|three|\d+) )?(?!(?:play|race) )(?:(?!(?:that|who|which|more|another)\b)@?\w+ )+(?:@(?:FIND|FIGHT|FLEE|OVER)\w* \w|(?:game|race|maze)$)/;
const OF_THIS = said('should|this|my|i|me|you|us|he|she|it|they|him|her|them|the game|would be');

/** "a penguin collects fish", "zombie game": whoever does that is the hero of a game. */
export function tellsOfGame(wish: string): boolean {
  const own = plain(wish);
  const { text, named } = ideaIn(wish);
  return (
    DOES.test(text) &&
    // "a baby pink dragon" is no baby who paints one.
    !COLORS[/@FIND_(\w+)/.exec(text)?.[1] ?? ''] &&
    // "make dogs eat bones" begins otherwise than the idea in it.
    own.startsWith(text.split(' ')[0]!) &&
    !WISH_FOR_IT.test(own) &&
    !ABOUT_THIS_GAME.test(own) &&
    !OF_THIS.test(own) &&
    // "the food" is here, "the forest" is anywhere.
    named.every(({ isThe, world }) => !isThe || world) &&
    Boolean(named[0]?.creature)
  );
}

/** The same of another hero, and of nobody who is here. */
export function tellsOther(wish: string, game: Settings): boolean {
  const { named } = ideaIn(wish);
  const isCalled = [...game.FRIENDS, ...game.ENEMIES].some(
    ({ called }) => called && wish.toLowerCase().includes(called.toLowerCase()),
  );
  // "a chicken runs over the road", which is here
  const isOnRoad = game.KIND === 'race' && /\bthe (?:road|track|street)\b/i.test(wish);
  return (
    !isCalled &&
    !isOnRoad &&
    // "and a lost lion"
    !/^\W*(?:and|but|also|plus)\b/i.test(wish) &&
    tellsOfGame(wish) &&
    !asksForNewGame(wish) &&
    named.every((noun) => !noun.creature || !isHero(game, noun)) &&
    !crowdOf(game, named[0]!)
  );
}

/** "can i be elsa": in this game. */
const WANTS_TO_BE = said(
  '^((i want|i would like) to|(can|could) (i|he|she|it)|let (me|him|her|it)|(i|he|she|it) should) (be|play as|look like) (?!(in|on|at)\\b)|^make (me|him|her) \\w+$',
);

const ASKS_TO_PLAY =
  /\b(?:i|we|want|wanna|to|can|could|you|please|lets?|me|us|make|turn|do|it|this|into|like|play|games?|have|be|should|now|the|in|of|an?(?= .*game)|with .*)\b/g;

const COMPARED_TO =
  /(?<=\b(?:the|my|his|her|him|me|it)\b.* \w+ )(?<!\b(?:looks?|be|is|are|feels?|plays?|works?|something|more|games?) )(?:just )?like [\w' ]+\W*$/i;

/** "i want a lamp and a pickaxe", "i want balloons and a waterslide" */
const WANTS_BOTH =
  /^(?:i (?:want|need)|(?:can|could) (?:i|we) have) (?:an? |some )?\w+ and (?:an? |some )?\w+\W*$/i;

/** "his tractor is called Freddy" names no game. */
const IS_CALLED = /\b(?:is|are) (?:called|named) [\w ]+\W*$/i;

/** The page's own ideas and challenges, games that come ready, and "I want a different game". */
export function isIdeaOfItsOwn(wish: string, game: Settings): boolean {
  if (isOffered(wish) || tellsOther(wish, game)) return true;
  // "make it like …" may name another game, and "make it look like winter" does not.
  const like = /\bit (?:look )?like (?:an? |the )?(\w+)/i.exec(wish)?.[1];
  const isLikeOther = like && !WORLD_WORDS[like.toLowerCase()];
  if (ABOUT_THIS_GAME.test(wish.toLowerCase()) && !isLikeOther) return false;
  // "a bike" is to come into this game.
  const isWhole =
    (/\bgame\b/i.test(wish) || (wish.length > 25 && !WANTS_BOTH.test(wish))) &&
    !WISH_FOR_IT.test(wish.toLowerCase());
  // "blue hair like elsa" tells how the hair is.
  const topic = topicIn(wish.replace(COMPARED_TO, '').replace(IS_CALLED, ''));
  // "a mario hat" is a hat.
  const isClothes = topic && nounIn(plain(wish).replace(topic.said, ''))?.cloth;
  const isKnown =
    topic && /^(?:others|is)$/.test(topic.near) && !isClothes && !WANTS_TO_BE.test(plain(wish));
  // "i want to play hide and seek", and not "i want to build a hut"
  const isAll =
    isKnown && !/\w/.test(plain(wish).replace(topic.said, '').replace(ASKS_TO_PLAY, ''));
  if (isKnown && (isWhole || isAll)) return true;
  return asksForNewGame(wish) && (wantsAnyGame(wish) || wish.length > LONGEST_CHANGE);
}
