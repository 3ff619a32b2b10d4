import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import { makeZip, type ZipFile } from '../../../test/helpers/make-zip';
import { extractFiles, listEntries } from './unzip';

let folder: string;
beforeEach(() => {
  folder = newFolder();
});

function put(bytes: Buffer): string {
  const file = join(folder, 'a.zip');
  writeFileSync(file, bytes);
  return file;
}

test('takes out exactly the asked files, deflated, stored and empty, behind the longest comment', async () => {
  const program = Buffer.from(Array.from({ length: 2_000_000 }, (_, i) => (i * i) % 251));
  const zip = put(
    makeZip(
      [
        { name: 'docs/', data: '', stored: true },
        { name: 'godot.exe', data: program },
        { name: 'docs/empty', data: 'not this one' },
        { name: 'empty', data: '', stored: true },
        { name: 'größe.txt', data: 'stored', stored: true },
      ],
      'x'.repeat(65_535),
    ),
  );
  const out = join(folder, 'new', 'out');
  const names = ['größe.txt', 'godot.exe', 'empty'];
  expect(await extractFiles(zip, names, out)).toEqual(names);
  expect(readdirSync(out).sort()).toEqual([...names].sort());
  expect(readFileSync(join(out, 'godot.exe')).equals(program)).toBe(true);
  expect(readFileSync(join(out, 'größe.txt'), 'utf8')).toBe('stored');
  expect(readFileSync(join(out, 'empty'))).toHaveLength(0);
});

test.each<[file: Partial<ZipFile>, asked: string, refusal: string]>([
  [{}, '../a', 'Unsafe file name in zip: ../a'],
  [{}, '..', 'Unsafe file name in zip: ..'],
  [{}, 'c:a', 'Unsafe file name in zip: c:a'],
  [{ name: 'bin/a' }, 'a', 'The download is missing a.'],
  [{ flags: 1 }, 'a', 'Encrypted zip entries are not supported.'],
  [{ method: 12 }, 'a', 'Unsupported zip compression method 12.'],
  [{ uncompSize: 99 }, 'a', 'Unzipped size mismatch for a (5 vs 99).'],
])('an archive with %j, asked for %s', async (file, asked, refusal) => {
  const zip = put(makeZip([{ name: 'a', data: 'hello', ...file }]));
  await expect(extractFiles(zip, [asked], join(folder, 'out'))).rejects.toThrow(refusal);
});

test('says what is wrong with a file that is no archive, or a broken one', () => {
  const zip = makeZip([{ name: 'a', data: 'hello' }]);
  const changed = (at: number, value: number) => {
    const copy = Buffer.from(zip);
    copy.writeUInt32LE(value, zip.length - 22 + at);
    return copy;
  };
  const cases: [Buffer, string][] = [
    [Buffer.from('PK\x05\x06'), 'Not a zip file (no end record).'],
    [zip.subarray(0, -10), 'Not a zip file (no end record).'],
    [changed(16, 0xffffffff), 'zip64 archives are not supported.'],
    [changed(16, zip.length), 'Broken zip (central directory out of range).'],
    [changed(16, 3), 'Broken zip (bad central entry).'],
    [changed(12, 46), 'Broken zip (bad central entry).'],
  ];
  for (const [bytes, message] of cases) expect(() => listEntries(put(bytes))).toThrow(message);
});

test('stops when it is told to', async () => {
  const zip = put(makeZip([{ name: 'a', data: Buffer.alloc(50_000_000) }]));
  const stop = new AbortController();
  const run = extractFiles(zip, ['a'], folder, { signal: stop.signal });
  stop.abort();
  await expect(run).rejects.toThrow(expect.objectContaining({ name: 'AbortError' }));
});
