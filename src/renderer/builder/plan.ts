/** A short plan before a big Build. */
export function startPlan(): void {}
