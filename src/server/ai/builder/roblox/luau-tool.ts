import type { FunctionTool } from '../../completion';
import { type Call, call } from '../work';

/** Releases of Roblox Studio name the tool that runs Luau, and its argument, differently. */
const LUAU_TOOL = /^(?:execute|run)_?(?:luau|lua|code|script)$/i;
const CODE = /^(?:code|command|source|script|luau|lua)$/i;

export function luauRunner(tools: FunctionTool[]): ((code: string) => Call) | null {
  const tool = tools.find((each) => LUAU_TOOL.test(each.function.name))?.function;
  if (!tool) return null;
  const properties = tool.parameters?.properties ?? {};
  const names = Object.keys(properties);
  const key = names.find((name) => CODE.test(name)) ?? names[0] ?? 'code';
  const editor = names.filter((name) => properties[name]?.enum?.includes('Edit'));
  return (code) =>
    call(tool.name, { ...Object.fromEntries(editor.map((name) => [name, 'Edit'])), [key]: code });
}
