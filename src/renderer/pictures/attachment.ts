import type { VisionReply } from '../../common/pictures/reading';
import { add } from '../chat';
import { createState } from '../create-state';
import { state } from '../state';
import { fileProblem } from './media-rules';
import { type PreparedMedia, prepare } from './prepare';
import { CANNOT_READ, may, refreshReading } from './status';

/** A picture or short video that goes along with the next message. */
export interface Attachment {
  media: PreparedMedia;
  /** Asked for once, and paid for once, however often the message has to be sent. */
  reading: Promise<VisionReply> | null;
}

export const {
  state: chip,
  change: changeChip,
  watch: watchChip,
} = createState<{
  attached: Attachment | null;
  /** A file was chosen, and its picture is not there yet. */
  preparing: boolean;
}>({ attached: null, preparing: false });

/** Each file and each removal makes what was begun before it void. */
let turn = 0;
let working: Promise<void> | null = null;

export function attachFile(file: File | undefined): void {
  if (state.running || !file) return;
  turn += 1;
  const mine = turn;
  const work = take(file, () => mine === turn).finally(() => {
    if (working === work) working = null;
  });
  working = work;
}

/** Waits until a chosen file has become a picture, or has not. */
export async function prepared(): Promise<void> {
  while (working) await working;
}

export function isAttaching(): boolean {
  return working !== null;
}

/** Empties the chip, or puts something back into it. */
export function setAttachment(attached: Attachment | null): void {
  turn += 1;
  working = null;
  changeChip({ attached, preparing: false });
}

async function take(file: File, counts: () => boolean): Promise<void> {
  const status = may.read?.allowed ? may.read : await refreshReading();
  if (!counts()) return;
  if (!status.allowed) {
    add(status.note || CANNOT_READ, 'st');
    return;
  }
  const problem = fileProblem(file);
  if (problem) {
    add(problem, 'err');
    return;
  }
  changeChip({ attached: null, preparing: true });
  try {
    const media = await prepare(file);
    if (counts()) changeChip({ attached: { media, reading: null }, preparing: false });
  } catch (error) {
    if (!counts()) return;
    changeChip({ preparing: false });
    add((error instanceof Error && error.message) || 'That file could not be opened.', 'err');
  }
}
