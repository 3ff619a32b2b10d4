import type { Settings } from '../settings';
import { isFirstName } from '../words/no-slips';
import { RELATIVE } from '../words/relatives';
import { withPlainNames } from './naming';
import { withoutTalk } from './talk-around';

// "I was wondering if you could make it night, if you have time": what is said around an order asks for nothing.

const ORDER =
  '(?:please |just |also |then )?(?:make|add|put|give|turn|change|take|remove|let|paint|call|name)\\b';
const CAN = '(?:can|could|should|must|may|might|have to|need to|gotta)';

/** What leads to an order … */
const BEFORE = new RegExp(
  `^(?:(?:ok(?:ay)?|so|now|hmm?|well|oh|and|but),? )*(?:${[
    `i(?: a|['’])?m wondering (?:if|whether) (?:you|we) ${CAN}`,
    `i (?:was wondering|wonder|wanted to ask(?: you)?) (?:if|whether) (?:you|we) ${CAN}`,
    `(?:you|we) (?:really |now )?(?:have to|need to|must|should|gotta)(?: now| really)?`,
    `(?:please )?don['’]?t forget to`,
    `(?:(?:my|her|his|the) )?(?:\\w+ )?${RELATIVE} (?:says?|said|thinks?|told me)(?: that)? (?:you|we|i) ${CAN}`,
    `(?:as|i(?: a|['’])?m) an? [\\w ]{2,20}?,? (?:and )?i(?: woul|['’])d like (?:you )?to`,
    '(?:the )?(?:next|last|other|one more|another|second)(?: thing| one| wish| change)?(?: is)?[:,.]?',
    '(?:oh )?wait(?: a (?:sec|second|minute|moment))?,? (?:before|until) [^,.]{3,40}?,?',
    'the only (?:thing|problem) [^,.]{3,60}? so',
    'what (?:happens|would happen) if (?:you|we|i)',
    `(?:it|this|that)(?: wa| i|['’])s (?:\\w+ )?(?:fun|good|nice|cool|great),? but`,
    `(?:i|we)(?: woul|['’])d (?:really )?(?:like|love|prefer) (?:it if )?you (?:to|could|would)`,
  ].join('|')}) (?=${ORDER})`,
  'i',
);

/** … and what follows one. */
const BEHIND = new RegExp(
  `(?<=\\b(?:${ORDER}|(?:should|could|can) (?:.{2,20} )?(?:be|have)|too) .{3,}?)[,.?!]* (?:${[
    "(?:and )?then (?:i|we|he|she)(?: am|['’]?m| is|['’]?s| are|['’]?re| will be) (?:\\w+ )?(?:happy|glad|pleased|done|good|ok)",
    "(?:because )?that(?: i|['’]?)s (?:what|how|why|the way) .+",
    '(?:because )?(?:i|we|she|he|my \\w+) (?:think|find|feel|hope|say|guess)s? (?:that )?(?:it|that|this|he|she|they|then)\\b(?!.*\\b(?:should|must|can|could|want|needs?|make|more|less)\\b).+',
    "(?:when(?:ever)?|if|as soon as) you (?:have (?:the )?time|can|want|like|could|do not mind|don['’]?t mind)",
    "if (?:it|that)(?: i|['’]?)s (?:not )?(?:too )?(?:much |an? )?(?:work|trouble|problem|possible|ok(?:ay)?|hard|difficult)(?: for you)?",
    '(?:please )?(?:can|could) you (?:please )?fix (?:it|that|this)(?: please)?',
    '(?:because )?(?:it|that|this) would (?:really )?(?:help|make) .+',
    'i asked [^,.]{2,30} and (?:he|she|they) said (?:yes|ok\\w*|i can)',
    '(?:for|in) (?:the|our|my|this) (?:next |whole )?(?:round|class|game|time|turn|party|birthday|holidays?|weekend)',
  ].join('|')})(?=[\\s.!?]*$)`,
  'i',
);

const OPINION =
  /^(?:if (?:it|that)(?:['’]?s| is) (?:possible|ok(?:ay)?)|in my opinion|honestly|to be honest|if you ask me|personally|hi,? its me again),? /i;

/** "she keeps walking off the edge, can you stop that": what is wrong says it all, unless "that" is the rain. */
const HELP_WITH_IT =
  /(?<=^(?!.*\b(?:rain|snow|fog|wind|music|song|sounds?|noise|night|dark))[^,.!?]*\w \w+ \w[^,.!?]*)[,.!?]* (?:(?:and|so|but) )?(?:can|could|would) (?:you|u) (?:please )?(?:(?:stop|fix|help with|do something (?:about|against)) (?:that|this)|help(?: (?:me|us|him|her))?|do something)(?: please)?(?=\W*$)/i;

/** "Emil wants a dog" */
const WANTS = /^(?:and )?([a-z]+) (?:wants?|would (?:like|love)) (?=(?:an?|the|some|more|to) )/i;

/** Who writes more than this tells a story. */
const LONGEST = 300;

const isCalled = ({ FRIENDS, ENEMIES }: Settings, who: string) =>
  [...FRIENDS, ...ENEMIES].some(({ called }) => called?.toLowerCase() === who.toLowerCase());

/** A wish as an order, and with the names that it gives in plain words. */
export function plainOrder(game: Settings, wish: string, earlier: string): string {
  if (wish.length > LONGEST) return withPlainNames(wish, earlier);
  const order = withoutTalk(wish).replace(OPINION, '').replace(BEFORE, '').replace(BEHIND, '');
  const own = order.replace(WANTS, (said, who: string) =>
    // "Rex wants a hat", where the dog is Rex
    isFirstName(who.toLowerCase()) && !isCalled(game, who) ? 'i want ' : said,
  );
  return withPlainNames(own.replace(HELP_WITH_IT, ''), earlier);
}
