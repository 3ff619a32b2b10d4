import type { ReplyOf, ServerRecord } from '../server-reply';
import type { SocialOptions } from '../social-call';
import type { Alarm, AlarmsReply, PushRecord } from './alarms';
import type { AlertsReply } from './alerts';
import type { CallPoll, CallStarted, IceServer, IncomingReply } from './calls';
import type { SocialConfig } from './config';
import type {
  DatingMatch,
  DatingMe,
  DatingMessage,
  DatingPerson,
  DatingPhotoLimits,
  DatingPhotos,
  DatingProfile,
} from './dating';
import type { EventNow, EventsReply } from './events';
import type { FeedPage, GameSummary, Poll, Post, PostPage, Reacted } from './feed';
import type {
  ActiveFriend,
  CloseFriend,
  FollowingReply,
  FoundPerson,
  FriendsReply,
  InviteAccepted,
  InviteReply,
  Poker,
  Suggestion,
  WelcomeReply,
} from './friends';
import type { GamePage } from './games';
import type {
  GroupJoined,
  GroupLimits,
  GroupLinkReply,
  GroupReply,
  GroupSettings,
  GroupSummary,
  GroupsReply,
  JoinRequest,
  WeeklyThread,
} from './groups';
import type {
  Album,
  AlbumNow,
  AlbumPage,
  ReelItem,
  StoryPerson,
  StoryViewer,
  Uploaded,
} from './media';
import type {
  ChatMessage,
  DirectReply,
  FoundMessages,
  GroupChatReply,
  Inbox,
  MessageReaction,
  MessageRequest,
  MessageThread,
  TalkReply,
} from './messages';
import type {
  MusicFound,
  MusicRow,
  OwnVideo,
  Playlist,
  PlaylistSummary,
  WholePlaylist,
} from './music';
import type { KidActivity, LinkedKid, ParentMe, WaitingTag } from './parents';
import type { AccessRights, PersonSummary } from './people';
import type { PollReply } from './poll';
import type { LinkPreview } from './previews';
import type { OwnProfile, ProfileView } from './profile';
import type { SavedFolder, SavedReply } from './saved';
import type { SecretChat, SecretList } from './secret';
import type {
  ActivityPage,
  BirthdayReply,
  BirthdaysReply,
  FindReply,
  MemoriesReply,
  MutedPerson,
  PrivacyReply,
  TagReview,
} from './self';

/** It is done, and there is nothing to tell. */
type Done = object;

/** What was done, in words for the player. */
export interface Said {
  text: string;
}

/**
 * What the server replies to each social request, a row a route. The server's routes and the screens
 * take their types from here: `panel.call('/social/saved')` gives what `GET /social/saved` replies.
 */
export interface Replies {
  // The account, and how others see it
  'GET /social/config': SocialConfig;
  'GET /social/me': OwnProfile;
  'PUT /social/profile': Pick<OwnProfile, 'display_name' | 'bio' | 'avatar'>;
  'PUT /social/profile2': Pick<OwnProfile, 'cover' | 'about_picks' | 'pins'>;
  'GET /social/profile/:user': ProfileView;
  /** A photo comes as Base64 of a JPEG. */
  'GET /social/photo/:user/:slot': { data: string };
  'POST /social/photo/:user/:slot/report': Said;
  'POST /social/profile/photo': Said;
  'POST /social/profile/photo/remove': Said;
  'POST /social/age': { access: AccessRights };
  'GET /social/welcome': WelcomeReply;
  'GET /social/notifications': AlertsReply;
  'POST /social/notifications/read': Done;

  'GET /social/poll': PollReply;
  'POST /social/report': Said;

  // Friends
  'GET /social/friends': FriendsReply;
  'POST /social/friends/request': { friend: 'friends' | 'requested' };
  'POST /social/friends/accept': { friend: 'friends' };
  'POST /social/friends/decline': Done;
  'POST /social/friends/remove': Done;
  'POST /social/friends/block': Done;
  'POST /social/friends/unblock': Done;
  'GET /social/search': { results?: FoundPerson[]; note?: string };
  'GET /social/suggestions': { suggestions?: Suggestion[] };
  'POST /social/suggestions/hide': Done;
  'GET /social/close-friends': { count?: number; people?: CloseFriend[] };
  'POST /social/close-friends': { count: number };
  'POST /social/poke': Said;
  'GET /social/pokes': { incoming?: Poker[] };
  'POST /social/pokes/:user/dismiss': Done;
  'POST /social/invite': InviteReply;
  'POST /social/invite/accept': InviteAccepted;
  'POST /social/invite-all': Said;

