import type { Send } from '../../common/bridge';
import { messageOf } from '../../common/message-of';
import { ensureKitOnDisk, type KitKind, kindFor, seedForPrompt } from '../content';
import type { EngineManager, FileSandbox } from '../engines';

/** What a Build found in the Godot folder, or made there. A Roblox place has none of it. */
export interface GodotProject {
  sandbox: FileSandbox | null;
  /** The files of the starter that was written for this request. */
  seeded: readonly string[] | null;
  starterId: string;
  /** The built-in player that a new game got. */
  player: KitKind | null;
}

export const NO_PROJECT: GodotProject = {
  sandbox: null,
  seeded: null,
  starterId: '',
  player: null,
};

export interface GodotProjectServices {
  engines: Pick<EngineManager, 'prepareGodotBuild' | 'sandbox'>;
  send: Send;
  log(line: string): void;
}

/** Makes sure that there is a project to build in, with its player whole. Raises what is against it. */
export async function prepareProject(
  services: GodotProjectServices,
  request: string,
): Promise<GodotProject> {
  const { engines, send, log } = services;
  const seed = seedForPrompt(request);
  const { seeded, error } = await engines.prepareGodotBuild(seed);
  if (error) throw new Error(error);
  if (seeded) send('status', 'Setting up a new Godot project…');

  const { sandbox } = engines;
  const { starterId } = seed;
  const player = seeded && kindFor(starterId, request);
  restorePlayer(sandbox, log, player);
  return { sandbox, seeded, starterId, player };
}

/** Puts the built-in player's locked files back; with a kind, a new game gets that player. */
export function restorePlayer(
  sandbox: FileSandbox | null,
  log: (line: string) => void,
  player?: KitKind | null,
): void {
  try {
    if (sandbox) ensureKitOnDisk(sandbox, player);
  } catch (error) {
    log(`kit restore failed: ${messageOf(error)}`);
  }
}
