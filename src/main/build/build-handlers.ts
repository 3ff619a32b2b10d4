import type { Handlers } from '../../common/bridge';
import { cut } from '../../common/cut';
import { withoutPictures } from '../../common/pictures/reading';
import type { BuildFinishedCall } from './after-build';
import type { BuildList } from './build-list';
import type { BuildStep } from './build-road';
import type { BuildState } from './build-state';

interface BuildHandlerServices {
  state: BuildState;
  buildStep: BuildStep;
  finished: BuildFinishedCall;
  list: BuildList;
}

export function buildHandlers({ state, buildStep, finished, list }: BuildHandlerServices) {
  const { runner } = list;
  return {
    build: async (prompt, { fast = false, quick }) => {
      const text = String(prompt ?? '').trim();
      const typed = withoutPictures(text) || 'Continue Build';
      const release = state.hold(typed);
      if (!release) {
        return {
          ok: false,
          text: runner.active
            ? 'Your build list is running. Add this to the list, or wait until it finishes.'
            : 'Already building, please wait.',
        };
      }
      try {
        const result = await buildStep(text, { fast, quick });
        if (result.ok && result.done) {
          await finished({ kind: 'build', label: cut(typed, 80), fast }, release);
        }
        return result;
      } finally {
        release();
      }
    },

    stop: () => {
      if (runner.active) runner.cancel();
      else state.stop();
      return state.building;
    },

    'batch-start': (items) => list.start(items),

    'batch-control': async (action, index) => {
      switch (action) {
        case 'pause':
          return runner.pause();
        case 'resume':
          runner.resume();
          // The next item begins right after this.
          await null;
          return runner.view();
        case 'skip':
          return runner.skip(index);
        case 'cancel':
          return runner.cancel();
        default:
          return runner.view();
      }
    },

    'batch-state': () => runner.view(),
  } satisfies Partial<Handlers>;
}
