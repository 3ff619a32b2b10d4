import type { View } from '../panel';
import { parentPage } from './parent-page';

export const parentView: View = {
  open: true,
  tab: 'me',
  draw({ state, options, body, call, show }) {
    const forget = () => {
      state.parentCode = null;
    };
    return parentPage(body, {
      call,
      code: state.parentCode,
      copy: options.copy,
      onLinked: forget,
      onBack() {
        forget();
        void show('me');
      },
    });
  },
};
