import type { Recipe, RecipeConfig } from './recipe';

const DEEPEST = 4;
const MOST_ITEMS = 30;
const LONGEST_TEXT = 200;
const KEY = /^[A-Za-z_]\w{0,39}$/;
const RESERVED = new Set(
  'and break do else elseif end false for function if in local nil not or repeat return then true until while'.split(
    ' ',
  ),
);

/**
 * The line in front of a Roblox recipe that holds the AI's settings. Only settings that the recipe
 * declares get in, each as a plain value of its type.
 */
export function overridesLua({ config }: Recipe, settings: object): string {
  const items = given(config, settings).flatMap(({ name, literal }) =>
    literal === undefined ? [] : `${name} = ${literal}`,
  );
  return `local OVERRIDES = {${items.join(', ')}}`;
}

/** The settings that did not get in as they were given, each with what is there instead. */
export function notTaken({ config }: Recipe, settings: object): string[] {
  return given(config, settings)
    .filter(({ value, type, literal }) =>
      type === 'boolean' ? literal !== String(value) : literal === undefined,
    )
    .map(({ name, type, def, desc, literal }) => `${name} = ${literal ?? def} (${type}) ${desc}`);
}

/** The recipe's settings that were given, as Luau writes them; without a `literal` the default stays. */
function given(config: RecipeConfig[], settings: object) {
  return config
    .filter(({ name }) => Object.hasOwn(settings, name))
    .map((setting) => {
      const value = (settings as Record<string, unknown>)[setting.name];
      const literal = luaValue(settingOf(value, setting.type), setting.type);
      return { ...setting, value, literal: literal === 'nil' ? undefined : literal };
    });
}

/** The setting as its declared type; undefined when it cannot be one. */
function settingOf(value: unknown, type: string): unknown {
  if (value === null) return undefined;
  if (type === 'number') return toNumber(value);
  if (type === 'boolean') return value === true || value === 'true';
  // Only ASCII gets in, and a name of blanks would say nothing to a player. To leave it empty is a choice.
  if (type === 'string')
    return typeof value !== 'object' && /^$|[!-~]/.test(`${value}`) ? `${value}` : undefined;
  if (type === 'table') return typeof value === 'object' ? value : undefined;
  return value;
}

/** A value as Luau writes it; undefined when it has no such form. */
export function luaValue(value: unknown, type?: string, depth = 0): string | undefined {
  if (depth > DEEPEST) return 'nil';
  if (type === 'Vector3') return vector(value);
  if (type === 'Color3') return color(value);
  if (typeof value === 'number') return Number.isFinite(value) ? numberText(value) : 'nil';
  if (typeof value === 'boolean') return String(value);
  if (typeof value === 'string') return luaStr(value);
  if (typeof value !== 'object' || value === null) return undefined;

  const inside = (item: unknown) => luaValue(item, undefined, depth + 1);
  const items = Array.isArray(value)
    ? value.slice(0, MOST_ITEMS).map(inside)
    : Object.entries(value)
        .slice(0, MOST_ITEMS)
        .filter(([key]) => KEY.test(key))
        .map(([key, item]) => {
          const literal = inside(item);
          const name = RESERVED.has(key) ? `["${key}"]` : key;
          return literal === undefined ? undefined : `${name} = ${literal}`;
        });
  return `{${items.filter((item) => item !== undefined).join(', ')}}`;
}

function vector(value: unknown): string | undefined {
  const { x, y, z } = Object(value);
  const numbers = threeNumbers(Array.isArray(value) ? value : [x, y, z]);
  return numbers && `Vector3.new(${numbers.map(numberText).join(', ')})`;
}

function color(value: unknown): string | undefined {
  const [, hex] = (typeof value === 'string' && /^#?([0-9a-f]{6})$/i.exec(value.trim())) || [];
  const parts = hex ? hex.match(/../g)!.map((pair) => Number.parseInt(pair, 16)) : value;
  const numbers = Array.isArray(parts) ? threeNumbers(parts) : undefined;
  const clamped = numbers?.map((part) => Math.min(255, Math.max(0, Math.round(part))));
  return clamped && `Color3.fromRGB(${clamped.join(', ')})`;
}

function threeNumbers(values: unknown[]): number[] | undefined {
  const numbers = values.map(toNumber);
  return numbers.length === 3 && numbers.every(Number.isFinite) ? numbers : undefined;
}

/** Not a number for whatever is neither one nor the text of one: null is no 0. */
function toNumber(value: unknown): number {
  const isText = typeof value === 'string' && value.trim() !== '';
  return typeof value === 'number' || isText ? Number(value) : Number.NaN;
}

function numberText(value: number): string {
  return String(Number(value.toFixed(3)));
}

/** One line of printable ASCII. It is cut before it is escaped, so an escape is never cut in two. */
function luaStr(text: string): string {
  const plain = text
    .replace(/[\r\n]+/g, ' ')
    .replace(/[^ -~]/g, '')
    .slice(0, LONGEST_TEXT);
  return `"${plain.replace(/[\\"]/g, '\\$&')}"`;
}
