import type { ConnInfo } from '../../common/connection';
import { bvl } from '../bridge';
import { add } from '../builder/chat';
import { byId, el } from '../elements';
import { orFailure } from '../jobs';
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
  const before = state.conn;
  change({ conn });
  const news = connectionNews(before, conn, everReady);
  if (news) add(news, 'st');
  if (conn.engine === 'roblox' && conn.state === 'connected' && !studioNotReady(conn)) {
    everReady = true;
  }
  const tools = toolsText(conn);
  if (tools) byId('tools').textContent = tools;
}

export function wasReady(): boolean {
  return everReady;
}

/** The dot and its words in the header, with the button that belongs to the engine. */
export function startConnection(): void {
  const dot = el('span', { id: 'dot', ariaHidden: 'true' });
  const text = el('span', { id: 'statusText', role: 'status' });
  const reconnect = el('button', {
    id: 'connect',
    type: 'button',
    className: 'small',
    textContent: 'Reconnect now',
  });
  reconnect.onclick = async () => {
    reconnect.disabled = true;
    applyConn(await bvl.connect().catch(() => undefined));
    reconnect.disabled = false;
  };
  const folder = el('button', {
    id: 'openFolder',
    type: 'button',
    className: 'small',
    textContent: 'Open folder',
  });
  folder.onclick = async () => {
    const reply = await orFailure(bvl.openFolder());
    if (!reply.ok) add(reply.text, 'err');
  };
  byId('connection').append(dot, text, reconnect, folder);

  watch(
    () => {
      const { conn, switching } = state;
      dot.classList.toggle('on', isConnected());
      const lines = twoLines(switching ? 'Switching…' : statusText(conn));
      text.replaceChildren(...lines.map((line) => el('span', { textContent: line })));
      text.title = conn.message ?? '';
      text.classList.toggle('bad', !switching && needsAttention(conn));
      reconnect.hidden = conn.engine !== 'roblox';
      folder.hidden = conn.engine !== 'godot';
    },
    'conn',
    'switching',
  );
  bvl.onConnState(applyConn);
  bvl.connState().then(applyConn, () => {});
}

/** Broken where both lines are about as long, so that the header stays one row and no word is cut. */
function twoLines(text: string): string[] {
  const unevenness = (at: number) => Math.abs(text.length - 2 * at);
  const cuts = [...text.matchAll(/ (?!—)/g)].map(({ index }) => index + 1);
  const cut = cuts.sort((a, b) => unevenness(a) - unevenness(b))[0];
  return cut ? [text.slice(0, cut), text.slice(cut)] : [text];
}
