import { isQuestion } from '../changed-game';
import { applyEdits, type Edit, editCalls } from '../code/edits';
import type { Turn } from '../conversation';
import { TOO_LONG } from '../replies/talk';
import { gameNameIn, ideaIn } from '../wish';
import { type Ask, heardIn } from '../wish/asks';
import { COLORS } from '../words/colors';
import { type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { type Call, NothingChanged } from '../work';
import { ADDED, addTo, atEnd, changeAddOn, isEmpty, takeOff } from './add-ons';
import { changeCount } from './change-count';
import { changeNamed } from './change-named';
import { changeNumber } from './change-number';
import { changeText, changeWord, changeWords } from './change-text';
import { changeThing } from './change-thing';
import { countersIn } from './counters';
import { picturesOf } from './emojis';
import { bringExtra, sayAt } from './extras';
import { changeGrowth } from './growth';
import { changeHowOften } from './how-often';
import { changeSet, dropPictures, joinPictures, keepOnly } from './join';
import { changeKeys } from './keys';
import { changeLetters } from './letters';
import { changeLooks } from './looks';
import { meant } from './meant';
import { nameEdits } from './name';
import { ownGame, SETTINGS } from './own-game';
import { changePace, movesByItself } from './pace';
import { markupOf } from './page-parts';
import { keepsItsColor, swapPictures } from './pictures';
import { readScripts } from './read-scripts';
import { makeColorful, recolor } from './recolor';
import { isNewRule, TAKES_PART } from './refusal';
import { isIn, reworded, withoutComplaint } from './reworded';
import { changeScene } from './scene';
import { changeScenery, isFar, placeScenery } from './scenery';
import { wordsIn } from './script-facts';
import { inShade, inWords, shadesIn } from './shades';
import { styledIn } from './styles';
import { thingIn } from './things';
import { changeWritten } from './written';

const PAGE = 'index.html';
/** The application saves no longer page, and reads none whole. */
const MOST_BYTES = 200_000;
/** "light green" */
const LIGHT = new RegExp(`\\blight (?=(?:${Object.keys(COLORS).join('|')})\\b)`, 'gi');

export interface ChangedPage {
  page: string;
  calls: Call[];
  said: string[];
  /** Pieces of the wish that nobody understood. */
  left: string[];
}

/** "a cloud that rains on me", "a moon i can land on" */
const DOES_MORE =
  /^(?:that|which|who) |^(?:i|you|we) can (?!(?:catch|click|collect|eat|find|get|pop|see|tap)\b)/;
const IS_CALLED = /\b(?:he|she|they|who)(?:['’]?s| is| are) (?:called|named)\b/i;
/** "write happy birthday in big red letters": the words, and how they look. */
const WRITES_SO =
  /^(.*\b(?:write|say)s? .+) ((?:in|with) (?:(?:\w+ ){1,2}(?:letters|writing)|(?:red|orange|yellow|green|blue|purple|pink|brown|black|white)))\W*$/i;

/** Changes what the game has, or else brings something new to it. What is not understood is not guessed. */
export function changedPage(page: string, turn: Pick<Turn, 'wish' | 'earlier'>): ChangedPage {
  const { wish } = turn;
  const [, words, look] = WRITES_SO.exec(wish) ?? [];
  const first = words ? changedPage(page, { ...turn, wish: words }) : null;
  if (first && first.calls.length > 0 && look) {
    const { calls, said, left, ...next } = changedPage(first.page, {
      wish: look.replace(/^(?:in|with) (\w+)$/i, 'make the text $1'),
      earlier: '',
    });
    return {
      ...next,
      calls: [...first.calls, ...calls],
      said: [...first.said, ...said],
      left: [...first.left, ...left],
    };
  }
  const all: ChangedPage = { page, calls: [], said: [], left: [] };
  const put = (edits: Edit[], ...said: string[]) => {
    const now = applyEdits(all.page, edits);
    if (Buffer.byteLength(now) > MOST_BYTES) throw new NothingChanged(TOO_LONG);
    all.calls.push(...editCalls(PAGE, all.page, edits));
    all.page = now;
    all.said.push(...said);
  };
  // "put my dog in, he is called Bo" names no game.
  const name = IS_CALLED.test(wish) ? null : gameNameIn(wish);
  const rest = withoutComplaint(page, name ? name.rest : wish);
  // "a poster for my lemonade stand" is no game.
  const written = isQuestion(rest) ? null : changeWritten(page, rest);
  if (written) {
    put(written.edits, written.said);
    return all;
  }
  // "he has to find bones", of the dog that stands there.
  const finds = isEmpty(page) ? FINDS.exec(plain(rest))?.[1] : undefined;
  const finder = finds && ideaIn(turn.earlier).named.findLast(({ creature }) => creature)?.word;
  const idea = finder && `a game where a ${finder} collects ${finds}`;
  const game = ownGame(page, idea ? { wish: idea, earlier: '' } : turn, idea || rest);
  const names = name ? nameEdits(page, name.title) : [];
  if (game) {
    // The headings are those of the game below.
    put(game.edit ? [game.edit, ...names.slice(0, 1)] : [atEnd(page, game.html!)], ...game.said);
    return all;
  }
  if (name) put(names, `The game is called ${name.title} now.`);
  // "the basket", of a question: somebody whom only this page knows.
  const named = heardIn(turn.earlier).flatMap(({ about, text }) =>
    about.length === 0 && /^the (?:\w+ )?\w+$/.test(text) ? (nounIn(text) ?? []) : about,
  );
  // What lies below a game of our own, nobody sees.
  const isAsked = isQuestion(rest) || SETTINGS.test(page);
  const text = plain(rest);
  const growth = isAsked
    ? null
    : (changeGrowth(page, text) ?? sayAt(page, rest) ?? changeLetters(page, text));
  if (
    (isQuestion(rest) && !GET_MORE.test(text)) ||
    (!isAsked && !growth && (isNewRule(text, page) || isForOne(page, text)))
  )
    return { ...all, left: [rest] };
  const whole = isAsked
    ? null
    : (growth ??
      changeKeys(page, text) ??
      bringExtra(page, rest, plain(turn.earlier)) ??
      changeText(page, rest));
  if (whole) {
    put(whole.edits, whole.said);
    return all;
  }
  // More of them would not help.
  if (/\d \w+ to win$/.test(text)) return { ...all, left: [rest] };
  // "change tiny to little", of what stands there to be read
  const other = isEmpty(page) && !isAsked ? changeWords(page, rest) : null;
  if (other) {
    put(other.edits, other.said);
    return all;
  }
  // "make the sky blue with clouds"
  const things = isEmpty(page) && !isAsked ? thingsIn(text) : [];
  const clauses = isAsked
    ? []
    : things.length > 0
      ? things
      : rest.replace(SKY_WITH, '$1, background with ').split(CLAUSE);
  const others = clauses.filter((clause) => {
    const told = plain(clause)
      .trim()
      .replace(/(?<= of )(?:him|her|it|them)$/, (who) => {
        const { named } = ideaIn(turn.earlier);
        // "grandma cant read it" is not who has a page of his own.
        const shown = named.findLast(
          ({ word, creature }) => creature && page.toLowerCase().includes(word),
        );
        return (shown ?? named.at(-1))?.word ?? who;
      });
    const change =
      placeScenery(all.page, told) ??
      keepOnly(all.page, told) ??
      changeScenery(all.page, told) ??
      changeNumber(all.page, told) ??
      makeColorful(all.page, told, named);
    if (change) put(change.edits, change.said);
    return !change;
  });
  // "how do i get a bigger cake" wants none to fall over the page.
  const isOver =
    !SETTINGS.test(page) &&
    !TAKES_PART.test(text) &&
    !/^(?:how|why) /.test(text) &&
    // "i want to bake pizza"
    !DOES_WITH.test(text) &&
    // "a memory game with animals", "she needs clouds to jump on"
    !(isEmpty(page) && /\b(?:game|play)\b|\bto (?!the\b)\w+/.test(text));
  // "let it rain hearts"
  const floats = isOver && /\b(?:rain|fall|drop)/.test(text) ? 'falls' : isOver;
  // A title is otherwise heard as a name that one gives, and everything as everybody.
  const left = others.length < clauses.length ? others.join(', ') : rest;
  const earlier = turn.earlier.split('. ').map((each) => reworded(all.page, each, []));
  const told = SETTINGS.test(page) ? left : reworded(all.page, left, named);
  // "green", on a page without a game, after nothing had a colour.
  const isOfPage =
    COLORS[told] &&
    (isEmpty(page) || /\b(?:background|sky|grass)\b/.test(earlier.at(-1) ?? '')) &&
    heardIn(earlier.join('. ')).at(-1)?.asks[0]?.act !== 'paint';
  const isNext = isOtherColor(told, earlier);
  const it = isOfPage ? 'the background' : 'it';
  const meanings = (isOfPage || isNext ? `make ${it} ${told}` : told)
    .replace(/\btitle\b/gi, 'headline')
    .replace(/\beverything(?= (?:fast|slow))/gi, 'it')
    .replace(LIGHT, '');
  const alone = heardIn(meanings);
  // "and me too", behind "make the rocks smaller"
  let last = /^(?:and )?(?:me|i) (?:too|also|as well)\W*$/i.test(rest)
    ? heardIn(earlier.at(-1) ?? '')
        .at(-1)
        ?.asks.at(-1)
    : undefined;
  const shades = shadesIn(text);
  const why: string[] = [];
  const pieces = heardIn(meanings, earlier.join('. '));
  for (const [i, heard] of pieces.entries()) {
    // "make me a girl with a bucket": it is hers, and falls from no sky.
    if (/^with /.test(heard.text) && /^(?:be|swap|turn)$/.test(last?.act ?? '')) {
      all.left.push(heard.text);
      continue;
    }
    let isDone = AT_ONCE.test(heard.text) && all.said.length > 0;
    const isOther = !floats || /^and\b|^(?:it|this|the game) needs\b/.test(heard.text);
    // "and a bear that chases me" makes nobody a bear.
    const asWanted = (ask: Ask) =>
      inShade(
        ask.act === 'add' && ask.what.creature && isOther
          ? { ...ask, adds: true }
          : ask.act === 'grade' && (SLIGHTLY.test(wish) || SHADED.test(wish))
            ? { ...ask, slight: true }
            : ask,
        shades,
      );
    for (const [at, asked] of heard.asks.map(asWanted).entries()) {
      // "that's too hard now, a little slower please" asks once.
      const isReason = /\btoo\b/i.test(wish) && isOfGame(asked);
      if (isReason && pieces.slice(i + 1).some(({ asks }) => asks.some((each) => isOfGame(each)))) {
        isDone = true;
        continue;
      }
      const ask = meant(all.page, asked, named, last);
      // "put a cloud that rains on me": a cloud alone would only be half of it.
      const next = pieces[i + 1];
      const hasMore = next?.asks.length === 0 && DOES_MORE.test(next.text);
      if (ask.act === 'add' && hasMore && !isIn(all.page, ask.what)) continue;
      // "make it faster": the game, if the worm of the wish before has no pace.
      const other = meant(all.page, asWanted(alone[i]?.asks[at] ?? asked), named, last);
      const asks = [
        ask,
        other,
        ...(isOfAll(asked) ||
        (isEmpty(all.page) && alone[i]?.asks[at] && isOfAll(alone[i].asks[at]))
          ? [{ ...asked, what: BACKGROUND }]
          : []),
        ...(isWritten(all.page, asked) ? [{ ...asked, what: TEXT }] : []),
      ];
      const change = firstDone(all.page, asks, floats);
      if (change) put(change.edits, inWords(change.said, shades));
      isDone ||= change !== null;
      last = ask;
    }
    named.push(...heard.about);
    // "the buttons are ugly make them green", "make it bigger i cant see it"
    const isWhy = heard.asks[0]?.act === 'dislike' || SAYS_WHY.test(heard.text);
    if (!isDone && isWhy) why.push(heard.text);
    else if (!isDone) all.left.push(heard.text.replace(/\bheadline\b/, 'title'));
  }
  if (all.calls.length === 0) all.left.push(...why);
  // "can you change upgrade to super power", "can the coins be diamonds"
  const swap =
    last?.act === 'swap' && text.includes(last.what.word)
      ? `change ${last.what.word} to ${last.into.word}`
      : text;
  const change =
    all.calls.length === 0 && all.said.length === 0 && !isAsked
      ? (changeWords(page, rest) ?? changeWords(page, swap) ?? becomeOther(page, told))
      : null;
  if (change) {
    put(change.edits, change.said);
    all.left = [];
  }
  return all;
}

const FINDS =
  /^(?:he|she|it|the \w+) (?:ha(?:s|ve) to|must|should|needs to) (?:find|catch|collect|eat|get) (?:the |all )*(\w+)$/;

/** "my ship needs a flame": whatever is added would only fall beside it. */
function isForOne(page: string, text: string): boolean {
  const [, who = ''] =
    /^(?:the|my) (?!game|page|sky|background)(\w+) (?:needs?|wants?|should (?:have|get)) (?:an? |some )?\w+$/.exec(
      text,
    ) ?? [];
  const noun = who ? nounIn(`the ${who}`) : null;
  return noun !== null && noun.part !== 'sky' && isIn(page, noun);
}

const BECOMES =
  /^(?:(?:can|could|i want) )?(?:(make|turn|change) )?(?:the|my) (\w+) (?:(?:should |to )?(be|into|look like) )?(?:an? )?(?:(\w+) )?(\w+)$/;

/** "can the basket be a doggy bowl": there are more pictures than things of which games are made. */
function becomeOther(page: string, text: string): ReturnType<typeof changeFor> {
  const [, makes, who = '', becomes, which, into = ''] = BECOMES.exec(text) ?? [];
  const [what, other] = [nounIn(`the ${who}`), nounIn(`a ${into}`)];
  // "make the worm eat fish"
  const isShown = !which || becomes || /y$/.test(which);
  if (!(makes || becomes) || !isShown || !what || !other || !isIn(page, what)) return null;
  const change = swapPictures(page, { act: 'swap', what, into: other });
  // "make the basket look like a real basket"
  return change && who === into ? { ...change, said: `The ${who} looks like one now.` } : change;
}

/** Who says why nothing changes is heard only where nobody else changes something. */
function firstDone(
  page: string,
  asks: Ask[],
  floats: boolean | 'falls',
): ReturnType<typeof changeFor> {
  let refused: ReturnType<typeof changeFor> = null;
  for (const ask of asks) {
    const change = changeFor(page, ask, floats);
    // A frog that becomes a “princess frog” has the same picture.
    if (change?.edits.length && applyEdits(page, change.edits) !== page) return change;
    // "only blue then", of a worm that is blue
    const isSo = change?.edits.length && ask.act === 'paint';
    refused ??= isSo
      ? { edits: [], said: 'That is so already.' }
      : change?.edits.length
        ? null
        : change;
  }
  return refused;
}

/** "make it pink", where nobody was spoken of, and "make everything pink". */
const isOfAll = (ask: Ask): ask is Extract<Ask, { act: 'paint' }> =>
  ask.act === 'paint' && /^(?:it|all)$/.test(ask.what.part ?? '');
const BACKGROUND = nounIn('the background')!;
/** "the numbers are too small", where they are only written. */
const isWritten = (page: string, ask: Ask): ask is Extract<Ask, { act: 'paint' | 'grade' }> =>
  (ask.act === 'paint' || (ask.act === 'grade' && /^(?:bigg|small)er$/.test(ask.how))) &&
  (/^(?:numbers?|score|points|coins|money|counter|total|prices?|names?)$/.test(
    ask.what?.word ?? '',
  ) ||
    (isEmpty(page) &&
      // "make the sea blue"
      !ask.what?.world &&
      !picturesOf(ask.what ?? BACKGROUND).some((each) => page.includes(each)) &&
      markupOf(page)
        .replace(/<[^<>]*>/g, ' ')
        .toLowerCase()
        .includes(ask.what?.word || '\n\n')));
const TEXT = nounIn('the text')!;

/** "how do i get more lives"; how one gets more coins, the game can tell. */
const GET_MORE = /^how (?:do|can) (?:i|we) get more (?:lives|hearts|time|tries)\b/;
/** "make it blue", and then "green": the same shall be so. */
const isOtherColor = (text: string, earlier: string[]) =>
  COLORS[text] && heardIn(text, earlier.join('. ')).every(({ asks }) => asks[0]?.act !== 'paint');
/** "make it dark" wants more than "darker". */
const SHADED = /\b(?:dark|light|bright)er\b/i;
const SLIGHTLY = /\b(?:a|an|one) (?:(?:tiny|little|wee|small) )?(?:bit|little|tad)\b|\bslightly\b/i;
const CLAUSE = /[.,;!?]+(?: |$)| and (?=(?:i|the|make|it|every|each)\b)/;
const areAllShown = (text: string) =>
  text.split(' ').every((word) => {
    const noun = nounIn(word);
    return (noun?.creature || noun?.item) && picturesOf(noun).length > 0;
  });

/** "a dog a cat and a pony", "pizza and dogs", "and my bike": pictures for a page without a game. */
function thingsIn(text: string): string[] {
  // "no bones"
  if (/\b(?:no|not|without|remove|delete|hate|less|fewer)\b/.test(text)) return [];
  const all = text
    .replace(
      /^(?:(?:put|add|draw|show|i want|(?:i|we) (?:like|love)|can|could|you|please|with|and) )*/,
      '',
    )
    .replace(/^an? (?:picture|drawing|photo) of /, '')
    .replace(/(?<=\w \w+) \w+ing$/, '')
    // "dog cat horse"
    .split(
      /^(?:[a-z]+ ){2,}[a-z]+$/.test(text) && areAllShown(text)
        ? ' '
        : /,? and |, | (?=(?:an?|my) )/,
    )
    .map((each) => each.replace(/^my /, 'a '));
  // "a sun and the sea"
  const clauses = all.map((each) => {
    const noun = /^(?!\w+er )(?:\S+ )?\S+$/.test(each) ? nounIn(each) : null;
    if (noun?.world && all.length > 1) return `the background should be ${noun.word}`;
    return noun && (picturesOf(noun).length > 0 || isFar(noun.word)) ? `add ${each}` : '';
  });
  return clauses.includes('') ? [] : clauses;
}
const SKY_WITH = new RegExp(
  `\\b((?:${Object.keys(COLORS).join('|')}) (?:background|sky)|(?:background|sky)(?: to| be)? \\w+|night(?: ?time)?) (?:with|and) (?!.*(?:letters|text|writing|words)$)(?=(?:\\w+ )?\\w+$)`,
  'i',
);
const DOES_WITH =
  /\b(?:i|we|he|she) wants? to (?!(?:have|see|get|catch|click|pop|tap|collect|add|find|eat|put)\b)\w+ /;
const SAYS_WHY =
  /^(?:i|we|he|she|my \w+) (?!wants?\b|would\b|needs?\b|should\b|can\b|must\b)|^(?:(?:the|my) \w+|it|he|she|they) (?:looks?|is|are) (?!more|less|fewer)|^make (?:the|my) \w+$/;
/** "more rocks at the same time", "fish flying around everywhere" */
const AT_ONCE = /^(?:at once|at the same time|(?:\w+ing )?(?:around )?everywhere)$/;

/** "make the worm faster", where no name tells how fast it is: then all goes faster, and the child reads that. */
function paceFor(page: string, ask: Ask): ReturnType<typeof changePace> {
  if (ask.act !== 'grade' || !ask.what || !/^(?:fast|slow)er$/.test(ask.how)) return null;
  const { word } = ask.what;
  const scripts = readScripts(page);
  const isThere =
    page.replace(ADDED, '').toLowerCase().includes(word.replace(/s$/, '')) ||
    styledIn(page, ask.what) ||
    (scripts && thingIn(scripts, ask.what));
  return isThere ? changePace(page, { ...ask, what: null }) : null;
}

/** "make it easier"; "pink is for babies" is about no price. */
const isOfGame = (ask: Ask) =>
  ask.act === 'grade' && (!ask.what || /^(?:it|game)$/.test(ask.what.part ?? ''));

const MORE_PICTURES: Ask = { act: 'add', what: nounIn('more pictures')!, adds: true };
const FEWER_PICTURES: Ask = { act: 'add', what: nounIn('fewer pictures')!, adds: false };

/** "make the cards turn slower", in a game of pairs where nothing goes on by itself. */
function changeWait(page: string, ask: Ask): ReturnType<typeof changePace> {
  if (ask.act !== 'grade' || movesByItself(page)) return null;
  // With more pictures one has more to remember.
  const harder = changeSet(page, MORE_PICTURES);
  if (ask.how === 'slower') return harder && changeNumber(page, 'it should stay longer');
  if (ask.how === 'harder' && harder) return harder;
  if (ask.how === 'easier' && isOfGame(ask) && harder) return changeSet(page, FEWER_PICTURES);
  const how = { easier: 'more', harder: 'fewer' }[ask.how];
  return how && isOfGame(ask)
    ? (changeCount(page, { ...ask, how, what: nounIn('lives') }) ??
        changeCount(page, { ...ask, how, what: nounIn('time') }) ??
        changeNumber(page, how === 'more' ? 'lower prices' : 'higher prices'))
    : null;
}

/** "a rotten apple that takes 5 points": no more of the others. */
const isNewcomer = (ask: Ask) => ask.act === 'add' && ask.what.isOne;

/** Where nobody plays, nothing falls down to be caught. */
const asPicture = (page: string, ask: Ask) => {
  if (!isEmpty(page) || ask.act !== 'add' || picturesOf(ask.what).length === 0) return null;
  const { amount = 'only', count, isOne, word } = ask.what;
  const many = count ? `${count} ` : isOne ? 'a ' : '';
  return amount === 'only' ? changeScenery(page, `add ${many}${word}`) : null;
};

/** "3 coins", where one gets them by clicking: no others are to fall down. */
function isCounted(page: string, ask: Ask): boolean {
  const scripts = ask.act === 'add' && ask.what.count && !ask.adds ? readScripts(page) : null;
  return (
    scripts !== null && countersIn(scripts, wordsIn((ask as { what: Noun }).what.word)).length > 0
  );
}

const isThoseThere = (page: string, noun: Noun) => {
  const { isThe, amount, count, color, size } = noun;
  return isThe && !amount && !count && !color && !size && isIn(page, noun);
};

/** Without edits it says why nothing changes; null where nobody knows what is asked. */
function changeFor(
  page: string,
  ask: Ask,
  floats: boolean | 'falls',
): { edits: Edit[]; said: string } | null {
  // "can the rocks turn around" asks for no others.
  if (ask.act === 'add' && isThoseThere(page, ask.what)) return null;
  return (
    changeSet(page, ask) ??
    swapPictures(page, ask) ??
    takeOff(page, ask) ??
    changeWait(page, ask) ??
    changePace(page, ask) ??
    changeScene(page, ask) ??
    recolor(page, ask) ??
    changeLooks(page, ask) ??
    changeAddOn(page, ask) ??
    changeCount(page, ask) ??
    changeThing(page, ask) ??
    joinPictures(page, ask) ??
    dropPictures(page, ask) ??
    (floats || !isNewcomer(ask) ? changeHowOften(page, ask) : null) ??
    changeNamed(page, ask) ??
    changeWord(page, ask) ??
    (floats === true ? asPicture(page, ask) : null) ??
    (isCounted(page, ask) ? null : addTo(page, ask, floats !== false)) ??
    paceFor(page, ask) ??
    keepsItsColor(page, ask)
  );
}
