import {
  buildHint,
  busyPlaceholder,
  enterAction,
  type Mode,
  modeInfo,
  primaryAction,
} from '../../common/flow';
import { gate } from '../account';
import { allowed } from '../allowed';
import { bvl } from '../bridge';
import { add, clearChat } from '../chat';
import { byId } from '../elements';
import { setAttachment, stopReading } from '../pictures';
import { refocusPrompt, refocusPromptSoon } from '../prompt-focus';
import { change, onAccountChange, state, watch } from '../state';
import { doBuild } from './build';
import { listBox } from './build-list';
import { doChat } from './chat-turn';
import { startNewProject } from './new-project';
import { promptBox, typedText } from './prompt-box';

const composer = byId('composer');
const main = byId('build', HTMLButtonElement);
const cont = byId('cont', HTMLButtonElement);
const stop = byId('stop', HTMLButtonElement);
const newChat = byId('newChat', HTMLButtonElement);
const newGame = byId('newGame', HTMLButtonElement);
const tabs = { chat: byId('modeChat'), build: byId('modeBuild') };
const modeHint = byId('modeHint');

/** The box to type in, its buttons, and the switch between talking and building. */
export function startComposer(): void {
  main.onclick = () => {
    pressMain();
    refocusPromptSoon();
  };
  cont.onclick = pressContinue;
  stop.onclick = pressStop;
  newChat.onclick = pressNewChat;
  newGame.onclick = () => void startNewProject();
  for (const mode of ['chat', 'build'] as const) {
    tabs[mode].onclick = () => {
      switchMode(mode);
      refocusPromptSoon();
    };
  }
  byId('modes').onkeydown = (event) => {
    if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
    switchMode(state.mode === 'chat' ? 'build' : 'chat');
    tabs[state.mode].focus();
  };
  promptBox.onkeydown = pressKey;
  keepTyping();
  watch(drawMode, 'mode', 'running');
  watch(drawButtons);
  leaveNothing();
  refocusPromptSoon();
}

/** The next player at this computer reads nothing of the last one's talk, and sends none of their words. */
function leaveNothing(): void {
  const boxes = [promptBox, listBox()];
  let last = '';
  let left: string[] = [];
  onAccountChange(() => {
    if (!state.signedIn) {
      left = boxes.map(({ value }) => value);
      return;
    }
    const isOther = last && last !== state.username;
    last = state.username;
    if (!isOther || state.running) return;
    for (const [index, box] of boxes.entries()) {
      if (box.value !== left[index]) continue;
      box.value = '';
      box.dispatchEvent(new Event('input'));
    }
    setAttachment(null);
    clearChat();
    change({ canContinue: false });
    void bvl.newChat().catch(() => {});
  });
}

function pressMain(): void {
  const text = typedText();
  const action = primaryAction(state.mode, text);
  void gate.request(action, () => (action === 'chat' ? doChat(text) : doBuild(text)));
}

/** What is typed goes along as a change to the game; it is never dropped. */
function pressContinue(): void {
  change({ mode: 'build' });
  const text = typedText();
  void gate.request(text ? 'build' : 'continue', () => doBuild(text));
}

function pressStop(): void {
  if (stopReading()) return;
  stop.disabled = true;
  add('Stopping after the current step...', 'st');
  // A button that rests cannot keep the cursor.
  refocusPromptSoon();
  bvl.stop().catch(() => {});
}

async function pressNewChat(): Promise<void> {
  if (state.running || !(await bvl.newChat().catch(() => false))) return;
  change({ canContinue: false });
  clearChat();
  add(
    state.mode === 'build'
      ? 'New chat. Type what you want to build, then press Build!'
      : 'New chat. Ask me anything or plan your game!',
    'st',
  );
  refocusPrompt();
}

function switchMode(mode: Mode): void {
  if (allowed().modes) change({ mode });
}

function pressKey(event: KeyboardEvent): void {
  if (event.isComposing) return;
  const action = enterAction(state.mode, event.key, event.shiftKey);
  if (action !== 'send' && action !== 'none') return;
  event.preventDefault();
  if (action === 'send') main.click();
  else modeHint.textContent = 'Press the Build button to build (Shift+Enter for a new line).';
}

/** A press beside the buttons lands in the box, and the box has the keyboard when the window has. */
function keepTyping(): void {
  composer.addEventListener('mousedown', (event) => {
    if ((event.target as Element).closest('button')) return;
    void bvl.refocus();
    if (event.target === promptBox) return;
    event.preventDefault();
    promptBox.focus();
  });
  bvl.onWindowFocus(() => refocusPromptSoon(true));
}

function drawMode(): void {
  const { label, hint } = modeInfo(state.mode);
  for (const [mode, tab] of Object.entries(tabs)) {
    const on = mode === state.mode;
    tab.ariaSelected = String(on);
    tab.tabIndex = on ? 0 : -1;
  }
  // Only when it changes: a screen reader says it aloud.
  if (modeHint.textContent !== hint) modeHint.textContent = hint;
  main.textContent = label;
  main.classList.toggle('gold', state.mode === 'build');
}

function drawButtons(): void {
  const may = allowed();
  main.disabled = !may.build;
  cont.disabled = !may.cont;
  cont.classList.toggle('gold', may.cont && state.halfBuilt);
  stop.disabled = !may.stop;
  newChat.disabled = !may.newChat;
  newGame.disabled = !may.newGame;
  // A plan, an Undo or a check builds nothing, in whichever mode.
  const doing = state.buildBusy ? state.mode : 'chat';
  promptBox.placeholder = state.running ? busyPlaceholder(doing) : modeInfo(state.mode).placeholder;
  byId('buildHint').textContent =
    state.mode === 'build' ? buildHint('build', { ...state.conn, running: state.running }) : '';
}
