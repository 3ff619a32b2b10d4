import { createKeyGate } from '../../common/flow';
import { aiState } from '../state';

interface Panels {
  /** Shows the sign-in panel, or the one for the owner's own AI key. */
  open(kind: 'key' | 'signin'): void;
  close(): void;
}

let panels: Panels = { open() {}, close() {} };

/** Every action that asks the AI passes here: `gate.request('build', () => …)`. */
export const gate = createKeyGate(
  aiState,
  (_action, kind) => panels.open(kind),
  () => panels.close(),
);

export function useGatePanels(given: Panels): void {
  panels = given;
}
