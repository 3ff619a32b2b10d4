import type { ShotPair } from '../../common/build';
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
}

function showShots({ before, after }: ShotPair): void {
  const figures = [
    figure(before, 'Before this Build', '⬅️ Before'),
    figure(after, 'After this Build', 'After ✨'),
  ].filter((shot) => shot !== null);
  if (figures.length > 0) addItem(h('div', { class: 'shots' }, ...figures));
}

function figure(address: string | null | undefined, alt: string, caption: string) {
  if (!address || !PICTURE.test(address)) return null;
  return h('figure', {}, picture(address, alt), h('figcaption', { text: caption }));
}

function picture(src: string, alt: string): HTMLImageElement {
  return h('img', { class: 'shot', src, alt });
}
