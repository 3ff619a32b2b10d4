import type { RenameReply } from '../../common/games/my-games';
import { bvl } from '../bridge';
import { button, h } from '../elements';
import { orFailure } from '../jobs';

/** As a child counts: an emoji is one. */
export const MAX = 30;

export type Renamed = Extract<RenameReply, { ok: true }>;

interface RenameForm {
  element: HTMLElement;
  /** Puts the cursor into the field, with its text selected. */
  focus(): void;
}

/**
 * The form that gives a game its name. The server decides whether others may read it. `closed` runs
 * when the form is gone, with the answer after a good rename.
 */
export function renameForm(
  game: { id: string; name: string },
  closed: (renamed?: Renamed) => void,
): RenameForm {
  const field = h('input', {
    maxlength: MAX,
    placeholder: 'Name your game',
    'aria-label': 'Name your game',
  });
  const counter = h('span', { class: 'note' });
  const message = h('p', { class: 'bad', role: 'status' });
  const count = () => {
    counter.textContent = `${[...field.value].length}/${MAX}`;
  };
  // A name from before may be longer; the limit is for typing.
  field.value = game.name;
  count();

  const close = (renamed?: Renamed) => {
    element.remove();
    closed(renamed);
  };
  const save = button(
    'Save',
    async () => {
      const name = field.value.trim();
      if (name === game.name) return close();
      message.textContent = '';
      const reply = name
        ? await orFailure(bvl.myGamesRename(game.id, name))
        : { ok: false as const, text: 'Type a name for your game.' };
      if (reply.ok) return close(reply);
      message.textContent = reply.text || 'Could not rename it.';
      field.focus();
    },
    'gold',
  );
  field.oninput = count;
  field.onkeydown = (event) => {
    if (event.isComposing || event.key !== 'Enter') return;
    event.preventDefault();
    save.click();
  };
  const element = h(
    'div',
    { class: 'nameBox', 'data-id': game.id },
    h('strong', { text: '✏️ Name your game' }),
    h(
      'div',
      { class: 'row' },
      field,
      counter,
      save,
      button('Cancel', () => close(), 'cancel'),
    ),
    message,
  );
  // Before the window around it, which would close.
  element.addEventListener('keydown', (event) => {
    if (event.key === 'Escape') close();
  });
  return {
    element,
    focus: () => {
      field.focus();
      field.select();
    },
  };
}
