import { messageOf } from '../../../common/message-of';
import { resultText, type StudioReadiness } from '../tool-connection';
import { buildLuauArgs, pickLuauTool } from './luau-tool';
import { STATE_TOOL } from './playtest';
import type { StudioConnection } from './studio-connection';

const PING_LUAU = 'return "Vellumo ping"';

type Answer = Pick<StudioReadiness, 'reason' | 'text'>;

/** Finds out with the cheapest call that this Studio offers whether it can take a Build. */
export async function askReadiness(studio: StudioConnection, timeoutMs: number): Promise<Answer> {
  if (!studio.connected) return { reason: 'not-connected', text: '' };
  try {
    return await ask(studio, timeoutMs);
  } catch (error) {
    return { reason: studio.connected ? 'error' : 'not-connected', text: messageOf(error) };
  }
}

async function ask(studio: StudioConnection, timeoutMs: number): Promise<Answer> {
  if (studio.wantsStudioId) {
    const window = await studio.refreshStudioId(timeoutMs);
    // Without a list of windows, the ping decides.
    if (!window && !studio.listFailed) {
      return { reason: 'no-studio', text: 'No Roblox Studio window is connected.' };
    }
  }
  const state = studio.tool(STATE_TOOL);
  const tool = state ?? pickLuauTool(studio.tools);
  if (!tool) return { reason: 'ok', text: 'no ping tool' };
  const args = state ? {} : buildLuauArgs(tool, PING_LUAU);
  const result = await studio.callTool(tool.name, args, timeoutMs);
  const text = resultText(result);
  if (result.isError) return { reason: /play/i.test(text) ? 'playing' : 'error', text };
  return { reason: state && isPlaying(text) ? 'playing' : 'ok', text };
}

/** A playtest has data models for its client and its server, and none to edit. */
function isPlaying(text: string): boolean {
  return !/edit/i.test(text) && /\b(client|server)\b/i.test(text);
}
