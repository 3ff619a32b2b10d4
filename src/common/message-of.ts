/** The same for every file that does not fit, whoever writes it. */
export const DISK_FULL = 'The disk is full. Make some room, then try again.';
const FULL_CODES = ['ENOSPC', 'EDQUOT'];

/** What is to be told of something that was thrown; nothing makes sure that it is an `Error`. */
export function messageOf(error: unknown): string {
  if (!(error instanceof Error)) return String(error);
  return 'code' in error && FULL_CODES.includes(String(error.code)) ? DISK_FULL : error.message;
}
