import type { Settings } from '../settings';
import type { Clause, Mention } from '../words/mentions';
import type { Rule } from './index';
import { isEnemy, isHero, isItem } from './meant';

/** What the player wants of somebody or something that a wish names. */
export type Role = 'hero' | 'friend' | 'enemy' | 'thing';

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
/** What one rides or stands on is neither friend nor foe. */
const CARRIES = /^(?:rid(?:e|es|ing)|on|like)$/;
const BECOMES =
  /\b(?:make (?:it|me|him|her|the player|the hero|my \w+)(?: into)?|be|am|as|into|play|become) an?\b/;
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

export function roleOf(clause: Clause, mention: Mention, rule: Rule): Role | null {
  const { creature, item, parts, before, after } = mention;
  const isFoe = parts.includes('enemy');
  if (parts.includes('hero') || (!creature && !item && !isFoe)) return null;
  const own = before.slice(before.lastIndexOf('with') + 1);
  const telling = own.findLast((word) => FOE.test(word) || PREY.test(word));
  const isPrey = telling !== undefined && !FOE.test(telling);
  // "3 hearts" are lives.
  if (parts.includes('hearts') && !isPrey) return null;
  const isThing = !creature && !isFoe;
  const isFriend =
    creature &&
    (before.some((word) => IS_FRIEND.test(word)) || /^(?:friend|that helps)/.test(after));
  if (isFriend && telling === undefined) return 'friend';
  if (!rule.fresh) return roleInOpenGame(clause, mention, rule.settings, isThing || isPrey);

  if (IS_AFTER_YOU.test(after)) return 'enemy';
  if (isThing || isPrey) return 'thing';
  if (telling || isFoe || ATTACKS.test(after)) return 'enemy';
  if (own.some((word) => CARRIES.test(word))) return null;
  const { subject, decided, settings } = rule;
  if (decided.has('HERO') && isHero(settings, mention)) return null;
  if (before.at(-1) === 'my' || mention === subject) return 'hero';
  const many = creature!.plural === mention.word && creature!.plural !== creature!.name;
  // "a monster game" is about fighting them, "a monster that collects socks" is not.
  const isCross = creature!.mood === 'cross' && !/^(?:that|who|which|\w+s)\b/.test(after);
  return many || isCross || subject || decided.has('HERO') ? 'enemy' : 'hero';
}

function roleInOpenGame(
  clause: Clause,
  mention: Mention,
  settings: Settings,
  isThing: boolean,
): Role | null {
  if (/\b(?:want to be|play as|be) (?:an?|the) /.test(clause.text) && mention.creature)
    return 'hero';
  // "give the pig a crown" brings no other pig.
  if (mention.before.at(-1) === 'the' && isHero(settings, mention)) return null;
  if (comesIn(clause, mention)) {
    if (isThing || isItem(settings, mention)) return 'thing';
    const isMe = mention.before.at(-1) === 'my' || /\binstead$/.test(clause.text);
    return isMe ? 'hero' : 'enemy';
  }
  if (isHero(settings, mention)) return null;
  if (isEnemy(settings, mention)) return 'enemy';
  if (isItem(settings, mention)) return 'thing';
  return mention.creature && BECOMES.test(clause.text) ? 'hero' : null;
}
