import { idIn, projectMetaFile, readMeta, robloxListing } from './publish/publish-records';

/** The published game that a folder's game is; null when it was never published from here. */
export function publishedId(root: string | null): string | null {
  return root && idIn(readMeta(projectMetaFile(root)));
}

/** The published game that the Roblox place with this key is. */
export function listedRobloxId(userData: string, place: string | undefined): string | null {
  return idIn(robloxListing(userData, place));
}
