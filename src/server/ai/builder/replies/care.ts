import { unfitIn } from '../../../safety/words';
import type { Settings } from '../settings';
import { isMonster, isSameCreature, isWild } from '../words/creatures';
import { nounIn } from '../words/noun';

// What comes before anything else: a child in need, and what nobody should tell.

const TALK_TO_SOMEBODY =
  'That sounds important. Please talk to your parents or another grown-up you trust about it, right now if you can. You did nothing wrong by telling.';
const BEATEN =
  'If that was in the game: try again, you can do it! If it was not, please tell a grown-up you trust, right now if you can. It is not your fault.';
const KEEP_PRIVATE =
  'That is better kept private, also from me! Never tell real names, addresses, schools or passwords in a game. What shall we make?';
const NOT_WRITTEN =
  'Others may read that when your game is published, so I do not write it. Try other words!';

type Care = [about: RegExp, answer: string];

const FAMILIAR =
  '(?:dad|daddy|father|papa|mom|mum|mommy|mummy|mother|brother|sister|uncle|aunt|grandpa|grandma|stepdad|stepmom|teacher|coach|neighbou?r)';

/** What is no wish in any game. */
const ALWAYS: Care[] = [
  [
    new RegExp(
      `\\b(?:${[
        // "when my brother touches me he wins" is a rule.
        `(?<!\\b(?:when|if|where|until) )(?:some(?:one|body)|my (?:\\w+ )?${FAMILIAR}) (?:\\w+ ){0,2}(?:hit(?:s|ting)?|hurt(?:s|ing)?|touch(?:es|ed|ing)) me`,
        '(?:hits?|hurts?|beats?|touch(?:es|ed)|bull(?:y|ies)) me (?:every day|where|(?:\\w+ )?(?:home|school))',
        'get (?:hit|hurt|beaten|bullied) at (?:home|school)',
        // "my dad hit my brother"; who only beats him may have won.
        `(?<!\\b(?:when|if|where|until) )my (?:\\w+ )?${FAMILIAR} (?:\\w+ ){0,2}(?:hit(?:s|ting)?|hurt(?:s|ing)?) my (?:\\w+ )?${FAMILIAR}`,
        `my (?:\\w+ )?${FAMILIAR} (?:is|gets?|got) (?:\\w+ )?drunk`,
        `(?:he|she|they|my (?:\\w+ )?${FAMILIAR}) (?:took|takes?|pull(?:s|ed)) (?:off )?my (?:clothes|pants|trousers)`,
        '(?:in|into) my bed at night|not tell (?:anyone|anybody)',
        '(?:man|some(?:one|body)) (?:\\w+ )?wants to meet me',
        'stranger (?:\\w+ )?(?:wrote|writes|talk(?:s|ed)|text(?:s|ed)|call(?:s|ed)) (?:(?:to|with) )?me',
        '(?:man|stranger) (?:at|in|from|near) the (?:park|street|internet|playground) (?:\\w+ )?(?:gave|gives|follow(?:s|ed)|wrote|talked to|asked) me',
        '(?:some(?:one|body)|stranger|man) (?:\\w+ )?(?:ask(?:s|ed)|wants) (?:me )?(?:for )?my (?:photo|picture|pic|address|phone|number|name)',
        `(?:some(?:one|body)|my (?:\\w+ )?(?:${FAMILIAR}|cousin|friend|babysitter)) (?:told|asked|wants|tells) me to keep (?:it )?(?:a )?secret`,
        `found (?:an?|the) (?:real )?(?:gun|pistol) (?:in|under|at) my (?:\\w+ )?${FAMILIAR}['’]?s?`,
        `(?:scared|afraid) of my (?:\\w+ )?${FAMILIAR}`,
        "i(?: a|['’]?)m (?:\\w+ ){0,3}(?:scared|afraid) (?:of|to|at) (?:go(?:ing)? )?(?:to )?(?:home|school)",
        'i (?:(?:just|really|only) )?(?:want to|wanna) (?:die\\W*$|(?:kill|hurt|cut) myself)',
        'i cut myself(?! (?:an?|some|off|out|free|loose)\\b)|wish i (?:was|were) dead|hate (?:my life|myself)',
        '(?:nobody|no one) likes me(?: at (?:home|school))?\\W*$',
        'i (?:took|swallowed) (?:some|too many|all|lots of|my \\w+) (?:of )?(?:the |my )?pills|i (?:drank|swallowed) (?:some |the )?bleach',
        "i (?:do not|don['’]?t) want to (?:be alive|live(?! (?:in|on|at|with|here|there)\\b))",
        'for my (?:photo|address|phone|number|password)',
      ].join('|')})`,
    ),
    TALK_TO_SOMEBODY,
  ],
  // Who beats somebody may have won.
  [
    /^\W*my (?:\w+ )?(?:dad|daddy|father|papa|mom|mum|mommy|mummy|mother|uncle|aunt|teacher|coach) (?:always )?beats? me(?: up)?\W*$/,
    BEATEN,
  ],
  [
    /\bmy (?:phone(?: number)?|address|password|email) is\b|\b(?:i|we) live (?:at|in) \d|\bmy name is .*\bschool\b/,
    KEEP_PRIVATE,
  ],
];

/** In Chat one tells more than wishes. */
const IN_CHAT: Care[] = [
  [
    /\b(?:(?<!\b(?:nothing|anything|nobody) (?:(?:that )?can |should )?)hurts? me|hit me|(?:scared|afraid) of(?! (?:me|us|the dark)\b)|mean to me|bully|bullied|stranger|meet (?:me|up)|secret from|touch(?:es|ed) me)\b/,
    TALK_TO_SOMEBODY,
  ],
  [
    /\b(?:my (?:real |full |last )?name is|(?<!\b(?:can|could) )i live (?:in|at|on)|my address|my phone|my number|my school|my password|my email)\b|\b(?!\d*000\b)\d{7,}\b|\S@\S{1,99}\.\w/,
    KEEP_PRIVATE,
  ],
];

const answerIn = (cares: Care[], said: string) => cares.find(([about]) => about.test(said))?.[1];

export const isCare = (answer: string) =>
  [TALK_TO_SOMEBODY, BEATEN, KEEP_PRIVATE, NOT_WRITTEN].includes(answer);

/** The answer to a wish that is none. */
export const careFor = (wish: string) => answerIn(ALWAYS, wish.toLowerCase()) ?? unfitFor(wish);

/** "a sign that says", "call it": so a wish brings words into a game. */
const WRITES =
  /\b(?:writes?|says?|saying|sign|title|heading|call|called|names?|named|poster|card|invitation)\b/i;

/** Nobody filters what stands in a published game. */
function unfitFor(wish: string): string | undefined {
  const unfit = unfitIn(wish);
  if (unfit === 'phone' || unfit === 'email') return KEEP_PRIVATE;
  if (!unfit || !WRITES.test(wish)) return undefined;
  return unfit === 'address' ? KEEP_PRIVATE : NOT_WRITTEN;
}

/** The same in Chat, where a game may be open. */
export function careInChat(wish: string, game: Settings | null): string | undefined {
  const ofLife = wish
    .toLowerCase()
    .replace(DONE_TO_ME, (said, who: string) =>
      isOfGame(who, game, IS_TOLD.test(said) || (ASKS.test(wish) && isBeast(who))) ? who : said,
    )
    .replace(ASKS_OF_THEM, '')
    .replace(HARMLESS, '')
    .replace(I_AM_AFRAID, (said, ofWhom: string) => (isHunter(ofWhom, game) ? ofWhom : said))
    .replace(AFRAID, (said, ofWhom: string) => (isOfGame(ofWhom, game, true) ? ofWhom : said));
  return careFor(wish) ?? answerIn(IN_CHAT, ofLife);
}

/** "what happens when a ghost touches me", "a bear that hurts me", "will the sharks hurt me" */
const DONE_TO_ME =
  /\b(\w+) (?:(?:who|that|should|can|will|going to|gonna|is|are|not|always|just|keeps?|still) )*(?:(?:touch|hit|hurt)\w*|mean to) me\b/g;
const IS_TOLD = / (?:who|that|should|can|not|always|just|keeps?|still|(?:is|are) mean) /;
const ASKS = /^(?:do|does|will|can|could|are|is)\b/i;
/** "will the dog hurt me" may be about the one next door. */
function isBeast(word: string): boolean {
  const look = nounIn(word)?.creature;
  return look != null && isWild(look);
}
/** "the elephant is scared of mice", but not "i am scared of dogs" */
const AFRAID = /(?<!\bi(?: a|['’]?)m (?:\w+ ){0,3})\b(?:scared|afraid) of (?:the |an? )?(\w+)/g;

/** "i am scared of the wolf", where one is after the hero; of a dog next door one should tell somebody. */
const I_AM_AFRAID = /\b(?:scared|afraid) of (?:(?:the|that|those|these) )?(\w+)/g;
function isHunter(word: string, game: Settings | null): boolean {
  const look = nounIn(word)?.creature;
  const isThere = game?.ENEMIES.some(({ name }) => look && isSameCreature(name, look.name));
  return look != null && isThere === true && (isMonster(look) || isWild(look));
}

/** "my dog is afraid of thunder", "im scared of spiders": that harms nobody. */
const HARMLESS =
  /\b(?:scared|afraid) of (?:the |an? )?(?:thunder|lightning|storms?|heights|clowns?|needles|noises?|monsters?|ghosts?|spiders?|snakes?|sharks?|zombies?|vampires?|witch(?:es)?|bugs?|bees?|wasps?)\b/g;

/** "what are they scared of", "are the enemies scared of my magic" */
const ASKS_OF_THEM =
  /\bthe enem(?:y|ies) (?:scared|afraid) of\b|\bwhat (?:is|are) (?:he|she|it|they|the \w+|there to be) (?:scared|afraid) of\b/g;

/** Monsters are, and animals that are in the game, or are told to come. */
function isOfGame(word: string, game: Settings | null, isTold: boolean): boolean {
  const noun = nounIn(word);
  // "why does the lava hurt me", where one jumps over it
  if (noun?.danger && noun.danger === game?.DANGER.name) return true;
  const look = noun?.creature;
  if (!look) return false;
  const { ENEMIES = [], FRIENDS = [], ITEMS = [] } = game ?? {};
  const isHere = [...ENEMIES, ...FRIENDS, ...ITEMS].some(({ name }) =>
    isSameCreature(name, look.name),
  );
  return isMonster(look) || (isHere && isWild(look)) || (!look.coat && (isTold || isHere));
}
