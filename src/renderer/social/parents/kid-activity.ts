/*
 * Fills one area of a kid's card with figures, friends, calls, groups and safety alerts, all from
 * a single reply. Each part is left out or shortened when the reply lacks its details, so the same
 * code serves a parent who may see names and one who may see only counts.
 */
import type { KidActivity, KidCall } from '../../../common/social/parents';
import { h } from '../../elements';
import { counted } from '../frame/counted';
import { note } from '../frame/notes';
import type { Panel } from '../panel';
import type { KidPath } from './kid-card';
import { ago, dur, errText } from './texts';

const MOST_CALLS = 10;

/** What a kid did lately, and what the filter stopped. */
export async function showActivity(
  call: Panel['call'],
  path: KidPath,
  area: HTMLElement,
): Promise<void> {
  const reply = await call(`${path}/activity`);
  // Emptied only after the reply, so that the earlier activity stays readable during the wait and
  // a second call does not add to it.
  area.replaceChildren();
  if (!reply.ok) {
    area.append(note(errText(reply), 'vs-err'));
    return;
  }
  const activity = reply.j.activity;
  const { friends, groups, calls, waiting, note: why = '' } = activity;
  area.append(h('h4', { text: 'Activity' }), figures(activity));
  if (waiting) area.append(note(why));
  if (friends.list?.length) {
    const names = friends.list.map((each) => `${each.display_name} (@${each.username})`);
    area.append(h('p', { text: `Friends: ${names.join(', ')}` }));
  }
  if (calls) area.append(h('p', { text: callsText(calls) }));
  if (groups.list?.length) {
    area.append(h('p', { text: `Groups: ${groups.list.map(({ name }) => name).join(', ')}` }));
  }
  area.append(h('h4', { text: '🔔 Safety alerts' }), alerts(activity.alerts));
}

function figures({ games, play, friends, groups }: KidActivity): HTMLElement {
  // Figure first, caption second; the markup below turns them round, since `dt` has to come before
  // its `dd`.
  const all: [number | string, string][] = [
    [games.builds_today ?? 0, 'builds today'],
    [games.builds_week ?? 0, 'builds this week'],
    [games.total ?? 0, 'games in My games'],
    [dur(play.today_s), 'played today'],
    [dur(play.week_s), 'played this week'],
    [friends.count, 'friends'],
    [groups.count, 'groups'],
  ];
  return h(
    'dl',
    { class: 'vs-figures' },
    all.map(([figure, caption]) =>
      h('div', null, h('dt', { text: caption }), h('dd', { text: figure })),
    ),
  );
}

/**
 * The count is the server's own, while the list is cut: with 12 calls listed, the line says 12 and
 * describes the first 10. An empty list also drops the dot.
 */
function callsText({ count, secs, list = [] }: NonNullable<KidActivity['calls']>): string {
  const calls = list.slice(0, MOST_CALLS).map(callText).join('; ');
  return `📞 Calls this week: ${count} (${dur(secs)})${calls && ` · ${calls}`}`;
}

function callText({ dir, other, answered, secs, video }: KidCall): string {
  const who = `${dir === 'out' ? 'called' : 'from'} @${other || '?'}`;
  return `${who}, ${answered ? dur(secs) : 'no answer'}${video ? ' (video)' : ''}`;
}

/**
 * Zero is settled first, so a missing list can only mean that there are alerts whose details are
 * held back.
 */
function alerts({ count, list }: KidActivity['alerts']): HTMLElement {
  if (count === 0) return note('None. 👍');
  if (!list) return note(`${counted(count, 'alert')}. Details show after the check.`);
  return h(
    'ul',
    { class: 'vs-alerts' },
    list.map(({ dir, text, at }) =>
      h('li', { 'data-dir': dir }, text, h('small', { text: ` ${ago(at)}` })),
    ),
  );
}
