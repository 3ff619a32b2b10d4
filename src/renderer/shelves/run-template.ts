import { isHalfBuilt } from '../../common/build';
import type { TemplateInfo, TemplateProgress, TemplateResult } from '../../common/templates';
import { askConfirm } from '../ask-confirm';
import { bvl } from '../bridge';
import { celebrate, showFinish, showResult } from '../builder';
import { add, clearChat, endWelcome } from '../chat';
import { applyConn } from '../engine';
import { runJob } from '../jobs';
import { hideStarterGames } from '../starter-games';
import { change, engine, isFresh, state } from '../state';

export interface TemplateStart
  extends Pick<TemplateInfo, 'id' | 'label' | 'emoji' | 'localStarter'> {
  /** Open the Godot editor on a local starter. */
  openEditor?: boolean;
}

/** Builds a template in the open game, or opens a free starter. Answers how it went, if it was begun. */
export async function runTemplate(template: TemplateStart): Promise<TemplateResult | null> {
  const { id, label, emoji, localStarter, openEditor = false } = template;
  if (state.running) return null;
  change({ mode: 'build' });
  const asks = !localStarter && !isFresh();
  if (asks && !(await askConfirm(question(label), 'OK'))) return null;
  if (state.running || !(await bvl.newChat().catch(() => false))) return null;

  change({ freshGame: '', canContinue: false });
  clearChat();
  endWelcome();
  const what = localStarter
    ? 'opening free starter...'
    : 'building automatically. Press Stop to cancel.';
  add(`${emoji} ${label} - ${what}`, 'st');
  const result: TemplateResult = await runJob(() => bvl.runTemplate(id, { openEditor }), {
    opening: localStarter,
  });
  if (result.ok && localStarter) hideStarterGames();
  applyConn(result.state);
  showResult(result);
  showFinish(result);
  const { canContinue, undo } = result;
  change({ canContinue, undo, halfBuilt: !localStarter && isHalfBuilt(result) });
  if (result.ok && result.celebrate) celebrate();
  return result;
}

function question(label: string): string {
  const where =
    engine() === 'godot'
      ? `This will make "${label}" in your Godot project folder:\n${state.conn.folder ?? ''}`
      : `This will build "${label}" into your open place. Use a blank Baseplate.`;
  return `${where}\n\nStart now?`;
}

/** Tells in the chat how a template gets on. */
export function showStage(progress: TemplateProgress): void {
  add(progress.type === 'continue' ? 'Continuing...' : progress.text, 'st');
  if (progress.type === 'stage') add(progress.prompt.split('\n', 1)[0]!, 'me');
}
