import { join } from 'node:path';
import { cut } from '../../../common/cut';
import type { ImageChoice, ImageStatus, MadePicture } from '../../../common/pictures/making';
import { isRecord } from '../../../common/record';
import type { ServerReply } from '../../../common/server-reply';
import { type PictureData, pictureData } from './picture-data';
import { numberOr, serviceStatus } from './service-status';
import { money } from './vision-client';

export const PROMPT_MIN = 2;
export const PROMPT_MAX = 500;
const BYTES_MAX = 12 * 1024 * 1024;
const USUAL_SIDE = 512;

const USES: Record<string, string> = {
  logo: 'the game logo',
  texture: 'a sign or decal texture',
  thumbnail: 'the game thumbnail',
  icon: 'a UI icon',
};

const NOTES = {
  signIn:
    'Sign in with your Corvanta account to make pictures. Each picture uses a little Build Credit.',
  signInAgain: 'Please sign in again to make pictures.',
  noAnswer: 'Making pictures is not available right now. Please try again later.',
  turnedOff: 'Making pictures is turned off right now. Please try again later.',
};

export function costLine(estUsd: number, ownerFree: boolean): string {
  return ownerFree
    ? 'Making this picture is free for you (owner account).'
    : `Making this picture costs about ${money(estUsd)} of credit.`;
}

export function statusInfo(reply: ServerReply | null, signedIn: boolean): ImageStatus {
  return serviceStatus(reply, signedIn, NOTES, (told, ownerFree) => ({
    perHour: numberOr(told.per_hour, 0),
    maxPrompt: numberOr(told.max_prompt, PROMPT_MAX),
    sizes: choices(told.sizes).map(({ id, label, entry }) => {
      const estUsd = numberOr(entry.est_usd, 0);
      return {
        id,
        label,
        w: numberOr(entry.w, USUAL_SIDE),
        h: numberOr(entry.h, USUAL_SIDE),
        estUsd,
        cost: costLine(estUsd, ownerFree),
      };
    }),
    uses: choices(told.uses).map(choice),
    styles: choices(told.styles).map(choice),
  }));
}

function choices(list: unknown): (ImageChoice & { entry: Record<string, unknown> })[] {
  if (!Array.isArray(list)) return [];
  return list.flatMap((entry) =>
    isRecord(entry) && typeof entry.id === 'string'
      ? [{ id: entry.id, label: String(entry.label || entry.id), entry }]
      : [],
  );
}

function choice({ id, label }: ImageChoice): ImageChoice {
  return { id, label };
}

export function genError({ status, j }: ServerReply): {
  code: string;
  text: string;
  category?: string;
} {
  const { error, code } = j;
  switch (status) {
    case 401:
      return { code: 'signed_out', text: NOTES.signInAgain };
    case 402:
      return {
        code: 'out_of_credits',
        text: error || 'You are out of Build Credits, so the picture could not be made.',
      };
    case 0:
      return {
        code: 'offline',
        text: `${error || "Couldn't reach the Vellumo server."} Nothing was charged.`,
      };
    case 422:
      return {
        code: 'refused',
        category: typeof j.category === 'string' && j.category ? j.category : 'other',
        text: error || 'I can’t make that picture. Please try describing it a different way.',
      };
    case 429:
      return {
        code: 'rate_limited',
        text: error || 'That’s a lot of pictures this hour! Please wait a bit and try again.',
      };
    default:
      return {
        code: code || 'image_error',
        text: error || 'The picture could not be made. Please try again. Nothing was charged.',
      };
  }
}

export function decode(
  dataUrl: unknown,
  maxBytes = BYTES_MAX,
): { ext: PictureData['ext']; bytes: Buffer } | null {
  const picture = pictureData(dataUrl);
  if (!picture || picture.size > maxBytes) return null;
  const bytes = Buffer.from(picture.base64, 'base64');
  return bytes.length > 0 ? { ext: picture.ext, bytes } : null;
}

// ---- Its file ----

const NAME_LENGTH = 32;
const NUMBERED_MAX = 999;
/** On Windows these name devices, whatever follows the dot. */
const RESERVED = /^(?:con|nul|aux|prn|com[1-9]|lpt[1-9])$/;

/** The file's name without its ending: letters, digits and hyphens, so it never leaves its folder. */
export function slug(text: string, use: string): string {
  const name = nameOf(text) || (use === 'any' ? '' : nameOf(use));
  return !name || RESERVED.test(name) ? 'picture' : name;
}

function nameOf(text: string): string {
  return text
    .normalize('NFKD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, NAME_LENGTH)
    .replace(/-$/, '');
}

/** A name that nothing in the folder has yet. */
export function freeName(
  dir: string,
  base: string,
  ext: string,
  exists: (path: string) => boolean,
): string {
  for (let number = 1; number <= NUMBERED_MAX; number++) {
    const name = `${base}${number > 1 ? `-${number}` : ''}.${ext}`;
    if (!exists(join(dir, name))) return name;
  }
  return `${base}-${Date.now()}.${ext}`;
}

// ---- What the AI is told of it ----

const DESCRIPTION_LENGTH = 120;

/** `place`: the path in a Godot game, or the whole path of the file that a Roblox game will need. */
export function useNote(
  engine: 'godot' | 'roblox',
  { place, prompt, use, width, height }: Omit<MadePicture, 'image'> & { place: string },
): string {
  const description = cut(prompt.replace(/\s+/g, ' ').trim(), DESCRIPTION_LENGTH);
  const size = width && height ? ` (${width}×${height})` : '';
  const as = Object.hasOwn(USES, use) ? USES[use] : 'a picture';
  if (engine === 'godot') {
    return `[I made a picture for the game: ${place}${size} — "${description}". Use it as ${as} (load it with load("${place}") on a Sprite2D, TextureRect or material).]`;
  }
  return `[I made a picture for the game, saved on this computer at ${place}${size} — "${description}". I want to use it as ${as}. It is not uploaded to Roblox yet, so make the part or GUI ready for it with a placeholder image for now, and tell me where to put the Decal ID once I upload it in Studio.]`;
}
