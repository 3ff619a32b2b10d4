/*
 * Asks for the details of a new event in a dialog and posts them. The choice of kind fills the
 * list of lengths, and send turns start, length and kind into a start and an end in milliseconds.
 * A refusal or a missing start time is written into the dialog, which stays open with its fields
 * as they were. On success the dialog closes, the caller's after or a render of the panel runs,
 * and the message comes last.
 */
import {
  EVENT_ABOUT_CHARS,
  EVENT_TITLE_CHARS,
  type EventKind,
  type SocialEvent,
} from '../../../common/social/events';
import type { GroupSummary } from '../../../common/social/groups';
import { button, h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';

const HOUR = 3_600_000;

/**
 * The value of a length option is a plain number, and ms says how long one unit is. A jam of 2
 * days gives 2 × 86,400,000 = 172,800,000 ms between start and end.
 */
const KINDS: Record<EventKind, { label: string; unit: string; ms: number; lengths: number[] }> = {
  play: { label: '🎮 Play night', unit: 'hour', ms: HOUR, lengths: [1, 2, 3, 4, 6] },
  jam: { label: '🏁 Game jam', unit: 'day', ms: 24 * HOUR, lengths: [1, 2, 3, 5, 7] },
};

/** Plans a play night or a game jam: for one group, or for friends or one of `groups`. */
export function eventDialog(
  panel: Panel,
  groupId: number | null | undefined,
  groups: readonly Pick<GroupSummary, 'id' | 'name'>[],
  after?: () => unknown,
): void {
  let kind: EventKind = 'play';
  const name = h('input', {
    type: 'text',
    maxlength: EVENT_TITLE_CHARS,
    'aria-label': 'Event name',
    placeholder: 'Name, like: Obby race night',
  });
  const details = h('textarea', {
    rows: 2,
    maxlength: EVENT_ABOUT_CHARS,
    'aria-label': 'Details',
    placeholder: 'What will you do? (online only)',
  });
  const starts = h('input', { type: 'datetime-local', 'aria-label': 'Starts' });
  starts.value = fieldTime(nextHour(new Date()));
  const length = h('select', { 'aria-label': 'How long' });
  // Filled even when groupId is given, but then it is neither shown nor read.
  const audience = h(
    'select',
    { 'aria-label': 'Who can see it' },
    h('option', { value: '', text: '👫 My friends' }),
    groups.map((group) => h('option', { value: group.id, text: `👥 ${group.name}` })),
  );
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const kinds = (Object.keys(KINDS) as EventKind[]).map((each) => {
    const choice = button(KINDS[each].label, () => choose(each), 'vs-sm');
    return { each, choice };
  });

  // Keeps kind, the lit button and the lengths in step, so the kind should change only through
  // here.
  function choose(chosen: EventKind): void {
    kind = chosen;
    for (const { each, choice } of kinds) choice.ariaPressed = String(each === kind);
    const { unit, lengths } = KINDS[kind];
    length.replaceChildren(
      ...lengths.map((n) => h('option', { value: n, text: `${n} ${unit}${n === 1 ? '' : 's'}` })),
    );
    // Replacing the options loses the earlier choice, so each change of kind goes back to the
    // second length: 2 hours or 2 days.
    length.selectedIndex = 1;
  }

  async function send(): Promise<void> {
    // Without a zone in it, a text is read as local time.
    const starts_at = new Date(starts.value).getTime();
    // An empty field gives an invalid date, whose time is NaN.
    if (Number.isNaN(starts_at)) {
      problem.textContent = 'Pick a start time.';
      return;
    }
    const title = name.value.trim();
    const body = {
      kind,
      title,
      about: details.value.trim(),
      starts_at,
      ends_at: starts_at + Number(length.value) * KINDS[kind].ms,
      group_id: groupId ?? (Number(audience.value) || null),
    };
    // The list in which the new event would appear: that of the group the dialog was opened for,
    // or the general one.
    const place = groupId ? (`/social/events?group=${groupId}` as const) : '/social/events';
    const reply = await sendOnce(panel, '/social/events', body, place, ({ events }) => {
      // Compares with the trimmed title, the same text that was sent. Together with can_delete and
      // the start time, it tells this event from others in the list.
      const isIt = (each: SocialEvent) => each.title === title && each.starts_at === starts_at;
      const event = events?.find((each) => each.can_delete && isIt(each));
      return event && { event, text: '' };
    });
    if (!reply.ok) {
      problem.textContent = errText(reply);
      return;
    }
    // Another dialog may stand there by now.
    if (box.isConnected) closeLayer(panel);
    await (after ?? panel.render)();
    flash(panel, reply.j.text);
  }

  // Must run before the dialog is built, or it would open with no lengths and no kind lit.
  choose('play');
  const box = dialog(
    panel,
    '📅 New event',
    h(
      'div',
      { class: 'vs-inrow', role: 'group', 'aria-label': 'Kind of event' },
      kinds.map(({ choice }) => choice),
    ),
    name,
    details,
    labelled('Starts', starts),
    labelled('How long', length),
    !groupId && labelled('Who can see it', audience),
    h('p', {
      class: 'vs-hint',
      text: 'Events are online only: play together in the app. Never share where you live or meet up with people you only know online.',
    }),
    problem,
    h(
      'div',
      { class: 'vs-row vs-end' },
      button('Cancel', () => closeLayer(panel)),
      button('Make event', send, 'vs-gold'),
    ),
  );
}

const labelled = (text: string, field: HTMLElement) =>
  h('label', { class: 'vs-labelled' }, h('span', { class: 'vs-hint', text }), field);

/**
 * Adds an hour, then cuts the minutes: 18:20 becomes 19:20 and then 19:00. At 23:30 the sum falls
 * on the next day, so the date moves along too.
 */
function nextHour(now: Date): Date {
  const next = new Date(now.getTime() + HOUR);
  next.setMinutes(0, 0, 0);
  return next;
}

/** As a field for date and time wants it: the local time without a zone. */
function fieldTime(time: Date): string {
  // toISOString writes UTC, so the time is first shifted by the zone's offset. At UTC+2 the offset
  // is -120, and 17:00 UTC is written as 19:00; the first 16 characters end after the minutes.
  const local = new Date(time.getTime() - time.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 16);
}
