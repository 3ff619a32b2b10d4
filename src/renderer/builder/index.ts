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
import { startProps } from './props';
import { startShots } from './shots';

export { doBuild } from './build';
export { buildSettings } from './build-settings';
export { refreshUndo } from './game-tools';
export { setText as fillPrompt } from './prompt-box';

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
  startProps();
  startDebug();
  followFormerPage().catch(() => {});
}
