import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { setTimeout as wait } from 'node:timers/promises';
import { Client } from '@modelcontextprotocol/sdk/client/index.js';
import { StdioClientTransport } from '@modelcontextprotocol/sdk/client/stdio.js';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { isAlive } from '../helpers/processes';
import { FIRST_WINDOW } from './control';
import { type Studio, startStudio } from './studio';

let studio: Studio;
let clients: Client[] = [];
beforeAll(async () => {
  studio = await startStudio();
});
afterEach(async () => {
  studio.control({});
  await Promise.all(clients.map((client) => client.close()));
  clients = [];
});
afterAll(() => studio.close());

async function connect() {
  const client = new Client({ name: 'test', version: '1' });
  clients.push(client);
  const transport = new StdioClientTransport({ command: studio.exe });
  await client.connect(transport);
  const call = async (name: string, args: Record<string, unknown> = {}) => {
    const ids = { studio_id: FIRST_WINDOW.id, datamodel_type: 'Edit', capture_id: 'one' };
    const { content, isError } = await client.callTool({ name, arguments: { ...ids, ...args } });
    const [first] = content as { type: string; text?: string; data?: string }[];
    return { isError, ...first! };
  };
  return { client, call, pid: transport.pid! };
}

test('the place and its Output outlive the program that reaches them', async () => {
  const first = await connect();
  const code = 'Instance.new("Part", workspace).Name = "Tower" print("built") return 1, true';
  expect(await first.call('execute_luau', { code })).toMatchObject({ text: 'built\n1\ntrue' });
  expect(await first.call('execute_luau', { code: 'workspace.Towr:Destroy()' })).toEqual({
    isError: true,
    type: 'text',
    text: 'execute_luau:1: Towr is not a valid member of Workspace "Workspace"',
  });
  process.kill(first.pid, 'SIGKILL');

  const second = await connect();
  expect(await studio.describe('Workspace.Tower')).toEqual({ name: 'Tower', className: 'Part' });
  const { logs } = JSON.parse((await second.call('get_console_output')).text!);
  expect(logs).toEqual([
    { level: 'output', message: 'built' },
    { level: 'error', message: expect.stringContaining('Towr') },
  ]);
});

test('Studio wants ids, and each of its windows has a place of its own', async () => {
  const { client, call } = await connect();
  await client.listTools();
  const windows = [
    { id: 'a', name: 'Old' },
    { id: 'b', name: 'New', active: true },
  ];
  studio.control({ windows });
  expect(JSON.parse((await call('list_roblox_studios')).text!)).toEqual({ studios: windows });
  const tool = (await client.listTools()).tools.find(({ name }) => name === 'screen_capture')!;
  expect(tool.inputSchema.required).toEqual(['capture_id', 'studio_id']);

  const code = 'Instance.new("Part", workspace)';
  expect((await call('execute_luau', { code, studio_id: '' })).text).toMatch(
    'Missing required argument: studio_id',
  );
  const args = { code, studio_id: 'a', datamodel_type: 'Edit' };
  expect(await call('execute_luau', args)).toMatchObject({ isError: false });
  expect(await studio.window('a').describe('Workspace.Part')).not.toBeNull();
  expect(await studio.window('b').describe('Workspace.Part')).toBeNull();
  expect(studio.log().at(-1)).toMatchObject({ did: 'call', tool: 'execute_luau', args });

  studio.control({ windows: [] });
  expect((await call('get_studio_state')).text).toBe('Unknown studio_id: studio-1');
});

test('it can playtest, leave tools out, keep silent and end', async () => {
  const { client, call, pid } = await connect();
  expect((await call('get_studio_state')).text).toMatch('Edit');
  studio.control({ playing: true, without: ['screen_capture'] });
  expect((await call('get_studio_state')).text).toMatch(/Mode: Play\n.*Client, Server/);
  const code = 'return game:GetService("RunService"):IsRunning()';
  expect((await call('execute_luau', { code })).text).toMatch('no data model Edit now');
  expect((await call('execute_luau', { code, datamodel_type: 'Server' })).text).toBe('true');
  await expect(call('screen_capture')).rejects.toThrow('Unknown tool');

  studio.control({ silent: true });
  await expect(client.listTools(undefined, { timeout: 100 })).rejects.toThrow('timed out');
  studio.control({ exits: true });
  await expect(client.listTools()).rejects.toThrow('closed');
  await expect(connect()).rejects.toThrow('closed');
  expect(isAlive(pid)).toBe(false);
});

