import type { BuiltGame, MemoriesReply } from '../../../common/social/self';
import type { Account } from '../../accounts/accounts';
import { ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';

/** In a year with a 29th of February. */
const DAYS = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];
const SOON_DAYS = 14;
const DAY_MS = 24 * 60 * 60_000;
const DATE = /^(\d\d)-(\d\d)$/;
const YEARS_BACK = 10;

interface Birthday {
  month: number;
  day: number;
  show: 'off' | 'friends';
}

/** Birthdays without a year, and what somebody did on this day in earlier years. */
export function birthdayRoutes(social: Social): SocialRoutes {
  const { accounts, people, friends, may, published, games, desk, store } = social;
  store.tables('birthdays', [
    `create table birthdays (
      account integer primary key references accounts on delete cascade,
      month integer not null,
      day integer not null,
      show text not null
    )`,
  ]);

  const birthdayOf = ({ id }: Account) =>
    store.get<Birthday>('select month, day, show from birthdays where account = ?', id);
  const record = (account: Account) => ({
    birthday: birthdayOf(account) ?? null,
    can_share: canShare(account),
    kid: may.isKid(account),
  });
  const canShare = (account: Account) => may.isOpen(account) && !may.isKid(account);

  return {
    'GET /social/birthday': accounts.signedIn((_request, account) => ok(record(account))),

    'POST /social/birthday': accounts.signedIn(({ body }, account) => {
      if (body.remove === true) {
        store.run('delete from birthdays where account = ?', account.id);
        return ok(record(account));
      }
      const [month, day] = [Number(body.month), Number(body.day)];
      if (!isDate(month, day)) return refuse(400, 'That day is not in the calendar.');
      const show = body.show === 'friends' && canShare(account) ? 'friends' : 'off';
      store.run(
        'insert or replace into birthdays values (?, ?, ?, ?)',
        account.id,
        month,
        day,
        show,
      );
      const note =
        show === 'friends' ? 'Saved! Your friends see it on the day.' : 'Saved! Only you see it.';
      return ok({ ...record(account), note });
    }),

    'GET /social/birthdays': accounts.signedIn(({ query }, account) => {
      const day = dayIn(query);
      if (!day) return refuse(400, 'Which day is it?');
      const own = birthdayOf(account);
      const coming = friends
        .of(account)
        .filter((friend) => may.areFriends(account, friend) && !may.isKid(friend))
        .flatMap((friend) => {
          const birthday = birthdayOf(friend);
          if (birthday?.show !== 'friends') return [];
          const { month, day: date } = birthday;
          const in_days = daysUntil(day, birthday);
          return people.list(account, [friend], () => ({ month, day: date, in_days }));
        })
        .filter(({ in_days }) => in_days <= SOON_DAYS)
        .sort((a, b) => a.in_days - b.in_days);
      return ok({
        mine_today: own !== undefined && daysUntil(day, own) === 0,
        today: coming.filter(({ in_days }) => in_days === 0),
        soon: coming.filter(({ in_days }) => in_days > 0),
      });
    }),

    'GET /social/memories': accounts.signedIn(({ query }, account) => {
      const day = dayIn(query);
      // Minutes west of Greenwich, as browsers count them.
      const west = Number(query.get('tz') ?? 0);
      if (!day || !Number.isFinite(west)) return refuse(400, 'Which day is it?');
      const posts: NonNullable<MemoriesReply['posts']> = [];
      const played: BuiltGame[] = [];
      for (let ago = 1; ago <= YEARS_BACK; ago++) {
        const date = new Date(day);
        date.setUTCFullYear(date.getUTCFullYear() - ago);
        // There is no 29th of February in most years.
        if (date.getUTCDate() !== new Date(day).getUTCDate()) continue;
        const from = date.getTime() + west * 60_000;
        const isThen = (at: number) => at >= from && at < from + DAY_MS;
        for (const post of desk.feed.postsBetween(account, from, from + DAY_MS)) {
          posts.push({ ...post, years_ago: ago });
        }
        for (const game of published.ofAccount(account)) {
          if (!isThen(game.publishedAt)) continue;
          const { id, title, thumb, badges } = games.summary(game);
          played.push({ id, title, thumb, years_ago: ago, play: badges[0]?.url ?? '' });
        }
      }
      return ok({ posts, games: played });
    }),
  };
}

function isDate(month: number, day: number): boolean {
  return Number.isInteger(day) && day >= 1 && day <= (DAYS[month - 1] ?? 0);
}

/** The asker's own day, as midnight of Greenwich. */
function dayIn(query: URLSearchParams): number | null {
  const [, month, day] = DATE.exec(query.get('d') ?? '') ?? [];
  const year = Number(query.get('y'));
  if (!isDate(Number(month), Number(day)) || !(year > 2000 && year < 3000)) return null;
  return Date.UTC(year, Number(month) - 1, Number(day));
}

/** Who was born on the 29th of February celebrates on the 1st of March in other years. */
function daysUntil(today: number, { month, day }: Birthday): number {
  const year = new Date(today).getUTCFullYear();
  const next = [year, year + 1]
    .map((each) => Date.UTC(each, month - 1, day))
    .find((date) => date >= today)!;
  return Math.round((next - today) / DAY_MS);
}
