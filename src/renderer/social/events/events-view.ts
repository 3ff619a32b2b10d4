/*
 * Defines two views: the list of events, and a single event whose id is kept in the panel's state.
 * Both put up their heading before asking the server.
 */
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import { isOld } from '../frame/poll';
import type { View } from '../panel';
import { eventCard } from './event-card';
import { eventsList } from './events-list';

/** Play nights and game jams of friends and groups. */
export const eventsView: View = {
  tab: 'groups',
  refresh: isOld,
  draw(panel) {
    panel.body.append(subHead(panel, '📅 Events', 'groups'));
    return eventsList(panel);
  },
};

/** One event, such as from an alert. */
export const eventView: View = {
  tab: 'groups',
  refresh: isOld,
  keep(state, id) {
    state.p2arg = String(id);
  },
  async draw(panel) {
    const { body, state } = panel;
    const id = state.p2arg;
    body.append(subHead(panel, '📅 Event', 'events'));
    const reply = await panel.call(`/social/events/${id}`);
    // Checking the view alone is not enough: another event may have been opened in it while this
    // reply was on its way.
    if (!panel.shows('event') || state.p2arg !== id) return;
    body.append(
      reply.ok
        ? eventCard(panel, reply.j.event, () => panel.show('events'))
        : note(errText(reply), 'vs-err'),
    );
  },
};
