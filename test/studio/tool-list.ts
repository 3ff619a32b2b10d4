import type { Tool } from '@modelcontextprotocol/sdk/types.js';

type Property = NonNullable<Tool['inputSchema']['properties']>[string];

const text = { type: 'string' };
const number = { type: 'number' };
const whole = { type: 'integer' };
const yesNo = { type: 'boolean' };
const point = { type: 'array', items: number };
const oneOf = (choices: string) => ({ type: 'string', enum: choices.split(' ') });
const listOf = (items: Property) => ({ type: 'array', items });
const record = (properties: Record<string, Property>, required: string) => ({
  type: 'object',
  properties,
  required: required.split(' '),
});

const ANY_MODEL = oneOf('Edit Client Server');
const EDIT = oneOf('Edit');
const CLIENT = oneOf('Client');
const SOURCES = 'user group universe creator_store';

interface ListedTool {
  description: string;
  properties?: Record<string, Property>;
  /** The required ones among the properties. `studio_id` is required of nearly all and stands nowhere. */
  required?: string;
  withoutWindow?: boolean;
}

/** What the real Studio lists: the names, their arguments, and which of those each call must have. */
const TOOLS: Record<string, ListedTool> = {
  // Scripts
  script_read: {
    description: 'Reads a script by its path, such as game.ServerScriptService.Main.',
    properties: {
      target_file: text,
      should_read_entire_file: yesNo,
      start_line_one_indexed: whole,
      end_line_one_indexed_inclusive: whole,
    },
    required: 'target_file',
  },
  multi_edit: {
    description:
      'Replaces exact texts in one script, one after the other; none when one of them is not found. A script that is not there is made, from a first edit with an empty old_string.',
    properties: {
      file_path: text,
      className: text,
      edits: listOf(
        record({ old_string: text, new_string: text, replace_all: yesNo }, 'old_string new_string'),
      ),
      datamodel_type: EDIT,
    },
    required: 'file_path edits datamodel_type',
  },
  script_search: {
    description: 'Finds up to 10 scripts by words of their names.',
    properties: { keywords: text },
    required: 'keywords',
  },
  script_grep: {
    description: 'Finds up to 50 lines with this text in all scripts.',
    properties: { query: text },
    required: 'query',
  },
  // Assets and made content
  generate_mesh: {
    description: 'Makes a mesh with its texture from a description.',
    properties: {
      textPrompt: text,
      size: record({ x: number, y: number, z: number }, 'x y z'),
      maxTriangles: number,
      segmentation: oneOf('auto none explicit'),
      partNames: text,
      async: yesNo,
    },
    required: 'textPrompt',
  },
  generate_material: {
    description: 'Makes a new look for one of the materials.',
    properties: {
      materialPattern: oneOf('Regular Organic'),
      materialId: text,
      baseMaterial: text,
      materialDescription: text,
      async: yesNo,
    },
    required: 'materialPattern materialId baseMaterial materialDescription',
  },
  generate_procedural_model: {
    description: 'Makes a model of plain parts from a description or a stored picture.',
    properties: {
      prompt: text,
      attachedImageUri: text,
      segmentation: oneOf('auto none explicit'),
      partNames: text,
      async: yesNo,
    },
    required: 'prompt',
  },
  wait_job_finished: {
    description: 'Waits for something that is being made.',
    properties: { jobId: text, timeout: number },
    required: 'jobId',
  },
  search_asset: {
    description: 'Searches the Creator Store and the own inventory.',
    properties: {
      query: text,
      assetType: oneOf('Model Audio Mesh MeshPart Image Decal Video Package'),
      scope: oneOf(`auto ${SOURCES}`),
      includeSources: listOf(oneOf(SOURCES)),
      excludeSources: listOf(oneOf(SOURCES)),
      priceFilter: oneOf('free paid all'),
      maxResults: number,
      tags: listOf(text),
      verifiedCreatorsOnly: yesNo,
    },
  },
  insert_asset: {
    description: 'Puts an asset into the place by its number, with all that it holds.',
    properties: {
      assetId: text,
      assetName: text,
      assetType: oneOf('Model Package Mesh MeshPart Image Decal Audio Video Animation'),
      parentPath: text,
    },
    required: 'assetId',
  },
  upload_image: {
    description: 'Uploads pictures to the account.',
    properties: { imagePaths: listOf(text) },
    required: 'imagePaths',
  },
  store_image: {
    description: 'Reads a picture file of this computer for another tool.',
    properties: { filePath: text },
    required: 'filePath',
  },
  // The place
  subagent: {
    description: 'Hands a task to another AI, which explores or playtests the place.',
    properties: { task: text, description: text, subagent_type: text },
    required: 'task description subagent_type',
  },
  search_game_tree: {
    description:
      'Lists the objects below a path, by class, by words and to a depth (3, at most 10).',
    properties: {
      datamodel_type: ANY_MODEL,
      path: text,
      instance_type: text,
      keywords: text,
      max_depth: number,
      head_limit: number,
    },
    required: 'datamodel_type',
  },
  inspect_instance: {
    description: 'Tells the properties, attributes and children of one object.',
    properties: { path: text },
    required: 'path',
  },
  execute_luau: {
    description: 'Runs Luau in Studio. Answers what it printed and returned, or its error.',
    properties: { code: text, datamodel_type: ANY_MODEL },
    required: 'code datamodel_type',
  },
  // Playtests
  get_studio_state: {
    description:
      'Tells whether the place is being edited or played, and which data models there are.',
  },
  start_stop_play: {
    description: 'Starts or stops a playtest.',
    properties: { is_start: yesNo },
    required: 'is_start',
  },
  get_console_output: { description: "Reads Studio's Output." },
  screen_capture: {
    description: 'Takes a picture of the view, or from a place of your own choice.',
    properties: { capture_id: text, camera_position: point, look_at_position: point },
    required: 'capture_id',
  },
  // What a player does
  character_navigation: {
    description: "Walks the player's character to a position or an object.",
    properties: {
      x: number,
      y: number,
      z: number,
      instance_path: text,
      speed_multiplier: number,
      datamodel_type: CLIENT,
    },
    required: 'datamodel_type',
  },
  user_keyboard_input: {
    description: 'Presses keys and types, in this order.',
    properties: {
      actions: listOf(
        record(
          {
            action: oneOf('keyDown keyUp keyPress textInput wait'),
            key_code: text,
            text_inputs: text,
            instance_path: text,
            wait_time_ms: number,
          },
          'action',
        ),
      ),
      datamodel_type: CLIENT,
    },
    required: 'actions datamodel_type',
  },
  user_mouse_input: {
    description: 'Moves and clicks the mouse, in this order, also on a button by its path.',
    properties: {
      actions: listOf(
        record(
          {
            action: oneOf(
              'moveTo mouseButtonDown mouseButtonUp mouseButtonClick scrollUp scrollDown wait',
            ),
            x: number,
            y: number,
            instance_path: text,
            mouse_button: oneOf('left right'),
            wait_time_ms: number,
          },
          'action',
        ),
      ),
      datamodel_type: CLIENT,
    },
    required: 'actions datamodel_type',
  },
  // Help and windows
  http_get: {
    description: "Reads a page of Roblox's documentation.",
    properties: { url: text, query: text, context_lines: number, return_full: yesNo },
    required: 'url',
  },
  skill: {
    description: 'Reads a guide by its name.',
    properties: { skill_name: text },
    required: 'skill_name',
  },
  list_roblox_studios: {
    description: 'Lists the open Studio windows with their ids.',
    withoutWindow: true,
  },
};

export const STUDIO_TOOLS: Tool[] = Object.entries(TOOLS).map(
  ([name, { description, properties = {}, required = '', withoutWindow }]) => ({
    name,
    description,
    inputSchema: {
      type: 'object',
      properties: { ...properties, ...(!withoutWindow && { studio_id: text }) },
      required: [...required.split(' '), ...(withoutWindow ? [] : ['studio_id'])].filter(Boolean),
    },
  }),
);
