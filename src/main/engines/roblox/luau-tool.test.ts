import { expect, test } from 'vitest';
import { buildLuauArgs, pickLuauTool } from './luau-tool';

const named = (...names: string[]) => names.map((name) => ({ name, inputSchema: {} }));

test.each([
  [['exec_lua', 'run_code', 'execute_luau'], 'execute_luau'],
  [['get_console_output', 'Studio_RunLuauText'], 'Studio_RunLuauText'],
  [['run_code_in_playtest', 'insert_model'], undefined],
])('of %j, %s runs Luau', (names, name) => {
  expect(pickLuauTool(named(...names))?.name).toBe(name);
});

const text = { type: 'string' };
test.each([
  [{ datamodel_type: text, code: text }, [], { datamodel_type: 'Edit', code: 'x' }],
  [
    { target: { enum: ['Edit', 'Client'] }, note: text, body: text },
    ['body'],
    { target: 'Edit', body: 'x' },
  ],
  [{ limit: { type: 'number' }, chunk: text }, [], { chunk: 'x' }],
  [undefined, undefined, { code: 'x' }],
])('a script runs in the editor: %j', (properties, required, args) => {
  expect(buildLuauArgs({ name: 'run', inputSchema: { properties, required } }, 'x')).toEqual(args);
});
