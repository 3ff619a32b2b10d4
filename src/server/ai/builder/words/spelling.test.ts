import { expect, test } from 'vitest';
import { spelled } from './spelling';

test.each([
  [
    'the princes has a dragen and they are frends',
    'the princess has a dragon and they are friends',
  ],
  ['trex eets peple', 'trex eats people'],
  [
    'a princes in a casel and she wants to get out becuase its boring',
    'a princess in a castle and she wants to get out because its boring',
  ],
  ['monstr truk that explods', 'monster truck that explodes'],
  ['a frog croses the road to princeses', 'a frog crosses the road to princesses'],
  [
    'a train drives trough the mountains realy fast',
    'a train drives through the mountains really fast',
  ],
  ['a dinasor with a wepon at skool', 'a dinosaur with a weapon at school'],
  ['the kween eats choclate', 'the queen eats chocolate'],
  ['butterflys sheeps and childs', 'butterflies sheep and children'],
  ['mak a gam wer a kat jumps ovr lava', 'make a game where a cat jumps over lava'],
  ['a robbot shoots lazers at alians at nite', 'a robot shoots lasers at aliens at night'],
  ['a night with a sword on a dessert island', 'a knight with a sword on a desert island'],
  ['a bare in the see and a which that flys', 'a bear in the sea and a witch that flies'],
  ['smash the hole city, i always loose', 'smash the whole city, i always lose'],
  [
    'pleeease let him where a hat infront of the castel',
    'please let him wear a hat in front of the castle',
  ],
  ['find mummy, police chaise', 'find mum, police chase'],
  ['a girl picks flours, its to fast', 'a girl picks flowers, its too fast'],
  ['a thief steels gems and i steel gold', 'a thief steals gems and i steal gold'],
  ['Make him jump hire', 'Make him jump higher'],
  ['mincraft, robolx and pokimon', 'minecraft, roblox and pokemon'],
  ['spyderman and sonik in a taicoon', 'spiderman and sonic in a tycoon'],
  ['a parcour like amoung us', 'a parkour like among us'],
  ['an imposter and an impostor', 'an imposter and an impostor'],
  ['aminals get pionts in the forst', 'animals get points in the forest'],
  ['a cat jups over a sider in a maez', 'a cat jumps over a spider in a maze'],
  ['a ghosst and an enemie', 'a ghost and an enemy'],
  [
    'i wnt pnk tres and les livs, dnt jup higer',
    'i want pink trees and less lives, dont jump higher',
  ],
  ['makeit snow, addadog and morestars, 3lives', 'make it snow, add a dog and more stars, 3 lives'],
  [
    'were is his bone, nobody can reed it, i cant fly hi enuf',
    'where is his bone, nobody can read it, i cant fly high enough',
  ],
  [
    'add nights that fight me an the car should bee blew too',
    'add knights that fight me and the car should be blue too',
  ],
])('"%s" means "%s"', (written, meant) => {
  expect(spelled(written)).toBe(meant);
});

test.each([
  'a dragon called Dragin, a monster named Grumblit the Gost',
  'my dog bruno and my cat minka play with Pingo',
  'blorgs and a zorbo chase mias snorfle',
  'two princes fight each other at night',
  'bzzzz and grrrr',
  'eeeek its too scary',
  'the witch digs a hole, which one is it',
  'i see a ship near the sea and a plain field with flour',
  'there is a bare floor where they were',
  'the pigs eat from the trough',
  'a steel robot with a sword of steel',
  'find the mummy in the pyramid',
  'from slow to fast, then to easy',
  'a fatter cat explores a private planet near the stairs',
  'please collect cheese before dinner, it wont stop',
  'press play, this chess game has glasses and batteries',
  'where the cactuses are, tell him where the map is',
  'minnie, barbara and raymond mine for minerals and craft pockets',
  'an obby with checkpoints for noobs like in minecraft',
  'Ich möchte ein Spiel mit Pferden',
  'the wind blew an orange hat off, it has too much fun and the bee says hi',
  'a firedog gets the highscore in his treehouse on the 2nd day',
])('"%s" stays as it is', (wish) => {
  expect(spelled(wish)).toBe(wish);
});
