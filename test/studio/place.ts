import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { LuauState } from '../../scripts/luau.mjs';
import { countLoops } from './loops';
import type { View } from './picture';

/** What a script printed and returned, or the error that ended it. */
export interface ScriptAnswer {
  printed: string[];
  values?: string[];
  error?: string;
  /** Every error that came up meanwhile, also in other scripts of the place. */
  errors: string[];
  /** What `studio.look()` saw, for `drawViews()`. */
  views: View[];
}

interface ScriptOptions {
  /** The move of an object that fails, counted from 1. */
  failAfter?: number | undefined;
  /** In a playtest, the script runs at the player's computer instead of on the server. */
  client?: boolean;
}

interface PlayOptions {
  /** On a server of Roblox instead of in Studio: data stays from one visit to the next. */
  published?: boolean;
}

type PlainValues = Record<string, string | number | boolean>;

/** An object of the place, with the properties that were set. What is empty is left out. */
export interface PlaceObject {
  name: string;
  className: string;
  properties?: PlainValues;
  attributes?: PlainValues;
  tags?: string[];
  children?: PlaceObject[];
}

export interface Place {
  /** Runs a script as Studio's own tool does. */
  run(code: string, options?: ScriptOptions): Promise<ScriptAnswer>;
  /** Runs a script that sets a scene: with `studio` it can do what no player's script can. */
  prepare(code: string): Promise<ScriptAnswer>;
  /**
   * Plays a copy of the place: its scripts run, and this one beside them, which has players do things
   * with `studio` and lets time pass (`task.wait(60)` takes next to none of the test's).
   */
  play(code: string, options?: PlayOptions): Promise<ScriptAnswer>;
  /**
   * Starts or ends a playtest that goes on between the calls, with one player in it; answers whether that
   * changed anything.
   */
  playtest(on: boolean): Promise<boolean>;
  /** Whether the place is being played. `byHand` is how Studio's own Play button stands. */
  playing(byHand?: boolean): Promise<boolean>;
  /** One of Studio's tools that read and edit the place, by its name. */
  tool(name: string, args: Record<string, unknown>): Promise<{ text?: string; error?: string }>;
  /** Studio's Output, as the console tool answers it. */
  output(): Promise<string>;
  /** The object at a path such as "Workspace.Car"; null when there is none. */
  describe(path: string): Promise<PlaceObject | null>;
  /** The names of the steps that Studio's own Ctrl+Z takes back, the newest last. */
  history(): Promise<string[]>;
  /** What one sees from a point towards another, or else through Studio's camera. */
  view(from?: number[], to?: number[]): Promise<View>;
}

/** Opens a new Baseplate. `modules` is the folder of the Luau that the place is made of. */
export async function openPlace(modules = join(import.meta.dirname, 'luau')): Promise<Place> {
  const state = await withMemory(() => LuauState.createAsync());
  const run = (code: string) => state.loadstring(code, 'studio', true)();
  const [vectorMethods] = await run('return getmetatable(vector.zero)');
  state.env.setreadonly(vectorMethods, false);
  const set = (name: string, value: unknown) => state.env.set(name, value, true);
  set('compile', (code: string, name: string, loop?: string) =>
    state.loadstring(loop ? countLoops(code, loop) : code, name),
  );
  set('moduleText', (name: string) => readFileSync(join(modules, `${name}.luau`), 'utf8'));
  const [place] = await run(`
    local loaded = {}
    function require(name)
      if not loaded[name] then
        local chunk = compile(moduleText(name), "=" .. name)
        loaded[name] = (type(chunk) == "function" and chunk or error(chunk, 0))() or true
      end
      return loaded[name]
    end
    return require("place")`);

  const ask = async (name: string, ...args: unknown[]) =>
    JSON.parse((await place[name](...args))[0]);
  return {
    run: (code, { failAfter, client } = {}) => ask('run', code, failAfter, client),
    prepare: (code) => ask('prepare', code),
    play: (code, { published = false } = {}) => ask('play', code, published),
    playtest: (on) => ask('playtest', on),
    playing: (byHand) => ask('playing', byHand),
    tool: (name, args) => ask('tool', name, JSON.stringify(args)),
    output: async () => JSON.stringify(await ask('output')),
    describe: (path) => ask('describe', path),
    history: () => ask('history'),
    view: (from, to) => ask('view', from && JSON.stringify(from), to && JSON.stringify(to)),
  };
}

/** Of 64 KB: as many as two bytes can say. */
const PAGES = 16_383;

/** The interpreter comes with 17 MB, which a place with its undo steps outgrows: this gives it 1 GB. */
async function withMemory<T>(start: () => Promise<T>): Promise<T> {
  const { instantiate } = WebAssembly;
  WebAssembly.instantiate = ((program: Uint8Array<ArrayBuffer>, imports: WebAssembly.Imports) =>
    instantiate(enlarged(program), imports)) as typeof instantiate;
  try {
    return await start();
  } finally {
    WebAssembly.instantiate = instantiate;
  }
}

/** Rewrites the lowest and the highest size in the program's memory section, two bytes each. */
function enlarged(program: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(program);
  let at = 8;
  const number = () => {
    let value = 0;
    for (let shift = 0; ; shift += 7) {
      const byte = bytes[at++]!;
      value |= (byte & 127) << shift;
      if (byte < 128) return value;
    }
  };
  while (at < bytes.length) {
    const section = bytes[at++];
    const size = number();
    if (section === 5 && size === 6) {
      const pages = [(PAGES & 127) | 128, PAGES >> 7];
      bytes.set([...pages, ...pages], at + 2);
      break;
    }
    at += size;
  }
  return bytes;
}
