import type { OpenGameName } from '../../common/games/my-games';
import { bvl } from '../bridge';
import { add } from '../chat';
import { byId, h } from '../elements';
import { state, watch } from '../state';
import { renameForm } from './rename-form';

const SOON_MS = 150;

/**
 * Shows what is being built now, and gives it a name. Answers what brings the bar up to date, once for
 * all that has just happened.
 */
export function startGameBar(): () => void {
  const bar = byId('pcGameBar');
  const name = h('strong', { id: 'pcGameName' });
  const rename = h('button', {
    id: 'pcGameRename',
    type: 'button',
    class: 'small',
    text: '✏️ Rename',
    title: 'Name your game',
    'aria-label': 'Name your game',
  });
  bar.append(h('p', {}, '🎮 Building: ', name), rename);

  let open: OpenGameName | null = null;
  let waiting: ReturnType<typeof setTimeout>;
  const refresh = () => {
    clearTimeout(waiting);
    waiting = setTimeout(async () => {
      // The answer may need a look into Studio, which a Build has to itself.
      if (state.running) return;
      const before = open?.ok && open.id;
      open = await bvl.myGamesCurrent().catch(() => null);
      // A name that is being typed was meant for the game before.
      if (before !== (open?.ok && open.id))
        document.querySelector('#pcGameBar + .nameBox')?.remove();
      bar.hidden = !open?.ok;
      if (!open?.ok) return;
      name.textContent = open.name;
      rename.hidden = open.engine === 'roblox';
      // What the next Build changes is not to be missed.
      if (before && before !== open.id) bar.scrollIntoView({ block: 'nearest' });
    }, SOON_MS);
  };

  rename.onclick = () => {
    const form = document.querySelector('#pcGameBar + .nameBox');
    if (form) return form.remove();
    if (!open?.ok) return;
    const made = renameForm(open, (renamed) => {
      rename.focus();
      if (!renamed) return;
      refresh();
      add(`✏️ ${renamed.text}`, 'st');
    });
    bar.after(made.element);
    made.focus();
  };
  bvl.onMyGamesChanged(refresh);
  bvl.onWindowFocus(refresh);
  watch(refresh, 'conn', 'webOn', 'running');
  return refresh;
}
