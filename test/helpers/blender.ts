import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { beforeAll, beforeEach, describe, vi } from 'vitest';
import { describeWith, findProgram } from './programs';

/** There while `npm test` installs Blender, which takes longer than all else and goes on beside the tests. */
const COMES = join(import.meta.dirname, '../../.cache/blender-comes');
const INSTALLED_MS = 300_000;

/** Where the machine's Blender lies, or will. */
export const realBlender = () => findProgram('blender') || '/usr/bin/blender';

/** Tests that use a real Blender. Each of its runs takes seconds, so they should be few. */
export function describeBlender(name: string, tests: () => void): void {
  if (!existsSync(COMES)) {
    describeWith(['blender'], name, tests);
    return;
  }
  describe(name, () => {
    beforeAll(async () => {
      await vi.waitUntil(() => !existsSync(COMES), { timeout: INSTALLED_MS, interval: 500 });
    });
    beforeEach((context) => {
      const mayLack = process.env.CI !== 'true';
      context.skip(mayLack && !findProgram('blender'), 'Blender could not be installed');
    });
    tests();
  });
}
