import { propsEnabled, propsHint } from '../../common/flow';
import type { PropInfo } from '../../common/props';
import { bvl } from '../bridge';
import { add } from '../chat';
import { h } from '../elements';
import { runJob } from '../jobs';
import { engine, isConnected, state, watch } from '../state';
import { addShelf } from './shelf';

/** Ready-made objects for the open place of Roblox Studio. */
export function startProps(): void {
  const message = h('p', { id: 'propsMsg', class: 'note' });
  const grid = h('div', { id: 'props' });
  const box = h('div', { id: 'propsBox' }, message, grid);
  const about = 'Ready-made props for Studio. Free, no AI needed.';
  const shelf = addShelf('props', 'Props', about, box, draw);

  function draw(): void {
    const page = { engine: engine(), connected: isConnected(), running: state.running };
    shelf.draw(grid.childElementCount);
    message.textContent = propsHint(page);
    grid.hidden = page.engine !== 'roblox';
    for (const button of grid.querySelectorAll('button')) button.disabled = !propsEnabled(page);
  }

  watch(draw, 'conn', 'switching', 'running');
  bvl.listProps().then(
    (props) => {
      grid.replaceChildren(...props.map(propButton));
      draw();
    },
    () => {},
  );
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
