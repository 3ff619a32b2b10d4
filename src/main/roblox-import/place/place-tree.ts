import { utf8 } from '../chunk-reader';
import { readAttributes } from './attributes';
import { binaryInSteps, type RbxFile, type RbxInstance, readBinary } from './binary';
import { canonical } from './canonical';
import type { PlaceValue } from './place-value';
import { type ClassInfo, classInfo, enumItem } from './reflection';
import { atOnce, inTurns, type Steps } from './steps';
import { isTagged, type RbxValue } from './values';

export interface PlaceNode {
  /** Its key: its place in the list, from 1. */
  k: number;
  c: string;
  n: string;
  /** The key of its parent; 0 at the top. */
  p: number;
  /** Its number among the parts. */
  hid?: number;
  props: Record<string, PlaceValue>;
  attrs?: Record<string, PlaceValue>;
}

export interface PlaceTree {
  /** Each node before its children. */
  tree: PlaceNode[];
  totals: { nodes: number; parts: number; scripts: number };
}

interface TreeOptions {
  /** Writes the addresses of pictures, meshes and sounds under their old names too. */
  keepLegacy?: boolean;
  /** Walks these instead of a place's services. */
  roots?: RbxInstance[];
}

/** The top of every place, in this order. */
export const SERVICES = [
  ...['Workspace', 'Lighting', 'ReplicatedFirst', 'ReplicatedStorage', 'ServerScriptService'],
  ...['ServerStorage', 'StarterGui', 'StarterPack', 'StarterPlayer', 'Teams', 'SoundService'],
  ...['Chat', 'TextChatService', 'MaterialService'],
];

/** Where an address is kept today, and under which name it was kept before. */
const CONTENT = [
  ['MeshContent', 'MeshId'],
  ['TextureContent', 'Texture'],
  ['ColorMapContent', 'ColorMap'],
  ['NormalMapContent', 'NormalMap'],
  ['MetalnessMapContent', 'MetalnessMap'],
  ['RoughnessMapContent', 'RoughnessMap'],
  ['ImageContent', 'Image'],
] as const;

export function readPlace(bytes: Uint8Array, options: TreeOptions = {}): PlaceTree {
  return toTree(readBinary(bytes), options);
}

/** Reads a place of any size, and lets the application go on with its other work meanwhile. */
export function readPlaceGently(bytes: Uint8Array): Promise<PlaceTree> {
  return inTurns(placeInSteps(bytes));
}

function* placeInSteps(bytes: Uint8Array): Steps<PlaceTree> {
  return yield* treeInSteps(yield* binaryInSteps(bytes));
}

export function readModel(bytes: Uint8Array, options: TreeOptions = {}): PlaceTree {
  const file = readBinary(bytes);
  return toTree(file, { ...options, roots: file.roots });
}

export function toTree(file: RbxFile, options: TreeOptions = {}): PlaceTree {
  return atOnce(treeInSteps(file, options));
}

function* treeInSteps(
  file: RbxFile,
  { keepLegacy = true, roots }: TreeOptions = {},
): Steps<PlaceTree> {
  if (!roots) prepareWorkspace(file);
  const top =
    roots ??
    SERVICES.map((cls) => file.roots.find((root) => root.cls === cls) ?? emptyInstance(cls));

  const tree: PlaceNode[] = [];
  const totals = { nodes: 0, parts: 0, scripts: 0 };
  const keys = new Map<number, number>();
  const references: [Record<string, PlaceValue>, string, referent: number][] = [];

  // A list instead of calls within calls: a place may be nested deeper than those can go.
  const waiting = top.map((instance) => ({ instance, parent: 0 })).reverse();
  for (let next = waiting.pop(); next; next = waiting.pop()) {
    const { instance, parent } = next;
    const info = classInfo(instance.cls);
    const k = tree.length + 1;
    keys.set(instance.ref, k);
    const { props, refs, attrs } = describe(instance, info, keepLegacy);
    for (const [name, referent] of refs) references.push([props, name, referent]);

    const name = instance.raw.get('Name');
    const isPart = info.chain.includes('BasePart');
    if (isPart) totals.parts++;
    if (info.chain.includes('LuaSourceContainer')) totals.scripts++;
    const n = name === undefined ? instance.cls : textOf(name);
    const head = { k, c: instance.cls, n, p: parent };
    const node: PlaceNode = isPart ? { ...head, hid: totals.parts, props } : { ...head, props };
    if (attrs) node.attrs = attrs;
    tree.push(node);
    for (let i = instance.children.length - 1; i >= 0; i--) {
      waiting.push({ instance: instance.children[i]!, parent: k });
    }
    yield;
  }

  for (const [props, name, referent] of references) {
    const key = keys.get(referent);
    if (key) props[name] = { t: 'ref', v: key };
    else delete props[name];
  }
  totals.nodes = tree.length;
  return { tree, totals };
}

