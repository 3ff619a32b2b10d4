import type { CallToolResult, Tool } from '@modelcontextprotocol/sdk/types.js';
import { FIRST_WINDOW, type StudioControl, type StudioWindow } from './control';
import { drawView } from './picture';
import type { Place } from './place';
import { placeIn } from './place-client';

type Args = Record<string, unknown>;

interface StudioTool {
  description: string;
  properties?: Tool['inputSchema']['properties'];
  required?: string[];
  /** It answers without any window. */
  needsNoWindow?: boolean;
  run(place: Place, args: Args, control: StudioControl): Promise<CallToolResult> | CallToolResult;
}

const text = (value: string, isError = false): CallToolResult => ({
  content: [{ type: 'text', text: value }],
  isError,
});

const tools: Record<string, StudioTool> = {
  list_roblox_studios: {
    description: 'Lists the open Roblox Studio windows.',
    needsNoWindow: true,
    run: (_place, _args, control) => text(JSON.stringify({ studios: windowsOf(control) })),
  },
  get_studio_state: {
    description: 'Tells whether the place is being edited or playtested.',
    run: (_place, _args, { playing }) =>
      text(
        JSON.stringify(
          playing
            ? { mode: 'Play', dataModels: ['Client', 'Server'] }
            : { mode: 'Edit', dataModels: ['Edit'] },
        ),
      ),
  },
  execute_luau: {
    description: 'Runs Luau in the open place. Answers what it printed and returned.',
    properties: { code: { type: 'string', description: 'The Luau to run.' } },
    required: ['code'],
    run: async (place, { code }, { playing, failAfter }) => {
      if (typeof code !== 'string') return text('code must be a text', true);
      const { printed, values, error } = await place.run(code, { playing, failAfter });
      return text([...printed, ...(error ? [error] : values!)].join('\n'), error !== undefined);
    },
  },
  get_console_output: {
    description: "Reads Studio's Output.",
    run: async (place) => text(await place.output()),
  },
  screen_capture: {
    description: 'Takes a picture of what the camera of the place sees.',
    run: async (place) => {
      const data = drawView(await place.view()).toString('base64');
      return { content: [{ type: 'image', data, mimeType: 'image/png' }] };
    },
  },
};

function windowsOf({ windows }: StudioControl): StudioWindow[] {
  return windows ?? [FIRST_WINDOW];
}

/** What newer releases of Studio ask for with every call. */
function idsOf(name: string, control: StudioControl): Tool['inputSchema']['properties'] {
  if (!control.asksForIds || tools[name]!.needsNoWindow) return {};
  return {
    studio_id: { type: 'string', description: 'The id of the Studio window.' },
    ...(name === 'screen_capture' && {
      capture_id: { type: 'string', description: 'A new id for this picture.' },
    }),
    ...(name === 'execute_luau' && {
      datamodel_type: { type: 'string', enum: ['Edit', 'Client', 'Server'] },
    }),
  };
}

export function listTools(control: StudioControl): Tool[] {
  return Object.entries(tools)
    .filter(([name]) => !control.without?.includes(name))
    .map(([name, { description, properties, required = [] }]) => {
      const ids = idsOf(name, control);
      return {
        name,
        description,
        inputSchema: {
          type: 'object',
          properties: { ...properties, ...ids },
          required: [...required, ...Object.keys(ids!)],
        },
      };
    });
}

/** Null when this Studio has no such tool. */
export async function callTool(
  folder: string,
  control: StudioControl,
  name: string,
  args: Args,
): Promise<CallToolResult | null> {
  const tool = control.without?.includes(name) ? undefined : tools[name];
  if (!tool) return null;

  const missing = Object.keys(idsOf(name, control)!).filter((id) => !args[id]);
  if (missing.length > 0) return text(`Missing required argument: ${missing.join(', ')}`, true);
  if (args.datamodel_type && args.datamodel_type !== 'Edit') {
    return text(`The ${args.datamodel_type} data model is there only in a playtest.`, true);
  }

  const windows = windowsOf(control);
  const window = args.studio_id
    ? windows.find(({ id }) => id === args.studio_id)
    : (windows.find(({ active }) => active) ?? windows[0]);
  if (!window && !tool.needsNoWindow) {
    return text(
      args.studio_id ? `Unknown studio_id: ${args.studio_id}` : 'No Roblox Studio is connected.',
      true,
    );
  }
  try {
    return await tool.run(placeIn(folder, window?.id ?? ''), args, control);
  } catch (error) {
    return text(`No Roblox Studio is connected. (${(error as Error).message})`, true);
  }
}
