/**
 * One figure of `npm run bench`, printed as a line of its own, beside the aim when there is one. Its name
 * says what it belongs to first: "Undo, a step for 3 of 2,000 files". Every `*.bench.ts` exports a
 * function that gets this.
 */
export type Report = (name: string, value: number, unit: string, aim?: string) => void;

/** The median time of `run` in milliseconds. */
export async function medianMs(times: number, run: () => unknown): Promise<number> {
  const taken: number[] = [];
  for (let i = 0; i < times; i++) {
    const start = performance.now();
    await run();
    taken.push(performance.now() - start);
  }
  return median(taken);
}

export function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;
}
