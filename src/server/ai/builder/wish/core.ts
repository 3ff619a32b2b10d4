import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';

// "She keeps asking me to make it rain, she saw that in a video": of a long sentence only the order is to be done.

/** Where an order begins … */
const ORDER = new RegExp(
  [
    "(?<=^|[,.;:!?]\\s*|\\b(?:me|you|us) to |\\bif you |\\byou (?:can|could|should|must) |(?<!\\b(?:i|we|you|they|he|she|it|who|that|which|not|never|to|will|would|can|could|the|a|an|my|do|did|does|if|when|\\w+n['’]?t) )\\b\\w+ )(?:(?:please|just|also) )?(?:(?:make|add|give|put|turn|change|remove|paint|call|name|let|stop) \\w|more [a-z]+s\\b)",
    // "my teacher told me the fox should be faster", "if its possible i would like the bears to be slower"
    '(?<!\\b(?:if|when|until|than|as|like|of|for|with|behind|near|on|in|to|and|or) )\\b(?:(?:the|my) \\w+ (?:should|must)|it should) \\w',
    "(?:(?<=[a-z]{2} )|^)(?:i|we) (?:want|would like|['’]?d like) (?:the|my|it|everything) \\w",
    "\\bi['’]?d like (?:the|my|it|everything) \\w",
  ].join('|'),
  'i',
);

/** … and where what is told behind it may begin. */
const TOLD_BEHIND = new RegExp(
  `[,.;!?]* +(?=(?:${[
    "because|cause|cuz|coz|bc|since|so|as|its|it['’]s|it is|we",
    'like (?:in|on|at|the|you|last|my|our|his|her|real|they|he|she|we|i)',
    "that(?:['’]?s| is| would be| will be) (?:\\w+ )?(?:cool|nice|nicer|better|fun|funny|great|how|what|why|the way|pretty|prettier)",
    'i (?:saw|think|know|like|love|asked|told|said|hope|promise|dreamed|dreamt|heard|read|swear)',
    `my (?:\\w+ )?${RELATIVE}`,
    // "before my friend comes over", but not "before the bears come"
    `(?:if|when|before|after|while|until|for) (?=.*\\b(?:${RELATIVE}s?|school|home|dinner|bed|birthday|class|party|work|trouble|possible|mind|time)\\b)\\w+`,
  ].join('|')})\\b)`,
  'gi',
);

/** Where these are said, there is more to do, or to do at another time. */
const ASKS_MORE =
  /\b(?:make|add|give|put|turn|change|remove|should|must|can|could|cant|wants?|needs?|more|less|fewer|no|only|except|but|never|without|wins?|won|touch|hit|dies?|lose|jump|shoot|catch|collect|find|ride|drive|use|eat|levels?|score|points?|every|each)\b/i;
const ASKS_BEFORE =
  /\b(?:too|should|must|can|could|wants?|needs?|more|less|fewer|no|not|only|never|if|when|until|every)\b/i;
const LEADS_TO_IT =
  /[,;]?\s*\b(?:(?:(?:i|we|she|he|they|my \w+)(?: woul|['’])?d? (?:wants?|like|asks?|keeps? asking|told)(?: you| me| us)? to)|if you|(?:can|could) you do (?:me|us) an? favou?r and|so|but|and|then|please|to)$/i;
/** "if thats not too much work" */
const COURTESY =
  /^\W*(?:if|when) (?:that|it|you)\b.*\b(?:work|trouble|possible|mind|time|ok(?:ay)?)\b/i;

const NAMES = /\b(?:the|my|his|her|those|these|an?) \w/i;
const PRONOUN =
  /\b(?:them|they|him|her|he|she|his|ones?)\b|\bit\b(?! (?:rain|snow|night|day|dark|fog|winter|summer|eas|hard))/i;

/** Shorter wishes are read as they are. */
const SHORTEST = 4;
const LONGEST = 300;

/** The order in a long sentence, and what is told before it; null where there is no other, or more to do. */
export function coreOf(
  wish: string,
  does: (text: string) => boolean,
  isDone: (text: string) => boolean,
): { wish: string; told: string } | null {
  if (wish.length > LONGEST || wish.split(' ').length < SHORTEST) return null;
  const start = ORDER.exec(wish)?.index;
  if (start === undefined) return null;
  const told = wish.slice(0, start).trim();
  // "dont make the bears so fast"
  if (/\b(?:don['’]?t|not|never)$/i.test(told)) return null;
  const rest = wish.slice(start);
  // "sorry to bother you but", "we want you to", "can you do me a favour and"
  const before = told.replace(LEADS_TO_IT, '');
  if (before && (ASKS_BEFORE.test(before) || does(before))) return null;
  // "the stars look like mud make them pink"
  if (NAMES.test(before) && PRONOUN.test(rest)) return null;
  const ends = [
    rest.length,
    ...[...rest.matchAll(TOLD_BEHIND)].map(({ index }) => index).reverse(),
  ];
  for (const end of ends) {
    const [text, behind] = [rest.slice(0, end), rest.slice(end)];
    if (ASKS_MORE.test(behind) && !COURTESY.test(behind)) return null;
    if (!isDone(text)) continue;
    return text === wish || plain(text) === plain(wish) ? null : { wish: text, told };
  }
  return null;
}
