import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../test/helpers/folder';
import { openStore, type Store } from './store';

let file: string;
let store: Store;
beforeEach(() => {
  file = join(newFolder(), 'store.db');
  store = openStore(file);
  store.tables('pets', ['create table pets (name text primary key, age integer)']);
});
afterEach(() => store.close());

const add = (name: string, age = 1) =>
  store.run('insert into pets (name, age) values (:name, :age)', { name, age });
const names = () => store.all<{ name: string }>('select name from pets').map(({ name }) => name);

test('an error takes back its own transaction only, and the statement works again', () => {
  store.transaction(() => {
    add('Rex');
    expect(() =>
      store.transaction(() => {
        add('Tom');
        add('Rex');
      }),
    ).toThrow(/UNIQUE/);
    add('Kim');
  });
  expect(names()).toEqual(['Kim', 'Rex']);
  expect(() => store.transaction(async () => {})).toThrow(/cannot wait/);
});

test('a store that stands gets only the new steps of its tables', () => {
  add('Rex');
  store.close();
  store = openStore(file);
  store.tables('pets', [
    'create table pets (name text primary key, age integer)',
    "alter table pets add column food text not null default 'fish'",
  ]);
  expect(store.get('select * from pets')).toEqual({ name: 'Rex', age: 1, food: 'fish' });
});

test('what is deleted, changed or emptied is no longer to be read in the files', () => {
  const onDisk = () =>
    [file, `${file}-wal`].map((each) => readFileSync(each, 'latin1').split('Secret').length - 1);
  for (let number = 0; number < 300; number++) add(`Secret ${number} ${'x'.repeat(number)}`);
  store.clearLog();
  expect(onDisk()[0]).toBeGreaterThan(299);
  store.run("delete from pets where name like '%0 %'");
  store.run("update pets set name = 'Pet ' || rowid where name not like '%1 %'");
  store.run('delete from pets');
  store.clearLog();
  expect(onDisk()).toEqual([0, 0]);
});
