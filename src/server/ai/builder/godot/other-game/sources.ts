import type { Edit } from '../../code/edits';
import type { Call } from '../../work';
import { PROJECT } from './project-file';

/** The scripts and scenes of a game that somebody else made, by their paths. */
export type Sources = ReadonlyMap<string, string>;

/** A number where it stands in one of them. */
export interface Place {
  path: string;
  at: number;
  number: string;
}

/** A name that a script declares and a number is given to, with all places where that happens. */
export interface Setting {
  script: string;
  name: string;
  places: Place[];
  /** The game works it out while it runs, so that these numbers alone do not say it. */
  isOpen: boolean;
}

/** What of a wish can be done there, and how one tells it. */
export interface Change {
  edits: (Edit & { path: string })[];
  /** Files of our own that come or go. */
  calls: Call[];
  said: string;
}

export function replaced({ path, at, number }: Place, text: string): Change['edits'][number] {
  return { path, at, end: at + number.length, text };
}

const NUMBER = String.raw`-?\d[\d.]*`;
/** What is declared in a function only counts if it never changes. */
const DECLARED = /^(?:(?:@.*[ \t])?(?:static )?var|[ \t]*const)[ \t]+(\w+)/gm;
/** The same with what it is, or what a function gives it later. */
const SET =
  /^((?:@.*[ \t])?(?:static )?(?:var|const)[ \t]+|[ \t]+(?:const[ \t]+|self\.)?)(\w+)([ \t]*(?::[ \t]*\w*[ \t]*)?=(?!=).*)/gm;
/** "5.0", "5 * TILE" or "randf_range(150, 250)". */
const VALUE = new RegExp(
  String.raw`=\s*(?:(?<one>${NUMBER})(?:\s*\*[^-+#]*)?|rand[fi]_range\(\s*(?<from>${NUMBER})\s*,\s*(?<to>${NUMBER})\s*\))\s*[;:]?\s*(?:#.*)?$`,
  'd',
);
/** "5 + level" or "9 if is_running else 5". */
const CHOICE = /=\s*-?\d|\belse\s+-?\d/;

export const isScript = (path: string) => path.endsWith('.gd');

/** A game that somebody else made, as far as it was read. */
export interface Game {
  sources: Sources;
  /** Its project.godot. */
  project: string;
  settings: Setting[];
}

export function gameOf(sources: Sources): Game {
  const scripts = [...sources].filter(([path]) => isScript(path));
  const named = countOf(scripts.flatMap(([, text]) => text.match(/\w+/g) ?? []));
  const settings = scripts.flatMap(([script, text]) => {
    const given = new Map<string, { places: Place[]; isOpen: boolean }[]>();
    for (const { 1: start = '', 2: name = '', 3: value = '', index } of text.matchAll(SET)) {
      const at = index + start.length + name.length;
      const groups = VALUE.exec(value)?.indices?.groups ?? {};
      const places = Object.values(groups).flatMap((range) =>
        range ? [{ path: script, at: at + range[0], number: value.slice(...range) }] : [],
      );
      const isOpen = places.length === 0 && CHOICE.test(value);
      const others = given.get(name) ?? [];
      others.push({ places, isOpen });
      given.set(name, others);
    }
    const declared = new Set(Array.from(text.matchAll(DECLARED), ([, name = '']) => name));
    return [...declared].flatMap((name) => {
      const all = given.get(name) ?? [];
      // What is set and never looked at changes nothing, but in a list of numbers for others.
      if (named.get(name)! <= all.length && /^func /m.test(text)) return [];
      const places = all.flatMap((each) => each.places);
      return [{ script, name, places, isOpen: all.some(({ isOpen }) => isOpen) }];
    });
  });
  return { sources, project: sources.get(PROJECT) ?? '', settings };
}

function countOf(words: string[]): Map<string, number> {
  const counts = new Map<string, number>();
  for (const word of words) counts.set(word, (counts.get(word) ?? 0) + 1);
  return counts;
}

interface Node {
  head: string;
  body: string;
  at: number;
}

const NODE = /^\[node ([^\n]*)\]\r?\n((?:(?!\[)[^\n]*\n)*)/gm;

export function nodesIn(scene: string): Node[] {
  return [...scene.matchAll(NODE)].map(({ 0: all, 1: head = '', 2: body = '', index }) => ({
    head,
    body,
    at: index + all.length - body.length,
  }));
}

/** Where scenes give a script's exported name a number of their own, which counts more than the script's. */
export function placesInScenes({ sources }: Game, { script, name }: Setting): Place[] {
  const own = new RegExp(`^(${name} = )(${NUMBER})$`, 'm');
  return [...sources].flatMap(([path, text]) =>
    isScript(path) || !text.includes(`\n${name} = `)
      ? []
      : nodesIn(text).flatMap((node) => {
          const found = own.exec(node.body);
          if (!found || !extendsScript(sources, scriptOf(sources, path, node), script)) return [];
          return { path, at: node.at + found.index + found[1]!.length, number: found[2]! };
        }),
  );
}

/** The script of a node, or of the scene that stands there. */
function scriptOf(sources: Sources, scene: string, { head, body }: Node, depth = 0): string {
  const id =
    /^script = ExtResource\("([^"]+)"\)/m.exec(body)?.[1] ??
    /instance=ExtResource\("([^"]+)"\)/.exec(head)?.[1];
  const resource =
    id &&
    sources
      .get(scene)!
      .match(/^\[ext_resource .*\]$/gm)
      ?.find((line) => line.includes(` id="${id}"`));
  const path = (resource && / path="res:\/\/([^"]+)"/.exec(resource)?.[1]) || '';
  const [root] = isScript(path) ? [] : nodesIn(sources.get(path) ?? '');
  return root && depth < DEEPEST ? scriptOf(sources, path, root, depth + 1) : path;
}
const DEEPEST = 5;

function extendsScript(sources: Sources, path: string, base: string): boolean {
  for (let at = path, depth = 0; depth < DEEPEST; depth++) {
    if (at === base) return true;
    const parent = /^(?:class_name \w+ )?extends "?(?:res:\/\/)?([\w/.]+)/m.exec(
      sources.get(at) ?? '',
    )?.[1];
    const named = new RegExp(`^class_name ${parent}\\b`, 'm');
    const next =
      parent &&
      [...sources].find(([path, text]) => path === parent || (isScript(path) && named.test(text)));
    if (!next) return false;
    at = next[0];
  }
  return false;
}
