/*
 * Runs the dialog in which a player describes a picture, has it made over the bridge, and then
 * saves it or puts it into the game. The button and other panels both come in through the same
 * opening step, which asks for the current status and fills the lists from it before anything is
 * shown. A finished picture is held until it is used or the next one replaces it, and making and
 * keeping shut each other out. Credit, sign-in and hourly allowance from the replies go back into
 * the shared state.
 */
import {
  type ImageChoice,
  type ImageReply,
  type MadePicture,
  roundedUp,
} from '../../common/pictures/making';
import { allowed } from '../allowed';
import { bvl } from '../bridge';
import { add } from '../chat';
import { createDialog } from '../dialogs';
import { byId, h } from '../elements';
import { orFailure } from '../jobs';
import { change, state, watch } from '../state';
import { fitPicture } from './fit-picture';
import { CANNOT_MAKE, changeMay, may, refreshMaking, watchMay } from './status';

/**
 * An exclusive bound: the floor of a random fraction times this gives whole seeds from 0 to
 * 2,147,483,646.
 */
const MOST_SEEDS = 2_147_483_647;
const NOT_MADE = 'The picture could not be made. Please try again. Nothing was charged.';
const ABOUT = 'Make a picture (logo, sign, thumbnail or icon)';
/** The size that usually fits what a picture is for. */
const SIZES_FOR: Record<string, string> = {
  thumbnail: 'thumb',
  icon: 'square512',
  logo: 'square512',
  texture: 'square1024',
};

/** What a picture is wanted for by another panel. */
interface PictureWish {
  /** The first of these that is offered is chosen. */
  uses: string[];
  /** The beginning of its description. */
  about: string;
}

/**
 * Answers false until startMaking puts the real function in its place. The object stays the same,
 * so makePictureFor finds whichever function is there when it is called.
 */
const panel = { open: async (_wish: PictureWish) => false };

/** Opens the panel for a picture of this kind; false when none can be made now. */
export function makePictureFor(wish: PictureWish): Promise<boolean> {
  return panel.open(wish);
}

/**
 * The panel in which the player has a picture made. `addToPrompt` puts what the AI is to know about a
 * used picture into the prompt box.
 */
