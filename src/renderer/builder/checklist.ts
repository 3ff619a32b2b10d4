import { checklist } from '../../common/flow';
import { byId, el } from '../elements';
import { aiState, watch } from '../state';

/** The two things to do before the first Build. */
export function startChecklist(): void {
  watch(
    () => {
      const items = checklist(aiState()).map(({ label, done }, index) =>
        el('li', {
          className: done ? 'good' : '',
          textContent: done ? `✅ ${label}` : `${index + 1}. ${label}`,
        }),
      );
      byId('checklist').replaceChildren(...items);
    },
    'conn',
    'switching',
    'signedIn',
    'useOwnKey',
    'hasKey',
  );
}
