import { startNewBaseplate } from './new-baseplate';
import { startProps } from './props';
import { startTemplates } from './templates';

/** What a game can begin with, or be given, in one press. */
export function startShelves(): void {
  startTemplates();
  startProps();
  startNewBaseplate();
}
