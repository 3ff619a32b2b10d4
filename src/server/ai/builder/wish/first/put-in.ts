import { DEFAULTS, type Group, type Settings } from '../../settings';
import { creature, type Look } from '../../words/creatures';
import { deedNamed } from '../../words/deeds';
import { oneOf } from '../../words/english';
import { friendItem, type Item, unknownItem } from '../../words/items';
import { isFoe } from '../../words/noun';
import { DANGERS, type Danger } from '../../words/worlds';
import { amountOf, set } from '../amounts';
import { isUnknown } from '../asks';
import { piece } from '../clothes';
import { apart, type Crowd, MOST } from '../crowds';
import { lookOf } from '../looks';
import { goTo } from '../places';
import type { Named } from './idea';
import { SCENERY } from './no-names';
import type { Role } from './roles';

// Puts who and what a wish names into the new game, each in its part.

export function place(
  settings: Settings,
  decided: Set<keyof Settings>,
  named: Named & { role: Role },
  isSaved: boolean,
): void {
  const { role, creature: who, item, part, world, danger, relation, count, color } = named;
  if (role === 'hero' && who) {
    settings.HERO = lookOf(named);
    decided.add('HERO');
    // "3 kittens": the others come along, or race against one.
    if (count && count > 1) {
      const crowd = settings.KIND === 'race' ? 'ENEMIES' : 'FRIENDS';
      join(settings, decided, crowd, { ...named, count: count - 1 }, lookOf(named));
    }
    return;
  }
  const isOnlyPlace = named.isThe && named.isOne && !relation;
  const isPlace = world && (relation === 'in' || !item || isOnlyPlace);
  if (isPlace && !decided.has('WORLD')) {
    goTo(settings, world);
    decided.add('WORLD');
  }
  const over = overWhat(named);
  const isOnWay = settings.KIND === 'jump' || (settings.KIND === 'race' && over?.shape);
  if (over && isOnWay && !decided.has('DANGER')) {
    settings.DANGER = { ...over, ...(color && { color }) };
    decided.add('DANGER');
    if (over.shape) return;
  }
  if (color && (part === 'sky' || part === 'ground' || part === 'paint')) {
    const name = part.toUpperCase() as 'SKY' | 'GROUND' | 'PAINT';
    settings[name] = color;
    decided.add(name);
  }
  if (part === 'snow' || part === 'rain') {
    settings.WEATHER = part;
    decided.add('WEATHER');
  }
  // "a boy with a hat" wears it, "looks for her crown" finds it.
  if (named.cloth && !who && relation !== 'find') {
    if (named.amount === 'none') return;
    settings.WEARS = [settings.WEARS, piece(named).extra].join(' ').trim();
    decided.add('WEARS');
    return;
  }
  const amount = amountOf(named, settings.KIND);
  // "5 hearts" are lives, unless somebody collects them.
  if (amount && count && !(item && relation === 'find')) {
    set(settings, amount, count * (part === 'minutes' ? 60 : 1));
    decided.add(amount);
    return;
  }
  const come = (crowd: Crowd, look: Look | Item, as: Named = named) =>
    join(settings, decided, crowd, as, look);
  if (part === 'friend' && relation === 'find') {
    come('ITEMS', friendItem(KID), { ...named, count: count ?? (named.isOne ? 1 : 6) });
    return;
  }
  // It lies below the platforms elsewhere; here it is in cups.
  if (relation === 'find' && danger === 'water' && !who && !item) {
    come('ITEMS', WATER);
    return;
  }
  if (isPlace || (danger && !who) || (part && !/^(?:enemy|friend|hearts)$/.test(part))) return;
  if (role === 'enemy') {
    const look = who ? lookOf(named) : part === 'friend' ? KID : creature('monster')!;
    come('ENEMIES', { ...look, mood: 'cross' });
  }
  if (role === 'friend')
    come('FRIENDS', who ? lookOf(named) : named.of || settings.HERO.coat ? KID : creature('dog')!);
  // Whoever is caught in a fight is whom one fights, unless that is another one already.
  const isAfter = settings.KIND === 'shoot' || (settings.KIND === 'race' && isFoe(named));
  const isFight = isAfter && !decided.has('ENEMIES');
  const fights = isFight && role === 'thing' && !item && who && !isSaved;
  // "a ghost hunter catches ghosts"
  const isFought = isAfter && settings.ENEMIES.some(({ name }) => name === who?.name);
  if (fights) come('ENEMIES', { ...lookOf(named), mood: 'cross' });
  else if (role === 'thing' && !isFought && (item || who || named.cloth || isUnknown(named))) {
    const thing = item
      ? { ...item, ...(color && { color }) }
      : who
        ? friendItem(lookOf(named))
        : unknownItem(oneOf(named.word));
    come('ITEMS', thing, isOnlyOne(named) ? { ...named, count: 1 } : named);
  }
}

/** These one jumps over only in stories. */
const TOO_HIGH = /^(?:moon|sun|star|rainbow|planet|cloud)s?$/;

/** "a horse jumps over fences", and over whomever and whatever else is named there. */
function overWhat(named: Named): Danger | undefined {
  const { danger, relation, creature: who, item, word } = named;
  if (danger) return DANGERS[danger];
  const other =
    relation === 'over' && !TOO_HIGH.test(word) && (who ? friendItem(lookOf(named)) : item);
  return other ? { ...other, name: other.plural } : undefined;
}

const WATER: Item = { name: 'water', plural: 'cups of water', shape: 'cup', color: '6ac0f0' };

/** "my friend" */
const KID: Look = { ...creature('kid')!, name: 'friend', plural: 'friends' };

/** What the player names takes the place of what such a game has otherwise. */
function join(
  settings: Settings,
  decided: Set<keyof Settings>,
  crowd: Crowd,
  named: Named,
  look: Look | Item,
): void {
  if (named.amount === 'none') {
    if (crowd !== 'ITEMS') settings[crowd] = [];
    decided.add(crowd);
    return;
  }
  const [usual] = DEFAULTS[settings.KIND][crowd];
  const there: Group<Look | Item>[] = decided.has(crowd) ? settings[crowd] : [];
  const inCrowds = settings.KIND === 'race' || settings.KIND === 'shoot';
  const isAlone =
    named.isOne &&
    !named.isGame &&
    crowd !== 'ITEMS' &&
    (crowd === 'FRIENDS' || !inCrowds || named.isThe || Boolean(look.size));
  const many = there.length === 0 && usual ? usual.count : crowd === 'ITEMS' ? 5 : 2;
  const count = named.count ?? (isAlone ? 1 : many);
  const room = MOST[crowd] - there.reduce((sum, each) => sum + each.count, 0);
  look = apart(look, there);
  const all = [
    ...there.filter(({ name }) => name !== look.name),
    { ...look, count: Math.min(count, Math.max(room, 1)) },
  ];
  Object.assign(settings, { [crowd]: all });
  decided.add(crowd);
}

/** "a bunny looks for her mum": there are not fifteen of them. */
export function isOnlyOne(named: Named): boolean {
  const { word, relation, creature: who, isOne, isSingle, count, of, part, deed } = named;
  const isAnimal = who !== null && isSingle && who.plural !== who.name;
  const isOwn = of !== null || isAnimal || Boolean(who?.coat) || SCENERY.test(word);
  return (
    relation === 'find' &&
    (!deed || deedNamed(deed).way === 'once') &&
    isOne &&
    !count &&
    isOwn &&
    !part
  );
}
