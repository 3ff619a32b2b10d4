/*
 * Fills a given slot with a card to set, share or remove the player's birthday; if loading fails,
 * the slot stays as it was. The saved day and the sharing choice are kept in local variables
 * shared by the handlers. Both buttons send through `send`, and `fillDays` keeps the days in line
 * with the month.
 */
import { MONTHS } from '../../../common/months';
import { h } from '../../elements';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';
import { choiceRow } from './choice-row';

/**
 * From January on. February has 29, since no year is asked and a birthday on the 29th must be
 * possible.
 */
const DAYS = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];

const PATH = '/social/birthday';

/** The player's own birthday, if they care to tell it. */
export async function birthdaySec(panel: Panel, slot: HTMLElement): Promise<void> {
  const reply = await panel.call(PATH);
  if (!reply.ok) return;
  const { birthday: saved, can_share, kid } = reply.j;
  let show = saved?.show ?? 'off';
  let savedDay = saved?.day;

  const month = h(
    'select',
    { 'aria-label': 'Month' },
    h('option', { value: '', text: 'Month' }),
    MONTHS.map((text, i) => h('option', { value: i + 1, text })),
  );
  const day = h('select', { 'aria-label': 'Day' });
  // Builds the days for the month and keeps the chosen day if it still exists: 31 under March
  // turns blank under April, which has 30. With no month the index is -1, finds nothing and gives
  // 31 days.
  const fillDays = () => {
    // Read before the options are replaced, which loses the selection. On the first run nothing is
    // selected, so the saved day is used.
    const before = day.value || String(savedDay ?? '');
    const count = DAYS[Number(month.value) - 1] ?? 31;
    const days = Array.from({ length: count }, (_, i) => String(i + 1));
    day.replaceChildren(
      h('option', { value: '', text: 'Day' }),
      ...days.map((text) => h('option', { value: text, text })),
    );
    day.value = days.includes(before) ? before : '';
  };
  // The month comes first because the days depend on it. Setting a value in code fires no change
  // event, so `fillDays` is called by hand.
  month.value = String(saved?.month ?? '');
  month.onchange = fillDays;
  fillDays();

  const shown = choiceRow<'off' | 'friends'>(
    'Who sees it on the day',
    [
      { value: 'off', text: '🔒 Only me' },
      { value: 'friends', text: '👫 My friends', disabled: !can_share },
    ],
    show,
    (value) => {
      show = value;
    },
  );
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const say = (text: string, kind: 'vs-ok' | 'vs-err') => {
    result.className = `vs-note ${kind}`;
    result.textContent = text;
  };
  const save = h('button', { type: 'button', 'data-act': 'saveBirthday', text: 'Save birthday' });
  const remove = h('button', {
    type: 'button',
    'data-act': 'removeBirthday',
    text: '🗑 Remove',
    hidden: !saved,
  });
  // Gives the reply's data, or null after showing the error, so callers need only stop on null.
  const send = async (button: HTMLButtonElement, body: object) => {
    button.disabled = true;
    const sent = await panel.call(PATH, { method: 'POST', body });
    button.disabled = false;
    if (!sent.ok) say(errText(sent), 'vs-err');
    return sent.ok ? sent.j : null;
  };
  // Lighting a chip through `shown.set` does not run the callback above, so `show` is set here as
  // well.
  const set = (value: 'off' | 'friends') => {
    show = value;
    shown.set(value);
  };
  save.onclick = async () => {
    if (!month.value || !day.value) {
      say('Pick a month and a day.', 'vs-err');
      return;
    }
    // Taken before the wait, so `savedDay` becomes the day that was sent even if the field changes
    // meanwhile.
    const body = { month: Number(month.value), day: Number(day.value), show };
    const sent = await send(save, body);
    if (!sent) return;
    savedDay = body.day;
    say(sent.note || 'Saved!', 'vs-ok');
    // The chip follows the reply and not what was asked; a reply without a birthday means “Only
    // me”.
    set(sent.birthday?.show ?? 'off');
    remove.hidden = false;
  };
  remove.onclick = async () => {
    if (!(await send(remove, { remove: true }))) return;
    say('Birthday removed.', 'vs-ok');
    // Must be cleared before `fillDays`, which would otherwise select the old day again.
    savedDay = undefined;
    month.value = '';
    day.value = '';
    fillDays();
    set('off');
    remove.hidden = true;
  };

  const why = kid
    ? '🔒 Under 13, your birthday stays private. Only you see it.'
    : '🔒 Your birthday stays private for now.';
  slot.replaceChildren(
    h(
      'div',
      { class: 'vs-card' },
      h('h3', { text: '🎂 My birthday' }),
      h('p', {
        class: 'vs-hint',
        text: 'Optional. We only keep the month and day, never the year or your age.',
      }),
      h('div', { class: 'vs-row' }, month, day),
      shown.el,
      !can_share && h('p', { class: 'vs-hint', text: why }),
      h('div', { class: 'vs-row' }, save, remove),
      result,
    ),
  );
}
