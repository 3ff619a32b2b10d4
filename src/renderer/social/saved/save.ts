import type { SavedKind } from '../../../common/social/saved';
import { button } from '../../elements';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';

/** Keeps a post or game for later, or takes it off again; the reply says how it is now. */
export function saveIt(panel: Panel, kind: SavedKind, id: string | number, on: boolean) {
  return panel.call('/social/save', { method: 'POST', body: { kind, id, on } });
}

/** Puts somebody else's game on the list of what to play later, or takes it off. */
export function laterBtn(panel: Panel, game: { id: string; saved?: boolean }): HTMLButtonElement {
  const toggle = button('', press, 'vs-sm vs-later');
  function draw(): void {
    const isSaved = game.saved === true;
    toggle.textContent = isSaved ? '✔ Play later' : '🕒 Play later';
    toggle.title = isSaved ? 'Take off Play later' : 'Play later';
    toggle.ariaPressed = String(isSaved);
  }
  async function press(): Promise<void> {
    const reply = await saveIt(panel, 'game', game.id, !game.saved);
    if (!reply.ok) {
      flash(panel, errText(reply), 'vs-err');
      return;
    }
    game.saved = reply.j.saved;
    draw();
    if (!game.saved && panel.shows('saved')) await panel.render();
  }
  draw();
  return toggle;
}
