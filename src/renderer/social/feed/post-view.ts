/*
 * Fetches the post named in `state.with` and draws it with its comments, under a heading that
 * leads back to its group or to the feed.
 */
import { h } from '../../elements';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import { isOld } from '../frame/poll';
import type { Place, View } from '../panel';
import { commentsOf } from './comments';
import { postCard } from './post-card';

/** One post with its comments. */
export const postView: View = {
  tab: 'feed',
  refresh: isOld,
  keep(state, id) {
    state.with = String(id);
  },
  async draw(panel) {
    const id = panel.state.with;
    const reply = await panel.call(`/social/posts/${id}`);
    // The viewer may have moved on during the call; a late reply would otherwise be added to
    // another view's body.
    if (!panel.shows('post', id)) return;
    if (!reply.ok) {
      panel.body.append(subHead(panel, 'Post', 'feed'), note(errText(reply), 'vs-err'));
      return;
    }
    const post = reply.j.post;
    const { group } = post;
    const back: Place = group ? ['group', group.id, 'posts'] : ['feed'];
    panel.body.append(
      subHead(panel, 'Post', ...back),
      postCard(panel, post, true),
      h('section', { class: 'vs-card vs-commentsec' }, commentsOf(panel, post)),
    );
  },
};
