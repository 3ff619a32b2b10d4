/*
 * Turns stored events into what one viewer gets, and decides who may see, enter or delete them.
 * The field grp picks the rule: without a group the viewer's relation to the maker decides, with
 * one the group's answers through desk do too. Records are built anew on each call against the
 * current time, so an event starts and ends without anything being written.
 */
import type { JamEntry, SocialEvent } from '../../../common/social/events';
import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';
import { createEvents, type EventRow } from './event-store';

export type EventRecords = ReturnType<typeof createEventRecords>;

/** Events as each viewer sees them. */
export function createEventRecords(social: Social) {
  const { store, now, may, people, published, games, groups, friends, desk } = social;
  const events = createEvents(store, now);
  const makerOf = ({ account, username }: EventRow): Account => ({ id: account, username });

  // The group is asked first; if the viewer may not read it, the maker is not looked at. In a
  // group both answers have to be yes.
  const maySee = (viewer: Account, event: EventRow): boolean =>
    event.grp === null
      ? may.seePlans(viewer, makerOf(event))
      : desk.groups.groupFor(viewer, event.grp) !== undefined &&
        may.seeInGroup(viewer, makerOf(event));

  // The start belongs to the event, the end does not: from 1000 to 2000 it is on at 1000 and off
  // at 2000. There over in record becomes true, so no event is both live and over.
  const isOn = ({ starts_at, ends_at }: EventRow): boolean => starts_at <= now() && now() < ends_at;

  /** In a jam that runs; whoever is muted in its group waits. */
  const mayEnter = (viewer: Account, event: EventRow): boolean =>
    event.kind === 'jam' &&
    isOn(event) &&
    (event.grp === null || desk.groups.groupFor(viewer, event.grp)?.canPost === true);

  // The maker may delete without the group being asked, even after losing access to it.
  const mayDelete = (viewer: Account, { account, grp }: EventRow): boolean =>
    account === viewer.id ||
    (grp !== null && desk.groups.groupFor(viewer, grp)?.moderates === true);

  /** Among friends of one friend are some whom the viewer may not know. */
  function entries(viewer: Account, event: EventRow): JamEntry[] {
    // The function is taken off may and called on its own, so neither of the two may depend on
    // `this`.
    const isKnown = event.grp === null ? may.seeComment : may.seeInGroup;
    return events.entries(event.id).flatMap(({ game: id, ...by }) => {
      const game = published.find(id);
      if (!game || !isKnown(viewer, by)) return [];
      // The first badge with an address supplies the link; without one, play_url is left out of
      // the entry.
      const url = games.summary(game).badges.find((badge) => badge.url)?.url;
      return {
        id,
        title: game.title,
        by: people.summary(viewer, by),
        mine: by.id === viewer.id,
        ...(url && { play_url: url }),
      };
    });
  }

  function where(viewer: Account, event: EventRow): string {
    if (event.grp !== null) return desk.groups.groupFor(viewer, event.grp)?.name ?? 'A group';
    const maker = makerOf(event);
    return maker.id === viewer.id ? 'Your friends' : `Friends of ${people.displayName(maker)}`;
  }

  return {
    events,
    maySee,
    mayEnter,
    mayDelete,

    /** An event that this viewer may see. */
    find(viewer: Account, id: unknown): EventRow | undefined {
      // An event that is hidden from the viewer and one that does not exist give the same
      // undefined.
      const event = events.find(id);
      return event && maySee(viewer, event) ? event : undefined;
    },

    /** Everybody whom it is for, but its maker. */
    invited(event: EventRow): Account[] {
      const maker = makerOf(event);
      const all = event.grp === null ? friends.of(maker) : groups.members({ id: event.grp });
      // Being a friend or member is not enough; each person also has to pass maySee, as when
      // opening the event.
      return all.filter((one) => one.id !== maker.id && maySee(one, event));
    },

    record(viewer: Account, event: EventRow): SocialEvent {
      const { id, kind, title, about, starts_at, ends_at } = event;
      // Who has left the group, or is no friend any more, does not come.
      const answers = events.answers(id).filter((one) => maySee(one, event));
      // Counts and names come from the filtered answers: if five said going and one has since left
      // the group, going is 4.
      const going = answers.filter(({ status }) => status === 'going');
      // Undefined when the viewer has not answered; my_rsvp is then absent from the record.
      const mine = answers.find((one) => one.id === viewer.id);
      return {
        id,
        kind,
        title,
        about,
        starts_at,
        ends_at,
        kind_label: kind === 'jam' ? 'Game jam' : 'Play night',
        by: people.summary(viewer, makerOf(event)),
        where: where(viewer, event),
        live: isOn(event),
        over: ends_at <= now(),
        going: going.length,
        maybe: answers.filter(({ status }) => status === 'maybe').length,
        ...(mine && { my_rsvp: mine.status }),
        friends_going: people.list(
          viewer,
          going.filter((one) => may.areFriends(viewer, one)),
        ),
        entries: entries(viewer, event),
        can_enter: mayEnter(viewer, event),
        can_delete: mayDelete(viewer, event),
      };
    },
  };
}
