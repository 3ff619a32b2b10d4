import type { KeyTestCode, KeyTestResult } from '../../common/ai-run';
import { isRecord, parseRecord } from '../../common/record';
import { fetchText, type TextReply, UNREACHABLE } from './fetch-text';
import { DEFAULT_BASE } from './wire';

const TIMEOUT_MS = 15_000;

const MESSAGES = {
  empty: 'Paste your key first.',
  'wrong-key': "That key didn't work. Make a new key and paste it again.",
  'no-balance':
    'The key is right, but the AI account has no money left. Add a small balance to it.',
  busy: 'Our AI is busy right now. Wait a minute and try again.',
  network: UNREACHABLE,
};

interface KeyTestOptions {
  baseUrl?: string;
  /** For the whole answer of each request. */
  timeoutMs?: number;
}

/** Asks the AI provider whether a key works. It goes nowhere else and is not kept. */
export async function testKey(
  key: unknown,
  { baseUrl = DEFAULT_BASE, timeoutMs = TIMEOUT_MS }: KeyTestOptions = {},
): Promise<KeyTestResult> {
  const trimmed = String(key ?? '').trim();
  if (!trimmed) return failed('empty');
  const ask = (path: string) =>
    fetchText(
      baseUrl.replace(/\/$/, '') + path,
      { headers: { Authorization: `Bearer ${trimmed}`, Accept: 'application/json' } },
      { timeoutMs },
    );

  try {
    const balance = await ask('/user/balance');
    if (balance.ok) return readBalance(balance.text);
    const refused = knownRefusal(balance);
    if (refused) return refused;

    // Not every provider has a balance to ask for; every one lists its models.
    const models = await ask('/models');
    if (models.ok) return { ok: true, code: 'ok', message: 'Key works!' };
    return (
      knownRefusal(models) ?? {
        ok: false,
        code: 'error',
        message: `Our AI answered with an error (${models.status}). Try again in a minute.`,
      }
    );
  } catch {
    return failed('network');
  }
}

function failed(code: keyof typeof MESSAGES & KeyTestCode): KeyTestResult {
  return { ok: false, code, message: MESSAGES[code] };
}

function knownRefusal({ status, text }: TextReply): KeyTestResult | null {
  if (status === 401) return failed('wrong-key');
  if (status === 402 || /insufficient/i.test(text)) return failed('no-balance');
  if (status === 429) return failed('busy');
  return null;
}

function readBalance(text: string): KeyTestResult {
  const reply = parseRecord(text);
  const balance = balanceText(reply.balance_infos);
  if (reply.is_available === false) {
    const amount = balance ? ` (${balance})` : '';
    const message = `The key works, but the balance is empty${amount}. Add a small balance to the AI account.`;
    return { ok: false, code: 'no-balance', balance, message };
  }
  const message = balance ? `Key works! Balance: ${balance}` : 'Key works!';
  return { ok: true, code: 'ok', balance, message };
}

function balanceText(infos: unknown): string | null {
  const entries = Array.isArray(infos) ? infos.filter(isRecord) : [];
  const entry = entries.find(({ currency }) => currency === 'USD') ?? entries[0];
  if (!entry) return null;
  const { currency, total_balance: amount } = entry;
  return currency === 'USD' ? `$${amount}` : `${amount} ${currency}`;
}
