import { expect, test } from 'vitest';
import { fitTree } from './scene-tree';

test('a long tree keeps its end, and leaves out what there is much of', () => {
  const house = (n: number) => [
    `    House${n} StaticBody3D pos=(${n},0,0)`,
    `      Door${n} Area3D`,
  ];
  const tree = [
    'Main Node3D script=main.gd',
    '  Village Node3D',
    ...Array.from({ length: 25 }, (_, n) => house(n)).flat(),
    '    ... +9 more children',
    '  Dog Node3D script=pet.gd',
    '  Cat Node3D script=cat.gd',
    '  HUD CanvasLayer',
    '    Score Label text="Letters: 0 of 8"',
  ];
  expect(fitTree(tree, () => true)).toBe(tree);
  expect(fitTree(tree, ({ length }) => length <= 20)).toEqual([
    ...tree.slice(0, 12),
    '    ... +20 more like this',
    ...tree.slice(-5),
  ]);
  expect(fitTree(tree, () => false)).toHaveLength(12);
});
