import { button, h } from '../elements';
import type { Catalog } from './catalog-dialog';

interface Place extends Catalog {
  id: string;
  detail: HTMLElement;
  tell(text: string): void;
}

/** What the catalog can prove of an entry, in this order. */
const EVIDENCE =
  'id category format bytes parent_id stored indexed index_level integrity dependencies import_tested runnable license license_status compatibility archive marketplace'.split(
    ' ',
  );
const MAX_TEXT = 65_536;

/** Puts all that is known of an entry into `detail`. */
export async function showEntry(place: Place): Promise<void> {
  const { id, call, tell } = place;
  // A room of its own: what comes late is not shown in place of a newer entry.
  const detail = h('div', { class: 'stack' });
  place.detail.replaceChildren(detail);
  try {
    const entry = await call({ action: 'info', id });
    const known = EVIDENCE.filter((key) => key in entry).map((key) => [key, entry[key]]);
    const isText = entry.kind === 'reference' && entry.retrievable === true;
    detail.append(
      h('h3', { text: String(entry.title ?? id) }),
      h('p', { text: String(entry.usage ?? '') }),
      h('pre', { text: JSON.stringify(Object.fromEntries(known), null, 2) }),
      ...(isText ? [button('Read reference', () => readText({ ...place, detail }))] : []),
    );
    detail.scrollIntoView({ block: 'nearest' });
  } catch (error) {
    tell(`Entry unavailable: ${(error as Error).message}`);
  }
}

async function readText({ id, call, version, detail, tell }: Place): Promise<void> {
  try {
    const { kind, verified, text, sha256, partial } = await call({ action: 'read', id });
    const bytes = typeof text === 'string' ? new TextEncoder().encode(text) : null;
    if (kind !== 'reference' || verified !== true || !bytes || bytes.length > MAX_TEXT) {
      return tell('Invalid bounded reference response');
    }
    if ((await digestOf(bytes)) !== sha256) return tell('Reference checksum mismatch');
    const sample = partial ? 'Partial archive sample. ' : '';
    tell(
      `Vellumo ${version}: retrieved ${id}; SHA-256 matched. ${sample}Reference only; nothing executed, no game changed, no AI credits used.`,
    );
    const reference = h('pre', { class: 'text', text: text as string });
    detail.append(reference);
    reference.scrollIntoView({ block: 'nearest' });
  } catch (error) {
    tell((error as Error).message);
  }
}

async function digestOf(bytes: Uint8Array<ArrayBuffer>): Promise<string> {
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', bytes));
  return Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
