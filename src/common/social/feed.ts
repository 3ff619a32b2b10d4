import type { Media } from './media';
import type { GameBadge, PersonSummary, REACTS } from './people';

export type ReactionKind = (typeof REACTS)[number][0];
/** How many reacted with each kind; never who. */
export type Reactions = Partial<Record<ReactionKind, number>>;

/** The people that a text names, by lower-case user name. */
export type Mentions = Record<string, Mention>;

interface Mention {
  username: string;
  name: string;
  /** The viewer may open this person's profile. */
  link: boolean;
}

/** A friend's tag in a text; its first group is the user name. */
export const TAG = /@\[([A-Za-z0-9_]{3,20})\]/g;

/** A published game as posts, strips and pickers show it. */
export interface GameSummary {
  id: string;
  title: string;
  description?: string;
  badges: GameBadge[];
  /** The server's path of its picture. */
  thumb?: string;
}

export interface Poll {
  options: { text: string; count: number }[];
  total: number;
  /** The position of the viewer's vote. */
  mine: number | null;
  can_vote: boolean;
  closed: boolean;
  closes_at: number | null;
  can_end: boolean;
}

export interface NewPoll {
  options: string[];
  /** How many hours it runs; 0 for no end. */
  ends: number;
}

export type Privacy = 'friends' | 'me';

export interface Post {
  id: number;
  kind: 'text' | 'game' | 'media';
  author: PersonSummary;
  group?: { id: number; name: string };
  at: number;
  edited_at?: number;
  pinned: boolean;
  /** Waits for a moderator of its group. */
  pending: boolean;
  text: string;
  mentions: Mentions;
  poll?: Poll;
  /** `saved`: the viewer plays it later. */
  game?: GameSummary & { saved?: boolean };
  photos: Media[];
  media?: Media;
  reactions: Reactions;
  my_reaction: ReactionKind | '';
  comment_count: number;
  mine: boolean;
  /** How many people saw it; only its author is told. */
  views?: number;
  saved: boolean;
  folder_id: number | null;
  can_pin: boolean;
  can_edit: boolean;
  can_delete: boolean;
  tagged_me: boolean;
  /** For its author: the names of friends whose tags are looked at before they show. */
  tags_wait?: string[];
  privacy: Privacy;
  flair: { key: string; label: string } | null;
  genre: string | null;
  /** The weekly thread of its group. */
  weekly: boolean;
}

export interface PostPage extends Post {
  comments: Comment[];
  comments_hidden: boolean;
  can_comment: boolean;
  /** By a mod of its group, where the viewer writes nothing meanwhile. */
  muted?: boolean;
}

/** Some posts of a feed, newest first. */
export interface FeedPage {
  posts: Post[];
  more: boolean;
  /** Stands in place of the whole feed. */
  note?: string;
  media?: boolean;
  /** Those that stay on top of a group's. */
  pinned?: Post[];
}

/** The reactions to something once the viewer's own has changed. */
export interface Reacted {
  reactions: Reactions;
  my_reaction: ReactionKind | '';
}

export interface Comment {
  id: number;
  /** The comment that this one answers. */
  parent_id?: number;
  author: PersonSummary;
  text: string;
  mentions: Mentions;
  at: number;
  edited_at?: number;
  mine: boolean;
  can_edit: boolean;
  can_delete: boolean;
  can_react: boolean;
  /** Only on comments that answer none. */
  can_reply?: boolean;
  tagged_me: boolean;
  /** As in a post. */
  tags_wait?: string[];
  reactions: Reactions;
  my_reaction: ReactionKind | '';
}

export const POST_MAX = 500;
export const CAPTION_MAX = 150;
export const COMMENT_MAX = 300;

export const FLAIRS = [
  ['wip', '🚧 WIP'],
  ['showcase', '✨ Showcase'],
  ['help', '🙋 Help'],
  ['bug', '🐛 Bug'],
] as const;

/** Kinds of game; a new post names one by its place here. */
export const GENRES8: readonly string[] = [
  'Obbies',
  'Tycoons',
  'Racing',
  'Puzzles',
  'Adventures',
  'Platformers',
  'Simulators',
  'Sports',
  'Pet games',
  'Space games',
  'Survival',
  'Story games',
];

export const POLL_CHOICE_MAX = 60;
export const POLL_CHOICES = { least: 2, most: 4 } as const;
/** How long a poll may run, in hours, the usual first. */
export const POLL_ENDS = [
  [24, 'Ends in 1 day'],
  [72, 'Ends in 3 days'],
  [168, 'Ends in 1 week'],
  [1, 'Ends in 1 hour'],
  [0, 'No end'],
] as const;

export const POLL_PROBLEM = 'A poll needs 2 to 4 different, non-empty choices.';

/** Whether these choices make a poll. */
export function isPoll(options: string[]): boolean {
  const different = new Set(options.map((option) => option.trim().toLowerCase()));
  return (
    options.length >= POLL_CHOICES.least &&
    options.length <= POLL_CHOICES.most &&
    !different.has('') &&
    different.size === options.length
  );
}
