import type { Send } from '../../../common/bridge';
import { cut } from '../../../common/cut';

type Listener = (news: Record<string, unknown>) => void;

const STATUS_LENGTH = 80;

/** Passes on what the page is told of a Build, so that the phone can follow it too. */
export class BuildTap {
  private listener: Listener | null = null;
  /** The latest line together with the latest step. */
  private latest: Record<string, unknown> = {};

  constructor(private readonly toPage: Send) {}

  readonly send: Send = (channel, ...value) => {
    this.toPage(channel, ...value);
    if (!this.listener) return;
    const [news] = value;
    if (channel === 'status') this.latest.status = cut(String(news), STATUS_LENGTH);
    else if (channel === 'progress') Object.assign(this.latest, news);
    else return;
    this.listener({ ...this.latest });
  };

  /** Answers what ends it. */
  listen(listener: Listener): () => void {
    this.latest = {};
    this.listener = listener;
    return () => {
      this.listener = null;
    };
  }
}
