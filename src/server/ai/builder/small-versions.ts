import { an } from './talk';
import { ideaIn, isUnderstood } from './wish';
import { isOtherGame } from './words/other-games';

/**
 * The ideas and challenges that the application offers, and what this builder can make of each. Who
 * presses one shall get a game about it, and hear that a big AI could build all of it.
 */
const SMALL_VERSIONS: [idea: RegExp, game: string][] = [
  [/obby with 10 stages over a lava/i, 'an astronaut that jumps over lava on 20 platforms'],
  [/lollipop trees/i, 'a girl that collects 20 candies in candyland'],
  [/pet simulator/i, 'a girl with her pet dog that collects 12 eggs'],
  [/pizza tycoon/i, 'a chef that collects 15 pizzas and runs away from mice'],
  [/racing game in space/i, 'an astronaut kart race against 3 aliens in space'],
  [/hidden treasure chests/i, 'a pirate that finds 5 treasures and runs away from sharks'],
  [/throw snowballs/i, 'a penguin that zaps snowmen in the snow'],
  [/slimes walk along a path/i, 'a knight that zaps slimes in 5 waves'],
  [/hedge maze with a key/i, 'a bunny that looks for a key in a maze'],
  [/city of rooftops/i, 'a ninja that jumps over water on 20 platforms'],
  [/plant seeds, wait/i, 'a cow that collects 15 carrots and runs away from foxes'],
  [/dinosaur park/i, 'a dinosaur that collects 10 eggs'],
  [/haunted mansion/i, 'a girl that looks for candies in a maze with ghosts at night'],
  [/kart racing track with ramps/i, 'a fox kart race against 3 bears'],
  [/freeze tag/i, 'a boy that collects 10 snowflakes in the snow and runs away from snowmen'],
  [/ninja training/i, 'a ninja that jumps over water and collects stars'],
  [/coral, fish swimming/i, 'a fish that collects 12 pearls underwater'],
  [/customers order cakes/i, 'a chef that collects 15 cakes'],
  [/animal pens|imaginary animals/i, 'a girl that catches 5 lions and 5 elephants'],
  [/2D platformer with a hero/i, 'a superhero that jumps over water and collects stars'],
  [/shoot falling asteroids/i, 'an astronaut in space that zaps asteroids'],
  [/colored buttons|rooms of puzzles/i, 'a robot that looks for 3 keys in a maze'],
  [/dragon egg to find/i, 'a knight that looks for an egg in a maze with a dragon'],
  [/skate park/i, 'a boy that jumps over water and collects stars'],
  [/cast your rod/i, 'a bear that catches 12 fish'],
  [/dig blocks to find gems/i, 'a boy that looks for 12 gems in a maze'],
  [/hide and seek/i, 'a boy that looks for 6 cats in a maze'],
  [/rainbow road/i, 'a unicorn that jumps over clouds and collects coins'],
  [/robot factory/i, 'a robot that collects 12 batteries'],
  [/jungle temple/i, 'a monkey that jumps over lava and collects gold'],
  [/soccer field/i, 'a boy that collects 10 footballs'],
  [/sunflowers that shoot/i, 'a bunny that zaps ants'],
  [/floating in the clouds|castle on a cloud/i, 'a princess that jumps over clouds'],
  [/burger restaurant/i, 'a chef that collects 12 burgers'],
  [/lava slowly rises/i, 'a frog that jumps over lava on 24 platforms'],
  [/music blocks/i, 'a bird that collects 12 bells'],
  [/floating island with/i, 'a pirate that jumps over clouds and collects treasures'],
  [/exactly 5 jumps/i, 'a frog that jumps over water on 5 platforms'],
  [/house made of candy/i, 'a girl that looks for 10 candies in a maze in candyland'],
  [/track goes upside down/i, 'a monkey kart race against 3 bats'],
  [/under a waterfall/i, 'a superhero that looks for 5 gems in a maze'],
  [/everything is purple/i, 'a purple cat that collects purple stars, purple sky, purple ground'],
  [/playground on the moon/i, 'an astronaut that collects 12 balls in space'],
  [/finish in one minute/i, 'a mouse that looks for cheese in a maze, 60 seconds'],
  [/robot guide/i, 'a girl with her pet robot that collects 10 stars'],
  [/floor is trampolines/i, 'a frog that jumps over water and jumps higher'],
  [/pizza-shaped/i, 'a mouse that collects 12 pizzas'],
  [/treehouse village/i, 'a squirrel that jumps over water and collects acorns'],
  [/winter wonderland/i, 'a penguin kart race against 3 bears in the snow'],
  [/lighthouse on a rocky/i, 'a pirate that collects 8 lamps at night and runs away from sharks'],
  [/hidden pyramid/i, 'a girl that looks for gold in a maze in the desert'],
  [/turtle and a rocket/i, 'a turtle kart race against a rocket'],
  [
    /kitchen where you are tiny/i,
    'a tiny mouse that collects 10 cookies and runs away from a giant cat',
  ],
  [/underwater obstacle/i, 'a fish that jumps over water underwater'],
  [/rainbow bridge/i, 'a unicorn that jumps over clouds in candyland'],
  [/gravity is very low/i, 'an astronaut that jumps over lava in space and jumps higher'],
  [/nest on a volcano/i, 'a dragon that collects 8 eggs on a volcano'],
  [/course in a library/i, 'a boy that jumps over water and collects books'],
  [/Ferris wheel/i, 'a girl that collects 15 balloons'],
  [/need a flashlight/i, 'a boy that looks for a key in a maze with ghosts at night'],
  [/giant flowers/i, 'a bee that collects 15 flowers'],
  [/spaceship you can walk/i, 'an astronaut that looks for 5 keys in a maze in space'],
  [/moving train/i, 'a boy kart race against 3 robots'],
  [/\bsnow ?ball fight/i, 'a penguin that zaps snowmen in the snow'],
  [/\b(?:water balloons?|nerf|paintball|laser tag)\b/i, 'a girl that zaps clowns, blue zaps'],
  [/\btrick or treat/i, 'a witch that collects 15 candies at night'],
  [
    /\b(?:prison|jail) (?:escape|break)|\bescape (?:from )?(?:the |a )?(?:prison|jail)/i,
    'a thief that looks for keys in a maze and runs away from police',
  ],
  [
    /\bescape (?:from )?(?:the |a |my )?school|\bschool escape/i,
    'a boy that looks for keys in a maze and runs away from a teacher',
  ],
  [
    /\bescape (?:room|the room|the house)|\bescape from (?:a|the) (?:house|room|castle)/i,
    'a girl that looks for 5 keys in a maze',
  ],
  [
    /^(?:a |the )?(?:castle|dungeon)(?: game| adventure)?$/i,
    'a knight that looks for gems in a maze with a dragon',
  ],
  [
    /^(?:a |the )?fire ?(?:truck|engine)s?(?: game)?$/i,
    'a firefighter kart race against 3 bears, a red kart',
  ],
  [
    /^(?:make |make me |i want )?(?:a |the |my )?farm(?: game)?$/i,
    'a farmer with 2 cows and 2 chickens that collects carrots',
  ],
  [/^(?:a |the )?snakes?(?: game)?$/i, 'a snake that collects 20 apples'],
  [
    /^(?:a |an )?(?:tractor|(?:garbage |big |dump )?truck|motor ?bike|motor ?cycle|boat|go ?kart|bike|bus|train)s?(?: (?:game|race|racing))*$/i,
    'a fox kart race against 3 bears',
  ],
];

