/*
 * Draws the chips that pick a folder of saved things, and runs the dialogs that make, rename and
 * delete one. The picked folder lives in `panel.state.savedFolder`: a press on a chip writes it
 * there and renders the panel, which is how the list follows. Changes to the folders themselves go
 * to the server first, and the state is touched after a good reply. The name dialog serves both
 * making and renaming, and a caller can pass its own next step to run once the folder is there.
 */
import { FOLDER_CHARS, type SavedFolder } from '../../../common/social/saved';
import { button, h } from '../../elements';
import { closeLayer, confirmDo, dialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';

/** Chooses a folder of the list that shows, and makes and changes folders. */
export function folderChips(panel: Panel, folders: SavedFolder[]): HTMLElement {
  const { state } = panel;
  // An id that is not in the list finds nothing; then “All” is the selected chip and there is no ⋯
  // button.
  const current = folders.find(({ id }) => id === state.savedFolder);
  const tab = (text: string, id: number | null) =>
    h('button', {
      type: 'button',
      role: 'tab',
      class: 'vs-chip',
      text,
      'aria-selected': String(id === (current?.id ?? null)),
      on: { click: () => choose(panel, id) },
    });
  // The number follows the kind on show: a folder with 3 posts and 1 game reads “· 3” among posts
  // and “· 1” among games.
  const count = ({ posts, games }: SavedFolder) => (state.savedKind === 'game' ? games : posts);
  const make = button('+ New folder', () => folderNameDlg(panel), 'vs-chip vs-ghost');
  const more = current && button('⋯', () => folderMenu(panel, current), 'vs-chip vs-ghost');
  if (more) more.ariaLabel = `Rename or delete ${current.name}`;
  return h(
    'div',
    { class: 'vs-chips vs-folders' },
    h(
      'div',
      { class: 'vs-chips', role: 'tablist', 'aria-label': 'Folders' },
      tab('All', null),
      folders.map((folder) => tab(`📁 ${folder.name} · ${count(folder)}`, folder.id)),
    ),
    make,
    more,
  );
}

function choose(panel: Panel, id: number | null): Promise<void> {
  panel.state.savedFolder = id;
  return panel.render();
}

/** Asks how a folder is called. Without `after` a new one opens. */
export function folderNameDlg(
  panel: Panel,
  folder?: SavedFolder | null,
  after?: (folder: SavedFolder) => unknown,
): void {
  const field = h('input', {
    type: 'text',
    maxlength: FOLDER_CHARS,
    'aria-label': 'Folder name',
    placeholder: 'Folder name',
  });
  field.value = folder?.name ?? '';
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const save = button(folder ? 'Rename' : 'Make folder', send, 'vs-gold');
  // Enter works like a press of the button. While an input method is still composing, Enter only
  // accepts the characters, so it must not send a half-written name.
  field.onkeydown = (event) => {
    if (event.key !== 'Enter' || event.isComposing) return;
    event.preventDefault();
    save.click();
  };

  async function send(): Promise<void> {
    const place = '/social/saved/folders';
    const path = folder ? (`${place}/${folder.id}` as const) : place;
    const name = field.value.trim();
    // For a new folder the callback seeks an empty folder with the trimmed name and gives it back
    // in the shape of a reply. For a rename it gives null.
    const reply = await sendOnce(panel, path, { name }, place, ({ folders }) => {
      // An older one of that name has something in it, or is as good.
      const made = folders?.find((each) => each.name === name && !each.posts && !each.games);
      return !folder && made ? { folder: made, text: `“${name}” is ready.` } : null;
    });
    // The dialog stays open with the typed name, so the player can change it and send again.
    if (!reply.ok) {
      problem.textContent = errText(reply);
      return;
    }
    // Another dialog may stand there by now.
    if (box.isConnected) closeLayer(panel);
    const made = reply.j.folder;
    // With `after` the caller takes over: the picked folder, the render and the message are left
    // to it.
    if (after) {
      await after(made);
      return;
    }
    // Set before the render, so the new folder is the one that opens. A rename leaves the choice
    // alone.
    if (!folder) panel.state.savedFolder = made.id;
    await panel.render();
    flash(panel, reply.j.text);
  }

  // `send` reads `box` only after a press, when this assignment has long been made.
  const box = dialog(
    panel,
    folder ? 'Rename folder' : 'New folder',
    field,
    h('p', { class: 'vs-hint', text: 'Only you can see your folders.' }),
    problem,
    h(
      'div',
      { class: 'vs-row vs-end' },
      button('Cancel', () => closeLayer(panel)),
      save,
    ),
  );
  field.focus();
}

export function folderMenu(panel: Panel, folder: SavedFolder): void {
  dialog(
    panel,
    `📁 ${folder.name}`,
    h(
      'div',
      { class: 'vs-postmenu' },
      button('✏️ Rename', () => folderNameDlg(panel, folder), 'vs-choice'),
      button('🗑️ Delete folder', () => askDelete(panel, folder), 'vs-choice'),
      button('Cancel', () => closeLayer(panel)),
    ),
  );
}

function askDelete(panel: Panel, { id, name }: SavedFolder): void {
  confirmDo(
    panel,
    `Delete “${name}”?`,
    'Only the folder goes. Everything in it stays in Saved.',
    'Delete folder',
    async () => {
      const reply = await panel.call(`/social/saved/folders/${id}`, { method: 'DELETE' });
      if (!reply.ok) {
        flash(panel, errText(reply), 'vs-err');
        return;
      }
      // Cleared before the render, which would otherwise ask for the folder that has just gone.
      panel.state.savedFolder = null;
      await panel.render();
      flash(panel, reply.j.text);
    },
  );
}
