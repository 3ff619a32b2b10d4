import type { MusicSong, PlaylistItem } from '../../../common/social/music';
import { h } from '../../elements';
import { mediaPic } from '../media/load-media';
import type { Panel } from '../panel';

const PICTURES = 'https://i.ytimg.com/vi';
/** One clear point: what stands where a picture cannot be had is its background, and no broken sign. */
const CLEAR = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

/** The picture of a YouTube video: the given one, else YouTube's own. */
export function ytThumb(id: string, given: string | undefined, style = ''): HTMLElement {
  const picture = h('img', {
    class: `vs-plthumb ${style}`.trim(),
    src: given || `${PICTURES}/${encodeURIComponent(id)}/mqdefault.jpg`,
    alt: '',
    loading: 'lazy',
  });
  picture.addEventListener('error', () => picture.setAttribute('src', CLEAR), { once: true });
  return picture;
}

export const musicThumb = ({ id, thumb }: MusicSong, style = ''): HTMLElement =>
  ytThumb(id, thumb, style);

type Pictured = Pick<PlaylistItem, 'source' | 'source_id' | 'thumb_url' | 'media'>;

export function plThumb(panel: Panel, item: Pictured): HTMLElement {
  if (item.source === 'youtube') return ytThumb(String(item.source_id), item.thumb_url);
  const place = signThumb('🎬');
  const { media } = item;
  if (media?.poster) {
    void mediaPic(panel, media).then((src) => {
      if (src) place.replaceWith(h('img', { class: 'vs-plthumb', src, alt: '', loading: 'lazy' }));
    });
  }
  return place;
}

/** Stands in the place of a picture. */
export function signThumb(sign: string): HTMLElement {
  return h('span', { class: 'vs-plthumb', 'aria-hidden': 'true', text: sign });
}
