import { isDeepStrictEqual } from 'node:util';
import { an } from '../replies/talk';
import type { Group, Settings } from '../settings';
import { colorName } from '../words/colors';
import { isLong, type Look } from '../words/creatures';
import type { Item } from '../words/items';
import { type Noun, nounIn } from '../words/noun';
import { changeMeant, crowdOf, groupsMeant, isHero, isRide } from './crowds';
import type { Told } from './index';

// Hats, capes, dresses and hair, in any colour.

/** What `parts/looks.gd` draws in one colour of its own. */
const DYED =
  /^(?:hair|mane|moustache|beard|crown|wizard|knight|mask|cape|glasses|scarf|backpack|ribbon|dress|shirt|wings)$/;

const EARS: Record<string, { extra: string; said: string }> = {
  longer: { extra: 'ears:long', said: 'long ears' },
  bigger: { extra: 'ears:big', said: 'big ears' },
  smaller: { extra: 'ears:round', said: 'small round ears' },
};

/** Gives somebody something to wear, in place of something else or besides: the hero, or whoever is meant. */
export function dress(settings: Settings, who: Noun, what: Noun, without?: Noun): Told[] | null {
  if (/^every(?:one|body)$/.test(who.word)) {
    const others = ['enemies', 'friends', 'items'].map(
      (all) => dress(settings, nounIn(all)!, what) ?? [],
    );
    return [...(wear(settings, what, true) ?? []), ...others.flat()];
  }
  if (isHero(settings, who) || who.part === 'it') {
    if (without) wear(settings, without, false);
    return wear(settings, what, true);
  }
  const { ride } = settings.HERO;
  if (isRide(settings, who) && what.cloth && !what.cloth[0].includes(':')) {
    const { extra, said } = piece(what);
    const worn = { ...ride, extra: changed(ride!.extra ?? '', extra, true) };
    settings.HERO = { ...settings.HERO, ride: worn };
    return [{ about: 'HERO', text: `The ${ride!.name} has ${said} now.` }];
  }
  const crowd = crowdOf(settings, who);
  if (!what.cloth || what.cloth[0].includes(':') || !crowd) return null;
  const { extra, said } = piece(what);
  const [{ name, plural, count, shape }] = groupsMeant(settings, crowd, who) as [Group<Item>];
  // A star or a fish that lies about has no head.
  if (crowd === 'ITEMS' && shape !== 'friend') return null;
  changeMeant(settings, who, (group) => {
    const { extra: old = '' } = group as Group<Look>;
    const rest = without?.cloth ? changed(old, piece(without).extra, false) : old;
    return { extra: changed(rest, extra, true) };
  });
  return [
    { about: crowd, text: `The ${count === 1 ? `${name} has` : `${plural} have`} ${said} now.` },
  ];
}

/** "no hats": the hero takes it off, or whoever else wears it. */
export function undress(settings: Settings, what: Noun): Told[] | null {
  const before = { ...settings };
  const told = wear(settings, what, false);
  if (!told || !isDeepStrictEqual(settings, before)) return told;
  const { extra, said } = piece(what);
  const without = (['ENEMIES', 'FRIENDS', 'ITEMS'] as const).flatMap((crowd) => {
    const groups: Group<Look | Item>[] = settings[crowd];
    const next = groups.map((each) => ({
      ...each,
      extra: changed(each.extra ?? '', extra, false),
    }));
    const others = groups.filter((each, i) => next[i]!.extra !== (each.extra ?? ''));
    if (others.length > 0) Object.assign(settings, { [crowd]: next });
    return others.map(({ name, plural, count }): Told => {
      const they = count === 1 ? `${name} no longer has` : `${plural} no longer have`;
      return { about: crowd, text: `The ${they} ${said}.` };
    });
  });
  return without.length > 0 ? without : told;
}

/** What the hero wears, or takes off. */
export function wear(settings: Settings, noun: Noun, on: boolean): Told[] | null {
  if (!noun.cloth) return null;
  const { extra, said } = piece(noun);
  const [, part, kind] = /^(ears|tail):(.+)$/.exec(extra) ?? [];
  const isDyed = !noun.color || extra.includes('=');
  const news = on
    ? `You have ${said} now.${isDyed ? '' : ' I cannot choose the colour of that, though.'}`
    : `You no longer have ${said}.`;
  const { extra: own = '' } = settings.HERO;
  // A mermaid has a tail, and needs no second one.
  if (part === 'tail' && on && noun.color && own.includes('fishtail')) {
    const dyed = own.replace(/fishtail(?:=\w+)?/, `fishtail=${noun.color}`);
    settings.HERO = { ...settings.HERO, extra: dyed };
    return [{ about: 'HERO', text: `You have ${an(`${colorName(noun.color)} tail`)} now.` }];
  }
  // The tail of a snake is no piece of clothing.
  if (part === 'tail' && isLong(settings.HERO)) return null;
  if (part) {
    // "a green tail": the one that is there has the colour of its fur.
    if (on && !isDyed && settings.HERO[part as 'ears' | 'tail']) return null;
    settings.HERO = { ...settings.HERO, [part]: on ? kind : '' };
    return [{ about: 'HERO', text: on ? news : `You have no ${part} now.` }];
  }
  if (on && settings.HERO.extra?.split(' ').includes(extra))
    return [{ about: 'WEARS', text: news }];
  settings.WEARS = changed(settings.WEARS, extra, on);
  // A girl has hair, and a princess her crown, by nature.
  const rest = changed(own, extra, false);
  if (rest !== own) settings.HERO = { ...settings.HERO, extra: rest };
  return [{ about: 'WEARS', text: news }];
}

/** What is drawn of it, in the colour that was asked for, and how one says that. */
export function piece({ cloth, color, how, size }: Noun): { extra: string; said: string } {
  const [name, said] = cloth!;
  // As long as it is now, unless it is said otherwise.
  if (name === 'hair' && how === 'longer')
    return { extra: `longhair${dye(color)}`, said: longHair(color) };
  const ears = name === 'ears:pointy' && (size ?? how);
  if (ears) return EARS[ears] ?? { extra: name, said };
  if (!color || !DYED.test(name)) return { extra: name, said };
  const plain = said.replace(/^an? /, '').replace(/^brown /, '');
  const dyed = `${colorName(color)} ${plain}`;
  return { extra: `${name}=${color}`, said: /^an? /.test(said) ? an(dyed) : dyed };
}

function dye(color?: string): string {
  return color ? `=${color}` : '';
}

function longHair(color?: string): string {
  return `long ${color ? colorName(color) : 'brown'} hair`;
}

/** "make the hair longer": of the same colour; null for what has one size only. */
export function regrown(settings: Settings, { cloth }: Noun, how: string): Told[] | null {
  if (cloth?.[0] !== 'hair' || !/^(?:longer|shorter)$/.test(how)) return null;
  const color = /hair=(\w+)/.exec(settings.WEARS)?.[1];
  const extra = `${how === 'longer' ? 'long' : ''}hair${dye(color)}`;
  settings.WEARS = changed(settings.WEARS, extra, true);
  return [{ about: 'WEARS', text: `The hair is ${how} now.` }];
}

/** One hat at a time, whatever its colour. */
function changed(all: string, extra: string, on: boolean): string {
  if (on && all.split(' ').includes(extra)) return all;
  const kind = (each: string) => each.split('=')[0]!.replace('long', '');
  const others = all.split(' ').filter((each) => each && kind(each) !== kind(extra));
  return [...others, ...(on ? [extra] : [])].join(' ');
}
