import type { GameSummary, Post } from '../../../common/social/feed';
import { plainVideoLinks } from '../../../common/social/outside-video';
import { BADGES } from '../../../common/social/people';
import type { Replies } from '../../../common/social/replies';
import { h } from '../../elements';
import { buildSheet } from '../frame/build-sheet';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash, note } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';
import { alsoFacebook } from './facebook';

/** One of the player's own published games, as the picker gives it. */
export type OwnGame = Pick<GameSummary, 'id' | 'title' | 'badges'>;

/** A game on this device that has no link yet. */
interface LocalGame {
  id: string;
  name: string;
  engine: string;
}

/** Shows a new post: on a small screen it stands far below the composer. What is not here is told of. */
export function showNewPost(panel: Panel, post: { id: number } | undefined, told: string): void {
  const { body, state } = panel;
  const card = post && body.querySelector<HTMLElement>(`.vs-post[data-post="${post.id}"]`);
  // Then the composer has something to say.
  if (state.fbAfter) return;
  if (!card) {
    flash(panel, told);
    return;
  }
  // As tall as it is, not as tall as a post out of sight is taken to be.
  card.style.contentVisibility = 'visible';
  const below = card.getBoundingClientRect().top - body.getBoundingClientRect().top;
  if (below > body.clientHeight / 2) body.scrollTop += below - body.clientHeight / 4;
}

/** What has been posted is shared outside too, if that was wanted, and shown to its author. */
export async function posted(
  panel: Panel,
  { post, pending, text = '' }: Replies['POST /social/posts'],
  told: string,
  alsoFb: boolean,
): Promise<void> {
  const { state } = panel;
  state.fbAfter = null;
  if (alsoFb && !pending) await alsoFacebook(panel, post.id);
  if (state.view === 'feed' || state.view === 'group') await panel.render();
  showNewPost(panel, post, told);
  if (pending) flash(panel, text);
}

/** What a post is made of: words, or a game. */
export type NewPost = { group_id?: number } & ({ text: string } | { game_id: string });

/** Posts to the feed, or to a group. */
export function sendPost(panel: Panel, body: NewPost) {
  const place = body.group_id ? (`/social/feed?group=${body.group_id}` as const) : '/social/feed';
  return sendOnce(panel, '/social/posts', body, place, ({ posts }, isNew) => {
    const isIt = ({ text, game }: Post) =>
      'text' in body ? text === plainVideoLinks(body.text) : game?.id === body.game_id;
    const post = posts?.find((each) => each.mine && isNew(each) && isIt(each));
    return post && { post, pending: post.pending, text: 'Sent! A mod looks at it first.' };
  });
}

/** Posts a published game to the feed, or to a group. */
export async function postGame(
  panel: Panel,
  game: Pick<OwnGame, 'id' | 'title'>,
  button?: HTMLButtonElement | null,
  group?: number | null,
  alsoFb = false,
): Promise<void> {
  const { state } = panel;
  if (button) button.disabled = true;
  const reply = await sendPost(panel, { game_id: game.id, ...(group && { group_id: group }) });
  if (button) button.disabled = false;
  closeLayer(panel);
  if (!reply.ok) {
    await panel.render(errText(reply));
    return;
  }
  if (alsoFb) state.alsoFb = false;
  const where = group ? 'the group' : 'your feed';
  await posted(panel, reply.j, `Posted “${game.title}” to ${where}!`, alsoFb);
}

/** Lets the player post one of their games to the feed, or to a group. */
export function shareOwnGame(panel: Panel, group?: number | null, alsoFb = false): Promise<void> {
  const title = group ? 'Share a game with the group' : 'Share a game to your feed';
  return pickGame(panel, title, (game, button) => postGame(panel, game, button, group, alsoFb));
}

/** Lets the player choose one of their published games. */
export async function pickGame(
  panel: Panel,
  title: string,
  onPick: (game: OwnGame, button: HTMLButtonElement) => unknown,
): Promise<void> {
  const loading = note('Loading your games…');
  const list = h('div', { class: 'vs-postmenu' }, loading);
  const cancel = h('button', {
    type: 'button',
    text: 'Cancel',
    on: { click: () => closeLayer(panel) },
  });
  dialog(panel, title, list, h('div', { class: 'vs-row vs-end' }, cancel));

  const reply = await panel.call('/social/my-games');
  const games = reply.ok ? (reply.j.games ?? []) : [];
  const local = (await localGames(panel)).filter(({ id }) => !games.some((game) => game.id === id));
  loading.remove();
  if (!reply.ok && local.length === 0) {
    list.append(note(errText(reply), 'vs-err'));
    return;
  }
  if (games.length + local.length === 0) {
    list.append(...noGames(panel));
    return;
  }
  for (const game of games) {
    const badges = (game.badges ?? []).map(
      ({ kind }) => (BADGES as Record<string, string>)[kind] ?? kind,
    );
    const button = gameRow(`🎮 ${game.title}`, badges.join(' · '));
    button.onclick = () => onPick(game, button);
    list.append(button);
  }
  if (local.length === 0) return;
  const hint =
    games.length > 0
      ? 'More of your games (get a link to share):'
      : 'Your games: tap one to get a link friends can play.';
  list.append(h('p', { class: 'vs-hint', text: hint }));
  for (const game of local) {
    const button =
      game.engine === 'roblox'
        ? gameRow(`🟥 ${game.name}`, 'Roblox · tell your friends on Vellumo')
        : gameRow(`🎮 ${game.name}`, '🔗 Get a play link');
    button.onclick = () => {
      closeLayer(panel);
      panel.options.onShareGame?.(game);
    };
    list.append(button);
  }
}

async function localGames({ options }: Panel): Promise<LocalGame[]> {
  if (!options.myGames || !options.onShareGame) return [];
  try {
    return ((await options.myGames()) as LocalGame[] | null) ?? [];
  } catch {
    return [];
  }
}

function noGames(panel: Panel): HTMLElement[] {
  const { onBuild, onMakeGame } = panel.options;
  if (!onBuild && !onMakeGame) {
    return [note('Publish a game first, then you can share it here.')];
  }
  const build = () => {
    closeLayer(panel);
    buildSheet(panel);
  };
  return [
    note('Build and publish a game first, then you can share it here.'),
    h('button', {
      type: 'button',
      class: 'vs-gold',
      text: '🎮 Build a game',
      on: { click: build },
    }),
  ];
}

function gameRow(title: string, line: string): HTMLButtonElement {
  return h(
    'button',
    { type: 'button', class: 'vs-choice vs-gamerow' },
    h('b', { text: title }),
    line && h('small', { text: line }),
  );
}
