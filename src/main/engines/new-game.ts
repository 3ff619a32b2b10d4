import { readFileSync } from 'node:fs';
import { NEW_PLACE_FIRST, type NewGameReply } from '../../common/games/new-game';
import { messageOf } from '../../common/message-of';
import type { Engine } from '../../common/settings';
import { appFile } from '../app-files';
import { buildLuauArgs, pickLuauTool } from './roblox/luau-tool';
import { resultText, type ToolConnection } from './tool-connection';

const NOT_CONNECTED: NewGameReply = {
  ok: false,
  code: 'not_connected',
  text: 'Open Roblox Studio with a separate new Baseplate and connect it to Vellumo, then press New project again. Your existing place has not been changed.',
};

/**
 * New project in Roblox never clears a place: the player opens a blank one. From the first press until
 * a blank one was seen, the connected place may be the old game, and nothing is built in it.
 */
export class NewPlaceGate {
  private pending = false;

  /** Why nothing may be built now; null when it may. */
  refusal(engine: Engine): { ok: false; code: 'new_place_required'; text: string } | null {
    if (!this.pending || engine !== 'roblox') return null;
    return {
      ok: false,
      code: 'new_place_required',
      text: NEW_PLACE_FIRST,
    };
  }

  async check(conn: ToolConnection | null): Promise<NewGameReply> {
    this.pending = true;
    const looks: NewGameReply[] = [];
    const suits = async () => {
      const reply = await newRobloxGame(conn);
      looks.push(reply);
      return reply.ok;
    };
    // The old place may still be open beside the new one.
    const found = await (conn?.connected && conn.findWindow ? conn.findWindow(suits) : suits());
    if (found) this.pending = false;
    return found ? looks.at(-1)! : looks[0]!;
  }
}

/** Whether the connected place is blank and was never published. Reads it and changes nothing. */
export async function newRobloxGame(conn: ToolConnection | null): Promise<NewGameReply> {
  if (!conn?.connected) return NOT_CONNECTED;
  const tool = pickLuauTool(conn.tools);
  if (!tool) {
    return {
      ok: false,
      code: 'no_tool',
      text: 'Studio has no inspection tool. Nothing was changed. Connect your new Baseplate and try again.',
    };
  }
  let answer: string;
  try {
    const script = readFileSync(appFile('resources', 'luau', 'new-place-check.luau'), 'utf8');
    answer = resultText(await conn.callTool(tool.name, buildLuauArgs(tool, script)));
  } catch (error) {
    // The connection has noticed a drop before the error comes here.
    if (!conn.connected) return NOT_CONNECTED;
    return {
      ok: false,
      code: 'error',
      text: `Could not check the new place. Nothing was changed. ${messageOf(error)}`,
    };
  }
  if (answer.trim() !== 'BVL_NEW_PLACE_READY') {
    return {
      ok: false,
      code: 'new_place_required',
      text: 'Your current Studio place was left untouched. Save it in Studio, choose File > New and open a separate Baseplate. Connect that new place, then press New project again. Builds are paused until the new place is checked.',
    };
  }
  return {
    ok: true,
    text: 'Using the blank, unpublished place connected to Studio. Save it under a new name before building. Your previous place was not cleared.',
  };
}
