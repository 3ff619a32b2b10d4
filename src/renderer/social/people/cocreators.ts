/*
 * Shows who helped to make a game and lets its maker change that list. `withLine` draws the line
 * on the game, from which the maker opens `coDialog` and a tagged helper can take themselves off.
 * The dialog loads its own list, redraws it after each removal, and opens again from scratch after
 * friends were tagged.
 */
import type { ReplyOf } from '../../../common/server-reply';
import type { SocialGame } from '../../../common/social/games';
import type { PersonSummary } from '../../../common/social/people';
import { h } from '../../elements';
import { removeTag } from '../feed/post-menu';
import { actBtn } from '../frame/act-button';
import { avatar } from '../frame/avatar';
import { counted } from '../frame/counted';
import { closeLayer, closeRow, confirmDo, dialog } from '../frame/dialogs';
import { errText, flash, note } from '../frame/notes';
import { pickFriends } from '../frame/pick-friends';
import type { Panel } from '../panel';

/**
 * Stands in when the server names no limit. It is only used in the hint; nothing here stops a
 * sixth name.
 */
const MAX = 5;

/** Who helped to make a game; nothing when nobody did and it is not the viewer's. */
export function withLine(panel: Panel, game: SocialGame, mine: boolean): HTMLElement | null {
  const { id, title, with: helpers = [], with_more: more = 0, with_me: isTagged } = game;
  // The maker still gets the line when nobody is tagged, since it holds the button for tagging.
  if (helpers.length === 0 && more === 0 && !mine) return null;
  const names = helpers.map(({ display_name }) => display_name).join(', ');
  // With the names “Ann, Bo” and 2 more, the text is “Ann, Bo +2”. Without names it is the counted
  // friends alone, and with neither it stays empty, so the “with” part is left out.
  const others = names ? ` +${more}` : counted(more, 'friend');
  const text = names + (more > 0 ? others : '');
  const takeOff = () =>
    confirmDo(
      panel,
      `Take you off “${title}”?`,
      'You won’t show as a co-creator on this game any more.',
      'Remove me',
      () => removeTag(panel, 'game', id),
    );
  const label = names ? '🤝 Co-creators' : '🤝 Tag who helped';
  return h(
    'div',
    { class: 'vs-row vs-with', 'data-act': 'with' },
    text && h('small', { text: `🤝 with ${text}` }),
    mine && actBtn('cocreators', label, () => coDialog(panel, game), 'vs-sm'),
    isTagged && !mine && actBtn('removeMeGame', 'Remove me', takeOff, 'vs-sm'),
  );
}

/** Tags the friends who helped. */
export async function coDialog(panel: Panel, game: Pick<SocialGame, 'id' | 'title'>) {
  const path = `/social/games/${encodeURIComponent(game.id)}/cocreators` as const;
  const loading = note('Loading…');
  // Opened before the request, so that the player sees at once that something happens.
  const box = dialog(panel, `🤝 Who helped make “${game.title}”?`, loading);
  const reply = await panel.call(path);
  loading.remove();
  if (!reply.ok) {
    box.append(note(errText(reply), 'vs-err'), closeRow(panel));
    return;
  }
  const { max = MAX } = reply.j;
  // Replaced by the server's list after each removal; `draw` and `tag` read whatever it holds at
  // that moment.
  let { cocreators = [] } = reply.j;
  const list = h('div', { class: 'vs-list' });
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });

  const draw = () => {
    const nobody = note('Nobody tagged yet. Only friends can be tagged.');
    list.replaceChildren(...(cocreators.length > 0 ? cocreators.map(row) : [nobody]));
  };
  const row = ({ username, display_name, avatar: face }: PersonSummary) => {
    const remove = async () => {
      const answer = await panel.call(`${path}/remove`, { method: 'POST', body: { username } });
      // Success also wipes the message of an earlier failure, which would otherwise stay under the
      // list.
      problem.textContent = answer.ok ? '' : errText(answer);
      if (!answer.ok) return;
      cocreators = answer.j.cocreators ?? [];
      draw();
    };
    return h(
      'div',
      { class: 'vs-item', 'data-user': username },
      avatar(face, 'sm'),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: display_name }),
        h('small', { text: `@${username}` }),
      ),
      actBtn('removeCo', 'Remove', remove, 'vs-sm'),
    );
  };
  draw();

  // The screen behind is redrawn as well, because the names on it may have changed in the dialog.
  const done = () => {
    closeLayer(panel);
    return panel.render();
  };
  // Read at the press, not when the dialog opens, so a friend who was just removed can be picked
  // again.
  const tag = () =>
    pickFriends(panel, {
      title: '🤝 Tag who helped',
      label: 'Tag',
      skip: cocreators.map(({ username }) => username),
      async onPick(usernames) {
        const failed = await tagAll(panel, path, usernames);
        // A failure goes back to the picker before anything is closed or announced.
        if (failed) return failed;
        closeLayer(panel);
        flash(panel, 'Tagged!');
        // A new dialog fetches the list again, which then includes those just tagged.
        void coDialog(panel, game);
      },
    });
  box.append(
    list,
    problem,
    h('p', {
      class: 'vs-hint',
      text: `Up to ${max} friends. They get a note and can take themselves off.`,
    }),
    h(
      'div',
      { class: 'vs-row vs-end' },
      actBtn(null, 'Done', done),
      actBtn('addCo', '➕ Tag friends', tag, 'vs-gold'),
    ),
  );
}

/** One after the other; answers the first that failed. */
async function tagAll(
  panel: Panel,
  path: string,
  usernames: string[],
): Promise<ReplyOf | undefined> {
  // Stops at the first refusal: if the second of three names fails, the first stays tagged and the
  // third is never sent. No reply comes back when all went through.
  for (const username of usernames) {
    const reply = await panel.call(path, { method: 'POST', body: { username } });
    if (!reply.ok) return reply;
  }
}
