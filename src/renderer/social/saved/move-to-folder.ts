/*
 * Offers the folders as a list of choices and sends the picked one to the server for a single
 * saved item. The folders come from the shared panel state and are fetched when that holds null.
 * “New folder” goes through the name dialog first and then continues with the same move.
 */
import type { SavedKind } from '../../../common/social/saved';
import { h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';
import { folderNameDlg } from './folders';

/**
 * Puts a saved post or game into a folder, or takes it out of the one where it is. `moved` is told where it
 * went, for a record that stays on screen.
 */
export async function moveDlg(
  panel: Panel,
  kind: SavedKind,
  id: string | number,
  current: number | null = null,
  moved?: (folder: number | null) => void,
): Promise<void> {
  const { state } = panel;
  // A failed load gives an empty list, so the dialog still opens and offers a new folder.
  if (!state.folders) {
    const reply = await panel.call('/social/saved/folders');
    state.folders = reply.ok ? reply.j.folders : [];
  }

  async function move(folder: number | null): Promise<void> {
    // The dialog goes before the request, so success and failure are both told by a flash.
    closeLayer(panel);
    const body = { kind, id: String(id), folder };
    const reply = await panel.call('/social/save/move', { method: 'POST', body });
    if (!reply.ok) {
      flash(panel, errText(reply), 'vs-err');
      return;
    }
    moved?.(folder);
    if (panel.shows('saved')) await panel.render();
    flash(panel, reply.j.text);
  }

  const intoNew = () =>
    folderNameDlg(panel, null, (made) => {
      // The list in the state was loaded before this folder existed; null makes the next user of
      // it load again.
      state.folders = null;
      return move(made.id);
    });
  const choice = (text: string, press: () => unknown, isOn = false) =>
    h('button', {
      type: 'button',
      class: 'vs-choice',
      'aria-pressed': isOn && 'true',
      text: isOn ? `✔ ${text}` : text,
      on: { click: press },
    });
  dialog(
    panel,
    'Put in a folder',
    h(
      'div',
      { class: 'vs-postmenu' },
      state.folders.map((folder) =>
        choice(`📁 ${folder.name}`, () => move(folder.id), folder.id === current),
      ),
      current !== null && choice('No folder', () => move(null)),
      choice('+ New folder', intoNew),
      h('button', { type: 'button', text: 'Cancel', on: { click: () => closeLayer(panel) } }),
    ),
  );
}
