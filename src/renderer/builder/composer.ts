import { MODES, type Mode, modeInfo } from '../../common/flow';
import { byId } from '../elements';
import { change, state, watch } from '../state';

const prompt = byId('prompt', HTMLTextAreaElement);
const main = byId('build', HTMLButtonElement);

export function setMode(mode: Mode): void {
  change({ mode });
}

export function startComposer(): void {
  const tabs = { chat: byId('modeChat'), build: byId('modeBuild') };
  for (const mode of Object.keys(MODES) as Mode[]) {
    tabs[mode].onclick = () => {
      if (!state.running || state.buildBusy) setMode(mode);
    };
  }
  watch(() => {
    const { label, hint, placeholder } = modeInfo(state.mode);
    for (const mode of Object.keys(MODES) as Mode[]) {
      tabs[mode].ariaSelected = String(mode === state.mode);
    }
    byId('modeHint').textContent = hint;
    prompt.placeholder = placeholder;
    main.textContent = label;
    main.classList.toggle('gold', state.mode === 'build');
  }, 'mode');
}
