/*
 * Builds tiny MP4 and WebM files by hand, each with a place and a film in it, and checks that
 * `emptyNotes` wipes the one and leaves the other at its offset. Numbers and names become boxes,
 * boxes become tracks, and a case is a list of parts that the one test joins.
 */
import { expect, test } from 'vitest';
import { emptyNotes } from './video-notes';

const PLACE = '+51.5007-000.1246/';
const FILM = 'a dragon flies by';

const numbers = (...all: number[]) =>
  Buffer.from(all.flatMap((n) => [n >>> 24, n >> 16, n >> 8, n]));
const joined = (parts: (Buffer | string)[]) =>
  Buffer.concat(parts.map((part) => Buffer.from(part)));
function box(name: string, ...parts: (Buffer | string)[]): Buffer {
  const inside = joined(parts);
  return joined([numbers(inside.length + 8), name, inside]);
}
const track = (kind: string, ...more: Buffer[]) =>
  box('trak', box('mdia', box('hdlr', numbers(0, 0), kind), ...more));
const START = box('ftyp', 'isom');
const MOVIE = box('moov', track('vide'));
const NOTE = box('udta', PLACE);

/** A track whose second chunk of two samples lies where the place does. */
function placeTrack(name: 'stco' | 'co64'): Buffer {
  // START takes 12 bytes and the header of `mdat` 8, so `GPS:` lies at 20 and the place at 24.
  // Chunk 1 holds one sample of 4 bytes, chunk 2 two of 9, together the 18 of the place. The film
  // begins at 42, right behind, so a byte too many would damage it.
  const at = START.length + 8;
  const chunks = name === 'stco' ? [at, at + 4] : [0, at, 0, at + 4];
  const tables = [
    box('stsz', numbers(0, 0, 3, 4, 9, PLACE.length - 9)),
    box('stsc', numbers(0, 2, 1, 1, 1, 2, 2, 1)),
    box(name, numbers(0, 2, ...chunks)),
  ];
  return track('meta', box('minf', box('stbl', ...tables)));
}
const withTrack = (name: 'stco' | 'co64') => [
  START,
  box('mdat', 'GPS:', PLACE, FILM),
  box('moov', track('vide'), placeTrack(name)),
];

const webm = (size: string, ...parts: (Buffer | string)[]) =>
  joined([Buffer.from(`1a45dfa38018538067${size}`, 'hex'), ...parts]);
/**
 * 92 is a size of 18 in one byte, 0x80 + 18, and has to change with the length of PLACE.
 */
const TAGS = joined([Buffer.from('1254c36792', 'hex'), PLACE]);
const CLUSTER = joined([Buffer.from('a391', 'hex'), FILM]);

test.each<[string, (Buffer | string)[]]>([
  ['beside the film', [START, MOVIE, box('mdat', FILM), NOTE]],
  [
    'in its description',
    [START, box('moov', track('vide'), box('meta', PLACE)), box('mdat', FILM)],
  ],
  [
    'in that of a track',
    [
      START,
      box('moov', box('trak', box('mdia', box('hdlr', numbers(0, 0), 'vide')), box('uuid', PLACE))),
      box('mdat', FILM),
    ],
  ],
  ['where notes were once deleted', [START, box('free', PLACE), MOVIE, box('mdat', FILM)]],
  ['behind a long length', [START, numbers(1), 'mdat', numbers(0, 16 + FILM.length), FILM, NOTE]],
  ['before a length that is left open', [START, NOTE, MOVIE, numbers(0), 'mdat', FILM]],
  ['behind the last box', [START, MOVIE, box('mdat', FILM), 'Camera 7: ', PLACE]],
  ['in a track of its own', withTrack('stco')],
  ['in one with long numbers', withTrack('co64')],
  ['in the tags of a WebM', [webm('ff', TAGS, CLUSTER)]],
])('a place %s goes, and the film stays where it is', (_where, parts) => {
  const before = joined(parts);
  // A copy, since `emptyNotes` writes into the buffer it gets.
  const video = Buffer.from(before);
  emptyNotes(video);
  expect(before.includes(PLACE)).toBe(true);
  // Looks for each half, since a track holds the place as two samples: with one of them left, a
  // search for the whole would find nothing either.
  expect(video.includes(PLACE.slice(-9))).toBe(false);
  expect(video.includes(PLACE.slice(0, 9))).toBe(false);
  expect(video.indexOf(FILM)).toBe(before.indexOf(FILM));
});
