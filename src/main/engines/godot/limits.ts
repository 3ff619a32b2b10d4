/** How long Godot may take, and how much of what it writes is kept and reported. */
export const LIMITS = {
  /** Characters of a run's output kept from its start and from its end. */
  headBytes: 200 * 1024,
  tailBytes: 100 * 1024,

  importMs: 180_000,
  checkMs: 60_000,
  runMs: 60_000,
  shotMs: 60_000,

  /** A report goes to the AI, so it is kept short; `run_game` has a scene tree to tell. */
  reportChars: 6000,
  runReportChars: 7800,
  /** The names of files that do not load. */
  notLoadedChars: 1500,
  /** Lines of each kind of issue. */
  maxIssues: 25,
  maxPrints: 30,
  treeLines: 160,
} as const;
