import { allowed } from '../allowed';
import { add } from '../chat';
import { byId, h } from '../elements';
import { refocusPrompt } from '../prompt-focus';
import { state, watch } from '../state';
import { isPage } from '../web-game';
import { attachFile, chip, setAttachment, watchChip } from './attachment';
import { fileProblem, IMAGE_TYPES, kindOf, VIDEO_TYPES } from './media-rules';
import type { PreparedMedia } from './prepare';
import { CANNOT_READ, may, refreshReading, watchMay } from './status';

/** The paper clip, pasting and dropping, and the chip that shows what goes along. */
export function startAttaching(): void {
  const chooser = h('input', {
    type: 'file',
    accept: [...IMAGE_TYPES, ...VIDEO_TYPES].join(),
    hidden: true,
  });
  chooser.onchange = () => {
    attachFile(chooser.files?.[0]);
    // The same file may be chosen once more.
    chooser.value = '';
  };
  byId('buildControls').prepend(clip(chooser), chooser);
  byId('buildControls').before(makeChip());
  takePasted();
  takeDropped();
}

function clip(chooser: HTMLInputElement): HTMLElement {
  const button = h('button', {
    id: 'attachBtn',
    type: 'button',
    class: 'icon small',
    text: '📎',
    'aria-label': 'Add a picture or a short video',
  });
  button.onclick = async () => {
    if (state.running) return;
    const status = may.read?.allowed ? may.read : await refreshReading();
    if (status.allowed) chooser.click();
    else add(status.note || CANNOT_READ, 'st');
  };
  watch(() => {
    button.disabled = !allowed().attach;
  }, 'running');
  watchMay(() => {
    const { read } = may;
    button.classList.toggle('dim', read?.allowed === false);
    const more = (read?.allowed ? read.costImage : read?.note) ?? '';
    button.title = `Add a picture or a short video (or paste / drag one here). ${more}`.trimEnd();
  }, 'read');
  return button;
}

function makeChip(): HTMLElement {
  const picture = h('img', { alt: 'Your picture' });
  const name = h('p');
  const cost = h('p', { class: 'note' });
  const remove = h('button', {
    id: 'attachX',
    type: 'button',
    class: 'icon small',
    text: '✕',
    title: 'Remove',
    'aria-label': 'Remove the picture',
  });
  remove.onclick = () => {
    setAttachment(null);
    refocusPrompt();
  };
  const element = h(
    'div',
    { id: 'attachChip', role: 'status', hidden: true },
    picture,
    h(
      'div',
      {},
      name,
      cost,
      h('p', { class: 'note', text: "Please don't send photos of yourself or other people." }),
    ),
    remove,
  );
  watch(() => {
    remove.disabled = !allowed().attach;
  }, 'running');
  watchChip(() => {
    const { attached, preparing } = chip;
    element.hidden = !attached && !preparing;
    picture.hidden = !attached;
    name.textContent = attached ? nameOf(attached.media) : 'Getting it ready…';
    cost.textContent = attached ? costOf(attached.media, attached.reading !== null) : '';
    if (!attached) {
      picture.removeAttribute('src');
      return;
    }
    picture.src = attached.media.image;
    refocusPrompt();
  });
  return element;
}

function nameOf({ kind, frames, seconds, width, height }: PreparedMedia): string {
  return kind === 'video'
    ? `Short video: ${frames} frames from ${seconds} seconds`
    : `Picture (${width} × ${height})`;
}

function costOf({ kind }: PreparedMedia, isRead: boolean): string {
  if (isRead) return 'Already read: sending it again costs nothing more.';
  return (kind === 'video' ? may.read?.costVideo : may.read?.costImage) ?? '';
}

function takePasted(): void {
  byId('prompt').addEventListener('paste', (event) => {
    const file = [...(event.clipboardData?.files ?? [])].find(kindOf);
    if (!file) return;
    event.preventDefault();
    attachFile(file);
  });
}

function takeDropped(): void {
  const area = byId('composer');
  const mark = (on: boolean) => area.classList.toggle('dropping', on);
  area.addEventListener('dragover', (event) => {
    mark(event.dataTransfer?.types.includes('Files') === true);
  });
  area.addEventListener('dragleave', ({ relatedTarget }) => {
    if (!(relatedTarget instanceof Node && area.contains(relatedTarget))) mark(false);
  });
  area.addEventListener('drop', (event) => {
    mark(false);
    const files = [...(event.dataTransfer?.files ?? [])];
    const file = files.find(kindOf);
    if (file) attachFile(file);
    else if (files[0] && !files.some(isPage)) add(fileProblem(files[0]) ?? CANNOT_READ, 'err');
  });
}
