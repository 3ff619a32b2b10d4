/*
 * Lets players who may have photos upload or delete a profile picture and a cover. Both slots take
 * the same path: choose a file, turn it into a JPEG, send it, then fetch the profile again and
 * redraw. The shared profile object is changed in place, and after that the caller is told, so
 * that the rest of the page can follow. One line of text under the card reports progress, success
 * and errors for both slots.
 */
import type { ReplyOf } from '../../../common/server-reply';
import type { OwnProfile } from '../../../common/social/profile';
import type { Said } from '../../../common/social/replies';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { avatar, forgetPhoto } from '../frame/avatar';
import { confirmDo } from '../frame/dialogs';
import { redraw } from '../frame/keep-place';
import { errText } from '../frame/notes';
import { pictureJpeg } from '../media/jpeg';
import type { Panel } from '../panel';
import { coverOf } from './cover';

/**
 * A filter for the file chooser, not a check: a file of another type can still arrive and then has
 * to fail at the conversion.
 */
const TYPES = 'image/jpeg,image/png,image/webp';
/** Nobody tells when a chooser is closed without a choice. */
const CHOOSER_MS = 60_000;

/**
 * What differs between the two pictures. The keys are also the slot names sent to the server, and
 * the upload marks are what the head of the page looks for when its camera buttons are pressed.
 */
const SLOTS = {
  avatar: {
    size: { w: 256, h: 256 },
    file: 'avatarFile',
    upload: 'uploadAvatar',
    preset: 'presetAvatar',
    uploadText: '📷 Upload a profile picture',
    deleteText: '🗑️ Delete profile picture',
    title: 'Delete your profile picture?',
    text: 'The photo is erased and your picked character shows instead.',
  },
  cover: {
    size: { w: 1200, h: 400 },
    file: 'coverFile',
    upload: 'uploadCover',
    preset: 'presetCover',
    uploadText: '🖼️ Upload a cover photo',
    deleteText: '🗑️ Delete cover photo',
    title: 'Delete your cover photo?',
    text: 'The photo is erased and your picked cover shows instead.',
  },
};
type Slot = keyof typeof SLOTS;

/** The player's own pictures; nothing for who may have none. `changed` runs when there are others. */
export function photoPicker(panel: Panel, me: OwnProfile, changed: () => void): HTMLElement | null {
  if (!me.can_photo) return null;
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const say = (text: string, kind = '') => {
    result.textContent = text;
    result.className = `vs-note ${kind}`.trim();
  };

  /** The rest of the page stays: the player may be writing about themselves. */
  const finish = async (reply: ReplyOf<Said>, done = reply.j.text ?? '') => {
    // An upload passes its own words for success; a deletion shows the server's text, or nothing
    // if there is none.
    say(reply.ok ? done : errText(reply), reply.ok ? 'vs-ok' : 'vs-err');
    const now = reply.ok ? await panel.call('/social/me') : null;
    // Stops after a failed change, and also when the profile cannot be fetched. In the second case
    // the success message stands, but the pictures on the page remain the old ones.
    if (!now?.ok) return;
    // Comes before the redraw, which builds the avatar again and should not find the former photo.
    forgetPhoto(me.username);
    // Takes over just the two picture fields, so that a name or bio changed elsewhere does not
    // slip into the page from here.
    Object.assign(me, { avatar: now.j.avatar, cover_photo: now.j.cover_photo });
    draw();
    changed();
  };

  async function upload(slot: Slot, file: File): Promise<void> {
    say('🛡️ Our safety check is looking at it…');
    const { size } = SLOTS[slot];
    // An error in the conversion becomes null, so an unreadable file ends in the message below and
    // nothing is sent.
    const picture = await pictureJpeg(file, size.w, size).catch(() => null);
    if (!picture) {
      say('We couldn’t read that picture. Try a different one.', 'vs-err');
      return;
    }
    const body = { slot, image: picture.url };
    await finish(await panel.call('/social/profile/photo', { method: 'POST', body }), 'Saved!');
  }

  // The button for deleting appears just when the slot holds a photo, and asks for confirmation
  // before anything is removed.
  const buttons = (slot: Slot, hasPhoto: boolean) => {
    const { upload: act, preset, uploadText, deleteText, title, text } = SLOTS[slot];
    const remove = async () => {
      const path = '/social/profile/photo/remove';
      const reply = await panel.call(path, { method: 'POST', body: { slot } });
      await finish(reply);
    };
    // The removal is handed over as a function and runs once the player has agreed.
    const ask = () => confirmDo(panel, title, text, '🗑 Delete', remove);
    const choose = () => chooseFile(SLOTS[slot].file, (file) => upload(slot, file));
    return [
      actBtn(act, uploadText, choose, 'vs-sm vs-gold'),
      hasPhoto && actBtn(preset, deleteText, ask, 'vs-sm'),
    ];
  };
  // Added for accounts in the kid age group. It is read once, when the card is built.
  const onlyFriends = panel.state.access?.age === 'kid' ? ' Only your friends see your photo.' : '';
  const card = h('section', { class: 'vs-card', 'data-act': 'profilePhotos' });
  // Fills the same card again from the current profile. The line with the result is reused and not
  // made anew, so its message outlives the redraw.
  const draw = () =>
    redraw(
      card,
      h('h3', { text: '📸 Profile picture + cover photo' }),
      h('p', {
        class: 'vs-hint',
        text: `Our safety check looks at every photo first.${onlyFriends}`,
      }),
      h(
        'div',
        { class: 'vs-photorow' },
        avatar(me.avatar, 'lg'),
        h('div', { class: 'vs-row' }, buttons('avatar', !!me.avatar.p)),
      ),
      coverOf(me),
      h('div', { class: 'vs-row' }, buttons('cover', me.cover_photo)),
      result,
    );
  draw();
  return card;
}

/** Asks for a picture of this computer. */
function chooseFile(act: string, chosen: (file: File) => unknown): void {
  // A hidden input made for a single use. It is put into the page, clicked by code and taken out
  // again after a while, whether or not a file was chosen.
  const chooser = h('input', { type: 'file', accept: TYPES, hidden: true, 'data-act': act });
  chooser.onchange = () => {
    // The list can be empty, and then nothing is uploaded.
    const file = chooser.files?.[0];
    if (file) chosen(file);
  };
  document.body.append(chooser);
  chooser.click();
  setTimeout(() => chooser.remove(), CHOOSER_MS);
}
