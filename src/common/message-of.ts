/** The same for every file that does not fit, whoever writes it. */
export const DISK_FULL = 'The disk is full. Make some room, then try again.';
const FULL_CODES = ['ENOSPC', 'EDQUOT'];
const FORBIDDEN_CODES = ['EACCES', 'EPERM', 'EROFS'];

/** What is to be told of something that was thrown; nothing makes sure that it is an `Error`. */
export function messageOf(error: unknown): string {
  if (!(error instanceof Error)) return String(error);
  const { code, path, syscall } = error as unknown as Record<string, unknown>;
  if (FULL_CODES.includes(String(code))) return DISK_FULL;
  if (code === 'ENOENT' && syscall === 'mkdir') return goneFolder(String(path));
  const folder = forbiddenFolder(error);
  return folder === null ? error.message : `The folder “${folder}” may not be written.`;
}

/** Of a folder that cannot even be made, since nothing is left of what it lay in. */
export function goneFolder(path: string): string {
  return `The folder “${path}” is not there. If it is on a stick or another drive, plug that in and try again.`;
}

/** The folder in which the system did not let a file be written; null when something else was thrown. */
export function forbiddenFolder(error: unknown): string | null {
  const { code, path, syscall } = Object(error) as Record<string, unknown>;
  const isFile = typeof path === 'string' && !String(syscall).startsWith('spawn');
  return isFile && FORBIDDEN_CODES.includes(String(code))
    ? path.replace(/[\\/][^\\/]*$/, '')
    : null;
}
