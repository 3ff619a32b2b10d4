import { isRecord } from '../../../common/record';
import type { JsonSchema } from '../../engines';
import { CallError } from '../kit-error';

/** One value of a description: as the AI is told of it, and as it is read. */
export interface Field<T> {
  schema: JsonSchema;
  /** The value to work with; raises what is wrong with it. */
  read(value: unknown): T;
}

type Fields = Record<string, Field<unknown>>;
export type ReadOf<F extends Fields> = {
  [Key in keyof F]: F[Key] extends Field<infer T> ? T : never;
};

export function number(minimum: number, maximum: number): Field<number> {
  return {
    schema: { type: 'number', minimum, maximum },
    read(value) {
      if (typeof value === 'number' && value >= minimum && value <= maximum) return value;
      throw new CallError('Model value outside supported range');
    },
  };
}

export function integer(minimum: number, maximum: number): Field<number> {
  const inRange = number(minimum, maximum);
  return {
    schema: { type: 'integer', minimum, maximum },
    read(value) {
      if (Number.isInteger(inRange.read(value))) return value as number;
      throw new CallError('Expected an integer geometry setting');
    },
  };
}

/** The place of something in a list of at most `count`. That it is there, only the whole can tell. */
export function index(count: number, refusal: string): Field<number> {
  const place = integer(0, count - 1);
  return { ...place, read: (value) => orElse(refusal, () => place.read(value)) };
}

export function vector(minimum: number, maximum: number, count = 3): Field<number[]> {
  return list(number(minimum, maximum), [count, count], 'Invalid model vector');
}

export function choice<T extends string>(options: readonly T[], refusal: string): Field<T> {
  return {
    schema: { type: 'string', enum: [...options] },
    read(value) {
      const option = options.find((each) => each === value);
      if (option === undefined) throw new CallError(refusal);
      return option;
    },
  };
}

export function list<T>(
  entry: Field<T>,
  [minItems, maxItems]: [number, number],
  refusal: string,
): Field<T[]> {
  return {
    schema: { type: 'array', minItems, maxItems, items: entry.schema },
    read(value) {
      if (Array.isArray(value) && value.length >= minItems && value.length <= maxItems) {
        return value.map(entry.read);
      }
      throw new CallError(refusal);
    },
  };
}

/** Of models, materials and parts. */
export const name: Field<string> = {
  schema: { type: 'string', maxLength: 60 },
  read(value) {
    if (
      typeof value === 'string' &&
      value.trim() &&
      value.length <= 60 &&
      !/[\u0000-\u001f]/.test(value)
    ) {
      return value.trim();
    }
    throw new CallError('Invalid model name');
  },
};

/** Of a catalog asset. Whether it was fetched is looked at when the model is made. */
export const assetId: Field<string> = {
  schema: { type: 'string', maxLength: 240 },
  read(value) {
    if (typeof value === 'string' && value && value.length <= 240) return value;
    throw new CallError('Invalid KIT asset ID');
  },
};

/** A record of these fields and no other. */
export function record<F extends Fields>(
  fields: F,
  required: (keyof F & string)[] = [],
): Field<ReadOf<F>> {
  return {
    schema: {
      type: 'object',
      additionalProperties: false,
      required,
      properties: Object.fromEntries(
        Object.entries(fields).map(([key, field]) => [key, field.schema]),
      ),
    },
    read: (value) => readFields(fields, onlyFields(value, fields)),
  };
}

export function onlyFields(value: unknown, fields: object): Record<string, unknown> {
  const isKnown = (key: string) => Object.hasOwn(fields, key);
  if (isRecord(value) && Object.keys(value).every(isKnown)) return value;
  throw new CallError('Unsupported model fields');
}

export function readFields<F extends Fields>(fields: F, value: Record<string, unknown>): ReadOf<F> {
  const read = Object.entries(fields).map(([key, field]) => [key, field.read(value[key])]);
  return Object.fromEntries(read.filter(([, given]) => given !== undefined));
}

export function described<T>(field: Field<T>, description: string): Field<T> {
  return { ...field, schema: { ...field.schema, description } };
}

/** May be left out, and then is this. */
export function or<T>(field: Field<T>, otherwise: T): Field<T> {
  const read = (value: unknown) => field.read(value === undefined ? otherwise : value);
  return { ...field, read };
}

/** May be left out, and then stays so. */
export function maybe<T>(field: Field<T>): Field<T | undefined> {
  return { ...field, read: (value) => (value === undefined ? undefined : field.read(value)) };
}

function orElse<T>(refusal: string, read: () => T): T {
  try {
    return read();
  } catch {
    throw new CallError(refusal);
  }
}
