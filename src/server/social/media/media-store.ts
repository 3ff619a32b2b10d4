import {
  closeSync,
  existsSync,
  openSync,
  readFileSync,
  rmSync,
  writeFileSync,
  writeSync,
} from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Media } from '../../../common/social/media';
import { emptyNotes } from '../../safety/video-notes';
import type { Store } from '../../store';
import { storeFiles } from '../../store-files';
import type { Who } from '../friends';

/** A picture or video as it is kept. It has one place: a post, an album or the stories. */
export interface MediaRow {
  id: number;
  account: number;
  username: string;
  kind: Media['kind'];
  mime: string;
  size: number;
  w: number;
  h: number;
  seconds: number | null;
  /** Of a story; that of a post is the post's text. */
  caption: string;
  is_reel: number;
  is_story: number;
  is_close: number;
  /** Of a video that is still on its way. */
  sha256: string | null;
  post: number | null;
  album: number | null;
  at: number;
}

type NewMedia = Pick<MediaRow, 'kind' | 'mime' | 'size' | 'w' | 'h'> &
  Partial<Pick<MediaRow, 'seconds' | 'caption' | 'sha256'>> & {
    isReel?: boolean;
    isStory?: boolean;
    isClose?: boolean;
  };

const FILES = ['bytes', 'poster.jpg', 'frames.json'] as const;
type FileKind = (typeof FILES)[number];

/** A video goes over the line in pieces of this size. */
export const PART_SIZE = 1_000_000;
export const STORY_MS = 24 * 3_600_000;

const SELECT = `select media.*, username from media join accounts on accounts.id = media.account`;

