/** One figure of `npm run bench`: printed as a line of its own, beside the aim when there is one. */
export type Report = (name: string, value: number, unit: string, aim?: string) => void;

/** What every `*.bench.ts` in this folder exports by default. */
export type Bench = (report: Report) => Promise<void>;

/** The median time of `run` in milliseconds. */
export async function medianMs(times: number, run: () => unknown): Promise<number> {
  const taken: number[] = [];
  for (let i = 0; i < times; i++) {
    const start = performance.now();
    await run();
    taken.push(performance.now() - start);
  }
  return taken.sort((a, b) => a - b)[Math.floor(times / 2)]!;
}
