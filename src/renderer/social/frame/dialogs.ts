import type { ReplyOf } from '../../../common/server-reply';
import { h } from '../../elements';
import { leaveWords } from '../../typed-words';
import type { Panel } from '../panel';
import { errText } from './notes';

/** What the one dialog of a panel leaves behind. */
interface Left {
  /** Ends what the dialog has running. */
  cleanup?: () => void;
  /** Had the keyboard before the first dialog opened. */
  returnFocus?: HTMLElement;
}

const left = new WeakMap<Element, Left>();
const leftOf = ({ layer }: Panel): Left => left.get(layer) ?? left.set(layer, {}).get(layer)!;

const FIELDS = 'button:enabled, input:enabled, textarea:enabled, select:enabled, a[href]';

/** Shows a dialog in place of the one before, if any. Add to the box that it answers with as you like. */
export function dialog(
  panel: Panel,
  title: string,
  ...contents: (Node | string | null | false | undefined)[]
): HTMLElement {
  const { layer } = panel;
  const active = document.activeElement;
  if (layer.hidden && active instanceof HTMLElement) leftOf(panel).returnFocus = active;
  cleanDialog(panel);
  const close = h('button', {
    type: 'button',
    text: '✕ Close',
    'aria-label': `Close ${title}`,
    on: { click: () => closeLayer(panel) },
  });
  const box = h(
    'div',
    { class: 'vs-dialog', role: 'dialog', 'aria-modal': 'true', 'aria-label': title, tabindex: -1 },
    h('div', { class: 'vs-dialoghead' }, h('h3', { text: title }), close),
    contents,
  );
  layer.replaceChildren(box);
  layer.hidden = false;
  (box.querySelector<HTMLElement>(FIELDS) ?? box).focus();
  return box;
}

/** Keeps the keyboard inside the dialog that shows; Escape is its way out. */
export function trapFocus({ layer }: Panel): void {
  layer.addEventListener('keydown', (event) => {
    const box = layer.querySelector<HTMLElement>('.vs-dialog');
    if (event.key === 'Escape' && !event.isComposing) {
      // Whatever lies around the panel stays open.
      event.stopPropagation();
      if (box && leaveWords(box)) return;
      box?.querySelector<HTMLElement>('.vs-dialoghead > button')?.click();
      return;
    }
    if (event.key !== 'Tab' || layer.hidden || !box) return;
    const stops = [...box.querySelectorAll<HTMLElement>(`${FIELDS}, [tabindex]`)].filter(
      (each) => each.tabIndex >= 0 && each.getClientRects().length && !each.matches(':disabled'),
    );
    const at = stops.indexOf(document.activeElement as HTMLElement);
    const end = event.shiftKey ? 0 : stops.length - 1;
    if (at !== -1 && at !== end) return;
    event.preventDefault();
    (stops.at(event.shiftKey ? -1 : 0) ?? box).focus();
  });
}

/** A pressed button that is switched off loses the keyboard, and nobody hears Escape: the dialog takes it. */
export function keepKeyboard({ layer }: Panel): void {
  new MutationObserver(() => {
    const active = document.activeElement;
    const isLost =
      active === document.body || (layer.contains(active) && active?.matches(':disabled'));
    if (!layer.hidden && isLost) layer.querySelector<HTMLElement>('.vs-dialog')?.focus();
  }).observe(layer, { attributes: true, attributeFilter: ['disabled'], subtree: true });
}

/** Tells the whole page while a dialog shows: the panel then lies above the player, which goes on. */
export function flagLayer({ layer }: Panel): void {
  new MutationObserver(() => {
    const isOpen = document.querySelector('.vs-layer:not([hidden])') !== null;
    document.documentElement.classList.toggle('vs-layeropen', isOpen);
  }).observe(layer, { attributes: true, attributeFilter: ['hidden'] });
}

/** `stop` runs once: when the dialog closes, another takes its place, or the screen changes. */
export function onDialogEnd(panel: Panel, stop: () => void): void {
  leftOf(panel).cleanup = stop;
}

export function cleanDialog(panel: Panel): void {
  const { cleanup } = leftOf(panel);
  leftOf(panel).cleanup = undefined;
  cleanup?.();
}

/** Takes the dialog away, and leaves the keyboard where it is. */
export function clearLayer(panel: Panel): void {
  cleanDialog(panel);
  for (const media of panel.layer.querySelectorAll<HTMLMediaElement>('video, audio')) media.pause();
  panel.layer.hidden = true;
  panel.layer.replaceChildren();
}

export function closeLayer(panel: Panel): void {
  clearLayer(panel);
  const { returnFocus } = leftOf(panel);
  leftOf(panel).returnFocus = undefined;
  if (returnFocus?.isConnected) returnFocus.focus({ preventScroll: true });
}

/** The row under a menu. */
export function closeRow(panel: Panel): HTMLElement {
  return h(
    'div',
    { class: 'vs-row vs-end vs-close' },
    h('button', { type: 'button', text: 'Close', on: { click: () => closeLayer(panel) } }),
  );
}

/** The row under a question: back without an answer, and the answers. */
export function cancelRow(panel: Panel, ...answers: HTMLElement[]): HTMLElement {
  return h(
    'div',
    { class: 'vs-row vs-end' },
    h('button', { type: 'button', text: 'Cancel', on: { click: () => closeLayer(panel) } }),
    answers,
  );
}

/** The row under what the player shares. */
export function doneRow(panel: Panel, text = 'Done'): HTMLElement {
  return h(
    'div',
    { class: 'vs-row vs-end' },
    h('button', {
      type: 'button',
      'data-act': 'closeShare',
      text,
      on: { click: () => closeLayer(panel) },
    }),
  );
}

/** Asks before something is done that cannot be taken back. */
export function confirmDo(
  panel: Panel,
  title: string,
  text: string,
  label: string,
  action: () => unknown,
): void {
  const yes = () => {
    closeLayer(panel);
    action();
  };
  dialog(
    panel,
    title,
    h('p', { text }),
    cancelRow(
      panel,
      h('button', { type: 'button', class: 'vs-red', text: label, on: { click: yes } }),
    ),
  );
}

/** Changes a text that others have read. */
export function editDialog(
  panel: Panel,
  title: string,
  text: string | null | undefined,
  max: number,
  save: (text: string) => Promise<ReplyOf>,
): void {
  const field = h('textarea', { rows: 4, maxlength: max, 'aria-label': title });
  field.value = text ?? '';
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const send = h('button', { type: 'button', class: 'vs-gold', text: 'Save' });
  send.onclick = async () => {
    send.disabled = true;
    const reply = await save(field.value.trim());
    send.disabled = false;
    if (!reply.ok) {
      problem.textContent = errText(reply);
      return;
    }
    // Another dialog may stand there by now.
    if (box.isConnected) closeLayer(panel);
    await panel.render();
  };
  const box = dialog(
    panel,
    title,
    field,
    h('p', { class: 'vs-hint', text: 'People who can see it will see “edited”.' }),
    problem,
    cancelRow(panel, send),
  );
}