  /** Ends an invite link to a game. */
  'DELETE /share/games/:code': Said;

  // Pictures and videos
  'POST /social/media': Uploaded;
  'POST /social/media/:id/part': Done;
  'POST /social/media/:id/done': Uploaded;
  'POST /social/photos/post': Uploaded;
  /** A picture, and each part of a video, comes as Base64. */
  'GET /social/media/:id/part/:n': { data: string };
  'GET /social/media/:id/poster': { data: string };
  'POST /social/media/:id/report': Said;
  'POST /social/media/:id/delete': Done;
  'GET /social/albums/:user': { albums?: Album[]; hidden?: boolean; can_add?: boolean };
  'GET /social/albums/:user/:id': AlbumPage;
  'POST /social/albums': AlbumNow;
  'POST /social/albums/:id/rename': AlbumNow;
  'POST /social/albums/:id/add': Done;
  'POST /social/albums/:id/delete': Done;
  'GET /social/stories': { people?: StoryPerson[]; on?: boolean; can_post?: boolean };
  'POST /social/stories/:id/seen': Done;
  'GET /social/stories/:id/viewers': { viewers?: StoryViewer[]; count?: number };
  'POST /social/stories/:id/delete': Done;
  'POST /social/stories/:id/report': Said;
  'GET /social/reels': { reels?: ReelItem[] };

  // Posts
  'GET /social/feed': FeedPage;
  'GET /social/posts/:id': { post: PostPage };
  'POST /social/posts': { post: { id: number }; pending?: boolean; text?: string };
  'POST /social/posts/seen': Done;
  'POST /social/posts/:id/privacy': Said;
  'POST /social/posts/:id/edit': Done;
  'POST /social/posts/:id/flair': Done;
  'POST /social/posts/:id/delete': Done;
  'POST /social/posts/:id/share': InviteReply;
  'POST /social/posts/:id/comments': { comment: { id: number } };
  'POST /social/comments/:id/edit': Done;
  'POST /social/comments/:id/delete': Done;
  'POST /social/react': Reacted;
  'POST /social/polls/:post/vote': { poll?: Poll };
  'POST /social/polls/:post/end': { poll?: Poll };
  'POST /social/preview': { preview?: LinkPreview };

  // Events
  'GET /social/events': EventsReply;
  'GET /social/events/:id': EventNow;
  'POST /social/events': EventNow;
  'POST /social/events/:id/rsvp': EventNow;
  'POST /social/events/:id/enter': EventNow;
  'POST /social/events/:id/leave-entry': EventNow;
  'POST /social/events/:id/delete': Done;

  // Alarms, and notifications on phones
  'GET /social/alarms': AlarmsReply;
  'POST /social/alarms': AlarmNow;
  'POST /social/alarms/tz': { alarms?: Alarm[] };
  'POST /social/alarms/:id': AlarmNow;
  'POST /social/alarms/:id/rang': AlarmNow;
  'POST /social/alarms/:id/snooze': AlarmNow;
  'POST /social/alarms/:id/stop': AlarmNow;
  'POST /social/alarms/:id/delete': Done;
  'GET /social/push/key': PushRecord;
  'POST /social/push/subscribe': Done;
  'POST /social/push/unsubscribe': Done;
  'POST /social/push/prefs': Done;

  // Music and playlists
  'GET /music/search': MusicFound;
  'GET /music/home': { rows?: MusicRow[] };
  'GET /playlists': { playlists?: PlaylistSummary[] };
  'POST /playlists': { playlist: Playlist };
  'POST /playlists/import': { added: number; skipped: number };
  'GET /playlists/videos': { videos?: OwnVideo[] };
  'GET /playlists/:id': WholePlaylist;
  'POST /playlists/:id/items': WholePlaylist;
  'POST /playlists/:id/items/:item/remove': WholePlaylist;
  'POST /playlists/:id/reorder': WholePlaylist;
  'POST /playlists/:id/rename': { name: string };
  'POST /playlists/:id/delete': Done;

  // Games among friends
  'GET /social/active': { friends?: ActiveFriend[] };
  'POST /social/playing': Done;
  'GET /social/my-games': { games?: GameSummary[] };
  'GET /social/games/:id/page': GamePage;
  'GET /social/games/:id/cocreators': Helpers;
  'POST /social/games/:id/cocreators': Helpers;
  'POST /social/games/:id/cocreators/remove': Helpers;
  'POST /social/follow': Said;
  'GET /social/following': FollowingReply;

