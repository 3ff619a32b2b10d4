/*
 * Helps a player find people to befriend and mark friends as close. Search and suggestions work
 * alike: gather candidates, drop those that the permission checks forbid, cut to a maximum, and
 * let `people.list` turn the rest into what this viewer may see. Suggestions come from the friends
 * of friends, less those the player has hidden, which are kept in a table set up when the routes
 * are created.
 */
import type { Account } from '../../accounts/accounts';
import { ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';

/**
 * Holds for the whole trimmed text: 2 to 24 plain letters, digits or underscores. A search with a
 * blank inside, such as "mia k", gets the same hint as a single letter.
 */
const TYPED = /^\w{2,24}$/;
const MOST_FOUND = 12;
const MOST_SUGGESTED = 8;
const KID_NOTE = 'No one found. Type your friend’s exact username.';
/** Says nothing of their age: who looks for children must not find out here. */
const NOTHING_NEW = refuse(404, 'They are not in your list.');

/** Who to be friends with, and who of them is close. */
export function searchRoutes(social: Social): SocialRoutes {
  const { accounts, people, friends, may, store } = social;

  /** By user name or shown name, who begins with it first. */
  const candidates = (typed: string) => {
    // False sorts before true, so for "mia" the order is mia, then miab, then lamia, each group by
    // user name. The left join keeps accounts that have no saved profile. `instr` takes an
    // underscore literally, where `like` would let it match any character.
    const found = store.all<Account>(
      `select accounts.id, username from accounts left join profiles on account = accounts.id
       where instr(lower(username), :typed)
         or instr(lower(json_extract(profile, '$.display_name')), :typed)
       order by lower(username) <> :typed, instr(lower(username), :typed) <> 1, username limit 200`,
      { typed: typed.toLowerCase() },
    );
    return found;
  };

  store.tables('suggestions', [
    `create table hidden_suggestions (
      account integer not null references accounts on delete cascade,
      other integer not null references accounts on delete cascade,
      primary key (account, other)
    ) without rowid`,
  ]);

  return {
    'GET /social/search': accounts.signedIn(({ query }, account) => {
      const typed = query.get('q')?.trim() ?? '';
      if (!TYPED.test(typed)) return ok({ results: [], note: 'Type at least 2 letters.' });
      // Filtered before it is cut, so that people who may not be found do not use up the 12
      // places.
      const found = candidates(typed)
        .filter((other) => may.find(account, other, typed))
        .slice(0, MOST_FOUND);
      const results = people.list(account, found, (other) => people.relation(account, other));
      return ok({ results, note: may.isKid(account) ? KID_NOTE : 'No one found.' });
    }),

    'GET /social/close-friends': accounts.signedIn((_request, account) => {
      // Being on the stored list of friends is not enough: `areFriends` must agree as well before
      // somebody is shown or can be marked as close.
      const all = friends.of(account).filter((friend) => may.areFriends(account, friend));
      const list = people.list(account, all, (friend) => ({
        close: friends.isClose(account, friend),
      }));
      return ok({ count: list.filter(({ close }) => close).length, people: list });
    }),

    'POST /social/close-friends': accounts.signedIn(({ body }, account) => {
      const friend = people.find(account, body.username);
      if (!friend || !may.areFriends(account, friend)) return NOBODY;
      // Only a real `true` marks the friend as close; anything else, a missing value too, takes
      // the mark away.
      friends.setClose(account, friend, body.on === true);
      const close = friends.of(account).filter((each) => friends.isClose(account, each));
      return ok({ count: close.length });
    }),

    'GET /social/suggestions': accounts.signedIn((_request, account) => {
      // An empty list and no refusal, so the page needs no case of its own for kids or for
      // accounts that are not open.
      if (may.isKid(account) || !may.isOpen(account)) return ok({ suggestions: [] });
      const known = friendsOfFriends(social, account);
      // Anybody with a relation other than `none` is left out, so a pending request is not
      // suggested again. The count in common travels on the person, because `people.list` hands
      // only that object to the function that writes the reason.
      const suggested = known
        .filter(
          ({ person }) =>
            may.suggest(account, person) &&
            friends.relation(account, person) === 'none' &&
            !isHidden(account, person),
        )
        .slice(0, MOST_SUGGESTED)
        .map(({ person, common }) => ({ ...person, common }));
      return ok({
        suggestions: people.list(account, suggested, ({ common }) => ({
          why: common === 1 ? '1 friend in common' : `${common} friends in common`,
        })),
      });
    }),

    'POST /social/suggestions/hide': accounts.signedIn(({ body }, account) => {
      const other = people.byName(text(body.username));
      if (!other) return NOTHING_NEW;
      // Hiding the same person twice changes nothing: the pair is the primary key, and the second
      // insert is ignored.
      store.run('insert or ignore into hidden_suggestions values (?, ?)', account.id, other.id);
      return ok({});
    }),
  };

  function isHidden(account: Account, other: Account): boolean {
    return (
      store.get(
        'select 1 from hidden_suggestions where account = ? and other = ?',
        account.id,
        other.id,
      ) !== undefined
    );
  }
}

/** Who knows most of one's friends comes first. A kid's friends are not given away. */
function friendsOfFriends({ friends, may }: Social, account: Account) {
  const found = new Map<number, { person: Account; common: number }>();
  for (const friend of friends.of(account)) {
    if (!may.areFriends(account, friend) || may.isKid(friend)) continue;
    for (const person of friends.of(friend)) {
      // Somebody met through two friends goes from 0 to 1 and then to 2, and stays a single entry
      // in the map.
      const common = (found.get(person.id)?.common ?? 0) + 1;
      found.set(person.id, { person, common });
    }
  }
  // The sort is stable, so people with equal counts stay in the order in which they were found.
  return [...found.values()].sort((a, b) => b.common - a.common);
}
