import type { Engine } from '../settings';

/** How a published game is played. */
export type GameKind = 'single' | 'multiplayer';

interface PublishLimits {
  maxMB: number;
  /** Bytes of one part of an upload. */
  chunk: number;
  thumbBytes: number;
  exportMs: number;
  titleMax: number;
  descMax: number;
}

export const LIMITS: PublishLimits = {
  maxMB: 50,
  chunk: 1_572_864,
  thumbBytes: 1_048_576,
  exportMs: 300_000,
  titleMax: 60,
  descMax: 500,
};

/** What an earlier publish of the same game left. Any field may be missing: the player can edit the file. */
export interface PublishedBefore {
  id?: string;
  url?: string;
  title?: string;
  description?: string;
  kind?: GameKind;
  /** Of a Roblox game. */
  robloxUrl?: string;
}

/** What the Publish Game dialog opens with. */
export interface PublishInfo {
  engine: Engine;
  signedIn: boolean;
  username: string;
  limits: PublishLimits;
  hasProject: boolean;
  /** Godot only. */
  godotReady?: boolean;
  saved: PublishedBefore | null;
  /** Godot only. */
  suggestedTitle?: string;
  /** Godot only: pictures, sounds and models that the game asks for, and that lie on another computer. */
  missing?: string[];
  /** Godot only: nothing in it shows players to each other. */
  playsAlone?: boolean;
}

export interface PublishRequest {
  title: string;
  description: string;
  kind: GameKind;
  /** A data address. */
  thumb: string;
  /** Under a new link, although the game has one. */
  asNew: boolean;
  robloxUrl: string;
}

export interface PublishProgress {
  phase: 'template' | 'import' | 'export' | 'upload';
  /** Bytes; missing where nothing is counted. */
  done?: number;
  total?: number;
}

export type PublishReply =
  | { ok: true; url: string; id?: string; note?: string; updated: boolean; kind: GameKind }
  | { ok: false; code?: string; text: string };

export type ThumbReply = { ok: true; dataUrl: string } | { ok: false };

/** The first rule that a title or description breaks, as a text for the player. */
export function checkFields(fields: { title?: unknown; description?: unknown }): string | null {
  const title = String(fields.title ?? '').trim();
  if (title.length < 3) return 'Give your game a title (at least 3 letters).';
  if (title.length > LIMITS.titleMax) return 'The title can be 60 characters at most.';
  if (String(fields.description ?? '').trim().length > LIMITS.descMax) {
    return 'The description can be 500 characters at most.';
  }
  return null;
}

const ROBLOX_HOST = /^(?:www\.|web\.)?roblox\.com$/i;
const ROBLOX_GAME = /^\/games\/(\d{3,15})(?:\/|$)/;

/** The one way to write the link of a Roblox game page; null when the text is no such link. */
export function robloxLink(text: unknown): string | null {
  let link: URL;
  try {
    link = new URL(String(text ?? '').trim());
  } catch {
    return null;
  }
  const game = link.pathname.match(ROBLOX_GAME)?.[1];
  if (link.protocol !== 'https:' || !ROBLOX_HOST.test(link.host) || !game) return null;
  return `https://www.roblox.com/games/${game}`;
}

export const ROBLOX_EXAMPLE = 'https://www.roblox.com/games/1234567890/My-Game';
export const BAD_ROBLOX_LINK = `Paste the link to your Roblox game. It looks like ${ROBLOX_EXAMPLE}`;
