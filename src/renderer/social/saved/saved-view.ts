/*
 * Shows the saved posts or the saved games, with tabs for the kind and chips for the folder.
 * `keep` turns the argument of the view into state, and `draw` reads the kind and folder from
 * there to build its request. The folders in the reply go back into the state, where the empty
 * message and the move dialog find them. A press on a tab comes round again through `panel.show`
 * with the kind as argument.
 */
import type { SavedKind } from '../../../common/social/saved';
import { h } from '../../elements';
import { postCard } from '../feed/post-card';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { gamesGrid } from '../people/games-grid';
import { folderChips } from './folders';

const KINDS = {
  post: {
    tab: '🔖 Posts',
    title: '🔖 Saved',
    none: 'Save a post from its ⋯ menu and it waits for you here. Only you can see this list.',
    noneHere: 'Open a saved post’s ⋯ menu and pick 📁 Move to folder.',
  },
  game: {
    tab: '🕒 Games',
    title: '🕒 Play later',
    none: 'Tap 🕒 Play later on a game and it waits for you here. Only you can see this list.',
    noneHere: 'Tap 📁 on a saved game to put it here.',
  },
} as const;

/** The player's private lists: posts to read again, and games to play later. */
export const savedView: View = {
  tab: 'me',
  // An argument that is neither kind keeps the one shown last.
  keep(state, argument) {
    const kind = argument === 'post' || argument === 'game' ? argument : state.savedKind;
    // Going from posts to games starts at all folders; coming back to the same kind keeps the
    // folder.
    if (kind !== state.savedKind) state.savedFolder = null;
    state.savedKind = kind;
  },
  async draw(panel) {
    const { state, body } = panel;
    // Held in a constant so that, after the waits below, it can be compared with what the state
    // says by then.
    const kind = state.savedKind;
    body.append(subHead(panel, KINDS[kind].title), kindTabs(panel));

    // Null asks for `?kind=post` alone, folder 7 for `?kind=post&folder=7`.
    const list = (folder: number | null) =>
      panel.call(`/social/saved?kind=${kind}${folder === null ? '' : `&folder=${folder}`}`);
    let reply = await list(state.savedFolder);
    if (reply.status === 404 && state.savedFolder !== null) {
      // Deleted on another device.
      state.savedFolder = null;
      reply = await list(null);
    }
    // The player may have left or changed tabs during the request; a late reply must not add its
    // list to another page.
    if (!panel.shows('saved') || state.savedKind !== kind) return;
    if (!reply.ok) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    const { note: why, folders = [], posts = [], games = [] } = reply.j;
    if (why) {
      body.append(note(why));
      return;
    }
    // Must come before `nothing`, which looks up the folder's name in the state.
    state.folders = folders;
    body.append(folderChips(panel, folders));
    if (kind === 'game' && games.length > 0) body.append(gamesGrid(panel, games, false));
    else if (kind === 'post' && posts.length > 0) {
      body.append(...posts.map((post) => postCard(panel, post)));
    } else body.append(nothing(panel));
  },
};

function kindTabs(panel: Panel): HTMLElement {
  return h(
    'div',
    { class: 'vs-kinds', role: 'tablist', 'aria-label': 'Saved' },
    (Object.keys(KINDS) as SavedKind[]).map((kind) =>
      h('button', {
        type: 'button',
        role: 'tab',
        text: KINDS[kind].tab,
        'aria-selected': String(kind === panel.state.savedKind),
        on: { click: () => panel.show('saved', kind) },
      }),
    ),
  );
}

function nothing({ state }: Panel): HTMLElement {
  const { none, noneHere } = KINDS[state.savedKind];
  const folder = state.folders?.find(({ id }) => id === state.savedFolder);
  return h(
    'div',
    { class: 'vs-empty' },
    h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: folder ? '📁' : '🔖' }),
    h('p', { text: folder ? `Nothing in “${folder.name}” yet. ${noneHere}` : none }),
  );
}
