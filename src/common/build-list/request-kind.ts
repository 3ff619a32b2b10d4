/** The most AI steps of a Build that only fixes something. */
export const QUICK_FIX_STEPS = 5;

const COLOURS = 'red|blue|green|yellow|orange|purple|pink|black|white|gold|brown|gr[ae]y';
const LOOKS =
  'bigger|smaller|taller|shorter|wider|thinner|faster|slower|higher|lower|brighter|darker|louder|quieter';
const WORD = "[\\w'-]+";

const SMALL_EDIT = anyOf([
  're-?colou?r\\w*',
  'colou?r|paint|move|shift|nudge|rename|tweak|adjust|increase|decrease|rotate|resize',
  'bigger|smaller|faster|slower|brighter|darker',
  `call (?:it|him|her|them|the ${WORD})`,
  `change (?:the|its|his|her) (?:${WORD} )?(?:name|title|text|label|colou?r|speed|size|height|width|number|price|cost|time|timer|font|sound|volume|gravity|health|damage)`,
  `set (?:the |its )?(?:${WORD} ){0,2}to \\d+`,
  `turn (?:it|the ${WORD}) (?:${WORD} )?(?:${COLOURS})`,
  `make (?:it|them|the ${WORD}(?: ${WORD})?) (?:a (?:bit|little) )?(?:${COLOURS}|${LOOKS})`,
]);
const BIG_EDIT = anyOf([
  'adds?|adding|build|create|new|another|more|levels?|system|shop|store|map|world|multiplayer|online',
  'leaderboard|enemy|enemies|boss|quest|inventory|script|game where|whole|entire|everything',
  'from scratch|obby|tycoon|menu|ui|gui|npc|pets?|weapons?|vehicle|cars?',
]);

/** Whether the hint to use Fast mode suits this request: one small edit and nothing else. */
export function suggestFast(request: string): boolean {
  const text = request.trim();
  if (text.length < 4 || text.length > 90) return false;
  if (text.split(/\s+/).length > 16 || (text.match(/[.!?;\n]/g) ?? []).length > 2) return false;
  return SMALL_EDIT.test(text) && !BIG_EDIT.test(text);
}

/** Only who wants something mended speaks of it; frogs eat bugs, and rockets have to be fixed in the game. */
const FAULT = anyOf([
  '(?<!to )fix|fixes|fixed|bug|buggy|errors?|laggy|glitch\\w*|not working|stopped working|no longer',
  "(?:do|does|did|is|are)(?: not|n'?t) work(?:s|ing)?|(?:game|it) (?:crash|freez)\\w*|nothing happen\\w*",
]);
/** How a child says what is wrong now: "the lava doesnt kill me", "coins dont count", "nothing happens". */
const COMPLAINT = anyOf([
  "stuck|broken|breaks?|wrong|frozen|(?:crash|freez)\\w*|falls? through|cannot|won'?t|can'?t",
  "(?:(?<!^)do|does|did)(?: not|n'?t) (?!want|like|need|care|know|mind|forget)\\w+|does .+ not",
  "(?:is|are|was|were)(?: not|n'?t) (?:\\w+ing|there|here|visible|right|saved?)",
  '(?:nothing|nobody) (?:mov|work|com|chang|appear|show|count)\\w*|do(?:es|ing)? nothing',
  '(?:i|it) (?:always|keeps?|stays?)|stays? (?:at )?(?:\\d+|dark|black|open|closed|the same)',
  'disappeared|vanished|stopped \\w+ing|sends? me',
  '(?:is|are|went) (?:gone|missing|invisible)|(?:is|are|looks?) (?:weird|strange|cut off|black)',
  "(?:it'?s|is|are|go|goes|gets?|looks?|sounds?) (?:away |way |much )?too \\w+|there(?:'?s| is| are) no",
]);
/** Rules of a game, and things that it does not have yet: "the king does nothing until you bring a crown". */
const NEW_THING = anyOf([
  '(?<!the )\\w+s (?:that|who)',
  'an?(?! (?:bit|little|lot))|unti\\w+|till|unless|without|(?<!(?:can|could|will|would) )(?:you|u)',
]);
const NEW_WISH = anyOf(['add|create|make|build|want|wish|new|redesign|rewrite|remake']);
/** Not "the cat gets bigger": so it goes on in the game. */
const TWEAK = anyOf([
  '(?<!(?:gets|goes|grows?|comes?) )(?:smaller|bigger|larger|faster|slower|higher|lower|louder|quieter|brighter|darker)',
  'colou?rs?|rename|move|shorter|longer|less|more',
]);
const BIG_WISH = anyOf([
  'add|create|new|levels?|modes?|features?|redesign|rewrite|remake|whole|entire|multiplayer',
  'shop|boss|menu',
]);
const JOINED = anyOf(['and|also|then|plus']);
/** "… and hide golden apples everywhere": a new thing, however it is called. */
const JOINED_WISH = anyOf([
  '(?:and|also|then|plus) (?:please |then |also )?(?:add|build|create|hide|put|place|spawn|scatter|fill) \\w+',
]);
const LISTED = [
  /(?:^|\s)\(?[1-9][).]\s/,
  anyOf([
    '(?:two|three|four|five|several|some|few) (?:changes|things|fixes|bugs|problems)',
    'also|another thing|secondly',
  ]),
  /\bnext,/i,
  /\n\s*[-*•]/,
];
const SENTENCE_BREAK = /[.!?\r\n]+\s*(?=[^\s.!?])/g;

/**
 * Whether a request only mends or tweaks the open game, so that a few AI steps are enough. One fault
 * may be told at length; a fix joined to something new is a normal Build.
 */
export function isQuickFix(request: string, hasGame: boolean): boolean {
  // Phones write a curly apostrophe.
  const text = request.trim().replaceAll('’', "'");
  if (!hasGame || !text) return false;
  const big = BIG_WISH.test(text);
  const hasNew = NEW_THING.test(text);
  // "The ship is stuck and we push it out" goes on to what is to happen.
  const end = text.split(/\b(?:and|but|so)\b/i).at(-1)!;
  const isFault = FAULT.test(text) || (COMPLAINT.test(end) && !hasNew && !NEW_WISH.test(text));
  if (text.length > 280 || (text.match(SENTENCE_BREAK) ?? []).length >= 3) {
    const listed = LISTED.some((sign) => sign.test(text));
    return text.length <= 700 && isFault && !big && !listed;
  }
  if (isFault) return !(big && JOINED.test(text)) && !JOINED_WISH.test(text);
  return text.length <= 80 && TWEAK.test(end) && !/ (?:when|every) /i.test(text) && !big && !hasNew;
}

function anyOf(choices: string[]): RegExp {
  return new RegExp(`\\b(?:${choices.join('|')})\\b`, 'i');
}
