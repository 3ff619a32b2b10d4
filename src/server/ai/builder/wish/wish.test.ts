import { expect, test } from 'vitest';
import type { Engine } from '../follows';
import type { Settings } from '../settings';
import { COLORS } from '../words/colors';
import { changeGame, isUnderstood, newGame } from './index';
import { isDark } from './places';

const all = (groups: { name: string; count: number }[]) =>
  groups.map(({ name, count }) => `${count} ${name}`).join(', ');
const named = (settings: Settings) => ({
  kind: settings.KIND,
  hero: settings.HERO.name,
  things: settings.ITEMS[0]?.name,
  enemies: all(settings.ENEMIES),
});

test.each([
  [
    'a game where a cat jumps over lava',
    { kind: 'jump', hero: 'cat', things: 'fish', enemies: '' },
  ],
  [
    'a blue bunny collects 10 carrots and runs away from foxes',
    { kind: 'collect', hero: 'bunny', things: 'carrot', enemies: '2 fox' },
  ],
  [
    'a maze with 3 ghosts and a dragon where a mouse looks for cheese',
    { kind: 'maze', hero: 'mouse', things: 'cheese', enemies: '3 ghost, 1 dragon' },
  ],
  [
    'zombies attack! I want to shoot them with a laser',
    { kind: 'shoot', hero: 'ninja', things: 'star', enemies: '4 zombie' },
  ],
  [
    'a girl who rescues kittens from robots',
    { kind: 'collect', hero: 'girl', things: 'kitten', enemies: '2 robot' },
  ],
  [
    'a monster that chases me while I find gold',
    { kind: 'collect', hero: 'boy', things: 'gold', enemies: '1 monster' },
  ],
  [
    'you are a fox, find all the eggs before the bunny gets you',
    { kind: 'collect', hero: 'fox', things: 'egg', enemies: '1 bunny' },
  ],
  [
    'my dog rex collects bones',
    { kind: 'collect', hero: 'dog', things: 'bone', enemies: '2 wolf' },
  ],
  [
    '3 little pigs and a robot dog run away from the wolf',
    { kind: 'collect', hero: 'pig', things: 'mushroom', enemies: '1 wolf' },
  ],
  [
    'me and my best friend fight a big dragon',
    { kind: 'shoot', hero: 'knight', things: 'coin', enemies: '1 dragon' },
  ],
  ['slime game', { kind: 'shoot', hero: 'knight', things: 'coin', enemies: '4 slime' }],
  ['kitty rescue', { kind: 'collect', hero: 'koala', things: 'kitty', enemies: '2 snake' }],
  ['bees making honey', { kind: 'collect', hero: 'bee', things: 'honey', enemies: '2 spider' }],
  [
    'there is a boy and he lost his teddy and he needs to find it',
    { kind: 'maze', hero: 'boy', things: 'teddy', enemies: '2 ghost' },
  ],
  [
    'a lion that is scared of mice',
    { kind: 'collect', hero: 'lion', things: 'bone', enemies: '2 mouse' },
  ],
  ['a unicorn that flies', { kind: 'collect', hero: 'unicorn', things: 'star', enemies: '2 bat' }],
  ['my dog finds his way home', { kind: 'maze', hero: 'dog', things: 'bone', enemies: '2 wolf' }],
  // No list knows these two.
  [
    'a broccoli that hops over chocolate and collects wombats',
    { kind: 'jump', hero: 'broccoli', things: 'wombat', enemies: '' },
  ],
])('makes a new game of "%s"', (wish, expected) => {
  expect(isUnderstood(wish)).toBe(true);
  expect(named(newGame(wish))).toEqual(expected);
});

test.each([
  'like minecraft',
  'a tower defense game with cats',
  'asdf',
  // Of these a word or a place is known, and not what happens.
  'the sun is sad and you have to make him smile',
  'a theme park where I build rides',
  'fold a plane out of paper',
  'a quiz about animals',
  'there is a boy and he turned into a frog and nobody noticed',
])('does not pretend to know "%s"', (wish) => {
  expect(isUnderstood(wish)).toBe(false);
});

test('follows colours, numbers, the place and the name', () => {
  const race = newGame('a pink unicorn race in the snow, a black kart, 5 laps, called Ice Cup');
  expect(race).toMatchObject({
    TITLE: 'Ice Cup',
    HERO: { color: COLORS.pink },
    PAINT: COLORS.black,
    LENGTH: 5,
    WORLD: 'snow',
    WEATHER: 'snow',
  });
});

