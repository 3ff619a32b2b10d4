import type { Send } from '../../common/bridge';
import { messageOf } from '../../common/message-of';
import {
  ensureKitOnDisk,
  type KitKind,
  kindFor,
  plainStarter,
  saysView,
  seedForPrompt,
} from '../content';
import { type EngineManager, type FileSandbox, gameTexts } from '../engines';

/** What a Build found in the Godot folder, or made there. A Roblox place has none of it. */
export interface GodotProject {
  sandbox: FileSandbox | null;
  /** The files of the starter that this request is the first for. */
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
  const left =
    request && engines.sandbox ? leftStarter(engines.sandbox, seed.starterId, request) : null;
  const { seeded: written, error } = await engines.prepareGodotBuild(seed);
  if (error) throw new Error(error);
  if (written) send('status', 'Setting up a new Godot project…');

  const { sandbox } = engines;
  const seeded = written ?? left?.files ?? null;
  const starterId = written ? seed.starterId : (left?.id ?? seed.starterId);
  const player = seeded && kindFor(starterId, request);
  restorePlayer(sandbox, log, player);
  return { sandbox, seeded, starterId, player };
}

/**
 * The starter that an earlier Build wrote and then made nothing of, such as one without credits: this
 * request is the first after all. A starter of the other kind goes, so that the right one comes; one that
 * the player has picked only for a plain "3D" or "2D".
 */
function leftStarter(
  sandbox: FileSandbox,
  wantedId: string,
  request: string,
): ReturnType<typeof plainStarter> {
  const starter = plainStarter(gameTexts(sandbox.root).files);
  if (!starter || starter.id === wantedId) return starter;
  if (starter.isPicked && !saysView(request)) return starter;
  for (const path of starter.files) sandbox.delete_file({ path });
  return null;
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
