import { intent } from '../../../../common/kit-intent';
import { isRecord, parseRecord } from '../../../../common/record';
import type { Turn } from '../conversation';
import { an } from '../talk';
import { template } from '../templates';
import { NUMBERS } from '../words/mentions';
import { type Call, call, NothingChanged, type Step, type Work } from '../work';
import { descriptionOf, paintIn, SHAPE_NAMES, type Shape, shapesIn } from './blender-shapes';

/** Something that a wish names, as the catalog is asked for it. */
interface Thing {
  words: string;
  count: number;
  isMaterial: boolean;
}

interface Found extends Thing {
  id: string;
  title: string;
}

/** A model that is in the game's folder. */
interface Model extends Found {
  path: string;
}

/** A piece of the work that answers something else than last words. */
type Part<T> = Generator<Step, T, string[]>;

const MOST = 6;
const SCRIPT = 'kit_models.gd';
const SCENE = 'main.tscn';
const READ_SCENE = call('read_file', { path: SCENE });
const READ_SCRIPT = call('read_file', { path: SCRIPT });
const LIST_FILES = call('list_files', { path: 'assets/kit' });
/** More than this, of one file or of all, is not saved to the player's account. */
const FILE_MAX = 4_500_000;
const FILES_MAX = 4_800_000;
const LIST = /^const MODELS := \[\n([\s\S]*?)\]$/m;

const NEXT_THING = /\s+(?:and|with|plus)\s+|[,.;!?\n]+/i;
const MATERIAL =
  /\b(?:textures?|materials?|wood|stone|marble|cloth|fabric|metal|fur|straw|earth)\b/i;
