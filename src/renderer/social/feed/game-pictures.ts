import { h } from '../../elements';
import type { Panel } from '../panel';

const INLINE_PICTURE = /^data:image\/(?:png|jpeg|webp);base64,/;

/** Puts a game's picture in the place of what the box holds, once there is one. */
export async function thumbInto(
  panel: Panel,
  box: HTMLElement,
  path: string | null | undefined,
  alt = '',
): Promise<void> {
  if (!path) return;
  const picture = await pictureOf(panel, path);
  if (picture)
    box.replaceChildren(h('img', { src: picture, alt, loading: 'lazy', decoding: 'async' }));
}

async function pictureOf(panel: Panel, path: string): Promise<string | null> {
  const { thumb } = panel.options;
  // A host on the server's own site shows its pictures as they are.
  if (!thumb) return /^\/gs?\//.test(path) ? path : null;
  try {
    const picture = await thumb(path);
    return picture && INLINE_PICTURE.test(picture) ? picture : null;
  } catch {
    return null;
  }
}
