import type { PublicSettings, SettingsPatch } from '../../common/settings';
import { PRODUCT_SITE } from '../../common/sites';
import { createDialog, type Dialog } from '../dialogs';
import { button, h, note } from '../elements';
import { noticesButton } from './notices';
import type { SettingsSection } from './section';

let dialog: Dialog;
let message: HTMLElement;
let sections: SettingsSection[] = [];

/** The dialog with its sections in their order. `save` gets what all of them want stored. */
export function createSettingsDialog(
  given: SettingsSection[],
  save: (patch: SettingsPatch) => Promise<void>,
): void {
  sections = given;
  message = h('p', { id: 'setMsg', class: 'bad', role: 'alert' });
  const heading = h('h2', { text: 'Settings' });
  const pressSave = () => save(Object.assign({}, ...sections.map((section) => section.take?.())));
  dialog = createDialog(
    'settings',
    heading,
    [
      ...sections.map(({ element }) => element),
      note(`Vellumo · help@${PRODUCT_SITE}`),
      noticesButton(),
      h(
        'div',
        { class: 'ending' },
        message,
        button('Close', closeSettings),
        button('Save', pressSave, 'gold'),
      ),
    ],
    { wide: true },
  );
  dialog.box.prepend(h('header', {}, heading, button('Close', closeSettings, 'small')));
  // What was said of one choice is over with the next.
  const forget = ({ target }: Event) => {
    if (target instanceof Element && target.closest('button')) tellInSettings();
  };
  dialog.box.addEventListener('click', forget, true);
}

export function showSettings(): void {
  tellInSettings();
  for (const section of sections) section.opened?.();
  dialog.open();
  dialog.box.scrollTop = 0;
}

export function closeSettings(): void {
  dialog.close();
}

export function fillSettings(settings: PublicSettings): void {
  for (const section of sections) section.fill?.(settings);
}

/** Says beside Save how something went; the chat lies behind this dialog. */
export function tellInSettings(text = '', kind: 'good' | 'bad' = 'bad'): void {
  message.textContent = text;
  message.className = kind;
  // Two lines make the end of the dialog higher, over the field that was typed in.
  dialog.box.querySelector('input:focus')?.scrollIntoView({ block: 'nearest' });
}
