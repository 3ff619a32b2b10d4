import type { FollowInfo } from '../../../common/social/profile';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { counted } from '../frame/counted';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';

/** Follows a person or a game, or ends that; nothing where neither is possible. */
export function followBtn(
  panel: Panel,
  kind: 'user' | 'game',
  id: string,
  following: boolean,
  canFollow: boolean,
): HTMLElement | null {
  if (!following && !canFollow) return null;
  const press = async () => {
    const whom = kind === 'user' ? { username: id } : { game_id: id };
    const reply = await panel.call('/social/follow', {
      method: 'POST',
      body: { kind, ...whom, on: !following },
    });
    if (!reply.ok) {
      flash(panel, errText(reply), 'vs-err');
      return;
    }
    await panel.render();
    // Above the fresh screen, or it would be gone at once.
    if (reply.j.text) flash(panel, String(reply.j.text));
  };
  const label = following ? '✔ Following' : '⭐ Follow';
  // Its star is gold, too, and would not be seen on a gold button.
  const button = actBtn('follow', label, press, 'vs-sm');
  button.ariaPressed = String(following);
  return button;
}

export function followersChip(followers: number): HTMLElement {
  return h('span', {
    class: 'vs-chip',
    title: 'We never show who follows',
    text: `⭐ ${counted(followers, 'follower')}`,
  });
}

export const officialChip = () => h('span', { class: 'vs-chip', text: '✅ Official' });

/** How many follow somebody, and the way to do so. */
export function followLine(
  panel: Panel,
  { username, follow }: { username: string; follow?: FollowInfo },
  self: boolean,
): HTMLElement | null {
  if (!follow) return null;
  const { official, followers, following, can_follow, following_count = 0, why } = follow;
  const list = () => panel.show('following');
  return h(
    'div',
    { class: 'vs-chips vs-follow' },
    official && officialChip(),
    typeof followers === 'number' && followersChip(followers),
    self
      ? actBtn('openFollowing', `⭐ Following ${following_count}`, list, 'vs-sm')
      : followBtn(panel, 'user', username, following, can_follow),
    !self && !following && !can_follow && why && h('p', { class: 'vs-hint', text: why }),
  );
}
