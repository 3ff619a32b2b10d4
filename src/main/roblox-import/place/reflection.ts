import { readFileSync } from 'node:fs';
import { builtFile } from '../../app-files';
import type { PlaceValue } from './place-value';

/** What `data/reflection.json` says of a class. */
interface ClassRow {
  /** Its superclass. */
  s: string | null;
  /** Its own readable properties and their datatypes. */
  p: Record<string, string>;
  /** The defaults of a new instance, those of its ancestors among them. */
  d?: Record<string, PlaceValue>;
  /** Names under which files store a property, with the property's own. */
  ser?: Record<string, string>;
  /** Properties of old files, each with its successor and the way there. */
  mig?: Record<string, [to: string, kind: string]>;
}

interface ReflectionTable {
  version: string;
  classes: Record<string, ClassRow>;
  enums: Record<string, Record<string, string>>;
  brick: Record<string, [number, number, number]>;
}

/** All that the tree builder asks about one class, gathered from its ancestors. */
export interface ClassInfo {
  chain: readonly string[];
  props: ReadonlyMap<string, string>;
  /** The values of a new instance, in the order of `props`. */
  defaults: Readonly<Record<string, PlaceValue>>;
  stored: ReadonlyMap<string, string>;
  migrations: ReadonlyMap<string, readonly [to: string, kind: string]>;
}

let loaded: ReflectionTable | undefined;
const infos = new Map<string, ClassInfo>();

function table(): ReflectionTable {
  loaded ??= JSON.parse(
    readFileSync(builtFile('main', 'roblox-import', 'data', 'reflection.json'), 'utf8'),
  ) as ReflectionTable;
  return loaded;
}

export function classInfo(cls: string): ClassInfo {
  const known = infos.get(cls);
  if (known) return known;
  const rows = [...rowsOf(cls)];
  const fromRoot = rows.toReversed().map(([, row]) => row);
  const props = new Map(firstWins(rows.flatMap(([, row]) => Object.entries(row.p))));
  const defaults = rows[0]?.[1].d ?? {};
  const withDefault = [...props.keys()].filter((name) => Object.hasOwn(defaults, name));
  const info: ClassInfo = {
    chain: rows.map(([name]) => name),
    props,
    defaults: Object.fromEntries(withDefault.map((name) => [name, defaults[name]!])),
    stored: new Map(fromRoot.flatMap((row) => Object.entries(row.ser ?? {}))),
    migrations: new Map(fromRoot.flatMap((row) => Object.entries(row.mig ?? {}))),
  };
  // Only classes that the table knows: a file may name any number of others.
  if (rows.length > 0) infos.set(cls, info);
  return info;
}

/** The readable properties of a class and its ancestors, with their datatypes. */
export function propsOf(cls: string): ReadonlyMap<string, string> {
  return classInfo(cls).props;
}

export function isA(cls: string, base: string): boolean {
  return classInfo(cls).chain.includes(base);
}

export function enumItem(name: string, value: number): PlaceValue | undefined {
  const item = own(own(table().enums, name) ?? {}, String(value));
  return item === undefined ? undefined : { t: 'E', e: name, v: item };
}

export function brickColor(value: number): [number, number, number] | undefined {
  return own(table().brick, String(value));
}

function* rowsOf(cls: string): Iterable<[string, ClassRow]> {
  for (let name: string | null = cls; name !== null; ) {
    const row: ClassRow | undefined = own(table().classes, name);
    if (!row) return;
    yield [name, row];
    name = row.s;
  }
}

function firstWins<V>(entries: [string, V][]): [string, V][] {
  const seen = new Set<string>();
  return entries.filter(([name]) => !seen.has(name) && seen.add(name));
}

/** Names come from files of strangers: "constructor" is no class. */
function own<V>(record: Record<string, V>, name: string): V | undefined {
  return Object.hasOwn(record, name) ? record[name] : undefined;
}
