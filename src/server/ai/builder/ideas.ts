import type { Kind } from './settings';

/** Changes that suit each kind of game. */
export const IDEAS: Record<Kind, string[]> = {
  jump: ['make the level longer', 'add 3 slimes', 'make it night'],
  collect: ['make the world bigger', 'make it snow', 'make the player faster'],
  race: ['add another lap', 'make the kart gold', 'make the rivals faster'],
  shoot: ['add another wave', 'make the zaps pink', 'make it night'],
  maze: ['make the maze bigger', 'add 2 ghosts', 'make the walls orange'],
};

/** New games for whoever has no idea. */
export const SURPRISES = [
  'a penguin that jumps over lava and collects fish',
  'a unicorn kart race against dragons in candyland',
  'a mouse that looks for cheese in a maze with a cat',
  'an astronaut that zaps aliens in space',
  'a fox that collects berries and runs away from bears',
  'a frog that hops over chocolate and collects donuts',
  'a wizard who fights skeletons at night',
  'a turtle that collects pearls underwater and runs away from sharks',
];
