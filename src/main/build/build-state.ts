import type { BuildSession } from '../ai';

/**
 * The one place that knows whether something changes a game or talks to the AI right now, whether it
 * should stop, and what a question beside it may know. Only one such thing runs at a time.
 */
export class BuildState {
  private busy = false;
  private stopping = false;
  private answering = false;
  private running = '';

  /** `conversation` is the open game's; `endTest` ends what the AI tries out, which may take minutes. */
  constructor(
    private readonly conversation: () => BuildSession,
    private readonly endTest: () => void = () => {},
  ) {}

  get building(): boolean {
    return this.busy;
  }

  get stopRequested(): boolean {
    return this.stopping;
  }

  /** What the running Build was asked for; empty while something else runs. */
  get request(): string {
    return this.running;
  }

  /** Keeps everything else out until the answer is called; null while something runs. */
  hold(request = ''): (() => void) | null {
    if (this.busy) return null;
    this.busy = true;
    this.begin(request);
    let held = true;
    return () => {
      if (!held) return;
      held = false;
      this.begin('');
      this.busy = false;
    };
  }

  /** The next run under the same hold, such as an item of a list. A Stop from before is forgotten. */
  begin(request: string): void {
    this.stopping = false;
    this.running = request;
    // A question is answered from the whole conversation until the run adds its own turn.
    this.conversation().turnStart = null;
  }

  /** The running work ends at its next step. */
  stop(): void {
    if (!this.busy) return;
    this.stopping = true;
    this.endTest();
  }

  /** Takes the one place for a question beside a Build; null when it is taken. */
  holdQuestion(): (() => void) | null {
    if (this.answering) return null;
    this.answering = true;
    return () => {
      this.answering = false;
    };
  }
}
