/** Leaves an attribute out, so that a condition can stand before its value. */
type Nothing = false | null | undefined;
type Text = string | number | Nothing;
type Flag = boolean | null | undefined;
/** For these, "false" is a value of its own: a bare false would only leave them out. */
type Choice = 'true' | 'false' | Nothing;

type Listeners = {
  [Name in keyof HTMLElementEventMap]?: (event: HTMLElementEventMap[Name]) => unknown;
};

interface EveryElement {
  /** The classes, with a space between them. */
  class?: Text;
  on?: Listeners | Nothing;
  /** Its text, before the children. */
  text?: Text;
  /** Background and width. There is no `style`: not every host of the page allows that attribute. */
  bg?: string | Nothing;
  w?: string | Nothing;

  id?: Text;
  title?: Text;
  role?: Text;
  lang?: Text;
  dir?: 'ltr' | 'rtl' | 'auto' | Nothing;
  tabindex?: Text;
  hidden?: Flag;
  inert?: Flag;
  draggable?: Choice;
  spellcheck?: Choice;
  contenteditable?: Choice | 'plaintext-only';
  translate?: 'yes' | 'no' | Nothing;
  autocapitalize?: Text;
  inputmode?: Text;
  enterkeyhint?: Text;
  [aria: `aria-${string}`]: Text;
  [data: `data-${string}`]: Text | true;
}

/** The text of a `textarea` and the choice of a `select` are no attributes: set their `value`. */
interface Field {
  name?: Text;
  disabled?: Flag;
  required?: Flag;
  autocomplete?: Text;
}

interface TextField extends Field {
  placeholder?: Text;
  readonly?: Flag;
  minlength?: Text;
  maxlength?: Text;
}

interface Sized {
  width?: Text;
  height?: Text;
}

/** Without `muted`, which counts only in a page's own markup: set the property. */
interface Media {
  src?: Text;
  preload?: 'none' | 'metadata' | 'auto' | Nothing;
  controls?: Flag;
  autoplay?: Flag;
  loop?: Flag;
}

interface Cell {
  colspan?: Text;
  rowspan?: Text;
}

interface OneTag {
  a: { href?: Text; target?: Text; rel?: Text; download?: Text | true };
  audio: Media;
  button: Field & { type?: 'button' | 'submit' | 'reset' | Nothing; value?: Text };
  canvas: Sized;
  details: { open?: Flag; name?: Text };
  fieldset: { disabled?: Flag };
  form: { autocomplete?: Text; novalidate?: Flag };
  iframe: Sized & {
    src?: Text;
    sandbox?: Text | true;
    allow?: Text;
    allowfullscreen?: Flag;
    loading?: 'lazy' | 'eager' | Nothing;
    referrerpolicy?: Text;
  };
  img: Sized & {
    src?: Text;
    alt?: Text;
    loading?: 'lazy' | 'eager' | Nothing;
    decoding?: 'async' | 'sync' | 'auto' | Nothing;
    referrerpolicy?: Text;
  };
  input: TextField & {
    type?: Text;
    value?: Text;
    checked?: Flag;
    multiple?: Flag;
    accept?: Text;
    capture?: Text | true;
    list?: Text;
    pattern?: Text;
    min?: Text;
    max?: Text;
    step?: Text;
  };
  label: { for?: Text };
  li: { value?: Text };
  meter: { value?: Text; min?: Text; max?: Text };
  ol: { start?: Text; reversed?: Flag };
  optgroup: { label?: Text; disabled?: Flag };
  option: { value?: Text; selected?: Flag; disabled?: Flag; label?: Text };
  output: { for?: Text };
  progress: { value?: Text; max?: Text };
  select: Field & { multiple?: Flag; size?: Text };
  source: { src?: Text; type?: Text };
  td: Cell;
  textarea: TextField & { rows?: Text; cols?: Text };
  th: Cell & { scope?: Text };
  time: { datetime?: Text };
  track: { src?: Text; kind?: Text; srclang?: Text; label?: Text; default?: Flag };
  video: Media & Sized & { poster?: Text; playsinline?: Flag };
}

/** What `h` takes for an element of this tag. */
export type Attributes<Tag> = EveryElement & (Tag extends keyof OneTag ? OneTag[Tag] : unknown);
