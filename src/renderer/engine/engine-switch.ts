import type { Engine } from '../../common/settings';
import { allowed } from '../allowed';
import { bvl } from '../bridge';
import { add } from '../chat';
import { byId, h } from '../elements';
import { refocusPromptSoon } from '../prompt-focus';
import { change, engine, state, watch } from '../state';
import { applyConn } from './connection';

const NAMES: Record<Engine, string> = { roblox: 'Roblox Studio', godot: 'Mobile Builder' };
const FULL_NAME = 'Vellumo Mobile Roblox-Friendly Builder';

/** What is on its way; the button shows it at once. */
let wanted: Engine | null = null;

export function startEngineSwitch(): void {
  const button = (to: Engine) => {
    const made = h('button', { type: 'button', text: NAMES[to] });
    made.onclick = () => switchEngine(to);
    return made;
  };
  const buttons = { roblox: button('roblox'), godot: button('godot') };
  buttons.roblox.id = 'engRoblox';
  buttons.godot.id = 'engGodot';
  buttons.godot.title = `${FULL_NAME} · powered by Godot 4`;
  const choice = h('div', { class: 'choice', role: 'group' }, buttons.roblox, buttons.godot);
  choice.ariaLabel = 'What you build with';
  // The space is for its name: without one a screen reader runs the words together.
  buttons.godot.append(' ', h('small', { text: 'Powered by Godot 4' }));
  byId('engineSwitch').append(choice);
  // Where the player looks who cannot press Build.
  byId('buildHint').after(mobileBuilderButton());
  watch(
    () => {
      for (const [name, each] of Object.entries(buttons)) {
        each.disabled = !allowed().engines;
        each.ariaPressed = String(name === (wanted ?? engine()));
      }
    },
    'conn',
    'switching',
    'running',
  );
}

/** The way on for who has no Studio at all. */
export function mobileBuilderButton(): HTMLButtonElement {
  const button = h('button', {
    type: 'button',
    class: 'gold',
    text: 'Use Mobile Builder instead',
  });
  button.onclick = () => void switchEngine('godot');
  watch(
    () => {
      button.hidden = state.conn.state !== 'not-found' || state.webOn;
    },
    'conn',
    'webOn',
  );
  return button;
}

/** The main process decides; until it has answered, the new engine only looks chosen. */
export async function switchEngine(to: Engine): Promise<void> {
  if (state.running || state.switching || to === engine()) return;
  wanted = to;
  change({ switching: true });
  const before = state.conn;
  const reply = await bvl.setEngine(to).catch(() => ({
    ok: false as const,
    text: 'Could not switch. Please try again.',
    state: state.conn,
  }));
  wanted = null;
  change({ switching: false });
  // An event that came meanwhile is newer: without Studio, the search for it ends at once.
  if (state.conn === before) applyConn(reply.state);
  if (!reply.ok) add(reply.text, 'err');
  else if (to === 'roblox') add('Switched to Roblox Studio.', 'st');
  else add(`Switched to ${FULL_NAME}, powered by Godot 4.`, 'st');
  refocusPromptSoon();
}
