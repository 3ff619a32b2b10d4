/** What each kind of property value is written from. */
interface Kinds {
  string: string | Uint8Array;
  bool: boolean;
  int: number;
  float: number;
  brick: number;
  /** Three numbers. */
  vector: readonly number[];
  /** The position, and the rotation row by row where it is turned. */
  frame: readonly number[];
  enum: number;
  /** Another object of the same place. */
  ref: PlaceItem | null;
  /** Red, green and blue from 0 to 255. */
  color: readonly number[];
  /** The address of a picture, mesh or sound; empty for none. */
  link: string;
}

/** An object of a place to write, with its properties under the names that files use. */
export interface PlaceItem {
  cls: string;
  props?: Record<string, { [K in keyof Kinds]: [K, Kinds[K]] }[keyof Kinds]>;
  children?: PlaceItem[];
}

type RefOf = (item: PlaceItem | null) => number;
type Write<V> = (values: V[], refOf: RefOf) => Buffer;

/** The number of each kind in the file, and how the values of a whole class are written. */
const KINDS: { [K in keyof Kinds]: [type: number, write: Write<Kinds[K]>] } = {
  string: [1, (values) => Buffer.concat(values.map(text))],
  bool: [2, (values) => Buffer.from(values.map(Number))],
  int: [3, ints],
  float: [4, floats],
  brick: [11, words],
  vector: [14, vectors],
  frame: [16, (values) => Buffer.concat([...values.map(rotation), vectors(values)])],
  enum: [18, words],
  ref: [19, (values, refOf) => referents(values.map(refOf))],
  color: [
    26,
    (values) => Buffer.concat([0, 1, 2].map((part) => Buffer.from(values.map((v) => v[part]!)))),
  ],
  link: [
    34,
    (values) => {
      const links = values.filter((link) => link !== '');
      const sources = ints(values.map((link) => (link ? 1 : 0)));
      return Buffer.concat([sources, u32(links.length), ...links.map(text), u32(0), u32(0)]);
    },
  ],
};

/** Writes a place or a model as Roblox Studio saves it. `pack` may compress the body of a chunk. */
export function writePlace(roots: PlaceItem[], pack?: (body: Buffer) => Buffer): Buffer {
  const refs = new Map<PlaceItem, number>();
  const parents = new Map(roots.map((root) => [root, -1]));
  for (const [item] of parents) {
    refs.set(item, refs.size);
    for (const child of item.children ?? []) parents.set(child, refs.get(item)!);
  }
  const refOf: RefOf = (item) => (item ? (refs.get(item) ?? -1) : -1);

  // A chunk has a value for every object of its class, so each set of properties is a class of its own.
  const alike = new Map<string, PlaceItem[]>();
  for (const item of refs.keys()) {
    const key = [item.cls, ...Object.keys(item.props ?? {})].join();
    const others = alike.get(key);
    if (others) others.push(item);
    else alike.set(key, [item]);
  }
  const chunks: [name: string, body: Buffer][] = [];
  const groups = [...alike.values()];
  groups.forEach((items, id) => {
    const made = [text(items[0]!.cls), Buffer.of(0), u32(items.length)];
    chunks.push(['INST', Buffer.concat([u32(id), ...made, referents(items.map(refOf))])]);
  });
  groups.forEach((items, id) => {
    for (const [name, [kind]] of Object.entries(items[0]!.props ?? {})) {
      const [type, write] = KINDS[kind] as [number, Write<unknown>];
      const values = items.map((item) => item.props![name]![1]);
      const head = [u32(id), text(name), Buffer.of(type)];
      chunks.push(['PROP', Buffer.concat([...head, write(values, refOf)])]);
    }
  });
  const children = referents([...refs.values()]);
  chunks.push([
    'PRNT',
    Buffer.concat([Buffer.of(0), u32(refs.size), children, referents([...parents.values()])]),
  ]);

  const header = Buffer.alloc(32);
  header.write('<roblox!\x89\xff\r\n\x1a\n', 'latin1');
  header.writeUInt32LE(groups.length, 16);
  header.writeUInt32LE(refs.size, 20);
  return Buffer.concat([
    header,
    ...chunks.map(([name, body]) => chunk(name, body, pack)),
    chunk('END', Buffer.from('</roblox>')),
  ]);
}

export function chunk(name: string, body: Buffer, pack?: (body: Buffer) => Buffer): Buffer {
  const packed = pack?.(body);
  const header = Buffer.alloc(16);
  header.write(name, 'latin1');
  header.writeUInt32LE(packed?.length ?? 0, 4);
  header.writeUInt32LE(body.length, 8);
  return Buffer.concat([header, packed ?? body]);
}

function u32(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32LE(value);
  return bytes;
}

function text(value: string | Uint8Array): Buffer {
  const bytes = Buffer.from(value as string);
  return Buffer.concat([u32(bytes.length), bytes]);
}

/** Interleaved: the first bytes of all words, then all second bytes, and so on. */
function words(values: number[]): Buffer {
  const out = Buffer.alloc(values.length * 4);
  values.forEach((value, k) => {
    for (let byte = 0; byte < 4; byte++) {
      out[byte * values.length + k] = value >>> (24 - byte * 8);
    }
  });
  return out;
}

/** 0, -1, 1 and -2 are written as 0, 1, 2 and 3. */
function ints(values: number[]): Buffer {
  return words(values.map((value) => (value << 1) ^ (value >> 31)));
}

/** The sign goes to the lowest bit. */
function floats(values: number[]): Buffer {
  const bits = new Uint32Array(Float32Array.from(values).buffer);
  return words(Array.from(bits, (word) => (word << 1) | (word >>> 31)));
}

function vectors(values: (readonly number[])[]): Buffer {
  return Buffer.concat([0, 1, 2].map((axis) => floats(values.map((v) => v[axis]!))));
}

function rotation(frame: readonly number[]): Buffer {
  const upright = 2;
  if (frame.length === 3) return Buffer.of(upright);
  return Buffer.concat([Buffer.of(0), Buffer.from(Float32Array.from(frame.slice(3)).buffer)]);
}

/** Each as the difference to the one before. */
function referents(values: number[]): Buffer {
  return ints(values.map((value, k) => value - (values[k - 1] ?? 0)));
}
