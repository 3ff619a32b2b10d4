import { PRODUCT_SITE, siteRule } from '../../common/sites';
import type { Account } from '../accounts/accounts';
import type { Family } from '../family/family';
import { type Unfit, unfitIn } from '../safety/words';
import type { Store } from '../store';
import type { Alerts } from './alerts';
import type { Who } from './friends';

/**
 * The filter for everything that others can read: posts, comments, messages, names, rules, answers, and
 * each edit of them. A route asks before it keeps anything:
 *
 *   const problem = texts.problem(account, body.text, { to: [friend] });
 *   if (problem) return refuse(400, problem, { code: 'filtered' });
 *
 * `to`: who would read it, where these are few (a chat); leave it out where everybody does. What is
 * stopped from or to a kid is told to the kid's parents, without the words. Links to the portal's own
 * pages pass; `keeps` lets others pass too, such as the outside videos that the page plays in a post.
 */
export type Texts = ReturnType<typeof createTexts>;

export interface Reading {
  to?: Account[];
  keeps?(link: string): boolean;
}

interface SafetyAlert {
  /** Whether the kid wrote it, or would have got it. */
  dir: 'from' | 'to';
  text: string;
  at: number;
}

const REFUSALS: Record<Unfit, string> = {
  bad_word: 'That has a word that is not OK here. Try it without.',
  email: 'Please leave out e-mail addresses. They are private.',
  link: 'Links to other sites are not allowed here.',
  phone: 'Please leave out phone numbers. They are private.',
  address: 'Please never write where you or others live.',
  other_app: 'Please stay here to chat: no names from other apps.',
};

const NAMES: Record<Unfit, string> = {
  bad_word: 'a bad word',
  email: 'an e-mail address',
  link: 'a link to another site',
  phone: 'a phone number',
  address: 'a home address',
  other_app: 'a contact in another app',
};

const LINK = /\bhttps?:\/\/[^\s<>"'`]+/gi;
const OWN_PAGE = new RegExp(
  `^https://${siteRule(PRODUCT_SITE)}/(?:(?:play|i|g)/[a-z0-9]{6,16}(?:\\?ref=[a-z0-9]{6,16})?|s/\\d{1,12}-[0-9a-f]{16}|arena/?|Vellumo(?:#parents|\\?glink=[a-z0-9]{6,16})?)$`,
);
/** Longer than anything that may be written here. Looking through it would keep everybody waiting. */
const LONGEST = 10_000;
/** One is enough when somebody tries the same thing again and again. */
const REPEAT_MS = 10 * 60_000;

interface Services {
  store: Store;
  family: Family;
  alerts: Alerts;
  now(): number;
}

export function createTexts({ store, family, alerts, now }: Services) {
  store.tables('safety', [
    `create table safety_alerts (
      id integer primary key,
      kid integer not null references accounts on delete cascade,
      dir text not null,
      text text not null,
      at integer not null
    );
    create index safety_alerts_kid on safety_alerts (kid, at)`,
  ]);

  /** `told`: parents who know of it by another of their kids. */
  function tellParents(
    kid: Account,
    dir: SafetyAlert['dir'],
    text: string,
    told: Set<number>,
  ): void {
    const isRepeated = store.get(
      'select 1 from safety_alerts where kid = ? and text = ? and at > ? limit 1',
      kid.id,
      text,
      now() - REPEAT_MS,
    );
    if (isRepeated) return;
    store.run(
      'insert into safety_alerts (kid, dir, text, at) values (?, ?, ?, ?)',
      kid.id,
      dir,
      text,
      now(),
    );
    for (const { parent, isVerified, alerts: isWanted } of family.linksOfKid(kid)) {
      if (!isVerified || !isWanted || told.has(parent.id)) continue;
      told.add(parent.id);
      alerts.add(parent, { kind: 'parent_alert', icon: '🛡️', text });
    }
  }

  return {
    /** What is wrong with a text, in words for its author; null when everybody may read it. */
    problem(author: Account, text: unknown, { to = [], keeps }: Reading = {}): string | null {
      if (String(text ?? '').length > LONGEST) return 'That is too long.';
      const isKept = (link: string) => {
        const bare = link.replace(/(?<![).,!?])[).,!?]+$/, '');
        return OWN_PAGE.test(bare) || keeps?.(bare);
      };
      const words = String(text ?? '').replace(LINK, (link) => (isKept(link) ? ' ' : link));
      const unfit = unfitIn(words);
      if (!unfit) return null;
      const isKid = (who: Who) => family.ageOf(who) === 'kid';
      const name = NAMES[unfit];
      const told = new Set<number>();
      for (const reader of to.filter((each) => each.id !== author.id && isKid(each))) {
        const what = `We stopped ${name} that @${author.username} wrote to @${reader.username}.`;
        tellParents(reader, 'to', what, told);
      }
      if (isKid(author)) {
        tellParents(author, 'from', `We stopped ${name} that @${author.username} wrote.`, told);
      }
      return REFUSALS[unfit];
    },

    /** What was stopped from and to a kid, newest first. */
    safetyAlerts: (kid: Who): SafetyAlert[] =>
      store.all<SafetyAlert>(
        'select dir, text, at from safety_alerts where kid = ? order by at desc limit 50',
        kid.id,
      ),
  };
}
