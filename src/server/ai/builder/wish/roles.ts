import type { Clause, Mention } from '../words/mentions';
import type { Rule } from './index';
import { isEnemy, isHero, isItem } from './meant';

/** What the player wants of somebody or something that a wish names. */
type Role = 'hero' | 'friend' | 'enemy' | 'thing';

const FOE =
  /^(?:from|avoid\w*|against|fight\w*|shoots?|shooting|zap\w*|blast\w*|escap\w*|dodg\w*|evil|bad|angry|scary|defeat\w*|chased|beat\w*|beware|destroy\w*|defend\w*|waves?|stop\w*|by|enem\w+)$/;
const PREY =
  /^(?:collect\w*|catch\w*|eat\w*|find\w*|sav(?:e|es|ing)|rescu\w+|pick\w*|gather\w*|get\w*|grab\w*|search\w*|hunt\w*|looks?|looking)$/;
/** "a monster that chases me", "before the bunny gets you" */
const IS_AFTER_YOU =
  /^(?:(?:that|who|which|is|are|always|will|can|must|wants?|tries|try|to) )*(?:chas|attack|follow|hunt|get|catch|eat|bit|hurt|kill|fight|shoot|scare|steal|run(?:s|ning)? after)\w* (?:me|you|us|him|her|my|the (?:player|hero))\b/;
const ATTACKS = /^(?:chas|attack|follow)/;
/** "a pet dragon", "a girl and her dog" */
const IS_FRIEND = /^(?:pet|friend|friends?|friendly|nice|her|his|their|its)$/;
/** "add my dog rex he follows me" */
const COMES_ALONG = /\b(?:follow|help|come|go|walk)\w* (?:along )?(?:with )?me\b/;
/** What one rides or stands on is neither friend nor foe. */
const CARRIES = /^(?:rid(?:e|es|ing)|on|like)$/;
const BECOMES =
  /\b(?:make (?:it|me|him|her|the player|the hero|my \w+)(?: into)?|be|am|as|into|play|become) an?\b/;
const WANTS_TO_BE = /\b(?:want to be|play as|be) (?:an?|the) /;
/** What somebody does, not a noun: "that collects", "eats". */
const ACTS = /^(?:that|who|which|\w+s)\b/;
/** The verbs that bring in what was not there. */
const BRINGS = /^(?:add|put|bring|give|want|have|with)$/;

/** "where a mouse …", "you are a fox", "about cats" */
const SUBJECT =
  /(?:^| )(?:(?:where|about|are|am|i['’]m|as|be|play) (?:an?|the|my)(?: \w+)?|about|likes?|loves?)$/;

const NO_SUBJECT = new RegExp(`${FOE.source}|${PREY.source}|^(?:with|add|make)$`);

/** Whom the words of a new game name as the one that the player is. */
export function subjectIn(clauses: Clause[]): Mention | undefined {
  return clauses
    .flatMap(({ mentions }) => mentions)
    .find(({ creature, at, before, after }, i) => {
      // "3 little pigs run away" are whom one plays, "zombies" are not.
      const isOpening = i === 0 && at <= 2 && !before.some((word) => NO_SUBJECT.test(word));
      const isFirst = isOpening && creature?.mood !== 'cross' && !ATTACKS.test(after);
      return creature && (isFirst || SUBJECT.test(before.join(' '))) && !IS_AFTER_YOU.test(after);
    });
}

/** Whether somebody comes who was not there: "add a boss", "a monster that chases me". */
export function comesIn({ verb }: Clause, { before, after }: Mention): boolean {
  const isMore = before.some((word) => /^(?:more|another)$/.test(word));
  return BRINGS.test(verb) || isMore || IS_AFTER_YOU.test(after);
}

/** Somebody or something that a clause names, with what tells its role. */
interface Named extends Mention {
  clause: Clause;
  rule: Rule;
  /** What the nearest telling word before it makes of it. */
  told: 'foe' | 'find' | null;
  /** No creature, so it can only be there to collect. */
  isThing: boolean;
  /** The one whom the wish is about. */
  isSubject: boolean;
}
type Rules = [role: Role | null, when: (named: Named) => boolean][];

const isFriend = ({ creature, before, after, told }: Named) =>
  creature !== null &&
  told === null &&
  (before.some((word) => IS_FRIEND.test(word)) || /^(?:friend|that helps)/.test(after));
const isMine = ({ before }: Named) => before.at(-1) === 'my';

/** What somebody is in a new game: the first line that holds says it. */
const IN_NEW_GAME: Rules = [
  ['friend', isFriend],
  ['enemy', ({ after }) => IS_AFTER_YOU.test(after)],
  ['thing', ({ isThing, told }) => isThing || told === 'find'],
  ['enemy', ({ told, parts }) => told === 'foe' || parts.includes('enemy')],
  ['enemy', ({ after }) => ATTACKS.test(after)],
  [null, ({ before }) => before.some((word) => CARRIES.test(word))],
  [null, (named) => named.rule.decided.has('HERO') && isHero(named.rule.settings, named)],
  ['hero', (named) => isMine(named) || named.isSubject],
  // "with dragons"
  ['enemy', ({ creature, word }) => creature!.plural === word && creature!.name !== word],
  // "a monster game" is about fighting them, "a monster that collects socks" is not.
  ['enemy', ({ creature, after }) => creature!.mood === 'cross' && !ACTS.test(after)],
  ['enemy', ({ rule }) => rule.subject !== undefined || rule.decided.has('HERO')],
  ['hero', () => true],
];

/** What somebody is, or becomes, in a game that is there. */
const IN_OPEN_GAME: Rules = [
  ['friend', isFriend],
  ['hero', ({ creature, clause }) => creature !== null && WANTS_TO_BE.test(clause.text)],
  // "give the pig a crown" brings no other pig.
  [null, (named) => named.before.at(-1) === 'the' && isHero(named.rule.settings, named)],
  ['thing', (named) => comes(named) && (named.isThing || named.told === 'find')],
  ['thing', (named) => comes(named) && isItem(named.rule.settings, named)],
  ['friend', (named) => isMine(named) && COMES_ALONG.test(named.after)],
  ['hero', (named) => comes(named) && (isMine(named) || /\binstead$/.test(named.clause.text))],
  ['enemy', comes],
  [null, (named) => isHero(named.rule.settings, named)],
  ['enemy', (named) => isEnemy(named.rule.settings, named)],
  ['thing', (named) => isItem(named.rule.settings, named)],
  ['hero', ({ creature, clause }) => creature !== null && BECOMES.test(clause.text)],
];

function comes(named: Named): boolean {
  return comesIn(named.clause, named);
}

export function roleOf(clause: Clause, mention: Mention, rule: Rule): Role | null {
  const { creature, item, parts, before } = mention;
  const isFoe = parts.includes('enemy');
  if (parts.includes('hero') || (!creature && !item && !isFoe)) return null;
  const own = before.slice(before.lastIndexOf('with') + 1);
  const word = own.findLast((each) => FOE.test(each) || PREY.test(each));
  const told = word === undefined ? null : FOE.test(word) ? 'foe' : 'find';
  // "3 hearts" are lives.
  if (parts.includes('hearts') && told !== 'find') return null;
  const isThing = !creature && !isFoe;
  const isSubject = mention === rule.subject;
  const named = { ...mention, before: own, clause, rule, told, isThing, isSubject } as const;
  return (rule.fresh ? IN_NEW_GAME : IN_OPEN_GAME).find(([, when]) => when(named))?.[0] ?? null;
}
