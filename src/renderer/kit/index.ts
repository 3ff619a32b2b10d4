import { bvl } from '../bridge';
import { byId, h } from '../elements';
import { open } from './catalog-dialog';

export { kitSettings } from './kit-settings';
/** Other hosts of the page's screens find the catalog here. */
export const VellumoKitLibrary = { open };

/** The way to the catalog under the shelves. */
export function startKit(): void {
  const about = 'Models, materials and reference resources. No AI credits needed to search.';
  const browse = h(
    'button',
    { type: 'button', id: 'kitBrowseBuild', class: 'shelfHead' },
    h('span', { text: 'Search KIT library' }),
    h('small', { class: 'note', text: about }),
  );
  browse.onclick = () => void browseKitLibrary();
  byId('shelves').append(browse);
}

/** The catalog of models, materials and texts, to look around in. */
export async function browseKitLibrary(): Promise<void> {
  const { version } = await bvl.appConfig();
  open({ call: bvl.kitLibrary, version });
}
