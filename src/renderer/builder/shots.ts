import type { ShotPair } from '../../common/build';
import type { KitPreview } from '../../common/kit';
import { bvl } from '../bridge';
import { addItem } from '../chat';
import { h } from '../elements';

const PICTURE = /^data:image\/(?:png|jpeg|webp);base64,/;
const PNG = /^data:image\/png;base64,/;

/** Pictures of the game in the chat: before and after a Build, and those that the AI takes. */
export function startShots(): void {
  bvl.onBuildShots?.(showShots);
  bvl.onGodotImage((address) => {
    if (PNG.test(address)) addItem(picture(address, 'Screenshot of your game'));
  });
  bvl.onKitPreview?.(showDraft);
}

/** The player alone can tell whether a model looks like what they had in mind. */
function showDraft({ front, back }: KitPreview): void {
  const views = [
    figure(front, 'front view of Blender draft', 'Front', PNG),
    figure(back, 'back view of Blender draft', 'Back', PNG),
  ].filter((view) => view !== null);
  addItem(
    h(
      'div',
      { class: 'card' },
      h('h3', { text: 'Model draft — compare both views with your reference' }),
      h('div', { class: 'shots' }, ...views),
      h('p', {
        text: 'Reference matching has not been verified. Tell Build which shapes, details or materials to revise.',
      }),
    ),
  );
}

function showShots({ before, after }: ShotPair): void {
  const figures = [
    figure(before, 'Before this Build', '⬅️ Before'),
    figure(after, 'After this Build', 'After ✨'),
  ].filter((shot) => shot !== null);
  if (figures.length > 0) addItem(h('div', { class: 'shots' }, ...figures));
}

function figure(
  address: string | null | undefined,
  alt: string,
  caption: string,
  format = PICTURE,
): HTMLElement | null {
  if (!address || !format.test(address)) return null;
  return h('figure', {}, picture(address, alt), h('figcaption', { text: caption }));
}

function picture(src: string, alt: string): HTMLImageElement {
  return h('img', { class: 'shot', src, alt });
}
