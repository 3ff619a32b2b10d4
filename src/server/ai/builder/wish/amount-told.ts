import { type Engine, isFollowed } from '../follows';
import type { Settings } from '../settings';
import { NUMBERS, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { said } from '../words/wordings';
import { amountOf } from './amounts';
import { crowdOf } from './crowds';
import { inShort } from './pieces';

/** What it costs, how long something else lasts, and when it comes, are rules: "every 10 seconds", "he takes 2 hearts". */
const OF_A_RULE = said(
  '(every|each|per|(?<!\\b(survive|last|play) )for|wait\\w*|until|before|away|back|costs?|takes|take(?= .*(life|lives|hearts?)$)|took|steals?|gives?|comes?|appears?|drops?|hides?|sleeps?|freezes?|was|were|had|always|already|left|ahead|behind|why|right)',
  '(i|we) (should|must|have to|may|am allowed to|are allowed to) [only ](stop|play|go|leave)',
  '^(when|if|once|as soon as) (i|we|he|she|it|they) (have|has|had|lose|loses) .*\\b(should|want|get|gets|can|must|comes?)',
  'an? (break|pause|rest)',
  '(when|if|once) .* gets?|(bored|tired|scared|sad|frustrated) after',
  '(falls?|crash(es)?|dies?) .*after',
  '(i|he|she|it|they|we) ((?!need|(?<=\\bif it )end)\\w+ed|lost|won|beat|got|did|made|ran|fell|caught|found|let)',
  // "the dragon came after 10 seconds"
  '(the|my) [NAME ]NAME ((?!need|want)\\w+ed|came|went|ran|fell|got|won|flew|ate)',
  // "she finds them in ten seconds"
  '(he|she) (?!(has|needs|wants|gets)\\b)\\w+s',
  'COMPARED',
  // "i only have 10 seconds" complains of it.
  '^(i|we|he|she) (only (have|has|get|gets)|(have|has|get|gets) (only|1))',
);

/** "after about five minutes" */
const SPELLED = /\b(?:two|three|four|five|six|seven|eight|nine|ten)\b(?= (?:minute|second)s?\b)/gi;

/** "its over after 2 seconds", "the bull catches me in 1 second" */
const TOO_SOON = said('(over|ends?|finished|dead|me|us) (after|in) \\d seconds?');

/** "the dragon died after like one second", "the ghosts were dead in 2 seconds" */
const GONE_SOON = said(
  '^[and |but ](the|my) [first ]{NAME} [(is|are|was|were) ][already ](dead|died|dies?|gone|beaten|lasted|lived)( (after|in|for|like|about|only|just))* (NUMBER|a) seconds?$',
);

/** "i lose when they hit me 3 times", "3 hits and i am dead", "you can only lose 3 times" */
const HITS = said(
  '(hit|touch|catch|get|bite|sting|eat|kill)(e?s)? (me|you|us|him|her) [only ]{\\d+} times',
  '{\\d+} (hits|touches|bites)',
  '(can|should|may|must) [only ](lose|die) [only ]{\\d+} times',
);
const LOSES = said('(lose|die|dead|out|over|lost)s?');

/**
 * How much of something a sentence tells that no rule understands: "put 2 minutes on the clock", "it should be 1 lap
 * only", "you run out of air after 60 seconds".
 */
export function amountTold(wish: string, game: Settings, engine: Engine): string | undefined {
  const { KIND: kind } = game;
  const text = inShort(wish.replace(SPELLED, (word) => `${NUMBERS[word.toLowerCase()]}`))
    .replace(/\bonce$/, '1 times')
    .replace(/\btwice\b/, '2 times');
  const gone = nounIn(GONE_SOON.exec(plain(wish))?.[1] ?? '');
  if (gone && crowdOf(game, gone) === 'ENEMIES') return 'make it harder';
  if (OF_A_RULE.test(text)) return undefined;
  if (TOO_SOON.test(text)) return 'make it easier';
  const hits = LOSES.test(text) && HITS.exec(text)?.slice(1).find(Boolean);
  if (hits && isFollowed(engine, kind, 'HEARTS')) return `${hits} hearts`;
  const amounts = [...text.matchAll(/\b\d+ ([a-z]+)/g)].filter(([, name = '']) => {
    const noun = nounIn(name);
    const amount = noun && amountOf(noun, kind);
    return amount && isFollowed(engine, kind, amount);
  });
  return amounts.length === 1 ? amounts[0]![0] : undefined;
}
