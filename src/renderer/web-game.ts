import { cut } from '../common/cut';
import type { WebGameState } from '../common/games/web-game';
import { bvl } from './bridge';
import { add } from './chat';
import { createDialog } from './dialogs';
import { byId, h, once } from './elements';
import { orFailure } from './jobs';
import { refocusPrompt } from './prompt-focus';
import { change, state } from './state';

const MAX_BYTES = 200_000;
const NAME_LENGTH = 80;

const bar = byId('webBar');
const openName = once(() => h('strong'));
let openImport = () => {};

/** Shows which web game is open, if one is; it then stands before the engine's game. */
function show(game: WebGameState): void {
  document.body.classList.toggle('webOn', game.on);
  bar.hidden = !game.on;
  if (game.on) openName().textContent = game.name;
  // The game behind it starts its conversation afresh.
  if (game.on || state.webOn) change({ webOn: game.on, canContinue: game.on, halfBuilt: false });
}

async function refresh(): Promise<void> {
  const game = await bvl.webState().catch(() => null);
  if (game) show(game);
}

/** Opens the web game in its own safe window. */
export async function playWebGame(): Promise<void> {
  const reply = await orFailure(bvl.webPlay());
  add(reply.text, reply.ok ? 'st' : 'err');
}

async function close(): Promise<void> {
  const reply = await orFailure(bvl.webClose());
  if (reply.ok) {
    await refresh();
    add('Closed the web game. You are back on your Godot / Roblox game.', 'st');
  } else add(reply.text, 'err');
  refocusPrompt();
}

/** A file that becomes a web game, wherever it is dropped. */
export function isPage({ name }: File): boolean {
  return /\.html?$/i.test(name);
}

/** For what else opens or closes a web game. */
export const BvlWeb = { open: () => openImport(), refresh, show };

/** The panel to import a game, and the bar of the open web game. `pickGame` shows the player's own. */
export function startWebGame(pickGame: () => void): void {
  const button = h('button', {
    id: 'importBtn',
    type: 'button',
    class: 'small',
    text: '📥 Import',
    title: 'Import a game: one from My games, or paste a web page (HTML)',
    'aria-label': 'Import a game',
  });
  byId('buildControls').append(button);
  openImport = createImportPanel(pickGame);
  button.onclick = openImport;

  const playButton = h('button', {
    type: 'button',
    class: 'play',
    text: '▶ Play',
  });
  playButton.onclick = playWebGame;
  const closeButton = h('button', {
    type: 'button',
    class: 'small',
    text: 'Close',
    title: 'Go back to your Godot / Roblox game',
  });
  closeButton.onclick = close;
  bar.append(
    h('p', {}, '🌐 Web game: ', openName()),
    h('p', {
      class: 'note',
      text: 'The AI changes its page when you press Build. Play opens it in its own safe window.',
    }),
    playButton,
    closeButton,
  );
  bvl.onWebState(show);
  void refresh();
}

