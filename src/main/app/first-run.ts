import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Whether the welcome is still to be shown: on a computer that has neither settings nor its mark. */
export class FirstRun {
  show: boolean;
  private readonly mark: string;

  constructor(
    private readonly userData: string,
    private readonly version: string,
  ) {
    this.mark = join(userData, 'welcome-seen.json');
    this.show = !existsSync(join(userData, 'settings.json')) && !existsSync(this.mark);
  }

  done(): void {
    this.show = false;
    try {
      mkdirSync(this.userData, { recursive: true });
      writeFileSync(this.mark, JSON.stringify({ at: Date.now(), version: this.version }));
    } catch {
      // Then the welcome is offered again at the next start.
    }
  }
}
