// `npm test`: installs, sets up the programs that the tests need, checks types and style, builds, and runs
// every test. Ends non-zero on any failure. Arguments go to the test runner.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { installPackages, ROOT } from './install.mjs';

installPackages();
const { setUpForTests } = await import('./set-up/programs.mjs');
await setUpForTests();

const tool = (path) => join(ROOT, 'node_modules', path);
const tsc = tool('typescript/bin/tsc');
const checks = {
  'types of the main process': [tsc, '-p', 'tsconfig.main.json'],
  'types of the page': [tsc, '-p', 'tsconfig.page.json'],
  'types of the tests': [tsc, '-p', 'tsconfig.json'],
  style: [tool('@biomejs/biome/bin/biome'), 'ci', '--error-on-warnings', '.'],
};
const failed = [];
await Promise.all(
  Object.entries(checks).map(async ([name, command]) => {
    const { code, output } = await run(command);
    console.log(`${code === 0 ? 'Good' : 'Wrong'}: ${name}`);
    if (code !== 0) {
      failed.push(name);
      console.log(output);
    }
  }),
);

const results = join(ROOT, '.cache', 'test-results.json');
rmSync(results, { force: true });
const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${results}`];
const { status } = spawnSync(
  process.execPath,
  [tool('vitest/vitest.mjs'), 'run', ...reporters, ...process.argv.slice(2)],
  { cwd: ROOT, stdio: 'inherit' },
);

if (failed.length > 0) console.log(`Failed checks: ${failed.join(', ')}.`);
if (existsSync(results)) {
  const { numPassedTests, numFailedTests, numPendingTests } = JSON.parse(
    readFileSync(results, 'utf8'),
  );
  console.log(`${numPassedTests} passed, ${numFailedTests} failed, ${numPendingTests} skipped`);
}
process.exit(failed.length > 0 ? 1 : (status ?? 1));

function run(command) {
  return new Promise((resolve) => {
    const child = spawn(process.execPath, command, { cwd: ROOT });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) {
      stream.on('data', (chunk) => {
        output += chunk;
      });
    }
    child.on('close', (code) => resolve({ code, output }));
  });
}
