/*
 * Builds the strip of bubbles from posts already at hand and returns it at once, then lets two
 * requests add to it. The bubble for sharing a game comes first, followed by one for each friend
 * with something to show. Stories are put in front when they arrive, and a way to find friends
 * goes to the end if there are none. Pictures load later into a layer of their own, so a bubble
 * has words or a sign from the start. Clicks lead to the game, the friend's posts or the story
 * viewer.
 */
import { cut } from '../../../common/cut';
import type { Post } from '../../../common/social/feed';
import type { StoryItem } from '../../../common/social/media';
import { textNoVids } from '../../../common/social/outside-video';
import { type Avatar, COLORS } from '../../../common/social/people';
import { h } from '../../elements';
import { thumbInto } from '../feed/game-pictures';
import { playGame } from '../feed/play-game';
import { postSeries } from '../feed/post-series';
import { plainText } from '../feed/rich-text';
import { shareOwnGame } from '../feed/share-game';
import { avatar } from '../frame/avatar';
import { playUrl } from '../frame/games';
import type { Panel } from '../panel';
import { mediaPic } from './load-media';
import { mediaDialog } from './media-dialog';
import { storyViewer } from './story-viewer';

const MOST_FRIENDS = 10;
const LONGEST_ART = 90;

/** Tall bubbles on top of the feed: stories, and what each friend posted last. */
export function storyRow(panel: Panel, posts: Post[]): HTMLElement {
  const { state } = panel;
  const friends = newestOfEach(posts, state.me?.username).map((post) =>
    postBubble(panel, post, posts),
  );
  const row = h(
    'div',
    { class: 'vs-stories', role: 'list', 'aria-label': 'Friends’ latest games and posts' },
    listed(addBubble(panel, 'Share a game', () => shareOwnGame(panel))),
    friends.map(listed),
  );
  if (friends.length === 0) void offerFriends(panel, row);
  if (state.cfg?.media) void addMediaStories(panel, row);
  return h('section', { class: 'vs-storyrow', 'aria-label': 'Latest from friends' }, row);
}

/** For who has no friends yet; those of others just have not posted. */
async function offerFriends(panel: Panel, row: HTMLElement): Promise<void> {
  const { ok, j } = await panel.call('/social/friends');
  // A failed request says nothing about how many friends there are, so it offers nothing either.
  if (!ok || j.friends?.length) return;
  const find = h(
    'button',
    {
      type: 'button',
      class: 'vs-story vs-findfriends',
      on: { click: () => panel.show('friends') },
    },
    h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '👫' }),
    h('small', { text: 'Friends’ games show here' }),
    h('b', { text: 'Find friends' }),
  );
  row.append(listed(find));
}

const listed = (bubble: HTMLElement) => h('div', { role: 'listitem' }, bubble);

/**
 * Keeps the first fitting post of each author, which is the newest only if the posts come newest
 * first. Posts without an author, one's own and those with nothing to show are passed over. Posts
 * by Ann, Ben and Ann again give two entries, with Ann's first post kept.
 */
function newestOfEach(posts: Post[], self: string | undefined): Post[] {
  const newest = new Map<string, Post>();
  for (const post of posts) {
    const { author, game, text, media, photos } = post;
    // Tested before anything is added, so the map never grows past the limit, and the remaining
    // posts need not be looked at.
    if (newest.size === MOST_FRIENDS) break;
    if (!author || author.username === self || newest.has(author.username)) continue;
    if (game || text || media || photos.length > 0) newest.set(author.username, post);
  }
  return [...newest.values()];
}

/**
 * Somebody without a colour gets the first one, and a number past the end wraps around: among 8
 * colours, 9 would pick the one at index 1.
 */
const colorOf = (person: Avatar | null | undefined) => COLORS[(person?.c ?? 0) % COLORS.length];

/** One's own face with a plus: something to add. */
function addBubble(panel: Panel, label: string, click: () => unknown): HTMLElement {
  return h(
    'button',
    { type: 'button', class: 'vs-story vs-addstory', on: { click } },
    h(
      'span',
      { class: 'vs-face' },
      avatar(panel.state.me?.avatar, 'lg'),
      h('i', { class: 'vs-plus', 'aria-hidden': 'true', text: '+' }),
    ),
    h('b', { text: label }),
  );
}

/**
 * `name` is what stands in the bubble, while `label` is what a screen reader says in place of all
 * its contents, so it must also tell what a click does or shows.
 */
interface Bubble {
  person: Avatar;
  name: string;
  label: string;
  art: HTMLElement;
  /** The signs of its ring: "vs-unseen", "vs-closeonly". */
  ring?: string;
  click(): unknown;
}

