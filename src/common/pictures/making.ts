/** Whether pictures can be made for this player, and which. Without an answer only the note is there. */
export interface ImageStatus {
  ok: boolean;
  allowed: boolean;
  signedIn: boolean;
  /** Why not, for the player. */
  note: string | null;
  ownerFree?: boolean;
  leftThisHour?: number;
  perHour?: number;
  /** Letters of a description. */
  maxPrompt?: number;
  sizes?: ImageSize[];
  uses?: ImageChoice[];
  styles?: ImageChoice[];
}

export interface ImageChoice {
  id: string;
  label: string;
}

interface ImageSize extends ImageChoice {
  w: number;
  h: number;
  estUsd: number;
  /** The price as a sentence. */
  cost: string;
}

export interface ImageRequest {
  prompt: string;
  size: string;
  style: string;
  use: string;
  /** Another one gives another picture. */
  seed?: number;
}

export type ImageReply =
  | {
      ok: true;
      /** A data address. */
      image: string;
      width: number;
      height: number;
      /** The size that was asked for, where the picture has another one. */
      want: unknown;
      seed: unknown;
      /** US dollars. */
      charged: number;
      leftThisHour?: number;
    }
  | { ok: false; code: string; text: string; category?: string };

/** A finished picture, as the player keeps or uses it. */
export interface MadePicture {
  /** A data address of a PNG, JPEG or WebP picture. */
  image: string;
  prompt: string;
  use: string;
  width?: number;
  height?: number;
}

export type ImageSaveReply = { ok: true; file: string; text: string } | { ok: false; text: string };

export type ImageUseReply =
  | {
      ok: true;
      engine: 'godot' | 'roblox';
      file: string;
      /** Where a Godot game finds it. */
      resPath?: string;
      text: string;
      /** Tells the AI of it, with the player's next message. */
      note: string;
    }
  | { ok: false; text: string };

/** A price in whole parts of a dollar, rounded up: nobody pays more than they were told. */
export function roundedUp(usd: number, parts: number): number {
  // A product such as 0.07 * 100 lies a hair above its whole number, and is that number.
  return Math.ceil(Number((usd * parts).toFixed(6))) / parts;
}
