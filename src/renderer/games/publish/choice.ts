import { h } from '../../elements';

interface Option<Value> {
  value: Value;
  id: string;
  content: (Node | string)[];
}

/** A few things side by side of which one is chosen, with the mouse or the arrow keys. */
export function choice<Value extends string>(
  label: string,
  options: Option<Value>[],
  onPick: (value: Value) => void,
) {
  const buttons = options.map(({ id, content }) =>
    h('button', { id, type: 'button', role: 'radio' }, ...content),
  );
  const element = h('div', { class: 'pick', role: 'radiogroup', 'aria-label': label }, buttons);
  const pick = (at: number) => {
    for (const [i, button] of buttons.entries()) {
      button.ariaChecked = String(i === at);
      button.classList.toggle('on', i === at);
      button.tabIndex = i === at ? 0 : -1;
    }
  };
  const choose = (at: number) => {
    pick(at);
    onPick(options[at]!.value);
  };
  for (const [at, button] of buttons.entries()) {
    button.onclick = () => choose(at);
    button.onkeydown = (event) => {
      const step = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }[event.key];
      if (!step) return;
      event.preventDefault();
      const next = (at + step + buttons.length) % buttons.length;
      choose(next);
      buttons[next]!.focus();
    };
  }
  return {
    element,
    set: (value: Value) => pick(options.findIndex((option) => option.value === value)),
  };
}
