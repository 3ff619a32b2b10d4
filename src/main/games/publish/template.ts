/*
 * Keeps one checked copy of the web engine on the disk and answers its path. `ensureTemplate`
 * returns at once when the marker and the zip fit the wanted template; otherwise `download`
 * streams into a `.part` file, counting and hashing as it goes. The part takes the final name only
 * after size and hash agree, and the marker is written last.
 */
import { createHash } from 'node:crypto';
import { createWriteStream, mkdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { PublishProgress } from '../../../common/games/publishing';
import { ENGINE, TEMPLATE, TEMPLATE_PATH } from '../../../common/games/web-engine';
import { parseRecord } from '../../../common/record';
import { renamePatiently, writeWhole } from '../../whole-file';
import { PublishError } from './publish-error';

export type OnProgress = (progress: PublishProgress) => void;

export interface TemplateOptions {
  baseDir: string;
  serverUrl: string;
  onProgress: OnProgress;
  /**
   * Replaces the built-in `TEMPLATE` when given; the name, size and hash are then all taken from
   * it.
   */
  template?: Pick<typeof TEMPLATE, 'name' | 'bytes' | 'sha256'>;
}

export const OFFLINE =
  "Couldn't reach the Vellumo server. Check the internet connection and try again.";
const WRONG_SIZE = 'The web game maker download was the wrong size.';
const UNSAFE =
  'The web game maker download did not match its safety check, so it was not used. Please try again.';
/** A line that brings nothing for so long is dead. */
const SILENCE_MS = 60_000;

/** The web engine that games are packed for. It is downloaded once; answers its file. */
export async function ensureTemplate(options: TemplateOptions): Promise<string> {
  const { baseDir, serverUrl, onProgress, template = TEMPLATE } = options;
  const folder = join(baseDir, ENGINE);
  const zip = join(folder, template.name);
  const marker = join(folder, 'ok.json');
  // Only the marker's hash and the file's size are compared here. The zip itself is hashed while
  // it is downloaded, not at each publish.
  if (isThere(zip, marker, template)) return zip;

  mkdirSync(folder, { recursive: true });
  const part = `${zip}.part`;
  try {
    await download(`${serverUrl}${TEMPLATE_PATH}`, part, template, onProgress);
  } catch (error) {
    rmSync(part, { force: true });
    throw error;
  }
  // The order matters: if the program ends between these two steps, the marker is missing or names
  // the old hash, and the next call downloads again.
  renamePatiently(part, zip);
  writeWhole(marker, JSON.stringify({ sha256: template.sha256, at: Date.now() }));
  return zip;
}

function isThere(
  zip: string,
  marker: string,
  { bytes, sha256 }: { bytes: number; sha256: string },
) {
  // A missing or unreadable marker or zip throws here, which counts as not being there.
  try {
    return (
      parseRecord(readFileSync(marker, 'utf8')).sha256 === sha256 && statSync(zip).size === bytes
    );
  } catch {
    return false;
  }
}

async function download(
  url: string,
  file: string,
  { bytes, sha256 }: { bytes: number; sha256: string },
  onProgress: OnProgress,
): Promise<void> {
  const silence = new AbortController();
  // Limits the silence and not the whole download: each piece starts the 60 seconds anew, so a
  // slow line may take as long as it needs.
  const timer = setTimeout(() => silence.abort(), SILENCE_MS);
  const digest = createHash('sha256');
  let done = 0;
  try {
    const reply = await fetch(url, { signal: silence.signal });
    if (!reply.ok || !reply.body) {
      const text = `Could not download the web game maker (error ${reply.status}). Please try again later.`;
      throw new PublishError('download', text, reply.status);
    }
    const checked = async function* (pieces: AsyncIterable<Uint8Array>) {
      for await (const piece of pieces) {
        timer.refresh();
        done += piece.length;
        // Stops at the first piece too many, so a reply without end cannot fill the disk.
        if (done > bytes) throw new PublishError('bad_download', WRONG_SIZE);
        digest.update(piece);
        onProgress({ phase: 'template', done, total: bytes });
        yield piece;
      }
    };
    await pipeline(
      Readable.fromWeb(reply.body as never),
      checked,
      createWriteStream(file, { flush: true }),
    );
  } catch (error) {
    // A full disk is no matter of the internet.
    const isOwn = error instanceof PublishError || /^E(?!CONN|PIPE)/.test(codeOf(error));
    // `ENOSPC` is passed on as it is, while `ECONNRESET`, `EPIPE` and errors without such a code,
    // like an abort by the timer, become `offline`.
    throw isOwn ? error : new PublishError('offline', OFFLINE);
  } finally {
    clearTimeout(timer);
  }
  // A reply that ended early shows here, as only too many bytes are noticed on the way.
  if (done !== bytes || digest.digest('hex') !== sha256) {
    throw new PublishError('bad_download', UNSAFE);
  }
}

function codeOf(error: unknown): string {
  return String((error as NodeJS.ErrnoException | null)?.code ?? '');
}
