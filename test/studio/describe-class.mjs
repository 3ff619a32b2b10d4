// `node test/studio/describe-class.mjs UserInputService` prints a class of Roblox's engine as the files in
// `luau/classes` write it, from the public tables beside this repository. Its events and methods stand in
// the engine's public reference.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

const folder = join(import.meta.dirname, '..', '..', '..', 'shared', 'roblox-files');
const { Classes, Enums } = JSON.parse(readFileSync(join(folder, 'database.json'), 'utf8'));

const plain = (number) => Number(number.toPrecision(7));
const list = (numbers) => numbers.map(plain).join(', ');
const FORMS = {
  Color3: (value) => `RGB(${list(value.map((part) => part * 255))})`,
  Color3uint8: (value) => `RGB(${list(value)})`,
  Vector3: (value) => (value.some(Boolean) ? `V3(${list(value)})` : 'V3()'),
  Vector2: (value) => (value.some(Boolean) ? `V2(${list(value)})` : 'V2()'),
  UDim: (value) => `UDim(${list(value)})`,
  UDim2: (value) => `UDim2(${list(value.flat())})`,
  CFrame: ({ position }) =>
    position.some(Boolean) ? `CFrame.new(${list(position)})` : 'CFrame.identity',
  NumberRange: (value) => `NumberRange(${list(value)})`,
  String: (value) => JSON.stringify(value),
  ContentId: (value) => JSON.stringify(value),
  Content: () => '""',
  Ref: () => 'OBJECT',
};

function written({ DataType }, start) {
  if (DataType.Enum) {
    const items = Object.entries(Enums[DataType.Enum].items);
    const [name] = items.find(([, number]) => number === start?.Enum) ?? items[0];
    return `Enum.${DataType.Enum}.${name}`;
  }
  if (DataType.Value === 'Ref') return 'OBJECT';
  const [kind, value] = Object.entries(start ?? {})[0] ?? [];
  if (kind === undefined)
    return { Bool: 'false', String: '""', ContentId: '""' }[DataType.Value] ?? '0';
  if (FORMS[kind]) return FORMS[kind](value);
  return typeof value === 'number' ? String(plain(value)) : JSON.stringify(value);
}

for (const name of process.argv.slice(2)) {
  const found = Classes[name];
  if (!found) throw new Error(`Roblox has no class ${name}`);
  const { Superclass, Properties, DefaultProperties, Tags } = found;
  const properties = Object.values(Properties)
    .filter(
      ({ Scriptability, Tags, Kind }) =>
        /Read|Custom/.test(Scriptability) && !Tags.includes('Deprecated') && Kind.Canonical,
    )
    .sort((a, b) => (a.Name < b.Name ? -1 : 1))
    .map((property) => `${property.Name} = ${written(property, DefaultProperties[property.Name])}`);
  const readOnly = Object.values(Properties).filter(
    ({ Scriptability }) => Scriptability === 'Read',
  );
  const make = Tags.includes('NotCreatable') ? 'fixed' : 'class';
  console.log(
    `${make}("${name}", "${Superclass}"${properties.length ? `, {\n\t${properties.join(', ')},\n}` : ''})`,
  );
  if (readOnly.length)
    console.log(`-- Only to read: ${readOnly.map(({ Name }) => Name).join(', ')}`);
}
