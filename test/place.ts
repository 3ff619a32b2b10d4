import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { LuauState } from 'luau-web';
import { type ToolConnection, textResult } from '../src/main/engines/tool-connection';

/** A small Roblox place whose one tool runs Luau in the real interpreter. */
export interface Place extends ToolConnection {
  connected: boolean;
  /** Runs a script and answers what it returns; an error is raised. */
  run(code: string): Promise<unknown>;
}

/** Destroying an interpreter breaks the next one, so each stays until the process ends. */
export async function openPlace(): Promise<Place> {
  const state = await LuauState.createAsync();
  const run = async (code: string) => (await state.loadstring(code, 'script', true)())[0];
  await run(readFileSync(join(import.meta.dirname, 'place.luau'), 'utf8'));
  return {
    connected: true,
    tools: [
      {
        name: 'execute_luau',
        inputSchema: { type: 'object', properties: { code: { type: 'string' } } },
      },
    ],
    run,
    async callTool(_name, args) {
      try {
        return textResult(String(await run(String(args?.code))));
      } catch (error) {
        return textResult((error as Error).message, true);
      }
    },
  };
}