  // What the player settles for themselves
  'GET /social/privacy': PrivacyReply;
  'POST /social/privacy': PrivacyReply;
  'POST /social/mute': Said;
  'GET /social/mutes': { muted?: MutedPerson[] };
  'POST /social/unmute': Said;
  'GET /social/birthday': BirthdayReply;
  'POST /social/birthday': BirthdayReply;
  'GET /social/birthdays': BirthdaysReply;
  'GET /social/memories': MemoriesReply;
  'POST /social/tags/remove': Said;
  'GET /social/tags/review': TagReview;
  'POST /social/tags/review': TagReview;
  'GET /social/activity': ActivityPage;
  'POST /social/activity/unreact': Done;
  'POST /social/find': FindReply;
  /** Everything that is kept of the account, by name. */
  'GET /social/account/export': Record<string, unknown>;
  'GET /social/account/delete-check': { blockers?: Said[] };
  'POST /social/account/delete': Said;

  // Groups
  'GET /social/groups': GroupsReply;
  'POST /social/groups/:id/pin': Done;
  'GET /social/groups/:id/pending': { posts?: Post[] };
  'POST /social/groups/:id/pending/:post/approve': Done;
  'POST /social/groups/:id/pending/:post/decline': Done;
  'GET /social/groups/find': { groups?: (GroupSummary & { joined: boolean })[] };
  'GET /social/groups/:id': GroupReply;
  'POST /social/groups': { group: GroupSummary };
  'POST /social/groups/:id/update': { group?: GroupSummary };
  'POST /social/groups/:id/invite': { status: 'member' | 'invited' };
  'POST /social/groups/:id/join': GroupJoined;
  'POST /social/groups/:id/accept': GroupJoined;
  'POST /social/groups/:id/decline': Done;
  'POST /social/groups/:id/leave': Done;
  'POST /social/groups/:id/delete': Done;
  'POST /social/groups/:id/games/add': Done;
  'POST /social/groups/:id/games/remove': Done;
  'POST /social/groups/:id/role': Done;
  'POST /social/groups/:id/kick': Done;
  'POST /social/groups/:id/ban': Done;
  'POST /social/groups/:id/unban': Done;
  'POST /social/groups/:id/mute': Done;
  'POST /social/groups/:id/link': Done;
  'GET /social/groups/:id/settings': GroupSettings & { limits?: GroupLimits };
  'POST /social/groups/:id/settings': Done;
  'GET /social/groups/:id/weekly': WeeklyThread;
  'POST /social/groups/:id/weekly': Said;
  'GET /social/groups/:id/requests': { requests?: JoinRequest[]; questions?: string[] };
  'POST /social/groups/:id/requests/:username/approve': Done;
  'POST /social/groups/:id/requests/:username/decline': Done;
  'GET /social/group-link/:code': GroupLinkReply;
  'POST /social/group-link/:code/join': GroupJoined;

  // Messages
  'GET /social/inbox': Inbox;
  'GET /social/chats': Inbox;
  'POST /social/chat-pref': Said;
  'GET /social/messages/:user': DirectReply;
  'POST /social/messages/:user': Sent;
  'GET /social/msgrequests': { requests: MessageRequest[] };
  'POST /social/msgrequests/accept': Done;
  'POST /social/msgrequests/delete': Done;
  'POST /social/chat': { id: number };
  'GET /social/chat/:id': GroupChatReply;
  'POST /social/chat/:id/messages': Sent;
  'POST /social/chat/:id/rename': Done;
  'POST /social/chat/:id/add': Done;
  'POST /social/chat/:id/remove': Done;
  'POST /social/chat/:id/leave': Done;
  'GET /social/groups/:id/messages': TalkReply;
  'POST /social/groups/:id/messages': Sent;
  'POST /social/groups/:id/messages/:message/delete': Done;
  'POST /social/typing': Done;
  'POST /social/msg/react': { reactions: MessageReaction[] };
  'POST /social/msg/edit': { text: string; edited_at: number };
  'POST /social/msg/unsend': Said;
  'GET /social/thread/:kind/:id': MessageThread;
  'GET /social/chat-search': FoundMessages;
  'POST /social/share-chat': Done;

  // Calls
  'GET /social/calls/incoming': IncomingReply;
  'POST /social/calls/start': CallStarted;
  'POST /social/calls/:id/accept': { ice?: IceServer[] };
  'POST /social/calls/:id/decline': Done;
  'POST /social/calls/:id/end': Done;
  'POST /social/calls/:id/poll': CallPoll;
  'POST /social/calls/:id/signal': Done;

