import { idIn, projectMetaFile, readMeta, robloxStoreFile } from './publish/publish-records';

/** The published game that a folder's game is; null when it was never published from here. */
export function publishedId(root: string | null): string | null {
  return root && idIn(readMeta(projectMetaFile(root)));
}

/** The Roblox game that was listed last. */
export function listedRobloxId(userData: string): string | null {
  const listings = readMeta(robloxStoreFile(userData));
  return idIn(listings?.[String(listings.last)]);
}
