import { byId } from '../elements';
import { startNewBaseplate } from './new-baseplate';
import { startProps } from './props';
import { startTemplates } from './templates';

/** As a press on their closed shelf does. */
export function openTemplates(): void {
  const head = byId('tplHead');
  if (head.ariaExpanded !== 'true') head.click();
  head.scrollIntoView({ block: 'nearest' });
}

/** What a game can begin with, or be given, in one press. */
export function startShelves(): void {
  const begin = startTemplates();
  startProps();
  startNewBaseplate(begin);
}
