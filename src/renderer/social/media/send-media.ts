/*
 * Brings a picked picture or video to the server and turns each failed step into an UploadProblem
 * whose text the player can read. A picture travels in a single request. A video first announces
 * its size, hash and frames; its bytes follow in numbered parts only when the answer is "upload",
 * and a closing "done" gives the verdict. Several pictures go through holdPicture one by one, and
 * the ids it answers are then given to postPictures.
 */
import type { Post } from '../../../common/social/feed';
import type { MediaLimits, Uploaded } from '../../../common/social/media';
import type { ReplyTo } from '../../../common/social/replies';
import { errText } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';
import { pictureJpeg } from './jpeg';
import { hundredths, videoFrames } from './video-frames';

/** As the picture and the video are shared. */
export interface ShareAs {
  story: boolean;
  close: boolean;
  reel: boolean;
  caption: string;
}

/** Tells the player how far it is. */
type Say = (text: string) => void;

/** What went wrong, for the player. */
export class UploadProblem extends Error {
  constructor(
    text: string,
    /** The file itself could not be read. */
    readonly isUnreadable = false,
  ) {
    super(text);
  }
}

const LARGEST_SIDE = 1280;
/**
 * Leeway for lengths slightly over the limit: with a limit of 30 seconds, 30.5 still passes and
 * 30.6 does not.
 */
const TOLERANCE_SEC = 0.5;
const READING = {
  picture: 'We couldn’t read that picture. Try a different one.',
  pictures: 'We couldn’t read one of those pictures. Try a different one.',
  video: 'We couldn’t read that video on this device. Try an MP4 or MOV video.',
};

async function send<Path extends string>(
  panel: Panel,
  path: Path,
  body: object = {},
): Promise<ReplyTo<'POST', Path>> {
  const reply = await panel.call(path, { method: 'POST', body });
  if (!reply.ok) throw new UploadProblem(errText(reply));
  return reply.j;
}

/** What cannot be read is the player's to exchange. */
function readable<Result>(reading: Promise<Result>, problem: string): Promise<Result> {
  // The real error goes to the console, because the one thrown in its place carries only the words
  // for the player.
  return reading.catch((error) => {
    console.warn(error);
    throw new UploadProblem(problem, true);
  });
}

/** Answers whether it became a story. */
export async function sendPicture(
  panel: Panel,
  file: File,
  { reel: _reel, ...as }: ShareAs,
  say: Say,
): Promise<boolean> {
  say('Getting your picture ready…');
  const { url: image } = await readable(pictureJpeg(file, LARGEST_SIDE), READING.picture);
  say('🛡️ Our safety check is looking at it…');
  const body = { kind: 'picture', ...as, image };
  // The callback looks for this picture among the posts of the feed. Owner, kind and caption must
  // match, and isNew must agree too, since an earlier post may bear the same caption. A story is
  // never looked for there, so it gives null.
  const reply = await sendOnce(panel, '/social/media', body, '/social/feed', ({ posts }, isNew) => {
    const isIt = ({ kind, mine, text }: Post) => mine && kind === 'media' && text === as.caption;
    return !as.story && posts?.some((each) => isIt(each) && isNew(each))
      ? { status: 'approved' }
      : null;
  });
  if (!reply.ok) throw new UploadProblem(errText(reply));
  return approved(reply.j);
}

/** Answers whether it became a story. */
export async function sendVideo(
  panel: Panel,
  file: File,
  as: ShareAs,
  { video: { seconds: longest } }: MediaLimits,
  say: Say,
): Promise<boolean> {
  say('Looking through your video…');
  const { frames, seconds, w, h } = await readable(
    videoFrames(file, (done, all) => say(`Looking through your video… ${done} / ${all}`)),
    READING.video,
  );
  // Checked before the bytes are read and hashed, so a video that is too long costs neither memory
  // nor a request.
  if (seconds > longest + TOLERANCE_SEC) {
    throw new UploadProblem(`Videos can be up to ${longest} seconds long.`);
  }
  const bytes = await readable(file.arrayBuffer(), READING.video);
  const sha256 = hex(await crypto.subtle.digest('SHA-256', bytes));
  say(`🛡️ Our safety check is looking at ${frames.length} moments of your video…`);
  const begun = await send(panel, '/social/media', {
    kind: 'video',
    ...as,
    mime: file.type,
    size: file.size,
    sha256,
    w,
    h,
    seconds: hundredths(seconds),
    frames,
    poster: frames[0]!.image,
  });
  // Without "upload" there is nothing more to send: approved() either answers at once or throws.
  if (begun.status !== 'upload') return approved(begun);
  const { id = 0, parts = 0, part_size: size = 0 } = begun;
  // Parts are cut by position, and slice stops at the end of the bytes, so the last may be
  // shorter. Ten bytes with a part size of 4 give 0–4, 4–8 and 8–10, announced as 0%, 33% and 67%.
  // Each part waits for the one before, and a failed one ends the upload.
  for (let n = 0; n < parts; n++) {
    say(`Uploading… ${Math.round((n / parts) * 100)}%`);
    const data = await base64(new Blob([bytes.slice(n * size, (n + 1) * size)]));
    await send(panel, `/social/media/${id}/part`, { n, data });
  }
  say('Finishing…');
  return approved(await send(panel, `/social/media/${id}/done`));
}

/** Has one of several pictures looked at, and answers the id under which the server holds it. */
export async function holdPicture(panel: Panel, file: File): Promise<number> {
  const { url: image } = await readable(pictureJpeg(file, LARGEST_SIDE), READING.pictures);
  const { id } = await send(panel, '/social/media', { kind: 'picture', hold: true, image });
  return Number(id);
}

export async function postPictures(panel: Panel, ids: number[], caption: string): Promise<void> {
  await send(panel, '/social/photos/post', { ids, caption });
}

function approved({ status, story = false }: Uploaded): boolean {
  // Every status but "approved" becomes an error here, so the boolean that callers get speaks only
  // of story or not.
  if (status !== 'approved') throw new UploadProblem(errText({ ok: false, status: 0, j: {} }));
  return story;
}

/**
 * The padding keeps two digits for each byte: 10 becomes "0a", not "a", which would shorten the
 * hash.
 */
const hex = (digest: ArrayBuffer): string =>
  [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('');

function base64(bytes: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => {
      // The reader gives a data URL, and only what follows its first comma is the base64 text.
      const address = String(reader.result);
      resolve(address.slice(address.indexOf(',') + 1));
    };
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(bytes);
  });
}
