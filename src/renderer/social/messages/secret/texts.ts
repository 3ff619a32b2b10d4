import type { SecretTime } from '../../../../common/social/secret';

export const TTL_TEXT: Record<SecretTime, string> = {
  seen: 'after they’re seen',
  '1h': '1 hour after sending',
  '24h': '24 hours after sending',
  '7d': '7 days after sending',
};

/** What one chooses from: title and line. */
export const TTL_PICK: [SecretTime, title: string, line: string][] = [
  ['seen', '👀 After they’re seen', 'About a minute after your friend opens them'],
  ['1h', '⏱ 1 hour', 'After sending'],
  ['24h', '🌙 24 hours', 'After sending'],
  ['7d', '📅 7 days', 'After sending'],
];

/** In the head of a chat. */
export const TTL_HEAD: Record<SecretTime, string> = {
  seen: 'gone after seen',
  '1h': 'gone in 1h',
  '24h': 'gone in 24h',
  '7d': 'gone in 7 days',
};

/** How long a message stays, rounded as people say it. */
export function leftText(ms: number): string {
  const seconds = Math.max(0, Math.round(ms / 1000));
  if (seconds < 60) return `${seconds}s`;
  if (seconds < 3600) return `${Math.ceil(seconds / 60)}m`;
  if (seconds < 86_400) return `${Math.round(seconds / 3600)}h`;
  return `${Math.round(seconds / 86_400)}d`;
}
