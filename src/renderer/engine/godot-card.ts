import { godotCard, godotProgressText } from '../../common/flow';
import type { ChooseGodotReply, GodotDownloadProgress } from '../../common/godot-status';
import { bvl } from '../bridge';
import { add } from '../chat';
import { button, byId, h, note, once } from '../elements';
import { orFailure } from '../jobs';
import { refocusPromptSoon } from '../prompt-focus';
import { change, engine, state, watch } from '../state';

const WHY =
  'Vellumo uses the free Godot game engine to test your game while the AI builds it (so it can find and fix its own mistakes) and to play it. It comes from the official Godot page on GitHub and is safety-checked (SHA-512) before use. Godot is free and open source (MIT license).';

const card = byId('godotCard');

/** What the card shows beside the program's own status; forgotten when the page is. */
const now = {
  /** The player said "Not now". */
  declined: false,
  error: null as string | null,
  progress: null as GodotDownloadProgress | null,
};

/** Asks to download the Godot program, and shows how that goes. */
export function startGodot(): void {
  bvl.onGodotProgress((progress) => update({ progress }));
  watch(draw, 'godot', 'conn');
  void refreshGodot();
}

const ASK_EVERY_MS = 1000;
let asking: ReturnType<typeof setTimeout>;
/** This page has begun the download, so a reply tells of its end. */
let isOurs = false;

export async function refreshGodot(): Promise<void> {
  const godot = await bvl.godotStatus().catch(() => null);
  if (godot) change({ godot });
  clearTimeout(asking);
  // It was begun before the page was loaded anew.
  if (godot?.downloading && !isOurs) asking = setTimeout(refreshGodot, ASK_EVERY_MS);
}

/** Another try to offer the download, when something needs the program. */
export function offerGodot(): void {
  update({ declined: false });
  card.scrollIntoView({ block: 'nearest' });
}

export async function downloadGodot(): Promise<void> {
  const before = state.godot;
  if (!before || before.downloading) return;
  change({ godot: { ...before, downloading: true } });
  update({ declined: false, error: null, progress: null });
  isOurs = true;
  const reply = await orFailure(bvl.godotDownload());
  isOurs = false;
  change({ godot: 'status' in reply ? reply.status : before });
  if (reply.ok) add(reply.text, 'st');
  else if ('code' in reply && reply.code === 'cancelled') {
    add('Godot download cancelled. Press "Download Godot" any time.', 'st');
    update({ declined: true });
  } else update({ error: reply.text });
}

/** A Godot program that the player has already. */
export async function chooseGodot(): Promise<ChooseGodotReply> {
  const reply = await orFailure(bvl.godotChooseExe());
  if (reply.text) add(reply.text, reply.ok ? 'st' : 'err');
  if (reply.ok) update({ declined: false, error: null });
  await refreshGodot();
  return reply;
}

export async function useDownloadedGodot(): Promise<void> {
  const godot = await bvl.godotClearExe().catch(() => null);
  if (godot) change({ godot });
}

function update(values: Partial<typeof now>): void {
  Object.assign(now, values);
  draw();
}

let shown = '';
const progressParts = once(() => ({
  bar: h('progress', { max: 100 }),
  progressText: h('p', { role: 'status' }),
}));

function draw(): void {
  const { bar, progressText } = progressParts();
  const view = godotCard(state.godot, { engine: engine(), ...now });
  if (view.show && view.view === 'progress') {
    const progress = now.progress ?? state.godot?.progress;
    bar.value = progress?.percent ?? 0;
    progressText.textContent = godotProgressText(progress);
  }
  // Drawn anew only when it shows something else, so that a focused button keeps the focus.
  if (shown === JSON.stringify(view)) return;
  shown = JSON.stringify(view);
  // The button that was pressed goes, and the player types on.
  if (card.contains(document.activeElement)) refocusPromptSoon();
  card.hidden = !view.show;
  if (!view.show) return;
  switch (view.view) {
    case 'ask':
      card.replaceChildren(
        heading(view.title),
        note(WHY),
        row(
          view.canDownload && button('Download Godot', downloadGodot, 'gold'),
          button('I already have Godot', chooseGodot),
          button('Not now', () => {
            update({ declined: true });
            add(
              "OK! I can still build, but I can't test the game until Godot is downloaded.",
              'st',
            );
          }),
        ),
      );
      break;
    case 'progress':
      card.replaceChildren(
        heading('Getting Godot…'),
        bar,
        row(
          progressText,
          button('Cancel', () => bvl.godotCancel()),
        ),
      );
      break;
    case 'error':
      card.replaceChildren(
        heading('Godot download stopped'),
        h('p', { class: 'bad', role: 'alert', text: view.text }),
        row(
          button('Retry', downloadGodot, 'gold'),
          button('Not now', () => update({ error: null, declined: true })),
        ),
      );
  }
}

const heading = (text: string) => h('h3', { text });
const row = (...children: (Node | false)[]) => h('div', { class: 'row' }, ...children);
