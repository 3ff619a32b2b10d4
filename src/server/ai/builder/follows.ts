import type { Kind, Settings } from './settings';

/** What a game runs on. A game of this builder on a pasted page is one more. */
export type Engine = '3d' | '2d' | 'roblox' | 'page';

type Name = keyof Settings;
const names = (list: string) => list.split(' ') as Name[];

const OF_ALL = names('SAYS KIND TITLE HERO HERO_SPEED ITEMS WORLD SKY GROUND LENGTH');
const OF_GODOT = names(
  'HERO_SIZE WEARS WEATHER PICTURE PRAISE SECONDS MUSIC ENEMIES ENEMY_SPEED WEAPON PAINT',
);

/** The settings that the games of each engine follow, besides those that all of them do. */
const OWN: Record<Engine, { always: Name[] } & Record<Kind, Name[]>> = {
  '3d': {
    always: [...OF_GODOT, 'HERO_JUMP', 'TREES', 'LEAVES', 'VIEW', 'FRIENDS', 'PIECES', 'ROOM'],
    jump: names('HEARTS DANGER BUILT CLIMB'),
    collect: names('DANGER HEARTS BUILT LEARN GROWS'),
    race: names('BUILT DANGER LEARN'),
    shoot: names('HEARTS'),
    maze: names('HEARTS LEARN'),
    ball: names('HEARTS BUILT TARGET'),
  },
  '2d': {
    always: [...OF_GODOT, 'FRIENDS', 'ROOM', 'LEAVES'],
    jump: names('HEARTS DANGER HERO_JUMP CLIMB'),
    collect: names('DANGER HEARTS LEARN GROWS TREES'),
    race: names('LEARN TREES'),
    shoot: names('HEARTS TREES'),
    maze: names('HEARTS LEARN TREES'),
    ball: names('HEARTS TARGET'),
  },
  roblox: {
    always: names('PRAISE ROOM HERO_JUMP WEAPON WEARS TREES LEAVES PAINT'),
    jump: names('HEARTS DANGER FRIENDS ENEMIES ENEMY_SPEED CLIMB'),
    collect: names('DANGER HEARTS FRIENDS ENEMIES ENEMY_SPEED LEARN GROWS'),
    race: names('DANGER ENEMIES ENEMY_SPEED'),
    shoot: names('HEARTS FRIENDS ENEMIES ENEMY_SPEED'),
    maze: names('HEARTS FRIENDS ENEMIES ENEMY_SPEED'),
    ball: names('HEARTS FRIENDS ENEMIES ENEMY_SPEED TARGET'),
  },
  page: {
    always: names('HERO_SIZE FRIENDS TREES LEAVES'),
    jump: names('HEARTS HERO_JUMP DANGER ENEMIES'),
    collect: names('HEARTS ENEMIES ENEMY_SPEED GROWS'),
    race: names('HEARTS HERO_JUMP DANGER'),
    shoot: names('HEARTS ENEMIES ENEMY_SPEED PAINT'),
    maze: names('HEARTS ENEMIES ENEMY_SPEED PAINT'),
    ball: names('ENEMIES ENEMY_SPEED'),
  },
};

/** Whether a second player can have keys of his own there. */
export const hasKeysForTwo = (engine: Engine) => engine === '3d' || engine === '2d';

/** Whether a change of this setting shows in the game. */
export function isFollowed(engine: Engine, kind: Kind, name: Name): boolean {
  const own = OWN[engine];
  return [OF_ALL, own.always, own[kind]].some((list) => list.includes(name));
}
