import { crc32 } from 'node:zlib';

const JPEG_NOTE = /\xff[\xe1\xed]..(?:Exif|http|Photoshop)/gs;
const WEBP_NOTE = /(?:EXIF|XMP )...\0(?:Exif|II\*|MM\0|<)/gs;
const PNG_NOTE = /eXIf|tEXt|[iz]TXt/g;
/**
 * The sound of a phone's video still says where that was filmed: "location=+51.5007-000.1246/". Godot notes
 * it once more, with the length of the text before it.
 */
const PLACE = /(location[\w.-]*(?:=|\0[^+-]{0,8}))([+-]\d\d[\d.]*[+-]\d{3}[\d.]*(?:[+-][\d.]+)?)/gi;

/**
 * Empties what pictures and sounds tell besides themselves, such as where a photo was taken. They may also
 * lie in a bigger file, such as the pack of a game: nothing in it moves.
 */
export function emptyNotes(file: Buffer): void {
  const text = file.toString('latin1');
  for (const { index: at } of text.matchAll(JPEG_NOTE)) {
    file.subarray(at + 4, at + 2 + file.readUInt16BE(at + 2)).fill(0);
  }
  for (const { index: at } of text.matchAll(WEBP_NOTE)) {
    file.subarray(at + 8, at + 8 + file.readUInt32LE(at + 4)).fill(0);
  }
  for (const { index: at } of text.matchAll(PNG_NOTE)) emptyPngNote(file, at);
  for (const { index, 1: before = '', 2: place = '' } of text.matchAll(PLACE)) {
    const at = index + before.length;
    file.write(place.replace(/\d/g, '0'), at);
    sumOggPage(file, at);
  }
}

function emptyPngNote(file: Buffer, at: number): void {
  const end = at < 4 ? file.length : at + 4 + file.readUInt32BE(at - 4);
  // Elsewhere these letters are a word like any other.
  if (end + 4 > file.length || crc32(file.subarray(at, end)) !== file.readUInt32BE(end)) return;
  file.fill(0, at, end);
  // A name of nobody's, which readers pass over.
  file.write('noTe', at);
  file.writeUInt32BE(crc32(file.subarray(at, end)), end);
}

/** A page of an Ogg file that does not add up is left out. */
function sumOggPage(file: Buffer, within: number): void {
  const start = file.lastIndexOf('OggS', within);
  if (start < 0) return;
  const table = file.subarray(start + 27, start + 27 + file[start + 26]!);
  const end = start + 27 + table.length + table.reduce((sum, length) => sum + length, 0);
  if (end < within || end > file.length) return;
  file.writeUInt32LE(0, start + 22);
  let sum = 0;
  for (const byte of file.subarray(start, end)) {
    sum ^= byte << 24;
    for (let bit = 0; bit < 8; bit++) sum = (sum << 1) ^ (sum < 0 ? 0x04c11db7 : 0);
  }
  file.writeUInt32LE(sum >>> 0, start + 22);
}
