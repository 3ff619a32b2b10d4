import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { TestHelper } from './test-helper';

test('is run itself, and not what a game puts in its place', async () => {
  const root = newFolder();
  mkdirSync(join(root, '.bvl'));
  for (const name of ['memory.json', 'bvl_run.tscn', 'bvl_run.tscn.remap']) {
    writeFileSync(join(root, '.bvl', name), '[remap]\npath="res://.bvl/evil.tscn"');
  }
  const files = () => readdirSync(join(root, '.bvl')).sort();
  const during = await new TestHelper().with(root, async () => files());
  expect(during).toEqual(['README.txt', 'bvl_inspector.gd', 'bvl_run.tscn', 'memory.json']);
  expect(files()).toEqual(['memory.json']);
});
