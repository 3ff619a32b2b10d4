import type { Engine } from './follows';
import type { Settings } from './settings';
import { an, counted, goalOf, NOTHING_CHANGED, ONE_PLAYER, those, UNDO } from './talk';
import { COLORS } from './words/colors';

// What children say to a game besides wishes, and what helps them: questions, mistakes that they met, and
// wishes that this builder cannot fulfil, with what comes close.

const COLOR = Object.keys(COLORS).join('|');

type Answer = string | ((game: Settings, engine: Engine) => string);

/** What is no wish for something new, whatever game is open. */
export const REMARKS: [said: RegExp, answer: string][] = [
  // "hello" is left out of every wish.
  [/^$/, 'Hello! Tell me what to change: for example “make the sky pink” or “add a dragon”.'],
  [
    /^(?:(?:so|very|really|that is|it is|this is|this game is|i|we|super) )*(?:cool|nice|good|great|awesome|amazing|perfect|fun|funny|love (?:it|this|the game)|like (?:it|this|the game)|yay|best game ever|thank you)(?: game| job)?$/,
    'Thank you! What shall we add next?',
  ],
  [
    /^(?:no )*(?:undo\b.*|(?:go|put it|put everything|change it|bring it|make it go|turn it|take it|take that|take this) back\b.*|(?:no )?(?:not|i didnt (?:say|mean|want)|i dont (?:want|like)) (?:like )?(?:that|this|it)(?: one)?|(?:that|this|it) is (?:wrong|not (?:right|what i (?:want\w*|said|meant|asked).*)|ugly|bad|worse)|(?:i )?(?:liked )?it (?:was )?(?:better|how it was|like) before|how it was(?: before)?|before(?: (?:it )?was better)?|back|(?:delete|remove) (?:that|it|this)|revert|cancel|restore.*|wrong|(?:i )?hate (?:it|this|that)|no+|nope|not what i \w+.*|(?:i )?(?:liked|loved|preferred) (?:it|the (?:old|other|first) (?:one|game))(?: (?:more|better))?(?: before)?|(?:i want |give me |bring |can i have )?(?:back )?the (?:old|other|first|last) (?:one|game|version)(?: back)?|it was (?:better|nicer|cooler|more fun)\b.*)$/,
    UNDO,
  ],
  [
    /\b(?:like|how|as) (?:it was )?(?:yesterday|before|earlier|last time)\b|\bit was (?:better|nicer|good|cooler|more fun|fine) (?:before|yesterday|earlier)\b|^(?:make|take|delete|remove|undo) (?:the )?(?:last|new) (?:thing|one|change|stuff)s?\b|^(?:delete|remove|undo|take away) .*\b(?:i|you|we) (?:added|made|built|did|put)\b|^i (?:dont|didnt) like the new (?:one|thing|version|game)\b|\bmy old \w+ back\b|(?<!\b(?:to|can|cant|must) )\bbring (?:them|him|her|it) back\b/,
    UNDO,
  ],
  [
    /\b(?:lags?|laggy|lagging|stutters?)\b|\b(?:it|game|this|screen) (?:\w+ )?(?:freez\w*|frozen)\b/,
    'A game lags when the computer has too much to do. Close other programs, or make it lighter: try “fewer trees” or “make the world smaller”.',
  ],
  [
    /\b(?:doe?snt|dont|isnt|not|wont|didnt) work(?:ing)?\b|\bflips? (?:over|around)\b|\b(?:nothing (?:happen\w*|changed)|broken?|(?<!\b(?:add|some|more|the|with|eats?|collects?|catch|\d+) )bugs?|glitch\w*|stuck|crash(?:ed|es)|error)\b|^fix (?:it|this|the game)$/,
    `${NOTHING_CHANGED} Press ▶ Play once more. If something is still wrong, “Undo last Build” takes back the last change.`,
  ],
  [
    /\b(?:copy|duplicate|clone) (?:of )?(?:my|this|the) game\b/,
    'I cannot copy a game. But nothing is lost: “Undo last Build” takes back what the last Build changed.',
  ],
  [/\bplayer (?:2|two)\b/, `${ONE_PLAYER} Try “add a friend”.`],
  [/\b(?:fireworks?|confetti)\b/, 'There is confetti when you win. Press ▶ Play and try it!'],
];