/** It is about the game, or changes what is there. */
const OTHER_WISH = /\bgame\b|^\W*(?:make|turn|change|paint) (?:it|the|my|every\w+)\b/i;
const TAKES_OUT = /\b(?:remove|delete|take (?:away|out)|get rid of)\b/i;
const BIGGER = /\b(?:bigger|larger|taller|huge|giant)\b/i;
const SMALLER = /\b(?:smaller|shorter|tiny|little)\b/i;
/** What stands there already is to look different. */
const CHANGES = /\b(?:make|turn|paint|colou?r|change) (?:the|my|that|this)\b/i;
/** A model's line in the script: name, file, count, and its size beside the usual one. */
const ROW = /^(\t\["[^"]*", )"([^"]*)", (\d+)(?:, ([\d.]+))?\],$/;
const ADDS = /\b(?:add|put|place|want|bring|give|get)\b/i;
/** What stands round the name of a thing. */
const OTHER_WORDS = new Set(
  'a an the some my our your in into to of for from with on it its this that these please can could you i we want need would like add put place make build create give get bring have use using take kit kits library catalog catalogue model models 3d asset assets texture textures material materials world level there here me us near next beside real big small little huge large nice cool pretty new more another lots remove delete away out rid'.split(
    ' ',
  ),
);

const WITH_BLENDER = /\s+(?:with|using|by|from)\s+blender\b/gi;
const IN_BLENDER = /\s+(?:(?:made|built|shaped)\s+)?in\s+blender\b/gi;

const WHAT =
  'What shall I look for among the 3D models? Tell me, like “add a barrel from the KIT”. I changed nothing.';
const SHAPES_KNOWN = `In Blender I can only shape simple things: ${SHAPE_NAMES.map(an).join(', ')}. I changed nothing.`;
const FLAT = 'The 3D models do not fit into a flat game, so I changed nothing.';

/** Whether a wish asks for the catalog by its name; without it, the application lets nothing be changed. */
export function asksForKit(wish: string): boolean {
  return intent(wish).required;
}

/**
 * Looks for the things of a wish in the catalog of 3D models and puts them into the game. `rest` does
 * what the wish asks for besides.
 */
export function* placeKitModels(turn: Turn, rest: (wish: string) => Work): Work {
  if (intent(turn.wish).blender) return yield* placeBlenderModels(turn, rest);
  const pieces = turn.wish.split(NEXT_THING);
  const things = pieces.flatMap((piece) => thingIn(piece) ?? []);
  if (things.length === 0) throw new NothingChanged(WHAT);
  const found = yield* findModels(things, false);
  if (found.length === 0) throw new NothingChanged(notThere(things));
  const models = yield* fetchModels(found);

  const more = pieces.filter((piece) => {
    const words = thingIn(piece)?.words;
    return !/\bkit\b/i.test(piece) && !found.some((thing) => thing.words === words);
  });
  return yield* putBeside(more, rest, models);
}

/** Does the rest of the wish first, as a new game brings a new world. */
function* putBeside(more: string[], rest: (wish: string) => Work, models: Model[]): Work {
  const said = more.some((piece) => piece.trim()) ? yield* ifKnown(rest(more.join(', '))) : '';
  // What the application remembers of a new game stands on the last line.
  return said ? `${yield* putIntoWorld(models)}\n${said}` : yield* putIntoWorld(models);
}

/** Shapes what the wish names with the player's Blender. */
function* placeBlenderModels({ wish }: Turn, rest: (wish: string) => Work): Work {
  const shapes = shapesIn(wish);
  if (shapes.length === 0) throw new NothingChanged(SHAPES_KNOWN);
  const models = yield* shapeModels(shapes, wish);
  return yield* putBeside(besideShapes(wish), rest, models);
}

function* shapeModels(shapes: Shape[], wish: string): Part<Model[]> {
  // A picture of the catalog lies on all of them.
  const [cover] = yield* findModels([{ words: 'linen cloth', count: 1, isMaterial: true }], false);
  if (!cover) throw new NothingChanged(notThere([{ words: 'cloth', count: 1, isMaterial: true }]));
  yield* fetchModels([cover], 'First I get something to cover it with.');
  const models: Model[] = [];
  for (const shape of shapes) {
    const about = wish.split(NEXT_THING).find((piece) => shape.asked.test(piece)) ?? wish;
    const [made = ''] = yield {
      say: `I shape ${an(shape.name)} in Blender. That takes a moment.`,
      calls: [call('render_kit_model', descriptionOf(shape, cover.id, paintIn(about)))],
    };
    const { model_id } = parseRecord(made);
    const [brought = ''] = yield {
      say: 'It is ready! I bring it into your game.',
      calls: [call('import_kit_model', { model_id })],
    };
    const { project_path: path } = parseRecord(brought);
    if (typeof path !== 'string') {
      throw new NothingChanged('Blender made no model that I could bring into your game.');
    }
    const count = thingIn(about.replace(/\bgame\b/i, ''))?.count ?? 1;
    models.push({ ...cover, title: shape.name, isMaterial: false, path, count });
  }
  return models;
}

/** The pieces of a wish that are not about what Blender shapes: "a cat game", of one with a rocket in it. */
function besideShapes(wish: string): string[] {
  const pieces = wish.replace(WITH_BLENDER, ' in Blender').split(NEXT_THING);
  return pieces.flatMap((piece) => {
    const isShaped = /\bblender\b/i.test(piece) || shapesIn(piece).length > 0;
    return isShaped && !/\bgame\b/i.test(piece) ? [] : piece.replace(IN_BLENDER, '');
  });
}

/** For a wish that nobody understood: it may name something that the catalog has. */
export function* placeUnknownThing(turn: Turn, refusal: NothingChanged, tools: Set<string>): Work {
  const things = turn.wish.split(NEXT_THING).flatMap((piece) => thingIn(piece) ?? []);
  if (TAKES_OUT.test(turn.wish)) return yield* takeOut(things, refusal);
  if (CHANGES.test(turn.wish)) return yield* changeModel(turn.wish, refusal, tools);
  const found = ADDS.test(turn.wish) && things.length > 0 ? yield* findModels(things, true) : [];
  if (found.length === 0) throw refusal;
  return yield* putIntoWorld(yield* fetchModels(found));
}

function thingIn(piece: string): Thing | null {
  if (OTHER_WISH.test(piece)) return null;
  const all = piece.toLowerCase().match(/[\p{L}\p{N}-]+/gu) ?? [];
  const count = all.map((word) => NUMBERS[word] ?? Number(word)).find((number) => number > 0);
  const words = all.filter(
    (word) => !OTHER_WORDS.has(word) && !(word in NUMBERS) && !/^\d+$/.test(word),
  );
  if (words.length === 0) return null;
  const isMaterial = MATERIAL.test(piece);
  return { words: words.join(' '), count: Math.min(count ?? 1, MOST), isMaterial };
}

function* findModels(things: Thing[], exactly: boolean): Part<Found[]> {
  const [scene = '', ...answers] = yield {
    say: 'I look for it among the 3D models.',
    calls: [
      READ_SCENE,
      ...things.map(({ words, isMaterial }) =>
        call('find_kit_asset', { query: words, kind: isMaterial ? 'material' : 'model' }),
      ),
    ],
  };
  if (!/ type="Node3D"/.test(scene)) throw new NothingChanged(FLAT);
  const found = things.flatMap((thing, i) => {
    const { assets } = parseRecord(answers[i]!);
    const best = Array.isArray(assets) ? assets[0] : undefined;
    return isRecord(best) && fits(thing, best, exactly)
      ? [{ ...thing, id: String(best.id), title: String(best.title) }]
      : [];
  });
  // A block of wood beside the chest that was to be made of it would only puzzle.
  const models = found.filter(({ isMaterial }) => !isMaterial);
  return models.length > 0 ? models : found;
}

/**
 * "red armchair" may become an armchair of another colour, but never something red. `exactly` takes only
 * what has that name.
 */
function fits(
  { words }: Thing,
  { title, match }: Record<string, unknown>,
  exactly: boolean,
): boolean {
  const missing = isRecord(match) && Array.isArray(match.missing_terms) ? match.missing_terms : [];
  const thing = words.split(/[ -]/).at(-1)!;
  if (!exactly) return !missing.some((word) => thing.startsWith(word));
  return missing.length === 0 && String(title).toLowerCase().includes(thing.replace(/s$/, ''));
}

function* fetchModels(
  found: Found[],
  say = `I found: ${found.map(nameOf).join(', ')}.`,
): Part<Model[]> {
  const answers = yield {
    say,
    calls: found.map(({ id }) => call('fetch_kit_asset', { asset_id: id })),
  };
  const models = found.flatMap((thing, i) => {
    const { project_path: path } = parseRecord(answers[i]!);
    return typeof path === 'string' ? [{ ...thing, path }] : [];
  });
  if (models.length > 0) return models;
  const { error } = parseRecord(answers[0]!.replace(/^ERROR: /, ''));
  throw new NothingChanged(`I could not bring it into your game: ${error ?? 'it did not come.'}`);
}

/** What this builder cannot do of a wish stays undone beside the models. */
function* ifKnown(work: Work): Work {
  try {
    return yield* work;
  } catch (error) {
    if (error instanceof NothingChanged) return '';
    throw error;
  }
}

function* putIntoWorld(models: Model[]): Work {
  const [scene = ''] = yield { say: 'I look for a good place.', calls: [READ_SCENE] };
  const isThere = scene.includes(`res://${SCRIPT}`);
  const [known = ''] = isThere
    ? yield { say: 'There are some already.', calls: [READ_SCRIPT] }
    : [];
  const rows = LIST.exec(known)?.[1] ?? '';
  const added = models.map((model) => `\t["${nameOf(model)}", "${model.path}", ${model.count}],\n`);
  const content = template('godot', SCRIPT).replace(
    LIST,
    () => `const MODELS := [\n${rows}${added.join('')}]`,
  );
  const results = yield {
    say: 'Now I put it into the world.',
    calls: [
      call('write_file', { path: SCRIPT, content }),
      ...(isThere ? [] : sceneEdits(scene)),
      LIST_FILES,
      call('check_project'),
    ],
  };
  const what = models.map((model) => counted(nameOf(model), model.count)).join(' and ');
  const stands = models.length > 1 || models[0]!.count > 1 ? 'stand' : 'stands';
  const about = isTooBig(results.at(-2)!)
    ? ' But now your game is too big to be saved to your account, so it stays on this computer.'
    : '';
  const said = `${what[0]!.toUpperCase()}${what.slice(1)} ${stands} near the start now.${about}`;
  const isBroken = results.at(-1)!.startsWith('check_project: problems');
  return `${said} ${isBroken ? 'But Godot finds a mistake now. Press Undo to take it back.' : 'Press Play to see it!'}`;
}

function isTooBig(listing: string): boolean {
  // Beside them lie the files that Godot makes of them, which are never saved.
  const files = listing.matchAll(/[0-9a-f]{64}\.\w+ +\((\d+) bytes\)/g);
  const sizes = [...files].map(([, size]) => Number(size));
  return Math.max(0, ...sizes) > FILE_MAX || sizes.reduce((sum, size) => sum + size, 0) > FILES_MAX;
}

function* takeOut(things: Thing[], refusal: NothingChanged): Work {
  const names = things.map(({ words }) => words.replace(/s$/, ''));
  const rows = yield* readRows();
  const gone = rows.filter((row) => names.some((name) => nameIn(row).includes(name)));
  if (gone.length === 0) throw refusal;
  yield writeRows(rows.filter((row) => !gone.includes(row)));
  return `The ${gone.map(nameIn).join(' and the ')} is gone.`;
}

/** "make the dragon bigger", "paint the dragon red": what Blender has shaped, it can paint anew. */
function* changeModel(wish: string, refusal: NothingChanged, tools: Set<string>): Work {
  const rows = yield* readRows();
  const words = wish.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? [];
  const row = rows.find((each) => {
    const thing = nameIn(each).split(' ').at(-1)!;
    return words.some((word) => word === thing || word === `${thing}s`);
  });
  if (!row) throw refusal;
  const name = nameIn(row);
  const [, start, path, count, size = '1.0'] = ROW.exec(row) ?? [];
  const grows = BIGGER.test(wish) ? 1.5 : SMALLER.test(wish) ? 1 / 1.5 : 0;
  if (grows) {
    const next = Math.min(Math.max(Number(size) * grows, 0.2), 5).toFixed(2);
    const changed = `${start}"${path}", ${count}, ${next}],`;
    yield writeRows(rows.map((each) => (each === row ? changed : each)));
    return `The ${name} is ${grows > 1 ? 'bigger' : 'smaller'} now. Press Play to see it!`;
  }
  const shape = shapesIn(name)[0];
  if (shape?.name !== name || !paintIn(wish) || !tools.has('render_kit_model')) throw refusal;
  const [painted] = yield* shapeModels([shape], wish);
  const changed = `${start}"${painted!.path}", ${count}, ${size}],`;
  yield writeRows(rows.map((each) => (each === row ? changed : each)));
  return `The ${name} has its new colour. Press Play to see it!`;
}

function* readRows(): Part<string[]> {
  const [script = ''] = yield { say: 'I look for it.', calls: [READ_SCRIPT] };
  return (LIST.exec(script)?.[1] ?? '').split('\n').filter(Boolean);
}

function writeRows(rows: string[]): Step {
  const list = rows.map((row) => `${row}\n`).join('');
  // The newest script, as an older one may not know all that a row says.
  const content = template('godot', SCRIPT).replace(LIST, () => `const MODELS := [\n${list}]`);
  return { say: 'There it is.', calls: [call('write_file', { path: SCRIPT, content })] };
}

function nameIn(row: string): string {
  return row.split('"')[1] ?? '';
}

/** The script and a node for it, between what is there. */
function sceneEdits(scene: string): Call[] {
  const insert = (find: string, replace: string) =>
    call('edit_file', { path: SCENE, find, replace });
  const head = scene.match(/^\[(?:ext_resource|gd_scene) .*\]$/gm)!.at(-1)!;
  const node = scene.match(/^\[node .*\]$/gm)!.at(1);
  const resource = `[ext_resource type="Script" path="res://${SCRIPT}" id="kit_models"]`;
  const own =
    '[node name="KitModels" type="Node3D" parent="."]\nscript = ExtResource("kit_models")';
  return [
    insert(head, `${head}\n${resource}`),
    ...(node ? [insert(node, `${own}\n\n${node}`)] : []),
  ];
}

/** "ArmChair 01" is an armchair to whoever reads of it. */
function nameOf({ title, isMaterial }: Found): string {
  const name = title.replace(/ \d+$|["\\]/g, '').toLowerCase();
  return isMaterial ? `block of ${name}` : name;
}

function counted(name: string, count: number): string {
  if (count === 1) return an(name);
  return `${count} ${name}${/(?:s|x|ch|sh)$/.test(name) ? 'es' : 's'}`;
}

function notThere(things: Thing[]): string {
  const names = things.map(({ words }) => `“${words}”`).join(' and ');
  return `I found no ${names} among the 3D models, so I changed nothing. Try something like “add a barrel from the KIT” or “add a teddy bear from the KIT”.`;
}
