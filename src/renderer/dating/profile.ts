/*
 * Draws the form for making or changing the player's dating profile. `me` is null until one
 * exists, and that decides the wording, whether pausing and photos are offered, and where saving
 * leads. Edits are held in the inputs and in the copies `picks` and `face`, and reach `state.me`
 * only as the server's answer to a save.
 */
import type { DatingProfile } from '../../common/social/dating';
import { COLORS, FACES } from '../../common/social/people';
import { h } from '../elements';
import { type DrawView, errText, note, press, say } from './overlay';
import { who } from './person';
import { photosCard } from './photos';

const FIRST: DatingProfile = {
  name: '',
  age: '18+',
  area: '',
  bio: '',
  interests: [],
  avatar: { c: 0, f: 0 },
  status: 'active',
};

export const profile: DrawView = (dating, state) => {
  const { me, limits } = state;
  const own = me ?? FIRST;
  // A copy, as is `face` below. Changing the profile's own list would leave unsaved picks in
  // `state.me` and show them at the next visit.
  const picks = [...own.interests];
  const face = { c: own.avatar.c ?? 0, f: own.avatar.f ?? 0 };
  const most = limits.interests ?? 8;
  const status = note();

  // A lasting frame around the face, so that a new choice can replace what is inside without
  // redrawing the form.
  const bigFace = h('div', null, who(dating, { avatar: face }, 'xl'));
  /** Of the faces or colours, one is chosen. */
  const picker = (key: 'f' | 'c', label: string, name: string, count: number) => {
    const buttons = Array.from({ length: count }, (_, at) =>
      h('button', {
        type: 'button',
        role: 'radio',
        'aria-label': `${name} ${at + 1}`,
        ...(key === 'f' ? { text: FACES[at] } : { bg: COLORS[at] }),
        on: {
          click() {
            // `face` is shared by both pickers, so choosing a colour keeps the face already
            // chosen, and the other way round.
            face[key] = at;
            mark();
            bigFace.replaceChildren(who(dating, { avatar: face }, 'xl'));
          },
        },
      }),
    );
    const mark = () => {
      for (const [at, button] of buttons.entries()) {
        // Wraps as `who` does, so the marked button is the one that is shown: with 10 choices, a
        // stored 12 marks the one at 2.
        button.ariaChecked = String(at === face[key] % count);
      }
    };
    mark();
    const look = key === 'f' ? 'vd-faces' : 'vd-colours';
    return h('div', { class: look, role: 'radiogroup', 'aria-label': label }, buttons);
  };

  const name = h('input', { type: 'text', maxlength: 20, placeholder: 'First name or nickname' });
  name.value = own.name;
  // When locked, the age comes from the limits instead of the profile, and the field cannot be
  // edited.
  const isLocked = limits.age_locked === true;
  const age = h('input', {
    type: 'number',
    min: 18,
    max: 99,
    placeholder: '18+',
    readonly: isLocked,
  });
  // A number field turns a text such as '18+' into an empty value, and then the placeholder shows
  // through.
  age.value = String((isLocked ? limits.age : me?.age) ?? '');
  const area = h('input', {
    type: 'text',
    maxlength: limits.area ?? 40,
    placeholder: 'City or area (e.g. Vancouver)',
  });
  area.value = own.area;
  const bio = h('textarea', {
    rows: 3,
    maxlength: limits.bio ?? 300,
    placeholder: 'A little about you (no phone numbers, addresses or socials)',
  });
  bio.value = own.bio;
  const paused = h('input', { type: 'checkbox', checked: own.status === 'paused' });

  const chips = state.interests.map((label) => {
    const chip = press(label, () => {
      // A pressed chip can always be let go. With a limit of 8, a ninth pick changes neither the
      // list nor the chip and only brings up the message.
      if (picks.includes(label)) picks.splice(picks.indexOf(label), 1);
      else if (picks.length < most) picks.push(label);
      else return say(status, `Pick up to ${most}.`, true);
      chip.ariaPressed = String(picks.includes(label));
    });
    chip.ariaPressed = String(picks.includes(label));
    return chip;
  });

  const save = press(
    me ? 'Save' : 'Start Dating',
    async () => {
      // An empty field gives NaN, and the age is then left out of the request altogether instead
      // of being sent as a wrong value.
      const years = Number.parseInt(age.value, 10);
      save.disabled = true;
      const reply = await dating.ask('profile', 'PUT', {
        name: name.value.trim(),
        area: area.value.trim(),
        bio: bio.value.trim(),
        interests: picks,
        avatar: face,
        paused: me !== null && paused.checked,
        ...(!Number.isNaN(years) && { age: years }),
      });
      save.disabled = false;
      // The overlay was closed or opened anew meanwhile, and its present state must not be mixed
      // up with this one.
      if (dating.state !== state) return;
      if (!reply.ok) return say(status, errText(reply), true);
      // Stored even if the player has moved to another tab, because the other views and the tabs
      // read it from here. Only the steps that touch this form need it to be connected.
      state.me = reply.j.profile;
      if (!main.isConnected) return;
      // `me` is still the value from when the form was drawn, so null here means that the profile
      // has just been made. Going on to Discover also brings in the tabs.
      if (me) say(status, 'Saved.');
      else dating.show('discover');
    },
    'vd-gold',
  );

  const field = (label: string, input: HTMLElement) =>
    h('label', { class: 'vd-field' }, h('b', { text: label }), input);
  const main = dating.frame([
    h(
      'section',
      { class: 'card' },
      h('h2', { text: me ? 'My dating profile' : 'Make your dating profile' }),
      h('p', {
        class: 'vd-hint',
        text: 'Your dating profile is separate from your Social profile. People here never see your username, friends or posts.',
      }),
      h(
        'div',
        { class: 'vd-avatar' },
        bigFace,
        picker('f', 'Pick a face', 'Face', FACES.length),
        picker('c', 'Pick a colour', 'Colour', COLORS.length),
      ),
      field('Name', name),
      field(isLocked ? 'Age (from your ID check)' : 'Age', age),
      field('City or area', area),
      field('About me', bio),
      h('b', { id: 'vdInterests', text: `Interests (up to ${most})` }),
      h('div', { class: 'vd-chips', role: 'group', 'aria-labelledby': 'vdInterests' }, chips),
      me && h('label', { class: 'vd-check' }, paused, ' Pause my profile (hide me from Discover)'),
      status,
      save,
    ),
    me
      ? photosCard(dating)
      : h('p', { class: 'vd-hint', text: '📷 You can add photos once your profile is made.' }),
    h('p', {
      class: 'vd-hint vd-fine',
      text: 'Be kind, meet in public, and never send money. Report anyone who makes you uncomfortable.',
    }),
  ]);
};
