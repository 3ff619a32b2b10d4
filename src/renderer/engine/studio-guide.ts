import type { ConnInfo } from '../../common/connection';
import { bvl } from '../bridge';
import { createDialog } from '../dialogs';
import { button, h, once } from '../elements';
import { state } from '../state';
import { applyConn } from './connection';
import { cornerPicture } from './studio-pictures';

const CHECK_EVERY_MS = 2000;
const DONE_STAYS_MS = 700;

const guide = once(createGuide);

/** Helps to get Roblox Studio ready for a Build. True once it is, false when the player gave up. */
export const openStudioGuide = () => guide().openStudioGuide();

function createGuide() {
  const opened = h('p', { class: 'good', text: '✅ Studio is open' });
  const connected = h('p', { class: 'good', text: '✅ Connected' });
  const status = h('p', { role: 'status' });

  let end: (ready: boolean) => void = () => {};

  const dialog = createDialog(
    'studioGuide',
    '🟥 Get Roblox Studio ready',
    [
      h('p', {
        text: 'Your game builds inside Roblox Studio. Do these 2 steps, then I keep going by myself.',
      }),
      h(
        'ol',
        { class: 'steps' },
        h(
          'li',
          {},
          h('p', {}, 'Open Roblox Studio and open a place (a blank Baseplate is great).'),
          opened,
        ),
        h(
          'li',
          {},
          h(
            'p',
            {},
            'Turn on the connection: click the small ',
            h('strong', { text: 'MCP off' }),
            ' label in the very bottom-right corner of the Studio window and switch ',
            h('strong', { text: 'Enable Studio as MCP server' }),
            ' to ON.',
          ),
          cornerPicture(),
          h('p', {
            class: 'note',
            text: "Don't see it? Open Assistant, then “…”, then Settings, then MCP Servers. It is on when the corner says “MCP · 1”.",
          }),
          connected,
        ),
      ),
      h(
        'div',
        { class: 'ending' },
        status,
        button('Cancel', () => end(false)),
      ),
    ],
    { wide: true, keys: { Escape: () => end(false) } },
  );

  async function openStudioGuide(): Promise<boolean> {
    const now = await bvl.connState().catch(() => state.conn);
    if (isReady(now)) return true;
    end(false);
    const answer = new Promise<boolean>((resolve) => {
      end = (ready) => {
        end = () => {};
        dialog.close();
        resolve(ready);
      };
    });
    draw(now, null);
    // Not with the cursor on Cancel: who is still typing would press it.
    dialog.open();
    void watchStudio();
    return answer;
  }

  /** Looks again and again, each time after the last look has ended, until the guide is closed. */
  async function watchStudio(): Promise<void> {
    const mine = end;
    for (let check = 1; end === mine; check++) {
      const running = await bvl.studioRunning().catch(() => null);
      if (check % 2 === 0) await bvl.connect().catch(() => null);
      let conn = await bvl.connState().catch(() => state.conn);
      if (conn.state === 'connected') conn = await bvl.studioCheck().catch(() => conn);
      if (end !== mine) return;
      draw(conn, running);
      if (isReady(conn)) {
        applyConn(conn);
        setTimeout(() => end === mine && mine(true), DONE_STAYS_MS);
        return;
      }
      await new Promise((resolve) => setTimeout(resolve, CHECK_EVERY_MS));
    }
  }

  function draw(conn: ConnInfo, running: boolean | null): void {
    const ready = isReady(conn);
    const there = running === true || conn.state === 'connected';
    opened.hidden = !there;
    connected.hidden = !ready;
    if (ready) status.textContent = '✅ Connected! Getting your Roblox Build ready…';
    else if (conn.readyReason === 'playing') {
      status.textContent = 'Roblox Studio is playtesting. Press Stop in Studio…';
    } else if (there) {
      status.textContent = 'Roblox Studio is open. Now turn on the connection (step 2)…';
    } else status.textContent = 'Waiting for Roblox Studio…';
  }

  return { openStudioGuide };
}

function isReady(conn: ConnInfo): boolean {
  return conn.engine === 'roblox' && conn.state === 'connected' && conn.ready !== false;
}
