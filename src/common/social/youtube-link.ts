const VIDEO = /^[\w-]{11}$/;
const HOSTS = ['youtube.com', 'youtube-nocookie.com'];
const PATH = /^\/(?:shorts|embed|live)\/([^/]+)\/?$/;

/** The id of the video that a link leads to; null when it is no link to a video of YouTube. */
export function youTubeId(link: string): string | null {
  if (!/^https?:/i.test(link.trim()) || !URL.canParse(link)) return null;
  const url = new URL(link);
  const host = url.hostname.replace(/^(?:www|m|mobile|web|music)\./, '');
  let id: string | null | undefined;
  if (host === 'youtu.be') id = url.pathname.split('/')[1];
  else if (HOSTS.includes(host)) {
    id = url.pathname === '/watch' ? url.searchParams.get('v') : PATH.exec(url.pathname)?.[1];
  }
  return isYouTubeId(id) ? id : null;
}

export function isYouTubeId(id: unknown): id is string {
  return typeof id === 'string' && VIDEO.test(id);
}
