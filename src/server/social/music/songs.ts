import type { MusicRow, MusicSong } from '../../../common/social/music';

const film = (id: string, title: string): MusicSong => ({ id, title, channel: 'Blender Studio' });

/** Songs are videos of YouTube, which this server cannot search. It knows these, which are free for all. */
const FILMS: readonly MusicSong[] = [
  film('aqz-KE-bpKQ', 'Big Buck Bunny'),
  film('Z4C82eyhwgU', 'Caminandes 2'),
  film('SkVqJ1SGeL0', 'Caminandes 3'),
  film('u9lj-c29dxI', 'Wing It!'),
  film('WhWc3b3KhnY', 'Spring'),
];

export const HOME: MusicRow[] = [
  {
    key: 'films',
    title: '🎬 Five free films',
    sub: 'Vellumo on this computer knows these and no other songs. Paste a YouTube link into a playlist to play more.',
    items: [...FILMS],
  },
];

/** Those whose title or maker has every word. */
export function findSongs(words: string): MusicSong[] {
  const wanted = words.toLowerCase().split(/\s+/).filter(Boolean);
  return FILMS.filter(({ title, channel }) => {
    const text = `${title} ${channel}`.toLowerCase();
    return wanted.every((word) => text.includes(word));
  });
}

/** Of any other video nobody here can know more than that it is one. */
export function songOf(id: string): { title: string; channel?: string } {
  return FILMS.find((song) => song.id === id) ?? { title: 'YouTube video' };
}
