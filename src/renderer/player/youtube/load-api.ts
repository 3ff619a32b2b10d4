/// <reference types="youtube" />
import { h } from '../../elements';

const SCRIPT = 'https://www.youtube.com/iframe_api';
const PATIENCE_MS = 12_000;

export type YouTubeApi = typeof YT;

/** Where the script finds its hook, and we the script. */
interface Scope {
  YT?: YouTubeApi;
  onYouTubeIframeAPIReady?: () => void;
}

let loading: Promise<YouTubeApi> | null = null;

/**
 * YouTube's own script, asked for once: what comes of it holds as long as the page. It fails with
 * "blocked" or "timeout".
 */
export function loadApi(): Promise<YouTubeApi> {
  const scope = window as Scope;
  if (!loading && scope.YT?.Player) loading = Promise.resolve(scope.YT);
  loading ??= new Promise((resolve, reject) => {
    const before = scope.onYouTubeIframeAPIReady;
    scope.onYouTubeIframeAPIReady = () => {
      try {
        before?.();
      } catch {
        // Somebody else's.
      }
      resolve(scope.YT!);
    };
    const script = h('script');
    script.src = SCRIPT;
    script.async = true;
    script.onerror = () => reject(new Error('blocked'));
    document.head.append(script);
    setTimeout(() => reject(new Error('timeout')), PATIENCE_MS);
  });
  return loading;
}
