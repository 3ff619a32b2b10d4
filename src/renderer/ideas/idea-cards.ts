import type { Engine } from '../../common/settings';

/** A game to begin with: the prompt goes into the box, where the player may change it. */
export interface Idea {
  id: string;
  emoji: string;
  title: string;
  /** The engines that it suits. */
  engines: readonly Engine[];
  text: string;
}

const BOTH = ['roblox', 'godot'] as const;
const ROBLOX = ['roblox'] as const;
const GODOT = ['godot'] as const;

export const IDEAS: readonly Idea[] = [
  {
    id: 'lava-obby',
    emoji: '🌋',
    title: 'Lava obby',
    engines: BOTH,
    text: 'Make an obby with 10 stages over a lava floor, moving platforms, checkpoints and a winner’s podium at the end.',
  },
  {
    id: 'candy-world',
    emoji: '🍭',
    title: 'Candy world',
    engines: BOTH,
    text: 'Make a candy world with lollipop trees, a chocolate river and gumdrops to collect. Show how many you found.',
  },
  {
    id: 'pet-sim',
    emoji: '🐶',
    title: 'Pet simulator',
    engines: ROBLOX,
    text: 'Make a pet simulator: click to collect coins, buy eggs that hatch cute pets, and pets follow you around.',
  },
  {
    id: 'pizza-tycoon',
    emoji: '🍕',
    title: 'Pizza tycoon',
    engines: ROBLOX,
    text: 'Make a pizza tycoon: an oven makes pizzas, conveyor belts sell them for cash, and buttons buy upgrades.',
  },
  {
    id: 'space-race',
    emoji: '🚀',
    title: 'Space race',
    engines: BOTH,
    text: 'Make a racing game in space with a glowing track, boost pads and a lap timer.',
  },
  {
    id: 'treasure-island',
    emoji: '🏝️',
    title: 'Treasure island',
    engines: BOTH,
    text: 'Make a small island with palm trees, a pirate ship and 5 hidden treasure chests to find.',
  },
  {
    id: 'snowball',
    emoji: '❄️',
    title: 'Snowball arena',
    engines: ROBLOX,
    text: 'Make a snowy arena where players throw snowballs at each other. Getting hit pushes you back. Keep it friendly and fun.',
  },
  {
    id: 'tower-defense',
    emoji: '🏰',
    title: 'Tower defense',
    engines: BOTH,
    text: 'Make a tower defense game: slimes walk along a path and you place towers that shoot at them. Waves get harder.',
  },
  {
    id: 'maze',
    emoji: '🌀',
    title: 'Maze escape',
    engines: BOTH,
    text: 'Make a hedge maze with a key hidden inside. Find the key to open the gate and escape.',
  },
  {
    id: 'parkour-city',
    emoji: '🏙️',
    title: 'Rooftop parkour',
    engines: BOTH,
    text: 'Make a city of rooftops to jump across, with zip lines, trampolines and a timer.',
  },
  {
    id: 'farm',
    emoji: '🌾',
    title: 'Little farm',
    engines: BOTH,
    text: 'Make a farm where you plant seeds, wait for them to grow, harvest them and sell them at a market stand.',
  },
  {
    id: 'dino',
    emoji: '🦖',
    title: 'Dino park',
    engines: BOTH,
    text: 'Make a dinosaur park with friendly dinosaurs walking around, a jeep path and a lookout tower.',
  },
  {
    id: 'haunted',
    emoji: '👻',
    title: 'Spooky mansion',
    engines: BOTH,
    text: 'Make a silly haunted mansion with flickering lights, secret doors and friendly ghosts to find.',
  },
  {
    id: 'kart',
    emoji: '🏎️',
    title: 'Kart racing',
    engines: BOTH,
    text: 'Make a kart racing track with ramps, item boxes that give a speed boost, and a finish line.',
  },
  {
    id: 'tag',
    emoji: '🏃',
    title: 'Freeze tag',
    engines: ROBLOX,
    text: 'Make a freeze tag game for friends: one player is it, tagged players freeze, others can unfreeze them.',
  },
  {
    id: 'ninja',
    emoji: '🥷',
    title: 'Ninja training',
    engines: BOTH,
    text: 'Make a ninja training course with swinging logs, spinning foam bars and a dojo at the end.',
  },
  {
    id: 'underwater',
    emoji: '🐠',
    title: 'Underwater world',
    engines: BOTH,
    text: 'Make an underwater world with coral, fish swimming around, bubbles and a sunken treasure.',
  },
  {
    id: 'cake-shop',
    emoji: '🎂',
    title: 'Bakery',
    engines: ROBLOX,
    text: 'Make a bakery game: customers order cakes, you bake them and earn coins to decorate your shop.',
  },
  {
    id: 'zoo',
    emoji: '🦁',
    title: 'Zoo builder',
    engines: ROBLOX,
    text: 'Make a zoo with animal pens, a gift shop, paths and visitors walking around.',
  },
  {
    id: 'platformer',
    emoji: '🍄',
    title: 'Jump & run',
    engines: GODOT,
    text: 'Make a 2D platformer with a hero who jumps on platforms, collects stars and reaches a flag.',
  },
  {
    id: 'shooter-stars',
    emoji: '⭐',
    title: 'Star blaster',
    engines: GODOT,
    text: 'Make a 2D space game: fly a little ship, shoot falling asteroids, and get points for each one.',
  },
  {
    id: 'puzzle',
    emoji: '🧩',
    title: 'Button puzzle',
    engines: BOTH,
    text: 'Make a puzzle room: step on colored buttons in the right order to open the door to the next room.',
  },
  {
    id: 'castle',
    emoji: '🏰',
    title: 'Castle quest',
    engines: BOTH,
    text: 'Make a castle with a drawbridge, towers to climb and a dragon egg to find at the top.',
  },
  {
    id: 'skate',
    emoji: '🛹',
    title: 'Skate park',
    engines: BOTH,
    text: 'Make a skate park with ramps, rails and a half-pipe. Do tricks to get points.',
  },
  {
    id: 'fishing',
    emoji: '🎣',
    title: 'Fishing trip',
    engines: BOTH,
    text: 'Make a fishing game at a lake: cast your rod, catch different fish and sell them for better rods.',
  },
  {
    id: 'mining',
    emoji: '⛏️',
    title: 'Mining sim',
    engines: ROBLOX,
    text: 'Make a mining simulator: dig blocks to find gems, sell them, and buy a bigger backpack.',
  },
  {
    id: 'hide-seek',
    emoji: '🙈',
    title: 'Hide and seek',
    engines: ROBLOX,
    text: 'Make a hide and seek game in a big house with lots of places to hide and a countdown.',
  },
  {
    id: 'rainbow-run',
    emoji: '🌈',
    title: 'Rainbow run',
    engines: BOTH,
    text: 'Make an endless runner on a rainbow road: jump over clouds, collect coins, and it gets faster.',
  },
  {
    id: 'robots',
    emoji: '🤖',
    title: 'Robot factory',
    engines: BOTH,
    text: 'Make a robot factory with conveyor belts, robot parts to collect and a machine that builds a robot.',
  },
  {
    id: 'jungle',
    emoji: '🌴',
    title: 'Jungle temple',
    engines: BOTH,
    text: 'Make a jungle temple with vines to climb, rolling boulders to dodge and a golden idol.',
  },
  {
    id: 'sports',
    emoji: '⚽',
    title: 'Soccer field',
    engines: BOTH,
    text: 'Make a soccer field with goals, a ball you can kick and a scoreboard.',
  },
  {
    id: 'garden-defense',
    emoji: '🌻',
    title: 'Garden defense',
    engines: GODOT,
    text: 'Make a 2D garden game: plant sunflowers that shoot seeds at silly bugs walking toward your house.',
  },
  {
    id: 'cloud-city',
    emoji: '☁️',
    title: 'Cloud city',
    engines: BOTH,
    text: 'Make a city floating in the clouds with bridges between islands and a hot air balloon ride.',
  },
  {
    id: 'restaurant',
    emoji: '🍔',
    title: 'Burger stand',
    engines: ROBLOX,
    text: 'Make a burger restaurant game: take orders, stack the burger right and serve it before the timer runs out.',
  },
  {
    id: 'volcano-escape',
    emoji: '🌋',
    title: 'Rising lava',
    engines: BOTH,
    text: 'Make a tower climb where the lava slowly rises. Climb as high as you can before it catches you.',
  },
  {
    id: 'music',
    emoji: '🎵',
    title: 'Music blocks',
    engines: BOTH,
    text: 'Make a world of music blocks: step on a block and it plays a note, so you can play a tune.',
  },
];
