// `node scripts/reflection/make-reflection.mjs generated.json database.json [output]`: joins what
// gen-reflection wrote with the names and migrations of the public reflection database, and writes the
// table of the place reader.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { pathToFileURL } from 'node:url';

const TABLE = join(import.meta.dirname, '../../src/main/roblox-import/data/reflection.json');

/** Properties that Roblox has moved since, which the database still lists with a default. */
const MOVED_SINCE = {
  CharacterMesh: { OverlayTextureId: ['OverlayTextureContent', 'Int64ToContent'] },
};

export function makeReflection(generated, database) {
  const version = database.Version.join('.');
  if (version !== generated.version) {
    throw new Error(`version mismatch: lune ${generated.version} vs rbx-dom ${version}`);
  }
  const classes = {};
  for (const [name, { s, p, d }] of Object.entries(generated.classes).sort(byName)) {
    const { ser, mig } = storedNames(database.Classes[name]?.Properties ?? {});
    const moved = MOVED_SINCE[name] ?? {};
    const defaults = Object.entries(d).filter(([property]) => !Object.hasOwn(moved, property));
    const parts = { d: sorted(Object.fromEntries(defaults)), ser, mig: { ...mig, ...moved } };
    classes[name] = { s: s ?? null, p: sorted(p) };
    for (const [key, part] of Object.entries(parts)) {
      if (Object.keys(part).length > 0) classes[name][key] = part;
    }
  }
  const about =
    `Roblox reflection data for the Vellumo place reader, version ${version} ` +
    '(from Lune 0.11 + rbx-dom, both MIT/MPL tools; data describes the Roblox engine API)';
  return { about, version, classes, enums: sorted(generated.enums), brick: generated.brick };
}

function storedNames(properties) {
  const ser = {};
  const mig = {};
  for (const [name, { Kind }] of Object.entries(properties)) {
    if (Kind.Alias) ser[name] = Kind.Alias.AliasFor;
    const { SerializesAs, Migrate } = Kind.Canonical?.Serialization ?? {};
    if (SerializesAs) ser[SerializesAs] = name;
    if (Migrate) mig[name] = [Migrate.To, Migrate.Migration];
  }
  return { ser, mig };
}

function sorted(record) {
  return Object.fromEntries(Object.entries(record).sort(byName));
}

function byName([a], [b]) {
  return a < b ? -1 : 1;
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const [generated, database, output = TABLE] = process.argv.slice(2);
  const read = (path) => JSON.parse(readFileSync(path, 'utf8'));
  try {
    const table = makeReflection(read(generated), read(database));
    const text = JSON.stringify(table);
    mkdirSync(dirname(output), { recursive: true });
    writeFileSync(output, text);
    const count = Object.keys(table.classes).length;
    console.log(`wrote ${output} ${Buffer.byteLength(text)} bytes, ${count} classes`);
  } catch (error) {
    console.error(error.message);
    process.exitCode = 1;
  }
}
