import type { OpenGameName } from '../../common/my-games';
import { bvl } from '../bridge';
import { add } from '../chat';
import { byId, h } from '../elements';
import { watch } from '../state';
import { renameForm } from './rename-form';

const SOON_MS = 150;

const name = h('strong', { id: 'pcGameName' });
const rename = h('button', {
  id: 'pcGameRename',
  type: 'button',
  class: 'small',
  text: '✏️ Rename',
  title: 'Name your game',
  'aria-label': 'Name your game',
});
let open: OpenGameName | null = null;
let form: HTMLElement | null = null;
let waiting: ReturnType<typeof setTimeout>;

/** Brings the name of the open game up to date, once for all that has just happened. */
export function refresh(): void {
  clearTimeout(waiting);
  waiting = setTimeout(async () => {
    open = await bvl.myGamesCurrent().catch(() => null);
    byId('pcGameBar').hidden = !open?.ok;
    if (!open?.ok) return;
    name.textContent = open.name;
    rename.hidden = open.engine === 'roblox';
  }, SOON_MS);
}

/** What is being built now, and its name. */
export function startGameBar(): void {
  const bar = byId('pcGameBar');
  bar.append(h('p', {}, '🎮 Building: ', name), rename);
  rename.onclick = () => {
    if (form) {
      form.remove();
      form = null;
    } else if (open?.ok) {
      const made = renameForm(open, (renamed) => {
        form = null;
        rename.focus();
        if (!renamed) return;
        refresh();
        add(`✏️ ${renamed.text}`, 'st');
      });
      form = made.element;
      bar.after(form);
      made.focus();
    }
  };
  bvl.onMyGamesChanged(refresh);
  bvl.onWindowFocus(refresh);
  watch(refresh, 'conn', 'webOn');
}
