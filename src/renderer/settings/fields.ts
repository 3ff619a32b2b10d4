import { h } from '../elements';

/** A part of the dialog under a heading of its own. */
export function section(title: string, ...content: Node[]): HTMLElement {
  return h('section', { class: 'stack' }, h('h3', { text: title }), ...content);
}

export function tickBox(): HTMLInputElement {
  return h('input', { type: 'checkbox' });
}

export function tick(box: HTMLInputElement, label: string): HTMLElement {
  return h('label', { class: 'tick' }, box, label);
}