test('its playtest runs the scripts, and leaves the place as it was', async () => {
  const { call } = await connect();
  await studio.run(`
    local script = Instance.new("Script")
    script.Source = 'workspace:SetAttribute("Steps", 0) while task.wait(1) do workspace:SetAttribute("Steps", workspace:GetAttribute("Steps") + 1) end'
    script.Parent = game.ServerScriptService`);
  const steps = (datamodel_type: string) =>
    call('execute_luau', {
      datamodel_type,
      code: 'task.wait(4.1) return workspace:GetAttribute("Steps"), #game.Players:GetPlayers()',
    });
  expect(await steps('Server')).toMatchObject({ isError: true });
  expect(await call('start_stop_play', { is_start: true })).toMatchObject({ isError: false });
  expect((await call('get_studio_state')).text).toMatch('Client, Server');
  expect((await steps('Server')).text).toBe('4\n1');
  expect(await steps('Edit')).toMatchObject({ isError: true });
  await call('start_stop_play', { is_start: false });
  expect((await steps('Edit')).text).toBe('nil\n0');
  expect(await call('start_stop_play', { is_start: false })).toMatchObject({ isError: true });
});

test('a tool plays the place as a player would, and nothing of it stays', async () => {
  const { call } = await connect();
  await call('execute_luau', {
    code: `
      local gui = Instance.new("ScreenGui", game.StarterGui)
      gui.Name = "Shop"
      Instance.new("TextButton", gui).Name = "Buy"
      local client = Instance.new("LocalScript", gui)
      client.Source = [[script.Parent.Buy.Activated:Connect(function() print("bought") end)]]
      Instance.new("Script", game.ServerScriptService).Source = "task.wait(1) workspace.Gone:Destroy()"`,
  });
  expect((await call('start_stop_play', { is_start: true })).text).toMatch('started');
  const client = { datamodel_type: 'Client' };
  await call('character_navigation', { ...client, x: 20, y: 0, z: 5 });
  const where =
    'local at = game.Players.LocalPlayer.Character:GetPivot().Position return at.X > 19';
  expect((await call('execute_luau', { ...client, code: where })).text).toBe('true');
  await call('user_mouse_input', {
    ...client,
    actions: [{ action: 'mouseButtonClick', instance_path: 'LocalPlayer.PlayerGui.Shop.Buy' }],
  });
  const { logs } = JSON.parse((await call('get_console_output')).text!);
  expect(logs.slice(-2)).toEqual([
    { level: 'error', message: expect.stringContaining('Gone is not a valid member') },
    { level: 'output', message: 'bought' },
  ]);
  await call('start_stop_play', { is_start: false });
  expect((await call('get_studio_state')).text).toMatch('Edit');
  expect((await studio.describe('Players'))!.children).toBeUndefined();
});

test('its tools read and edit scripts, and refuse what they would not find', async () => {
  const { call } = await connect();
  const file_path = 'game.ServerScriptService.Coins';
  const edit = (...edits: [string, string][]) =>
    call('multi_edit', {
      file_path,
      edits: edits.map(([old_string, new_string]) => ({ old_string, new_string })),
    });
  expect((await edit(['', 'local coins = 0\nprint(coins)'])).text).toBe(`Made ${file_path}`);
  expect(await edit(['coins = 0', 'coins = 5'], ['gems', 'rubies'])).toMatchObject({
    isError: true,
    text: 'old_string was not found: gems',
  });
  const read = () => call('script_read', { target_file: file_path });
  expect((await read()).text).toBe('local coins = 0\nprint(coins)');
  await edit(['coins = 0', 'coins = 5']);
  expect((await call('script_grep', { query: '= 5' })).text).toBe(
    `${file_path}:1: local coins = 5`,
  );
  expect((await call('script_search', { keywords: 'coin' })).text).toBe(file_path);
  const found = await call('search_game_tree', { instance_type: 'Script', keywords: 'coins' });
  expect(JSON.parse(found.text!)).toEqual([{ path: file_path, className: 'Script' }]);
});

test('a picture shows what stands before the camera', async () => {
  const { call } = await connect();
  const before = await call('screen_capture');
  expect(before).toMatchObject({ type: 'image', mimeType: 'image/png' });
  expect(Buffer.from(before.data!, 'base64').subarray(1, 4).toString()).toBe('PNG');
  await studio.run(`
    local part = Instance.new("Part")
    part.Size, part.Position = Vector3.new(8, 8, 8), Vector3.new(0, 5, 0)
    part.Parent = workspace`);
  expect((await call('screen_capture')).data).not.toBe(before.data);
});

test('it stays when its input ends, but not when Studio closes', async () => {
  const other = await startStudio();
  other.control({ ignoresEnd: true });
  const program = spawn(other.exe, { stdio: ['pipe', 'ignore', 'inherit'] });
  const ended = once(program, 'exit');
  await expect.poll(other.log).toHaveLength(1);
  program.stdin.end();
  await wait(300);
  expect(program.exitCode).toBeNull();
  await other.close();
  await ended;
});
