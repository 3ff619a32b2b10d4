import type { JsonSchema } from '../tool-connection';

/** Arguments that the Studio connection fills by itself; the AI never sees them. */
const FILLED_BY_US = ['studio_id', 'capture_id'];

/** A tool's input schema as the AI may see it. */
export function aiSchema(schema: JsonSchema): JsonSchema {
  const { properties, required } = schema;
  if (!properties || !FILLED_BY_US.some((name) => name in properties)) return schema;
  return {
    ...schema,
    properties: Object.fromEntries(
      Object.entries(properties).filter(([name]) => !FILLED_BY_US.includes(name)),
    ),
    ...(required && { required: required.filter((name) => !FILLED_BY_US.includes(name)) }),
  };
}