/** Water against flames. */
const FIRES = 'a firefighter that zaps 5 flames, blue zaps';

/**
 * What comes closest to a wish of which only the thing or the animal is known: "ice cream shop" is a chef
 * who collects ice creams. `{thing}` and `{animal}` stand for what the child named.
 */
const NEAR: [asked: RegExp, game: string][] = [
  [
    /\b(?:shop|store|stand|market|cafe|restaurant|bakery|factory|food truck|cook(?:s|ing)?|bak(?:e|es|ing)|sell\w*|serv(?:e|es|ing))\b/i,
    'a chef that collects 12 {thing}',
  ],
  [/\b(?:grow\w*|plant\w*|water\w*|farm\w*)\b/i, 'a farmer that collects 15 {thing}'],
  [/\b(?:pack|deliver\w*)\b/i, 'a fox that collects 15 {thing}'],
  [/\b(?:shop|store|cafe|shelter|zoo|vet|hospital)\b/i, 'a girl that catches 8 {animal}'],
  [
    /\b(?:feed\w*|care|pet|pets|wash\w*|walk\w*|training|train(?= (?!game|race|ride|driver)))\b/i,
    'a girl with her pet {animal} that collects 12 treats',
  ],
  [
    /\b(?:ambulance|digger|excavator|bus|monster truck|race ?cars?|drift\w*|go-?karts?)\b/i,
    'a fox kart race against 3 bears',
  ],
  [/\bwhack/i, 'a farmer that zaps {animal}'],
  [/\b(?:put\w* out (?:the )?fires?|fire ?(?:fight\w*|m[ae]n|trucks?|engines?))\b/i, FIRES],
  [/\b(?:volcano|erupt\w*)\b/i, 'a boy that jumps over lava on a volcano'],
  [/\b(?:flood|tsunami)\b/i, 'a boy that jumps over water'],
  [/\b(?:aquarium|fish tank)\b/i, 'a fish that collects 12 pearls underwater'],
  [/\b(?:swim\w*|pool|div(?:e|ing))\b/i, 'an otter that collects 12 balls underwater'],
  [/\bjet ?packs?\b/i, 'an astronaut that jumps over clouds and jumps higher'],
  [
    /\b(?:rockets?|space ?ships?)\b/i,
    'an astronaut that jumps over clouds in space and collects moons',
  ],
];

