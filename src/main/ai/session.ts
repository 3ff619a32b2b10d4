import { cut } from '../../common/cut';
import { isRecord } from '../../common/record';
import type { GameEngine } from '../../common/settings';
import {
  APP_NOTE_MAX,
  APP_NOTES,
  COLD_GAP_MS,
  COLD_MIN,
  COMPACT_KEEP,
  COMPACT_KEEP_SHARE,
  FIRST_REQUEST_SEQ,
  HISTORY_BUDGET,
  SENT_NOTES_KEPT,
  TRIM_TO,
} from './limits';
import { ACKNOWLEDGED, type AiMessage, isTurnStart, replyContent } from './messages';
import { engineKey, engineOf } from './prompts';
import type { SentRequest } from './run-stats';
import { dropOldestTurn, shortenOldMessages } from './shorten';
import { type ProjectDigest, summarize } from './summary';

/** A request that was sent and has not been answered: the same body sent again keeps its id. */
interface PendingRequest {
  run: string;
  id: string;
  digest: string;
  /** Only of hosts that hand whole Builds to the server. */
  job?: string;
}

interface SavedSession {
  engine: GameEngine;
  messages: AiMessage[];
  hasRun: boolean;
  hasChat: boolean;
  requestSeq: number;
  requestPending: PendingRequest | null;
  kpSent?: string[];
  notes?: string[];
  memKey?: string;
  lastAt?: number;
}

/**
 * The AI conversation of one game. Builds and chats add to it, and it is sent whole with every
 * request; what has been sent stays as it is as long as the size allows, since the provider charges
 * far less for a request that begins like the one before.
 */
export class BuildSession {
  engine: GameEngine;
  /** A reset makes a new list; shortening changes this one. */
  messages: AiMessage[] = [];
  /** A Build has run: it can be continued, and typed text is a change to what is there. */
  hasRun = false;
  hasChat = false;
  /** Ids of the reference notes that the AI has already been given. */
  kpSent: string[] = [];
  notes: string[] = [];
  /** Names the game memory that the AI already has; empty when it must be sent again. */
  memKey = '';
  /** When the AI last replied; 0 for never. */
  lastAt = 0;
  requestSeq = FIRST_REQUEST_SEQ;
  requestPending: PendingRequest | null = null;

  // What follows is not part of the saved form.

  /** The user message that began the newest turn. Set it to null when a run begins, to tell "none yet". */
  turnStart: AiMessage | null = null;
  /** The run whose requests this conversation has had answered last. */
  answeredRun = '';
  lastRequest: SentRequest | null = null;
  projectDigest: ProjectDigest | undefined;

  constructor(engine: string) {
    this.engine = engineKey(engine);
    this.reset();
  }

  reset(): void {
    this.messages = [{ role: 'system', content: engineOf(this.engine).system }];
    this.hasRun = false;
    this.hasChat = false;
    this.kpSent = [];
    this.notes = [];
    this.memKey = '';
    this.lastAt = 0;
    this.requestSeq = FIRST_REQUEST_SEQ;
    this.requestPending = null;
    this.turnStart = null;
    this.answeredRun = '';
    this.lastRequest = null;
    this.projectDigest = undefined;
  }

  setEngine(engine: string): void {
    this.engine = engineKey(engine);
    this.messages[0] = { role: 'system', content: engineOf(this.engine).system };
  }

  /** Adds the user message that begins a new turn. */
  beginTurn(content: string): AiMessage {
    const message: AiMessage = { role: 'user', content };
    this.messages.push(message);
    this.turnStart = message;
    return message;
  }

  /** An independent copy as the conversation stood before the running turn, or whole while there is none. */
  copyBeforeTurn(): BuildSession {
    const copy = new BuildSession(this.engine).load(this.toJSON());
    const start = this.turnStart ? this.messages.indexOf(this.turnStart) : -1;
    if (start > 0) copy.messages.length = start;
    return copy;
  }

  toJSON(): SavedSession {
    return {
      engine: this.engine,
      messages: structuredClone(this.messages),
      hasRun: this.hasRun,
      hasChat: this.hasChat,
      requestSeq: this.requestSeq,
      requestPending: this.requestPending && { ...this.requestPending },
      ...(this.kpSent.length > 0 && { kpSent: [...this.kpSent] }),
      ...(this.notes.length > 0 && { notes: [...this.notes] }),
      ...(this.memKey && { memKey: this.memKey }),
      ...(this.lastAt && { lastAt: this.lastAt }),
    };
  }

