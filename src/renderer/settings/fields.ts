import { el } from '../elements';

/** A part of the dialog under a heading of its own. */
export function section(title: string, ...content: Node[]): HTMLElement {
  return el('section', { className: 'stack' }, el('h3', { textContent: title }), ...content);
}

export function tickBox(): HTMLInputElement {
  return el('input', { type: 'checkbox' });
}

export function tick(box: HTMLInputElement, label: string): HTMLElement {
  return el('label', { className: 'tick' }, box, label);
}

export function note(textContent: string): HTMLElement {
  return el('p', { className: 'note', textContent });
}
