import {
  PLAY_TOOL,
  pickLuauTool,
  resultText,
  type ToolArgs,
  type ToolConnection,
  type ToolResult,
  textResult,
} from '../engines';
import {
  consoleTool,
  newLines,
  type OutputLine,
  parseConsole,
  readConsole,
} from './auto-check/studio-output';

/**
 * What reads, edits and plays the open place. Studio offers far more: models of strangers with scripts
 * in them, uploads, and any picture file of this computer. Pictures are left out while the AI cannot
 * see them.
 */
const FOR_BUILDS = new Set([
  'script_read',
  'script_search',
  'script_grep',
  'search_game_tree',
  'inspect_instance',
  'get_studio_state',
  'get_studio_mode',
  'multi_edit',
  PLAY_TOOL,
  'character_navigation',
  'user_keyboard_input',
  'user_mouse_input',
]);

/** Studio as the AI of one job gets it, and what the check after a Build must know of that job. */
export class StudioTools {
  /** The Output when the last playtest began; null when there was none. */
  playedFrom: OutputLine[] | null = null;
  /** The place was played after its last change. */
  played = false;
  /** What the AI's own calls answered since then: an error of theirs is none of the game's. */
  answers: string[] = [];
  /** How many calls may have changed the place; a test run changes nothing that lasts. */
  edits = 0;
  /** The mistakes that the check has left in the game. */
  left: readonly string[] = [];
  private playing = false;

  around(conn: ToolConnection): ToolConnection {
    const allowed = () => {
      const own = [pickLuauTool(conn.tools)?.name, consoleTool(conn)];
      return conn.tools.filter(({ name }) => FOR_BUILDS.has(name) || own.includes(name));
    };
    return {
      get connected() {
        return conn.connected;
      },
      get tools() {
        return allowed();
      },
      statusFor: (name) => {
        if (name !== PLAY_TOOL) return undefined;
        return this.playing ? 'Ending the try-out…' : 'Trying your game in Studio…';
      },
      callTool: async (name, args, timeoutMs) => {
        if (!allowed().some((tool) => tool.name === name)) {
          const text = `${name} is not there in a Build. Build everything from parts and code.`;
          return textResult(text, true);
        }
        if (name === PLAY_TOOL) return this.play(conn, args, timeoutMs);
        if (name === 'multi_edit' || name === pickLuauTool(conn.tools)?.name) {
          if (!/^(?:server|client)$/i.test(String(args?.datamodel_type))) {
            this.played = false;
            this.edits += 1;
          }
        }
        const result = await conn.callTool(name, args, timeoutMs);
        if (name === consoleTool(conn)) return this.sincePlay(result);
        this.answers.push(resultText(result));
        return result;
      },
    };
  }

  /** Studio keeps the red lines of earlier playtests, and the AI would mend them once more. */
  private sincePlay(output: ToolResult): ToolResult {
    if (!this.playedFrom || output.isError) return output;
    const lines = newLines(parseConsole(resultText(output)), this.playedFrom);
    const told = lines.map(({ level, text }) => (level ? `${level}: ${text}` : text));
    return textResult(['Output since the playtest began:', ...told, '(end)'].join('\n'));
  }

  private async play(conn: ToolConnection, args?: ToolArgs, timeoutMs?: number) {
    const starts = args?.is_start === true;
    const output = starts ? await readConsole(conn) : null;
    const result = await conn.callTool(PLAY_TOOL, args, timeoutMs);
    if (result.isError) return result;
    this.playing = starts;
    if (starts) {
      this.playedFrom = output;
      this.played = true;
      this.answers = [];
    }
    return result;
  }
}
