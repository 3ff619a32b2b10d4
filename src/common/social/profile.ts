import type { Post } from './feed';
import type { FoundPerson } from './friends';
import type { Playing, SocialGame } from './games';
import type { AccessRights, Avatar, Relation } from './people';

/** The own character, with the colours of the player in its games. */
export interface OwnAvatar extends Avatar {
  body3d?: unknown;
}

/** A question of "About me" that is answered by picking from a list. */
export interface AboutSet {
  key: string;
  label: string;
  options: string[];
}

/** From the key of an About question to the index of the chosen answer. */
export type AboutPicks = Record<string, number>;

/** What "/social/me" answers. */
export interface OwnProfile {
  username: string;
  display_name: string;
  bio: string;
  avatar: OwnAvatar;
  access: AccessRights;
  views: number;
  can_photo: boolean;
  cover: number;
  cover_photo: boolean;
  /** How many drawn covers there are. */
  covers: number;
  about_sets: AboutSet[];
  about_picks: AboutPicks;
  /** Ids of published games. */
  pins: string[];
}

export interface FollowInfo {
  official: boolean;
  followers?: number;
  following: boolean;
  can_follow: boolean;
  /** On the viewer's own profile. */
  following_count?: number;
  /** Why following is not possible. */
  why?: string;
}

export interface LevelInfo {
  level: number;
  xp: number;
  /** Where this level began, and where the next one does. */
  level_xp: number;
  next_xp: number;
  stats: Record<'games' | 'plays' | 'reactions' | 'posts' | 'cocreated' | 'jams', number>;
  badges: { key: string; icon: string; label: string; how: string }[];
}

/** What "/social/profile/<user>" answers: as much of a person as the viewer may see. */
export interface ProfileView extends FoundPerson {
  bio: string;
  friend: Relation;
  /** The viewer has blocked this person. */
  blocked: boolean;
  can_message: boolean;
  /** A message request, where `can_message` is false. */
  can_request: boolean;
  /** A server that does not tell leaves it to the conversation. */
  can_call?: boolean;
  cover: number;
  cover_photo: boolean;
  views: number;
  /** Missing where it is hidden. */
  friend_count?: number;
  about: { key: string; label: string; value: string }[];
  details_hidden: boolean;
  follow?: FollowInfo;
  playing?: Playing;
  stats?: LevelInfo;
  pins: SocialGame[];
  games: SocialGame[];
  cocreated: SocialGame[];
  posts: Post[];
}

export const COVERS = 12;
export const PINS_MAX = 3;
export const NAME_MAX = 24;
export const BIO_MAX = 160;
