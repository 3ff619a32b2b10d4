import { execFileSync } from 'node:child_process';

export function isAlive(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}

/** The command lines of all living processes that name this text, such as the folder they run on. */
export function processesWith(text: string): string[] {
  return execFileSync('ps', ['-ww', '-eo', 'stat=,args='], { encoding: 'utf8' })
    .split('\n')
    .filter((line) => line.includes(text) && !line.startsWith('Z'));
}

/** Answers how long this process has worked since, in ms. By the clock a busy machine would count, too. */
export function measureWork(): () => number {
  const start = process.cpuUsage();
  return () => process.cpuUsage(start).user / 1000;
}
