import { R } from '../chunk-reader';
import { lz4Block } from './lz4';
import { atOnce, type Steps } from './steps';
import { type RbxValue, readValues } from './values';
import { isZstd, unpackZstd } from './zstd';

export interface RbxInstance {
  ref: number;
  cls: string;
  /** By the names under which the file stores them. */
  raw: Map<string, RbxValue>;
  children: RbxInstance[];
  /** -1: at the top of the file. Unset: the file never says where it belongs. */
  parent?: number;
}

export interface RbxFile {
  meta: Map<string, string>;
  roots: RbxInstance[];
  instances: Map<number, RbxInstance>;
}

const FIRST_CHUNK = 32;
const CHUNK_HEADER = 16;

/** Reads a place (`.rbxl`) or model (`.rbxm`) that Roblox Studio saved in its binary form. */
export function readBinary(bytes: Uint8Array): RbxFile {
  return atOnce(binaryInSteps(bytes));
}

export function* binaryInSteps(bytes: Uint8Array): Steps<RbxFile> {
  const magic = latin1(bytes.subarray(0, 8));
  if (magic === '<roblox ') {
    throw new Error('this is an XML place file; save it as a binary .rbxl');
  }
  if (magic !== '<roblox!') throw new Error('not a Roblox place or model file');
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  if (view.getUint16(14, true) !== 0) throw new Error('unknown place file version');

  const reading = new Reading();
  for (let at = FIRST_CHUNK; at + CHUNK_HEADER <= bytes.length; ) {
    const name = latin1(bytes.subarray(at, at + 4)).replace(/\0+$/, '');
    const packed = view.getUint32(at + 4, true);
    const size = view.getUint32(at + 8, true);
    at += CHUNK_HEADER;
    const stored = bytes.subarray(at, at + (packed || size));
    at += packed || size;
    const body = packed ? unpack(stored, size) : stored;
    if (name === 'END') break;
    reading.chunk(name, new R(body));
    yield;
  }
  return reading.finish();
}

function unpack(body: Uint8Array, size: number): Uint8Array {
  return isZstd(body) ? unpackZstd(body) : lz4Block(body, size);
}

/** What one reading of a file has found so far. */
class Reading {
  readonly #file: RbxFile = { meta: new Map(), roots: [], instances: new Map() };
  readonly #classes = new Map<number, RbxInstance[]>();
  readonly #shared: Uint8Array[] = [];
  /** In the order in which the file places them; each once, whatever the file says. */
  readonly #placed = new Set<RbxInstance>();

  chunk(name: string, r: R): void {
    if (name === 'META') this.#meta(r);
    else if (name === 'SSTR') this.#sharedStrings(r);
    else if (name === 'INST') this.#instances(r);
    else if (name === 'PROP') this.#property(r);
    else if (name === 'PRNT') this.#parents(r);
  }

  finish(): RbxFile {
    const { instances, roots } = this.#file;
    for (const child of this.#placed) {
      const parent = child.parent! >= 0 ? instances.get(child.parent!) : undefined;
      (parent?.children ?? roots).push(child);
    }
    return this.#file;
  }

  #meta(r: R): void {
    for (let count = r.u32(); count > 0; count--) this.#file.meta.set(r.str(), r.str());
  }

  #sharedStrings(r: R): void {
    r.u32();
    for (let count = r.u32(); count > 0; count--) {
      r.bytes(16);
      this.#shared.push(r.bytes(r.u32()));
    }
  }

  #instances(r: R): void {
    const id = r.u32();
    const cls = r.str();
    r.u8();
    const made = r.refs(r.u32()).map((ref): RbxInstance => {
      const instance = { ref, cls, raw: new Map(), children: [] };
      this.#file.instances.set(ref, instance);
      return instance;
    });
    this.#classes.set(id, made);
  }

  #property(r: R): void {
    const instances = this.#classes.get(r.u32());
    const name = r.str();
    const type = r.u8();
    if (!instances) return;
    let values: RbxValue[] | null;
    try {
      values = readValues(r, type, instances.length, this.#shared);
    } catch {
      // One damaged property costs only itself.
      return;
    }
    values?.forEach((value, k) => {
      instances[k]!.raw.set(name, value);
    });
  }

  #parents(r: R): void {
    r.u8();
    const count = r.u32();
    const children = r.refs(count);
    const parents = r.refs(count);
    children.forEach((ref, k) => {
      const child = this.#file.instances.get(ref);
      if (!child) return;
      child.parent = parents[k];
      this.#placed.add(child);
    });
  }
}

function latin1(bytes: Uint8Array): string {
  return Buffer.from(bytes).toString('latin1');
}
