// `npm test`: installs, sets up the programs that the tests need, builds, checks types and style, and
// runs every test. Ends non-zero on any failure. Arguments go to the test runner.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { installPackages, ROOT } from './install.mjs';

installPackages();
const { setUpForTests } = await import('./set-up.mjs');
await setUpForTests();
const { buildProject } = await import('./build.mjs');
const built = join(ROOT, '.cache', 'test-build');
mkdirSync(join(ROOT, '.cache'), { recursive: true });
if (await buildProject(built)) console.log('Built the application.');

const bin = (name) => join(ROOT, 'node_modules', '.bin', name);
const checks = [
  ['types of the main process', 'tsc', ['-p', 'tsconfig.main.json']],
  ['types of the page', 'tsc', ['-p', 'tsconfig.page.json']],
  ['types of the tests', 'tsc', ['-p', 'tsconfig.json']],
  ['style', 'biome', ['ci', '--error-on-warnings', '.']],
];
const failed = [];
await Promise.all(
  checks.map(async ([name, program, args]) => {
    const { code, output } = await run(bin(program), args);
    console.log(`${code === 0 ? 'Good' : 'Wrong'}: ${name}`);
    if (code !== 0) {
      failed.push(name);
      console.log(output);
    }
  }),
);

const results = join(ROOT, '.cache', 'test-results.json');
rmSync(results, { force: true });
const tests = spawnSync(
  bin('vitest'),
  [
    'run',
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${results}`,
    ...process.argv.slice(2),
  ],
  {
    cwd: ROOT,
    stdio: 'inherit',
    env: { ...process.env, BVL_BUILD: built },
    shell: process.platform === 'win32',
  },
);

if (failed.length > 0) console.log(`Failed checks: ${failed.join(', ')}.`);
if (existsSync(results)) {
  const { numPassedTests, numFailedTests, numPendingTests } = JSON.parse(
    readFileSync(results, 'utf8'),
  );
  console.log(`${numPassedTests} passed, ${numFailedTests} failed, ${numPendingTests} skipped`);
}
process.exit(failed.length > 0 ? 1 : (tests.status ?? 1));

function run(program, args) {
  return new Promise((resolve) => {
    const child = spawn(program, args, { cwd: ROOT, shell: process.platform === 'win32' });
    let output = '';
    child.stdout.on('data', (chunk) => {
      output += chunk;
    });
    child.stderr.on('data', (chunk) => {
      output += chunk;
    });
    child.on('error', (error) => resolve({ code: 1, output: error.message }));
    child.on('close', (code) => resolve({ code, output }));
  });
}
