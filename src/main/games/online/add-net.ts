import { type AddNetReply, wantsOnline } from '../../../common/games/online-play';
import { messageOf } from '../../../common/message-of';
import type { OpenGame } from '../../build';
import { hasProject } from '../../engines';
import { hasNet, installNet, NET_SCRIPT, renewNet } from './net-addon';
import { NET_PROMPT } from './net-prompt';

interface AddNetServices {
  game: Pick<OpenGame, 'curEngine' | 'godotSandbox' | 'webGame'>;
  serverUrl: string;
  log(line: string): void;
}

/** Gives the open game the online-play add-on. */
export function addNet(services: AddNetServices): AddNetReply {
  const { game, serverUrl, log } = services;
  // The game behind an open web game is another one.
  if (game.webGame() || game.curEngine() !== 'godot') {
    return { ok: false, text: 'Online play helpers are for Godot games.' };
  }
  const folder = game.godotSandbox();
  if (!folder) return { ok: false, text: 'Open or start a Godot game first.' };
  try {
    const installed = installNet(folder, { api: serverUrl });
    if (!installed.ok) return { ok: false, text: installed.error };
  } catch (error) {
    return { ok: false, text: messageOf(error) };
  }
  log(`Online play helper (Net) added to the project: res://${NET_SCRIPT}`);
  return {
    ok: true,
    text: 'Online play is ready to build! Ask the AI for things like "make it a 4-player online Bomberman".',
  };
}

/** The AI's rules for a game that is played online; a wish for one brings the add-on first. */
export function onlineRules(services: AddNetServices, prompt: string): string {
  const { game } = services;
  const folder = game.curEngine() === 'godot' && !game.webGame() ? game.godotSandbox() : null;
  if (!folder) return '';
  const { root } = folder;
  renewNet(folder, services.serverUrl);
  if (!hasNet(root) && hasProject(root) && wantsOnline(prompt)) addNet(services);
  return hasNet(root) ? NET_PROMPT : '';
}
