import { primaryEnabled } from '../common/flow';
import { isConnected, type PageState, state } from './state';

/** Which controls may be pressed now: the one place that decides it, from the page's state alone. */
export function allowed(page: Readonly<PageState> = state) {
  const { mode, running, buildBusy, sideBusy, webOn } = page;
  const idle = !running;
  const connected = isConnected(page);
  /** A web game needs no engine. */
  const reachable = connected || webOn;
  const asksBeside = mode === 'chat' && running && buildBusy;
  return {
    build: asksBeside ? !sideBusy : primaryEnabled(mode, { connected: reachable, running }),
    cont: idle && reachable && page.canContinue,
    stop: running,
    newChat: idle,
    newGame: idle,
    modes: idle || buildBusy,
    engines: idle && !page.switching,
    testPart: idle && connected && page.conn.engine === 'roblox',
    /** It would change a game that is not on screen while a web game is. */
    undo: idle && page.undo.count > 0 && !webOn,
    fix: idle && reachable,
    play: idle && connected,
    editor: connected,
    buildList: idle && connected,
    plan: idle,
    attach: idle,
    makePicture: idle || buildBusy,
  };
}