export function startMaking(addToPrompt: (note: string) => void): void {
  const words = h('textarea', {
    rows: 3,
    maxlength: 500,
    placeholder: 'e.g. Lava Run in bold orange letters with flames',
  });
  const use = h('select');
  const size = h('select');
  const style = h('select');
  const cost = h('p', { class: 'note cost' });
  const message = h('p', { class: 'result', role: 'status' });
  const preview = h('img', { alt: 'Your new picture' });
  const press = (text: string, run: () => unknown, more = '') => {
    const button = h('button', { type: 'button', class: more, text });
    button.onclick = run;
    return button;
  };
  const save = press('Save', () => keep(savePicture));
  const take = press('Use in my game', () => keep(usePicture), 'gold');
  const retry = press('Retry', makePicture);
  // The name is read at the press, not when the button is built, so it is that of the latest save.
  const show = press('Show file', () => bvl.imageShow(savedFile), 'link');
  const make = press('Make it', makePicture, 'gold');
  const result = h(
    'div',
    { class: 'made' },
    preview,
    h('div', { class: 'stack' }, take, save, retry, show),
  );

  /** The picture in view. */
  let current: MadePicture | null = null;
  let savedFile = '';
  let making = false;
  /** It is being saved or put into the game. */
  let keeping = false;

  const dialog = createDialog(
    'imgPanel',
    '🎨 Make a picture',
    [
      h('label', { class: 'field' }, 'Describe the picture', words),
      h(
        'div',
        { class: 'choices' },
        h('label', { class: 'field' }, "What it's for", use),
        h('label', { class: 'field' }, 'Size', size),
        h('label', { class: 'field' }, 'Style', style),
      ),
      result,
      h(
        'div',
        { class: 'ending' },
        cost,
        message,
        press('Close', () => dialog.close()),
        make,
      ),
    ],
    { wide: true },
  );

  words.onkeydown = (event) => {
    // Shift+Enter still makes a new line, and an Enter that only confirms a word in an input
    // method sends nothing.
    if (event.key !== 'Enter' || event.shiftKey || event.isComposing) return;
    event.preventDefault();
    void makePicture();
  };
  size.onchange = drawCost;
  const chooseSize = () => {
    const fitting = SIZES_FOR[use.value];
    // The size changes only if the status offers the fitting one: "icon" picks square512 when that
    // is listed. A use without an entry matches nothing and leaves the size as it was.
    if (may.make?.sizes?.some(({ id }) => id === fitting)) size.value = fitting!;
    drawCost();
  };
  use.onchange = chooseSize;
  panel.open = async ({ uses, about }) => {
    // This has to come first: it fills the lists that are searched below, and filling them later
    // would undo the choice.
    if (!(await open())) return false;
    const wanted = uses.find((id) => [...use.options].some(({ value }) => value === id));
    if (wanted) use.value = wanted;
    chooseSize();
    // Words the player has already typed are kept; the suggestion goes only into a blank box, with
    // the cursor at its end for typing on.
    if (!words.value.trim()) words.value = about;
    words.setSelectionRange(words.value.length, words.value.length);
    return true;
  };
  byId('buildControls').prepend(opener(open));

  async function open(): Promise<boolean> {
    if (!allowed().makePicture) return false;
    const status = await refreshMaking();
    if (!status.allowed) {
      add(status.note || CANNOT_MAKE, 'st');
      return false;
    }
    fill(use, status.uses, 'any');
    fill(size, status.sizes, 'square1024');
    fill(style, status.styles, 'none');
    drawCost();
    // Clears an old error, but keeps the message that belongs to a picture in view or still being
    // made.
    if (!current && !making) tell('');
    draw();
    dialog.open(words);
    return true;
  }

  async function makePicture(): Promise<void> {
    if (making || keeping) return;
    const prompt = words.value.trim();
    if (prompt.length < 2) {
      tell('Describe the picture in a few words first.', 'bad');
      words.focus();
      return;
    }
    // Looked up before the wait, because the size list can still be changed while the picture is
    // being made. The result must be fitted to the size that was asked for.
    const wanted = may.make?.sizes?.find(({ id }) => id === size.value);
    const asked = {
      prompt,
      size: size.value,
      style: style.value,
      use: use.value,
      seed: Math.floor(Math.random() * MOST_SEEDS),
    };
    making = true;
    savedFile = '';
    tell('Making your picture… (this can take a few seconds)');
    draw();
    const reply = await orFailure(bvl.imageGenerate(asked));
    const fitted = reply.ok ? await fitPicture(reply.image, wanted?.w, wanted?.h) : null;
    making = false;
    // After a failure the earlier picture stays, so it can still be used or saved. The use comes
    // from the request, not from the list, which may have changed since.
    if (fitted) current = { ...fitted, prompt, use: asked.use };
    draw();
    if (!reply.ok || !fitted) {
      if ('code' in reply) takeRefusal(reply.code);
      tell(reply.ok ? NOT_MADE : reply.text || NOT_MADE, 'bad');
      words.focus();
      return;
    }
    noteLeft(reply);
    tell(doneText(reply.charged), 'good');
    // Works only after draw, since a disabled or hidden button takes no focus.
    take.focus();
  }

  /** A second press would leave a second file. */
  async function keep(work: (picture: MadePicture) => Promise<void>): Promise<void> {
    if (!current || making || keeping) return;
    keeping = true;
    await work(current);
    keeping = false;
    // Drawn once the work is done: a save has brought a file to show, and a use has emptied the
    // view.
    draw();
  }

  async function savePicture(picture: MadePicture): Promise<void> {
    const reply = await orFailure(bvl.imageSave(picture));
    tell(reply.text, reply.ok ? 'good' : 'bad');
    if ('file' in reply) savedFile = reply.file;
  }

  async function usePicture(picture: MadePicture): Promise<void> {
    const reply = await orFailure(bvl.imageUse(picture));
    // Without a note the picture was not put into the game. Picture, words and dialog all stay, so
    // that the player can try again.
    if (!('note' in reply)) {
      tell(reply.text, 'bad');
      return;
    }
    addToPrompt(reply.note);
    const send = state.mode === 'build' ? 'Build' : 'Send';
    add(`🎨 ${reply.text} Tell the AI what to do with it, then press ${send}.`, 'st');
    current = null;
    savedFile = '';
    words.value = '';
    tell('');
    dialog.close();
  }

  // Brings the dialog in line with the picture, the saved file and the making flag. Nothing
  // watches these, so whoever changes them must call this afterwards.
  function draw(): void {
    result.hidden = !current;
    if (current) preview.src = current.image;
    else preview.removeAttribute('src');
    result.classList.toggle('old', making);
    for (const button of [make, save, take, retry]) button.disabled = making;
    // With a picture in view, the gold look is left to the button that uses it.
    make.classList.toggle('gold', !current);
    words.readOnly = making;
    show.hidden = !savedFile;
  }

  function drawCost(): void {
    // Falls back to the first size's price when the chosen one is not listed, and to an empty line
    // when there are no sizes.
    const sizes = may.make?.sizes ?? [];
    cost.textContent = (sizes.find(({ id }) => id === size.value) ?? sizes[0])?.cost ?? '';
  }

  function tell(text: string, look = ''): void {
    message.textContent = text;
    message.className = `${look} result`;
  }
}

function opener(open: () => unknown): HTMLElement {
  const button = h('button', {
    id: 'imgBtn',
    type: 'button',
    class: 'icon small',
    text: '🎨',
    'aria-label': 'Make a picture',
  });
  button.onclick = open;
  watch(
    () => {
      button.disabled = !allowed().makePicture;
    },
    'running',
    'buildBusy',
  );
  watchMay(() => {
    const { make } = may;
    // Only a definite refusal dims the button. While the status is still null it looks normal and
    // carries the general title.
    button.classList.toggle('dim', make?.allowed === false);
    button.title = (make?.allowed === false && make.note) || ABOUT;
  }, 'make');
  return button;
}

/**
 * Replacing the options loses the earlier choice, so one is set anew: the usual one if offered,
 * otherwise the first. With thumb and square512 on offer and square1024 as usual, thumb is chosen.
 */
function fill(list: HTMLSelectElement, choices: ImageChoice[] = [], usual: string): void {
  list.replaceChildren(...choices.map(({ id, label }) => h('option', { value: id, text: label })));
  const first = choices.find(({ id }) => id === usual) ?? choices[0];
  if (first) list.value = first.id;
}

function takeRefusal(code: string): void {
  if (code === 'out_of_credits') change({ balance: 0 });
  if (code !== 'signed_out') return;
  change({ signedIn: false });
  changeMay({ make: null });
}

function noteLeft({ leftThisHour }: Extract<ImageReply, { ok: true }>): void {
  // Without a status there is nothing to add the number to. Zero is a number too and is stored.
  if (may.make && typeof leftThisHour === 'number') {
    changeMay({ make: { ...may.make, leftThisHour } });
  }
}

function doneText(charged: number): string {
  // Written as a negation so that a charge that is not a number also ends here, instead of being
  // printed as an amount.
  if (!(charged > 0)) return 'Done!';
  return `Done! It used $${roundedUp(charged, 1000).toFixed(3)} of credit.`;
}
