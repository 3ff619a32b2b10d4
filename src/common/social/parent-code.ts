const LENGTH = 10;

/** The code that links a parent, as it was typed, or in the link that was copied whole. */
export function cleanCode(given: unknown): string {
  return String(given ?? '')
    .toLowerCase()
    .replace(/^.*[?&]parent=/s, '')
    .replace(/[^a-z0-9]/g, '')
    .slice(0, LENGTH);
}

export const isWholeCode = (code: string) => code.length === LENGTH;

/** As people read it out. */
export const showCode = (code: string) => `${code.slice(0, 5)}-${code.slice(5)}`;
