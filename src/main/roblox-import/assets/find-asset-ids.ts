import type { PlaceTree, PlaceValue } from '../place';

export interface AssetScan {
  /** The ids under each property's name. */
  props: Record<string, string[]>;
  /** Ids in scripts. */
  scripts: string[];
  /** Long numbers in scripts, which may be ids. */
  bare: string[];
  all: string[];
  /** Some places where each id stands. */
  where: Record<string, string[]>;
}

const MOST_PLACES = 5;
const LINK =
  /(?:rbxassetid:\/\/|(?:roblox\.com|assetdelivery\.roblox\.com\/v1)\/asset\/?\?(?:[^"'\s]*&)?id=)(\d{3,20})/gi;
const LOADED = /\b(?:LoadAsset|GetObjects|require)\s*\(\s*(\d{6,20})\s*\)/g;
const LONG_NUMBER = /(?<![\w.])(\d{8,19})(?![\w.])/g;
const SHORTEST_ID = /\d{3}/;
const NAMES_AN_ID = /(?:Id|Map)$|Texture|Image|Asset/;

/** Finds the assets that a place names. Every list is sorted as text. */
export function findAssetIds(place?: PlaceTree): AssetScan {
  const props = new Map<string, Set<string>>();
  const scripts = new Set<string>();
  const bare = new Set<string>();
  const where = new Map<string, string[]>();
  const note = (id: string, place: string) => {
    const places = where.get(id) ?? [];
    if (places.length < MOST_PLACES) where.set(id, [...places, place]);
  };

  for (const { n, c, props: values } of place?.tree ?? []) {
    for (const [name, value] of Object.entries(values)) {
      const text = textOf(value);
      // Nearly all values, and far quicker to tell than that no address is in them.
      if (!SHORTEST_ID.test(text)) continue;
      if (name === 'Source') {
        const at = `${n}.Source`;
        for (const id of [...idsIn(text, LINK), ...idsIn(text, LOADED)]) {
          scripts.add(id);
          note(id, at);
        }
        for (const id of idsIn(text, LONG_NUMBER)) {
          if (scripts.has(id)) continue;
          bare.add(id);
          note(id, at);
        }
        continue;
      }
      const linked = idsIn(text, LINK);
      const isId = linked.length === 0 && NAMES_AN_ID.test(name) && /^\d{3,20}$/.test(text);
      for (const id of isId ? [text] : linked) {
        props.set(name, (props.get(name) ?? new Set()).add(id));
        note(id, `${n}.${name} (${c})`);
      }
    }
  }

  for (const id of scripts) bare.delete(id);
  const named = [...props.values()].flatMap((ids) => [...ids]);
  return {
    props: Object.fromEntries([...props].map(([name, ids]) => [name, [...ids].sort()])),
    scripts: [...scripts].sort(),
    bare: [...bare].sort(),
    all: [...new Set([...named, ...scripts, ...bare])].sort(),
    where: Object.fromEntries(where),
  };
}

function textOf(value: PlaceValue): string {
  const plain = typeof value === 'object' ? value?.v : value;
  return typeof plain === 'string' || typeof plain === 'number' ? String(plain) : '';
}

function idsIn(text: string, form: RegExp): string[] {
  return Array.from(text.matchAll(form), (match) => match[1]!);
}
