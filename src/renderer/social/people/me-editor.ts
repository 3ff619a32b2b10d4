/*
 * Lets players edit their display name, bio, character, colour and 3D body, and sends it all with
 * one save. The text fields hold the last saved words as their default value and the typed words
 * as their value; the difference tells what was edited. Choices for the character gather in a
 * separate object until they are saved. A save fetches the newest profile, lays the edits over it,
 * and copies the server's answer into the shared profile object before it tells the caller.
 */
import { COLORS, FACES } from '../../../common/social/people';
import { BIO_MAX, NAME_MAX, type OwnProfile } from '../../../common/social/profile';
import { BvlAvatarProfile } from '../../character-look';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { avatar } from '../frame/avatar';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';
import { viewsLine } from './profile-parts';

/** The name, the words and the character of the player. Nothing is kept before it is saved. */
export function editor(panel: Panel, me: OwnProfile, saved: () => void): HTMLElement {
  /** What was chosen for the character since the last save. */
  let picked: Partial<OwnProfile['avatar']> = {};
  const name = h('input', { type: 'text', maxlength: NAME_MAX, 'aria-label': 'Display name' });
  const bio = h('textarea', {
    rows: 3,
    maxlength: BIO_MAX,
    placeholder: 'What games do you like to make?',
    'aria-label': 'Bio',
  });
  /** What is edited here. */
  const stand = () => {
    // Setting the default fills a field that was not touched yet, but leaves typed text alone. It
    // is also the mark against which a save looks for edits.
    name.defaultValue = me.display_name;
    bio.defaultValue = me.bio ?? '';
  };
  stand();
  const preview = h('span');
  const draw = () => {
    // Unsaved choices win over the saved look, so the preview runs ahead of the save.
    const { c, f } = { ...me.avatar, ...picked };
    // The drawn character, also where a photo stands in its place.
    preview.replaceChildren(avatar({ c, f }, 'lg'));
  };
  draw();
  const pick = (choice: typeof picked) => {
    // Makes a new object for each choice and never changes the old one. The save relies on this to
    // notice choices made while it was waiting.
    picked = { ...picked, ...choice };
    draw();
  };
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const save = async () => {
    // Taken before the first wait, so that typing during the calls does not slip half into this
    // save.
    const edited = { name: name.value, bio: bio.value, picked };
    // What was changed on another device, while this window lay open, stays.
    const now = await panel.call('/social/me');
    // If the newest profile cannot be fetched, the copy held here fills in for it and the save
    // still goes ahead.
    const newest = now.ok ? now.j : me;
    // An untouched name is sent as the server has it now: if another device turned Ann into Bea
    // and just the bio was edited here, Bea is sent and not Ann.
    const isNewName = edited.name !== name.defaultValue;
    const isNewBio = edited.bio !== bio.defaultValue;
    const reply = await panel.call('/social/profile', {
      method: 'PUT',
      body: {
        display_name: isNewName ? edited.name : newest.display_name,
        bio: isNewBio ? edited.bio : newest.bio,
        avatar: { ...newest.avatar, ...edited.picked },
      },
    });
    result.className = `vs-note ${reply.ok ? 'vs-ok' : 'vs-err'}`;
    result.textContent = reply.ok ? 'Saved!' : errText(reply);
    if (!reply.ok) return;
    const { display_name, bio: words, avatar: face } = reply.j;
    // Written into the same object, since other parts of the page hold it too. It has to happen
    // before the defaults are set anew from it and before the caller redraws.
    Object.assign(me, { display_name, bio: words, avatar: face });
    stand();
    // The player may have gone on meanwhile.
    if (name.value === edited.name) name.value = name.defaultValue;
    // A field is set to the stored text if it still holds what was sent; anything typed since then
    // stays as a new edit.
    if (bio.value === edited.bio) bio.value = bio.defaultValue;
    // Compares the objects themselves, not their contents: a choice made during the save has put a
    // new object here, and that one is kept for the next save.
    if (picked === edited.picked) picked = {};
    draw();
    saved();
  };

  const label = me.can_photo ? 'Character (shows when you have no photo)' : 'Character';
  const photos = me.can_photo
    ? 'No real names, no school or town. Any photo you add is looked at by our safety check first.'
    : 'No photos, no real names, no school or town.';
  return h(
    'section',
    { class: 'vs-card vs-meedit', 'data-act': 'meEdit' },
    h('h3', { text: '✏️ Name, about me + character' }),
    h('label', null, 'Name people see', name),
    h('label', null, 'About me', bio),
    h(
      'div',
      { class: 'vs-row' },
      preview,
      h('span', { class: 'vs-words' }, h('b', { text: `@${me.username}` }), viewsLine(me.views)),
    ),
    h('b', { text: label }),
    choice('Pick a character', 'Character', [...FACES], me.avatar.f ?? 0, (f) => pick({ f })),
    h('b', { text: 'Colour' }),
    choice('Pick a colour', 'Colour', COLORS, me.avatar.c ?? 0, (c) => pick({ c })),
    BvlAvatarProfile.editor(me.avatar.body3d, (body3d) => pick({ body3d })),
    h(
      'div',
      { class: 'vs-row' },
      actBtn('saveMe', 'Save', save, 'vs-gold'),
      actBtn('myPage', 'See my games page', () => panel.show('profile', me.username)),
    ),
    result,
    h('p', {
      class: 'vs-hint',
      text: `${photos} People only see how many times your profile was looked at, never who.`,
    }),
  );
}

/** One of several faces or colours; a colour paints its button. */
function choice(
  group: string,
  word: string,
  signs: readonly string[],
  now: number,
  pick: (index: number) => void,
): HTMLElement {
  // A sign that starts with # is a colour and becomes the button's background, with no text. Other
  // signs are shown as text. The spoken label counts from 1, while the index that is handed on
  // counts from 0.
  const buttons = signs.map((sign, index) => {
    const isColor = sign.startsWith('#');
    const press = () => {
      mark(index);
      pick(index);
    };
    return h('button', {
      type: 'button',
      class: 'vs-onelook',
      'aria-label': `${word} ${index + 1}`,
      bg: isColor && sign,
      text: isColor ? '' : sign,
      on: { click: press },
    });
  });
  const mark = (chosen: number) => {
    for (const [index, button] of buttons.entries()) {
      // The remainder brings a number beyond the list back into it: with 12 signs, 14 marks the
      // button at index 2.
      button.classList.toggle('on', index === chosen % signs.length);
      button.ariaPressed = String(index === chosen % signs.length);
    }
  };
  mark(now);
  const row = { class: 'vs-looks', role: 'group', 'aria-label': group };
  return h('div', row, buttons);
}
