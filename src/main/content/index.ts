export { addedRules, withAddedTools } from './added-tools';
export { ensureKit } from './player-kit/ensure-kit';
export { ensureKitOnDisk, readKitFiles } from './player-kit/folder';
export { kitSpec } from './player-kit/game-project';
export { guardConn, guardPlayer } from './player-kit/guard';
export { kitProblems, playerMove } from './player-kit/kit-problems';
export { KITS, type KitKind, type KitSpec } from './player-kit/kits';
export { plainStarter } from './player-kit/plain-starter';
export { KIT_NOTE_2D, kindFor } from './player-kit/requests';
export type { ProjectFiles } from './project-files';
export { propHandlers } from './props/prop-handlers';
export { recipeFile } from './recipes/install';
export {
  createLibrary,
  defaultLibrary,
  type RecipeLibrary,
} from './recipes/library';
export { withRecipeTool } from './recipes/recipe-tool';
export { byId as starterGame, cards, FIRST_GAME, GAMES } from './starter-games/games';
export { newStarterGame } from './starter-games/make-files';
export { createLocalStarter } from './starters/local-starter';
export { SEED_NOTE, STARTER_NOTE } from './starters/notes';
export { pickStarterId, saysView, seedForPrompt, seedProject } from './starters/seed';
export { getStarter, is3DStarter, STARTERS } from './starters/starters';
export { withNewUserFolder } from './starters/user-folder';
export { getTemplate, listTemplates, type Template } from './templates/gallery';
export type { TemplateStage } from './templates/stages';
