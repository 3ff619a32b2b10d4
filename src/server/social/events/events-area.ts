/*
 * Joins the event records and routes into one area, and gives the rest of the server lookups, a
 * count of jams and an account's own events to take along.
 */
import type { Area } from '../area';
import type { Social } from '../core';
import type { Desk } from '../desk';
import { createEventRecords } from './event-records';
import { eventRoutes } from './event-routes';

/** Play nights and game jams. */
export function eventsArea(social: Social): Area & Desk['events'] {
  const records = createEventRecords(social);

  return {
    routes: eventRoutes(social, records),

    event(viewer, id) {
      const event = records.find(viewer, id);
      if (!event) return;
      // Only a clear no hides the event here; who has not answered yet, or said maybe, still gets
      // it.
      const mine = records.events.answers(event.id).find((one) => one.id === viewer.id);
      if (mine?.status === 'no') return;
      return { id: event.id, title: event.title, startsAt: event.starts_at };
    },

    finds: { event: (viewer, id) => records.find(viewer, id) !== undefined },

    jamsEntered: records.events.jamsEntered,

    takeOut: (account) => ({
      events: records.events.madeBy(account).map(({ title, about, starts_at, ends_at }) => ({
        title,
        about,
        starts: new Date(starts_at).toISOString(),
        ends: new Date(ends_at).toISOString(),
      })),
    }),
  };
}
