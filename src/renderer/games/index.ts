import { creditLine } from '../../common/games/my-games';
import { bvl } from '../bridge';
import { createDialog } from '../dialogs';
import { byId, h } from '../elements';
import { onAccountChange } from '../state';
import { markMyGames, showBuild } from '../tabs';
import { announce } from '../toast';
import { EDITOR_HINT } from './card-actions';
import { BvlEarn } from './earn';
import { startGameBar } from './game-bar';
import { earningsDialog, startGameServices } from './hosted';
import { createList, type RobloxGames } from './list';
import { onlineHalf } from './online';
import { BvlPlayServices } from './play-services';
import { startPublishing } from './publish';
import { watchFeed } from './remix-feed';
import { switchButton } from './remix-switch';
import { MAX, renameForm } from './rename-form';

/** Building on what others have made. */
export const BvlRemix = { watchFeed, switchButton, creditLine };

/** The last run may have been killed in the middle of something. */
async function tellLeftUndone(): Promise<void> {
  for (const text of (await bvl.myGamesLeftUndone().catch(() => null)) ?? []) announce(text, 'st');
}

/** The window with all games of the player, and the bar that names the open one. */
export function startGames(robloxGames: RobloxGames) {
  const refresh = startGameBar();
  const list = createList({
    isOpen: () => dialog.isOpen,
    close: () => {
      dialog.close();
      showBuild(false);
    },
    renamed: refresh,
    showOnline: () => online.element.scrollIntoView(),
    refreshed: () => void online.load(),
    robloxGames,
  });
  const online = onlineHalf(earningsDialog(() => void online.load()));
  const close = h('button', { id: 'mgClose', type: 'button', text: 'Close' });
  const dialog = createDialog(
    'mgPanel',
    '📂 My games',
    [
      h('p', {
        class: 'note',
        text: 'All your games, from this PC and your phone. New games show up here right away and are saved to your account after each Build.',
      }),
      ...list.tools,
      h('div', { id: 'mgBody' }, list.element, online.element),
      close,
    ],
    {
      wide: true,
      underTabs: true,
      toggled: markMyGames,
      keys: {
        Escape: () => {
          // The form for a name goes first, and the window stays.
          const cancel = list.element.querySelector<HTMLButtonElement>('.nameBox .cancel');
          if (cancel) cancel.click();
          else dialog.close();
        },
      },
    },
  );
  close.onclick = dialog.close;

  const open = () => {
    list.clearMessage();
    dialog.open();
    void list.load();
    void online.load();
  };
  const opener = h('button', { id: 'myGamesBtn', type: 'button', text: '📂 My games' });
  opener.onclick = open;
  byId('newGame').after(opener);
  byId('tabMyGames').onclick = () => (dialog.isOpen ? dialog.close() : open());
  onAccountChange(() => {
    if (!dialog.isOpen) return;
    void list.load();
    void online.load();
  });
  startGameServices();
  void tellLeftUndone();

  return {
    ...startPublishing(),
    BvlMyGames: { open, load: online.load },
    BvlEarn,
    BvlRemix,
    BvlPlayServices,
    BvlMyList: { load: list.load, pick: list.pick, EDITOR_HINT },
    BvlRename: { form: renameForm, refresh, MAX },
  };
}
