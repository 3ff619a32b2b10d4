import { refuse } from '../http';
import type { Ai } from './ai';
import type { Completion } from './completion';
import { failureOf, refusalOf } from './trouble';

export interface ProviderSettings {
  /** The base address of an OpenAI-compatible interface, such as `https://host/v1`. */
  url: string;
  key: string;
  /** Used in place of the model that the application names. */
  model?: string;
  /** Makes pictures; left out, the provider takes its usual one. */
  imageModel?: string;
}

/** A thinking model may take minutes; the application hears from this server meanwhile. */
const TIME_LIMIT_MS = 15 * 60_000;

/** Sends each step on as it came and gives the provider's own reply back. */
export function providerAi({ url, key, model }: ProviderSettings, log: (line: string) => void): Ai {
  const address = `${url.replace(/\/$/, '')}/chat/completions`;
  return async ({ chat }) => {
    try {
      const reply = await fetch(address, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${key}` },
        body: JSON.stringify(model ? { ...chat, model } : chat),
        signal: AbortSignal.timeout(TIME_LIMIT_MS),
      });
      if (reply.ok) return { completion: (await reply.json()) as Completion };
      const refusal = await refusalOf(reply);
      log(`AI provider: ${refusal}`);
      // Some say so with the status of a full line, and the application would wait in vain.
      if (reply.status === 402 || refusal.includes('insufficient_quota')) {
        return { failure: refuse(502, NO_MONEY) };
      }
      return { failure: explain(reply.status, Number(reply.headers.get('retry-after')) || 10) };
    } catch (error) {
      log(`AI provider: ${failureOf(error)}`);
      return { failure: refuse(502, 'The AI does not answer. Try again in a minute.') };
    }
  };
}

const NO_MONEY =
  "The AI's own account has no money left. Whoever pays for it can add some; then try again.";

function explain(status: number, retryAfter: number) {
  if (status === 429 || status === 503) {
    const more = { code: 'queued', retry_after_sec: retryAfter };
    return refuse(503, 'Lots of people are building right now.', more);
  }
  if (status === 401 || status === 403) {
    return refuse(502, 'The AI does not accept the key that this server was started with.');
  }
  return refuse(502, 'The AI had a problem. Try again in a minute.');
}
