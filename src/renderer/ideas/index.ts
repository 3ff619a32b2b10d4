import { CHALLENGES } from './challenges';
import { startCostPreview } from './cost-preview';
import { startIdeaBar } from './idea-bar';
import { IDEAS } from './idea-cards';
import * as pick from './pick';
import { startPublishChecklist } from './publish-checklist';
import { checklistProgress, RBX_DESC_MAX, RBX_NAME_MAX, RBX_STEPS } from './publish-steps';

/** The lists and their rules; other hosts of them find them on the page. */
export const BvlIdeas = {
  IDEAS,
  CHALLENGES,
  RBX_STEPS,
  RBX_NAME_MAX,
  RBX_DESC_MAX,
  checklistProgress,
  ...pick,
};

/** Small helps around the prompt box, none of which spends credits. */
export function startIdeas(): void {
  startIdeaBar();
  startCostPreview();
  startPublishChecklist();
}
