interface Range {
  inside: number;
  end: number;
}
/** A part of an MP4 or MOV file: its length, four letters that name it, and what is inside. */
interface Box extends Range {
  name: string;
  at: number;
}

/** What a player needs of such a file; of some boxes only these parts. */
interface Needed {
  [name: string]: Needed | 'whole';
}
const NEEDED: Needed = {
  ftyp: 'whole',
  moov: {
    mvhd: 'whole',
    mvex: 'whole',
    trak: { tkhd: 'whole', edts: 'whole', mdia: 'whole' },
  },
  mdat: 'whole',
  moof: 'whole',
  sidx: 'whole',
  mfra: 'whole',
};

const WEBM = '1a45dfa3';
const SEGMENT = '18538067';
/** Chapters, attached files, tags, and room where such things may have been. */
const WEBM_NOTES = ['1043a770', '1941a469', '1254c367', 'ec'];

/**
 * Empties whatever a video's file tells besides the film, such as where it was taken, by whom, with which
 * device. All else stays in its place, since the file says of each frame where it lies.
 */
export function emptyNotes(video: Buffer): void {
  if (video.toString('hex', 0, 4) === WEBM) {
    emptyWebmNotes(video);
    return;
  }
  const file = { inside: 0, end: video.length };
  // Before the rest: a video that has been emptied must not change when that is done again.
  for (const movie of boxesIn(video, file)) {
    if (movie.name !== 'moov') continue;
    for (const box of boxesIn(video, movie)) if (isOtherTrack(video, box)) emptySamples(video, box);
  }
  keepNeeded(video, file, NEEDED);
}

function keepNeeded(video: Buffer, whole: Range, needed: Needed): void {
  for (const box of boxesIn(video, whole)) {
    const parts = needed[box.name];
    if (!parts || isOtherTrack(video, box)) {
      video.fill(0, box.at, box.end);
      video.writeUInt32BE(box.end - box.at, box.at);
      video.write('free', box.at + 4);
    } else if (parts !== 'whole') {
      keepNeeded(video, box, parts);
    }
  }
}

/** As players do, takes a box without a length, or with a wrong one, to fill what it lies in. */
function* boxesIn(video: Buffer, { inside: from, end: to }: Range): Generator<Box> {
  for (let at = from; at + 8 <= to; ) {
    const isLong = video.readUInt32BE(at) === 1 && at + 16 <= to;
    const length = isLong ? Number(video.readBigUInt64BE(at + 8)) : video.readUInt32BE(at);
    const inside = at + (isLong ? 16 : 8);
    const end = at + length >= inside && at + length <= to ? at + length : to;
    yield { name: video.toString('latin1', at + 4, at + 8), at, inside, end };
    at = end;
  }
}

/** What lies in a track under these names; empty when it has no such part. */
function partOf(video: Buffer, track: Box, ...names: string[]): Buffer {
  let found: Range = track;
  for (const name of names) {
    const boxes = [...boxesIn(video, found)];
    found = boxes.find((box) => box.name === name) ?? { inside: 0, end: 0 };
  }
  return video.subarray(found.inside, found.end);
}

/** Neither film nor sound. */
function isOtherTrack(video: Buffer, box: Box): boolean {
  if (box.name !== 'trak') return false;
  const kind = partOf(video, box, 'mdia', 'hdlr').toString('latin1', 8, 12);
  return kind !== 'vide' && kind !== 'soun';
}

/** Action cameras write the place again and again, in a track of its own. */
function emptySamples(video: Buffer, track: Box): void {
  const numbers = (name: string): number[] => {
    const table = partOf(video, track, 'mdia', 'minf', 'stbl', name);
    return Array.from({ length: table.length >> 2 }, (_, n) => table.readUInt32BE(n * 4));
  };
  const [, sameSize, , ...sizes] = numbers('stsz');
  // From which chunk on there are how many samples in each.
  const [, , ...runs] = numbers('stsc');
  const [, , ...short] = numbers('stco');
  const [, , ...long] = numbers('co64');
  const chunks = [...short, ...long.filter((_, n) => n % 2 === 1)];
  let [run, count, sample, left] = [0, 0, 0, video.length];
  for (const [n, at] of chunks.entries()) {
    if (runs[run] === n + 1) {
      count = runs[run + 1] ?? 0;
      run += 3;
    }
    const own = sizes.slice(sample, sample + count);
    const length = sameSize ? sameSize * count : own.reduce((sum, size) => sum + size, 0);
    sample += count;
    left -= length;
    // A broken file can name the same place for hours.
    if (left < 0) return;
    video.subarray(at, at + length).fill(0);
  }
}

function emptyWebmNotes(video: Buffer): void {
  /** How many bytes a number takes, as its first one tells. */
  const widthAt = (at: number) => Math.clz32(video[at]!) - 23;
  let at = 0;
  while (at + 2 <= video.length) {
    const sizeAt = at + widthAt(at);
    const width = sizeAt < video.length ? widthAt(sizeAt) : 9;
    const inside = sizeAt + width;
    if (width > 8 || inside > video.length) return;
    const [first = 0, ...others] = video.subarray(sizeAt, inside);
    const size = others.reduce((sum, byte) => sum * 256 + byte, first & (0xff >> width));
    const name = video.toString('hex', at, sizeAt);
    // What was recorded on the fly does not know how long its parts are.
    const isOpen = size === 2 ** (7 * width) - 1;
    const end = Math.min(inside + size, video.length);
    if (name === SEGMENT || isOpen) {
      at = inside;
      continue;
    }
    if (WEBM_NOTES.includes(name)) makeVoid(video, at, end);
    at = end;
  }
}

function makeVoid(video: Buffer, at: number, end: number): void {
  const length = end - at;
  video.fill(0, at, end);
  video[at] = 0xec;
  if (length > 8) {
    video[at + 1] = 1;
    video.writeUIntBE(length - 9, at + 3, 6);
  } else {
    video[at + 1] = 0x80 + length - 2;
  }
}
