/** How a person is drawn: a face on a colour, or the uploaded picture of the person named in `p`. */
export interface Avatar {
  /** Index into `COLORS`. */
  c?: number;
  /** Index into `FACES`. */
  f?: number;
  /** Whose photo takes the face's place; there only when the viewer may see it. */
  p?: string;
}

/** A group's icon: `e` is an index into `GROUP_EMOJI`. */
export interface GroupAvatar {
  c?: number;
  e?: number;
}

/** What stands between the viewer and a person. */
export type Relation = 'friends' | 'requested' | 'incoming' | 'none' | 'self';

/** One person as the server lists them. */
export interface PersonSummary {
  /** 3 to 20 letters, digits or "_". */
  username: string;
  display_name: string;
  avatar: Avatar;
  online: boolean;
  friend?: Relation;
  can_add?: boolean;
}

/** What the signed-in account may do. The server enforces it; the page only draws it. */
export interface AccessRights {
  age: 'unknown' | 'kid' | 'teen';
  /** Off until a parent turns Friends on for a child. */
  friends: boolean;
  messages: boolean;
  pokes: boolean;
  groups: boolean;
  /** Building on games of friends who let them. */
  remix?: boolean;
}

export const FACES = [...'🦊🐼🐸🐱🐶🐵🦁🐯🐨🐰🐙🦄🤖👾🐲🐧'] as const;

export const COLORS = [
  '#3fd0e6',
  '#f5c542',
  '#ff7a59',
  '#8f6bff',
  '#30c46b',
  '#ff5fa2',
  '#4d8dff',
  '#9aa6b8',
] as const;

export const GROUP_EMOJI = [...'🎮🏆🚀🧱🏰🐉⚽🎨🍕🌋👾🦄'] as const;

/** The versions of a game. */
export const BADGES = { roblox: 'Roblox', godot: 'Godot', web: 'Web' } as const;

/** One version of a game; `url` plays it, once it is online. */
export interface GameBadge {
  kind: string;
  url?: string;
}

export const REASONS = [
  ['mean', 'Being mean or bullying'],
  ['unsafe', 'Something unsafe or scary'],
  ['personal_info', 'Asking for personal info'],
  ['spam', 'Spam'],
  ['other', 'Something else'],
] as const;

/** There is no dislike. */
export const REACTS = [
  ['like', '👍', 'Like'],
  ['love', '❤️', 'Love'],
  ['wow', '😮', 'Wow'],
  ['haha', '😂', 'Haha'],
  ['fire', '🔥', 'Fire'],
] as const;

export const BRAND = {
  name: 'Vellumo',
  icon: '👥',
  legal: 'Vellumo Social',
  tagline: 'Create games, share your progress, and connect with friends on Vellumo Social.',
} as const;
