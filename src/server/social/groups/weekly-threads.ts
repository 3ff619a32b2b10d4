/*
 * Starts a weekly thread in the groups that have it on, and lets the owner choose its day and
 * topic. One row for each group keeps these choices and the week of the last thread. `post`
 * compares that week with the one from `weekDue`, so it can be called as often as one likes.
 * Saving calls it too, so a thread that is due on the chosen day does not wait for the next round.
 */
import { ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { DAYS, weekDue } from './week-due';

interface Row {
  grp: number;
  is_on: number;
  day: number;
  topic: number;
  /** When its day was set: only days from then on count. */
  since: number;
  /** The week of the last thread; one that was deleted does not come again. */
  week: string;
}

/**
 * Rows store a position in this list, so add new topics at the end: moving one changes what groups
 * get.
 */
const TOPICS = [
  ['Show your build', 'What did you make this week? Tell us about it below.'],
  ['Work in progress', 'What are you working on, and what comes next?'],
  ['Ask for help', 'Stuck somewhere? Ask below, and help somebody else if you can.'],
  ['Tips and tricks', 'What did you find out that others should know?'],
  ['Games to play', 'Which game did you like best this week, and why?'],
] as const;

const TABLES = [
  `create table weekly_threads (
    grp integer primary key references social_groups on delete cascade,
    is_on integer not null,
    day integer not null,
    topic integer not null,
    since integer not null,
    week text not null
  )`,
];

/** A thread that groups get every week, on the day that their owner chose. */
export function createWeeklyThreads(social: Social) {
  const { accounts, desk, groups, now, store } = social;
  store.tables('weekly', TABLES);

  const find = (group: number): Row | undefined =>
    store.get<Row>('select * from weekly_threads where grp = ?', group);

  /** Posts what is due. After days without this server that is the latest one alone. */
  function post(): void {
    for (const { grp, day, topic, since, week } of store.all<Row>(
      'select * from weekly_threads where is_on',
    )) {
      const due = weekDue(day, since, now());
      // With '2026-W10' stored and '2026-W11' due, a thread is posted; the next call finds both
      // equal and skips the group.
      if (due === null || due <= week) continue;
      // The owner, else a mod: it needs somebody who may write there now.
      const author = groups.members({ id: grp }).find((member) => {
        const place = desk.groups.groupFor(member, grp);
        return place?.moderates && place.canPost;
      });
      // The stored week stays as it was, so a later call tries again.
      if (!author) continue;
      const [title, question] = TOPICS[topic] ?? TOPICS[0];
      // The week and the thread are saved together: were the thread to fail after the week was
      // stored alone, it would not be tried again.
      store.transaction(() => {
        store.run('update weekly_threads set week = ? where grp = ?', due, grp);
        desk.feed.startThread(author, grp, `${title} ${DAYS[day]}! ${question}`);
      });
    }
  }

  const routes: SocialRoutes = {
    'GET /social/groups/:id/weekly': accounts.signedIn(({ params }, account) => {
      const group = desk.groups.groupFor(account, Number(params.id));
      if (!group) return NO_GROUP;
      const { is_on = 0, day = 0, topic = 0 } = find(group.id) ?? {};
      return ok({
        on: is_on === 1,
        day,
        topic,
        days: [...DAYS],
        topics: TOPICS.map(([title]) => title),
        can_edit: groups.roleIn(group, account) === 'owner',
      });
    }),

    'POST /social/groups/:id/weekly': accounts.signedIn(({ params, body }, account) => {
      const group = desk.groups.groupFor(account, Number(params.id));
      if (!group) return NO_GROUP;
      if (groups.roleIn(group, account) !== 'owner') return NOT_YOURS;
      const [day, topic] = [Number(body.day), Number(body.topic)];
      // An index outside either list, a fraction or NaN finds no entry and is refused.
      if (!DAYS[day] || !TOPICS[topic]) return refuse(400, 'Pick a day and a topic.');
      const before = find(group.id);
      const isOn = body.on === true;
      // Changing only the topic keeps `since`. Another day, or switching on again, restarts it:
      // Tuesday chosen on a Wednesday waits for the next Tuesday, as yesterday lies before
      // `since`.
      const goesOn = isOn && before?.is_on === 1 && before.day === day;
      // Replaces the whole row, so the old week is carried over; without it, a thread already
      // posted this week could come twice.
      store.run(
        `insert or replace into weekly_threads values (:grp, :isOn, :day, :topic, :since, :week)`,
        {
          grp: group.id,
          isOn,
          day,
          topic,
          week: before?.week ?? '',
          since: goesOn ? before.since : now(),
        },
      );
      post();
      const said = `Saved. A new thread comes every ${DAYS[day]}.`;
      return ok({ text: isOn ? said : 'Saved. No weekly thread for now.' });
    }),
  };

  return { routes, post };
}

/**
 * Declared below its use, which works because routes read it only when a request comes, after the
 * module has loaded.
 */
const NO_GROUP = refuse(404, 'That group is not there any more.');
const NOT_YOURS = refuse(403, 'Only the group owner can change this.');
