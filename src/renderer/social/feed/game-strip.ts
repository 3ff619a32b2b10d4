/*
 * Builds a section of game tiles from a list of posts, or a single tile offering to share a game
 * when the list is empty. Each tile stands at once with a plain cover and gets its picture later.
 * The like button writes the server's answer into the post it was given and repaints only itself,
 * so the strip isn't drawn again. Sharing to Facebook asks the server first and ends either in an
 * opened page or in a dialog that says why not.
 */
import type { GameSummary, Post } from '../../../common/social/feed';
import { COLORS } from '../../../common/social/people';
import { h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';
import { share } from '../people/share-sheet';
import { openFacebook } from './facebook';
import { thumbInto } from './game-pictures';
import { playGame } from './play-game';
import { react } from './react-bar';
import { shareOwnGame } from './share-game';

/** The newest games of friends, side by side. */
export function gameStrip(panel: Panel, posts: Post[]): HTMLElement {
  return h(
    'section',
    { class: 'vs-strip', 'aria-label': 'Try the latest games' },
    h('h3', { text: '🎮 Try the latest games' }),
    h(
      'div',
      { class: 'vs-tiles' },
      posts.length > 0 ? posts.map((post) => gameTile(panel, post)) : noGames(panel),
    ),
  );
}

function noGames(panel: Panel): HTMLElement {
  return h(
    'div',
    { class: 'vs-tile vs-notile' },
    h('p', {
      text: 'No games shared yet. Share one of yours and your friends can play it here!',
    }),
    h('button', {
      type: 'button',
      text: '🎮 Share a game',
      on: { click: () => shareOwnGame(panel) },
    }),
  );
}

/**
 * The post must carry a game: `game` is read without a check, so posts without one have to be left
 * out before they get here.
 */
function gameTile(panel: Panel, post: Post): HTMLElement {
  const { author } = post;
  const game = post.game!;
  // The remainder wraps a colour index past the end of the list: with 8 colours, index 10 gives
  // colour 2. An author without an avatar colour gets the first.
  const cover = h(
    'div',
    { class: 'vs-cover', bg: COLORS[(author.avatar?.c ?? 0) % COLORS.length] },
    '🎮',
  );
  // Not awaited, so a slow picture doesn't hold up the tile. The emoji on its coloured ground
  // stays when no picture comes.
  void thumbInto(panel, cover, game.thumb, `Picture of ${game.title}`);
  return h(
    'article',
    { class: 'vs-tile', 'data-game': game.id, 'data-post': post.id },
    cover,
    h('b', { class: 'vs-tiletitle', text: game.title }),
    h(
      'button',
      {
        type: 'button',
        class: 'vs-bare vs-half',
        title: 'Open the profile',
        on: { click: () => panel.show('profile', author.username) },
      },
      h('small', { text: `by ${author.display_name || author.username}` }),
    ),
    h('button', {
      type: 'button',
      class: 'vs-gold',
      text: '▶ Play',
      on: { click: () => playGame(panel, game) },
    }),
    h(
      'div',
      { class: 'vs-row vs-badges' },
      loveBtn(panel, post),
      h('button', {
        type: 'button',
        class: 'vs-sm vs-grow',
        title: 'Share with friends',
        text: '📣 Share',
        on: { click: () => share(panel, { gameId: game.id, name: game.title }) },
      }),
      h('button', {
        type: 'button',
        class: 'vs-icon vs-fb',
        'aria-label': 'Share to Facebook',
        text: 'f',
        on: { click: () => facebook(panel, game) },
      }),
    ),
  );
}

/**
 * The label, the pressed state and the next request are all read from `post`, so the button keeps
 * no state of its own that could drift from it.
 */
function loveBtn(panel: Panel, post: Post): HTMLElement {
  const button = h('button', { type: 'button', class: 'vs-sm vs-grow' });
  const paint = () => {
    const count = post.reactions.love ?? 0;
    button.textContent = count > 0 ? `❤️ ${count}` : '❤️ Like';
    button.ariaLabel = count > 0 ? `Like (${count})` : 'Like';
    button.ariaPressed = String(post.my_reaction === 'love');
  };
  button.onclick = async () => {
    // Disabled until the answer is in, because the next press has to be decided from the updated
    // reaction.
    button.disabled = true;
    // Only a standing love is taken back; a viewer with some other reaction sends love.
    const reply = await react(panel, 'post', post.id, post.my_reaction === 'love' ? '' : 'love');
    button.disabled = false;
    if ('error' in reply) {
      flash(panel, reply.error, 'vs-err');
      return;
    }
    // Changes the shared post in place. After an error this is skipped, and the old count stays.
    Object.assign(post, reply);
    paint();
  };
  paint();
  return button;
}

/** Shares a game to Facebook, where the account may share outside. */
async function facebook(panel: Panel, game: GameSummary): Promise<void> {
  const reply = await panel.call('/social/invite', { method: 'POST', body: { game_id: game.id } });
  const { url, note } = reply.j;
  if (reply.ok && url) {
    await openFacebook(panel, url);
    return;
  }
  // An ok reply without a `url` is a refusal, explained by `note` or else by the fixed sentence; a
  // failed reply gets its text from errText.
  const text = reply.ok
    ? `👪 ${note || 'Sharing outside Vellumo is off. Ask a grown-up.'}`
    : errText(reply);
  const ok = h('button', {
    type: 'button',
    class: 'vs-gold',
    text: 'OK',
    on: { click: () => closeLayer(panel) },
  });
  dialog(panel, 'Share to Facebook', h('p', { text }), h('div', { class: 'vs-row vs-end' }, ok));
}
