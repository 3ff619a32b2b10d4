export { EngineManager, type EngineState } from './engine-manager';
export { engineHandlers } from './engine-manager-handlers';
export { folderTrouble } from './folder-trouble';
export type { GameChange } from './game-change';
export {
  ASSET_MAX,
  type CollectedFiles,
  collectFiles,
  gameTexts,
  hasLooseFiles,
  hasOthers,
  isAlwaysKept,
  isGameFolder,
  isPlayable,
  MEDIA,
  makersOwn,
  PRESETS,
  PUBLISH_RECORD,
} from './game-files';
export { GodotConn } from './godot/godot-conn';
export { godotPlayHandlers } from './godot/play-handlers';
export { hasProject, projectTitle } from './godot/project-file';
export { STOPPED } from './godot/reports';
export { GodotRunner } from './godot/runner';
export { GodotRuntime, type ResolvedGodot } from './godot/runtime/godot-runtime';
export { godotRuntimeHandlers } from './godot/runtime/runtime-handlers';
export { bringKitBack, KIT_ASSET, KIT_FOLDER, kitFiles } from './kit-files';
export { NewPlaceGate } from './new-game';
export { fillNewGame, nextGodotGameFolder } from './new-game-folder';
export { newGameHandlers } from './new-game-handlers';
export { aiSchema } from './roblox/ai-schema';
export { buildLuauArgs, pickLuauTool, runLuau } from './roblox/luau-tool';
export { PLAY_TOOL } from './roblox/playtest';
export { Studio } from './roblox/studio';
export { StudioConnection } from './roblox/studio-connection';
export { studioHandlers } from './roblox/studio-handlers';
export { buildTestPart } from './roblox/test-part';
export { FileSandbox, type ListingEntry } from './sandbox/file-sandbox';
export { DEFAULT_FOLDER } from './sandbox/games-folder';
export { cameFromRoblox, IMPORT_MARK } from './sandbox/imported-game';
export {
  isProgram,
  LIMITS as PROJECT_LIMITS,
  shownPath,
  splitPath,
} from './sandbox/path-rules';
export { putFile } from './sandbox/put-file';
export {
  type JsonSchema,
  resultText,
  type StudioReadiness,
  type ToolArgs,
  type ToolConnection,
  type ToolContent,
  type ToolDescriptor,
  type ToolResult,
  textResult,
} from './tool-connection';
export { isUndone } from './undo/godot-steps';
export { godotUndo } from './undo/godot-undo';
export { RobloxUndo, type StepsSeen } from './undo/roblox-undo';
export { MAX_LEVELS } from './undo/step';
export { isWeb } from './web/clean-page';
export { playDoc, SANDBOX } from './web/play-document';
export { webDigest } from './web/web-digest';
export { createWebGame, isWebFolder, pageTitle, readPage, webConn } from './web/web-folder';
export { WebMode, type WebSession } from './web/web-mode';
export { webModeHandlers } from './web/web-mode-handlers';
