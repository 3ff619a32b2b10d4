/*
 * Answers requests to list, plan, answer and delete events, and to enter games in jams. Routes
 * that name an event go through onEvent, which looks it up for the signed-in account first; the
 * list and the planning route have no such event and do their own checks. A new event is stored
 * once its words, times, group and number have passed, then its maker is put down as going and the
 * invited are told. Deleting takes those alerts back before the event itself goes. Handlers that
 * change an event build their reply after the change is stored.
 */
import { EVENT_ABOUT_CHARS, EVENT_TITLE_CHARS, type Rsvp } from '../../../common/social/events';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { ENOUGH, isEnough, type Social } from '../core';
import type { EventRecords } from './event-records';
import type { EventRow } from './event-store';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
/**
 * The longest that each kind may last, in milliseconds. Exactly this long still passes in
 * problemWith.
 */
const LONGEST = { play: 6 * HOUR, jam: 7 * DAY } as const;
const FURTHEST = 366 * DAY;
/** How long a list keeps what is over, such as the games of a jam. */
const KEPT = 14 * DAY;
/**
 * Typed as unknown so that `includes` takes an unchecked value from a request, while `satisfies`
 * still holds the entries to Rsvp.
 */
const ANSWERS: readonly unknown[] = ['going', 'maybe', 'no'] satisfies Rsvp[];

const GATED = 'Events open when Friends are on.';
const GONE = refuse(404, 'That event is not there any more.');
const NO_GROUP = refuse(404, 'That group is not there any more.');
const OVER = refuse(400, 'This event is over.');

