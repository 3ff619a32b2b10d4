import { execFile } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { beforeAll, expect, test } from 'vitest';
import { pickStarterId } from '../../src/main/content';
import { writeBuilderGame } from '../helpers/builder-game';
import { newFolder } from '../helpers/folder';
import { describeGodot } from '../helpers/godot';

const run = promisify(execFile);
const bot = (name: string) => readFileSync(join(import.meta.dirname, 'bots', name), 'utf8');

let folder: string;
beforeAll(() => {
  folder = newFolder();
});

/** Writes the game of a wish on its starter, with a bot that plays it in fast motion. */
function botPlays(name: string, wish: string, changes: string[] = []): Promise<string> {
  const depth = pickStarterId(wish) === 'godot-baseplate' ? '3d' : '2d';
  const autoload = { 'bot.gd': bot('bot.gd'), 'player_bot.gd': bot(`bot_${depth}.gd`) };
  return play(name, wish, autoload, changes);
}

async function play(
  name: string,
  wish: string,
  autoload: Record<string, string>,
  changes: string[] = [],
): Promise<string> {
  const root = join(folder, name);
  writeBuilderGame(root, wish, { autoload, changes });
  const minutes = ['--fixed-fps', '60', '--quit-after', String(60 * 180)];
  const { stdout, stderr } = await run('godot', ['--headless', '--path', root, ...minutes]);
  expect(stderr).not.toMatch(/SCRIPT ERROR/);
  return /BOT .*/.exec(stdout)?.[0] ?? stdout;
}

