/*
 * Builds the card of a post by running a fixed list of part functions from top to bottom, each
 * given the same panel, post and `full` flag. A part decides for itself whether it has anything to
 * show, so a new block needs only its place in the list. `full` marks the post's own page, where
 * the head drops its link to the group and the comment button is left out. Pictures, polls and
 * link previews fill or update themselves after the card has been returned.
 */
import { cut } from '../../../common/cut';
import type { GameSummary, Post } from '../../../common/social/feed';
import { h } from '../../elements';
import { age } from '../frame/age';
import { avatar } from '../frame/avatar';
import { badgeBtns } from '../frame/game-badges';
import { playUrl } from '../frame/games';
import { gallery } from '../media/gallery';
import { mediaBox } from '../media/media-box';
import { outsideVideos } from '../media/outside-card';
import type { Panel } from '../panel';
import { laterBtn } from '../saved/save';
import { flairChips } from './flairs';
import { thumbInto } from './game-pictures';
import { previews } from './link-previews';
import { COMMENTS, openPost } from './open-post';
import { playGame } from './play-game';
import { pollBox } from './poll-box';
import { postMenu } from './post-menu';
import { reactBar } from './react-bar';
import { richText, whyPlain } from './rich-text';
import { seenWatch } from './seen';

/**
 * A part may give one node, several or nothing; null, undefined and false stand for nothing.
 */
type Part = (
  panel: Panel,
  post: Post,
  full: boolean,
) => (Node | null | undefined | false)[] | Node | null | undefined | false;

/** A card from top to bottom. */
const PARTS: Part[] = [
  (_panel, post) => [
    post.pinned && h('p', { class: 'vs-mark', text: '📌 Pinned' }),
    post.pending && h('p', { class: 'vs-mark', text: '⏳ Waiting for a mod' }),
  ],
  head,
  flairChips,
  words,
  (panel, post) => post.poll && pollBox(panel, post),
  (panel, post) => previews(panel, post.text),
  gameBlock,
  pictures,
  (panel, post, full) =>
    h(
      'div',
      { class: 'vs-postfoot' },
      reactBar(panel, 'post', post.id, post.reactions, post.my_reaction),
      comments(panel, post, full),
    ),
  views,
];

/** A post, wherever it shows. `full` on its own page, where its comments stand below. */
export function postCard(panel: Panel, post: Post, full = false): HTMLElement {
  // `flatMap` opens the arrays that some parts return, so their nodes become direct children of
  // the card like the rest.
  const card = h(
    'article',
    { class: 'vs-card vs-post', 'data-post': post.id },
    PARTS.flatMap((part) => part(panel, post, full)),
  );
  // Views are watched on other people's posts only, and not while a post still waits for a mod.
  if (!post.mine && !post.pending) seenWatch(panel, card, post.id);
  return card;
}

/**
 * In a feed, a group post has two buttons: the name leads to the profile and the line below to the
 * group. Otherwise one button holds both and leads to the profile.
 */
function head(panel: Panel, post: Post, full: boolean): HTMLElement {
  const { author, group } = post;
  const name = h('b', { text: author.display_name || author.username });
  const line = h('small', null, postedLine(post));
  const profile = () => panel.show('profile', author.username);
  // Used just by the button that is drawn when there is a group, which the `!` relies on.
  const posts = () => panel.show('group', group!.id, 'posts');
  return h(
    'header',
    { class: 'vs-posthead' },
    avatar(author.avatar, null, author.online),
    group && !full
      ? h(
          'div',
          { class: 'vs-who' },
          h('button', { type: 'button', class: 'vs-bare vs-half', on: { click: profile } }, name),
          h('button', { type: 'button', class: 'vs-bare vs-half', on: { click: posts } }, line),
        )
      : h(
          'div',
          { class: 'vs-who' },
          h('button', { type: 'button', class: 'vs-bare', on: { click: profile } }, name, line),
        ),
    privLabel(post),
    h('button', {
      type: 'button',
      class: 'vs-icon vs-ghost',
      title: 'More',
      'aria-label': 'More options',
      text: '⋯',
      on: { click: () => postMenu(panel, post) },
    }),
  );
}