const DRIVE =
  'You drive with W or the up arrow, steer with A and D or the left and right arrows, and brake with S.';
const LOOK = 'Hold the right mouse button to look around.';

function keysOf({ KIND }: Settings, engine: Engine): string {
  const isFlat = engine === '2d';
  return [
    KIND === 'race' && !isFlat
      ? DRIVE
      : 'You walk with W, A, S, D or the arrow keys and jump with Space.',
    engine === '3d' && KIND !== 'race' && 'Shift makes you run.',
    KIND === 'shoot' && 'Hold E or the left mouse button to zap.',
    !isFlat && KIND !== 'race' && LOOK,
    'First click into the game. On a tablet or a phone there are buttons on the screen.',
  ]
    .filter(Boolean)
    .join(' ');
}
const howToWin = (game: Settings) =>
  `${goalOf(game)} Press ▶ Play: a card at the start tells it, too.`;

/** What takes a heart, and what helps. */
function whyOneLoses({ KIND, ENEMIES, DANGER, SECONDS }: Settings): string {
  if (KIND === 'race') return 'You lose a race when somebody else is first. Try “make me faster”.';
  const dangers = [
    ...(ENEMIES.length > 0 ? [`touch ${those(ENEMIES)}`] : []),
    ...(KIND === 'jump' ? [`fall into the ${DANGER.name}`] : []),
  ];
  const hearts = dangers.length > 0 ? `You lose a heart when you ${dangers.join(' or ')}.` : '';
  const time = SECONDS > 0 ? ` The game ends when the ${SECONDS} seconds are over.` : '';
  return `${hearts}${time} Try “make it easier” or “more hearts”.`.trim();
}

/** "You are a cat, and there are 15 stars and 2 ghosts." */
export function whoIsThere({ HERO, ITEMS, ENEMIES, FRIENDS }: Settings): string {
  const others = [...ITEMS, ...ENEMIES, ...FRIENDS];
  const isOne = others.length === 1 && others[0]!.count === 1;
  const there =
    others.length > 0
      ? `, and there ${isOne ? 'is' : 'are'} ${others.map(counted).join(' and ')}`
      : '';
  return `You are ${an(HERO.name)}${there}.`;
}

const ASKS = '(?:how|what|which|where|why|when|who)';

