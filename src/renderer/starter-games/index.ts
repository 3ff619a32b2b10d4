/*
 * Brings the ready-to-play games into the builder page. A button opens and closes their panel,
 * watchers show, hide or lock it as the shared state changes, and a picked card goes to
 * `startStarter`, which makes the game and opens it.
 */
import { bvl } from '../bridge';
import { add, clearChat } from '../chat';
import { byId, h } from '../elements';
import { applyConn, playGodot } from '../engine';
import { runJob } from '../jobs';
import { change, engine, state, watch } from '../state';
import { hide, type PanelOptions, render, show } from './panel';

export const BvlStarters = { show, hide, render };

/** The player has a game to go on with. */
export function hideStarterGames(): void {
  hide(byId('sgPanel'));
}

/** Games to play at once and then to change: the quickest way to a first game. */
export function startStarterGames(): void {
  const box = byId('sgPanel');
  const options: PanelOptions = {
    box,
    info: () => bvl.starterInfo(),
    start: (id) => void startStarter(id, box),
    brandNewKey: 'bvl.firstgame',
  };

  const open = h('button', {
    id: 'sgOpen',
    type: 'button',
    text: '🎮 Ready-to-play games',
    title: '11 games you can play right now and make your own. Free, no Build Credits.',
  });
  open.onclick = async () => {
    if (!box.hidden) return hide(box);
    // Forced, so the games are offered even with a game open. False means they cannot be played
    // now, and the chat says what to do.
    if (await show(options, true)) box.scrollIntoView({ block: 'nearest' });
    else {
      const text = 'Ready-to-play games are Godot games. Switch to Godot (top bar), then pick one.';
      add(text, 'st');
    }
  };
  byId('newGame').after(open);

  // Matches no engine, so the first run counts as a change. Later changes of `conn` that keep the
  // engine leave the panel alone.
  let before = '';
  watch(() => {
    if (engine() === before) return;
    before = engine();
    if (before === 'godot') void greet(options);
    else hide(box);
  }, 'conn');
  watch(() => {
    if (state.freshGame) void show(options, true);
  }, 'freshGame');
  watch(() => {
    if (state.running && !state.opening) hide(box);
    for (const button of box.querySelectorAll('button')) button.disabled = state.running;
  }, 'running');
}

/** Whoever has no game yet is offered one, where it is seen. */
async function greet(options: PanelOptions): Promise<void> {
  if (!(await show(options))) return;
  options.box.querySelector('#firstGameBtn')?.scrollIntoView({ block: 'nearest' });
}

async function startStarter(id: string, box: HTMLElement): Promise<void> {
  if (state.running) {
    add('Please wait until the Build finishes, then pick a game.', 'st');
    return;
  }
  add('Making your game…', 'st');
  const reply = await runJob(() => bvl.starterStart(id), { opening: true });
  // Applied before the check for failure, since a failed reply may carry a new state too.
  if ('state' in reply) applyConn(reply.state);
  if (!reply.ok) {
    add(reply.text, 'err');
    return;
  }
  hide(box);
  change({ canContinue: false, freshGame: '', mode: 'build' });
  // Has to come before the reply is added, or that message would be cleared with the old chat.
  clearChat();
  add(reply.text, 'st');
  await playGodot();
}
