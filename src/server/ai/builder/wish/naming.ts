import { COLORS } from '../words/colors';
import { gameNameIn } from './title';

// Children give names in many ways. Here they become the two that are read: "call him Luna" and "call it Star Hunt".

const NAME = `["“']?(\\p{L}[\\p{L}'’-]*(?: \\p{L}[\\p{L}'’-]*){0,3})["”']?[.!\\s]*$`;
const WHO = '(him|her|(?:the|my|our) (?!game\\b)(?:\\w+ )??\\w+)';
const MAYBE =
  "(?:(?:and|so|please|maybe|i think|how about|what about|something like|like|it(?: is|['’]?s)?|(?:(?:can|could) (?:we|you|i) )?(?:call|name) (?:it|him|her)) )*";
/** Where a game plays, or what one has in it, is called as the game is. */
const PLACE =
  '(?:bakery|shop|store|restaurant|caf[eé]|farm|zoo|island|world|kingdom|school|town|city|village|planet|level|park|stable|hotel|hospital|team|factory|castle|garden|forest|museum|circus|cinema|club)';

const WAYS: [said: RegExp, meaning: string][] = [
  // "call it Dragon Gold, not Golden Dragon"
  [/^(.*\b(?:call|name|rename) .+?),? (?:and )?not (?=\p{Lu}).+$/u, '$1'],
  [
    /^(.*\b(?:his|her|my) name )(?:isn['’]?t|is not) [\p{L}-]+,? (?:but |it(?: is|['’]?s) )/iu,
    '$1is ',
  ],
  // "i want to call the bunny after my sister Mila"
  [
    /^.*\b(?:call|name) (it|him|her|(?:the|my) \w+) after (?:my|his|her|our) (?:\w+ ){1,3}?(\p{Lu}[\p{L}-]+)\W*$/u,
    'call $1 $2',
  ],
  // "name the game after me, Finn"
  [
    /^.*\b(?:call|name|named|called) .*\bafter me,? (?:i(?: am|['’]?m) |my name is )?([\p{L}-]+)\W*$/iu,
    "call it $1's Game",
  ],
  [/\b((?:can|could) i|i (?:want|would like) to) be (?:called|named) /i, 'call me '],
  [
    new RegExp(
      `^.*\\b(?:call|name|rename)(?:e?d)? (?:the|my|our|this) ${PLACE} (?:to )?(?=\\p{L})`,
      'iu',
    ),
    'call it ',
  ],
  [
    new RegExp(
      `^.*\\b(?:the|my|our|this) ${PLACE} (?:is |should be |must be |to be |be )(?:called|named) `,
      'iu',
    ),
    'call it ',
  ],
  [
    new RegExp(
      `^.*\\bname of (?:the|my|our|this) ${PLACE} (?:is |should be |to be |to |into )`,
      'iu',
    ),
    'call it ',
  ],
  [new RegExp(`^(?:the|my|our) ${PLACE}(?:['’]?s)? name (?:is|should be) `, 'iu'), 'call it '],
  // "the horse needs a name, call her Star"
  [
    new RegExp(
      `^(?:(?:can|could|make|let|give|and|but) )*${WHO} (?:(?:should|must|can|could|needs? to) )?(?:needs?|wants?|have|gets?|a)(?: an?)?(?: (?!the\\b)\\w+)?? name\\b[,.:;!?-]* ?${MAYBE}${NAME}`,
      'iu',
    ),
    'call $1 $2',
  ],
  [
    new RegExp(`^(?!it\\b)\\w+ needs an? (?:\\w+ )??name\\b[,.:;!?-]* ?${MAYBE}${NAME}`, 'iu'),
    'call him $1',
  ],
  [new RegExp(`^give it a name\\b[,.:;!?-]* ?${MAYBE}${NAME}`, 'iu'), 'call him $1'],
  [new RegExp(`^a name for ${WHO}[,.:;!?-]* ?${MAYBE}${NAME}`, 'iu'), 'call $1 $2'],
  // "I think Lucky is a good name for him"
  [
    new RegExp(
      `^(?:i think )?([\\p{L}-]+) (?:is|would be|sounds like|will be) (?:an? )?(?:\\w+ )?name for ${WHO}\\W*$`,
      'iu',
    ),
    'call $2 $1',
  ],
  // "my hamster is called Krümel in real life so call him that"
  [
    /^my \w+(?:['’]?s name is| is (?:called|named)) ([\p{L}-]+)\b.*\b(?:call|name) (?:him|her|it) (?:that|the same|like that)\W*$/iu,
    'call him $1',
  ],
  [/^(\p{L}+)[!., ]+that(?: i|['’]?)s (?:his|her) name\W*$/iu, 'call him $1'],
  [/^it['’]?s (?:called|named) (?=\p{Lu})/u, 'call it '],
  [/^he is (?:called|named) (?=\p{L}+$|\p{L}+ and\b)/iu, 'call him '],
  [/^she is (?:called|named) (?=\p{L}+$|\p{L}+ and\b)/iu, 'call her '],
  [/^(?!what\b|that\b|this\b|it\b)([\p{L}-]+) is also (?:his|her) name\W*$/iu, 'call him $1'],
  [
    /^(?!what\b|that\b|this\b|it\b)([\p{L}-]+(?: \p{L}+)?) (?:is|should be|could be|will be) (?:his|her) name\W*$/iu,
    'call him $1',
  ],
  // "and the puppy is Rocky"
  [
    new RegExp(
      `^(?:(?:and|but) )?((?:the|my) (?!name\\b)\\w+) is (?!${Object.keys(COLORS).join('|')})(\\p{Lu}\\p{Ll}+)\\W*$`,
      'u',
    ),
    'call $1 $2',
  ],
  // "i spelled the name wrong it should be Lilas Ice Cream"
  [
    new RegExp(
      `^.*\\b(?:name|title)\\b.*\\b(?:wrong|not right|ugly|boring)\\b.*\\bit (?:should be|is) ${NAME}`,
      'iu',
    ),
    'call it $1',
  ],
  // "I want a better title, something like The Last Dragon"
  [
    new RegExp(`^.*\\b(?:title|name for (?:the|my|this) game)\\b[,.:;!?-]+ ?${MAYBE}${NAME}`, 'iu'),
    'call it $1',
  ],
];

/** "it should be Cake Planet", behind a name for the game */
const IS_RATHER =
  /^(?:(?:no+|or|wait|but)[, ]+)*(?:it should be |make it |i want |rather |better )?(?=\p{Lu}\p{Ll}+(?: \p{L}+)* \p{Lu}\p{Ll}+\W*$)/u;
/** Tablets begin "Add a dog named Rocky" with a capital, too. */
const IS_ORDER =
  /^(?:add|call|name|more|less|fewer|no|not|make|can|could|give|put|take|bring|remove|delete|turn|change|paint|undo|let|stop|please|now|i|the|my|an?|he|she|it|they|why|what|where|who|how|is|are|do)\b/i;

/** A wish that gives a name, in plain words; any other stays as it is. */
export function withPlainNames(wish: string, earlier: string): string {
  const last = earlier.split('. ').at(-1)!;
  const name = wish.replace(IS_RATHER, '');
  if (IS_RATHER.test(wish) && !IS_ORDER.test(name) && gameNameIn(withPlainNames(last, '')))
    return `call it ${name}`;
  return WAYS.reduce((text, [way, meaning]) => text.replace(way, meaning), wish);
}
