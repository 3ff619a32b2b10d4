import { DEFAULTS, type Group, type Kind, type Settings } from '../settings';
import { counted } from '../talk';
import { creature, type Look } from '../words/creatures';
import type { Item } from '../words/items';
import type { Clause, Mention } from '../words/mentions';
import type { Rule, Told } from './index';
import { type Crowd, groupsMeant, groupsNamed } from './meant';
import { comesIn } from './roles';

// How many there are of each kind of enemy, and of each kind of thing to collect.

const MOST = { ENEMIES: 12, ITEMS: 60 };
const USUAL = { ENEMIES: 3, ITEMS: 10 };
/** Without one there is nothing to win. */
const NEEDED: Partial<Record<Kind, Crowd>> = { collect: 'ITEMS', maze: 'ITEMS', shoot: 'ENEMIES' };

/** Brings somebody or something into the game, or changes how many of them are there. */
export function place(
  clause: Clause,
  mention: Mention,
  rule: Rule,
  crowd: Crowd,
  look: Look | Item | null,
): Told[] {
  const { settings, fresh, decided } = rule;
  // What the player names takes the place of what such a game has otherwise.
  const isFirst = fresh && !decided.has(crowd);
  if (isFirst) settings[crowd] = [];
  decided.add(crowd);

  const comes = fresh || comesIn(clause, mention);
  const there = (comes && look ? groupsNamed : groupsMeant)(settings, crowd, mention);
  if (there.length > 0) {
    const told = there.map((group) => {
      const count = amountAsked(clause, mention, group.count, fresh);
      return count === null ? null : setCount(settings, crowd, group, count);
    });
    // "add 3 enemies" does not mean 3 of each kind.
    return (clause.verb === 'add' ? told.slice(0, 1) : told).filter((one) => one !== null);
  }
  if (!comes) return [];

  const [usual] = DEFAULTS[settings.KIND][crowd];
  const inCrowds = settings.KIND === 'race' || settings.KIND === 'shoot';
  const isAlone = Boolean(look?.size) || !(fresh && inCrowds);
  const one = isOne(mention) && crowd === 'ENEMIES' && isAlone;
  const many = isFirst && usual ? usual.count : Math.ceil(USUAL[crowd] / (fresh ? 2 : 1));
  const count = amountAsked(clause, mention, 0, fresh) ?? (one ? 1 : many);
  const newcomer = look ?? usual ?? { ...creature('monster')!, mood: 'cross' };
  return count > 0 ? [setCount(settings, crowd, { ...newcomer, count: 0 }, count)] : [];
}

/** "another one" means one more of those that came last. */
export function another({ text, mentions }: Clause, { settings, fresh }: Rule): Told[] {
  const last = settings.ENEMIES.at(-1);
  const asks = /\b(?:another|one more)(?: one)?(?: please)?$/.test(text);
  return !fresh && asks && mentions.length === 0 && last
    ? [setCount(settings, 'ENEMIES', last, last.count + 1)]
    : [];
}

/** "10 coins", "3 more ghosts", "another dog", "fewer bees", "no cats"; null when it says no number. */
export function amountAsked(
  { verb }: Clause,
  mention: Mention,
  old: number,
  fresh = false,
): number | null {
  const { before, count } = mention;
  const says = (pattern: RegExp) => before.some((word) => pattern.test(word));
  if (
    says(/^(?:no|without|remove|delete)$/) ||
    /^(?:remove|delete|get rid|take away)$/.test(verb)
  ) {
    return count || says(/^an?$/) ? Math.max(0, old - (count ?? 1)) : 0;
  }
  const adds = !fresh && (says(/^(?:more|extra|another|plus)$/) || verb === 'add');
  if (count) return adds ? old + count : count;
  if (says(/^(?:fewer|less|half)$/)) return old * 0.5;
  if (says(/^(?:double|twice)$/)) return old * 2;
  if (!adds && !says(/^(?:many|lots)$/)) return null;
  return isOne(mention) ? old + 1 : old > 0 ? old * 1.5 + 1 : null;
}

function isOne({ word, before, creature, item }: Mention): boolean {
  const name = creature ?? item;
  const isSingular = name ? name.name === word && name.plural !== word : !word.endsWith('s');
  return isSingular || before.some((near) => /^(?:an?|another)$/.test(near));
}

function setCount(
  settings: Settings,
  crowd: Crowd,
  group: Group<Look | Item>,
  wanted: number,
): Told {
  const groups: Group<Look | Item>[] = settings[crowd];
  const others = groups.filter(({ name }) => name !== group.name);
  const room = roomFor(settings, crowd) - others.reduce((sum, { count }) => sum + count, 0);
  const least = NEEDED[settings.KIND] === crowd && others.length === 0 ? 1 : 0;
  const count = Math.max(least, Math.min(room, Math.round(wanted)));
  const next = { ...group, count };
  const at = groups.findIndex(({ name }) => name === group.name);
  const all = at < 0 ? [...groups, next] : groups.with(at, next);
  Object.assign(settings, { [crowd]: all.filter((each) => each.count > 0) });
  const full = wanted > count && count > 0 ? ' No more fit in.' : '';
  return { about: crowd, text: `${tellGroup(next)}${full}` };
}

/** In a jump game each enemy needs a platform to rest on, which is every fifth. */
function roomFor({ KIND, LENGTH }: Settings, crowd: Crowd): number {
  return KIND === 'jump' && crowd === 'ENEMIES' ? Math.floor(LENGTH / 5) : MOST[crowd];
}

function tellGroup({ name, plural, count }: Group<Look | Item>): string {
  if (count === 0) return `The ${plural} are gone.`;
  return `There ${count === 1 ? 'is' : 'are'} ${counted({ name, plural, count })} now.`;
}
