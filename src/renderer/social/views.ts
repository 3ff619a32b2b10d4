import { alarmsView } from './alarms/alarms-view';
import { pushView } from './alarms/push-view';
import { eventsView, eventView } from './events/events-view';
import { feedView } from './feed/feed-view';
import { postView } from './feed/post-view';
import { closeFriendsView } from './frame/close-friends-view';
import { soundsView } from './frame/sounds-view';
import { themeView } from './frame/theme-view';
import { glinkView } from './groups/glink-view';
import { groupView } from './groups/group-view';
import { groupsView } from './groups/groups-view';
import { albumView } from './media/album-view';
import { chatView } from './messages/chat-view';
import { groupChatView } from './messages/group-chat-view';
import { archivedView, inboxView } from './messages/inbox-view';
import { requestsView } from './messages/requests-view';
import { secretView } from './messages/secret/secret-view';
import { secretsView } from './messages/secret/secrets-view';
import { musicView } from './music/music-view';
import { playlistView } from './music/playlist-view';
import { watchView } from './music/watch-view';
import type { View } from './panel';
import { parentView } from './parents/parent-view';
import { buyView, earnView } from './people/earn-view';
import { followingView } from './people/following-view';
import { friendsView } from './people/friends-view';
import { gamePageView } from './people/game-page-view';
import { meView } from './people/me-view';
import { notificationsView } from './people/notifications-view';
import { profileView } from './people/profile-view';
import { savedView } from './saved/saved-view';
import { accountView } from './self/account-view';
import { activityView } from './self/activity-view';
import { mutedView } from './self/muted-view';
import { privacyView } from './self/privacy-view';
import { searchView } from './self/search-view';

/** Every screen, each a row. Only this file imports a `…-view.ts`. */
export const views = {
  album: albumView,
  chats: inboxView,
  archived: archivedView,
  chat: chatView,
  gchat: groupChatView,
  msgreq: requestsView,
  secrets: secretsView,
  secret: secretView,
  close: closeFriendsView,
  feed: feedView,
  post: postView,
  groups: groupsView,
  glink: glinkView,
  group: groupView,
  friends: friendsView,
  profile: profileView,
  me: meView,
  earn: earnView,
  buy: buyView,
  game: gamePageView,
  following: followingView,
  notifs: notificationsView,
  parent: parentView,
  saved: savedView,
  events: eventsView,
  event: eventView,
  account: accountView,
  activity: activityView,
  muted: mutedView,
  privacy: privacyView,
  search: searchView,
  alarms: alarmsView,
  pushset: pushView,
  sounds: soundsView,
  theme: themeView,
  music: musicView,
  watch: watchView,
  playlist: playlistView,
} satisfies Record<string, View>;
