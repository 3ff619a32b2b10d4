import { execFileSync } from 'node:child_process';
import { describe, test } from 'vitest';
import { findBrowser } from '../../src/main/desktop/chromium/find-browser';

/**
 * Tests that need other programs; "browser" stands for whichever is installed. Where one is missing they are skipped, and the report says so; under
 * CI that is a failure.
 */
export function describeWith(programs: string[], name: string, tests: () => void): void {
  const missing = programs.filter(
    (program) => !(program === 'browser' ? findBrowser() : findProgram(program)),
  );
  if (missing.length === 0) {
    describe(name, tests);
    return;
  }
  const reason = `${name}: needs ${missing.join(' and ')}, see scripts/set-up/programs.mjs`;
  if (process.env.CI !== 'true') describe.skip(reason, tests);
  else {
    test(reason, () => {
      throw new Error(reason);
    });
  }
}

/** Where on the PATH a program lies; empty when it is not there. */
export function findProgram(name: string): string {
  const command = process.platform === 'win32' ? 'where' : 'which';
  try {
    const found = execFileSync(command, [name], {
      encoding: 'utf8',
      stdio: ['ignore', 'pipe', 'ignore'],
    });
    return found.split('\n')[0]!.trim();
  } catch {
    return '';
  }
}
