import type { TemplateInfo } from '../../common/templates';
import { gate } from '../account';
import { bvl } from '../bridge';
import { byId, h } from '../elements';
import { engine, isConnected, state, watch } from '../state';
import { runTemplate, showStage, type TemplateStart } from './run-template';
import { addShelf } from './shelf';

/**
 * Whole games that the AI builds in stages, and the free starters. Answers what begins one, as a press
 * on it does.
 */
export function startTemplates(): (template: TemplateStart) => Promise<void> {
  const body = h('div', { id: 'templates' });
  const shelf = addShelf('templates', 'Templates', '', body, draw);
  let loadedFor = '';

  function draw(): void {
    shelf.draw(body.childElementCount);
    const off = !isConnected() || state.running;
    for (const button of body.querySelectorAll('button')) button.disabled = off;
  }

  async function load(): Promise<void> {
    if (loadedFor === engine()) return;
    loadedFor = engine();
    const templates = await bvl.listTemplates().catch(() => []);
    // The engine may have changed again meanwhile.
    if (templates.some((template) => template.engine !== engine())) return;
    body.replaceChildren(...templates.map((template) => templateButton(template, press)));
    draw();
  }

  async function press(template: TemplateStart): Promise<void> {
    const result = await runTemplate(template);
    if (result?.ok && template.localStarter) shelf.set(false);
  }

  watch(draw, 'conn', 'switching', 'running');
  watch(() => void load(), 'conn');
  // After New project a template is the quickest way on.
  watch(() => {
    if (state.freshGame) shelf.set(true);
  }, 'freshGame');

  const progress = byId('progress');
  bvl.onTemplateProgress((event) => {
    progress.textContent = event.text;
    progress.hidden = false;
    showStage(event);
  });
  watch(() => {
    if (!state.running) progress.hidden = true;
  }, 'running');
  return press;
}

function templateButton(
  template: TemplateInfo,
  press: (template: TemplateInfo) => Promise<void>,
): HTMLButtonElement {
  const { emoji, label, description, localStarter, stageTitles } = template;
  const { length } = stageTitles;
  const price = localStarter
    ? 'Free starter, no AI credits'
    : `${length} AI ${length === 1 ? 'stage' : 'stages'}`;
  const button = h(
    'button',
    { type: 'button', class: 'tpl', disabled: true },
    h('span', { class: 'e', text: emoji, 'aria-hidden': 'true' }),
    h('span', { class: 'l', text: label }),
    h('span', { class: 'd', text: `${description} - ${price}` }),
  );
  const run = () => void press(template);
  button.onclick = localStarter ? run : () => void gate.request('template', run);
  return button;
}
