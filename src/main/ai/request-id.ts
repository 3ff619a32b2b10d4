import { createHash } from 'node:crypto';
import { RUN_ID_MAX } from './limits';
import type { BuildSession } from './session';

/** Rises across conversations and restarts, so that no two requests of one run share a number. */
let clock = Math.floor(performance.timeOrigin);

/** The part of a run's id that its request ids begin with. */
export function runPart(runId: string): string {
  return runId.slice(0, RUN_ID_MAX);
}

/**
 * Gives a request its id and notes it as pending. The same body sent again keeps its id, so that the
 * server can answer a repeated step without charging it twice.
 */
export function nextRequestId(
  session: BuildSession,
  runId: string,
  body: object,
  job?: string,
): string {
  const run = runPart(runId);
  const digest = createHash('sha256').update(JSON.stringify(body)).digest('hex');
  const pending = session.requestPending;
  if (pending?.run === run && pending.digest === digest) return pending.id;

  clock = Math.max(clock, session.requestSeq) + 1;
  session.requestSeq = clock;
  const id = `${run}-${clock}`;
  session.requestPending = { run, id, digest, ...(job && { job }) };
  return id;
}