/** Planning online get-togethers, coming to them, and entering games in jams. */
export function eventRoutes(social: Social, records: EventRecords): SocialRoutes {
  const { accounts, alerts, friends, groups, may, now, people, published, texts, desk } = social;
  const { events } = records;

  // Handlers run only with an event that records.find gave for this account. NoInfer keeps the
  // callback from deciding Reply, so that type comes from the route where the result is used.
  const onEvent = <Reply>(
    answer: (account: Account, event: EventRow, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      const event = records.find(account, request.params.id);
      return event ? answer(account, event, request) : GONE;
    });
  const answerWith = (account: Account, event: EventRow, said?: string) =>
    ok({ event: records.record(account, event), ...(said && { text: said }) });

  /** What is on or comes next stands first; then what was last. */
  function inOrder(list: EventRow[]): EventRow[] {
    // An event that ends at this very moment is over, just as the rsvp route sees it.
    const isOver = ({ ends_at }: EventRow) => ends_at <= now();
    return [
      ...list.filter((event) => !isOver(event)).sort((a, b) => a.starts_at - b.starts_at),
      ...list.filter(isOver).sort((a, b) => b.ends_at - a.ends_at),
    ];
  }

  /** What is wrong with the times of a new event, in words for who plans it. */
  function problemWith(kind: EventRow['kind'], starts: number, ends: number): string | null {
    // This has to come first: comparisons with NaN are false, so a missing time would slip through
    // all the checks below and come out as no problem.
    if (!Number.isFinite(starts) || !Number.isFinite(ends)) return 'Pick a start time.';
    // Whoever begins right now picks a minute that has already begun.
    if (starts < now() - HOUR) return 'That time has passed. Pick a later one.';
    if (starts > now() + FURTHEST) return 'That is too far away. Pick a time in the next year.';
    // A play from 18:00 to midnight lasts exactly 6 hours and passes; one millisecond more is
    // refused, and so is an end at or before the start.
    return ends <= starts || ends - starts > LONGEST[kind] ? 'Pick how long it takes.' : null;
  }

  function tell(account: Account, event: EventRow): void {
    // The text is made anew for each of the invited, since the maker's name depends on who reads
    // it.
    for (const one of records.invited(event)) {
      alerts.add(one, {
        kind: 'event',
        icon: '📅',
        actor: account,
        target: { kind: 'event', id: event.id },
        text: `${people.nameFor(one, account)} planned “${event.title}”`,
      });
    }
  }

  return {
    'GET /social/events': accounts.signedIn(({ query }, account) => {
      const can_group = may.useGroups(account);
      if (!may.isOpen(account)) {
        return ok({ note: GATED, events: [], can_group });
      }
      const asked = query.get('group');
      // Null means that no group was asked for, undefined that this account gets no such group.
      // The two must stay apart, or a failed lookup would turn into the general list.
      const group = asked === null ? null : desk.groups.groupFor(account, Number(asked));
      if (group === undefined) return NO_GROUP;
      // For one group the list holds that group's events alone, so `makers` stays empty. Otherwise
      // it joins the account's groups with what it and its friends planned for friends.
      const own = group ? [group.id] : groups.of(account).map(({ id }) => id);
      const makers = group ? [] : [account, ...friends.of(account)].map(({ id }) => id);
      // The query narrows by group, maker and end time; maySee then decides about each event for
      // this viewer.
      const list = events
        .list(own, makers, now() - KEPT)
        .filter((event) => records.maySee(account, event));
      return ok({
        events: inOrder(list).map((event) => records.record(account, event)),
        can_group,
      });
    }),

    'GET /social/events/:id': onEvent((account, event) => answerWith(account, event)),

    'POST /social/events': accounts.signedIn(({ body }, account) => {
      if (!may.isOpen(account)) return refuse(403, GATED);
      // Whatever is not a jam counts as a play, and so gets the shorter limit.
      const kind = body.kind === 'jam' ? 'jam' : 'play';
      const [title, about] = [text(body.title).trim(), text(body.about).trim()];
      if (!title) return refuse(400, 'Give your event a name.');
      if (title.length > EVENT_TITLE_CHARS || about.length > EVENT_ABOUT_CHARS) {
        return refuse(400, 'That is too long.');
      }
      const times = { starts_at: timeIn(body.starts_at), ends_at: timeIn(body.ends_at) };
      const wrong = problemWith(kind, times.starts_at, times.ends_at);
      if (wrong) return refuse(400, wrong);
      // Without a group id the event is for the maker's friends. A bad id becomes NaN, not null,
      // and so still goes through the group check.
      const grp = body.group_id ? Number(body.group_id) : null;
      if (grp !== null && !desk.groups.groupFor(account, grp)?.canPost) {
        return refuse(403, 'You can’t plan events in that group.');
      }
      const problem = texts.problem(account, `${title}\n${about}`);
      if (problem) return refuse(400, problem, { code: 'filtered' });
      // Events that are over do not count towards the limit, so planning opens up again as they
      // end.
      const planned = events.madeBy(account).filter(({ ends_at }) => ends_at > now());
      if (isEnough(planned)) return ENOUGH;
      // Read back after adding, because the row also carries the id and the maker's username,
      // which the input lacks.
      const event = events.find(events.add(account, { kind, title, about, grp, ...times }))!;
      events.answer(event.id, account, 'going');
      tell(account, event);
      return answerWith(account, event, `📅 “${title}” is planned.`);
    }),

    'POST /social/events/:id/rsvp': onEvent((account, event, { body }) => {
      if (event.ends_at <= now()) return OVER;
      if (!ANSWERS.includes(body.status)) return refuse(400, 'Are you going?');
      // The cast holds because ANSWERS was checked just above. A later answer replaces the earlier
      // one.
      events.answer(event.id, account, body.status as Rsvp);
      return answerWith(account, event);
    }),

    'POST /social/events/:id/enter': onEvent((account, event, { body }) => {
      if (!records.mayEnter(account, event)) {
        return refuse(403, 'Games can be entered while the jam is on.');
      }
      const game = published.find(text(body.game_id));
      // A game that is not found gives undefined here, which differs from the account's id, so it
      // gets the same refusal as somebody else's game.
      if (game?.account !== account.id) return refuse(404, 'Publish that game first.');
      events.enter(event.id, account, game.id);
      return answerWith(account, event, `🏁 “${game.title}” is in the jam!`);
    }),

    'POST /social/events/:id/leave-entry': onEvent((account, event, { body }) => {
      events.takeOut(event.id, account, text(body.game_id));
      return answerWith(account, event);
    }),

    'POST /social/events/:id/delete': onEvent((account, event) => {
      if (!records.mayDelete(account, event)) return refuse(403, 'That is not your event.');
      // Matches what `tell` added. The actor is the event's maker, taken from the row, and not
      // whoever is deleting.
      const about = {
        kind: 'event',
        target: { kind: 'event', id: event.id },
        actor: { id: event.account, username: event.username },
      };
      for (const one of records.invited(event)) alerts.forget(one, about);
      events.remove(event.id);
      return ok({});
    }),
  };
}

/**
 * Numbers sent as strings, fractions and missing values become NaN, which problemWith answers with
 * a request for a start time.
 */
const timeIn = (value: unknown): number =>
  Number.isSafeInteger(value) ? Number(value) : Number.NaN;
