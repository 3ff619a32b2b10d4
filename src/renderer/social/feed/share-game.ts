import type { GameSummary } from '../../../common/social/feed';
import { BADGES } from '../../../common/social/people';
import { h } from '../../elements';
import { buildSheet } from '../frame/build-sheet';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash, note } from '../frame/notes';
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

/** Whoever has just posted sees that it is there: on a small screen it stands far below the composer. */
export function showNewPost({ body, state }: Panel, post: { id: number } | undefined): void {
  const card = post && body.querySelector<HTMLElement>(`.vs-post[data-post="${post.id}"]`);
  // Then the composer has something to say.
  if (!card || state.fbAfter) return;
  // As tall as it is, not as tall as a post out of sight is taken to be.
  card.style.contentVisibility = 'visible';
  const below = card.getBoundingClientRect().top - body.getBoundingClientRect().top;
  if (below > body.clientHeight / 2) body.scrollTop += below - body.clientHeight / 4;
}

/** Posts a published game to the feed, or to a group. */
export async function postGame(
  panel: Panel,
  game: Pick<OwnGame, 'id' | 'title'>,
  button?: HTMLButtonElement | null,
  group?: number | string | null,
  alsoFb = false,
): Promise<void> {
  const { state } = panel;
  if (button) button.disabled = true;
  const reply = await panel.call('/social/posts', {
    method: 'POST',
    body: { game_id: game.id, ...(group && { group_id: group }) },
  });
  if (button) button.disabled = false;
  closeLayer(panel);
  if (!reply.ok) {
    await panel.render(errText(reply));
    return;
  }
  const post = reply.j.post;
  if (!group && alsoFb && post) {
    await alsoFacebook(panel, post.id);
    state.alsoFb = false;
  }
  if (state.view === 'feed' || state.view === 'group') {
    await panel.render();
    showNewPost(panel, post);
    if (reply.j.pending) flash(panel, reply.j.text);
  } else flash(panel, `Posted “${game.title}” to your feed!`);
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
    note('Build a game first, then you can share it here.'),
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