/** The panel that brings a game here. `pickGame` shows the player's own. Answers what opens it. */
function createImportPanel(pickGame: () => void): () => void {
  const name = h('input', { maxlength: NAME_LENGTH, placeholder: 'My web game' });
  const page = h('textarea', { rows: 10, spellcheck: 'false', placeholder: '<!DOCTYPE html> …' });
  const file = h('input', { type: 'file', accept: '.html,.htm,text/html', hidden: true });
  const choose = h('button', { type: 'button', text: 'Or open an .html file…' });
  const message = h('p', { class: 'result', role: 'status' });
  const make = h('button', { type: 'button', class: 'gold', text: '🌐 Make it my game' });
  const cancel = h('button', { type: 'button', text: 'Cancel' });
  const fromMyGames = way(
    '📂 Import from My games',
    'Pick one of your games and keep building it.',
  );
  const paste = way(
    '📋 Paste HTML',
    'A web game (one HTML page) becomes your own game the AI can keep changing.',
  );
  const pastePart = h(
    'div',
    { class: 'stack', hidden: true },
    h('label', { class: 'field' }, 'Paste the whole HTML page', page),
    h('div', { class: 'row' }, choose, file),
    h('label', { class: 'field' }, 'Game name (optional)', name),
    h('p', {
      class: 'note',
      text: 'For safety it is cleaned first: no internet, no other websites, no pop-ups, and it runs in its own sealed-off window. Up to 200 KB.',
    }),
  );
  const dialog = createDialog(
    'impPanel',
    '📥 Import a game',
    [
      h('div', { class: 'ways' }, fromMyGames, paste),
      pastePart,
      h('div', { class: 'ending' }, message, cancel, make),
    ],
    { wide: true },
  );

  page.oninput = () => tell('');
  fromMyGames.onclick = () => {
    dialog.close();
    pickGame();
  };
  paste.onclick = () => {
    showPaste(true);
    tell('');
    page.focus();
  };
  choose.onclick = () => file.click();
  file.onchange = async () => {
    const [chosen] = file.files ?? [];
    if (chosen) await loadFile(chosen);
    // So that the same file can be chosen again.
    file.value = '';
  };
  make.onclick = importPage;
  cancel.onclick = dialog.close;
  for (const area of [byId('buildArea'), dialog.box]) area.addEventListener('drop', importDropped);

  /** To go on with a game of the player's, or to make one out of a web page. */
  function open(): void {
    if (state.running) {
      add('Please wait until the Build finishes.', 'err');
      return;
    }
    tell('');
    showPaste(false);
    dialog.open(fromMyGames);
  }

  function showPaste(on: boolean): void {
    pastePart.hidden = !on;
    make.hidden = !on;
    paste.ariaPressed = String(on);
  }

  /** Answers whether the page is there now. */
  async function loadFile(chosen: File): Promise<boolean> {
    if (chosen.size > MAX_BYTES) {
      tell('That file is too big (the limit is 200 KB).', 'bad');
      return false;
    }
    const text = await orFailure(textOf(chosen));
    if (typeof text !== 'string') {
      tell(text.text, 'bad');
      return false;
    }
    page.value = text;
    // "index" is what every page is called.
    name.value ||= cut(chosen.name.replace(/(?:^index(?: \(\d+\))?)?\.html?$/i, ''), NAME_LENGTH);
    tell(`Loaded ${chosen.name}.`);
    return true;
  }

  async function importDropped(event: DragEvent): Promise<void> {
    const dropped = [...(event.dataTransfer?.files ?? [])].find(isPage);
    if (!dropped) return;
    if (!dialog.isOpen) {
      open();
      name.value = '';
    }
    if (!dialog.isOpen) return;
    showPaste(true);
    if (await loadFile(dropped)) await importPage();
  }

  async function importPage(): Promise<void> {
    if (!page.value.trim()) {
      tell('Paste the HTML page first.', 'bad');
      return;
    }
    make.disabled = true;
    tell('Cleaning and saving it…');
    const reply = await orFailure(bvl.webImport(page.value, name.value));
    make.disabled = false;
    if (!reply.ok) {
      tell(reply.text || 'Could not import that page.', 'bad');
      page.focus();
      return;
    }
    dialog.close();
    page.value = '';
    name.value = '';
    show(reply.state);
    change({ mode: 'build' });
    const removed = reply.removed.slice(0, 6).join(', ');
    const about = `🌐 “${reply.name}” is now your web game (in My games).${removed && ` For safety I removed: ${removed}.`}`;
    const libraries = reply.libraries?.join(' and ');
    if (libraries) {
      add(about, 'st');
      add(
        `This game asks for ${libraries} from the internet, which cannot be loaded here. So it may not work. If it does not, type “write the game anew without ${libraries}” and press Build.`,
        'err',
      );
    } else {
      add(`${about} Press ▶ Play to try it, or type what to change and press Build.`, 'st');
      if (reply.missing) {
        add(
          `The page also asks for ${reply.missing}, which did not come along. If the game needs that, import it again with everything in one HTML page.`,
          'err',
        );
      }
    }
  }

  function tell(text: string, kind = ''): void {
    message.textContent = text;
    message.className = `result ${kind}`;
  }

  return open;
}

/** Many older pages are written in the letters of Windows. */
async function textOf(file: File): Promise<string> {
  const bytes = await file.arrayBuffer();
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

function way(text: string, about: string): HTMLButtonElement {
  return h('button', { type: 'button' }, text, h('span', { class: 'note', text: about }));
}
