import { type Alarm, LABEL_LENGTH } from '../../../common/social/alarms';
import { h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import { playTone, TONE_NAMES } from '../frame/tones';
import type { Panel } from '../panel';
import {
  clock,
  DAYS2,
  DAYSF,
  devTz,
  EVERY_DAY,
  nextText,
  pad2,
  repeatText,
  WEEKDAYS,
} from './alarm-texts';
import { alarmNow, updAlarm } from './alarms';

type Draft = Pick<Alarm, 'hh' | 'mm' | 'label' | 'days' | 'snooze_min' | 'tone' | 'on_date'>;

const QUICK = [
  ['One time', 0],
  ['Every day', EVERY_DAY],
  ['Weekdays', WEEKDAYS],
] as const;

const read = (time: string): [hh: number, mm: number] | null => {
  const found = /^(\d\d):(\d\d)/.exec(time);
  return found && [Number(found[1]), Number(found[2])];
};

/** Changes an alarm, or makes a new one. */
export function alarmEdit(panel: Panel, alarm: Alarm | null): void {
  const { alarms } = panel.state;
  const draft: Draft = alarm
    ? { ...alarm }
    : { hh: 7, mm: 0, label: '', days: 0, snooze_min: 5, tone: 'chime' };
  const isReminder = !!alarm?.event_id;

  const time = h('input', { type: 'time', required: true, 'aria-label': 'Alarm time' });
  time.value = `${pad2(draft.hh)}:${pad2(draft.mm)}`;
  const label = h('input', {
    type: 'text',
    maxlength: LABEL_LENGTH,
    placeholder: 'Label, like: School or Practice',
    'aria-label': 'Label',
  });
  label.value = draft.label;
  const repeats = h('p', { class: 'vs-hint', 'aria-live': 'polite' });
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite', hidden: true });
  const fail = (text: string) => {
    problem.textContent = text;
    problem.hidden = !text;
  };

  /** Every choice, with what tells whether it is the one. */
  const choices: [HTMLButtonElement, () => boolean][] = [];
  const choice = (text: string, isOn: () => boolean, choose: () => void, name = text) => {
    const made = h('button', {
      type: 'button',
      class: 'vs-chip',
      text,
      'aria-label': name,
      on: {
        click: () => {
          choose();
          paint();
        },
      },
    });
    choices.push([made, isOn]);
    return made;
  };
  const setDays = (days: number) => Object.assign(draft, { days, on_date: null });

  function paint(): void {
    for (const [made, isOn] of choices) {
      made.ariaPressed = String(isOn());
      made.classList.toggle('on', isOn());
    }
    const at = read(time.value);
    repeats.textContent = draft.days
      ? `Repeats: ${repeatText({ days: draft.days })}`
      : `Rings once at the next ${at ? clock(...at) : 'time'}, then turns off.`;
  }
  time.oninput = paint;

  const repeat = isReminder
    ? h('p', { class: 'vs-hint', text: 'A reminder for an event. It rings once.' })
    : h(
        'fieldset',
        null,
        h('legend', { text: 'Repeat' }),
        h(
          'div',
          { class: 'vs-chips' },
          QUICK.map(([text, days]) =>
            choice(
              text,
              () => draft.days === days,
              () => setDays(days),
            ),
          ),
        ),
        h(
          'div',
          { class: 'vs-chips vs-week' },
          DAYS2.map((text, day) =>
            choice(
              text,
              () => !!(draft.days & (1 << day)),
              () => setDays(draft.days ^ (1 << day)),
              DAYSF[day],
            ),
          ),
        ),
        repeats,
      );
  const snooze = [5, 10].map((minutes) =>
    choice(
      `${minutes} min`,
      () => draft.snooze_min === minutes,
      () => Object.assign(draft, { snooze_min: minutes }),
    ),
  );
  const tones = Object.entries(TONE_NAMES).map(([tone, text]) =>
    choice(
      text,
      () => draft.tone === tone,
      () => {
        draft.tone = tone;
        alarms.preview?.stop();
        alarms.preview = playTone(tone);
      },
      `${text.replace(/^\S+ /, '')} (plays a preview)`,
    ),
  );

  const done = async (text: string) => {
    closeLayer(panel);
    await (panel.state.view === 'alarms' ? panel.render() : panel.show('alarms'));
    flash(panel, text);
  };

  const save = h('button', {
    type: 'button',
    class: 'vs-gold',
    'data-act': 'alarmSave',
    text: alarm ? 'Save' : 'Set alarm',
  });
  save.onclick = async () => {
    const at = read(time.value);
    if (!at) return fail('Pick a time.');
    const [hh, mm] = at;
    const { days, snooze_min, tone, on_date } = draft;
    const staysOnDay = on_date && hh === alarm?.hh && mm === alarm.mm;
    save.disabled = true;
    fail('');
    const body = {
      hh,
      mm,
      label: label.value.trim(),
      days,
      snooze_min,
      tone,
      on: true,
      ...(!isReminder && { tz: alarms.tz ?? devTz() }),
      // It rings at the next such time, not on its old day.
      ...(alarm && !days && !staysOnDay && { on_date: null }),
    };
    const path = alarm ? (`/social/alarms/${alarm.id}` as const) : '/social/alarms';
    const place = `/social/alarms?tz=${encodeURIComponent(devTz())}` as const;
    const reply = await sendOnce(panel, path, body, place, (there) => {
      const isSame = (each: Alarm) =>
        each.on && each.hh === hh && each.mm === mm && each.label === body.label;
      const made = !alarm && there.alarms?.find((each) => isSame(each) && each.days === days);
      return made ? { alarm: made, text: '' } : null;
    });
    save.disabled = false;
    const saved = reply.j.alarm;
    if (!reply.ok || !saved) return fail(errText(reply));
    updAlarm(panel, saved);
    await done(
      reply.j.text ? String(reply.j.text) : `Alarm saved · ${nextText(saved, alarmNow(panel))}`,
    );
  };

  const cancel = () => {
    alarms.preview?.stop();
    closeLayer(panel);
  };
  const remove = async () => {
    const reply = await panel.call(`/social/alarms/${alarm!.id}/delete`, {
      method: 'POST',
      body: {},
    });
    if (!reply.ok) return fail(errText(reply));
    alarms.list = alarms.list?.filter(({ id }) => id !== alarm!.id) ?? null;
    await done('Alarm deleted.');
  };

  dialog(
    panel,
    alarm ? 'Edit alarm' : 'New alarm',
    h('label', { class: 'vs-field' }, 'Time', time),
    h('label', { class: 'vs-field' }, 'Label', label),
    repeat,
    h('fieldset', null, h('legend', { text: 'Snooze' }), h('div', { class: 'vs-chips' }, snooze)),
    h(
      'fieldset',
      null,
      h('legend', { text: 'Sound (tap to hear it)' }),
      h('div', { class: 'vs-chips' }, tones),
    ),
    h('p', {
      class: 'vs-hint',
      text: '🔊 The sound plays when Vellumo is open. If it’s closed you get a notification.',
    }),
    problem,
    h(
      'div',
      { class: 'vs-row vs-end' },
      h('button', { type: 'button', text: 'Cancel', on: { click: cancel } }),
      alarm &&
        h('button', {
          type: 'button',
          class: 'vs-red',
          'data-act': 'alarmDelete',
          text: 'Delete',
          on: { click: remove },
        }),
      save,
    ),
  );
  paint();
}
