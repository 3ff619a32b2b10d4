import { button } from '../../elements';

/** A button with a name for its action, if any; off while that is under way. */
export function actBtn(
  act: string | null,
  text: string,
  press: () => unknown,
  kind = '',
): HTMLButtonElement {
  const made = button(text, press, kind);
  if (act) made.dataset.act = act;
  return made;
}
