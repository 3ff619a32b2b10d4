import type { Send } from '../../common/bridge';
import type { BatchReply, BatchView } from '../../common/build-list';
import { cut } from '../../common/cut';
import { partlyBuiltNote } from '../ai';
import type { BuildFinishedCall } from './after-build';
import { BatchRunner, statusOf } from './batch';
import type { BuildStep } from './build-road';
import type { BuildState } from './build-state';
import type { BuildUndo, OpenGame } from './game-context';

interface BuildListServices {
  state: BuildState;
  buildStep: BuildStep;
  finished: BuildFinishedCall;
  game: Pick<OpenGame, 'conversation'>;
  undo: Pick<BuildUndo, 'undoInfo'>;
  send: Send;
}

/** The player's build list: it holds the Build state from its first item to its last. */
export class BuildList {
  readonly runner: BatchRunner;
  private celebrate = false;

  constructor(private readonly services: BuildListServices) {
    const { state, buildStep, send, game } = services;
    this.runner = new BatchRunner({
      runItem: async ({ n, text, fast }) => {
        state.begin(text);
        send('status', `Build list ${n}: ${cut(text, 60)}`);
        // "Buy more floors with your coins" may be the whole point of a plan, however short it is.
        const result = await buildStep(text, { fast, quick: false, shots: false });
        this.celebrate ||= result.celebrate === true;
        // The AI reads of the next item alone, or goes on with the last one.
        if (statusOf(result) === 'partial') game.conversation().addNote(partlyBuiltNote(text));
        return result;
      },
      stopCurrent: () => state.stop(),
      onChange: (view) => send('batch', view),
    });
  }

  start(items: unknown): BatchReply {
    const release = this.services.state.hold();
    if (!release) return { ok: false, text: 'Please wait until the current Build finishes.' };
    this.celebrate = false;
    const reply = this.runner.start(items, (view) => this.end(view, release).finally(release));
    if (!reply.ok) release();
    return reply;
  }

  private async end(view: BatchView, release: () => void): Promise<void> {
    const { finished, game, undo } = this.services;
    const { total, cancelled, note, items } = view;
    const built = items.filter(({ status }) => status === 'done').length;
    const event = {
      kind: 'list' as const,
      label: `${built} of ${total} built`,
      ok: built,
      total,
      cancelled,
      note,
      celebrate: this.celebrate,
      undo: undo.undoInfo(),
      canContinue: game.conversation().hasRun,
    };
    await finished(event, release);
  }
}
