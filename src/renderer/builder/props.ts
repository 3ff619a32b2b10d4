import { createShelves, propsEnabled, propsHint, shelfLabel } from '../../common/flow';
import type { PropInfo } from '../../common/props';
import { bvl } from '../bridge';
import { add } from '../chat';
import { byId, h } from '../elements';
import { runJob } from '../jobs';
import { engine, isConnected, state, watch } from '../state';

const shelves = createShelves();

const name = h('span');
const head = h(
  'button',
  { id: 'propsHead', type: 'button', class: 'shelfHead', 'aria-controls': 'propsBox' },
  name,
  h('small', { class: 'note', text: 'Ready-made props for Studio. Free, no AI needed.' }),
);
const message = h('p', { id: 'propsMsg', class: 'note' });
const grid = h('div', { id: 'props' });
const box = h('div', { id: 'propsBox' }, message, grid);

/** Ready-made objects for the open place of Roblox Studio. */
export function startProps(): void {
  byId('shelves').append(head, box);
  head.onclick = () => {
    shelves.toggle('props');
    draw();
  };
  watch(draw, 'conn', 'switching', 'running');
  void loadProps();
}

async function loadProps(): Promise<void> {
  const props = await bvl.listProps().catch(() => []);
  grid.replaceChildren(...props.map(propButton));
  draw();
}

function propButton({ id, label, svg }: PropInfo): HTMLButtonElement {
  const picture = new DOMParser().parseFromString(svg, 'image/svg+xml').documentElement;
  const button = h('button', { type: 'button', class: 'prop', title: `Add a ${label}` });
  button.append(document.importNode(picture, true), h('span', { text: label }));
  button.onclick = () => void insert(id, label);
  return button;
}

async function insert(id: string, label: string): Promise<void> {
  if (state.running) return;
  add(`Adding a ${label}...`, 'st');
  const reply = await runJob(() => bvl.insertProp(id));
  add(reply.text, reply.ok ? 'bot' : 'err');
}

function draw(): void {
  const page = { engine: engine(), connected: isConnected(), running: state.running };
  const open = shelves.isOpen('props');
  name.textContent = shelfLabel('Props', grid.childElementCount, open);
  head.ariaExpanded = String(open);
  box.hidden = !open;
  message.textContent = propsHint(page);
  grid.hidden = page.engine !== 'roblox';
  for (const button of grid.querySelectorAll('button')) button.disabled = !propsEnabled(page);
}
