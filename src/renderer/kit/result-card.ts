import { button, h } from '../elements';

/** What a search of the catalog tells of something. */
export interface Entry {
  id: string;
  title: string;
  kind: string;
  category?: string;
  format: string;
  bytes: number;
  license: string;
  status?: string;
  stored?: unknown;
  indexed?: unknown;
  import_tested?: string | { status?: string } | null;
  match?: { missing_terms?: string[] };
  client?: { reason?: string };
}

export function resultCard(entry: Entry, press: () => Promise<void>): HTMLElement {
  const { title, kind, category = kind, format, bytes, license, import_tested: tested } = entry;
  const missing = entry.match?.missing_terms ?? [];
  const size = (bytes / 1000).toFixed(1);
  const wasTested = (typeof tested === 'string' ? tested : tested?.status) ?? 'unchecked';
  const lines = [
    `${category} · ${format} · ${size} KB · ${license}`,
    entry.status,
    missing.length > 0 && `Partial match — missing: ${missing.join(', ')}`,
    entry.client?.reason,
  ];
  return h(
    'article',
    { class: 'card found' },
    button(title, press, 'link'),
    lines.map((text) => text && h('p', { text })),
    h('small', {
      class: 'note',
      text: `Stored: ${entry.stored} · Indexed: ${entry.indexed} · Import: ${wasTested} · Marketplace: not approved`,
    }),
  );
}
