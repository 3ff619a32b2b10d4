import { messageOf } from '../../common/message-of';

const REASONS: Record<string, string> = {
  EACCES: 'the folder may not be written. Pick another folder in Settings.',
  EPERM: 'the folder may not be written. Pick another folder in Settings.',
  EROFS: 'the folder may not be written. Pick another folder in Settings.',
};

/** Why a games folder does not work, in words for the player where the system has only a code. */
export function folderTrouble(error: unknown): string {
  const { code = '' } = error as NodeJS.ErrnoException;
  return REASONS[code] ?? messageOf(error);
}
