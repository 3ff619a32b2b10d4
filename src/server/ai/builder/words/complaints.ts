import complaints from './complaints.json';
import { GRADE, gradeOf, opposite } from './grades';
import { spelledOut } from './word-list';
import { anywhere, reword } from './wordings';

// A complaint asks for its opposite: "the ghosts are too fast" is the wish that they are slower.

const Q = `(${GRADE})\\b`;
const IS =
  '(?:is|are|am|was|were|gets?|goes?|moves?|runs?|walks?|drives?|looks?|feels?|seems?|being)';
const VERY =
  '(?:(?:way|much|far|really|very|super|a bit|a little(?: bit)?|just|all|always|still|quite|rather) )*';
/** What shall be is no complaint. */
const WISHED =
  '(?!^(?:run|move|walk|drive|get)\\b)(?<!^(?:make|let|get|have|can|could|should|i want|turn|add|give|put)\\b.*)(?<!\\b(?:\\w+ that|who|which|should|shall|must|to) )';
/** Not "want", and no elephant. */
const NOT = '(?:not|(?:do|does|did|is|are|was|were|ca|wo|should|could|would|has|have|had)nt)';
const ENDS = '(?=\\s*(?:$|\\b(?:for|when|because|in|on|to|that (?:i|we|he|she|it|they|my)\\b)))';

/** What says of a game that it is too hard, too easy or too dark without these words. */
const SAYINGS = anywhere(spelledOut(complaints));

/** "make it fast, but not too fast" asks for nothing besides. */
export const NOT_TOO = new RegExp(
  `[, ]*\\bbut (?:\\w+ )?(?:not|dont make it) (?:(?:too|to|so|that|very) )?${Q}`,
  'g',
);

/** The first that fits a clause says what it asks for. */
const MEANINGS: [pattern: RegExp, asksFor: 'it' | 'opposite'][] = [
  [new RegExp(`^((?:it|the \\w+) )(?:isnt|arent) (?:(?:very|really|that|so) )?${Q}$`, 'g'), 'it'],
  [new RegExp(`\\b${NOT}\\b([^.,;!?]*?)\\b${Q} enough\\b`, 'g'), 'it'],
  [
    new RegExp(
      `^dont make ((?:it|him|her|them|me|(?:the|my) \\w+) )(?:(?:too|to|so|that|very) )?${Q}$`,
      'g',
    ),
    'opposite',
  ],
  [new RegExp(`\\bcant ((?:\\w+ )?)${Q}$`, 'g'), 'it'],
  [new RegExp(`\\b(?:less|${NOT}) (?:(?:too|to|so|that|very|as) )?(?:be )?${Q}`, 'g'), 'opposite'],
  [new RegExp(`\\b${VERY}too ${VERY}${Q}`, 'g'), 'opposite'],
  [new RegExp(`^still ((?:a bit |so |very )?)${Q}$`, 'g'), 'opposite'],
  [new RegExp(`^((?:${VERY}))(?:so|to) ${Q}${ENDS}`, 'g'), 'opposite'],
  [
    /^((?:the|these) (?:platform|block|step|stone|island|goal|net|hoop|gap|hole|road|field|world|maze)s? (?:is|are) )(tiny|mini|giant|huge|gigantic|enormous)$/g,
    'opposite',
  ],
  // Of many it is a complaint: "the stars are tiny".
  [/^((?:the|these|those) \w+s (?:are|look) )(tiny|giant|huge|gigantic|enormous)$/g, 'opposite'],
  // "she is tiny" tells who she is.
  [
    /^((?:he|she|it|they|(?:the|my) \w+) (?:is|are) )(tiny|mini|giant|huge|gigantic|enormous)$/g,
    'it',
  ],
  // "bad guy to fast"
  [
    new RegExp(
      `^((?!(?:i|we|it|want|make|have|need|try|change|turn|set|go|get|switch|put|add|back)\\b)(?:(?:the|my) )?[a-z]+ )to ${Q}$`,
      'g',
    ),
    'opposite',
  ],
  [new RegExp(`(${WISHED}\\b${IS} )${VERY}(?:(?:so|to) )?${VERY}${Q}${ENDS}`, 'g'), 'opposite'],
  [new RegExp(`^why (?:is|are|am|does|do) (.*?)(?:so |this |that )?${Q}$`, 'g'), 'opposite'],
];
/** Between two words of comparing nothing is complained of: "make it more easy". */
const MORE_OF = new RegExp(`\\bmore ${Q}`, 'g');

/** "I don't have enough time" */
const LACKS = new RegExp(
  `(?:\\bthere )?\\b${NOT}(?: (?:have|got|get))? enough\\b(?! \\w+er\\b)`,
  'g',
);
const COMPARED = /^(?:more|fewer|\w+er)$/;

/** A complaint as the wish that it means, in plain words. */
export function asWish(text: string): string {
  const said = reword(text, SAYINGS);
  return MEANINGS.reduce(
    (told, [pattern, asksFor]) =>
      told.replace(pattern, (all: string, ...groups: unknown[]) => {
        const words = groups.slice(
          0,
          groups.findIndex((group) => typeof group === 'number'),
        );
        const quality = words.pop() as string;
        // "the cat is faster" tells what shall be.
        if (
          asksFor === 'opposite' &&
          COMPARED.test(quality) &&
          !/\b(?:not|less|too|\w+nt)\b/.test(all)
        )
          return all;
        return `${words.join('')}${asksFor === 'it' ? gradeOf(quality) : opposite(quality)}`;
      }),
    said.replace(LACKS, 'more').replace(MORE_OF, (_, quality: string) => gradeOf(quality)!),
  )
    .replace(/\s+/g, ' ')
    .replace(/\b(\w+er)(?: \1)+\b/g, '$1')
    .trim();
}
