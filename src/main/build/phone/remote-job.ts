import { isRecord } from '../../../common/record';
import type { Engine } from '../../../common/settings';

/** A Build that was asked for on the phone. */
export interface RemoteJob {
  id: string;
  /** Empty for Continue Build. */
  prompt: string;
  /** The place that it is for; any place will do without one. */
  project_key?: string;
  project_name?: string;
  /** What was said in the phone's chat before. */
  notes?: string;
}

/** What the phone is told of this computer, with every poll. */
export interface ComputerState {
  engine: Engine;
  /** Roblox Studio can be built in. */
  studio: boolean;
  busy: boolean;
  place: { key: string; name: string } | null;
  projects: RemoteProject[];
  estimate: unknown;
  version: string;
  owner_free: boolean;
}

export interface RemoteProject {
  key: string;
  name: string;
  summary: string;
  updated: number;
}

/** Why a job has to wait, for the phone. */
export const WAIT = {
  engine: 'Switch the Vellumo app on your computer to Roblox to start.',
  studio: 'Open Roblox Studio on your computer to start.',
  busy: 'Your computer is finishing another Build. Yours is next.',
  signedOut: 'Sign in again on the Vellumo app on your computer.',
  place: (name = '') => `Open “${name || 'your game'}” in Roblox Studio on your computer to start.`,
};

/** Null when the job can start. `webGame`: an open one stands in front of the Roblox game. */
export function waitReason(job: RemoteJob, state: ComputerState, webGame: boolean): string | null {
  if (state.engine !== 'roblox' || webGame) return WAIT.engine;
  if (!state.studio) return WAIT.studio;
  if (state.busy) return WAIT.busy;
  const fits = !job.project_key || job.project_key === state.place?.key;
  return fits ? null : WAIT.place(job.project_name);
}

/** The jobs of a poll's reply, without what is none. */
export function jobsFrom(list: unknown): RemoteJob[] {
  if (!Array.isArray(list)) return [];
  return list.flatMap((entry): RemoteJob[] => {
    if (!isRecord(entry) || typeof entry.id !== 'string') return [];
    const text = (value: unknown) => (typeof value === 'string' && value ? value : undefined);
    return [
      {
        id: entry.id,
        prompt: text(entry.prompt) ?? '',
        project_key: text(entry.project_key),
        project_name: text(entry.project_name),
        notes: text(entry.notes),
      },
    ];
  });
}
