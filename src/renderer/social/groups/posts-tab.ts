import type { Post } from '../../../common/social/feed';
import type { GroupReply } from '../../../common/social/groups';
import { button, h } from '../../elements';
import { composer } from '../feed/composer';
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
  const isSorted = sorted(panel);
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
  body.append(...parts.filter((part) => !!part));

  const reply = await panel.call(isSorted ? feedPath(panel, id) : `/social/feed?group=${id}`);
  if (!isHere(panel, id) || panel.state.gview !== 'posts') return;
  if (!reply.ok) {
    body.append(note(errText(reply), 'vs-err'));
    return;
  }
  const { posts = [], pinned = [], more } = reply.j;
  if (isSorted) {
    if (posts.length === 0) body.append(note('No posts here yet.'));
    body.append(...cards(panel, id, posts, more, 0));
    return;
  }
  const rest = posts.filter((post) => !pinned.some((each) => each.id === post.id));
  if (pinned.length + rest.length === 0) body.append(note('No posts in this group yet.'));
  body.append(
    ...pinned.map((post) => postCard(panel, post)),
    ...cards(panel, id, rest, more, 0, posts.at(-1)),
  );
}

/** The cards of a page, and the way to older ones. */
function cards(
  panel: Panel,
  id: number,
  posts: Post[],
  more: boolean | undefined,
  page: number,
  last = posts.at(-1),
): HTMLElement[] {
  const shown = posts.map((post) => postCard(panel, post));
  if (!more || !last) return shown;
  const next = button(
    'Show more',
    async () => {
      const reply = await panel.call(
        sorted(panel)
          ? feedPath(panel, id, page + 1)
          : `/social/feed?group=${id}&before=${last.id}`,
      );
      // The screen was painted anew meanwhile.
      if (!next.isConnected) return;
      const { posts: older = [], more: isMore } = reply.j;
      next.replaceWith(
        ...(reply.ok
          ? cards(panel, id, older, isMore, page + 1)
          : [note(errText(reply), 'vs-err')]),
      );
    },
    'vs-more',
  );
  return [...shown, next];
}
