import { summarize } from '../../src/main/ai/summary';
import { newStarterGame } from '../../src/main/content';
import { createLibrary } from '../../src/main/content/recipes/library';
import { toolFor, withRecipeTool } from '../../src/main/content/recipes/recipe-tool';
import { FileSandbox, resultText, type ToolArgs, textResult } from '../../src/main/engines';
import { currentTurn } from '../../src/server/ai/builder/conversation';
import { godotWork } from '../../src/server/ai/builder/godot';
import { godotStage } from '../../src/server/ai/builder/stages/godot-stage';
import { stageIn } from '../../src/server/ai/builder/stages/stage';
import { folderWith } from './folder';

/** What only Godot itself can tell. */
const GODOT: Record<string, string> = {
  check_project: 'check_project: OK, no errors.',
  run_game: 'run_game: ran 2 s of game time with no errors.',
};
const TOOLS = ['list_files', 'read_file', 'write_file', 'edit_file', 'get_recipe'];

/** A ready-to-play game, or any other, in a folder that the small builder changes without Godot. */
export function changeableGame(files: string | Record<string, string>) {
  const sandbox = new FileSandbox(
    folderWith(typeof files === 'string' ? newStarterGame(files) : files),
  );
  const conn = withRecipeTool(
    {
      connected: true,
      tools: [],
      callTool: async (name: string, args: ToolArgs) =>
        GODOT[name] ? textResult(GODOT[name]) : sandbox.callTool(name, args),
    },
    'godot',
    { sandbox },
  );
  const tools = new Set([...TOOLS, ...Object.keys(GODOT)]);
  let messages: Parameters<typeof summarize>[0] = [];
  const recipes = toolFor('godot', createLibrary()).description ?? '';

  return {
    root: sandbox.root,
    async change(wish: string, quick = false): Promise<string> {
      messages.push({ role: 'user', content: wish });
      const turn = { ...currentTurn(messages), quick };
      const stage = stageIn(turn.wish);
      const work = stage ? godotStage(stage, turn, tools) : godotWork(turn, tools, recipes);
      let step = work.next([]);
      while (!step.done) {
        const told: string[] = [];
        for (const { name, args } of step.value.calls) {
          told.push(resultText(await conn.callTool(name, args)));
        }
        step = work.next(told);
      }
      // The application packs a long conversation, and that of a big game is always long.
      const { text } = summarize(
        [...messages, { role: 'assistant', content: step.value }],
        undefined,
      );
      messages = [
        { role: 'user', content: text },
        { role: 'assistant', content: 'OK.' },
      ];
      return step.value;
    },
  };
}
