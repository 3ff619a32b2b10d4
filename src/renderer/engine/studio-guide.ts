/** Helps to get Roblox Studio ready for a Build. True once it is, false when the player gave up. */
export async function openStudioGuide(): Promise<boolean> {
  return false;
}
