/*
 * Takes a video through the whole upload: it announces size and hash, sends base64 parts of the
 * size the server asked for, and reports the end.
 */
import { JPEG, sha256 } from '../helpers/clip';
import type { Person } from './people';

/** Sends a video as the page does, and answers the last reply. */
export async function sendVideo(who: Person, file: Buffer, sent = file, more = {}) {
  // Size and hash describe `file`, but the parts are cut from `sent`, so a test can send other
  // bytes than it announced. `more` overrides any field.
  const begun = await who('POST /social/media', {
    kind: 'video',
    mime: 'video/mp4',
    size: file.length,
    seconds: 3,
    sha256: sha256(file),
    frames: [{ t: 0.05, image: JPEG }],
    poster: JPEG,
    w: 320,
    h: 240,
    caption: '',
    ...more,
  });
  const { id, parts, part_size } = begun.j;
  // With any other status there is nothing to upload, and this reply is the last.
  if (begun.j.status !== 'upload') return begun;
  for (let n = 0; n < parts; n++) {
    // `subarray` stops at the end: 10 bytes in parts of 4 give 4, 4 and 2.
    const data = sent.subarray(n * part_size, (n + 1) * part_size).toString('base64');
    const reply = await who(`POST /social/media/${id}/part`, { n, data });
    if (reply.status !== 200) return reply;
  }
  return who(`POST /social/media/${id}/done`);
}
