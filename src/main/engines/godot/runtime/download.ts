import { createHash } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { chmod, mkdir, open, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { ReadableStream } from 'node:stream/web';
import { setTimeout as wait } from 'node:timers/promises';
import type { GodotDownloadProgress } from '../../../../common/godot-status';
import { DISK_FULL, messageOf } from '../../../../common/message-of';
import { extractFiles } from '../../unzip';
import { LICENSE_NOTICE } from './license-notice';
import { type GodotPin, LICENSE_URL, VERSION } from './pins';

type DownloadErrorCode =
  | 'unsupported'
  | 'busy'
  | 'http'
  | 'sums'
  | 'sums-mismatch'
  | 'too-big'
  | 'bad-hash'
  | 'cancelled'
  | 'network';

/** Why there is no Godot after all, in words for the player. */
export class DownloadError extends Error {
  constructor(
    readonly code: DownloadErrorCode,
    message: string,
  ) {
    super(message);
  }
}

interface DownloadJob {
  pin: GodotPin;
  releaseUrl: string;
  fetch: typeof fetch;
  signal: AbortSignal;
  /** Holds everything below; made when it is missing. */
  baseDir: string;
  installDir: string;
  platform: string;
  report(progress: Partial<GodotDownloadProgress>): void;
}

const SUMS_FILE = 'SHA512-SUMS.txt';
const REPORT_EVERY_MS = 150;
/** How much bigger than the pinned size a download may get before it is stopped. */
const LARGEST = 1.5;

/**
 * Gets the pinned release: held against the official list of check sums and against our own, unpacked
 * beside the installed one, and only then put in its place. A failure leaves nothing behind.
 */
export async function downloadGodot(job: DownloadJob): Promise<void> {
  const { pin, baseDir, installDir, signal } = job;
  const part = join(baseDir, `${pin.zip}.part`);
  const unpacked = `${installDir}.tmp`;
  try {
    await mkdir(baseDir, { recursive: true });
    job.report({ phase: 'checksums' });
    await checkSums(job);
    job.report({ phase: 'download' });
    if ((await fetchZip(job, part)) !== pin.sha512) {
      throw new DownloadError(
        'bad-hash',
        'The download was damaged (checksum did not match). Please try again.',
      );
    }
    job.report({ phase: 'unzip' });
    await unpack(job, part, unpacked);
    signal.throwIfAborted();
    await rm(installDir, { recursive: true, force: true });
    await moveFolder(unpacked, installDir);
    job.report({ phase: 'done', percent: 100 });
  } catch (error) {
    await remove(unpacked);
    if (signal.aborted) throw new DownloadError('cancelled', 'Download cancelled.');
    if (error instanceof DownloadError) throw error;
    const text =
      messageOf(error) === DISK_FULL
        ? DISK_FULL
        : `The Godot download failed (${reasonOf(error)}). Check your internet and press Retry.`;
    throw new DownloadError('network', text);
  } finally {
    await remove(part);
  }
}

/** The official list must name the very file that this application was made to trust. */
async function checkSums({ pin, releaseUrl, signal, fetch }: DownloadJob): Promise<void> {
  const reply = await fetch(`${releaseUrl}/${SUMS_FILE}`, { signal });
  if (!reply.ok) {
    throw new DownloadError('http', `Could not get ${SUMS_FILE} (HTTP ${reply.status}).`);
  }
  const listed = parseSums(await reply.text()).get(pin.zip);
  if (!listed) {
    throw new DownloadError('sums', `The official checksum list does not mention ${pin.zip}.`);
  }
  if (listed !== pin.sha512) {
    throw new DownloadError(
      'sums-mismatch',
      'The official checksum does not match the version this app trusts. Download stopped for safety.',
    );
  }
}

/** From file name to digest. */
function parseSums(text: string): Map<string, string> {
  const sums = new Map<string, string>();
  for (const line of text.split(/\r?\n/)) {
    const [, digest, name] = /^([0-9a-f]{128})\s+\*?(\S+)$/i.exec(line.trim()) ?? [];
    if (digest && name) sums.set(name, digest.toLowerCase());
  }
  return sums;
}

/** Streams the zip into a file and answers its digest. */
async function fetchZip(job: DownloadJob, file: string): Promise<string> {
  const { pin, signal } = job;
  const reply = await job.fetch(`${job.releaseUrl}/${pin.zip}`, { signal });
  if (!reply.ok || !reply.body) {
    throw new DownloadError('http', `Could not download Godot (HTTP ${reply.status}).`);
  }
  const most = pin.size * LARGEST;
  const total = Number(reply.headers.get('content-length')) || pin.size;
  if (total > most) throw tooBig();

  const hash = createHash('sha512');
  let received = 0;
  let reported = performance.now();
  const report = () => {
    const percent = total ? Math.min(100, Math.floor((received * 100) / total)) : 0;
    job.report({ received, total, percent });
    reported = performance.now();
  };
  await pipeline(
    Readable.fromWeb(reply.body as ReadableStream<Uint8Array>),
    async function* watch(chunks: AsyncIterable<Uint8Array>) {
      for await (const chunk of chunks) {
        signal.throwIfAborted();
        received += chunk.length;
        if (received > most) throw tooBig();
        hash.update(chunk);
        yield chunk;
        if (performance.now() - reported > REPORT_EVERY_MS) report();
      }
    },
    createWriteStream(file),
    { signal },
  );
  report();
  return hash.digest('hex');
}

function tooBig(): DownloadError {
  return new DownloadError(
    'too-big',
    'The download is much bigger than expected. Stopped for safety.',
  );
}

/** Everything that an installed release consists of, in a folder beside its place. */
async function unpack(job: DownloadJob, zip: string, folder: string): Promise<void> {
  const { pin, signal } = job;
  await rm(folder, { recursive: true, force: true });
  const programs = pin.consoleExe ? [pin.exe, pin.consoleExe] : [pin.exe];
  await extractFiles(zip, programs, folder, { signal });
  // The record says that they are here, also after a power cut.
  for (const program of programs) {
    const file = await open(join(folder, program), 'r+');
    await file.sync().finally(() => file.close());
  }
  if (job.platform !== 'win32') await chmod(join(folder, pin.exe), 0o755);
  const record = {
    version: VERSION,
    zip: pin.zip,
    sha512: pin.sha512,
    at: new Date().toISOString(),
    source: `${job.releaseUrl}/${pin.zip}`,
    license: `MIT (${LICENSE_URL})`,
  };
  await writeFile(join(folder, 'installed.json'), JSON.stringify(record, null, 2));
  await writeFile(join(folder, 'LICENSE.txt'), LICENSE_NOTICE);
}

/** On Windows a virus scanner keeps new programs open for a while, and so their folder in its place. */
async function moveFolder(from: string, to: string): Promise<void> {
  for (let triesLeft = 20; ; triesLeft--) {
    try {
      return await rename(from, to);
    } catch (error) {
      const { code = '' } = error as NodeJS.ErrnoException;
      if (triesLeft === 0 || !['EPERM', 'EACCES', 'EBUSY'].includes(code)) throw error;
      await wait(250);
    }
  }
}

/** What cannot be deleted now goes with the next download; it must not hide why this one failed. */
async function remove(path: string): Promise<void> {
  await rm(path, { recursive: true, force: true, maxRetries: 3 }).catch(() => {});
}

/** `fetch` itself only says that it failed; the system's code stands behind it. */
function reasonOf(error: unknown): string {
  const { code, cause, message } = error as NodeJS.ErrnoException;
  return code ?? (cause as NodeJS.ErrnoException | undefined)?.code ?? message;
}
