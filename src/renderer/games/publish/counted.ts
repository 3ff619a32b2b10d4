import { h } from '../../elements';

/** A field that says how much of its room is used. */
export function counted<Box extends HTMLInputElement | HTMLTextAreaElement>(
  label: string,
  box: Box,
  onInput = () => {},
) {
  const count = h('small', { id: `${box.id}N`, class: 'note' });
  const draw = () => {
    count.textContent = `${box.value.length}/${box.maxLength}`;
  };
  box.oninput = () => {
    draw();
    onInput();
  };
  return {
    box,
    element: h('label', { class: 'field' }, h('span', {}, `${label} `, count), box),
    set(text: string) {
      box.value = text;
      draw();
    },
  };
}
