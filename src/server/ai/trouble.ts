import { isRecord } from '../../common/record';

const CODE = /^[\w.-]{1,60}$/;

/**
 * What the log says of a provider that refused: its status and its code. Its own words can repeat the
 * key, or what the child wrote.
 */
export async function refusalOf(reply: Response): Promise<string> {
  const body: unknown = await reply.json().catch(() => null);
  const error = isRecord(body) && isRecord(body.error) ? body.error : {};
  return [reply.status, codeIn(error.code ?? error.type)].filter(Boolean).join(' ');
}

/** The same of one that did not answer; a failed request can name its headers in its text. */
export function failureOf(error: unknown): string {
  const { name, cause } = error as Error;
  return [name, isRecord(cause) && codeIn(cause.code)].filter(Boolean).join(' ');
}

function codeIn(value: unknown): string {
  return typeof value === 'string' && CODE.test(value) ? value : '';
}
