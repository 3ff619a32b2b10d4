/*
 * Carries a game to the server in a fixed order: announce it, send the pack in parts, send the
 * picture, finalize. The first reply gives the id and the version that the later steps name in
 * their requests. `request` turns a broken connection into a reply with status 0, `retry` decides
 * whether another attempt is worth it, and `failed` makes the error that the player reads. A
 * Roblox game has no pack, so its parts are skipped.
 */
import { readFile } from 'node:fs/promises';
import { setTimeout as wait } from 'node:timers/promises';
import { type GameKind, LIMITS } from '../../../common/games/publishing';
import { isLost } from '../../../common/server-reply';
import { isPlayUrl, readRecord } from '../../app';
import { noticeClosedLines } from '../../closed-lines';
import { emptyNotes } from '../media-notes';
import { PublishError } from './publish-error';
import { OFFLINE, type OnProgress } from './template';

export interface PublishMeta {
  title: string;
  description: string;
  kind: GameKind;
  asNew: boolean;
  robloxUrl: string;
}

interface UploadOptions {
  serverUrl: string;
  token: string;
  /** `id` is that of the game's earlier publish. */
  meta: PublishMeta & { engine: 'godot' | 'roblox'; id?: string };
  /** Of a Godot game. */
  pckFile?: string;
  thumb?: Buffer | null;
  /** Told the game's id before anything of it is online. */
  begun?(id: string): unknown;
  onProgress: OnProgress;
}

export interface Uploaded {
  id: string;
  url: string;
  note?: string;
  updated: boolean;
}

interface Reply {
  ok: boolean;
  status: number;
  j: Record<string, unknown>;
}

/**
 * For small requests and the picture; parts of a pack get `PART_MS`. Each attempt has its own
 * time, so three attempts can take three times as long.
 */
const SHORT_MS = 60_000;
const PART_MS = 120_000;
const TRIES = 3;
const PAUSE_MS = 800;
const MB = 1024 * 1024;
const PICTURE = /^data:image\/(?:png|jpeg|webp);base64,([A-Za-z0-9+/]+={0,2})$/;

/** The bytes of a picture; null for whatever is none or is too big. */
export function thumbFromDataUrl(dataUrl: unknown): Buffer | null {
  // Anything that does not match becomes an empty buffer, and the length check below turns that
  // into null.
  const base64 = typeof dataUrl === 'string' && PICTURE.exec(dataUrl)?.[1];
  const bytes = Buffer.from(base64 || '', 'base64');
  return bytes.length >= 1 && bytes.length <= LIMITS.thumbBytes ? bytes : null;
}

