import { cut } from '../../../common/cut';
import { settingsLine } from '../../../common/games/game-settings';
import { MAIN, titleOf } from './clean-page';

interface WebDigestOptions {
  name?: string;
  files: Record<string, string>;
  /** What is remembered about the game. */
  memory?: { summary?: string; history?: { k: string; u: string }[] } | null;
}

/** The note that tells Chat which web game is open; empty without a page. */
export function webDigest({ name, files, memory }: WebDigestOptions): string {
  const page = files[MAIN];
  if (typeof page !== 'string') return '';
  const title = cut(name || titleOf(page) || 'My web game', 60);
  const lines = [
    `[Open game: "${title}" (Web game: one index.html, HTML + JavaScript). The user is CONTINUING this game. Every idea and every "Build prompt:" must be a change to THIS game, never a new game and never a rewrite.]`,
  ];
  if (memory?.summary) lines.push(`What it is: ${cut(memory.summary, 300)}`);
  const settings = settingsLine(page);
  if (settings) lines.push(settings);

  const names = Object.keys(files).filter((file) => !file.startsWith('.'));
  const kind = /<canvas\b/i.test(page) ? ', canvas game' : '';
  const size = Math.round(page.length / 1000);
  lines.push(`Files: ${names.slice(0, 20).join(', ')} (${MAIN} ${size} KB${kind})`);

  const functions = [...page.matchAll(/\bfunction\s+([\w$]+)\s*\(/g)].map((found) => found[1]);
  if (functions.length > 0) lines.push(`Functions: ${functions.slice(0, 14).join(', ')}`);

  const builds = (memory?.history ?? []).filter((turn) => turn.k !== 'chat').slice(-3);
  if (builds.length > 0) {
    lines.push('Recent Builds:', ...builds.map((turn) => `- "${cut(turn.u, 110)}"`));
  }
  return cut(lines.join('\n'), 2000 + settings.length);
}
