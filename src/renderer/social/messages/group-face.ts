import type { Avatar } from '../../../common/social/people';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';

/** The picture of a group chat: two of its members. */
export function gface(faces: readonly Avatar[] | null | undefined): HTMLElement {
  const shown = (faces ?? []).slice(0, 2).map((face) => avatar(face, 'sm'));
  const none = h('span', { class: 'vs-av vs-av-sm', text: '💬' });
  return h('span', { class: 'vs-gface', 'aria-hidden': 'true' }, shown.length > 0 ? shown : none);
}
