import { fork } from 'node:child_process';
import { refuse } from '../http';
import type { Ai, AiReply } from './ai';
import { WHO_I_AM } from './builder/replies/talk';

/** Sooner than an answer counts as late: in one of those the application sees no refusal. */
const LONGEST_MS = 15_000;
const STUCK: AiReply = {
  failure: refuse(422, `I got stuck on this, so I changed nothing. ${WHO_I_AM}`),
  free: true,
};

/**
 * Gives each player a builder in a process of its own. A game can be written so that whoever reads it is
 * busy for hours, or runs out of memory: that ends this player's builder, and nothing else.
 */
export function ownBuilders(program: string, closing: AbortSignal): Ai {
  const builders = new Map<string, ReturnType<typeof start>>();
  closing.addEventListener('abort', () => {
    for (const { child } of builders.values()) child.kill('SIGKILL');
  });

  function start(player: string) {
    const child = fork(program, { execArgv: ['--max-old-space-size=512'] });
    /** Replies come in the order of the requests. */
    const waiting: ((reply: AiReply) => void)[] = [];
    const end = () => {
      builders.delete(player);
      for (const answer of waiting.splice(0)) answer(STUCK);
    };
    child.on('message', (reply) => waiting.shift()?.(reply as AiReply));
    child.on('exit', end).on('error', end);
    const builder = { child, waiting };
    builders.set(player, builder);
    return builder;
  }

  return (request) =>
    new Promise((done) => {
      const { child, waiting } = builders.get(request.player) ?? start(request.player);
      const timer = setTimeout(() => child.kill('SIGKILL'), LONGEST_MS);
      waiting.push((reply) => {
        clearTimeout(timer);
        done(reply);
      });
      child.send(request);
    });
}
