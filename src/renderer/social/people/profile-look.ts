/*
 * Builds the card where players edit their cover, their answers and their pinned games. Choices
 * collect in local copies, while `me` keeps the values last known from the server; the difference
 * between the two tells what was chosen here. Saving first fetches the newest profile, merges it
 * into the untouched parts, sends everything in one PUT, and then makes the reply the new base in
 * `me` before `saved` runs.
 */
import type { GameSummary } from '../../../common/social/feed';
import { COVERS, type OwnProfile, PINS_MAX } from '../../../common/social/profile';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { errText, note } from '../frame/notes';
import { coverEl } from '../frame/pieces';
import type { Panel } from '../panel';

/** The band on top of the player's profile, the answers about them, and the games they are proud of. `saved` runs when there are others. */
export function profileLook(panel: Panel, me: OwnProfile, saved: () => void): HTMLElement {
  // A missing or unreadable cover becomes 0, and a fraction is cut: 2.7 gives 2.
  let cover = Math.trunc(me.cover) || 0;
  // A copy, because `follow` compares it with `me.about_picks`; editing that object itself would
  // hide every change.
  const about = { ...me.about_picks };
  let pins = [...(me.pins ?? [])];
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const say = (text: string, kind = '') => {
    result.textContent = text;
    result.className = `vs-note ${kind}`.trim();
  };

  const preview = h('div');
  const covers = [...Array(me.covers ?? COVERS).keys()].map((index) => {
    const choose = () => {
      cover = index;
      drawCover();
    };
    return h(
      'button',
      {
        type: 'button',
        role: 'radio',
        class: 'vs-pickcover',
        'data-cover': index,
        'aria-label': `Cover ${index + 1}`,
        on: { click: choose },
      },
      coverEl(index),
    );
  });
  const drawCover = () => {
    preview.replaceChildren(coverEl(cover));
    for (const [index, button] of covers.entries()) button.ariaChecked = String(index === cover);
  };
  drawCover();

  const sets = (me.about_sets ?? []).map(({ key, label, options }) => {
    const list = h(
      'select',
      { 'data-about': key },
      h('option', { value: '', text: '—' }),
      options.map((option, index) => h('option', { value: index, text: option })),
    );
    // An answer is the index of its option, so 0 is a real choice and only a missing one falls
    // back to the dash.
    list.value = String(about[key] ?? '');
    list.onchange = () => {
      // The value is text here: '0' is truthy and is stored as 0, while the empty value of the
      // dash removes the answer.
      if (list.value) about[key] = Number(list.value);
      else delete about[key];
    };
    return h('label', null, label, list);
  });

  const games = h('div', { class: 'vs-choices' }, note('Loading your games…'));
  const pinRow = ({ id, title }: GameSummary) => {
    const box = h('input', { type: 'checkbox', 'data-pin': id, checked: pins.includes(id) });
    box.onchange = () => {
      // The browser has already ticked the box, so a tick beyond the limit is taken back by hand.
      // `pins` has not changed yet at this point.
      if (box.checked && pins.length >= PINS_MAX) {
        box.checked = false;
        say(`You can pin up to ${PINS_MAX} games.`, 'vs-err');
        return;
      }
      pins = box.checked ? [...pins, id] : pins.filter((each) => each !== id);
      say('');
    };
    return h('label', { class: 'vs-tick' }, box, h('span', { text: `🎮 ${title}` }));
  };
  void panel.call('/social/my-games').then((reply) => {
    if (!reply.ok) {
      games.replaceChildren(note(errText(reply), 'vs-err'));
      return;
    }
    const own = reply.j.games ?? [];
    // One that is gone would keep its place among the three, with no box to untick.
    pins = pins.filter((id) => own.some((game) => game.id === id));
    // The base gets the same shortened list. Otherwise dropping a game that is gone would look to
    // `follow` like a choice made here.
    me.pins = pins;
    const none = note('Publish a game and you can pin it here.');
    games.replaceChildren(...(own.length > 0 ? own.map(pinRow) : [none]));
  });

  /** What was changed on another device, while this window lay open, stays where nothing was chosen here. */
  const follow = (newest: OwnProfile) => {
    // Opened with cover 2 and still on 2, while another device saved 5: 5 is taken over. Had the
    // player picked 3 here, 3 would stay.
    if (cover === me.cover) cover = newest.cover;
    drawCover();
    for (const list of element.querySelectorAll<HTMLSelectElement>('[data-about]')) {
      const key = list.dataset.about!;
      if (about[key] !== me.about_picks?.[key]) continue;
      list.value = String(newest.about_picks?.[key] ?? '');
      // Setting a value from code fires no event, so one is sent by hand to let `onchange` bring
      // `about` in line.
      list.dispatchEvent(new Event('change'));
    }
    // Compared as joined text, so order counts, and one changed pin keeps the whole list from
    // here.
    if (String(pins) === String(me.pins ?? [])) pins = newest.pins ?? [];
    for (const box of games.querySelectorAll<HTMLInputElement>('[data-pin]')) {
      box.checked = pins.includes(box.dataset.pin!);
    }
  };
  const save = async () => {
    const now = await panel.call('/social/me');
    // If the fetch fails, the merge is skipped and the choices are sent as they stand.
    if (now.ok) follow(now.j);
    const reply = await panel.call('/social/profile2', {
      method: 'PUT',
      body: { cover, about, pins },
    });
    say(reply.ok ? 'Saved!' : errText(reply), reply.ok ? 'vs-ok' : 'vs-err');
    if (!reply.ok) return;
    const { cover: kept, about_picks, pins: pinned } = reply.j;
    Object.assign(me, { cover: kept, about_picks, pins: pinned });
    saved();
  };
  const element = h(
    'section',
    { class: 'vs-card vs-meedit', 'data-act': 'profileLook' },
    h('h3', { text: '🎨 My profile look' }),
    preview,
    h('b', { text: 'Cover' }),
    h('div', { class: 'vs-covers', role: 'radiogroup', 'aria-label': 'Pick a cover' }, covers),
    h('b', { text: 'About me (pick from the lists)' }),
    sets,
    h('b', { text: `📌 Pin up to ${PINS_MAX} games` }),
    games,
    h('div', { class: 'vs-row' }, actBtn('saveLook', 'Save look', save, 'vs-gold')),
    result,
  );
  return element;
}
