import type { Confirmed } from '../family/family';
import type { Routes } from '../http';
import type { TextCheck } from '../safety/words';
import { alarmsArea } from './alarms/alarm-area';
import { callsArea } from './calls/calls-area';
import { createCore, type ServerParts, type Social } from './core';
import { datingArea } from './dating/dating-area';
import type { Desk } from './desk';
import { eventsArea } from './events/events-area';
import { feedArea } from './feed/feed-area';
import { groupsArea } from './groups/groups-area';
import { mediaArea } from './media/media-area';
import { messagesArea } from './messages/messages-area';
import { musicArea } from './music/music-area';
import { linkConfirmed } from './parents/parent-links';
import { parentsArea } from './parents/parents-area';
import { peopleArea } from './people/people-area';
import { playArea } from './play/play-area';
import { pollRoutes } from './poll-routes';
import { portalRoutes } from './portal-routes';
import { reportPage, reportRoutes } from './safety/report-routes';
import { savedArea } from './saved/saved-area';
import { secretArea } from './secret/secret-area';
import { selfArea } from './self/self-area';

/**
 * One row for each subject. To add yours: write `(social: Social) => Area` in a file or folder of its
 * own here, with its own tables (`social.store.tables(area, steps)`), and name it in this list.
 */
const createAreas = (social: Social) => ({
  people: peopleArea(social),
  feed: feedArea(social),
  media: mediaArea(social),
  messages: messagesArea(social),
  groups: groupsArea(social),
  calls: callsArea(social),
  play: playArea(social),
  self: selfArea(social),
  parents: parentsArea(social),
  music: musicArea(social),
  // Before the alarms, whose table refers to theirs.
  events: eventsArea(social),
  alarms: alarmsArea(social),
  saved: savedArea(social),
  secret: secretArea(social),
  dating: datingArea(social),
});

const MINUTE = 60_000;

/** The social part of the server. */
export function createSocial(parts: ServerParts): {
  routes: Routes[];
  may: Social['may'];
  problemIn: TextCheck;
  /** Whoever runs the server knows somebody for a grown-up, or a parent. */
  confirmed(who: Confirmed): void;
  /** Does what is due, from now on every minute, and answers how to end that. */
  start(): () => void;
} {
  const social = createCore(parts);
  const areas = createAreas(social);
  social.areas.push(...Object.values(areas));
  Object.assign(social.desk, areas satisfies Desk);
  return {
    routes: [
      ...[pollRoutes, reportRoutes, reportPage, portalRoutes].map((make) => make(social)),
      ...social.areas.map(({ routes }) => routes),
    ],
    may: social.may,
    start() {
      const doWhatIsDue = () => {
        try {
          areas.groups.postThreads();
          parts.store.clearLog();
        } catch (error) {
          // Such as on a full disk. It is tried again.
          parts.log(`What is due had to wait: ${error}`);
        }
      };
      doWhatIsDue();
      const minutes = setInterval(doWhatIsDue, MINUTE);
      return () => clearInterval(minutes);
    },
    confirmed: (who) => linkConfirmed(social, who),
    problemIn: (author, text) => social.texts.problem(author, text),
  };
}
