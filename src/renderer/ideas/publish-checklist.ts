import { allowed } from '../allowed';
import { createDialog } from '../dialogs';
import { byId, h, note } from '../elements';
import { makePictureFor } from '../pictures';
import { engine, watch } from '../state';
import {
  checklistProgress,
  type PublishStep,
  RBX_DESC_MAX,
  RBX_NAME_MAX,
  RBX_STEPS,
} from './publish-steps';

/** Step by step to a game on Roblox. It only guides: the player publishes in Roblox Studio. */
export function startPublishChecklist(): void {
  const message = h('p', { class: 'result', role: 'status' });
  const progress = h('p', { id: 'publishProgress' });
  const name = copied(
    'Game name',
    h('input', { maxlength: RBX_NAME_MAX, spellcheck: 'true', placeholder: 'Lava Obby Adventure' }),
    RBX_NAME_MAX,
  );
  const description = copied(
    'Description',
    h('textarea', {
      rows: 2,
      maxlength: RBX_DESC_MAX,
      placeholder: 'Jump over lava, reach the top and win! 10 fun stages.',
    }),
    RBX_DESC_MAX,
  );
  const ticks: Record<string, boolean> = {};
  const rows = RBX_STEPS.map(drawStep);
  const close = h('button', { type: 'button', text: 'Close' });
  const dialog = createDialog(
    'rbxPanel',
    '📋 Roblox publish checklist',
    [
      note(
        'Follow these steps to put your game on Roblox. You publish it yourself in Roblox Studio (ask a grown-up to help). Vellumo never publishes anything for you.',
      ),
      name.element,
      description.element,
      h('ol', {}, rows),
      h('div', { class: 'ending' }, progress, message, close),
    ],
    { wide: true },
  );
  close.onclick = dialog.close;

  const opener = h('button', {
    id: 'rbxBtn',
    type: 'button',
    class: 'small',
    text: '📋 Roblox publish checklist',
    title:
      'Step by step: name, pictures, age questions and who can play. You publish it yourself in Roblox Studio.',
  });
  opener.onclick = () => {
    tell('');
    drawProgress();
    dialog.open(name.box);
  };
  byId('gameTools').append(opener);
  watch(() => {
    opener.hidden = engine() !== 'roblox';
  }, 'conn');

  function drawStep({ id, title, text, make }: PublishStep, at: number): HTMLElement {
    const tick = h('input', { type: 'checkbox' });
    const words = h('span', {}, h('b', { text: `${at + 1}. ${title}` }), h('small', { text }));
    const row = h('li', {}, h('label', { class: 'tick' }, tick, words));
    tick.onchange = () => {
      ticks[id] = tick.checked;
      row.classList.toggle('done', tick.checked);
      drawProgress();
    };
    if (id === 'share') {
      const button = h('button', { type: 'button', class: 'small', text: '🚀 Publish Game' });
      button.onclick = () => {
        dialog.close();
        // Opened from there, the checklist returns to it.
        if (byId('pubPanel').hidden) byId('publishBtn').click();
      };
      row.append(button);
    }
    if (make) {
      const button = h('button', { type: 'button', class: 'small', text: '🎨 Make it' });
      button.onclick = () => void makePicture(make);
      row.append(button);
    }
    return row;
  }

  function drawProgress(): void {
    progress.textContent = checklistProgress(ticks).text;
  }

  /** The picture's panel opens above this one, which is there again when it closes. */
  async function makePicture(use: 'icon' | 'thumbnail'): Promise<void> {
    if (!allowed().makePicture) {
      tell('Making pictures works when no Build is starting. Try again in a moment.', 'bad');
      return;
    }
    tell('');
    const game = name.box.value.trim();
    const about = `Game ${use}${game && ` for "${game}"`}: `;
    const uses = use === 'icon' ? ['logo', 'icon'] : ['thumbnail'];
    if (await makePictureFor({ uses, about })) return;
    tell('Making pictures is not available right now (are you signed in?).', 'bad');
  }

  function tell(text: string, look = ''): void {
    message.textContent = text;
    message.className = `${look} result`;
  }

  /** A box whose text is meant for Roblox Studio. */
  function copied<Box extends HTMLInputElement | HTMLTextAreaElement>(
    label: string,
    box: Box,
    most: number,
  ) {
    const count = h('small', { class: 'note' });
    const copy = h('button', { type: 'button', text: 'Copy', 'aria-label': `Copy: ${label}` });
    copy.onclick = async () => {
      const text = box.value.trim();
      if (!text) {
        tell('Type it first.', 'bad');
        box.focus();
        return;
      }
      const done = await copyText(text, box);
      if (done) tell('Copied! Paste it in Roblox Studio.', 'good');
      else tell('Could not copy. Select the text and press Ctrl+C.', 'bad');
    };
    const draw = () => {
      count.textContent = `${box.value.length}/${most}`;
    };
    box.oninput = draw;
    draw();
    const words = h('span', {}, `${label} `, count);
    const element = h('div', { class: 'copied' }, h('label', { class: 'field' }, words, box), copy);
    return { element, box };
  }
}

async function copyText(
  text: string,
  box: HTMLInputElement | HTMLTextAreaElement,
): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    box.select();
    return document.execCommand('copy');
  }
}
