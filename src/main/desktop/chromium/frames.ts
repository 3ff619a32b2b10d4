import type { PageFrame } from '../desktop';
import type { Session } from './devtools';

interface Frame extends PageFrame {
  url: string;
  parent: Frame | null;
}

const LONGEST_WAIT_MS = 1000;

/** The page's frames with the addresses of the documents in them, whichever process they live in. */
export class Frames {
  private readonly frames = new Map<string, Frame>();
  private readonly sessions = new Set<Session>();

  /** Called whenever a frame shows another document. */
  constructor(private readonly onDocument: (id: string, url: string) => void) {}

  get(id: string | undefined): PageFrame | null {
    return this.frames.get(id ?? '') ?? null;
  }

  follow(session: Session): void {
    this.sessions.add(session);
    session.on('Page.frameAttached', ({ frameId, parentFrameId }) => {
      this.place(frameId, parentFrameId);
    });
    session.on('Page.frameNavigated', ({ frame: { id, parentId, url } }) => {
      this.place(id, parentId).url = url;
      this.onDocument(id, url);
    });
    session.on('Page.frameDetached', ({ frameId, reason }) => {
      // A frame that only moves into another process is still there.
      if (reason !== 'swap') this.frames.delete(frameId);
    });
  }

  /**
   * Waits until everything is known that happened in the frames before now. A new document's first
   * requests can overtake the news of that document; an answer of its process cannot.
   */
  async catchUp(): Promise<void> {
    const answers = [...this.sessions].map((session) =>
      // A process that has ended has nothing more to tell.
      session.send('Page.getFrameTree').catch(() => this.sessions.delete(session)),
    );
    // A page that waits for the very request in question answers nothing.
    const tooLong = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS).unref());
    await Promise.race([Promise.all(answers), tooLong]);
  }

  private place(id: string, parentId: string | undefined): Frame {
    const known = this.frames.get(id);
    if (known) return known;
    const frame = { url: '', parent: this.frames.get(parentId ?? '') ?? null };
    this.frames.set(id, frame);
    return frame;
  }
}