/** What was done, where and when. */
function postedLine(post: Post): (Node | string)[] {
  // A text post has no verb. A game in a group called Chess gives "shared a game in Chess · " and
  // then the age, while a text post outside a group begins with the age.
  const what = { text: '', game: 'shared a game', media: 'posted' }[post.kind];
  const where = post.group ? `in ${post.group.name}` : '';
  const done = [what, where].filter(Boolean).join(' ');
  const edited = post.edited_at ? ' · edited' : '';
  return [done && `${done} · `, age(post.at), edited];
}

function privLabel(post: Pick<Post, 'privacy'>): HTMLElement | null {
  if (post.privacy !== 'me') return null;
  return h('span', { class: 'vs-pill', title: 'Only you can see this post', text: '🔒 Only me' });
}

function words(panel: Panel, post: Post): (Node | null)[] {
  // When outside videos are found, their box goes below and `found.text` is shown in place of the
  // post's text. The link previews still search the full text.
  const found = outsideVideos(panel, post.text);
  const text = found ? found.text : post.text;
  return [
    text ? richText(panel, 'p', 'vs-text', text, post.mentions) : null,
    whyPlain(post),
    found ? found.box : null,
  ];
}

function gameBlock(panel: Panel, { game, mine }: Post): HTMLElement | null {
  if (!game) return null;
  const isPlayable = playUrl(game) !== null;
  const description = game.description ?? '';
  const about = cut(description, 90);
  // The cut text differs from the description only when something was taken off, and then the
  // paragraph gets the extra class.
  const look = about === description ? 'vs-hint' : 'vs-hint vs-goeson';
  // The Play button needs the page layout as well as an address. The cover asks for the address
  // alone, so it can start the game in other layouts too.
  const canPlay = panel.options.layout === 'page' && isPlayable;
  return h(
    'div',
    { class: 'vs-game', 'data-game': game.id },
    game.thumb && coverOf(panel, game),
    h(
      'button',
      {
        type: 'button',
        class: 'vs-bare',
        title: 'Open the game page',
        on: { click: () => panel.show('game', game.id) },
      },
      h('b', { text: `🎮 ${game.title}` }),
    ),
    about ? h('p', { class: look, text: about }) : null,
    h(
      'div',
      { class: 'vs-row vs-badges' },
      canPlay
        ? h('button', {
            type: 'button',
            class: 'vs-gold',
            text: '▶ Play',
            on: { click: () => playGame(panel, game) },
          })
        : null,
      badgeBtns(panel, game.badges, game.id),
      !mine && laterBtn(panel, game),
    ),
  );
}

/** Its picture, which a mouse or finger presses to play; the buttons below do the same for everybody. */
function coverOf(panel: Panel, game: GameSummary): HTMLElement {
  // A game without an address to play at opens its game page instead, so the cover always leads
  // somewhere.
  const press = () => (playUrl(game) ? playGame(panel, game) : panel.show('game', game.id));
  const cover = h('button', {
    type: 'button',
    tabindex: -1,
    'aria-hidden': 'true',
    text: '🎮',
    class: playUrl(game) ? 'vs-cover vs-playable' : 'vs-cover',
    on: { click: press },
  });
  // Without a picture the emoji stays as the cover.
  void thumbInto(panel, cover, game.thumb);
  return cover;
}

function pictures(panel: Panel, post: Post): HTMLElement | null | undefined {
  // Several photos go to the gallery. With one or none, `media` decides, and a post without it
  // shows nothing here.
  if (post.photos.length > 1) return gallery(panel, post);
  return post.media && mediaBox(panel, post.media);
}

function comments(panel: Panel, { id, comment_count: count }: Post, full: boolean) {
  if (full) return null;
  // A count of 0 gives an invitation to comment, 1 gives "1 comment" and 2 gives "2 comments".
  const text = count > 0 ? `💬 ${count} comment${count === 1 ? '' : 's'}` : '💬 Comment';
  const open = () => openPost(panel, id, COMMENTS);
  return h('button', { type: 'button', class: 'vs-flat vs-grow', text, on: { click: open } });
}

function views(_panel: Panel, { mine, views: count }: Post): HTMLElement | null {
  // Testing the type rather than the truth lets a count of 0 through, so an author sees "0 views";
  // a missing count shows nothing.
  if (!mine || typeof count !== 'number') return null;
  return h('p', {
    class: 'vs-hint',
    title: 'Only you see this. It counts people, never says who.',
    text: `👁️ ${count} view${count === 1 ? '' : 's'} · only you see this`,
  });
}
