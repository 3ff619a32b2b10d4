import { h } from '../../elements';
import { errText, note } from '../frame/notes';
import type { View } from '../panel';
import { commentsOf } from './comments';
import { postCard } from './post-card';

/** One post with its comments. */
export const postView: View = {
  tab: 'feed',
  keep(state, id) {
    state.with = String(id);
  },
  async draw(panel) {
    const id = panel.state.with;
    const reply = await panel.call(`/social/posts/${id}`);
    if (!panel.shows('post', id)) return;
    if (!reply.ok) {
      panel.body.append(
        backRow(() => panel.show('feed')),
        note(errText(reply), 'vs-err'),
      );
      return;
    }
    const post = reply.j.post;
    const { group } = post;
    const back = () => (group ? panel.show('group', group.id, 'posts') : panel.show('feed'));
    panel.body.append(
      backRow(back),
      postCard(panel, post, true),
      h('section', { class: 'vs-card vs-commentsec' }, commentsOf(panel, post)),
    );
  },
};

function backRow(back: () => unknown): HTMLElement {
  return h(
    'div',
    { class: 'vs-sub' },
    h('button', {
      ...{ type: 'button', class: 'vs-icon vs-ghost', 'aria-label': 'Back', text: '←' },
      on: { click: back },
    }),
    h('b', { text: 'Post' }),
  );
}