test('puts no blue platforms over a blue river', () => {
  const paints = ['frog', 'cat', 'dog', 'fox', 'panda', 'pig', 'bunny', 'horse'].map(
    (who) => newGame(`a ${who} jumps over the river`).PAINT,
  );
  expect(new Set(paints).size).toBeGreaterThan(2);
  expect(paints).not.toContain('4a8ae0');
});

test('makes two games of one kind look different', () => {
  const [cat, dog, pig] = ['cat', 'dog', 'pig'].map((hero) => newGame(`a ${hero} collects stars`));
  const look = ({ SKY, GROUND, PAINT }: Settings) => `${SKY} ${GROUND} ${PAINT}`;
  expect(new Set([cat!, dog!, pig!].map(look)).size).toBe(3);
});

const JUMP = 'a cat jumps over lava and collects 16 coins, with 2 ghosts';
const ROBOTS = 'a cat collects stars and runs away from 5 robots';
const FIGHT = 'At the end comes the big fight: each star you catch hits the boss!';

test.each<[game: string, wish: string, Partial<Settings> | object]>([
  [JUMP, 'make the cat faster', { HERO_SPEED: 1.35 }],
  [JUMP, 'make the ghosts slower', { ENEMY_SPEED: 0.7, HERO_SPEED: 1 }],
  [JUMP, 'make the platforms red and the sky black', { PAINT: COLORS.red, SKY: COLORS.black }],
  [JUMP, 'the cat should be blue', { HERO: { name: 'cat', color: COLORS.blue } }],
  [JUMP, 'make the cat orange', { HERO: { name: 'cat', color: COLORS.orange } }],
  [JUMP, 'make the cat faster and blue', { HERO_SPEED: 1.35, HERO: { color: COLORS.blue } }],
  [JUMP, 'make it a dragon', { HERO: { name: 'dragon' } }],
  [
    JUMP,
    'add my dog rex',
    { FRIENDS: [{ name: 'Rex dog', says: 'I am Rex!' }], HERO: { name: 'cat' } },
  ],
  [JUMP, 'my cat is a ninja', { HERO: { name: 'ninja cat', tail: 'long' } }],
  [JUMP, 'change the lava to water', { DANGER: { name: 'water' } }],
  [JUMP, 'make it night', { SKY: '1a2350', WORLD: 'lava' }],
  [JUMP, 'turn it into a race', { KIND: 'race', HERO: { name: 'cat' } }],
  // A complaint asks for the opposite of its word.
  [JUMP, 'it’s too hard', { HEARTS: 7 }],
  [JUMP, 'the cat is too fast', { HERO_SPEED: 0.7 }],
  [ROBOTS, 'bad guy to fast', { ENEMY_SPEED: 0.7 }],
  [ROBOTS, 'slow down the robots', { ENEMY_SPEED: 0.7 }],
  [JUMP, 'the cat is to big', { HERO_SIZE: 0.7 }],
  [JUMP, 'so easy!', { HEARTS: 3 }],
  [JUMP, 'make me so fast', { HERO_SPEED: 1.35 }],
  [JUMP, 'i want to be the ghost', { HERO: { name: 'ghost' } }],
  [JUMP, 'i want to be dragon', { HERO: { name: 'dragon' } }],
  [JUMP, 'i want to be faster', { HERO: { name: 'cat' }, HERO_SPEED: 1.35 }],
  [JUMP, 'give the cat a crown and wings', { WEARS: 'crown wings' }],
  [JUMP, 'add a pet dragon', { FRIENDS: [{ name: 'dragon', count: 1 }] }],
  [JUMP, 'make the ghosts nice', { ENEMIES: [], FRIENDS: [{ name: 'ghost', count: 2 }] }],
  [JUMP, 'can i have a friend', { FRIENDS: [{ name: 'dog' }] }],
  [JUMP, 'can i fly', { WEARS: 'wings', HERO_JUMP: 1.25 }],
  ['a car race', 'make my car blue', { HERO: { name: 'car', color: '3a86f0' } }],
  [JUMP, 'add a helicopter', { HERO: { name: 'cat', ride: { shape: 'helicopter' } } }],
  [JUMP, 'add a skateboard and make the skateboard faster', { HERO_SPEED: 1.35 }],
  [JUMP, 'add a house and a rainbow', { BUILT: ['house', 'rainbow'] }],
  [JUMP, 'zoom out', { VIEW: 1.4 }],
  [ROBOTS, 'make the floor lava', { KIND: 'jump', DANGER: { name: 'lava' } }],
  [ROBOTS, 'i need more time', { SECONDS: 150 }],
  [ROBOTS, 'add a 2 minute timer', { SECONDS: 120 }],
  [ROBOTS, 'a countdown from 45', { SECONDS: 45 }],
  [ROBOTS, 'this is my pig Robi i drew him. make him the player', { HERO: { name: 'pig' } }],
  [ROBOTS, 'change the background to a beach', { WORLD: 'desert' }],
  [ROBOTS, 'make it look like winter', { WORLD: 'snow' }],
  [ROBOTS, 'too many trees', { TREES: 0.5 }],
  [ROBOTS, 'take away the trees', { TREES: 0 }],
  [JUMP, 'i hate the music', { MUSIC: false }],
  [JUMP, 'I don’t like the music', { MUSIC: false }],
  [JUMP, 'music off pls', { MUSIC: false }],
  [JUMP, 'the music is annoying', { MUSIC: false }],
  [JUMP, 'stop the music', { MUSIC: false }],
  [JUMP, 'make the music stop', { MUSIC: false }],
  [JUMP, 'make the sky light blue', { SKY: COLORS.blue }],
  [JUMP, 'its raining turn it off', { WEATHER: 'none' }],
  [JUMP, 'i dont like the night', { SKY: '4aa3f0' }],
  [JUMP, 'the cat is slow', { HERO_SPEED: 1.35 }],
  [JUMP, 'this is hard', { HEARTS: 7 }],
  [JUMP, 'please make it less easy', { HEARTS: 3 }],
  [JUMP, 'make it harder but not to hard', { HEARTS: 3 }],
  [JUMP, 'its too scary', { ENEMY_SPEED: 0.7 }],
  [JUMP, 'make it a space race', { KIND: 'race', WORLD: 'space' }],
  // What should be is wished for, with any words before and behind it.
  [ROBOTS, 'stars should be red', { ITEMS: [{ color: COLORS.red }] }],
  [ROBOTS, 'robot to fast plz fix', { ENEMY_SPEED: 0.7 }],
  [ROBOTS, 'it would be cool if it was night', { SKY: '1a2350' }],
  [ROBOTS, 'the robots scare me', { ENEMIES: [], FRIENDS: [{ name: 'robot' }] }],
  [ROBOTS, 'make the monsters slower', { ENEMY_SPEED: 0.7 }],
  [ROBOTS, 'the coins should be donuts', { ITEMS: [{ name: 'donut' }] }],
  [ROBOTS, 'why so dark', { SKY: '4aa3f0' }],
  [ROBOTS, 'a different animal', { HERO: { name: 'fox' } }],
  [ROBOTS, 'can i have a sword', { WEAPON: { held: 'sword' } }],
  [ROBOTS, 'i think the robots are too smart', { ENEMY_SPEED: 0.7 }],
  [ROBOTS, 'why is the cat so slow on the grass', { HERO_SPEED: 1.35 }],
  [ROBOTS, 'can the cat have a backpack', { WEARS: 'backpack' }],
  [ROBOTS, 'add a pool with a slide', { BUILT: ['pool', 'slide'] }],
  [ROBOTS, 'make the game about dogs', { HERO: { name: 'dog' } }],
  [ROBOTS, 'no timer it stresses me', { SECONDS: 0 }],
  [JUMP, 'i cant get up there its too high', { HERO_JUMP: 1.25 }],
  // A quality alone is of whom one just spoke.
  [ROBOTS, 'make the robots blue and bigger', { HERO_SIZE: 1, ENEMIES: [{ size: 1.4 }] }],
  [ROBOTS, 'the robots are boring make them zombies', { ENEMIES: [{ name: 'zombie' }] }],
  [ROBOTS, 'the cat is ugly i want a unicorn', { HERO: { name: 'unicorn' }, FRIENDS: [] }],
  ['a cat with a dog', 'the dog is mean', { ENEMIES: [{}, { name: 'dog' }], FRIENDS: [] }],
  [ROBOTS, 'add mice to catch', { ITEMS: [{}, { name: 'mouse' }], FRIENDS: [] }],
  [ROBOTS, 'add bombs you must not touch', { DANGER: { name: 'bombs', falls: true } }],
  [ROBOTS, 'put a dog on the roof that i have to save', { ITEMS: [{}, { name: 'dog' }] }],
  [ROBOTS, 'give me a dragon to ride', { HERO: { ride: { name: 'dragon' } } }],
  [ROBOTS, 'what if the robots were my friends', { FRIENDS: [{ name: 'robot' }] }],
  [ROBOTS, 'no robots no music', { ENEMIES: [], MUSIC: false }],
  [JUMP, 'give the cat a santa hat', { WEARS: `wizard=${COLORS.red}` }],
  [JUMP, 'give the cat a top hat', { WEARS: 'wizard' }],
  [ROBOTS, 'there should be a bear at the end', { ENEMIES: [{}, { name: 'bear' }] }],
  [ROBOTS, 'the robots run after me way to fast', { ENEMY_SPEED: 0.7 }],
  [ROBOTS, 'the stars are to high i cant get them', { HERO_JUMP: 1.25 }],
  [ROBOTS, 'less hearts its to easy', { HEARTS: 3 }],
  [ROBOTS, 'remove one heart', { HEARTS: 4 }],
  [ROBOTS, 'i have 3 lives', { HEARTS: 3 }],
  ['a car race', 'can we have 5 laps', { LENGTH: 5 }],
  [ROBOTS, 'make stars and robots pink', { ITEMS: [{ color: COLORS.pink }] }],
  [ROBOTS, 'i dont like this its for babies', { HEARTS: 3 }],
  [ROBOTS, 'the cat is slow', { HERO_SPEED: 1.35 }],
  [ROBOTS, 'my cat is way slower than the robots', { HERO_SPEED: 1.35 }],
  [ROBOTS, 'how can i make the cat blue', { HERO: { color: COLORS.blue } }],
  [ROBOTS, 'make the ground yellow', { GROUND: COLORS.yellow }],
  [ROBOTS, 'change the colour of the ground to red', { GROUND: COLORS.red }],
  [ROBOTS, 'the robots are faster then me', { ENEMY_SPEED: 0.7 }],
  [ROBOTS, 'hard mode', { HEARTS: 3 }],
  ['a panda climbs a tower', 'its to high', { LENGTH: 19, HERO_JUMP: 1 }],
  [ROBOTS, 'i meant the dog should be the player', { HERO: { name: 'dog' } }],
  [ROBOTS, 'not a cat a fox', { HERO: { name: 'fox' } }],
  [ROBOTS, 'birds that want to eat me', { ENEMIES: [{}, { name: 'bird' }] }],
  [ROBOTS, 'i need to run faster', { HERO_SPEED: 1.35 }],
  [ROBOTS, 'a dog would be cool', { FRIENDS: [{ name: 'dog' }] }],
  [ROBOTS, 'oops too big', { HERO_SIZE: 0.7 }],
  [ROBOTS, 'add a dragon called Zorg', { TITLE: 'Cat and the Stars' }],
  ['a pig learns the alphabet', 'now spelling', { TITLE: 'Pig Learns Spelling' }],
  [JUMP, 'change her name to Lily', { TITLE: 'Lily the Cat' }],
  [JUMP, 'the cat needs a name, call her Star', { TITLE: 'Star the Cat' }],
  [JUMP, 'i want to be gretel', { HERO: { name: 'cat' }, TITLE: 'Gretel the Cat' }],
  ['an ice cream shop', "Call the shop Emma's Corner", { TITLE: "Emma's Corner" }],
  [ROBOTS, 'can the grass look like snow please', { GROUND: COLORS.white }],
  [ROBOTS, 'i need more light, its too dark in here can you make it day', { SKY: '4aa3f0' }],
  [ROBOTS, 'when i find all the stars it should say SUPER LINA', { PRAISE: 'SUPER LINA!' }],
  [
    ROBOTS,
    'could the robots all have different colours like at a disco',
    { ENEMIES: [{ count: 5 }] },
  ],
  [ROBOTS, 'the ground is boring, put flowers on it', { ITEMS: [{}, { name: 'flower' }] }],
  ['a spaceship shooting aliens', 'i dont want to shoot anymore', { KIND: 'collect' }],
  // What one wears has any colour, and others wear it, too.
  [ROBOTS, 'give him a red hat', { WEARS: `wizard=${COLORS.red}` }],
  [ROBOTS, 'make the hair black', { WEARS: `hair=${COLORS.black}` }],
  [ROBOTS, 'can the robots have hats', { WEARS: '', ENEMIES: [{ extra: 'wizard' }] }],
  [ROBOTS, 'give the cat a cape and make it blue', { WEARS: `cape=${COLORS.blue}` }],
  [ROBOTS, 'put a hat on every robot', { WEARS: '', ENEMIES: [{ extra: 'wizard' }] }],
  [
    'a girl rides a unicorn',
    'give the unicorn a hat',
    { WEARS: '', HERO: { ride: { extra: expect.stringMatching(/wizard/) } } },
  ],
  ['feed the bunnies', 'give the bunnies hats', { WEARS: '', ITEMS: [{ extra: 'wizard' }] }],
  ['an ice cream shop', 'i want a bigger restaurant', { LENGTH: 56 }],
  ['a cat collects stars', 'make the lobby bigger', { LENGTH: 56 }],
  ['an ice cream shop', 'make the shop pink', { GROUND: COLORS.pink, SKY: '4aa3f0' }],
  ['an ice cream shop', 'more people', { FRIENDS: [], ITEMS: [{ name: 'customer', count: 13 }] }],
  [ROBOTS, 'i want bunny ears', { HERO: { name: 'cat', ears: 'long' } }],
  [
    ROBOTS,
    'i want to be a boy with red hair',
    { HERO: { name: 'boy' }, WEARS: `hair=${COLORS.red}` },
  ],
  [ROBOTS, 'make the cat angry', { HERO: { mood: 'cross' }, ENEMIES: [{ name: 'robot' }] }],
  [ROBOTS, 'can the robots be dressed as pirates', { ENEMIES: [{ name: 'pirate' }] }],
  [ROBOTS, 'way more stars, like a hundred', { ITEMS: [{ count: 60 }] }],
  [
    ROBOTS,
    'the robot is cute but he should be smaller',
    { HERO_SIZE: 1, ENEMIES: [{ size: 0.7 }] },
  ],
  [ROBOTS, 'a zoo with lions', { ENEMIES: [{}, { name: 'lion' }] }],
  [ROBOTS, 'no scary things please', { ENEMIES: [], ITEMS: [{ name: 'star' }] }],
  [ROBOTS, 'it would be cooler with cakes instead of stars', { ITEMS: [{ name: 'cake' }] }],
  [ROBOTS, 'way to hard for me i am only 6', { HEARTS: 7 }],
  [JUMP, 'turn everything into gold', { SKY: COLORS.gold, GROUND: COLORS.gold }],
  // "he" is whoever was named before.
  [
    ROBOTS,
    'add a unicorn and make him red',
    { HERO: { name: 'cat' }, FRIENDS: [{ color: COLORS.red }] },
  ],
  [ROBOTS, 'i want a dog and give him a hat', { WEARS: '', FRIENDS: [{ extra: 'wizard' }] }],
  [JUMP, 'i want to collect things', { KIND: 'collect' }],
  [ROBOTS, 'now it should rain and when it rains i get an umbrella', { WEATHER: 'rain' }],
  [ROBOTS, 'i want to find carrots not stars', { ITEMS: [{ name: 'carrot', count: 15 }] }],
  [ROBOTS, 'everyone should have a hat', { WEARS: 'wizard', ENEMIES: [{ extra: 'wizard' }] }],
  [ROBOTS, 'make it a night race', { KIND: 'race', SKY: '1a2350' }],
  [ROBOTS, 'the robots are too slow its boring', { ENEMY_SPEED: 1.35 }],
  [ROBOTS, 'make a mini cat that follows me', { HERO_SIZE: 1, FRIENDS: [{ name: 'cat' }] }],
  [ROBOTS, 'make it autumn', { WORLD: 'meadow', LEAVES: 'e8782a' }],
  ['a soccer game', 'make the goal bigger', { ROOM: 1.4, HERO_SIZE: 1 }],
  [JUMP, 'make the cat pink with a blue mane', { WEARS: `mane=${COLORS.blue}` }],
  ['a cat jumps over lava', 'the bad guys are snowmen', { ENEMIES: [{ name: 'snowman' }] }],
  [ROBOTS, 'make the cat sparkle', { WEARS: 'sparkles' }],
  [ROBOTS, 'make the cat black and white', { HERO: { color: COLORS.white }, WEARS: 'spots' }],
  ['a soccer game', 'i want to be a kid not a dog', { KIND: 'ball', HERO: { name: 'kid' } }],
  [ROBOTS, 'can it have rainbow hair', { WEARS: 'rainbow', BUILT: [] }],
  [ROBOTS, 'make everything rainbow', { WEARS: 'rainbow', BUILT: ['rainbow'] }],
  [ROBOTS, 'it needs to go choo choo', { SAYS: 'Choo choo!' }],
  [ROBOTS, 'can the cat meow when it finds a star', { SAYS: 'Meow!', HERO: { name: 'cat' } }],
  [ROBOTS, 'he should say i love stars', { SAYS: 'I love stars!', ITEMS: [{ count: 15 }] }],
  [ROBOTS, 'make it go faster', { SAYS: '', HERO_SPEED: 1.35 }],
  [JUMP, 'change the cat to a boy', { HERO: { name: 'boy' } }],
  ['a car race', 'i keep going off the road', { ROOM: 1.4 }],
  [JUMP, 'a shop where you can buy hats with the coins', { PIECES: [{ name: 'hat shop' }] }],
  // "the" ones are there already, and no more of them come.
  [ROBOTS, 'the robots help me', { ENEMIES: [], FRIENDS: [{ name: 'robot', count: 5 }] }],
  // In a race on foot nobody gets into a kart, whoever he becomes.
  ['a horse race', 'now i want to be the dragon', { HERO: { name: 'dragon', runs: true } }],
  ['a horse race', 'remove the horses', { HERO: { name: 'horse', runs: true } }],
  ['a police car race', 'my car is called flash', { TITLE: 'Flash the Police Car' }],
  ['a car race', 'nitro boost', { ITEMS: [{ name: 'coin' }, { name: 'booster' }] }],
  ['a car race', 'the road is too narrow', { ROOM: 1.4, LENGTH: 2 }],
  [JUMP, 'make the platforms smaller', { ROOM: 0.75, LENGTH: 16 }],
  [ROBOTS, 'make the trees pink like cherry blossoms', { LEAVES: COLORS.pink }],
  [ROBOTS, 'thunder and lightning', { PIECES: [{ name: 'storm' }] }],
  // A game has one hero, whatever a child calls it, and "they" are those in the way.
  [ROBOTS, 'the man should be a girl', { HERO: { name: 'girl' } }],
  [ROBOTS, 'could the hero have a dog that follows her', { FRIENDS: [{ name: 'dog' }] }],
  [ROBOTS, 'can they be friends with me', { ENEMIES: [], FRIENDS: [{ name: 'robot' }] }],
  [ROBOTS, 'the bad guys they kill me too fast please slower', { ENEMY_SPEED: 0.7 }],
  [ROBOTS, 'i would like it to be night with stars', { SKY: '1a2350', ITEMS: [{ count: 15 }] }],
  [ROBOTS, 'add a boss and when i beat him i win', { ENEMIES: [{}, { name: 'boss' }] }],
  // What one jumps on has many names, and what stands between them none of its own.
  [JUMP, 'make the lily pads further apart', { ROOM: 0.75 }],
  [JUMP, 'the roofs should be made of gold', { PAINT: 'ffc62e' }],
  [ROBOTS, 'make the stars red and blue', { ITEMS: [{ name: 'red star' }, { name: 'blue star' }] }],
  [JUMP, 'i want to double jump', { PIECES: [{ name: 'double jump' }] }],
  [JUMP, 'change the coins to gems and the cat to a monkey', { HERO: { name: 'monkey' } }],
  [JUMP, 'swap the cat and the ghosts', { HERO: { name: 'ghost' }, ENEMIES: [{ name: 'cat' }] }],
])('changes "%s": "%s"', (start, wish, expected) => {
  const { settings, said } = changeGame(newGame(start), wish);
  expect(settings).toMatchObject(expected);
  expect(said.length).toBeGreaterThan(0);
});

