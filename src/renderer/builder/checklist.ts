import { checklist } from '../../common/flow';
import { byId, h } from '../elements';
import { aiState, watch } from '../state';

/** The two things to do before the first Build. */
export function startChecklist(): void {
  watch(
    () => {
      const items = checklist(aiState()).map(({ label, done }, index) =>
        h('li', {
          class: done ? 'good' : '',
          text: done ? `✅ ${label}` : `${index + 1}. ${label}`,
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
