/*
 * Draws a labelled row of chips that act as radio buttons, with the lit one marked by
 * `aria-checked`. A press lights its chip and then tells the caller, while `set` lights one
 * without telling, so a caller can follow a server's reply.
 */
import { h } from '../../elements';

export interface Choice<Value> {
  value: Value;
  text: string;
  disabled?: boolean;
}

/** One of a few, side by side. `chosen` is told of each press; `set` lights another from outside. */
export function choiceRow<Value extends string>(
  label: string,
  choices: readonly Choice<Value>[],
  first: Value,
  chosen: (value: Value) => void,
): { el: HTMLElement; set(value: Value): void } {
  const chips = choices.map(({ value, text, disabled }) => {
    const press = () => {
      set(value);
      chosen(value);
    };
    const chip = h('button', {
      type: 'button',
      class: 'vs-chip',
      role: 'radio',
      'data-value': value,
      text,
      disabled,
      on: { click: press },
    });
    return { value, chip };
  });
  // Goes over the whole row, so the chip lit before goes out; a value without a chip leaves none
  // lit.
  function set(next: Value): void {
    for (const { value, chip } of chips) chip.setAttribute('aria-checked', String(value === next));
  }
  set(first);
  return {
    el: h(
      'div',
      { class: 'vs-chooser' },
      h('b', { text: label }),
      h(
        'div',
        { class: 'vs-chips', role: 'radiogroup', 'aria-label': label },
        chips.map(({ chip }) => chip),
      ),
    ),
    set,
  };
}
