import type { Group, Settings } from '../settings';
import { isSameCreature, type Look } from '../words/creatures';
import type { Item } from '../words/items';
import type { Mention } from '../words/mentions';

// Who of the game is meant by the player's words.

export type Crowd = 'ENEMIES' | 'ITEMS';

/** What names all kinds at once. */
const ALL = { ENEMIES: 'enemy', ITEMS: 'item' } as const;

export function isHero({ HERO }: Settings, { creature, parts }: Mention): boolean {
  return parts.includes('hero') || (creature !== null && isSameCreature(creature.name, HERO.name));
}

export function isEnemy(settings: Settings, mention: Mention): boolean {
  return groupsMeant(settings, 'ENEMIES', mention).length > 0;
}

export function isItem(settings: Settings, mention: Mention): boolean {
  return groupsMeant(settings, 'ITEMS', mention).length > 0;
}

/** Those that a mention speaks of: one kind by its name, or all of them as "the enemies". */
export function groupsMeant(
  settings: Settings,
  crowd: Crowd,
  mention: Mention,
): Group<Look | Item>[] {
  const named = groupsNamed(settings, crowd, mention);
  return named.length > 0 || !mention.parts.includes(ALL[crowd]) ? named : settings[crowd];
}

export function groupsNamed(settings: Settings, crowd: Crowd, { creature, item }: Mention) {
  const groups: Group<Look | Item>[] = settings[crowd];
  return groups.filter(
    ({ name }) => name === item?.name || (creature && isSameCreature(name, creature.name)),
  );
}
