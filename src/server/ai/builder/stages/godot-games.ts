/** A template's game, built whole in its first stage from recipes and a script that puts them together. */
export interface StagedGodotGame {
  recipes: string[];
  /** The script's name among the builder's games. */
  script: string;
  made: string;
  /** What is said in the stages after the first: what is there already, and what is not. */
  later: string[];
}

/** Each by what the first lines of its stages call it. */
export const GODOT_GAMES: Readonly<Record<string, StagedGodotGame>> = {
  '2D platformer|Jump Course': {
    recipes: [],
    script: 'course',
    made: 'a course of 15 platforms with lava, flags, bouncy pads and 20 coins',
    later: [
      'The whole course is there since the first stage: platforms, lava and 3 flags.',
      'Coins, the clock and the end with “Play again” are there, too.',
    ],
  },
  'kart rac': {
    recipes: ['race_laps', 'vehicle'],
    script: 'racing',
    made: 'a round track with a kart beside the start',
    later: [
      'The race counts 3 laps and keeps your best one. Drive through the start again for the next race. There is no 3-2-1 countdown.',
    ],
  },
  tycoon: {
    recipes: ['tycoon_game', 'sound_kit'],
    script: 'tycoon',
    made: 'a coin factory with droppers, a conveyor and a green COLLECT pad',
    later: [
      'The BUY pad sells all machines up to the golden trophy, and your progress is saved. The factory gets no walls.',
    ],
  },
  '3D obby': {
    recipes: ['obby_game', 'score_hud', 'sound_kit'],
    script: 'obby',
    made: 'an obby of 10 stages with checkpoints',
    later: ['The clock, your best time and the finish are there already. Confetti is not.'],
  },
  '3D simulator': {
    recipes: ['coin', 'cash', 'shop_ui', 'pet'],
    script: 'simulator',
    made: 'two fields of orbs, your bag and a green SELL pad',
    later: ['Bigger bags, the gate to area 2, saving and your pet Orby are there already.'],
  },
  'tower defense': {
    recipes: ['round_timer', 'score_hud'],
    script: 'slime_defense',
    made: 'a winding path, a castle with 20 hearts and waves of slimes',
    later: [
      'The pads for towers are there already: click one.',
      'The boss slimes, the end and the 10th wave are there already. The best wave is not saved.',
    ],
  },
};

/** The arena is a game that this builder makes by itself, and can change later. */
export const ARENA = /3D arena|Robot Arena/;
export const ARENA_WISH =
  'a knight with a gun shoots 5 robots, 3 waves, 3 hearts, called Robot Arena';
export const ARENA_LATER =
  'Waves of robots, your hearts and the end of the game are there already.';
