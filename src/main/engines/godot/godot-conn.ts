import { join } from 'node:path';
import type { GodotRunResult } from '../../../common/godot-run';
import { messageOf } from '../../../common/message-of';
import { FileSandbox } from '../sandbox/file-sandbox';
import {
  type ToolArgs,
  type ToolConnection,
  type ToolDescriptor,
  type ToolResult,
  textResult,
} from '../tool-connection';
import type { GodotRunner } from './runner';

interface GodotConnOptions {
  runner: Pick<GodotRunner, 'checkProject' | 'runGame' | 'screenshot'>;
  /** Where the AI's pictures of the game go, outside every project. */
  shotDir: string;
  /** The player allows the AI to take pictures. */
  screenshots?: boolean;
  onImage?(file: string): void;
  /** What is wrong with the built-in player of the project as it lies on disk. */
  kitProblems?(sandbox: FileSandbox): string[] | Promise<string[]>;
}

const CHECK: ToolDescriptor = {
  name: 'check_project',
  description:
    'Test the project with the real Godot 4 engine (headless): imports it and loads every .gd/.tscn/.tres file. Returns parse/script errors and warnings with file:line. Call this after every batch of file changes.',
  inputSchema: { type: 'object', properties: {} },
};
const RUN: ToolDescriptor = {
  name: 'run_game',
  description:
    'Run the main scene headless for a few seconds of game time (no player input). Returns runtime errors with file:line, what the game printed, and a compact scene tree at the end (node names, types, positions/sizes, HIDDEN, scripts, collision layers/masks, shapes). Use it to see if the game really works: is the player on the ground, are things visible, is the camera current?',
  inputSchema: {
    type: 'object',
    properties: {
      seconds: {
        type: 'number',
        description: 'Seconds of game time to run (1-20, default 3).',
      },
      hold: {
        type: 'array',
        items: { type: 'string' },
        description:
          'Optional input action names to hold down the whole time (max 4), e.g. ["move_right", "jump"], to test controls.',
      },
    },
  },
};
const SCREENSHOT: ToolDescriptor = {
  name: 'screenshot',
  description:
    'Run the game in a real window for a moment and take a picture. Returns brightness/contrast/color stats (the picture is shown to the kid). Use sparingly, after run_game is clean, to check that something is actually visible.',
  inputSchema: {
    type: 'object',
    properties: {
      seconds: {
        type: 'number',
        description: 'When to take the picture, in seconds (0.5-10, default 1).',
      },
    },
  },
};

const FRIENDLY = new Map([
  ['check_project', 'Checking your game for mistakes…'],
  ['run_game', 'Test-playing your game…'],
  ['screenshot', 'Taking a picture of your game…'],
  ['write_file', 'Writing game code…'],
  ['edit_file', 'Changing game code…'],
  ['read_file', 'Reading the game files…'],
  ['list_files', 'Looking at the project…'],
  ['delete_file', 'Tidying up files…'],
  ['make_dir', 'Making a folder…'],
]);

const NOT_INSTALLED =
  'Godot is not downloaded yet, so the game could not be tested. (The kid can press "Download Godot" in Vellumo.) Keep building carefully: double-check Godot 4 syntax by reading your files.';
const NO_TEST = 'Godot is not downloaded, so I can’t test yet.';

/** What a Build of a Godot game talks to: the files of the project, and Godot to look at the game. */
export class GodotConn implements ToolConnection {
  readonly connected = true;
  readonly tools: ToolDescriptor[];

  constructor(
    private readonly sandbox: FileSandbox,
    private readonly options: GodotConnOptions,
  ) {
    this.tools = [...FileSandbox.TOOLS, CHECK, RUN, ...(options.screenshots ? [SCREENSHOT] : [])];
  }

  get root(): string {
    return this.sandbox.root;
  }

  statusFor(name: string): string | undefined {
    return FRIENDLY.get(name);
  }

  doneStatus(name: string, out: string, isError: boolean): string | undefined {
    const [first = ''] = out.split('\n', 1);
    switch (name) {
      case 'check_project':
        if (first.includes('OK, no errors')) return 'No mistakes found! ✅';
        return out.includes('not downloaded') ? NO_TEST : 'Found some mistakes – fixing them… 🔧';
      case 'run_game':
        if (first.includes('no errors')) return 'The game ran without crashing! 🎮';
        return out.includes('not downloaded')
          ? NO_TEST
          : 'The test run hit a problem – fixing it… 🔧';
      case 'screenshot':
        return first.includes('taken')
          ? 'Took a picture of your game 📸'
          : 'Could not take a picture this time.';
      default:
        return isError ? first.slice(0, 120) : undefined;
    }
  }

  async callTool(name: string, args: ToolArgs = {}): Promise<ToolResult> {
    if (FileSandbox.TOOLS.some((tool) => tool.name === name)) {
      return this.sandbox.callTool(name, args);
    }
    if (!this.tools.some((tool) => tool.name === name)) {
      return textResult(`Unknown tool ${name}`, true);
    }
    try {
      const root = this.sandbox.ensureRoot();
      const result = await this.look(name, root, args);
      if (result.notInstalled) return textResult(NOT_INSTALLED, true);
      return textResult(
        name === 'check_project' ? await this.withKitProblems(result.text) : result.text,
      );
    } catch (error) {
      return textResult(`Could not run Godot: ${messageOf(error)}`, true);
    }
  }

  private async look(name: string, root: string, args: ToolArgs): Promise<GodotRunResult> {
    const { runner, shotDir, onImage } = this.options;
    const { seconds, hold } = args;
    if (name === 'check_project') return runner.checkProject(root);
    if (name === 'run_game') return runner.runGame(root, { seconds, hold });
    const outFile = join(shotDir, `shot-${Date.now()}.png`);
    const result = await runner.screenshot(root, { seconds, outFile });
    if (result.file) onImage?.(result.file);
    return result;
  }

  /** Godot finds nothing wrong with a game whose built-in player was taken apart. */
  private async withKitProblems(report: string): Promise<string> {
    const problems = (await this.options.kitProblems?.(this.sandbox)) ?? [];
    if (problems.length === 0) return report;
    return [
      'check_project: problems found.',
      ...problems.map((problem) => `ERROR: ${problem}`),
      ...report.split('\n').slice(1),
    ].join('\n');
  }
}
