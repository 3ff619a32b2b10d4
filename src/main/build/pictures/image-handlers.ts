import { existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Handlers } from '../../../common/bridge';
import { cut } from '../../../common/cut';
import { DISK_FULL, messageOf } from '../../../common/message-of';
import type { ImageStatus, MadePicture } from '../../../common/pictures/making';
import { writeWhole } from '../../whole-file';
import type { OpenGame } from '../game-context';
import {
  decode,
  freeName,
  genError,
  PROMPT_MAX,
  PROMPT_MIN,
  slug,
  statusInfo,
  useNote,
} from './image-client';
import { askForPictures, failureFor, type PictureServices, takeCharge } from './paid-call';

export interface ImageServices extends PictureServices {
  isBuilding(): boolean;
  game: Pick<OpenGame, 'webGame' | 'curEngine' | 'godotSandbox'>;
  folders: { pictures: string; documents: string };
  /** Shows a file in the system's file manager. */
  showFile(path: string): void;
}

const STATUS_MS = 8_000;
const MAKING_MS = 120_000;

/** Has pictures made, keeps them on this computer and puts them where the open game finds them. */
export function imageHandlers(services: ImageServices) {
  const { game, folders, isBuilding, signedIn, send, log } = services;
  /** Every picture file of this run: only these may be shown. */
  const made = new Set<string>();

  const status = async (): Promise<ImageStatus> => {
    if (!signedIn()) return statusInfo(null, false);
    const reply = await askForPictures(services, '/image/status', { timeoutMs: STATUS_MS });
    return reply.stale ? status() : statusInfo(reply, true);
  };

  function writePicture(
    dir: string,
    { image, prompt, use }: MadePicture,
  ): { ok: true; file: string; name: string } | { ok: false; text: string } {
    const picture = decode(image);
    if (!picture) {
      return { ok: false, text: 'That picture could not be saved. Please make it again.' };
    }
    mkdirSync(dir, { recursive: true });
    const base = slug(String(prompt ?? ''), String(use ?? ''));
    const name = freeName(dir, base, picture.ext, existsSync);
    const file = join(dir, name);
    // Godot passes over names that begin with a dot, so it never imports the half-written file.
    writeWhole(file, picture.bytes, join(dir, `.${name}.tmp`));
    made.add(file);
    return { ok: true, file, name };
  }

  return {
    'image-status': status,

    'image-generate': async (asked) => {
      if (!signedIn()) {
        const text = 'Sign in with your Corvanta account to make pictures.';
        return { ok: false, code: 'signed_out', text };
      }
      const prompt = cut(String(asked.prompt ?? '').trim(), PROMPT_MAX);
      if (prompt.length < PROMPT_MIN) {
        const text = 'Please describe the picture in a few words.';
        return { ok: false, code: 'bad_prompt', text };
      }
      const size = String(asked.size || 'square1024');
      const style = String(asked.style || 'none');
      const use = String(asked.use || 'any');
      const seed = Number.isInteger(asked.seed) ? { seed: asked.seed } : {};
      const reply = await askForPictures(services, '/image/generate', {
        method: 'POST',
        body: { prompt, size, style, use, ...seed },
        timeoutMs: MAKING_MS,
      });
      if (!reply.ok) {
        const failure = genError(reply);
        const category = failure.category ? `, ${failure.category}` : '';
        log(`Picture not made (${size}, HTTP ${reply.status}${category})`);
        return { ok: false, ...failureFor(reply, failure) };
      }
      const { image, width, height, want = null, seed: used } = reply.j;
      if (!decode(image)) {
        const text = 'The picture could not be made. Please try again. Nothing was charged.';
        return { ok: false, code: 'image_error', text };
      }
      const charge = takeCharge(reply, send);
      log(`Picture made (${size}, ${width}x${height})`);
      return {
        ok: true,
        image: image as string,
        width: width as number,
        height: height as number,
        want,
        seed: used,
        ...charge,
      };
    },

    'image-save': (picture) => {
      try {
        const written = writePicture(join(folders.pictures, 'Brimvale'), picture);
        if (!written.ok) return written;
        log('Picture saved');
        return { ok: true, file: written.file, text: `Saved to ${written.file}` };
      } catch (error) {
        return { ok: false, text: `Could not save the picture: ${whyNot(error)}` };
      }
    },

    'image-use': (picture) => {
      if (isBuilding()) {
        const text =
          'Your Build is still running. Put the picture in your game when it finishes (it stays here until then).';
        return { ok: false, text };
      }
      if (game.webGame()) {
        const text =
          'A web game is one single page, so it cannot take the picture. Press Save to keep it on this computer.';
        return { ok: false, text };
      }
      try {
        return game.curEngine() === 'godot' ? useInGodot(picture) : useInRoblox(picture);
      } catch (error) {
        return { ok: false, text: `Could not add the picture: ${whyNot(error)}` };
      }
    },

    'image-show': (file) => {
      if (!made.has(file)) return false;
      services.showFile(file);
      return true;
    },
  } satisfies Partial<Handlers>;

  function useInGodot(picture: MadePicture) {
    const sandbox = game.godotSandbox();
    if (!sandbox) {
      return { ok: false as const, text: 'Pick your Godot project folder first, then try again.' };
    }
    const written = writePicture(sandbox.resolve('art', { forWrite: true }), picture);
    if (!written.ok) return written;
    const resPath = `res://art/${written.name}`;
    log(`Picture added to the game (${resPath})`);
    return {
      ok: true as const,
      engine: 'godot' as const,
      file: written.file,
      resPath,
      text: `Added to your game as ${resPath}`,
      note: useNote('godot', { ...picture, place: resPath }),
    };
  }

  function useInRoblox(picture: MadePicture) {
    const written = writePicture(join(folders.documents, 'Brimvale', 'pictures'), picture);
    if (!written.ok) return written;
    const { file } = written;
    log('Picture saved for the Roblox game');
    return {
      ok: true as const,
      engine: 'roblox' as const,
      file,
      text: `Saved to ${file}. To use it in Roblox, upload it in Studio as a Decal (automatic upload is coming later).`,
      note: useNote('roblox', { ...picture, place: file }),
    };
  }
}

/** In words for a full disk, else the system's code: its message may name the player's folders. */
function whyNot(error: unknown): string {
  const isFull = messageOf(error) === DISK_FULL;
  return isFull ? DISK_FULL : ((error as NodeJS.ErrnoException).code ?? 'error');
}
