import { newGameConfirm } from '../../common/flow';
import { askConfirm } from '../ask-confirm';
import { bvl } from '../bridge';
import { add, clearChat } from '../chat';
import { applyConn } from '../engine';
import { runJob } from '../jobs';
import { refocusPrompt } from '../prompt-focus';
import { change, engine, openGame, state } from '../state';
import { giveBack } from './prompt-box';

let refused: string | null = null;

/** The player was asked whether this text means a new project, and said no: it is for the open game. */
export function refusedNewProject(text: string): boolean {
  return text === refused;
}

/** Starts another game beside the open one. `idea`: what the player wants to build in it. */
export async function startNewProject(idea = ''): Promise<void> {
  if (state.running) return;
  const godot = engine() === 'godot';
  const agreed = await askConfirm(
    newGameConfirm(engine()),
    godot ? 'Create separate project' : 'Check new place',
  );
  refused = agreed ? null : idea;
  if (!agreed || state.running) return;

  // In Chat nothing is built.
  if (idea) change({ mode: 'build' });
  add('Starting a fresh game…', 'st');
  const reply = await runJob(() => bvl.newGame());
  if ('state' in reply && reply.state) applyConn(reply.state);
  if (!reply.ok) {
    giveBack(idea);
    add(reply.text, 'err');
    return;
  }
  clearChat();
  // What shows for a new project shows again, also when the last one was still fresh.
  change({ canContinue: false, freshGame: '', undo: reply.undo });
  change({ freshGame: openGame() });
  add(reply.text, 'st');
  // The question is the greeting, not the name of a folder.
  if (reply.welcome) add(reply.welcome, 'bot').classList.add('greeting');
  if (idea) {
    giveBack(idea);
    add('Your idea is ready in the new project. Review it, then press Build.', 'st');
    refocusPrompt();
  }
}
