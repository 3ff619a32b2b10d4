import { cut } from '../../common/cut';
import type { CatalogRequest } from '../../common/kit';
import { createDialog, type Dialog } from '../dialogs';
import { button, h, note } from '../elements';
import { type Entry, resultCard } from './result-card';
import { showEntry } from './show-entry';

/** Where the catalog is asked, and the application's version. */
export interface Catalog {
  call(asked: CatalogRequest): Promise<Record<string, unknown>>;
  version: string;
}

interface Found {
  assets: Entry[];
  catalog_version?: unknown;
  catalog_entries?: number;
  archive_members_indexed?: number;
  matching?: unknown;
  search?: { notice?: string };
  next_offset: number | null;
}

const KINDS =
  'all model texture image material environment audio documentation example script software archive archive_member dataset model_weights metadata model_data checksum_signature unclassified'.split(
    ' ',
  );
const MAX_QUERY = 120;

let shown: Dialog | null = null;

/** Shows the catalog to look around in. It changes no game and asks no AI. */
export function open(catalog: Catalog): void {
  if (!shown) {
    shown = makeDialog(catalog);
    shown.open();
  }
}

function makeDialog({ call, version }: Catalog): Dialog {
  const field = h('input', { type: 'search', 'aria-label': 'KIT search' });
  field.placeholder = 'Purpose, name or asset ID';
  field.value = 'godot';
  const kind = h(
    'select',
    { 'aria-label': 'KIT category' },
    KINDS.map((value) => h('option', { value, text: value.replaceAll('_', ' ') })),
  );
  kind.value = 'documentation';
  const submit = h('button', { type: 'submit', class: 'gold', text: 'Search' });
  const form = h('form', { class: 'catalogSearch' }, field, kind, submit);
  const status = h('p', { id: 'kitLibraryStatus', class: 'note', role: 'status' });
  const tell = (text: string) => {
    status.textContent = text;
  };
  const results = h('div', { class: 'stack' });
  const detail = h('div', { class: 'stack catalogEntry' });
  const next = h('button', { type: 'button', text: 'Next results', hidden: true });

  let asked = { query: '', kind: '' };
  let nextOffset: number | null = null;
  async function search(offset: number): Promise<void> {
    submit.disabled = next.disabled = true;
    tell('Searching catalog metadata…');
    detail.replaceChildren();
    try {
      const found = (await call({ action: 'search', ...asked, offset })) as unknown as Found;
      results.replaceChildren(
        ...found.assets.map((entry) =>
          resultCard(entry, () => showEntry({ id: entry.id, call, version, detail, tell })),
        ),
      );
      tell(summary(found, version));
      nextOffset = found.next_offset ?? null;
      next.hidden = nextOffset === null;
    } catch (error) {
      tell(`Catalog search failed: ${(error as Error).message}`);
    }
    submit.disabled = next.disabled = false;
    // A button that is off loses the focus, and with it a keyboard its place.
    if (document.activeElement === document.body) field.focus();
  }
  const searchAnew = () => {
    asked = { query: cut(field.value.trim(), MAX_QUERY), kind: kind.value };
    return search(0);
  };
  form.onsubmit = (event) => {
    event.preventDefault();
    void searchAnew();
  };
  next.onclick = () => void search(nextOffset ?? 0);

  const heading = h('h2', { text: 'KIT library' });
  const about =
    'Find ready assets and reference resources. Stored or indexed does not mean tested, runnable or approved for the marketplace.';
  const content = [note(about), form, status, results, detail, next];
  const dialog = createDialog('kitLibraryDialog', heading, content, {
    toggled(isOpen) {
      if (isOpen) return;
      shown = null;
      dialog.box.parentElement?.remove();
    },
  });
  const { box } = dialog;
  box.prepend(h('header', {}, heading, button('Close', dialog.close, 'small')));
  box.removeAttribute('aria-labelledby');
  box.ariaLabel = 'KIT master catalog';
  void searchAnew();
  return dialog;
}

function summary(found: Found, version: string): string {
  const { catalog_version, catalog_entries = 0, archive_members_indexed = 0, matching } = found;
  const counts = `${catalog_entries.toLocaleString()} shared objects + ${archive_members_indexed.toLocaleString()} sampled archive members`;
  const text = `Vellumo ${version} • ${catalog_version} • ${counts} • ${matching} matches. No AI request.`;
  return found.search?.notice ? `${text} ${found.search.notice}` : text;
}
