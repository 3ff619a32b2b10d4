/*
 * Fills a group's posts tab in two steps: rules, composer and sort bar go in at once, and the
 * posts follow when the feed has loaded. Pinned posts come first, then the pages of the rest.
 */
import type { Post } from '../../../common/social/feed';
import type { GroupReply } from '../../../common/social/groups';
import { h } from '../../elements';
import { composer } from '../feed/composer';
import { postPages } from '../feed/pages';
import { postCard } from '../feed/post-card';
import { feedPath, sortBar, sorted } from '../feed/sort-bar';
import { errText, note } from '../frame/notes';
import type { Panel } from '../panel';
import { isHere } from './act';
import { rulesBox } from './join';

/** What members have posted for the group alone. */
export async function postsTab(panel: Panel, { group }: GroupReply): Promise<void> {
  const { body } = panel;
  const { id, rules, post_approval, role, muted_until: isMuted } = group;
  const waits = post_approval && role === 'member' && !isMuted;
  const parts = [
    rulesBox(rules, true),
    // The head says until when a mod has muted them.
    !isMuted && composer(panel, id),
    waits &&
      h('p', {
        class: 'vs-hint',
        text: 'A mod checks new posts before the group sees them.',
      }),
    sortBar(panel, id),
  ];
  // Parts that don't apply are `false` here, and `append` would write that out as text.
  body.append(...parts.filter((part) => !!part));

  const reply = await panel.call(feedPath(panel, id));
  // The user may have gone to another group or tab during the call; the posts would then land in
  // the wrong view.
  if (!isHere(panel, id) || panel.state.gview !== 'posts') return;
  if (!reply.ok) {
    body.append(note(errText(reply), 'vs-err'));
    return;
  }
  const { posts, pinned = [] } = reply.j;
  if (posts.length + pinned.length === 0) {
    body.append(note(sorted(panel) ? 'No posts here yet.' : 'No posts in this group yet.'));
  }
  const cards = (each: Post[]) => each.map((post) => postCard(panel, post));
  body.append(...cards(pinned));
  // With 7 pinned and a page of 9, 7 and 5, the page draws 9 and 5, so 7 isn't shown twice.
  const isOnTop = ({ id }: Post) => pinned.some((each) => each.id === id);
  await postPages(panel, reply.j, (each) => cards(each.filter((post) => !isOnTop(post))), id);
}
