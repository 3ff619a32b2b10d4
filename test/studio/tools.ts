import type { CallToolResult, Tool } from '@modelcontextprotocol/sdk/types.js';
import { FIRST_WINDOW, type StudioControl, type StudioWindow } from './control';
import { drawView } from './picture';
import type { Place } from './place';
import { placeIn } from './place-client';
import { STUDIO_TOOLS } from './tool-list';

type Args = Record<string, unknown>;
type Run = (
  place: Place,
  args: Args,
  control: StudioControl,
) => Promise<CallToolResult> | CallToolResult;

const text = (value: string, isError = false): CallToolResult => ({
  content: [{ type: 'text', text: value }],
  isError,
});

/** A tool that reads or edits the place by itself. */
const inPlace =
  (name: string): Run =>
  async (place, args) => {
    const { text: answer, error } = await place.tool(name, args);
    return text(error ?? answer!, error !== undefined);
  };

const RUNS: Record<string, Run> = {
  list_roblox_studios: (_place, _args, control) =>
    text(JSON.stringify({ studios: windowsOf(control) })),
  get_studio_state: async (place, _args, { playing }) =>
    text(stateText(playing || (await place.playing()))),
  start_stop_play: async (place, { is_start }) => {
    const changed = await place.playtest(is_start === true);
    return text(
      `The playtest ${changed ? 'was' : 'is already'} ${is_start ? 'started' : 'stopped'}.`,
      !changed,
    );
  },
  execute_luau: async (place, { code }, { playing, failAfter }) => {
    const { printed, values, error } = await place.run(String(code), { playing, failAfter });
    return text([...printed, ...(error ? [error] : values!)].join('\n'), error !== undefined);
  },
  get_console_output: async (place) => text(await place.output()),
  screen_capture: async (place) => {
    const data = drawView(await place.view()).toString('base64');
    return { content: [{ type: 'image', data, mimeType: 'image/png' }] };
  },
  script_read: inPlace('script_read'),
  script_search: inPlace('script_search'),
  script_grep: inPlace('script_grep'),
  multi_edit: inPlace('multi_edit'),
  search_game_tree: inPlace('search_game_tree'),
  inspect_instance: inPlace('inspect_instance'),
  insert_asset: inPlace('insert_asset'),
};

const stateText = (playing = false) =>
  [
    `- Current Studio Mode: ${playing ? 'Play' : 'Edit'}`,
    `- Available DataModels: ${playing ? 'Client, Server' : 'Edit'}`,
    `- Focused DataModel in the viewport: ${playing ? 'Client' : 'Edit'}`,
  ].join('\n');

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
  const models = (properties.datamodel_type as { enum: string[] } | undefined)?.enum;
  const model = models && (args.datamodel_type as string);
  if (model && !models.includes(model)) return text(`Unknown datamodel_type: ${model}`, true);
  const needsWindow = required.includes('studio_id');
  const window = windowsOf(control).find(({ id }) => id === args.studio_id);
  if (needsWindow && !window) return text(`Unknown studio_id: ${args.studio_id}`, true);
  const run = RUNS[name];
  if (!run) return text('Sign in to Roblox to use this tool.', true);
  const place = placeIn(folder, window?.id ?? '');
  try {
    if (model && (model === 'Edit') === (await place.playing())) {
      return text(`The ${model} data model is not there now.`, true);
    }
    return await run(place, args, control);
  } catch (error) {
    return text(`No Roblox Studio is connected. (${(error as Error).message})`, true);
  }
}
