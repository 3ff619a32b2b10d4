import { isRecord } from '../../../common/record';
import type { Engine } from '../../../common/settings';
import {
  pickLuauTool,
  type ToolArgs,
  type ToolConnection,
  type ToolDescriptor,
  type ToolResult,
  textResult,
} from '../../engines';
import { withOwnTool } from '../own-tool';
import {
  installCode,
  installGodot,
  installNeeds,
  installRoblox,
  type RecipeFolder,
  recipeFile,
  unknownNote,
} from './install';
import { defaultLibrary, idsOf, type RecipeLibrary } from './library';
import type { Recipe } from './recipe';

export const TOOL_NAME = 'get_recipe';
const MAX_PER_CALL = 4;
/** The most code that a reply shows; longer recipes can only be installed. */
const CODE_MAX = 6000;
/** The AI loop cuts every tool's text at 8000 characters. */
export const OUT_BUDGET = 7600;
/** What is left of the report on an install when the reply is full. */
const LEAST_REPORT = 120;

type Sandbox = RecipeFolder | null | undefined;

interface RecipeToolOptions {
  /** The folder of the Godot project, or what answers it at every call. */
  sandbox?: Sandbox | (() => Sandbox);
  library?: RecipeLibrary;
}

/** The same connection with one tool more, which is answered here. */
export function withRecipeTool<C extends ToolConnection | null | undefined>(
  conn: C,
  engine: Engine,
  { sandbox, library = defaultLibrary() }: RecipeToolOptions = {},
): C | ToolConnection {
  if (!conn) return conn;
  return withOwnTool(conn, {
    descriptor: toolFor(engine, library),
    canWork: (tools) =>
      library.list(engine).length > 0 && (engine === 'godot' || pickLuauTool(tools) !== null),
    call: (args) => handle(conn, engine, library, args, { sandbox }),
    status: 'Getting a tested recipe...',
    doneStatus(out, isError) {
      if (isError) return 'Could not find that recipe.';
      return /installed|wrote res|already in the project/.test(out)
        ? 'Added a tested recipe.'
        : 'Got a tested recipe.';
    },
  });
}

export function toolFor(engine: Engine, library: RecipeLibrary): ToolDescriptor {
  const ids = idsOf(library, engine);
  const isGodot = engine === 'godot';
  return {
    name: TOOL_NAME,
    // The names last: the AI loop cuts long descriptions, and its system prompt has them, too.
    description: isGodot
      ? `Get tested Vellumo recipes (Godot 4 scripts that build themselves and work with the 3D Baseplate player) instead of writing them from scratch. install=true writes the files into the project for you (never overwrites a different file) and returns only how to place them; install=false returns the code so you can read or adapt it. Ask for several at once. Recipes: ${ids}.`
      : `Get tested Vellumo recipes (Roblox Luau building blocks) instead of writing them from scratch. install=true builds them in Studio for you right now (one undoable step each, with your config) and returns what was made; install=false returns the Luau so you can read or adapt it. Ask for several at once. Recipes: ${ids}.`,
    inputSchema: {
      type: 'object',
      properties: {
        names: {
          type: 'array',
          items: { type: 'string' },
          description:
            'Recipe names (up to 4), e.g. ["door", "coin"]. Close words also work ("lava" -> kill_brick).',
        },
        install: {
          type: 'boolean',
          description:
            'true = add them to the game now (saves rounds). Default false = just return the recipe.',
        },
        config: {
          type: 'object',
          description: isGodot
            ? 'Not used for Godot (set the exported options in code after placing).'
            : `Per recipe settings, e.g. {"door": {"Position": [0, 0, -20], "Color": [120, 80, 40]}, "coin": {"Count": 15}}. Vector3 = [x, y, z]; Color3 = [r, g, b] 0-255 or "#ffcc00". There are: ${settingsOfAll(library)}.`,
        },
      },
      required: ['names'],
    },
  };
}

/**
 * So that a recipe can stand in the right place at once, without a look at it first. The description of a
 * list begins with the form of its entries.
 */
