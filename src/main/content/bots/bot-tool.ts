import {
  buildLuauArgs,
  pickLuauTool,
  resultText,
  type ToolArgs,
  type ToolConnection,
  type ToolDescriptor,
  type ToolResult,
  textResult,
} from '../../engines';
import { withOwnTool } from '../own-tool';
import { installLuau } from './install-luau';

export const TOOL_NAME = 'add_shooter_bots';

const FAILURE_TEXT = 500;

export const BOT_PROMPT =
  'Bots: when the user wants bots, enemies, AI opponents, NPC shooters or "people to fight", call add_shooter_bots once (pick count, mode and accuracy to fit the request) instead of writing bot AI yourself; then only place spawns, make sure the game\'s weapon also damages Models tagged "BVLBot" (see the tool result), and tell the user to press Play to see them.';

/** What the AI reads below the report of an install. */
export const RESULT_NOTE = `The script BVL_ShooterBots is in ServerScriptService; the settings are attributes on it.
The bots appear when the game runs (Play): Models in Workspace.BVL_Bots, tagged "BVLBot", with the attribute Team (team name, or "" in free-for-all). They already shoot players and each other.
IMPORTANT: if the game has its own weapon or damage script that only damages player characters, change it so that it also damages any Model tagged "BVLBot" (CollectionService) that has a Humanoid; skip bots whose Team attribute equals the shooter's team name.
Do not write another bot AI.`;

const number = (description: string) => ({ type: 'number', description });

export const TOOL: ToolDescriptor = {
  name: TOOL_NAME,
  description:
    'Adds working AI shooter bots (enemies, NPC opponents) to the game: a tested kit that walks the map with path-finding, chases and aims at enemies (players and other bots), shoots with fair accuracy, takes cover when hurt and respawns. Call this ONCE whenever the user wants bots, enemies, AI opponents or NPC shooters; never write bot AI yourself. Calling it again updates the settings. Free-for-all or teams (uses the Teams service if it has teams).',
  inputSchema: {
    type: 'object',
    properties: {
      count: { type: 'integer', description: 'How many bots (1-30). Default 6.' },
      mode: {
        type: 'string',
        enum: ['teams', 'ffa'],
        description:
          'teams = bots join the Teams service teams (fewest players first); ffa = everyone fights everyone. Default teams.',
      },
      health: number('Bot max health. Default 100.'),
      walk_speed: number('Default 16 (same as players).'),
      accuracy: number(
        '0.05-0.95 chance to hit at close range. Easy 0.25, normal 0.45, hard 0.65. Default 0.45.',
      ),
      damage: number('Damage per hit. Default 12.'),
      fire_rate: number('Shots per second. Default 3.'),
      range: number(
        'Shooting range in studs. Default 200. Bots notice and chase enemies up to twice as far, so give at least half the way between the spawns of two teams.',
      ),
      respawn_time: number('Seconds before a defeated bot respawns. Default 4.'),
      spawn_points: {
        type: 'array',
        description:
          "Optional bot spawn spots. If left out, bots use the game's SpawnLocations (matching team color).",
        items: {
          type: 'object',
          properties: {
            x: { type: 'number' },
            y: { type: 'number' },
            z: { type: 'number' },
            team: { type: 'string', description: 'Team name, or empty for any team' },
          },
          required: ['x', 'y', 'z'],
        },
      },
    },
  },
};

/** Studio's connection with the bots' tool, which is answered here. */
export function withBotTool(conn: ToolConnection): ToolConnection;
export function withBotTool(conn: ToolConnection | null | undefined): ToolConnection | undefined;
export function withBotTool(conn: ToolConnection | null | undefined): ToolConnection | undefined {
  if (!conn) return undefined;
  return withOwnTool(conn, {
    descriptor: TOOL,
    canWork: (tools) => pickLuauTool(tools) !== null,
    call: (args) => install(conn, args),
    status: 'Adding shooter bots...',
    doneStatus: (_out, isError) =>
      isError ? 'Could not add the bots.' : 'Shooter bots added! Press Play to see them.',
  });
}

/** Puts the bots into the open place. A call that cannot be carried to Studio raises. */
export async function install(conn: ToolConnection, args: ToolArgs): Promise<ToolResult> {
  const tool = pickLuauTool(conn.tools ?? []);
  if (!tool) return textResult('Studio has no Luau tool, so the bots could not be added.', true);
  const luau = buildLuauArgs(tool, installLuau(args));
  const text = resultText(await conn.callTool(tool.name, luau));
  if (!text.includes('BVL_BOTS_OK')) {
    return textResult(`Adding the bots failed: ${text.slice(0, FAILURE_TEXT)}`, true);
  }
  return textResult(`${text.trim()}\n${RESULT_NOTE}`);
}
