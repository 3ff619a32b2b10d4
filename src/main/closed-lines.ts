import { setImmediate } from 'node:timers/promises';

/**
 * Comes before a request to a server. Servers close a line that was idle for seconds; who was busy with
 * files meanwhile has not heard of it, and would send into a closed one.
 */
export async function noticeClosedLines(): Promise<void> {
  // The first only ends the running turn of the event loop; it listens before the second.
  await setImmediate();
  await setImmediate();
}
