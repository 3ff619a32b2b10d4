import type { PermissionRequest } from '../desktop';

const PLAYERS_MAY = new Set(['fullscreen', 'mediaKeySystem']);

/** Answers for the player, who is never asked: calls need the camera, video players the full screen. */
export function pagePermitted({ permission, url, ownPage }: PermissionRequest): boolean {
  if (permission === 'media') return ownPage && url.startsWith('file:');
  return ownPage || PLAYERS_MAY.has(permission);
}
