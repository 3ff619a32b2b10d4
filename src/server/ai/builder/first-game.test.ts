import { expect, test } from 'vitest';
import { aboutNewGame, firstGame } from './first-game';
import type { Engine } from './follows';

test.each<[wish: string, engine: Engine, said: RegExp | '']>([
  ['a cat with a house and a rainbow', '3d', ''],
  ['a cat with a house and a rainbow', '2d', /“house” and “rainbow”.* without/],
  ['a cat with a house and a rainbow', 'roblox', /“house” and “rainbow”.* without/],
  ['the cow jumps over the moon', '3d', /over water, not over the moon/],
  ['a frog jumps over lava', '3d', ''],
  ['jump from star to star', '3d', /not from star to star/],
  ['a boy made of snow', '3d', /“made of snow”.* without/],
  ['race on clouds', '3d', /“clouds”.* without/],
  ['a camel looks for water', '3d', ''],
  ['i want to walk on the moon and jump really high', '3d', ''],
  ['a maze where the walls move', '3d', /“moving walls”.* without/],
  ['throw snowballs at my brother', '3d', /small version.*“brother”.* without/],
])('says what "%s" lacks in a game for %s', (wish, engine, said) => {
  if (said) expect(aboutNewGame(wish, engine)).toMatch(said);
  else expect(aboutNewGame(wish, engine)).toBe('');
});

