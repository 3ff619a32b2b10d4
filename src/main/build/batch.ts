import { type BuildResult, isHalfBuilt } from '../../common/build';
import {
  type BatchItem,
  type BatchItemView,
  type BatchReply,
  type BatchStatus,
  type BatchView,
  MAX_ITEMS,
  STATUS_WORDS,
} from '../../common/build-list';
import { cut } from '../../common/cut';
import { messageOf } from '../../common/message-of';

interface BatchServices {
  /** One whole Build. */
  runItem(item: Item): Promise<BuildResult>;
  /** The running Build ends at its next step. */
  stopCurrent(): void;
  onChange(view: BatchView): void;
}

export interface Item extends BatchItem {
  /** From 1. */
  n: number;
  status: BatchStatus;
  result: string;
  charged: number;
  check: BuildResult['check'];
}

const TEXT_MAX = 500;
const RESULT_MAX = 300;
/** Failures that every later item would run into as well. */
const FATAL = ['out_of_credits', 'signed_out', 'no_access', 'not_connected', 'studio_disconnected'];

/** Runs the Builds of a list one after another. The latest list can still be read when it has ended. */
export class BatchRunner {
  private lists = 0;
  private list: List | null = null;

  constructor(private readonly services: BatchServices) {}

  get active(): boolean {
    return this.list?.finished === false;
  }

  /** Starts a list; `whenDone` gets its last state. */
  start(wanted: unknown, whenDone: (view: BatchView) => void): BatchReply {
    if (this.active) return { ok: false, text: 'A build list is already running.' };
    const items = cleanItems(wanted);
    if (typeof items === 'string') return { ok: false, text: items };
    const list = new List(++this.lists, items, this.services);
    this.list = list;
    void list.run().then(() => whenDone(list.view()));
    return { ok: true, batch: list.view() };
  }

  /** Pauses after the running item. */
  pause(): BatchView | null {
    return this.control((list) => list.pause());
  }

  resume(): BatchView | null {
    return this.control((list) => list.resume());
  }

  /** Without an index, the running item. */
  skip(index?: number): BatchView | null {
    return this.control((list) => list.skip(index));
  }

  cancel(): BatchView | null {
    return this.control((list) => list.cancel());
  }

  view(): BatchView | null {
    return this.list?.view() ?? null;
  }

  private control(change: (list: List) => void): BatchView | null {
    if (this.list && this.active) change(this.list);
    return this.view();
  }
}

class List {
  finished = false;
  private paused = false;
  private cancelled = false;
  private current = -1;
  private note = '';
  private skipNow = false;
  private wake = () => {};

  constructor(
    private readonly id: number,
    private readonly items: Item[],
    private readonly services: BatchServices,
  ) {}

  async run(): Promise<void> {
    for (const [index, item] of this.items.entries()) {
      while (this.paused && !this.cancelled) {
        await new Promise<void>((resolve) => {
          this.wake = resolve;
        });
      }
      if (this.cancelled) break;
      if (item.status === 'waiting') await this.build(item, index);
    }
    for (const item of this.items) if (item.status === 'waiting') item.status = 'cancelled';
    this.finished = true;
    this.paused = false;
    this.publish();
  }

  pause(): void {
    this.paused = true;
    this.publish();
  }

  resume(): void {
    this.paused = false;
    this.wake();
    this.publish();
  }

  skip(index = this.current): void {
    const item = this.items[index];
    if (item?.status === 'waiting') item.status = 'skipped';
    else if (item?.status === 'running') {
      this.skipNow = true;
      this.services.stopCurrent();
    } else return;
    this.publish();
  }

  cancel(): void {
    this.cancelled = true;
    if (this.current >= 0) this.services.stopCurrent();
    this.resume();
  }

  view(): BatchView {
    const { id, paused, cancelled, finished, current, note, items } = this;
    const charged = items.reduce((sum, item) => sum + item.charged, 0);
    return {
      id,
      paused,
      cancelled,
      finished,
      current,
      total: items.length,
      done: items.filter(({ status }) => status !== 'waiting' && status !== 'running').length,
      note,
      charged: Math.round(charged * 1e6) / 1e6,
      items: items.map(itemView),
    };
  }

  private async build(item: Item, index: number): Promise<void> {
    item.status = 'running';
    this.current = index;
    this.skipNow = false;
    this.publish();

    const result = await this.services.runItem(item).catch(
      (error): BuildResult => ({
        ok: false,
        text: messageOf(error) || 'Something went wrong.',
      }),
    );
    item.charged = result.charged ?? 0;
    item.result = cut(result.text, RESULT_MAX);
    item.check = result.check;
    item.status = this.statusAfter(result);
    this.current = -1;
    if (!result.ok && FATAL.includes(result.code ?? '')) {
      this.cancelled = true;
      this.note = `The list stopped: ${result.text || 'something went wrong'} The rest were not built (nothing was used for them).`;
    }
    this.publish();
  }

  private statusAfter(result: BuildResult): BatchStatus {
    if (this.skipNow) return 'skipped';
    return this.cancelled ? 'cancelled' : statusOf(result);
  }

  private publish(): void {
    this.services.onChange(this.view());
  }
}

/** How far a Build of a list came, when nobody ended it. */
export function statusOf(result: BuildResult): BatchStatus {
  if (result.done) return 'done';
  if (result.stopped) return 'stopped';
  return isHalfBuilt(result) ? 'partial' : 'failed';
}

/** The items to build, or what is wrong with the list. */
function cleanItems(wanted: unknown): Item[] | string {
  const items = (Array.isArray(wanted) ? wanted : [])
    .map((entry) => (typeof entry === 'string' ? { text: entry } : entry))
    .map((entry) => ({
      text: cut(
        String(entry?.text ?? '')
          .replace(/\s+/g, ' ')
          .trim(),
        TEXT_MAX,
      ),
      fast: entry?.fast === true,
    }))
    .filter(({ text }) => text.length >= 2);
  if (items.length === 0) return 'Add at least one thing to build (one per line).';
  if (items.length > MAX_ITEMS) {
    return `A build list can have up to ${MAX_ITEMS} things. Start with the first ${MAX_ITEMS}, then add more.`;
  }
  return items.map((item, i) => ({
    ...item,
    n: i + 1,
    status: 'waiting',
    result: '',
    charged: 0,
    check: null,
  }));
}

function itemView({ check, ...item }: Item): BatchItemView {
  return {
    ...item,
    word: STATUS_WORDS[item.status],
    check: check?.text
      ? { text: cut(check.text, RESULT_MAX), ok: check.clean || check.fixed }
      : null,
  };
}