  // Secret chats
  'POST /social/secret/phone': Done;
  'GET /social/secret': SecretList;
  'GET /social/secret/can': { can: boolean; text?: string; chat_id?: string };
  'POST /social/secret/start': { id: string };
  'GET /social/secret/:id': SecretChat;
  'POST /social/secret/:id/send': Done;
  'POST /social/secret/:id/end': Done;
  'POST /social/secret/:id/report': Said;

  // Dating
  'POST /social/dating/link': { url: string };
  'GET /social/dating/me': DatingMe;
  'PUT /social/dating/profile': { profile: DatingProfile | null };
  'GET /social/dating/photos': DatingPhotos & DatingPhotoLimits;
  'POST /social/dating/photos': DatingPhotos & Said & { photo: { id: string } };
  'POST /social/dating/photos/:id/main': DatingPhotos & Said;
  'DELETE /social/dating/photos/:id': DatingPhotos & Said;
  'GET /social/dating/photos/:id': { data: string };
  'GET /social/dating/deck': { cards?: DatingPerson[]; paused?: boolean };
  'POST /social/dating/swipe': { match?: Pick<DatingMatch, 'id' | 'other'> };
  'GET /social/dating/matches': { matches?: DatingMatch[] };
  'GET /social/dating/matches/:id/messages': { messages?: DatingMessage[] };
  'POST /social/dating/matches/:id/messages': { message: DatingMessage };
  'POST /social/dating/matches/:id/friend': Said;
  'POST /social/dating/matches/:id/unmatch': Said;
  'POST /social/dating/block': Said;
  'POST /social/dating/report': Said;

  // Kids and their parents
  'GET /parent/me': ParentMe;
  'POST /parent/code': { code: string; show: string; link: string };
  'POST /parent/link': Said & { kid: LinkedKid };
  'POST /parent/play': Done;
  'POST /parent/kids/:kid/switches': { kid: LinkedKid };
  'POST /parent/kids/:kid/secret': { kid: LinkedKid };
  'POST /parent/kids/:kid/unlink': { kid?: LinkedKid };
  'GET /parent/kids/:kid/tags': { tags?: WaitingTag[]; count?: number; waiting?: boolean };
  'POST /parent/kids/:kid/tags': Done;
  'GET /parent/kids/:kid/activity': { activity: KidActivity };

  // Saved
  'POST /social/save': Said & { saved: boolean };
  'POST /social/save/move': Said;
  'GET /social/saved': SavedReply;
  'GET /social/saved/folders': { folders: SavedFolder[] };
  'POST /social/saved/folders': Said & { folder: SavedFolder };
  'POST /social/saved/folders/:id': Said & { folder: SavedFolder };
  'DELETE /social/saved/folders/:id': Said;
}

/** A message as it stands in its conversation. */
interface Sent {
  message: ChatMessage;
}

/** An alarm as it is after a change. */
interface AlarmNow {
  alarm: Alarm;
  text?: string;
}

/** Friends who helped to make a game, and how many can be named. */
interface Helpers {
  cocreators?: PersonSummary[];
  max?: number;
}

/** Asks the server; GET when no method is given. */
export type Ask = <Path extends string, Method extends string = 'GET'>(
  path: Path,
  options?: SocialOptions<Method>,
) => Promise<ReplyOf<ReplyTo<Method, Path>>>;

/** The reply to what a screen asks, such as `DELETE` and `/social/saved/folders/12`. */
export type ReplyTo<Method extends string, Path extends string> =
  Shape<`${Method} ${Path}`> extends infer Asked extends keyof ByShape
    ? ByShape[Asked]
    : ServerRecord;

// ---- How a path finds its row ----

type ByShape = { [Row in keyof Replies as Shape<Row>]: Replies[Row] };

/** A route or path with `:` in place of each id and name, and without what stands behind a `?`. */
type Shape<Path extends string> = Path extends `${infer Before}?${string}`
  ? Shape<Before>
  : Path extends `${infer Piece}/${infer Rest}`
    ? `${PieceShape<Piece>}/${Shape<Rest>}`
    : PieceShape<Path>;

/** A `string` or a number is the part of a path that changes; a literal word stands for itself. */
type PieceShape<Piece extends string> = string extends Piece
  ? ':'
  : Piece extends `:${string}` | `${number}`
    ? ':'
    : Piece;