/** Words round a subject that ask for nothing more. */
const ASIDE =
  /\b(?:an?|the|my|i|you|we|me|want|wanna|make|play|game|games|simulator|driver|drive|driving|race|racing|run|with|and|in|on|to|at|of|where|that|is|are|can|please|cool|fun|big|fast|good|food|birthday|go|goes|going|moon|space|down|fly|flying|like|about|some|something|for)\b/gi;

/** Whether a wish is about this subject and nothing besides. */
export function isOnlyAbout(asked: RegExp, wish: string): boolean {
  const rest = wish.replace(new RegExp(asked.source, 'gi'), ' ').replace(ASIDE, ' ');
  return !/\p{L}/u.test(rest);
}

/** A longer wish says more than one thing or animal. */
const LONGEST_NEAR = 120;

/** A game with the thing or the animal of a wish that is not understood as a whole. */
export function nearVersion(wish: string): string | undefined {
  if (wish.length > LONGEST_NEAR || isUnderstood(wish)) return undefined;
  // Collecting footballs is no football.
  if (isOtherGame(wish) && !/\b(?:cook(?:s|ing)?|bak(?:e|es|ing)|farming)\b/i.test(wish))
    return undefined;
  const { named } = ideaIn(wish);
  const thing = named.find(({ item }) => item)?.item?.name;
  const who = named.find(({ creature }) => creature)?.creature;
  const animal = named.find(({ creature }) => creature && !creature.coat)?.creature;
  for (const [asked, game] of NEAR) {
    const found = asked.exec(wish);
    if (!found) continue;
    // "the pig washes the dishes": nobody takes care of the pig.
    const doer = new RegExp(`${animal?.name ?? '-'} ${found[0]}$`, 'i');
    if (/s$/i.test(found[0]) && doer.test(wish.slice(0, found.index + found[0].length))) continue;
    if (!game.includes('{') && game !== FIRES && !isOnlyAbout(asked, wish)) continue;
    if (game.includes('{thing}') && (!thing || thing === who?.name)) continue;
    if (game.includes('{animal}') && !animal) continue;
    const name = game.includes('pet {animal}') ? animal?.name : animal?.plural;
    const own = who && thing ? game.replace(/^a \w+/, an(who.name)) : game;
    return own.replace('{thing}', thing ?? '').replace('{animal}', name ?? '');
  }
  return undefined;
}

/** What this builder makes of an idea of the application, in words that it knows. */
export function smallVersion(wish: string): string | undefined {
  return SMALL_VERSIONS.find(([idea]) => idea.test(wish))?.[1];
}
