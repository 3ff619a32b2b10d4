/*
 * Offers what can be done with a Godot game as a bar that shows only while Godot is the engine.
 * Play and editor go through `run`, which puts the reply in the chat and, if the program is
 * missing, offers its download. `playGodot` gives other callers the same path.
 */
import { godotReadyText } from '../../common/flow';
import type { GodotRunResult } from '../../common/godot-run';
import { allowed } from '../allowed';
import { bvl } from '../bridge';
import { add } from '../chat';
import { byId, h } from '../elements';
import { orFailure } from '../jobs';
import { engine, state, watch } from '../state';
import { downloadGodot, offerGodot } from './godot-card';

/** What can be done with the open Godot game. */
export function startGodotBar(): void {
  // The shared `button` of the elements turns itself on again after a press; this plain one leaves
  // `disabled` to `allowed()` alone.
  const button = (id: string, text: string, press: () => unknown) =>
    h('button', { id, type: 'button', text, on: { click: () => void press() } });
  const play = button('gPlay', '▶ Play', playGodot);
  play.className = 'play';
  const editor = button('gEditor', 'Open in Godot editor', () => run(() => bvl.godotEditor()));
  const download = button('godotDownload', 'Download Godot', downloadGodot);
  const ready = h('span', { id: 'godotReady', class: 'note', role: 'status' });
  const bar = byId('godotBar');
  bar.append(play, editor, download, ready);

  watch(() => {
    const { godot } = state;
    bar.hidden = engine() !== 'godot';
    play.disabled = !allowed().play;
    editor.disabled = !allowed().editor;
    // Offered only once the status is known and says that the program is neither installed nor on
    // its way.
    download.hidden = !godot || godot.installed || godot.downloading;
    ready.textContent = godotReadyText(godot);
  });
}

/** Starts the open Godot game in a window of its own. */
export function playGodot(): Promise<void> {
  return run(() => bvl.godotPlay());
}

async function run(request: () => Promise<GodotRunResult>): Promise<void> {
  const reply = await orFailure(request());
  add(reply.text, reply.ok ? 'st' : 'err');
  // Not every reply has this field, hence the `in` test before it is read.
  if ('notInstalled' in reply && reply.notInstalled) offerGodot();
}
