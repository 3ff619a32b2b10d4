import { existsSync, realpathSync } from 'node:fs';
import { basename } from 'node:path';
import { forbiddenFolder, goneFolder, messageOf } from '../../common/message-of';
import { gameAround } from './holds-game';

/** Why a games folder does not work, in words for the player where the system has only a code. */
export function folderTrouble(error: unknown): string {
  const forbidden = forbiddenFolder(error);
  if (forbidden === null) return messageOf(error);
  const { syscall, path } = error as NodeJS.ErrnoException;
  // Of a stick that was pulled out only the place is left where drives appear, and nobody may write there.
  if (syscall === 'mkdir' && !existsSync(forbidden)) return goneFolder(path!);
  return `${messageOf(error)} Pick another folder in Settings.`;
}

/** What to say of a folder with scripts of somebody's game, but without its project. */
export function noGameHere(folder: string): string {
  const game = gameAround(realpathSync.native(folder));
  return game
    ? onlyPartOf(game)
    : 'This folder has Godot scripts in it, but no game. Press New project, or pick the folder of your game in Settings.';
}

export function onlyPartOf(game: string): string {
  return `This folder is only a part of a game. In Settings, pick the folder “${basename(game)}”.`;
}
