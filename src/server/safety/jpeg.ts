/** A small file can say that it is enormous, and then takes that much memory in each friend's window. */
const LARGEST_SIDE = 4096;
const LARGEST_ADDRESS = 2_200_000;

export interface Picture {
  bytes: Buffer;
  w: number;
  h: number;
}

/**
 * The picture in a data address, as others may get it: without what its file tells besides, such as where
 * it was taken, when, by which device. Null when it is no JPEG, which is what the page sends, or too large.
 */
export function pictureIn(dataAddress: unknown): Picture | null {
  const sent = typeof dataAddress === 'string' ? dataAddress : '';
  const [, data] =
    (sent.length <= LARGEST_ADDRESS && /^data:image\/jpeg;base64,([A-Za-z0-9+/=]+)$/.exec(sent)) ||
    [];
  return data ? pictureFrom(Buffer.from(data, 'base64')) : null;
}

/** The same from the bytes of its file. */
export function pictureFrom(file: Buffer): Picture | null {
  const bytes = withoutNotes(file);
  const size = bytes && jpegSize(bytes);
  const isFit = size && [size.w, size.h].every((side) => side > 0 && side <= LARGEST_SIDE);
  return isFit ? { bytes, ...size } : null;
}

export function dataAddress(jpeg: Buffer): string {
  return `data:image/jpeg;base64,${jpeg.toString('base64')}`;
}

const START = 0xffd8;
const END = 0xd9;
/** Whoever reads on from one without a length sees another picture than the one that was looked at. */
const hasLength = (marker: number): boolean =>
  marker >= 0xc0 && marker < 0xff && !(marker >= 0xd0 && marker <= 0xd9);
const SCAN = 0xda;
const COMMENT = 0xfe;
const [FIRST_NOTE, LAST_NOTE] = [0xe0, 0xef];
/** Says how the colours are stored. */
const COLORS = 0xee;

/** Null when it is no whole picture. What follows its end may be one more, with notes of its own. */
function withoutNotes(file: Buffer): Buffer | null {
  if (file.length < 4 || file.readUInt16BE(0) !== START) return null;
  const kept = [file.subarray(0, 2)];
  let at = 2;
  while (at + 2 <= file.length && file[at] === 0xff) {
    const marker = file[at + 1]!;
    if (marker === END) return Buffer.concat([...kept, file.subarray(at, at + 2)]);
    if (!hasLength(marker) || at + 4 > file.length) return null;
    let end = at + 2 + file.readUInt16BE(at + 2);
    if (marker === SCAN) end = scanEnd(file, end);
    const isNote = marker >= FIRST_NOTE && marker <= LAST_NOTE && marker !== COLORS;
    if (!isNote && marker !== COMMENT) kept.push(file.subarray(at, end));
    at = end;
  }
  return null;
}

/** Where the next marker stands. In a scan, ff is followed by 0, or by the number of a restart. */
function scanEnd(file: Buffer, from: number): number {
  let at = file.indexOf(0xff, from);
  while (at >= 0 && isOfScan(file[at + 1]!)) at = file.indexOf(0xff, at + 1);
  return at < 0 ? file.length : at;
}
const isOfScan = (next: number): boolean =>
  next === 0 || next === 0xff || (next >= 0xd0 && next <= 0xd7);

/** The sizes of a picture; null where its file does not say them. */
function jpegSize(file: Buffer): { w: number; h: number } | null {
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
