/*
 * Draws the account's alarms as rows with a switch each, and leads to the editor for a new or an
 * existing alarm. Every draw loads the list first and then reads it from the panel's state, which
 * the ringing code shares. A row is built from one alarm and doesn't follow later changes to it.
 * So a flipped switch puts the server's answer into the shared list and then swaps its own row for
 * a new one.
 */
import type { Alarm } from '../../../common/social/alarms';
import { h } from '../../elements';
import { counting } from '../frame/age';
import { errText, flash, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { alarmEdit } from './alarm-editor';
import { clock, nextText, repeatText } from './alarm-texts';
import { alarmNow, loadAlarms, updAlarm } from './alarms';

/** The account's alarms and reminders. */
export const alarmsView: View = {
  tab: 'me',
  open: true,
  async draw(panel) {
    const { body, options, state } = panel;
    body.append(subHead(panel, '⏰ Alarms'));
    const reply = await loadAlarms(panel);
    // The user may have gone to another screen while the list was loading; then nothing more is
    // drawn.
    if (!panel.shows('alarms')) return;
    const { list, max, push } = state.alarms;
    // A failed reload shows its error even if an older list is still in the state. The second test
    // catches an ok reply that brought no array while nothing had been loaded before.
    if (!reply.ok || !list) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    // A list longer than the limit counts as full too: 21 alarms with a `max` of 20 keep the add
    // button disabled.
    const isFull = list.length >= max;
    const limit = isFull
      ? `You have ${max} alarms, the most you can have. Delete one to add another.`
      : `Up to ${max} alarms.`;
    body.append(
      h(
        'p',
        { class: 'vs-note' },
        h('b', { text: '🔊 The alarm sound plays when Vellumo is open.' }),
        options.push
          ? ' If the app is closed, you get a notification instead (no loud sound).'
          : ' This device can’t get notifications, so keep Vellumo open for the alarm to ring.',
        options.push &&
          !push &&
          h('button', {
            type: 'button',
            text: '🔔 Turn on notifications',
            on: { click: () => panel.show('pushset') },
          }),
      ),
      list.length
        ? h(
            'div',
            { class: 'vs-list' },
            list.map((alarm) => alarmRow(panel, alarm)),
          )
        : note('No alarms yet. Tap + Add alarm to set one for school, practice or a game night.'),
      h('button', {
        type: 'button',
        class: 'vs-gold',
        'data-act': 'alarmAdd',
        text: '+ Add alarm',
        disabled: isFull,
        on: { click: () => alarmEdit(panel, null) },
      }),
      h('p', {
        class: 'vs-hint',
        text: `${limit} Only you can see your alarms. Times use this device’s time zone.`,
      }),
    );
  },
};

function alarmRow(panel: Panel, alarm: Alarm): HTMLElement {
  const { id, on, hh, mm, label, event_id } = alarm;
  const time = clock(hh, mm);
  const flip = h('input', {
    type: 'checkbox',
    role: 'switch',
    class: 'vs-switch',
    checked: on,
    'aria-label': `Alarm ${time} ${on ? 'on' : 'off'}`,
  });
  flip.onchange = async () => {
    flip.disabled = true;
    // An event reminder is sent without a zone. Any other alarm takes the one that `loadAlarms`
    // settled on.
    const tz = event_id ? {} : { tz: panel.state.alarms.tz };
    const body = { on: !on, ...tz };
    const reply = await panel.call(`/social/alarms/${id}`, { method: 'POST', body });
    flip.disabled = false;
    if (!reply.ok || !reply.j.alarm) {
      // The browser has already flipped the box, so a failure puts it back to the alarm's value.
      flip.checked = on;
      flash(panel, errText(reply), 'vs-err');
      return;
    }
    const changed = reply.j.alarm;
    updAlarm(panel, changed);
    const fresh = alarmRow(panel, changed);
    // Read before the swap, because removing a focused element also moves the focus to the body.
    // If the user has moved on to another control meanwhile, the focus stays there.
    const isHeld = document.activeElement === document.body;
    row.replaceWith(fresh);
    if (isHeld) fresh.querySelector<HTMLElement>('.vs-switch')?.focus();
  };
  const row = h(
    'div',
    { class: on ? 'vs-item vs-alarm' : 'vs-item vs-alarm vs-dim', 'data-alarm': id },
    h(
      'button',
      {
        type: 'button',
        class: 'vs-ghost vs-alarmopen',
        'aria-label': `Edit alarm ${time} ${label}`.trim(),
        on: { click: () => alarmEdit(panel, alarm) },
      },
      h('span', { class: 'vs-alarmtime', text: time }),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: label || 'Alarm' }),
        h(
          'small',
          {},
          counting(() => `${repeatText(alarm)} · ${nextText(alarm, alarmNow(panel))}`),
        ),
      ),
    ),
    flip,
  );
  return row;
}
