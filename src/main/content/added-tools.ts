import type { Engine } from '../../common/settings';
import type { ToolConnection } from '../engines';
import { BOT_PROMPT, withBotTool } from './bots/bot-tool';
import type { RecipeFolder } from './recipes/install';
import { recipePrompt } from './recipes/library';
import { withRecipeTool } from './recipes/recipe-tool';

/** The tools with which the AI puts tested pieces into a game. */
export function withAddedTools(
  conn: ToolConnection,
  engine: Engine,
  sandbox: () => RecipeFolder | null,
): ToolConnection {
  const withBots = engine === 'roblox' ? withBotTool(conn) : conn;
  return withRecipeTool(withBots, engine, { sandbox });
}

/** When to use them. The same for every Build, which keeps the AI provider's prompt cache warm. */
export function addedRules(engine: Engine): string {
  const recipes = recipePrompt(engine);
  return engine === 'roblox' ? `${BOT_PROMPT}\n${recipes}` : recipes;
}
