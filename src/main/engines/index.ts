export { aiSchema } from './ai-schema';
export {
  type EngineChanges,
  EngineManager,
  type EngineManagerOptions,
  type EngineState,
  type Seed,
  type StudioConnector,
  type StudioLink,
} from './engine-manager';
export { type EngineServices, engineHandlers } from './engine-manager-handlers';
export { GodotConn, type GodotConnOptions } from './godot/godot-conn';
export type { GodotProcessResult } from './godot/godot-process';
export {
  type GodotPlayServices,
  godotPlayHandlers,
  openGodotRoot,
} from './godot/play-handlers';
export { STOPPED } from './godot/reports';
export { GodotRunner, type RunnerOptions } from './godot/runner';
export { GodotRuntime, type ResolvedGodot } from './godot/runtime/godot-runtime';
export { type GodotRuntimeServices, godotRuntimeHandlers } from './godot/runtime/runtime-handlers';
export { DANGER, type DangerRule } from './godot/safety-scan/danger';
export {
  runsInEditor,
  scanProject,
  type TrustedFiles,
  type TrustedFilesOf,
} from './godot/safety-scan/safety-scan';
export { NewPlaceGate, newRobloxGame } from './new-game';
export { nextGodotGameFolder } from './new-game-folder';
export { type NewGameServices, newGameHandlers } from './new-game-handlers';
export { buildLuauArgs, type LuauRun, pickLuauTool, runLuau } from './roblox/luau-tool';
export { Studio, type StudioServices } from './roblox/studio';
export { StudioConnection } from './roblox/studio-connection';
export { type StudioHandlerServices, studioHandlers } from './roblox/studio-handlers';
export { buildTestPart } from './roblox/test-part';
export { applyEdit, type EditResult } from './sandbox/apply-edit';
export { FileSandbox, type ListingEntry } from './sandbox/file-sandbox';
export { DEFAULT_FOLDER, desktopDir } from './sandbox/games-folder';
export { isProgram, LIMITS, SandboxError, shownPath, splitPath } from './sandbox/path-rules';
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
export { type GodotUndo, godotUndo, type StepSummary } from './undo/godot-undo';
export { type RobloxBegin, type RobloxStep, RobloxUndo } from './undo/roblox-undo';
export { MAX_LEVELS } from './undo/step';
export { checkPage, type PageCheck } from './web/check-page';
export { isWeb, sanitizeHtml, titleOf } from './web/clean-page';
export { playDoc, SANDBOX } from './web/play-document';
export { WebConn } from './web/web-connection';
export { webDigest } from './web/web-digest';
export { createWebGame, isWebFolder, readPage, webConn } from './web/web-folder';
export { type OpenWebGame, WebMode, type WebModeOptions, type WebSession } from './web/web-mode';
export { type WebModeServices, webModeHandlers } from './web/web-mode-handlers';
