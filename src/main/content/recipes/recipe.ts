import type { Engine } from '../../../common/settings';

/** The version of the records that a source of recipes delivers. */
export const FORMAT = 1;

/** One tested building block of game code. */
export interface Recipe {
  format: number;
  id: string;
  engine: Engine;
  /** One line on what it builds. */
  title: string;
  /** Tells the AI how to place it, its options and what code can call. */
  use: string;
  /** Where a Godot recipe is written in the project. */
  file?: string;
  /** Search words. */
  tags: string[];
  /** Ids of other recipes of the same engine that this one uses. */
  needs: string[];
  config: RecipeConfig[];
  code: string;
  /** Where it comes from. */
  source: string;
}

/** A setting of a Roblox recipe, as the AI is shown it. The value that counts stands in the code. */
export interface RecipeConfig {
  name: string;
  type: string;
  def: string;
  desc: string;
}

const ID = /^[a-z][a-z0-9_]{1,39}$/;

/** Reads a recipe file: a header of `@key value` comments at the very top, then the code. */
export function parseRecipe(
  text: string,
  engine: Engine,
  fileName: string,
  source = 'local',
): Recipe {
  const lines = text.replaceAll('\r\n', '\n').split('\n');
  const prefix = engine === 'godot' ? '# @' : '-- @';
  const end = lines.findIndex((line) => !line.startsWith(prefix));
  const header = lines.slice(0, end === -1 ? lines.length : end);

  const values = new Map<string, string>();
  const config: RecipeConfig[] = [];
  for (const line of header) {
    const [, key, value] = /^(\w+)\s+(.+)$/.exec(line.slice(prefix.length).trim()) ?? [];
    if (!key || !value) continue;
    if (key !== 'config') values.set(key, value);
    else config.push(...[parseConfig(value)].filter((entry) => entry !== null));
  }

  const id = values.get('id') ?? '';
  const title = values.get('title');
  const code = lines
    .slice(header.length)
    .join('\n')
    .replace(/^(?:[^\S\n]*\n)+/, '');
  if (!ID.test(id) || !title || !code.trim()) {
    throw new Error(`bad recipe header in ${fileName}`);
  }
  return {
    format: FORMAT,
    id,
    engine,
    title,
    use: values.get('use') ?? '',
    file: values.get('file'),
    tags: listed(values.get('tags')).map((tag) => tag.toLowerCase()),
    needs: listed(values.get('needs')).filter((need) => ID.test(need)),
    config,
    code,
    source,
  };
}

/** `Name:Type=default description`; the default ends at the first blank. */
export function parseConfig(text: string): RecipeConfig | null {
  const [, name, type, def, desc] = /^(\w+):(\w+)=(\S*)\s*(.*)$/.exec(text.trim()) ?? [];
  return name && type ? { name, type, def: def!, desc: desc! } : null;
}

function listed(text = ''): string[] {
  return text
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean);
}
