import type { BuildResult } from '../../common/build';
import { nothingSaved } from '../../common/file-changes';
import { DISK_FULL } from '../../common/message-of';
import type { RunResult } from '../ai';
import type { AiJob } from './ai-job';
import { notReadyText } from './studio-gate';

/** Why a Build whose AI says "Done" has built nothing. */
export type Failure = Required<Pick<BuildResult, 'code' | 'reason' | 'text'>>;

/** What a file tool answers when there is no room. */
const NO_ROOM = new RegExp(`^ERROR: .*(?:ENOSPC|EDQUOT|${DISK_FULL})`);

/** `reason`: what Studio lacks by now, or "failed". */
export function notInStudio(reason: string): Failure {
  if (reason !== 'failed') {
    const text = `${notReadyText(reason)} Nothing was built in Studio.`;
    return { code: 'studio_not_ready', reason, text };
  }
  const text =
    'None of the changes worked in Roblox Studio, so your game did not change. Press Build to try again.';
  return { code: 'build_failed', reason, text };
}

/** For games that lie in files; null when the AI changed some, or did not try to. */
export function notInFiles({ done, stats, toolTexts = [] }: RunResult): Failure | null {
  if (!done || !stats || !nothingSaved(stats)) return null;
  const next = toolTexts.some((text) => NO_ROOM.test(text))
    ? DISK_FULL
    : 'Press Build to try again.';
  const text = `None of the changes worked, so your game plays as before. ${next}`;
  return { code: 'build_failed', reason: 'failed', text };
}

/** The answer of such a Build, which costs nothing. */
export async function nothingWorked(
  job: Pick<AiJob, 'refund'>,
  { stats }: RunResult,
  { text, ...why }: Failure,
): Promise<BuildResult> {
  const charged = stats?.chargedUsd ?? 0;
  const refunded = charged > 0 && (await job.refund('studio')) > 0;
  return {
    ok: false,
    ...why,
    done: false,
    text: refunded ? `${text} This Build was not charged (refunded).` : text,
    charged: refunded ? 0 : charged,
  };
}