  /** Takes over a saved form; what is missing or malformed in it is as after a reset. */
  load(value: unknown): this {
    const saved = isRecord(value) ? value : {};
    this.engine = engineKey(saved.engine);
    this.reset();
    this.messages.push(
      ...list(saved.messages)
        .filter(isSavedMessage)
        .map((message) => ({ ...message, content: savedContent(message) })),
    );
    this.hasRun = Boolean(saved.hasRun);
    this.hasChat = Boolean(saved.hasChat);
    this.kpSent = list(saved.kpSent).filter(isText).slice(0, SENT_NOTES_KEPT);
    this.notes = list(saved.notes).filter(isText).slice(-APP_NOTES);
    this.memKey = isText(saved.memKey) ? saved.memKey : '';
    this.lastAt = Number.isFinite(saved.lastAt) ? (saved.lastAt as number) : 0;
    const seq = saved.requestSeq as number;
    this.requestSeq =
      Number.isSafeInteger(seq) && seq >= FIRST_REQUEST_SEQ ? seq : FIRST_REQUEST_SEQ;
    this.requestPending = isPending(saved.requestPending) ? saved.requestPending : null;
    return this;
  }

  /** Leaves word for the AI of something that happened outside the conversation. */
  addNote(text: string): void {
    this.notes = [...this.notes, cut(text, APP_NOTE_MAX)].slice(-APP_NOTES);
  }

  /** Gives back the notes that were taken for a turn which the AI did not get. */
  returnNotes(notes: string[]): void {
    this.notes = [...notes, ...this.notes].slice(-APP_NOTES);
  }

  takeNotes(): string {
    const lines = this.notes.map((note) => `(Note from the app: ${note.replace(/\s+/g, ' ')})`);
    this.notes = [];
    return lines.join('\n');
  }

  size(): number {
    return JSON.stringify(this.messages).length;
  }

  /** Shortens a conversation that is over its budget; false when nothing changed. */
  trim(budget = HISTORY_BUDGET): boolean {
    const before = this.size();
    if (before <= budget) return false;
    this.compact({
      keep: Math.min(COMPACT_KEEP, Math.floor(budget * COMPACT_KEEP_SHARE)),
      digest: this.projectDigest,
    });
    // One giant turn can be over the budget alone.
    this.legacyTrim(budget);
    return this.size() !== before;
  }

  /**
   * Puts one summary in the place of the older turns. Never splits a turn, and drops the newest only
   * with `whole`.
   */
  compact({
    keep = COMPACT_KEEP,
    whole = false,
    digest,
  }: {
    keep?: number;
    whole?: boolean;
    digest?: ProjectDigest | undefined;
  } = {}): boolean {
    const starts = this.messages.flatMap((message, i) => (isTurnStart(message) ? i : []));
    let cut = whole ? this.messages.length : starts.pop();
    while (
      !whole &&
      starts.length > 0 &&
      JSON.stringify(this.messages.slice(starts.at(-1))).length <= keep
    ) {
      cut = starts.pop();
    }
    if (cut === undefined || starts.length === 0) return false;

    const { text, hasMemory } = summarize(this.messages.slice(1, cut), digest);
    this.messages.splice(
      1,
      cut - 1,
      { role: 'user', content: text },
      { role: 'assistant', content: ACKNOWLEDGED },
    );
    this.kpSent = [];
    if (!hasMemory) this.memKey = '';
    return true;
  }

  /** For what `compact` cannot reach: shortens long old messages, then drops whole old turns. */
  legacyTrim(budget = HISTORY_BUDGET): void {
    if (this.size() <= budget) return;
    shortenOldMessages(this.messages);
    while (this.size() > Math.floor(budget * TRIM_TO) && dropOldestTurn(this.messages)) {
      this.kpSent = [];
      this.memKey = '';
    }
  }
}

/**
 * After a long break the provider's cache has expired and the whole conversation would be charged in
 * full, so it is packed first.
 */
export function coldCompact(
  session: BuildSession,
  {
    now = Date.now(),
    coldGapMs = COLD_GAP_MS,
    digest,
  }: { now?: number; coldGapMs?: number; digest?: ProjectDigest | undefined } = {},
): boolean {
  const cold = session.lastAt !== 0 && now - session.lastAt > coldGapMs;
  return cold && session.size() > COLD_MIN && session.compact({ digest });
}

/** What stands in front of a new turn's request: the game memory and the application's notes. */
export function turnPrefix(session: BuildSession, { memoryText = '' } = {}): string {
  return [memoryText, session.takeNotes()]
    .filter(Boolean)
    .map((part) => `${part}\n\n`)
    .join('');
}

function list(value: unknown): unknown[] {
  return Array.isArray(value) ? value : [];
}

function isText(value: unknown): value is string {
  return typeof value === 'string';
}

function isSavedMessage(value: unknown): value is AiMessage {
  return isRecord(value) && isText(value.role) && value.role !== 'system';
}

function savedContent({ role, content, tool_calls }: AiMessage): string {
  const text = String(content ?? '');
  return role === 'assistant' ? replyContent(text, list(tool_calls).length > 0) : text;
}

function isPending(value: unknown): value is PendingRequest {
  return isRecord(value) && isText(value.id) && isText(value.digest);
}
