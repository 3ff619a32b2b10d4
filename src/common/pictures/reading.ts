import type { Mode } from '../flow';

export type MediaKind = 'image' | 'video';
/** `fix`: a screenshot of something that is wrong in the player's own game. */
export type ReadingKind = MediaKind | 'fix';

/** Whether pictures can be read for this player, and at what price. Without an answer only the note is there. */
export interface VisionStatus {
  ok: boolean;
  allowed: boolean;
  signedIn: boolean;
  /** Why not, for the player. */
  note: string | null;
  estUsd?: number;
  ownerFree?: boolean;
  leftThisHour?: number;
  /** Pixels, kilobytes and seconds that are taken at most. */
  maxSide?: number;
  maxKb?: number;
  videoMaxSec?: number;
  costImage?: string;
  costVideo?: string;
}

export interface VisionRequest {
  /** A data address. */
  image: string;
  kind: MediaKind;
  /** How many the picture of a video shows. */
  frames: number;
  /** What the player typed, as a help for the reader. */
  hint: string;
  text: string;
  mode: Mode;
}

export type VisionReply =
  | {
      ok: true;
      kind: MediaKind;
      /** What the picture shows, for the AI. */
      block: string;
      /** The whole message: text and block. */
      prompt: string;
      /** US dollars. */
      charged: number;
      leftThisHour?: number;
    }
  | { ok: false; code: string; text: string };

/** Every block about a picture begins so; a label made of a message ends before it. */
const BLOCK_START = '[The player attached a ';

export const BLOCK_TITLES: Record<ReadingKind, string> = {
  image: `${BLOCK_START}picture. What it shows:]`,
  video: `${BLOCK_START}short video. What it shows (from a few frames):]`,
  fix: `${BLOCK_START}screenshot of their game. What it shows:]`,
};

const UNTYPED: Record<ReadingKind, Record<Mode, string>> = {
  image: {
    build: 'Make a game like this picture.',
    chat: 'Here is a picture of a game I like. Help me plan a game like it.',
  },
  video: {
    build: 'Make a game like this video.',
    chat: 'Here is a video of a game I like. Help me plan a game like it.',
  },
  fix: {
    build: 'Fix what is wrong in this screenshot.',
    chat: 'What is wrong in this screenshot, and how do I fix it?',
  },
};

/** The message of a player who attached something and typed nothing. */
export function defaultText(mode: string, kind: string): string {
  const texts = Object.hasOwn(UNTYPED, kind) ? UNTYPED[kind as ReadingKind] : UNTYPED.image;
  return mode === 'build' ? texts.build : texts.chat;
}

/** One message of what the player typed and what the picture shows. */
export function combine(text: string, block: string, mode: string, kind: string): string {
  const message = text.trim() || defaultText(mode, kind);
  return block ? `${message}\n\n${block}` : message;
}

/** What the AI is told of a picture that the player made for the game, with the player's words for it. */
const MADE_NOTE =
  /\[I made a picture for the game[\s\S]*? — "([\s\S]*?)"\. (?:Use|I want to use) it as [\s\S]*?\.\]/g;

/** What the AI is told of a game that is to come to Roblox. */
const SETTINGS = /^Settings: \{.*\}\n/m;

/** A message as its player would say it, without what the AI is told of its pictures: it names a Build. */
export function withoutPictures(message: string): string {
  return message
    .split(`\n\n${BLOCK_START}`, 1)[0]!
    .replace(MADE_NOTE, '🎨 “$1”')
    .replace(SETTINGS, '');
}
