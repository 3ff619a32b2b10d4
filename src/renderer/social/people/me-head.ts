/*
 * Draws the top of the player's own page, with cover, face, name and bio, and gives back the
 * element together with a way to refresh it. The buttons hold no editing of their own. They look
 * up controls elsewhere in the panel body by their marks and click, scroll to or focus them. Those
 * marks are therefore shared with the editor and the photo card, and a renamed one makes a button
 * here do nothing.
 */
import type { OwnProfile } from '../../../common/social/profile';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { avatar } from '../frame/avatar';
import type { Panel } from '../panel';
import { coverOf } from './cover';

/**
 * How long the chooser stays highlighted after the scroll to it starts.
 */
const LIT_MS = 1600;
/** A smooth scroll has nearly arrived by then; the focus would cut it short. */
const FOCUS_MS = 250;
/**
 * The wait between clicking the upload button and scrolling to the photo card.
 */
const CHOOSER_MS = 400;

/** The player as others see them, with ways to change that. `update` shows what was saved. */
export function meHead(panel: Panel, me: OwnProfile) {
  const { body, show } = panel;
  const name = h('h2');
  const about = h('p', { class: 'vs-text' });
  let pictures = [coverOf(me), avatar(me.avatar, 'xl')] as const;
  const update = () => {
    const before = pictures;
    pictures = [coverOf(me), avatar(me.avatar, 'xl')];
    // Swaps the old elements for the new ones where they stand. On the first run the old ones have
    // no parent yet, so nothing is replaced and the section below is built with the new pair.
    for (const [at, picture] of before.entries()) picture.replaceWith(pictures[at]!);
    name.textContent = me.display_name || me.username;
    about.textContent = me.bio || 'Add a few words about you';
    about.classList.toggle('vs-hint', !me.bio);
  };
  update();

  // Searched at the time of the click, because the controls are added to the body after this head
  // is made.
  const find = (mark: string) => body.querySelector<HTMLElement>(mark);
  /** To the upload, or where there is none to the drawn ones to choose from. */
  const change = (upload: string, picker: string) => () => {
    // The upload button exists just for players who may have photos. Others are led to the drawn
    // choices instead.
    const button = find(`[data-act="${upload}"]`);
    if (button) {
      // Clicked right away and not after a delay, since browsers open a file chooser only as a
      // direct result of the player's own click.
      button.click();
      setTimeout(() => {
        find('[data-act="profilePhotos"]')?.scrollIntoView({ behavior: 'smooth', block: 'start' });
      }, CHOOSER_MS);
      return;
    }
    const choices = find(`[aria-label="${picker}"]`);
    choices?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    choices?.classList.add('vs-lit');
    setTimeout(() => choices?.classList.remove('vs-lit'), LIT_MS);
  };
  const editName = () => {
    // The first input in the editor, which is the display name.
    const field = find('[data-act="meEdit"] input');
    field?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    // The scroll is already under way, so the focus must not make the browser jump there by
    // itself.
    setTimeout(() => field?.focus({ preventScroll: true }), FOCUS_MS);
  };

  const cover = actBtn(
    'changeCover',
    me.can_photo ? '📷 Change cover' : '📷 Pick a cover',
    change('uploadCover', 'Pick a cover'),
    'vs-sm vs-changecover',
  );
  cover.ariaLabel = me.can_photo ? 'Change cover photo' : 'Change cover';
  const face = actBtn(
    'changeAvatar',
    '📷',
    change('uploadAvatar', 'Pick a character'),
    'vs-icon vs-changeface',
  );
  face.ariaLabel = me.can_photo ? 'Change profile picture' : 'Change character';

  const element = h(
    'section',
    { class: 'vs-card vs-profile', 'data-act': 'meHead' },
    pictures[0],
    cover,
    h('div', { class: 'vs-facebox' }, pictures[1], face),
    name,
    h('small', { text: `@${me.username}` }),
    about,
    h(
      'div',
      { class: 'vs-row vs-profilebtns' },
      actBtn('editNameBio', '✏️ Edit name & bio', editName, 'vs-gold'),
      actBtn('myPageTop', '👁 View as others', () => show('profile', me.username)),
    ),
  );
  return { element, update };
}