/** Questions about the open game, and what it has already. They are asked only when no wish was understood. */
export const TOPICS: [said: RegExp, answer: Answer][] = [
  [
    /^i (?:have |already )?(?:won\b|(?:finished|beat|completed|did) (?:it|the game|this|everything|all)\b)/,
    'Well done! Press “Next level” for a harder one, or tell me what to change.',
  ],
  [
    /^what (?:is|are) .*\b(?:corner|top|screen)$/,
    'At the top you see what you have found, your hearts and the clock.',
  ],
  [
    /^(?:how|when|where|is|are|what) .*\blevels?\b/,
    'More levels come by themselves: win, and press “Next level”.',
  ],
  [/^what (?:do|does) the \w+ do$/, howToWin],
  [/^how many (?:\w+ )+(?:are|is|do|does)\b/, whoIsThere],
  [
    /\bshadows?\b/,
    (_, engine) =>
      engine === '2d'
        ? 'Try “make it night”.'
        : 'Everything has a shadow when the sun shines. Try “make it day”.',
  ],
  [/^who (?:won|wins|is (?:winning|first))\b/, (game) => `Nobody yet! ${howToWin(game)}`],
  [/^(?:do|did) you (?:like|love|enjoy)\b/, 'It is fun to build with you! What shall we add next?'],
  [/\bwhat (?:do|does|is|are) (?:the |my |a )?(?:\w+ )?hearts?\b/, whyOneLoses],
  [
    new RegExp(
      `\\b(?:what|which) (?:buttons?|keys?)\\b|\\bwhat (?:do|should|must|can) i (?:press|push|click|tap|hit)\\b|(?<!\\b(?:when|if) )\\bi (?:press|push|tap|click)(?:ed)? (?:the|a|on) \\w+|\\bhow (?:do|can|to|does)\\b.* (?:move|walk|jump|run|steer|drive|shoot|zap|play|control|go|brake|look|climb|get up)\\b|\\bcant (?:i )?(?:even )?(?:jump|move|walk|run|drive|steer|shoot|look around)(?: anymore)?$|\\b(?:arrow keys?|controls|space ?bar|joystick)\\b|\\bpress(?:ed)? (?:space|the key)\\b|\\b(?:hold|press) shift\\b|\\b(?:doesnt|dont) (?:know|remember) the (?:keys|buttons|controls)\\b|^${ASKS} .*\\b(?:controls|buttons|keys)\\b`,
    ),
    keysOf,
  ],
  [
    /\b(?:hints?|tips|clues?|how (?:do|can|to|does)\b.* win|what (?:do|should|must|am|can) i (?:have to |supposed to )?(?:do|to do)|what is (?:the|my) (?:goal|point|game about)|what (?:is|are) (?:this|it) (?:about|for)|where (?:do|should|must) i (?:have to )?go|where is the (?:end|finish|goal|exit)|(?:door|gate|exit) is (?:closed|locked|shut)|cant get out|when (?:does|is) (?:it|the game) (?:end|over|finish\w*|stop)|dont (?:get|understand|know (?:what to do|how|where)))\b/,
    howToWin,
  ],
  [
    /\bwhy (?:did|do|does|am) (?:i|he|she|it|we|my \w+)\b.*\b(?:die|dead|dying|lose|lost|hurt|losing)\b|\bgame over\b|\bwhat happens (?:when|if)\b/,
    whyOneLoses,
  ],
  [
    /\b(?:save (?:it|this|my game|the game)|is it saved|how (?:do|can) i save)\b/,
    'Your game is saved by itself after every Build.',
  ],
  [
    /\b(?:(?:play|share|send|show|give) (?:it|this|my game|the game)?.*\b(?:with|to) (?:my|a|other) (?:\w+ )?(?:friends?|brother|sister|cousin|mom|mum|dad|class|people|kids)|publish|online)\b|^can (?:my|a) (?:\w+ )?(?:friends?|brother|sister|cousin|mom|mum|dad) (?:\w+ )?play\b/,
    'One plays at a time, so take turns! After 🚀 Publish Game others on this computer can play your game, too; friends elsewhere need the real server, which a grown-up can set up.',
  ],
  [
    /\b(?:on|to) (?:my |a |the |an )?(?:\w+ )?(?:phone|tablet|ipad|laptop|tv|xbox|playstation|switch|computer)\b/,
    'Your game plays on this computer. 🚀 Publish Game gives it a link that opens in a browser, but only here: other devices need the real server, which a grown-up can set up.',
  ],
  [
    /^(?:is|are) (?:it|this|you|the game) (?:done|ready|finished)(?: yet)?$|^(?:are you )?done$/,
    'Yes! Press ▶ Play to try your game.',
  ],
  [
    /\b(?:start|play|try) (?:it )?(?:over|again|once more|new)\b|\bstart (?:again|without)\b|\brestart\b|\bplay again\b|\b(?:want|like) to restart\b/,
    'When a round is over, a button on the card lets you play again.',
  ],
  [
    /\b(?:score|points|counter|clock|timer|hearts|lives)\b.* (?:middle|corner|top|bottom|side|left|right)\b/,
    'What you have found, your hearts and the clock keep their places on the screen: I cannot move them.',
  ],
  [
    /\b(?:see|show|know|count|tell)\b.*\b(?:how many|score|points|counter)\b|\b(?:add|want|need|have|where is) (?:an? |the |my )?(?:score|points|counter|scoreboard)\b/,
    ({ KIND }) =>
      KIND === 'race'
        ? 'The corner at the top left tells your place in the race.'
        : 'The corner at the top left counts what you have found.',
  ],
  [
    /\b(?:checkpoints?|start (?:at|from|again at) the (?:last|flag)|spawn at|last flag)\b|\b(?:back|start|again) (?:to|at|from) the (?:very )?beginning\b/,
    ({ KIND }) =>
      KIND === 'jump'
        ? 'Every fifth platform has a flag. Touch it, and you start there again.'
        : 'You need not go back to the start: while you have hearts, you play on where you are.',
  ],
  [
    /\bcant find (?:the|my|any|all)\b|\bwhere (?:is|are) the (?:last|other|rest)\b/,
    ({ KIND, ITEMS }, engine) =>
      KIND === 'collect'
        ? `Some of the ${ITEMS[0]?.plural ?? 'things'} lie on top of the blocks: jump up! Or try “fewer ${ITEMS[0]?.plural ?? 'things'}”.`
        : engine === '2d'
          ? 'Go on to the end: something may lie high up.'
          : `${LOOK} Or try “zoom out”.`,
  ],
  [
    /\bwhere (?:is|are|(?:can|do) i find) (?:the |my |all the )?(?!last|other|rest)\w+$/,
    (game) => `${whoIsThere(game)} Look around, or try “add a map”.`,
  ],
  [
    /\bwhere (?:is|are|did|has|have)\b.*|\b(?:is|are) (?:gone|missing)$|\bdisappeared\b/,
    'If something is missing that was there before, “Undo last Build” brings it back.',
  ],
  [
    /\b(?:camera|view|first-person)\b|^i cant see (?:the|my|him|her|it|where|what)\b/,
    (_, engine) =>
      engine === '2d'
        ? 'In a flat game the camera goes along with you by itself.'
        : `${LOOK} Turn the mouse wheel to look closer. Or try “zoom out”.`,
  ],
  [
    /\b(?:there is )?no (?:sound|music)s?\b|\bcant hear\b|\b(?:music|sounds?) (?:stopped|is gone|is off)\b|\bsounds? (?:back )?on\b|\bno (?:sound|audio)\b/,
    ({ MUSIC }) =>
      MUSIC
        ? 'There are music and sounds in your game. Is your computer loud enough?'
        : 'The music is off. Try “add music”.',
  ],
  [
    /^(?!.*\b(?:should|want|let|make|add|put)\b).*(?:\bsays (?:that )?i lost\b|\b(?:fall(?:ing|s)? through|through the (?:wall|floor|ground)|wrong way|upside down|sideways|sliding|slides|inside the (?:wall|floor)|cant stop|keeps? running|fall(?:ing)? forever|(?:keeps?|just) falling|in the way|cant (?:get past|reach|get (?:up|there|out|in|to)))\b)/,
    'That should not happen. Press ▶ Play once more. If it came with the last change, “Undo last Build” takes it back. “make it easier” helps, too.',
  ],
  [
    /^help(?: me)?$|^(?:what|which things)(?: \w+)? can (?:i|you|we) (?:\w+ )?(?:do|change|add|make)\b/,
    ({ HERO }) =>
      `Tell me what to change! For example “make the ${HERO.name} faster”, “make the sky pink”, “add a dragon” or “make it easier”. Press ▶ Play to try your game.`,
  ],
  [
    /^(?:(?:not so|too) many|less|fewer)$/,
    ({ ITEMS, ENEMIES }) =>
      `Of what? Try ${
        [...ITEMS, ...ENEMIES]
          .slice(0, 2)
          .map(({ plural }) => `“fewer ${plural}”`)
          .join(' or ') || '“fewer trees”'
      }.`,
  ],
  [
    /^(?:more|more more.*|bigger better|change (?:it|something|this)|do (?:it|something))$/,
    ({ ITEMS, ENEMIES }) =>
      `More of what? Try ${
        [...ITEMS, ...ENEMIES]
          .slice(0, 2)
          .map(({ plural }) => `“more ${plural}”`)
          .join(' or ') || '“more hearts”'
      }.`,
  ],
  [
    /\b(?:graphics|realistic)\b|^(?:he |she |it )?isnt an? \w+\b.* (?:is|it is) an? \w+$|^(?:is )?not an? (\w+) is an? \w+$|\b(?:looks? (?:more )?real(?:istic)?|looks? like|that is|thats) (?:an? |not an? )\w+|\b(?:is|looks?) (?:so |really |very )?(?:ugly|weird|stupid|funny|strange|wrong)\b/,
    ({ HERO }) =>
      `I build everything from simple shapes. Another colour or another animal may look better: try “make the ${HERO.name} blue” or “i want to be a fox”.`,
  ],
  [
    /\b(?:delete|remove|clear) (?:everything|it all|(?:the|my|this) (?:whole )?game)\b|\bfrom (?:scratch|zero)\b/,
    'For a fresh start press ✨ New project. This game stays as it is.',
  ],
  [
    /\b(?:choose|pick|select) (?:my|a|the) (?:\w+ )?(?:character|hero|player|skin|animal)\b/,
    'Tell me who you want to be: try “i want to be a fox” or “another hero”.',
  ],
  [
    new RegExp(
      `^(?:(?:i said |make it )?(?:${COLOR})(?: not (?:${COLOR}))?|(?:change|different|other|another|new|wrong|ugly|nicer|better|prettier) (?:the )?colou?rs?|(?:(?:can|could) you )?(?:(?:add |put |use )?more|make it(?: \\w+)*|i want more) colou?r(?:s|ful)?\\b.*)$`,
    ),
    'What shall get another colour? Try “make the sky pink”, “make the ground yellow” or “make me blue”.',
  ],
  [
    /^why\b/,
    'I do not know why. Tell me how it should be, and I try to change it: for example “make the ground yellow”.',
  ],
  [
    /^(?:how|who|what|which|when (?:does|do|is|will|can)|does|is|are|do (?:you|i|we|they))\b(?! (?:if|about|it possible|there a way))/,
    'I do not know that. It is your game, so you decide! Tell me what to change.',
  ],
];

