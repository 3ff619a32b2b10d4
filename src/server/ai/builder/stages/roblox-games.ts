/** Settings by recipe, as `get_recipe` takes them. */
type Config = Record<string, Record<string, unknown>>;

interface StagedPart {
  /** What the player reads while it is made, with what it leaves out. */
  say: string;
  /** Recipes to install, a call for each entry. */
  recipes?: Config[];
  /** A program of the builder's own that runs after them. */
  luau?: string;
  /** A wish for one of the games that the builder makes by itself. */
  wish?: string;
}

const ORBS = { Count: 20, Layout: 'circle', Spacing: 25, RespawnTime: 5 };
const TYCOON_BUILDS = [
  { Name: 'Dropper', Price: 0, Kind: 'dropper', Value: 1 },
  { Name: 'Second Dropper', Price: 60, Kind: 'dropper', Value: 1 },
  { Name: 'Golden Ore', Price: 150, Kind: 'upgrader', Value: 3 },
  { Name: 'Super Dropper', Price: 500, Kind: 'dropper', Value: 10 },
  { Name: 'Trophy', Price: 2500, Kind: 'statue', Value: 25 },
];

/** The stages of each game, by what their first lines call it. */
export const ROBLOX_GAMES: Readonly<Record<string, StagedPart[]>> = {
  'Blaster Arena': [
    {
      say: 'I make an arena with waves of robots, and give everybody a toy gun.',
      wish: 'a new game where a knight with a gun shoots 5 robots, 3 waves, called Blaster Arena',
    },
    { say: 'Two teams take a big AI: here all players stand together against the robots.' },
    { say: 'Everybody has a toy gun already. Ammo and reloading take a big AI.' },
    { say: 'The waves are your rounds. A scoreboard of two teams takes a big AI.' },
    {
      say: 'At last everybody gets a health bar. Health cubes and a kill feed take a big AI.',
      recipes: [{ health: {} }],
    },
  ],
  'Obby Course': [
    {
      say: 'I bring a tested obby of 20 stages into your place.',
      recipes: [{ obby_game: { Stages: 20 } }],
    },
    { say: 'Every stage has its checkpoint already.' },
    { say: 'The finish, the clock and your best time are there already.' },
    { say: 'Clouds, trees and arches take a big AI. The course is ready to play!' },
  ],
  'Racing game': [
    {
      say: 'I build a round road with gates and a clock. Ramps take a big AI.',
      luau: 'road',
      recipes: [
        {
          race: {
            Position: [60, 0, -66],
            Gates: [
              [0, 0, -54],
              [80, 0, -94],
              [160, 0, -54],
              [160, 0, 66],
              [80, 0, 106],
              [20, 0, 76],
            ],
            Finish: [0, 0, 14],
          },
        },
      ],
    },
    {
      say: 'Two karts wait at the start. Walk into a seat to drive!',
      recipes: [
        { vehicle: { Name: 'RedKart', Position: [54, 0, -34] } },
        { vehicle: { Name: 'BlueKart', Position: [66, 0, -34], Color: [50, 110, 240] } },
      ],
    },
    { say: 'The clock and the board of the best times are there. A race is one lap.' },
  ],
  'Tycoon game': [
    {
      say: 'I bring 4 tested plots with droppers, conveyors and collectors into your place.',
      recipes: [{ tycoon_game: { Count: 4, Builds: TYCOON_BUILDS } }],
    },
    { say: 'Claiming a plot and earning coins work already.' },
    {
      say: 'The BUY pads sell everything up to the trophy. Walls and an upstairs take a big AI.',
    },
    { say: 'Your coins show on the leaderboard. The tycoon is ready to play!' },
  ],
  'Simulator game': [
    {
      say: 'I make two fields of orbs, which give coins at once. A bag and a SELL pad take a big AI.',
      recipes: [
        {
          leaderboard: { Stats: ['Coins'], Save: true },
          coin: {
            ...ORBS,
            Name: 'Orbs1',
            Position: [0, 3, -40],
            Value: 1,
            Color: [80, 180, 255],
          },
        },
        {
          coin: {
            ...ORBS,
            Name: 'Orbs2',
            Position: [0, 3, -140],
            Value: 5,
            Color: [190, 90, 255],
          },
        },
      ],
    },
    {
      say: 'Here comes the shop. The gate between the areas takes a big AI.',
      recipes: [
        {
          shop_ui: {
            Title: 'Upgrades',
            Items: [
              { Name: 'Speed Boost', Price: 25, Kind: 'WalkSpeed', Amount: 24 },
              { Name: 'Super Jump', Price: 60, Kind: 'JumpPower', Amount: 70 },
            ],
          },
        },
      ],
    },
    {
      say: 'Everybody gets the pet Orby. Rebirths take a big AI.',
      recipes: [{ pet: { PetName: 'Orby', Color: [80, 180, 255] } }],
    },
  ],
  'Tower Defense game': [
    {
      say: 'I build a path, a castle and waves of slimes.',
      recipes: [
        {
          leaderboard: { Stats: ['Cash', 'Wave'], Save: false },
          round_timer: { RoundLength: 45, Intermission: 8, MinPlayers: 1, ArenaPart: '' },
        },
      ],
      luau: 'slimes',
    },
    { say: 'The 8 pads for towers are there already: stand on one and hold E.' },
    { say: 'Boss slimes, winning and losing are there already. The game is ready to play!' },
  ],
  'clean starter place': [
    { say: 'I lay a green ground and put up a welcome sign.', luau: 'baseplate' },
  ],
};
