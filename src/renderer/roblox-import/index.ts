import type {
  ImportDone,
  ImportProgress,
  RobloxImportStatus,
} from '../../common/games/roblox-import';
import { bvl } from '../bridge';
import { createDialog } from '../dialogs';
import { h, note } from '../elements';
import { orFailure } from '../jobs';
import { createRow, type ProgressRow } from './progress-row';

interface ImportState {
  status: RobloxImportStatus | null;
  /** The ticked games. */
  picked: Set<string>;
  rows: Map<string, ProgressRow>;
  running: boolean;
  signing: boolean;
}

const NO_GAMES =
  'No games were shared. Press Sign out of Roblox, sign in again and tick your games on the Roblox page.';

type Say = (text: string, ok: boolean) => void;

/** The panel that brings the player's Roblox games over. `reload` draws My games anew. */
export function startRobloxImport(reload: () => void) {
  const state: ImportState = {
    status: null,
    picked: new Set(),
    rows: new Map(),
    running: false,
    signing: false,
  };
  const button = (id: string, text: string, press: () => unknown, className = '') =>
    h('button', { type: 'button', id, class: className, text, on: { click: () => press() } });

  const signIn = button('rbxSignIn', 'Sign in with Roblox', startSignIn, 'gold');
  const signedOut = h(
    'div',
    { class: 'stack' },
    signIn,
    note(
      'Opens Roblox in your browser. Tick the games to share on the Roblox page, then come back here.',
    ),
  );
  const user = h('span', { class: 'rbxUser' });
  const refresh = button('rbxRefresh', '↻ Refresh list', refreshList, 'small');
  const signOut = button('rbxSignOut', 'Sign out of Roblox', endSignIn, 'small');
  const signedIn = h('div', { class: 'row', hidden: true }, user, refresh, signOut);
  const games = h('div', { id: 'rbxGames' });
  const run = button('rbxRun', '📥 Import selected games', startImport, 'gold');
  const stop = button('rbxStop', 'Stop', stopImport);
  const actions = h('div', { class: 'row', hidden: true }, run, stop);
  const progress = h('div', { id: 'rbxProgress' });
  const message = h('p', { id: 'rbxMsg', class: 'result', 'aria-live': 'polite' });
  const dialog = createDialog(
    'rbxImport',
    '📥 Import from Roblox',
    [
      h(
        'p',
        { class: 'note' },
        'Bring games ',
        h('strong', { text: 'you made' }),
        ' on Roblox into ',
        h('strong', { text: 'Vellumo Mobile Studio' }),
        ', a Roblox Studio-friendly builder. You sign in on the Roblox website and choose which games to share. Only your own place and the meshes, images and sounds you uploaded are copied to this PC. Pieces made by other creators are never copied: they show as plain stand-ins.',
      ),
      note(
        'You can walk through your place right away. Its scripts do not run here: press 🔨 Continue Build on it to make things happen.',
      ),
      signedOut,
      signedIn,
      games,
      actions,
      progress,
      h('div', { class: 'ending' }, message, button('rbxClose', 'Close', close)),
    ],
    { wide: true, keys: { Escape: close } },
  );

  const say: Say = (text, ok) => {
    message.textContent = text;
    message.className = `result ${text && (ok ? 'good' : 'bad')}`;
  };

  function paint(): void {
    const { status, picked, running, signing } = state;
    const isIn = status?.signedIn === true;
    signedOut.hidden = isIn;
    signedIn.hidden = !isIn;
    signIn.disabled = signing;
    signIn.textContent = signing
      ? 'Waiting for Roblox… (finish in your browser)'
      : 'Sign in with Roblox';
    user.textContent = userLine(status);
    refresh.disabled = running;
    signOut.disabled = running;
    drawGames();
    actions.hidden = !isIn || status.games.length === 0;
    run.disabled = running || picked.size === 0;
    const what = picked.size > 1 ? `${picked.size} games` : 'selected game';
    run.textContent = running ? 'Importing…' : `📥 Import ${what}`;
    stop.hidden = !running;
  }

  function drawGames(): void {
    const { status, picked, running } = state;
    const focused = document.activeElement?.getAttribute('data-game');
    const shared = status?.signedIn ? status.games : [];
    games.replaceChildren(
      ...shared.map(({ universeId, name, visibility }) => {
        const tick = h('input', {
          type: 'checkbox',
          checked: picked.has(universeId),
          disabled: running,
          'data-game': universeId,
        });
        tick.onchange = () => {
          if (tick.checked) picked.add(universeId);
          else picked.delete(universeId);
          paint();
        };
        const seen = visibility === 'PRIVATE' ? 'private' : visibility.toLowerCase();
        const label = h('label', { class: 'tick' }, tick, h('strong', { text: name }));
        if (seen) label.append(h('span', { class: 'note', text: seen }));
        return label;
      }),
    );
    if (status?.signedIn && shared.length === 0) games.append(note(NO_GAMES));
    // They are drawn anew with every tick; a keyboard keeps its place.
    games.querySelector<HTMLElement>(`[data-game="${focused}"]`)?.focus();
  }

  async function open(): Promise<void> {
    dialog.open();
    say('', true);
    state.status = await bvl.rbxImportStatus().catch(() => null);
    // It may have begun before this page was loaded.
    state.running ||= state.status?.running === true;
    paint();
    if (state.status && !state.status.setUp) {
      say('Import from Roblox is not set up in this version yet.', false);
    } else if (state.status?.signedIn && state.status.games.length === 0) {
      const reply = await orFailure(bvl.rbxImportGames());
      if (reply.ok) state.status = reply;
      else say(reply.text, false);
      paint();
    }
  }

  function close(): void {
    if (state.signing) void bvl.rbxImportCancelSignIn().catch(() => {});
    dialog.close();
  }

  async function startSignIn(): Promise<void> {
    if (state.signing) return;
    state.signing = true;
    paint();
    say(
      'Roblox opened in your browser. Sign in there, tick the games to share and press Confirm.',
      true,
    );
    const reply = await orFailure(bvl.rbxImportSignIn());
    state.signing = false;
    if (reply.ok) {
      state.status = reply;
      state.picked = new Set(reply.games.map((game) => game.universeId));
      say(reply.games.length > 0 ? 'Pick the games to import.' : '', true);
    } else say(reply.text || 'Sign-in did not finish.', false);
    paint();
  }

  async function refreshList(): Promise<void> {
    const reply = await orFailure(bvl.rbxImportGames());
    if (reply.ok) {
      state.status = reply;
      say('', true);
    } else say(reply.text || 'Could not load your games.', false);
    paint();
  }

  async function endSignIn(): Promise<void> {
    const status = await bvl.rbxImportSignOut().catch(() => null);
    if (status) state.status = status;
    state.picked.clear();
    say('Signed out of Roblox on this PC.', true);
    paint();
  }

  async function startImport(): Promise<void> {
    if (state.picked.size === 0) return;
    progress.replaceChildren();
    state.rows.clear();
    const reply = await orFailure(bvl.rbxImportRun([...state.picked]));
    if (!reply.ok) return say(reply.text || 'Could not start the import.', false);
    state.running = true;
    say('Importing. This can take a few minutes for a big game. You can keep using Vellumo.', true);
    paint();
  }

  function stopImport(): void {
    void bvl.rbxImportStop().catch(() => {});
    say('Stopping after the current step…', true);
  }

  bvl.onRbxImportProgress((event: ImportProgress) => {
    let row = state.rows.get(event.game);
    if (!row) {
      row = createRow(event.name);
      state.rows.set(event.game, row);
      progress.append(row.element);
      row.element.scrollIntoView({ block: 'nearest' });
    }
    row.show(event);
  });

  bvl.onRbxImportDone(({ results, stopped }: ImportDone) => {
    state.running = false;
    const imported = results.filter((result) => result.ok);
    const names = imported.map((result) => `“${result.name}”`).join(', ');
    if (imported.length > 0) {
      const [are, one] = imported.length > 1 ? ['They are', 'one'] : ['It is', 'it'];
      const kept = imported.some(({ again }) => again)
        ? ' How it was before, with your own changes, is under 🕘 Versions.'
        : '';
      say(`Imported ${names}. ${are} in My games: press ▶ Play on ${one}.${kept}`, true);
    } else if (stopped) say('Import stopped.', false);
    else say(`Nothing was imported. ${results[0]?.text ?? ''}`, false);
    for (const { ok, universeId, text } of results) {
      if (!ok) state.rows.get(universeId)?.fail(text);
    }
    paint();
    reload();
  });

  async function exportGame(game: { id: string }, tell: Say): Promise<void> {
    const reply = await orFailure(bvl.rbxImportExport(game.id));
    if ('cancelled' in reply && reply.cancelled) return;
    tell(reply.text || 'Could not export.', reply.ok);
  }

  paint();
  return { BvlRbxImport: { open, exportGame, _state: state } };
}

function userLine(status: RobloxImportStatus | null): string {
  if (!status?.signedIn || !status.user) return '';
  const { name, displayName } = status.user;
  const shown = displayName || name;
  return `Signed in to Roblox as ${shown}${name && name !== shown ? ` (@${name})` : ''}`;
}
