import { GRADE, gradeOf, opposite } from './grades';
import { anywhere, reword } from './wordings';

// A complaint asks for its opposite: "the ghosts are too fast" is the wish that they are slower.

const Q = `(${GRADE})\\b`;
const IS =
  '(?:is|are|am|was|were|gets?|goes?|moves?|runs?|walks?|drives?|looks?|feels?|seems?|being)';
const VERY = '(?:(?:way|much|far|really|very|super|a bit|a little(?: bit)?|just) )*';
/** What shall be is no complaint. */
const WISHED =
  '(?!^(?:run|move|walk|drive|get)\\b)(?<!^(?:make|let|get|have|can|could|should|i want|turn|add|give|put)\\b.*)(?<!\\b(?:that|who|which|should|shall|must|to) )';
/** Not "want", and no elephant. */
const NOT = '(?:not|(?:do|does|did|is|are|was|were|ca|wo|should|could|would|has|have|had)nt)';
const ENDS = '(?=\\s*(?:$|\\b(?:for|when|because|in|on|to)\\b))';
const WINS =
  '(win|score|do (it|this)|beat (it|this|them)|make it|finish[ it]|get (it|them|past)|play (it|this)|(kill|catch) (them|him|it|her)[ all])';

/** What says of a game that it is too hard, too easy or too dark without these words. */
const SAYINGS = anywhere({
  '(it|this|the game|that) is for (babies|little kids|kids)\\b.*': 'harder',
  '(i|we) [always ](won|win) [TOO ](fast|quick|quickly|easy|easily|always)\\b.*': 'harder',
  '(i|we) always win': 'harder',
  'WHO (keeps?|always|only) [on ](dying|dieing|dies?|losing|loses?|crash\\w*|fall\\w*)\\b(?! (through|off)).*':
    'easier',
  [`(i|we|my [NAME ]RELATIVE[ NAME]) (cant|never|couldnt) [ever ]${WINS}\\b.*`]: 'easier',
  '(let|help|make) WHO win[ for once| once| sometimes]': 'easier',
  '^i want to win[ (more|always|easy|easier|once|now)\\b.*]$': 'easier',
  '^WHO (is |am |comes? |gets? )[always ]last$': 'easier',
  '^i [always ]fall (off|down|in|into NAME)[ all the time| always| every time| a lot]$|^i (always fall|fall (all the time|always|every time|a lot))$':
    'easier',
  'i [always ]die[ (always|a lot|every time|all the time|so (much|often)|too (much|often)|at)\\b.*]$':
    'easier',
  '(^never|dont let me|(i|we) dont want to) (die|lose|fall)\\b.*': 'easier',
  '(i|we) (died|lost|lose|(get|got) (killed|caught|eaten|hit))\\b.*': 'easier',
  '[it is |this is |that is ](not fair|unfair|isnt fair)\\b.*': 'easier',
  '(it|this|the game) (cheats|is cheating)\\b.*': 'easier',
  '[make it ]for (babys|babies|little kids|beginners|my little (brother|sister))$': 'easier',
  'they [always ](kill|catch|eat|get) me\\b.*': 'easier',
  '^.* (keeps?|always) [on ](kill|catch|hitt?|eat|gett?|hurt|attack|spawn|touch|bump)[s|ing] [on |into |in ](me|us)\\b.*':
    'easier',
  '^.* (gets?|kills?|catch(es)?|eats?|hits?) me (every time|always|all the time)$': 'easier',
  // Who is better than the child is too good.
  '^why (is|are) {WHO} (?=\\w+er than (me|us|i)\\b)': '$1 are too ',
  '(is|are) [always |much |way ](?=\\w+er (than|then) (me|us|i)\\b)': 'is too ',
  '{i am|my NAME is} [always |much |way ](?=(slower|smaller|weaker) than\\b)': '$1 too ',
  '^why (so|is it) (?=\\w+$)': 'it is too ',
  '(i|you|we) (cant|dont) see[ anything| nothing| much| a thing]$': 'brighter',
  '^slow [down ]{(the|my) NAME}[ down]$': '$1 slower',
  '^speed [up ]{(the|my) NAME}[ up]$': '$1 faster',
  'slow [it |them |him |her |me ]down': 'slower',
  'speed [it |them |him |her |me ]up': 'faster',
  'hurry up': 'faster',
});

/** "make it fast, but not too fast" asks for nothing besides. */
export const NOT_TOO = new RegExp(
  `[, ]*\\bbut (?:\\w+ )?(?:not|dont make it) (?:(?:too|to|so|that|very) )?${Q}`,
  'g',
);

/** The first that fits a clause says what it asks for. */
const MEANINGS: [pattern: RegExp, asksFor: 'it' | 'opposite'][] = [
  [new RegExp(`^((?:it|the \\w+) )(?:isnt|arent) (?:(?:very|really|that|so) )?${Q}$`, 'g'), 'it'],
  [new RegExp(`\\b${NOT}\\b([^.,;!?]*?)\\b${Q} enough\\b`, 'g'), 'it'],
  [new RegExp(`\\bcant ((?:\\w+ )?)${Q}$`, 'g'), 'it'],
  [new RegExp(`\\b(?:less|${NOT}) (?:(?:too|to|so|that|very|as) )?(?:be )?${Q}`, 'g'), 'opposite'],
  [new RegExp(`\\b${VERY}too ${VERY}${Q}`, 'g'), 'opposite'],
  [new RegExp(`^((?:${VERY}))(?:so|to) ${Q}${ENDS}`, 'g'), 'opposite'],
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
const LACKS = new RegExp(`\\b${NOT}(?: (?:have|got|get))? enough\\b(?! \\w+er\\b)`, 'g');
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
