import { h } from '../../elements';
import { photoUrl } from '../frame/avatar';
import { coverEl } from '../frame/pieces';

interface Covered {
  username: string;
  cover: number;
  cover_photo: boolean;
}

/** The band on top of a profile: a drawn one, which the person's own photo covers once it has come. */
export function coverOf({ username, cover, cover_photo }: Covered, kind = ''): HTMLElement {
  const band = coverEl(cover, kind);
  if (cover_photo) {
    void photoUrl(username, 'cover').then((src) => {
      if (src) band.append(h('img', { src, alt: '' }));
    });
  }
  return band;
}
