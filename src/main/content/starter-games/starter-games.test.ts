import { expect, test } from 'vitest';
import { ensureKit } from '../player-kit/ensure-kit';
import { createLibrary } from '../recipes/library';
import type { Recipe } from '../recipes/recipe';
import { BASE_3D, getStarter } from '../starters/starters';
import { GAMES } from './games';
import { kitFiles, makeFiles, newStarterGame } from './make-files';

const base = ensureKit(getStarter(BASE_3D)!, '3d').files;
const library = createLibrary();

test.each([
  ['sg-hangout', ['hangout_hub', 'sound_kit']],
  ['sg-block-world', ['block_world', 'day_night', 'sound_kit']],
  ['sg-obby', ['leaderboard', 'obby_game', 'obby_parts', 'sound_kit', 'ui_kit']],
  ['sg-tycoon', ['cash', 'plot_claim', 'sound_kit', 'tycoon_game']],
  ['sg-pet-sim', ['cash', 'pet_pack', 'pet_sim', 'sound_kit']],
])('%s is the Baseplate and its recipes: %j', (id, recipes) => {
  const added = Object.keys(makeFiles(id, base, library)).filter((path) => !(path in base));
  expect(added.sort()).toEqual(recipes.map((recipe) => `${recipe}.gd`));
});

test('every game begins once the player stands on the spawn', () => {
  for (const { id, lines } of GAMES) {
    const main = makeFiles(id, base, library, ['print("extra")'])['main.gd'];
    const wanted = `Vector3(0, 0.25, 0))\n\t${lines.join('\n\t')}\n\tprint("extra")\n\n\n`;
    expect(main).toContain(wanted);
  }
});

test('each copy of a game keeps what is saved in it to itself', () => {
  const [one, other] = ['pcsone', 'p/c"s'].map((projectId) =>
    newStarterGame('sg-block-world', { projectId }),
  );
  const start = (key: string) => `\tworld.save_key = "island_${key}"\n\tlevel.add_child(world)\n`;
  expect(one!['main.gd']).toContain(start('pcsone'));
  expect(other!['main.gd']).toContain(start('p_c_s'));
  expect(makeFiles('sg-block-world', base, library)['main.gd']).not.toContain('save_key');
  const folderOf = (files = one!) => /custom_user_dir_name=.*/.exec(files['project.godot']!)?.[0];
  expect(folderOf()).toBeDefined();
  expect(folderOf(other)).not.toBe(folderOf());
});

test('the player wears the colours of the account, and what is no colour is the first', () => {
  const plain = base['player.tscn']!;
  const dressed = (avatar: unknown) =>
    makeFiles('sg-obby', base, library, [], { avatar })['player.tscn']!;
  const changes = (scene: string) => {
    const before = plain.split('\n');
    return scene.split('\n').filter((line, at) => line !== before[at]);
  };
  expect(dressed(null)).toBe(plain);
  expect(changes(dressed({ skin: 9, shirt: 2.5, pants: -1, hair: 3 }))).toEqual(
    [
      [0.960784, 0.835294, 0.709804],
      [0.023529, 0.494118, 0.619608],
      [0.094118, 0.156863, 0.239216],
      [0.87451, 0.737255, 0.4],
    ].map((color) => {
      const [r, g, b] = color.map((part) => part.toFixed(6));
      return `albedo_color = Color(${r}, ${g}, ${b}, 1)`;
    }),
  );
});

test('what cannot be made whole is not made', () => {
  const recipe = (id: string, needs: string[]) =>
    ({ id, needs, file: `${id}.gd`, code: id }) as Recipe;
  const list = () => [recipe('a', ['b', 'a']), recipe('b', ['a']), recipe('c', ['gone'])];
  expect(kitFiles({ list }, ['a', 'b'])).toEqual({ 'a.gd': 'a', 'b.gd': 'b' });
  expect(() => kitFiles({ list }, ['c'])).toThrow('starter game kit missing: gone');
  const bare = { ...base, 'main.gd': 'extends Node3D\n' };
  expect(() => makeFiles('sg-obby', bare, library)).toThrow(
    '3D Baseplate main.gd has no player spawn line',
  );
  expect(() => makeFiles('sg-gone', base, library)).toThrow('no starter game sg-gone');
});
