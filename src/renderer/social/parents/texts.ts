import type { ReplyOf } from '../../../common/server-reply';

/** This page also stands alone, where nobody speaks of friends. */
export function errText(reply: ReplyOf): string {
  if (!reply.ok && reply.j?.error) return reply.j.error;
  return reply.status === 0 ? 'No connection. Try again.' : 'Something went wrong. Try again.';
}

/** How long something took. */
export function dur(seconds: number | undefined): string {
  const whole = Math.round(seconds ?? 0);
  if (whole < 60) return whole > 0 ? 'under 1 min' : '0 min';
  const minutes = Math.round(whole / 60);
  return minutes < 60 ? `${minutes} min` : `${Math.floor(minutes / 60)} h ${minutes % 60} min`;
}

/** How long ago something was. */
export function ago(at: number, now = Date.now()): string {
  const seconds = Math.max(0, (now - at) / 1000);
  if (seconds < 90) return 'just now';
  if (seconds < 5400) return `${Math.round(seconds / 60)} min ago`;
  if (seconds < 129_600) return `${Math.round(seconds / 3600)} h ago`;
  return `${Math.round(seconds / 86_400)} days ago`;
}
