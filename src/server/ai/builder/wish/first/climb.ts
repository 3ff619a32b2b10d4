import type { Settings } from '../../settings';

const RISES = /\b(?:ris(?:e|es|ing)|flood\w*|tsunami|gets? higher|(?:comes?|coming) up)\b/;
const UP = /\b(?:climb\w*|to the top|only up|tower)\b/;
const CLIMBED: [string, RegExp][] = [
  ['beanstalk', /\bbeanstalks?\b/],
  ['tree', /\btrees?\b/],
  ['mountain', /\b(?:mountains?|hills?|cliffs?|volcano|everest|rocks?)\b/],
];

/** A jump game leads up where one climbs, or flees from what rises. */
export function climb(settings: Settings, wish: string): void {
  const text = wish.toLowerCase();
  const rises = RISES.test(text);
  if (settings.DANGER.shape || !(rises || UP.test(text))) return;
  if (rises) settings.DANGER = { ...settings.DANGER, rises };
  settings.CLIMB = CLIMBED.find(([, words]) => words.test(text))?.[0] ?? 'tower';
  settings.LENGTH = Math.max(settings.LENGTH, 24);
}
