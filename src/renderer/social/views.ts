import { feedView } from './feed/feed-view';
import { postView } from './feed/post-view';
import { closeFriendsView } from './frame/close-friends-view';
import { soundsView } from './frame/sounds-view';
import { themeView } from './frame/theme-view';
import type { View, ViewName } from './panel';
import { parentView } from './parents/parent-view';
import { notificationsView } from './people/notifications-view';

/** Every screen, each a row. Only this file imports a `…-view.ts`. */
export const views: Partial<Record<ViewName, View>> = {
  close: closeFriendsView,
  feed: feedView,
  post: postView,
  notifs: notificationsView,
  parent: parentView,
  sounds: soundsView,
  theme: themeView,
};
