import type { CallToolResult, Tool } from '@modelcontextprotocol/sdk/types.js';
import { FIRST_WINDOW, type StudioControl, type StudioWindow } from './control';
import { drawView } from './picture';
import type { Place } from './place';
import { placeIn } from './place-client';
import { STUDIO_TOOLS } from './tool-list';

type Args = Record<string, unknown>;

const text = (value: string, isError = false): CallToolResult => ({
  content: [{ type: 'text', text: value }],
  isError,
});

interface Call {
  place: Place;
  args: Args;
  control: StudioControl;
  playing: boolean;
}
type Run = (call: Call) => Promise<CallToolResult> | CallToolResult;

/** A tool that reads or changes the place by itself. */
const inPlace =
  (name: string): Run =>
  async ({ place, args }) => {
    const { text: answer, error } = await place.tool(name, args);
    return text(error ?? answer!, error !== undefined);
  };

const RUNS: Record<string, Run> = {
  list_roblox_studios: ({ control }) => text(JSON.stringify({ studios: windowsOf(control) })),
  get_studio_state: ({ playing }) =>
    text(
      [
        `- Current Studio Mode: ${playing ? 'Play' : 'Edit'}`,
        `- Available DataModels: ${modelsOf(playing).join(', ')}`,
        `- Focused DataModel in the viewport: ${modelsOf(playing)[0]}`,
      ].join('\n'),
    ),
  execute_luau: async ({ place, args, control: { failAfter } }) => {
    const client = args.datamodel_type === 'Client';
    const { printed, values, error } = await place.run(String(args.code), { failAfter, client });
    return text([...printed, ...(error ? [error] : values!)].join('\n'), error !== undefined);
  },
  start_stop_play: async ({ place, args }) => {
    const changed = await place.playtest(args.is_start === true);
    const state = `${changed ? 'was' : 'is already'} ${args.is_start ? 'started' : 'stopped'}`;
    return text(`The playtest ${state}.`, !changed);
  },
  get_console_output: async ({ place }) => text(await place.output()),
  screen_capture: async ({ place, args }) => {
    const from = args.camera_position as number[] | undefined;
    const to = args.look_at_position as number[] | undefined;
    const data = drawView(await (from && to ? place.view(from, to) : place.view())).toString(
      'base64',
    );
    return { content: [{ type: 'image', data, mimeType: 'image/png' }] };
  },
};
for (const name of [
  'script_read',
  'script_search',
  'script_grep',
  'multi_edit',
  'search_game_tree',
  'inspect_instance',
  'insert_asset',
  'character_navigation',
  'user_keyboard_input',
  'user_mouse_input',
]) {
  RUNS[name] = inPlace(name);
}

const modelsOf = (playing: boolean) => (playing ? ['Client', 'Server'] : ['Edit']);

function windowsOf({ windows }: StudioControl): StudioWindow[] {
  return windows ?? [FIRST_WINDOW];
}

export function listTools(control: StudioControl): Tool[] {
  return STUDIO_TOOLS.filter(({ name }) => !control.without?.includes(name));
}

/** Null when this Studio has no such tool. */
export async function callTool(
  folder: string,
  control: StudioControl,
  name: string,
  args: Args,
): Promise<CallToolResult | null> {
  const tool = listTools(control).find((tool) => tool.name === name);
  if (!tool) return null;

  const { properties = {}, required = [] } = tool.inputSchema;
  const missing = required.filter((id) => args[id] === undefined || args[id] === '');
  if (missing.length > 0) return text(`Missing required argument: ${missing.join(', ')}`, true);
  const needsWindow = required.includes('studio_id');
  const window = windowsOf(control).find(({ id }) => id === args.studio_id);
  if (needsWindow && !window) return text(`Unknown studio_id: ${args.studio_id}`, true);
  const run = RUNS[name];
  if (!run) return text('Sign in to Roblox to use this tool.', true);
  try {
    const place = placeIn(folder, window?.id ?? '');
    const playing = window ? await place.playing() : false;
    const model = properties.datamodel_type && (args.datamodel_type as string);
    if (model && !modelsOf(playing).includes(model)) {
      const there = modelsOf(playing).join(' and ');
      return text(`There is no data model ${model} now, only ${there}.`, true);
    }
    return await run({ place, args, control, playing });
  } catch (error) {
    return text(`No Roblox Studio is connected. (${(error as Error).message})`, true);
  }
}
