/*
 * Draws the search screen and runs the search behind it. Enter or the button hands the trimmed
 * text to `find`, which keeps it in `state.findQ`, asks the server and replaces the contents of
 * the results box. The helpers further down turn the reply into titled sections of rows and cards,
 * whose clicks lead on through the panel. `findQ` does two jobs: it lets a later drawing repeat
 * the search, and it tells a late answer whether it is still wanted.
 */
import type { SocialGame } from '../../../common/social/games';
import type { PersonSummary } from '../../../common/social/people';
import type { FoundGroup } from '../../../common/social/self';
import { h } from '../../elements';
import { offerKeyboard } from '../../typed-words';
import { thumbInto } from '../feed/game-pictures';
import { playGame } from '../feed/play-game';
import { postCard } from '../feed/post-card';
import { avatar, gavatar } from '../frame/avatar';
import { badgeBtns } from '../frame/game-badges';
import { playUrl } from '../frame/games';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';

const LONGEST = 40;
/**
 * Caps the people alone; games, posts and groups are shown in the number the reply brings.
 */
const MOST_PEOPLE = 8;
/** What a user name may be looked for by. */
const NAME = /^\w{2,24}$/;

/** One search through people, games, posts and groups. */
export const searchView: View = {
  tab: 'feed',
  async draw(panel) {
    const { state, body } = panel;
    const field = h('input', {
      type: 'search',
      maxlength: LONGEST,
      'data-act': 'findInput',
      'aria-label': 'Search',
      placeholder: 'Search games, posts, groups, people',
    });
    field.defaultValue = state.findQ;
    const results = h('div', { class: 'vs-results', 'aria-live': 'polite' });
    const run = () => {
      // From here `value` and `defaultValue` are equal until the player types again.
      field.defaultValue = field.value;
      return find(panel, field.value.trim(), results);
    };
    // No form is built around the field, so Enter has to start the search by hand.
    field.onkeydown = ({ key }) => {
      if (key === 'Enter') void run();
    };
    body.append(
      subHead(panel, '🔍 Search', state.findBack),
      h(
        'div',
        { class: 'vs-row vs-findrow' },
        field,
        h('button', {
          type: 'button',
          class: 'vs-gold',
          'data-act': 'find',
          text: 'Search',
          on: { click: run },
        }),
      ),
      results,
    );
    // Words from last time are searched for anew, and drawing ends when that search does. The
    // keyboard is offered only when there is nothing to repeat.
    if (state.findQ) await run();
    else setTimeout(() => offerKeyboard(field), 30);
  },
};

async function find(panel: Panel, words: string, results: HTMLElement): Promise<void> {
  const { state } = panel;
  // Set before the length check, so that even too short a word drops a search under way: with
  // “cat” still loading, entering “c” makes the answer for “cat” fail the comparison below.
  state.findQ = words;
  if (words.length < 2) {
    results.replaceChildren(note('Type 2 or more letters.'));
    return;
  }
  results.replaceChildren(note('Searching…'));
  // Both requests run side by side. People are asked for only if the words could be a user name:
  // “red car” has a space, so `people` is null. The pattern also lets the words go into the
  // address unescaped.
  const [reply, people] = await Promise.all([
    panel.call('/social/find', { method: 'POST', body: { q: words } }),
    NAME.test(words) ? panel.call(`/social/search?q=${words}`) : null,
  ]);
  // They have gone on, or look for something else by now.
  if (!panel.shows('search') || state.findQ !== words) return;
  const found = reply.j;
  // A reply can succeed and still carry a note, which is then shown in place of results.
  if (!reply.ok || found.note) {
    results.replaceChildren(reply.ok ? note(found.note!) : note(errText(reply), 'vs-err'));
    return;
  }
  // A skipped or failed search for people just leaves their section out; the other results still
  // show.
  const persons = ((people?.ok && people.j.results) || []).slice(0, MOST_PEOPLE);
  const { games = [], posts = [], groups = [] } = found;
  // Each helper gives a flat list, empty without hits. Two people and three posts make 2 + 4 = 6
  // elements: a title and one list, then a title and three cards. A length of 0 therefore means
  // that nothing was found.
  const sections = [
    wrapped(
      '👫 People',
      'vs-list',
      persons.map((person) => personRow(panel, person)),
    ),
    wrapped(
      '🎮 Games',
      'vs-games',
      games.map((game) => gameCard(panel, game)),
    ),
    section(
      '📰 Posts',
      posts.map((post) => postCard(panel, post)),
    ),
    wrapped(
      '👥 Groups',
      'vs-list',
      groups.map((group) => groupRow(panel, group)),
    ),
  ].flat();
  results.replaceChildren(
    ...(sections.length ? sections : [note(`Nothing found for “${words}”.`, 'vs-empty')]),
  );
  // Added after the replacement above, which would wipe it out, and shown with or without hits.
  if (state.access?.age === 'kid') {
    results.append(
      h('p', {
        class: 'vs-hint',
        text: 'You see your friends’ posts and games everyone can play.',
      }),
    );
  }
}

const section = (title: string, found: HTMLElement[]): HTMLElement[] =>
  found.length ? [h('h3', { text: title }), ...found] : [];

/**
 * The inner check matters: an empty `div` would count as something found and put a title over
 * nothing.
 */
const wrapped = (title: string, look: string, found: HTMLElement[]): HTMLElement[] =>
  section(title, found.length ? [h('div', { class: look }, found)] : []);

function personRow(panel: Panel, { username, display_name, avatar: face }: PersonSummary) {
  return h(
    'button',
    {
      type: 'button',
      class: 'vs-item',
      'data-user': username,
      on: { click: () => panel.show('profile', username) },
    },
    avatar(face, 'sm'),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: display_name }),
      h('small', { text: `@${username}` }),
    ),
  );
}

function gameCard(panel: Panel, game: SocialGame): HTMLElement {
  const { id, title, thumb, by, badges } = game;
  const picture = h('div', { class: 'vs-cover', text: '🎮' });
  // Not awaited, so the card is there at once, with 🎮 standing in the cover.
  void thumbInto(panel, picture, thumb, `Picture of ${title}`);
  return h(
    'article',
    { class: 'vs-game', 'data-game': id },
    picture,
    h('b', { text: title }),
    by &&
      h('button', {
        type: 'button',
        class: 'vs-bare',
        text: `by ${by.display_name}`,
        on: { click: () => panel.show('profile', by.username) },
      }),
    h(
      'div',
      { class: 'vs-row' },
      playUrl(game) &&
        h('button', {
          type: 'button',
          class: 'vs-gold vs-sm',
          'data-act': 'playFound',
          text: '▶ Play',
          on: { click: () => playGame(panel, game) },
        }),
      badgeBtns(panel, badges, id),
    ),
  );
}

function groupRow(panel: Panel, { id, name, avatar: face, member, members }: FoundGroup) {
  // An unknown count shows as nothing, while 0 gives “0 members” and 1 gives “1 member”.
  const count = members === undefined ? '' : `${members} member${members === 1 ? '' : 's'}`;
  return h(
    'button',
    {
      type: 'button',
      class: 'vs-item',
      'data-group': id,
      on: { click: () => panel.show('group', id) },
    },
    gavatar(face, 'sm'),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: name }),
      h('small', { text: `${member ? 'You’re in it · ' : ''}${count}` }),
    ),
  );
}
