import { crc32 } from 'node:zlib';

const JPEG_NOTE = /\xff[\xe1\xed]..(?:Exif|http|Photoshop)/gs;
const WEBP_NOTE = /(?:EXIF|XMP )...\0(?:Exif|II\*|MM\0|<)/gs;
const PNG_NOTE = /eXIf|tEXt|[iz]TXt/g;
/**
 * The sound of a phone's video still says where that was filmed: "location=+51.5007-000.1246/". Godot notes
 * it once more, with the length of the text before it. In an Ogg file it lies in a page, which has a sum.
 */
const PAGE_OR_PLACE =
  /OggS|(location[\w.-]{0,60}(?:=|\0[^+-]{0,8}))([+-]\d\d[\d.]*[+-]\d{3}[\d.]*(?:[+-][\d.]+)?)/gi;

/** Answers these bytes of the file; none once too many were gone through. */
type Take = (from: number, to: number) => Buffer;

/**
 * Empties what pictures and sounds tell besides themselves, such as where a photo was taken. They may also
 * lie in a bigger file, such as the pack of a game: nothing in it moves.
 */
export function emptyNotes(file: Buffer): void {
  const text = file.toString('latin1');
  // A hostile file has millions of notes, one within the other: the last of them stay.
  let left = 10 * file.length;
  const take: Take = (from, to) => {
    const bytes = file.subarray(from, left > 0 ? to : from);
    left -= bytes.length;
    return bytes;
  };
  for (const { index: at } of text.matchAll(JPEG_NOTE)) {
    take(at + 4, at + 2 + file.readUInt16BE(at + 2)).fill(0);
  }
  for (const { index: at } of text.matchAll(WEBP_NOTE)) {
    take(at + 8, at + 8 + file.readUInt32LE(at + 4)).fill(0);
  }
  for (const { index: at } of text.matchAll(PNG_NOTE)) emptyPngNote(file, at, take);
  let page = -1;
  for (const { 0: found, index, 1: before = '', 2: place } of text.matchAll(PAGE_OR_PLACE)) {
    if (found === 'OggS') page = index;
    if (!place || left <= 0) continue;
    const at = index + before.length;
    file.write(place.replace(/\d/g, '0'), at);
    sumOggPage(file, page, at, take);
  }
}

function emptyPngNote(file: Buffer, at: number, take: Take): void {
  const end = at < 4 ? file.length : at + 4 + file.readUInt32BE(at - 4);
  if (end + 4 > file.length) return;
  const note = take(at, end);
  // Elsewhere these letters are a word like any other.
  if (crc32(note) !== file.readUInt32BE(end)) return;
  note.fill(0);
  // A name of nobody's, which readers pass over.
  note.write('noTe');
  file.writeUInt32BE(crc32(note), end);
}

/** A page of an Ogg file that does not add up is left out. */
function sumOggPage(file: Buffer, start: number, within: number, take: Take): void {
  if (start < 0) return;
  const table = file.subarray(start + 27, start + 27 + file[start + 26]!);
  const end = start + 27 + table.length + table.reduce((sum, length) => sum + length, 0);
  if (end < within || end > file.length) return;
  file.writeUInt32LE(0, start + 22);
  let sum = 0;
  for (const byte of take(start, end)) {
    sum ^= byte << 24;
    for (let bit = 0; bit < 8; bit++) sum = (sum << 1) ^ ((sum >> 31) & 0x04c11db7);
  }
  file.writeUInt32LE(sum >>> 0, start + 22);
}
