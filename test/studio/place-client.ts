import { connect } from 'node:net';
import { join } from 'node:path';
import { json } from 'node:stream/consumers';
import type { Place } from './place';

/** What another process asks of an open place: one connection for each question. */
export interface Question {
  window: string;
  ask: keyof Place;
  args: unknown[];
}

export type Reply = { answer: unknown } | { failure: string };

export function socketOf(folder: string): string {
  return join(folder, 'studio.sock');
}

/** The place in a window of the Studio that was opened in this folder. */
export function placeIn(folder: string, window: string): Place {
  const asking =
    (ask: keyof Place) =>
    async (...args: unknown[]): Promise<never> => {
      const socket = connect(socketOf(folder));
      socket.end(JSON.stringify({ window, ask, args } satisfies Question));
      const reply = (await json(socket)) as Reply;
      if ('failure' in reply) throw new Error(reply.failure);
      return reply.answer as never;
    };
  return {
    run: asking('run'),
    prepare: asking('prepare'),
    play: asking('play'),
    playtest: asking('playtest'),
    playing: asking('playing'),
    tool: asking('tool'),
    output: asking('output'),
    describe: asking('describe'),
    history: asking('history'),
    view: asking('view'),
  };
}
