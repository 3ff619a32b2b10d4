import { messageOf } from '../../../common/message-of';
import type { PropInfo, PropReply } from '../../../common/props';
import { buildLuauArgs, pickLuauTool, resultText, type ToolConnection } from '../../engines';
import { buildPropLuau, PROPS, type Prop } from './catalogue';

export const NOT_CONNECTED = 'Connect to Roblox Studio first, then click a prop.';

export function getProp(id: string): Prop | undefined {
  return PROPS.find((prop) => prop.id === id);
}

export function svgIcon({ icon }: Prop): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64" width="48" height="48" aria-hidden="true">${icon}</svg>`;
}

export function listProps(): PropInfo[] {
  return PROPS.map((prop) => ({
    id: prop.id,
    label: prop.label,
    cat: prop.cat,
    svg: svgIcon(prop),
  }));
}

/** Builds a prop in the open place of Studio, in one run. */
export async function insertProp(conn: ToolConnection | null, id: string): Promise<PropReply> {
  const prop = getProp(id);
  if (!prop) return { ok: false, code: 'unknown', text: 'Unknown prop.' };
  if (!conn?.connected) return { ok: false, code: 'not_connected', text: NOT_CONNECTED };
  const tool = pickLuauTool(conn.tools);
  if (!tool) {
    return {
      ok: false,
      code: 'no_tool',
      text: 'Studio has no Luau tool, so I could not add the prop.',
    };
  }
  const { label } = prop;
  let text: string;
  try {
    const args = buildLuauArgs(tool, buildPropLuau(prop));
    text = resultText(await conn.callTool(tool.name, args));
  } catch (error) {
    if (!conn.connected) return { ok: false, code: 'not_connected', text: NOT_CONNECTED };
    return { ok: false, code: 'error', text: `Could not add the ${label}: ${messageOf(error)}` };
  }
  if (!text.includes('BVL_PROP_OK')) {
    const problem = text.slice(0, 300);
    return { ok: false, code: 'error', text: `Studio could not add the ${label}: ${problem}` };
  }
  const where = text.includes('where=camera')
    ? 'in front of your camera'
    : 'in the middle of the map';
  return { ok: true, text: `Added a ${label} ${where}! (Ctrl+Z in Studio to undo.)` };
}
