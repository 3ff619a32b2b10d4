/**
 * The picture in a data address, without what its file tells besides: where it was taken, when, by which
 * device. Null when it is no JPEG, which is what the page sends.
 */
export function jpegIn(dataAddress: unknown): Buffer | null {
  const found = /^data:image\/jpeg;base64,([A-Za-z0-9+/=]+)$/.exec(String(dataAddress ?? ''));
  return found && withoutNotes(Buffer.from(found[1]!, 'base64'));
}

const START = 0xffd8;
const SCAN = 0xda;
const COMMENT = 0xfe;
const [FIRST_NOTE, LAST_NOTE] = [0xe1, 0xef];
/** Says how the colours are stored. */
const COLORS = 0xee;

function withoutNotes(file: Buffer): Buffer | null {
  if (file.length < 4 || file.readUInt16BE(0) !== START) return null;
  const kept = [file.subarray(0, 2)];
  let at = 2;
  while (at + 4 <= file.length && file[at] === 0xff) {
    const marker = file[at + 1]!;
    // The picture itself runs to the end.
    if (marker === SCAN) return Buffer.concat([...kept, file.subarray(at)]);
    const end = at + 2 + file.readUInt16BE(at + 2);
    const isNote = marker >= FIRST_NOTE && marker <= LAST_NOTE && marker !== COLORS;
    if (!isNote && marker !== COMMENT) kept.push(file.subarray(at, end));
    at = end;
  }
  return null;
}

/** The sizes of a picture; null where its file does not say them. */
export function jpegSize(file: Buffer): { w: number; h: number } | null {
  let at = 2;
  while (at + 9 <= file.length && file[at] === 0xff) {
    const marker = file[at + 1]!;
    if (marker >= 0xc0 && marker <= 0xcf && !NO_FRAME.includes(marker)) {
      return { w: file.readUInt16BE(at + 7), h: file.readUInt16BE(at + 5) };
    }
    at += 2 + file.readUInt16BE(at + 2);
  }
  return null;
}

/** Tables and conditions that stand among the markers of a frame. */
const NO_FRAME = [0xc4, 0xc8, 0xcc];
