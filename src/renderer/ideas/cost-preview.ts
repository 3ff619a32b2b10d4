import { type BuildEstimate, singleEstimate } from '../../common/build-list';
import { bvl } from '../bridge';
import { onPromptChange, promptBox } from '../builder';
import { byId } from '../elements';
import { isFast, state, watch } from '../state';

/** What the typed Build will cost, before it is pressed. */
export function startCostPreview(): void {
  const line = byId('costPreview');
  let estimate: BuildEstimate | null = null;

  const draw = () => {
    const { mode, running } = state;
    line.hidden = mode !== 'build' || running || promptBox.value.trim() === '';
    if (line.hidden) return;
    const who = { ownerFree: estimate?.ownerFree ?? false, ownKey: estimate?.ownKey ?? false };
    line.textContent = `💰 ${singleEstimate(estimate, { ...who, fast: isFast() })}`;
  };
  const refresh = async () => {
    estimate = await bvl.buildEstimate().catch(() => null);
    draw();
  };
  onPromptChange(draw);
  watch(draw, 'mode', 'running', 'fastOn', 'webOn');
  // Another account may pay another way.
  watch(() => void refresh(), 'username', 'useOwnKey');
  bvl.onBuildFinished(() => void refresh());
  bvl.onRemoteJob?.((event) => {
    if (event.type === 'finish') void refresh();
  });
}