test.each([
  [JUMP, 'add more coins', '25 coin, 2 ghost', 'There are 25 coins now.'],
  [JUMP, 'add 10 stars', '16 coin, 10 star, 2 ghost', 'There are 10 stars now.'],
  [JUMP, '20 coins and 5 lives', '20 coin, 2 ghost', 'There are 20 coins now.'],
  [JUMP, 'remove the ghosts', '16 coin, ', 'The ghosts are gone.'],
  [JUMP, 'turn the ghosts into zombies', '16 coin, 2 zombie', 'The ghosts are zombies now.'],
  [
    JUMP,
    'add 9 ghosts',
    '16 coin, 3 ghost',
    'There are 3 ghosts now. No more fit on the platforms: try “add 20 platforms”.',
  ],
  [ROBOTS, 'add a boss', '15 star, 5 robot, 1 boss', `There is one boss now. ${FIGHT}`],
  [ROBOTS, 'a final boss battle', '15 star, 5 robot, 1 boss', `There is one boss now. ${FIGHT}`],
  [
    JUMP,
    'put a huge monster at the end that you have to fight',
    '16 coin, 2 ghost, 1 monster',
    `There is one monster now. ${FIGHT}`,
  ],
  [ROBOTS, 'add a unicorn', '15 star, 5 robot', 'Your friend the unicorn goes along with you now.'],
  [ROBOTS, 'add puppies', '15 star, 5 robot', '3 puppies go along with you now.'],
  [ROBOTS, 'add a dog that chases me', '15 star, 5 robot, 1 dog', 'There is one dog now.'],
  [ROBOTS, 'no stars i want fish', '15 fish, 5 robot', 'The stars are fish now.'],
  [ROBOTS, 'i want way more stars like 40', '40 star, 5 robot', 'There are 40 stars now.'],
  [ROBOTS, 'i said fish not stars', '15 fish, 5 robot', 'The stars are fish now.'],
  [ROBOTS, 'no more robots they are annoying', '15 star, ', 'The robots are gone.'],
  [ROBOTS, 'only 1 robot', '15 star, 1 robot', 'There is one robot now.'],
  [ROBOTS, 'i dont want the robots', '15 star, ', 'The robots are gone.'],
  [ROBOTS, 'to many robots', '15 star, 3 robot', 'There are 3 robots now.'],
  [ROBOTS, 'add a dragon boss', '15 star, 5 robot, 1 dragon', `There is one dragon now. ${FIGHT}`],
  [
    ROBOTS,
    'add a dinosaur boss',
    '15 star, 5 robot, 1 dinosaur',
    `There is one dinosaur now. ${FIGHT}`,
  ],
  [ROBOTS, 'a giant star', '15 star, 1 big star, 5 robot', 'There is one big star now.'],
  [ROBOTS, 'can they be pink instead of scary', '15 star, 5 robot', 'The enemies are pink now.'],
  [ROBOTS, 'i want to be a baby cat', '15 star, 5 robot', 'The cat is smaller now.'],
  [ROBOTS, 'put an arrow or a map', '15 star, 5 robot', 'There is a small map in the corner now.'],
  [ROBOTS, 'gems instead of stars', '15 gem, 5 robot', 'The stars are gems now.'],
  [ROBOTS, 'give the cat a crown', '15 star, 5 robot', 'You have a crown now.'],
  [ROBOTS, 'double the stars', '30 star, 5 robot', 'There are 30 stars now.'],
  [ROBOTS, 'another robot', '15 star, 6 robot', 'There are 6 robots now.'],
  [
    'a mouse collects cheese',
    'more cheese',
    '24 cheese, 2 cat',
    'There are 24 pieces of cheese now.',
  ],
  [ROBOTS, 'when i have 20 stars i win', '20 star, 5 robot', 'There are 20 stars now.'],
  [ROBOTS, 'another one', '15 star, 6 robot', 'There are 6 robots now.'],
  [ROBOTS, 'there are too many robots', '15 star, 3 robot', 'There are 3 robots now.'],
  [ROBOTS, 'a monster that chases me', '15 star, 5 robot, 1 monster', 'There is one monster now.'],
])('counts who and what is there: %s + "%s"', (start, wish, expected, news) => {
  const { settings, said } = changeGame(newGame(start), wish);
  expect(`${all(settings.ITEMS)}, ${all(settings.ENEMIES)}`).toBe(expected);
  expect(said[0]).toBe(news);
});

