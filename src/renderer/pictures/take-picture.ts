import type { Mode } from '../../common/flow';
import { messageOf } from '../../common/message-of';
import { combine, type VisionReply } from '../../common/pictures/reading';
import { addOutOfCredits } from '../account';
import { bvl } from '../bridge';
import { add } from '../chat';
import { refocusPrompt } from '../prompt-focus';
import { change, state } from '../state';
import { type Attachment, chip, isAttaching, prepared, setAttachment } from './attachment';
import { changeMay, may } from './status';

/** The picture that goes along with one message. */
interface TakenPicture {
  /** Shows the message in the chat and answers all of it that is to be sent; null: send nothing. */
  read(text: string, mode: Mode): Promise<string | null>;
  /** The message goes back into its box, so the picture goes back with what was read from it. */
  giveBack(): void;
  /** Reading it has cost something. */
  readonly charged: boolean;
}

const LINES = {
  video: ['🎬 (short video attached)', 'Watching your video…'],
  image: ['🖼️ (picture attached)', 'Looking at your picture…'],
} as const;

/** Answers null when nothing is attached, nor about to be. */
export function takePicture(): TakenPicture | null {
  if (!chip.attached && !isAttaching()) return null;
  let taken: Attachment | null = null;
  let charged = false;

  async function describe(text: string, mode: Mode): Promise<string | null> {
    const inTime = await untilStopped(prepared().then(() => true));
    taken = chip.attached;
    // What was wrong with the file stands in the chat.
    if (!inTime || !taken) return null;
    const { kind } = taken.media;
    const [line, waiting] = LINES[kind];
    add(text ? `${text}\n${line}` : line, 'me');
    if (!taken.reading) add(waiting, 'st');
    const reply = await untilStopped(readOnce(taken, text, mode));
    if (!reply) return null;
    if (!reply.ok) {
      showFailure(reply);
      return null;
    }
    if (state.buildBusy) {
      add('Already building, please wait.', 'err');
      return null;
    }
    charged = reply.charged > 0;
    setAttachment(null);
    if (may.read && typeof reply.leftThisHour === 'number') {
      changeMay({ read: { ...may.read, leftThisHour: reply.leftThisHour } });
    }
    return combine(text, reply.block, mode, kind);
  }

  return {
    async read(text, mode) {
      change({ running: true });
      const message = await describe(text, mode);
      // A Build from the phone may have begun meanwhile: then that one runs.
      if (!state.buildBusy) change({ running: false });
      if (message === null) refocusPrompt();
      return message;
    },
    giveBack() {
      // Never over what the player has attached since.
      if (taken && !chip.attached && !isAttaching()) setAttachment(taken);
    },
    get charged() {
      return charged;
    },
  };
}

/** Only a reading that failed is asked for again. */
function readOnce(taken: Attachment, text: string, mode: Mode): Promise<VisionReply> {
  const { kind, image, frames } = taken.media;
  taken.reading ??= bvl
    .visionDescribe({ image, kind, frames, hint: text, text, mode })
    .catch((error) => ({
      ok: false as const,
      code: 'vision_error',
      text: `Something went wrong: ${messageOf(error)}`,
    }))
    .then((reply) => {
      if (!reply.ok) taken.reading = null;
      return reply;
    });
  return taken.reading;
}

function showFailure(reply: Extract<VisionReply, { ok: false }>): void {
  if (reply.code === 'out_of_credits') {
    change({ balance: 0 });
    addOutOfCredits(reply.text);
    return;
  }
  if (reply.code === 'signed_out') {
    change({ signedIn: false });
    changeMay({ read: null });
  }
  add(reply.text, 'err');
}

// ---- Stop ----

let stop: (() => void) | null = null;

/** Null when the player pressed Stop first. The work goes on, and what comes of it is kept. */
async function untilStopped<T>(work: Promise<T>): Promise<T | null> {
  const pressed = new Promise<null>((resolve) => {
    stop = () => resolve(null);
  });
  try {
    return await Promise.race([work, pressed]);
  } finally {
    stop = null;
  }
}

/** Ends the wait for a picture; false when nobody waits for one. */
export function stopReading(): boolean {
  if (!stop) return false;
  stop();
  add('Stopped. Nothing was built or asked. Your picture is still there.', 'st');
  return true;
}
