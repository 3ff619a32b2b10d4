import { spawn } from 'node:child_process';
import { platform } from 'node:os';
import { expect, test } from 'vitest';
import { GodotProcess, killTree, OutputCapture } from './godot-process';

test('keeps the start and the end of a flood of output', () => {
  const output = new OutputCapture();
  for (let i = 0; i < 100; i++) output.add(String(i % 10).repeat(10_000));
  const [head, skipped, tail] = output.text.split('\n');
  expect(head).toHaveLength(204_800);
  expect(skipped).toBe('...[692800 bytes of repeated output skipped]...');
  expect(tail).toHaveLength(102_400);
  expect(output.truncated).toBe(true);
});

test('answers after a kill though something still holds the output open', async () => {
  // The inner process has left the group, so the kill does not reach it.
  const outer = `
    const options = { detached: true, stdio: 'inherit' };
    const hold = ['-e', 'setTimeout(() => {}, 600000)'];
    console.log(require('node:child_process').spawn(process.execPath, hold, options).pid);
    setTimeout(() => {}, 600000);`;
  const child = spawn(process.execPath, ['-e', outer], { detached: true });
  const run = new GodotProcess(child, (process) => killTree(process, platform(), spawn), 60_000);
  const inner = await new Promise<string>((ready) =>
    child.stdout.once('data', (text) => ready(`${text}`)),
  );
  run.stop();
  expect(await run.ended).toMatchObject({ ok: true, stopped: true, out: inner });
  process.kill(Number(inner));
});
