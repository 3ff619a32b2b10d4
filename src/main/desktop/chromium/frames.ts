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

  /** Called with each frame that shows another document. */
  constructor(private readonly onDocument: (frame: PageFrame, id: string) => void) {}

  get(id: string | undefined): PageFrame | null {
    return this.frames.get(id ?? '') ?? null;
  }

  follow(session: Session): void {
    this.sessions.add(session);
    session.on('Page.frameAttached', ({ frameId, parentFrameId }) => {
      this.place(frameId, parentFrameId);
    });
    session.on('Page.frameNavigated', ({ frame: { id, parentId, url } }) => {
      const frame = this.place(id, parentId);
      frame.url = url;
      this.onDocument(frame, id);
    });
    session.on('Page.frameDetached', ({ frameId, reason }) => {
      // A frame that only moves into another process is still there.
      if (reason !== 'swap') this.frames.delete(frameId);
    });
  }

  unfollow(session: Session): void {
    this.sessions.delete(session);
  }

  /**
   * Waits until everything is known that happened in the frames before now. A new document's first
   * requests can overtake the news of that document; an answer of its process cannot.
   */
  async catchUp(): Promise<void> {
    const answers = [...this.sessions].map((session) =>
      session.send('Page.getFrameTree').catch(() => {}),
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
