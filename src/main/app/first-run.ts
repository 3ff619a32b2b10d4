import { mkdirSync, statSync, writeFileSync } from 'node:fs';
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
    this.show = [this.mark, join(userData, 'settings.json')].every(isMissing);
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

/** Surely not there: a file that cannot be looked at counts as one. */
function isMissing(file: string): boolean {
  try {
    return !statSync(file, { throwIfNoEntry: false });
  } catch {
    return false;
  }
}
