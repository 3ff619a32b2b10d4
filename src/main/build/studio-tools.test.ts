import { expect, test } from 'vitest';
import { STUDIO_TOOLS } from '../../../test/studio/tool-list';
import { type ToolDescriptor, textResult } from '../engines';
import { StudioTools } from './studio-tools';

/** Studio with these tools; it notes what reaches it. */
function studio(tools: ToolDescriptor[]) {
  const asked: string[] = [];
  const conn = {
    connected: true,
    tools,
    callTool: async (name: string) => {
      asked.push(name);
      return textResult(`${name} answers`);
    },
  };
  return { asked, conn };
}

test('a Build gets what reads, edits and plays the place, and nothing that brings in or sends out', async () => {
  const { asked, conn } = studio(STUDIO_TOOLS as ToolDescriptor[]);
  const tools = new StudioTools().around(conn);
  expect(tools.tools.map(({ name }) => name).sort()).toEqual([
    'character_navigation',
    'execute_luau',
    'get_console_output',
    'get_studio_state',
    'inspect_instance',
    'multi_edit',
    'script_grep',
    'script_read',
    'script_search',
    'search_game_tree',
    'start_stop_play',
    'user_keyboard_input',
    'user_mouse_input',
  ]);
  for (const name of ['insert_asset', 'store_image', 'upload_image', 'subagent', 'no_such_tool']) {
    expect(await tools.callTool(name, {})).toMatchObject({
      isError: true,
      content: [{ text: expect.stringContaining(name) }],
    });
  }
  expect(asked).toEqual([]);
});

test('an older Studio keeps its own tool for Luau', () => {
  const { conn } = studio(['run_code', 'insert_model'].map((name) => ({ name, inputSchema: {} })));
  expect(new StudioTools().around(conn).tools).toMatchObject([{ name: 'run_code' }]);
});

test('only what changes the place itself counts as an edit', async () => {
  const { conn } = studio(STUDIO_TOOLS as ToolDescriptor[]);
  const tools = new StudioTools();
  const { callTool } = tools.around(conn);
  await callTool('start_stop_play', { is_start: true });
  await callTool('execute_luau', {
    datamodel_type: 'Server',
    code: 'workspace:ClearAllChildren()',
  });
  await callTool('script_read', { target_file: 'game.Main' });
  expect(tools.edits).toBe(0);
  await callTool('execute_luau', { datamodel_type: 'Edit', code: 'workspace.Coin:Destroy()' });
  await callTool('multi_edit', { file_path: 'game.Main', edits: [], datamodel_type: 'Edit' });
  expect(tools.edits).toBe(2);
});

test('the AI reads what was written since its playtest began', async () => {
  const { conn } = studio(STUDIO_TOOLS as ToolDescriptor[]);
  let output = ['Old:1: attempt to index nil'];
  const { callTool } = new StudioTools().around({
    ...conn,
    callTool: async () =>
      textResult(JSON.stringify({ logs: output.map((message) => ({ message })) })),
  });
  const read = async () => JSON.stringify(await callTool('get_console_output', {}));
  expect(await read()).toContain('Old:1');
  await callTool('start_stop_play', { is_start: true });
  output = [...output, 'New:2: attempt to call nil'];
  expect(await read()).toMatch(/began:[^O]*New:2/);
});
