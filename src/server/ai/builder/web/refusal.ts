import type { Turn } from '../conversation';
import { meantBy } from '../meanings';
import { oneOf } from '../replies/examples';
import { notDone } from '../replies/refusal';
import { an, WHO_I_AM } from '../replies/talk';
import { ideaIn } from '../wish';
import { heardIn } from '../wish/asks';
import { COLORS } from '../words/colors';
import { type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { ADDED, isEmpty } from './add-ons';
import { drawingsOf } from './drawings';
import { picturesOf } from './emojis';
import { MANY } from './growth';
import { readScripts } from './read-scripts';
import { isSame } from './script-facts';
import { styledIn } from './styles';
import { thingIn } from './things';

const GAMES = [
  'a game where a cat collects stars',
  'a car race',
  'a game where a robot shoots monsters',
];

/** "every 10 points it should get faster": only a part of it would be another wish. */
const RULE = new RegExp(
  `^(?!.*\\bwin)(?:.*\\b)?(?:(?:every|each) ${MANY}|(?:after(?: every)?|at|when (?:i|you|we) (?:have|get|got|reach)) ${MANY} (?:points|coins|clicks|stars|seconds|minutes))\\b`,
);
/** "dont let me die at the wall": an easier game would still end there. */
const NO_END =
  /\b(?:dont|not|never|cant) (?:let )?(?:them|it|him|the \w+) (?:to )?(?:hurt|hit|kill) me\b|\b(?:\w+nt|not|never|no|without)\b.*\b(?:die|dying|dead|lose|losing|game over|killed)\b.*\b(?:at|if|in|on|by|from|when(?:ever)?|against|touch\w*)\b|\b(?:play|live|go on) forever\b|\b(?:never|not|cant|cannot) (?:dies?|loses?|be killed)\b/;
/** "can the worm go through the walls", "it should go on when i hit the wall" */
const NO_WALLS =
  /\bno (?:\w+ )?walls?\b|\boff (?:the )?walls?\b|\bwalls? (?:are|is) \w+$|\bother side\b|\b(?:dont|not) (?:want to )?lose (?:my|the|all) \w+$|\bwalls? (?:not|dont|shouldnt|should not) |\b(?:remove|delete) (?:the )?walls?\b|\bthrough (?:the |my )?walls?\b|\bgo on (?:when|if|after) i (?:hit|touch|crash|die|lose)\b/;
/** "a mean monster steals the candy" wants none to fall from the sky, and nobody to become one. */
const STORY =
  /^(?:can |could )?(?:an?|some) (?:\w+ ){1,3}(?:steals?|eats?|chases?|takes?|attacks?|follows?|hunts?) (?:the|my|me|it|him|her|all)\b/;
/** "add an evil apple" wants no more of the others. */
const SPECIAL =
  /^(?:(?:please|can you|add|put|make|i want|i need|can there be|there should be|sometimes) )*(?:an?|some) (?:bad|evil|poison\w*|rotten|magic|special|bonus|mean|secret) \w+/;
/** "more kinds of fruit" */
export const KINDS =
  /\b(?:kinds?|types?|sorts?) of\b|\ball (?:look )?the same\b|\bbe mixed\b|\bdifferent (?!colou?rs?|sizes?|words?|letters?|keys?|numbers?)\w+s$/;
/** "he wants the cat to get bigger every time" */
const GROWS =
  /\b(?:bigg|small|long|short)er (?:every|each|when|whenever|if) (?:time|click|it|he|she|you|i|the)\b/;
/** "the lives should be shown as hearts", "hearts that give you a life back" */
const SHOWN_AS =
  /\b(?:life|health|energy|power|progress) ?bar\b|\b(?:shown|displayed|written) as\b|\bhearts? (?:(?:com|fall)ing (?:down )?)?(?:you can |i can |to |that |which ).*\b(?:life|lives)\b/;
/** "make it that flowers are good": what one may touch is a rule of the game. */
const IS_GOOD =
  /^(?!.*\b(?:game|it|that|this) (?:is|are)\b)(?:(?:then|and|make|it|so|that|the) )*\w+ (?:(?:should|must|can) be|are) (?:good|bad|dangerous|safe|poisonous|friendly|deadly)$/;
/** "they are all the same size" */
export const ALIKE = /\ball (?:look )?the same (?:size|speed)\b/;
/** "make some fruits golden": only all of them can be changed. */
const SOME = new RegExp(
  `^(?:(?:can|could|make|turn|let|and|also) )*(?:some|one|half|a few)(?<!\\b(?:one|half|a few)(?! of)) (?:of them |(?:of the )?\\w+ )(?:(?:(?:should|could|can|to) )?be(?:come)? |(?:in)?to |(?=(?:${Object.keys(COLORS).join('|')}|golden|\\w+er)(?: and\\b|$)))`,
);
/** "make it longer" is about a level of our own games; here somebody would grow. */
export const OF_LEVEL = /^make it (?:long|short)er$/;
/** "a dog that eats the apples", "rocks in the way": what this builder adds falls over the page, and has no part in its game. */
export const TAKES_PART =
  /\b(?:(?:that|which|who|and (?:he|she|it|they)) (?!falls?\b|(?:i|you) can\b)|(?:i|you|we) (?:have to|must|should) (?!(?:catch|click|collect|find|get|pop|tap)\b)|to (?:eat|avoid|dodge|shoot|fight|help|touch|win)\b|for (?:\d|an?\b|the\b)|(?:in|on|at|next|beside|behind|under|above|below|over|near|around|between) (?!(?:the |my |this )?(?:game|page|screen|sky|it|here|everywhere|once|same time)\b))/;

const GIVES =
  '(?:gives?|takes?|steals?|hurts?|kills?|saves?|heals?) (?:(?:me|you|us|him|her|it|an?|the|all|your|my|one|extra|more)\\b|\\d)';
const NOT_TO_TOUCH =
  '(?:you|i|we) (?:cant|must not|mustnt|should not|shouldnt|may not|are not allowed to) |to (?:avoid|dodge|run from)\\b';
/** Who is to come, and what he is to do in the game: "a star that gives me a life", "rocks you cant touch". */
const HAS_PART = new RegExp(
  `^(?:(?:please|can|could|you|and|also|now|i want|i need|add|put|make|there|be|should|have|with) )*(?:(?:an?|some|\\d+|more) )?((?!the|my\\b)(?:\\w+ )??\\w+) (?:(?:that|which|who|and) (?:(?:it|they|he|she) )?)?(?:${GIVES}|${NOT_TO_TOUCH})`,
);

/** What would only be done in part, or not as it was meant. */
export const isNewRule = (text: string, page: string) =>
  [RULE, GROWS, SHOWN_AS, NO_END, NO_WALLS, STORY, SPECIAL, KINDS, SOME, IS_GOOD, NEW_BUTTON].some(
    (asks) => asks.test(text),
  ) || bringsStranger(page, text);

/** Whoever is new falls over the page, and has no part in its game. */
function bringsStranger(page: string, text: string): boolean {
  const noun = isEmpty(page) ? null : nounIn(HAS_PART.exec(text)?.[1] ?? '');
  const scripts = readScripts(page);
  return (
    noun !== null &&
    picturesOf(noun).length > 0 &&
    !(scripts && thingIn(scripts, noun)) &&
    !styledIn(page, noun)
  );
}

/** "what can i change here" */
export const ASKS_WHAT =
  /^(?:so |and |but )?what (?:else |all )?(?:can|could|should) (?:i|we|you) (?:\w+ )?(?:change|do|add|make|put)\b(?!.* (?:when|if|with|to|against|about)\b)|^(?:(?:hi|hey|hello|please)\W+)*(?:can|could) you help(?: me| us)?(?: please)?\W*$/i;

/** "make a second button that gives me 100 coins": each click is to bring no more. */
const NEW_BUTTON =
  /\b(?:an?|another|second|new|more) (?:\w+ )?buttons? (?:that|which|where|to)\b(?!.*\b(?:again|anew|restarts?|new game)\b)/;

const NO_DEEDS = 'I cannot teach anybody new deeds in this game';
const NO_RULES = 'New rules are too hard for me in a game that somebody else wrote';

/** What cannot be done to a game that somebody else wrote, and what comes near it. */
const REASONS: [asks: RegExp, why: string, instead?: string[]][] = [
  [
    /\b(?:memory|quiz|puzzle|chess|game (?:where|with|about|like)|(?:it|be|into) an? \w+ game)\b/,
    'I cannot make such a game here',
    GAMES,
  ],
  [
    RULE,
    'I cannot bring in what happens only after so many points or so much time',
    ['make it faster'],
  ],
  [SPECIAL, 'Whoever comes to this game does nothing special'],
  [IS_GOOD, 'Whom one may touch is fixed in this game'],
  [SOME, 'I can only change all of them at once'],
  [ALIKE, 'I can only change all of them at once'],
  [KINDS, 'I do not know which ones', ['also bananas', 'also unicorns']],
  [
    /\b(?:choose|pick) (?!up\b).*\b(?:before|when|while|start)\b|\b(?:let (?:me|us|people)|i want to|can i) (?:choose|pick) (?!up\b)/,
    'I can bring nothing to choose into this game',
  ],
  [/\bpause\b/, 'I cannot make this game wait'],
  [
    /\b(?:i|me|the \w+|my \w+|it) (?:\w+ )*(?:on|at|in|to) the (?:top|bottom|left|right|side|corner|middle)\b/,
    'Where everything stands is fixed in this game',
  ],
  [/\bprint(?:ed|er)?\b/, 'I cannot print'],
  [/\bto win$/, 'How one wins is fixed in this game', ['i win with 20 points', 'make it easier']],
  [
    /^(?:remove|no|without|delete) (?:the |my |any )?(?:lives|hearts)\b/,
    'How one loses is fixed in this game',
    ['give me 20 lives'],
  ],
  [NO_END, 'How one loses is fixed in this game', ['give me 20 lives', 'make it easier']],
  [NO_WALLS, 'How one loses is fixed in this game', ['give me 20 lives', 'make it easier']],
  [
    /\b(?:sounds?|noises?|bark|meow|miaow|miau|roar|squeaks?|crunch|splash|bang|boing|beep|boom|pop|music when|(?:can|should|to|make|let)\b.* (?:say|talk|speak))\b/,
    'I cannot bring sounds, voices or new words into this game, only music',
    ['add music'],
  ],
  [
    /\b(?:buy|sell)\b|\bfor \d+ (?:coins|money|dollars|gold)\b|\b(?:coins|money|dollars|gold|points) for (?:the|an?|another)\b/,
    'I cannot bring anything new to buy into this game',
    ['make the upgrade cheaper', 'i want 5 coins when i click'],
  ],
  [
    /\b(?:saving|saved?(?! (?:the (?!game|score|points)|him|her|them|people|animals))|keep my|gone when|still there|next time|tomorrow|close it)\b/,
    'This game begins anew each time, and I cannot make it remember',
  ],
  [
    /\b(?:keep |always )?(?:chang(?:e|es|ing)|blink\w*|flash\w*) (?:its |the |all )?colou?rs?\b(?! (?:to|of))/,
    'Nothing in this game changes its colour by itself',
    ['make the background blue'],
  ],
  [
    /\b(?:too|so) (?:red|orange|yellow|green|blue|purple|pink|brown|black|white|gr[ae]y)\b|\b(?:choose|pick|change|another|different|other|new|wrong|nicer?|prettier|better) (?:\w+ )?colou?rs?\b|\b(?:dont like|dont want|hate|not|no) (?:(?:the|it|that) )?(?:colou?r )?(?:red|orange|yellow|green|blue|purple|pink|brown|black|white|gr[ae]y)\b|\bhurts? (?:my|her|his) eyes\b|\bcolou?rs? (?:is|are) (?:so |too |very )?\w+$|\b(?:red|orange|yellow|green|blue|purple|pink|brown|black|white|gr[ae]y)\b.*\b(?:ugly|boring|bad|horrible|scary|too (?:much|bright|dark)|hurts?|for (?:babies|girls|boys|kids))\b/,
    'I do not know which colour it shall have',
    ['make the background blue', 'make the background green'],
  ],
  [
    /\b(?:rainbow|colou?rful)\b/,
    'I can give each thing only one colour here',
    ['make the background pink'],
  ],
  [
    /\b(?:field|board|map|area|screen|arena|grid|room) is (?:too|so) (?:small|big|little|tiny|huge)\b|\b(?:field|board|place|world|map|area|screen|arena|grid|room|space) (?:\w+ )?(?:bigger|smaller|wider|longer|larger|huge)\b|\b(?:bigger|smaller|wider|larger|huge|more) (?:field|board|place|world|map|area|screen|arena|grid|room|space)\b/,
    'How much room there is to play is fixed in this game',
  ],
  [
    /\bby (?:it|them)sel(?:f|ves)\b|\bon (?:its|their) own\b/,
    'I cannot make anything go on by itself here',
  ],
  [
    /^(?!.*\b(?:score|points|coins|money|price|numbers?)\b).*\b(?:go|move|walk|fly|drive|run|steer)\b.*\b(?:left|right|up|down|backwards?|sideways)\b(?! (?:by )?\d)/,
    'Which ways one can go is fixed in this game',
  ],
  [
    /\bbuttons? (?:\w+ )?(?:bigger|smaller)\b|\b(?:bigger|smaller) buttons?\b/,
    'The buttons of this game keep their size',
    ['make the buttons blue'],
  ],
  [
    /\b(?:an?|another|more|new|second|add)\b.* buttons?\b/,
    'I can make only one button, which begins the game anew',
    ['add a restart button'],
  ],
  [/\brestart|\bstart again/, 'I cannot change how it begins anew', ['add a restart button']],
  [
    /\bname\b|^(?:please )?call (?:him|her|it|the|my)\b/,
    'Only the game itself can have another name here',
    ['call it Star Hunt'],
  ],
  [
    /^(?!(?:the|my) (?:text|words) (?:is|are)\b).*\b(?:write|text|words?)\b(?! an? )/,
    'I can only change words that the game says already',
  ],
  [
    /\b(?:shoot|fight|shields?|power ?ups?|boss|weapons?|guns?|swords?|fly|swim|climb|explosions?|explode)\b/,
    NO_DEEDS,
  ],
  [
    /\b(?:should|add|put|make|build|want|need|with|more)\b.*\bwalls?\b/,
    'I cannot build anything new into this game',
  ],
  [
    /\blevels?\b|\b(?:another|next|new) (?:maze|map|race|track)\b/,
    'I cannot write new levels',
    ['make it harder', 'make it faster'],
  ],
  [/\bquestions?\b|\banswers?\b/, 'I cannot think of questions and answers for this game'],
  [
    /\b(?:have|has|wear|wears|give|add|put|with|gets?|needs?)\b.*\b(?:hat|eyes?|legs?|arms?|face|crown|hair|clothes|mouth|ears?|cape|glasses|dress|wings)\b/,
    'I cannot dress anybody in this game',
  ],
];

/** What is to happen now and then, or by somebody: a new rule, unless one knows better. */
const HAPPENS =
  /\b(?:when|whenever|if|after|until|every time|who|that (?:gives?|makes?|you|can|i|takes?|clicks?|hurts?)|shouldnt|(?<!^i |\bi )cant|doesnt|can (?:i|he|she|it|we) (?!be\b|have\b))\b/;

/** What is asked for, where the wish for more of it finds none. */
const ABSENT: [asks: RegExp, more: string, why: string][] = [
  [/\b(?:more|less) time\b/, 'more time', 'I find no clock in this game'],
  [
    /^(?!.*\b(?:when|if)\b)(?:.*(?<!\b(?:be|into|like|to)) )?(?:life|lives|hearts|tries|chances?)\b/,
    'more lives',
    'I find no lives in this game',
  ],
];

/** The same where no word says it, but others have said the like. */
const MATTERS: Record<string, string> = {
  'cannot: rules': NO_RULES,
  'cannot: points': 'How one gets points I can only change for all at once',
  'cannot: physics': 'How things move and fall is fixed in this game',
  'cannot: moves': NO_DEEDS,
  'cannot: powers': NO_DEEDS,
  'cannot: traps': 'I cannot build anything new into this game',
  'cannot: build': 'I cannot build anything new into this game',
  'cannot: inside': 'I cannot build anything new into this game',
  'cannot: places': 'Where everything stands is fixed in this game',
  'cannot: money': 'I cannot bring anything new to buy into this game',
  'cannot: parts': 'I can only change all of somebody, and no part',
  'cannot: text': 'I can only change words that the game says already',
  'cannot: story': 'I cannot bring a story into this game',
  'cannot: online': 'Only those at this computer can play together',
};

/** Who shall do something would only fall over the page, and "make it night" is a guess at best. */
const HELPS =
  /^(?!.* who )(?:make (?!it (?!easier|harder|faster|slower))|add |more |fewer |remove )/;

/** What is known to be impossible in any page; a rule may be there already. */
export function reasonFor(wish: string): string | undefined {
  const [, why, [instead] = []] = REASONS.find(([asks]) => asks.test(plain(wish))) ?? [];
  return why && `${why}.${instead ? ` Try “${instead}”.` : ''}`;
}

/** Who shall be otherwise, without a word of how. */
const OF_ANOTHER_KIND = [
  /^(?:the|my) (\w+) (?:is|are|looks?) (?:so |too |very )?(?:scary|ugly|mean|weird|annoying|bad|stupid|evil|creepy|silly|boring)$/,
  /^(?:the|my) (\w+) (?:should|could) be (?:fancy|cool(?:er)?|nicer?|better|prett(?:y|ier)|different|beautiful|cuter?)$/,
  /^(?:please )?(?:change (?:the|my)|(?:i want|can i have|give me) an? (?:different|other|new|nicer|better)) (\w+)(?: (?:it|they) .*)?$/,
  /^(?:please )?change (?:the )?colou?r of (?:the|my) (\w+)$/,
  /^(?:the|my) (\w+) (?:needs|should (?:have|get)) (?:an?|another) (?:(?:new|different|other|nicer?) )?colou?r$/,
  /^(?:can you |please )*make (?:the|my) (\w+) (?:look )?(?:fancy|pretty|nicer?|cool(?:er)?|beautiful|better|cuter?)$/,
  // "could there be a calmer background"
  /\ban? (?:calmer|nicer|better|prettier|different|cooler|softer|other) (background|sky)\b/,
  // "no i mean the upgrade button", "i dont like how the letters look"
  /^(?:no |i (?:hate|dont like) )?(?:how )?(?:the|this|that) ((?!is\b|was\b|one\b|are\b)\w+(?: button)?)(?: looks?)?$/,
];
/** "can i be on the top instead" */
const AT_A_PLACE = /\b(?:on|at|in|to) the (?:other |top|bottom|left|right|side|corner|middle)\b/;

/** Why nothing was changed, and what can be done instead, first of all with whom the wish names. */
export function cannotChangePage(
  page: string,
  { wish, earlier }: Pick<Turn, 'wish' | 'earlier'>,
  ideas: string[],
  works: (wish: string) => boolean,
): string {
  const text = plain(wish);
  const who = OF_ANOTHER_KIND.map((way) => way.exec(text)?.[1]).find(Boolean);
  const others = [
    `make the ${who} pink`,
    `make the ${who} green`,
    `make the ${who} smaller`,
    `fewer ${who?.replace(/s?$/, 's')}`,
    `turn the ${who} into a cat`,
  ];
  const better = who && !/^colou?rs?$/.test(who) ? others.filter(works) : [];
  if (better.length > 0) return `How should the ${who} be? Try ${oneOf(better)}.`;
  if (isEmpty(page)) return cannotOnBlank(page, wish, works);
  // "i want to be a dinosaur", of whoever is one
  const [being] = heardIn(text).flatMap(({ asks }) =>
    asks.flatMap((ask) =>
      ask.act === 'be' || (ask.act === 'add' && ask.what.isOne && !ask.adds) ? ask.what : [],
    ),
  );
  const scripts = readScripts(page);
  const [hero, same] = [nounIn('me'), being].map(
    (noun) => scripts && noun && thingIn(scripts, noun),
  );
  if (being && hero && same && isSame(hero, same)) return `You are ${an(being.word)} already.`;
  const missing = absentFrom(page, text);
  if (missing) {
    const comes = /^more\b/.test(text) && works(`add ${missing}`);
    const help = comes ? `Try “add ${missing}”.` : whatChanges(ideas, works);
    return `I find no ${missing} in this game, so I changed nothing. ${help}`;
  }
  const newcomers = TAKES_PART.test(text) || HAS_PART.test(text) ? newcomersIn(text) : [];
  const { matter, maybe, ideas: likely } = meantBy(wish, null, works);
  const unknown =
    newcomers.length > 0
      ? 'What I add to this page takes no part in its game'
      : (MATTERS[matter ?? maybe ?? ''] ??
        (takesOut(text)
          ? 'What belongs to this game I cannot take out'
          : HAPPENS.test(text) && !/^I do not know how/.test(notDone(wish))
            ? NO_RULES
            : notDone(wish)));
  const absent = ABSENT.find(([asks, more]) => asks.test(text) && !works(more))?.[2];
  const [, why = unknown, instead = []] = absent
    ? [null, absent, ['make it slower']]
    : (REASONS.find(([asks, each]) => asks.test(text) || each === unknown) ?? []);
  const stranger = strangerIn(text);
  if (stranger && !AT_A_PLACE.test(text))
    return `I have no picture of “${stranger}”, so I changed nothing. ${WHO_I_AM} I know most animals, food and toys.`;
  const all = [
    ...instead,
    ...likely.filter((idea) => HELPS.test(idea) && !OF_LEVEL.test(idea)),
    ...newcomers.map((name) => `add ${name}`),
  ];
  // Whoever does not like the blue gets no more of it.
  const isNew = (idea: string) => {
    const color = idea.split(' ').at(-1)!;
    return !COLORS[color] || !text.includes(color);
  };
  const near = [...new Set(all)].filter((idea) => isNew(idea) && works(idea)).slice(0, 3);
  const help =
    near.length > 0
      ? `Try ${oneOf(near)}.`
      : (withThose(page, text, earlier, works) ?? whatChanges(ideas, works));
  return `${why}, so I changed nothing. ${WHO_I_AM} ${help}`.trim();
}

/** "make it easier", where nobody plays */
const OF_A_GAME =
  /\b(?:easier|harder|faster|slower|levels?|lives|score|points|player|enem(?:y|ies)|game|lost|lose|win|won|play)\b/;
/** A page on which there is no game yet. What is suggested has to do with whom the wish names. */
function cannotOnBlank(page: string, wish: string, works: (wish: string) => boolean): string {
  const text = plain(wish);
  const { matter, maybe } = meantBy(wish, null, works);
  // "add one more joke"
  const isText = /text|story/.test(matter ?? maybe ?? '') || /\b(?:jokes?|riddles?)\b/.test(text);
  // "can you hide the answer" asks for no other one.
  const isOfText = /\b(?:hide|show)\b.*\banswers?\b/.test(text);
  const reason = isOfText ? undefined : reasonFor(wish)?.replace(/\..*/, '');
  const known = isText
    ? 'I cannot think of texts, and only write what you tell me'
    : // Where nobody plays, nobody loses.
      /^(?:How one|Whoever comes|Only the game)/.test(reason ?? '')
      ? undefined
      : reason?.replace(/(this) game/i, '$1 page');
  const unknown = OF_A_GAME.test(text)
    ? 'There is no game on this page yet that I could change'
    : notDone(wish);
  // "let me play with him", beside a picture of a dog
  const added = [...page.matchAll(ADDED)].flatMap(
    ([, about]) => /(.*) in the background$/.exec(about ?? '')?.[1] ?? [],
  );
  const told = [text, ...added].join(', ');
  const { creature, item } = ideaIn(told).named.find((noun) => picturesOf(noun).length > 0) ?? {};
  const ideas = [
    'write hello',
    `put ${an((creature ?? item)?.name ?? 'dog')} in the background`,
    gamesWith(told)[0] ?? GAMES[0]!,
  ];
  // "how do i delete a line"
  const asked = /^how (?:do|can) i ((?:delete|remove|write|change|put|add|make) .+?)\W*$/i.exec(
    wish,
  )?.[1];
  if (asked && works(asked)) return `Just say “${asked}”, and I do it.`;
  const why = `${known ?? unknown}, so I changed nothing. ${WHO_I_AM}`;
  return `${ASKS_WHAT.test(wish) ? '' : why} Here I can write, put pictures and make a game: try ${oneOf(ideas.filter(works))}.`.trim();
}

/** "delete the upgrade" */
const takesOut = (text: string) =>
  /^(?:remove|delete|take|get rid)\b/.test(text) &&
  heardIn(text).some(({ asks }) => asks.some((ask) => ask.act === 'remove' && ask.what.isThe));

/** "he loves carrots", on a page without a game: he could collect them in one. */
function gamesWith(text: string): string[] {
  const { named } = ideaIn(text);
  const who = named.find(({ creature }) => creature)?.creature?.name;
  const what = named.find(({ item, creature }) => item && !creature)?.item?.plural;
  return who || what ? [`a game where ${an(who ?? 'cat')} collects ${what ?? 'stars'}`] : [];
}

/** "take the stones away", where none are. */
export function absentFrom(page: string, text: string): string | undefined {
  const scripts = readScripts(page);
  const spokenOf = heardIn(text)
    .flatMap(({ asks }) => asks)
    .flatMap((ask) =>
      'what' in ask &&
      (/^(?:remove|dislike|grade|paint|swap)$/.test(ask.act) ||
        (ask.act === 'add' && ask.what.amount))
        ? (ask.what ?? [])
        : [],
    );
  const absent = spokenOf.find(
    (noun) =>
      (noun.part
        ? /^(?:snow|rain|music)$/.test(noun.part)
        : noun.creature || noun.item || noun.danger || picturesOf(noun).length > 0) &&
      !noun.isMine &&
      !page.toLowerCase().includes(noun.word.replace(/s$/, '')) &&
      !picturesOf(noun).some((each) => page.includes(each)) &&
      !(scripts && thingIn(scripts, noun)) &&
      !styledIn(page, noun),
  );
  return absent?.word;
}

/** What can be changed in nearly every game, and how to see whether it can in this one. */
const CHANGES: Record<string, string> = {
  'make it slower': 'how fast it goes',
  'more lives': 'how many lives you have',
  'more time': 'how much time you have',
  'make the background pink': 'the background',
  'make the text bigger': 'the letters',
};

/** "Here I can change the worm, the apple, how fast it goes and the background." */
export function whatChanges(ideas: string[], works: (wish: string) => boolean): string {
  const things = ideas
    .filter(works)
    .flatMap((idea) => /^make (the \w+) (?:bigger|faster|blue)$/.exec(idea)?.[1] ?? []);
  const others = Object.keys(CHANGES).filter(works);
  const all = new Set([...things, ...others.map((each) => CHANGES[each]!)]);
  return all.size > 0 ? `Here I can change ${new Intl.ListFormat('en-GB').format(all)}.` : '';
}

/** "put a cow next to the basket": "a cow". */
const newcomersIn = (text: string) =>
  heardIn(text)
    .flatMap(({ asks }) => asks)
    .flatMap((ask) => {
      const what = ask.act === 'add' && !ask.what.isThe && picturesOf(ask.what).length > 0;
      return what ? (ask.what.isOne ? an(ask.what.word) : ask.what.word) : [];
    });

/** "the apples should bounce": what can be done with the apples. */
function withThose(
  page: string,
  text: string,
  earlier: string,
  works: (wish: string) => boolean,
): string | undefined {
  const nouns = text
    .split(/\W+/)
    .flatMap((word) => (word.length > 2 ? (nounIn(`the ${word}`) ?? []) : []));
  const scripts = readScripts(page);
  const isDrawn = (noun: Noun) => {
    const thing = scripts && thingIn(scripts, noun);
    return (thing && drawingsOf(scripts, thing).length > 0) || styledIn(page, noun) !== null;
  };
  const isSeen = (noun: Noun) => LETTERS.test(noun.word) || (!noun.part && isDrawn(noun));
  // "and they should spin"
  const before = /\b(?:he|she|it|they|him|her|them)\b/.test(text) ? ideaIn(earlier).named : [];
  // "can he smile" is about no strawberry.
  const isHe = /\b(?:he|she|him|her)\b/.test(text);
  const [hero] = (isHe && scripts && thingIn(scripts, nounIn('me')!)) || [];
  const who =
    nouns.find(isSeen) ??
    before.findLast((noun) => isSeen(noun) && (!hero || noun.creature !== null)) ??
    (hero ? nounIn(`the ${hero}`) : null);
  if (!who) return undefined;
  const other = page.includes('🐱') || who.word === 'cat' ? 'dog' : 'cat';
  const hows = LETTERS.test(who.word) ? ['bigger', 'blue'] : ['bigger', 'faster', 'blue'];
  const ways = hows.map((how) => `make the ${who.word} ${how}`);
  if (!ways.some(works)) return undefined;
  if (!LETTERS.test(who.word))
    ways.push(`turn the ${who.word} into ${who.isOne ? an(other) : `${other}s`}`);
  const near = ways.filter(works).slice(0, 3);
  return `But I can change the ${who.word}: try ${oneOf(near)}.`;
}
const LETTERS = /^(?:letters|text|writing|score|background|buttons?)$/;

/** "make the rocks snowballs": what somebody shall become, and no picture shows. */
function strangerIn(text: string): string | undefined {
  const asked = heardIn(text)
    .flatMap(({ asks }) => asks)
    .flatMap((ask) => (ask.act === 'swap' ? ask.into : ask.act === 'be' ? ask.what : []));
  const others = asked.length > 0 ? asked : [nounIn(SHALL_BE.exec(text)?.[1] ?? '') ?? []].flat();
  return others.find((noun) => !noun.part && !noun.world && picturesOf(noun).length === 0)?.word;
}

const SHALL_BE =
  /^(?:the|my) \w+ should be (?:an? )?(?!more|less|able|different|all|called|named|in\b|on\b|\w+er\b)(\w+ \w+|\w+s)$/;
