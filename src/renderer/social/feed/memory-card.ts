/*
 * Fills a slot with a card of the games the viewer built and the posts they made on this day in
 * earlier years. It stops before asking the server when the day's card has been hidden, and leaves
 * the slot untouched when the reply fails or holds nothing.
 */
import type { BuiltGame } from '../../../common/social/self';
import { h } from '../../elements';
import { thumbInto } from '../feed/game-pictures';
import { playGame } from '../feed/play-game';
import { postCard } from '../feed/post-card';
import type { Panel } from '../panel';
import { dayCard } from './day-card';
import { isHidden, today } from './today';

const yearsAgo = (years: number) => (years === 1 ? '1 year ago' : `${years} years ago`);

/** What the player did on this day in earlier years; nobody else sees it. */
export async function memoryCard(panel: Panel, slot: HTMLElement): Promise<void> {
  const { query, key } = today();
  // The day's key is part of the name, so hiding the card counts for that key alone.
  const hidden = `bvl.memhide.${key}`;
  if (isHidden(hidden)) return;
  // The offset is in minutes and is negative east of Greenwich: UTC+2 sends -120.
  const reply = await panel.call(`/social/memories?${query}&tz=${new Date().getTimezoneOffset()}`);
  const { posts = [], games = [] } = reply.j;
  if (!reply.ok || (!posts.length && !games.length)) return;
  slot.append(
    dayCard(
      'On this day',
      '📅 On this day',
      hidden,
      h('p', { class: 'vs-hint', text: 'Only you can see this.' }),
      ...games.map((game) => builtRow(panel, game)),
      ...posts.flatMap((post) => [
        h('b', { text: yearsAgo(post.years_ago) }),
        postCard(panel, post),
      ]),
    ),
  );
}

/**
 * The row hands playGame its own `play` address, which wins over one worked out from the game;
 * without it there is no button.
 */
function builtRow(panel: Panel, game: BuiltGame): HTMLElement {
  const { title, thumb, play, years_ago } = game;
  const picture = h('span', { class: 'vs-gamepic', text: '🎮' });
  void thumbInto(panel, picture, thumb);
  return h(
    'div',
    { class: 'vs-item' },
    picture,
    h('span', { class: 'vs-words', text: `🎮 You built ${title} ${yearsAgo(years_ago)}` }),
    play &&
      h('button', {
        type: 'button',
        class: 'vs-sm',
        'aria-label': `Play ${title}`,
        text: '▶ Play',
        on: { click: () => playGame(panel, { id: game.id }, play) },
      }),
  );
}
