/*
 * Asks the server for an alarm tied to an event, hands the alarm it returns to the alarms area and
 * shows the outcome.
 */
import type { SocialEvent } from '../../../common/social/events';
import { devTz } from '../alarms/alarm-texts';
import { updAlarm } from '../alarms/alarms';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';

const BEFORE_MIN = 15;

/** Sets an alarm that rings once, shortly before an event. */
export async function remindEvent(panel: Panel, { id }: SocialEvent): Promise<void> {
  // The zone from the alarms state goes first; the device's is used only when none is set there.
  const tz = panel.state.alarms.tz ?? devTz();
  const reply = await panel.call('/social/alarms', {
    method: 'POST',
    body: { event_id: id, before_min: BEFORE_MIN, tz },
  });
  const alarm = reply.j.alarm;
  if (!reply.ok || !alarm) {
    flash(panel, errText(reply), 'vs-err');
    return;
  }
  updAlarm(panel, alarm);
  flash(panel, reply.j.text);
}
