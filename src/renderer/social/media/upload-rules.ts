import { type MediaLimits, MIB } from '../../../common/social/media';

export type ShareMode = 'post' | 'story' | 'reel';

/** What the player has picked: one file, or several pictures. */
export interface Picked {
  file: File | null;
  pictures: File[] | null;
}

export const isVideo = ({ type }: Pick<File, 'type'>): boolean => type.startsWith('video/');

/** Why this cannot be shared so; empty when nothing is picked, null when it can. */
export function problemOf(
  { file, pictures }: Picked,
  mode: ShareMode,
  { picture, video }: MediaLimits,
): string | null {
  if (pictures) {
    if (pictures.length === 0) return '';
    return mode === 'post'
      ? null
      : 'Several pictures go in a Post. Pick 📰 Post, or pick just one picture for a Story.';
  }
  if (!file) return '';
  const { mime } = isVideo(file) ? video : picture;
  if (!mime.includes(file.type)) {
    return 'Use a JPG, PNG or WebP picture, or an MP4, MOV or WebM video.';
  }
  if (isVideo(file) && file.size > video.mb * MIB) {
    return `Videos can be up to ${video.mb} MB (about ${video.seconds} seconds).`;
  }
  return mode === 'reel' && !isVideo(file)
    ? 'A reel is a short video. Pick a video, or share this as a Post or Story.'
    : null;
}

/** Why several files cannot be one post. */
export function severalProblem(files: File[], { picture }: MediaLimits): string | null {
  if (files.some(isVideo)) return 'Pick one video, or up to 10 pictures.';
  return files.every(({ type }) => picture.mime.includes(type))
    ? null
    : 'Use JPG, PNG or WebP pictures.';
}
