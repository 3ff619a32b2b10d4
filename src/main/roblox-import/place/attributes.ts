import { R } from '../chunk-reader';
import type { PlaceValue } from './place-value';
import { enumItem } from './reflection';
import { basicRotation } from './rotation';

type ReadOne = (r: R) => PlaceValue | undefined;

const floats = (r: R, count: number) => Array.from({ length: count }, r.f32);

/** The types of attributes, by their number. One that answers nothing is passed over. */
const TYPES: Partial<Record<number, ReadOne>> = {
  2: (r) => r.str(),
  3: (r) => r.u8() !== 0,
  4: (r) => r.i32(),
  5: (r) => r.f32(),
  6: (r) => r.f64(),
  9: (r) => ({ t: 'UD', v: [r.f32(), r.i32()] }),
  10: (r) => ({ t: 'UD2', v: [r.f32(), r.i32(), r.f32(), r.i32()] }),
  14: (r) => ({ t: 'BC', v: r.u32() }),
  15: (r) => ({ t: 'C3', v: floats(r, 3) }),
  16: (r) => ({ t: 'V2', v: floats(r, 2) }),
  17: (r) => ({ t: 'V3', v: floats(r, 3) }),
  20: (r) => {
    const position = floats(r, 3);
    const id = r.u8();
    const rotation = id === 0 ? floats(r, 9) : basicRotation(id);
    if (!rotation) throw new Error('no such rotation');
    return { t: 'CF', v: [...position, ...rotation] };
  },
  21: (r) => enumItem(r.str(), r.u32()),
  23: (r) => skip(r, r.u32() * 12),
  25: (r) => skip(r, r.u32() * 20),
  27: (r) => ({ t: 'NR', v: floats(r, 2) }),
  28: (r) => skip(r, 16),
  33: (r) => {
    skip(r, 3);
    r.str();
    r.str();
    return undefined;
  },
};

/**
 * The attributes of an instance. What follows a value that cannot be read is lost with it, since
 * nothing tells where the next one begins.
 */
export function readAttributes(bytes: Uint8Array): Record<string, PlaceValue> {
  const found = new Map<string, PlaceValue>();
  const r = new R(bytes);
  try {
    for (let count = r.u32(); count > 0; count--) {
      const name = r.str();
      const read = TYPES[r.u8()];
      if (!read) break;
      const value = read(r);
      if (value !== undefined) found.set(name, value);
    }
  } catch {
    // Cut short: what was read stays.
  }
  return Object.fromEntries(found);
}

function skip(r: R, count: number): undefined {
  r.bytes(count);
}
