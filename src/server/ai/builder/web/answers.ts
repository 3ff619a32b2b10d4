import type { AnyNode } from 'acorn';
import { an, ONE_PLAYER } from '../replies/talk';
import { COLORS } from '../words/colors';
import { oneOf } from '../words/english';
import { nounIn } from '../words/noun';
import { ADDED } from './add-ons';
import { LIVES, startOf, TIME } from './change-count';
import { entryNamed, pricesOf } from './change-number';
import { countersIn } from './counters';
import { deedOf } from './deeds';
import { drawingsOf } from './drawings';
import { clickedIn, OWN_GOAL } from './extras';
import { keysIn } from './keys';
import { numberIn, numbersCalled } from './numbers';
import { markupOf, shownOn } from './page-parts';
import { readScripts } from './read-scripts';
import { shownColor, thingOfColor } from './recolor';
import { isSame, type Name, type Scripts, wordsIn } from './script-facts';
import { thingIn } from './things';

/** What a page may tell of how it is played. */
const HELPS =
  /\b(?:press|use|click|tap|join|get to|move|catch|avoid|dodge|collect|jump|match|find|reach|first to|wins?|break|shoot|hit|arrow|keys?|restart|again|drag|guess|solve|beat|defeat|survive|score points|don['’]t)\b/i;

/** "is there a boss", "can i win" */
export const ASKS =
  /^(?:why|how(?! about)|what(?! about| if)|who|where|when (?=do|is|are|will|can)|is|are|did|can (?=(?:i|we|you) (?:win|lose|die)\b|(?:two|2|both|more) )|do (?=(?:i|we|you)\b)|does)\b/i;

/** The answer to a question about a game that somebody else made, as far as its page tells it. */
export function answerOn(page: string, question: string): string | null {
  const scripts = readScripts(page);
  if (!scripts) return null;
  const text = question
    .toLowerCase()
    .replace(/^(what|who|where|when|how)['’]?s\b/, '$1 is')
    .replace(/^what is (?:the |an? )?(\w*upgrade)\b.*/, 'what does the $1 do')
    .replace(/^what does (?:it|that) (upgrade|buy|restart|reset)\b.*/, 'what does the $1 do')
    // "what button do i press to shoot"
    .replace(
      /^(?:what|which) (?:\w+ )?(?:(?:should|must|do|can) (?:i|you|we) (?:press|push|use|click|tap)|(?:is|are)) (?:to|for) (shoot|fire|jump|fly|duck|fight|attack|climb|swim|throw|hide|dance|sprint|brake)(?:ing)?\b.*$/,
      'how do i $1',
    )
    .replace(
      /^where (?:did|has|have) ((?:the|my) \w+) (?:go|gone|went|disappear\w*)\b.*/,
      'where is $1',
    )
    .replace(
      /^what happens (?:if|when) (?:i|you) (?:(?:click|press|tap|buy)(?: on)? (?:the |an? )?|get (?:the|an?) )(?!\d)(\w+).*/,
      'what does the $1 do',
    );
  // "whats the other button for"
  const [button, ...others] = [...page.matchAll(/<button\b[^<>]*>\s*(\w+)/gi)];
  const isButton = / button\b/.test(text) && others.length === 0;
  const what = (isButton && button?.[1]?.toLowerCase()) || DOES.exec(text)?.slice(1).find(Boolean);
  const deed = what && !/^why\b/.test(text) && deedOf(page, what);
  if (deed) return `“${what}” does this: ${deed}.`;
  return (
    asked(page, scripts, text) ??
    numberAsked(scripts, text) ??
    entryAsked(scripts, text) ??
    placeAsked(page, scripts, text) ??
    ((!AGAIN.test(text) || /^why\b/.test(text)) && ENDS.test(text) ? howItEnds(scripts) : null) ??
    helpFor(page, scripts, text) ??
    (PLAYS.test(text) ? howToPlay(page, scripts) : null)
  );
}

const ENDS =
  /\b(?:why|what happens|what makes|how|when|can|does|do) .*\b(?:die|lose|lost|dead|over|touch\w*|hits?|miss|end|finish|(?<=\b(?:it|game|this) )stops?|back to|restart|start over|begin)\b/;

/** What one does in many games, and not in all. */
const DEED =
  /^how (?:do|can|to) (?:i |we |you )?(shoot|fire|jump|fly|duck|fight|attack|climb|swim|throw|hide|dance|sprint|brake)\b/;

/** Each question with an answer of its own. */
const ASKED: [
  asks: RegExp,
  answer: (page: string, scripts: Scripts, text: string) => string | null,
][] = [
  [
    new RegExp(
      `^what (?:is|are) (?:that|the|this|those|these) (?:${Object.keys(COLORS).join('|')}) \\w+$`,
    ),
    whatIsThat,
  ],
  [/^(?:what|which) colou?r (?:is|are|am|does|do|has) (?:the |my )?(\w+)/, colorOf],
  // "i got 500 coins", and then "what do i do with them"
  [
    /^how (?:do|can) i spend (?:them|it|the \w+|my \w+)$|^what (?:do|can) i do with (?:them|it|all (?:that|this|my \w+)|(?:the|my) \w+)$/,
    (_, scripts) => (priceIn(scripts) ? 'You buy things with them.' : null),
  ],
  [DEED, howToDo],
  [
    /^what (?:is|are|do|does) (?:the |my )?\w+ (?:for|good for|do|doing)$|^(?:how (?:do|can) (?:i|we) use|what (?:can|do) (?:i|we) do with) (?:the |my )?\w+$|^why (?:do|should) (?:i|we) (?:need|get|collect|want)/,
    whatFor,
  ],
  [
    /^why .*\b(?:only|just)\b.*\b(?:lives|hearts)\b/,
    (_, scripts) => {
      const start = startOf(scripts, LIVES);
      return start ? `You begin with ${LIVES.said(start)}. Try “give me more lives”.` : null;
    },
  ],
  [
    /^why .*\b(?:costs?|price)\b|^(?:does|do|will) .*\bcosts? more\b/,
    (page, scripts) =>
      priceIn(scripts)
        ? `${priceGrows(page) ? 'The price goes up each time.' : `It costs ${priceIn(scripts)}.`} Try “make the upgrade cheaper”.`
        : null,
  ],
  [
    /^how much (?:is|does) it(?: cost)?(?: now)?$|^how much (?:is|are) (?:the|an?) (?:(?:next|first|new|other) )?\w+$|^how (?:do|can) (?:i|we) (?:buy|get) (?:the|an?) \w*upgrade|\b(?:how much|how many|what) .*\b(?:costs?|price|pay|(?:is|are|for) the \w*(?:upgrade|shop)\w*|to buy)\b/,
    (_, scripts, text) => {
      const price = priceIn(scripts, text);
      return price ? `It costs ${price} at first.` : null;
    },
  ],
  [
    /^what (?:is|are|does|do|means?) (?:the|that|those|this|these) (?:\w+ )?(?:numbers?|words?|letters)\b/,
    (page, scripts) => {
      const told = shownOn(page, scripts).matchAll(/(?<=["'`>] *)[A-Z][a-z]+(?: \w+)?(?=: )/g);
      const labels = [...new Set([...told].map(([label]) => `“${label}”`))];
      return labels.length > 0 ? `They show ${new Intl.ListFormat('en-GB').format(labels)}.` : null;
    },
  ],
  [
    /^why is (?:it|this|the game) called\b/,
    () => 'Whoever made it called it so. It can have another name: try “call it Star Hunt”.',
  ],
  [
    /^how many (?:\w+ )?did i \w+|\bsee (?:how many|the|my) .*\b(?:caught|points|score|coins|got|have)\b/,
    (_, scripts) =>
      countersIn(scripts, ['point']).length > 0
        ? 'The game counts that while you play: look at the top of it.'
        : null,
  ],
  [
    /\btimer? (?:is |runs )?(?:over|up|out|gone)\b/,
    (page) =>
      /<!-- Added: [^>]*\b(?:clock|seconds)\b/.test(page) ? 'Then the game is over.' : null,
  ],
  [
    /^how many (?:points?|coins) .*\bfor (?:an?|one|each|every|the) \w+/,
    (_, scripts) => {
      const [counter] = countersIn(scripts, ['point']);
      const many = counter?.by ? numberIn(counter.by.node)?.value : 1;
      return counter && many ? `You get ${many} each time.` : null;
    },
  ],
  [
    /^how many (\w+) (?:are there|are left|come|fall)\b/,
    (_, scripts, text) => {
      const noun = nounIn(`the ${text.split(' ')[2]}`);
      const thing = noun && thingIn(scripts, noun);
      return thing && scripts.comes.some(({ who }) => isSame(who, thing))
        ? 'New ones come all the time.'
        : null;
    },
  ],
  // Where nothing says so, nothing happens.
  [
    /^what (?:happens|do (?:i|we) get) (?:when|if|with|at|after|for) .*\b[1-9]\d+\b|^what (?:do|can|should) i do (?:when|after|if|with) .*\b(?:all|every\w*|enough)\b|^what (?:is|comes) (?:coming )?(?:next|after)\b/,
    howToWin,
  ],
  [
    /\bpaus(?:e|ed|ing)\b/,
    (page) =>
      /paus/i.test(page)
        ? null
        : 'One cannot pause it. Close the game, and it begins anew with ▶ Play.',
  ],
  [
    /\b(?:best|high(?:est)?) ?(?:score|points)\b|\brecord\b|\bmy best$/,
    (_, scripts) =>
      scripts.sets.some(({ name }) => /\b(?:best|high|record)\b/.test(name.join(' ')))
        ? 'The game shows it while you play.'
        : 'This game keeps no best score. But I can bring one in: try “show my best score”.',
  ],
  [
    /^what happens (?:if|when) (?:i|you) win$|^how (?:rich|high|far|many \w+) can (?:i|you|we) (?:get|go)\b|\bthe most (?:coins|points|money)\b/,
    howToWin,
  ],
  [
    /\b(?:can (?:i|you|we) win|way to win|how (?:many|much) .* (?:win|(?<!lives )need)|when (?:do|have) i w[io]n|did i win|is there (?:an|no) end(?! boss)|does (?:it|this|the game) (?:ever )?(?:end|stop|finish))\b/,
    howToWin,
  ],
  [
    /\bhow (?:to|(?:do|can) (?:i|you|we)) win\b/,
    (page, scripts, text) => {
      const told = helpFor(page, scripts, text) ?? howToWin(page, scripts, text);
      return told && !isOnlyKeys(told)
        ? told
        : (howToWin(page, scripts, text) ?? unknownWin(page, scripts));
    },
  ],
  [
    /\b(?:when|how|what) .*\b(?:get|earn|make|give\w*|collect|more) .*\b(?:points?|score|coins|money)\b|^why (?!.*\bsay).*\b(?:points?|score|coins|money)\b.*(?:\bnot?|nt)\b/,
    howToGain,
  ],
  [
    /^(?:who|what) am i\b(?! (?:supposed|meant|doing))/,
    (page, scripts) => {
      const hero = thingIn(scripts, nounIn('me')!)?.join(' ');
      return hero && hero !== 'player'
        ? `You are the ${hero}.`
        : colorOf(page, scripts, 'what colour am i');
    },
  ],
  [
    /^(?:how|where|can|do|does|did|is|will) .*\b(?:saved?|keep)\b.*\b(?:game|it|this|picture|drawing|score|points)$|^(?:is|are) (?:the |my )\w+ saved$|^how (?:do|can) (?:i|we) save$/,
    (page) =>
      `What you build is saved by itself. ${page.includes('localStorage') ? 'The game keeps some of what you do in it, too.' : 'What happens while you play is not kept.'}`,
  ],
  [
    /\b(?:two|2|both|more|how many) (?:people|players|kids|friends|of us) (?:can )?play\b|\bplay (?:it |this )?with (?:two|2|a friend|my)\b/,
    (page) => (/player ?(?:2|two)\b/i.test(page) ? null : ONE_PLAYER),
  ],
  [
    new RegExp(`^why (?:is|are) .*\\b(?:${Object.keys(COLORS).join('|')})$`),
    () =>
      'Whoever made it wanted it so. But I can change that: try “make the background green” or “make the text blue”.',
  ],
  [
    /^why .*\b(?:no|any) (?:sounds?|music)\b|^where .*\b(?:sounds?|music)\b|^why .*\b(?:silent|quiet)\b/,
    () => 'It was made without. But I can bring in music: try “add music”.',
  ],
  [
    /^what can (?:i|we) buy\b/,
    (page) => {
      const buttons = [...page.matchAll(/<button\b[^<>]*>\s*([^<>]*\d[^<>]*?)\s*<\/button/gi)];
      return buttons.length > 0
        ? `Look at the buttons: ${buttons.map(([, text]) => `“${text}”`).join(', ')}.`
        : null;
    },
  ],
  // "why is my guy a square"
  [
    /^why (?:is|am|are) (?:i|(?:my|the) \w+) (?:(?:an?|just|only) )+(?:square|box|circle|dot|block|rectangle)\b/,
    () => 'Whoever made it drew it so. But I can change that: try “i want to be a rocket”.',
  ],
  [
    /^(?:does|will|is) (?:the game|it) (?:ever )?(?:get|going to get|become) (?:harder|faster|more difficult)\b/,
    (page) =>
      /\b(?:speed|pace|level)\w*\b ?(?:[+*]=|\+\+)|getting faster/i.test(page)
        ? 'Yes, little by little.'
        : 'It goes on as it begins. But I can change that: try “every 10 points it should get faster”.',
  ],
  [
    /^who (?:made|wrote|built|invented|created|coded|programmed) |^(?:did|have) (?:you|he|she|my \w+|some(?:one|body)) (?:make|made|write|build|built) (?:this|it|the (?:game|page))\b/,
    () => 'Somebody else wrote it. I only change it for you.',
  ],
];

/** "what is that green square" */
function whatIsThat(page: string, scripts: Scripts, text: string): string | null {
  const [color, looks = ''] = text.split(/\W+/).slice(3);
  const thing = thingOfColor(page, scripts, COLORS[color!]!);
  const hero = thingIn(scripts, nounIn('me')!);
  if (!thing) return null;
  if (hero && isSame(hero, wordsIn(thing.word)))
    return `The ${color} ${looks} ${/s$/.test(looks) ? 'are' : 'is'} you.`;
  return /s$/.test(looks)
    ? `The ${color} ${looks} are the ${thing.word}s.`
    : `The ${color} ${looks} is the ${thing.word}.`;
}

/** `price *= 2` */
export const priceGrows = (page: string) =>
  /\b\w*(?:price|cost)\w*\b ?(?:[*+]=|= ?Math)/i.test(page.replace(ADDED, ''));

const priceIn = (scripts: Scripts, text = ''): number | undefined =>
  pricesOf(scripts, text.split(/\W+/).flatMap(wordsIn))[0]?.value;

/** "which colour is the worm" */
function colorOf(page: string, scripts: Scripts, text: string): string | null {
  const word = text.split(/\W+/).find((each, i) => i > 2 && !/^(?:the|my)$/.test(each)) ?? '';
  const noun = nounIn(word === 'i' ? 'me' : `the ${word}`);
  const thing = noun && thingIn(scripts, noun);
  const drawn = thing && drawingsOf(scripts, thing).find(({ how }) => how === 'fill');
  const color = drawn && shownColor(page, scripts, drawn);
  return color
    ? `${word === 'i' ? 'You are' : `The ${word} ${noun.isOne ? 'is' : 'are'}`} ${color}.`
    : null;
}

/** "how do i shoot", where one cannot. */
function howToDo(page: string, scripts: Scripts, text: string): string | null {
  const deed = DEED.exec(text)![1]!;
  const isKnown = new RegExp(
    /^(?:shoot|fire)$/.test(deed) ? 'shoot|fire|bullet|laser|missile' : deed,
    'i',
  );
  return isKnown.test(page.replace(ADDED, ''))
    ? null
    : `One cannot ${deed} in this game. ${howToSteer(page, scripts)}`.trim();
}

/** "what does the bomb do", where none is. */
function isAbsent(page: string, scripts: Scripts, text: string): string | null {
  const [, word = ''] = / (\w+) (?:do|doing)$/.exec(text) ?? [];
  const noun = nounIn(`the ${word}`);
  return noun && !noun.part && !thingIn(scripts, noun) && !page.toLowerCase().includes(oneOf(word))
    ? `I find no ${word} in this game.`
    : null;
}

/** "what are the points for": what the page does with them, besides counting. */
function whatFor(page: string, scripts: Scripts, text: string): string | null {
  const [counter] = countersIn(scripts, text.split(/\W+/).flatMap(wordsIn));
  if (!counter) return isAbsent(page, scripts, text);
  const [price] = numbersCalled(scripts, (name) => /^(?:price|cost)$/.test(name.at(-1) ?? ''));
  if (price) return 'You buy things with them.';
  const [goal] = numbersCalled(scripts, (name) => name.some((word) => GOAL.test(word)));
  if (goal) return `You win with ${goal.value}.`;
  const isAsked = scripts.reckons.some(({ name }) => isSame(name, counter.name));
  return isAsked
    ? 'They show how well you play.'
    : 'They only show how well you play. But I can change that: try “i win with 20 points”.';
}

const asked = (page: string, scripts: Scripts, text: string) =>
  ASKED.find(([asks]) => asks.test(text))?.[1](page, scripts, text) ?? null;

/** "You play with the mouse." says nothing of winning. */
const isOnlyKeys = (told: string) => /^You play with [^.]*\.$/.test(told);
const unknownWin = (page: string, scripts: Scripts) =>
  `One can win, but how I cannot see in its script. ${howToSteer(page, scripts)}`.trim();

function howToWin(page: string, scripts: Scripts, text: string): string | null {
  const [goal] = numbersCalled(scripts, (name) => name.some((word) => GOAL.test(word)));
  const many = goal?.value ?? OWN_GOAL.exec(page)?.[0];
  if (many) return `You win with ${many}.`;
  if (/\b(?:you (?:win|won|did it)|victory|congrat|well done|wins)\b/i.test(page))
    return /^(?:how|what|when|did)\b/.test(text) ? null : 'Yes!';
  const isCounted = countersIn(scripts, ['point']).length > 0;
  return `One plays on and on here.${isCounted ? ' But I can change that: try “i win with 20 points”.' : ''}`;
}

/** "You get points when a fruit touches you." */
function howToGain(page: string, scripts: Scripts): string | null {
  const hero = thingIn(scripts, nounIn('me')!) ?? [];
  const told = scripts.gains.flatMap(({ test, nameOf }) => {
    const axes = namesIn(test, nameOf).map((name) => name.at(-1));
    // Whoever is only further to the right has touched nothing.
    const isPast = axes.includes('x') && !axes.includes('y');
    return causesIn(test, hero, nameOf).map((each) =>
      isPast ? each.replace(/^you touch (?=an? )/, 'you get past ') : each,
    );
  });
  const list = new Intl.ListFormat('en-GB', { type: 'disjunction' });
  if (told.length > 0) return `You get points when ${list.format(new Set(told))}.`;
  return /^Click /.test(howToSteer(page, scripts)) ? howToSteer(page, scripts) : null;
}

const DOES =
  /^what(?: is|s) the (\w+)$|^what(?: is|s) an? (\w+)|\bwhat (?:does|do|is) (?:the |pressing |clicking )*(?:\w+ (?=\w+ button))?(\w+)(?: button| key)?s?(?: do| for| mean)\b/;

const PLAYS =
  /\b(?:how (?:do|can|to)|what (?:do|should|must) (?:i|you|we)|what am i|keys?|arrows?|press|controls?|for$|goal|rules|win|about)\b/;

/** All that its scripts tell of a game. */
export function allOf(page: string): string {
  const scripts = readScripts(page);
  if (!scripts) return '';
  const [gains, ends] = [howToGain(page, scripts), howItEnds(scripts)];
  // Who flies past a pipe gets a point, and who touches it loses: the same is asked for both.
  const isBoth = gains && ends?.includes(gains.replace(/.* when |\.$/g, ''));
  const told = [howToSteer(page, scripts), isBoth ? null : gains, ends];
  return [...new Set(told.filter(Boolean))].join(' ');
}

/** What its scripts tell, where its page tells nothing. */
function howToPlay(page: string, scripts: Scripts): string | null {
  return `${howToSteer(page, scripts)} ${howItEnds(scripts) ?? ''}`.trim() || null;
}

/** "You play with the arrow keys.", "Click the moles." */
function howToSteer(page: string, scripts: Scripts): string {
  // “Press Space to restart”
  const isToStart = /\bspace(?: ?bar)? to (?:re)?(?:start|play again)/i.test(page);
  const keys = keysIn(page).filter((key) => key !== 'Space' || !isToStart);
  const those = clickedIn(scripts).find(({ name }) => name.length === 1)?.name;
  if (keys.join() === 'the mouse' && those) {
    const word = scripts.declared.find(({ name }) => `${name}` === `${those}`)?.word ?? those[0]!;
    return `Click the ${wordsOf(word).replace(/^canvas$/, 'picture')}.`;
  }
  const list = new Intl.ListFormat('en-GB');
  return keys.length > 0 ? `You play with ${list.format(keys)}.` : '';
}

const wordsOf = (name: string) => name.replace(/(?<=[a-z])(?=[A-Z])/g, ' ').toLowerCase();

function numberAsked(scripts: Scripts, text: string): string | null {
  const startsWith = /\b(?:how many|do i have|are there)(?: any)? (?:lives|hearts)\b/.test(text)
    ? LIVES
    : /\bhow (?:long|much time|many seconds)\b/.test(text)
      ? TIME
      : null;
  const start = startsWith && startOf(scripts, startsWith);
  if (start) return `You have ${startsWith.said(start)}.`;
  const isCounted = scripts.sets.some(({ name }) =>
    name.some((word) => startsWith?.name.test(word)),
  );
  if (startsWith && !isCounted && /\b(?:i|we|it|game)\b/.test(text))
    return startsWith === TIME ? 'Play as long as you like: no clock runs.' : 'There are no lives.';
  const runsOut = /\b(?:no lives|lives are gone|no hearts)\b/.test(text)
    ? LIVES
    : /\btime (?:is |runs )?(?:over|up|out|gone)\b/.test(text)
      ? TIME
      : null;
  if (runsOut && startOf(scripts, runsOut)) return 'Then the game is over.';
  const words = text.split(/\W+/).flatMap(wordsIn);
  const isMine =
    /\b(?:how many|how much|how far|how high|what)\b.*\b(?:have|my|got|did i (?:get|come|go|jump|run))\b/.test(
      text,
    );
  if (isMine && countersIn(scripts, words).length > 0)
    return 'The game counts that while you play: look at the top of it.';
  const [level] = /\b(?:what|which) level\b/.test(text)
    ? numbersCalled(scripts, (name) => name.join() === 'level')
    : [];
  if (level) return `You begin in level ${level.value}.`;
  const [, many] = /\bhow many (\w+)/.exec(text) ?? [];
  const list = scripts.lists.find(
    ({ name, node }) => many && isSame(name, wordsIn(many)) && node.elements.length > 1,
  );
  return list ? `There are ${list.node.elements.length} ${many}.` : null;
}
const GOAL = /^(?:win|winning|goal|target)$/;

/** "what does the bakery do": `{ name: 'Bakery', cost: 100 }`. */
function entryAsked(scripts: Scripts, text: string): string | null {
  const entry = entryNamed(scripts, text.split(/\W+/).flatMap(wordsIn));
  const told = entry?.node.properties.flatMap((each) =>
    each.type === 'Property' && each.key.type === 'Identifier' && numberIn(each.value)?.value
      ? `${wordsOf(each.key.name)} ${numberIn(each.value)!.value}`
      : [],
  );
  return told?.length ? `This stands in the game: ${told.join(', ')}.` : null;
}

/** "where is the score", "is there a boss" */
function placeAsked(page: string, scripts: Scripts, text: string): string | null {
  const [, wanted] =
    /^(?:is|are) there (?:an? |any )?(?:(?:end|big|secret|final) (?=\w))?(\w+)/.exec(text) ?? [];
  const noun = wanted ? nounIn(wanted) : null;
  // `level = 1`, and nothing makes it two.
  const isOnlyOne =
    /^levels?$/.test(wanted ?? '') && !scripts.raises.some(({ name }) => name.includes('level'));
  if (noun)
    return thingIn(scripts, noun) && !isOnlyOne ? 'Yes.' : `I find no ${wanted} in this game.`;
  const [, sought] = WHERE.exec(text) ?? [];
  if (!sought) return null;
  const color = colorOf(page, scripts, `what colour is the ${sought}`);
  if (color) return color;
  const literals = scripts.texts.map(({ start, end }) => page.slice(start, end));
  const sign = [...literals, ...markupOf(page).split(/<[^<>]*>/)]
    .map((each) => each.replace(/['"`]/g, '').trim())
    .find((each) => new RegExp(`^${sought}\\b`, 'i').test(each) && /^[A-Z]/.test(each));
  return sign && sign.length < 40 ? `Look for “${sign}” while you play.` : null;
}
const WHERE = /\bwhere (?:is|are|can i (?:see|find)) (?:the |my )?(?:best |high )?(\w+)/;

/** What is asked before one loses, in words: "You lose a life when a rock touches you." */
function howItEnds(scripts: Scripts): string | null {
  const hero = thingIn(scripts, nounIn('me')!) ?? [];
  const told = (isLife: boolean) => [
    ...new Set(
      scripts.ends
        .filter((each) => each.isLife === isLife)
        .flatMap(({ test, nameOf }) => causesIn(test, hero, nameOf)),
    ),
  ];
  const [lives, ends] = [told(true), told(false)];
  const list = new Intl.ListFormat('en-GB', { type: 'disjunction' });
  if (lives.length > 0) return `You lose a life when ${list.format(lives)}.`;
  if (ends.length > 0) return `You lose when ${list.format(ends)}.`;
  return startOf(scripts, TIME) ? 'The game is over when the time is up.' : null;
}

const HITS = /^(?:is|check|has)?_?(?:hit|collid|collision|intersect|overlap|touch)/i;

type NameOf = (node: AnyNode) => Name;

function causesIn(test: AnyNode, hero: Name, nameOf: NameOf): string[] {
  if (test.type === 'LogicalExpression')
    return [...causesIn(test.left, hero, nameOf), ...causesIn(test.right, hero, nameOf)];
  const names = namesIn(test, nameOf);
  const others = names.filter((name) => name.length > 0 && !hero.includes(name[0]!));
  if (test.type === 'CallExpression') {
    const called = test.callee.type === 'MemberExpression' ? nameOf(test.callee).at(-1) : '';
    // `worm.some(…)`: its own parts.
    if (called === 'some')
      return [
        names[0]?.[0] === hero[0]
          ? 'you touch yourself'
          : `${an(others[0]?.[0] ?? 'thing')} touches you`,
      ];
    const isHit = test.callee.type === 'Identifier' && HITS.test(test.callee.name);
    const [other] = others.filter((name) => !HITS.test(name.join('')));
    return isHit && other ? [`${an(other[0]!)} touches you`] : [];
  }
  if (test.type !== 'BinaryExpression' || !/^(?:[<>]=?|===?)$/.test(test.operator)) return [];
  const placed = names.filter((name) => /^[xy]$/.test(name.at(-1)!));
  const whose = [...new Set(placed.map(([first]) => first!))].filter(
    (word) => !/^[xy]$/.test(word),
  );
  const other = whose.find((word) => !hero.includes(word) && word !== 'head');
  // One stands on the ground, and falls out of the picture.
  if (/^(?:ground|floor)$/.test(other ?? '')) return [];
  if (/^(?:camera|canvas|stage|screen|view)$/.test(other ?? '')) return ['you touch the edge'];
  if (!other) return placed.length > 0 ? ['you touch the edge'] : [];
  return whose.length > 1 ? [`you touch ${an(other)}`] : [`${an(other)} gets past you`];
}

export function namesIn(node: AnyNode, nameOf: NameOf): Name[] {
  const name = nameOf(node);
  if (name.length > 0) return [name];
  return Object.values(node)
    .flat()
    .flatMap((child) => (typeof child?.type === 'string' ? namesIn(child, nameOf) : []));
}

const AGAIN = /\b(?:restart\w*|replay|again|go on|continue|start over|begin anew)\b/;

/** What the page itself says of it: "Press SPACE or the up arrow to jump". */
function helpFor(page: string, scripts: Scripts, text: string): string | null {
  const written = markupOf(page)
    .replace(/<(title|h1|button)\b[\s\S]*?<\/\1/gi, '')
    .replace(/<\/?(?:b|i|strong|em|kbd|span|a)\b[^<>]*>/gi, '')
    .split(/<[^<>]*>|\n/);
  const said = scripts.texts.map(({ start, end }) =>
    page.slice(start, end).replace(/<[^<>]*>/g, ' '),
  );
  const shown = [...written, ...said]
    .flatMap((each) => each.split(/(?<=[.!?]) /))
    .map((each) => each.replace(/&nbsp;/g, ' ').replace(/^['"`\s]+|['"`\s]+$/g, ''));
  const isHelp = (each: string) =>
    HELPS.test(each) &&
    // “The computer wins!”, “Game Over: Green Wins”
    !/\bwins?\b[.!]?$|game over/i.test(each) &&
    !/: ?\d*$/.test(each) &&
    each.split(' ').length > 2 &&
    each.length < 200 &&
    !/[{}=;<>]/.test(each);
  const helps = [...new Set(shown)].filter(isHelp);
  const asked = text.split(/\W+/).filter((word) => word.length > 3 && !SAYS_NOTHING.test(word));
  const isAgain = AGAIN.test(text);
  const about = helps.filter((each) =>
    isAgain
      ? AGAIN.test(each.toLowerCase())
      : !AGAIN.test(each.toLowerCase()) &&
        asked.some((word) => new RegExp(`\\b${word}`, 'i').test(each)),
  );
  // How it begins anew helps nobody who plays.
  const others =
    isAgain || !PLAYS.test(text)
      ? []
      : helps.filter((each) => !AGAIN.test(each.toLowerCase()) && !/\bpause\b/i.test(each));
  const told = (about.length > 0 ? about : others).slice(0, 3);
  const isTold = told.some((each) => /arrow|wasd|key|mouse|click|press|space|tap/i.test(each));
  const keys =
    about.length === 0 && !isTold && PLAYS.test(text) ? `${howToSteer(page, scripts)} ` : '';
  if (told.length > 0)
    return `${keys}The game says ${told.map((each) => `“${each}”`).join(' and ')}`.trim();
  return isAgain ? 'Close the game and press ▶ Play: then it begins anew.' : null;
}

const SAYS_NOTHING = /^(?:what|does|have|this|game|when|with|happens|keys?|press|where|your)$/;