function bubble({ person, name, label, art, ring = '', click }: Bubble): HTMLElement {
  return h(
    'button',
    {
      type: 'button',
      class: 'vs-story',
      'aria-label': label,
      bg: colorOf(person),
      on: { click },
    },
    art,
    h('span', { class: `vs-face ${ring}`.trim() }, avatar(person, 'sm')),
    h('b', { text: name }),
  );
}

function postBubble(panel: Panel, post: Post, posts: Post[]): HTMLElement {
  // A post with several pictures and no single one is shown by its first. Where that gives
  // nothing, the picture of the game is tried below.
  const { author, game, text, media = post.photos[0] } = post;
  const name = author.display_name || author.username;
  const layer = h('span', { class: 'vs-artpic' });
  // A game shows its title. Otherwise the text is used without its video links and cut to length,
  // and if nothing remains, as when the post was only a link, a sign takes its place.
  const art = h(
    'span',
    { class: 'vs-art' },
    game && h('span', { class: 'vs-sign', text: '🎮' }),
    h('span', {
      class: 'vs-artwords',
      text: game
        ? game.title
        : cut(plainText(textNoVids(text), post.mentions), LONGEST_ART) || (post.media ? '🎬' : '🖼️'),
    }),
    layer,
  );
  if (media) void layPicture(panel, layer, media);
  else void thumbInto(panel, layer, game?.thumb);
  // A game is started only if it has an address to play at; without one the click opens the
  // friend's posts, as it does for a post without a game.
  const click = () => {
    if (game && playUrl(game)) return playGame(panel, game);
    const theirs = posts.filter((each) => each.author?.username === author.username);
    return postSeries(panel, theirs, name);
  };
  const label = game ? `Play ${game.title} by ${name}` : `Post by ${name}`;
  return bubble({ person: author.avatar, name, label, art, click });
}

async function layPicture(
  panel: Panel,
  layer: HTMLElement,
  media: Parameters<typeof mediaPic>[1],
): Promise<void> {
  // Without a picture the layer stays empty, and the words of the bubble remain.
  const src = await mediaPic(panel, media);
  if (src) layer.replaceChildren(h('img', { src, alt: '' }));
}

/** What a story's bubble shows. */
export function storyArt(panel: Panel, item: StoryItem): HTMLElement {
  const layer = h('span', { class: 'vs-artpic' });
  // An item without parts has no picture to ask for, so its sign and caption must do.
  if (item.parts) void layPicture(panel, layer, item);
  return h(
    'span',
    { class: 'vs-art' },
    h('span', { class: 'vs-sign', text: item.kind === 'video' ? '🎬' : '🖼️' }),
    h('span', { class: 'vs-artwords', text: item.caption }),
    layer,
  );
}

/** Puts the stories in front, once they are there. */
export async function addMediaStories(panel: Panel, row: HTMLElement): Promise<void> {
  const { ok, j } = await panel.call('/social/stories');
  if (!ok || !j.on) return;
  const people = j.people ?? [];
  // Each person must have at least one item, because the last one gives the bubble its picture.
  // The viewer, though, starts at that person's first item.
  const bubbles = people.map((person) => {
    const { user, items, unseen, mine } = person;
    const name = mine ? 'Your story' : user.display_name || user.username;
    // An unseen story with an item for close friends gives "vs-unseen vs-closeonly"; one that is
    // seen and open to all friends gives an empty ring.
    const signs = [unseen && 'vs-unseen', items.some(({ close }) => close) && 'vs-closeonly'];
    return bubble({
      person: user.avatar,
      name,
      art: storyArt(panel, items.at(-1)!),
      label: (mine ? name : `${name}’s story`) + (unseen ? ' (new)' : ''),
      ring: signs.filter(Boolean).join(' '),
      click() {
        // The viewer takes people out of this same array when their last story is deleted, so the
        // place is looked up at the click, and whoever is gone opens nothing.
        const place = people.indexOf(person);
        if (place >= 0) storyViewer(panel, people, place);
      },
    });
  });
  // Whoever already has a story finds it in a bubble of its own, so the one with the plus would be
  // a second "Your story".
  if (j.can_post && !people.some(({ mine }) => mine)) {
    bubbles.unshift(addBubble(panel, 'Your story', () => mediaDialog(panel, 'story')));
  }
  if (bubbles.length === 0) return;
  row.prepend(...bubbles.map(listed));
  // What is put in front could otherwise lie out of sight to the left.
  row.scrollLeft = 0;
}
