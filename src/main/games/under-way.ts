import { readFileSync } from 'node:fs';
import { messageOf } from '../../common/message-of';
import { isRecord } from '../../common/record';
import { writeWhole } from '../whole-file';

/** What changes a game in many steps, or is on its way to or from elsewhere. */
export type Work =
  | { kind: 'restore'; name: string; id: string; v: string }
  /** A Build, a template or a fix; this step keeps what was there before. */
  | { kind: 'build'; name: string; root: string; step: string }
  /** "Undo last Build" takes this step back. */
  | { kind: 'undo'; name: string; root: string; step: string }
  /** A newer state comes from the account, over what this step keeps; without one there was no game before. */
  | { kind: 'account'; name: string; root: string; step?: string }
  /** `packs` is the folder in which the game is packed. */
  | { kind: 'publish'; name: string; root: string; packs: string }
  | { kind: 'import'; name: string };

/**
 * Notes on the disk what is under way, so that the next start knows what the last one was killed in.
 * It never fails: without its note the work goes on all the same.
 */
export class UnderWay {
  private works: Work[] = [];

  constructor(private readonly options: { file: string; log(line: string): void }) {}

  /** Answers what to call at the work's end, however it ends. */
  begin(work: Work): () => void {
    this.works.push(work);
    this.write();
    return () => {
      if (!this.works.includes(work)) return;
      this.works = this.works.filter((each) => each !== work);
      this.write();
    };
  }

  /** What the last run has left undone. Asked for at the start, before anything new is under way. */
  leftUndone(): Work[] {
    try {
      const works: unknown = JSON.parse(readFileSync(this.options.file, 'utf8'));
      return Array.isArray(works) ? (works.filter(isRecord) as never) : [];
    } catch {
      return [];
    }
  }

  /** Forgets what was left undone. */
  clear(): void {
    this.write();
  }

  private write(): void {
    try {
      writeWhole(this.options.file, JSON.stringify(this.works));
    } catch (error) {
      this.options.log(`under way: ${messageOf(error)}`);
    }
  }
}
