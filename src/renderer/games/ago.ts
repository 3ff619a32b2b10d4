const MINUTE = 60_000;

/** How long ago something was, in a child's words; the day, when it is longer than one. */
export function ago(time: number, now = Date.now()): string {
  if (!time) return '';
  const minutes = Math.round((now - time) / MINUTE);
  if (minutes < 1) return 'just now';
  if (minutes < 60) return `${minutes} min ago`;
  if (minutes < 1440) return `${Math.round(minutes / 60)} h ago`;
  return new Date(time).toLocaleDateString();
}