/** Belongs to what the file does not hold; no reference of a file can name it. */
const NO_REFERENT = -1;

function emptyInstance(cls: string, ref = NO_REFERENT): RbxInstance {
  return { ref, cls, raw: new Map(), children: [] };
}

/** Every place has a camera and a terrain, whether or not its file does. */
function prepareWorkspace(file: RbxFile): void {
  const workspace = file.roots.find((root) => root.cls === 'Workspace');
  if (!workspace) return;
  let free = 0;
  for (const ref of file.instances.keys()) free = Math.max(free, ref + 1);
  const childOf = (cls: string) => {
    const found = workspace.children.find((child) => child.cls === cls);
    if (found) return found;
    const made = emptyInstance(cls, free++);
    workspace.children.push(made);
    return made;
  };
  const camera = childOf('Camera');
  childOf('Terrain');
  const current = workspace.raw.get('CurrentCamera');
  if (!isTagged(current, 'ref') || current.v < 0) {
    workspace.raw.set('CurrentCamera', { T: 'ref', v: camera.ref });
  }
}

interface Described {
  props: Record<string, PlaceValue>;
  refs: [name: string, referent: number][];
  attrs: Record<string, PlaceValue> | null;
}

function describe(instance: RbxInstance, info: ClassInfo, keepLegacy: boolean): Described {
  const { values, links } = canonical(instance, info);
  const given = [...values].filter(([name]) => info.props.has(name));
  // Most objects differ from a new one in values alone, and copying that one is far quicker.
  const isLikeNew = given.every(([name]) => Object.hasOwn(info.defaults, name));
  const props = isLikeNew ? { ...info.defaults } : emptyProps(info, values);
  const refs: Described['refs'] = [];
  const refer = (name: string, referent: number) => {
    // Holds the property's place in the order until the node's key is known.
    props[name] = null;
    refs.push([name, referent]);
  };
  for (const [name, value] of given) {
    const written = enc(value, info.props.get(name)!);
    if (written !== undefined) props[name] = written;
    else if (isTagged(value, 'ref') && value.v >= 0) refer(name, value.v);
    else delete props[name];
  }

  const addressIn = (name: string) => {
    const value = values.get(name);
    return isTagged(value, 'CT') ? value.v : '';
  };
  for (const [content, older] of CONTENT) {
    const isMeshPart = content === 'TextureContent' && info.chain.includes('MeshPart');
    const name = isMeshPart ? 'TextureID' : older;
    if (addressIn(content) && !Object.hasOwn(props, name)) props[name] = addressIn(content);
  }

  if (instance.cls === 'Workspace' && !values.has('Terrain')) {
    const terrain = instance.children.find((child) => child.cls === 'Terrain');
    if (terrain) refer('Terrain', terrain.ref);
  }

  if (keepLegacy) {
    const keep = (name: string, address: string) => {
      if (!address || name === 'TexturePack' || Object.hasOwn(props, name)) return;
      if (!Object.values(props).includes(address)) props[name] = address;
    };
    for (const [name, address] of links) keep(name, address);
    for (const [name, [to, kind]] of info.migrations) {
      if (kind === 'ContentIdToContent') keep(name, addressIn(to));
    }
  }

  const blob = values.get('Attributes');
  const attrs = isTagged(blob, 'S') ? readAttributes(blob.v) : {};
  return { props, refs, attrs: Object.keys(attrs).length > 0 ? attrs : null };
}

/** A place for each property that is given or has a default, in the order of the table. */
function emptyProps({ props, defaults }: ClassInfo, values: ReadonlyMap<string, RbxValue>) {
  const names = [...props.keys()].filter(
    (name) => values.has(name) || Object.hasOwn(defaults, name),
  );
  return Object.fromEntries(names.map((name) => [name, defaults[name] ?? null]));
}

/** Undefined where the tree has no such value. */
function enc(value: RbxValue, datatype: string): PlaceValue | undefined {
  if (typeof value !== 'object') return value;
  switch (value.T) {
    case 'S':
      return datatype === 'BinaryString' ? undefined : utf8(value.v);
    case 'E':
      return enumItem(datatype.replace(/^Enum\./, ''), value.v);
    case 'SS':
    case 'CT':
    case 'ref':
      return undefined;
    case 'BC':
      return { t: 'BC', v: value.v };
    default:
      return { t: value.T, v: value.v };
  }
}

function textOf(value: RbxValue): string {
  return isTagged(value, 'S') ? utf8(value.v) : '';
}