test.each([
  ['a cupcake that runs away', { HERO: { name: 'cupcake' } }],
  ['ducklings follow me', { FRIENDS: [{ name: 'duckling' }] }],
  ['a ghost that follows me', { ENEMIES: [{ name: 'ghost' }] }],
  ['look for dinosaur bones', { ITEMS: [{ plural: 'dinosaur bones' }] }],
  ['get the honey but not the bees', { ITEMS: [{ name: 'honey' }], ENEMIES: [{ name: 'bee' }] }],
  ['a maze with a friendly ghost', { KIND: 'maze', FRIENDS: [{ name: 'ghost' }] }],
  ['a tiny robot in the grass', { HERO: { name: 'robot' }, WORLD: 'meadow' }],
  ['jump over sharks', { HERO: expect.not.objectContaining({ name: 'shark' }) }],
  ['a turtle race in the rain', { HERO: { name: 'turtle' }, WEATHER: 'rain' }],
  ['shoot balloons', { KIND: 'shoot', ENEMIES: [{ name: 'balloon' }] }],
  ['you are a bad guy', { HERO: { name: 'monster' } }],
  ['give flowers to my mom', { ITEMS: [{ name: 'flower' }], FRIENDS: [{ name: 'mom' }] }],
  [
    'the knight fights the dragon to save the princess',
    { ENEMIES: [{ name: 'dragon' }], ITEMS: [{ name: 'princess' }] },
  ],
  ['a maze with lasers', { KIND: 'maze' }],
  ['my brother is a monster', { HERO: { name: 'monster brother' } }],
  ['a robot who wants to be a gardener', { HERO: { name: 'gardener robot' } }],
  ['3 kittens', { HERO: { name: 'kitten' }, FRIENDS: [{ name: 'kitten', count: 2 }] }],
  ['sheep run away and i bring them back', { ITEMS: [{ name: 'sheep' }] }],
  ['help santa find his reindeer', { HERO: { name: 'santa' }, ITEMS: [{ name: 'reindeer' }] }],
  ['steal the dragon’s gold', { ITEMS: [{ name: 'gold' }], ENEMIES: [{ name: 'dragon' }] }],
  ['a sad ghost makes friends', { HERO: { name: 'ghost' }, ITEMS: [{ name: 'friend' }] }],
  ['find 5 keys, the teacher is a monster', { ENEMIES: [{ name: 'teacher' }] }],
  [
    'a fox steals chickens but the farmer has a dog',
    { ITEMS: [{ name: 'chicken' }], ENEMIES: [{ name: 'farmer' }, { name: 'dog' }] },
  ],
  [
    'the king lost his crown and the dragon has it',
    { ITEMS: [{ name: 'crown' }], ENEMIES: [{ name: 'dragon' }] },
  ],
  ['a bunny looks for her mum', { KIND: 'maze', ITEMS: [{ name: 'mum', count: 1 }] }],
  ['dodge the falling rocks', { ENEMIES: [{ name: 'rock' }] }],
  ['boss fight', { KIND: 'shoot', ENEMIES: [{ name: 'boss' }] }],
  ['police chase', { ENEMIES: [{ name: 'police' }] }],
  ['scary clown maze', { KIND: 'maze', ENEMIES: [{ name: 'clown' }] }],
  ['a hungry caterpillar', { HERO: { name: 'caterpillar' } }],
  ['an island with dinosaurs and you have to survive', { ENEMIES: [{ name: 'dinosaur' }] }],
  ['rabbits eat everything and i chase them away', { ENEMIES: [{ name: 'rabbit' }] }],
  ['monkeys throw coconuts at me', { ENEMIES: [{ name: 'monkey' }] }],
  ['a pigeon that delivers letters in the war', { ITEMS: [{ name: 'letter' }] }],
  ['a knight saves the king, not the princess', { ITEMS: [{ name: 'king', count: 1 }] }],
  ['1000 zombies vs 1 knight', { HERO: { name: 'knight' }, ENEMIES: [{ name: 'zombie' }] }],
  ['a treasure hunt for pirates', { HERO: { name: 'pirate' }, ITEMS: [{ name: 'treasure' }] }],
  ['a pizza with legs runs away from a boy', { HERO: { name: 'pizza' } }],
  ['two cats fight over a fish', { KIND: 'collect', HERO: { name: 'cat' } }],
  ['a game with my brother where we are ninjas', { HERO: { name: 'ninja' } }],
  ['a scary maze where a clown follows you', { ENEMIES: [{ name: 'clown' }] }],
  ['fishing with grandpa', { HERO: { name: 'grandpa' }, ITEMS: [{ name: 'fish' }] }],
  [
    'the big bad wolf and the three little pigs',
    { HERO: { name: 'pig' }, ENEMIES: [{ name: 'wolf' }] },
  ],
  [
    'a princess rides a dragon and throws cakes at robots',
    { FRIENDS: [{ name: 'dragon' }], ENEMIES: [{ name: 'robot' }] },
  ],
  ['a yeti throws snowballs', { HERO: { name: 'yeti' } }],
  ['a witch and her cat', { HERO: { name: 'witch' }, FRIENDS: [{ name: 'cat' }] }],
  ['the animals escape and you have to get them back in the barn', { ITEMS: [{ name: 'animal' }] }],
  ['help the mouse get past the cat', { HERO: { name: 'mouse' }, ENEMIES: [{ name: 'cat' }] }],
  ['a mean fish steals my lunch', { ITEMS: [{ name: 'lunch' }], ENEMIES: [{ name: 'fish' }] }],
  ['make a pizza', { HERO: { name: 'chef' }, ITEMS: [{ name: 'pizza' }] }],
  ['my dog is lost', { KIND: 'maze', ITEMS: [{ name: 'dog', count: 1 }] }],
  ['wolf family', { HERO: { name: 'wolf' }, FRIENDS: [{ name: 'wolf' }] }],
  ['horses horses horses', { HERO: { name: 'horse' } }],
  ['my sister is 4 and she likes pigs', { HERO: { name: 'pig' } }],
  ['grow potatoes on the moon', { ITEMS: [{ name: 'potato' }] }],
  [
    'a penguin called Pingo who collects fish, he can not touch the seals',
    { TITLE: 'Pingo', ITEMS: [{ name: 'fish' }], ENEMIES: [{ name: 'seal' }] },
  ],
  [
    'a farm with chickens that always run away and you catch them again',
    { HERO: { name: 'farmer' }, ITEMS: [{ name: 'chicken' }] },
  ],
  [
    'a ninja throws stars at robots and there is a big robot at the end',
    { HERO: { name: 'ninja' }, ENEMIES: [{ name: 'robot' }, { name: 'big robot', count: 1 }] },
  ],
  ['a maze where there is a minotaur', { ENEMIES: [{ name: 'minotaur' }] }],
  ['car go fast and police behind', { KIND: 'race', ENEMIES: [{ name: 'police' }] }],
  ['a game where I ride a horse and jump over fences', { KIND: 'jump', HERO: { name: 'horse' } }],
  ['a mouse steals cheese while the cat sleeps', { ENEMIES: [{ name: 'cat' }] }],
  ['mom cat has 5 kittens and they are lost', { ITEMS: [{ name: 'kitten', count: 5 }] }],
  ['save animals from a forest fire', { ENEMIES: [{ name: 'flame' }] }],
  ['make your own burger', { HERO: { name: 'chef' }, ITEMS: [{ name: 'burger' }] }],
  [
    'you are a nice ghost and help the people in the house find things they lost',
    { HERO: { name: 'ghost' }, FRIENDS: [{ name: 'person' }] },
  ],
  ['you are a bee and bring honey back home', { ITEMS: [{ name: 'honey' }] }],
  ['jumping on clouds and if you fall you start again', { DANGER: { name: 'clouds' } }],
  ['parkour map with checkpoints and a timer', { KIND: 'jump', SECONDS: 90 }],
  ['whale simulator', { HERO: { name: 'whale' } }],
  [
    'evil snowmen invade the north pole and santa has to stop them',
    { HERO: { name: 'santa' }, ENEMIES: [{ name: 'snowman' }] },
  ],
  [
    'ghosts steal all the candy and we get it back',
    { ITEMS: [{ name: 'candy' }], ENEMIES: [{ name: 'ghost' }] },
  ],
  ['a sleeping dragon and you take his eggs', { ENEMIES: [{ name: 'dragon' }] }],
  ['the mouse and the lion are friends', { FRIENDS: [{ name: 'lion' }] }],
  ['i look for shells with my grandma', { FRIENDS: [{ name: 'grandma' }] }],
  ['a squirrel collects nuts and a dog wants to catch it', { ENEMIES: [{ name: 'dog' }] }],
  ['zombies attack my treehouse', { ENEMIES: [{ name: 'zombie' }] }],
  ['an alien who is lost and wants to go home', { KIND: 'maze', HERO: { name: 'alien' } }],
  ['a race with snails', { KIND: 'race', HERO: { name: 'snail' } }],
  ['kitten crosses a river on stones', { KIND: 'jump', HERO: { name: 'kitten' } }],
  ['🦄🌈', { HERO: { name: 'unicorn' }, BUILT: ['rainbow'] }],
  [
    'rocket that flies to mars and you dodge asteroids',
    { HERO: { name: 'astronaut' }, WORLD: 'space', ENEMIES: [{ name: 'asteroid' }] },
  ],
  [
    'i have laser eyes and save people from burning houses',
    { ITEMS: [{ name: 'person' }], ENEMIES: [{ name: 'flame' }] },
  ],
  [
    'a castle that i defend with catapults against orcs',
    { HERO: { name: 'knight' }, ENEMIES: [{ name: 'orc' }] },
  ],
  [
    'the panda is sad because his friend is gone and you have to look for him',
    { HERO: { name: 'panda' }, ITEMS: [{ name: 'friend', count: 1 }] },
  ],
  ['the elves have lost all the presents and you find them', { ITEMS: [{ name: 'present' }] }],
  ['can it be about christmas', { HERO: { name: 'santa' }, ITEMS: [{ name: 'present' }] }],
  ['halloween race', { KIND: 'race', HERO: { name: 'witch' }, ITEMS: [{ name: 'candy' }] }],
  ['santa is sick and his elf brings the presents', { HERO: { name: 'elf' } }],
  [
    'the prince is captured by a witch and the princess rescues him',
    { HERO: { name: 'princess' }, ITEMS: [{ name: 'prince' }], ENEMIES: [{ name: 'witch' }] },
  ],
  [
    'a raccoon steals trash and the grandma hits him',
    { HERO: { name: 'raccoon' }, ENEMIES: [{ name: 'grandma' }] },
  ],
  ['a boss battle with a giant octopus', { ENEMIES: [{ name: 'octopus' }] }],
  ['pick flowers for mom', { ITEMS: [{ name: 'flower' }], FRIENDS: [{ name: 'mom' }] }],
  [
    'crocodiles in the river and you jump on their backs',
    { HERO: { name: 'boy' }, ENEMIES: [{ name: 'crocodile' }] },
  ],
  ['you have a dragon egg and a thief wants it', { ENEMIES: [{ name: 'thief' }] }],
  ['the baby elephant cant find its mother', { HERO: { name: 'elephant' } }],
  [
    'monkeys against robots but the monkeys only have bananas',
    { HERO: { name: 'monkey' }, ENEMIES: [{ name: 'robot' }] },
  ],
  ['explore the jungle with a parrot', { FRIENDS: [{ name: 'parrot' }] }],
  ['it is winter and the birds have no food', { ITEMS: [{ name: 'food' }] }],
  ['a cat and a fish are friends', { FRIENDS: [{ name: 'fish' }] }],
  ['the witch eats children so run', { ENEMIES: [{ name: 'witch' }] }],
  ['save the whales', { WORLD: 'water', ITEMS: [{ name: 'whale' }] }],
  ['a game for my little brother, he is 3 years', { HERO: { name: 'bunny' }, ENEMIES: [] }],
  ['something relaxing', { ENEMIES: [] }],
  ['the bees are attacking my picnic', { ENEMIES: [{ name: 'bee' }] }],
  ['a lost puppy', { KIND: 'maze', ITEMS: [{ name: 'puppy', count: 1 }] }],
  ['fluffy bunny', { HERO: { name: 'bunny' } }],
  ['a soft warm kitten that is shy', { HERO: { name: 'kitten' } }],
  ['feed the ducks', { FRIENDS: [{ name: 'duck' }], ENEMIES: [] }],
  ['a bear looks for honey but bees sting', { HERO: { name: 'bear' }, ENEMIES: [{ name: 'bee' }] }],
  ['a princess who is grumpy', { HERO: { name: 'princess' } }],
  ['a water gun fight against robots', { KIND: 'shoot', ENEMIES: [{ name: 'robot' }] }],
  ['a snowball fight with penguins against yetis', { ENEMIES: [{ name: 'yeti' }] }],
  ['everything is made of cheese and mice are attacking it', { ENEMIES: [{ name: 'mouse' }] }],
  [
    'guinea pigs escape from the pet shop and look for their old home',
    { KIND: 'maze', HERO: { name: 'guinea pig' }, FRIENDS: [] },
  ],
  ['you are tiny and the grass is like a forest', { HERO_SIZE: 0.6 }],
  ['a cookie that rolls away and you have to catch it', { ITEMS: [{ name: 'cookie' }] }],
  ['lava rises and you have to climb up', { KIND: 'jump', DANGER: { name: 'lava' } }],
  ['helicopter rescue people from the water', { ITEMS: [{ name: 'person' }] }],
])('gives everybody in "%s" the part that they have there', (wish, game) => {
  expect(firstGame(wish, '3d')).toMatchObject(game);
});

