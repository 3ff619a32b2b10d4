import type { Alarm } from '../../../common/social/alarms';
import { h } from '../../elements';
import { isForOther } from '../../show-layer';
import { playTone } from '../frame/tones';
import { clock } from './alarm-texts';

const BUZZ = [700, 300, 700];
const BUZZ_EVERY = 2200;

/** The alarm over everything else, until it is answered. It sounds, or stands there in silence. */
export function ringCard(
  alarm: Alarm,
  sound: boolean,
  answer: (by: 'snooze' | 'stop') => void,
): { stop(): void } {
  const tone = sound ? playTone(alarm.tone, true) : null;
  const buzz = () => navigator.vibrate?.(BUZZ);
  if (sound) buzz();
  const buzzing = sound ? setInterval(buzz, BUZZ_EVERY) : undefined;

  const stopBtn = h('button', {
    type: 'button',
    class: 'gold',
    'data-act': 'alarmStop',
    text: '✔ Stop',
    on: { click: () => answer('stop') },
  });
  stopBtn.autofocus = true;
  const name = alarm.label || 'Alarm';
  const openedAt = performance.now();
  const card = h(
    'dialog',
    {
      class: 'vs-ringcard',
      role: 'alertdialog',
      'aria-label': alarm.label ? `Alarm: ${alarm.label}` : 'Alarm',
      tabindex: -1,
      // Escape would leave the tone on. Pressed again, it closes a dialog that only refuses to be cancelled.
      on: {
        cancel: (event) => event.preventDefault(),
        keydown: (event) => {
          if (isForOther(event, card, openedAt) || event.key === 'Escape') event.preventDefault();
        },
      },
    },
    h('span', { class: 'vs-ringbell', 'aria-hidden': 'true', text: '⏰' }),
    h('b', { class: 'vs-ringtime', text: clock(alarm.hh, alarm.mm) }),
    h('p', { class: 'vs-ringname', text: name }),
    alarm.snoozed && h('p', { text: 'Snoozed alarm' }),
    h(
      'div',
      { class: 'vs-ringrow' },
      h('button', {
        type: 'button',
        'data-act': 'alarmSnooze',
        text: `😴 Snooze ${alarm.snooze_min || 5} min`,
        on: { click: () => answer('snooze') },
      }),
      stopBtn,
    ),
  );
  document.body.append(card);
  // Above every other dialog, too.
  card.showModal();

  return {
    stop() {
      tone?.stop();
      clearInterval(buzzing);
      if (sound) navigator.vibrate?.(0);
      // Gives the keyboard back to who was typing.
      card.close();
      card.remove();
    },
  };
}
