import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { describe, expect, test } from 'vitest';
import { genReflection } from '../../scripts/reflection/gen-from-database.mjs';
import { makeReflection } from '../../scripts/reflection/make-reflection.mjs';

const FACTS = join(import.meta.dirname, '../../../shared/roblox-files');
const TABLE = join(import.meta.dirname, '../../src/main/roblox-import/data/reflection.json');
const read = (path: string) => JSON.parse(readFileSync(path, 'utf8'));

describe.runIf(existsSync(FACTS))('with the facts about Roblox', () => {
  test('the tools make the table that ships', async () => {
    const database = read(join(FACTS, 'database.json'));
    const generated = await genReflection(database, read(join(FACTS, 'brick-colors.json')));
    const made = makeReflection(JSON.parse(generated), database);
    expect(made).toEqual(read(TABLE));
  });
});

test('two versions of Roblox are not mixed', () => {
  const generated = { version: '0.1', classes: {}, enums: {}, brick: {} };
  expect(() => makeReflection(generated, { Version: [0, 2], Classes: {} })).toThrow(
    'version mismatch: lune 0.1 vs rbx-dom 0.2',
  );
});

test('a class that the database does not know keeps what was generated', () => {
  const classes = { Odd: { s: 'Part', p: { A: 'Bool' }, d: { A: true }, made: true } };
  const generated = { version: '0.1', classes, enums: {}, brick: {} };
  expect(makeReflection(generated, { Version: [0, 1], Classes: {} }).classes).toEqual({
    Odd: { s: 'Part', p: { A: 'Bool' }, d: { A: true } },
  });
});
