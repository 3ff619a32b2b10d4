/** What is to be told of something that was thrown; nothing makes sure that it is an `Error`. */
export function messageOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}