function settingsOfAll(library: RecipeLibrary): string {
  const setting = ({ name, desc }: Recipe['config'][number]) =>
    name + (desc.match(/^each [^;]*/) ?? []).map((form) => ` (${form})`).join('');
  return library
    .list('roblox')
    .map(({ id, config }) => `${id} (${config.map(setting).join(', ')})`)
    .join(', ');
}

/** Answers one call of the tool. Whatever goes wrong is told in the text. */
export async function handle(
  conn: ToolConnection,
  engine: Engine,
  library: RecipeLibrary,
  args: ToolArgs,
  { sandbox }: Pick<RecipeToolOptions, 'sandbox'> = {},
): Promise<ToolResult> {
  const names = namesOf(args);
  if (names.length === 0) {
    return textResult(`Say which recipe: ${idsOf(library, engine)}`, true);
  }
  const install = args.install === true || args.install === 'true';
  const folder = (install && (typeof sandbox === 'function' ? sandbox() : sandbox)) || null;
  const { config } = args;
  /** The recipes whose settings stand under their ids. */
  const withId: string[] = [];
  const settingsOf = ({ id }: Recipe) => {
    const own = isRecord(config) ? config[id] : config;
    // Those of a single recipe may be given without it.
    if (names.length === 1 && (own ?? null) === null) return config;
    withId.push(id);
    return own;
  };
  const done = new Set<string>();
  const partFor = async (recipe: Recipe) => {
    if (!install) return recipeText(recipe);
    if (engine !== 'godot') return installRoblox(conn, recipe, settingsOf(recipe));
    return installGodot(recipe, folder) + installNeeds(library, recipe, folder, done);
  };

  const parts: string[] = [];
  const missing: string[] = [];
  const later: string[] = [];
  let size = 0;
  for (const name of names) {
    const recipe = library.find(engine, name);
    if (!recipe) {
      missing.push(name);
      continue;
    }
    let part = await partFor(recipe);
    const left = OUT_BUDGET - size;
    if (part.length > left) {
      if (!install) {
        later.push(recipe.id);
        continue;
      }
      // It is installed already: the AI must not be asked to do it again.
      part = part.slice(0, Math.max(LEAST_REPORT, left));
    }
    parts.push(part);
    size += part.length;
  }
  const unknown = withId.length && isRecord(config) ? unknownNote(Object.keys(config), withId) : '';
  if (unknown) parts.push(unknown.trim());
  if (missing.length > 0) {
    parts.push(`Not found: ${missing.join(', ')}. Recipes: ${idsOf(library, engine)}.`);
  }
  if (later.length > 0) {
    parts.push(`Too long for one answer; call get_recipe again for: ${later.join(', ')}.`);
  }
  return textResult(parts.join('\n\n'), missing.length === names.length);
}

/** What the AI reads of a recipe that is not installed. */
function recipeText(recipe: Recipe, { withCode = true } = {}): string {
  const { id, title, use, config, needs, engine } = recipe;
  const lines = [`### ${id}: ${title}`, `Use: ${use}`];
  if (config.length > 0) {
    const settings = config.map(
      ({ name, type, def, desc }) => `${name} (${type}, default ${def}) ${desc}`,
    );
    lines.push(`Config (pass in config.${id}): ${settings.join('; ')}`);
  }
  if (needs.length > 0) lines.push(`Needs: ${needs.join(', ')} (install=true adds them too)`);
  if (!withCode) return lines.join('\n');

  const code = (engine === 'godot' ? recipe.code : installCode(recipe, {})).trim();
  if (code.length > CODE_MAX) {
    const count = code.split('\n').length;
    const how = engine === 'godot' ? 'install=true' : 'install=true with config';
    lines.push(
      `(The code is long: ${count} lines. Use ${how} instead; it runs the tested version.)`,
    );
  } else {
    const head =
      engine === 'godot'
        ? `File res://${recipeFile(recipe)}`
        : 'Luau (run as-is with execute_luau in Edit; change values in OVERRIDES)';
    lines.push(`${head}:`, code);
  }
  return lines.join('\n');
}

function namesOf(args: ToolArgs): string[] {
  const given = Array.isArray(args.names) ? args.names : [args.names ?? args.name ?? args.id];
  return given
    .filter((name): name is string => typeof name === 'string' && name.trim() !== '')
    .slice(0, MAX_PER_CALL);
}
