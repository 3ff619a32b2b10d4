/** The build list's panel and its progress in `batchBubble`. */
export function startBuildList(): void {}
