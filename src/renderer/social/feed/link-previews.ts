/*
 * Finds links to the product's own games, posts and arena in a text and builds cards for them. The
 * arena card is made from fixed content, while a game or post link first gets a placeholder that
 * is filled or removed when the server answers. The requests are kept as promises in
 * `panel.state.linkPreviews`, so cards drawn later for the same link share them. Clicks on the
 * cards' buttons stop there and don't reach the elements around them.
 */
import { PRODUCT_SITE, siteRule } from '../../../common/sites';
import { ARENA_URL } from '../../../common/social/outside';
import type { LinkPreview } from '../../../common/social/previews';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';
import { openPage } from '../frame/open-page';
import type { Panel } from '../panel';
import { thumbInto } from './game-pictures';

const SITE = `https?://(?:www\\.)?${siteRule(PRODUCT_SITE)}`;
/** A game's or a post's own link. */
const SHARED = new RegExp(`${SITE}/(?:g/[a-z2-9]{7}|s/\\d{1,12}-[0-9a-f]{16})\\b`, 'g');
/**
 * The lookahead wants the address to end here, so `/arena?x` and `/arena/.` count but `/arenas`
 * and `/arena/x` don't. Without the `g` flag, `test` keeps no position between calls.
 */
const ARENA = new RegExp(`${SITE}/arena/?(?=$|[\\s?#).,!])`, 'i');
const MOST = 2;

/** Cards for the links to games and posts in a text; null when it has none. */
export function previews(panel: Panel, text: string | null | undefined): HTMLElement | null {
  const words = text ?? '';
  // Repeats are dropped before the cut: links A, A, B, C give cards for A and B. With no match,
  // `match` returns null, which makes an empty set.
  const links = [...new Set(words.match(SHARED))].slice(0, MOST);
  const hasArena = ARENA.test(words);
  if (!links.length && !hasArena) return null;
  return h(
    'div',
    { class: 'vs-previews' },
    hasArena && arenaCard(panel),
    links.map((link) => slot(panel, link)),
  );
}

function slot(panel: Panel, link: string): HTMLElement {
  const place = h('div', { class: 'vs-pv', text: '🔗 Loading preview…' });
  // The placeholder is returned before the answer is in, and the callback later changes that same
  // element wherever it has been put.
  void ask(panel, link).then((preview) => {
    if (!preview) {
      place.remove();
      return;
    }
    // A game with a picture gets its own look; a post never does, even when its game has a thumb.
    const hasPicture = !preview.gone && preview.kind === 'game' && preview.thumb;
    if (preview.gone) place.classList.add('vs-pvgone');
    else if (hasPicture) place.classList.add('vs-pvgame');
    place.replaceChildren(...pvCard(panel, preview));
  });
  return place;
}

/** Each link is asked for once, however often it is repeated. */
function ask(panel: Panel, link: string): Promise<LinkPreview | null> {
  const { linkPreviews } = panel.state;
  const known = linkPreviews.get(link);
  if (known) return known;
  const asked = panel
    .call('/social/preview', { method: 'POST', body: { u: link } })
    .then(({ ok, j }) => (ok && j.preview) || null);
  // Stored before it settles, so a second card drawn meanwhile waits for the same request. A null
  // from a refused reply is kept too, and that link isn't asked for again while the map holds it.
  linkPreviews.set(link, asked);
  return asked;
}

function pvCard(panel: Panel, preview: LinkPreview): HTMLElement[] {
  // Comes first because a preview that is gone shows just its text, whichever kind it is.
  if (preview.gone) {
    return [h('span', { text: `${preview.kind === 'game' ? '🎮' : '📰'} ${preview.text}` })];
  }
  if (preview.kind === 'game') {
    const { title, by, thumb, play } = preview;
    return card(picture(panel, '🎮', title, thumb), [
      h('b', { text: title }),
      by ? h('small', { text: `by ${by}` }) : null,
      playBtn(panel, play),
    ]);
  }
  const { author, text, game, id } = preview;
  // The avatar stands in the picture's place, and stays there when the post has no game or the
  // game has no thumb.
  return card(picture(panel, avatar(author.avatar), game?.title, game?.thumb), [
    h('b', { text: author.display_name }),
    text ? h('span', { class: 'vs-pvtext', text }) : null,
    game ? h('small', { text: `🎮 ${game.title}` }) : null,
    h(
      'div',
      { class: 'vs-row' },
      game?.play ? playBtn(panel, game.play) : null,
      button('Open post ›', () => panel.show('post', id)),
    ),
  ]);
}

/**
 * Returns two loose elements instead of a wrapper, since the placeholder itself becomes the card
 * around them.
 */
const card = (box: HTMLElement, words: (HTMLElement | null)[]): HTMLElement[] => [
  box,
  h('div', { class: 'vs-words' }, words),
];

function picture(
  panel: Panel,
  sign: HTMLElement | string,
  title?: string,
  thumb?: string,
): HTMLElement {
  const box = h('div', { class: 'vs-pvpic' }, sign);
  void thumbInto(panel, box, thumb, `Picture of ${title}`);
  return box;
}

/** The card under it does not hear of the press. */
function button(text: string, press: () => unknown): HTMLButtonElement {
  const click = (event: Event) => {
    event.stopPropagation();
    void press();
  };
  return h('button', { type: 'button', class: 'vs-sm', text, on: { click } });
}

/**
 * Goes straight to openPage with the address from the preview, so the playTap step of playGame
 * doesn't run here.
 */
const playBtn = (panel: Panel, address: string) => button('▶ Play', () => openPage(panel, address));

/** The portal's own team game needs no asking. */
function arenaCard(panel: Panel): HTMLElement {
  // With the phone option set, Play is a plain link to a new tab; otherwise it goes through
  // openPage like the other cards.
  return h(
    'div',
    { class: 'vs-pv vs-pvgame' },
    h(
      'div',
      { class: 'vs-pvpic' },
      h('img', {
        src: 'arena-share.jpg',
        loading: 'lazy',
        alt: 'Heroes face a huge boss in Skarnwell Legends',
      }),
    ),
    h(
      'div',
      { class: 'vs-words' },
      h('b', { text: 'Skarnwell Legends' }),
      h('small', { text: 'Free browser MOBA · 3v3, 5v5 and 10v10' }),
      panel.options.phone
        ? h('a', {
            href: ARENA_URL,
            target: '_blank',
            rel: 'noopener noreferrer',
            text: '▶ Play',
          })
        : playBtn(panel, ARENA_URL),
    ),
  );
}
