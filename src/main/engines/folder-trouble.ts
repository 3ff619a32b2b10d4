import { forbiddenFolder, messageOf } from '../../common/message-of';

/** Why a games folder does not work, in words for the player where the system has only a code. */
export function folderTrouble(error: unknown): string {
  const advice = forbiddenFolder(error) === null ? '' : ' Pick another folder in Settings.';
  return messageOf(error) + advice;
}
