/*
 * Keeps the page's connection state current and shows it in the header, the chat and the list of
 * tools. States come in by event, by the question asked at the start and by the reply to a connect
 * button; all pass through `applyConn`, which stores them with `change`. The callback given to
 * `watch` sets the dot, the words and the buttons from `state`. `everReady` is never set back, so
 * a later connection is told as a return.
 */
import type { ConnInfo } from '../../common/connection';
import { bvl } from '../bridge';
import { add } from '../chat';
import { button, byId, h } from '../elements';
import { orFailure } from '../jobs';
import { refocusPromptSoon } from '../prompt-focus';
import { change, isConnected, state, watch } from '../state';
import {
  connectionNews,
  needsAttention,
  statusText,
  studioNotReady,
  toolsText,
} from './connection-texts';

/** Studio was connected and ready since the page loaded. */
let everReady = false;

/** Takes a connection state, from its event or from a reply that carries one. */
export function applyConn(conn?: ConnInfo): void {
  if (!conn?.engine) return;
  // Read before `change` replaces it, since the news depends on both the old and the new state.
  const before = state.conn;
  change({ conn });
  // Studio may come back with another place.
  if (conn.engine === 'roblox' && conn.state !== 'connected') change({ freshGame: '' });
  const news = connectionNews(before, conn, everReady);
  if (news) add(news, 'st');
  // This comes after the news is worded: set earlier, it would make the first ready connection
  // read "Reconnected".
  if (conn.engine === 'roblox' && conn.state === 'connected' && !studioNotReady(conn)) {
    everReady = true;
  }
  // While the tools are unknown, the text on the page stays as it was.
  const tools = toolsText(conn);
  if (tools) byId('tools').textContent = tools;
}

export function wasReady(): boolean {
  return everReady;
}

/** The dot and its words in the header, and the button that belongs to the engine. */
export function startConnection(): void {
  const dot = h('span', { id: 'dot', 'aria-hidden': 'true' });
  const text = h('span', { id: 'statusText', role: 'status' });
  const connect = async () => {
    // A failed call becomes undefined, which `applyConn` ignores, so the state shown does not
    // change.
    applyConn(await bvl.connect().catch(() => undefined));
    refocusPromptSoon();
  };
  const reconnect = button('Reconnect now', connect, 'small');
  reconnect.id = 'connect';
  const tryFolder = button('Try again', connect, 'gold');
  const folder = button(
    'Open folder',
    async () => {
      const reply = await orFailure(bvl.openFolder());
      if (!reply.ok) add(reply.text, 'err');
    },
    'small',
  );
  folder.id = 'openFolder';
  byId('connection').append(dot, text);
  byId('connectionTools').append(reconnect, folder);
  byId('buildHint').after(tryFolder);

  watch(
    () => {
      const { conn, switching } = state;
      dot.classList.toggle('on', isConnected());
      text.textContent = switching ? 'Switching…' : statusText(conn);
      text.title = conn.message ?? '';
      text.classList.toggle('bad', !switching && needsAttention(conn));
      reconnect.hidden = conn.engine !== 'roblox';
      folder.hidden = conn.engine !== 'godot';
      tryFolder.hidden = conn.engine !== 'godot' || conn.state !== 'error';
    },
    'conn',
    'switching',
  );
  // Listening starts before the state is asked for, so that a change in between is not missed.
  bvl.onConnState(applyConn);
  bvl.connState().then(applyConn, () => {});
}
