import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { chmodSync, copyFileSync, existsSync, mkdirSync, readdirSync, rmSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { folderWith } from './helpers/folder';

/** Brings two packages, one after the other. */
const NPM = `#!/bin/sh
for name in one two; do
  mkdir -p node_modules/$name && echo {} > node_modules/$name/package.json
  sleep 0.5
done
echo '{"packages": {"node_modules/one": {}, "node_modules/two": {}}}' > node_modules/.package-lock.json
`;

let root: string;
beforeEach(() => {
  root = folderWith({
    'package.json': '{}',
    'package-lock.json': '{}',
    '.npmrc': '',
    'bin/npm': NPM,
  });
  chmodSync(join(root, 'bin', 'npm'), 0o755);
  mkdirSync(join(root, 'scripts'));
  copyFileSync(join('scripts', 'install.mjs'), join(root, 'scripts', 'install.mjs'));
});

function install(): ChildProcess {
  const command = "import('./scripts/install.mjs').then((its) => its.installPackages())";
  const path = join(root, 'bin') + delimiter + process.env.PATH;
  return spawn(process.execPath, ['-e', command], {
    cwd: root,
    env: { ...process.env, PATH: path, CI: 'true' },
    stdio: 'ignore',
  });
}
const packages = (folder = root) => {
  const modules = join(folder, 'node_modules');
  return existsSync(modules) ? readdirSync(modules).filter((name) => !name.startsWith('.')) : [];
};

test('two commands that begin together both find all packages', async () => {
  const codes = await Promise.all(
    [install(), install()].map(async (command) => {
      const [code] = await once(command, 'exit');
      return [code, packages()];
    }),
  );
  expect(codes).toEqual([
    [0, ['one', 'two']],
    [0, ['one', 'two']],
  ]);
});

test('a command that was killed half-way, or a package that has gone, keeps no other from starting', async () => {
  const killed = install();
  const aside = join(root, '.cache', 'packages', String(killed.pid));
  await expect.poll(() => packages(aside)).toContain('one');
  killed.kill('SIGKILL');
  expect(await once(install(), 'exit')).toEqual([0, null]);
  expect(packages()).toEqual(['one', 'two']);

  rmSync(join(root, 'node_modules', 'one'), { recursive: true });
  expect(await once(install(), 'exit')).toEqual([0, null]);
  expect([packages(), readdirSync(join(root, '.cache', 'packages'))]).toEqual([['one', 'two'], []]);
});
