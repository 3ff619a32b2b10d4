import type { Group, Settings } from '../settings';
import { deedNamed, deedWith } from '../words/deeds';
import { friendItem, type Item } from '../words/items';
import { isFoe, type Noun } from '../words/noun';
import { amountAsked, apart, crowdOf, setCount } from './crowds';
import { foodOf } from './first/habits';
import { ANYBODY } from './first/waiting';
import type { Told } from './index';
import { lookOf, sized } from './looks';

// Changes of games in which one does something for whoever is there: who comes new needs it, too, and what comes new
// is what they want.

/** These are found, and brought to nobody. */
const FOUND = /^(?:coin|money|star|gem|diamond|heart|key|treasure|moon)$/;

export function addGuest(settings: Settings, asked: Noun, adds: boolean): Told[] | null {
  const { mood, ...calm } = asked;
  const noun: Noun = asked.isGuest ? calm : asked;
  const { creature: who, item, isMine, word, part } = noun;
  const host = settings.ITEMS.find(({ deed }) => deed);
  // Whoever hunts or helps the hero is no guest, however many they are.
  const isNoGuest = noun.mood || /^(?:ENEMIES|FRIENDS)$/.test(crowdOf(settings, noun) ?? '');
  // "eggs to find" lie about.
  if (!host?.deed || isNoGuest || (item && asked.purpose === 'find')) return null;
  // "more people", of customers
  const isAny = ({ deed, coat }: Item) =>
    deed && ANYBODY.test(word) && Boolean(coat) !== /^animals?$/.test(word);
  const there =
    settings.ITEMS.find(({ name, plural }) => name === word || plural === word) ??
    settings.ITEMS.find(isAny);
  // "a baby cow", where one feeds cows
  const look = there && { ...there, ...sized(noun) };
  if (look && noun.isOne && !noun.isThe && look.size !== there.size)
    return [setCount(settings, 'ITEMS', { ...apart(look, [there]), count: 0 }, 1)];
  // "can i see the horse" asks for no second one.
  const more = adds && !(noun.isThe && !noun.amount && !noun.count);
  if (there)
    return [
      setCount(settings, 'ITEMS', there, amountAsked(noun, there.count, more) ?? there.count),
    ];
  // Among houses or flowers that need something, somebody new is a friend.
  const isGuest = who && !who.ride && host.shape === 'friend';
  if (isGuest && !isMine && !isFoe(noun) && part !== 'friend') {
    const { times: _, ...deed } = host.deed;
    const row = deedNamed(deed.does);
    const guest = {
      ...friendItem(lookOf(noun)),
      deed: row.does === 'feed' ? deedWith(row, foodOf(who.name)) : deed,
      count: 0,
    };
    return [setCount(settings, 'ITEMS', guest, amountAsked(noun, 0, true) || (noun.isOne ? 1 : 3))];
  }
  if (!item || who || host.deed.way !== 'brings' || FOUND.test(item.name)) return null;
  const isThere = host.deed.signs.some(({ name }) => name === item.name);
  if (isThere && noun.amount !== 'only') return offer(settings, (signs) => signs);
  const stays = ({ name }: Item) => noun.amount !== 'only' && name !== item.name;
  return offer(settings, (signs) => [...signs.filter(stays), item]);
}

/** Whatever one brings to those who wait. */
export const isOffered = ({ ITEMS }: Settings, { item, word }: Noun) =>
  ITEMS.some(
    ({ deed }) =>
      deed?.way === 'brings' &&
      deed.signs.some(({ name, plural }) => name === item?.name || plural === word),
  );

/** "no pizza", in a restaurant, or "cookies instead of pizza" */
export function dropOffer(settings: Settings, old: Noun, next?: Noun): Told[] | null {
  if (!isOffered(settings, old)) return null;
  const isOld = ({ name, plural }: Item) => name === old.item?.name || plural === old.word;
  return offer(settings, (signs) => [
    ...signs.filter((sign) => !isOld(sign)),
    ...(next?.item ? [next.item] : []),
  ]);
}

function offer(settings: Settings, change: (signs: Item[]) => Item[]): Told[] | null {
  const next = settings.ITEMS.map((group): Group<Item> => {
    if (group.deed?.way !== 'brings') return group;
    const { signs, times } = group.deed;
    const deed = deedWith(deedNamed(group.deed.does), change(signs));
    return { ...group, deed: times ? { ...deed, times } : deed };
  });
  const wanted = new Set(next.flatMap(({ deed }) => deed?.signs.map(({ plural }) => plural) ?? []));
  if (wanted.size === 0) return null;
  settings.ITEMS = next;
  return [{ about: 'ITEMS', text: `They want ${[...wanted].join(' and ')} now.` }];
}
