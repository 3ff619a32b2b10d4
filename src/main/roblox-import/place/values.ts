import { type R, utf8 } from '../chunk-reader';
import { basicRotation } from './rotation';

interface TaggedValues {
  /** A string and a shared string, not decoded yet. */
  S: Uint8Array;
  SS: Uint8Array;
  /** The address of a picture, mesh or sound. */
  CT: string;
  /** A brick colour's number, an enum item's number, a referent. */
  BC: number;
  E: number;
  ref: number;
  UD: number[];
  UD2: number[];
  C3: number[];
  V2: number[];
  V3: number[];
  CF: number[];
  NR: number[];
}

type Tagged = { [T in keyof TaggedValues]: { T: T; v: TaggedValues[T] } };

/** One value of a property, as the file holds it. */
export type RbxValue = number | boolean | Tagged[keyof Tagged];

export function isTagged<T extends keyof Tagged>(
  value: RbxValue | undefined,
  tag: T,
): value is Tagged[T] {
  return typeof value === 'object' && value.T === tag;
}

type ReadAll = (r: R, count: number, shared: readonly Uint8Array[]) => RbxValue[];
type Tuple = Extract<Tagged[keyof Tagged], { v: number[] }>['T'];

const strings: ReadAll = (r, n) => times(n, () => ({ T: 'S', v: r.bytes(r.u32()) }));

/** The types of values, by their number in the file. A property of any other type is left out. */
const TYPES: Partial<Record<number, ReadAll>> = {
  1: strings,
  2: (r, n) => Array.from(r.bytes(n), (byte) => byte !== 0),
  3: (r, n) => Array.from(r.i32s(n)),
  4: (r, n) => Array.from(r.rf32s(n)),
  5: (r, n) => times(n, r.f64),
  6: (r, n) => tuples('UD', n, [r.rf32s(n), r.i32s(n)]),
  7: (r, n) => {
    const [xScale, yScale, xOffset, yOffset] = [r.rf32s(n), r.rf32s(n), r.i32s(n), r.i32s(n)];
    return tuples('UD2', n, [xScale, xOffset, yScale, yOffset]);
  },
  11: (r, n) => Array.from(r.u32s(n), (v) => ({ T: 'BC', v })),
  12: (r, n) => tuples('C3', n, [r.rf32s(n), r.rf32s(n), r.rf32s(n)]),
  13: (r, n) => tuples('V2', n, [r.rf32s(n), r.rf32s(n)]),
  14: (r, n) => tuples('V3', n, [r.rf32s(n), r.rf32s(n), r.rf32s(n)]),
  16: readCFrames,
  18: (r, n) => Array.from(r.u32s(n), (v) => ({ T: 'E', v })),
  19: (r, n) => r.refs(n).map((v) => ({ T: 'ref', v })),
  23: (r, n) => times(n, () => ({ T: 'NR', v: [r.f32(), r.f32()] })),
  26: (r, n) => tuples('C3', n, [share(r.bytes(n)), share(r.bytes(n)), share(r.bytes(n))]),
  27: (r, n) => r.i64s(n),
  28: (r, n, shared) =>
    Array.from(r.u32s(n), (index) => ({ T: 'SS', v: shared[index] ?? new Uint8Array() })),
  29: strings,
  34: readContents,
};

/** The values of `count` instances, or null when nobody reads this type. */
export function readValues(
  r: R,
  type: number,
  count: number,
  shared: readonly Uint8Array[],
): RbxValue[] | null {
  return TYPES[type]?.(r, count, shared) ?? null;
}

function readCFrames(r: R, count: number): RbxValue[] {
  const rotations = times(count, () => {
    const id = r.u8();
    return id === 0 ? times(9, r.f32) : (basicRotation(id) ?? [1, 0, 0, 0, 1, 0, 0, 0, 1]);
  });
  const [x, y, z] = [r.rf32s(count), r.rf32s(count), r.rf32s(count)];
  return rotations.map((rotation, k) => ({ T: 'CF', v: [x[k]!, y[k]!, z[k]!, ...rotation] }));
}

/** Only those with an address have one in the list of addresses. */
function readContents(r: R, count: number): RbxValue[] {
  const sources = r.i32s(count);
  const addresses = times(r.u32(), () => utf8(r.bytes(r.u32())));
  let next = 0;
  return Array.from(sources, (source) => ({
    T: 'CT',
    v: source === 1 ? (addresses[next++] ?? '') : '',
  }));
}

function tuples(T: Tuple, count: number, columns: ArrayLike<number>[]): RbxValue[] {
  return times(count, (k) => ({ T, v: columns.map((column) => column[k]!) }) as RbxValue);
}

function share(bytes: Uint8Array): Float32Array {
  return Float32Array.from(bytes, (byte) => byte / 255);
}

/** Grows as it reads, so that a damaged count fails before it takes memory. */
function times<T>(count: number, read: (k: number) => T): T[] {
  const all: T[] = [];
  for (let k = 0; k < count; k++) all.push(read(k));
  return all;
}
