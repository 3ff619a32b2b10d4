import type { BuildResult } from '../../common/build';
import { nothingSaved } from '../../common/file-changes';
import { DISK_FULL } from '../../common/message-of';
import type { RunResult } from '../ai';
import type { AiJob } from './ai-job';
import { notReadyText } from './studio-gate';

/** Why a Build whose AI says "Done" has built nothing. */
export type Failure = Required<Pick<BuildResult, 'code' | 'reason' | 'text'>>;

type Bill = Required<Pick<BuildResult, 'text' | 'charged'>> & Pick<BuildResult, 'halfBuilt'>;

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
  result: RunResult,
  { text, ...why }: Failure,
): Promise<BuildResult> {
  return { ok: false, ...why, done: false, ...(await free(job, result, text)) };
}

/** What the player reads of a Build, and pays: nothing for one that broke off before any change worked. */
export async function billOf(job: Pick<AiJob, 'refund'>, result: RunResult): Promise<Bill> {
  const { done, stopped, reply, stats, kit } = result;
  const lacksModel = kit !== undefined && stats?.changesOk === 0;
  const allFailed = stats && (nothingSaved(stats) || (stats.toolCalls > 0 && stats.toolOk === 0));
  const isFree = !done && !stopped && (lacksModel || allFailed);
  if (!isFree) return { text: reply, charged: stats?.chargedUsd ?? 0 };
  return { ...(await free(job, result, reply)), halfBuilt: false };
}

async function free(job: Pick<AiJob, 'refund'>, { stats }: RunResult, text: string): Promise<Bill> {
  const charged = stats?.chargedUsd ?? 0;
  const refunded = charged > 0 && (await job.refund('studio')) > 0;
  return refunded
    ? { text: `${text} This Build was not charged (refunded).`, charged: 0 }
    : { text, charged };
}