test('changes nothing that it does not understand', () => {
  const game = newGame('a cat jumps over lava');
  for (const wish of [
    'add an escalator',
    'make the ghosts slower',
    'make the enemies slower',
    'write a poem',
    'faster music',
    'make the door bigger',
    'add a constructor',
    'the ghosts should be constructor',
    'the ghosts should fly',
    'give me a bigger lantern',
    'take away the water',
    'hide the coins',
    'coins in the sky',
    'the cat should sleep',
    'you win after 20 coins',
    'can there be an elevator',
    'make the coins move',
    'the dog is scary',
    'the owl scares me',
    'slow down the fox',
    'the laps are so tiny make them bigger',
    'the game should start slower and then get faster',
    'the ghosts should not follow me',
    'the ghosts are called Max',
    'my friend should be in it and her name is Ada',
    'the pink one should be the fastest',
    'i want the cat to eat the ghosts',
    'make the sky dark but not night',
  ]) {
    expect([wish, changeGame(game, wish)]).toMatchObject([wish, { settings: game, said: [] }]);
  }
});

test('does what it understands of a wish, and tells what it does not', () => {
  const { settings, said, missed } = changeGame(
    newGame(ROBOTS),
    'add a seesaw and a unicorn and make it night',
  );
  expect(settings).toMatchObject({ SKY: '1a2350', FRIENDS: [{ name: 'unicorn' }] });
  expect(said).toHaveLength(2);
  expect(missed.map(({ text }) => text)).toEqual(['add a seesaw']);
});

