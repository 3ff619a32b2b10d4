import { bvl } from '../../bridge';
import { h } from '../../elements';

/** What stands in place of the form once the game is online. */
export function createFinished(onClose: () => void) {
  let url = '';
  const text = h('p', { id: 'pubDoneText' });
  const link = h('output', { id: 'pubLink' });
  const note = h('p', { id: 'pubDoneNote', class: 'note', role: 'status' });
  const copy = h('button', { id: 'pubCopy', type: 'button', class: 'gold', text: 'Copy' });
  const open = h('button', { id: 'pubOpen', type: 'button', text: 'Open' });
  const close = h('button', { id: 'pubClose', type: 'button', text: 'Close' });
  copy.onclick = async () => {
    if (await bvl.publishCopy(url).catch(() => false)) copy.textContent = 'Copied!';
  };
  open.onclick = () => void bvl.publishOpen(url).catch(() => false);
  close.onclick = onClose;
  const element = h(
    'div',
    { id: 'pubDone', hidden: true },
    h('p', { class: 'sign', 'aria-hidden': 'true', text: '🎉' }),
    text,
    link,
    h('div', { class: 'row' }, copy, open, close),
    note,
  );
  return {
    element,
    show(live: string, more: string): void {
      url = live;
      link.textContent = url;
      text.textContent = 'Your game is live! Share this link:';
      note.textContent = more;
      copy.textContent = 'Copy';
      element.hidden = false;
      copy.focus();
    },
  };
}
