/*
 * Joins the areas' state types and starting values into the one flat object that a panel carries.
 * A new area needs both its type under `extends` and its factory in `panelState`.
 */
import { type AlarmsState, alarmsState } from './alarms/alarms-state';
import { type FeedState, feedState } from './feed/feed-state';
import { type FrameState, frameState } from './frame/frame-state';
import { type GroupsState, groupsState } from './groups/groups-state';
import { type MediaState, mediaState } from './media/media-state';
import { type MessagesState, messagesState } from './messages/messages-state';
import { type MusicState, musicState } from './music/music-state';
import type { ViewName } from './panel';
import { type ParentsState, parentsState } from './parents/parents-state';
import { type PeopleState, peopleState } from './people/people-state';
import { type SavedState, savedState } from './saved/saved-state';
import { type SelfState, selfState } from './self/self-state';

/** Everything one panel knows. Each area declares its own fields in its `…-state.ts`; they are joined here. */
export interface PanelState
  extends FrameState,
    GroupsState,
    AlarmsState,
    FeedState,
    MediaState,
    MessagesState,
    MusicState,
    ParentsState,
    PeopleState,
    SavedState,
    SelfState {
  view: ViewName;
}

/**
 * Calls the factories anew each time, so a panel starts from fresh values. The areas share one
 * space of names: if two used the same field, the later spread would win, so names must differ
 * between areas.
 */
export function panelState(view: ViewName, visible: boolean): PanelState {
  return {
    view,
    ...frameState(visible),
    ...alarmsState(),
    ...feedState(),
    ...groupsState(),
    ...mediaState(),
    ...messagesState(),
    ...musicState(),
    ...parentsState(),
    ...peopleState(),
    ...savedState(),
    ...selfState(),
  };
}
