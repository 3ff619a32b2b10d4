/*
 * Wraps a tool connection in the model kit and supplies what the kit needs from the application:
 * the account's calls, the game's sandbox, the Blender program and a place for its output.
 * Evidence goes to the log, and finished previews go to the window.
 */
import { join } from 'node:path';
import type { Send } from '../common/bridge';
import type { BuildSession } from './ai';
import type { Account, Settings } from './app';
import { type AiJobServices, imageDataUrl, type OpenGame } from './build';
import { createKitConnection, kitBlenderExe } from './kit';

interface ModelKitServices {
  account: Account;
  settings: Pick<Settings, 'load'>;
  game: Pick<OpenGame, 'godotSandbox'>;
  /** The conversation about the engine's game. */
  session: BuildSession;
  userData: string;
  send: Send;
  log(line: string): void;
}

/** Puts the model kit around the tools of a Godot game. */
export function modelKit(services: ModelKitServices): NonNullable<AiJobServices['addModelKit']> {
  const { account, settings, game, session, userData, send, log } = services;
  // The sandbox and the Blender path are read for each connection, so a changed setting counts
  // from the next one.
  return (conn, token) =>
    createKitConnection(conn, {
      token,
      api: account.call,
      sandbox: game.godotSandbox(),
      blenderExe: kitBlenderExe(settings.load().blenderExe),
      outputRoot: process.env.VELLUMO_RENDER_OUTPUT || join(userData, 'kit-models'),
      stateOwner: session,
      onEvidence: (evidence) => log(`[kit] ${JSON.stringify(evidence)}`),
      // A picture that cannot be read rejects here; showPreview catches that, and the model stays
      // valid.
      onPreview: async ({ previews, geometry, quality_status: quality }) => {
        send('kit-preview', {
          front: await imageDataUrl(previews.front),
          back: await imageDataUrl(previews.back),
          geometry: geometry.evaluated,
          quality,
        });
      },
    });
}