/** Own pictures and videos: a row for each, and its bytes in files beside the store. */
export function createMediaStore(store: Store, folder: string, now: () => number) {
  store.tables('media', [
    `create table albums (
      id integer primary key autoincrement,
      account integer not null references accounts on delete cascade,
      name text not null
    );
    create table media (
      id integer primary key autoincrement,
      account integer not null references accounts on delete cascade,
      kind text not null,
      mime text not null,
      size integer not null,
      w integer not null,
      h integer not null,
      seconds real,
      caption text not null,
      is_reel integer not null,
      is_story integer not null,
      is_close integer not null,
      sha256 text,
      post integer,
      album integer references albums on delete cascade,
      at integer not null
    );
    create index media_account on media (account, id);
    create index media_album on media (album, id);
    create table story_views (
      media integer not null references media on delete cascade,
      account integer not null references accounts on delete cascade,
      at integer not null,
      primary key (media, account)
    ) without rowid`,
  ]);

  const fileOf = (id: number, what: FileKind) => join(folder, `${id}-${what}`);
  /** The videos that were emptied of notes since the start. */
  const emptied = new Set<number>();

  function erase(id: number): void {
    store.run('delete from media where id = ?', id);
    for (const what of FILES) rmSync(fileOf(id, what), { force: true });
  }

  return {
    erase,
    videoFile: (id: number) => fileOf(id, 'bytes'),

    find: (id: unknown): MediaRow | undefined =>
      store.get<MediaRow>(`${SELECT} where media.id = ?`, Number(id) || 0),

    /** In this order. */
    list: (ids: number[]): MediaRow[] =>
      store.all<MediaRow>(
        `${SELECT} join json_each(?) wanted on wanted.value = media.id order by wanted.key`,
        JSON.stringify(ids),
      ),

    add({ id: account }: Who, media: NewMedia, files: [FileKind, Uint8Array | string][]): number {
      const row = () =>
        store.run(
          `insert into media (account, kind, mime, size, w, h, seconds, caption, is_reel, is_story,
             is_close, sha256, at)
           values (:account, :kind, :mime, :size, :w, :h, :seconds, :caption, :isReel, :isStory,
             :isClose, :sha256, :now)`,
          {
            account,
            kind: media.kind,
            mime: media.mime,
            size: media.size,
            w: media.w,
            h: media.h,
            seconds: media.seconds ?? null,
            now: now(),
            caption: media.caption ?? '',
            sha256: media.sha256 ?? null,
            isReel: media.isReel ?? false,
            isStory: media.isStory ?? false,
            isClose: media.isClose ?? false,
          },
        ).id;
      return storeFiles(store, {
        row,
        files: (id) => files.map(([what, data]) => [fileOf(id, what), data]),
      });
    },

    /** At once, so that nothing can be exchanged while the whole is looked at. */
    writePart(id: number, part: number, bytes: Uint8Array): void {
      const file = openSync(fileOf(id, 'bytes'), 'r+');
      try {
        writeSync(file, bytes, 0, bytes.length, part * PART_SIZE);
      } finally {
        closeSync(file);
      }
    },
    /** One piece of a video, or a whole picture. Empty when there is none. */
    async readPart({ id, kind }: MediaRow, part: number): Promise<Buffer> {
      const file = fileOf(id, 'bytes');
      // Some came before videos were emptied as they came. No `await`: pieces are asked for side by side.
      if (kind === 'video' && !emptied.has(id) && existsSync(file)) {
        const video = readFileSync(file);
        emptyNotes(video);
        // In its place: a power cut could otherwise leave an empty file.
        writeFileSync(file, video, { flag: 'r+' });
        emptied.add(id);
      }
      const bytes = await readFile(file).catch(() => Buffer.alloc(0));
      if (kind === 'picture') return bytes.subarray(part && bytes.length);
      return bytes.subarray(part * PART_SIZE, (part + 1) * PART_SIZE);
    },

    poster: (id: number): Promise<Buffer | null> =>
      readFile(fileOf(id, 'poster.jpg')).catch(() => null),

    /** What the check has seen of a video, for the evidence of a report. */
    keepFrames: (id: number, frames: string[]): void =>
      writeFileSync(fileOf(id, 'frames.json'), JSON.stringify(frames)),
    frames(id: number): string[] {
      const file = fileOf(id, 'frames.json');
      return existsSync(file) ? (JSON.parse(readFileSync(file, 'utf8')) as string[]) : [];
    },

    /** A video that has come whole, and may be seen. */
    arrived(id: number): void {
      storeFiles(store, {
        row: () => store.run('update media set sha256 = null where id = ?', id),
        files: () => FILES.map((what) => [fileOf(id, what)]),
      });
    },
    placeInPost: (id: number, post: number): void =>
      void store.run('update media set post = ? where id = ?', post, id),
    placeInAlbum: (id: number, album: number): void =>
      void store.run('update media set album = ? where id = ?', album, id),

    own: ({ id }: Who): MediaRow[] =>
      store.all<MediaRow>(`${SELECT} where media.account = ? order by media.id desc`, id),

    /** Newest first. */
    reels: (authors: number[]): MediaRow[] =>
      store.all<MediaRow>(
        `${SELECT} where is_reel and post is not null
         and media.account in (select value from json_each(?)) order by media.id desc`,
        JSON.stringify(authors),
      ),

    /** Those that still show, oldest first. */
    stories: ({ id }: Who): MediaRow[] =>
      store.all<MediaRow>(
        `${SELECT} where is_story and sha256 is null and media.account = ? and at > ?
         order by media.id`,
        id,
        now() - STORY_MS,
      ),
    countView: (id: number, { id: viewer }: Who): void =>
      void store.run('insert or ignore into story_views values (?, ?, ?)', id, viewer, now()),
    views: (id: number) =>
      store.all<{ id: number; username: string; at: number }>(
        `select accounts.id, username, at from story_views join accounts on accounts.id = account
         where media = ? order by at desc`,
        id,
      ),

    /** Stories of yesterday, and what was begun and never shared. */
    sweep(): void {
      const old = store.all<{ id: number }>(
        `select id from media where at <= ?
         and (is_story or sha256 is not null or (post is null and album is null))`,
        now() - STORY_MS,
      );
      for (const { id } of old) erase(id);
    },
  };
}
