import { createDialog } from '../dialogs';
import { byId, h } from '../elements';
import { EDITOR_HINT } from './card-actions';
import { refresh, startGameBar } from './game-bar';
import { list, listTools, load, message, pick, startList } from './list';
import { MAX, renameForm } from './rename-form';

const close = h('button', { id: 'mgClose', type: 'button', text: 'Close' });
const dialog = createDialog(
  'mgPanel',
  '📂 My games',
  [
    h('p', {
      class: 'note',
      text: 'All your games, from this PC and your phone. New games show up here right away and are saved to your account after each Build.',
    }),
    listTools,
    message,
    list,
    close,
  ],
  {
    wide: true,
    keys: {
      Escape: () => {
        // A name that is being typed goes first, and the window stays.
        const form = document.activeElement?.closest('.nameBox');
        if (form) form.querySelector<HTMLButtonElement>('.cancel')!.click();
        else dialog.close();
      },
    },
  },
);
close.onclick = dialog.close;

/** The window with all games of the player. */
function open(): void {
  message.textContent = '';
  message.className = 'result';
  dialog.open();
  void load();
}

/** For whatever else shows, names or picks games. */
export const BvlMyGames = { open };
export const BvlMyList = { load, pick, EDITOR_HINT };
export const BvlRename = { form: renameForm, refresh, MAX };

export function startGames(): void {
  const button = h('button', { id: 'myGamesBtn', type: 'button', text: '📂 My games' });
  button.onclick = open;
  byId('newGame').after(button);
  startList(() => dialog.isOpen, dialog.close);
  startGameBar();
}