/** Puts a game on the server. Until its last step has worked, the game there stays as it was. */
export async function upload(options: UploadOptions): Promise<Uploaded> {
  const { serverUrl, token, meta, pckFile, thumb, onProgress } = options;
  const send = (method: string, path: string, body: object | Buffer, timeoutMs = SHORT_MS) =>
    request(`${serverUrl}${path}`, { method, token, body, timeoutMs });

  // The whole pack is held in memory, which lets a failed part be sent again from the same bytes.
  const pack = pckFile === undefined ? null : await readFile(pckFile);
  if (pack && pack.length > LIMITS.maxMB * MB) {
    const size = Math.ceil(pack.length / MB);
    const text = `Your game is too big to publish (${size} MB). The limit is ${LIMITS.maxMB} MB. Try smaller pictures or sounds.`;
    // Thrown before the first request, so the server has heard nothing of the game yet.
    throw new PublishError('too_big', text);
  }
  // Godot packs sounds, the icon and the first picture as they are.
  if (pack) emptyNotes(pack);

  // Sent once, unlike the steps after it, which go through `retry`. With `asNew` the earlier id is
  // left out, as JSON drops undefined fields.
  const begun = await send('POST', '/games/publish', {
    engine: meta.engine,
    title: meta.title,
    description: meta.description || '',
    kind: meta.kind === 'multiplayer' ? 'multiplayer' : 'single',
    id: meta.asNew ? undefined : meta.id,
    asNew: meta.asNew,
    robloxUrl: meta.robloxUrl,
    ...(pack && { pckBytes: pack.length, chunks: Math.ceil(pack.length / LIMITS.chunk) }),
  });
  if (!begun.ok) throw failed(begun, 'Could not publish the game.');
  const { id, version, note, updated } = begun.j;
  // Has to come before the first part: if the upload breaks off later, the caller already knows
  // the id.
  options.begun?.(String(id));
  const game = `/games/${encodeURIComponent(String(id))}`;

  if (pack) {
    const size = partSize(begun.j.chunkMax);
    // With parts of 4 bytes, a pack of 10 goes as 0–4, 4–8 and 8–10: `end` is held at the pack's
    // length, so the last part may be shorter.
    for (let part = 0; part * size < pack.length; part++) {
      const end = Math.min(pack.length, (part + 1) * size);
      const bytes = pack.subarray(part * size, end);
      const path = `${game}/pck/${encodeURIComponent(String(version))}/${part}`;
      const reply = await retry(() => send('PUT', path, bytes, PART_MS));
      if (!reply.ok) {
        throw failed(reply, 'Uploading the game stopped. Press Publish to try again.');
      }
      // Counts a part once the server has taken it, so tries that failed do not move the progress.
      onProgress({ phase: 'upload', done: end, total: pack.length });
    }
  }
  if (thumb) {
    const reply = await retry(() => send('PUT', `${game}/thumb`, thumb));
    if (!reply.ok) throw failed(reply, 'Uploading the picture failed.');
  }
  // Names the version and the full size, which is 0 when there is no pack.
  const ended = await retry(() =>
    send('POST', `${game}/finalize`, { version, pckBytes: pack?.length ?? 0 }),
  );
  if (!ended.ok) throw failed(ended, 'Could not finish publishing. Press Publish to try again.');
  const { url } = ended.j;
  // The link is later copied and opened for the player, so one that is no play link of this server
  // ends the publish with an error.
  if (!isPlayUrl(url, serverUrl)) {
    throw new PublishError('server', 'The server sent back an unexpected link.');
  }
  return {
    id: String(id),
    url: String(url),
    note: typeof note === 'string' ? note : undefined,
    updated: updated === true,
  };
}

/** Whoever takes the parts says how big they may be. */
function partSize(chunkMax: unknown): number {
  // Zero, a negative number, a fraction or a missing value falls back to `LIMITS.chunk`; a size of
  // 0 would keep the loop over the parts from ever ending.
  return Number.isInteger(chunkMax) && Number(chunkMax) > 0 ? Number(chunkMax) : LIMITS.chunk;
}

async function request(
  url: string,
  options: { method: string; token: string; body: object | Buffer; timeoutMs: number },
): Promise<Reply> {
  const { method, token, body, timeoutMs } = options;
  const isBytes = Buffer.isBuffer(body);
  try {
    await noticeClosedLines();
    const reply = await fetch(url, {
      method,
      headers: {
        Authorization: `Bearer ${token}`,
        'Content-Type': isBytes ? 'application/octet-stream' : 'application/json',
      },
      body: isBytes ? (body as Buffer<ArrayBuffer>) : JSON.stringify(body),
      signal: AbortSignal.timeout(timeoutMs),
    });
    return { ok: reply.ok, status: reply.status, j: await readRecord(reply) };
  } catch {
    // Status 0 is below 400, so `retry` does not take it for a refusal and tries again.
    return { ok: false, status: 0, j: { error: OFFLINE } };
  }
}

/** A refusal stays one; what may pass is tried again. */
async function retry(attempt: () => Promise<Reply>): Promise<Reply> {
  // At most three attempts, with pauses of 800 ms and then 1600 ms. The last reply is handed back
  // even if it failed, so callers must still look at `ok`.
  for (let tries = 1; ; tries++) {
    const reply = await attempt();
    const { ok, status } = reply;
    const isRefusal = status >= 400 && !isLost(reply);
    if (ok || isRefusal || tries === TRIES) return reply;
    await wait(PAUSE_MS * tries);
  }
}

/**
 * The server's own code and text come first. Without a code, 401 becomes `signed_out` and the rest
 * `server`; without a text, the step's own sentence is used.
 */
function failed({ status, j }: Reply, otherwise: string): PublishError {
  const code = typeof j.code === 'string' && j.code;
  const text = typeof j.error === 'string' && j.error;
  return new PublishError(
    code || (status === 401 ? 'signed_out' : 'server'),
    text || otherwise,
    status,
  );
}
