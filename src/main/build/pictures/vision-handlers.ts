import type { Handlers } from '../../../common/bridge';
import { cut } from '../../../common/cut';
import type { VisionStatus } from '../../../common/pictures/reading';
import { askForPictures, failureFor, type PictureServices, takeCharge } from './paid-call';
import {
  combine,
  dataUrlProblem,
  describeError,
  mediaKind,
  promptBlock,
  statusInfo,
} from './vision-client';

const STATUS_MS = 8_000;
const READING_MS = 60_000;
const HINT_LENGTH = 300;
const [FEWEST_FRAMES, MOST_FRAMES] = [4, 6];

/** Has pictures and short videos read. They go to the product server alone, and onto no disk. */
export function visionHandlers(services: PictureServices) {
  const { signedIn, send, log } = services;

  const status = async (): Promise<VisionStatus> => {
    if (!signedIn()) return statusInfo(null, false);
    const reply = await askForPictures(services, '/vision/status', { timeoutMs: STATUS_MS });
    return reply.stale ? status() : statusInfo(reply, true);
  };

  return {
    'vision-status': status,

    'vision-describe': async (asked) => {
      if (!signedIn()) {
        const text = 'Sign in with your Corvanta account to add pictures.';
        return { ok: false, code: 'signed_out', text };
      }
      const { image, text, mode } = asked;
      const kind = mediaKind(asked.kind);
      const problem = dataUrlProblem(image);
      if (problem) return { ok: false, code: 'bad_picture', text: problem };

      const frames = kind === 'video' ? frameCount(asked.frames) : 1;
      const hint = cut(String(asked.hint ?? ''), HINT_LENGTH);
      const reply = await askForPictures(services, '/vision/describe', {
        method: 'POST',
        body: { image, kind, frames, hint },
        timeoutMs: READING_MS,
      });
      if (!reply.ok) {
        log(`Picture not read (${kind}, HTTP ${reply.status})`);
        return { ok: false, ...failureFor(reply, describeError(reply)) };
      }
      const charge = takeCharge(reply, send);
      const block = promptBlock(reply.j.description, kind);
      if (!block) {
        const sorry = 'The picture could not be read. Please try another one.';
        return { ok: false, code: 'vision_error', text: sorry };
      }
      log(kind === 'video' ? `Picture read (video, ${frames} frames)` : `Picture read (${kind})`);
      const prompt = combine(String(text ?? ''), block, mode, kind);
      return { ok: true, kind, block, prompt, ...charge };
    },
  } satisfies Partial<Handlers>;
}

function frameCount(asked: unknown): number {
  const frames = Math.round(Number(asked)) || FEWEST_FRAMES;
  return Math.min(MOST_FRAMES, Math.max(FEWEST_FRAMES, frames));
}
