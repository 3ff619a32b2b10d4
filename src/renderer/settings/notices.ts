import type { Notice } from '../../common/notice';
import { bvl } from '../bridge';
import { createDialog, type Dialog } from '../dialogs';
import { button, h, note } from '../elements';

/** The button that opens the list of what others have given. */
export function noticesButton(): HTMLElement {
  let dialog: Dialog | undefined;
  const list = h('div', { class: 'notices' });
  return button(
    '💛 What others have given',
    async () => {
      dialog ??= createDialog(
        'notices',
        '💛 What others have given',
        [
          note(
            'Many people gave their work to everybody, and Brimvale is built with it. Thank you! Press a name to read its licence.',
          ),
          list,
          h(
            'div',
            { class: 'ending' },
            button('Close', () => dialog?.close()),
          ),
        ],
        { wide: true },
      );
      dialog.open();
      if (list.firstChild) return;
      const notices = await bvl.notices().catch(() => []);
      if (notices.length > 0) list.replaceChildren(...notices.map(drawNotice));
      else list.textContent = 'The list could not be read. Please start Brimvale again.';
    },
    'small',
  );
}

function drawNotice({ name, use, licence, text }: Notice): HTMLElement {
  const title = [h('b', { text: name }), h('span', { class: 'note', text: licence })];
  const about = use && h('p', { class: 'note', text: use });
  return h(
    'details',
    {},
    h('summary', {}, ...title),
    ...(about ? [about] : []),
    ...(text ? [h('pre', { text })] : []),
  );
}
