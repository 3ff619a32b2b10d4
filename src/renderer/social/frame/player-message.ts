/** What an embedded player tells: that it is ready, its state, or that it cannot play. */
type PlayerSignal = { ready: true } | { state: number } | { error: true; blocked: boolean };
/** TikTok or YouTube. */
type PlayerSite = 'tt' | 'yt';

type Signal = PlayerSignal | null;
type Data = Record<string, unknown>;

const LONGEST = 16_384;
/** The player may not show this video here. */
const BLOCKED = 3002;

const SITES: Record<PlayerSite, { origin: string; read(data: Data): Signal }> = {
  tt: { origin: 'https://www.tiktok.com', read: fromTikTok },
  yt: { origin: 'https://www.youtube-nocookie.com', read: fromYouTube },
};

/** Reads a message of the page's window; null when it is not this player's, or says nothing of use. */
export function playerMessage(
  message: Pick<MessageEvent, 'origin' | 'source' | 'data'>,
  frame: HTMLIFrameElement | null | undefined,
  provider: string,
): Signal {
  const site = Object.hasOwn(SITES, provider) && SITES[provider as PlayerSite];
  if (!site || !frame || message.origin !== site.origin) return null;
  if (message.source !== frame.contentWindow) return null;
  const data = parsed(message.data);
  return data && site.read(data);
}

function parsed(data: unknown): Data | null {
  if (typeof data !== 'string') return asRecord(data);
  if (data.length > LONGEST) return null;
  try {
    return asRecord(JSON.parse(data));
  } catch {
    return null;
  }
}

const asRecord = (value: unknown) =>
  typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as Data) : null;

function fromTikTok(data: Data): Signal {
  if (data['x-tiktok-player'] !== true) return null;
  switch (data.type) {
    case 'onPlayerReady':
      return { ready: true };
    case 'onStateChange':
      return state(data.value, [-1, 0, 1, 2, 3]);
    case 'onPlayerError':
      return { error: true, blocked: asRecord(data.value)?.errorCode === BLOCKED };
    case 'onError':
      return { error: true, blocked: false };
    default:
      return null;
  }
}

function fromYouTube(data: Data): Signal {
  const states = [-1, 0, 1, 2, 3, 5];
  switch (data.event) {
    case 'onReady':
      return { ready: true };
    case 'onError':
      return { error: true, blocked: false };
    case 'onStateChange':
      return state(data.info, states);
    case 'infoDelivery':
      return state(asRecord(data.info)?.playerState, states);
    default:
      return null;
  }
}

const state = (value: unknown, known: number[]): Signal =>
  known.includes(value as number) ? { state: value as number } : null;
