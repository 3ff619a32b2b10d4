import { startPictures } from '../pictures';
import { startBuildList } from './build-list';
import { startChecklist } from './checklist';
import { startComposer } from './composer';
import { startDebug } from './debug';
import { startFast } from './fast';
import { startFinished } from './finished';
import { followFormerPage } from './former-page';
import { startGameTools } from './game-tools';
import { startPlan } from './plan';
import { startProgress } from './progress';
import { addText } from './prompt-box';
import { startShots } from './shots';

export { doBuild } from './build';
export { buildSettings } from './build-settings';
export { celebrate } from './celebrate';
export { refreshUndo } from './game-tools';
export { startNewProject } from './new-project';
export { onPromptChange, promptBox, setText, setText as fillPrompt } from './prompt-box';
export { showFinish, showResult } from './results';

/** The talk with the AI, and all that builds, checks and takes back. */
export function startBuilder(): void {
  startComposer();
  startProgress();
  startFinished();
  startShots();
  startPictures(addText);
  startFast();
  startBuildList();
  startPlan();
  startChecklist();
  startGameTools();
  startDebug();
  followFormerPage().catch(() => {});
}
