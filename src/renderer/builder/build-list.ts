import {
  type BatchItem,
  type BuildEstimate,
  estimateLine,
  MAX_ITEMS,
  parseList,
  suggestFast,
} from '../../common/build-list';
import { gate } from '../account';
import { allowed } from '../allowed';
import { bvl } from '../bridge';
import { createDialog } from '../dialogs';
import { byId, h, once } from '../elements';
import { state, watch } from '../state';
import { runList, startBubble } from './build-list-bubble';
import { emptyPrompt, typedText } from './prompt-box';

const panel = once(createListPanel);

/** Several changes at once: the panel to type them in, and the box that follows them. */
export const startBuildList = () => panel().startBuildList();
export const listBox = () => panel().box;

function createListPanel() {
  const box = h('textarea', {
    rows: 5,
    maxlength: 3000,
    placeholder: 'add a shop\nadd coins to collect\nmake the lobby bigger',
  });
  const rows = h('ol', { class: 'listRows' });
  const cost = h('p', { class: 'note cost' });
  const message = h('p', { class: 'bad result', role: 'status' });
  const start = h('button', { type: 'button', class: 'gold', text: 'Start building' });
  const close = h('button', { type: 'button', text: 'Close' });
  const dialog = createDialog(
    'listPanel',
    '📋 Build list',
    [
      h('p', {
        class: 'note',
        text: 'Type one change per line (up to 10). They are built one after another in the background, so you can keep chatting or look around. Each one gets its own Undo step and a quick check.',
      }),
      h('label', { class: 'field' }, 'What should I build?', box),
      rows,
      h('div', { class: 'ending' }, cost, message, close, start),
    ],
    { wide: true },
  );

  let estimate: BuildEstimate | null = null;
  /** What the player chose, by the text of the change; the others go by what their text sounds like. */
  const chosenFast = new Map<string, boolean>();

  function startBuildList(): void {
    const button = h('button', {
      id: 'listBtn',
      type: 'button',
      class: 'small',
      text: '📋 Build list',
      title: 'Queue several changes. They are built one after another while you do other things.',
    });
    button.onclick = openList;
    byId('modeTools').append(button);
    watch(() => {
      button.hidden = state.mode !== 'build';
      button.disabled = !allowed().buildList;
      drawStart();
    });
    box.oninput = drawRows;
    start.onclick = pressStart;
    close.onclick = dialog.close;
    startBubble();
  }

  async function openList(): Promise<void> {
    if (!box.value) box.value = typedText();
    estimate = await bvl.buildEstimate().catch(() => null);
    drawRows();
    dialog.open(box);
  }

  function listed(): BatchItem[] {
    return parseList(box.value)
      .slice(0, MAX_ITEMS)
      .map((text) => ({
        text,
        fast: !state.webOn && (chosenFast.get(text) ?? suggestFast(text)),
      }));
  }

  function drawRows(): void {
    rows.replaceChildren(...listed().map(drawRow));
    message.textContent =
      parseList(box.value).length > MAX_ITEMS
        ? 'Up to 10 at a time. Only the first 10 will be built.'
        : '';
    drawStart();
  }

  function drawRow({ text, fast }: BatchItem): HTMLElement {
    const tick = h('input', {
      type: 'checkbox',
      checked: fast,
      'aria-label': `Fast mode for ${text}`,
    });
    tick.onchange = () => {
      chosenFast.set(text, tick.checked);
      // A line that stands there twice has one choice.
      for (const [index, item] of listed().entries()) {
        rows.querySelectorAll('input')[index]!.checked = item.fast;
      }
      drawStart();
    };
    return h('li', {}, h('span', { text }), h('label', { class: 'tick' }, tick, '⚡ Fast'));
  }

  function drawStart(): void {
    const items = listed();
    cost.textContent = estimateLine(items, estimate, estimate);
    start.disabled = items.length === 0 || !allowed().buildList;
  }

  function pressStart(): void {
    const items = listed();
    void gate.request('build', () => build(items));
  }

  async function build(items: BatchItem[]): Promise<void> {
    if (!allowed().buildList) return;
    const changes = `${items.length} change${items.length === 1 ? '' : 's'}`;
    const refusal = await runList(
      items,
      `📋 Build list started: ${changes}. They run one after another; you can keep chatting or look around.`,
    );
    if (refusal) {
      message.textContent = refusal;
      box.focus();
      return;
    }
    if (typedText() === box.value.trim()) emptyPrompt();
    box.value = '';
    chosenFast.clear();
    dialog.close();
  }

  return { startBuildList, box };
}