test.each([
  'the little pig washes the dishes',
  'help the animals cross',
  'a secret garden to find',
  'save the forest from fire',
  'chase the ice cream truck',
  'make a hospital for toys',
  'save the earth',
  'a truck carries apples',
  'flying pizza',
  'ride the waves and dodge sharks',
  'make a very long train with animals in it',
  'grandma bakes cookies and i have to steal them',
  'an octopus has 8 arms and washes 8 dishes',
  'penguins that go to school',
  'a dino park but they escape',
  'every time you eat a mushroom you get smaller',
  'dinosaurs and people live together and you ride them',
  'trolls under the bridge want money from the goats',
  'dogs against cats but the birds are the referees',
  'the cookie monster eats all cookies and i must bake new ones',
  'a sword fight on a plank and the looser falls in the water to the sharks',
  'the lion is the king but the tiger wants to be king and they fight',
])('makes no other game of "%s"', (wish) => {
  expect(() => firstGame(wish, '3d')).toThrow(/I do not know/);
});

test.each([
  ['a cat that plays football', 'football”', { HERO: { name: 'cat' } }],
  ['a quiz about animals', '“quiz”', { ITEMS: [{ name: 'book' }] }],
  ['dress up my dog', '“dress up”', { HERO: { name: 'dog' } }],
  ['make up game 💄', '“makeup”', { HERO: { name: 'princess' } }],
  ['fireflies round a boat on a lake, and you row', '“fireflies”', { HERO: { name: 'diver' } }],
  ['a quiz with many animals', '“quiz”', { HERO: { name: 'owl' } }],
  ['cricket match', '“cricket match”', { ITEMS: [{ name: 'ball' }] }],
  ['a hole that eats everything, first flowers', '“hole”', { ITEMS: [{ name: 'flower' }] }],
  ['vampires yodel', '“vampires”', { ENEMIES: [{ name: 'vampire' }] }],
  ['candles in the hotel elevator', '“candles”', { KIND: 'maze' }],
  ['skibidi toilet but he eats the homework', '“homework”', { ITEMS: [{ name: 'book' }] }],
  ['sushi place where you grab the right plates', '“sushi”', { KIND: 'collect' }],
])('refuses "%s", and its example is a game that fits', (wish, heard, game) => {
  const refused = () => firstGame(wish, '3d');
  expect(refused).toThrow(heard);
  try {
    refused();
  } catch (error) {
    const example = /try “(.+)”/.exec((error as Error).message)![1]!;
    expect(firstGame(example, '3d')).toMatchObject(game);
  }
});
