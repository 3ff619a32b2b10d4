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

/** Changes those that a mention means, and answers which they were; null when nobody is meant. */
export function changeMeant(
  settings: Settings,
  mention: Mention,
  change: (group: Group<Look | Item>) => Partial<Look>,
): Crowd | null {
  for (const crowd of ['ENEMIES', 'ITEMS'] as const) {
    const meant = groupsMeant(settings, crowd, mention);
    if (meant.length === 0) continue;
    const groups: Group<Look | Item>[] = settings[crowd];
    const next = groups.map((group) =>
      meant.includes(group) ? { ...group, ...change(group) } : group,
    );
    Object.assign(settings, { [crowd]: next });
    return crowd;
  }
  return null;
}
