import { gate } from '../account';
import { allowed } from '../allowed';
import { askConfirm } from '../ask-confirm';
import { bvl } from '../bridge';
import { add } from '../chat';
import { byId, h, once } from '../elements';
import { runJob } from '../jobs';
import { change, state, watch } from '../state';
import { openMemory } from './memory-panel';
import { showResult } from './results';

const tools = once(createGameTools);

/** What looks after the open game without a typed request. */
export const startGameTools = () => tools().startGameTools();

function createGameTools() {
  const undoButton = tool('undoBtn', '', undoLast);
  const fixButton = tool('fixBtn', '🔧 Fix my game', fixGame);
  const memoryButton = tool('memBtn', '🧠 Game memory', () => openMemory(memoryButton));
  memoryButton.title = 'What the AI remembers about this game';

  function startGameTools(): void {
    byId('gameTools').append(
      undoButton,
      fixButton,
      memoryButton,
      h('p', {
        class: 'note',
        text: 'Fix my game: checking is free, fixing uses a little of your Build Credits.',
      }),
    );
    watch(draw);
    watch(followGame, 'conn');
  }

  function draw(): void {
    // A web game has no undo steps; those of the game behind it wait.
    const { count, label, max } = state.webOn ? { ...state.undo, count: 0 } : state.undo;
    undoButton.textContent = count > 0 ? `↶ Undo last Build (${count})` : '↶ Undo last Build';
    const nothing = state.webOn
      ? 'To go back to how this web game was, press 🕘 Versions on it in 📂 My games.'
      : 'Nothing to undo yet';
    undoButton.title =
      count > 0
        ? `Undo "${label}". The last ${max} Builds can be undone. Uses no credits.`
        : nothing;
    undoButton.disabled = !allowed().undo;
    fixButton.disabled = !allowed().fix;
  }

  let followed = '';

  /** Another game has undo steps of its own. */
  function followGame(): void {
    const { engine, state: reached, folder } = state.conn;
    const game = [engine, reached, folder].join();
    if (game !== followed) void refreshUndo();
    followed = game;
  }

  return { startGameTools };
}

let asked = 0;

/** Asks for the undo steps of the open game. */
export async function refreshUndo(): Promise<void> {
  asked += 1;
  const request = asked;
  const undo = await bvl.undoInfo().catch(() => null);
  // A later request may be about another game.
  if (undo && request === asked) change({ undo });
}

async function undoLast(): Promise<void> {
  const question = `Undo the last Build ("${state.undo.label}")?\nYour game goes back to how it was before it. This uses no credits.`;
  if (!allowed().undo || !(await askConfirm(question, 'Undo')) || !allowed().undo) return;
  add('Undoing the last Build…', 'st');
  const reply = await runJob(() => bvl.undoLast());
  add(reply.text, reply.ok ? 'st' : 'err');
  if ('undo' in reply) change({ undo: reply.undo });
}

/** Looks for mistakes for free; only a yes to what it found has the AI mend them. */
async function fixGame(): Promise<void> {
  if (!allowed().fix) return;
  add('🔧 Fix my game: checking for mistakes (free)…', 'st');
  const check = await runJob(() => bvl.fixCheck());
  add(check.text, check.ok ? 'st' : 'err');
  if (!check.ok || !('ran' in check) || !check.ran || check.clean) return;

  const ending = check.count === 1 ? 'Fix it now?' : 'Fix them now?';
  const question = `${check.text}\n\n${check.costNote}\n${ending}`;
  if (await askConfirm(question, 'Fix it (uses a little)')) void gate.request('build', runFix);
  else add('OK, nothing was changed and nothing was used.', 'st');
}

async function runFix(): Promise<void> {
  if (state.running) return;
  const result = await runJob(() => bvl.fixRun());
  showResult(result);
  if ('undo' in result) change({ canContinue: result.canContinue, undo: result.undo });
}

function tool(id: string, label: string, press: () => void): HTMLButtonElement {
  const button = h('button', { id, type: 'button', class: 'small', text: label });
  button.onclick = press;
  return button;
}