test('knows whom "it" means after the wish before', () => {
  const game = changeGame(newGame(ROBOTS), 'add a dragon').settings;
  const { said } = changeGame(game, 'make it bigger', '3d', 'add a dragon');
  expect(said).toEqual(['The dragon is bigger now.']);
  const her = changeGame(game, 'make her pink', '3d', 'add a princess in the castle');
  expect(her.settings.HERO).toEqual(game.HERO);
  const scary = changeGame(game, 'make it scary', '3d', 'add a dog');
  expect(scary.said).toEqual(['It is night now.']);
  const gone = changeGame(game, 'make it bigger', '3d', 'remove the ghosts');
  expect(gone.said).toEqual(['The cat is bigger now.']);
  const quiet = changeGame(game, 'i dont like the music turn it off', '3d', 'add a dragon');
  expect(quiet.said).toEqual(['The music is off.']);
  const helped = changeGame(game, 'i need a helper').settings;
  const him = changeGame(helped, 'he should be a hedgehog', '3d', 'i need a helper');
  expect(him.said).toEqual(['The dog is a hedgehog now.']);
  const other = changeGame(helped, 'not that helper a bunny', '3d', 'i need a helper');
  expect(other.said).toEqual(['The dog is a bunny now.']);
  const away = 'the robots scare me, take them away';
  expect(changeGame(game, away, '3d', 'more stars').said).toEqual(['The robots are gone.']);
  const nice = changeGame(game, 'no a friendly dragon', '3d', 'add a dragon');
  expect(nice.said).toEqual(['Your friend the dragon goes along with you now.']);
  const fences = newGame('a horse jumps over fences');
  const lower = changeGame(fences, 'no lower', '3d', 'higher fences');
  expect(lower.said).toEqual(['The fences are lower now.']);
});

