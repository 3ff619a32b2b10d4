// `node scripts/reflection/gen-from-database.mjs database.json brick-colors.json output.json`: runs
// gen-reflection.luau where Lune cannot be had, over the public reflection database.
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { LuauState } from '../luau.mjs';

/** Runs the script; answers the JSON that it writes. */
export async function genReflection(database, brickColors) {
  const state = await LuauState.createAsync();
  let written = '';
  const answers = {
    compile: (code, name) => state.loadstring(code, name, true),
    version: () => database.Version.join('.'),
    classNames: () => luau(Object.keys(database.Classes)),
    class: (name) => luau(describeClass(database, name)),
    instance: (name) => defaultsOf(database, name),
    enumNames: () => luau(Object.keys(database.Enums)),
    enum: (name) => luau({ Name: name, Items: database.Enums[name].items }),
    brickColor: (number) => {
      const color = brickColors[number];
      return color ? make('Color3', color.rgb.map(fromByte)) : 'nil';
    },
    output: () => 'output',
    write: (text) => {
      written = text;
    },
  };
  for (const [name, answer] of Object.entries(answers)) state.env.set(name, answer, true);
  for (const script of ['lune.luau', 'gen-reflection.luau']) {
    const code = readFileSync(join(import.meta.dirname, script), 'utf8');
    await state.loadstring(code, script, true)();
  }
  return written;
}

function describeClass({ Classes }, name) {
  const { Superclass, Properties } = Classes[name];
  const properties = Object.values(Properties).map(({ Name, DataType, Tags }) => [
    Name,
    { Name, Tags, Datatype: DataType.Value ?? `Enum.${DataType.Enum}` },
  ]);
  return { Superclass, Properties: Object.fromEntries(properties) };
}

/** A new instance as Luau text; nothing for a class that has none. */
function defaultsOf({ Classes, Enums }, name) {
  const datatypeOf = (property) => {
    for (let cls = name; cls; cls = Classes[cls].Superclass) {
      const found = Classes[cls].Properties[property];
      if (found) return found.DataType;
    }
  };
  const defaults = Object.entries(Classes[name].DefaultProperties).map(([property, value]) => {
    const [[kind, stored]] = Object.entries(value);
    if (kind !== 'Enum') return [property, DEFAULTS[kind]?.(stored)];
    const enumName = datatypeOf(property).Enum;
    const item = Object.entries(Enums[enumName].items).find(([, number]) => number === stored);
    return [property, item && make('EnumItem', [luau(enumName), luau(item[0])])];
  });
  return defaults.length > 0 ? record(defaults) : 'nil';
}

const single = (number) => (number === null ? 'math.huge' : String(Math.fround(number)));
const fromByte = (byte) => Math.fround(byte / 255);
/** Calls the maker of such a value, each argument being Luau text or a number. */
const make = (kind, values) => `make("${kind}", ${values.join(', ')})`;

/** How the database writes the defaults that a script can read. */
const DEFAULTS = {
  ...Object.fromEntries(
    ['Bool', 'Int32', 'Int64', 'Float64', 'String', 'ContentId'].map((kind) => [kind, luau]),
  ),
  Float32: single,
  Vector2: (v) => make('Vector2', v.map(single)),
  Vector3: (v) => make('Vector3', v.map(single)),
  Color3: (v) => make('Color3', v.map(single)),
  Color3uint8: (v) => make('Color3', v.map(fromByte)),
  BrickColor: (v) => make('BrickColor', [v]),
  UDim: ([scale, offset]) => make('UDim', [single(scale), offset]),
  UDim2: ([x, y]) => make('UDim2', [single(x[0]), x[1], single(y[0]), y[1]]),
  NumberRange: (v) => make('NumberRange', v.map(single)),
  CFrame: ({ position, orientation }) =>
    make('CFrame', [...position, ...orientation.flat()].map(single)),
};

function record(entries) {
  const fields = entries.filter(([, text]) => text !== undefined);
  return `{${fields.map(([key, text]) => `[${luau(key)}]=${text}`).join(',')}}`;
}

/** Plain data as Luau text. */
function luau(value) {
  if (value === null || value === undefined) return 'nil';
  if (Array.isArray(value)) return `{${value.map(luau).join(',')}}`;
  if (typeof value === 'object') {
    return record(Object.entries(value).map(([key, item]) => [key, luau(item)]));
  }
  return JSON.stringify(value);
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const [database, colors, output] = process.argv.slice(2);
  const read = (path) => JSON.parse(readFileSync(path, 'utf8'));
  writeFileSync(output, await genReflection(read(database), read(colors)));
}
