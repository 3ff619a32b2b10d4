import type { Panel } from '../panel';
import { flash } from './notes';

/** Opens a page outside, and says so when its host could not. */
export async function openPage(panel: Panel, address: string): Promise<void> {
  const opened = await panel.options.open?.(address);
  if (opened === false) flash(panel, 'Could not open that page.', 'vs-err');
}
