import { utf8 } from '../chunk-reader';
import type { RbxInstance } from './binary';
import { brickColor, type ClassInfo } from './reflection';
import { isTagged, type RbxValue } from './values';

interface Canonical {
  /** By the names that scripts use. */
  values: Map<string, RbxValue>;
  /** Addresses under names that files no longer use. */
  links: Map<string, string>;
}

/** What a property of an old file becomes; nothing leaves its successor unset. */
const MIGRATIONS: Partial<Record<string, (old: RbxValue) => RbxValue | undefined>> = {
  ContentIdToContent: (old) => ({ T: 'CT', v: addressOf(old) }),
  BrickColorToColor: (old) => {
    const color = brickColor(isTagged(old, 'BC') ? old.v : Number(old));
    return color && { T: 'C3', v: color };
  },
  IgnoreGuiInsetToScreenInsets: (old) => ({ T: 'E', v: old === true ? 0 : 2 }),
  Int64ToContent: (old) =>
    typeof old === 'number' && old > 0 ? { T: 'CT', v: `rbxassetid://${old}` } : undefined,
};

/** An instance's properties under the names of today, whatever version of Studio saved them. */
export function canonical(instance: RbxInstance, info: ClassInfo): Canonical {
  const values = new Map<string, RbxValue>();
  for (const [name, value] of instance.raw) values.set(info.stored.get(name) ?? name, value);

  const links = new Map<string, string>();
  for (const [name, [to, kind]] of info.migrations) {
    const old = values.get(name);
    if (old === undefined) continue;
    values.delete(name);
    if (kind === 'ContentIdToContent') links.set(name, addressOf(old));
    const successor = values.has(to) ? undefined : MIGRATIONS[kind]?.(old);
    if (successor !== undefined) values.set(to, successor);
  }
  return { values, links };
}

function addressOf(value: RbxValue): string {
  return isTagged(value, 'S') ? utf8(value.v) : '';
}