test.each<[wishes: string[], Partial<Settings> | object]>([
  // What was asked for before stays, unless the new wish says otherwise.
  [['make it night', 'make it spring'], { SKY: '1a2350', WORLD: 'meadow' }],
  [['make it rain', 'make the sky pink', 'go to the beach'], { SKY: COLORS.pink, WEATHER: 'rain' }],
  [['turn it into a jumping game', 'make it a race again'], { ENEMIES: [{ name: 'robot' }] }],
  [['make the floor lava', 'make it snow'], { WORLD: 'snow', DANGER: { name: 'lava' } }],
  [['make it rain', 'make it sunny'], { WEATHER: 'none' }],
  // Of several one goes, and what is there already changes nothing.
  [['add 3 castles', 'remove one castle'], { BUILT: ['castle', 'castle'] }],
  [['a sword', 'add fog', 'give me a gun'], { WEAPON: { held: 'gun' }, PIECES: [{ name: 'fog' }] }],
  [['give me a hat', 'give me a cape', 'give me a hat'], { WEARS: 'wizard cape' }],
  // Who has a name, or is the boss, is known by it.
  [['call me Amelie', 'Give Amelie long golden hair'], { WEARS: `longhair=${COLORS.gold}` }],
  [['add a dinosaur boss', 'make the boss pink'], { ENEMIES: [{}, { color: COLORS.pink }] }],
  [['a crown', 'can the cat have a red hat instead of the crown'], { WEARS: 'wizard=e8323c' }],
])('after one wish the next: %j', (wishes, expected) => {
  const last = wishes.reduce((game, wish) => changeGame(game, wish).settings, newGame(ROBOTS));
  expect(last).toMatchObject(expected);
});

test('a night sky of another colour is still one of the night', () => {
  const { settings, said } = changeGame(newGame('a ghost collects pumpkins at night'), 'pink sky');
  expect(said).toEqual(['The sky is dark pink now.']);
  expect(isDark(settings)).toBe(true);
});

test.each<[Engine, start: string, wish: string]>([
  ['roblox', 'a cat collects stars', 'add a timer'],
  ['roblox', 'a cat collects stars', 'make it rain'],
  ['roblox', 'a race in the snow', 'add a house'],
  ['2d', 'a cat collects stars', 'make me jump higher'],
  ['page', 'a cat collects stars', 'add music'],
  ['page', 'a dog jumps over lava', 'make the gaps smaller'],
  ['page', 'a cat collects stars', 'make the cat pink'],
])('tells of no change that a game on %s does not show: %s + "%s"', (engine, start, wish) => {
  const game = newGame(start, engine);
  expect(changeGame(game, wish, engine)).toMatchObject({ settings: game, said: [] });
});
