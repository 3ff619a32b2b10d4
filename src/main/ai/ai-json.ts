/**
 * JSON for the AI. A text cut in the middle of an emoji keeps half of it, and strict providers refuse
 * every request of a conversation that holds one.
 */
export function aiJson(value: unknown): string {
  return JSON.stringify(value, (_, part) =>
    typeof part === 'string' ? part.replace(/\p{Surrogate}/gu, '\ufffd') : part,
  );
}