describeGodot('every kind of game, played by a bot with the player’s own keys', () => {
  test.concurrent.for([
    ['jump', 'a frog hops over the river to collect flies, with 2 snakes'],
    ['collect', 'a girl rescues 12 kittens from robots'],
    ['race', 'a pirate kart race against 4 penguins in the snow'],
    ['shoot', 'a cat fights aliens at night'],
    ['sword', 'a knight fights skeletons'],
    ['fire', 'a dragon fights robots'],
    ['maze', 'a mouse looks for 6 cheeses in a maze with a cat'],
    ['flat jump', 'a 2D game where a cat jumps over lava with 2 slimes'],
    ['flat collect', 'a 2D game where a bunny collects 10 carrots'],
    ['flat race', 'a pixel race against 4 frogs'],
    ['flat shoot', 'a 2D shooter with a wizard against aliens'],
    ['flat sword', 'a 2D game where a ninja fights robots'],
    ['flat maze', 'a flat game in a maze with 2 ghosts'],
    ['traffic', 'help the chicken cross the road'],
    ['flight', 'a helicopter that rescues people'],
    ['ride', 'a girl on a horse jumps over lava'],
    ['fences', 'a girl rides a horse and jumps over fences'],
    ['hurdles', 'a horse race with hurdles'],
    ['flat fences', 'a 2D game where a dog jumps over logs'],
    ['tower', 'lava is rising and you climb'],
    ['flat tree', 'a 2D game where a monkey climbs a tree'],
    ['falling eggs', 'catch the falling eggs in a basket'],
    ['meteors', 'dodge the meteors'],
    ['flat falling eggs', 'a 2D game where you catch falling eggs'],
    ['flat raindrops', 'a 2D game where you dodge the raindrops'],
    ['swim', 'a dolphin that swims and collects pearls'],
    ['run', 'a race with 4 dogs'],
    ['flat traffic', 'a 2D game where a frog crosses the road'],
    ['flat flight', 'a 2D game where a plane collects stars'],
    ['growth', 'a shark that eats fish and gets bigger'],
    ['prey', 'a dinosaur that eats people'],
    ['snake', 'a snake'],
    ['flat growth', 'a 2D cat that eats mice and gets bigger'],
    ['vet', 'heal sick dogs'],
    ['delivery', 'deliver pizza to houses'],
    ['flat zoo', 'a 2D zoo where you feed the animals'],
    ['stable', 'brush my pony'],
    ['soccer', 'a soccer game with a dog'],
    ['goalkeeper', 'a goalkeeper game'],
    ['basketball', 'a basketball game at night'],
    ['bowling', 'a bowling game'],
    ['flat soccer', 'a 2D soccer game'],
    ['flat basketball', 'a 2D basketball game'],
    ['flat bowling', 'a 2D bowling game'],
    ['sums', 'times tables 2, 5 and 10 with monsters'],
    ['flat words', 'a 2D spelling game'],
    ['reading', 'a reading game with a dog'],
    ['sums in a maze', 'a maths maze with 2 cats'],
    ['letters in a flat maze', 'a 2D alphabet maze'],
    ['sums on the road', 'a maths race'],
    ['sums on a flat road', 'a 2D maths race'],
  ])('%s can be won', async ([name, wish], { expect }) => {
    expect(await botPlays(name!, wish!)).toMatch(/^BOT won/);
  });

  test.concurrent.for([
    ['wide goal', 'a soccer game', 'make the goal bigger'],
    ['wide hoop', 'a 2D basketball game', 'make the hoop bigger'],
    ['wide road', 'a car race', 'make the road wider'],
    ['long way over fences', 'a horse jumps over fences', 'make the level longer'],
    ['small platforms', 'a frog hops over lava', 'make the platforms smaller'],
  ])('with a %s, too', async ([name, wish, change], { expect }) => {
    expect(await botPlays(name!, wish!, [change!, change!])).toMatch(/^BOT won/);
  });

  test.concurrent.for([
    ['course', 'a fox jumps over lava with 2 ghosts', ['remove the berries', 'remove the ghosts']],
    ['road', 'a fox kart race', ['remove the berries', 'remove the dogs']],
    ['arena', 'a knight fights skeletons', ['remove the coins', 'remove the skeletons']],
    ['flat arena', 'a 2D game where a ninja fights robots', ['remove the stars']],
    ['sums on a road', 'a maths race', ['remove the stars']],
    ['labyrinth after a race', 'a fox kart race', ['remove the berries', 'turn it into a maze']],
    ['goalkeeper', 'a goalkeeper game', ['remove the enemies']],
  ] as const)(
    'where things or foes were taken out, too: %s',
    async ([name, wish, out], { expect }) => {
      expect(await botPlays(`less ${name}`, wish, [...out])).toMatch(/^BOT won/);
    },
  );

  test('in a world that was made smaller three times, too', async () => {
    const smaller = Array(3).fill('make the world smaller');
    expect(await botPlays('small', 'a bunny collects carrots', smaller)).toMatch(/^BOT won/);
  });

  test.concurrent.for([
    ['garden', 'a cat collects stars and runs away from aliens', 'the aliens should shoot'],
    ['arena', 'a knight fights skeletons', 'give the enemies bows'],
    ['course', 'a cat jumps over lava with 2 ghosts', 'the ghosts shoot fireballs'],
    ['labyrinth', 'a mouse looks for 6 cheeses in a maze with a cat', 'the cat throws snowballs'],
    ['fight at the end', 'a cat collects 3 stars', 'add a boss that shoots lasers'],
    ['flat garden', 'a 2D game where a cat collects stars', 'add pirates with cannons'],
    ['flat arena', 'a 2D game where a ninja fights robots', 'make the robots shoot back'],
  ])('against foes that fight back, too: %s', async ([name, wish, change], { expect }) => {
    expect(await botPlays(`armed ${name}`, wish!, [change!])).toMatch(/^BOT won/);
  });

  test.concurrent.for([
    ['garden', 'a cat collects stars and runs away from 6 aliens', 'the aliens should shoot'],
    ['flat garden', 'a 2D game where a cat collects stars', 'add 6 pirates with cannons'],
  ])('who stands still before them is hit, by two at most: %s', async ([name, wish, change]) => {
    const target = { 'target.gd': bot('target.gd') };
    const end = await play(`target ${name}`, wish!, target, [change!]);
    expect(end).toBe('BOT was hit until the end, by 2 at once');
  });

  test.concurrent.for([
    [
      'garden',
      'a cat collects stars and runs away from ghosts',
      ['add a car', 'add a boost', 'add a bridge', 'add a slide'],
    ],
    ['course', 'a fox jumps over lava with 2 ghosts', []],
    ['labyrinth', 'a mouse looks for cheese in a maze with a cat', []],
  ] as const)('with ready pieces, too: %s', async ([name, wish, more], { expect }) => {
    const pieces = ['add a sword', 'double jump', 'add a map in the corner', 'add fog'];
    expect(await botPlays(name, wish, [...pieces, 'day and night', ...more])).toMatch(/^BOT won/);
  });

  test.concurrent.for([
    ['boss in a garden', 'a cat collects 3 fish and runs away from 2 dogs'],
    ['boss on an island', 'a frog hops over lava with 6 platforms'],
    ['boss behind the fences', 'a horse jumps over 4 fences'],
    ['boss in a maze', 'a mouse looks for 2 cheeses in a maze with a cat'],
    ['boss of a flat garden', 'a 2D game where a bunny collects 3 carrots'],
    ['boss of a flat island', 'a 2D game where a cat jumps over lava with 5 platforms'],
    ['boss of the last wave', 'a knight fights skeletons'],
  ])('%s can be beaten', async ([name, wish], { expect }) => {
    expect(await botPlays(name!, wish!, ['add a boss at the end'])).toMatch(/^BOT won/);
  });

  test.concurrent.for([
    ['garden of wolves', 'a dog collects bones and runs away from 3 wolves'],
    ['flat garden of wolves', 'a 2D game where a cat collects fish, with 3 wolves'],
    ['arena', 'a knight fights skeletons'],
    ['match', 'a soccer game'],
  ])('%s waits for who still reads the card', async ([name, wish], { expect }) => {
    const reader = bot('reader.gd');
    expect(await play(name!, wish!, { 'reader.gd': reader })).toBe('BOT read on, hearts 5');
  });

  test.concurrent.for([
    ['race', 'a fox kart race'],
    ['flat race', 'a 2D race with a fox'],
  ])('whoever leaves the road of a %s comes back to it', async ([name, wish], { expect }) => {
    const stray = { 'stray.gd': bot('stray.gd') };
    expect(await play(`stray ${name}`, wish!, stray)).toBe('BOT is still near the road');
  });

  const parts = { 'bot.gd': bot('bot.gd'), 'player_bot.gd': bot('bot_3d.gd') };

  test.concurrent.for([
    ['garden', 'a cat collects stars and runs away from 2 wolves'],
    ['islands', 'a cat jumps over lava'],
    ['track', 'a cat kart race'],
    ['arena', 'a cat fights zombies'],
    ['labyrinth', 'a cat in a maze with cheese'],
    ['match', 'a soccer game with a cat'],
    ['match of two', 'i play soccer against my dad'],
    ['flat garden', 'a 2D game where a cat collects stars'],
    ['flat islands', 'a 2D game where a cat jumps over lava'],
    ['flat track', 'a 2D race with a cat'],
    ['flat arena', 'a 2D game where a cat fights zombies'],
  ])('two at one keyboard win together: %s', async ([name, wish], { expect }) => {
    const depth = wish!.includes('2D') ? '2d' : '3d';
    const pair = { 'bot.gd': bot('bot.gd'), 'player_bot.gd': bot(`bot_${depth}.gd`) };
    const end = play(`two ${name}`, `${wish}, for 2 players`, {
      ...pair,
      'pair.gd': bot('pair.gd'),
    });
    expect(await end).toMatch(/^BOT won/);
  });

  test.concurrent.for([
    ['garden', 'a cat collects stars for 2 players'],
    ['flat garden', 'a 2D game where a cat collects stars for 2 players'],
  ])('each of two has keys of his own: %s', async ([name, wish], { expect }) => {
    const typist = { 'typist.gd': bot('typist.gd') };
    const end = await play(`keys ${name}`, wish!, typist);
    expect(end).toBe('BOT one went up, the other left, and acts');
  });

  test.concurrent.for([
    ['islands', 'a cat jumps over lava for 2 players'],
    ['labyrinth', 'a cat in a big maze with cheese for 2 players'],
    ['track', 'a cat kart race for 2 players'],
    ['flat islands', 'a 2D game where a cat jumps over lava for 2 players'],
  ])('who is left far behind comes after: %s', async ([name, wish], { expect }) => {
    const depth = wish!.includes('2D') ? '2d' : '3d';
    const pair = { 'bot.gd': bot('bot.gd'), 'player_bot.gd': bot(`bot_${depth}.gd`) };
    const end = play(`late ${name}`, wish!, { ...pair, 'laggard.gd': bot('laggard.gd') });
    expect(await end).toMatch(/^BOT won/);
  });

  test('whoever plays a game for two alone takes the other one along', async () => {
    expect(await botPlays('alone', 'a cat jumps over lava for 2 players')).toMatch(/^BOT won/);
  });

  test('who only stands on the field loses the match', async () => {
    const stander = { ...parts, 'stander.gd': bot('stander.gd') };
    expect(await play('stand', 'a basketball game', stander)).toMatch(/^BOT lost/);
  });

  test('whoever waits for something never hides the hero', async () => {
    const onlooker = { ...parts, 'onlooker.gd': bot('onlooker.gd') };
    expect(await play('onlooker', 'ride a zebra and feed lions', onlooker)).toMatch(/^BOT won/);
  });

  test('what went wrong in a game to learn with is asked again', async () => {
    const pupil = { ...parts, 'pupil.gd': bot('pupil.gd') };
    expect(await play('pupil', 'counting to 10', pupil)).toMatch(/^BOT was asked 2 times/);
  });

  test.concurrent.for(['a horse game', 'a game with a dolphin'])(
    'whatever one wears in %s, one keeps one’s own body',
    async (wish, { expect }) => {
      const end = await play(`tailor ${wish}`, wish, { 'tailor.gd': bot('tailor.gd') });
      expect(end).toBe('BOT dressed it, and it stands up with nothing');
    },
  );

  test('a friend walks round the hedges of a maze', async () => {
    const wish = 'a mouse with her friend the cat looks for 4 cheeses in a maze';
    const company = { ...parts, 'company.gd': bot('company.gd') };
    expect(await play('company', wish, company)).toMatch(/^BOT won/);
  });

  test('who sits in the car is safe, and a click swings the sword', async () => {
    const autoload = { 'driver.gd': bot('driver.gd') };
    const wish = 'a dog collects bones and runs away from 1 wolf';
    const end = await play('drive', wish, autoload, ['add a car', 'add a sword']);
    expect(end).toBe('BOT drove, hearts 5, enemies 0');
  });

  test.concurrent.for([
    ['jumps once', [], 'BOT jumped once'],
    ['jumps twice', ['add a second jump'], 'BOT jumped twice'],
  ] as const)('%s', async ([name, changes, end], { expect }) => {
    const jumper = { 'jumper.gd': bot('jumper.gd') };
    expect(await play(name, 'a knight fights skeletons', jumper, [...changes])).toBe(end);
  });

  test('and lost', async () => {
    expect(await botPlays('late', 'find 60 coins in 5 seconds')).toMatch(/^BOT lost/);
  });
});
