import type { GameSummary, ReactionKind, Reactions } from './feed';
import type { PersonSummary } from './people';

/** A published game as profiles, searches and the lists of games show it. */
export interface SocialGame extends GameSummary {
  /** How often others played it. */
  plays: number;
  reactions: Reactions;
  my_reaction: ReactionKind | '';
  /** Its maker, where the viewer may know that. */
  by?: PersonSummary;
  /** Friends who helped to make it, as far as the viewer may know them. */
  with: PersonSummary[];
  /** How many more helped. */
  with_more: number;
  with_me: boolean;
  /** Kept for later; missing where that is not offered. */
  saved?: boolean;
  folder_id?: number | null;
}

/** What somebody plays now. */
export interface Playing {
  /** Empty for a game that is not published. */
  game_id: string;
  title: string;
  play_url: string;
}

export interface GamePage {
  game: SocialGame;
  /** Its maker, where the viewer may know that. */
  by?: PersonSummary;
  followers: number;
  official: boolean;
  mine: boolean;
  following: boolean;
  can_follow: boolean;
  why?: string;
}
