import { cut } from '../cut';
import { DEFAULT_SITE_URL } from '../sites';
import type { BatchView } from './list';

export function bubbleText(view: BatchView | null): string {
  if (!view) return '';
  if (view.finished) {
    const built = view.items.filter((item) => item.status === 'done').length;
    const end = view.cancelled ? ' (cancelled)' : '';
    return `Build list finished: ${built} of ${view.total} built${end}.`;
  }
  const item = view.items[view.current];
  const position = item ? item.n : Math.min(view.done + 1, view.total);
  const paused = view.paused ? ' · Paused (after this one)' : '';
  const running = item ? ` · ${item.fast ? '⚡ ' : ''}${cut(item.text, 60)}` : '';
  return `Build list: ${position} of ${view.total}${paused}${running}`;
}

/** Whole percent. */
export function progress(view: Pick<BatchView, 'done' | 'total'> | null): number {
  return view?.total ? Math.round((view.done / view.total) * 100) : 0;
}

export function toastText(event: {
  kind?: string;
  ok?: number | boolean;
  total?: number;
  label?: string;
}): string {
  if (event.kind === 'list') {
    return `Build list finished: ${Number(event.ok ?? 0)} of ${event.total ?? 0} built.`;
  }
  return `Build finished${event.label ? `: ${cut(event.label, 60).replace(/[\s.!?]+$/, '')}` : ''}.`;
}

export function shareText(name: string, siteUrl?: string): string {
  const title = cut(name.replace(/[\r\n]+/g, ' ').trim(), 60);
  const game = title ? `"${title}"` : 'a game';
  const site = (siteUrl || DEFAULT_SITE_URL).replace(/\/$/, '');
  return `I just built ${game} with Vellumo! 🎮 Make your own game just by typing: ${site}/Vellumo`;
}