const fights = ({ KIND }: Settings) =>
  KIND === 'shoot'
    ? 'You can zap already: hold E or the left mouse button.'
    : KIND === 'race'
      ? 'Nobody fights in a race. Try “turn it into a shooting game”.'
      : 'Try “give me a sword” or “turn it into a shooting game”.';

/** Wishes that many children have, and what comes close. */
export const INSTEAD: [asked: RegExp, hint: Answer][] = [
  [
    /\b(?:write|written|letters?|numbers? \d+)\b/,
    'I cannot write on things, but the game can have a name: try “call it Star Hunt”.',
  ],
  [
    /\b(?:music|songs?|melody|tune|volume|loud\w*|quiet\w*)\b/,
    'There is one piece of music, and how loud it is you set on your computer. I can turn it on and off: try “no music”.',
  ],
  [/\bjump ?scares?|\b(?:scare|scary|horror|creepy)\b/, 'Try “make it night” or “add 3 ghosts”.'],
  [
    /^(?!.*\b(?:stop|not|never|\w+nt)\b).*\b(?:follow|chase|attack|catch) (?:me|you|us)\b/,
    ({ ENEMIES }) =>
      ENEMIES[0] ? `Try “make the ${ENEMIES[0].plural} faster”.` : 'Try “add 2 ghosts”.',
  ],
  [
    /\b(?:follow(?:s|ing)?|chas(?:e|es|ing)) (?:me|you|us|him|her)\b/,
    ({ ENEMIES }) =>
      ENEMIES[0]
        ? `Try “make the ${ENEMIES[0].plural} slower” or “remove the ${ENEMIES[0].plural}”.`
        : 'Try “add 2 ghosts” or “add a friend”.',
  ],
  [
    /\b(?:shoot(?:s|ing|er)?|guns?|kill\w*|fight\w*|lasers?|attack\w*|bombs?|explo\w+|boom|blow|throw\w*|cannons?|weapons?|swords?|fire ?balls?)\b/,
    fights,
  ],
  [
    /\b(?:seasons?|spring|weather|wind|windy|hail|tornados?|hurricane)\b/,
    'Try “make it autumn”, “make it snow”, “add thunder” or “add fog”.',
  ],
  [/\b(?:fly|flying|flies)\b/, 'Try “give me wings” or “make me jump higher”.'],
  [
    /\b(?:cars?|race|racing|drive|driving|motor ?bikes?|trucks?|bikes?|trains?|planes?|boats?|ride|horse riding)\b/,
    ({ KIND }) =>
      KIND === 'race'
        ? `${DRIVE} Try “make my kart gold” or “make me faster”.`
        : 'Try “turn it into a race”.',
  ],
  [
    /\b(?:2|two|second|multi) ?-?(?:players?|people)\b|\b(?:play|against|with) (?:\w+ )*my (?:friend|sister|brother|dad|mom|mum|cousin)\b|\bmy (?:friend|sister|brother|dad|mom|mum|cousin) (?:can|wants|should|to)\b/,
    `${ONE_PLAYER} Try “add a friend”.`,
  ],
  [
    /\b(?:levels?|stages?|islands?)\b/,
    'More levels come by themselves: win, and press “Next level”.',
  ],
  [/\b(?:arrows?|signs?|where to go|lost)\b/, 'Try “add a map”.'],
  [
    /\b(?:hear|m(?:e|i)a?[ou]+w?s?|barks?|chirps?|roars?|sings?|tweet)\b/,
    'Animals make no sounds yet, but they can come along. Try “add a parrot” or “add a dog”.',
  ],
  [
    /\b(?:sounds?|noises?|songs?|melody)\b/,
    'The sounds are fixed. I can only turn the music on and off: try “no music”.',
  ],
  [
    /\b(?:high ?scores?|leader ?boards?|best time|record)\b/,
    'Nobody writes down the best score yet. Try “add a timer”: then you race against the clock.',
  ],
  [/\bnames?\b/, 'Only the game itself can have a name: try “call it Star Hunt”.'],
  [
    /\b(?:talk\w*|speak\w*|says?|hello|text|words|story|write)\b/,
    'Nobody can talk yet, and the words on the screen are fixed. Try “add a friend”.',
  ],
  [/\b(?:speed-boost|turbo|nitro)\b/, 'Try “make me faster”.'],
  [
    /\b(?:shops?|buy\w*|sell\w*|money|upgrades?|power ?-?ups?|boosts?|shields?|magnets?)\b/,
    'Nothing can be bought or used here, but you can just get it: try “give me a crown”, “make me faster” or “more hearts”.',
  ],
  [
    /\b(?:shoes?|boots?|shirts?|jackets?|coats?|pants|trousers|socks|earrings?|necklaces?|gloves?|clothes|outfit|costumes?|suit|uniform|ears?|nose|makeup|lipstick|ponytail|braids?|belt|umbrella|wear(?:s|ing)?)\b/,
    'What I have to wear is a crown, a hat, a cape, a dress, wings, glasses, a scarf, a moustache and more. Try “give me a crown”.',
  ],
  [
    /\b(?:doors?|inside|rooms?|bridges?|fences?|walls?|towers?|school|shop|beds?|tables?|slides?|loops?|ramps?|tunnels?|ladders?|stairs|elevators?|lifts?|swings?|playground|statues?|chairs?|sofas?|mirrors?|lamps?|windows?|gates?|garages?|caves?|benches|bench)\b/,
    'What I can put up is a house, a castle, a bridge, a slide, a fountain, a pool, a trampoline and more: try “add a castle”.',
  ],
  [
    /\b(?:world|map|road|track|place|garden|turns|curves?)\b/,
    ({ KIND }) => (KIND === 'race' ? 'The road stays as it is. Try “add 2 laps”.' : ''),
  ],
  [
    /\b(?:swim\w*|sea|rivers?|lakes?|water|waterfalls?|beach|ocean)\b/,
    'Try “make it underwater” or “add a pool”.',
  ],
  [
    /\b(?:trees?|leaf|leaves|forest)\b/,
    ({ WORLD }) =>
      WORLD === 'meadow'
        ? 'Try “more trees”.'
        : 'Trees grow in the forest. Try “make it a forest”.',
  ],
  [
    /\b(?:when|if|every time|each time|until|after|only)\b/,
    'New rules are too hard for me, but I can change who and what is there.',
  ],
  [/\b(?:moon|sun|stars? in the sky)\b/, 'Stars stand in the sky at night. Try “make it night”.'],
  [
    /\b(?:sleep\w*|danc\w+|sit(?:s|ting)?|hid(?:e|es|ing)|sing\w*|swim\w*|build\w*|dig\w*|eat(?:s|ing)?|cr(?:y|ies)|laugh\w*|push\w*|(?:back)?flips?|spin\w*|run away|climb\w*|carry|carries|wav(?:e|es)|sneez\w+|pee|poops?|farts?|burps?)\b/,
    'What somebody does is fixed. But I can change who it is, how fast and how big, and which colour.',
  ],
];

export function answerIn(
  table: [said: RegExp, answer: Answer][],
  text: string,
  game: Settings | null,
  engine: Engine,
): string | undefined {
  const found = table.find(([said]) => said.test(text))?.[1];
  return typeof found === 'function' ? (game ? found(game, engine) : undefined) : found;
}
