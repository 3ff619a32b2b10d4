const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'] as const;

/** Runs the application's last steps once, whichever way the end begins, and then `end`. */
export class ShutDown {
  private steps: () => Promise<void> = async () => {};
  begun = false;

  constructor(private readonly end: () => void | Promise<void>) {
    for (const signal of SIGNALS) process.on(signal, () => this.begin());
  }

  before(steps: () => Promise<void>): void {
    this.steps = steps;
  }

  async begin(): Promise<void> {
    if (this.begun) return;
    this.begun = true;
    try {
      await this.steps();
    } catch (error) {
      console.error(error);
    }
    await this.end();
  }

  /** Runs the start-up; without it there would be no window, and a process that nobody could see or end. */
  async start(run: () => void | Promise<void>): Promise<void> {
    try {
      await run();
    } catch (error) {
      // A start that the end came in between has lost its window, and nothing is wrong.
      if (this.begun) return;
      console.error(error);
      process.exitCode = 1;
      await this.begin();
    }
  }
}
