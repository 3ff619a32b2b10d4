/** What the AI remembers about the open game. */
export function startMemoryPanel(): void {}
