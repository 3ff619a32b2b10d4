import { showChat } from '../chat';
import { state, watch } from '../state';
import { startConnection } from './connection';
import { startEngineSwitch } from './engine-switch';
import { startGodotBar } from './godot-bar';
import { startGodot } from './godot-card';
import { startSetupCard } from './setup-card';

export { applyConn } from './connection';
export { switchEngine } from './engine-switch';
export { playGodot } from './godot-bar';
export { offerGodot } from './godot-card';
export { godotSettings } from './godot-settings';
export { openStudioGuide } from './studio-guide';

/** The engine switch, the connection's state and the cards about them. */
export function startEngine(): void {
  startEngineSwitch();
  startConnection();
  startSetupCard();
  startGodotBar();
  startGodot();
  watch(() => {
    if (state.running) showChat();
  }, 'running');
}
