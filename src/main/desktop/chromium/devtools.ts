import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';
import type { CDPSession } from 'playwright-core';

/** One end of the browser's DevTools protocol: the browser itself, a page, or a frame with a process of its own. */
export type Session = Pick<CDPSession, 'send' | 'on'>;

interface Message {
  id?: number;
  sessionId?: string;
  method?: string;
  params?: unknown;
  result?: unknown;
  error?: { message: string };
}

interface Waiting {
  resolve(result: unknown): void;
  reject(error: Error): void;
}

/**
 * Speaks the DevTools protocol over the browser's debugging pipe. Spoken directly, because every
 * request must be judged by the very frame that made it, and the libraries above it hide which that is.
 */
export class DevTools {
  readonly browser: Session;
  private readonly emitters = new Map<string, EventEmitter>();
  private readonly waiting = new Map<number, Waiting>();
  private lastId = 0;
  private closed = false;

  constructor(
    private readonly input: Writable,
    output: Readable,
  ) {
    this.browser = this.session('');
    let begun = '';
    output.setEncoding('utf8').on('data', (chunk: string) => {
      const messages = chunk.split('\0');
      messages[0] = begun + messages[0];
      begun = messages.pop() ?? '';
      for (const message of messages) this.receive(JSON.parse(message));
    });
    output.on('close', () => this.close());
    // The browser may end while something is being written to it.
    input.on('error', () => this.close());
  }

  session(id: string): Session {
    const emitter = new EventEmitter();
    this.emitters.set(id, emitter);
    const session = {
      send: (method: string, params?: object) => this.send(id, method, params),
      on(event: string, listener: (params: unknown) => void) {
        emitter.on(event, listener);
        return session;
      },
    };
    return session as unknown as Session;
  }

  private send(sessionId: string, method: string, params: object = {}): Promise<unknown> {
    return new Promise((resolve, reject) => {
      if (this.closed) return reject(new Error('The browser has closed.'));
      const id = ++this.lastId;
      this.waiting.set(id, { resolve, reject });
      const message = { id, method, params, ...(sessionId && { sessionId }) };
      this.input.write(`${JSON.stringify(message)}\0`);
    });
  }

  private receive({ id, sessionId = '', method, params, result, error }: Message): void {
    if (method) {
      this.emitters.get(sessionId)?.emit(method, params);
      if (method === 'Target.detachedFromTarget') {
        this.emitters.delete((params as { sessionId: string }).sessionId);
      }
      return;
    }
    const waiting = this.waiting.get(id ?? 0);
    this.waiting.delete(id ?? 0);
    if (error) waiting?.reject(new Error(error.message));
    else waiting?.resolve(result);
  }

  private close(): void {
    this.closed = true;
    for (const { reject } of this.waiting.values()) reject(new Error('The browser has closed.'));
    this.waiting.clear();
  }
}
